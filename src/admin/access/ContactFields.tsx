/*
 * Form fields for a person's telephone and e-mail, with the rules that check them and those for an
 * account name. The rules are functions, so their messages are made at each call and not once on
 * loading.
 */
import { Input } from 'antd';
import { Field } from '@/components/Fields';
import { trStr } from '@/core/utilsI18n';

export const accountRules = () => [
  { required: true, whitespace: true, message: trStr('请输入账户名', 'Please enter the account name') },
  {
    pattern: /^[0-9a-zA-Z]{1,30}$/,
    message: trStr('只能使用字母和数字，最多30位', 'Letters and digits only, at most 30'),
  },
];

/**
 * Takes a 1 and ten more digits with nothing between: a country code or a space fails.
 */
export const telephoneRules = () => [
  { required: true, message: trStr('请输入手机号', 'Please enter the telephone number') },
  { pattern: /^1[0-9]{10}$/, message: trStr('手机号为1开头的11位数字', '11 digits that begin with 1') },
];

/**
 * Has no "required" rule, so it may stay empty.
 */
export const EmailField = () => (
  <Field
    name="email"
    label={trStr('邮箱', 'E-mail')}
    rules={[{ type: 'email', message: trStr('邮箱格式不正确', 'This is no e-mail address') }]}
  >
    <Input inputMode="email" />
  </Field>
);

/** How a person is reached: signing in by telephone and mails of the system go by these. */
export const ContactFields = () => (
  <>
    <Field name="telno" label={trStr('手机号', 'Telephone')} rules={telephoneRules()}>
      <Input inputMode="tel" />
    </Field>
    <EmailField />
  </>
);
