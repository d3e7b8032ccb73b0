import { useVideoPlayer, VideoView } from 'expo-video';
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import { useIsSeen } from '@/utils/shell/use-is-foreground';

/** A silent video that starts over and over, as long as somebody sees it. */
export default function VideoBackground({ uri }: { uri: string }) {
  // The phone stops it behind another app, and doesn't start it again.
  const isSeen = useIsSeen();
  const player = useVideoPlayer(uri, (fresh) => {
    fresh.loop = true;
    fresh.muted = true;
    // It never ends: the phone would never switch its screen off.
    fresh.keepScreenOnWhilePlaying = false;
  });

  useEffect(() => {
    if (isSeen) player.play();
    else player.pause();
  }, [player, isSeen]);

  // Its types for the browser ask for more than its own player offers.
  return <VideoView player={player as never} style={styles.whole} contentFit="cover" nativeControls={false} />;
}

/** A browser gives a video its own size, whatever its edges are told. */
const styles = StyleSheet.create({ whole: { ...StyleSheet.absoluteFill, width: '100%', height: '100%' } });
