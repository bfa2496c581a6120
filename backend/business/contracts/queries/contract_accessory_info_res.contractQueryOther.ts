export { query } from './contract_accessory_info_res.ContractCancelAcc';
