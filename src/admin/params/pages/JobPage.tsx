/*
 * Lists the batch jobs of the back end and, for those with the right to it, runs one after a
 * question. The reader unpacks the nested answer into plain jobs for useRows; run sends the id of
 * the job and shows what the service answers.
 */
import { Nothing } from '@/components/Nothing';
import { ask, message } from '@/core/notices';
import { SLOW, strictRequest } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { RowsPage } from '@/lists/rows/RowsPage';
import { inPages, useRows } from '@/lists/rows/useRows';
import { handleShow } from '../../access/checks';

interface Job {
  id: string;
  /** What it does. */
  name?: string;
}

/** The service names the class of its records. */
const JOBS = 'com.marbex.leasing.batch.obj.JobObj';

interface Listed {
  jobs?: { jobList?: readonly { [JOBS]?: readonly Job[] }[] };
}

const read = inPages(async () => {
  const answer = await strictRequest<Listed | string>('/api/job/listJob');
  // The answer comes either as JSON text or as an object already parsed; text that isn't JSON
  // makes the read fail.
  const { jobs } = typeof answer === 'string' ? (JSON.parse(answer) as Listed) : answer;
  // Just the first entry of jobList is read; a gap at any level gives an empty list.
  return jobs?.jobList?.[0]?.[JOBS] ?? [];
});

/** The batch jobs of the back end, which can be started by hand. */
export default function JobPage() {
  const rows = useRows(read, { conditions: {}, pageSize: 10_000 });
  const run = async ({ id, name }: Job) => {
    const isWanted = await ask({
      title: trStr('运行该作业？', 'Run this job?'),
      content: (
        <>
          <b>{id}</b> {name && trStr(name)}
        </>
      ),
      okText: trStr('运行', 'Run'),
    });
    if (!isWanted) return;
    // Browsers repeat a GET by themselves.
    const answer = await strictRequest(`/api/job/runJob?${new URLSearchParams({ jobId: id })}`, {
      ...SLOW,
      once: {},
    });
    // An undefined answer ends the run without a message.
    if (answer === undefined) return;
    // For the job J1 and the answer 'ok' this reads 'J1:ok'; an answer that is an object is
    // written out as JSON.
    const text = `${id}:${typeof answer === 'string' ? answer : JSON.stringify(answer)}`;
    console.info(text);
    message.success(text);
  };
  return (
    <RowsPage<Job>
      name={trStr('批处理作业', 'Batch jobs')}
      rows={rows}
      isWhole
      nothing={<Nothing>{trStr('没有批处理作业', 'There are no batch jobs')}</Nothing>}
      columns={[
        { key: 'id', title: 'id', width: 240, dataIndex: 'id' },
        { key: 'name', title: trStr('说明', 'What it does'), isFilling: true, render: (_, { name }) => trStr(name) },
      ]}
      card={({ id, name }) => ({ name: id, lines: [{ text: trStr(name) }] })}
      operations={
        handleShow('job:run') ? (job) => [{ text: trStr('运行', 'Run'), onClick: () => run(job) }] : undefined
      }
    />
  );
}
