/*
 * Warns that an import holds parameters and shows their name and code. Its button closes the
 * notice and then opens the parameter page as a menu tab, provided that the `menuTab` namespace is
 * found.
 */
import { Button } from 'antd';
import { findNamespace } from '@/core/namespaces';
import { notification } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';

/**
 * The notice is opened and destroyed by the same key, so `goThere` closes exactly this one.
 */
const KEY = 'notification-key';

/** What the page of the parameters exports isn't taken for a template: the notice leads there. */
export function showParameterNotice({ name, typeName }: { name: string; typeName: string }): void {
  const goThere = () => {
    notification.destroy(KEY);
    findNamespace('menuTab')?.openMenu({
      id: 'ParameterList',
      name: '通用参数',
      url: '/param/ParameterList',
      uniqueUrl: true,
    });
  };
  notification.warning({
    key: KEY,
    duration: 15,
    title: '亲(づ￣3￣)づ╭❤～',
    description: (
      <>
        <p>{trStr('您导入的是参数', 'You are importing parameters')}</p>
        <p>
          {trStr('参数名称', 'paramName')}：{name}
        </p>
        <p>
          {trStr('参数代码', 'paramCode')}：{typeName}
        </p>
      </>
    ),
    actions: (
      <Button type="primary" onClick={goThere}>
        {trStr('移驾参数管理', 'Go to parameter management')}
      </Button>
    ),
  });
}
