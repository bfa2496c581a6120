/*
 * Makes a scorecard template from an xlsx workbook, with panels for its information, its cells and
 * its outputs beside a sheet to try it on. Edits to the content go through `change`, which moves
 * the ref, the rendered content and the trial input on together. What is typed into the sheet goes
 * to the trial input alone and is not saved. Saving creates the document the first time and
 * updates it by its revision afterwards.
 */
import { Switch } from 'antd';
import { useRef, useState } from 'react';
import { Nothing } from '@/components/Nothing';
import { Foot, Page } from '@/components/Page';
import { PageTabs } from '@/components/PageTabs';
import { StoredOrNew } from '@/components/StoredOrNew';
import { strict } from '@/core/documents';
import { message } from '@/core/notices';
import type { ScreenProps } from '@/core/routing/routes';
import { trSaveSuccess, trStr } from '@/core/utilsI18n';
import { chooseFile } from '@/files/chooseFile';
import { readWorkbook, saveWorkbook } from '@/files/workbook';
import SysDocument from '@/forms/SysDocument';
import { modelOf, type SheetModel, workbookOf } from '../scorecard/model';
import { CellPanel, OutputPanel } from '../scorecard/panels';
import styles from '../scorecard/panels.module.css';
import { INFORMATION, RATING_TEMPLATE, type RatingTemplate, type RatingTemplateContent } from '../scorecard/records';
import { newInput, type RatingInput, withValue } from '../scorecard/scorecard';
import { WebSheetUI } from '../scorecard/WebSheetUI';

/** A scorecard is made of a workbook: what is filled in where, and what comes of it. */
export default function RatingTemplateEditor({ location }: ScreenProps) {
  return (
    <StoredOrNew
      location={location}
      read={(id) => strict.getDocumentByUniqueId<RatingTemplate>({ ...RATING_TEMPLATE, id })}
      draw={(stored, onCreated) => <Editor start={stored} onCreated={onCreated} />}
    />
  );
}

interface Props {
  /**
   * Missing for a template that is not stored yet.
   */
  start?: RatingTemplate;
  /**
   * Told the `uniqueId` after the save that creates the document, not after later ones.
   */
  onCreated: (id: string) => void;
}

type Panel = 'reportFlag' | 'cellFlag' | 'outputs';

/**
 * `start` only seeds the states: if the prop changes while the editor stays mounted, content and
 * revision remain as they are.
 */
function Editor({ start, onCreated }: Props) {
  const [stored, setStored] = useState(start);
  const [content, setContent] = useState<RatingTemplateContent>(start?.content ?? {});
  // Begins as the same object as `content`. Unsaved changes are found by comparing the two by
  // identity, so content must be replaced and never mutated.
  const [saved, setSaved] = useState(content);
  const [panel, setPanel] = useState<Panel>('reportFlag');
  const [chosen, setChosen] = useState<string>();
  const [showFormulas, setShowFormulas] = useState(false);
  // Undefined as long as there is no model; the page then asks for a workbook instead of drawing
  // the sheet.
  const [tried, setTried] = useState(() => inputOf(content));
  // Runs ahead of rendering. Two changes to different keys before the next render both survive,
  // because each spreads this ref and not the `content` of its own closure.
  const newest = useRef(content);
  // The same object across renders, so that a creation tried again after a failure passes the same
  // `once`.
  const once = useRef({});

  const change = (changed: Partial<RatingTemplateContent>) => {
    newest.current = { ...newest.current, ...changed };
    setContent(newest.current);
    // Values already typed in are handed on to the new input, so that changing a setting does not
    // mean trying everything again.
    setTried((before) => inputOf(newest.current, before));
  };
  const load = async () => {
    const file = await chooseFile('.xlsx');
    if (!file) return;
    let model: SheetModel | undefined;
    // A workbook that cannot be read leaves `model` undefined and so ends in the message below,
    // with the present content untouched.
    try {
      model = modelOf(await readWorkbook(file));
    } catch (error) {
      console.error(error);
    }
    if (!model) {
      message.error(trStr('文件不是有效的xlsx工作簿', 'The file is no xlsx workbook'));
      return;
    }
    // Only the model and the file name are replaced. Information, cell settings and outputs stay,
    // so what was set for an address now applies to that address in the new workbook.
    change({ model, fileInfo: { fileName: file.name } });
  };
  const save = async () => {
    // Taken once, before any waiting. Edits made while the request runs are not in it, and as
    // `saved` becomes this object below, they still count as unsaved.
    const sent = newest.current;
    if (!sent.model) return void message.warning(trStr('还未选择模板文件', 'Please choose the workbook first'));
    if (!sent.reportInfo?.ratingCode) {
      // Opens the panel on which the missing code is filled in, since another one may be open.
      setPanel('reportFlag');
      return void message.warning(trStr('还未维护评级信息', 'Please fill in the information on the rating first'));
    }
    const { serviceName, collectionName } = RATING_TEMPLATE;
    const order = {
      serviceName,
      schema: { uniqueCode: INFORMATION, content: { collectionName } },
      content: { ...sent },
    };
    const document = stored
      ? await strict.updateDocument<RatingTemplate>({ ...order, id: stored.uniqueId, revision: stored.revision })
      : await strict.createDocument<RatingTemplate>(order, { once: once.current });
    if (!stored) onCreated(document.uniqueId);
    // The next save depends on this: it turns a creation into an update and supplies the revision
    // that the update sends.
    setStored(document);
    setSaved(sent);
    message.success(trSaveSuccess());
  };
  /** What is stored, not what is being changed. */
  const download = async () => {
    if (!stored) {
      message.error(
        trStr(
          '没有找到相关模板id，请联系管理员！',
          'The template has no id yet. Please save it or ask an administrator!',
        ),
      );
      return;
    }
    // Read again from the server, so the workbook is built neither from edits on the page nor from
    // the copy in `stored`.
    const found = await strict.getDocumentById<RatingTemplate>({ ...RATING_TEMPLATE, id: stored.id });
    const { model, reportInfo } = found?.content ?? {};
    if (!model) {
      message.error(
        trStr('没有找到相关模板，请联系管理员！', 'The template was not found. Please ask an administrator!'),
      );
      return;
    }
    await saveWorkbook(await workbookOf(model), reportInfo?.ratingName || 'rating');
  };

  const { reportInfo = {}, cellsConfig = {}, outputValuesConfig = {}, fileInfo } = content;
  const setCell = (address: string, config: object | undefined) => {
    // An undefined config removes the address instead of leaving an empty entry: with settings for
    // A1 and B2, clearing A1 leaves only B2. The others come from the ref, so cells set just
    // before are kept.
    const { [address]: _, ...others } = newest.current.cellsConfig ?? {};
    change({ cellsConfig: config ? { ...others, [address]: config } : others });
  };
  const tabs: { key: Panel; text: string }[] = [
    { key: 'reportFlag', text: trStr('评级信息', 'Information') },
    { key: 'cellFlag', text: trStr('单元格', 'Cell') },
    { key: 'outputs', text: trStr('输出', 'Outputs') },
  ];
  return (
    <Page
      name={reportInfo.ratingName || trStr('新评级模板', 'New rating template')}
      facts={fileInfo?.fileName ? [[trStr('模板文件', 'Workbook'), fileInfo.fileName]] : undefined}
      actions={[
        { text: trStr('导入工作簿', 'Import a workbook'), onClick: load },
        ...(stored ? [{ text: trStr('模板', 'Template file'), onClick: download }] : []),
      ]}
      foot={
        <Foot actions={[{ text: trStr('保存', 'Save'), kind: 'main', onClick: save }]}>
          <span className={styles.formulas}>
            {trStr('一键展示公式：', 'Show all formulas:')}
            <Switch
              size="small"
              aria-label={trStr('一键展示公式', 'Show all formulas')}
              checked={showFormulas}
              onChange={setShowFormulas}
            />
          </span>
        </Foot>
      }
      aside={
        <>
          <PageTabs isInBody tabs={tabs} open={panel} onOpen={(key) => setPanel(key as Panel)} />
          <div hidden={panel !== 'reportFlag'}>
            <SysDocument
              code={INFORMATION}
              serviceName={RATING_TEMPLATE.serviceName}
              initFormData={start?.content.reportInfo}
              isKeptByOwner
              hideButtons
              onFormChange={(before, changed) => change({ reportInfo: { ...reportInfo, ...before, ...changed } })}
            />
          </div>
          {panel === 'cellFlag' && (
            <CellPanel
              key={chosen}
              address={chosen}
              config={chosen ? cellsConfig[chosen] : undefined}
              onChange={(config) => chosen && setCell(chosen, config)}
            />
          )}
          {panel === 'outputs' && (
            <OutputPanel
              config={outputValuesConfig}
              input={tried}
              onChange={(config) => change({ outputValuesConfig: config })}
            />
          )}
        </>
      }
    >
      {content !== saved && <i hidden data-unsaved="" />}
      {tried ? (
        <WebSheetUI
          input={tried}
          showLineNo
          showFormulas={showFormulas}
          chosen={chosen}
          onChoose={(address) => {
            setChosen(address);
            // Choosing a cell leads from the information to the cell's settings, but leaves the
            // outputs open for whoever is working on them.
            if (panel === 'reportFlag') setPanel('cellFlag');
          }}
          onInput={(address, value) => setTried((before) => before && withValue(before, address, value))}
        />
      ) : (
        <Nothing>{trStr('请先导入评级表的工作簿', 'Import the workbook of the scorecard first')}</Nothing>
      )}
    </Page>
  );
}

/**
 * Splits the model off only to test for it: without one there is no input, with one it goes back
 * in beside the settings. The values of `before` are passed along, if there are any.
 */
const inputOf = ({ model, ...template }: RatingTemplateContent, before?: RatingInput): RatingInput | undefined =>
  model && newInput({ ...template, model }, {}, before?.inputValues);
