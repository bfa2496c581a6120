import { AxisChart, type AxisChartProps } from './AxisChart';

/** A line for each group over the periods. */
export const GroupLineChart = (props: Omit<AxisChartProps, 'mark'>) => <AxisChart mark="line" {...props} />;
