/*
 * Describes the list pages around reviews as data: where each is found, which query fills it, what
 * a link opens and which parts are hidden. Two things wait until they are needed: the props of the
 * meetings are worked out by a function, and the code that generates files is imported when its
 * handler runs.
 */
import { signedInUser } from '@/core/user';
import type { ListRoute } from '@/lists/contract';

const CONFERENCE = '/ConferManage/CreateConference';

export const lists: ListRoute[] = [
  {
    path: '/ConferManage/ReviewMeetings',
    title: ['评审会议', 'Review meetings'],
    list: 'meetingManagementQuery',
    service: 'contract',
    record: '/ConferManage/ReviewMeeting',
    link: { column: 'meetingNo', opens: '/ConferManage/ReviewMeeting?id={id}' },
    hide: ['remove', 'selection', 'operations'],
    // A function, so the roles are read at the call and not when the module loads. Without a role
    // CRO, or without roles, there is no add button.
    props: () => ({
      noAddButton: !signedInUser().userRole?.some(({ code }) => code === 'CRO'),
      sortFactors: [{ field: ['createdTime'], direction: 'descend' }],
    }),
  },
  {
    path: '/ConferManage/FileGeneration',
    title: ['评审文件', 'Review papers'],
    list: 'reviewPapersQuery',
    service: 'contract',
    hide: ['add', 'remove', 'operations'],
    handlers: { generateResolutions: async (list) => (await import('./generating')).generateResolutions(list) },
  },
  {
    path: '/ConferManage/ConferenceManagement',
    title: ['会议管理', 'Conferences'],
    list: 'conferenceManagementQuery',
    service: 'contract',
    record: CONFERENCE,
    link: { column: 'conferenceName', opens: `${CONFERENCE}?id={id}` },
    hide: ['remove', 'selection', 'operations'],
  },
];
