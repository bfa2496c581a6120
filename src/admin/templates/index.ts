export * from './files';
export { findReferencedSchema, layOver } from './references';
export * from './service';
export * from './types';
