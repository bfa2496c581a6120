export { EvaluationError, offer } from './boundary';
export { createUtilFunctions, type HelperComponent, isHelper, offerHelpers } from './helpers';
export { callsIn, mentionsIn } from './language';
export { findData, findPropValue } from './paths';
export {
  computeSettings,
  evaluate,
  evaluateRule,
  findPropToFunc,
  findPropToValue,
  getAction,
  getFunction,
  getValue,
  orElse,
  replaceTexts,
  schemaExpression,
} from './resolve';
export { scopeOf } from './scope';
