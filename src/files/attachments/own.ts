import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import { isAllowedType } from '../formats';
import type { FileRecord } from '../types';

/** Whether the signed-in user uploaded the file, and so may delete it. */
export function isOwn({ createdUserId, content }: FileRecord): boolean {
  const userId = signedInUser().currentUser?.id;
  return !userId || createdUserId === userId || content.formData.uploaderId === userId;
}

/** Files of one place are told apart by their names. */
export function refuseTwin(
  name: string,
  files: readonly FileRecord[],
  underWay: readonly string[],
): string | undefined {
  if (![...files.map(({ content }) => content.formData.name), ...underWay].includes(name)) return undefined;
  return `${name}${trStr('已存在，请修改文件名称或核对正确后重新上传', ' is there already, please rename or check it')}！`;
}

/** Files of other formats than those that are asked for; without any, all are welcome. */
export function refuseFormat(name: string, allowed: readonly string[], ignoresCase = true): string | undefined {
  if (isAllowedType(name, allowed, ignoresCase)) return undefined;
  return `${name}${trStr('文件格式有误，请上传', ' has the wrong type, please upload ')}${allowed}${trStr('文件！', ' files')}`;
}
