/*
 * Resolves a unit to its page through the table of pages, and draws it or says why it can't.
 */
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { trStr } from '@/core/utilsI18n';
import { unknownPage } from '../asking';
import { readPages } from '../pages';
import { type BusinessUnit, pageKeyOf, type UnitPlace } from '../records';
import { UnitView } from '../unit/UnitView';

/** The page that a step's key names. */
export function StepView({ unit, place }: { unit: BusinessUnit; place: UnitPlace }) {
  const { value, ...lookUp } = useLookUp('pages', readPages);
  // No table yet means it is still loading or has failed.
  if (!value) return <Unanswered {...lookUp} />;
  // The key can differ between looking and working, so the flag goes into it.
  const key = pageKeyOf(unit, place.taskGuideFlag === 'query');
  const page = value.units.get(key);
  if (page) return <UnitView unit={page} place={place} />;
  // Tells a key that the table doesn't know from a unit that has no key.
  const [chinese, english] = key
    ? unknownPage(unit)
    : [`【${unit.name}】没有配置地址`, `"${trStr(unit.name)}" has no page`];
  return <Nothing>{trStr(chinese, english)}</Nothing>;
}
