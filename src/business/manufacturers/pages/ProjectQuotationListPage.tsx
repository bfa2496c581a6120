import { useRef } from 'react';
import { Unanswered } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { Section } from '@/components/Section';
import { trStr } from '@/core/utilsI18n';
import { SysDocument } from '@/forms/SysDocument';
import type { ListHandle, ListRow } from '@/lists/contract';
import { SubDocumentList } from '@/lists/SubDocumentList';
import type { UnitPlace } from '@/workflow/records';
import { CompleteStep } from '@/workflow/unit/CompleteStep';
import { useUnit } from '@/workflow/unit/useUnit';
import { openManufacturerQuotation } from '../ManufacturerQuotation';
import { faultOfProject, removeQuotations, updateSums, withLeasedThings } from '../quotations';

/** A manufacturer's project with the quotations of its lessees, which have to fit in the manufacturer's limit together. */
export default function ProjectQuotationListPage(place: UnitPlace) {
  const { context, isReadonly, guide } = useUnit(place);
  const list = useRef<ListHandle>(null);
  if (!context.value) return <Unanswered {...context} />;
  const { projectUniqueId, projectCommitId, manufacturerId, businessType } = context.value as Record<string, string>;
  if (!projectUniqueId || !manufacturerId) {
    return (
      <Nothing>
        {trStr('未获取到上下文数据，请联系管理员！', 'The process lacks its data, please tell the administrator!')}
      </Nothing>
    );
  }
  const project = { projectUniqueId, projectCommitId, businessType };
  const open = (row?: ListRow) =>
    openManufacturerQuotation({
      manufactureProjectId: row?.id,
      project,
      isReadonly,
      guide,
      async onChange() {
        await updateSums(projectUniqueId);
        await list.current?.onQuery({ pageFlag: true });
      },
    });
  return (
    <>
      <SysDocument
        code="manufacturerProject"
        serviceName="manufacturer"
        id={projectUniqueId}
        readonlyPage={isReadonly}
        {...guide}
      />
      <Section title={trStr('承租人报价', 'Quotations of the lessees')}>
        <SubDocumentList
          ref={list as never}
          code="lesseeQuotationQuery"
          serviceName="manufacturer"
          readonlyPage={isReadonly}
          hideSelection={isReadonly}
          hideOperationColumn
          condition={{ projectUniqueId }}
          afterQuery={(rows) => withLeasedThings(rows, projectUniqueId, guide)}
          link={{ column: 'custName', opens: open }}
          onClickTableItem={open}
          onAdd={() => open()}
          onRemove={(keys) => removeQuotations(keys.map(String), projectUniqueId, place.taskGuideData.processInstId)}
          {...guide}
        />
      </Section>
      <CompleteStep
        place={place}
        check={async () => {
          const fault = await faultOfProject(projectUniqueId, manufacturerId);
          return fault && trStr(...fault);
        }}
      />
    </>
  );
}
