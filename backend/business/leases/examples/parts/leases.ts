import { companyOf } from '@backend/story/customers';
import { find, limits, projects } from '@backend/story/deals';
import { released, written } from '@backend/story/records';

/** A document that belongs to a project: released with it, and a draft as long as the project isn't approved. */
export function asItsProject(
  schemaUniqueCode: string,
  { id, project: projectUniqueId }: { id: string; project: string },
  fields: Record<string, unknown>,
) {
  const project = find(projects, projectUniqueId);
  const customer = project.limit ? find(limits, project.limit).customer : project.customer;
  const { manager: by } = companyOf(customer ?? '');
  const formData = { projectUniqueId, projectCommitId: `${projectUniqueId}_1`, ...fields, _isValidate: true };
  const on = -(project.approved ?? 30) - 9;
  return (project.approved ? released : written)(id, formData, { by, on, schemaUniqueCode });
}

export const ofLease = ({ lease }: { lease: string }) => ({ leaseId: lease, leaseCommitId: `${lease}_1` });
