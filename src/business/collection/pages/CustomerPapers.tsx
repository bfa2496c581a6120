/*
 * Shows the documents of a process as tabs with one form per customer. papersIn reads them by
 * process id, useSeveral holds them along with their state, and a save asks it whether all are
 * done before the step may complete. Callers choose the collection and the form, and can add to
 * the form's props.
 */
import { KeptTabs } from '@/components/KeptTabs';
import { Unanswered } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import type { BusinessDocument, FormValues } from '@/core/documents';
import { englishNameIn, trStr } from '@/core/utilsI18n';
import type { SysDocumentProps } from '@/forms/document/types';
import SysDocument from '@/forms/SysDocument';
import { documentsOf } from '@/lists/query/documents';
import type { UnitPlace } from '@/workflow/records';
import { useSeveral } from '@/workflow/unit/useSeveral';
import { useUnit } from '@/workflow/unit/useUnit';

interface Props {
  place: UnitPlace;
  collection: { collectionName: string; serviceName: string };
  /** The form of each document. */
  code: string;
  /**
   * Spread last onto the form, so a prop given here wins over the step's guide and over those that
   * CustomerPapers sets itself.
   */
  more?: Partial<SysDocumentProps>;
}

export type Paper = BusinessDocument<FormValues>;

/** The documents of a process, or as a step has left them. */
export const papersIn = async (place: UnitPlace, collection: Props['collection']): Promise<Paper[]> => {
  // The process instance is the link: a document belongs here if its flowId equals that id.
  const condition = { flowId: place.taskGuideData.processInstId };
  const found = await documentsOf({ list: { props: place }, condition, ...collection });
  // Oldest first, so that tabs keep a steady order. A document without a time counts as '' and
  // comes before the rest; toSorted leaves the found list untouched.
  return (found as Paper[]).toSorted((one, other) => (one.createdTime ?? '').localeCompare(other.createdTime ?? ''));
};

export const customerIn = ({ content: { formData } }: Paper): string =>
  englishNameIn(formData, 'custName') ?? String(formData.custName ?? '');

/** A process is about several customers: each has a document and a tab. The step is complete when all of them are. */
export function CustomerPapers({ place, collection, code, more }: Props) {
  const { isReadonly, guide } = useUnit(place);
  const papers = useSeveral(place.taskGuideData.processInstId, {
    read: () => papersIn(place, collection),
    // The mark is read from the stored form data. A document that lacks it counts as not yet
    // right.
    isRight: ({ content }) => Boolean(content.formData._isValidate),
    nameOf: (one) => [customerIn(one), customerIn(one)],
  });
  if (!papers.value) return <Unanswered {...papers} />;
  // An answer without documents is told apart from no answer yet, which the line above deals with.
  if (!papers.value.length) return <Nothing>{trStr('本流程没有客户', 'This process has no customers')}</Nothing>;
  return (
    <KeptTabs documents={papers.value} nameOf={customerIn} {...papers.forms}>
      {({ id }) => (
        <SysDocument
          code={code}
          serviceName={collection.serviceName}
          id={id}
          readonlyPage={isReadonly}
          autoCompleteBusinessUnitWhenSave={async ({ state }) => Boolean(await papers.allDone(state.id))}
          {...guide}
          {...more}
        />
      )}
    </KeptTabs>
  );
}
