/** Where what belongs to the lessees of manufacturers stands. Processes name it while modules load, so it imports nothing. */
export const LESSEES = {
  projects: 'manufacturer:project_basic_info',
  quotations: 'manufacturer:project_quotation_info',
  leases: 'manufacturer:assets_lease_info',
  loans: 'manufacturer:contract_loan_info',
} as const;
