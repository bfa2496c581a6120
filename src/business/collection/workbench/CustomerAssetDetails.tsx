/*
 * Reads the record of each given person, then shows a tab for each with a read-only query of
 * assets that is handed the person's id. The records are read together, so one failed read fails
 * the whole look-up. Until the names are there, `Unanswered` takes the place of the tabs.
 */
import { Tabs } from 'antd';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { released, strict } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import type { TaskGuideProps } from '@/engine/contract';
import { QueryList } from '@/lists/QueryList';

const PERSON = released({ collectionName: 'customer_person_info', serviceName: 'customer' });

/** What some people own, a tab for each. */
export function CustomerAssetDetails({ custId = [], ...guide }: TaskGuideProps & { custId?: { custId: string }[] }) {
  const people = useLookUp(custId.map((one) => one.custId).join(), () =>
    Promise.all(
      custId.map(async ({ custId: id }) => {
        // A person without a record keeps the tab, with an empty name in its label.
        const person = await strict.getDocumentByUniqueId({ ...PERSON, id });
        return { id, name: String(person?.content.formData.custName ?? '') };
      }),
    ),
  );
  // With an empty list there is nothing to wait for, so it goes on to an empty row of tabs.
  if (custId.length && !people.value) return <Unanswered {...people} />;
  return (
    <Tabs
      items={(people.value ?? []).map(({ id, name }) => ({
        key: id,
        label: trStr(`${name}的资产明细`, `${name}: assets`),
        children: (
          <QueryList
            queryCode="AssetsDatailed"
            serviceName="customer"
            isQueryListPopup
            readonlyPage
            hideSelection
            refData={{ id }}
            {...guide}
          />
        ),
      }))}
    />
  );
}
