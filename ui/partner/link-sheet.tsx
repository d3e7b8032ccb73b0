import { setStringAsync } from 'expo-clipboard';
import { useState } from 'react';
import { View } from 'react-native';
import { partnerApi, type PartnerInfo, type PartnerInvite } from '@/api/partner';
import { Button } from '@/ui/controls/button';
import { CloseButton } from '@/ui/controls/close-button';
import { Icon } from '@/ui/controls/icon';
import { Sheet } from '@/ui/controls/sheet';
import { Text } from '@/ui/controls/text';
import { TextInput } from '@/ui/controls/text-input';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { toastInfo, toastSuccess } from '@/utils/dialogs';
import { savedOrFound } from '@/utils/http/lost-answer';
import { isRefusal } from '@/utils/http/request-error';
import { saved } from '@/utils/http/saved';
import { useLeftForm } from '@/utils/shell/left-forms';
import { useAttempt } from '@/utils/shell/use-attempt';
import { findPartner } from './use-partner';

interface LinkSheetProps {
  visible: boolean;
  left: LeftCode;
  onClose: () => void;
  /** The other student may have typed in a code meanwhile: the one made here, or an earlier one where another is refused. */
  onMayBeLinked: () => void;
  onLinked: (partner: PartnerInfo) => void;
}

/** The code of a page that was left while it linked, without success. */
export const useLeftCode = () => useLeftForm<{ code: string }>();
type LeftCode = ReturnType<typeof useLeftCode>;

/** One student makes a code, the other types it in. A closed sheet forgets both. */
export function LinkSheet({ visible, left, onClose, onMayBeLinked, onLinked }: LinkSheetProps) {
  const { t } = useLanguage();
  const [invite, setInvite] = useState<PartnerInvite>();
  const [typed, type] = useState(left.typed?.code ?? '');
  const [isLinking, attempt] = useAttempt(t('partner.bindFailed'), () => left.reopen({ code: typed }), visible);

  function close() {
    onClose();
    if (invite) onMayBeLinked();
  }

  const [wasVisible, setWasVisible] = useState(visible);
  if (visible !== wasVisible) {
    setWasVisible(visible);
    setInvite(undefined);
    type('');
  }

  function lookAgain(error: unknown): never {
    onMayBeLinked();
    throw error;
  }

  function link() {
    const code = typed.trim();
    if (!code) return toastInfo(t('partner.enterCodeHint'));
    void attempt(async (isHere) => {
      const answer = await savedOrFound(partnerApi.bindPartner(code), async (error) =>
        // A partner who is there after a refusal may be somebody else, who has typed in this student's own code.
        isRefusal(error) ? undefined : (await findPartner()).partner,
      ).catch(lookAgain);
      const partner = 'success' in answer ? answer.data : answer;
      if (!partner) throw new Error();
      onLinked(partner);
      if (isHere()) toastSuccess(t('partner.bindSuccess'));
    });
  }

  return (
    <Sheet visible={visible} onClose={close} head={<Head onClose={close} />}>
      <Ways {...{ invite, lookAgain, typed, type, isLinking, link }} onInvite={setInvite} />
    </Sheet>
  );
}

function Head({ onClose }: { onClose: () => void }) {
  const { t } = useLanguage();
  const styles = useStyles();
  return (
    <View style={styles.head}>
      <Text variant="heading" role="heading" style={styles.title}>
        {t('partner.bindTitle')}
      </Text>
      <CloseButton onPress={onClose} />
    </View>
  );
}

interface WaysProps {
  invite?: PartnerInvite;
  lookAgain: (error: unknown) => never;
  onInvite: (invite: PartnerInvite) => void;
  typed: string;
  type: (code: string) => void;
  isLinking: boolean;
  link: () => void;
}

function Ways({ invite, onInvite, lookAgain, typed, type, isLinking, link }: WaysProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const [isMaking, attempt] = useAttempt(t('partner.generateInviteFailed'));
  /** One blue button at a time. */
  const usualLook = typed.trim() ? 'secondary' : 'primary';

  const makeCode = () =>
    attempt(async () => {
      const { data } = await saved(partnerApi.generateInvite()).catch(lookAgain);
      if (!data?.code) throw new Error();
      onInvite(data);
    });

  async function copy(code: string) {
    await setStringAsync(code);
    toastSuccess(t('common.copiedToClipboard'));
  }

  return (
    <View style={styles.ways}>
      <View>
        <Text variant="label" role="heading" style={styles.heading}>
          {t('partner.myInviteCode')}
        </Text>
        <Text variant="secondary">{t('partner.myInviteCodeDesc')}</Text>
      </View>
      {invite ? (
        <>
          <View style={styles.plate}>
            <Text
              accessible
              aria-label={[...invite.code].join(' ')}
              numberOfLines={1}
              adjustsFontSizeToFit
              maxFontSizeMultiplier={1}
              style={styles.code}
            >
              {invite.code}
            </Text>
            {!!invite.expiresAt && (
              <Text variant="secondary">{t('partner.expiresAt', { time: formatClock(invite.expiresAt) })}</Text>
            )}
          </View>
          <Button title={t('partner.copyCode')} icon="copy-outline" variant={usualLook} onPress={() => copy(invite.code)} />
        </>
      ) : (
        <Button title={t('partner.generateCode')} variant={usualLook} busy={isMaking} onPress={makeCode} />
      )}

      <View style={styles.divider}>
        <View style={styles.line} />
        <Text variant="secondary">{t('common.or')}</Text>
        <View style={styles.line} />
      </View>

      <View>
        <Text variant="label" role="heading" style={styles.heading}>
          {t('partner.enterInviteCode')}
        </Text>
        <Text variant="secondary">{t('partner.enterInviteCodeDesc')}</Text>
      </View>
      <View style={styles.entry}>
        <TextInput
          framed
          label={t('partner.enterInviteCode')}
          placeholder={t('partner.codeInputPlaceholder')}
          value={typed}
          onChangeText={type}
          maxLength={6}
          autoCapitalize="characters"
          autoCorrect={false}
          autoComplete="off"
          returnKeyType="done"
          onSubmitEditing={link}
          style={styles.input}
        />
        <Button
          title={t('partner.bind')}
          variant={typed.trim() ? 'primary' : 'secondary'}
          busy={isLinking}
          onPress={link}
        />
      </View>
      <View style={styles.note}>
        <Icon name="information-circle-outline" size={18} color="textSecondary" />
        <Text style={styles.noteText}>{`${t('partner.dataSourceNote')}\n${t('partner.dataSourceTip')}`}</Text>
      </View>
    </View>
  );
}

/** "09:05", in every language. */
const formatClock = (moment: string | number) =>
  new Date(moment).toLocaleTimeString('zh-CN', { hour: '2-digit', minute: '2-digit', hourCycle: 'h23' });

const useStyles = makeStyles((theme) => ({
  head: { alignSelf: 'stretch', flexDirection: 'row', alignItems: 'center', paddingLeft: 20, paddingRight: 14, paddingTop: 8 },
  title: { flex: 1 },
  ways: { gap: 12 },
  heading: { fontWeight: '600' },
  plate: { alignItems: 'center', gap: 4, paddingVertical: 16, paddingHorizontal: 12, borderRadius: 16, backgroundColor: theme.brandSoft },
  /** The room behind the last sign stands before the first one too. */
  code: { fontSize: 52, lineHeight: 60, fontWeight: '700', letterSpacing: 8, paddingLeft: 8 },
  divider: { flexDirection: 'row', alignItems: 'center', gap: 12, marginVertical: 4 },
  line: { flex: 1, height: 1, backgroundColor: theme.separator },
  entry: { flexDirection: 'row', gap: 12 },
  input: { flex: 1, minWidth: 0 },
  note: { flexDirection: 'row', gap: 8, paddingTop: 4 },
  noteText: { flex: 1, fontSize: 13, lineHeight: 18, color: theme.textSecondary },
}));
