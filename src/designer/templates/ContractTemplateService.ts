/** The templates that contracts are made from, with their versions. */
import { strictRequest } from '@/core/request';

export interface ContractTemplate {
  id: string;
  /** What a contract begins with. */
  content: { name?: string; [key: string]: unknown };
}

export interface TemplateCommit extends ContractTemplate {
  commitId: string;
}

const ALL = '/api/contract/templates';
const at = (id: string) => `${ALL}/${encodeURIComponent(id)}`;

export const getTemplates = () => strictRequest<ContractTemplate[]>(ALL);
export const getTemplate = (id: string) => strictRequest<ContractTemplate>(at(id));
export const getTemplateCommits = (id: string) => strictRequest<TemplateCommit[]>(`${at(id)}/commits`);
/** The service takes the version without a name before it. */
export const getTemplateWithCommitId = (id: string, commitId: string) =>
  strictRequest<TemplateCommit[]>(`${at(id)}/commits?=${encodeURIComponent(commitId)}`);
export const updateTemplate = (id: string, templateRequest: Pick<ContractTemplate, 'content'>) =>
  strictRequest<ContractTemplate>(at(id), { method: 'PUT', body: templateRequest });
export const deleteTemplate = (id: string) => strictRequest<unknown>(at(id), { method: 'DELETE' });
export const createTemplate = (body: unknown) =>
  strictRequest<ContractTemplate>(`${ALL}/new`, { method: 'POST', body });
