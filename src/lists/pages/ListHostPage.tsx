import { PhoneScreen } from '@/components/PhoneScreen';
import { goBackPast } from '@/core/routing/navigation';
import type { ScreenProps } from '@/core/routing/routes';
import type { QueryListProps } from '../contract';
import { QueryList } from '../QueryList';

interface Handed {
  componentName?: string;
  componentProps?: QueryListProps;
  title?: string;
}

/** A list on a phone that the screen before has set up and handed over; the way back skips that screen. */
export default function ListHostPage({ location }: ScreenProps) {
  const { componentName, componentProps, title = '' } = location.params as Handed;
  return (
    <PhoneScreen title={title} onBack={goBackPast}>
      {componentName === 'QueryList' && componentProps && <QueryList {...componentProps} />}
    </PhoneScreen>
  );
}
