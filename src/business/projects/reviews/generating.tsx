/** Makes the papers that reviews leave behind, a file for each project. */
import { withWaiting } from '@/components/waiting';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { downloadDocument } from '@/files/office/road';
import type { QueryListHandle } from '@/lists/contract';

/** The resolution on each ticked project. */
export async function generateResolutions({ state }: QueryListHandle): Promise<void> {
  const { selectedRows } = state;
  if (!selectedRows.length) return void message.warning(trStr('请勾选项目！', 'Please tick the projects!'));
  await withWaiting(['文件生成中，请稍后。。。', 'The files are being made, please wait…'], async () => {
    for (const { uniqueId, content } of selectedRows) {
      const fileName = `${content?.formData.projectName}_${trStr('评审决议', 'Resolution')}`;
      await downloadDocument({ templateSign: 'reviewResolution', uniqueId, isPDF: true }, { fileName });
    }
  });
}
