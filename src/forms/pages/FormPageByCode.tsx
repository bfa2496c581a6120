import { Alert } from 'antd';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { message } from '@/core/notices';
import { renamePlace } from '@/core/routing/location';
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
  const [shown, setShown] = useState({ code, id, key: location.key });
  const [storedId, setStoredId] = useState<string>();
  const stopRenaming = useRef<() => void>(undefined);
  useEffect(() => () => stopRenaming.current?.(), []);

  if (code !== shown.code || id !== shown.id) {
    // The page stays as it is when its address gets the id of the document that was stored here.
    setShown({ code, id, key: id && id === storedId ? shown.key : location.key });
  }
  if (!shown.code) {
    return (
      <Alert type="warning" showIcon className="form-failure" title={trStr('请配置code', 'Please configure a code')} />
    );
  }
  const onDataCreate = (stored: FormPageState, action: string) => {
    if (action === 'release') message.success(trStr('发布成功!', 'Released!'));
    if (shown.id || !stored.id || stored.id === storedId) return;
    setStoredId(stored.id);
    stopRenaming.current = renamePlace(location, STORED, { ...location.query, id: stored.id });
  };
  return (
    <SysDocument
      key={shown.key}
      serviceName={serviceName}
      code={shown.code}
      id={shown.id}
      onDataCreate={onDataCreate}
      hasHead
    />
  );
}
