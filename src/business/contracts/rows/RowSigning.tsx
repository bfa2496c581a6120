/*
 * Draws the actions at the end of a contract's row: removal, a look at its text and, where
 * contracts are sealed, the signing. The row's `standing` decides which of them appear, and
 * `missingOf` which one is marked. After a preview, a visit to the files or a signing the shared
 * standings are asked for again, so that the marks of the list follow.
 */
import { DeleteOutlined, EyeOutlined, PaperClipOutlined } from '@ant-design/icons';
import { trStr } from '@/core/utilsI18n';
import { taskGuide } from '@/workflow/guide';
import { openFiles } from '../signing/openFiles';
import { Sign, SigningActions } from '../signing/SigningActions';
import { drawUp } from './drawUp';
import { filesIn } from './filing';
import { previewText } from './previewText';
import type { ContractRow } from './records';
import type { Shown } from './shown';
import { missingOf, type Standing } from './standing';

interface Props {
  row: ContractRow;
  standing: Standing;
  shown: Shown;
}

/** What can be done with a contract. The sign that mends what it lacks first stands out. */
export function RowSigning({ row, standing, shown }: Props) {
  const { place, context, isSealing, isReadonly, ways, standings } = shown;
  const { contract, written } = standing;
  const page = { props: place };
  const flowId = taskGuide.getProcInstId(page);
  const files = filesIn(taskGuide.getProcDefId(page));
  // The process decides under which id the files are sought. In a renewal, row "a" in flow "7" has
  // its files under "a_7", unless `renewedBy` names another; the text and the sealed copy
  // therefore get the same flow id.
  const text = files.text(row, flowId ?? '');
  const missing = missingOf(standing, isSealing);
  const preview = async () => {
    await previewText(written, place, row.contractCode);
    standings.retry();
  };
  const write = async () => {
    // Runs as signing begins. A text that isn't written from a template, or that is still current,
    // is left as it is.
    if (!written || standing.text === 'current') return;
    await drawUp([row], { place, listId: String(context.contractListUniqueId ?? ''), deal: context });
  };
  const isTextMissing = missing === 'text' || missing === 'newText';
  // Rows can be removed only while contracts are being drawn up, and those marked `defaultList`
  // not at all.
  const removal = !isReadonly && !isSealing && !row.defaultList && (
    <Sign
      text={trStr('删除', 'Delete')}
      icon={<DeleteOutlined />}
      onClick={async () => (await import('./openContract')).removeContract(row, shown)}
    />
  );
  // Without contract data there is nothing to preview or sign, so removal is all that can be left;
  // `null` replaces the `false` of a removal that isn't allowed.
  if (!contract) return removal || null;
  return (
    <>
      {removal}
      {written ? (
        <Sign text={trStr('合同预览', 'Preview')} icon={<EyeOutlined />} onClick={preview} mends={isTextMissing} />
      ) : (
        <Sign
          text={trStr('合同文件', 'Text')}
          icon={<PaperClipOutlined />}
          onClick={async () => {
            // The standings are asked for only once `openFiles` has settled, as files may have
            // changed until then.
            await openFiles({ condition: text, isReadonly });
            standings.retry();
          }}
          mends={isTextMissing}
        />
      )}
      {isSealing && (
        <SigningActions
          contract={{
            ...row,
            contractId: row.contractId ?? '',
            contractType: row.contractType ?? '',
            isFormContract: contract.isFormContract,
            // Notices and letters are nobody's document.
            customer: contract.custId ?? String(context.custId ?? ''),
          }}
          flowId={flowId}
          text={text}
          {...files.sealed(row, flowId ?? '')}
          isReadonly={isReadonly}
          ways={ways}
          mends={missing}
          onBegin={write}
          onDone={standings.retry}
        />
      )}
    </>
  );
}
