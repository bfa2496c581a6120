/*
 * Shows one shipment as a form, new or stored, and lets the user put bills, payment advices and
 * contracts into it. For a new one the server is first asked for the beginning values; a stored
 * one goes straight to the form. The handlers from handedFor reach the live form through a ref and
 * write chosen rows into its fields, and wrapContent derives the lists of keys from those rows. A
 * change of customer goes through onFormChange, which holds it back until the user agrees to empty
 * the tables.
 */
import { Button } from 'antd';
import { useMemo, useRef } from 'react';
import { BILL_KIND, openDetails } from '@/business/invoices';
import { type Advice, previewAdvice } from '@/business/statements';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { RowActions } from '@/components/table/RowActions';
import { isPhone } from '@/core/device';
import type { FormValues } from '@/core/documents';
import { offer } from '@/core/expressions';
import { ask, message } from '@/core/notices';
import { strictRequest, tellFailure } from '@/core/request';
import { withQuery } from '@/core/routing/addresses';
import { useRecordPlace } from '@/core/routing/location';
import type { ScreenProps } from '@/core/routing/routes';
import { leaveFor } from '@/core/unsaved';
import { trStr } from '@/core/utilsI18n';
import { listIn } from '@/core/values';
import { actionsColumn } from '@/engine';
import type { FormPageHandle } from '@/engine/contract';
import SysDocument from '@/forms/SysDocument';
import { changeColumn } from '@/lists/columnHelpers';
import type { ListColumn, ListHandle, ListRow, WrapColumns } from '@/lists/contract';
import { say } from '@/lists/guardedActions';
import { choose } from '../choosing';
import { CONTENT_FIELDS, type Content, type Entry, keysOf, type Shipment } from '../records';

/** The lists from which it is opened. */
const LISTS = ['/sendManage/shippingManagement', '/sendManage/shippingManagementRes'];

/**
 * For each table, first what is said when it has no rows, then what is said when it has rows but
 * none is ticked. The remove handler takes the pair apart in this order.
 */
const NOTHING: Readonly<Record<Content, readonly [empty: Words, untouched: Words]>> = {
  ticketInfomation: [
    ['票据信息为空，无法删除', 'There are no bills'],
    ['请至少选择一条票据信息', 'Please tick a bill'],
  ],
  PN: [
    ['付款通知书为空，无法删除', 'There are no payment advices'],
    ['请至少选择一条付款通知书', 'Please tick a payment advice'],
  ],
  contract: [
    ['合同为空，无法删除', 'There are no contracts'],
    ['请至少选择一条合同', 'Please tick a contract'],
  ],
};
type Words = readonly [chinese: string, english: string];

/** Who sends which papers to whom. */
export default function ShippingInformationScreen({ location }: ScreenProps) {
  const { id, readonlyPage, isRes = '0' } = location.query;
  const form = useRef<FormPageHandle>(null);
  const place = useRecordPlace(location, id);
  // A stored shipment needs no beginning values and gets an empty object without a request. That
  // object is truthy, so it passes the check on begins.value below.
  const begins = useLookUp(place.key, async () =>
    id ? ({} as Shipment) : strictRequest<Shipment>('/api/contract/shipping/beginning'),
  );
  // Made once, because the object inside it collects the handles of the tables and a new one at
  // each render would lose them. The form is passed as a function since the ref is still null
  // during the first render.
  const handed = useMemo(() => handedFor(() => form.current), []);
  // This return has to stay below the hooks: React needs the same hooks in the same order at each
  // render.
  if (!begins.value) return <Unanswered {...begins} />;
  const { sender, sendNum } = begins.value;
  // isRes is an index into LISTS: '1' leads back to the printed labels, '0' to all shipments. A
  // value that matches no entry, such as a word, falls back to the first list.
  const back = (
    <Button key="back" onClick={() => leaveFor(LISTS[Number(isRes)] ?? LISTS[0] ?? '')}>
      {trStr('返回列表', 'Back to the list')}
    </Button>
  );
  // A new place.key makes React mount the form afresh, so no state of the former record is carried
  // over.
  return (
    <SysDocument
      key={place.key}
      ref={form as never}
      code="shippingInformation"
      serviceName="customer"
      id={id}
      initFormData={{ ...begins.value }}
      readonlyPage={Boolean(readonlyPage)}
      refData={{ ...handed, sender, sendNum }}
      onFormChange={onFormChange}
      wrapContent={(content) => ({ ...content, formData: { ...content.formData, ...keysOf(content.formData) } })}
      // On a phone the bar above has the way back.
      wrapButtons={(buttons) => (isPhone() ? buttons : [back, ...buttons])}
      onDataCreate={({ id: stored }, kind) => {
        // Just a release is announced here, but the id goes to place.onStored whatever the kind of
        // saving was.
        if (kind === 'release') message.success(trStr('发布成功！', 'Released!'));
        place.onStored(stored);
      }}
      hasHead
    />
  );
}

/** Another customer must not get what was meant for the former one. */
function onFormChange(before: FormValues, changed: FormValues, page: FormPageHandle): boolean | undefined {
  // The change holds the altered fields alone; merged over the former values it shows the form as
  // it would be afterwards.
  const after: Shipment = { ...before, ...changed };
  // Changes that leave the customer out, or set the same one again, pass without any further step.
  if (!('custId' in changed) || changed.custId === before.custId) return undefined;
  // With no former customer, or with all three tables empty, nothing can be lost: the change
  // passes and the receiver is fetched. The tables are looked at in the merged values, so the
  // change made after the dialog, which empties them itself, would not be asked about a second
  // time if it came through here.
  if (!before.custId || CONTENT_FIELDS.every((field) => !listIn(after[field]).length)) {
    void fillReceiver(page, after.custId).catch(tellFailure);
    return undefined;
  }
  const title = trStr(
    '更换客户将移除已选择的票据、付款通知书和合同，是否继续？',
    'What was chosen for the former customer will be taken out. Go on?',
  );
  // The answer arrives after this function has returned false. So the change is first held back
  // and then, on consent, made again together with three empty tables; on refusal nothing is
  // written and the former customer stays.
  void ask({ title, okButtonProps: { danger: true } }).then((isSure) => {
    if (isSure) page.formChangeHandler({ ...changed, ticketInfomation: [], PN: [], contract: [] });
  });
  return false;
}

/**
 * Failures are left to the caller, which hands them to tellFailure. An emptied customer sends no
 * request and leaves the receiver's fields as they are.
 */
async function fillReceiver(page: FormPageHandle, custId = ''): Promise<void> {
  if (!custId) return;
  const receiver = await strictRequest<Shipment>(withQuery('/api/contract/shipping/receiver', { custId }));
  // By now somebody else may be chosen.
  if (page.getFormData().custId === custId) page.formChangeHandler({ ...receiver });
}

/** What the buttons of the tables call; each table's list stands there under the name of its field. */
function handedFor(form: () => FormPageHandle | null) {
  // Empty at first and handed out as _page, to be filled from outside. The remove handler must
  // therefore look into it at the click, not when the handler is made.
  const lists: Partial<Record<Content, ListHandle>> = {};
  // Reads the form anew at each call. A form that isn't mounted yet, or a field without rows,
  // counts as an empty table.
  const entriesIn = (content: Content) => listIn<Entry>((form()?.getFormData() as Shipment | undefined)?.[content]);
  const add = (content: Content) => async () => {
    const chosen = await choose(content, form()?.getFormData());
    // Read after the choosing is over, not before: the new list replaces the whole field, and rows
    // altered in the meantime would otherwise be lost.
    const there = entriesIn(content);
    // With a and b in the table, choosing b and c adds c alone. Chosen rows are compared with the
    // table, not with one another.
    const isNew = ({ id }: Entry) => there.every((one) => one.id !== id);
    const added = (chosen ?? []).map(({ entry }) => entry).filter(isNew);
    // When nothing was chosen, or nothing new, the form is left untouched and no change is raised.
    if (added.length) form()?.formChangeHandler({ [content]: [...there, ...added] });
  };
  const remove = (content: Content) => () => {
    const [empty, untouched] = NOTHING[content];
    // Emptiness is asked about before ticks: without rows nothing can be ticked, and the hint to
    // tick something would mislead.
    if (!entriesIn(content).length) return say(empty);
    // A table that has not put its handle into lists yet counts as having nothing ticked.
    if (!lists[content]?.state.selectedRows.length) return say(untouched);
    return lists[content]?.onRemove();
  };
  const listButton = {
    ...{ addBills: add('ticketInfomation'), removeBills: remove('ticketInfomation') },
    ...{ addAdvices: add('PN'), removeAdvices: remove('PN') },
    ...{ addContracts: add('contract'), removeContracts: remove('contract') },
  };
  return {
    ...listButton,
    listButton,
    _page: lists,
    wrapColumns: withAdvice,
    wrapColumns1: offer(withDetails),
  };
}

/**
 * A row is either a document with its fields under content.formData or the plain fields
 * themselves; both forms are read alike from here on.
 */
const fieldsOf = (row: ListRow): Entry => (row.content?.formData ?? row) as Entry;

/** The numbers lead to the bills. */
const withDetails = (columns: ListColumn[]): ListColumn[] =>
  changeColumn(columns, 'invoiceNumber', (column) => ({
    ...column,
    // The bill's own list row, kept as record1 when it was chosen, gives both the text and what is
    // opened. Without it, or with a kind that BILL_KIND doesn't hold, the result is undefined or
    // false, which React draws as nothing.
    render: (_, row) => {
      const { record1 } = fieldsOf(row) as Entry & { record1?: ListRow };
      const isKnown = Object.values<unknown>(BILL_KIND).includes(record1?.makeInvoiceType);
      return (
        record1 &&
        isKnown && <RowActions actions={[{ text: String(record1.ticketNum), onClick: () => openDetails(record1) }]} />
      );
    },
  }));

/** Lists that name no function of their own get this one: only the table of advices has use for it. */
const withAdvice: WrapColumns = (columns, { component }) =>
  component.props.widgetData?.label === ('PN' satisfies Content) ? [...columns, adviceColumn()] : columns;

const adviceColumn = () =>
  actionsColumn(150, (row) => {
    // On being chosen, planCollectDate became accountShould and contractCodeList became
    // contractCode. Here they get back the names that previewAdvice reads. The remaining fields
    // double as the range, as activationNoStart and activationNoEnd are among them.
    const { accountShould, contractCode, ...entry } = fieldsOf(row);
    const advice = { ...entry, planCollectDate: accountShould, contractCodeList: contractCode } as unknown as Advice;
    return [{ text: trStr('付款通知书', 'Advice'), onClick: () => previewAdvice(advice, entry as object) }];
  });
