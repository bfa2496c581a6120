/** The templates that contracts are made from, with their versions. */
import { type RequestOptions, strictRequest } from '@/core/request';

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
const ask = <T>(path: string, options?: RequestOptions) => strictRequest<T>(path, options);

export const getTemplates = () => ask<ContractTemplate[]>(ALL);
export const getTemplate = (id: string) => ask<ContractTemplate>(at(id));
export const getTemplateCommits = (id: string) => ask<TemplateCommit[]>(`${at(id)}/commits`);
/** The service takes the version without a name before it. */
export const getTemplateWithCommitId = (id: string, commitId: string) =>
  ask<TemplateCommit[]>(`${at(id)}/commits?=${encodeURIComponent(commitId)}`);
export const updateTemplate = (id: string, templateRequest: Pick<ContractTemplate, 'content'>) =>
  ask<ContractTemplate>(at(id), { method: 'PUT', body: templateRequest });
export const deleteTemplate = (id: string) => ask<unknown>(at(id), { method: 'DELETE' });
export const createTemplate = (body: unknown) => ask<ContractTemplate>(`${ALL}/new`, { method: 'POST', body });
