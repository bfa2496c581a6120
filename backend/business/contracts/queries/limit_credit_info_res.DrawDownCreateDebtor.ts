export { callers, query } from './limit_credit_info_res.DrawDownCreateOP';
