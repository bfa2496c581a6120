/*
 * Builds one released assessment of a sample customer. The company's facts come from companyOf and
 * the checklist from the sample parameters, so both follow their sources. Days are counted from
 * today, which keeps the sample recent.
 */
import { companyOf } from '@backend/story/customers';
import { day, idOf, released, userId } from '@backend/story/records';
import { examples as params } from './pm_param';

/**
 * The founding date is turned round for the form, so that '2010-05-20' would read '20-05-2010'.
 * Fields ending in 1 belong to the first customer in custIds, here the only one.
 */
const { id, name, english, number, legalPerson, shareholders, founded } = companyOf('cust1007');
/**
 * Without this parameter the checklist is simply empty. Of the questions found, the first fourteen
 * are answered '0' and any later ones '1', so their order in the parameter matters.
 */
const questions = params.find(({ typeName }) => typeName === 'introducerQuestion')?.items ?? [];

/** The manufacturer brings the lessees of its programme, and was admitted for it. */
const formData = {
  custIds: [id],
  bpName1: name,
  englishName1: english,
  custCode1: number,
  foundation1: founded.split('-').reverse().join('-'),
  isicCode1: '3250: 医疗器械制造',
  BpNumber: number,
  purposeOfRequest1: '0',
  introducerTypeOrSubtype1: '1',
  dateOfNextReview1: day(165),
  isRating1: '0',
  rating1: '3级',
  ratingMethod1: 'N/A',
  shareholder1: shareholders.map(([owner, share]) => `${owner}(${share}%)`).join(),
  contactInformation1: '联系人:常宁,联系人角色:经办人,手机号码:13700000701,Email地址:contact1007-1@example.com',
  addressChanged: '1',
  lastSales: 0,
  managers: 'N/A',
  lastSalesText: 'N/A',
  AdverseInformationCheck: [{ custName: name, result: '0' }],
  overview1_3: '影像和超声诊断设备制造，产品销往全国二级以上医院和民营体检机构。',
  overview2_3: '采购其设备的基层医疗机构，每年约25家。',
  overview4_3: '不收取佣金，按厂商合作方案执行。',
  overview5_3: '0',
  overview6_3: '0',
  overview7_3: '0',
  overview8_3: '0',
  introducerOnSiteVisit: '1',
  visitDate: day(-215),
  meetingPlace: '上海市浦东新区张江路1066号',
  sales: userId('wutong'),
  legalRepresentative: legalPerson,
  sceneVisitLog: '生产线正常运行，装配车间当日有四台设备待发货。',
  checklist: questions.map(({ name: itemId, shortName: item }, at) => ({ itemId, item, result: at < 14 ? '0' : '1' })),
  checklist0: 'Details with regard to Appendix Checklist: \n\n',
  CAname: '李娜',
  CAgroupId: 'org-risk',
  CAFirstSaveTime: `${day(-205)} 10:20:00`,
  FirstSubmitTime: day(-205),
  _isValidate: true,
};

/**
 * The release 200 days ago has to come after the visit at 215 and the first submission at 205
 * days; whoever moves one of these days should keep that order.
 */
export const examples = [
  released(idOf('assessment', id), formData, { by: 'wutong', on: -200, schemaUniqueCode: 'fullAssessment' }),
];
