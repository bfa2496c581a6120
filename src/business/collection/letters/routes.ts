import { startPage } from '@/workflow/start/startPage';

export default [startPage('JoxWaive', ['催收函申请', 'Letters to customers'])];
