import { getDocumentAsync } from 'expo-document-picker';
import { launchCameraAsync, launchImageLibraryAsync } from 'expo-image-picker';
import { scheduleApi } from '@/api/schedule';
import { translate } from '@/i18n/lookup';
import { choose } from '@/utils/dialogs';
import { MIME_EXT_MAP, EXCEL_EXTENSIONS } from '@/utils/files/file-types';
import { fileSize, readBase64 } from '@/utils/files/local-files';
import { cacheOpenFileAsync, fileNameFromUri } from '@/utils/files/open-files';
import { tokenManager, type ApiResponse } from '@/utils/http/request';
import type { StreamEventCallback } from '@/utils/http/stream';
import type { Run } from '@/utils/shell/runs';
import { compressImageForParse, IMAGE_PARSE_MAX_BYTES } from './compress-image';
import { loadScheduleImportContext } from './context';
import { followParse, type ParseProgress } from './parse-progress';
import { toPreviewPayload, type ImportPreviewPayload } from './preview-payload';
import { coursesOf, type StandardImport } from './standard-import';

/** The file that a student has chosen. Its content is read only when it is sent. */
export interface ChosenFile {
  uri: string;
  name: string;
}

interface FileKind {
  maxBytes: number;
  /** The same for the student. */
  max: string;
  /** Lets the student choose one; nothing when they leave it at that. */
  choose: () => Promise<ChosenFile | undefined>;
  /** Keeps a file that another app handed over where it can be read again. */
  keep: (uri: string) => Promise<ChosenFile>;
  /** Makes of the chosen file the one that is sent. */
  prepare: (uri: string) => Promise<string>;
  parse: (
    content: string,
    name: string,
    schoolId: string | undefined,
    onEvent: StreamEventCallback,
  ) => Promise<ApiResponse<StandardImport | undefined>>;
}

const UNNAMED_TABLE = '导入的文件.xlsx';
const UNNAMED_PICTURE = '导入的图片.jpg';

/** What a timetable can be read from besides a school's page. The texts of each kind begin with its name. */
export const TIMETABLE_FILES = {
  excel: {
    maxBytes: 10_485_760,
    max: '10 MB',
    async choose() {
      const type = Object.keys(MIME_EXT_MAP).filter((mime) => EXCEL_EXTENSIONS.includes(MIME_EXT_MAP[mime]));
      const { assets } = await getDocumentAsync({ type, copyToCacheDirectory: true });
      return assets?.[0] && { uri: assets[0].uri, name: assets[0].name };
    },
    async keep(uri) {
      const kept = await cacheOpenFileAsync(uri, nameOfTable(uri)).catch(() => uri);
      return { uri: kept, name: nameOfTable(kept) };
    },
    prepare: async (uri) => uri,
    parse: (file, fileName, school_id, onEvent) => scheduleApi.parseCourseExcel({ file, fileName, school_id }, onEvent),
  },
  image: {
    maxBytes: IMAGE_PARSE_MAX_BYTES,
    max: '8 MB',
    choose: choosePicture,
    keep: async (uri) => ({ uri: await cacheOpenFileAsync(uri, UNNAMED_PICTURE).catch(() => uri), name: UNNAMED_PICTURE }),
    prepare: compressImageForParse,
    parse: (image, _, school_id, onEvent) => scheduleApi.parseCourseImage({ image, school_id }, onEvent),
  },
} satisfies Record<string, FileKind>;

export type TimetableFile = keyof typeof TIMETABLE_FILES;

/** The address of another app's file may end in a mere number. */
function nameOfTable(uri: string): string {
  const name = fileNameFromUri(uri, UNNAMED_TABLE);
  return name.includes('.') ? name : UNNAMED_TABLE;
}

async function choosePicture(): Promise<ChosenFile | undefined> {
  const source = await choose({
    title: translate('schedule.import.imageSelectFile'),
    answers: {
      camera: translate('schedule.settings.takePhoto'),
      library: translate('schedule.settings.chooseFromGallery'),
    },
  });
  if (!source) return undefined;
  const open = source === 'camera' ? launchCameraAsync : launchImageLibraryAsync;
  const { assets } = await open({ mediaTypes: 'images', quality: 1 });
  return assets?.[0] && { uri: assets[0].uri, name: assets[0].fileName ?? UNNAMED_PICTURE };
}

/** A file that is refused before it is sent. */
export class FileTooLarge extends Error {}

/** Has the server read a file. The answer is meant for the preview; nothing once the run was given up. */
export async function readTimetableFile(
  type: TimetableFile,
  { uri, name }: ChosenFile,
  run: Run,
  show: (progress: ParseProgress) => void,
): Promise<ImportPreviewPayload | undefined> {
  const kind: FileKind = TIMETABLE_FILES[type];
  const [context, prepared] = await Promise.all([loadScheduleImportContext(), kind.prepare(uri)]);
  // The session may have ended on the way, which the student has been told by now.
  if (!run.isCurrent() || !(await tokenManager.getToken())) return undefined;

  const size = await fileSize(prepared).catch(() => undefined);
  if (size && size > kind.maxBytes) throw new FileTooLarge(translate('documentUpload.fileTooLarge', { max: kind.max }));
  const content = await readBase64(prepared);
  if (!run.isCurrent()) return undefined;
  const noData = translate(`schedule.import.${type}ParseNoData`);
  if (!content) throw new Error(noData);

  const follow = followParse((progress) => run.isCurrent() && show(progress));
  const reply = await kind.parse(content, name, context.schoolId, follow);
  const courseList = reply.data ? coursesOf(reply.data) : [];
  if (!courseList.length) throw new Error(noData);
  if (!reply.success) throw new Error(reply.message);
  return toPreviewPayload({ ...reply.data, courseList }, context);
}
