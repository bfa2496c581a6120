/** Who refers to the fields of the edited template. All templates are read once, when an editor opens. */
import { Alert } from 'antd';
import { createContext, type ReactNode, useContext } from 'react';
import { apiGetAll, findReferencedSchema, referencesTo, type TemplateRecord } from '@/admin/templates';
import type { KeyPath, SchemaNode } from '../contract';
import { askToLose } from './askToLose';
import { useEditor } from './context';
import styles from './editor.module.css';
import { inLang } from './schemaEditorUtils';

type Templates = readonly TemplateRecord[];

/** Nothing until they are there, or when they could not be read. */
export const StoredTemplates = createContext<Templates | undefined>(undefined);

const NOBODY: Templates = [];

/** References name the fields of the root only. */
const referringTo = (schemaCode: string | undefined, prefix: KeyPath, name: string, templates: Templates): Templates =>
  schemaCode && prefix.length === 1 ? findReferencedSchema(schemaCode, name, templates) : NOBODY;

export function useReferencedBy(prefix: KeyPath): (name: string) => Templates {
  const templates = useContext(StoredTemplates) ?? NOBODY;
  const { schemaCode } = useEditor();
  return (name) => referringTo(schemaCode, prefix, name, templates);
}

export const titlesOf = (templates: Templates): string[] =>
  templates.map(({ uniqueCode, content }) => `${content.title || uniqueCode} (${uniqueCode})`);

/** Tells which fields others refer to in vain, however they have gone: also in a text, or by an import. */
export function MissingFields({ data }: { data: SchemaNode }): ReactNode {
  const templates = useContext(StoredTemplates);
  const { schemaCode } = useEditor();
  if (!templates || !schemaCode) return null;
  const missing = [...referencesTo(schemaCode, templates)].filter(([name]) => !data.properties?.[name]);
  if (!missing.length) return null;
  const named = missing.map(([name, referring]) => `${name} ← ${titlesOf(referring).join(inLang('、', ', '))}`);
  const text = inLang('其他模板引用了这里不存在的字段：', 'Other templates refer to fields that are not here: ');
  return <Alert type="warning" banner title={`${text}${named.join('; ')}`} />;
}

interface Question {
  title: string;
  okText: string;
  /** A reason to ask although nobody refers to the field. */
  loss?: string;
}

/** A field that goes, or gets another name, vanishes from the forms that refer to it: asks first, and names them. */
export function useAgreement(prefix: KeyPath): (name: string, question: Question) => Promise<boolean> {
  const known = useContext(StoredTemplates);
  const { schemaCode } = useEditor();
  return async (name, { title, okText, loss }) => {
    const canBeReferred = schemaCode && prefix.length === 1;
    const templates = canBeReferred ? (known ?? (await apiGetAll().catch(() => undefined))) : NOBODY;
    const referring = templates && referringTo(schemaCode, prefix, name, templates);
    if (referring && !referring.length && !loss) return true;
    return askToLose({
      title,
      content: (
        <>
          {loss && <div>{loss}</div>}
          {referring ? <Referring templates={referring} /> : <div>{inLang(...UNKNOWN)}</div>}
        </>
      ),
      okText,
    });
  };
}

const UNKNOWN = [
  '其他模板读取失败，无法确认是否有模板引用该字段。',
  'The other templates could not be read, so some of them may refer to the field.',
] as const;

const Referring = ({ templates }: { templates: Templates }) =>
  templates.length > 0 && (
    <>
      <div>
        {inLang(
          '以下模板引用了该字段，将不再显示它：',
          'These templates refer to the field and will no longer show it:',
        )}
      </div>
      <ul className={styles.referring}>
        {titlesOf(templates).map((title) => (
          <li key={title}>{title}</li>
        ))}
      </ul>
    </>
  );
