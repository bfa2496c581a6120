import type { ScreenProps } from '@/core/routing/routes';
import type { StartRoute } from '../config';
import { FlowStartPage } from './FlowStartPage';

/**
 * The start page of the process whose key ends the path. Its address may say for what it is opened, as "?custId=cust1005":
 * the query of its list can go by that (`$$:props.refData.custId`), and where it finds a single row, that is ticked.
 */
export default function StartByPath({ location: { pathname, query }, route }: ScreenProps) {
  const key = pathname.split('/').at(-1);
  const { title, usual }: StartRoute = route;
  const isAsked = Object.keys(query).length > 0;
  return (
    <FlowStartPage
      key={JSON.stringify(query)}
      procDefId={`${key}:${key}`}
      title={title}
      usual={usual}
      given={query}
      takesOnlyRow={isAsked}
    />
  );
}
