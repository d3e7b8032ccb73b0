import { LinearGradient } from 'expo-linear-gradient';
import { lazy, Suspense, useEffect, useRef, useState, type ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';
import { DiffuseBackground } from '@/ui/controls/diffuse-background';
import { useTheme } from '@/ui/providers/theme';
import { createRuns } from '@/utils/shell/runs';
import { handleMediaLoadError, loadBackgroundMedia, type BackgroundMediaType } from '@/utils/timetable/background-media';
import type { UserSettings } from '@/utils/timetable/display-settings';
import { DAY_HEADER_HEIGHT } from './day-header';
import { getTableGradient, getTimetableColors, usesDefaultGradient } from './look';
import { GRID_MARGIN, TIME_COLUMN_WIDTH } from './time-slot-column';

/** Few tables have a picture or a video, so what draws them is loaded only for those. Where it doesn't come, the classes stand alone. */
const fetched = <Props extends object>(load: () => Promise<{ default: ComponentType<Props> }>) =>
  lazy<ComponentType<Props>>(() =>
    load().catch((error) => {
      console.warn('What draws the background could not be fetched:', error);
      return { default: () => null };
    }),
  );

const PictureBackground = fetched(() => import('./picture-background'));
const VideoBackground = fetched(() => import('./video-background'));

interface BackgroundLayerProps {
  settings: UserSettings;
  tableId: string | undefined;
  /** Where the week pages begin. */
  pagesTop: number;
  /** How much is seen of a picture or video; white lies over the rest. */
  strength?: number;
}

/** What lies behind the whole tab: a picture, a video, a gradient or a plain colour. */
export function BackgroundLayer({ settings, tableId, pagesTop, strength = 1 }: BackgroundLayerProps) {
  const { isDark } = useTheme();
  const { tableBackgroundType: type, tableBackgroundImage, tableBackgroundVideo, tableBackgroundColor } = settings;
  const picture = useBackgroundMedia('image', type === 'image' ? tableBackgroundImage?.trim() : '', tableId);
  const video = useBackgroundMedia('video', type === 'video' ? tableBackgroundVideo?.trim() : '', tableId);

  const { veil } = getTimetableColors(settings, false, isDark);

  return (
    <View style={[styles.layer, type === 'color' && { backgroundColor: tableBackgroundColor || '#ffffff' }]}>
      {type !== 'color' && <LinearGradient colors={getTableGradient(settings, isDark)} style={StyleSheet.absoluteFill} />}
      {usesDefaultGradient(settings) && <DiffuseBackground visible={!isDark} />}
      <Suspense fallback={null}>
        {picture.uri && <PictureBackground uri={picture.uri} onError={picture.repair} />}
        {video.uri && <VideoBackground key={video.uri} uri={video.uri} />}
      </Suspense>
      {strength < 1 && (picture.uri || video.uri) && (
        <View style={[StyleSheet.absoluteFill, { backgroundColor: `rgba(255, 255, 255, ${1 - strength})` }]} />
      )}
      {veil && (
        <>
          <View style={{ height: pagesTop + DAY_HEADER_HEIGHT, backgroundColor: veil }} />
          <View style={[styles.besideTimes, { backgroundColor: veil }]} />
        </>
      )}
    </View>
  );
}

/** The phone's own copy of a picture or video, fetched when there is none; until then its address on the web. */
function useBackgroundMedia(mediaType: BackgroundMediaType, address = '', tableId: string | undefined) {
  const [copy, setCopy] = useState({ address: '', uri: '' });
  const [runs] = useState(createRuns);
  const retryCountRef = useRef(0);
  const isRedownloadingRef = useRef(false);

  useEffect(() => {
    const run = runs.start();
    retryCountRef.current = 0;
    if (!/^https?:/i.test(address)) return;
    loadBackgroundMedia({ mediaType, remoteUrl: address, tableId }).then(
      (uri) => {
        if (run.isCurrent()) setCopy({ address, uri });
      },
      (error) => console.warn('The background has no copy on the phone:', error),
    );
  }, [mediaType, address, tableId, runs]);

  return {
    uri: copy.address === address ? copy.uri : address,
    repair: () =>
      void handleMediaLoadError({
        mediaType,
        remoteUrl: address,
        currentTableId: tableId,
        retryCountRef,
        isRedownloadingRef,
        setLocalUri: (uri) => setCopy({ address, uri }),
      }),
  };
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  besideTimes: { flex: 1, width: GRID_MARGIN + TIME_COLUMN_WIDTH },
});
