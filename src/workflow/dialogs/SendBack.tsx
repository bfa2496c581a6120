/*
 * Returns work to a former holder in one or two steps. The first list gives the target; from there
 * the work goes back along the process, or the user goes on to settle who gets it after the next
 * submission. That is the current holder if the definitions say so, else somebody from a second
 * list, which replaces the first while `submitters` is set. Each way ends in `send`, which obtains
 * the opinion before it calls the engine.
 */
import { Form, Input } from 'antd';
import { useId, useRef, useState } from 'react';
import { BusyButton } from '@/components/BusyButton';
import { Dialog } from '@/components/Dialog';
import { useLookUp } from '@/components/lookUp';
import { ReadFailure } from '@/components/ReadFailure';
import { useTyped } from '@/components/useTyped';
import { ask, message } from '@/core/notices';
import { useStore } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import type { FormerHolder } from '../calls';
import { OpinionForm, type OpinionFormHandle } from '../opinion/OpinionForm';
import { callEngine, isDone, tellReason } from '../service';
import type { OperationPlace } from '../unitPage';
import { Choice } from './Choice';
import { performThen } from './performing';

/**
 * Just the fields needed of whoever gets the work afterwards, so that both a row of the second
 * list and the current work item fit.
 */
type Holder = Pick<FormerHolder, 'id' | 'actDefId' | 'participantId'>;

const COLUMNS = [
  [['操作员', 'Person'], ({ parameters }: FormerHolder) => parameters.participantName],
  [['岗位名称', 'Step'], ({ name }: FormerHolder) => trStr(name)],
] as const;

/**
 * Sends the work back to somebody who had it before: along the process, or so that it comes straight to a chosen person
 * when it is submitted again.
 */
export default function SendBack(place: OperationPlace) {
  const { operation, work, askOpinion, onCancel } = place;
  // Spread into each engine call below, so that they all concern the same operation.
  const at = { taskGuideContextId: operation.contextId, context: {} };
  const [target, setTarget] = useState<FormerHolder>();
  const [submitter, setSubmitter] = useState<FormerHolder>();
  // Undefined means the first step. An empty array is still the second step and shows an empty
  // list.
  const [submitters, setSubmitters] = useState<FormerHolder[]>();
  const reported = useStore(({ taskguide }) => taskguide.opinionValue);
  const [typed, setTyped] = useState('');
  const entry = useTyped(onCancel);
  const adviceId = useId();
  const form = useRef<OpinionFormHandle>(null);

  const offered = useLookUp(operation.contextId, async () => {
    const reply = await callEngine('selectBackOper', { ...at, param: {} });
    // Throwing turns a refusal into a failed look-up that carries the engine's reason, instead of
    // an empty list.
    if (!isDone(reply)) throw new Error(tellReason(reply));
    return { rows: reply.data?.workItemList ?? [], way: reply.data?.backWay };
  });
  // Decides which buttons appear. Way '1' offers only the straight return and '0' only the one
  // along the process; undefined, null or 'empty' offers both. Nothing is offered until the
  // look-up has a value.
  const isOffered = (way: string) => offered.value && [undefined, null, 'empty', way].includes(offered.value.way);

  /** What is typed here counts; without it, what the station's opinion says. */
  const advice = async (): Promise<string | undefined> => {
    // Undefined means that the opinion form gave no result, and `send` then stops. An empty string
    // is a valid opinion: with nothing typed and '' in both reported fields, '' is sent. Without
    // `askOpinion` there is no form to save, so `given` is an empty object.
    const given = askOpinion ? await form.current?.save() : {};
    return given && (typed || given.opinion || reported.opinion || reported.clearanceOpinion || '');
  };
  const send = async (to: FormerHolder, then?: Holder) => {
    const opinion = await advice();
    // Compare with undefined only; a test for falsy values would also block a return without a
    // reason.
    if (opinion === undefined) return;
    const param = { workItemId: to.id, opinion };
    // Another reason after a lost answer doesn't make it a second return.
    const how = { once: `back ${operation.contextId}` };
    // `then` selects the call: with it, `backSpecial` also gets the person and the step; without
    // it, `back` gets just the work item and the opinion. `submitter` goes to `perform` alone and
    // isn't part of the engine's request.
    await performThen(place, { ...param, submitter: then }, () =>
      then
        ? callEngine(
            'backSpecial',
            { ...at, param: { ...param, toJmpUser: then.participantId, submitActDefId: then.actDefId } },
            how,
          )
        : callEngine('back', { ...at, param }, how),
    );
  };

  const chosenTarget = () => {
    if (!target) message.warning(trStr('请选择退档人员', 'Please choose to whom it goes back'));
    return target;
  };
  const chooseSubmitter = async () => {
    const to = chosenTarget();
    // Both checks show their own warning, so a plain return is enough here.
    if (!to || !isHeadOrOwnGroup(place, to)) return;
    if (comesBack(place)) {
      const title = trStr(
        '退回岗位提交时将提交至当前操作员，是否继续提交？',
        'When it is submitted again, it comes back to you. Go on?',
      );
      // The current work item serves as the later receiver. A "No" leaves the first list and its
      // choice as they were.
      if (await ask({ title, okText: trStr('是', 'Yes'), cancelText: trStr('否', 'No') })) await send(to, work);
      return;
    }
    const reply = await callEngine('selectJumpOperSpecial', { ...at, param: { workItemId: to.id } });
    if (!isDone(reply)) return void message.warning(tellReason(reply));
    // The candidates were asked for this target, so a person chosen for an earlier one must not
    // stay selected.
    setSubmitter(undefined);
    setSubmitters(reply.data?.workItemList ?? []);
  };
  const sendPointToPoint = async () => {
    if (!submitter) message.warning(trStr('请选择提交人员', 'Please choose to whom it goes afterwards'));
    else if (target) await send(target, submitter);
  };
  // Clearing `submitters` brings the first list back; the target is cleared too and has to be
  // chosen anew.
  const back = () => {
    setTarget(undefined);
    setSubmitters(undefined);
  };

  return (
    <Dialog
      size="form"
      open
      onCancel={entry.cancel}
      title={submitters ? trStr('提交人员选择', 'Who gets it afterwards') : trStr('退档人员选择', 'Back to whom')}
      footer={
        submitters ? (
          <>
            <BusyButton onClick={back}>{trStr('返回', 'Back')}</BusyButton>
            <BusyButton type="primary" onClick={sendPointToPoint}>
              {trStr('确定', 'OK')}
            </BusyButton>
          </>
        ) : (
          <>
            {isOffered('1') && (
              <BusyButton onClick={chooseSubmitter}>{trStr('点对点提交', 'Straight to one person')}</BusyButton>
            )}
            {isOffered('0') && (
              <BusyButton
                type="primary"
                onClick={async () => {
                  const to = chosenTarget();
                  if (to) await send(to);
                }}
              >
                {trStr('按原流程提交', 'Along the process')}
              </BusyButton>
            )}
          </>
        )
      }
    >
      {offered.hasFailed ? (
        <ReadFailure {...offered} />
      ) : submitters ? (
        <Choice
          rows={submitters}
          columns={COLUMNS}
          chosen={submitter ? [submitter] : []}
          onChoose={([row]) => setSubmitter(row)}
        />
      ) : (
        <Choice
          rows={offered.value?.rows}
          columns={[...COLUMNS, [['状态', 'State'], ({ parameters }) => trStr(parameters.stateName)]]}
          chosen={target ? [target] : []}
          onChoose={([row]) => setTarget(row)}
        />
      )}
      {askOpinion ? (
        <OpinionForm ref={form} work={work} contextId={askOpinion.unit} operation={operation} />
      ) : (
        <Form layout="vertical" {...entry.form}>
          <Form.Item htmlFor={adviceId} label={trStr('退档意见', 'Why it goes back')}>
            <Input.TextArea
              id={adviceId}
              rows={3}
              value={typed}
              onChange={({ target: { value } }) => {
                setTyped(value);
                // The field has no name in the form, so antd doesn't report its changes; they are
                // passed on by hand.
                entry.form.onValuesChange();
              }}
            />
          </Form.Item>
        </Form>
      )}
    </Dialog>
  );
}

/** Out of the own group, only the heads of departments get work back. */
function isHeadOrOwnGroup({ work }: OperationPlace, { actDefId, parameters }: FormerHolder): boolean {
  // Step ids joined by ";". With 'a1;b2' a holder at 'b2' passes and one at 'b' doesn't, because
  // whole entries are compared. If the process names no heads, everybody passes.
  const heads = work.processDefinitionEntity.attributes.deptManager;
  const isOwn = work.parameters.participantGroupId === parameters.participantGroupId;
  if (!heads || isOwn || heads.split(';').includes(actDefId)) return true;
  message.warning(trStr('请退回给部门负责人！', 'Please send it back to the head of the department!'));
  return false;
}

/**
 * One 'true' suffices, on the step or on the process, so a step can't switch off what its process
 * sets.
 */
const comesBack = ({ work }: OperationPlace): boolean =>
  [work.activityDefinitionEntity, work.processDefinitionEntity].some(
    ({ attributes }) => attributes.backToCurrent === 'true',
  );
