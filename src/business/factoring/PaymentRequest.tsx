/*
 * Shows the form of a payment request, filling it with what is still open of the planned payment
 * while the request is undecided. The look-up by the document's id comes first, and the form is
 * rendered once it has an answer. From then on the balance is worked out from the form's own
 * values, and a changed amount is passed on to a single payee and the posting instructions. The
 * same form gets a link to the credit report and a button that finds the factoring agreement and
 * opens its files.
 */
import { pick } from 'lodash-es';
import { type ReactNode, useMemo } from 'react';
import { CreditReportLink } from '@/business/credit';
import { BusyButton } from '@/components/BusyButton';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { openDialog } from '@/core/dialogs';
import { type DocumentContent, strict } from '@/core/documents';
import { subtractAmounts } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { listIn } from '@/core/values';
import { storedQuery } from '@/engine/rules/otherDocuments';
import { AttachmentDialog } from '@/files/attachments/AttachmentDialog';
import { getFileList } from '@/files/service';
import type { SysDocumentProps } from '@/forms/document/types';
import SysDocument from '@/forms/SysDocument';
import { taskGuide } from '@/workflow/guide';
import { type BankInstruction, POSTING, unpaidOf } from './paymentRequests';
import { standingOf } from './paymentStanding';

/** The platform calls it by its English name. */
const PANELS = ['Payment Request', '付款信息'];
const CONTRACTS = { collectionName: 'contract_main_info_res', serviceName: 'contract' };

/** What others leave of a contract; the rest of a request is for whoever fills it in. */
const BALANCES = ['contractLeft', 'residuePaymentAmount'];

/** The request to pay a planned payment. Until that is decided, what others have taken of it is asked for anew. */
export default function PaymentRequest({ refData, onFormChange, ...props }: SysDocumentProps) {
  const { id, readonlyPage } = props;
  const isOver = taskGuide.isShowHistoryData({ props });
  // A decided request has no key to look up, so `values` stays undefined and `onDataInit` leaves
  // the stored data as it was.
  const standing = useLookUp(isOver ? undefined : id, () => standingOf(String(id)));
  const shared = useMemo(() => {
    const { limitId, contractId } = (refData ?? {}) as Partial<Record<'limitId' | 'contractId', string>>;
    const _panelExtraWrapper = (panel: string, items: ReactNode[]) =>
      PANELS.includes(panel)
        ? [
            ...items,
            <CreditReportLink key="report" limitId={limitId} />,
            <BusyButton
              key="agreement"
              type="link"
              size="small"
              onClick={() => openAgreement(contractId, Boolean(readonlyPage))}
            >
              {trStr('单个保理协议', 'Single factoring agreement')}
            </BusyButton>,
          ]
        : items;
    // `POSTING` comes after `refData`, so it wins where both have a name. The memo keeps one
    // object between renders until `refData` or `readonlyPage` changes.
    return { ...refData, ...POSTING, _panelExtraWrapper };
  }, [refData, readonlyPage]);
  // The form has to wait: rendered earlier, it would start without the figures that `onDataInit`
  // copies in.
  if (!isOver && !standing.value) return <Unanswered {...standing} />;
  const { left = 0, values } = standing.value ?? {};
  /** What is left of the planned payment after this one. */
  const withBalance = ({ formData, ...content }: DocumentContent): DocumentContent => ({
    ...content,
    formData: {
      ...formData,
      balanceAmount: subtractAmounts(unpaidOf(formData, left), formData.deductActualAmountPaid),
    },
  });
  return (
    <SysDocument
      {...props}
      refData={shared}
      onDataInit={({ content }) => Object.assign(content.formData, readonlyPage ? pick(values, BALANCES) : values)}
      wrapContent={withBalance}
      onFormChange={(before, changed, page) => {
        // A refusal by the caller ends the change here, before the payee or the postings are
        // touched.
        if (onFormChange?.(before, changed, page) === false) return false;
        const { bankInstructionsList, postInstructionList } = page.getFormData();
        const [payee, ...others] = listIn<BankInstruction>(bankInstructionsList);
        // With one payee of 500 and a new amount of 800, the payee and the `rmbValue` of each
        // posting become 800. If the payee already has 800, nothing is written, so a change set
        // off by this update stops here too. With two payees neither list is touched.
        const paid = changed.deductActualAmountPaid;
        // Several share it as somebody says.
        if (payee && !others.length && paid !== undefined && paid !== payee.payeeAmount) {
          page.formChangeHandler({
            bankInstructionsList: [{ ...payee, payeeAmount: paid }],
            postInstructionList: listIn(postInstructionList).map((row) => ({ ...row, rmbValue: paid })),
          });
        }
        return true;
      }}
    />
  );
}

/** Where it wasn't filed yet, it can be uploaded. */
async function openAgreement(contractUniqueId: string | undefined, isReadonly: boolean): Promise<void> {
  if (!contractUniqueId) return;
  const found = (await strict.getDocumentBySqlCode(
    storedQuery(CONTRACTS, 'PaymentRequest-singleProtocolList', { contractUniqueId }),
  )) as unknown as Record<'fileId' | 'mark', string> | null;
  if (!found) return;
  const { fileId, mark } = found;
  const files = await getFileList({ content: { formData: { fileId, mark } } });
  // Files found under the stored pair are shown with that pair. If there are none, the dialog goes
  // by the contract's own id and a fixed mark, and an upload is filed there.
  const condition = files.length ? { fileId, mark } : { fileId: contractUniqueId, mark: 'GZagreement' };
  void openDialog((close) => (
    <AttachmentDialog
      condition={condition}
      onClose={close}
      isReadOnlyPage={isReadonly}
      alwaysAllowUpload={!isReadonly}
    />
  ));
}
