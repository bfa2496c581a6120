export { query } from './contract_factor_main_info.factorProtocolCode-factorProtocolInfo';
