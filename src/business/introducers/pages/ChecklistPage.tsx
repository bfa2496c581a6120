/*
 * Lets the user fill in a checklist of documents for each customer of an application, and keeps
 * the completeness of the step in line with them. The page needs the id of the saved assessment
 * from the process context and asks for that first when it is absent. Each customer has a form of
 * its own, found and stored under the assessment's id and the customer's id together. After a save
 * all checklists of the assessment are read again, and the step is completed or reopened by what
 * they say.
 */
import { useState } from 'react';
import { paramUtil } from '@/admin/params/paramUtil';
import { type CompanyDocument, displayName } from '@/business/customers';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { PageTabs } from '@/components/PageTabs';
import { strict } from '@/core/documents';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import SysDocument from '@/forms/SysDocument';
import { taskGuide } from '@/workflow/guide';
import type { UnitPlace } from '@/workflow/records';
import { getCustomerInfoByCustId } from '../facts';
import { type Application, customersOf } from '../records';

/**
 * Where decide reads the checklists back; the forms store them through the same service.
 */
const CHECKLISTS = { collectionName: 'introducer_checklist', serviceName: 'archive' };

/** The documents of each customer of an application, a tab for each. The step is complete with the last of them. */
export default function ChecklistPage(place: UnitPlace) {
  const page = { props: place };
  // Undefined until a tab is chosen; till then the first customer is on show.
  const [open, setOpen] = useState<string>();
  const { value, ...lookUp } = useLookUp(place.taskGuideContextId, async () => {
    const application: Application = await taskGuide.getProcInstContext(page);
    // Neither request needs the other's answer, so they run side by side.
    const [customers, kinds] = await Promise.all([
      getCustomerInfoByCustId(customersOf(application)),
      paramUtil.get('introducerDocument'),
    ]);
    return { accessUniqueId: application.accessUniqueId, customers, kinds };
  });
  if (!value) return <Unanswered {...lookUp} />;
  const { accessUniqueId, customers, kinds } = value;
  if (!accessUniqueId) return <Nothing>{trStr('请先保存介绍人评估', 'Please save the assessment first')}</Nothing>;

  // The right attribute is compared as the text 'true'; either condition alone is enough to lock
  // the forms.
  const isReadonly = taskGuide.isTaskGuideReadOnlyPage(page) || taskGuide.getApplicationAttrs(page).right === 'true';
  const shown = open ?? customers[0]?.uniqueId ?? '';
  const tabs = customers.map(({ uniqueId, content }) => ({ key: uniqueId, text: displayName(content.formData) }));
  return (
    <>
      {tabs.length > 1 && <PageTabs isInBody open={shown} onOpen={setOpen} tabs={tabs} />}
      {customers.map(({ uniqueId: custId }) => {
        // Serves twice: as the condition by which a stored checklist is found, and as data added
        // on saving, so that the next visit finds it by the same two ids.
        const own = { accessUniqueId, custId };
        return (
          // What was typed for one customer stays while another is on show.
          <div key={custId} hidden={custId !== shown}>
            <SysDocument
              code="introducerChecklist"
              serviceName={CHECKLISTS.serviceName}
              condition={own}
              initFormData={{ documents: kinds.map(({ name }) => ({ documentList: name })) }}
              appendData={own}
              readonlyPage={isReadonly}
              onDataCreate={() => decide(place, accessUniqueId, customers)}
              {...taskGuide.getTaskGuideProps(page)}
            />
          </div>
        );
      })}
    </>
  );
}

/** A checklist that was saved for later only isn't complete, and opens the step again. */
async function decide(place: UnitPlace, accessUniqueId: string, customers: readonly CompanyDocument[]): Promise<void> {
  const page = { props: place };
  // Read from the server, as the forms in the other tabs don't share their state with this one.
  const saved = await strict.getDocuments({ ...CHECKLISTS, condition: { accessUniqueId } });
  const complete = new Set(saved.filter(isChecked).map(({ content }) => content.formData.custId));
  // Goes by the customers and not by the documents, so one whose checklist was never saved is
  // missing too.
  const missing = customers.filter(({ uniqueId }) => !complete.has(uniqueId));
  for (const { content } of missing) {
    const name = `[${displayName(content.formData)}]`;
    message.error(trStr(`请维护客户${name}的checklist！`, `Please complete the checklist of ${name}!`));
  }
  const isComplete = taskGuide.isBusinessUnitComplete(page);
  // Acts only on a difference. With one of two checklists missing, a complete step is started
  // again and an incomplete one is left alone; with none missing, an incomplete step is completed.
  if (isComplete === !missing.length) return;
  await (missing.length ? taskGuide.startBusinessUnit : taskGuide.completeBusinessUnit)(page);
}

/**
 * The mark counts as true or as the number 1; if it is absent or anything else, even the text '1',
 * the checklist is not complete.
 */
const isChecked = ({ content }: { content: { formData: { _isValidate?: unknown } } }): boolean =>
  [true, 1].includes(content.formData._isValidate as never);
