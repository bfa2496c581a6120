/** Drawdowns take up credit limits, and tell the contract how far they have come. */
import type { FormValues } from '@/core/documents';
import { strictRequest, tellFailure } from '@/core/request';
import { withQuery } from '@/core/routing/addresses';

interface Drawdown {
  /** The drawdown, at least its `id`. */
  dataSource: FormValues;
  stage: string;
}

/** False after a refusal, which the user was told of. */
const send = (path: string, dataSource: FormValues): Promise<boolean> =>
  strictRequest(path, { method: 'POST', body: dataSource }).then(
    () => true,
    (failure) => Boolean(tellFailure(failure)),
  );

export const occupyLimit = ({ dataSource, stage }: Drawdown) =>
  send(withQuery('/api/credit/limit/drawdown', { stage }), dataSource);

export const occupyLimitCancel = ({ dataSource, stage }: Drawdown) =>
  send(withQuery('/api/credit/limit/drawdown/cancel', { stage }), dataSource);

export const updateFlowStage = ({ dataSource }: Pick<Drawdown, 'dataSource'>) =>
  send('/api/contract/updateStage', dataSource);
