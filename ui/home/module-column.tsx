import { View } from 'react-native';
import { HintCard } from '@/ui/controls/hint-card';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { home, toggleModule, useHome } from '@/utils/home/home';
import type { HomeModule } from '@/utils/home/modules';
import { EDIT_BORDER, EDIT_PADDING, getCardStyle } from './card';
import { HOME_MODULE_META } from './modules';

/** The modules one below the other; while Home is edited, also the hidden ones. */
export function ModuleColumn() {
  const layout = useHome((home) => home.layout);
  const isEditing = useHome((home) => home.isEditing);
  const shown = layout.filter(({ enabled }) => enabled || isEditing);
  if (shown.length === 0) return <NoModules />;
  return shown.map((module) => <ModuleCard key={module.id} module={module} isEditing={isEditing} />);
}

function ModuleCard({ module: { id, enabled }, isEditing }: { module: HomeModule; isEditing: boolean }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const { title, Body } = HOME_MODULE_META[id];
  return (
    <View style={isEditing && [styles.edited, !enabled && styles.hidden]}>
      {isEditing && <EditBar module={{ id, enabled }} />}
      {enabled ? (
        <Body />
      ) : (
        <View style={styles.placeholder}>
          <Text variant="label" style={styles.quiet}>
            {t(title)}
          </Text>
          <Text style={[styles.small, styles.quiet]}>{t('home.hiddenModulePlaceholder')}</Text>
        </View>
      )}
    </View>
  );
}

function EditBar({ module: { id, enabled } }: { module: HomeModule }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const { title, subtitle, icon } = HOME_MODULE_META[id];
  return (
    <View style={styles.bar}>
      <View style={styles.disc}>
        <Icon name={icon} size={20} color="brand" />
      </View>
      <View style={styles.texts}>
        <Text variant="label" role="heading" style={styles.title}>
          {t(title)}
        </Text>
        <Text style={[styles.small, styles.quiet]}>{t(subtitle)}</Text>
      </View>
      <Pressable label={t(title)} role="switch" checked={enabled} onPress={() => toggleModule(id)} style={styles.eye}>
        <Icon name={enabled ? 'eye-outline' : 'eye-off-outline'} size={20} color={enabled ? 'brand' : 'textSecondary'} />
      </Pressable>
    </View>
  );
}

function NoModules() {
  const { t } = useLanguage();
  const styles = useStyles();
  return (
    <View style={styles.none}>
      <HintCard
        picture="grid-outline"
        text={t('home.noModulesShown')}
        hint={t('home.noModulesShownDesc')}
        action={{ title: t('home.goToEditHome'), onPress: () => home.set({ isEditing: true }) }}
      />
    </View>
  );
}

const useStyles = makeStyles((theme, isDark) => ({
  edited: {
    gap: 12,
    padding: EDIT_PADDING,
    borderRadius: 16,
    borderWidth: EDIT_BORDER,
    borderColor: theme.border,
    backgroundColor: theme.card,
  },
  hidden: { opacity: 0.9 },
  bar: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  disc: {
    width: 36,
    height: 36,
    borderRadius: 18,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: theme.brandSoft,
  },
  texts: { flex: 1 },
  title: { fontWeight: '600' },
  small: { fontSize: 12, lineHeight: 16 },
  quiet: { color: theme.textSecondary },
  eye: { width: 44, height: 44, marginRight: -12, alignItems: 'center', justifyContent: 'center' },
  placeholder: {
    minHeight: 52,
    alignItems: 'center',
    justifyContent: 'center',
    padding: 8,
    borderRadius: 12,
    backgroundColor: theme.background,
  },
  none: getCardStyle(theme, isDark),
}));
