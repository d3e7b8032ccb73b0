import { useState } from 'react';
import { ActivityIndicator, View } from 'react-native';
import { inBrackets } from '@/i18n/writing';
import { Fold } from '@/ui/controls/fold';
import { Section } from '@/ui/controls/form';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useLoad } from '@/utils/shell/use-load';
import {
  formatReleaseDate,
  loadReleaseInfo,
  olderVersions,
  type ReleaseInfo,
  type VersionHistoryEntry,
} from '@/utils/support/release-notes';

/** What the newest version has brought, and those before it. */
export function WhatsNew() {
  const { t, currentLanguage } = useLanguage();
  const styles = useStyles();
  const { data: release, loading } = useLoad(() => loadReleaseInfo(currentLanguage), [currentLanguage]);
  return (
    <Section title={t('aboutPage.whatsNew')}>
      {loading ? (
        <View role="status" style={[styles.content, styles.waiting]}>
          <ActivityIndicator size="small" />
          <Text variant="secondary">{t('aboutPage.loadingReleaseNotesGeneric')}</Text>
        </View>
      ) : release ? (
        <Release key={`${currentLanguage} ${release.version}`} release={release} />
      ) : (
        <Text variant="secondary" style={styles.content}>
          {t('aboutPage.releaseNotesUnavailableGeneric')}
        </Text>
      )}
    </Section>
  );
}

function Release({ release }: { release: ReleaseInfo }) {
  const { t, currentLanguage } = useLanguage();
  const styles = useStyles();
  const [isOpen, setOpen] = useState(false);
  const older = olderVersions(release);
  const date = formatReleaseDate(release.releaseDate, currentLanguage);
  const released = date && ` · ${t('aboutPage.releasedOn', { date })}`;
  const show = t('aboutPage.showVersionHistory') + inBrackets(`${older.length}`, currentLanguage);
  const toggle = isOpen ? t('aboutPage.hideVersionHistory') : show;
  return (
    <>
      <View style={styles.content}>
        <Text style={styles.about}>{t('aboutPage.latestVersion', { version: release.version }) + released}</Text>
        <Text style={styles.notes}>{release.releaseNotes || t('aboutPage.noReleaseNotesGeneric')}</Text>
      </View>
      {older.length > 0 && (
        <>
          <Fold open={isOpen}>
            {older.map((entry) => (
              <OlderVersion key={`${entry.version} ${entry.date}`} entry={entry} />
            ))}
          </Fold>
          <Pressable label={toggle} expanded={isOpen} onPress={() => setOpen(!isOpen)} style={[styles.toggle, styles.divided]}>
            <Text variant="label" style={styles.link}>
              {toggle}
            </Text>
            <Icon name={isOpen ? 'chevron-up' : 'chevron-down'} size={16} color="brandText" />
          </Pressable>
        </>
      )}
    </>
  );
}

function OlderVersion({ entry: { version, date, notes } }: { entry: VersionHistoryEntry }) {
  const { t, currentLanguage } = useLanguage();
  const styles = useStyles();
  return (
    <View style={[styles.older, styles.divided]}>
      <View style={styles.olderHead}>
        <Text style={styles.version}>{version}</Text>
        <Text style={styles.about}>{formatReleaseDate(date, currentLanguage)}</Text>
      </View>
      <Text variant="secondary" style={styles.olderNotes}>
        {notes || t('aboutPage.noVersionNotes')}
      </Text>
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  content: { gap: 6, padding: 16 },
  waiting: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  about: { fontSize: 13, lineHeight: 18, color: theme.textSecondary },
  notes: { fontSize: 15, lineHeight: 24 },
  divided: { marginHorizontal: 16, borderTopWidth: 1, borderTopColor: theme.separator },
  older: { gap: 4, paddingVertical: 12 },
  olderHead: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  version: { fontSize: 15, lineHeight: 20, fontWeight: '600', fontVariant: ['tabular-nums'] },
  olderNotes: { lineHeight: 22 },
  toggle: { minHeight: 48, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 6 },
  link: { color: theme.brandText, fontWeight: '600' },
}));
