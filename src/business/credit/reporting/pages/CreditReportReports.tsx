/*
 * Shows the document that was last made from an application and makes it anew when the step is
 * completed. The template sign ties this together: it is part of the key of the lookup, goes into
 * the request for the document, and is written to the context once the document is made. Saving in
 * the bar and completing the step both end in `made.retry`, so that the time shown follows the
 * newest document.
 */
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Section } from '@/components/Section';
import { strict } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { DocumentBar } from '@/files/office/DocumentBar';
import { stepOf } from '@/files/office/request';
import { makeDocument } from '@/files/office/road';
import type { MadeDocument } from '@/files/office/types';
import { taskGuide } from '@/workflow/guide';
import type { UnitPlace } from '@/workflow/records';
import { CompleteStep, NOTHING_TO_CHECK } from '@/workflow/unit/CompleteStep';
import { useUnit } from '@/workflow/unit/useUnit';
import { type PaperKind, SIGN_KEYS, signFor } from '../documents';

/** What an application says becomes a document, which those who decide read, and everybody after them. */
export default function CreditReportReports(place: UnitPlace) {
  const { context, isReadonly, setContext } = useUnit(place);
  const { directoryId } = taskGuide.getApplicationAttrs({ props: place });
  const kind: PaperKind = directoryId === 'request' ? 'request' : 'report';
  const known = context.value;
  const uniqueId = known && String(known.applyId ?? '');
  const used = known?.[SIGN_KEYS[kind]];
  const fitting = known ? signFor(kind, place.taskGuideData.processDefinitionId, known) : '';
  // A readonly page keeps to the sign that was stored, even if the context would now lead to
  // another template. While the page can be edited, the fitting sign wins over the stored one.
  const templateSign = isReadonly && used ? String(used) : fitting;
  const made = useLookUp(uniqueId && `${uniqueId} ${templateSign}`, async () => {
    const condition = { uniqueId, templateSign };
    const address = { serviceName: 'archive', collectionName: 'pageoffice_file' };
    // The answer is wrapped in an object because having no document yet is a valid answer: `last`
    // is then undefined, but `made.value` is set and the page goes on to say so.
    return { last: (await strict.getDocuments<MadeDocument>({ ...address, condition })).at(-1) };
  });
  if (!made.value) return <Unanswered {...(context.hasFailed ? context : made)} rows={2} />;

  const step = { ...stepOf(place), templateSign, uniqueId };
  const request = isReadonly
    ? { ...step, crossFlow: 'true' as const }
    : { ...step, autoReValue: 'true' as const, directoryId: kind };
  const when = made.value.last?.alteredTime?.slice(0, 16);
  /** The document says what stands in the application now, unless somebody has changed its text. */
  const makeLast = async () => {
    // When nothing was made, the stored sign stays as it was.
    if (!(await makeDocument(request))) return NOTHING_TO_CHECK;
    // Stored only after the document was made, so that a readonly page looks for the template that
    // was really used.
    await setContext({ [SIGN_KEYS[kind]]: templateSign });
    made.retry();
    return undefined;
  };
  return (
    <>
      <Section>
        <DocumentBar
          request={request}
          onSaved={made.retry}
          note={
            when
              ? trStr(`最近生成：${when}`, `Last made: ${when}`)
              : trStr('文档尚未生成', 'The document is not made yet')
          }
        />
      </Section>
      <CompleteStep place={place} check={makeLast} />
    </>
  );
}
