/** The fields of a form in panels that fold, one per group, in the order that the schema gives. */
import { RightOutlined } from '@ant-design/icons';
import { Collapse } from 'antd';
import { isEqual } from 'lodash-es';
import { Component, type ReactNode } from 'react';
import type { DocumentSchema } from '@/admin/templates/types';
import { trStr } from '@/core/utilsI18n';
import { setState } from '@/engine/component';
import { type FieldEntry, FieldGrid } from './fields/FieldGrid';
import type { FormScope } from './fields/scope';

interface GroupCollapsePanelsProps {
  /** Group name to the group's fields. */
  schemaPanels: Readonly<Record<string, readonly FieldEntry[]>>;
  groupNames: readonly string[];
  rootSchema: DocumentSchema;
  scope: FormScope;
  /** The form that draws the panels. */
  formComponent: Component;
}

/** A page may add buttons to the header of each panel. */
type PanelExtraWrapper = (
  groupName: string,
  items: ReactNode[],
  panels: GroupCollapsePanels,
) => ReactNode[] | undefined;

interface GroupCollapsePanelsState {
  panelExtra: Readonly<Record<string, ReactNode[]>>;
  /** The groups whose panels the user has closed. */
  folded: readonly string[];
}

export class GroupCollapsePanels extends Component<GroupCollapsePanelsProps, GroupCollapsePanelsState> {
  override state: GroupCollapsePanelsState = { panelExtra: {}, folded: [] };

  private readonly setters = new Map<string, (items: ReactNode[]) => void>();

  override componentDidUpdate({ schemaPanels }: GroupCollapsePanelsProps): void {
    if (!isEqual(Object.keys(schemaPanels), Object.keys(this.props.schemaPanels))) void this.unfold();
  }

  /** Opens all panels. */
  unfold(): Promise<void> {
    return setState<GroupCollapsePanelsState>(this, { folded: [] });
  }

  override render(): ReactNode {
    const { schemaPanels, groupNames, scope } = this.props;
    const names = groupNames.filter((name) => {
      if (schemaPanels[name]) return true;
      console.warn(`ui:groupOrder配置的组名不存在: ${name}`);
      return false;
    });
    return (
      <Collapse
        className="form-panels"
        size="small"
        // The buttons in a header are not for folding.
        collapsible="header"
        activeKey={names.filter((name) => !this.state.folded.includes(name))}
        onChange={(open) => this.setState({ folded: names.filter((name) => !open.includes(name)) })}
        items={names.map((name) => ({
          key: name,
          // The kit's own arrow would be a second stop for the keyboard.
          showArrow: false,
          label: (
            <>
              {trStr(name)}
              <RightOutlined className="form-panel-arrow" rotate={this.state.folded.includes(name) ? 0 : 90} />
            </>
          ),
          className: `form-panel ${this.ellipsisClass(name)}`,
          extra: this.extraOf(name),
          children: (
            <FieldGrid entries={schemaPanels[name] ?? []} scope={scope} setPanelExtra={this.setPanelExtra(name)} />
          ),
        }))}
      />
    );
  }

  /** One function per group, so that the group's fields are not drawn again for a new one. */
  private setPanelExtra(name: string): (items: ReactNode[]) => void {
    const setter =
      this.setters.get(name) ??
      ((items: ReactNode[]) => this.setState(({ panelExtra }) => ({ panelExtra: { ...panelExtra, [name]: items } })));
    this.setters.set(name, setter);
    return setter;
  }

  private extraOf(name: string): ReactNode {
    const items = [...(this.state.panelExtra[name] ?? [])];
    const wrap = this.props.scope.refData._panelExtraWrapper;
    const shown = typeof wrap === 'function' ? (wrap as PanelExtraWrapper)(name, items, this) : items;
    return <span className="form-panel-extra">{shown}</span>;
  }

  private ellipsisClass(name: string): string {
    const { isEllipsis } = this.props.rootSchema.collapseConfig?.[name] ?? {};
    const items = this.state.panelExtra[name] ?? [];
    if (!isEllipsis || !items.length) return '';
    return `ellipsis-panel${Math.min(items.length, 4)}`;
  }
}
