import {
  ActivityIndicator,
  FlatList,
  Image,
  Linking,
  Modal,
  Platform,
  RefreshControl,
  ScrollView,
  SectionList,
  StyleSheet,
  Text,
  TextInput,
  TouchableOpacity,
  View,
} from 'react-native';
import { AppWebView } from '@/ui/controls/web-view';
import { ToolAlert } from '@/utils/explore/tool-callbacks';

/** What page scripts build with: the platform's own texts and fields, as they know them from elsewhere. */
export const PAGE_COMPONENTS = {
  View,
  Text,
  StyleSheet,
  TouchableOpacity,
  ScrollView,
  Image,
  ActivityIndicator,
  TextInput,
  FlatList,
  SectionList,
  RefreshControl,
  Modal,
  Alert: ToolAlert,
  Linking,
  Platform,
  WebView: AppWebView,
};
