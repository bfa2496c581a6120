/*
 * Lists the amounts due with what receipts have paid of them, and lets those with the right to
 * confirm edit or settle them. Both kinds of settlement run through settle, which takes form,
 * service and verifying call from one table. A form's values are sent on submission, and the list
 * is reloaded only if the change reports success. Details and schedule just open and change
 * nothing here.
 */
import { useRef } from 'react';
import { handleShow } from '@/admin/access/checks';
import { keptBy } from '@/admin/templates';
import { openSchedule } from '@/business/schedules';
import type { Action } from '@/components/Actions';
import { businessDate } from '@/core/clock';
import { type FormValues, strict } from '@/core/documents';
import { message } from '@/core/notices';
import { writeInSteps } from '@/core/steps';
import { ownWords, trStr } from '@/core/utilsI18n';
import { actionsColumn } from '@/engine';
import { carryOut } from '@/forms/carryOut';
import type { ListRow, QueryListHandle, WrapColumns } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import {
  updateAccountReceivable,
  updateAccountReceivableBreak,
  updateAccountReceivableIfService,
} from '../verificationService';
import { openItemsOn } from '../view/ItemsDialog';

interface Due extends ListRow {
  id: string;
  loanId?: string;
  custName?: string;
  /**
   * Missing or 0, it hides both settlements.
   */
  claimedAmount?: number;
  /**
   * A flag kept as text: "1" means yes, and the comparison is strict.
   */
  isDirectDebit?: string;
  /** What was noted about it. */
  directDebit?: FormValues;
}

/** What a settlement does, and where its record is kept. */
const SETTLEMENTS = {
  rentLiquidated: {
    title: ['结算', 'Settle'],
    service: 'rent',
    collectionName: 'rent_liquidated_info',
    verify: updateAccountReceivableBreak,
  },
  deductionInitiateOver: {
    title: ['扣款核销', 'Verify the direct debit'],
    service: 'archive',
    collectionName: 'deduction_over_info',
    verify: updateAccountReceivable,
  },
} as const;

/** Books what receipts are claimed for on an amount due; the record of it follows once that has succeeded. */
function settle(code: keyof typeof SETTLEMENTS, { id: verificationId }: Due): Promise<boolean> {
  // The code picks all that differs between the settlements and is also the form's code and the
  // record's uniqueCode, so a new kind needs an entry in the table above.
  const { title, service, collectionName, verify } = SETTLEMENTS[code];
  const values = { collectedDate: businessDate(), verificationId };
  return carryOut({ code, service, title, values }, async (typed) => {
    // The service name is split off because the record carries it at its top level, while the rest
    // of the place goes into the schema.
    const { serviceName, ...place } = await keptBy(code, { serviceName: service, collectionName });
    // The id and the status come after the typed values, so nothing entered in the form can
    // replace them.
    const content = { formData: { ...typed, verificationId, saveStatus: '1' } };
    const record = { serviceName, schema: { uniqueCode: code, content: place }, content };
    // Held outside the step because the message has to wait until the record is written too.
    let said: unknown;
    // The order matters: a record must not exist for a verification that has failed. Each step
    // passes its how on to the request it makes.
    await writeInSteps([
      {
        name: trStr('核销', 'verification'),
        async write(how) {
          said = await verify({ debtId: verificationId }, how);
        },
      },
      { name: trStr('记录', 'its record'), write: (how) => strict.createDocument(record, how) },
    ]);
    // Only a plain answer is shown. An object or an empty answer ends without a message.
    if (said && typeof said !== 'object') message.success(ownWords(String(said)));
  });
}

/**
 * The form opens with what was noted before, or empty if nothing was.
 */
const edit = ({ id: debtId, directDebit }: Due): Promise<boolean> =>
  carryOut(
    { code: 'verificationEdit', service: 'rent', title: ['核销编辑', 'Edit'], values: directDebit },
    async (typed) => {
      // A missing ifService is sent as an empty string and not as undefined. The debtId stands
      // last, so a typed value of that name can't point the change at another debt.
      const said = await updateAccountReceivableIfService({
        ...typed,
        ifService: String(typed.ifService ?? ''),
        debtId,
      });
      message.success(ownWords(String(said)));
    },
  );

/** What is owed, and what the receipts have paid of it. */
export default function VerificationQueryPage() {
  const list = useRef<QueryListHandle>(null);
  const mayConfirm = handleShow('verification:verifConfirm');

  const changing = (change: (due: Due) => Promise<boolean>, due: Due) => async () => {
    // False, as when nothing was carried out, leaves the list as it is.
    if (await change(due)) await list.current?.onQuery({ pageFlag: true });
  };
  // With the right to confirm, a claimed amount of 500 offers Edit and Settle. If isDirectDebit is
  // "1" as well, the debit can be verified too, until its ifService is "2". With a claimed amount
  // of 0 only Edit remains of these, and without the right none of them.
  const actionsOf = (due: Due): Action[] => [
    { text: trStr('核销明细', 'Details'), onClick: () => openItemsOn(due.id) },
    { text: trStr('租金表', 'Schedule'), onClick: () => openSchedule(String(due.loanId), due.custName) },
    ...(mayConfirm
      ? [
          { text: trStr('核销编辑', 'Edit'), onClick: changing(edit, due) },
          ...(due.claimedAmount
            ? [{ text: trStr('结算', 'Settle'), onClick: changing((one) => settle('rentLiquidated', one), due) }]
            : []),
          ...(due.claimedAmount && due.isDirectDebit === '1' && due.directDebit?.ifService !== OVER
            ? [
                {
                  text: trStr('扣款核销', 'Verify the debit'),
                  onClick: changing((one) => settle('deductionInitiateOver', one), due),
                },
              ]
            : []),
        ]
      : []),
  ];
  const wrapColumns: WrapColumns = (columns) => [...columns, actionsColumn(130, actionsOf)];
  return (
    <QueryList
      ref={list}
      queryCode="verificationQuery"
      serviceName="rent"
      noAddButton
      noRemoveButton
      hideOperationColumn
      hideSelection
      wrapColumns={wrapColumns}
    />
  );
}

/** Its direct debit is finished, and nothing is changed about it any more. */
const OVER = '2';
