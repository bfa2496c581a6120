import { Form } from 'antd';
import { useState } from 'react';
import { ContactFields } from '@/admin/access/ContactFields';
import { dataIn } from '@/admin/access/calls';
import type { ExtendedAttribute } from '@/admin/access/types';
import { changeOwnAccount, initialextends } from '@/admin/access/UserService';
import { Field, Fields } from '@/components/Fields';
import { LookUpFailure, useLookUp } from '@/components/lookUp';
import { Foot, Page } from '@/components/Page';
import { Section } from '@/components/Section';
import { codeConstants } from '@/core/constant';
import { message } from '@/core/notices';
import { RequestFailure } from '@/core/request';
import { dispatch, useStore } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { AvatarUpload } from './AvatarUpload';

interface Values {
  avatar?: string;
  telno: string;
  email?: string;
}

/** The signed-in user's own data: telephone, mail and picture can be changed, the rest is the administrators'. */
export default function UserBaseInfoView() {
  const { id, username, name, organizations, telno, email, avatar } = useStore(({ user }) => user.currentUser);
  const [form] = Form.useForm<Values>();
  const [isTouched, touch] = useState(false);
  const { value: attributes = [], ...asked } = useLookUp(id, async () =>
    dataIn<ExtendedAttribute[]>(await initialextends({ entityType: 'com.marbex.domain.User', entityId: id })),
  );
  const save = async () => {
    const values = await form.validateFields().catch(() => undefined);
    if (!values) return;
    try {
      dataIn(await changeOwnAccount(values));
    } catch (error) {
      if (!(error instanceof RequestFailure) || error.code !== codeConstants.TELNO_EXIST.code) throw error;
      form.setFields([{ name: 'telno', errors: [error.message] }]);
      return;
    }
    touch(false);
    message.success(trStr('保存成功', 'Saved'));
    await dispatch({ type: 'user/loadCurrentUser' });
  };
  return (
    <Page
      name={trStr('个人信息', 'My account')}
      foot={<Foot actions={[{ text: trStr('保存', 'Save'), kind: 'main', disabled: !isTouched, onClick: save }]} />}
    >
      <Form
        form={form}
        name="ownAccount"
        initialValues={{ telno, email, avatar }}
        data-unsaved={isTouched || undefined}
        onValuesChange={() => touch(true)}
      >
        <Section>
          <Fields>
            <Field name="avatar" label={trStr('头像', 'Picture')} size="full">
              <AvatarUpload />
            </Field>
            <Field label={trStr('账户名', 'Account')} text={username} />
            <Field label={trStr('姓名', 'Name')} text={name} />
            <Field
              label={trStr('所属组织', 'Organisations')}
              text={organizations.map(({ organizationName }) => organizationName).join(trStr('、', ', '))}
            />
            {attributes.map(({ code, title, value }) => (
              <Field key={code} label={trStr(title || code)} text={value || '—'} />
            ))}
            <ContactFields />
          </Fields>
          <LookUpFailure {...asked} />
        </Section>
      </Form>
    </Page>
  );
}
