export * from './files';
export { findReferencedSchema, layOver, referencesTo } from './references';
export * from './service';
export * from './types';
