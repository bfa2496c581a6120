import type { UnitChecks } from '@/workflow/checks';

export const NOBODY = ['请选择评审会委员', 'Please choose the committee'] as const;

/** The people whom a process names for its review. */
export const idsIn = (judges: unknown): string[] =>
  typeof judges === 'string' ? judges.split(',').filter(Boolean) : [];

/** Without a committee nobody could give an opinion. */
export const committeeChecks: UnitChecks = {
  async beforeOperation({ operation, context }) {
    if (operation.applicationDefinitionId !== 'submit') return undefined;
    return idsIn((await context()).judges).length ? undefined : { refuse: NOBODY };
  },
};
