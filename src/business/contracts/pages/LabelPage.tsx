/*
 * Frames the QR code print in a titled page and hands it the route's location as it came, without
 * reading or checking it here.
 */
import { Page } from '@/components/Page';
import { Section } from '@/components/Section';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import { QrCodePrint } from '../QrCodePrint';

/** A label whose values stand in the address. */
export default function LabelPage({ location }: ScreenProps) {
  return (
    <Page name={trStr('打印二维码', 'Print the label')}>
      <Section>
        <QrCodePrint location={location} />
      </Section>
    </Page>
  );
}
