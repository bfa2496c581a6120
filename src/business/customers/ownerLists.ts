/** What the buttons of the lists do that change who looks after customers. */
import { businessDate } from '@/core/clock';
import { isPhone } from '@/core/device';
import { strict } from '@/core/documents';
import { message } from '@/core/notices';
import { openTab } from '@/core/routing/navigation';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import { openForm } from '@/forms/openForm';
import type { QueryListHandle } from '@/lists/contract';
import { changeOwner, type Owner, readOwned } from './owners';
import { selectedIn } from './selection';

/** Opens the page on which the selected customers get another manager. */
export function openChange(owner: Exclude<Owner, 'OP'>, list: QueryListHandle): void {
  const ids = selectedIn(list).map(({ uniqueId }) => uniqueId);
  if (ids.length) openTab(`/Customer/${owner}Change`, { custEntity: ids.join('||') });
}

/** What each change says of itself. */
export const aboutChange = () => ({
  changeDate: businessDate(),
  changeApprover: signedInUser().currentUser?.id,
});

/** Gives the selected customers other people of operations. */
export async function changeOperations(list: QueryListHandle): Promise<void> {
  const ids = selectedIn(list).flatMap(({ uniqueId }) => uniqueId ?? []);
  if (!ids.length) return;
  const customers = await readOwned('OP', ids);
  const [only] = customers.length === 1 ? customers : [];
  const saved = await openForm({
    code: only ? 'OPChangeDetailSingle' : 'OPChangeDetailBatch',
    service: 'contract',
    title: only
      ? ['OP变更明细（单个用户）', 'New operations for a customer']
      : ['OP变更明细（批量）', 'New operations for several customers'],
    size: only ? 'form' : 'full',
    values: {
      ...(only ? { custName: only.custName, custId: only.id, preOP: only.before } : { customers }),
      ...aboutChange(),
    },
    props: {
      onCreate: async ({ formData: { ownerNew, remarks } }) => {
        await changeOwner({ owner: 'OP', customers, to: ownerNew as string[], remarks });
        return ids.join();
      },
    },
  });
  if (!saved) return;
  message.success(trStr('变更成功', 'Handed over'));
  list.changeSelectingMode(false);
  await list.onQuery();
}

/** A new row stands in the list at once, and its cells are typed into; on a phone it has a form. */
export async function addRow(list: QueryListHandle, uniqueCode: string, collectionName: string): Promise<void> {
  if (isPhone()) return list.onAdd();
  const schema = { uniqueCode, content: { collectionName } };
  await strict.createDocument({ schema, content: { formData: {} }, serviceName: 'customer' });
  await list.onQuery();
}
