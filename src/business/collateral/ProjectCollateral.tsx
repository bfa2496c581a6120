import { useRef } from 'react';
import { Section } from '@/components/Section';
import type { RefData, TaskGuideProps } from '@/engine/contract';
import type { ListHandle, ListRow } from '@/lists/contract';
import { SubDocumentList } from '@/lists/SubDocumentList';
import { openCollateral } from './CollateralDialog';
import type { SecuredProject } from './records';

interface Props {
  project: SecuredProject;
  isReadonly?: boolean;
  refData?: RefData;
  guide?: TaskGuideProps;
}

/** What secures a project. */
export function ProjectCollateral({ project, isReadonly, refData, guide }: Props) {
  const list = useRef<ListHandle>(null);
  const open = ({ id, content }: ListRow = {}) =>
    openCollateral({
      id,
      collateral: content?.formData,
      project,
      isReadonly,
      guide,
      onSaved: () => void list.current?.onQuery({ pageFlag: true }),
    });
  return (
    <Section>
      <SubDocumentList
        ref={list as never}
        code="collateralBasicInfoList"
        serviceName="assets"
        // Not the state of the project: it changes with each save, and the collateral stays.
        condition={{ projectUniqueId: project.projectUniqueId }}
        readonlyPage={isReadonly}
        refData={refData}
        hideOperationColumn
        onAdd={() => open()}
        onClickTableItem={open}
        link={{ column: 'commodityNum', opens: open }}
        {...guide}
      />
    </Section>
  );
}
