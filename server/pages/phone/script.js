/*
 * Runs before the app's own scripts and plays a phone: its other apps, its links and its launcher. The app finds the same
 * modules there as on a real one. What a test has put there before stays.
 *
 *   …/#vuq://schedule-import   is a link to the app, from outside
 *   …/#action:import           is an action of the launcher
 */
(() => {
  const modules = ((globalThis.ExpoDomWebView ??= {}).expoModulesProxy ??= {});

  function createEvents() {
    const listeners = new Set();
    return {
      addListener(_, listener) {
        listeners.add(listener);
        return { remove: () => listeners.delete(listener) };
      },
      /** 0 when nobody listens. */
      emit(event) {
        listeners.forEach((listener) => listener(event));
        return listeners.size;
      },
    };
  }

  /** While another app is in front, ours lies behind it. Otherwise the browser knows whether it is seen. */
  let isBehind = false;
  const seen = () => Object.getOwnPropertyDescriptor(Document.prototype, 'visibilityState').get.call(document);
  Object.defineProperty(document, 'visibilityState', { get: () => (isBehind ? 'hidden' : seen()) });
  function setBehind(behind) {
    isBehind = behind;
    document.dispatchEvent(new Event('visibilitychange'));
  }

  /** Opens another app, and answers with what the student did there. */
  function visit(app, given) {
    const frame = document.createElement('iframe');
    frame.title = app;
    frame.src = `/phone/${app}?${new URLSearchParams(given)}`;
    frame.style.cssText = 'position: fixed; inset: 0; z-index: 2147483647; width: 100%; height: 100%; border: 0;';
    document.body.append(frame);
    setBehind(true);
    return new Promise((answer) => {
      addEventListener('message', function leave({ source, data }) {
        if (source !== frame.contentWindow) return;
        removeEventListener('message', leave);
        frame.remove();
        setBehind(false);
        if (data.choice !== 'leave') answer(data);
      });
    });
  }

  modules.DouyinAuth ??= {
    async authorizeAsync(scope, state) {
      const { choice, ...result } = await visit('douyin', { scope, state });
      if (choice === 'allow') return result;
      throw choice === 'back'
        ? Object.assign(new Error('Cancelled'), { code: 'ERR_DOUYIN_AUTH_CANCELLED' })
        : Object.assign(new Error('抖音授权失败'), { code: 'ERR_DOUYIN_AUTH_FAILED' });
    },
  };

  const qqEvents = createEvents();
  let lastToken = {};
  modules.QqLoginModule ??= {
    addListener: qqEvents.addListener,
    init: async () => {},
    isQQInstalledAsync: async () => true,
    getLoginTokenInfo: async () => lastToken,
    async login() {
      void visit('qq').then(({ choice, ...result }) => {
        if (choice === 'allow') lastToken = result;
        qqEvents.emit({
          success: choice === 'allow',
          userCancelled: choice === 'back',
          ...(choice === 'fail' && { errorMessage: 'QQ 授权失败', errorCode: -1 }),
          ...result,
        });
      });
    },
  };

  const open = window.open;
  window.open = (address, ...rest) => {
    if (!String(address).startsWith('weixin:')) return open.call(window, address, ...rest);
    const { searchParams } = new URL(address);
    void visit('wechat', new URLSearchParams(searchParams.get('query')));
    return null;
  };

  /** What stands behind the "#" of the address, once. */
  function takeCall() {
    const call = decodeURIComponent(location.hash.slice(1));
    if (!/^(vuq|file|content|action|tencent\d+):/.test(call)) return {};
    history.replaceState(history.state, '', location.pathname + location.search);
    return call.startsWith('action:') ? { action: { id: call.slice(7) } } : { link: call };
  }

  const first = takeCall();
  const links = createEvents();
  const actions = createEvents();
  modules.IncomingLinks ??= { initial: first.link, addListener: links.addListener };
  modules.ExpoQuickActions ??= {
    initial: first.action,
    addListener: actions.addListener,
    async setItems(items) {
      modules.ExpoQuickActions.items = items;
    },
  };
  addEventListener('popstate', (event) => {
    const { link, action } = takeCall();
    if (!link && !action) return;
    // It isn't the app's own way through its pages.
    event.stopImmediatePropagation();
    // The app may not listen yet.
    if (link) links.emit({ url: link }) || (modules.IncomingLinks.initial = link);
    else actions.emit(action) || (modules.ExpoQuickActions.initial = action);
  });
})();
