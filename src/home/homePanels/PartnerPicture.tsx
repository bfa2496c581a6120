/*
 * Looks up the latest file in the partners' catalogue and shows it in the file viewer. The lookup
 * turns a document into the type and id that the viewer needs.
 */
import { useLookUp } from '@/components/lookUp';
import { Section } from '@/components/Section';
import { strict, whereForm } from '@/core/documents';
import { FileViewer } from '@/files/viewer/FileViewer';
import { PARTNERS_PICTURES } from '../constants';

interface Picture {
  uniqueId: string;
  content: { formData: { typeName?: string } };
}

/** The newest picture that the firm has put there for its business partners. Without one its place is free. */
export default function PartnerPicture() {
  const { value } = useLookUp(PARTNERS_PICTURES, async () => {
    const payLoad = {
      ...{
        serviceName: 'archive',
        collectionName: 'webfs_file',
        searchFactors: whereForm({ catalogId: PARTNERS_PICTURES }),
      },
      sortFactors: [{ field: ['createdTime'], direction: 'descend' as const }],
    };
    // The sorting puts the latest first, so the first answer is the one wanted; an empty answer
    // leaves newest undefined.
    const [newest] = await strict.getDocumentsByCondition<Picture>({ payLoad });
    return { fileType: newest?.content.formData.typeName?.toLowerCase() ?? '', fileUniqueId: newest?.uniqueId ?? '' };
  });
  // True while the answer is outstanding and also when no picture exists, which the lookup reports
  // as an empty id.
  if (!value?.fileUniqueId) return null;
  return (
    <Section>
      <FileViewer fileType={value.fileType} fileId={value.fileUniqueId} />
    </Section>
  );
}
