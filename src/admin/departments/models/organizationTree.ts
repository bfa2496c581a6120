/** A free tree of departments. Its effects reject when the server did not do what they ask. */
import { defineModel } from '@/core/store';
import * as service from '../service';
import { findNode, insertAfter, withNode } from '../treeUtils';

type Content = service.Content;

declare module '@/core/store' {
  interface Models {
    organizationTree: {
      state: {
        tree?: service.Department;
        /** Whose details are shown. */
        activeID?: string;
      };
      /**
       * setTree gets the tree as the action's payload, whereas setActiveID reads the id from the
       * action itself.
       */
      reducers: { setTree: service.Department; setActiveID: { id?: string } };
      effects: {
        initializeTree(): Promise<void>;
        createOrganization(made: { parentID: string; content: Content }): Promise<void>;
        updateOrganization(changed: { id: string; content: Content }): Promise<void>;
        deleteOrganization(of: { id: string }): Promise<void>;
      };
    };
  }
}

export default defineModel('organizationTree', {
  state: {},
  reducers: {
    setTree: (state, tree) => ({ ...state, tree }),
    setActiveID: (state, { id }) => ({ ...state, activeID: id }),
  },
  effects: {
    async initializeTree(_, { dispatch }) {
      dispatch({ type: 'organizationTree/setTree', payload: await service.readTree() });
    },
    async createOrganization({ parentID, content }, { dispatch, own }) {
      // The empty children come last in the spread, so the new node has a list to walk whatever
      // the server answers; findNode and withNode need one on every node.
      const made = { ...(await service.departments.create(content, { parentID })), children: [] };
      // The state is read after the wait, so the new tree builds on what the store holds by then.
      const { tree } = own();
      if (!tree) return;
      const add = (node: service.Department) => ({
        ...node,
        children: insertAfter(node.children, node.children.at(-1)?.id, made),
      });
      // withNode changes only what stands below the node it is given. For a parent "root" it would
      // find nothing and lose the new department, so the root is changed directly.
      dispatch({
        type: 'organizationTree/setTree',
        payload: tree.id === parentID ? add(tree) : withNode(tree, parentID, add),
      });
    },
    async updateOrganization(changed, { dispatch, own }) {
      const { content } = await service.departments.update(changed);
      const { tree } = own();
      if (!tree) return;
      // Only the content comes from the answer; the children stay those of the tree in the store.
      const payload = withNode(tree, changed.id, (node) => ({ ...node, content }));
      dispatch({ type: 'organizationTree/setTree', payload });
    },
    async deleteOrganization({ id }, { dispatch, own }) {
      // The server deletes first: if it refuses, the effect ends here and the tree stays as it
      // was.
      await service.departments.remove({ id });
      const { tree, activeID } = own();
      if (!tree) return;
      const payload = withNode(tree, id, () => undefined);
      dispatch({ type: 'organizationTree/setTree', payload });
      // What is shown may have stood below it.
      if (!findNode(payload, activeID)) dispatch({ type: 'organizationTree/setActiveID', id: undefined });
    },
  },
});
