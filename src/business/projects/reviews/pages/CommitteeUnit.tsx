import { Checkbox } from 'antd';
import { useState } from 'react';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Section } from '@/components/Section';
import { trStr } from '@/core/utilsI18n';
import type { UnitPlace } from '@/workflow/records';
import { CompleteStep } from '@/workflow/unit/CompleteStep';
import { useUnit } from '@/workflow/unit/useUnit';
import { idsIn, NOBODY } from '../committee';
import { membersOfCommittee } from '../members';

/** Who of the review committee gives an opinion on the project. */
export default function CommitteeUnit(place: UnitPlace) {
  const { context, isReadonly, setContext } = useUnit(place);
  const members = useLookUp('committee', membersOfCommittee);
  const [chosen, choose] = useState<readonly string[]>();
  if (!context.value) return <Unanswered {...context} />;
  if (!members.value) return <Unanswered {...members} />;
  const judges = chosen ?? idsIn(context.value.judges);
  return (
    <>
      <Section>
        <Checkbox.Group
          disabled={isReadonly}
          value={[...judges]}
          options={members.value.map(({ id, name }) => ({ value: id, label: name }))}
          onChange={choose}
        />
      </Section>
      <CompleteStep
        place={place}
        check={async () => {
          if (!judges.length) return trStr(...NOBODY);
          await setContext({ judges: judges.join() });
          return undefined;
        }}
      />
    </>
  );
}
