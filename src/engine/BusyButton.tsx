import { type BusyButtonProps, BusyButton as Button } from '@/components/BusyButton';
import { tellWhy } from './telling';

/** The busy button of forms and lists, whose messages take each other's place. */
export const BusyButton = (button: BusyButtonProps) => <Button tell={tellWhy} {...button} />;
