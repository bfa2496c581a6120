import type { ScreenProps } from '@/core/routing/routes';
import { FlowStartPage } from './FlowStartPage';

/** The start page of the process whose key ends the path. */
export default function StartByPath({ location, route }: ScreenProps) {
  const key = location.pathname.split('/').at(-1);
  return <FlowStartPage procDefId={`${key}:${key}`} title={route.title} />;
}
