/*
 * Draws a panel with a circle for each child of the division named below, showing its share of the
 * projects. The panel's ask loads the projects, then the organisation tree, and turns both into
 * rows for DepartmentProgress.
 */
import { Progress } from 'antd';
import { getOpinionOrganization } from '@/admin/access/OrganizationService';
import { englishIfKnown } from '@/core/utilsI18n';
import { Panel } from '@/home/panels';
import { dataOf } from '@/user/session';
import { apiGetDepartmentInfoList, shareOf } from '../departmentInfo';
import styles from '../projectShares.module.css';

/** Below it stand the departments that bring in business. */
const DIVISION = '事业部';

/** How many of the firm's projects each department has. */
export default function DepartmentStatistic() {
  return (
    <Panel
      title={['各部门项目占比', 'Projects by department']}
      ask={async () => {
        const { content, totalElements } = await apiGetDepartmentInfoList();
        const [firm] = dataOf(await getOpinionOrganization({ valid: '1' }));
        // When the firm, the division or its children are missing, this is undefined. The next
        // step turns that into an empty list, which isEmpty recognises.
        const departments = firm?.children?.find(({ organizationName }) => organizationName === DIVISION)?.children;
        // Projects are matched by id, so a renamed department keeps its share. With 3 of 12
        // projects a department gets 25. Projects of other departments still count in the whole,
        // so the circles need not add up to 100.
        return (departments ?? []).map(({ id, organizationName }) => ({
          departName: organizationName,
          percent: shareOf(content.filter(({ chiefDept }) => chiefDept === id).length, totalElements),
        }));
      }}
      isEmpty={(departments) => !departments.length}
      nothing={['没有业务部门', 'There are no such departments']}
    >
      {(departments) => (
        <div className={styles.departments}>
          {departments.map((department) => (
            <DepartmentProgress key={department.departName} {...department} />
          ))}
        </div>
      )}
    </Panel>
  );
}

const DepartmentProgress = ({ percent, departName }: { percent: number; departName: string }) => (
  <div>
    <Progress type="circle" size={72} percent={percent} format={(share) => `${share}%`} />
    {englishIfKnown(departName)}
  </div>
);
