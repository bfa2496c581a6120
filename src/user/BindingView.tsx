/*
 * Lists three outside services with fixed texts and a button each, all laid out by SettingList. No
 * account state is read, so the descriptions are the same for everybody.
 */
import { AlipayOutlined, DingdingOutlined, TaobaoOutlined } from '@ant-design/icons';
import { Button } from 'antd';
import { trStr } from '@/core/utilsI18n';
import { SettingList } from './SettingList';

/** Accounts at other services. None of these is connected yet, so there is nothing to bind. */
export function BindingView() {
  // One element serves all three rows; React still mounts a separate button for each. It has no
  // click handler.
  const control = <Button type="link">{trStr('绑定', 'Bind')}</Button>;
  return (
    <SettingList
      settings={[
        {
          icon: <TaobaoOutlined />,
          title: trStr('绑定淘宝', 'Taobao'),
          description: trStr('当前未绑定淘宝账号', 'No Taobao account is bound'),
          control,
        },
        {
          icon: <AlipayOutlined />,
          title: trStr('绑定支付宝', 'Alipay'),
          description: trStr('当前未绑定支付宝账号', 'No Alipay account is bound'),
          control,
        },
        {
          icon: <DingdingOutlined />,
          title: trStr('绑定钉钉', 'DingTalk'),
          description: trStr('当前未绑定钉钉账号', 'No DingTalk account is bound'),
          control,
        },
      ]}
    />
  );
}
