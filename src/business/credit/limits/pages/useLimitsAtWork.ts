import { useSeveral } from '@/workflow/unit/useSeveral';
import type { LimitDocument } from '../../records';

const isValid = ({ content }: LimitDocument): boolean => Boolean(content.formData._isValidate);

/** The limits, or amendments, on which a step works. `isRight` says of each whether the step is done with it. */
export const useLimitsAtWork = <L extends LimitDocument>(
  key: string | undefined,
  read: () => Promise<readonly L[]>,
  isRight: (limit: L) => boolean = isValid,
) => useSeveral(key, { read, isRight, nameOf: (_, at) => [`额度${at + 1}`, `Limit ${at + 1}`] });
