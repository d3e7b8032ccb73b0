import { useLanguage } from '@/ui/providers/language';
import { signInAndReturn } from '@/utils/http/session';
import { HintCard } from './hint-card';
import { Loading } from './loading';
import type { ScreenLoad } from './screen';

/** Stands where a load will show its data: it waits, asks for an account, or has failed. */
export function LoadHint({ state: { loading, guest, error, reload } }: { state: ScreenLoad }) {
  const { t } = useLanguage();
  if (loading) return <Loading />;
  if (guest) {
    const signIn = { title: t('profile.goLogin'), onPress: signInAndReturn };
    return <HintCard picture="guest" text={t('profile.loginFirst')} action={signIn} />;
  }
  return (
    <HintCard
      picture="offline"
      text={t('common.loadFailed')}
      hint={error instanceof Error ? error.message : undefined}
      action={{ title: t('common.retry'), onPress: () => void reload() }}
    />
  );
}
