/** What lists add to their rows. */
import { strict, where } from '@/core/documents';
import type { ListRow } from '@/lists/contract';
import { taskGuide } from '@/workflow/guide';
import { PROJECT } from './records';

/** Of documents that belong to projects: what these are called. */
export async function withProjectNames(rows: ListRow[]): Promise<ListRow[]> {
  const projectOf = ({ content }: ListRow) => content?.formData.projectUniqueId;
  const searchFactors = where({ uniqueId: rows.map(projectOf) }, 'in');
  const projects = rows.length ? await strict.getDocumentsByCondition({ payLoad: { ...PROJECT, searchFactors } }) : [];
  const names = new Map<unknown, unknown>(
    projects.map(({ uniqueId, content }) => [uniqueId, content.formData.projectName]),
  );
  return rows.map((row) => ({ ...row, projectName: names.get(projectOf(row)) }));
}

/** Of projects: how they stand. */
export async function withStanding(rows: ListRow[]): Promise<ListRow[]> {
  const ids = rows.map(({ uniqueId }) => uniqueId);
  const running = rows.length
    ? await taskGuide.searchProcInstContextByCondition({
        searchFactors: [
          { conditionKey: 'content.formData.projectUniqueId', conditionValue: ids, operation: 'in' },
          { conditionKey: 'content.flowState', conditionValue: 'R' },
        ],
      })
    : [];
  const inProcess = new Set(running.map(({ content }) => content.formData.projectUniqueId));
  return rows.map((row) => ({
    ...row,
    // Later processes, such as payouts, name approved projects, too.
    standing: row.status === 'RELEASE' ? 'released' : inProcess.has(row.uniqueId) ? 'deciding' : 'open',
  }));
}
