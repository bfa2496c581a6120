/** What every document may say of the firm itself. Its data are a parameter type, which administrators keep. */
import { paramTable } from '@backend/store/paramTable';
import dayjs from '@/core/dayjs';
import type { Documents } from './documents';
import seal from './seal.png?inline';
import { Picture } from './values';

/** A seal is 42 mm wide. */
const SEAL = 119;

export const documents: Documents = {
  '*': {
    today: ({ call }) => dayjs(call.now()).format('YYYY-MM-DD'),
    /** `{lessor.name}`, by the codes of the parameter's items. */
    lessor: ({ call }) => {
      const items = paramTable(call.internals.store, 'lessor')?.content.formData.items ?? [];
      return Object.fromEntries(
        (items as { name: string; shortName: string }[]).map((one) => [one.name, one.shortName]),
      );
    },
    seal: () => new Picture(Buffer.from(seal.slice(seal.indexOf(',') + 1), 'base64'), SEAL, SEAL),
  },
};
