/*
 * Turns each row of a small table into a stored meeting that takes up one process, with its names
 * and amounts looked up in the deals and customers.
 */
import { nameOf } from '@backend/story/customers';
import { find, limits, projects } from '@backend/story/deals';
import { day, userId, written } from '@backend/story/records';

/** Project, process and day of each meeting. */
const ROWS = [
  ['meeting1', 'project1', 'process1d', -430],
  ['meeting8', 'project8', 'process8', -1],
] as const;

/**
 * The customer comes from the limit first and the project second, the amount the other way round.
 */
export const examples = ROWS.map(([id, projectId, procId, on], at) => {
  const project = find(projects, projectId);
  const limit = project.limit ? find(limits, project.limit) : undefined;
  const willProject = {
    procId,
    projectName: project.name,
    custName: nameOf(limit?.customer ?? project.customer ?? ''),
    amount: project.amount ?? limit?.total,
  };
  // The number follows the row's position: the second row becomes HY0002.
  const formData = {
    meetingNo: `HY${String(at + 1).padStart(4, '0')}`,
    applicationNumber: userId('hejun'),
    meetingTime: `${day(on)} 14:00`,
    agenda: project.name,
    willProjects: [willProject],
  };
  // Recorded the day before it takes place, so day -431 for meeting1.
  return written(id, formData, { by: 'hejun', on: on - 1, schemaUniqueCode: 'meetingManagement' });
});
