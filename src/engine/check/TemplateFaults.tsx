import { Alert } from 'antd';
import type { Component, ReactNode } from 'react';
import { paramUtil } from '@/admin/params/paramUtil';
import { apiGetAll, type TemplateRecord } from '@/admin/templates';
import { useLookUp } from '@/components/lookUp';
import { hasEnglish, trStr } from '@/core/utilsI18n';
import type { RefData } from '../contract';
import { loadVocabulary } from '../vocabulary';
import { type Fault, faultsIn, faultText, type World } from './faults';

interface ScreenProps {
  /** Codes of the form and of the list. */
  code?: string;
  queryCode?: string;
  refData?: RefData;
}

/** What the template of a form or a list names that doesn't exist, and the screen itself. */
export default function TemplateFaults({ screen }: { screen: Component }): ReactNode {
  const props = screen.props as ScreenProps;
  const { template, refData } = screen.state as { template?: TemplateRecord; refData?: RefData };
  // The search form has the template of its list.
  const isSearch = Boolean(props.refData?._rootQueryListComponent);
  const { value: faults = [] } = useLookUp(isSearch ? undefined : template?.uniqueCode, () =>
    check(template, { ...props, refData: { ...props.refData, ...refData } }),
  );
  if (!faults.length) return null;
  return (
    <Alert
      type="warning"
      showIcon
      closable
      title={trStr(`模板“${template?.uniqueCode}”有误`, `Mistakes in the template "${template?.uniqueCode}"`)}
      description={faults.map(faultText).map((text) => <div key={text}>{text}</div>)}
    />
  );
}

async function check(drawn: TemplateRecord | undefined, props: ScreenProps): Promise<Fault[]> {
  if (!drawn) return [];
  const [vocabulary, templates] = await Promise.all([loadVocabulary(), apiGetAll()]);
  // What a screen has put into its copy, such as the names of customers, is no text of the template.
  const template = templates.find(({ uniqueCode }) => uniqueCode === drawn.uniqueCode) ?? drawn;
  const paramTypes = new Map<string, boolean>();
  const isParamType = (name: string) => paramTypes.get(name) ?? Boolean(paramTypes.set(name, true));
  const world: World = { vocabulary, templates, isParamType, hasEnglish, offered: new Set(Object.keys(props)) };
  const known = { ...props.refData, ...template.content.schema.refData };
  // A preview has no screen around it.
  if (!known.__preview) world.handed = new Set(Object.keys(known));
  // The first time finds out which types to ask for.
  faultsIn(template, world);
  for (const name of paramTypes.keys()) paramTypes.set(name, (await paramUtil.get(name)).length > 0);
  const codes = [props.code, props.queryCode].filter((code) => code !== undefined && code !== '');
  const missing = codes.filter((code) => !templates.some(({ uniqueCode }) => uniqueCode === code));
  return [
    ...missing.map((name): Fault => ({ place: 'code', kind: 'template', name: String(name) })),
    ...faultsIn(template, world),
  ];
}
