/*
 * Puts a form for the period above a table of sources and uses. Calculating, searching, exporting
 * and saving each read the two dates through `chosen` and stop when one is missing. Calculating
 * and searching replace the table through `take`, and typing in it runs `follow`, which fills in
 * the sums. Saving reads the table's form, because `shown` holds what was loaded last and not what
 * was typed since.
 */
import { PrinterOutlined, SaveOutlined } from '@ant-design/icons';
import { useRef, useState } from 'react';
import { Foot, Page } from '@/components/Page';
import { printAlone } from '@/components/printAlone';
import { dayOf } from '@/core/dateUtil';
import type { FormValues } from '@/core/documents';
import { message } from '@/core/notices';
import { fetchFile, saveAs } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { listIn } from '@/core/values';
import type { FormPageHandle } from '@/engine/contract';
import { SysDocument } from '@/forms/SysDocument';
import { emptyPosition, type PositionRow, sameAmounts, withSums } from '../capitalPosition';
import { computedForecast, detailsOf, type Forecast, type Span, storedForecast, storeForecast } from '../forecast';

const PAPER = '@page { margin: 0 10mm } body { max-width: 3000px }';

/** What the treasury expects to come in and go out in a period. What was typed is kept for each period. */
export default function CapitalPositionForecastPage() {
  const period = useRef<FormPageHandle>(null);
  const table = useRef<FormPageHandle>(null);
  const paper = useRef<HTMLDivElement>(null);
  /** The table opens anew for each answer, and never while somebody types. */
  const [shown, show] = useState<{ forecast: Forecast; key: number }>({ forecast: { list: emptyPosition() }, key: 0 });
  // The counter is the React key of the table's form, so each step up discards the old form and
  // starts a new one from `initFormData`. Counting from the previous state keeps two answers in a
  // row from getting the same key.
  const take = (forecast: Forecast) => show(({ key }) => ({ forecast, key: key + 1 }));

  // With both dates missing, only the first day is asked for. On undefined the user has been
  // warned already, so callers just stop.
  const chosen = (): Span | undefined => {
    const values = period.current?.getFormData() ?? {};
    const startDate = dayOf(values.capitalPositionForecastDate);
    const endDate = dayOf(values.capitalPositionForecastEndDate);
    if (startDate && endDate) return { startDate, endDate };
    message.warning(
      startDate
        ? trStr('结束时间不能为空！！', 'Please enter the last day!')
        : trStr('头寸预测开始时间不能为空！', 'Please enter the first day!'),
    );
    return undefined;
  };
  const calculate = async () => {
    const span = chosen();
    if (!span) return;
    // A kept forecast with rows wins over a new computation, so typed amounts aren't lost. If it
    // was kept without rows, they are computed and its note is carried over.
    const kept = await storedForecast(span);
    // A search that finds nothing leaves a table without rows, which can be kept as well.
    take(kept?.list.length ? kept : { ...(await computedForecast(span)), note: kept?.note });
  };
  const search = async () => {
    const span = chosen();
    if (!span) return;
    const found = await storedForecast(span);
    const { startDate, endDate } = span;
    if (!found) {
      message.warning(
        trStr(
          `未检索到从${startDate}到${endDate}的资金头寸表`,
          `No capital position was kept for ${startDate} to ${endDate}`,
        ),
      );
    }
    // Replaced even when nothing was found, so that the figures of another period don't stay under
    // these dates.
    take(found ?? { list: [] });
  };
  const exportDetails = async () => {
    const span = chosen();
    // Without a period nothing is fetched, and without content nothing is saved.
    const content = span && (await fetchFile(detailsOf(span)));
    if (content) saveAs(content, `头寸明细表(${span.startDate}————${span.endDate}).xlsx`);
  };
  const save = async () => {
    const span = chosen();
    if (!span) return;
    const { list, note } = table.current?.getFormData() ?? {};
    // What was kept for the same two dates is replaced without asking; the answer only decides
    // which message is shown.
    const kept = await storeForecast(span, { list: listIn<PositionRow>(list), note: note as string | undefined });
    message.success(
      kept === 'created'
        ? trStr('保存成功！', 'Saved!')
        : trStr('更新成功！', 'The kept table was brought up to date!'),
    );
  };
  /** Only the rows that are computed are put in place, and only when they differ. */
  const follow = (_: FormValues, { list }: FormValues, page: FormPageHandle) => {
    const typed = listIn<PositionRow>(list);
    const summed = withSums(typed);
    // Putting the sums in place may call this again. They don't depend on the computed cells, so a
    // second pass gives the same amounts and stops: principal 100 and interest 20 make the rents
    // '120.00' both times.
    if (list && !sameAmounts(typed, summed)) void page.updateFormData({ list: summed });
  };
  return (
    <Page
      name={trStr('头寸预测分析', 'Capital position forecast')}
      foot={
        <Foot
          actions={[
            {
              text: trStr('打印', 'Print'),
              icon: <PrinterOutlined />,
              onClick: () =>
                paper.current &&
                printAlone(paper.current, {
                  title: trStr('资金头寸预测分析', 'Capital position forecast'),
                  css: PAPER,
                }),
            },
            { text: trStr('保存', 'Save'), icon: <SaveOutlined />, kind: 'main', onClick: save },
          ]}
        />
      }
    >
      <SysDocument
        ref={period}
        code="capitalPositionForecast"
        serviceName="financing"
        isKeptByOwner
        offered={{ onCalculate: calculate, onCalculateQuery: search, myExport: exportDetails }}
      />
      <div ref={paper}>
        <SysDocument
          key={shown.key}
          ref={table}
          code="capitalPositionForecastData"
          serviceName="contract"
          initFormData={{ ...shown.forecast }}
          onFormChange={follow}
        />
      </div>
    </Page>
  );
}
