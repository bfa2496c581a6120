export { query } from './contractQuery';
