/** The types of contracts, and the sets of templates that belong to one kind of deal. */

export interface ContractType {
  id: string;
  code: string;
  name: string;
  description?: string;
}

/** A template in a package; no other one has its `templateId`. */
export interface TemplateConfig {
  templateId: string;
  templateName: string;
  displayOrder: number;
  /** A deal can't do without it. */
  notNull: boolean;
}

export interface TemplatePackage {
  id: string;
  templatePackageId: string;
  name: string;
  templateConfigs?: readonly TemplateConfig[];
  revision?: string;
}

/** Its templates in the order in which their contracts stand. */
export const inOrder = ({ templateConfigs = [] }: TemplatePackage) =>
  templateConfigs.toSorted((one, other) => one.displayOrder - other.displayOrder);

/** What was drawn up from a template package, for one deal. */
export interface ContractPackage {
  id: string;
  contractPackageId: string;
  templatePackageId: string;
  name: string;
  createdTime?: string;
  contracts: readonly { id: string; name?: string; templateId?: string; isFilledIn: boolean }[];
}
