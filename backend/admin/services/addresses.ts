/** Finds the levels of an address in a parameter type that holds the areas as a tree. */
import { value } from '@backend/server/calls';
import type { Routes } from '@backend/server/contract';
import { paramTable } from '@backend/store/paramTable';

interface Area {
  id?: string;
  /** Its official code. */
  name: string;
  shortName: string;
  parentId?: string;
}

export const callers = 'everybody';

export const routes: Routes = {
  /** "320115" and "南京市江宁区天元东路618号" are both in "江苏省/南京市/江宁区". */
  'POST /api/financing/findAddress/:typeName': (call) => {
    const type = paramTable(call.store, call.params.typeName);
    const areas = (type?.content.formData.items ?? []) as Area[];
    const levelsOf = (area?: Area): string[] =>
      area ? [...levelsOf(areas.find(({ id }) => id && id === area.parentId)), area.shortName] : [];
    const address = value(call, 'name');
    const named = areas.find(({ name }) => name === address);
    if (named) return levelsOf(named).join('/');
    // Districts of several cities have the same name: whatever stands in the address decides.
    const found = areas
      .map(levelsOf)
      .map((levels) => ({ levels, count: levels.filter((level) => address.includes(level)).length }))
      .filter(({ levels, count }) => count && address.includes(levels.at(-1) ?? ''))
      .sort((one, other) => other.count - one.count);
    return found[0]?.levels.join('/') ?? '';
  },
};
