/** What other areas do with drawdowns and the firm's own financing. */

export * from './afterSave';
export * from './drawdownStages';
export * from './planChecks';
export * from './quotationFactor';
export * from './scheduleKinds';
