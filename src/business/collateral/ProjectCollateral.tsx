/*
 * Lists the collateral of one project and opens an entry, or a new one, in a dialog. Adding,
 * clicking a row and following the link all go through the same function, so each hands over the
 * same project, read-only state and guide. After a save the list is queried again through its ref.
 */
import { useRef } from 'react';
import { Section } from '@/components/Section';
import type { TaskGuideProps } from '@/engine/contract';
import type { ListHandle, ListRow } from '@/lists/contract';
import { SubDocumentList } from '@/lists/SubDocumentList';
import { openCollateral } from './CollateralDialog';
import type { SecuredProject } from './records';

interface Props {
  project: SecuredProject;
  isReadonly?: boolean;
  /** What the process says of it. */
  isInproject?: unknown;
  guide?: TaskGuideProps;
  onComplete?: () => Promise<void>;
}

/** What secures a project. */
export function ProjectCollateral({ project, isReadonly, isInproject, guide, onComplete }: Props) {
  const list = useRef<ListHandle>(null);
  // Adding passes no row, so id and content stay undefined and the dialog begins a new collateral,
  // which takes its project from here.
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
        refData={{ isInproject }}
        onComplete={onComplete}
        hideOperationColumn
        onAdd={() => open()}
        onClickTableItem={open}
        link={{ column: 'commodityNum', opens: open }}
        {...guide}
      />
    </Section>
  );
}
