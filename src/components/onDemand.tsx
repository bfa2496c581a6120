import { Spin } from 'antd';
import { later } from './later';
import { LookUpFailure } from './lookUp';

/**
 * A heavy control of a field: an export of a module that is loaded when the control is first drawn. While that fails,
 * the control says so in its own place, with a retry, and the form around it goes on.
 */
export const onDemand = <M, K extends keyof M>(load: () => Promise<M>, name: K): M[K] =>
  later(
    async () => ({ default: (await load())[name] }),
    () => <Spin className="form-part-waiting" />,
    (tryAgain) => <LookUpFailure hasFailed retry={tryAgain} />,
  );
