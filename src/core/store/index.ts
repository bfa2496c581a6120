export { connectStore, type DispatchProp, useStore } from './connect';
export * from './model';
export { dispatch, dispatchByName, forgetUserState, getState, isModel, store } from './store';
