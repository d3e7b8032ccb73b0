import { Image } from 'expo-image';
import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, View } from 'react-native';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';

const GROUND = '#3A2A66';

/** Leads back to everything that is on the plaza. */
export function PlazaBanner({ onPress }: { onPress: () => void }) {
  const { t } = useLanguage();
  const title = t('community.home.plazaModeSwitch');
  return (
    <Pressable label={title} onPress={onPress} style={styles.banner}>
      <Image accessibilityLabel="" source={require('@/assets/images/campus-lake.webp')} contentFit="cover" contentPosition="bottom" style={styles.picture} />
      <LinearGradient
        colors={[GROUND, '#3A2A66d9', '#3A2A6600']}
        locations={[0.35, 0.6, 1]}
        start={{ x: 0, y: 0 }}
        end={{ x: 1, y: 0 }}
        style={StyleSheet.absoluteFill}
      />
      <View style={styles.tag}>
        <Text style={styles.tagText}>{t('community.home.campusPlaza')}</Text>
      </View>
      <Text variant="heading" style={styles.white}>
        {title}
      </Text>
      <Text variant="secondary" style={styles.description}>
        {t('community.home.plazaModeDescription')}
      </Text>
      <View style={styles.dots} aria-hidden>
        <View style={[styles.dot, styles.lit]} />
        <View style={styles.dot} />
        <View style={styles.dot} />
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  banner: { minHeight: 100, padding: 16, borderRadius: 16, overflow: 'hidden', alignItems: 'flex-start', backgroundColor: GROUND },
  picture: { position: 'absolute', top: 0, bottom: 0, right: 0, width: '62%' },
  tag: { paddingHorizontal: 8, paddingVertical: 1, marginBottom: 4, borderRadius: 10, backgroundColor: 'rgba(255,255,255,0.18)' },
  tagText: { color: '#fff', fontSize: 12, lineHeight: 18, fontWeight: '600' },
  white: { color: '#fff' },
  description: { color: '#eeeaf7', maxWidth: '82%' },
  dots: { position: 'absolute', right: 16, bottom: 12, flexDirection: 'row', gap: 5 },
  dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: 'rgba(255,255,255,0.55)' },
  lit: { width: 15, backgroundColor: '#fff' },
});
