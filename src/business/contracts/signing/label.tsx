import { Dialog } from '@/components/Dialog';
import { openDialog } from '@/core/dialogs';
import { type FormValues, strict } from '@/core/documents';
import { getState } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { cmsCreate } from '@/files/documentManagement';
import { QrCodePrint } from '../QrCodePrint';
import type { DocumentKind } from './kinds';

interface Labelled {
  kind: DocumentKind;
  /** The id of the customer's record. */
  customer: string | undefined;
  contractCode?: string;
  processNo?: string;
  /** Where the sealed copy is looked for. */
  fileId: string;
  mark: string;
  /** Whoever only looks at a contract prints the label once more; its paper is known already. */
  isRegistered?: boolean;
}

/** The label for the paper that is to be sealed. Its scan comes back by the text of the label. */
export async function openLabel(labelled: Labelled): Promise<void> {
  const { kind, customer, contractCode = '', processNo = '', fileId, mark, isRegistered } = labelled;
  const found = customer
    ? await strict.getDocumentById({ serviceName: 'customer', collectionName: 'customer_basic_info_res', id: customer })
    : undefined;
  const customerNumber = String((found?.content.formData as FormValues | undefined)?.custId ?? '');
  const number = customerNumber.slice(2, 8);
  const parts = [number, `U${getState().user.currentUser?.username ?? ''}`, kind.fileCode];
  const qrcode = [...parts, ...(kind.isWithoutCode ? [] : [`CO${contractCode}`])].join();
  const [name] = kind.name;
  const query = {
    qrcodeValue: qrcode,
    // People tell papers without a code apart by whose they are.
    contractNo: contractCode || customerNumber,
    fileCodeTwo: trStr('合同文件', 'Contract'),
    fileCodeThree: trStr(...kind.name),
    remark: '',
  };
  void openDialog((close) => (
    <Dialog
      size="form"
      open
      title={trStr('打印二维码', 'Print the label')}
      mask={{ closable: false }}
      footer={null}
      onCancel={() => close()}
    >
      <QrCodePrint location={{ query }} />
    </Dialog>
  ));
  if (isRegistered) return;
  await cmsCreate({
    BPNo: number,
    contractNo: contractCode,
    noteName: '',
    processNo,
    fileId,
    flowID: fileId,
    mark,
    fileName: [...(kind.isWithoutCode ? [] : [contractCode]), '合同文件', name].join('_'),
    isDMS: '1',
    qrcode,
  });
}
