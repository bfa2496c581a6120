/*
 * Lists the companies under review and lets the user choose for each whether and by which kind it
 * is rated, fill in the rating and open its report. `ratingRows` joins the saved choice with the
 * current limits and ratings, and its result replaces the list in the form. Ratings and reports
 * change outside this form, so `onRefresh` sets a new `currentTime`, which both asks for the rows
 * again and mounts the form anew. Unsaved choices have to be saved before that.
 */
import { useCallback, useMemo, useRef, useState } from 'react';
import { CustomerRating, reportSignOf } from '@/business/ratings';
import { Dialog } from '@/components/Dialog';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { isPhone } from '@/core/device';
import { openDialog } from '@/core/dialogs';
import { offer } from '@/core/expressions';
import { freshKey } from '@/core/ids';
import { message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { mayLose } from '@/core/unsaved';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle, WidgetProps } from '@/engine/contract';
import { useHandedPage } from '@/engine/handed';
import { stepOf } from '@/files/office/request';
import { openDocument } from '@/files/office/road';
import SysDocument from '@/forms/SysDocument';
import { taskGuide } from '@/workflow/guide';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { holdersIn, RATING_CHOICE, type RatingRow, ratingRows, refusalOf, withNewReports } from '../ratingChoice';
import { initTemplateList } from '../ratingKinds';
import { checkCustomerProhibitedRelationship } from '../stoppedParties';

const ROWS = 'ratingCustomerChooseList';
const AUTHORITY = 'Rating Authority Holder';

/** The kinds that fit the customer of the row in which the field stands. */
const getRatingReportDataSource = offer(({ props }: { props: WidgetProps }) =>
  initTemplateList({ ...props.rootFormData, ...props.formData }),
);

/** Who of the customers is rated anew in a review, and how. */
export default function RatingReviewCustomerChoice(place: UnitPlace) {
  const { context, isReadonly, guide, setContext, reopen } = useUnit(place);
  const {
    applyId = '',
    annualChooseUniqueId,
    annualApproverPostUniqueId: posts,
  } = (context.value ?? {}) as Record<string, string | undefined>;
  // Keeps the id of a choice created while the page is open. A later render then uses that record
  // even if the context doesn't carry its id yet, instead of starting another one.
  const known = useRef<string>(undefined);
  const id = known.current ?? annualChooseUniqueId;
  const [currentTime, setCurrentTime] = useState(freshKey);
  const form = useRef<FormPageHandle>(null);
  const lists = useHandedPage({ applyId, annualChooseUniqueId: id, readonlyPage: isReadonly });
  const onRefresh = useCallback(() => setCurrentTime(freshKey()), []);
  // Buttons in the rows call `onRefresh` by name. It isn't offered to expressions: one would read the rows without end.
  const refData = useMemo(() => ({ _page: lists, getRatingReportDataSource, onRefresh }), [lists, onRefresh]);
  // The step is recognised by its name. Just there is the user's id passed on, and `ratingRows`
  // lets it count only in read-only rows: when the rating names no holders, or names this user.
  const isAuthority = place.taskGuideData.activityDefinitionEntity.name === AUTHORITY;
  const rows = useLookUp(context.value && `${applyId} ${currentTime}`, () =>
    ratingRows({ applyId, id, isReadonly, authority: isAuthority ? signedInUser().currentUser?.id : undefined }),
  );
  if (!rows.value) return <Unanswered {...(context.hasFailed ? context : rows)} />;
  if (isReadonly ? !id : !rows.value.length) {
    return <Nothing>{trStr('没有需要评级的客户', 'There are no customers to be rated')}</Nothing>;
  }

  const chosen = (): RatingRow | undefined => {
    const list = lists[ROWS];
    const { selectedRows = [], dataSource = [] } = list?.state ?? {};
    // Without ticks all rows count as selected. A single row thus needs no tick, while three
    // unticked rows leave two in `others` and lead to the warning, as does an empty list.
    const [row, ...others] = selectedRows.length ? selectedRows : dataSource;
    if (row && !others.length) return row.content?.formData as unknown as RatingRow;
    message.warning(trStr('请勾选一个客户！', 'Please tick one customer!'));
    if (isPhone()) list?.setState({ isSelectingMode: true });
    return undefined;
  };
  /** What was chosen so far is kept, since the rows are read anew afterwards. */
  const openRating = async () => {
    const row = chosen();
    // Saving skips validation, since a choice is usually still incomplete before the rating is
    // filled in. If saving fails, the rating isn't opened.
    if (!row || (form.current?.isUnsaved && !(await form.current.saveButNotValidHandler()))) return;
    const { custId, custName, ratingTemplate } = row;
    await openDialog((close) => (
      <Dialog
        open
        size="full"
        title={custName}
        footer={null}
        mask={{ closable: false }}
        onCancel={async () => (await mayLose()) && close()}
      >
        <CustomerRating {...place} custId={custId} ratingTemplate={ratingTemplate} />
      </Dialog>
    ));
    // A completed step is reopened, because the rating it was completed with may have changed.
    if (!isReadonly && taskGuide.isBusinessUnitComplete({ props: place })) await reopen();
    onRefresh();
  };
  const openReport = async () => {
    const row = chosen();
    if (!row) return;
    // `ratingRows` falls back to the newest rating in force when this application has none.
    // `isEqual` is false for such a rating, so no report is opened on it here.
    if (!row.ratingUniqueId || !row.isEqual) {
      message.warning(trStr('请维护操作页面信息！', 'Please fill in the rating page!'));
      return;
    }
    const request = { ...stepOf(place), templateSign: reportSignOf(row.schemaCode), uniqueId: row.ratingUniqueId };
    // Refreshing after a save looks for the report again, so the row shows that there is one.
    await openDocument(request, { onSaved: onRefresh });
  };
  const warn = () => checkCustomerProhibitedRelationship(applyId);
  const validate = async (page: FormPageHandle): Promise<boolean> => {
    // Reports may have been made since the rows were read, so rows without one are looked up again
    // before they are judged. The first refusal is shown and stops the save.
    const refusal = refusalOf(await withNewReports((page.getFormData()[ROWS] ?? []) as RatingRow[]));
    if (refusal) message.error(trStr(...refusal));
    return !refusal;
  };
  return (
    <SysDocument
      key={currentTime}
      ref={form as never}
      code="ratingReviewCustomerChoose"
      serviceName={RATING_CHOICE.serviceName}
      id={id}
      initFormData={id ? undefined : { [ROWS]: rows.value }}
      // A step that has ended shows what was chosen then.
      onDataInit={({ content }) => {
        // Replacing the list keeps the saved answers, as `ratingRows` has worked them into these
        // rows; a kind that no longer fits the amount is the exception.
        if (!isReadonly) content.formData[ROWS] = rows.value;
      }}
      appendData={{ applyId }}
      refData={refData}
      readonlyPage={isReadonly}
      buttonOnClick={{ openRating, openReport, onRefresh, checkCustomerProhibitedRelationship: warn }}
      validate={validate}
      onDataCreate={async ({ id, currentFormData }) => {
        // Set before the context is written, so that the id is known even while that call is
        // running.
        known.current = id;
        // Whoever was chosen among the approval posts stays.
        const holder = !posts && { RatingAuthorityHolder: holdersIn(currentFormData) };
        // With approval posts already in the context `holder` is false, and spreading false adds
        // no field.
        await setContext({ annualChooseUniqueId: id, ...holder });
      }}
      autoCompleteBusinessUnitWhenSave={() => {
        // The warning is started but not waited for: the step completes even if the check fails,
        // and the user is told.
        warn().catch(tellFailure);
        return true;
      }}
      {...guide}
    />
  );
}
