/*
 * Checks the discount label functions on two levels. The helpers from `./assigning` are pure and
 * get small hand-made lists, while the functions from `./discountLabelFunctions` run against the
 * started server and its stored documents. Several tests call a function first and then read
 * `server.backend.store` to see what was really written. Customers keep their ids throughout, so a
 * case can be followed from the mapping to the lists of a label.
 */
import { expect, test } from 'vitest';
import { strict } from '@/core/documents';
import { startServer } from '@/testing';
import { allTicked, assigned, changesIn, withChanges } from './assigning';
import {
  checkChangeList,
  debtorClassify,
  debtorClassify1,
  deleteDiscountLabel,
  getDiscountLabelMapping,
  getInclude,
  getIntersection,
  getPaymentMode,
  upDataMappingTab,
  upDateCustomerLabelinfo,
  upDateInfo,
} from './discountLabelFunctions';
import { linkCalc } from './plugins/labels';
import { MAPPING, MAPPING_ID } from './records';

const server = startServer({ user: 'wutong' });

const idsIn = (customers: readonly { custId: string }[]) => customers.map(({ custId }) => custId);
/**
 * The mapping becomes an object from customer to label, so the order of its rows does not matter
 * in a comparison. A customer with two rows would show only the last one.
 */
const heldBy = async () =>
  Object.fromEntries((await getDiscountLabelMapping()).map((one) => [one.custId, one.discountLabelId]));

// One shared value is enough for both functions: `b` is missing from `['a', 'a']` and `'2'` is
// missing from `[1]`, yet both rows expect true. The last row also shows that 1 and `'1'` count as
// equal. Two empty lists are the one row where the answers differ: not included, but in common.
test.each([
  [[], [], false, true],
  [['a'], [], false, false],
  [['a', 'b'], ['a', 'a'], true, true],
  [['a', 'b'], ['c'], false, false],
  [[1], ['1', '2'], true, true],
])('%j and %j: included %s, in common %s', (arr1, arr2, isIncluded, isCommon) => {
  expect([getInclude({ arr1, arr2 }), getIntersection({ arr1, arr2 })]).toEqual([isIncluded, isCommon]);
});

test('who satisfies several labels in force can choose, and whoever satisfies none is left out or counted in', async () => {
  const debtors = { debtorIdList: ['cust1003', 'cust1005', 'cust1001'], discountLabelId: 'discountlabel1' };
  const lists = await debtorClassify(debtors);
  // The customer with a real choice appears in this list alone; the exact comparison of the single
  // list below would fail if it were there too.
  expect(idsIn(lists.multipleLabelCustList)).toEqual(['cust1003']);
  // The other label of 1005 has run out.
  expect(lists.singleLabelCustList).toMatchObject([
    { custId: 'cust1005', custCode: 'ZL001005', discountLabelId: 'discountlabel1' },
  ]);
  // The same input through `debtorClassify1` adds cust1001, who satisfies no label, to the single
  // list. The result follows the order of `debtorIdList`.
  expect(idsIn((await debtorClassify1(debtors)).singleLabelCustList)).toEqual(['cust1005', 'cust1001']);
});

test('a label that is given takes the place of the former one, and nobody else loses theirs', () => {
  const mapping = [
    { custId: 'a', discountLabelId: 'one' },
    { custId: 'b', discountLabelId: 'one' },
    { custId: 'c', discountLabelId: 'two' },
  ];
  // The export list is the full set of holders wanted for label `one`, not an addition. So `a` is
  // unchanged, `b` is missing and loses the label, and `c` moves over from `two`.
  const changes = changesIn(mapping, {
    discountLabelId: 'one',
    exportList: [
      { custId: 'a', discountLabelId: 'one' },
      { custId: 'c', discountLabelId: 'one' },
    ],
  });
  // `a` must not appear, because a row that stays the same is no change.
  expect(idsIn(changes)).toEqual(['b', 'c']);
  // Applying the changes drops `b` altogether instead of keeping a row without a label, and `c`
  // ends with one row, not two.
  expect(withChanges(mapping, changes).map((one) => `${one.custId} ${one.discountLabelId}`)).toEqual([
    'a one',
    'c one',
  ]);
});

test('only ticked customers and made choices count; who held the label before keeps the day', () => {
  const by = { discountLabelId: 'one', assignorName: '吴桐', assignorId: 'w', labelDistributionDate: '2026-03-02' };
  // Four cases in one input: `a` is ticked, `b` is not, `c` has chosen another label and `d` has
  // chosen nothing. Only `a` and `c` may reach the export list.
  const lists = {
    singleLabelCustList: [
      { custId: 'a', select: true, labelDistributionDate: '2026-01-05', assignorName: '周敏' },
      { custId: 'b', select: false, assignorName: '周敏' },
    ],
    multipleLabelCustList: [{ custId: 'c', discountLabelId: 'two' }, { custId: 'd' }],
  };
  // The third argument says who holds which label so far. It names `a` with label `one`, so `a`
  // keeps its date of January and its assignor, while `c` is new and takes both from `by`.
  const { exportList, singleLabelCustList } = assigned(lists, by, [{ custId: 'a', discountLabelId: 'one' }]);
  expect(exportList).toMatchObject([
    { custId: 'a', discountLabelId: 'one', labelDistributionDate: '2026-01-05', assignorName: '周敏' },
    { custId: 'c', discountLabelId: 'two', labelDistributionDate: '2026-03-02', assignorName: '吴桐' },
  ]);
  // A customer who is not ticked loses the assignor that was still in the row.
  expect(singleLabelCustList[1]?.assignorName).toBe('');
  // `b` is not ticked yet, so this call ticks everybody. Called again on a list that is fully
  // ticked, it works the other way round and clears the ticks and the labels.
  const all = allTicked(singleLabelCustList, by);
  expect(all.every(({ select }) => select)).toBe(true);
  expect(allTicked(all, by).some(({ select, discountLabelId }) => select || discountLabelId)).toBe(false);
});

test('two people give labels at the same time, and both stay', async () => {
  const before = await getDiscountLabelMapping();
  // Each call sends every holder of its label from the shared `before` plus one new customer.
  // Neither list knows of the other call, so writing a whole mapping built from `before` would
  // lose one of the two.
  const give = (custId: string, discountLabelId: string) =>
    upDataMappingTab({
      discountLabelId,
      exportList: [...before.filter((one) => one.discountLabelId === discountLabelId), { custId, discountLabelId }],
      before,
    });
  await Promise.all([give('cust1005', 'discountlabel1'), give('cust1001', 'discountlabel2')]);
  // The complete mapping is compared, so the earlier holders cust1003 and cust1004 must have
  // survived both calls.
  expect(await heldBy()).toEqual({
    cust1003: 'discountlabel2',
    cust1004: 'discountlabel1',
    cust1005: 'discountlabel1',
    cust1001: 'discountlabel2',
  });
  // A page that was opened before then takes away only what it has shown.
  await upDataMappingTab({ discountLabelId: 'discountlabel2', exportList: [], before });
  // cust1001 got its label after `before` was read. The empty list therefore cannot count as
  // taking it away, although cust1001 is not on it.
  expect(await heldBy()).toMatchObject({ cust1001: 'discountlabel2', cust1005: 'discountlabel1' });
});

test('the label of a running drawdown stays, on the server too', async () => {
  const { store } = server.backend;
  // An empty export list means that all holders of `discountlabel1` lose it, among them cust1004,
  // whose label has to stay.
  const assignment = { discountLabelId: 'discountlabel1', exportList: [] };
  // The first two functions answer false, so a page can stop quietly. The write itself throws,
  // which also holds back a caller that has not asked first.
  expect(await upDateInfo(assignment)).toBe(false);
  expect(await deleteDiscountLabel(assignment)).toBe(false);
  await expect(upDataMappingTab(assignment)).rejects.toThrow();
  // 1003 draws without a label.
  const moved = [{ custId: 'cust1003', discountLabelId: 'discountlabel1' }];
  expect(await upDateInfo({ discountLabelId: 'discountlabel2', exportList: moved })).toBe(true);
  // With no former row for cust1003 the label counts as new and is refused. The same row on both
  // sides is no change and passes.
  expect(await checkChangeList({ oldExportList: [], exportList: moved })).toBe(false);
  expect(await checkChangeList({ oldExportList: moved, exportList: moved })).toBe(true);
  // Read straight from the store, to show that none of the refused calls has written anything.
  expect(store.find(MAPPING.collectionName, MAPPING_ID)?.content.formData.mappinglist).toContainEqual(
    expect.objectContaining({ custId: 'cust1004', discountLabelId: 'discountlabel1' }),
  );
});

test('a customer who changes the label changes the lists of both', async () => {
  const customerLabelInfo = { custId: 'cust1003', custNameCn: '苏州澄明', discountLabelId: 'discountlabel1' };
  await upDateCustomerLabelinfo({ customerLabelInfo });
  // `typeof moved` is used only as a type, so it may stand before the `const` below it.
  const holdersIn = (id: string) =>
    idsIn(
      server.backend.store.find('discountLabel_customer_info_res', id)?.content.formData.exportList as typeof moved,
    );
  const moved = [customerLabelInfo];
  // cust1003 leaves the list of its former label and is added at the end of the new one, after
  // cust1004. Updating one of the two documents alone would fail here.
  expect([holdersIn('labelcustomers1'), holdersIn('labelcustomers2')]).toEqual([['cust1004', 'cust1003'], []]);
});

test('a label that nobody uses is deleted with all that is known of its customers', async () => {
  const { store } = server.backend;
  expect(await deleteDiscountLabel({ discountLabelId: 'discountlabel3' })).toBe(true);
  // The deletion has to reach all three collections; a document left behind in one of them would
  // show in its count.
  const names = ['discountLabel_detailed_info', 'discountLabel_detailed_info_res', 'discountLabel_satisfy_mapping'];
  expect(names.map((name) => store.all(name).length)).toEqual([2, 2, 2]);
});

test('a ticked customer is told what it gets, from whom and when', async () => {
  const detail = linkCalc.discountLabelDetail as (call: object, services: object) => unknown;
  const parentFormData = { label: 'discountlabel1', assignorName: '吴桐', labelDistributionDate: '2026-03-02' };
  const tick = (ticked: unknown) => {
    // These values are names of fields, not data: `ticked` is looked up in the row and `label` in
    // the form around it.
    const params = { select: 'ticked', discountLabelId: 'label' };
    return detail({ params, formData: { ticked }, parentFormData }, { strict });
  };
  expect(await tick(true)).toEqual(['拓研医疗的债务人', '吴桐', '2026-03-02']);
  // Without the tick the answer is three empty strings and not undefined, which empties the fields
  // of the row.
  expect(await tick(false)).toEqual(['', '', '']);
});

test("rents are computed as agreed with the debtor, else as in the firm's own structures", async () => {
  const { store } = server.backend;
  expect(await getPaymentMode({ limitId: 'limit7' })).toEqual(['1', '2']);
  // Put in only after the first answer was checked. The agreed `'3'` then replaces `'1'` and
  // `'2'`; the two sources are not merged.
  store.put('special_schema_apply_res', { content: { formData: { debtorId: 'cust1001', algTemplate: '3' } } });
  expect(await getPaymentMode({ limitId: 'limit7' })).toEqual(['3']);
  // An empty limit gives an empty list. `debtorsOf` counts on this for a debtor without a limit.
  expect(await getPaymentMode({ limitId: '' })).toEqual([]);
});
