import { StyleSheet, View } from 'react-native';
import { sheet } from '@/ui/controls/element-style';
import { SKY } from './card';

export const Sky = () => <View style={[StyleSheet.absoluteFill, styles.sky]} />;

const styles = sheet({ sky: { backgroundImage: `linear-gradient(${SKY.join()})` } });
