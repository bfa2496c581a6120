export * from './files';
export * from './service';
export * from './types';
