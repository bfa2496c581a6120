/** Whoever confirms receipts decides on what customers are let off, not those who apply for it. */
import { at } from '@backend/business/receipts/answers';
import { bodyOf } from '@backend/server/calls';
import type { Routes } from '@backend/server/contract';
import { postWaiver, returnWaiver } from '../waivers';

export const callers = ['verification:verifConfirm'];

export const routes: Routes = {
  'POST /api/archive/waiveWriteOff/post/:id': (call) => {
    postWaiver(call.internals.store, call.params.id ?? '', at(call));
  },
  'POST /api/archive/waiveWriteOff/return/:id': (call) => {
    returnWaiver(call.internals.store, call.params.id ?? '', String(bodyOf(call).backReason ?? ''), at(call));
  },
};
