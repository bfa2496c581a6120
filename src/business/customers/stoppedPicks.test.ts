/*
 * Checks the guard on picks in lists of customers by wrapping a selection column and picking a
 * row. The outcome shows in two spies: whether `pick` was reached, and what the user was told. The
 * first test runs through the settings of the guard, the second through a failed look-up.
 */
import { expect, test, vi } from 'vitest';
import { installNotices, type Notices } from '@/core/notices';
import { selectionColumn } from '@/engine';
import type { ListHandle, ListRow } from '@/lists/contract';
import { startServer } from '@/testing';
import { wrapColumnsRealControl } from './stoppedPicks';

const server = startServer();

const STOPPED: ListRow = { uniqueId: 'cust1011' };
/**
 * The id of this row is that of an account, so the guard finds the customer only through
 * `customerOf`.
 */
const ACCOUNT: ListRow = { uniqueId: 'account', content: { formData: { custId: 'cust1011' } } };
const customerOf = ({ content }: ListRow) => content?.formData.custId;

// A case without `said` expects no message at all.
test.each<[string, Parameters<typeof wrapColumnsRealControl>[0], ListRow, isPicked: boolean, said?: RegExp]>([
  ['is refused', { stopped: 'refused' }, STOPPED, false, /^<ZL001011><.*>被中止关系$/],
  ['is picked with a warning', { stopped: 'warned', customerOf }, ACCOUNT, true, /被标记了中止关系，请知晓。$/],
  ['is picked where the guard is off', { stopped: 'refused', isOn: () => false }, STOPPED, true],
  ['is no matter for others', { stopped: 'refused' }, { uniqueId: 'person2001', custType: 'person' }, true],
])('a customer whom the firm gave up %s', async (_, guard, row, isPicked, said) => {
  const error = vi.fn();
  installNotices({ message: { error } } as unknown as Notices);
  const pick = vi.fn();
  const component = { props: {} } as ListHandle;
  const [column] = wrapColumnsRealControl(guard)([selectionColumn(pick, {})], { schema: {}, component });
  await column?.pick?.(row);
  // `Number` turns true into one call and false into none.
  expect(pick).toHaveBeenCalledTimes(Number(isPicked));
  if (said) expect(error).toHaveBeenLastCalledWith(expect.stringMatching(said));
  else expect(error).not.toHaveBeenCalled();
});

test('who cannot be looked up is not let through', async () => {
  // The look-up itself fails, so the guard can't know whether the customer was stopped. With
  // 'refused' it then blocks the pick; with 'warned' it would let it pass.
  await server.backend.fail({ path: 'customer', status: 500 });
  const pick = vi.fn();
  const component = { props: {} } as ListHandle;
  const guard = wrapColumnsRealControl({ stopped: 'refused' });
  const [column] = guard([selectionColumn(pick, {})], { schema: {}, component });
  await column?.pick?.({ uniqueId: 'cust1001' });
  expect(pick).not.toHaveBeenCalled();
});
