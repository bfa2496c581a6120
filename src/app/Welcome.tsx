/**
 * Draws a fixed word of welcome, without props or state.
 */
export default function Welcome() {
  return <div style={{ padding: 24 }}>welcome</div>;
}
