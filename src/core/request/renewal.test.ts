/*
 * Checks when the lists behind a dialog are read anew after a failure. The tests share the
 * module's state, so what one leaves written or due carries into the next.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { openDialog } from '@/core/dialogs';
import { RequestFailure, tellFailure } from './index';
import { noteWrite, renewAfterFailure } from './renewal';

vi.stubGlobal('document', { querySelector: () => null });
vi.spyOn(console, 'error').mockReturnValue();

/**
 * Renewing tells a failure of its own; if that counted, a failing list would set off its next
 * renewal without end.
 */
const renew = vi.fn(async () => tellFailure(new RequestFailure('refused', { told: true })));
renewAfterFailure(renew);
const fail = (kind: RequestFailure['kind'] = 'refused') => tellFailure(new RequestFailure(kind, { told: true }));
beforeEach(() => void renew.mockClear());

test('what lies behind a dialog in which a write failed is read once that closes, and what fails then not again', async () => {
  let close: () => void = () => undefined;
  void openDialog((end) => {
    close = () => end();
    return null;
  });
  noteWrite();
  fail();
  expect(renew).not.toHaveBeenCalled();
  close();
  await vi.waitFor(() => expect(renew).toHaveBeenCalledTimes(1));
  await renew.mock.results[0]?.value;
  fail();
  expect(renew).toHaveBeenCalledTimes(1);
});

test('without a connection or a session the rows stay', async () => {
  noteWrite();
  // Neither failure uses up the mark that `noteWrite` set, so the refusal below still renews.
  fail('offline');
  fail('session');
  expect(renew).not.toHaveBeenCalled();
  fail();
  expect(renew).toHaveBeenCalledTimes(1);
});
