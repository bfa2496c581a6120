import { useMemo } from 'react';
import { displayName, releasedParty } from '@/business/customers';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { Page } from '@/components/Page';
import { Section } from '@/components/Section';
import { toTheMinute } from '@/core/clock';
import { tellFailure } from '@/core/request';
import { navigate } from '@/core/routing/navigation';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import type { ListHandle, SaveKind } from '@/lists/contract';
import { SubDocumentList } from '@/lists/SubDocumentList';
import { fieldsOf, kindsIn, updateState, withUse } from '../assignments';
import { IN_FORCE, PRICED_ONCE } from '../records';

/** The labels that one customer has and had. */
export default function AssignLabelsPage({ location: { query } }: ScreenProps) {
  const { custId, businessType } = query;
  const { value: company, ...lookUp } = useLookUp(custId, async () => releasedParty('BP', custId ?? ''));
  const kinds = kindsIn(businessType);
  const condition = useMemo(() => ({ custId }), [custId]);
  if (lookUp.isLoading || lookUp.hasFailed) return <Unanswered {...lookUp} />;
  if (!custId || !company) return <Nothing>{trStr('没有找到该客户', 'This customer is not known')}</Nothing>;
  const isPricedOnce = kinds.includes(PRICED_ONCE);
  const own = fieldsOf(custId, company, kinds);
  const follow = async (list: ListHandle, kind?: SaveKind) => {
    if (!kind) return;
    await updateState(custId);
    await list.onQuery();
  };
  return (
    <Page
      name={displayName(company)}
      facts={[[trStr('客户编号', 'Customer no.'), company.custId]]}
      actions={[{ text: trStr('返回', 'Back'), onClick: () => navigate('/quotationManage/allocationPricingTab') }]}
    >
      <Section>
        <SubDocumentList
          code="assignLabelsTabulate"
          serviceName="rent"
          condition={condition}
          noAddButton={isPricedOnce}
          noRemoveButton={isPricedOnce}
          appendData={{ ...own, state: IN_FORCE }}
          refData={{ ...own }}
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
          onChange={(_, list, kind) => void follow(list, kind).catch(tellFailure)}
        />
      </Section>
    </Page>
  );
}
