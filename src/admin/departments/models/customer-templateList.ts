/** The forms that departments and people can be filled in with. */
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';
import { type Content, type Template, templates } from '../service';

/**
 * The ids in typeList are the values that a template's type is compared with, so "1" and "2" must
 * stay in step with the templateType that the forms pass.
 */
const state = {
  typeActiveID: null as string | null,
  typeList: [
    { id: '1', title: '部门模板' },
    { id: '2', title: '个人模板' },
  ],
  templateActiveID: null as string | null,
  templateList: [] as Template[],
};

/**
 * Reading and deleting answer with a whole list and name it with `keep`; creating and updating
 * answer with a single record and name the list with `enters`.
 */
const templateList = serviceModel(
  'customer-templateList',
  state,
  ({ done }) => ({
    getTemplateList: done(() => templates.read(), { keep: 'templateList' }),
    createTemplate: done(
      ({ templateType, content }: { templateType: string; content: Content }) =>
        templates.create(content, { type: templateType }),
      { enters: 'templateList' },
    ),
    updateTemplate: done(templates.update, { enters: 'templateList' }),
    // The answer is what is left.
    deleteTemplate: done((of: { id: string }) => templates.remove<Template[]>(of), { keep: 'templateList' }),
  }),
  {
    // A null id clears the choice; the id isn't checked against typeList.
    setTypeActiveID: (before: typeof state, { id }: { id: string | null }) => ({ ...before, typeActiveID: id }),
    setTemplateActiveID: (before: typeof state, { id }: { id: string | null }) => ({ ...before, templateActiveID: id }),
  },
);

declare module '@/core/store' {
  interface Models {
    'customer-templateList': ShapeOf<typeof templateList>;
  }
}

export default templateList;
