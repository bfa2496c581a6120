/** The bank's statements, line by line. None of their lines becomes a receipt twice. */
import type { At } from '@backend/business/accounting/entries';
import { dayIn, unprocessable } from '@backend/server/calls';
import type { Store } from '@backend/server/contract';
import { text } from '@backend/server/texts';
import { oncePerList } from '@backend/store/finding';
import { paramItems } from '@backend/store/paramTable';
import { uniq } from 'lodash-es';
import { dayOf } from '@/core/dateUtil';
import { isPayable, readAmount } from '@/core/money';
import { addFlow } from './flows';
import { flowsIn, itemsOf } from './items';

/** As the workbook has it. */
export type Line = Readonly<Record<string, unknown>>;

/** How money comes in where the bank doesn't say it. */
const ONLINE = text(['网银转账', 'Online transfer']);

export interface Imported {
  added: number;
  /** The numbers of lines that were known. */
  known: string[];
}

export function importStatement(store: Store, lines: readonly Line[], at: At): Imported {
  if (!lines.length) throw unprocessable('对账单中没有流水 / The statement holds no receipts');
  const known = new Set(flowsIn(store).map(({ transCode }) => transCode));
  const result: Imported = { added: 0, known: [] };
  store.together(() => {
    for (const [before, line] of lines.entries()) {
      const transCode = textOf(line.transCode);
      if (!transCode) {
        // Mostly it is another workbook, in which no column bears that name.
        throw unprocessable(
          `第${before + 1}条流水缺少流水号，请核对文件的表头 / Receipt ${before + 1} has no number. Please check the titles of the columns`,
        );
      }
      if (known.has(transCode)) {
        result.known.push(transCode);
        continue;
      }
      known.add(transCode);
      const transDate = dayIn(line.transDate);
      if (!transDate || transDate > dayOf(at.now)) {
        throw wrong(line, '交易日期有误或晚于今天', 'has a wrong date, or one after today');
      }
      if (!isPayable(line.transAmount)) throw wrong(line, '交易金额有误', 'has no amount that can be read');
      const custAccountName = textOf(line.custAccountName);
      const { transType = ONLINE, currency = 'CNY' } = line;
      const codes = paramItems(store, 'Currency');
      const coded = codes.find(({ shortName }) => shortName === currency)?.name ?? textOf(currency);
      addFlow(
        store,
        {
          ...{ transCode, transDate, custAccountName, bankAccTransCode: textOf(line.bankAccTransCode) },
          ...{ transType: textOf(transType), currency: coded, transAmount: readAmount(line.transAmount) },
          ...payersOf(store, custAccountName),
        },
        at,
      );
      result.added += 1;
    }
  });
  return result;
}

const textOf = (value: unknown): string => String(value ?? '').trim();

const wrong = ({ transCode }: Line, chinese: string, english: string) =>
  unprocessable(`流水号【${textOf(transCode)}】${chinese} / Receipt ${textOf(transCode)} ${english}`);

const customersByName = oncePerList(
  (customers) => new Map(customers.map((one) => [String(one.content.formData.custName), one])),
);

/** Whom a receipt may be from: the customer of that name, or those for whom the payer has paid before. */
function payersOf(store: Store, custAccountName: string) {
  const customers = store.all('customer_basic_info');
  const own = customersByName(customers).get(custAccountName);
  const owes = (custId: string) =>
    store.all('account_receivable').some(({ content }) => content.formData.custId === custId);
  const paidFor = flowsIn(store)
    .filter((flow) => flow.custAccountName === custAccountName)
    .flatMap(({ flowid }) => itemsOf(store, flowid))
    .flatMap(({ custId }) => custId ?? []);
  const found = uniq([...(own && owes(own.id) ? [own.id] : []), ...paidFor])
    .flatMap((id) => customers.find((one) => one.id === id) ?? [])
    .map(({ id, content: { formData } }) => ({ id, custCode: formData.custId, custName: formData.custName }));
  return {
    custId: found.map(({ id }) => id).join(','),
    custCode: found.map(({ custCode }) => custCode).join(','),
    custName: found.map(({ custName }) => custName).join(','),
  };
}

/** A statement of the whole month has more of them than anybody reads. */
const MOST_NAMED = 10;

/** What an import has done, in both languages. */
export function saidOf({ added, known }: Imported): string {
  const count = known.length;
  if (!count) return `已导入${added}条流水 / ${added} receipts were imported`;
  const named = known.slice(0, MOST_NAMED);
  const [more, others] = count > MOST_NAMED ? [`等${count}条`, ` and ${count - MOST_NAMED} more`] : ['', ''];
  return `已导入${added}条流水，以下流水号已存在，未重复导入：${named.join('、')}${more} / ${added} receipts were imported; these were known already: ${named.join(', ')}${others}`;
}
