/*
 * Draws a workflow step with the project's form on top, the quotations of its lessees below, and a
 * check before completion. After a quotation changes, the sums are stored in the project first,
 * then the form is mounted anew to read them, and then the list is queried again. The refs reach
 * into the form and the list for this, while the counter in state serves as the key of the form.
 */
import { useRef, useState } from 'react';
import { Unanswered } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { Section } from '@/components/Section';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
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
  const form = useRef<FormPageHandle>(null);
  /** Counts how often the project was read for its sums. */
  const [reading, setReading] = useState(0);
  if (!context.value) return <Unanswered {...context} />;
  // The cast promises strings, but just two of these are checked below. projectCommitId and
  // businessType may still be undefined when they are handed on.
  const { projectUniqueId, projectCommitId, manufacturerId, businessType } = context.value as Record<string, string>;
  if (!projectUniqueId || !manufacturerId) {
    return (
      <Nothing>
        {trStr('未获取到上下文数据，请联系管理员！', 'The process lacks its data, please tell the administrator!')}
      </Nothing>
    );
  }
  const project = { projectUniqueId, projectCommitId, businessType };
  // A higher count changes the key of the form, so React drops it and mounts a fresh one. Unsaved
  // input would go with it, hence the test. A form that isn't mounted yet counts as having nothing
  // unsaved.
  const showSums = () => {
    // What was typed stays; the sums are stored all the same.
    if (!form.current?.isUnsaved) setReading((before) => before + 1);
  };
  // Called with a row to open that quotation, or without one to enter a new quotation, in which
  // case manufactureProjectId is undefined.
  const open = (row?: ListRow) =>
    openManufacturerQuotation({
      manufactureProjectId: row?.id,
      project,
      isReadonly,
      guide,
      async onChange() {
        // Has to finish before showSums, or the fresh form could read the project with its former
        // sums.
        await updateSums(projectUniqueId);
        showSums();
        await list.current?.onQuery({ pageFlag: true });
      },
    });
  return (
    <>
      <SysDocument
        key={reading}
        ref={form as never}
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
          onRemove={async (keys) => {
            // The sums are already brought up to date in there, so showing them is what remains.
            // The process id decides which archived documents go along.
            await removeQuotations(keys.map(String), projectUniqueId, place.taskGuideData.processInstId);
            showSums();
          }}
          {...guide}
        />
      </Section>
      <CompleteStep
        place={place}
        check={async () => {
          // The fault is a pair of Chinese and English text, spread into trStr. Undefined passes
          // through and means that nothing is in the way.
          const fault = await faultOfProject(projectUniqueId, manufacturerId);
          return fault && trStr(...fault);
        }}
      />
    </>
  );
}
