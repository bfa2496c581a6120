import { startPage } from '@/workflow/start/startPage';

export default [startPage('contractFinish', ['合同结清', 'End of a contract'])];
