/** The people of one department. Its effects reject when the server did not do what they ask. */
import { defineModel } from '@/core/store';
import { type Content, type Entry, personals } from '../service';

declare module '@/core/store' {
  interface Models {
    personalList: {
      state: {
        /** Who is being edited. */
        activeID?: string;
        list: readonly Entry[];
      };
      reducers: {
        setActiveID: { id?: string };
        setList: { list: readonly Entry[] };
        createPersonalInList: { personal: Entry };
        updatePersonalInList: { personal: Entry };
        deletePersonalInList: { id: string };
      };
      effects: {
        getPersonalList(of: { departmentID: string }): Promise<void>;
        createPersonal(made: { departmentID: string; content: Content }): Promise<void>;
        updatePersonal(changed: { id: string; content: Content }): Promise<void>;
        deletePersonal(of: { id: string }): Promise<void>;
      };
    };
  }
}

/** Whose people were asked for last: a late answer must not take their place. */
let asked = '';

export default defineModel('personalList', {
  state: { list: [] },
  reducers: {
    // The id is stored without a look at the list, so whoever reads it must expect that nobody
    // there has it.
    setActiveID: (state, { id }) => ({ ...state, activeID: id }),
    setList: (state, { list }) => ({ ...state, list }),
    // A new person stands at the top, in front of those that the server listed.
    createPersonalInList: (state, { personal }) => ({ ...state, list: [personal, ...state.list] }),
    // The person keeps the same place, and an id that isn't in the list changes nothing. An answer
    // that arrives after a change of department therefore does no harm.
    updatePersonalInList: (state, { personal }) => ({
      ...state,
      list: state.list.map((one) => (one.id === personal.id ? personal : one)),
    }),
    deletePersonalInList: (state, { id }) => ({ ...state, list: state.list.filter((one) => one.id !== id) }),
  },
  effects: {
    async getPersonalList({ departmentID }, { dispatch }) {
      // Noted before the wait. If A is asked for and then B, the answer for A finds "B" here and
      // is dropped, even when it comes last.
      asked = departmentID;
      // Emptied at once, so the people of the previous department don't stand under the new one
      // during the wait.
      dispatch({ type: 'personalList/setList', list: [] });
      const list = await personals.read({ organizationID: departmentID });
      if (asked === departmentID) dispatch({ type: 'personalList/setList', list });
    },
    async createPersonal({ departmentID, content }, { dispatch }) {
      const personal = await personals.create(content, { organizationID: departmentID });
      // The server has stored the person in either case; they enter the list only if it still
      // belongs to their department.
      if (asked === departmentID) dispatch({ type: 'personalList/createPersonalInList', personal });
    },
    async updatePersonal(changed, { dispatch }) {
      dispatch({ type: 'personalList/updatePersonalInList', personal: await personals.update(changed) });
    },
    async deletePersonal({ id }, { dispatch }) {
      // The row goes only after the server has deleted the person; a rejection leaves the list
      // alone.
      await personals.remove({ id });
      dispatch({ type: 'personalList/deletePersonalInList', id });
    },
  },
});
