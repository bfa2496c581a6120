/** Reads and writes what belongs to a user's forecast, and starts it. */
import { type BusinessDocument, type FormValues, strict, whereForm } from '@/core/documents';
import { dispatch } from '@/core/store';
import { signedInUser } from '@/core/user';
import { listIn } from '@/core/values';
import './models/forecastTool';
import { AMORTISATION, type Booking, type ForecastInput, INPUT, OUTPUT, type Scenario, SETTING } from './records';

type Input = BusinessDocument<ForecastInput>;

const ofUser = (userId: string, more: FormValues = {}) => ({
  searchFactors: whereForm({ receiverId: userId, ...more }),
});

export async function getSettingInfo(userId: string) {
  const [setting] = await strict.getDocumentsByCondition({ payLoad: { ...SETTING, ...ofUser(userId) } });
  return setting;
}

export const scenariosOf = (setting: Awaited<ReturnType<typeof getSettingInfo>>): readonly Scenario[] =>
  listIn<Scenario>(setting?.content.formData.basicSetting);

/** What can be chosen in the search of the results. */
export async function getRatingReportDataSource() {
  const setting = await getSettingInfo(signedInUser().currentUser?.id ?? '');
  return scenariosOf(setting).map(({ senario }) => ({ value: senario, label: senario, enName: senario }));
}

export const getInputData = (userId: string): Promise<Input[]> =>
  strict.getDocumentsByCondition({ payLoad: { ...INPUT, ...ofUser(userId) } });

/** What was planned for a month; nothing where there is no plan. */
export async function getNBAmount(date: string, userId: string) {
  const [input] = await strict.getDocumentsByCondition({ payLoad: { ...INPUT, ...ofUser(userId, { date }) } });
  const { inputInfo } = input?.content.formData ?? {};
  if (!inputInfo) return {};
  return {
    date,
    senario: inputInfo.map((one) => one.senario),
    newBookingAmount: inputInfo.map((one) => one.newBookingAmount),
  };
}

export async function getOutputSenario(userId: string) {
  const [output] = await strict.getDocumentsByCondition({ payLoad: { ...OUTPUT, ...ofUser(userId) } });
  return output;
}

export const deleteOutputData = (userId: string) =>
  strict.deleteDocumentsByCondition({ payLoad: { ...OUTPUT, ...ofUser(userId) } });
export const deleteForecastAmort = (userId: string) =>
  strict.deleteDocumentsByCondition({ payLoad: { ...AMORTISATION, ...ofUser(userId) } });

/** The new plan takes the place of the old one: months that both have stay the same documents. */
export async function storeInput(
  userId: string,
  months: readonly Pick<ForecastInput, 'date' | 'inputInfo'>[],
): Promise<void> {
  const before = await getInputData(userId);
  const known = new Map(before.map(({ uniqueId, content }) => [content.formData.date, uniqueId]));
  const documents = months.map((month) => {
    const id = known.get(month.date);
    return { ...(id && { id, uniqueId: id }), content: { formData: { receiverId: userId, ...month } } };
  });
  await strict.upsertDocuments({ ...INPUT, documents });
  const dates = new Set(months.map(({ date }) => date));
  const ids = before.flatMap(({ uniqueId, content }) => (dates.has(content.formData.date) ? [] : uniqueId));
  if (ids.length) await strict.deleteDocuments({ ...INPUT, ids });
}

/** The plan with the chosen scenarios only; beside that each of its rows in its place, or null. */
export const requestFor = (inputs: readonly Input[], chosen: readonly string[]) =>
  inputs.map((input) => {
    const rows = listIn<Booking>(input.content.formData.inputInfo);
    const isChosen = ({ senario }: Booking) => chosen.includes(senario);
    const formData = {
      ...input.content.formData,
      inputInfo: rows.filter(isChosen),
      inputInfoFilter: rows.map((row) => (isChosen(row) ? row : null)),
    };
    return { ...input, content: { ...input.content, formData } };
  });

/** Resolves with whether the server has begun to compute. */
export function startForecast(inputs: readonly Input[], chosen: readonly string[]): Promise<boolean> {
  return new Promise((resolve, reject) => {
    dispatch({
      type: 'forecastTool/createForecast',
      inputArray: requestFor(inputs, chosen),
      callback: (reply) => resolve(String(reply?.code) === '200'),
    }).catch(reject);
  });
}
