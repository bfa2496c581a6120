import { expect, test } from 'vitest';
import type { FormPageHandle } from '@/engine/contract';
import { keepTypedAddress, noteAddress } from './ownerAddress';
import type { Collateral } from './records';

/** A form that hears of its changes as they happen, like that of a collateral. */
function formWith(stored: Collateral) {
  let data = stored;
  const page = {
    getFormData: () => data,
    formChangeHandler(changed: Collateral) {
      const before = data;
      data = { ...data, ...changed };
      // Data is replaced first, because this call may come back into the handler with subOwnAdd
      // alone. That inner change lacks subOwnName, so keepTypedAddress returns at once and the
      // recursion ends.
      keepTypedAddress(before, changed, page);
    },
  } as unknown as FormPageHandle;
  noteAddress(page);
  return (changed: Collateral) => {
    page.formChangeHandler({ ...changed });
    return data.subOwnAdd;
  };
}

const one = { subOwnName: '甲', subOwnAdd: '甲的注册地址' };
const other = { subOwnName: '乙', subOwnAdd: '乙的注册地址' };
/**
 * The key subOwnAdd must be present even though undefined, since keepTypedAddress tests for it
 * with "in" before it falls back to subOwnPersonAdd.
 */
const person = { subOwnName: '丙', subOwnAdd: undefined, subOwnPersonAdd: '丙的住址' };

test.each<[string, Collateral, Collateral[], string]>([
  ['each choice brings its own', {}, [one, other], '乙的注册地址'],
  ['a person lives somewhere', {}, [one, person], '丙的住址'],
  ['a stored one goes with its owner', one, [other], '乙的注册地址'],
  ['what was typed before a choice stays', {}, [{ subOwnAdd: '北门' }, one, other], '北门'],
  ['what was typed after a choice stays', {}, [one, { subOwnAdd: '北门' }, other], '北门'],
  ['what was emptied is filled in', one, [{ subOwnAdd: '' }, other], '乙的注册地址'],
])('the address of an owner: %s', (_, stored, changes, address) => {
  const change = formWith(stored);
  expect(changes.map(change).at(-1)).toBe(address);
});
