/** The talks about an opportunity. */
export { query } from './site_visits_record.updataInformation';
