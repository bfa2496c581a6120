/*
 * Draws a panel with a bar for each province that has projects, and one for the rest. It joins the
 * place codes of the projects with the tree of places that the params model holds in the store.
 */
import { Progress } from 'antd';
import '@/admin/params/models/params';
import { dispatch, getState } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { Panel } from '@/home/panels';
import { apiGetDepartmentInfoList, sharesByPlace } from '../departmentInfo';
import styles from '../projectShares.module.css';

/** Where the customers of the firm's projects are. */
export default function LocationStatistic() {
  return (
    <Panel
      title={['项目地区分布', 'Projects by place']}
      ask={async () => {
        // The answer of dispatch isn't used: it is awaited because the tree must be in the store
        // before getState reads it below. With an empty tree, all projects would fall under the
        // empty name as one bar of 100.
        const [{ content }] = await Promise.all([
          apiGetDepartmentInfoList(),
          dispatch({ type: 'params/getParamItems', paramCode: 'home' }),
        ]);
        return sharesByPlace(
          content.map(({ location }) => location),
          getState().params.home_tree ?? [],
        );
      }}
      isEmpty={(places) => !places.length}
      nothing={['暂无项目', 'There are no projects yet']}
    >
      {(places) => (
        <div className={styles.places}>
          {places.map(({ name, percent }) => (
            <div key={name}>
              <span>{name || trStr('其他', 'Elsewhere')}</span>
              <Progress percent={percent} format={(share) => `${share}%`} />
            </div>
          ))}
        </div>
      )}
    </Panel>
  );
}
