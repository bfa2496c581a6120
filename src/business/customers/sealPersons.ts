import { askToDelete } from '@/components/askToDelete';
import { strict } from '@/core/documents';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { QueryListHandle } from '@/lists/contract';
import { selectedIn } from './selection';

/** Deletes the selected ones one after the other, in the order in which they were selected; the first failure ends it. */
export async function removeSealPersons(list: QueryListHandle): Promise<void> {
  const selectedRows = selectedIn(list, trStr('请先选择一条要删除的信息!', 'Select what is to be deleted first!'));
  if (!selectedRows.length) return;
  const remove = async () => {
    try {
      for (const { uniqueId: id = '' } of selectedRows) {
        await strict.deleteDocument({ id, collectionName: 'customer_sealPerson_info', serviceName: 'customer' });
      }
      message.success(trStr('已成功删除!', 'Deleted!'));
    } finally {
      // Those that are gone go from the list, too.
      list.changeSelectingMode(false);
      await list.onQuery();
    }
  };
  await askToDelete(
    selectedRows.map(({ content: { formData = {} } = {} }) => ({
      name: String(formData.name ?? ''),
      number: String(formData.cellNum ?? ''),
    })),
    undefined,
    remove,
  );
}
