/*
 * Shows the terms of a receipt as an editable table, for staff who claim and for finance who book.
 * It keeps no rows or ticks itself: they come in as props, and a change goes out as a whole new
 * list. Names and open amounts are worked out at each render, so they follow what the parent
 * holds.
 */
import { type EditableColumn, EditableRows } from '@/components/EditableRows';
import { usePhone } from '@/core/device';
import { sumOf } from '@/core/money';
import { englishNameIn, trStr } from '@/core/utilsI18n';
import { type DetailRow, openIn, VERIFIED } from '../verifying';
import { useTermNames } from './termNames';

interface Props {
  rows: readonly DetailRow[];
  onChange: (rows: DetailRow[]) => void;
  /** Finance ticks what it books, and says when. */
  ticked?: readonly string[];
  onTick?: (itemIds: string[]) => void;
}

type Shown = DetailRow & { customer: string; what: string; open: number };

/** The terms that a receipt may pay, with how much of it each gets. */
export function TermsEditor({ rows, onChange, ticked, onTick }: Props) {
  const isPhone = usePhone();
  const whatOf = useTermNames();
  /** A phone has no room for the contracts, but terms of several ones have the same names. */
  const isNamedApart = isPhone && new Set(rows.map(({ contractCode }) => contractCode)).size > 1;
  // Rows for display only, in the order of the given ones. Their place in this list serves as
  // their key, found by identity, so the table has to hand back these very objects.
  const shown = rows.map(
    (row): Shown => ({
      ...row,
      customer: englishNameIn(row, 'custName') ?? row.custName ?? '',
      what: [whatOf(row), isNamedApart && row.contractCode].filter(Boolean).join(' '),
      open: openIn(row),
    }),
  );
  // Builds on the given row and not on the shown one, so customer, what and open don't leak into
  // what is stored. Rows that weren't touched stay the same objects, by which the parent can tell
  // what was changed.
  const change = (row: Shown, field: string, value: unknown) =>
    onChange(rows.map((one) => (one.itemId === row.itemId ? { ...one, [field]: value } : one)));
  const isBooked = (row: DetailRow) => row.detailVerificationStatus === VERIFIED;

  const amount = (field: keyof Shown & string, title: string, width = 104): EditableColumn<Shown> => {
    return { field, title, kind: 'amount', width, isShown: true, isNarrow: true };
  };
  const text = (field: keyof Shown & string, title: string, width: number): EditableColumn<Shown> => {
    return { field, title, kind: 'text', width, isShown: true };
  };
  // The amount that staff type, so it isn't marked as shown like the other amounts.
  const collected: EditableColumn<Shown> = {
    ...amount('thisCollectAmount', trStr('收取金额', 'Collected now'), 116),
    isShown: false,
    // Booked rows are left out, as they no longer draw on the balance: 30 booked, 20 and 10 add up
    // to 30.
    total: (all) =>
      sumOf(
        all.filter((row) => !isBooked(row)),
        'thisCollectAmount',
      ),
  };
  // Whoever may tick is finance; there is no other sign of it here.
  const isFinance = Boolean(onTick);
  const days: EditableColumn<Shown>[] = isFinance
    ? [
        { field: 'tradeDate', title: trStr('交易日期', 'Received'), kind: 'day', width: 100 },
        { field: 'verificationDate', title: trStr('核销日期', 'Entered'), kind: 'day', width: 100 },
      ]
    : [];
  // A phone gets three columns, without the days, and the open amount stands in for the five it is
  // worked out from.
  const columns: EditableColumn<Shown>[] = isPhone
    ? [text('what', trStr('款项', 'For'), 96), amount('open', trStr('未收', 'Open'), 90), { ...collected, width: 100 }]
    : [
        text('customer', trStr('客户名称', 'Customer'), 186),
        text('contractCode', trStr('合同编号', 'Contract'), 104),
        text('what', trStr('款项', 'For'), 100),
        { field: 'planCollectDate', title: trStr('计划收款日', 'Due'), kind: 'day', width: 100, isShown: true },
        amount('planCollectAmount', trStr('应收金额', 'Amount due')),
        amount('actualCollectAmount', trStr('已收金额', 'Collected')),
        amount('reductionAmount', trStr('违约金减免', 'Waived'), 80),
        amount('proCollect', trStr('其他流水未核销', 'Other claims'), 108),
        amount('onAccountAmount', trStr('上期转入', 'Carried over'), 88),
        collected,
        ...days,
      ];
  return (
    <EditableRows
      label={trStr('核销明细', 'Terms')}
      columns={columns}
      rows={shown}
      keyOf={(row) => shown.indexOf(row)}
      isFixed={isBooked}
      onChange={change}
      ticks={
        onTick && {
          isTicked: ({ itemId }) => ticked?.includes(itemId) ?? false,
          onTick: (some, isTicked) => {
            // Those ticked now are taken out before they are added, so no id stands twice: a and b
            // ticked, then b and c, gives a, b, c.
            const ids = some.map(({ itemId }) => itemId);
            const others = (ticked ?? []).filter((id) => !ids.includes(id));
            onTick(isTicked ? [...others, ...ids] : others);
          },
        }
      }
    />
  );
}
