/** Process instances, their types and diagrams, as the service below "/api/processInstances" keeps them. */
import { strictRequest } from '@/core/request';
import { defineModel } from '@/core/store';

const BASE = '/api/processInstances';
/**
 * Puts the base before each path: ask('/new', 'POST', record) posts to
 * '/api/processInstances/new'. `T` is the caller's claim about the answer; nothing here checks it.
 */
const ask = <T = unknown>(path: string, method: 'GET' | 'POST' | 'PUT' | 'DELETE' = 'GET', body?: object) =>
  strictRequest<T>(BASE + path, { method, body });
/**
 * Makes an id a single path segment: 'a/b' becomes '/a%2Fb', so a slash in it can't address
 * something else.
 */
const at = (id: string) => `/${encodeURIComponent(id)}`;

/**
 * The bare calls, which return the answer and leave the store alone. The effects below use some of
 * them and put what they read into the state.
 */
export const processInstances = {
  getProcessInstances: () => ask<object[]>(''),
  getProcessInstance: (id: string) => ask<object>(at(id)),
  updateProcessInstance: (id: string, record: object) => ask(at(id), 'PUT', record),
  deleteProcessInstance: (id: string) => ask(at(id), 'DELETE'),
  getXML: (type: string) => ask(`/image?processType=${encodeURIComponent(type)}`),
  createProcessInstance: (record: object) => ask<{ processInstanceId: string }>('/new', 'POST', record),
  getProcessTypes: () => ask<object[]>('/processType'),
  getProcessInstanceByUserGroup: (group: string) =>
    ask<object[]>(`/getProcessInstanceList?userGroup=${encodeURIComponent(group)}`),
};

interface State {
  /** The process types. */
  list: object[];
  /**
   * This and the fields below are missing until their reducer has first run.
   */
  instance?: object;
  xml?: unknown;
  image?: unknown;
}

declare module '@/core/store' {
  interface Models {
    processInstance: {
      state: State;
      reducers: {
        /**
         * Only replaces the instance in the store; `updateProcessInstanceById` is the effect that
         * sends a change to the server.
         */
        updateProcessInstance: object;
        updateProcessTypes: object[];
        updateProcessXML: unknown;
        updateProcessImage: unknown;
      };
      effects: {
        getProcessInstance(id: string): Promise<void>;
        getProcessTypes(): Promise<void>;
        getProcessXML(type: string): Promise<void>;
        createProcessInstance(record: object & { callback?: (id: string) => unknown }): Promise<void>;
        updateProcessInstanceById(change: { id: string; params: object }): Promise<void>;
        clearProcessXML(): Promise<void>;
      };
    };
  }
}

export default defineModel('processInstance', {
  state: { list: [] },
  reducers: {
    // Each reducer replaces one field and copies the rest, so loading a diagram leaves the
    // instance and the types as they were.
    updateProcessInstance: (state, instance) => ({ ...state, instance }),
    updateProcessTypes: (state, list) => ({ ...state, list }),
    updateProcessXML: (state, xml) => ({ ...state, xml }),
    updateProcessImage: (state, image) => ({ ...state, image }),
  },
  effects: {
    async getProcessInstance(id, { dispatch }) {
      // The request comes before the dispatch, so a rejected one leaves the former instance in
      // place and rejects the effect.
      const payload = await processInstances.getProcessInstance(id);
      await dispatch({ type: 'processInstance/updateProcessInstance', payload });
    },
    async getProcessTypes(_, { dispatch }) {
      await dispatch({ type: 'processInstance/updateProcessTypes', payload: await processInstances.getProcessTypes() });
    },
    async getProcessXML(type, { dispatch }) {
      await dispatch({ type: 'processInstance/updateProcessXML', payload: await processInstances.getXML(type) });
    },
    // `callback` is taken out first, so that only the record is sent. It gets the new id after
    // creation has succeeded, and the effect waits for it, so its failure rejects the effect too.
    // The state doesn't change.
    async createProcessInstance({ callback, ...record }) {
      const { processInstanceId } = await processInstances.createProcessInstance(record);
      await callback?.(processInstanceId);
    },
    /** Keeps the instance as the server has it then, which may differ from what was sent. */
    async updateProcessInstanceById({ id, params }, { dispatch }) {
      // Must finish before the instance is read again, or the store could keep the record from
      // before the change.
      await processInstances.updateProcessInstance(id, params);
      await dispatch({ type: 'processInstance/getProcessInstance', payload: id });
    },
    async clearProcessXML(_, { dispatch }) {
      // Uses the reducer that loading uses, so `xml` reads as undefined again, as before the first
      // diagram.
      await dispatch({ type: 'processInstance/updateProcessXML', payload: undefined });
    },
  },
});
