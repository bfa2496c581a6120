import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-start', [
  ['menu-start-waiver', ['逾期费减免', 'Waiver of late charges'], '', '/taskguide/start/LPCWaive', ['Collector']],
  ['menu-start-relief', ['违约金减免', 'Relief of late charges'], '', '/taskguide/start/liquDamaRelief', ['Collector']],
]);
