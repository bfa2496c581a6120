import { Button, Result } from 'antd';
import { hrefOf } from '@/core/routing/navigation';
import { trStr } from '@/core/utilsI18n';

const TEXTS: Record<string, readonly [picture: 403 | 404 | 500, chinese: string, english: string]> = {
  401: [403, '抱歉，您无权限访问！请联系管理员！', 'Sorry, you have no access! Please contact the administrator!'],
  403: [403, '抱歉，你无权访问该页面。', "Sorry, you don't have access to this page."],
  404: [404, '抱歉，你访问的页面不存在。', 'Sorry, the page you visited does not exist.'],
  500: [500, '抱歉，服务器出错了。', 'Sorry, the server is reporting an error.'],
};

/** Says why there is no screen to see: no right to it, no such page, or an error of the server. */
export default function Exception({ status = '404' }: { status?: string }) {
  const title = status in TEXTS ? status : '404';
  const [picture, ...text] = TEXTS[title] as (typeof TEXTS)[string];
  return (
    <Result
      status={picture}
      title={title}
      subTitle={trStr(...text)}
      extra={
        <Button type="primary" href={hrefOf('/')}>
          {trStr('返回首页', 'Back to home')}
        </Button>
      }
    />
  );
}
