/** The table by which subjects of customers' statements find their rows; a workbook replaces all of it. */
import { type BusinessDocument, type FormValues, strict } from '@/core/documents';
import { message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { writeInSteps } from '@/core/steps';
import { trStr } from '@/core/utilsI18n';

const MAPPING = { collectionName: 'financial_report_mapping', serviceName: 'archive' };

/** The new rows are there before the old ones go. False when the table is still the old one. */
export async function replaceMapping(rows: readonly FormValues[]): Promise<boolean> {
  const failed = () => trStr('导入失败！', 'The import failed!');
  if (!rows.length) {
    message.warning(failed());
    return false;
  }
  try {
    const old = await strict.getDocuments<BusinessDocument>({ ...MAPPING, condition: {} });
    await writeInSteps([
      {
        name: trStr('新映射', 'New rows'),
        write: (how) =>
          strict.createDocuments(
            { ...MAPPING, documents: rows.map((row) => ({ content: { formData: { ...row } } })) },
            how,
          ),
      },
      ...(old.length
        ? [
            {
              name: trStr('删除旧映射', 'Deletion of the old rows'),
              write: (how: object) => strict.deleteDocuments({ ...MAPPING, ids: old.map(({ id }) => id) }, how),
            },
          ]
        : []),
    ]);
  } catch (error) {
    tellFailure(error, (why) => message.warning(`${failed()} ${why}`));
    return false;
  }
  message.success(trStr('导入成功！', 'Imported'));
  return true;
}
