/** What other areas do with records that money is paid out on. */
export * from './accounts';
export * from './preview';
export * from './ScheduledForm';
