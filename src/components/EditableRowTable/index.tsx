/*
 * Keeps a list of named rows in component state and lets the user add, save and delete them.
 * FormRow, put in as the table's row component, makes a form for its row and passes it down by
 * context; the Save button in the same row picks it up there and hands it to the table with the
 * row's index. Typed text stays in that form until Save copies it into the state. The keys and the
 * rows are two lists matched by index, so a change to the length of one has to be made to the
 * other.
 */
import { Button, Form, type FormInstance, Input, Space } from 'antd';
import { Component, createContext, type HTMLAttributes } from 'react';
import { InnerTable } from '@/components/table/InnerTable';
import { trStr } from '@/core/utilsI18n';

interface Row {
  name?: string;
}

interface State {
  dataSource: Row[];
}

/**
 * Stays undefined outside a FormRow; save then validates nothing and leaves the rows alone.
 */
const RowForm = createContext<FormInstance<Row> | undefined>(undefined);

/** A table whose rows are edited in place, each with a form of its own. */
export default class EditableRowTable extends Component<object, State> {
  override state: State = { dataSource: [] };
  /** Tells the rows apart, which have no identity of their own: a deleted one takes its form with it. */
  private keys: number[] = [];
  /**
   * Only counts up. If a number were given out again, a new row could take over the form of a
   * deleted one.
   */
  private lastKey = 0;

  private readonly addRow = () => {
    this.lastKey += 1;
    // Set before the state, so that the render which follows already finds a key for the new row.
    this.keys = [...this.keys, this.lastKey];
    this.setState(({ dataSource }) => ({ dataSource: [...dataSource, {}] }));
  };

  private async save(index: number, form: FormInstance<Row> | undefined) {
    try {
      // Rejects while the name is empty; the row then keeps its last saved values and the errors
      // go to the console.
      const values = await form?.validateFields();
      if (values) {
        // The saved values replace the whole row object. Its key survives, as it is looked up by
        // index.
        this.setState(({ dataSource }) => ({ dataSource: dataSource.map((row, at) => (at === index ? values : row)) }));
      }
    } catch (errors) {
      console.error(errors);
    }
  }

  private remove(index: number) {
    this.keys = this.keys.filter((_, at) => at !== index);
    this.setState(({ dataSource }) => ({ dataSource: dataSource.filter((_, at) => at !== index) }));
  }

  override render() {
    return (
      <>
        <InnerTable
          rowKey={(row) => this.keys[this.state.dataSource.indexOf(row)] ?? 0}
          dataSource={this.state.dataSource}
          components={{ body: { row: FormRow } }}
          columns={[
            { title: 'name', render: (_, row) => <NameCell name={row.name} /> },
            {
              title: 'operation',
              width: 180,
              render: (_, _row, index) => (
                <RowForm.Consumer>
                  {(form) => (
                    <Space>
                      <Button type="link" size="small" onClick={() => void this.save(index, form)}>
                        Save
                      </Button>
                      <Button type="link" size="small" onClick={() => this.remove(index)}>
                        Delete
                      </Button>
                    </Space>
                  )}
                </RowForm.Consumer>
              ),
            },
          ]}
        />
        <Button onClick={this.addRow} style={{ marginTop: 16 }}>
          addRow
        </Button>
      </>
    );
  }
}

function FormRow(props: HTMLAttributes<HTMLTableRowElement>) {
  // Lives as long as the row's key does. The form around it has component={false}, as a form
  // element may not stand between a table body and its rows.
  const [form] = Form.useForm<Row>();
  return (
    <Form form={form} component={false}>
      <RowForm.Provider value={form}>
        <tr {...props} />
      </RowForm.Provider>
    </Form>
  );
}

const NameCell = ({ name }: Row) => (
  <Form.Item
    name="name"
    initialValue={name}
    rules={[{ required: true, message: trStr('名称不能为空', 'The name is missing') }]}
    style={{ margin: 0 }}
  >
    <Input />
  </Form.Item>
);
