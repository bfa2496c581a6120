import type { ReactNode } from 'react';
import { nameFieldOf } from '@/admin/templates/fields';
import type { DocumentSchema } from '@/admin/templates/types';
import type { HeadProps } from '@/components/Page';
import { StateMark } from '@/components/StateMark';
import type { FormValues } from '@/core/documents';
import { englishNameIn, trStr } from '@/core/utilsI18n';
import type { RefData } from '@/engine/contract';
import { FieldText } from '@/engine/FieldText';
import { labelOf } from '@/engine/formItem';
import type { SysDocumentPage } from '../SysDocument';

/**
 * The head of a record that is a whole screen: its name, whether it is released, and the facts that its template names. A
 * record without a name is called as the menu's entry, or else the template.
 */
export function headOf(page: SysDocumentPage, schema: DocumentSchema = {}, entryName?: string): HeadProps {
  const { auditFormData, currentFormData: formData, template, refData } = page.state;
  const nameField = nameFieldOf(schema) ?? '';
  const name = englishNameIn(formData, nameField) ?? formData[nameField];
  const facts = factsOf(schema, formData, refData);
  const isReleased = auditFormData?.status === 'RELEASE';
  // Areas that release more than the document have a button of their own.
  const canRelease = isReleased || schema.buttons?.some(({ onClick }) => onClick?.startsWith('release'));
  return {
    name: typeof name === 'string' && name ? name : (entryName ?? trStr(template?.content.title)),
    state: auditFormData && canRelease && (
      <StateMark kind={isReleased ? 'good' : 'waiting'}>
        {isReleased ? trStr('已发布', 'Released') : trStr('未发布', 'Not released')}
      </StateMark>
    ),
    facts: facts.length ? facts : undefined,
  };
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
