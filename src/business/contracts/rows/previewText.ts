import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { stepOf, type TemplateRequest } from '@/files/office/request';
import { downloadDocument } from '@/files/office/road';
import type { MadeDocument } from '@/files/office/types';
import type { UnitPlace } from '@/workflow/records';
import type { WrittenText } from './texts';

/** The text of a contract with what its record says now. Its file begins with the number of the contract. */
export async function previewText(
  written: WrittenText | undefined,
  place: UnitPlace,
  contractCode?: unknown,
): Promise<void> {
  const fileName = ({ content }: MadeDocument) => [contractCode, content.formData.name].filter(Boolean).join('_');
  if (written?.templateSign) {
    await downloadDocument({ ...stepOf(place), ...(written as TemplateRequest) }, { fileName });
  } else message.warning(trStr('请先选择抵押物类型', 'Please choose first what is mortgaged'));
}
