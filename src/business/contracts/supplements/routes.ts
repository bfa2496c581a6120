/*
 * Declares the start page of the supplementary agreement process.
 */
import { startPage } from '@/workflow/start/startPage';

export default [startPage('SupplementaryAgreement', ['补充协议', 'Supplementary agreement'])];
