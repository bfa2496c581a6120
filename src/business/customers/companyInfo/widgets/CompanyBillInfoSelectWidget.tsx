/*
 * Shows the invoicing accounts of one company in a popup and hands the picked one to the
 * surrounding document picker. The popup gets its description and its rows from two separate
 * functions: one reads the template, the other the company itself. Picking goes on through `take`,
 * while cancelling only closes.
 */
import { getTemplateByCode, isTemplate } from '@/admin/templates';
import { configOf } from '@/admin/templates/fields';
import type { DocumentSchema } from '@/admin/templates/types';
import { type BusinessDocument, strict } from '@/core/documents';
import type { Control } from '@/engine/contract';
import { widget } from '@/engine/frame';
import { DocumentPicker, type Picked, SelectSchemaWidget } from '@/forms/widgets/documents';
import { PopupList } from '@/forms/widgets/parts/PopupList';
import type { ListRow } from '@/lists/contract';
import { COMPANY_INFO, type CompanyInfo } from '../records';

/** Copies one of the invoicing accounts of the company that the form names as `companyUniqueId`. */
export const CompanyBillInfoSelectWidget = widget<unknown>({
  title: ['公司开票账户', 'Invoicing account of a company'],
  settings: SelectSchemaWidget.definition.settings,
  draw: (control) => (
    <DocumentPicker control={control}>
      {(take, close) => (
        <PopupList
          getSchema={() => accountSchema(control)}
          initListData={() => accountsOf(control.props.rootFormData.companyUniqueId)}
          refData={control.props.refData}
          single
          onSelect={(picked) => take(picked as Picked)}
          onCancel={close}
        />
      )}
    </DocumentPicker>
  ),
  aliases: ['CompanyBillInfoSelect'],
});

/** The rows are described by the company's template. */
async function accountSchema({ props }: Control<unknown>): Promise<DocumentSchema> {
  // The field's settings may name another template and service, but for the description only: the
  // rows still come from `COMPANY_INFO`.
  const { code = 'companyInfo', serviceName = COMPANY_INFO.serviceName } = configOf(props.schema);
  const template = await getTemplateByCode(code, serviceName);
  // If no template was found this is `false`, so that case ends in the same error as a template
  // without the account list.
  const schema = isTemplate(template) && template.content.schema.properties?.billInfoMaintenance?.items;
  if (!schema) throw new Error(`the template "${code}" has no invoicing accounts`);
  return schema as DocumentSchema;
}

async function accountsOf(id: unknown): Promise<ListRow[]> {
  // Until the form names a company, the list is empty and no request is made.
  if (!id) return [];
  const company = await strict.getDocumentByUniqueId<BusinessDocument<CompanyInfo>>({
    ...COMPANY_INFO,
    id: String(id),
  });
  const accounts = company?.content.formData.billInfoMaintenance ?? [];
  // As a row and as a document: the picker reads either.
  return accounts.map((account) => ({ ...account, content: { formData: account } }));
}
