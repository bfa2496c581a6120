/*
 * Offers the members of the committee as checkboxes and stores the ticked ones in the context of
 * the process. The judges stored there count until the first tick; from then on the local choice
 * is shown, ahead of the answer, and taken back when saving fails. The boxes are locked while a
 * save runs, so one change is finished before the next.
 */
import { Checkbox } from 'antd';
import { useState } from 'react';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Section } from '@/components/Section';
import { tellFailure } from '@/core/request';
import { idsIn } from '@/core/values';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { membersOfCommittee } from '../members';

/** Who of the review committee gives an opinion on the project. Each tick counts at once. */
export default function CommitteeUnit(place: UnitPlace) {
  const { context, isReadonly, setContext } = useUnit(place);
  const members = useLookUp('committee', membersOfCommittee);
  const [chosen, choose] = useState<readonly string[]>();
  const [isSaving, setSaving] = useState(false);
  if (!context.value) return <Unanswered {...context} />;
  if (!members.value) return <Unanswered {...members} />;
  const judges = chosen ?? idsIn(context.value.judges);
  const change = async (next: readonly string[]) => {
    choose(next);
    setSaving(true);
    try {
      // Ticking u1 and u2 stores "u1,u2"; idsIn reads the ids back out of the context.
      await setContext({ judges: next.join() });
      // The step is complete while somebody is named.
      await place.onFrush();
    } catch (error) {
      // Still the choice from before this tick, as the render that made this handler saw it.
      choose(judges);
      tellFailure(error);
    } finally {
      setSaving(false);
    }
  };
  return (
    <Section>
      <Checkbox.Group
        disabled={isReadonly || isSaving}
        value={[...judges]}
        options={members.value.map(({ id, name }) => ({ value: id, label: name }))}
        onChange={(next) => void change(next)}
      />
    </Section>
  );
}
