/*
 * Lets a user fill in the office document of a workflow step, or one for each record whose id the
 * process context holds. The context is read first, then the saved document of each record; that
 * result decides the notes on show and whether the step can be completed. Saving a document runs
 * the look-up again, so the page follows what was stored. On a phone the documents are only shown.
 */
import { CompleteButton } from '@/components/CompleteButton';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Section } from '@/components/Section';
import { isPhone } from '@/core/device';
import { strict } from '@/core/documents';
import { message } from '@/core/notices';
import { taskGuide } from '@/core/taskGuide';
import { trStr } from '@/core/utilsI18n';
import { idsIn } from '@/core/values';
import type { UnitPlace } from '@/workflow/records';
import { DocumentBar } from '../office/DocumentBar';
import { PhoneDocumentView } from '../office/PhoneDocumentView';
import { stepOf } from '../office/request';
import type { MadeDocument } from '../office/types';

interface Props extends UnitPlace {
  /** Where the template depends on the record; else the step names it. */
  templateSign?: string;
}

/** A step whose work is a document, or one for each of several records: it is opened, filled in and saved in its window. */
export default function DocumentUnit({ templateSign: chosen, ...place }: Props) {
  const page = { props: place };
  const guide = taskGuide();
  const { templateSign: own = '', document: key = '', right } = guide.getApplicationAttrs(page);
  const templateSign = chosen ?? own;
  const here = stepOf(place);
  // Either source makes the step read-only. The attribute is text, so only "true" counts.
  const step = { ...here, right: here.right || right === 'true' };
  const { value, ...lookUp } = useLookUp(place.taskGuideContextId, async () => {
    const { [key]: ids, custName } = await guide.getProcInstContext(page);
    // Without any id one entry with an empty id remains, so a single document is still offered.
    const [only = '', ...others] = idsIn(ids);
    // The customers are named in the order of their ids.
    const names = others.length ? String(custName ?? '').split('、') : [];
    // The records are asked for at the same time, but the results keep the order of the ids, which
    // `names[at]` relies on. One failing request fails the whole look-up.
    return Promise.all(
      [only, ...others].map(async (uniqueId, at) => {
        // A single record is found by process and template alone; with two or more, the id has to
        // tell their documents apart.
        const saved = await savedIn(step, templateSign, others.length ? uniqueId : undefined);
        return { uniqueId, saved, name: names[at] };
      }),
    );
  });
  if (!value) return <Unanswered {...lookUp} rows={2} />;

  const areSaved = value.every(({ saved }) => saved);
  // On a desktop the button shows before everything is saved, so the check has to stand here as
  // well.
  const complete = async () => {
    if (!areSaved) {
      return message.error(trStr('请先打开并保存文档', 'Please open the document and save it first'));
    }
    await guide.completeBusinessUnit(page);
    message.success(trStr('业务单元置完成！', 'This step is complete!'));
  };
  const completing = !step.right && <CompleteButton onClick={complete} />;
  if (isPhone()) {
    return (
      <>
        {value.map(({ uniqueId, saved, name }) => (
          <Section key={uniqueId} title={name}>
            <PhoneDocumentView document={saved && fileOf(saved)} />
          </Section>
        ))}
        {areSaved && completing}
      </>
    );
  }
  const noteOf = (when: unknown) =>
    when
      ? trStr(`最近保存：${when}`, `Last saved: ${when}`)
      : trStr('文档尚未填写', 'The document is not filled in yet');
  return (
    <>
      {value.map(({ uniqueId, saved, name }) => (
        <Section key={uniqueId} title={name}>
          <DocumentBar
            request={{ ...step, templateSign, uniqueId }}
            onSaved={lookUp.retry}
            note={noteOf(saved?.content.formData.changedTime)}
          />
        </Section>
      ))}
      {completing}
    </>
  );
}

const fileOf = ({ id, content }: MadeDocument) => {
  // The Chinese name is preferred; a document without one goes by `name`.
  const { name, chineseName = name, typeName } = content.formData;
  return { id, name: chineseName, typeName, tableName: 'pageoffice_file' } as const;
};

/** The document that somebody has filled in and saved for this process. */
async function savedIn({ flowId }: ReturnType<typeof stepOf>, templateSign: string, uniqueId?: string) {
  const made = await strict.getDocuments<MadeDocument>({
    serviceName: 'archive',
    collectionName: 'pageoffice_file',
    condition: { flowId, templateSign, ...(uniqueId && { uniqueId }) },
  });
  // A record without `changedTime` doesn't count as filled in. Of several that have it, the last
  // in the order of the answer is taken; with none the result is undefined.
  return made.findLast(({ content }) => content.formData.changedTime);
}
