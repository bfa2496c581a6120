import type { ComponentType, CSSProperties, FocusEvent } from 'react';
import type { RefData } from '@/engine/contract';

/** What a rating template says about its sheet. */
export interface RatingConfig {
  model?: unknown;
  cellsConfig?: object;
  outputValuesConfig?: object;
  reportInfo?: object;
}

/** What the sheet on which a rating is filled in is drawn from. */
export interface WebSheetProps {
  ratingConfig: RatingConfig;
  /** A rating that was filled in before; the sheet draws itself from it alone. */
  ratingInstance?: unknown;
  /** Receives the rating after each change; the empty text is none. */
  onChange: (instance: unknown) => void;
  /** Receives the sheet itself. */
  setRef: (sheet: unknown) => void;
  refData?: RefData[string];
  id: string;
  className?: string;
  style?: CSSProperties;
  placeholder?: string;
  maxLength?: number;
  rows?: number;
  autoSize?: { minRows: number };
  autoFocus?: boolean;
  required?: boolean;
  disabled?: boolean;
  readonly?: boolean;
  onBlur?: (event: FocusEvent<HTMLInputElement>) => void;
  onFocus?: (event: FocusEvent<HTMLInputElement>) => void;
}

/** The sheet belongs to the ratings: a file `WebSheet.tsx` there exports it as its default. */
const files = import.meta.glob<ComponentType<WebSheetProps>>('/src/**/WebSheet.tsx', { import: 'default' });

/** Nothing while no part of the system has one. */
export async function loadWebSheet(): Promise<ComponentType<WebSheetProps> | null> {
  const [load] = Object.values(files);
  return load ? load() : null;
}
