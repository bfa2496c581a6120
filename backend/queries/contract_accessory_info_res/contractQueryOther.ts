export { query } from './ContractCancelAcc';
