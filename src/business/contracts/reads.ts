/** How far contracts are written and signed is looked up by POST. See `core/request/reading.ts`. */
export const reads = ['/api/archive/app/standing', '/api/contract/ElectronicSign/GetSignInfos'];
