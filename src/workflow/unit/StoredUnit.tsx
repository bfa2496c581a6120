/*
 * Draws a unit from its settings once the process context has been read. A form unit first settles
 * which document it shows: the one the context names, one found by `finds`, or a new one with
 * prepared values. A save then passes the guard, and after it the context is written, dependent
 * steps are reopened and the answer tells whether the unit is complete. A list unit turns context
 * values into the search for its rows and is completed by a button.
 */
import { isMatch, mapValues } from 'lodash-es';
import { useMemo, useRef } from 'react';
import { demandTemplate } from '@/admin/templates';
import { Field, Fields } from '@/components/Fields';
import { LoadingRows } from '@/components/LoadingRows';
import { LookUpFailure, Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { ReadFailure } from '@/components/ReadFailure';
import { Section } from '@/components/Section';
import { type BusinessDocument, type FormValues, strict, whereForm } from '@/core/documents';
import { readAmount } from '@/core/money';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import type { FormPageHandle } from '@/engine/contract';
import SysDocument, { type SysDocumentProps } from '@/forms/SysDocument';
import type { ListHandle } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { taskGuide } from '../guide';
import OpinionUnit from '../opinion/OpinionUnit';
import type { UnitPlace } from '../records';
import type { FormUnit, ListUnit } from '../unitPage';
import { reopenSteps } from './reopenSteps';
import { useUnit } from './useUnit';

/** A business unit that is a row of settings: a document drawn by its form, or a list of documents. */
export function StoredUnit({ unit, place }: { unit: FormUnit | ListUnit; place: UnitPlace }) {
  const { context, ...doors } = useUnit(place);
  if (!context.value) return <Unanswered {...context} />;
  // Only list units have the key `list`, so it decides the view. The compiler can't tie the chosen
  // view to the kind of unit, hence the cast below.
  const View = 'list' in unit ? UnitList : UnitForm;
  return <View unit={unit as never} place={place} context={context.value} {...doors} />;
}

interface ViewProps<U> extends Omit<ReturnType<typeof useUnit>, 'context'> {
  unit: U;
  place: UnitPlace;
  context: FormValues;
}

/** Field to the value that its key has in the process context. */
const valuesFrom = (
  keys: NonNullable<FormUnit['tells']> = {},
  context: FormValues,
  stored?: Partial<BusinessDocument>,
): FormValues => mapValues(keys, (key) => (typeof key === 'function' ? key(context, stored) : key && context[key]));

/** Start pages make texts of what they write into the context; a number of the form is one again. */
async function withNumbers(values: FormValues, form: string, service: string): Promise<FormValues> {
  const { properties = {} } = (await demandTemplate(form, service)).content.schema;
  // Empty values stay as they are and never reach readAmount, so a number field without a value
  // does not get an amount made of nothing.
  const isNumber = (value: unknown, name: string) => properties[name]?.type === 'number' && !isEmptyValue(value);
  return mapValues(values, (value, name) => (isNumber(value, name) ? readAmount(value) : value));
}

function UnitForm({ unit, context, place, isReadonly, guide, setContext }: ViewProps<FormUnit>) {
  const page = useRef<FormPageHandle>(null);
  const {
    form,
    service = 'archive',
    document: key,
    done = 'saved',
    from,
    begins,
    guard,
    handlers,
    tells,
    reopens = [],
  } = unit;
  const { taskGuideData: work } = place;
  // A ref and not state: the id is set in the middle of a look-up or a save, and the steps after
  // it must see it at once, without waiting for a new drawing.
  const known = useRef(context[key] as string | undefined);
  /** What the other steps of the task went by. */
  const toldBefore = useRef(context);
  const isOnlyShown = isReadonly || Boolean(unit.readonly);
  // `refData` is asked for in any case. Without it, a known id needs no look-up; an unknown one
  // does if a new document may begin here, or if `finds` can lead a read-only page to an older
  // one.
  const isAsking = Boolean(unit.refData) || (!known.current && (!isOnlyShown || Boolean(unit.finds)));
  const first = useLookUp(isAsking ? work.contextId : undefined, async () => {
    const refData = await unit.refData?.({ work, context });
    if (known.current) return { refData };
    const left = await leftBefore(unit, context);
    // The document belongs to this process from now on: it can't be changed outside of one.
    if (left && !isOnlyShown) await setContext({ [key]: left });
    // Set only after the context was written: if that write fails, the id stays unknown and
    // another attempt searches again. A read-only page shows the found document without touching
    // the context.
    known.current = left;
    if (left || isOnlyShown) return { refData };
    return {
      refData,
      values: {
        ...(await withNumbers(valuesFrom(from, context), form, service)),
        ...(await begins?.({ work, context: { ...context, ...refData } })),
      },
    };
  });
  /** Stored forms read what earlier steps have told. */
  const refData = useMemo(() => ({ ...context, ...first.value?.refData }), [context, first.value]);
  // The ref is read when a button is pressed, since it is still empty while the map is first
  // built. A press without a form does nothing.
  const buttonOnClick = useMemo(
    () => mapValues(handlers, (handle) => () => page.current && handle(page.current, { work, context })),
    [handlers, work, context],
  );
  if (first.hasFailed) return <ReadFailure {...first} />;
  if (first.isLoading) return <LoadingRows />;
  // Has to come after the loading check, because the look-up may still fill in the id through
  // `finds`.
  if (isOnlyShown && !known.current) {
    return <Nothing>{trStr('本流程还没有此单据', 'This process has no such document yet')}</Nothing>;
  }

  const mayStore = async (page: FormPageHandle): Promise<boolean> => {
    const refusal = await guard?.(page.getFormData(), { work, context });
    if (refusal) message.warning(trStr(...refusal));
    return !refusal;
  };
  /** Later steps find the document by the context, so its id stands there before the unit counts as complete. */
  const isDone = async (page: FormPageHandle) => {
    const { id, currentFormData, auditFormData } = page.state;
    // The id is told by the first save of a new document only; later saves tell just the values of
    // `tells`. With neither, `told` is empty and the context isn't written.
    const told = { ...(!known.current && { [key]: id }), ...valuesFrom(tells, currentFormData, auditFormData) };
    if (Object.keys(told).length) await setContext(told);
    known.current = id;
    // Without `tells`, every save reopens the steps. With it, only a changed value does: if 500
    // was told before, telling 500 again matches and leaves them complete, while 600 reopens them.
    // The first save of a new document also tells its id, which the former context lacks, so it
    // reopens them too.
    if (!tells || !isMatch(toldBefore.current, told)) await reopenSteps(place, reopens);
    toldBefore.current = { ...toldBefore.current, ...told };
    // With "byHand" this is false, so a save alone leaves the unit open.
    return typeof done === 'function' ? done(page) : done === 'saved';
  };
  const Document = (unit.view ?? SysDocument) as typeof SysDocument;
  const document = (more: Partial<SysDocumentProps>) => (
    <>
      {unit.isDated && <MomentShown place={place} />}
      <Document
        ref={page as never}
        code={form}
        serviceName={service}
        id={known.current}
        initFormData={known.current ? undefined : first.value?.values}
        appendData={unit.notes?.({ work, context })}
        refData={refData}
        readonlyPage={isOnlyShown}
        validate={mayStore}
        buttonOnClick={buttonOnClick}
        {...guide}
        {...more}
      />
    </>
  );
  if (!unit.opinion) return document({ autoCompleteBusinessUnitWhenSave: isDone });

  /** The opinion's button saves the document first; both together complete the unit. */
  const saveDocument = async () => {
    // With nothing to save, the answer is true, so that the opinion isn't held up by a document
    // that is only shown.
    if (isOnlyShown || !page.current) return true;
    // isDone runs only after a successful save; a failed one writes nothing into the context and
    // reopens no step.
    return (await page.current.saveHandler()) && Boolean(await isDone(page.current));
  };
  return (
    <>
      {document({ hideButtons: true })}
      <OpinionUnit {...place} readonlyPage={isReadonly} saveHandler={saveDocument} />
    </>
  );
}

async function leftBefore({ form, service = 'archive', finds }: FormUnit, context: FormValues) {
  // Without `finds` this is an empty object, in which no value counts as empty; that is why the
  // next check tests `finds` itself as well.
  const condition = valuesFrom(finds, context);
  // Without a value it would be the document of whoever has none either.
  if (!finds || Object.values(condition).some(isEmptyValue)) return undefined;
  const { collectionName = '' } = (await demandTemplate(form, service)).content;
  const found = await strict.getDocuments({ collectionName, serviceName: service, condition });
  // Of several matches the last in the order of the reply is taken; with none the result is
  // undefined and a new document begins.
  return found.at(-1)?.uniqueId;
}

/** A step that has ended shows its documents as they were then. */
function MomentShown({ place }: { place: UnitPlace }) {
  const page = { props: place };
  const { value, ...lookUp } = useLookUp(
    taskGuide.isShowHistoryData(page) ? place.taskGuideData.contextId : undefined,
    () => taskGuide.getWorkItemAttrs(page),
  );
  // Cuts the time to minutes: "2024-05-06 14:30:59" becomes "2024-05-06 14:30".
  const moment = value?.latestTime?.slice(0, 16);
  return (
    <Section>
      <Fields>
        <Field
          label={trStr('单据时间', 'As of')}
          text={
            lookUp.hasFailed ? (
              <LookUpFailure {...lookUp} />
            ) : (
              (moment ?? (lookUp.isLoading ? '' : trStr('当前', 'Now')))
            )
          }
        />
      </Fields>
    </Section>
  );
}

function UnitList({ unit, context, isReadonly, guide }: ViewProps<ListUnit>) {
  const { list: queryCode, form, service = 'archive', rowsOf, from, atLeast = 0 } = unit;
  // Stops at the first key without a value, before a search is made with a condition that lacks
  // it.
  const missing = Object.values(rowsOf).find((key) => !context[key]);
  if (missing) {
    console.error(`the process context has no "${missing}"`);
    return <Nothing>{trStr('请先完成前面的步骤', 'Please complete the earlier steps first')}</Nothing>;
  }
  // Serves as search condition and as values of new rows. Being spread last there, it wins over
  // `from`, so a row added here belongs to the list that shows it.
  const links = valuesFrom(rowsOf, context);
  const isOnlyShown = isReadonly || Boolean(unit.readonly);
  const complete = (shown: ListHandle) => {
    // An unknown total counts as 0. With `atLeast` 2, a total of 1 brings the warning and 2
    // completes the unit; the default of 0 lets an empty list pass.
    if ((shown.state.pagination.props.total ?? 0) >= atLeast) return shown.completeListUnit();
    message.warning(trStr(`请至少新增${atLeast}条记录`, `Please add at least ${atLeast} records`));
  };
  return (
    <QueryList
      queryCode={queryCode}
      code={form}
      serviceName={service}
      readonlyPage={isOnlyShown}
      searchFactors={whereForm(links)}
      appendData={{ ...valuesFrom(from, context), ...links }}
      onComplete={complete}
      {...guide}
    />
  );
}
