export const NOBODY = ['请选择评审会委员', 'Please choose the committee'] as const;

/** The people whom a process names for its review. */
export const idsIn = (judges: unknown): string[] =>
  typeof judges === 'string' ? judges.split(',').filter(Boolean) : [];
