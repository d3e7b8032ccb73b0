import { html, raw } from 'hono/html';
import { frame, type Say } from './frame';

export const average = (say: Say) =>
  frame(
    say,
    say('加权平均', 'Weighted average', '加權平均', '加重平均', '가중 평균', 'Moyenne pondérée', 'Media ponderada'),
    html`<style>
        .row { display: grid; grid-template-columns: 1fr 72px 72px; gap: 8px; margin-bottom: 8px; }
        output { display: block; margin: 16px 0 24px; color: var(--main); font: 700 56px/1.1 Georgia, serif; }
        .buttons { display: flex; flex-wrap: wrap; gap: 8px; margin-top: 16px; }
      </style>
      <main>
        <h1>${say('加权平均', 'Weighted average', '加權平均', '加重平均', '가중 평균', 'Moyenne pondérée', 'Media ponderada')}</h1>
        <output aria-live="polite">–</output>
        <div class="row quiet">
          <span>${say('课程', 'Course', '課程', '科目', '과목', 'Cours', 'Asignatura')}</span><span>${say('学分', 'Credits', '學分', '単位', '학점', 'Crédits', 'Créditos')}</span><span>${say('成绩', 'Grade', '成績', '点数', '점수', 'Note', 'Nota')}</span>
        </div>
        <div id="rows"></div>
        <div class="buttons">
          <button class="soft" id="more">${say('再加一门', 'Add a course', '再加一門', '科目を追加', '과목 추가', 'Ajouter un cours', 'Añadir asignatura')}</button>
          <button id="picture">${say('存为图片', 'Save as picture', '存成圖片', '画像で保存', '이미지로 저장', 'Enregistrer en image', 'Guardar como imagen')}</button>
          <button id="table">${say('存为表格', 'Save as table', '存成表格', '表で保存', '표로 저장', 'Enregistrer en tableau', 'Guardar como tabla')}</button>
        </div>
      </main>
      <script>
        const names = ${raw(JSON.stringify(say('高等数学,大学英语,程序设计', 'Algebra,English,Programming', '微積分,大學英文,程式設計', '微分積分,英語,プログラミング', '미적분학,영어,프로그래밍', 'Algèbre,Anglais,Programmation', 'Álgebra,Inglés,Programación').split(',')))};
        const labels = ${raw(JSON.stringify([say('课程', 'Course', '課程', '科目', '과목', 'Cours', 'Asignatura'), say('学分', 'Credits', '學分', '単位', '학점', 'Crédits', 'Créditos'), say('成绩', 'Grade', '成績', '点数', '점수', 'Note', 'Nota')]))};
        const rows = document.getElementById('rows');
        const output = document.querySelector('output');
        const read = () => [...rows.children].map((row) => [...row.children].map((field) => field.value));
        const decimals = new Intl.NumberFormat('en', { minimumFractionDigits: 2, maximumFractionDigits: 2, useGrouping: false });
        /** Also "8,5" and "８８"; an empty field is no 0. */
        const number = (text) => parseFloat(text.normalize('NFKC').replace(',', '.'));
        const count = () => {
          const known = read().map(([, ...both]) => both.map(number)).filter((both) => both.every((one) => one >= 0));
          const credits = known.reduce((sum, [one]) => sum + one, 0);
          const average = known.reduce((sum, [a, b]) => sum + a * b, 0) / credits;
          output.textContent = credits ? decimals.format(Number(average.toPrecision(12))) : '–';
        };
        const add = (...values) => {
          const row = document.createElement('div');
          row.className = 'row';
          labels.forEach((label, at) => {
            const field = document.createElement('input');
            field.setAttribute('aria-label', label);
            if (at) field.inputMode = 'decimal';
            field.value = values[at] || '';
            row.append(field);
          });
          rows.append(row);
        };
        const save = (blob, name) => {
          const link = document.createElement('a');
          link.href = URL.createObjectURL(blob);
          link.download = name;
          link.click();
        };
        add(names[0], '5', '88');
        add(names[1], '3', '91');
        add(names[2], '4', '');
        count();
        rows.addEventListener('input', count);
        document.getElementById('more').onclick = () => add();
        const quoted = (text) => '"' + text.replaceAll('"', '""') + '"';
        document.getElementById('table').onclick = () =>
          save(new Blob(['\\ufeff' + [labels, ...read()].map((row) => row.map(quoted).join(',')).join('\\n')], { type: 'text/csv' }), 'grades.csv');
        document.getElementById('picture').onclick = () => {
          const canvas = Object.assign(document.createElement('canvas'), { width: 640, height: 360 });
          const pen = canvas.getContext('2d');
          pen.fillStyle = '#fbfaf6';
          pen.fillRect(0, 0, 640, 360);
          pen.fillStyle = '#1b6e4a';
          pen.font = '700 120px Georgia';
          pen.textAlign = 'center';
          pen.fillText(output.textContent, 320, 210);
          canvas.toBlob((blob) => save(blob, 'average.png'));
        };
      </script>`,
  );

export const focus = (say: Say) =>
  frame(
    say,
    say('专注计时', 'Focus timer', '專注計時', '集中タイマー', '집중 타이머', 'Minuteur', 'Temporizador'),
    html`<style>
        body { background: #1f2d27; color: #fff; }
        main { min-height: 100vh; display: flex; flex-direction: column; align-items: center; justify-content: center; gap: 24px; }
        time { font: 700 88px/1 Georgia, serif; font-variant-numeric: tabular-nums; }
        p { margin: 0; color: #b9c8bf; }
        div { display: flex; flex-wrap: wrap; justify-content: center; gap: 8px; }
      </style>
      <main>
        <p id="phase"></p>
        <time role="timer"></time>
        <div>
          <button id="start">${say('开始', 'Start', '開始', '開始', '시작', 'Démarrer', 'Empezar')}</button>
          <button class="soft" id="whole">${say('全屏', 'Full screen', '全螢幕', '全画面', '전체 화면', 'Plein écran', 'Pantalla completa')}</button>
        </div>
      </main>
      <script>
        const phases = [[${raw(JSON.stringify(say('专注', 'Work', '專注', '集中', '집중', 'Travail', 'Estudio')))}, 25], [${raw(JSON.stringify(say('休息', 'Rest', '休息', '休憩', '휴식', 'Pause', 'Descanso')))}, 5]];
        const words = ${raw(JSON.stringify([say('开始', 'Start', '開始', '開始', '시작', 'Démarrer', 'Empezar'), say('暂停', 'Pause', '暫停', '一時停止', '일시정지', 'Pause', 'Pausa')]))};
        const start = document.getElementById('start');
        let phase = 0, left = 25 * 60, end = 0, timer;
        const show = () => {
          const time = Math.floor(left / 60) + ':' + String(left % 60).padStart(2, '0');
          document.querySelector('time').textContent = time;
          document.getElementById('phase').textContent = phases[phase][0];
          document.title = timer ? time + ' ' + phases[phase][0] : ${raw(JSON.stringify(say('专注计时', 'Focus timer', '專注計時', '集中タイマー', '집중 타이머', 'Minuteur', 'Temporizador')))};
          start.textContent = words[timer ? 1 : 0];
        };
        const tick = () => {
          left = Math.max(0, Math.round((end - Date.now()) / 1000));
          if (!left) {
            phase = 1 - phase;
            left = phases[phase][1] * 60;
            end = Date.now() + left * 1000;
          }
          show();
        };
        start.onclick = () => {
          if (timer) timer = clearInterval(timer);
          else {
            end = Date.now() + left * 1000;
            timer = setInterval(tick, 250);
          }
          show();
        };
        document.getElementById('whole').onclick = () => document.documentElement.requestFullscreen?.();
        show();
      </script>`,
  );

export const library = (say: Say) => {
  const seats = [
    [say('一楼 综合阅览室', 'First floor, reading room'), 240, 62],
    [say('二楼 自习区', 'Second floor, quiet study'), 180, 9],
    [say('三楼 研讨间', 'Third floor, group rooms'), 12, 3],
  ];
  const lists = [
    ['files/lab-report.pdf', say('写好第一份实验报告', 'Your first lab report'), say('物理学院推荐 · PDF', 'Physics · PDF')],
    ['files/algebra?download=1', say('线性代数：从图形开始', 'Linear algebra in pictures'), say('数学学院推荐 · PDF', 'Mathematics · PDF')],
    ['files/winter.pdf', say('在图书馆过冬', 'A winter in the library'), say('需要读者证', 'With a reader’s card')],
    ['files/old-list.pdf', say('去年的书单', 'Last year’s list'), say('可能已下架', 'May be gone')],
  ];
  return frame(
    say,
    say('图书馆', 'Library'),
    html`<img src="rain.svg" alt="" style="display:block;width:100%;height:188px;object-fit:cover" />
      <main>
        <h1>${say('云溪大学图书馆', 'Yunxi University Library')}</h1>
        <p style="color:var(--main);font-weight:600">● ${say('今天开到 22:30', 'Open until 22:30 today')}</p>
        <h2>${say('现在的空位', 'Free seats now')}</h2>
        <ul>
          ${seats.map(
            ([name, all, free]) =>
              html`<li><span>${name}</span><small>${say(`共 ${all}`, `of ${all}`)}</small><b class="number">${free}</b></li>`,
          )}
        </ul>
        <h2>${say('本周书单', 'Reading lists')}</h2>
        <ul>
          ${lists.map(([address, name, about]) => html`<li><a href="${address}">${name}<small>${about}</small></a></li>`)}
        </ul>
        <h2>${say('更多', 'More')}</h2>
        <ul>
          <li><a href="hours" target="_blank">${say('假期开放时间', 'Hours in the holidays')}</a></li>
          <li><a href="files/map.png">${say('楼层图', 'Map of the floors')}</a></li>
          <li><a href="catalogue">${say('馆藏检索', 'Catalogue')}</a></li>
          <li><a href="staff">${say('馆员入口', 'For the staff')}</a></li>
        </ul>
      </main>`,
  );
};

export const hours = (say: Say) =>
  frame(
    say,
    say('假期开放时间', 'Hours in the holidays'),
    html`<main>
      <h1>${say('假期开放时间', 'Hours in the holidays')}</h1>
      <p>${say('周一至周五 9:00 到 17:00，周末闭馆。', 'Monday to Friday from 9:00 to 17:00, closed at weekends.')}</p>
      <a class="button" href="library">${say('回图书馆首页', 'To the library')}</a>
    </main>`,
  );

/** What a page of the school says in place of what was asked for. */
export const notice = (say: Say, title: string, text: string) =>
  frame(say, title, html`<main><h1>${title}</h1><p>${text}</p></main>`);

export const board = (say: Say, adsOrigin: string) => {
  const notices = [
    [say('周四讲座：海底的声音', 'Thursday: the sounds of the sea'), say('19:00，三号楼报告厅', '19:00, hall in building 3')],
    [say('捡到一串钥匙', 'A bunch of keys was found'), say('蓝色小鲸鱼挂件，在门卫处', 'With a small blue whale, at the gate')],
    [say('食堂招周末兼职', 'The canteen looks for help'), say('周六、周日中午', 'Saturday and Sunday at noon')],
    [say('宿舍报修改为网上登记', 'Repairs are now reported online'), say('一般当天上门', 'Mostly mended the same day')],
  ];
  return frame(
    say,
    say('校园公告', 'Notice board'),
    html`<main>
        <h1>${say('校园公告', 'Notice board')}</h1>
        <ul>
          ${notices.map(([title, about]) => html`<li><span>${title}<small>${about}</small></span></li>`)}
        </ul>
        <div id="ads"></div>
      </main>
      <script>
        const ads = ${raw(JSON.stringify(adsOrigin))} + '/campus/ads/';
        const advertise = () => {
          const place = document.getElementById('ads');
          const banner = new Image();
          banner.src = ads + 'banner.svg';
          banner.alt = '';
          const frame = document.createElement('iframe');
          frame.src = ads + 'frame';
          frame.title = 'Advertising';
          frame.style = 'border:0;width:100%;height:120px';
          place.append(banner, frame);
          navigator.sendBeacon(ads + 'seen');
        };
        // Like most pages, it lets its readers begin first.
        addEventListener('load', () => setTimeout(advertise, 500));
      </script>`,
  );
};

export const market = (say: Say) =>
  frame(
    say,
    say('二手书市', 'Second-hand books'),
    html`<main></main>
      <script>
        const words = ${raw(
          JSON.stringify({
            title: say('二手书市', 'Second-hand books'),
            hello: say('你好，', 'Hello, '),
            guest: say('登录后可以联系卖家', 'Sign in to write to the sellers'),
            share: say('分享', 'Share'),
            chat: say('聊聊', 'Chat'),
            chatTitle: say('聊天', 'Chat'),
            back: say('回书市', 'To the market'),
            message: say('书还在，明天中午图书馆门口？', 'It’s still here. Tomorrow at noon, at the library?'),
            write: say('写点什么', 'Write something'),
            send: say('发送', 'Send'),
            books: say('数据结构（第二版）,普通物理学,现代汉语词典', 'Data Structures,General Physics,A Pocket Dictionary').split(','),
          }),
        )};
        const main = document.querySelector('main');
        const post = (message) => window.ReactNativeWebView?.postMessage(JSON.stringify(message));
        const make = (tag, properties, ...children) => {
          const element = Object.assign(document.createElement(tag), properties);
          element.append(...children);
          return element;
        };
        const given = () => new URLSearchParams(location.hash.split('?')[1]);
        const token = given().get('token');

        function showMarket() {
          const hello = make('p', { className: 'quiet' }, words.guest);
          const offers = words.books.map((name, at) => {
            const chat = make('button', { className: 'soft' }, words.chat);
            chat.onclick = () => (location.hash = '/pages/chat/chat?id=' + String(at + 1).repeat(24));
            const share = make('button', { className: 'soft' }, words.share);
            const url = location.origin + location.pathname + '#/book?id=' + (at + 1);
            share.onclick = () => post({ type: 'SHARE_MARKETPLACE_LISTING', title: name, message: name + ' ¥' + (12 + at * 5), url });
            return make('li', {}, make('span', {}, name, make('small', {}, '¥' + (12 + at * 5))), share, chat);
          });
          main.replaceChildren(make('h1', {}, words.title), hello, make('ul', {}, ...offers));
          if (!token) return;
          fetch('/api/user/profile', { headers: { Authorization: 'Bearer ' + token } })
            .then((answer) => answer.json())
            .then(({ data }) => data && (hello.textContent = words.hello + (data.nickname || data.email)));
        }
        function showChat() {
          const lines = make('ul', {});
          const say = (text) => lines.append(make('li', {}, text));
          const field = make('input', { placeholder: words.write, ariaLabel: words.write });
          const send = make('button', {}, words.send);
          send.onclick = () => {
            if (!field.value.trim()) return;
            say(field.value);
            field.value = '';
            setTimeout(() => {
              say(words.message);
              post({ type: 'MARKETPLACE_MESSAGE_ALERT' });
            }, 600);
          };
          main.replaceChildren(make('h1', {}, words.chatTitle), make('a', { href: '#/' }, words.back), lines, field, make('p', {}), send);
        }
        const show = () => (location.hash.startsWith('#/pages/chat/chat') ? showChat() : showMarket());
        addEventListener('hashchange', show);
        show();
      </script>`,
  );

const WORDS = [
  ['学期', 'semester', 'semestre'],
  ['学分', 'credit', 'crédit'],
  ['图书馆', 'library', 'bibliothèque'],
  ['讲座', 'lecture', 'conférence'],
  ['论文', 'thesis', 'mémoire'],
  ['宿舍', 'dormitory', 'résidence'],
  ['奖学金', 'scholarship', 'bourse'],
  ['实验', 'experiment', 'expérience'],
  ['考试', 'exam', 'examen'],
  ['课表', 'timetable', 'emploi du temps'],
];

export const find = (say: Say, word: string) => {
  const asked = word.trim().toLowerCase();
  const found = asked ? WORDS.filter((entry) => entry.some((one) => one.toLowerCase().includes(asked))) : WORDS;
  return frame(
    say,
    say('学习词典', 'Study dictionary', '學習詞典', '学習辞典', '학습 사전', 'Dictionnaire d’étude', 'Diccionario de estudio'),
    html`<main>
      <h1>${say('学习词典', 'Study dictionary', '學習詞典', '学習辞典', '학습 사전', 'Dictionnaire d’étude', 'Diccionario de estudio')}</h1>
      <form><input type="search" name="q" value="${word}" aria-label="${say('查词', 'Word', '查詞', '調べる語', '찾을 단어', 'Mot', 'Palabra')}" /></form>
      <ul>
        ${found.map(([chinese, english, french]) => html`<li><span>${chinese}<small>${english} · ${french}</small></span></li>`)}
      </ul>
      ${found.length ? '' : html`<p class="quiet">${say('没有找到', 'Nothing found', '沒有找到', '見つかりません', '찾을 수 없습니다', 'Aucun résultat', 'Sin resultados')}</p>`}
    </main>`,
  );
};

export const wordCards = () => WORDS.map(([front, english, french]) => ({ front, back: `${english} · ${french}` }));
