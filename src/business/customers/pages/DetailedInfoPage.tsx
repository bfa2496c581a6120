import type { ScreenProps } from '@/core/routing/routes';
import type { ListRoute } from '@/lists/contract';
import { ListScreen } from '@/lists/ListScreen';
import { countedRole } from '../counted';

const common = { path: '/detailedInfo', isScreenOnPhone: true } as const;

const CUSTOMERS: ListRoute = {
  ...common,
  title: ['客户明细', 'Customers in detail'],
  list: 'corporateCustomerQuery',
  link: { column: 'custId', opens: '/Customer/CustAdd?id={uniqueId}&readonlyPage=true' },
  service: 'customer',
  hide: ['remove'],
  condition: ({ description }) => ({ custRole: countedRole(description) }),
};

const LIMITS: ListRoute = {
  ...common,
  title: ['额度汇总', 'Limit summary'],
  list: 'limitCollectQuery',
  service: 'credit',
  hide: ['add', 'remove', 'operations', 'selection'],
};

/** What a figure counts that names itself in the address: the customers in a role, or else the limits of all of them. */
export default function DetailedInfoPage(screen: ScreenProps) {
  const row = countedRole(screen.location.query.description) ? CUSTOMERS : LIMITS;
  return <ListScreen key={row.list} row={row} {...screen} />;
}
