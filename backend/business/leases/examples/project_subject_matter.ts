/** What is said of the leased things as a whole; each step that shows them begins with it. */
import { leases } from '@backend/story/leases';
import { groupBy } from 'lodash-es';
import { asItsProject } from './parts/leases';

export const examples = Object.entries(groupBy(leases, ({ project }) => project)).map(([project, own]) =>
  asItsProject(
    'subjectMatterManagement',
    { id: project.replace('project', 'subjectmatter'), project },
    { remark: `租赁物为${own.map(({ name }) => name).join('、')}，由承租人选定并验收。` },
  ),
);
