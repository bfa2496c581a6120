import type { ComponentProps, ReactNode } from 'react';
import { demandTemplate } from '@/admin/templates';
import { configOf, fieldsInOrder, nameFieldOf, numberFieldOf } from '@/admin/templates/fields';
import type { DocumentSchema } from '@/admin/templates/types';
import type { HeadProps } from '@/components/Page';
import { StateMark } from '@/components/StateMark';
import type { FormValues } from '@/core/documents';
import { useStore } from '@/core/store';
import { englishNameIn, trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import type { RefData } from '@/engine/contract';
import { FieldText } from '@/engine/FieldText';
import { labelOf } from '@/engine/formItem';
import { loadWidgets } from '@/engine/registry';
import { marked } from '@/engine/states';
import type { SysDocumentPage } from '../SysDocument';

/** The head of a record that is a whole screen. Without a state of its own it is released or not. */
export function headOf(page: SysDocumentPage, schema: DocumentSchema = {}, entryName?: string): HeadProps {
  const { auditFormData, currentFormData: formData, template, refData } = page.state;
  const { name, state, facts } = aboutRecord(schema, formData, {
    refData,
    title: entryName ?? template?.content.title,
  });
  const isReleased = auditFormData?.status === 'RELEASE';
  // Areas that release more than the document have a button of their own.
  const canRelease = isReleased || schema.buttons?.some(({ onClick }) => onClick?.startsWith('release'));
  const released = auditFormData && canRelease && (
    <StateMark kind={isReleased ? 'good' : 'waiting'}>
      {isReleased ? trStr('已发布', 'Released') : trStr('未发布', 'Not released')}
    </StateMark>
  );
  return { name, state: isReleased || !released ? (state ?? released) : released, facts };
}

/**
 * What tells a record apart wherever one is in it: its name and number, the state that its template marks, and the facts that
 * it names. Without a name it is called as the title says.
 */
export function aboutRecord(
  schema: DocumentSchema,
  formData: FormValues,
  { refData = {}, title }: { refData?: RefData; title?: string } = {},
): HeadProps {
  const [nameField = '', numberField = ''] = [nameFieldOf(schema), numberFieldOf(schema)];
  const name = englishNameIn(formData, nameField) ?? formData[nameField];
  const number = numberField !== nameField && formData[numberField];
  const [stateName = '', stateField] =
    fieldsInOrder(schema).find(([field, one]) => configOf(one).isState && !isEmptyValue(formData[field])) ?? [];
  const { facts = [] } = schema.uiSchema ?? {};
  const others = facts.filter((fact) => fact !== nameField && !(number && fact === numberField));
  const told = factsOf({ ...schema, uiSchema: { facts: others } }, formData, refData);
  return {
    name: (
      <>
        {typeof name === 'string' && name ? name : trStr(title)}{' '}
        {typeof number === 'string' && number && <small>{number}</small>}
      </>
    ),
    state: stateField && <MarkedState name={stateName} field={stateField} {...{ formData, refData }} />,
    facts: told.length ? told : undefined,
  };
}

function MarkedState({ name, field, formData, refData }: ComponentProps<typeof FieldText>) {
  // Which mark a code has follows from its word, which may come later.
  useStore(({ params }) => params);
  const text = <FieldText {...{ name, field, formData, refData }} />;
  return marked({ schema: field, value: formData[name], formData, label: name }, text);
}

/** What the template wants to be seen of a record wherever one is in it, by the labels of the fields. */
export const factsOf = (schema: DocumentSchema, formData: FormValues, refData: RefData = {}): [string, ReactNode][] =>
  (schema.uiSchema?.facts ?? []).flatMap((fact): [string, ReactNode][] => {
    const field = schema.properties?.[fact];
    const value = formData[fact];
    if (!field || !value || (Array.isArray(value) && !value.length)) return [];
    return [
      [labelOf({ schema: field, label: fact }), <FieldText key={fact} name={fact} {...{ field, formData, refData }} />],
    ];
  });

/** For screens that tell about a record beside its form. */
export async function schemaOfHead(code: string): Promise<DocumentSchema> {
  const { schema } = (await demandTemplate(code)).content;
  await loadWidgets(schema);
  return schema;
}
