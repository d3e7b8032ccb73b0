import Ionicons from '@expo/vector-icons/Ionicons';

export const loadIconFont = () => Ionicons.loadFont();
