import { form } from '@backend/exampleData/templates';

/** The form of personal information is kept as text. */
const personal = form([
  ['name', '姓名', 'Name', 'InputWidget', { must: true }],
  ['telephone', '手机', 'Mobile'],
  ['email', '电子邮箱', 'E-mail'],
]);

export const examples = [
  { id: 'infotemplate1', content: { formData: { type: 'PersonalTemplate', form: JSON.stringify(personal) } } },
];
