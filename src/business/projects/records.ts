/** Projects: what is financed for whom. Leasing and factoring keep theirs apart. */
import type { CustomerId } from '@/business/customers';
import type { BusinessDocument } from '@/core/documents';

const place = <C extends string>(collectionName: C) => ({ collectionName, serviceName: 'contract' }) as const;

export const PROJECT = place('project_basic_info');
export const RISK_CONDITION = place('project_risk_condition');

export interface Project {
  projectNo?: string;
  projectName?: string;
  custId?: CustomerId;
  custName?: string;
  /** The limits that it uses, and the application that granted them. */
  limitId?: readonly string[];
  applyId?: string;
  amount?: number;
  /** What its limits are for. */
  businessType?: readonly string[];
  /** "1" when others sign with the customer. */
  isCommonLessee?: string;
  CommonLessee?: readonly CustomerId[];
  guaranteeWay?: readonly string[];
  leaseType?: string;
  subject?: string;
  primaryMG?: string;
  chiefDept?: string;
  /** The committee that reviewed it, with which its next adjustment begins: ids of users, joined by ",". */
  judges?: string;
  /** When it was first approved. */
  approveDate?: string;
}

export type ProjectDocument = BusinessDocument<Project>;

/** What its limits have for it today; nothing where it goes by none. */
export interface LeftForProject {
  left?: number;
  isEnough?: boolean;
}

/** What has to be done before money is paid out. */
export interface RiskCondition {
  projectUniqueId?: string;
  condition?: string;
  dueOn?: string;
  responsible?: string;
}

declare module '@/engine/handed' {
  interface Handed {
    projectRiskCondition: 'isShow' | 'buttonFlag';
    approvalReport: 'applyId';
    ExhibitionAdjustExplain: 'ExhibitionAdjType';
    adjustment: 'responseNo';
  }
}

declare module '@/core/documents' {
  interface Records {
    project_basic_info: Project;
    projectFacting_basic_info: Project;
    project_risk_condition: RiskCondition;
  }
}
