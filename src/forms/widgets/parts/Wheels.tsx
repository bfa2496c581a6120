import type { ReactNode } from 'react';
import { onDemand } from '@/components/onDemand';
import type { WheelSheetProps } from './WheelSheet';

const WheelSheet = onDemand(() => import('./WheelSheet'), 'WheelSheet');

/** The panel with wheels, whose kit loads when the first one opens. */
export const Wheels = (props: WheelSheetProps): ReactNode => (
  <span className="form-sheet-place">
    <WheelSheet {...props} />
  </span>
);
