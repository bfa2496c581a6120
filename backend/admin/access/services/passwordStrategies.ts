/** Administration of password strategies. One of them is always the default, which can't be deleted. */
import { findRecord } from '@backend/server/access';
import { bodyOf, pageOf, result, value } from '@backend/server/calls';
import { type Call, ok, type Routes } from '@backend/server/contract';
import { RULES } from '@/admin/access/passwordRules';
import { paths } from '@/core/paths';
import { noteOperation } from '../operations';
import { type Strategy, strategiesIn, strategyFor, strategyOf } from '../passwords';

const STRATEGY = paths.passwordStrategies;

export const callers = {
  [`GET ${STRATEGY}/applying`]: 'everybody',
  [`POST ${STRATEGY}`]: ['passwordStrategy:add'],
  [`PUT ${STRATEGY}`]: ['passwordStrategy:delete', 'passwordStrategy:edit'],
  [`DELETE ${STRATEGY}`]: ['passwordStrategy:delete'],
  others: 'staff',
} as const;

export const routes: Routes = {
  [`GET ${STRATEGY}`]: (call: Call) => {
    const [name, rules, states] = [
      call.query.get('name') ?? '',
      call.query.getAll('rules'),
      call.query.getAll('valid'),
    ];
    // A strategy has to contain every rule that is asked for, but only one of the states. One
    // without a state counts as '1', and one without rules is found only if the query names none.
    const found = strategiesIn(call.store).filter(
      (one) =>
        one.name.includes(name) &&
        (!states.length || states.includes(one.valid ?? '1')) &&
        rules.every((code) => one.passwordRules?.some((rule) => rule.code === code)),
    );
    return ok(pageOf(call, found));
  },
  [`GET ${STRATEGY}/rules`]: () => ok(RULES),
  [`GET ${STRATEGY}/edit`]: (call: Call) => {
    const strategy = strategiesIn(call.store).find(({ id }) => id === value(call, 'id'));
    return strategy ? ok(strategy) : result('FAILURE');
  },
  // A user who doesn't exist yet follows the organisation that is chosen.
  [`GET ${STRATEGY}/applying`]: ({ query, internals: { store } }: Call) => {
    // A known user decides, even if an orgId is sent along. With neither, strategyOf falls back to
    // the default strategy.
    const user = findRecord(store, 'sys_user', query.get('userId') ?? '');
    return ok(user ? strategyFor(store, user) : strategyOf(store, query.get('orgId') ?? ''));
  },
  [`POST ${STRATEGY}`]: save,
  [`PUT ${STRATEGY}`]: save,
  [`DELETE ${STRATEGY}`]: (call: Call) => {
    const ids = call.query.getAll('ids');
    // Ids that no strategy has don't matter as long as one is found.
    const chosen = strategiesIn(call.store).filter(({ id }) => ids.includes(id));
    if (!chosen.length) return result('FAILURE');
    // Tested before anything is removed, so one default among the chosen keeps all of them.
    if (chosen.some(({ isDefault }) => isDefault === '1')) return result('PASSWORD_NO_DELETE');
    call.internals.store.remove('sys_password_strategy', ids);
    // Joined by commas, as the log expects where an operation has several targets.
    noteOperation(call, 'passwordStrategy:delete', ids.join());
    return ok();
  },
};

/**
 * Serves POST and PUT, and the method alone decides which: an id sent with POST is ignored.
 */
function save(call: Call): unknown {
  const { store } = call.internals;
  const { id, addOrEdit: _, ...sent } = bodyOf(call);
  const all = strategiesIn(store);
  const before = call.method === 'PUT' ? store.find('sys_password_strategy', String(id)) : undefined;
  if (call.method === 'PUT' && !before) return result('FAILURE');
  // On a change, fields that aren't sent keep their old values, and the checks below apply to the
  // merged strategy.
  const strategy = { ...before?.content.formData, ...sent } as unknown as Strategy;
  const [startLength, endLength] = [Number(strategy.startLength), Number(strategy.endLength)];
  Object.assign(strategy, { startLength, endLength });
  // Put as a negation so that NaN, which a missing or unreadable length gives, is refused too. 8
  // to 50 passes and so does 8 to 8, but not 20 to 10.
  if (!(startLength >= 1 && startLength <= endLength)) return result('FAILURE');
  if (all.some((one) => one.id !== before?.id && one.name === strategy.name)) return result('PASSWORD_NAME_EXIST');
  // There is one default: a new one takes the place of the old, and none stops being it by itself.
  if (before?.content.formData.isDefault === '1') Object.assign(strategy, { isDefault: '1', valid: '1' });
  // The old default's change, the new record and the log note run inside one call of the store,
  // after all refusals are behind.
  return store.together(() => {
    const others =
      strategy.isDefault === '1' ? all.filter((one) => one.id !== before?.id && one.isDefault === '1') : [];
    // The id is taken out again because strategiesIn had mixed it into the fields.
    for (const { id: other, ...formData } of others) {
      store.put(
        'sys_password_strategy',
        { id: other, content: { formData: { ...formData, isDefault: '0' } } },
        call.user.id,
      );
    }
    const saved = store.put(
      'sys_password_strategy',
      { ...before, content: { formData: { ...strategy } } },
      call.user.id,
    );
    // A new strategy has no id before it is put, so the note and the answer use the one that the
    // store returns.
    noteOperation(call, 'passwordStrategy:save', saved.id);
    return ok({ id: saved.id });
  });
}
