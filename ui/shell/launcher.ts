export { addListener, initial, setItems } from 'expo-quick-actions';
