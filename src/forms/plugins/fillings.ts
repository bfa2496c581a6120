/** Fields that are filled just before a document is stored. */
import dayjs, { type Dayjs } from '@/core/dayjs';
import type { RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';

export const beforeSave: Rules['beforeSave'] = {
  async receiptApply({ state, fill }, { serial }) {
    const { receiptNo } = state.currentFormData;
    const isMissing = receiptNo === undefined || receiptNo === null || receiptNo === ' ';
    const address = '/api/param/serialNumber?moduleCode=receipt&pattern=00000';
    // A missing number becomes "1" and the counted serial, so a serial of 00007 makes 100007. A
    // number already there is filled in unchanged, and no serial is drawn for it.
    fill({ receiptNo: isMissing ? `1${await serial(address, '编号生成失败,请联系管理员！')}` : receiptNo });
    return true;
  },

  formatDateToYYYYMMDD({ params, state, fill }) {
    // Missing, empty or non-text parameters fall back to this format.
    const format = typeof params === 'string' && params ? params : 'YYYY-MM-DD';
    // Only dayjs objects count; a date held as text is left as it is.
    const dates = Object.entries(state.currentFormData).filter((entry): entry is [string, Dayjs] =>
      dayjs.isDayjs(entry[1]),
    );
    // One call fills the dates together, and none is made without a date.
    if (dates.length) fill(Object.fromEntries(dates.map(([name, date]) => [name, date.format(format)])));
    return true;
  },
};

export const settings: RuleSettings = {
  beforeSave: {
    formatDateToYYYYMMDD: { params: { kind: 'text', label: ['日期格式', 'Format'], default: 'YYYY-MM-DD' } },
  },
};

export const titles: RuleTitles = {
  beforeSave: {
    receiptApply: ['生成收据申请编号', 'Numbers an application for a receipt'],
    formatDateToYYYYMMDD: ['日期只保留年月日', 'Dates without the time'],
  },
};
