/*
 * Supplies the list column that opens a contract's document. What writtenFrom returns decides the
 * button: a contract with a result is downloaded as written from its template, and an uploaded one
 * shows its attachments in a dialog. The same result is then spread into the download request, so
 * the button and the request can't disagree about the template.
 */
import { BusyButton } from '@/components/BusyButton';
import { openDialog } from '@/core/dialogs';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { AttachmentDialog } from '@/files/attachments/AttachmentDialog';
import { stepOf } from '@/files/office/request';
import { downloadDocument } from '@/files/office/road';
import type { ListColumn, ListRow } from '@/lists/contract';
import type { UnitPlace } from '@/workflow/records';
import { type AccessoryContract, writtenFrom } from './contracts';

/** Each contract as a document: written from its template, or as it was uploaded. */
export const previewColumn = (place: UnitPlace, businessType: unknown): ListColumn => ({
  key: 'flieUpLoad',
  title: trStr('合同文件', 'Document'),
  width: 130,
  sorter: false,
  render: (_, row) => <Preview row={row} place={place} businessType={businessType} />,
});

function Preview({ row, place, businessType }: { row: ListRow; place: UnitPlace; businessType: unknown }) {
  const contract = (row.content?.formData ?? {}) as AccessoryContract;
  const written = writtenFrom(contract, businessType);
  if (written) {
    return (
      <BusyButton type="link" size="small" onClick={() => preview(String(row.id), written, place)}>
        {trStr('合同预览', 'Preview')}
      </BusyButton>
    );
  }
  // An uploaded contract gets this far, but so does a form contract whose type has no template
  // rule. Only "0" means that there are files to show; everything else leaves the cell empty.
  if (contract.isFormContract !== '0') return null;
  // The attachments are looked up by the row's own id.
  const condition = { flowID: row.id, catalogId: 'flowCatalog' };
  const show = () =>
    openDialog((close) => (
      <AttachmentDialog condition={condition} onClose={close} isReadOnlyPage alwaysAllowUpload={false} />
    ));
  return (
    <BusyButton type="link" size="small" onClick={async () => void show()}>
      {trStr('查看附件', 'Files')}
    </BusyButton>
  );
}

async function preview(uniqueId: string, written: ReturnType<typeof writtenFrom>, place: UnitPlace): Promise<void> {
  // A result can still lack its template: a mortgage without a type looks up an empty key and
  // finds none. The click then ends in a warning, and no request is sent.
  if (!written?.templateSign) {
    return void message.warning(trStr('请先选择抵押物类型', 'Please choose first what is mortgaged'));
  }
  const how = { complete: 'false', save: 'false', readonlySave: 'true', isList: true, isPDF: true };
  // templateSign is named again after the spread, because the test above narrows only the property
  // itself to a string, not the object that is spread.
  await downloadDocument({
    ...stepOf(place),
    ...how,
    ...written,
    templateSign: written.templateSign,
    uniqueId,
    autoReValue: 'true',
  });
}
