/** The projects under way, as the home page tells them. */
import { few } from '@backend/home/few';
import { watchedBy } from '@backend/home/watched';
import type { Routes } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { projectsIn } from '@backend/workflow/projects';
import type { Few, ProjectRow } from '@/home/panels/table';

export const callers = 'staff';

export const routes: Routes = {
  'GET /api/archive/home/projects': (call): Few<ProjectRow> => {
    // Made once per request and then asked for the customer of each project.
    const isWatched = watchedBy(call);
    // Projects that are over or whose customer isn't watched are dropped before few gets the list,
    // so they neither take up a row nor count in the total.
    const { rows, total } = few(projectsIn(call).filter(({ custId, isOver }) => !isOver && isWatched(custId)));
    return {
      total,
      rows: rows.map(({ uniqueId, projectName, custId, custName, amount, stage }) => ({
        id: String(uniqueId),
        projectName: String(projectName),
        custName: String(custName),
        custEnglishName: englishNameOf(call.store, custId),
        amount: Number(amount),
        stage,
      })),
    };
  },
};
