import { OpenedDialogs } from './OpenedDialogs';

/** Dialogs opened where there are no tabs stand beside the screen. */
export default () => <OpenedDialogs of={null} />;
