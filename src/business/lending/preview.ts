/*
 * Builds one template request from the attributes of a workflow step, the lessor's short name and
 * the id of the signed-in user, then downloads the text under the document's chineseName.
 */
import { demandItems } from '@/admin/params';
import { signedInUser } from '@/core/user';
import { stepOf, type TemplateRequest } from '@/files/office/request';
import { downloadDocument } from '@/files/office/road';
import { taskGuide } from '@/workflow/guide';

interface Of {
  /** The step that names the text: `templateSign` among its attributes. */
  props: object;
  uniqueId: unknown;
  service: 'archive' | 'contract';
  more?: Partial<TemplateRequest>;
}

/**
 * Anything but the text "true", undefined included, becomes "false".
 */
const isOn = (value: string | undefined) => (value === 'true' ? ('true' as const) : ('false' as const));

/** Downloads the text of a contract as the step would write it. */
export async function previewContract({ props, uniqueId, service, more }: Of): Promise<void> {
  const { templateSign = '', directoryId, isSaveAsPDF } = taskGuide.getApplicationAttrs({ props });
  const firm = (await demandItems('lessor')).find(({ name }) => name === 'name');
  // Later spreads win: `more` can replace the template, directory or uniqueId, but not name,
  // isSaveAsPDF or wordWaterMark, which follow it.
  const request = {
    ...{ ...stepOf(props), templateSign, directoryId, uniqueId: String(uniqueId), ...more },
    ...{ name: signedInUser().currentUser?.id, isSaveAsPDF: isOn(isSaveAsPDF), wordWaterMark: firm?.shortName },
  };
  await downloadDocument(request, { service, fileName: ({ content }) => content.formData.chineseName });
}
