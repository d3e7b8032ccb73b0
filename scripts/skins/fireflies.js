/**
 * Fireflies over a dark lake: draws on a canvas in a browser page and records it, as Base64. Whatever moves comes back to
 * where it was, so that the end runs into the beginning.
 */
window.recordFireflies = async ({ width, height, seconds }) => {
  const canvas = document.createElement('canvas');
  Object.assign(canvas, { width, height });
  // Only a canvas that is in the document gives pictures.
  document.body.append(canvas);
  const pen = canvas.getContext('2d');
  const shore = height * 0.62;

  const shade = (from, to, ...colors) => {
    const fill = pen.createLinearGradient(0, from, 0, to);
    colors.forEach((color, at) => fill.addColorStop(at / (colors.length - 1), color));
    return fill;
  };
  /** Always the same numbers from 0 to 1. */
  const roll = (seed) => Math.abs(Math.sin(seed * 127.1 + 311.7) * 43758.5453) % 1;
  const turn = 2 * Math.PI;

  const ridge = (base, wave, phase, color) => {
    pen.fillStyle = color;
    pen.beginPath();
    pen.moveTo(0, shore);
    for (let x = 0; x <= width; x += 6) {
      pen.lineTo(x, base + Math.sin(x / 90 + phase) * wave + Math.sin(x / 37 + phase * 2) * wave * 0.4);
    }
    pen.lineTo(width, shore);
    pen.fill();
  };

  const glow = (x, y, radius, strength) => {
    const light = pen.createRadialGradient(x, y, 0, x, y, radius);
    light.addColorStop(0, `rgba(255, 246, 178, ${strength})`);
    light.addColorStop(0.25, `rgba(226, 236, 120, ${strength * 0.5})`);
    light.addColorStop(1, 'rgba(190, 220, 90, 0)');
    pen.fillStyle = light;
    pen.fillRect(x - radius, y - radius, 2 * radius, 2 * radius);
  };

  const draw = (part) => {
    pen.fillStyle = shade(0, shore, '#0b1526', '#14293a', '#24474c');
    pen.fillRect(0, 0, width, shore);
    pen.fillStyle = '#dfe9ee';
    for (let star = 0; star < 40; star++) {
      pen.globalAlpha = 0.25 + roll(star + 500) * 0.4;
      pen.fillRect(roll(star) * width, roll(star + 90) * shore * 0.7, 2, 2);
    }
    pen.globalAlpha = 1;
    ridge(shore - 96, 20, 1, '#16323a');
    ridge(shore - 44, 14, 3.4, '#0e242b');
    pen.fillStyle = shade(shore, height, '#1b3b42', '#0f2630', '#0a1a22');
    pen.fillRect(0, shore, width, height - shore);

    for (let fly = 0; fly < 22; fly++) {
      const way = turn * (part + roll(fly + 10));
      const x = roll(fly + 30) * width + Math.sin(way) * (14 + roll(fly) * 22);
      const y = shore - 190 + roll(fly + 70) * 300 + Math.cos(way * (fly % 2 ? 1 : 2)) * 16;
      const strength = 0.35 + 0.6 * Math.max(0, Math.sin(way * 2 + fly)) ** 2;
      glow(x, y, 20 + roll(fly + 5) * 14, strength);
      if (y < shore) glow(x, 2 * shore - y + 12, 26, strength * 0.22);
    }
  };

  draw(0);
  const recorder = new MediaRecorder(canvas.captureStream(24), {
    mimeType: 'video/mp4;codecs=avc1.42E01F',
    videoBitsPerSecond: 420_000,
  });
  const pieces = [];
  recorder.ondataavailable = ({ data }) => pieces.push(data);
  const stopped = new Promise((resolve) => (recorder.onstop = resolve));
  recorder.start();
  const start = performance.now();
  // A page that nobody sees has no animation frames.
  const timer = setInterval(() => draw(((performance.now() - start) / 1000 / seconds) % 1), 1000 / 24);
  await new Promise((resolve) => setTimeout(resolve, seconds * 1000));
  clearInterval(timer);
  recorder.stop();
  await stopped;
  const bytes = new Uint8Array(await new Blob(pieces).arrayBuffer());
  return btoa(bytes.reduce((text, byte) => text + String.fromCharCode(byte), ''));
};
