/** The talks about an opportunity. */
export { query } from './updataInformation';
