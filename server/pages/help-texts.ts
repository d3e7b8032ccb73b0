import type { LanguageCode } from '@/i18n/languages';

interface Article {
  title: string;
  intro: string;
  parts: [question: string, answer: string][];
}

export const ARTICLES: Record<LanguageCode, Article> = {
  'zh-CN': {
    title: '常见问题与帮助',
    intro: '一分钟导入课表，之后每天打开就能看到。',
    parts: [
      ['怎么登录？', '输入邮箱，填写收到的六位验证码就行，不用密码。也可以用抖音或 QQ 登录，在设置的“账号安全”里可以绑定或解绑。'],
      [
        '怎么把课表导进来？',
        '在“课程表”页点顶部的导入图标，选“从教务系统导入”，登录学校的系统，打开课表页面后再点“导入课表”。保存之前可以检查开学日期、周数和上课时间。也可以从 Excel 文件、图片、其他课表应用或同学的分享码导入，或者自己添加课程。',
      ],
      [
        '单双周的课怎么显示？',
        '单周的课只在第 1、3、5……周出现，双周的课只在第 2、4、6……周出现。如果周数差了一周，请在课表设置里检查开学日期。',
      ],
      ['调课了怎么办？', '长按课程，拖到新的时间，再选择只改这一周还是每周都改。教室和老师可以在课程详情里修改。'],
      ['没有网络时，为什么还能看到课表？', '看过的课表会保存在手机里，所以没有网络也能打开。修改课程需要联网，联网后会自动更新。'],
      [
        '找不到我的学校，或者导入失败？',
        '先试试用图片或 Excel 导入。也可以在“帮助与反馈”的“学校适配”里告诉我们教务系统的网址，进展会显示在同一页。',
      ],
    ],
  },
  'en-US': {
    title: 'FAQ & Help',
    intro: 'Import your timetable in a minute, and see it every day from then on.',
    parts: [
      [
        'How do I sign in?',
        'Type your e-mail address and the six digits that we send you. There is no password. Douyin and QQ work too; you can bind and unbind them under “Account Security” in the settings.',
      ],
      [
        'How does my timetable get in?',
        'Tap the import icon at the top of the Schedule tab and choose “From school system”. Your school’s own page opens inside the app: sign in there, open your timetable and tap “Import Schedule”. Before it is saved you can check the first day of term, the weeks and the class times. Excel files, pictures, other timetable apps and a classmate’s share code work too, or you add your courses yourself.',
      ],
      [
        'What about odd and even weeks?',
        'A class of the odd weeks appears in weeks 1, 3, 5 and so on, one of the even weeks in 2, 4, 6. If everything is a week off, check the first day of term in the timetable settings.',
      ],
      [
        'A class was moved. What now?',
        'Hold the class, drag it to its new time, and say whether that holds for this week or for all. Room and teacher can be changed in the details of the course.',
      ],
      [
        'Why do I see my timetable without a network?',
        'A timetable that you have opened once is kept on your phone. Changes need a connection; the newest state is loaded as soon as there is one.',
      ],
      [
        'My school isn’t there, or the import fails.',
        'Try a picture or an Excel file first. Then tell us the address of your school’s system under “School” in Help & Feedback. You can follow there what becomes of it.',
      ],
    ],
  },
  'zh-TW': {
    title: '常見問題與說明',
    intro: '一分鐘匯入課表，之後每天打開就能看到。',
    parts: [
      ['怎麼登入？', '輸入電子郵件，再填寫收到的六位數驗證碼就行，不用密碼。也可以用抖音或 QQ 登入，在設定的「帳號安全」裡可以綁定或解除。'],
      [
        '怎麼把課表匯進來？',
        '在「課表」頁點上方的匯入圖示，選「從教務系統匯入」，登入學校的系統，開啟課表頁面後再點「匯入課表」。儲存之前可以檢查開學日、週數和上課時間。也可以從 Excel 檔案、圖片、其他課表 App 或同學的分享碼匯入，或者自己新增課程。',
      ],
      ['單雙週的課怎麼顯示？', '單週的課只在第 1、3、5……週出現，雙週的課只在第 2、4、6……週出現。如果週數差了一週，請在課表設定裡檢查開學日。'],
      ['調課了怎麼辦？', '長按課程，拖到新的時間，再選擇只改這一週還是每週都改。教室和老師可以在課程詳情裡修改。'],
      ['沒有網路時，為什麼還能看到課表？', '看過的課表會存在手機裡，所以沒有網路也能打開。修改課程需要連線，連線後會自動更新。'],
      ['找不到我的學校，或者匯入失敗？', '先試試用圖片或 Excel 匯入。也可以在「說明與意見回饋」的「學校支援」裡告訴我們教務系統的網址，進度會顯示在同一頁。'],
    ],
  },
  'ja-JP': {
    title: 'よくある質問とヘルプ',
    intro: '時間割は1分で取り込めます。あとは毎日開くだけです。',
    parts: [
      [
        'ログインするには？',
        'メールアドレスと、届いた6桁の認証コードを入力します。パスワードはいりません。DouyinやQQでもログインでき、設定の「アカウントとセキュリティ」で連携や解除ができます。',
      ],
      [
        '時間割を取り込むには？',
        '「時間割」タブの上にあるインポートのアイコンをタップし、「教務システムから」を選びます。学校のページにログインして時間割を開き、「時間割をインポート」をタップしてください。保存する前に、学期開始日、週数、授業時間を確認できます。Excelファイル、画像、ほかの時間割アプリ、友だちの共有コードからも取り込めます。自分で授業を追加することもできます。',
      ],
      [
        '隔週の授業はどう表示されますか？',
        '奇数週の授業は第1、3、5週…に、偶数週の授業は第2、4、6週…に表示されます。1週ずれているときは、時間割の設定で学期開始日を確認してください。',
      ],
      ['授業の時間が変わったら？', '授業を長押しして新しい時間へ動かし、今週だけか毎週かを選びます。教室と先生は授業の詳細で変更できます。'],
      ['オフラインでも時間割が見られるのはなぜ？', '一度開いた時間割はスマートフォンに保存されます。変更するには通信が必要で、つながると最新の内容に更新されます。'],
      [
        '自分の学校が見つからない、または取り込めないときは？',
        'まず画像かExcelファイルを試してください。それから「ヘルプとフィードバック」の「学校対応」で教務システムのURLをお知らせください。進み具合は同じページで確認できます。',
      ],
    ],
  },
  'ko-KR': {
    title: '자주 묻는 질문',
    intro: '시간표를 1분 만에 가져오고, 그다음부터는 매일 열어 보기만 하세요.',
    parts: [
      [
        '어떻게 로그인하나요?',
        '이메일 주소와 메일로 받은 여섯 자리 인증 코드를 입력하세요. 비밀번호는 없습니다. Douyin이나 QQ로도 로그인할 수 있고, 설정의 “계정 보안”에서 연결하거나 해제할 수 있습니다.',
      ],
      [
        '시간표는 어떻게 가져오나요?',
        '“시간표” 탭 위쪽의 가져오기 아이콘을 누르고 “학사 시스템에서 가져오기”를 선택하세요. 학교 페이지에 로그인해 시간표를 연 다음 “시간표 가져오기”를 누르면 됩니다. 저장하기 전에 개강일, 주 수, 수업 시간을 확인할 수 있습니다. Excel 파일, 이미지, 다른 시간표 앱, 친구의 공유 코드로도 가져올 수 있고, 직접 수업을 추가할 수도 있습니다.',
      ],
      [
        '격주 수업은 어떻게 표시되나요?',
        '홀수 주 수업은 1, 3, 5주 차에, 짝수 주 수업은 2, 4, 6주 차에 나타납니다. 한 주씩 어긋난다면 시간표 설정에서 개강일을 확인하세요.',
      ],
      ['수업 시간이 바뀌었어요.', '수업을 길게 눌러 새 시간으로 옮기고, 이번 주만 바꿀지 매주 바꿀지 선택하세요. 강의실과 교수님은 수업 상세 정보에서 바꿀 수 있습니다.'],
      ['인터넷이 없어도 시간표가 보이는 이유는 무엇인가요?', '한 번 연 시간표는 휴대폰에 저장됩니다. 수정하려면 인터넷이 필요하고, 연결되면 최신 내용으로 업데이트됩니다.'],
      [
        '우리 학교가 없거나 가져오기에 실패해요.',
        '먼저 이미지나 Excel 파일로 시도해 보세요. 그다음 “도움말 및 의견”의 “학사 시스템”에서 학교 시스템 주소를 알려 주세요. 진행 상황은 같은 페이지에서 볼 수 있습니다.',
      ],
    ],
  },
  'fr-FR': {
    title: 'FAQ et aide',
    intro: 'Importez vos cours en une minute, puis retrouvez-les chaque jour.',
    parts: [
      [
        'Comment me connecter ?',
        'Saisissez votre adresse e-mail, puis le code à six chiffres reçu par e-mail. Il n’y a pas de mot de passe. Vous pouvez aussi passer par Douyin ou QQ, à associer ou dissocier dans « Sécurité du compte ».',
      ],
      [
        'Comment importer mon emploi du temps ?',
        'Dans l’onglet « EDT », touchez l’icône d’importation en haut et choisissez « Depuis le portail étudiant ». Connectez-vous au site de votre établissement, ouvrez votre emploi du temps et touchez « Importer les cours ». Avant d’enregistrer, vous pouvez vérifier le début du semestre, les semaines et les horaires. Un fichier Excel, une image, une autre application ou le code d’un camarade conviennent aussi, et vous pouvez ajouter vos cours vous-même.',
      ],
      [
        'Et les semaines paires et impaires ?',
        'Un cours des semaines impaires apparaît les semaines 1, 3, 5…, un cours des semaines paires les semaines 2, 4, 6… Si tout est décalé d’une semaine, vérifiez le début du semestre dans les paramètres de l’emploi du temps.',
      ],
      [
        'Un cours est déplacé. Que faire ?',
        'Touchez longuement le cours, faites-le glisser vers son nouvel horaire et dites si cela vaut pour cette semaine ou pour toutes. La salle et l’enseignant se modifient dans le détail du cours.',
      ],
      [
        'Pourquoi vois-je mes cours sans connexion ?',
        'Un emploi du temps déjà ouvert reste sur votre téléphone. Pour le modifier, il faut une connexion ; il se met à jour dès qu’il y en a une.',
      ],
      [
        'Mon établissement n’y est pas, ou l’importation échoue.',
        'Essayez d’abord avec une image ou un fichier Excel. Indiquez-nous ensuite l’adresse du portail dans « Aide et contact », sous « Portail ». Vous y suivrez l’avancement.',
      ],
    ],
  },
  'es-ES': {
    title: 'Preguntas y ayuda',
    intro: 'Importa tu horario en un minuto y consúltalo cada día.',
    parts: [
      [
        '¿Cómo inicio sesión?',
        'Escribe tu correo y el código de seis cifras que recibirás. No hay contraseña. También puedes entrar con Douyin o QQ, y vincularlos o desvincularlos en «Seguridad de la cuenta».',
      ],
      [
        '¿Cómo importo mi horario?',
        'En la pestaña «Horario», toca el icono de importar y elige «Desde el portal académico». Inicia sesión en la página de tu universidad, abre tu horario y toca «Importar horario». Antes de guardarlo puedes revisar el inicio del semestre, las semanas y las horas de clase. También sirven un archivo Excel, una imagen, otra app o el código de un compañero, y puedes añadir las clases a mano.',
      ],
      [
        '¿Qué pasa con las semanas pares e impares?',
        'Una clase de las semanas impares aparece en las semanas 1, 3, 5…; una de las pares, en las semanas 2, 4, 6… Si todo va con una semana de diferencia, revisa el inicio del semestre en los ajustes del horario.',
      ],
      [
        'Han cambiado una clase de hora. ¿Qué hago?',
        'Mantén pulsada la clase, arrástrala a su nueva hora y elige si vale solo para esta semana o para todas. El aula y el profesor se cambian en los detalles de la clase.',
      ],
      [
        '¿Por qué veo mi horario sin conexión?',
        'El horario que ya has abierto se guarda en el teléfono. Para cambiarlo necesitas conexión; en cuanto la haya, se actualizará.',
      ],
      [
        'Mi universidad no está o la importación falla.',
        'Prueba primero con una imagen o un archivo Excel. Después, envíanos la dirección del portal en «Ayuda y consultas», en «Portal». Allí podrás ver cómo avanza.',
      ],
    ],
  },
};
