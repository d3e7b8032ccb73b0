import { Hono } from 'hono';
import type { AgreementRecord, AgreementType } from '@/api/agreements';
import { ok, Refusal, type Env } from '../reply';

interface Agreement {
  title: string;
  content: string;
}

/** In Chinese and in English; every other language reads the English text. */
export const agreements = () =>
  new Hono<Env>()
    .get('/published', (c) => ok(c, Object.keys(TEXTS).filter(isAgreement).map((type) => record(type, isChinese(c.req.raw)))))
    .get('/type/:type', (c) => {
      const type = c.req.param('type');
      if (!isAgreement(type)) throw new Refusal(404, '协议不存在');
      return ok(c, record(type, isChinese(c.req.raw)));
    });

const isAgreement = (type: string): type is AgreementType => Object.hasOwn(TEXTS, type);

const isChinese = ({ headers }: Request) =>
  (headers.get('x-app-language') ?? headers.get('Accept-Language') ?? 'zh').toLowerCase().startsWith('zh');

const record = (type: AgreementType, chinese: boolean): AgreementRecord => ({
  ...TEXTS[type][chinese ? 'zh' : 'en'],
  version: '1.0.0',
  effective_date: '2025-03-01',
});

const TEXTS: Record<AgreementType, Record<'zh' | 'en', Agreement>> = {
  user_agreement: {
    zh: {
      title: '用户协议',
      content: `
        <p>欢迎使用 Morvik。本协议说明你在使用课表、资料与社区功能时，你和我们各自的权利与责任。</p>
        <h2>账号</h2>
        <p>你使用邮箱验证码登录。请不要把验证码告诉他人；在你的账号下进行的操作由你负责。</p>
        <h2>你的内容</h2>
        <p>课表、笔记和上传的文件归你所有。我们只为了向你提供服务而保存和处理它们。请只上传你有权分享的内容。</p>
        <h2>课表的准确性</h2>
        <p>课表来自学校系统或由你填写。考试、停课与调课请以学校通知为准。</p>
        <h2>结束使用</h2>
        <p>你可以随时退出登录或申请注销账号。注销后，你的资料会被删除。</p>`,
    },
    en: {
      title: 'Terms of Service',
      content: `
        <p>Welcome to Morvik. These terms say what you and we can expect of each other when you use the timetable, the documents and the community.</p>
        <h2>Your account</h2>
        <p>You sign in with a code sent by email. Never share it: you are responsible for what is done with your account.</p>
        <h2>Your content</h2>
        <p>Timetables, notes and files stay yours. We store and process them only to serve you. Upload only what you may share.</p>
        <h2>Is the timetable right?</h2>
        <p>It comes from your school's system or from you. For exams, cancelled and moved classes, your school's own notices hold.</p>
        <h2>Leaving</h2>
        <p>You can sign out or ask for the deletion of your account at any time. Your data are deleted with it.</p>`,
    },
  },
  privacy: {
    zh: {
      title: '隐私政策',
      content: `
        <p>我们只收集让 Morvik 正常工作所需的信息，不出售你的信息，也不用它投放广告。</p>
        <h2>我们收集什么</h2>
        <ul>
          <li>账号：邮箱、昵称、头像，以及你选择的学校；</li>
          <li>课表：课程、教师、教室与时间；</li>
          <li>设备：型号、系统版本与语言，用于排查故障。</li>
        </ul>
        <h2>学校系统的密码</h2>
        <p>导入课表时，你在学校自己的页面上登录。我们不读取、也不保存你的密码。</p>
        <h2>你的权利</h2>
        <p>你可以在应用内查看、更正和删除自己的信息，也可以注销账号。</p>`,
    },
    en: {
      title: 'Privacy Policy',
      content: `
        <p>We collect only what Morvik needs to work. We don’t sell your data or use it for advertising.</p>
        <h2>What we collect</h2>
        <ul>
          <li>Account: e-mail address, nickname, picture and the school you choose;</li>
          <li>Timetable: courses, teachers, rooms and times;</li>
          <li>Device: model, system version and language, to find faults.</li>
        </ul>
        <h2>Your school's password</h2>
        <p>When you import a timetable, you sign in on your school's own page. We neither read nor store your password.</p>
        <h2>Your rights</h2>
        <p>You can see, correct and delete your data in the app, and close your account.</p>`,
    },
  },
  personal_information_collection_list: {
    zh: {
      title: '个人信息收集清单',
      content: `
        <h3>邮箱地址</h3><p>用途：登录与找回账号。时机：登录时。</p>
        <h3>昵称、头像、学校</h3><p>用途：个人主页与选择学校系统。时机：完善资料时。</p>
        <h3>课表内容</h3><p>用途：显示课表、上课提醒与小组件。时机：导入或编辑课表时。</p>
        <h3>设备型号、系统版本、语言</h3><p>用途：兼容性与故障排查。时机：同意隐私政策之后。</p>`,
    },
    en: {
      title: 'Personal Information Collection List',
      content: `
        <h3>E-mail address</h3><p>For signing in and recovering the account. When: at sign-in.</p>
        <h3>Nickname, picture, school</h3><p>For your profile and your school's system. When: as you complete the profile.</p>
        <h3>Timetable</h3><p>For the timetable itself, reminders and widgets. When: as you import or edit it.</p>
        <h3>Device model, system version, language</h3><p>For compatibility and finding faults. When: after you accept the privacy policy.</p>`,
    },
  },
  third_party_sharing_list: {
    zh: {
      title: '第三方信息共享清单',
      content: `
        <h3>对象存储服务</h3><p>共享内容：你上传的图片、视频与文件。用途：保存与展示。</p>
        <h3>手机厂商推送服务</h3><p>共享内容：推送标识。用途：在你允许通知后发送上课提醒。</p>
        <h3>错误报告服务</h3><p>共享内容：设备型号、系统版本与错误信息。用途：修复故障。</p>`,
    },
    en: {
      title: 'Third-Party Sharing List',
      content: `
        <h3>Object storage</h3><p>Receives the pictures, videos and files that you upload, to store and show them.</p>
        <h3>Phone makers' push services</h3><p>Receive a push identifier, to deliver class reminders once you allow notifications.</p>
        <h3>Crash reporting</h3><p>Receives device model, system version and the error, so that faults can be mended.</p>`,
    },
  },
};
