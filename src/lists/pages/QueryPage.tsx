import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import { QueryList } from '../QueryList';

interface Props extends ScreenProps {
  serviceName?: string;
}

/** Shows any list template, so that a menu entry opens a list for which no screen was written. */
export default function QueryPage({ location, serviceName = 'archive' }: Props) {
  const { queryCode, code } = location.query;
  if (!queryCode) return <p className="list-waiting">{trStr('请配置queryCode', 'Please configure queryCode')}</p>;
  return <QueryList key={`${queryCode},${code}`} queryCode={queryCode} code={code} serviceName={serviceName} />;
}
