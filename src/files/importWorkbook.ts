import { message } from '@/core/notices';
import { SLOW, strictData } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { chooseFile } from './chooseFile';

/** Lets the user choose a workbook and sends it; nothing when none was chosen. */
export async function importWorkbook<T>(path: string): Promise<{ data: T } | undefined> {
  const file = await chooseFile('.xls,.xlsx');
  if (!file) return undefined;
  const body = new FormData();
  body.set('file', file);
  const data = await strictData<T>(path, { ...SLOW, method: 'POST', body });
  message.success(trStr(`${file.name} 导入成功`, `${file.name} was imported`));
  return { data };
}
