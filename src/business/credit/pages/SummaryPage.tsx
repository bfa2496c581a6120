/*
 * Draws one of two things, decided by whether the query names a customer: that customer's limits
 * with a button to request a drawdown, or a single record from a list. The record and its columns
 * come through the route's params, not through the query. Both variants share one page element,
 * which a phone gets wrapped in a screen with a title of its own.
 */
import type { ComponentProps } from 'react';
import { useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { Foot, Page } from '@/components/Page';
import { PhoneScreen } from '@/components/PhoneScreen';
import { Section } from '@/components/Section';
import VerticalItem from '@/components/VerticalItem';
import { usePhone } from '@/core/device';
import { customerNameHere } from '@/core/lookups';
import { navigate } from '@/core/routing/navigation';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import type { ListRow } from '@/lists/contract';
import { SubDocumentList } from '@/lists/SubDocumentList';

interface Handed {
  columns?: ComponentProps<typeof VerticalItem>['columns'];
  record?: ListRow;
  rIndex?: number;
  title?: string;
}

/** A record that was tapped in a list, or, for the name of a customer, what this one can draw. */
export default function SummaryPage({ location: { query, params } }: ScreenProps) {
  const isPhone = usePhone();
  const { custName } = query;
  const { columns, record, rIndex = 0, title = '' } = params as Handed;
  // The name from the query stands in until the look-up has a value; without a name there is
  // nothing to look up.
  const { value: customer = custName } = useLookUp(custName, () => customerNameHere(custName ?? ''));
  // A customer's name decides first; otherwise the title handed over is used, and the general word
  // for details where that is empty.
  const name = custName ? trStr('额度汇总', 'Limits') : trStr(title) || trStr('明细', 'Details');
  const page = (
    <Page
      name={isPhone ? customer : name}
      facts={customer && !isPhone ? [[trStr('客户名称', 'Customer'), customer]] : undefined}
      foot={
        custName && (
          <Foot
            actions={[
              {
                text: trStr('申请用款', 'Request a drawdown'),
                kind: 'main',
                onClick: () => navigate('/taskguide/start/drawdown'),
              },
            ]}
          />
        )
      }
    >
      <Section>{custName ? <Limits custName={custName} /> : <Card {...{ columns, record, rIndex }} />}</Section>
    </Page>
  );
  // On a phone the screen carries this title, which leaves the page's own name free for the
  // customer.
  return isPhone ? <PhoneScreen title={name}>{page}</PhoneScreen> : page;
}

/** Each leads to its files and its history. */
const Limits = ({ custName }: { custName: string }) => (
  <SubDocumentList
    code="limitCollectInfo"
    serviceName="credit"
    condition={{ custName }}
    link={{ column: 'limitCode', opens: '/business/credit/ApprovedLimits?id={applyId}&limit={id}' }}
    readonlyPage
    hideOperationColumn
  />
);

/** It is handed over in memory, and gone after a reload of the page. */
function Card({ columns, record, rIndex = 0 }: Omit<Handed, 'title'>) {
  if (columns && record) return <VerticalItem columns={columns} item={record} rIndex={rIndex} />;
  return <Nothing>{trStr('请在列表中重新选择记录', 'Please choose the record in its list again')}</Nothing>;
}
