import { callInPage, inPage, type PageWindow } from '@/utils/shell/page-function';

/** What a page made itself has an address that only the page can read: it hands the bytes over. */
const handOverBlobs = inPage((address?: string) => {
  const page = window as PageWindow & { __blobsSaved?: boolean };

  function read(source: string, toMessage: (dataUrl: string, type: string) => object) {
    fetch(source)
      .then((answer) => answer.blob())
      .then((blob) => {
        const reader = new FileReader();
        reader.onload = () => {
          const message = toMessage(String(reader.result), blob.type);
          if (page.ReactNativeWebView) page.ReactNativeWebView.postMessage(JSON.stringify(message));
        };
        reader.readAsDataURL(blob);
      })
      .catch(() => {});
  }
  const saveFile = (source: string, filename: string | null) =>
    read(source, (dataUrl, type) => {
      const comma = dataUrl.indexOf(',');
      const mime = type || dataUrl.slice('data:'.length, comma).split(';')[0];
      return { type: 'SAVE_BLOB_FILE', base64: dataUrl.slice(comma + 1), mime, filename };
    });
  const saveImage = (source: string) => read(source, (dataUrl) => ({ type: 'SAVE_BLOB_TO_ALBUM', dataUrl }));

  if (address) return saveFile(address, null);
  if (page.__blobsSaved) return;
  page.__blobsSaved = true;

  const isBlob = (source: string) => source.slice(0, 5) === 'blob:';
  const isOwnFile = (link: HTMLAnchorElement) => link.hasAttribute('download') && /^(blob|data):/.test(link.href);
  const near = (target: EventTarget | null, selector: string) =>
    target instanceof Element ? target.closest(selector) : null;
  const imageAt = (target: EventTarget | null) => near(target, 'img') as HTMLImageElement | null;
  function linkAt(target: EventTarget | null) {
    const link = near(target, 'a[download]') as HTMLAnchorElement | null;
    return link && isOwnFile(link) ? link : null;
  }
  const saveLink = (link: HTMLAnchorElement) => saveFile(link.href, link.getAttribute('download') || null);

  let timer: ReturnType<typeof setTimeout> | undefined;
  /** By the finger that is still down. */
  let isSaved = false;
  const letGo = () => {
    clearTimeout(timer);
    isSaved = false;
  };
  const saveSoon = (save: () => void) => {
    timer = setTimeout(() => {
      isSaved = true;
      save();
    }, 500);
  };
  const passive = { passive: true };
  document.addEventListener(
    'touchstart',
    ({ target }) => {
      letGo();
      const image = imageAt(target);
      const link = linkAt(target);
      if (image && isBlob(image.src)) saveSoon(() => saveImage(image.src));
      else if (!image && link) saveSoon(() => saveLink(link));
    },
    passive,
  );
  ['touchend', 'touchcancel', 'touchmove'].forEach((end) => document.addEventListener(end, letGo, passive));

  document.addEventListener(
    'contextmenu',
    (event) => {
      const image = imageAt(event.target);
      const link = linkAt(event.target);
      const save = image && isBlob(image.src) ? () => saveImage(image.src) : link && (() => saveLink(link));
      if (!save) return;
      event.preventDefault();
      // Holding a finger brings the menu, too, on some phones only after this has saved: once is enough.
      clearTimeout(timer);
      if (!isSaved) save();
    },
    true,
  );

  // A phone's web view can't download what the page made; a press would do nothing.
  const press = (event: Event) => {
    const link = event.defaultPrevented ? null : linkAt(event.target);
    if (!link) return;
    event.preventDefault();
    saveLink(link);
  };
  document.addEventListener('click', press, true);
  // Some pages fill the link only as it is pressed.
  document.addEventListener('click', press);

  // Most pages press a link that they never show, and of which the document hears nothing.
  const isUnseen = (link: HTMLAnchorElement) => !link.isConnected && isOwnFile(link);
  const { click, dispatchEvent } = HTMLAnchorElement.prototype;
  HTMLAnchorElement.prototype.click = function () {
    if (isUnseen(this)) saveLink(this);
    else click.call(this);
  };
  HTMLAnchorElement.prototype.dispatchEvent = function (event) {
    if (event.type !== 'click' || !isUnseen(this)) return dispatchEvent.call(this, event);
    saveLink(this);
    return true;
  };
});

/** Lets pictures and files that a page made be saved: by holding them, and files by a press. */
export const BLOB_SAVE_ON_HOLD_JS = callInPage(handOverBlobs);

/** Hands over one thing that the page was about to open. */
export const buildBlobFetchScript = (blobUrl: string) => callInPage(handOverBlobs, blobUrl);
