import { Form, Input } from 'antd';
import { trStr } from '@/core/utilsI18n';
import styles from './fundUse.module.css';

/** Boxes by which the use of funds is searched for; the form around them reads what is typed. */
export default function FundUseSearchForm() {
  return (
    <Form layout="inline" className={styles.search}>
      <Form.Item label={trStr('用款部门', 'Department')} name={['content', 'formData', 'custName']}>
        <Input />
      </Form.Item>
      <Form.Item label={trStr('项目名称', 'Project')} name={['content', 'formData', 'projectName']}>
        <Input />
      </Form.Item>
      <Form.Item label={trStr('计划用款日期', 'Planned for')} name={['content', 'formData', 'planDate']}>
        <Input />
      </Form.Item>
    </Form>
  );
}
