/*
 * Lets staff say which terms a receipt pays, and finance book the amounts they tick. Opening works
 * out a proposed search, then reads the terms and the balance, and only then mounts the editor,
 * which starts from that answer. Actions follow one path: judge the rows, send them, read
 * everything again. A claim with other amounts closes the dialog instead. The flag for unsaved
 * amounts is shared between the frame and the editor, so closing or searching can ask first.
 */
import { Button } from 'antd';
import { useRef, useState } from 'react';
import { demandItems } from '@/admin/params';
import type { Action } from '@/components/Actions';
import { Dialog } from '@/components/Dialog';
import { type EditableColumn, EditableRows } from '@/components/EditableRows';
import { Field, Fields } from '@/components/Fields';
import { Unanswered, useLookUp } from '@/components/lookUp';

import { Foot } from '@/components/Page';
import { type SearchBox, SearchBoxes } from '@/components/SearchBoxes';
import { addDate, thisMonth } from '@/core/dateUtil';
import { openDialog } from '@/core/dialogs';
import { freshKey } from '@/core/ids';
import { formatAmount } from '@/core/money';
import { askToDiscard, message } from '@/core/notices';
import { isLost, tellFailure } from '@/core/request';
import { dispatch } from '@/core/store';
import { englishNameIn, ownWords, trStr } from '@/core/utilsI18n';
import { say, type Words } from '@/lists/guardedActions';
import '../models/verificationManage';
import { FLOW_STATE, type Flow } from '../records';
import { type DetailRow, faultsOfClaim, faultsOfVerification, MODE, type Mode, restOf } from '../verifying';
import { openDisposal } from './BalanceDisposal';
import { TermsEditor } from './TermsEditor';

interface Wanted {
  flow: Flow;
  type: Mode;
  /** Besides loans, a receipt can be claimed for other things. */
  hasOthers?: boolean;
}

/** Says what a receipt is for, or books that. Resolves when the dialog is closed. */
export const openVerification = (wanted: Wanted): Promise<void> =>
  openDialog<void>((close) => <VerificationDialog {...wanted} close={() => close()} />);

const PROPOSED_DAYS = 5;

/** The terms that are proposed: of who paid, until some days after the receipt, or until the end of the month. */
async function proposedSearch({ flow, type, hasOthers }: Wanted): Promise<Record<string, string>> {
  // Finance starts without a filter and sees the terms of this receipt whoever they belong to.
  if (type === MODE.all) return {};
  // A custName with a comma in it isn't used as a search; the name on the account takes its place.
  const isOne = flow.custName && !flow.custName.includes(',');
  if (hasOthers) {
    return { custName: (isOne && flow.custName) || flow.custAccountName || '', planEndPayDate: thisMonth()[1] };
  }
  // The number of days is a parameter. If it is missing or empty, 5 is used, so a receipt of the
  // 10th proposes terms due until the 15th. A '0' is text that isn't empty, and stays 0.
  const days = (await demandItems('VerificationDays')).find(({ name }) => name === '01')?.shortName;
  return {
    custName: flow.custAccountName ?? '',
    planEndPayDate: addDate(flow.transDate, Number(days || PROPOSED_DAYS), 'day'),
  };
}

type Values = Readonly<Record<string, string>>;

const readTerms = ({ flow, type }: Wanted, search: Values): Promise<DetailRow[]> =>
  dispatch({
    type: 'verificationManage/queryVerificationAmountConfirm',
    payload: { flowid: flow.flowid, condition: { ...search, type } },
  });

/** What is left of the receipt: others work on it, too. */
async function readBalance({ flow: { flowid, unVerifiedAmount } }: Wanted): Promise<number> {
  const flows = await dispatch({ type: 'verificationManage/queryVerification', payload: { condition: { flowid } } });
  // Falls back to the amount the receipt was opened with if the answer doesn't contain it. A
  // balance of 0 is kept, as ?? passes over null and undefined only.
  return flows.find((flow) => flow.flowid === flowid)?.unVerifiedAmount ?? unVerifiedAmount;
}

const NOTHING: Words = ['未查询到待核销数据！', 'There is nothing to verify!'];
const NOT_CLAIMED: Words = ['业务经理还未进行核销确认！', 'The business manager has not confirmed this receipt yet!'];

function VerificationDialog(props: Wanted & { close: () => void }) {
  const { flow, type, hasOthers, close } = props;
  // A ref, as it is read when somebody leaves and nothing drawn depends on it.
  const isUnsaved = useRef(false);
  // The proposal comes first because the terms are searched by it; terms and balance don't need
  // each other and are read together. An empty list is told but isn't a failure: the editor opens
  // all the same, so that another search can be made.
  const opening = useLookUp(flow.flowid, async () => {
    const proposed = await proposedSearch(props);
    const [rows, balance] = await Promise.all([readTerms(props, proposed), readBalance(props)]);
    const isWaiting = type === MODE.all && flow.verificationStatus === FLOW_STATE.unclaimed;
    if (!rows.length) say(isWaiting ? NOT_CLAIMED : NOTHING);
    return { proposed, rows, balance };
  });
  const leave = async () => {
    if (!isUnsaved.current || (await askToDiscard())) close();
  };
  const title =
    type === MODE.all
      ? trStr('核销确认', 'Verify the receipt')
      : hasOthers
        ? trStr('认款', 'Claim the receipt')
        : trStr('核销金额确认', 'Confirm the amounts');
  return (
    <Dialog size="full" open title={title} onCancel={leave} mask={{ closable: false }} footer={null}>
      {opening.value ? (
        <Terms {...props} {...opening.value} isUnsaved={isUnsaved} leave={leave} />
      ) : (
        <Unanswered {...opening} />
      )}
    </Dialog>
  );
}

interface TermsProps extends Wanted {
  proposed: Values;
  rows: DetailRow[];
  balance: number;
  /** Whether amounts were typed that aren't stored. */
  isUnsaved: { current: boolean };
  close: () => void;
  leave: () => unknown;
}

/**
 * Holds the working copy of the rows. The props only give the first state; later reads replace it
 * from within.
 */
function Terms(props: TermsProps) {
  const { flow, type, hasOthers, proposed, isUnsaved, close, leave } = props;
  const { flowid } = flow;
  const isFinance = type === MODE.all;
  const [rows, setRows] = useState(props.rows);
  /** As they were read: only what was changed since is said. */
  const stored = useRef(props.rows);
  const [ticked, setTicked] = useState<string[]>([]);
  const [balance, setBalance] = useState(props.balance);
  const lastSearch = useRef(proposed);
  // Amounts that belong to no term. They live in the same list as the terms, so sums and requests
  // cover both, and are parted only for display.
  const others = rows.filter(isOther);
  // Finance books what is ticked, whereas a claim counts all rows. What is left after this is
  // worked out from the same choice.
  const chosen = isFinance ? rows.filter(({ itemId }) => ticked.includes(itemId)) : rows;

  const change = (next: DetailRow[]) => {
    isUnsaved.current = true;
    setRows(next);
  };
  // Nothing is set until both answers are there, so a failed read leaves rows, ticks and typed
  // amounts as they were. stored and rows then share the same objects, which means that nothing
  // counts as changed. The search is remembered only once it worked, as later reads repeat it.
  const read = async (search: Values) => {
    const [found, left] = await Promise.all([readTerms(props, search), readBalance(props)]);
    stored.current = found;
    setBalance(left);
    lastSearch.current = search;
    isUnsaved.current = false;
    setTicked([]);
    setRows(found);
    return found;
  };
  const search = async (values: Values) => {
    // A search replaces the rows, and typed amounts with them.
    if (isUnsaved.current && !(await askToDiscard())) return;
    await read(values).then((found) => found.length || say(NOTHING), tellFailure);
  };
  const isFine = (faults: readonly Words[]) => {
    for (const fault of faults) say(fault);
    return !faults.length;
  };
  const done = () => message.success(trStr('操作成功！', 'Done!'));

  // Claims are judged as a whole list but sent as changes. The balance has to cover all rows, even
  // those that were stored before.
  const claim = async () => {
    const unnamed = others.some(({ remark }) => !remark?.trim());
    // Names are compared without spaces around them, so 'Fee' and 'Fee ' are the same. They have
    // to differ, since an other amount has no term to be told apart by.
    const isTwice = new Set(others.map(({ remark }) => remark?.trim())).size < others.length;
    if (unnamed || isTwice) {
      return say(['请填写其他款项的名称，且不能重复！', 'Please give each other amount a name of its own!']);
    }
    if (!isFine(faultsOfClaim(rows, balance))) return;
    // Compares objects, not amounts: an edit makes a new object, so a row counts as changed even
    // if the old amount was typed again.
    const isNew = (row: DetailRow) => !stored.current.includes(row);
    // What was there under another name, or isn't any more, is given up.
    const former = stored.current.filter((row) => isOther(row) && !rows.includes(row));
    // Giving up means sending 0, ahead of the new rows. If 'Fee' with 30 is renamed 'Deposit', the
    // list holds 'Fee' with 0, then 'Deposit' with 30.
    const confirmList = [...former.map((row) => ({ ...row, thisCollectAmount: 0 })), ...rows.filter(isNew)];
    await dispatch({ type: 'verificationManage/manualVerification', payload: { confirmList, flowid } });
    done();
    // The amounts are stored by now. Even if the read below fails, leaving needn't ask about them.
    isUnsaved.current = false;
    if (hasOthers) close();
    else await read(lastSearch.current);
  };
  // Three steps that stop at the first objection: the rows are judged here, the server is asked
  // about them, and only then are they booked. Both requests carry the same payload, so what was
  // checked is what is booked.
  const verify = async () => {
    if (!isFine(faultsOfVerification(chosen, balance))) return;
    const payload = { confirmList: chosen, flowid };
    const refusal = await dispatch({ type: 'verificationManage/checkRentPayStatus', payload });
    // Any answer that isn't empty is a reason not to book, and is shown as a warning.
    if (refusal) return void message.warning(ownWords(refusal));
    try {
      await dispatch({ type: 'verificationManage/financeVerification', payload });
    } catch (failure) {
      // The rows tell what became of it.
      if (isLost(failure)) await read(lastSearch.current).catch(console.error);
      // Thrown on whether or not the rows were read again. A read that fails is only logged, so
      // that it doesn't hide the first failure.
      throw failure;
    }
    done();
    await read(lastSearch.current);
  };
  // If nothing was disposed of, only the balance is renewed, and typed amounts and ticks stay.
  const dispose = async () => {
    if (await openDisposal(flowid, balance)) await read(lastSearch.current);
    else setBalance(await readBalance(props));
  };
  // Only finance can dispose of the rest, and only while there is one.
  const actions: Action[] = isFinance
    ? [
        { text: trStr('余额处置', 'Dispose of the rest'), onClick: dispose, disabled: !balance },
        { text: trStr('核销所选', 'Verify the chosen'), kind: 'main', onClick: verify },
      ]
    : [
        {
          text: hasOthers ? trStr('确认认款', 'Claim') : trStr('核销金额确认', 'Confirm the amounts'),
          kind: 'main',
          onClick: claim,
        },
      ];

  // Where other amounts are allowed, TermsEditor sees the terms alone and answers with those
  // alone. The others are put back behind them at each change, or they would drop out of the list
  // and be given up with the next claim.
  return (
    <>
      <Fields>
        <Field label={trStr('流水号', 'Receipt no.')} text={flow.transCode} />
        <Field
          label={trStr('付款户名', 'Payer')}
          text={englishNameIn(flow, 'custAccountName') ?? (flow.custAccountName || '–')}
        />
        <Field label={trStr('交易日期', 'Received')} text={flow.transDate} />
        <Field isNumber label={trStr('交易金额', 'Amount')} text={formatAmount(flow.transAmount)} />
        <Field isNumber label={trStr('交易余额', 'Left')} text={formatAmount(balance)} />
        <Field
          isNumber
          label={trStr('本次收取后剩余', 'Left after this')}
          text={formatAmount(restOf(balance, chosen))}
        />
      </Fields>
      <SearchBoxes boxes={boxesFor(proposed)} onSearch={search} isResetQuiet />
      <TermsEditor
        rows={hasOthers ? rows.filter((row) => !isOther(row)) : rows}
        onChange={(terms) => change(hasOthers ? [...terms, ...others] : terms)}
        {...(isFinance && { ticked, onTick: setTicked })}
      />
      {others.length > 0 && hasOthers && (
        <EditableRows
          label={trStr('其他款项', 'Other amounts')}
          columns={OTHERS()}
          rows={others}
          keyOf={(row) => others.indexOf(row)}
          onChange={({ itemId }, field, value) =>
            change(rows.map((row) => (row.itemId === itemId ? { ...row, [field]: value } : row)))
          }
          onRemove={({ itemId }) => change(rows.filter((row) => row.itemId !== itemId))}
        />
      )}
      <Foot actions={[{ text: trStr('关闭', 'Close'), onClick: leave }, ...actions]}>
        {hasOthers && (
          <Button type="link" onClick={() => change([...rows, newOther()])}>
            {trStr('新增其他款项', 'Add another amount')}
          </Button>
        )}
      </Foot>
    </>
  );
}

/**
 * The missing debtId also exempts such a row from the limit of a term in faultsOfClaim; below 0
 * and beyond the balance are still refused.
 */
const isOther = ({ debtId }: DetailRow) => !debtId;

/**
 * Has a key of its own at once, as edits and removal find their row by itemId. Without a debtId it
 * counts as an other amount, and without thisCollectAmount as 0.
 */
const newOther = (): DetailRow => ({
  itemId: freshKey(),
  remark: '',
  seenAmount: 0,
  ...{ planCollectAmount: 0, actualCollectAmount: 0, reductionAmount: 0, proCollect: 0, onAccountAmount: 0 },
});

/**
 * A function, so that trStr is asked at each render and not once when the module loads.
 */
const OTHERS = (): EditableColumn<DetailRow>[] => [
  { field: 'remark', title: trStr('其他款项', 'Other amount for'), kind: 'text', width: 200 },
  { field: 'thisCollectAmount', title: trStr('收取金额', 'Collected now'), kind: 'amount', width: 130 },
];

/**
 * Shows the proposal in the boxes, so that people see what the first list was searched by. Only
 * the end of the due dates is proposed; the start stays empty, and overdue terms are found too.
 */
const boxesFor = (proposed: Values): SearchBox[] => [
  { name: 'custName', label: trStr('客户名称', 'Customer'), initial: proposed.custName },
  { name: 'projectName', label: trStr('项目名称', 'Project') },
  { name: 'contractCode', label: trStr('合同编号', 'Contract no.') },
  {
    name: 'planStartPayDate',
    until: 'planEndPayDate',
    label: trStr('计划收款日', 'Due'),
    initial: [undefined, proposed.planEndPayDate],
  },
];
