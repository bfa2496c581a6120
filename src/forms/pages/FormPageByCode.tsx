/*
 * Turns the address into a form: the query gives the template code and, on the stored path alone,
 * the id of a document. SysDocument is keyed by code and place, so a change of either mounts a
 * fresh form instead of carrying state over.
 */
import { Alert } from 'antd';
import type { ReactNode } from 'react';
import { message } from '@/core/notices';
import { useRecordPlace } from '@/core/routing/location';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import type { FormPageState } from '@/engine/contract';
import SysDocument from '../SysDocument';

const STORED = '/FormPageByCode';

interface Props extends ScreenProps {
  serviceName?: string;
}

/**
 * Any form by the code of its template, and any document by its id: "/FormPageByCode?code=customer&id=…". The address
 * "/NewFormPageByCode" begins a new one, whatever id it names.
 */
export default function FormPageByCode({ location, serviceName = 'archive' }: Props): ReactNode {
  const { code } = location.query;
  const id = location.pathname.toLowerCase() === STORED.toLowerCase() ? location.query.id : undefined;
  // A hook must run on every render, so it comes before the early return for a missing code.
  const place = useRecordPlace(location, id, STORED);
  if (!code) {
    return (
      <Alert type="warning" showIcon className="form-failure" title={trStr('请配置code', 'Please configure a code')} />
    );
  }
  const onDataCreate = (stored: FormPageState, action: string) => {
    if (action === 'release') message.success(trStr('发布成功!', 'Released!'));
    // Runs for every action; release merely adds its notice.
    place.onStored(stored.id);
  };
  return (
    <SysDocument
      key={`${code} ${place.key}`}
      serviceName={serviceName}
      code={code}
      id={id}
      onDataCreate={onDataCreate}
      hasHead
    />
  );
}
