/*
 * Lists three kinds of messages with a switch each, laid out by SettingList. No setting is loaded
 * or saved.
 */
import { Switch } from 'antd';
import { trStr } from '@/core/utilsI18n';
import { SettingList } from './SettingList';

/** What users are told of. The platform tells everything, whatever is chosen here. */
export function NotificationView() {
  // The switches are uncontrolled: each starts as on, keeps its own position and forgets it when
  // the view is unmounted.
  const control = <Switch defaultChecked checkedChildren={trStr('开', 'On')} unCheckedChildren={trStr('关', 'Off')} />;
  return (
    <SettingList
      settings={[
        {
          title: trStr('账户密码', 'Password'),
          description: trStr('密码变更以站内信通知', 'Changes of the password are told by a message'),
          control,
        },
        {
          title: trStr('系统消息', 'System messages'),
          description: trStr('系统消息以站内信通知', 'System messages come to the message centre'),
          control,
        },
        {
          title: trStr('待办任务', 'Things to do'),
          description: trStr('待办任务以站内信通知', 'New tasks are told by a message'),
          control,
        },
      ]}
    />
  );
}
