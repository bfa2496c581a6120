/** What is noted of departments and of people. */
import { type FieldRow, form } from '@backend/exampleData/templates';

const DEPARTMENT: FieldRow[] = [
  ['head', '负责人', 'Head', 'InputWidget', { must: true }],
  ['telephone', '联系电话', 'Telephone'],
  ['place', '办公地点', 'Place'],
  ['duties', '职责', 'Duties', 'TextAreaWidget', { colspan: 12 }],
];

const PERSON: FieldRow[] = [
  ['position', '岗位', 'Position', 'InputWidget', { must: true }],
  ['cellNum', '手机', 'Mobile'],
  ['emailAdd', '电子邮箱', 'E-mail'],
  ['since', '入职日期', 'Joined on', 'DateWidget'],
];

/** Schemas travel as JSON text. */
export const FORMS = { department: JSON.stringify(form(DEPARTMENT, [])), person: JSON.stringify(form(PERSON, [])) };

/** A title, a form, and what was filled in there; `belongsTo` names where it stands. */
export const entry = (
  id: string,
  title: string,
  belongsTo: Record<string, string>,
  schema: string,
  formData: Record<string, string> = {},
) => ({ id, content: { formData: { ...belongsTo, content: { info: { title }, schema, formData } } } });
