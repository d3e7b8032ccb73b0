import { Ionicons } from '@expo/vector-icons';
import { Stack } from 'expo-router';
import type { ComponentProps } from 'react';
// eslint-disable-next-line no-restricted-imports
import { StyleSheet, Text, View } from 'react-native';
import { translate } from '@/i18n/lookup';
import type { TextKey } from '@/i18n/texts';

interface FrameProps {
  title: TextKey;
  icon: ComponentProps<typeof Ionicons>['name'];
}

/** A stacked page whose content isn't there yet: its name and a way back. */
export function ComingScreen({ title, icon }: FrameProps) {
  return (
    <>
      <Stack.Screen options={{ title: translate(title), headerShown: true }} />
      <ComingFrame title={title} icon={icon} />
    </>
  );
}

/** A tab whose content isn't there yet. */
export const ComingTab = ComingFrame;

function ComingFrame({ title, icon }: FrameProps) {
  return (
    <View style={styles.page}>
      <Ionicons name={icon} size={40} color="#1677FF" />
      <Text>{translate(title)}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16 },
});
