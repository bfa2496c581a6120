import { paths } from '@/core/paths';

/** Templates are found by POST. See `core/request/reading.ts`. */
export const reads = ['/api/:service/schemas/example', paths.searchTemplates];
