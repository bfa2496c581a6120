import type { ReactNode } from 'react';
import { OnDemand } from './OnDemand';
import type { WheelSheetProps } from './WheelSheet';

const load = () => import('./WheelSheet');

/** The panel with wheels, whose kit loads when the first one opens. */
export const Wheels = (props: WheelSheetProps): ReactNode => (
  <span className="form-sheet-place">
    <OnDemand load={load}>{({ WheelSheet }) => <WheelSheet {...props} />}</OnDemand>
  </span>
);
