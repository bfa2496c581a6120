import { useEffect } from 'react';
import { dispatch, useStore } from '@/core/store';
import { PERIOD_PARAMS } from '../suites';

/** The parameter types by which reports are named; read when a screen first needs them. */
export function useSuiteParams() {
  const params = useStore((state) => state.params);
  useEffect(() => void dispatch({ type: 'params/getParamItems', paramCode: PERIOD_PARAMS }), []);
  return params;
}
