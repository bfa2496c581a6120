/** How users have arranged their home page, for as long as the page isn't loaded anew: by account and language. */
import { currentLanguage } from '@/core/language';
import { defineModel, dispatch, useStore } from '@/core/store';

interface HomeView {
  /** The name of the work list on show. */
  tasks?: string;
}

type Views = Readonly<Record<string, Readonly<Record<string, HomeView>>>>;

declare module '@/core/store' {
  interface Models {
    HomeIndex: { state: Views; reducers: { update: { newState: Views } }; effects: object };
  }
}

export default defineModel('HomeIndex', {
  state: {},
  reducers: { update: (state, { newState }) => ({ ...state, ...newState }) },
  effects: {},
  keepAtSignOut: true,
});

/** The view of the signed-in user, and what changes it. */
export function useHomeView(): [HomeView, (change: HomeView) => void] {
  const id = useStore(({ user }) => user.currentUser.id);
  const own = useStore((state) => state.HomeIndex[id]);
  const language = currentLanguage();
  const view = own?.[language] ?? {};
  return [
    view,
    (change) =>
      void dispatch({
        type: 'HomeIndex/update',
        newState: { [id]: { ...own, [language]: { ...view, ...change } } },
      }),
  ];
}
