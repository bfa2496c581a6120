export { query } from './contract_main_info_res.contractQuery';
