/*
 * Builds the page that starts the process `liquDamaRelief`.
 */
import { startPage } from '@/workflow/start/startPage';

export default [startPage('liquDamaRelief', ['违约金减免', 'Relief of late charges'])];
