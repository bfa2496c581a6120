/**
 * Process keys as plain strings; starting.ts starts spriceSchema under its doubled form.
 */
export const phoneProcesses = ['specialPriceApply', 'specialPriceApprove', 'spriceSchema'];
