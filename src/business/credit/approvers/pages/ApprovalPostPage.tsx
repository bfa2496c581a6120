/*
 * Lets the analyst choose the one Rating Authority for a review and hands the result to the
 * process. The unit's context gives the amount and the id of an earlier choice, postsToBegin turns
 * them into starting rows, and the form shows these. Saving requires exactly one chosen holder,
 * then writes holder and document id back to the context, where the submit check finds the id.
 */
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import SysDocument from '@/forms/SysDocument';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { hasNone, hasSeveral, holderIn, POSTS, postsToBegin } from '../approvalPosts';

const tellSeveral = () =>
  message.error(trStr('同一岗位只能选择一个用户', 'Only one user can be chosen for the same post'));

/** The posts that decide on a review. */
export default function ApprovalPostPage(place: UnitPlace) {
  const { context, isReadonly, guide, setContext, reopen } = useUnit(place);
  const {
    applyId,
    totalCreditAmount,
    annualApproverPostUniqueId: id,
    RatingAuthorityHolder = '',
  } = (context.value ?? {}) as Record<string, string | undefined>;
  const isKnown = Boolean(applyId);
  const posts = useLookUp(isKnown ? `${id} ${totalCreditAmount}` : undefined, async () => {
    // Skipped when readonly, because postsToBegin may overwrite the stored choice.
    const rows = isReadonly ? undefined : await postsToBegin(id, totalCreditAmount);
    // Rows together with an id mean that the stored document has just been rewritten; without an
    // id nothing was stored.
    if (id && rows) await reopen();
    return { rows };
  });
  // Without applyId the look-up has no key, so this case is settled before its answer is awaited.
  if (context.value && !isKnown) {
    return (
      <Nothing>
        {trStr('未获取到上下文数据，请联系管理员！', 'The process has no data. Please contact the administrator!')}
      </Nothing>
    );
  }
  if (!posts.value) return <Unanswered {...(context.hasFailed ? context : posts)} />;
  if (isReadonly && !id) return <Nothing>{trStr('没有指定过审批岗位', 'No posts were chosen')}</Nothing>;

  const validate = (page: FormPageHandle): boolean => {
    const values = page.getFormData();
    if (hasSeveral(values)) tellSeveral();
    else if (hasNone(values)) {
      message.error(`Rating Authority ${trStr('岗位必须选择一个用户', 'needs a user')}`);
    } else return true;
    return false;
  };
  const isDone = async ({ state }: FormPageHandle) => {
    // A joint approver is included, as in 'a,b'; with nobody chosen the holder already in the
    // context stays.
    const holder = holderIn(state.currentFormData) ?? RatingAuthorityHolder;
    await setContext({ RatingAuthorityHolder: holder, annualApproverPostUniqueId: state.id });
    return true;
  };
  return (
    <SysDocument
      code="annualApprovePost"
      serviceName={POSTS.serviceName}
      id={id}
      initFormData={{ approvePosts: posts.value.rows }}
      appendData={{ applyId, totalCreditAmount, RatingAuthorityHolder }}
      readonlyPage={isReadonly}
      onFormChange={(_, changed) => {
        if (hasSeveral(changed)) tellSeveral();
      }}
      validate={validate}
      autoCompleteBusinessUnitWhenSave={isDone}
      {...guide}
    />
  );
}
