import { UserOutlined } from '@ant-design/icons';
import { Avatar, Card, Descriptions } from 'antd';
import { Component, type ReactNode } from 'react';
import type { ExtendedAttribute } from '@/admin/access/types';
import { connectStore, type DispatchProp } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import type { CurrentUser } from './models/user';

interface Props extends DispatchProp {
  currentUser: CurrentUser;
  loading: boolean;
}

interface State {
  baseInfo: { label: string; value?: string }[];
  extendValues: ExtendedAttribute[];
}

/** The signed-in user's own data, with the attributes that the installation adds. */
class UserBaseInfoView extends Component<Props, State> {
  override state: State = { baseInfo: [], extendValues: [] };

  override componentDidMount() {
    this.setBaseInfo();
    void this.loadExtendValues();
  }

  setBaseInfo() {
    const { username, name, telno, email, organizations } = this.props.currentUser;
    this.setState({
      baseInfo: [
        { label: trStr('账户名', 'User name'), value: username },
        { label: trStr('姓名', 'Name'), value: name },
        { label: trStr('手机号', 'Mobile number'), value: telno },
        { label: trStr('邮箱', 'E-mail'), value: email },
        {
          label: trStr('所属组织', 'Organisations'),
          value: organizations.map(({ organizationName }) => organizationName).join(trStr('、', ', ')),
        },
      ],
    });
  }

  async loadExtendValues() {
    const { currentUser, dispatch } = this.props;
    const entity = { entityType: 'com.marbex.domain.User', entityId: currentUser.id };
    // The user was told of a failure, and the rest of the page doesn't depend on it.
    const reply = await dispatch({ type: 'user/initialextends', payload: entity }).catch(() => false as const);
    if (reply) this.setState({ extendValues: reply.data ?? [] });
  }

  override render(): ReactNode {
    const { baseInfo, extendValues } = this.state;
    const rows = [
      ...baseInfo,
      ...extendValues.map(({ code, title, value }) => ({ label: trStr(title || code), value })),
    ];
    return (
      <Card loading={this.props.loading} style={{ maxWidth: 720, margin: '12px 16px' }}>
        <Avatar size={72} icon={<UserOutlined />} style={{ marginBottom: 20 }} />
        <Descriptions
          column={1}
          items={rows.map(({ label, value }) => ({ key: label, label, children: value || '—' }))}
        />
      </Card>
    );
  }
}

export default connectStore(({ user, loading }) => ({
  currentUser: user.currentUser,
  loading: Boolean(loading.effects['user/initialextends']),
}))(UserBaseInfoView);
