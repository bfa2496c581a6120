export { query } from './factorProtocolCode-factorProtocolInfo';
