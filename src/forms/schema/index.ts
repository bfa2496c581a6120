export * from './defaults';
export * from './order';
export * from './references';
export * from './texts';
export * from './trees';
export * from './types';
export * from './validator';
