/*
 * Makes a form widget that picks several scenarios from a drop-down; drawing and texts share one
 * option source, so both work from the same loaded list.
 */
import { widget } from '@/engine/frame';
import { choiceOf, ManyDropDown, type OptionSource, optionTexts } from '@/forms/widgets/parts/options';
import { getRatingReportDataSource } from '../forecast';

/** Those that the user has defined. */
const scenarios: OptionSource = { key: () => 'scenarios', load: getRatingReportDataSource };

export const ScenariosWidget = widget<unknown>({
  title: ['选择多个模拟类型', 'Several scenarios'],
  draw: choiceOf(scenarios, ManyDropDown),
  ...optionTexts(scenarios),
  without: ['processors'],
});
