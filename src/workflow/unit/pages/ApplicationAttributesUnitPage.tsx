/*
 * Splits a setting of the step into lines and shows them as checkboxes. The ticks live in the
 * page's state, and the button's check compares their number with that of the points before the
 * unit may complete.
 */
import { Checkbox } from 'antd';
import { useState } from 'react';
import { Nothing } from '@/components/Nothing';
import { trStr } from '@/core/utilsI18n';
import { taskGuide } from '../../guide';
import type { UnitPlace } from '../../records';
import { CompleteStep } from '../CompleteStep';
import styles from '../unit.module.css';

/** Points that have to be confirmed one by one. They stand in the step's settings, a line each. */
export default function ApplicationAttributesUnitPage(place: UnitPlace) {
  const page = { props: place };
  const points = taskGuide.getApplicationAttrs(page).points?.split('\n') ?? [];
  const isComplete = taskGuide.isBusinessUnitComplete(page);
  // Ticks are not stored, so leaving the page loses them. Once the unit is complete, its status
  // stands in for them and all points show as ticked.
  const [ticked, tick] = useState<readonly string[]>([]);
  if (!points.length) return <Nothing>{trStr('没有需要确认的事项', 'There is nothing to confirm')}</Nothing>;
  return (
    <>
      <Checkbox.Group
        className={styles.points}
        disabled={isComplete || taskGuide.isTaskGuideReadOnlyPage(page)}
        value={isComplete ? points : [...ticked]}
        options={points.map((point) => ({ value: point, label: trStr(point) }))}
        onChange={tick}
      />
      {!isComplete && (
        <CompleteStep
          place={place}
          check={async () =>
            ticked.length < points.length ? trStr('请逐项确认', 'Please confirm each point') : undefined
          }
        />
      )}
    </>
  );
}
