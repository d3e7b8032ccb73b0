import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import { scheduleApi } from '@/api/schedule';
import type { TextKey } from '@/i18n/texts';
import { Button } from '@/ui/controls/button';
import { Loading } from '@/ui/controls/loading';
import { Screen } from '@/ui/controls/screen';
import { Text } from '@/ui/controls/text';
import { Fonts } from '@/ui/providers/palette';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { confirm } from '@/utils/dialogs';
import { request, tokenManager } from '@/utils/http/request';
import { buildSettings } from '@/utils/shell/build-settings';
import { useBusy } from '@/utils/shell/use-busy';

interface ApiTest {
  title: TextKey;
  /** Stands there while the test runs. */
  begun: string;
  failed: TextKey;
  /** Answers with what to show. */
  run: () => Promise<string>;
  disabled?: boolean;
  destructive?: boolean;
}

const asJson = (value: unknown) => JSON.stringify(value, null, 2);

/** Tries out, against the real server, what every other screen relies on. */
export default function ApiDemoScreen() {
  const { t } = useLanguage();
  const styles = useStyles();
  const [testing, whileTesting] = useBusy();
  const [result, setResult] = useState('');
  const { demoUser, demoPassword, demoToken } = buildSettings;
  const fact = (label: TextKey, value: unknown) => t('common.labelled', { label: t(label), value: String(value) });

  const sections: { title: TextKey; tests: ApiTest[] }[] = [
    {
      title: 'apiDemo.basicRequests',
      tests: [
        {
          title: 'apiDemo.testGetRequest',
          begun: t('apiDemo.sendingGetRequest'),
          failed: 'apiDemo.getRequestFailed',
          run: async () => `${t('apiDemo.getRequestSuccess')}\n\n${asJson(await request.get('/api/schedule/tables'))}`,
        },
        {
          title: 'apiDemo.testPostRequest',
          begun: t('apiDemo.sendingPostRequest'),
          failed: 'apiDemo.postRequestFailed',
          run: async () => {
            const reply = await request.post('/api/schedule/tables', {
              tableName: t('apiDemo.testTable'),
              semester: t('apiDemo.testSemester'),
              schoolYear: '2024-2025',
              startDate: '2024-09-01',
              maxWeek: 20,
              isDefault: false,
            });
            return `${t('apiDemo.postRequestSuccess')}\n\n${asJson(reply)}`;
          },
        },
        {
          title: 'apiDemo.useApiService',
          begun: t('apiDemo.callingApiService'),
          failed: 'apiDemo.apiServiceFailed',
          run: async () => {
            const { success, data } = await scheduleApi.getTables();
            const found = `${fact('apiDemo.success', success)}\n${fact('apiDemo.data', asJson(data))}`;
            return `${t('apiDemo.apiServiceSuccess')}\n\n${found}`;
          },
        },
      ],
    },
    {
      title: 'apiDemo.encryption',
      tests: [
        {
          title: 'apiDemo.testEncryptedRequest',
          begun: t('apiDemo.sendingEncryptedRequest'),
          failed: 'apiDemo.encryptedRequestFailed',
          disabled: !demoUser || !demoPassword,
          run: async () => {
            const body = { username: demoUser, password: demoPassword };
            const reply = await request.post('/api/login', body, { encrypt: true });
            const answer = `${t('apiDemo.requestEncryptedAndSent')}\n${fact('apiDemo.response', asJson(reply))}`;
            return `${t('apiDemo.encryptedRequestSuccess')}\n\n${answer}`;
          },
        },
      ],
    },
    {
      title: 'apiDemo.tokenManagement',
      tests: [
        {
          title: 'apiDemo.setToken',
          begun: t('apiDemo.testingTokenManagement'),
          failed: 'apiDemo.tokenManagementFailed',
          disabled: !demoToken,
          run: async () => {
            await tokenManager.setToken(demoToken);
            const token = fact('apiDemo.tokenSet', await tokenManager.getToken());
            return [t('apiDemo.tokenManagementSuccess'), token, t('apiDemo.subsequentRequestsWillCarryToken')].join('\n\n');
          },
        },
        {
          title: 'apiDemo.clearToken',
          begun: t('apiDemo.clearingToken'),
          failed: 'apiDemo.clearTokenFailed',
          run: async () => {
            await tokenManager.removeToken();
            const token = (await tokenManager.getToken()) ?? t('common.none');
            return `${t('apiDemo.tokenCleared')}\n\n${fact('apiDemo.currentToken', token)}`;
          },
        },
      ],
    },
    {
      title: 'apiDemo.errorHandling',
      tests: [
        {
          title: 'apiDemo.test401Error',
          // The same for everybody.
          begun: '正在测试401错误处理...',
          failed: 'apiDemo.test401ErrorResult',
          destructive: true,
          run: async () => {
            await tokenManager.removeToken();
            await request.get('/api/user/profile');
            return '';
          },
        },
      ],
    },
  ];

  async function start({ begun, failed, run, destructive }: ApiTest) {
    const question = { title: t('common.info'), message: t('apiDemo.test401Warning') };
    if (destructive && !(await confirm(question))) return;
    await whileTesting(async () => {
      setResult(begun);
      const outcome = await run().catch(
        (error: Error) => `${t(failed)}\n\n${destructive ? t('apiDemo.tokenClearedWillRedirectToLogin') : error.message}`,
      );
      if (outcome) setResult(outcome);
    });
  }

  return (
    <Screen title={t('apiDemo.title')} contentStyle={{ gap: 24 }}>
      {sections.map(({ title, tests }) => (
        <View key={title} style={styles.section}>
          <Text variant="heading" role="heading">
            {t(title)}
          </Text>
          {tests.map((test) => (
            <Button
              key={test.title}
              title={t(test.title)}
              variant={test.destructive ? 'destructive' : 'primary'}
              disabled={testing || test.disabled}
              onPress={() => void start(test)}
            />
          ))}
        </View>
      ))}
      {testing && <Loading text={t('apiDemo.requesting')} />}
      {result !== '' && (
        <View style={styles.section}>
          <Text variant="heading" role="heading">
            {t('apiDemo.result')}
          </Text>
          <ScrollView nestedScrollEnabled style={styles.result}>
            <Text selectable disableGlobalFont style={styles.code}>
              {result}
            </Text>
          </ScrollView>
        </View>
      )}
    </Screen>
  );
}

const useStyles = makeStyles((theme) => ({
  section: { gap: 12 },
  result: { maxHeight: 300, padding: 12, borderRadius: 12, backgroundColor: theme.card },
  code: { fontFamily: Fonts.mono, fontSize: 12, lineHeight: 18 },
}));
