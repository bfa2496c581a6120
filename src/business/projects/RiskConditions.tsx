import { Section } from '@/components/Section';
import type { TaskGuideProps } from '@/engine/contract';
import { SubDocumentList } from '@/lists/SubDocumentList';

interface Props {
  projectUniqueId: string;
  isReadonly: boolean;
  /** The step that it is shown in, and what completes that. */
  guide?: TaskGuideProps;
  onComplete?: () => Promise<void>;
}

/** What has to be done before money is paid out on a project. */
export const RiskConditions = ({ projectUniqueId, isReadonly, guide, onComplete }: Props) => (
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
      refData={{ isShow: isReadonly, buttonFlag: Boolean(guide) }}
      onComplete={onComplete}
      {...guide}
    />
  </Section>
);
