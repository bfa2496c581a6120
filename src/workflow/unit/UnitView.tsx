import { type ComponentType, memo } from 'react';
import { LoadingRows } from '@/components/LoadingRows';
import { later } from '@/components/later';
import type { UnitPlace } from '../records';
import type { DrawnUnit, UnitPage } from '../unitPage';

const StoredUnit = later(
  () => import('./StoredUnit').then(({ StoredUnit }) => ({ default: StoredUnit })),
  () => <LoadingRows />,
);

/** Each page of its own becomes a component once, so that drawing anew keeps what was typed into it. */
const views = new Map<DrawnUnit, ComponentType<UnitPlace>>();

function viewOf(unit: DrawnUnit): ComponentType<UnitPlace> {
  const view = views.get(unit) ?? later(unit.page, () => <LoadingRows />);
  views.set(unit, view);
  return view;
}

/** Draws the page of a business unit. */
export const UnitView = memo(function UnitView({ unit, place }: { unit: UnitPage; place: UnitPlace }) {
  if (!('page' in unit)) return <StoredUnit unit={unit} place={place} />;
  const View = viewOf(unit);
  return <View {...place} />;
});
