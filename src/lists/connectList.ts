import type { Ref } from 'react';
import '@/admin/params/models/params';
import '@/user/models/user';
import { connectStore } from '@/core/store';
import type { DrawnByCode } from '@/engine/handed';
import { withOffered } from '@/engine/offered';
import './lists.css';

const connect = connectStore(withOffered(({ user, params }) => ({ user, currentUser: user?.currentUser, params })));

/** Gives a list the user, the parameter items and `dispatch`; a ref reaches the list itself. */
export const connectList = <P extends object, L>(list: new (props: never) => L) =>
  connect(list as never) as unknown as DrawnByCode<P & { ref?: Ref<L> }>;
