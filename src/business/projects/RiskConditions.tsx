import { Section } from '@/components/Section';
import type { TaskGuideProps } from '@/engine/contract';
import { SubDocumentList } from '@/lists/SubDocumentList';

interface Props {
  projectUniqueId: string;
  isReadonly: boolean;
  guide?: TaskGuideProps;
}

/** What has to be done before money is paid out on a project. */
export const RiskConditions = ({ projectUniqueId, isReadonly, guide }: Props) => (
  <Section>
    <SubDocumentList
      code="projectRiskCondition"
      serviceName="contract"
      condition={{ projectUniqueId }}
      appendData={{ projectUniqueId }}
      readonlyPage={isReadonly}
      noAddButton={isReadonly}
      noRemoveButton={isReadonly}
      hideSelection={isReadonly}
      {...guide}
    />
  </Section>
);
