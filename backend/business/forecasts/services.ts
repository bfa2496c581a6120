/** Begins a forecast, and answers before it is computed. */
import { rowsIn, unprocessable } from '@backend/server/calls';
import { ok, type Routes } from '@backend/server/contract';
import { beginForecast, endInterrupted, finishForecast } from './forecasts';

export const callers = 'staff';

export const atStart = endInterrupted;

interface Asked {
  content?: { formData?: { inputInfo?: unknown } };
}

export const routes: Routes = {
  'POST /api/archive/createForecastRent': ({ body, user, internals: { store }, now }) => {
    // Of what the screen sends only the choice counts: the plan is the stored one of whoever asks.
    const names = rowsIn<Asked>(body)
      .flatMap(({ content }) => rowsIn(content?.formData?.inputInfo))
      .map(({ senario }) => String(senario));
    const chosen = [...new Set(names)];
    if (!chosen.length) throw unprocessable('请选择模拟类型 / Please choose the scenarios');
    if (!beginForecast(store, user.id))
      throw unprocessable('没有可测算的数据，或正在测算 / There is nothing to compute, or it is under way');
    setTimeout(() => finishForecast(store, user.id, chosen, now()));
    return ok();
  },
};
