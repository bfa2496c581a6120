/** The items of a lease package as a workbook, out and in. */
import { faultyRow, formOf, readSheet, type SheetRow, writeSheets, XLSX } from '@backend/office/sheets';
import { answering, unprocessable, uploaded, value } from '@backend/server/calls';
import { Bytes, type Call, ok, type Routes, type Stored } from '@backend/server/contract';
import { need, save, withFields } from '@backend/store/versions';
import { isEqual } from 'lodash-es';
import type { LeaseItem } from '@/business/leases/records';
import { compareAmounts, multiply, roundTo } from '@/core/money';

export const callers = 'staff';

const PACKAGES = 'assets_lease_itempackage';
const ITEMS = 'assets_lease_item';
const FORM = 'assetsLeaseItem';

type Row = Pick<LeaseItem, 'serialNo' | 'count0' | 'unitPrice' | 'netWorth'> & Record<string, unknown>;

/**
 * Both routes name their package by `leasePackageId`.
 */
const packageOf = (call: Call): Stored => need(call.store.find(PACKAGES, value(call, 'leasePackageId')));

const itemsOf = ({ store }: Call, id: string): Stored[] =>
  store.all(ITEMS).filter(({ content }) => content.formData.leasePackageId === id);

/** What can't stand in a package; the whole workbook is refused then. `others` are the items that it leaves as they are. */
function demandRight(rows: readonly SheetRow<Row>[], others: readonly Stored[]): void {
  // Starts with the serial numbers of items that the workbook doesn't mention; those of its own
  // rows join one by one. If A1 stands in rows 2 and 3, row 3 is the one refused.
  const taken = new Set(others.map(({ content }) => content.formData.serialNo));
  for (const { at, values } of rows) {
    const { count0, unitPrice, serialNo } = values;
    // Refuses 0, 1.5 and also a quantity that came in as text, since `Number.isInteger` holds for
    // numbers only.
    if (!Number.isInteger(count0) || Number(count0) < 1) throw faultyRow(at, '的数量有误', 'the quantity is wrong');
    if (compareAmounts(unitPrice, 0) < 0) throw faultyRow(at, '的单价有误', 'the price is wrong');
    // Things without a serial number are allowed, and any number of them may stand in one package.
    if (!serialNo) continue;
    if (taken.has(serialNo)) throw faultyRow(at, `的序列号“${serialNo}”重复`, `"${serialNo}" is there already`);
    taken.add(serialNo);
  }
}

export const routes: Routes = {
  'POST /api/imexport/export': async (call) => {
    // `id` comes last so that it is the id of the document. With `hasIds` it goes out on the
    // sheet, and the import finds the item again by it.
    const rows = itemsOf(call, packageOf(call).id).map(({ id, content }) => ({ ...content.formData, id }));
    const sheet = {
      name: ['租赁物清单', 'Leased items'] as const,
      form: formOf(call.store, FORM),
      rows,
      totals: ['netWorth'],
      hasIds: true,
    };
    return new Bytes(await writeSheets(call, [sheet]), XLSX);
  },

  /** Changes the items that the workbook was written with and adds the others, or none of them. Nothing is removed. */
  'POST /api/imexport/import': (call) =>
    answering(async () => {
      const { id, content } = packageOf(call);
      const { leaseId, leaseCommitId, projectUniqueId } = content.formData;
      const rows = await readSheet<Row>(call.store, (await uploaded(call)).file, formOf(call.store, FORM));
      if (!rows.length) throw unprocessable('清单中没有租赁物 / The list holds no items');
      // Holds the items of this package only, so an id taken from another package finds nothing
      // and its row becomes a new item here.
      const known = new Map(itemsOf(call, id).map((item) => [item.id, item]));
      const changes = rows.map((row) => {
        const item = known.get(row.id ?? '');
        // A row that was copied on the sheet is a new item.
        known.delete(row.id ?? '');
        return { ...row, item };
      });
      // Has to wait until the rows are matched: `known` now holds just the items without a row.
      // Before that, a row sent back unchanged would clash with its own serial number. Nothing is
      // written yet at this point.
      demandRight(rows, [...known.values()]);
      const owner = { leasePackageId: id, leaseId, leaseCommitId, projectUniqueId };
      call.store.together(() => {
        for (const { values, empty, item } of changes) {
          // Worked out anew from quantity and price; a `netWorth` typed on the sheet is
          // overwritten below.
          const netWorth = roundTo(multiply(values.count0, values.unitPrice));
          // `owner` follows `values`, so a sheet can't move an item to another package, lease or
          // project.
          const formData = { ...values, netWorth, ...owner, _isValidate: true };
          // Cells that were cleared must clear the field too; without these entries the old value
          // would stay.
          const emptied = Object.fromEntries(empty.map((name) => [name, undefined]));
          const document = item
            ? withFields(item, { ...emptied, ...formData })
            : { schemaUniqueCode: FORM, content: { formData } };
          // Skips items that the sheet left as they were. A new row has no `item` to equal, so it
          // is saved.
          if (!isEqual(document, item)) save(call.store, ITEMS, document, call.user.id);
        }
      });
      // Counts the rows of the sheet, including those that changed nothing.
      return ok(rows.length);
    }),
};
