/*
 * Lets a user pick one organisation and then switches the session to it. Mounting loads the list
 * through `availableGroups`, which fills the select and preselects the default entry. Submitting
 * runs `choose`, which stores the choice on the server side first, drops what belonged to the
 * former organisation, loads the user anew and only then opens `/index`. Both paths share `isBusy`
 * and `refused`, so a new attempt clears the last error, and an empty list is shown as an error
 * with a retry button.
 */
import { Alert, Button, Form, Select } from 'antd';
import { Component, type ReactNode } from 'react';
import type { Organization } from '@/admin/access/types';
import { clearAllCacher } from '@/core/cacher';
import type { RequestFailure } from '@/core/request';
import { replaceRoute } from '@/core/routing/navigation';
import { connectStore, type DispatchProp } from '@/core/store';
import { mayLose } from '@/core/unsaved';
import { trStr } from '@/core/utilsI18n';
import { type CurrentUser, loadSignedIn } from '@/user';
import { SignInFrame } from './SignInFrame';
import { availableGroups, setCurrentGroup } from './service';
import styles from './signin.module.css';

interface Props extends DispatchProp {
  currentUser: CurrentUser;
}

interface State {
  groups: Organization[];
  currentGroup?: Organization;
  isBusy: boolean;
  refused: string;
}

/** Asks a user of several organisations for the one to work in. */
class OrganizationChooser extends Component<Props, State> {
  /**
   * Starts busy, so the first render already shows the select as loading instead of as an empty
   * list.
   */
  override state: State = { groups: [], isBusy: true, refused: '' };

  override componentDidMount() {
    // Without a user id there is no name to ask the list for, so the sign-in page replaces this
    // one and `load` is not called.
    if (this.props.currentUser.id) void this.load();
    else replaceRoute('/user/login');
  }

  load = async () => {
    this.setState({ isBusy: true, refused: '' });
    try {
      const groups = await availableGroups(this.props.currentUser.username);
      // `isDefault` is compared with the text '1'. With no such entry `currentGroup` is undefined,
      // and the submit button stays disabled until something is chosen.
      this.setState({
        groups,
        currentGroup: groups.find(({ isDefault }) => isDefault === '1'),
        refused: groups.length ? '' : trStr('没有可选的组织', 'There is no organisation to choose'),
      });
    } catch (failure) {
      this.setState({ refused: (failure as Error).message });
    }
    // Reached after success and failure alike, since the catch above swallows the error; otherwise
    // the select would go on loading.
    this.setState({ isBusy: false });
  };

  choose = async () => {
    const { currentGroup, isBusy } = this.state;
    // `mayLose` comes last, so it is not consulted when nothing is chosen or a request is running.
    if (!currentGroup || isBusy || !(await mayLose())) return;
    const { dispatch } = this.props;
    this.setState({ isBusy: true, refused: '' });
    try {
      // Has to succeed before anything local is dropped: if it throws, tabs, caches and the stored
      // organisation id stay as they were.
      await setCurrentGroup(currentGroup);
      // Roles, permissions, menu and data differ from one organisation to the next.
      dispatch({ type: 'menuTabs/clear' });
      clearAllCacher();
      // Awaited so that `/index` opens only after the user was loaded for the new organisation.
      await loadSignedIn();
      dispatch({ type: 'login/setCurrentGroup', payload: currentGroup.id });
      dispatch({ type: 'login/setState', payload: { isOrgSwitch: '' } });
      replaceRoute('/index');
    } catch (failure) {
      // The kind 'refused' gets a fixed text, other failures show their own message. Only this
      // branch resets `isBusy`; after success the page is left instead.
      const { kind, message } = failure as RequestFailure;
      const refused = kind === 'refused' ? trStr('组织切换失败', 'The organisation was not changed') : message;
      this.setState({ isBusy: false, refused });
    }
  };

  /** The way out for whom no organisation can be chosen, or who signed in as somebody else. */
  signOut = () => {
    const { dispatch, currentUser } = this.props;
    void dispatch({ type: 'login/logout', payload: { username: currentUser.username } });
  };

  override render(): ReactNode {
    const { groups, currentGroup, isBusy, refused } = this.state;
    return (
      <SignInFrame title={this.props.currentUser.name} refreshCur={() => this.forceUpdate()}>
        <Form layout="vertical" onFinish={this.choose}>
          <Form.Item
            label={trStr('请选择登陆组织', 'Please choose the organisation to work in')}
            htmlFor="currentGroup"
          >
            <Select
              id="currentGroup"
              size="large"
              autoFocus
              loading={isBusy}
              value={currentGroup?.id}
              options={groups.map(({ id, organizationName }) => ({ value: id, label: organizationName }))}
              onChange={(chosen) =>
                this.setState({ currentGroup: groups.find(({ id }) => id === chosen), refused: '' })
              }
            />
          </Form.Item>
          {refused && (
            <Alert
              type="error"
              showIcon
              role="alert"
              title={refused}
              className={styles.alert}
              action={!groups.length && <Button onClick={this.load}>{trStr('重试', 'Try again')}</Button>}
            />
          )}
          <Button type="primary" size="large" htmlType="submit" block disabled={!currentGroup} loading={isBusy}>
            {trStr('确定', 'Continue')}
          </Button>
          <Button type="link" block className={styles.wayOut} onClick={this.signOut}>
            {trStr('退出登录', 'Sign out')}
          </Button>
        </Form>
      </SignInFrame>
    );
  }
}

export default connectStore(({ user }) => ({ currentUser: user.currentUser }))(OrganizationChooser);
