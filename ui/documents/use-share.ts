import { documentsApi, normalizeDocumentId, type DocumentRecord } from '@/api/documents';
import { useLanguage } from '@/ui/providers/language';
import { saved } from '@/utils/http/saved';
import { sendOrCopy } from '@/utils/shell/share-text';
import { useAttempt } from '@/utils/shell/use-attempt';
import { stored } from '@/utils/storage/stored';
import { descriptionOf, titleOf } from './texts';

/** Sends classmates a link that opens the same page. The message holds it already, so it isn't handed over once more. */
export function useShare(document: DocumentRecord) {
  const { t, currentLanguage } = useLanguage();
  const [, attempt] = useAttempt(t('common.loadFailed'));

  return () =>
    attempt(async (isHere) => {
      const { data } = await saved(documentsApi.getDocumentShareLink(normalizeDocumentId(document._id)));
      if (!data?.link) throw new Error();
      const sharer = (await stored.userInfo.get().catch(() => null))?.nickname;
      const title = titleOf(document, currentLanguage);
      const description = descriptionOf(document, currentLanguage);
      const message = t('documents.shareMessage', {
        user: sharer || document.uploader_nickname || t('documents.uploader'),
        title,
        description: description && `${description}\n`,
        link: data.link,
      });
      if (isHere()) await sendOrCopy(message, title);
    });
}
