/*
 * Shows the assignments of the customer named in the address and lets a user add one. The customer
 * is looked up first; its fields then prefill new entries, and withUse sorts and locks the listed
 * rows. After a change in the list, follow ends the older assignments through updateState and
 * queries the list again. The button of the form reaches the same step through putInForce.
 */
import { useMemo, useRef } from 'react';
import { displayName, releasedParty } from '@/business/customers';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { Page } from '@/components/Page';
import { Section } from '@/components/Section';
import { toTheMinute } from '@/core/clock';
import { message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import type { ScreenProps } from '@/core/routing/routes';
import { leaveFor } from '@/core/unsaved';
import { trStr } from '@/core/utilsI18n';
import type { ListHandle } from '@/lists/contract';
import { SubDocumentList } from '@/lists/SubDocumentList';
import { fieldsOf, kindsIn, updateState, withUse } from '../assignments';
import { IN_FORCE, PRICED_ONCE } from '../records';

/** The labels that one customer has and had. */
export default function AssignLabelsPage({ location: { query } }: ScreenProps) {
  const { custId, businessType } = query;
  const { value: company, ...lookUp } = useLookUp(custId, async () => releasedParty('BP', custId ?? ''));
  const kinds = kindsIn(businessType);
  // Keeps the same object between renders, so that the list doesn't see a new condition each time.
  const condition = useMemo(() => ({ custId }), [custId]);
  const list = useRef<ListHandle>(null);
  // Remembers that updateState was already started on this visit. A ref is enough, as nothing on
  // the screen depends on it.
  const isFollowed = useRef(false);
  // Has to stay below the hooks, which React needs in the same order on every render.
  if (lookUp.isLoading || lookUp.hasFailed) return <Unanswered {...lookUp} />;
  if (!custId || !company) return <Nothing>{trStr('没有找到该客户', 'This customer is not known')}</Nothing>;
  const isPricedOnce = kinds.includes(PRICED_ONCE);
  const own = fieldsOf(custId, company, kinds);
  const { custName, custCode, custProperty, segment } = own;
  // Marked before the first wait, so a press of the button meanwhile doesn't start it again. The
  // query comes last because updateState changes the states that withUse reads.
  const follow = async () => {
    isFollowed.current = true;
    await updateState(custId);
    await list.current?.onQuery();
  };
  /** Buttons of the form call the last step by name; what is saved here takes it by itself. */
  const putInForce = async () => {
    // An entry that is new or has changes is just saved; the list's onChange then calls follow.
    const form = list.current?.editFormRef;
    if (form && (form.isUnsaved || !form.state.id)) return form.saveHandler();
    // With nothing to save, a second press gives just the message; another updateState would
    // notify the manager again.
    if (!isFollowed.current) await follow();
    message.success(trStr('最新的定价标签已生效', 'The newest label is in force'));
  };
  return (
    <Page
      name={displayName(company)}
      facts={[[trStr('客户编号', 'Customer no.'), company.custId]]}
      actions={[{ text: trStr('返回', 'Back'), onClick: () => leaveFor('/quotationManage/allocationPricingTab') }]}
    >
      <Section>
        <SubDocumentList
          ref={list as never}
          code="assignLabelsTabulate"
          serviceName="rent"
          condition={condition}
          noAddButton={isPricedOnce}
          noRemoveButton={isPricedOnce}
          appendData={{ ...own, state: IN_FORCE }}
          refData={{ custName, custCode, custProperty, segment, businessType: businessType ?? kinds.join() }}
          buttonOnClick={{ updateState: putInForce }}
          afterQuery={withUse}
          appendColumns={[
            {
              key: 'createdTime',
              title: trStr('分配时间', 'Assigned on'),
              dataIndex: 'createdTime',
              width: 150,
              render: (time) => toTheMinute(String(time ?? '')),
            },
          ]}
          onChange={(_, __, kind) => kind && void follow().catch(tellFailure)}
        />
      </Section>
    </Page>
  );
}
