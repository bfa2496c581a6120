/*
 * Shows on the home page whether the user's own registrations for electronic signing exist. The
 * panel asks for them and hands the answer to the child function, which lists their names or, if
 * the list is empty, offers a button that leads to the registration page.
 */
import { Button } from 'antd';
import { navigate } from '@/core/routing/navigation';
import { trStr } from '@/core/utilsI18n';
import { Panel } from '@/home/panels';
import { ownRegistrations } from '../registering/registrations';

/** Whether a business partner can sign electronically. */
export default function Signing() {
  return (
    <Panel title={['电子签章', 'E-signing']} more="/ElectronicSign/account" ask={ownRegistrations}>
      {(registrations) =>
        registrations.length ? (
          <p>
            {trStr('已注册：', 'Registered: ')}
            {registrations.map(({ name }) => name).join(trStr('、', ', '))}
          </p>
        ) : (
          <p>
            {trStr('注册后可在线签署合同。', 'Once you are registered, contracts can be signed online.')}{' '}
            <Button type="link" size="small" onClick={() => navigate('/ElectronicSign/register')}>
              {trStr('注册', 'Register')}
            </Button>
          </p>
        )
      }
    </Panel>
  );
}
