/*
 * Offers the organisations within a scope as a tree and hands the picked one to `onSelect`. The
 * scope is derived from the props and serves both as the key of the look-up and as what is asked
 * for, so another condition reads another tree. The buttons below give the empty choice or cancel,
 * and work even while the tree is loading or has failed.
 */
import { Button, Empty, Spin, Tree } from 'antd';
import type { ReactNode } from 'react';
import type { Organization } from '@/admin/access/types';
import { LookUpFailure, useLookUp } from '@/components/lookUp';
import { trStr } from '@/core/utilsI18n';
import { organizationsOf, type PickCondition, scopeOfCondition } from './people';

interface Props {
  condition?: PickCondition;
  /** Refuses a node by answering false. */
  isItemSelectReturn?: (node: object) => unknown;
  /** Gets an organisation without id and name for the empty choice. */
  onSelect: (picked: Organization) => void;
  onCancel: () => void;
}

/**
 * Just the two fields that callers read as "nothing chosen"; the cast covers the rest, which are
 * absent.
 */
const EMPTY = { id: '', organizationName: '' } as Organization;

interface Node {
  key: string;
  title: string;
  organization: Organization;
  children?: Node[];
}

/**
 * Keeps the whole organisation on the node, so that a click can hand it on without a search.
 */
const nodeOf = (organization: Organization): Node => ({
  key: organization.id,
  title: organization.organizationName,
  organization,
  children: organization.children?.map(nodeOf),
});

/** The tree of organisations to pick one from. */
export function OrganizationPickerTree(props: Props): ReactNode {
  const { isItemSelectReturn, onSelect, onCancel } = props;
  const scope = scopeOfCondition(props);
  // The tree is mounted once the roots are there, as `defaultExpandAll` takes effect at the first
  // mounting.
  const { value: roots, isLoading, ...lookUp } = useLookUp(scope, () => organizationsOf(scope));
  return (
    <>
      <div className="form-picker-tree">
        {isLoading && <Spin />}
        <LookUpFailure {...lookUp} />
        {roots?.length === 0 && <Empty image={Empty.PRESENTED_IMAGE_SIMPLE} />}
        {Boolean(roots?.length) && (
          <Tree<Node>
            blockNode
            defaultExpandAll
            treeData={roots?.map(nodeOf)}
            onSelect={(_, { selected, node }) => {
              // The tree also reports when a node is deselected, which must not pick it again. Any
              // answer but false, undefined included, lets the node pass.
              if (selected && isItemSelectReturn?.(node) !== false) onSelect(node.organization);
            }}
          />
        )}
      </div>
      <div className="form-picker-buttons">
        <Button onClick={() => onSelect(EMPTY)}>{trStr('空值', 'Empty')}</Button>
        <Button onClick={onCancel}>{trStr('取消', 'Cancel')}</Button>
      </div>
    </>
  );
}
