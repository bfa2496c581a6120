/*
 * Blank forms for departments and for people, told apart by `type`.
 */
import { entry, FORMS } from './parts/forms';

export const examples = [
  entry('personal-template-department', '部门基本信息', { type: '1' }, FORMS.department),
  entry('personal-template-person', '员工基本信息', { type: '2' }, FORMS.person),
];
