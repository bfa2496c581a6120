/**
 * An introducer brings customers to the firm. Before that it is assessed, several of them together if need be, in a process
 * whose good end admits them.
 */
import type { FormValues } from '@/core/documents';
import { idsIn } from '@/core/values';

export const ASSESSMENT = { collectionName: 'introducer_assessment_info', serviceName: 'archive' } as const;

/** Who of risk management checked it first, and when: its page notes that by itself. */
export const CHECKED = ['CAname', 'CAgroupId', 'CAFirstSaveTime'] as const;

export const ACCESS = 'introducerAccess:introducerAccess';

/** `introducerState` of a customer. Any other value, or none: it was never admitted. */
export const STATE = { assessed: '1', admitted: '2', ended: '3' } as const;

/** The kind of assessment: its form template, and the code under which it is stored. */
export type Kind = 'fullAssessment' | 'sellerDD' | 'lightCheck';

/** What its template reads of the customers. */
export type Fact =
  'custId' | 'checkResult' | 'ggInfo' | 'sellVolumeInfo' | 'sellTarget' | 'sellVolume' | 'resetInnerListId';

declare module '@/engine/handed' {
  interface Handed extends Record<Kind, Fact> {}
}

const KINDS: Readonly<Record<string, Kind>> = { 0: 'fullAssessment', 1: 'sellerDD', 2: 'lightCheck' };

/** What the process context says of an application. */
export interface Application extends FormValues {
  /** The customers in the order of their selection, joined by ",". */
  custId?: string;
  IATemplate?: string;
  /** Their `introducerState` before the start, each followed by ",". */
  IntroducerStates?: string;
  /** The assessment, from its first save on. */
  accessUniqueId?: string;
  /** The stored form has to take the customers' present values; only false says that it has them. */
  doUpdateFormData?: boolean;
}

export const kindOf = ({ IATemplate = '' }: Application): Kind | undefined => KINDS[IATemplate];

export const customersOf = ({ custId }: Application): string[] => idsIn(custId);
