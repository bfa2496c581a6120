/** What other areas do with prices, terms and rent schedules. */

export * from './overdue';
export * from './planRows';
export * from './rent';
export * from './schedules';
export * from './terms';
