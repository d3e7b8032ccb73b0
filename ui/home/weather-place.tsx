import { useState } from 'react';
import { ActivityIndicator, Keyboard, View } from 'react-native';

import { Pressable } from '@/ui/controls/pressable';
import { SearchField } from '@/ui/controls/search-field';
import { Text } from '@/ui/controls/text';

import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { changeWeatherLocation } from '@/utils/home/home';
import { searchWeatherLocations, type WeatherLocation } from '@/utils/home/weather';
import { createRuns } from '@/utils/shell/runs';
import type { PlaceSearch } from './weather-module';

interface WeatherPlaceProps {
  place?: WeatherLocation;
  search: PlaceSearch;
  onSearch: (search: PlaceSearch) => void;
}

const describe = (...parts: string[]) => parts.filter(Boolean).join(' · ');

/** For which place Home tells the weather. */
export function WeatherPlace({ place, search, onSearch }: WeatherPlaceProps) {
  const { t, currentLanguage } = useLanguage();
  const { theme } = useTheme();
  const styles = useStyles();
  const [isSearching, setSearching] = useState(false);
  const [runs] = useState(createRuns);
  const { text, places, message } = search;

  function stop() {
    runs.stop();
    setSearching(false);
  }

  async function find() {
    if (!text.trim()) {
      stop();
      return onSearch({ text, places: [] });
    }
    // What is found stands below the field.
    Keyboard.dismiss();
    const run = runs.start();
    setSearching(true);
    onSearch({ text, places });
    const found = await searchWeatherLocations(text, currentLanguage);
    if (!run.isCurrent()) return;
    setSearching(false);
    const problem = found ? 'home.weatherSearchNoResults' : 'common.networkConnectionFailed';
    onSearch({ text, places: found ?? [], message: found?.length ? undefined : problem });
  }

  function choose(chosen?: WeatherLocation) {
    stop();
    changeWeatherLocation(chosen);
    const done = chosen ? 'home.weatherLocationUpdated' : 'home.weatherAutoLocationEnabled';
    onSearch({ text: chosen?.name ?? '', places: [], message: done });
  }

  return (
    <View style={styles.editor}>
      <View style={styles.head}>
        <Text variant="label" role="heading" style={styles.title}>
          {t('home.weatherLocation')}
        </Text>
        {place && (
          <Pressable label={t('home.weatherUseAutoLocation')} onPress={() => choose()} style={styles.link}>
            <Text variant="label" style={styles.linkText}>
              {t('home.weatherUseAutoLocation')}
            </Text>
          </Pressable>
        )}
      </View>
      <Text variant="secondary">
        {place ? describe(place.name, place.admin1, place.country) : t('home.weatherAutoLocation')}
      </Text>
      <View style={styles.search}>
        <SearchField
          inset
          label={t('home.weatherSearchPlaceholder')}
          text={text}
          onChange={(typed) => {
            // An answer to other words would only confuse.
            stop();
            onSearch({ ...search, text: typed });
          }}
          onSubmit={() => void find()}
          style={styles.field}
        />
        <Pressable
          label={t('home.search')}
          disabled={isSearching}
          aria-busy={isSearching}
          onPress={() => void find()}
          style={styles.button}
        >
          {/* Keeps its width while it turns. */}
          <Text style={[styles.buttonText, isSearching && styles.hidden]}>{t('home.search')}</Text>
          {isSearching && <ActivityIndicator size="small" color={theme.brand} style={styles.spinner} />}
        </Pressable>
      </View>
      <View aria-live="polite">{message && <Text variant="secondary">{t(message)}</Text>}</View>
      {places.map((found) => {
        const region = describe(found.admin1, found.country);
        return (
          <Pressable
            key={`${found.latitude},${found.longitude}`}
            label={[found.name, region].filter(Boolean).join(', ')}
            onPress={() => choose(found)}
            style={styles.place}
          >
            <Text style={styles.name}>{found.name}</Text>
            {!!region && <Text variant="secondary">{region}</Text>}
          </Pressable>
        );
      })}
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  editor: { gap: 4, paddingTop: 4, borderTopWidth: 1, borderTopColor: theme.separator },
  head: { flexDirection: 'row', alignItems: 'center', minHeight: 44, marginBottom: -8, gap: 12 },
  title: { flex: 1, fontWeight: '600' },
  link: { minHeight: 44, justifyContent: 'center', maxWidth: '60%' },
  linkText: { color: theme.brandText, textAlign: 'right' },
  search: { flexDirection: 'row', alignItems: 'center', gap: 8, marginTop: 8 },
  field: { flex: 1 },
  button: { minHeight: 44, minWidth: 56, paddingHorizontal: 8, alignItems: 'center', justifyContent: 'center' },
  buttonText: { fontSize: 15, lineHeight: 20, fontWeight: '600', color: theme.brandText },
  hidden: { opacity: 0 },
  spinner: { position: 'absolute' },
  place: { minHeight: 56, justifyContent: 'center', borderTopWidth: 1, borderTopColor: theme.separator },
  name: { fontSize: 16, lineHeight: 22 },
}));
