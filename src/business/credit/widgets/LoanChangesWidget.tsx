/*
 * Draws a customer's loans as a table in which the author of a form ticks the loans to be paid
 * back early or extended and enters a date for each, with an amount for early payment. While the
 * form can be edited, the rows are the loans looked up for the customer, merged with what the
 * field holds about them. When it is disabled, the picked rows of the stored value are shown as
 * plain text. Both a changed cell and a changed tick end in `store`, which hands the whole list to
 * `change`, unticked loans included, so dates and amounts survive before a row is ticked.
 */
import { Button, DatePicker, InputNumber, Table, type TableColumnType } from 'antd';
import { omit } from 'lodash-es';
import { configOf } from '@/admin/templates/fields';
import { type LoanChange, openSchedule, principalAfter } from '@/business/schedules';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { businessDate } from '@/core/clock';
import { dayOf } from '@/core/dateUtil';
import dayjs from '@/core/dayjs';
import { formatAmount } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import type { Control } from '@/engine/contract';
import { widget } from '@/engine/frame';
import { type ChangeableLoan, loansOf } from '../loanChanges';

declare module '@/admin/templates/types' {
  interface UiConfig {
    changes?: 'prepayment' | 'extension';
  }
}

/**
 * The dues come with a looked-up loan but are dropped before storing, so a row read back from the
 * form has none and its principal can't be worked out again.
 */
type Row = LoanChange & Partial<Pick<ChangeableLoan, 'dues'>>;

/** The loans of a customer: which are paid back early, or get more time. */
export const LoanChangesWidget = widget<readonly LoanChange[]>({
  title: ['贷后变更的借据', 'Loans to be changed'],
  settings: {
    changes: {
      kind: 'choice',
      label: ['变更内容', 'What changes'],
      choices: [
        ['prepayment', '提前还款', 'Paid back early'],
        ['extension', '展期', 'More time'],
      ],
    },
  },
  draw: (control) => <LoanChanges {...control} />,
  isWide: true,
  labelAbove: true,
  keepsControl: true,
});

/** The amount is agreed on by what is left as its row shows it. */
const agreed = (row: Row): Row => {
  // Without a date or dues the principal becomes undefined, so clearing the date also removes the
  // figure that belonged to the old one.
  const { dues, prepayDate } = row;
  return { ...row, restPrincipal: dues && prepayDate ? principalAfter(dues, prepayDate) : undefined };
};

function LoanChanges({ value = [], disabled, change, props }: Control<readonly LoanChange[]>) {
  // Only 'extension' is asked for, so a template that sets nothing gets the columns for early
  // payment.
  const isExtension = configOf(props.schema).changes === 'extension';
  const custId = String(props.rootFormData.custId ?? '');
  const loans = useLookUp(disabled ? undefined : custId, () => loansOf(custId));
  // Until the loans are there the table isn't drawn. An edit on an empty table would replace the
  // stored list with an empty one.
  if (!disabled && !loans.value) return <Unanswered {...loans} />;

  // The looked-up loan is spread last in the rows below, so its current fields win over stored
  // ones, while fields it lacks, such as the tick, stay as stored. A stored row whose loan is no
  // longer found has no row and drops out at the next edit.
  const known = new Map(value.map((row) => [row.activationUniqueId, row]));
  // Whoever reads them sees those that are changed.
  const rows: readonly Row[] = disabled
    ? value.filter(({ select }) => select)
    : (loans.value ?? []).map((loan) => ({ ...known.get(loan.activationUniqueId), ...loan }));
  const store = (changed: readonly Row[]) => change(changed.map((row) => omit(row, 'dues')));
  // The row is found by identity, so it must be one of the `rows` of this same drawing and not a
  // copy.
  const set = (row: Row, fields: Partial<LoanChange>) =>
    store(rows.map((one) => (one === row ? agreed({ ...one, ...fields }) : one)));

  const day = (field: 'prepayDate' | 'extensionDate', title: string): TableColumnType<Row> => ({
    title,
    width: disabled ? 110 : 150,
    render: (_, row) =>
      disabled ? (
        row[field]
      ) : (
        <DatePicker
          aria-label={`${title} ${row.loanNum}`}
          value={row[field] ? dayjs(row[field]) : null}
          minDate={dayjs(businessDate())}
          onChange={(date) => {
            // An extension can't stay ticked without its new end. The checkbox is disabled then,
            // so the tick has to go together with the date.
            const isGone = field === 'extensionDate' && !date;
            set(row, { [field]: dayOf(date), ...(isGone && { select: undefined }) });
          }}
        />
      ),
  });
  const amounts: TableColumnType<Row>[] = [
    day('prepayDate', trStr('提前还款日', 'Paid back on')),
    ...(disabled
      ? []
      : [
          {
            title: trStr('该月后剩余本金', 'Principal after that month'),
            width: 150,
            align: 'right' as const,
            // Worked out from the dues at each drawing and not read from `restPrincipal`, so it
            // follows the date shown.
            render: (_: unknown, { dues, prepayDate }: Row) =>
              dues && prepayDate ? formatAmount(principalAfter(dues, prepayDate)) : '–',
          },
        ]),
    {
      title: trStr('提前还款金额', 'Amount'),
      width: disabled ? 130 : 170,
      align: 'right',
      // While somebody types, the raw input is left alone, and the amount is formatted afterwards.
      // An emptied input gives null, which is stored as undefined.
      render: (_, row) =>
        disabled ? (
          formatAmount(row.prepayAmt)
        ) : (
          <InputNumber<number>
            aria-label={`${trStr('提前还款金额', 'Amount')} ${row.loanNum}`}
            min={0}
            precision={2}
            formatter={(amount, { userTyping, input }) => (userTyping ? input : formatAmount(amount))}
            value={row.prepayAmt as number | undefined}
            onChange={(prepayAmt) => set(row, { prepayAmt: prepayAmt ?? undefined })}
          />
        ),
    },
  ];
  const columns: TableColumnType<Row>[] = [
    { title: trStr('借据编号', 'Loan no.'), dataIndex: 'loanNum', width: 100 },
    { title: trStr('合同编号', 'Contract no.'), dataIndex: 'contractCode', width: 110 },
    {
      title: trStr('放款金额', 'Paid out'),
      width: 140,
      align: 'right',
      render: (_, { loanAmount }) => formatAmount(loanAmount),
    },
    { title: trStr('到期日', 'Ends on'), dataIndex: 'endDate', width: 110 },
    ...(isExtension ? [day('extensionDate', trStr('展期后到期日', 'New end'))] : amounts),
    {
      title: trStr('还款计划', 'Schedule'),
      width: 90,
      render: (_, { isSchedule, activationUniqueId, loanNum }) =>
        isSchedule === '1' ? (
          <Button type="link" size="small" onClick={() => openSchedule(activationUniqueId, loanNum)}>
            {trStr('详情', 'Details')}
          </Button>
        ) : (
          '–'
        ),
    },
  ];
  return (
    <Table<Row>
      size="small"
      rowKey="activationUniqueId"
      pagination={false}
      scroll={{ x: 'max-content' }}
      dataSource={rows}
      columns={columns}
      rowSelection={
        disabled
          ? undefined
          : {
              selectedRowKeys: rows.filter(({ select }) => select).map(({ activationUniqueId }) => activationUniqueId),
              getCheckboxProps: ({ extensionDate, loanNum }) => {
                const isWaiting = isExtension && !extensionDate;
                const title = isWaiting ? trStr('请先填写展期后到期日', 'Please enter the new end first') : undefined;
                return { disabled: isWaiting, title, 'aria-label': loanNum };
              },
              // The keys are all that are ticked now, not just the one clicked. With A ticked,
              // ticking B gives A and B: A stays as it is, B gets its principal and `select` '1'.
              onChange: (keys) =>
                store(
                  rows.map((row) => {
                    // Unticking removes only the mark, so the date and amount are still there when
                    // the row is ticked again.
                    if (!keys.includes(row.activationUniqueId)) return { ...row, select: undefined };
                    return row.select ? row : { ...agreed(row), select: '1' };
                  }),
                ),
            }
      }
    />
  );
}
