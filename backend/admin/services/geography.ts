/** Provinces and their cities, as the address fields offer them. */
import type { Routes } from '@backend/server/contract';
import places from 'china-area-data/data.json';

const COUNTRY = '86';

const below = (code = '') =>
  Object.entries((places as Record<string, Record<string, string>>)[code] ?? {}).map(([id, name]) => ({ id, name }));

export const callers = 'everybody';

export const routes: Routes = {
  'GET /api/geographic/province': () => below(COUNTRY),
  'GET /api/geographic/city/:province': ({ params: { province } }) => {
    const name = below(COUNTRY).find(({ id }) => id === province)?.name;
    // A municipality's districts stand below an entry that only says so.
    return below(province).map((city) => (city.name === '市辖区' && name ? { ...city, name } : city));
  },
};
