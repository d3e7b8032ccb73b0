import { Hono } from 'hono';
import { html } from 'hono/html';
import type { LanguageCode } from '@/i18n/languages';
import type { Env } from '../reply';
import { languageOf } from '../texts';

interface Guide {
  title: string;
  steps: string[];
}

const WIDGETS: Record<LanguageCode, Guide> = {
  'zh-CN': {
    title: '把课表放到桌面',
    steps: [
      '在桌面空白处长按，选择“小组件”或“插件”。',
      '找到 Morvik，选一个尺寸：今日、今日与明日，或整周。',
      '拖到喜欢的位置。课表会自己跟着更新。',
      '找不到？先打开一次应用，再回到桌面试试。',
    ],
  },
  'zh-TW': {
    title: '把課表放到主畫面',
    steps: [
      '長按主畫面的空白處，選擇「小工具」。',
      '找到 Morvik，選一個尺寸：今日、今日與明日，或整週。',
      '拖到喜歡的位置。課表會自動更新。',
      '找不到？先開啟一次 App，再回到主畫面試試。',
    ],
  },
  'en-US': {
    title: 'Your classes on the home screen',
    steps: [
      'Hold a free spot of the home screen and choose “Widgets”.',
      'Find Morvik and pick a size: today, today and tomorrow, or the whole week.',
      'Drag it where you like it. It follows your timetable by itself.',
      'Not in the list? Open the app once, then look again.',
    ],
  },
  'ja-JP': {
    title: '時間割をホーム画面に置く',
    steps: [
      'ホーム画面の空いているところを長押しして、「ウィジェット」を選びます。',
      'Morvikを探して、サイズを選びます（今日、今日と明日、1週間）。',
      '好きな場所に置きます。時間割が変わると自動で更新されます。',
      '見つからないときは、アプリを一度開いてからもう一度試してください。',
    ],
  },
  'ko-KR': {
    title: '홈 화면에 시간표 두기',
    steps: [
      '홈 화면의 빈 곳을 길게 누르고 “위젯”을 선택하세요.',
      'Morvik을 찾아 크기를 고르세요. 오늘, 오늘과 내일, 일주일이 있습니다.',
      '원하는 자리에 놓으세요. 시간표가 바뀌면 저절로 업데이트됩니다.',
      '목록에 없나요? 앱을 한 번 연 다음 다시 확인해 보세요.',
    ],
  },
  'fr-FR': {
    title: 'Vos cours sur l’écran d’accueil',
    steps: [
      'Touchez longuement un espace libre de l’écran d’accueil et choisissez « Widgets ».',
      'Trouvez Morvik et choisissez une taille : aujourd’hui, aujourd’hui et demain, ou la semaine.',
      'Placez-le où vous voulez. Il suit votre emploi du temps tout seul.',
      'Il n’est pas dans la liste ? Ouvrez l’application une fois, puis réessayez.',
    ],
  },
  'es-ES': {
    title: 'Tus clases en la pantalla de inicio',
    steps: [
      'Mantén pulsado un espacio libre de la pantalla de inicio y elige «Widgets».',
      'Busca Morvik y elige un tamaño: hoy, hoy y mañana, o la semana entera.',
      'Colócalo donde quieras. Se actualiza solo con tu horario.',
      '¿No está en la lista? Abre la app una vez y vuelve a mirar.',
    ],
  },
};

const DOCUMENTS: Record<LanguageCode, Guide> = {
  'zh-CN': {
    title: '上传其他应用中的文件',
    steps: [
      '在聊天或网盘应用里打开文件，点右上角的“更多”。',
      '选择“用其他应用打开”，再选 Morvik。',
      '填写标题、介绍和分类，提交审核。',
    ],
  },
  'zh-TW': {
    title: '上傳其他 App 中的檔案',
    steps: [
      '在聊天或雲端硬碟 App 裡開啟檔案，點右上角的「更多」。',
      '選擇「以其他 App 開啟」，再選 Morvik。',
      '填寫標題、介紹和分類，送出審核。',
    ],
  },
  'en-US': {
    title: 'Upload a file from another app',
    steps: [
      'Open the file in your chat or cloud app and tap “More”.',
      'Choose “Open with another app”, then Morvik.',
      'Add a title, a description and a category, and submit it.',
    ],
  },
  'ja-JP': {
    title: 'ほかのアプリのファイルをアップロードする',
    steps: [
      'チャットやクラウドのアプリでファイルを開き、「その他」をタップします。',
      '「別のアプリで開く」を選び、Morvikを選びます。',
      'タイトル、説明、カテゴリを入力して送信します。',
    ],
  },
  'ko-KR': {
    title: '다른 앱의 파일 업로드하기',
    steps: [
      '채팅 앱이나 클라우드 앱에서 파일을 열고 “더보기”를 누르세요.',
      '“다른 앱으로 열기”에서 Morvik을 선택하세요.',
      '제목, 설명, 분류를 입력하고 제출하세요.',
    ],
  },
  'fr-FR': {
    title: 'Envoyer un fichier depuis une autre application',
    steps: [
      'Ouvrez le fichier dans votre messagerie ou votre cloud et touchez « Plus ».',
      'Choisissez « Ouvrir avec une autre application », puis Morvik.',
      'Ajoutez un titre, une description et une catégorie, puis envoyez-le.',
    ],
  },
  'es-ES': {
    title: 'Subir un archivo desde otra app',
    steps: [
      'Abre el archivo en tu app de mensajes o en la nube y toca «Más».',
      'Elige «Abrir con otra app» y luego Morvik.',
      'Añade un título, una descripción y una categoría, y envíalo.',
    ],
  },
};

const WATCH: Record<LanguageCode, Guide> = {
  'zh-CN': {
    title: '在 Apple Watch 上看课表',
    steps: ['在 iPhone 上安装 Morvik 并登录。', '打开 Watch 应用，把 Morvik 安装到手表。', '课表同步时，请让手表上的 Morvik 保持打开。'],
  },
  'zh-TW': {
    title: '在 Apple Watch 上看課表',
    steps: ['在 iPhone 上安裝 Morvik 並登入。', '開啟 Watch App，把 Morvik 安裝到手錶。', '課表同步時，請讓手錶上的 Morvik 保持開啟。'],
  },
  'en-US': {
    title: 'Your classes on Apple Watch',
    steps: [
      'Install Morvik on an iPhone and sign in there.',
      'Open the Watch app and install Morvik on the watch.',
      'Keep Morvik open on the watch while the timetable is sent.',
    ],
  },
  'ja-JP': {
    title: 'Apple Watchで時間割を見る',
    steps: [
      'iPhoneにMorvikをインストールしてログインします。',
      'Watchアプリを開き、Apple WatchにMorvikをインストールします。',
      '時間割を送っている間は、Apple WatchでMorvikを開いたままにしてください。',
    ],
  },
  'ko-KR': {
    title: 'Apple Watch에서 시간표 보기',
    steps: [
      'iPhone에 Morvik을 설치하고 로그인하세요.',
      'Watch 앱을 열고 시계에 Morvik을 설치하세요.',
      '시간표를 보내는 동안 시계에서 Morvik을 열어 두세요.',
    ],
  },
  'fr-FR': {
    title: 'Vos cours sur l’Apple Watch',
    steps: [
      'Installez Morvik sur un iPhone et connectez-vous.',
      'Ouvrez l’application Watch et installez Morvik sur la montre.',
      'Gardez Morvik ouvert sur la montre pendant l’envoi de l’emploi du temps.',
    ],
  },
  'es-ES': {
    title: 'Tus clases en el Apple Watch',
    steps: [
      'Instala Morvik en un iPhone e inicia sesión.',
      'Abre la app Watch e instala Morvik en el reloj.',
      'Mantén Morvik abierto en el reloj mientras se envía el horario.',
    ],
  },
};

/** The help pages that the app links to; they stand on a site of their own. */
export const guides = () =>
  new Hono<Env>()
    .get('/widgets', (c) => c.html(guide(WIDGETS, languageOf(c))))
    .get('/documents', (c) => c.html(guide(DOCUMENTS, languageOf(c))))
    .get('/watch', (c) => c.html(guide(WATCH, languageOf(c))));

const guide = (texts: Record<LanguageCode, Guide>, language: LanguageCode) => html`<!doctype html>
  <html lang="${language}">
    <meta charset="utf-8" />
    <meta name="viewport" content="width=device-width, initial-scale=1" />
    <title>${texts[language].title}</title>
    <style>
      :root { color-scheme: light dark; }
      body { margin: 0 auto; max-width: 560px; padding: 24px 20px; font: 17px/1.6 system-ui, sans-serif; }
      h1 { font-size: 24px; line-height: 1.3; }
      li { margin-bottom: 12px; }
    </style>
    <h1>${texts[language].title}</h1>
    <ol>
      ${texts[language].steps.map((step) => html`<li>${step}</li>`)}
    </ol>
  </html>`;
