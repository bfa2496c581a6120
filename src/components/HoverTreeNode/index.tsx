/*
 * Draws the content it is given and, while the pointer is over it, a row of buttons. Mouse enter
 * and leave set the one piece of state, which decides whether that row is mounted at all. A press
 * hands the node's id to the matching handler from the props; the tree's data is left to the
 * caller.
 */
import { DeleteOutlined, PlusOutlined, ProfileOutlined } from '@ant-design/icons';
import { Component, type ReactNode } from 'react';
import { trStr } from '@/core/utilsI18n';
import styles from './hoverTreeNode.module.css';

interface Props {
  id: string;
  /** The title. */
  info: ReactNode;
  deleteHandler?: (id: string) => void;
  createHandler?: (id: string) => void;
  detailsHandler?: (id: string) => void;
  changeHandler?: (id: string, value: unknown) => void;
}

/** The title of a tree node, with a tool bar while the pointer is over it. */
export default class HoverTreeNode extends Component<Props, { hover: boolean }> {
  override state = { hover: false };

  change(value: unknown): void {
    this.props.changeHandler?.(this.props.id, value);
  }

  override render() {
    const { id, info, deleteHandler, createHandler, detailsHandler } = this.props;
    // A button whose handler is absent is still drawn, and pressing it does nothing. The titles
    // double as React keys, so no two may be alike.
    const buttons = [
      { name: styles.deleteButton, title: trStr('删除', 'Delete'), icon: <DeleteOutlined />, press: deleteHandler },
      { name: styles.createButton, title: trStr('新增', 'Add'), icon: <PlusOutlined />, press: createHandler },
      { name: styles.detailsButton, title: trStr('详情', 'Details'), icon: <ProfileOutlined />, press: detailsHandler },
    ];
    return (
      <div
        role="toolbar"
        className={styles.treeNode}
        onMouseEnter={() => this.setState({ hover: true })}
        onMouseLeave={() => this.setState({ hover: false })}
      >
        {info}
        {this.state.hover && (
          <div className={styles.toolBar}>
            {buttons.map(({ name, title, icon, press }) => (
              <button
                key={title}
                type="button"
                className={name}
                title={title}
                onClick={(event) => {
                  // Without this the click would also bubble to the elements around the node,
                  // which may act on it themselves.
                  event.stopPropagation();
                  press?.(id);
                }}
              >
                {icon}
              </button>
            ))}
          </div>
        )}
      </div>
    );
  }
}
