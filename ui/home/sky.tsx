import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet } from 'react-native';
import { SKY } from './card';

/** Behind the whole page, in the light theme. */
export const Sky = () => <LinearGradient colors={SKY} style={StyleSheet.absoluteFill} />;
