export { createUtilFunctions, type HelperComponent, offerHelpers } from './helpers';
export { EvaluationError, findPropValue } from './members';
export {
  evaluate,
  evaluateRule,
  findPropToFunc,
  findPropToValue,
  getValue,
  orElse,
  replaceTexts,
  schemaExpression,
} from './resolve';
