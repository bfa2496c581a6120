/*
 * Shows the registration form twice, once for each kind of user, under two tabs. Both forms are
 * mounted from the start, and `open` merely decides which one is hidden, so changing tabs neither
 * unmounts a form nor loads it anew.
 */
import { useState } from 'react';
import { Page } from '@/components/Page';
import { PageTabs } from '@/components/PageTabs';
import { PhoneScreen } from '@/components/PhoneScreen';
import { usePhone } from '@/core/device';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import SysDocument from '@/forms/SysDocument';

/**
 * The first entry of each row is the tab's key and also the `userKind` of its form;
 * `ownRegistrations` reads "0" as a company.
 */
const TABS = [
  ['0', '企业用户', 'Company'],
  ['1', '个人用户', 'Person'],
] as const;

/** Business partners register for electronic signing, as a company or as a person. */
export default function ESignRegisterPage() {
  // The page begins with the first row, "0", the company.
  const [open, setOpen] = useState<string>(TABS[0][0]);
  const isPhone = usePhone();
  const title = trStr('注册', 'Register');
  const tabs = TABS.map(([key, chinese, english]) => ({ key, text: trStr(chinese, english) }));
  const page = (
    <Page name={isPhone ? undefined : title} parts={<PageTabs {...{ tabs, open }} onOpen={setOpen} />}>
      {TABS.map(([userKind]) => {
        const own = { userKind, userId: signedInUser().currentUser?.id };
        return (
          // What was typed for the other kind stays.
          <div key={userKind} hidden={userKind !== open}>
            <SysDocument code="ElectronicSignRegister" serviceName="archive" condition={own} initFormData={own} />
          </div>
        );
      })}
    </Page>
  );
  return isPhone ? <PhoneScreen title={title}>{page}</PhoneScreen> : page;
}
