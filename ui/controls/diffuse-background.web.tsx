import { View } from 'react-native';
import { sheet } from './element-style';

/** The browser draws the same two clouds as a picture of one box. */
export const DiffuseBackground = ({ visible = true }: { visible?: boolean }) =>
  visible && <View aria-hidden style={styles.layer} />;

const styles = sheet({
  layer: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    height: 420,
    pointerEvents: 'none',
    backgroundImage: [
      'radial-gradient(60% 60% at 100% 10%, rgba(124, 92, 255, 0.1), rgba(124, 92, 255, 0))',
      'radial-gradient(75% 75% at 8% 0%, rgba(22, 119, 255, 0.16), rgba(22, 119, 255, 0))',
    ].join(),
  },
});
