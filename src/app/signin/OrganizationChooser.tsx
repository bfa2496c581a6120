import { Alert, Button, Form, Select } from 'antd';
import { Component, type ReactNode } from 'react';
import type { Organization } from '@/admin/access/types';
import { codeConstants } from '@/core/constant';
import { replaceRoute } from '@/core/routing/navigation';
import { connectStore, type DispatchProp } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { type CurrentUser, loadRights, restoreSession } from '../user';
import { SignInFrame } from './SignInFrame';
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
  override state: State = { groups: [], isBusy: true, refused: '' };

  override componentDidMount() {
    void this.load();
  }

  load = async () => {
    this.setState({ isBusy: true, refused: '' });
    await restoreSession();
    const { username } = this.props.currentUser;
    if (!username) return replaceRoute('/user/login');
    const reply = await this.props.dispatch({ type: 'organization/availableGroups', payload: { username } });
    const groups = reply?.data ?? [];
    this.setState({
      groups,
      currentGroup: groups.find(({ isDefault }) => isDefault === '1'),
      isBusy: false,
      refused: groups.length ? '' : trStr('没有可选的组织', 'There is no organisation to choose'),
    });
  };

  choose = async () => {
    const { currentGroup, isBusy } = this.state;
    if (!currentGroup || isBusy) return;
    this.setState({ isBusy: true, refused: '' });
    const { dispatch } = this.props;
    try {
      const reply = await dispatch({ type: 'organization/setCurrentGroup', payload: currentGroup });
      if (reply?.code !== codeConstants.SUCCESS.code)
        throw new Error(trStr('组织切换失败', 'The organisation was not changed'));
      // Roles, permissions and menu differ from one organisation to the next.
      await Promise.all([dispatch({ type: 'user/loadCurrentUser' }), loadRights()]);
      dispatch({ type: 'login/setCurrentGroup', payload: currentGroup.id });
      dispatch({ type: 'login/setState', payload: { isOrgSwitch: '' } });
      replaceRoute('/index');
    } catch (failure) {
      this.setState({ isBusy: false, refused: (failure as Error).message });
    }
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
        </Form>
      </SignInFrame>
    );
  }
}

export default connectStore(({ user }) => ({ currentUser: user.currentUser }))(OrganizationChooser);
