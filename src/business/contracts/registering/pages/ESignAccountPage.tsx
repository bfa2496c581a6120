/*
 * Shows the signed-in user's registrations for electronic signing as cards, and leads to the
 * registration form both from the button and from a tap on a card. The answer of
 * `ownRegistrations` picks one of three bodies: `Unanswered` while there is no value, the cards,
 * or a note when the list is empty. One body serves both kinds of device; on a phone it is wrapped
 * in a screen of its own.
 */
import { UserAddOutlined } from '@ant-design/icons';
import { Button } from 'antd';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { Page } from '@/components/Page';
import { PhoneScreen } from '@/components/PhoneScreen';
import { RecordCard, RecordCards } from '@/components/RecordCard';
import { Section } from '@/components/Section';
import { usePhone } from '@/core/device';
import { navigate } from '@/core/routing/navigation';
import { trStr } from '@/core/utilsI18n';
import { ownRegistrations } from '../registrations';

const signRegister = () => navigate('/ElectronicSign/register');

/** For whom the user can sign electronically, and the way to register. */
export default function ESignAccountPage() {
  const isPhone = usePhone();
  // An empty list is still a value, so a user without registrations gets the note and not
  // `Unanswered`, which takes the rest of the look-up.
  const { value, ...lookUp } = useLookUp('registrations', ownRegistrations);
  const title = trStr('账号', 'Accounts');
  const register = trStr('注册', 'Register');
  const page = (
    <Page
      name={isPhone ? undefined : title}
      actions={
        isPhone ? undefined : [{ text: register, kind: 'main', icon: <UserAddOutlined />, onClick: signRegister }]
      }
    >
      <Section>
        {!value ? (
          <Unanswered {...lookUp} rows={2} columns={2} />
        ) : value.length ? (
          <RecordCards isInside>
            {value.map(({ id, isCompany, name }) => (
              <RecordCard
                key={id}
                name={name}
                lines={[{ text: isCompany ? trStr('企业', 'Company') : trStr('个人', 'Person') }]}
                onTap={signRegister}
              />
            ))}
          </RecordCards>
        ) : (
          <Nothing>{trStr('您还没有注册电子签章', 'You haven’t registered for electronic signing yet')}</Nothing>
        )}
      </Section>
    </Page>
  );
  if (!isPhone) return page;
  // On a phone the title and this button sit in `PhoneScreen`, which is why `page` leaves out its
  // own. The button shows an icon alone, so its name for screen readers comes from `aria-label`.
  const add = <Button type="text" icon={<UserAddOutlined />} aria-label={register} onClick={signRegister} />;
  return (
    <PhoneScreen title={title} extra={add}>
      {page}
    </PhoneScreen>
  );
}
