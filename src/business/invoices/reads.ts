/** Whether invoices can be made by themselves is asked by POST. See `core/request/reading.ts`. */
export const reads = ['/api/contract/getInterfaceSwitchS'];
