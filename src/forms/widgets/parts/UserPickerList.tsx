/*
 * Lets somebody pick one or several users from a table narrowed by name and organisation. Mounting
 * starts the load, which joins the users that the condition offers with those already chosen; the
 * filters then work on that list in memory and ask for nothing again. The choice is kept as ids
 * alone, changed by the selection column or by a click on a row, and turned back into users for
 * the line of names and for the caller. The caller hears of it when a button is pressed, not at
 * each change.
 */
import { Button, Input } from 'antd';
import { Component, type ReactNode } from 'react';
import type { User } from '@/admin/access/types';
import { LookUpFailure } from '@/components/lookUp';
import { InnerTable } from '@/components/table/InnerTable';
import { nameSeparator, trStr } from '@/core/utilsI18n';
import { chosenUser, type PickCondition, scopeOfCondition, usersOf } from './people';

/**
 * Carries id and name alone; the cast lets it pass as a User, so whoever reads another member of
 * it gets undefined.
 */
const EMPTY_USER = { id: '', name: '' } as User;

interface Props {
  /** One user is picked; otherwise several. */
  single: boolean;
  /**
   * Read when a load runs; a new condition on a mounted picker does not start one by itself.
   */
  condition?: PickCondition;
  /** The ids that are chosen at the start. */
  value?: unknown;
  readonlyPage?: boolean;
  /** Gets one user, or the list of the chosen ones; for the empty choice a user without id and name. */
  onSelect: (picked: User | User[], list: UserPickerList) => void;
  onCancel: () => void;
}

interface State {
  status: 'loading' | 'read' | 'failed';
  users: User[];
  nameFilter: string;
  organizationFilter: string;
  /** In the order in which they were chosen; those that a filter hides stay. */
  chosen: readonly string[];
  pageSize: number;
  page: number;
}

/**
 * A missing text counts as empty, and an empty part is found in every text, so a filter left blank
 * lets all users through.
 */
const contains = (text: string | undefined, part: string) => (text ?? '').toLowerCase().includes(part.toLowerCase());

/** Users to pick from, by name and by organisation. */
export class UserPickerList extends Component<Props, State> {
  /**
   * The value is read once, here; later changes of the prop are not followed. Ids become strings
   * because they are compared strictly with the ids of the users.
   */
  override state: State = {
    status: 'loading',
    users: [],
    nameFilter: '',
    organizationFilter: '',
    chosen: Array.isArray(this.props.value) ? this.props.value.map(String) : [],
    pageSize: 10,
    page: 1,
  };

  override componentDidMount(): void {
    void this.load();
  }

  /**
   * Also serves as the retry after a failure. If either the offered users or one of the chosen
   * ones can't be read, the whole load counts as failed and the former users stay in the state.
   */
  private readonly load = async (): Promise<void> => {
    const { condition } = this.props;
    this.setState({ status: 'loading' });
    try {
      const offered = await usersOf(scopeOfCondition(this.props), condition?.roleCodes);
      // Keeps a chosen user who is offered anyway from being looked up and listed twice. With a
      // and x chosen and a and b offered, only x is looked up, and the list becomes x, a, b.
      const ids = new Set(offered.map(({ id }) => id));
      // Those who were chosen under another condition stay until somebody takes them out.
      const others = await Promise.all(this.state.chosen.filter((id) => !ids.has(id)).map(chosenUser));
      this.setState({ users: [...others, ...offered], status: 'read' });
    } catch {
      this.setState({ status: 'failed' });
    }
  };

  private shownUsers(): User[] {
    const { users, nameFilter, organizationFilter } = this.state;
    // Only the first organisation counts, the same one that the column shows. A user without any
    // drops out as soon as something is typed into that filter.
    return users.filter(
      ({ name, organizations }) =>
        contains(name, nameFilter) && contains(organizations?.[0]?.organizationName, organizationFilter),
    );
  }

  /** Only the rows on show can have changed. */
  private readonly choose = (keys: readonly unknown[]): void => {
    const { chosen } = this.state;
    // Holds the filtered rows of all pages, so the keys must name the chosen rows on other pages
    // too, or those lose their place in the choice.
    const shown = this.shownUsers().map(({ id }) => id);
    // With x and a chosen, a and b shown and only b ticked, x stays because it is hidden, a goes,
    // and b is added behind: x, b. For a single choice nothing is kept, so a hidden earlier pick
    // goes as well.
    const kept = this.props.single ? [] : chosen.filter((id) => !shown.includes(id) || keys.includes(id));
    this.setState({ chosen: [...kept, ...shown.filter((id) => keys.includes(id) && !kept.includes(id))] });
  };

  private chosenUsers(): User[] {
    const { users, chosen } = this.state;
    // Walking the chosen ids keeps the order of choosing. An id whose user is not loaded gives an
    // empty list, which flatMap drops, so no hole is left.
    return chosen.flatMap((id) => users.find((user) => user.id === id) ?? []);
  }

  /**
   * Typing returns to page 1, as the shorter list may no longer reach the page that was open.
   */
  private filter(name: 'nameFilter' | 'organizationFilter', label: string): ReactNode {
    return (
      <Input
        allowClear
        prefix={`${label}：`}
        aria-label={label}
        value={this.state[name]}
        onChange={({ target }) => this.setState({ ...this.state, [name]: target.value, page: 1 })}
      />
    );
  }

  override render(): ReactNode {
    const { single, readonlyPage, onSelect, onCancel } = this.props;
    const { status, chosen, page, pageSize } = this.state;
    return (
      <>
        <div className="form-filters">
          {this.filter('nameFilter', trStr('按用户名查询', 'User name'))}
          {this.filter('organizationFilter', trStr('按部门名查询', 'Department'))}
        </div>
        {chosen.length > 0 && (
          <p>
            {trStr('已选择', 'Selected')} {chosen.length} {trStr('名人员', 'members')}：
            {this.chosenUsers()
              .map(({ name }) => name)
              .join(nameSeparator())}
          </p>
        )}
        <LookUpFailure hasFailed={status === 'failed'} retry={this.load} />
        <InnerTable<User>
          rowKey="id"
          loading={status === 'loading'}
          dataSource={this.shownUsers()}
          columns={[
            { key: 'name', title: trStr('用户名', 'User name'), dataIndex: 'name' },
            {
              key: 'organization',
              title: trStr('部门', 'Department'),
              render: (_, { organizations }) => organizations?.[0]?.organizationName,
            },
          ]}
          rowSelection={
            readonlyPage
              ? undefined
              : { type: single ? 'radio' : 'checkbox', selectedRowKeys: [...chosen], onChange: this.choose }
          }
          onRow={({ id }) => ({
            onClick: () => {
              // The row handler is set in either mode, so the guard has to stand here; leaving out
              // the selection column alone would not stop a click.
              if (readonlyPage) return;
              const others = chosen.filter((one) => one !== id);
              // A shorter list means that the row was chosen, so the click takes it out: a, b with
              // a click on a gives b, with a click on c gives a, b, c. In single mode a second
              // click leaves the row chosen.
              this.setState({ chosen: single ? [id] : others.length < chosen.length ? others : [...chosen, id] });
            },
          })}
          pagination={{
            current: page,
            pageSize,
            showSizeChanger: true,
            pageSizeOptions: [10, 20, 30, 50, 100, 200],
            onChange: (current, size) => this.setState({ page: current, pageSize: size }),
          }}
        />
        <div className="form-picker-buttons">
          <Button
            type="primary"
            disabled={!chosen.length}
            onClick={() => onSelect(single ? (this.chosenUsers()[0] ?? EMPTY_USER) : this.chosenUsers(), this)}
          >
            {trStr('选择', 'Select')}
          </Button>
          <Button onClick={onCancel}>{trStr('取消', 'Cancel')}</Button>
          <Button onClick={() => onSelect(EMPTY_USER, this)}>{trStr('空值', 'Empty')}</Button>
        </div>
      </>
    );
  }
}
