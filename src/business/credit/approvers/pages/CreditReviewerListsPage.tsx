/*
 * Shows the proposed reviewers and authority holders of a new credit by side and lets the analyst
 * tick who takes part. The look-up gives posts and names for the application and its amount; ticks
 * are kept in local state, which takes precedence over the looked-up posts. Saving stores the
 * whole list, then puts the chosen people into the process context. A readonly page shows the
 * choice as of its own step instead.
 */
import { Checkbox } from 'antd';
import { useRef, useState } from 'react';
import { Field, Fields } from '@/components/Fields';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { Section } from '@/components/Section';
import { readAmount } from '@/core/money';
import { nameSeparator, trStr } from '@/core/utilsI18n';
import type { UnitPlace } from '@/workflow/records';
import { CompleteStep } from '@/workflow/unit/CompleteStep';
import { useUnit } from '@/workflow/unit/useUnit';
import type { Post } from '../approvalPosts';
import { approvalOf, approversOf, chosenAt, emptyPost, POST_OF, saveApproval } from '../reviewers';

/**
 * The first entry of each list is a key of POST_OF. The English title also serves as React key and
 * decides where the joint approvers appear, so changing 'Sales' here alone would hide them.
 */
const SIDES = [
  {
    title: ['风险侧', 'Risk'],
    lists: [
      ['riskInitialReviewList', '初审人', 'Initial reviewers'],
      ['riskAuthorityHolderList', '权限持有人', 'Authority holders'],
    ],
  },
  {
    title: ['销售侧', 'Sales'],
    lists: [
      ['salesInitiatorReviewList', '发起审核人', 'Initiator reviewers'],
      ['salesAuthorityHolderList', '权限持有人', 'Authority holders'],
    ],
  },
] as const;

/** Who reviews and approves a new credit, on the risk and on the sales side. */
export default function CreditReviewerListsPage(place: UnitPlace) {
  const { context, isReadonly, setContext } = useUnit(place);
  const applyId = context.value?.applyId as string | undefined;
  const totalCreditAmount = readAmount(context.value?.totalCreditAmount);
  const approval = useLookUp(applyId && totalCreditAmount > 0 ? `${applyId} ${totalCreditAmount}` : undefined, () =>
    isReadonly ? chosenAt(applyId ?? '', place) : approvalOf(applyId ?? '', totalCreditAmount),
  );
  // Undefined until the first tick; from then on it holds the full list, not just the differences.
  const [changed, setChanged] = useState<readonly Post[]>();
  // The same object for the life of the page; saveApproval passes it as `once` when it creates the
  // document.
  const page = useRef({});
  // The negated comparison also catches NaN, which `<= 0` would let through.
  if (context.value && (!applyId || !(totalCreditAmount > 0))) {
    return <Nothing>{trStr('请先完善额度信息', 'Please complete the limits first')}</Nothing>;
  }
  if (!approval.value) return <Unanswered {...(context.hasFailed ? context : approval)} />;
  if (isReadonly && !approval.value.posts.length) {
    return <Nothing>{trStr('没有指定过审批人', 'No approvers were chosen')}</Nothing>;
  }
  const { names } = approval.value;
  const posts = changed ?? approval.value.posts;
  const nameOf = (id: string) => names.get(id) ?? id;

  const save = async (): Promise<string | undefined> => {
    // Only posts that have rows can be found empty; a post for which nobody was proposed doesn't
    // block saving.
    const empty = emptyPost(posts);
    if (empty) return trStr(`请为${empty}选择审批人`, `Please choose somebody as ${empty}`);
    await saveApproval(
      approval.value ?? { posts: [], names },
      { applyId: applyId ?? '', totalCreditAmount, approvePosts: [...posts] },
      page.current,
    );
    // Comes after the write, so a failed save leaves the context as it was. Joint approvers are
    // included: 'a' joined by 'b' gives 'a,b'.
    await setContext({ limitApprovers: approversOf(posts) });
    // Looks the approval up again to learn the id of a document just created, with which the next
    // save updates instead of creating.
    approval.retry();
    return undefined;
  };
  const people = (post: string) => {
    const own = posts.filter((one) => one.post === post);
    // Sets the mark on each row of this post and leaves the rows of other posts as they are.
    const choose = (chosen: readonly string[]) =>
      setChanged(posts.map((one) => (one.post === post ? { ...one, choosed: chosen.includes(one.approver) } : one)));
    const chosen = own.filter(({ choosed }) => choosed).map(({ approver }) => approver);
    if (isReadonly) return chosen.map(nameOf).join(nameSeparator()) || '–';
    const options = own.map(({ approver }) => ({ value: approver, label: nameOf(approver) }));
    return options.length ? <Checkbox.Group options={options} value={chosen} onChange={choose} /> : '–';
  };
  // Follows the current ticks, saved or not, and covers the Sales Authority Holder alone.
  const joining = posts.flatMap(({ post, choosed, joinApprover }) =>
    choosed && joinApprover && post === POST_OF.salesAuthorityHolderList ? nameOf(joinApprover) : [],
  );
  return (
    <>
      {SIDES.map(({ title, lists }) => (
        <Section key={title[1]} title={trStr(title[0], title[1])}>
          <Fields>
            {lists.map(([list, chinese, english]) => (
              <Field key={list} size="full" label={trStr(chinese, english)} text={people(POST_OF[list])} />
            ))}
            {title[1] === 'Sales' && joining.length > 0 && (
              <Field
                size="full"
                label={trStr('联合审批人', 'Join as approvers')}
                text={joining.join(nameSeparator())}
              />
            )}
          </Fields>
        </Section>
      ))}
      <CompleteStep place={place} check={save} done={['保存成功', 'Saved']} />
    </>
  );
}
