import { mapValues, pickBy } from 'lodash-es';
import { useRef, useState } from 'react';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { usePhone } from '@/core/device';
import type { FormValues } from '@/core/documents';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import SysDocument from '@/forms/SysDocument';
import { getDefaultFormData } from '@/lists/defaults';
import { taskGuide } from '@/workflow/guide';
import type { UnitPlace } from '@/workflow/records';
import { FetchAgain } from '@/workflow/unit/FetchAgain';
import { type OpenedRating, openRating, type RatingContext } from '../opening';
import { RATING } from '../records';
import type { ScorecardHandle } from '../scorecard/WebSheet';
import { toldOfRating } from '../telling';

/** Units that were complete for the former values only. */
const OUTDATED = ['RatingReport', 'grounds'];

interface Props extends UnitPlace {
  /** One of several customers of the process; without it, the one that the process is about. */
  custId?: string;
  /** How that one is rated. The step is complete by a choice of its own then. */
  ratingTemplate?: string;
}

/** The rating of a customer, on the form of its kind. */
export default function CustomerRatingPage({ custId, ratingTemplate, ...place }: Props) {
  const page = { props: place };
  const [round, setRound] = useState(0);
  const isOnPhone = usePhone();
  const isReadonly = taskGuide.isTaskGuideReadOnlyPage(page);
  const question = `${place.taskGuideContextId} ${custId ?? ''} ${round}`;
  const { value, ...lookUp } = useLookUp(isOnPhone ? undefined : question, async () => {
    const context: RatingContext = {
      ...(await taskGuide.getProcInstContext(page)),
      ...(custId && { custId, ratingTemplate, ratingUniqueId: undefined }),
    };
    return { context, opened: await openRating(context, isReadonly) };
  });
  if (isOnPhone) return <Nothing>{trStr('请在PC端操作', 'Please do this on a PC')}</Nothing>;
  if (!value) return <Unanswered {...lookUp} />;
  const { context, opened } = value;
  if (!opened) {
    return (
      <Nothing>
        {isReadonly
          ? trStr('客户评级尚未填写', 'The rating is not filled in yet')
          : trStr('本流程没有已发布的客户', 'This process is about no released customer')}
      </Nothing>
    );
  }
  return (
    <RatingForm
      key={question}
      {...{ place, context, opened, isReadonly }}
      isWholeStep={!custId}
      onFetch={() => setRound(round + 1)}
    />
  );
}

interface FormProps {
  place: UnitPlace;
  context: RatingContext;
  opened: OpenedRating;
  isReadonly: boolean;
  isWholeStep: boolean;
  onFetch: () => void;
}

function RatingForm({ place, context, opened, isReadonly, isWholeStep, onFetch }: FormProps) {
  const page = { props: place };
  const form = useRef<FormPageHandle>(null);
  const { rating, own, known, refill } = opened;

  const takeFreshValues = async ({ props, state, getFormData, updateFormData }: FormPageHandle) => {
    if (!refill || !state.schema) return;
    const dropped = refill === 'alone' ? mapValues(getFormData(), () => undefined) : {};
    await updateFormData({ ...dropped, ...getDefaultFormData({ props, state }, state.schema), ...known });
  };
  /** A scorecard in the form calculates with its other fields, and says itself what is missing in it. */
  const follow = (before: FormValues, changed: FormValues, page: FormPageHandle) => {
    opened.onChange?.(changed, page);
    if (!('ratingInput' in changed)) scorecardOf(page)?.handleVariablesChange(plainIn({ ...before, ...changed }));
  };
  const isScorecardFull = (page: FormPageHandle) => {
    if (scorecardOf(page)?.validate() ?? true) return true;
    message.warning(trStr('请填写评级表中的必填项', 'Please fill in what the scorecard asks for'));
    return false;
  };
  /** Later steps find the rating, and the process those who approve it, by the context. */
  const tellProcess = async ({ state: { id, currentFormData } }: FormPageHandle): Promise<boolean> => {
    const saved = { id, rating: currentFormData, applyId: context.applyId, posts: context.annualApproverPostUniqueId };
    await taskGuide.setProcInstContext(page, await toldOfRating(place.taskGuideData.processDefinitionId, saved));
    return isWholeStep;
  };
  return (
    <>
      {!isReadonly && <FetchAgain place={place} form={form} outdated={OUTDATED} onFetch={onFetch} />}
      <SysDocument
        ref={form as never}
        code={opened.form}
        serviceName={RATING.serviceName}
        id={rating?.id}
        initFormData={known}
        appendData={isReadonly ? undefined : { ...own }}
        readonlyPage={isReadonly}
        onLoaded={takeFreshValues}
        refData={{ ratingRefData: plainIn(known) }}
        onFormChange={follow}
        validate={isScorecardFull}
        autoCompleteBusinessUnitWhenSave={tellProcess}
        {...taskGuide.getTaskGuideProps(page)}
      />
    </>
  );
}

/** The scorecard stands on the form's page under the name of its field. */
const scorecardOf = (page: FormPageHandle): ScorecardHandle | undefined =>
  (page as { ratingInput?: ScorecardHandle }).ratingInput;

/** What formulas can calculate with. */
const plainIn = (values: FormValues): FormValues =>
  pickBy(values, (value) => typeof value === 'number' || typeof value === 'string');
