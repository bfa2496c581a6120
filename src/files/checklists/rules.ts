/** Which documents a kind of a checklist asks for: its description in the parameter tree says so. */
import type { ParamItem } from '@/admin/params/types';
import { computeSettings } from '@/core/expressions';

/**
 * Whether a rule makes a kind required. Rules stand before the first "|" of the description, separated by ",": "必填"
 * alone, or behind a process and an activity, each followed by "&".
 */
export function isRequiredByRule(description: string, procDefId?: string, actiDefId?: string): boolean {
  const [rules = ''] = description.split('|');
  return rules.split(',').some((rule) => {
    const parts = rule.split('&');
    const places = [[], [procDefId], [procDefId, actiDefId]][parts.length - 1];
    return places !== undefined && parts.at(-1) === '必填' && places.every((place, at) => place === parts[at]);
  });
}

interface KindSettings {
  /** Hides the kind when it is true; texts say no by "0" and "false". */
  isHide?: unknown;
  fileType?: string;
}

/** What stands behind the first "|" of the description. */
export function settingsOf({ description = '' }: Partial<Pick<ParamItem, 'description'>>): KindSettings {
  const at = description.indexOf('|');
  if (at < 0) return {};
  try {
    return (JSON.parse(description.slice(at + 1)) as KindSettings | null) ?? {};
  } catch (error) {
    console.error('解析档案参数描述配置失败, 检查json语法是否正确', description, error);
    return {};
  }
}

const computed = (setting: unknown, context: object): unknown =>
  typeof setting === 'string' && setting.startsWith('$') ? computeSettings({ setting }, context).setting : setting;

export const isHiddenKind = (kind: Partial<Pick<ParamItem, 'description'>>, context: object): boolean =>
  !['', '0', 'false', 'null', 'undefined'].includes(String(computed(settingsOf(kind).isHide, context)));

/** The approval of a lease project asks for one tab of the tree only, and for nothing that it couldn't go on without. */
export const PROJECT_APPROVAL = { procDefId: 'projectApproval:projectApproval', tab: '500' };
