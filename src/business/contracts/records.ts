/** Contracts that are drawn up from a template: its fields, filled in, with all earlier versions. */
import type { DocumentSchema } from '@/admin/templates/types';
import type { FormValues } from '@/core/documents';
import { madeFrom, type RequestOptions, strictRequest } from '@/core/request';
import { withQuery } from '@/core/routing/addresses';

export interface ContractRecord {
  id: string;
  commitId?: string;
  alteredTime?: string;
  /** Another one after each change: a save that was made from an older state is refused. */
  revision?: string;
  content: ContractContent;
}

interface ContractContent {
  name?: string;
  schema?: DocumentSchema;
  formData: FormValues;
  /** The template from which it was drawn up, and the package that it belongs to. */
  templateId?: string;
  contractPackageId?: string;
}

const ALL = '/api/contract/contracts';
const at = (id: string) => `${ALL}/${encodeURIComponent(id)}`;
const ask = <T>(path: string, options?: RequestOptions) => strictRequest<T>(path, options);

export const getContractList = () => ask<ContractRecord[]>(ALL);
export const getContractById = (id: string) => ask<ContractRecord>(at(id));
export const getContractCommits = (id: string) => ask<ContractRecord[]>(`${at(id)}/commits`);
/** One version, alone in a list. */
export const getContractCommit = (id: string, commitId: string) =>
  ask<ContractRecord[]>(withQuery(`${at(id)}/commits`, { commitId }));
export const updateContract = (id: string, contractRequest: ContractRecord) =>
  ask<ContractRecord>(at(id), { method: 'PUT', body: contractRequest, ...madeFrom(contractRequest) });
export const deleteContract = (id: string) => ask<unknown>(at(id), { method: 'DELETE' });

export interface Origin {
  templateId: string;
  /** The newest version of the template, unless it says another. */
  commitId?: string;
  contractPackageId?: string;
}

export const createContract = (origin: Origin, contract: { id: null; content: ContractContent }, once?: object) =>
  ask<ContractRecord>(withQuery(`${ALL}/new`, { ...origin }), { method: 'POST', body: contract, once });

declare module '@/engine/handed' {
  interface Handed {
    contractAdjustExplain: 'contractUniqueId';
    marginFillDetail: 'activationId' | 'payer';
    marginOffsetDetail: 'activationId' | 'payer';
    activationBasicInfo: 'activationUniqueId';
    amortisationPlanQuery: 'activationUniqueId';
  }
}
