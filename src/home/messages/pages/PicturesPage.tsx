/*
 * Draws a single section with the attachments filed under PARTNERS_PICTURES, and hands the list
 * the picture types it allows.
 */
import { Page } from '@/components/Page';
import { Section } from '@/components/Section';
import { trStr } from '@/core/utilsI18n';
import { AttachmentList } from '@/files/attachments/AttachmentList';
import { PARTNERS_PICTURES } from '../../constants';

/**
 * The entries are lower case and have no dot; ignoresCase goes to the list along with them.
 */
const TYPES = ['jpg', 'jpeg', 'png', 'gif', 'webp'];

/** The pictures for the home page of business partners. */
export default function PicturesPage() {
  return (
    <Page name={trStr('广告图片', 'Pictures for partners')}>
      <Section title={trStr('合作方首页显示最新的一张', 'The home page of partners shows the newest one')}>
        <AttachmentList condition={{ catalogId: PARTNERS_PICTURES }} allowType={TYPES} ignoresCase mayDeleteAll />
      </Section>
    </Page>
  );
}
