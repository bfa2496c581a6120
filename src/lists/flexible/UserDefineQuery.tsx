import { Component } from 'react';
import type { QueryListController } from '../QueryListController';
import type { ConditionRow } from '../query/search';

export default class UserDefineQuery extends Component<{ queryCode: string; list: QueryListController }> {
  conditionRows(): readonly ConditionRow[] {
    return [];
  }
  override render() {
    return null;
  }
}
