/** Templates that come from files: what the files hold, and how that compares with the stored templates. */
import { getTemplateByCode, isJsonFile, isParameterFile, type TemplateRecord } from '@/admin/templates';
import { apiUpdateTemplates } from '@/admin/templates/service';
import { parsed } from '@/components/editors';
import { clearAllCacher } from '@/core/cacher';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { showParameterNotice } from './ParameterNotice';

export type ImportStatus = 'insert' | 'newer' | 'older' | 'equal';

/** A template of a file beside the stored one with its code. */
export interface TemplateImportRow {
  status: ImportStatus;
  dbRecord?: TemplateRecord;
  importRecord: TemplateRecord;
  uniqueCode: string;
  title?: string;
  /** Chosen for the import. */
  checked: boolean;
}

export function compareTemplates(
  imported: readonly TemplateRecord[],
  stored: readonly TemplateRecord[],
): TemplateImportRow[] {
  const byCode = new Map(stored.toReversed().map((template) => [template.uniqueCode, template]));
  return imported.map((importRecord) => {
    const { uniqueCode, content } = importRecord;
    const dbRecord = byCode.get(uniqueCode);
    const status = dbRecord ? byTime(importRecord, dbRecord) : 'insert';
    return { status, dbRecord, importRecord, uniqueCode, title: content.title, checked: status !== 'equal' };
  });
}

/** A time that only one side has is another time. */
function byTime({ alteredTime: own = '' }: TemplateRecord, { alteredTime: other = '' }: TemplateRecord): ImportStatus {
  if (own === other) return 'equal';
  return own > other ? 'newer' : 'older';
}

/** New templates come in any case, the others as they are chosen. */
export const chosenOf = (rows: readonly TemplateImportRow[]): TemplateImportRow[] =>
  rows.filter(({ status, checked }) => status === 'insert' || (status !== 'equal' && checked));

/** The codes of those that somebody has changed, added or deleted since they were compared. */
export function overtaken(rows: readonly TemplateImportRow[], stored: readonly TemplateRecord[]): string[] {
  const byCode = new Map(stored.map((template) => [template.uniqueCode, template]));
  return rows.flatMap(({ uniqueCode, dbRecord, importRecord }) => {
    const now = byCode.get(uniqueCode);
    // An import whose answer was lost has left its own time there.
    const isOwn = importRecord.alteredTime && now?.alteredTime === importRecord.alteredTime;
    return isOwn || now?.revision === dbRecord?.revision ? [] : uniqueCode;
  });
}

/** Takes the template of a file at once, whatever is stored under its code. False when there was none to take. */
export async function importFile(file: File): Promise<boolean> {
  const content = await contentOf(file);
  if (isParameterFile(content)) {
    showParameterNotice(content.param);
    return false;
  }
  if (!isTemplateFile(content)) {
    if (content !== REFUSED) refuseContent();
    return false;
  }
  const isKnown = Boolean((await getTemplateByCode(content.uniqueCode)).id);
  await apiUpdateTemplates([content]);
  clearAllCacher();
  message.success(
    isKnown
      ? trStr('导入成功！已成功替换！', 'The import is successful and the replacement is complete!')
      : trStr('导入成功！已新增！', 'Import successful,has been added!'),
  );
  return true;
}

/** The templates of several files, each of which holds one or a list of them. What holds none is told and left out. */
export async function templatesOf(files: readonly File[]): Promise<TemplateRecord[]> {
  const templates: TemplateRecord[] = [];
  for (const file of files) {
    const content = await contentOf(file);
    const given: unknown[] = Array.isArray(content) ? content : [content];
    if (given.length && given.every(isTemplateFile)) templates.push(...given);
    else if (content !== REFUSED) refuseContent();
  }
  return templates;
}

/** Stands for what the user was told of already. */
const REFUSED = Symbol();

async function contentOf(file: File): Promise<unknown> {
  if (!isJsonFile(file.name)) {
    message.warning(trStr('请导入json格式模板！', 'Please import the JSON format template!'));
    return REFUSED;
  }
  return parsed(await file.text())?.value;
}

const refuseContent = () =>
  message.warning(
    trStr('模板数据格式有问题，请将模板发送至开发人员检查！', 'There is a problem with the template data format!'),
  );

const isTemplateFile = (content: unknown): content is TemplateRecord => {
  const { uniqueCode, content: template } = (content ?? {}) as Partial<TemplateRecord>;
  return typeof uniqueCode === 'string' && uniqueCode !== '' && typeof template === 'object' && template !== null;
};
