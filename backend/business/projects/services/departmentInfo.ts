/** All projects by the department in charge and the place of their customer, for the charts of the home page. */
import type { Routes } from '@backend/server/contract';
import { COMPANIES } from '@backend/server/customerRights';

export const callers = 'staff';

export const routes: Routes = {
  'GET /api/archive/home/departmentInfo': ({ store }) => {
    const projects = ['project_basic_info', 'projectFacting_basic_info'].flatMap((name) => store.all(name));
    const content = projects.map(({ content: { formData } }) => {
      const custId = String(formData.custId ?? '');
      const customer = store.find(COMPANIES, custId)?.content.formData;
      return { chiefDept: formData.chiefDept || customer?.ChiefDept, location: customer?.location };
    });
    return { content, totalElements: content.length };
  },
};
