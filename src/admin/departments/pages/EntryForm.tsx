/*
 * Edits one entry, whose title and form fields are saved separately through the same `update`. The
 * entry comes from the store by way of the parent, so a saved change returns as a new `entry`. The
 * fields are drawn from the JSON schema inside the entry, and choosing a template replaces that
 * schema. The parent holds the handle and must ask mayLeave before it shows another entry or
 * closes this one.
 */
import { type Ref, useImperativeHandle, useRef } from 'react';
import { Actions } from '@/components/Actions';
import { Nothing } from '@/components/Nothing';
import { Section } from '@/components/Section';
import { askToDiscard, message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import SysDocument from '@/forms/SysDocument';
import { EnterInput } from '@/forms/widgets/text';
import type { Content, Entry } from '../service';
import { chooseTemplate } from './chooseTemplate';
import styles from './departments.module.css';

export interface EntryHandle {
  /** False when the user would rather keep what is typed and not saved. */
  mayLeave: () => Promise<boolean>;
}

interface Props {
  ref?: Ref<EntryHandle>;
  entry: Entry;
  /** "1" for departments, "2" for people. */
  templateType: string;
  /**
   * Gets the entire content, not just the changed part, and should reject when saving fails, since
   * the success message waits for it.
   */
  update: (changed: { id: string; content: Content }) => Promise<unknown>;
}

/** A department or a person: the title, and the fields of the form that was chosen for it. */
export function EntryForm({ ref, entry, templateType, update }: Props) {
  const form = useRef<FormPageHandle>(null);
  const { id, content } = entry;
  const schema = JSON.parse(content.schema);
  // Fills up the part that changed with the rest of the stored content: a renaming passes `info`
  // alone, and schema and formData go along as last saved.
  const change = (changed: Partial<Content>) => update({ id, content: { ...content, ...changed } });
  // Without a form on screen there is nothing unsaved, so the answer is true and no question is
  // asked.
  useImperativeHandle(ref, () => ({ mayLeave: async () => !form.current?.isUnsaved || askToDiscard() }));

  const rename = (title: string) => {
    // A blank or unchanged title is ignored, and " A " is saved as "A". The title isn't part of
    // the form's key, so fields being typed in survive a renaming.
    if (title.trim() && title !== content.info.title) change({ info: { title: title.trim() } }).catch(tellFailure);
  };
  const take = async () => {
    const template = await chooseTemplate(templateType);
    // What is typed already stays where the new form has the same fields.
    const formData = form.current?.getFormData() ?? content.formData;
    // A cancelled dialog changes nothing. A different schema changes the key of SysDocument, which
    // is then mounted anew with the formData saved here.
    if (template) await change({ schema: template.content.schema, formData });
  };
  return (
    <Section
      title={
        <div className={styles.titleInput}>
          <EnterInput key={id} defaultValue={content.info.title} onChange={rename} />
        </div>
      }
      extra={
        <Actions
          actions={[
            { text: trStr('选择模板', 'Choose a template'), onClick: take },
            {
              text: trStr('保存', 'Save'),
              kind: 'main',
              disabled: !schema.properties,
              onClick: () => form.current?.saveHandler(),
            },
          ]}
        />
      }
    >
      {schema.properties ? (
        <SysDocument
          key={`${id} ${content.schema}`}
          ref={form as never}
          getSchema={() => schema}
          id={id}
          initData={() => ({ id, uniqueId: id, content: { formData: content.formData } })}
          onModify={async (_, { formData }) => {
            // The message must wait for the server; a rejection skips it and goes on to
            // SysDocument.
            await change({ formData });
            message.success(trStr('保存成功', 'Saved'));
          }}
          hideButtons
        />
      ) : (
        <Nothing isInside>{trStr('还没有表单，请选择模板', 'No form yet: please choose a template')}</Nothing>
      )}
    </Section>
  );
}
