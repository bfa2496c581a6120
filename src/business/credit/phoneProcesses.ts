/**
 * Lists process names as plain strings for other modules to import.
 */
export const phoneProcesses = ['newCreditApproval', 'LimitAddition', 'LimitAnnualReview', 'LimitAmend'];
