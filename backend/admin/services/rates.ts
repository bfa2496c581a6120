/**
 * Rates that apply from a day on: a row is the rate of a level, or of a currency, until the next one begins. The tables
 * are alike, and whoever reads them gets the newest rows first, each with its distance to the one before.
 */
import { bodyOf, isDay, isRecord, result, unprocessable } from '@backend/server/calls';
import { type Call, ok, type Routes, type Store } from '@backend/server/contract';
import { changeSince, type RateChange } from '@/admin/params/rateChange';

interface Table {
  collection: string;
  /** The fields that say what it is the rate of, and the rate itself. */
  of: 'rateType' | 'currency';
  value: 'rateValue' | 'middleRate';
  /** Where the rows are asked for. */
  query: 'query' | 'condition';
  /** In which `adjustmentRatio` counts the whole. */
  whole: 1 | 100;
}

const interest = (collection: string): Table => ({
  collection,
  of: 'rateType',
  value: 'rateValue',
  query: 'query',
  whole: 100,
});

const TABLES: Record<string, Table> = {
  '/api/param/rate': interest('pm_lending_rate'),
  '/api/param/rate/lpr': interest('pm_lpr_rate'),
  '/api/param/rate/libor': interest('pm_libor_rate'),
  '/api/param/exchangerate': {
    collection: 'pm_exchange_rate',
    of: 'currency',
    value: 'middleRate',
    query: 'condition',
    whole: 1,
  },
};

export const routes: Routes = Object.assign(
  {},
  ...Object.entries(TABLES).map(([path, table]) => routesOf(path, table)),
);

export const callers = {
  ...Object.fromEntries(
    Object.keys(TABLES).flatMap((path) =>
      ['POST', 'PUT', 'DELETE'].map((method) => [`${method} ${path}`, ['param:edit']] as const),
    ),
  ),
  others: 'everybody' as const,
};

function routesOf(path: string, table: Table): Routes {
  return {
    /** With one day the rows that begin on it, with a period those that begin within. */
    [`POST ${path}/${table.query}`]: (call: Call) => {
      const { [table.of]: of, startDate, endDate, order } = bodyOf(call);
      const from = startDate ? String(startDate) : '';
      const until = endDate ? String(endDate) : endDate === undefined && from ? from : '9999';
      const found = ratesIn(call.store, table).filter(
        (rate) => (!of || rate[table.of] === of) && rate.startDate >= from && rate.startDate <= until,
      );
      return order === 'asc' ? found.reverse() : found;
    },
    /** The rate that is in force on a day, or nothing. */
    [`POST ${path}/startDateBefore`]: (call: Call) => {
      const { [table.of]: of, startDate } = bodyOf(call);
      return ratesIn(call.store, table).find((rate) => rate[table.of] === of && rate.startDate <= String(startDate));
    },
    [`POST ${path}`]: (call: Call) => save(call, table),
    [`PUT ${path}`]: (call: Call) => save(call, table),
    [`DELETE ${path}`]: (call: Call) =>
      call.internals.store.remove(table.collection, [String(bodyOf(call).id)]) ? ok() : result('FAILURE'),
  };
}

interface Rate extends Record<string, unknown>, RateChange {
  id: string;
  startDate: string;
}

/** The newest first. */
function ratesIn(store: Store, { collection, of, value, whole }: Table): Rate[] {
  const rates = store
    .all(collection)
    .map(({ id, content }) => ({ ...content.formData, id }) as Rate)
    .sort((one, other) => String(other.startDate).localeCompare(String(one.startDate)));
  return rates.map((rate, at) => {
    const before = rates.slice(at + 1).find((one) => one[of] === rate[of]);
    return { ...rate, ...changeSince(before?.[value], rate[value], whole) };
  });
}

/** Takes one rate or a list of them, all or none; those with an `id` change the rate that bears it. */
function save(call: Call, { collection, of, value }: Table): unknown {
  const { store } = call.internals;
  const rates = (Array.isArray(call.body) ? call.body : [call.body]).filter(isRecord);
  if (!rates.length) throw unprocessable('没有利率 / There are no rates');
  return store.together(() => {
    const saved = rates.map(({ id, amplitude: _, adjustmentRatio: __, ...sent }) => {
      const before = id ? store.find(collection, String(id)) : undefined;
      if (id && !before) throw unprocessable('该记录已被删除 / The rate was deleted meanwhile');
      const rate = { ...before?.content.formData, ...sent };
      const { [of]: what, [value]: figure, startDate } = rate;
      if (!what || typeof figure !== 'number' || !isDay(startDate)) {
        throw unprocessable('请填写完整 / Something is missing');
      }
      const isTaken = store
        .all(collection)
        .some(
          (one) =>
            one.id !== before?.id && one.content.formData[of] === what && one.content.formData.startDate === startDate,
        );
      if (isTaken) throw unprocessable(`${startDate} 已有数据 / There is a rate from ${startDate} on already`);
      return store.put(collection, { ...before, content: { formData: rate } }, call.user.id).id;
    });
    return ok({ id: saved[0] });
  });
}
