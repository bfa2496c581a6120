import { Select } from 'antd';
import { Field } from '@/components/Fields';
import { openRecord } from '@/components/RecordDialog';
import { strict, where } from '@/core/documents';
import { message } from '@/core/notices';
import { dispatch } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { ITEM, PACKAGE } from './records';

interface Move {
  ids: readonly string[];
  /** Where they are now. */
  from: { leaseId: string; leasePackageId: string };
  /** The packages that contracts finance: nothing comes into these. */
  leasePackageList: readonly string[];
  onMoved: () => unknown;
}

/** Lets the user choose another package of the lease, into which the items go. */
export async function moveItems({ ids, from, leasePackageList, onMoved }: Move): Promise<void> {
  const packages = await strict.getDocuments({ ...PACKAGE, condition: { leaseId: from.leaseId } });
  const others = packages.filter(
    ({ uniqueId }) => uniqueId !== from.leasePackageId && !leasePackageList.includes(uniqueId),
  );
  if (!others.length) {
    message.warning(trStr('没有其他可用的租赁物包', 'There is no other package that can take them'));
    return;
  }
  openRecord<{ target: string }>({
    title: trStr(`移动${ids.length}项租赁物`, `Move items: ${ids.length}`),
    size: 'small',
    saveText: trStr('移动', 'Move'),
    initial: { target: others[0]?.uniqueId },
    async save({ target }) {
      await dispatch({
        type: 'leases/changeLeasePackage',
        collectionName: ITEM.collectionName,
        multipleCondition: {
          searchFactors: where({ uniqueId: ids }, 'in'),
          fieldFactors: [{ fieldName: 'content.formData.leasePackageId', fieldValue: target }],
        },
      });
      message.success(trStr('操作成功', 'Done'));
    },
    onSaved: onMoved,
    fields: (
      <Field label={trStr('目标租赁物包', 'Into the package')} name="target">
        <Select options={others.map(({ uniqueId, content }) => ({ value: uniqueId, label: content.formData.title }))} />
      </Field>
    ),
  });
}
