/*
 * Shows the signed-in user's account as a form and saves what was changed. The initial values come
 * from the user in the store, while account, name, organisations and the extended attributes are
 * plain text outside the form's values. Any edit marks the form as touched, which enables Save and
 * sets `data-unsaved`. Saving validates, sends the values, clears the mark and then loads the user
 * again into the store.
 */
import { Form, Input } from 'antd';
import { pick } from 'lodash-es';
import { useState } from 'react';
import { ContactFields } from '@/admin/access/ContactFields';
import { dataIn } from '@/admin/access/calls';
import type { ExtendedAttribute, User } from '@/admin/access/types';
import { changeOwnAccount, initialextends } from '@/admin/access/UserService';
import { Field, Fields } from '@/components/Fields';
import { LookUpFailure, useLookUp } from '@/components/lookUp';
import { Foot, type HeadProps, Page } from '@/components/Page';
import { Section } from '@/components/Section';
import { codeConstants } from '@/core/constant';
import { message } from '@/core/notices';
import { RequestFailure } from '@/core/request';
import { dispatch, useStore } from '@/core/store';
import { nameSeparator, trStr } from '@/core/utilsI18n';
import { AvatarUpload } from './AvatarUpload';
import { PhoneView } from './PhoneView';
import { ProvinceCitySelect } from './ProvinceCitySelect';

/**
 * Picks the form's initial values out of the user record and, through `Values`, types the form; a
 * new editable field has to be added here to start with its stored value.
 */
const OWN = ['avatar', 'telno', 'email', 'phone', 'geographic', 'address'] as const;
type Values = Pick<User, (typeof OWN)[number]>;

/** The signed-in user's own data: telephone, mail and picture can be changed, the rest is the administrators'. */
export function UserBaseInfoView({ head }: { head: HeadProps }) {
  const current = useStore(({ user }) => user.currentUser);
  const { id, username, name, organizations } = current;
  const [form] = Form.useForm<Values>();
  const [isTouched, touch] = useState(false);
  // The attributes default to an empty list, so the form is usable before they arrive or if they
  // fail; what else the look-up returns goes to `LookUpFailure` below the fields.
  const { value: attributes = [], ...asked } = useLookUp(id, async () =>
    dataIn<ExtendedAttribute[]>(await initialextends({ entityType: 'com.marbex.domain.User', entityId: id })),
  );
  // Each early return leaves the form touched, so Save stays enabled for another try. For the
  // landline, "010-12345678" is sent as it is, "010-" fails the pattern and stops here, and "-"
  // passes but is sent as an empty string.
  const save = async () => {
    // Invalid fields make antd reject; that becomes undefined because the fields already show
    // their own messages.
    const values = await form.validateFields().catch(() => undefined);
    if (!values) return;
    try {
      // Both boxes of the landline are empty.
      dataIn(await changeOwnAccount({ ...values, phone: values.phone === '-' ? '' : values.phone }));
    } catch (error) {
      // Only a telephone number that is already taken is shown at its field; any other error goes
      // on to the caller of `save`.
      if (!(error instanceof RequestFailure) || error.code !== codeConstants.TELNO_EXIST.code) throw error;
      form.setFields([{ name: 'telno', errors: [error.message] }]);
      return;
    }
    touch(false);
    message.success(trStr('保存成功', 'Saved'));
    // The texts taken from `current` follow the reloaded user, but the form's fields keep what was
    // typed, since antd reads `initialValues` only when the form mounts.
    await dispatch({ type: 'user/loadCurrentUser' });
  };
  return (
    <Page
      {...head}
      foot={<Foot actions={[{ text: trStr('保存', 'Save'), kind: 'main', disabled: !isTouched, onClick: save }]} />}
    >
      <Form
        form={form}
        name="ownAccount"
        initialValues={pick(current, OWN)}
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
              text={organizations.map(({ organizationName }) => organizationName).join(nameSeparator())}
            />
            {attributes.map(({ code, title, value }) => (
              <Field key={code} label={trStr(title || code)} text={value} />
            ))}
            <ContactFields />
            <Field
              name="phone"
              label={trStr('固定电话', 'Landline')}
              rules={[
                {
                  pattern: /^(-|0\d{2,3}-\d{7,8})$/,
                  message: trStr('请输入区号和7至8位号码', 'Please enter the area code and 7 or 8 digits'),
                },
              ]}
            >
              <PhoneView />
            </Field>
            <Field name="geographic" label={trStr('所在省市', 'Province and city')}>
              <ProvinceCitySelect />
            </Field>
            <Field name="address" label={trStr('街道地址', 'Street address')} size="wide">
              <Input maxLength={100} />
            </Field>
          </Fields>
          <LookUpFailure {...asked} />
        </Section>
      </Form>
    </Page>
  );
}
