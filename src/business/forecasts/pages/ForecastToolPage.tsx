/*
 * Lets a user define scenarios, import a workbook with planned business, start a forecast from it
 * and see the results in a list. The scenarios and the plan are read from the server by one
 * lookup, whose key holds a counter; raising it reads both anew. A forecast is computed after the
 * server's answer, so its state is looked up at intervals until it is no longer running. The order
 * matters to the user's steps: scenarios come first, then the template and the import, then the
 * forecast.
 */
import { DownloadOutlined, SettingOutlined, TableOutlined, UploadOutlined } from '@ant-design/icons';
import { useEffect, useRef, useState } from 'react';
import { BusyButton } from '@/components/BusyButton';
import { Dialog } from '@/components/Dialog';
import { FigureTable } from '@/components/FigureTable';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { StateMark } from '@/components/StateMark';
import { businessDate } from '@/core/clock';
import { usePhone } from '@/core/device';
import { ask, message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import { saveWorkbook } from '@/files/workbook';
import { openForm } from '@/forms/openForm';
import type { QueryListHandle } from '@/lists/contract';
import { whereSearched } from '@/lists/guardedActions';
import { chooseWorkbook } from '@/lists/import/sheet';
import { QueryList } from '@/lists/QueryList';
import {
  deleteForecastAmort,
  deleteOutputData,
  getInputData,
  getSettingInfo,
  scenariosOf,
  startForecast,
  storeInput,
} from '../forecast';
import { inputWorkbook, planIn } from '../inputSheet';
import { STATUS } from '../records';

/**
 * In milliseconds, as setInterval takes it.
 */
const LOOKS_EVERY = 3000;

/** New business planned under some scenarios, and the rents that it would bring. */
export default function ForecastToolPage() {
  const userId = signedInUser().currentUser?.id ?? '';
  const list = useRef<QueryListHandle>(null);
  const isPhone = usePhone();
  /** Counts what has changed here: all is read anew then. */
  const [currentTime, setCurrentTime] = useState(0);
  const [showInputList, setShowInputList] = useState(false);
  // What this page has learned since the lookup; while undefined, the status read with the plan
  // counts.
  const [forecastStatus, setForecastStatus] = useState<string>();
  // A new count makes a new key, and so a new lookup. The user's id is in it as well, so that one
  // user's plan isn't taken for another's.
  const stored = useLookUp(`${userId} ${currentTime}`, async () => {
    const [setting, inputs] = await Promise.all([getSettingInfo(userId), getInputData(userId)]);
    return { id: setting?.uniqueId, senarios: scenariosOf(setting).map(({ senario }) => senario), inputs };
  });
  // The status is kept in the input documents; the first one speaks for the whole plan.
  const status = forecastStatus ?? stored.value?.inputs[0]?.content.formData.forecastStatus;
  const isRunning = status === STATUS.running;

  // The server computes after its answer.
  useEffect(() => {
    // The timer exists only while a forecast is running. The effect depends on isRunning, so a
    // status set by onForecast starts it, and the one set by look ends it through the cleanup.
    if (!isRunning) return;
    const look = async () => {
      const [first] = await getInputData(userId);
      const now = first?.content.formData.forecastStatus;
      if (now === STATUS.running) return;
      setForecastStatus(now);
      // The results are there only now, so the list has to query again.
      await list.current?.onQuery();
    };
    // A look that fails is logged and nothing more; the timer stays, and the next one tries again.
    const timer = setInterval(() => void look().catch(console.error), LOOKS_EVERY);
    return () => clearInterval(timer);
  }, [isRunning, userId]);

  // Has to stay below the hooks, which must run in the same order on each render.
  if (!stored.value) return <Unanswered {...stored} />;
  const { id, senarios, inputs } = stored.value;
  // The counter is also the key of the list, which is therefore mounted anew.
  const showInfo = () => setCurrentTime((before) => before + 1);

  const tellRunning = () =>
    message.success(
      trStr(
        '测算完成后系统以邮件形式发送通知，请耐心等待！',
        'You will get a notice when the forecast is done, please be patient!',
      ),
    );
  // Asks the server instead of using isRunning, which may be out of date, for instance when the
  // forecast was started in another window.
  const isBusy = async (): Promise<boolean> => {
    const [first] = await getInputData(userId);
    const isStill = first?.content.formData.forecastStatus === STATUS.running;
    if (isStill) tellRunning();
    return isStill;
  };

  // The scenarios can't be changed during a forecast. Without a setting the id is undefined, and
  // the values name the user to whom the new one belongs.
  const onSetting = async () => {
    if (await isBusy()) return;
    const title = ['基础设定', 'Scenarios'] as const;
    if (await openForm({ code: 'forecastSetting', id, title, values: { receiverId: userId } })) showInfo();
  };

  // Without scenarios the template would have no columns to fill, and an import would have none to
  // look for.
  const demandScenarios = (): boolean => {
    if (!senarios.length) {
      message.warning(trStr('请确认基础设定中模拟类型数据存在！', 'Please define your scenarios first!'));
    }
    return senarios.length > 0;
  };

  const onTemplateDownload = async () => {
    if (demandScenarios()) await saveWorkbook(await inputWorkbook(senarios), 'FC Tool_Input');
  };

  // All that can stop the import comes before the first write: no scenarios, a running forecast,
  // no file, a fault in the workbook, or a user who declines.
  const doImportExcel = async () => {
    if (!demandScenarios() || (await isBusy())) return;
    const file = await chooseWorkbook();
    if (!file) return;
    const plan = await planIn(file, senarios, businessDate());
    if (plan.fault !== undefined) return void message.error(plan.fault);
    const title = trStr('导入将替换已有的新业务数据，是否继续？', 'This takes the place of your present plan. Go on?');
    // There is nothing to replace when no plan is stored, so the question is left out then.
    if (inputs.length && !(await ask({ title }))) return;
    await storeInput(userId, plan.months);
    // The old results belong to the plan that was just replaced. They go after the new plan is
    // stored, so a failed store leaves them as they were.
    await deleteOutputData(userId);
    // Drops the status of the earlier forecast, so that the one read with the new plan counts.
    setForecastStatus(undefined);
    message.success(trStr('导入成功！', 'Imported!'));
    showInfo();
  };

  // Answers true only when the server has begun. The plan is read anew first, so that what is sent
  // is what is stored now.
  const onForecast = async (): Promise<boolean | undefined> => {
    const current = await getInputData(userId);
    if (!current.length) {
      message.warning(trStr('请导入新业务数据！', 'Please import your new business first!'));
      return false;
    }
    if (current[0]?.content.formData.forecastStatus === STATUS.running) return void tellRunning();
    // The scenarios are chosen in the search form of the list, not in a dialog of their own.
    const chosen = (list.current?.queryFormData.senario ?? []) as string[];
    if (!chosen[0]) {
      return void message.warning(trStr('请选择模拟类型！', 'Please choose the scenarios!') + whereSearched());
    }
    tellRunning();
    // Clears the earlier results before the start, so that they don't stand among the new ones.
    await deleteForecastAmort(userId);
    const isBegun = await startForecast(current, chosen);
    // Running starts the timer of the effect above. A refusal and a missing answer both come as
    // false and are shown as failed.
    setForecastStatus(isBegun ? STATUS.running : STATUS.failed);
    if (!isBegun) message.error(trStr('测算失败!', 'The forecast has failed!'));
    await list.current?.onQuery();
    return isBegun;
  };

  // The texts serve as keys of the buttons, so they have to differ. The icons are passed on only
  // on a phone.
  const preparations = [
    { text: trStr('基础设定', 'Scenarios'), icon: <SettingOutlined />, onClick: onSetting },
    { text: trStr('模板下载', 'Template'), icon: <DownloadOutlined />, onClick: onTemplateDownload },
    { text: trStr('导入新业务', 'Import a plan'), icon: <UploadOutlined />, onClick: doImportExcel },
    { text: trStr('查看新业务', 'Show the plan'), icon: <TableOutlined />, onClick: () => setShowInputList(true) },
  ];
  return (
    <>
      <QueryList
        key={currentTime}
        ref={list}
        queryCode="forecastAmort"
        serviceName="archive"
        noAddButton
        noRemoveButton
        hideOperationColumn
        hideSelection
        offered={{ onForecast: () => onForecast().catch(tellFailure) }}
        wrapButtons={(buttons) => [
          isRunning && (
            <StateMark key="status" kind="running">
              {trStr('测算中', 'Computing')}
            </StateMark>
          ),
          ...preparations.map(({ text, onClick, icon }) => (
            <BusyButton key={text} icon={isPhone && icon} onClick={onClick}>
              {text}
            </BusyButton>
          )),
          ...buttons,
        ]}
      />
      {showInputList && (
        <Dialog
          open
          size="form"
          title={trStr('新业务数据', 'Planned new business')}
          footer={null}
          onCancel={() => setShowInputList(false)}
        >
          <PlanTable inputs={inputs.map(({ content }) => content.formData)} />
        </Dialog>
      )}
    </>
  );
}

type Row = Record<string, string | number>;

/**
 * Turns the plan round for display: a row for each month, a column for each scenario.
 */
function PlanTable({
  inputs,
}: {
  inputs: readonly { date: string; inputInfo: readonly { senario: string; newBookingAmount: number }[] }[];
}) {
  // Collected over all months, so a scenario that occurs in just one of them has its column, too,
  // and one that occurs in several has only one.
  const names = [...new Set(inputs.flatMap(({ inputInfo }) => inputInfo.map(({ senario }) => senario)))];
  // The prefix keeps a scenario named "date" from overwriting the month. Dates written as
  // YYYY-MM-DD sort correctly as text.
  const rows = inputs
    .map(
      ({ date, inputInfo }): Row => ({
        date,
        ...Object.fromEntries(inputInfo.map((one) => [`of ${one.senario}`, one.newBookingAmount])),
      }),
    )
    .toSorted((one, other) => String(one.date).localeCompare(String(other.date)));
  return (
    <FigureTable<Row>
      label={trStr('新业务数据', 'Planned new business')}
      columns={[
        { field: 'date', title: trStr('月末', 'Month end'), isText: true, isMain: true },
        ...names.map((name, at) => ({ field: `of ${name}`, title: name, isMain: !at })),
      ]}
      rows={rows}
      empty={trStr('请导入新业务数据', 'Nothing is planned yet')}
    />
  );
}
