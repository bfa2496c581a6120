/**
 * Exports two process names as plain strings in one array.
 */
export const phoneProcesses = ['contractAccessoryProcess', 'drawdown'];
