// What a sound looks like: spectrum, pitch, brightness, for ears that aren't there.
const zlib = require('zlib');
const { rate } = require('./samples');

/// Strength of each frequency up to half the rate, from `size` samples around a place; size is a power of two.
function spectrum(samples, middle, size) {
  const re = new Float64Array(size), im = new Float64Array(size), first = Math.round(middle - size / 2);
  for (let i = 0; i < size; i++) re[i] = (samples[first + i] || 0) * (.5 - .5 * Math.cos(2 * Math.PI * i / size));
  for (let i = 1, j = 0; i < size; i++) {
    let bit = size >> 1;
    for (; j & bit; bit >>= 1) j ^= bit;
    j ^= bit;
    if (i < j) [re[i], re[j]] = [re[j], re[i]];
  }
  for (let half = 1; half < size; half *= 2) {
    for (let k = 0; k < half; k++) {
      const c = Math.cos(-Math.PI * k / half), s = Math.sin(-Math.PI * k / half);
      for (let i = k; i < size; i += 2 * half) {
        const j = i + half, x = re[j] * c - im[j] * s, y = re[j] * s + im[j] * c;
        [re[j], im[j], re[i], im[i]] = [re[i] - x, im[i] - y, re[i] + x, im[i] + y];
      }
    }
  }
  return Float64Array.from({ length: size / 2 }, (_, i) => Math.hypot(re[i], im[i]) * 4 / size);
}

/// The strongest pitch of a moment, and the centre of its spectrum, in Hz.
function pitch(samples, second) {
  const size = 8192, s = spectrum(samples, second * rate, size), top = s.indexOf(Math.max(...s));
  const [a, b, c] = [s[top - 1] || 1e-9, s[top], s[top + 1] || 1e-9].map(Math.log), sum = s.reduce((n, x) => n + x * x, 0);
  return { hertz: (top + (a - c) / (a - 2 * b + c) / 2) * rate / size, centre: s.reduce((n, x, i) => n + x * x * i, 0) / sum * rate / size };
}

function png(width, height, grey) {
  const table = Array.from({ length: 256 }, (_, n) => { for (let k = 0; k < 8; k++) n = n & 1 ? n >>> 1 ^ 0xedb88320 : n >>> 1; return n; });
  const chunk = (name, data) => {
    const body = Buffer.concat([Buffer.from(name), data]), framed = Buffer.alloc(body.length + 8);
    framed.writeUInt32BE(data.length);
    body.copy(framed, 4);
    framed.writeUInt32BE((body.reduce((c, b) => c >>> 8 ^ table[(c ^ b) & 255], -1) ^ -1) >>> 0, body.length + 4);
    return framed;
  };
  const head = Buffer.from([0, 0, 0, 0, 0, 0, 0, 0, 8, 0, 0, 0, 0]);
  head.writeUInt32BE(width);
  head.writeUInt32BE(height, 4);
  const rows = Buffer.concat(Array.from({ length: height }, (_, y) => Buffer.concat([Buffer.from([0]), grey.subarray(y * width, (y + 1) * width)])));
  return Buffer.concat([Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'), chunk('IHDR', head), chunk('IDAT', zlib.deflateSync(rows)), chunk('IEND', Buffer.alloc(0))]);
}

/// Time to the right, 60 Hz to 16 kHz upwards, 70 dB from black to white; its upper edge shows the loudness curve.
function spectrogram(samples, width, height) {
  const grey = Buffer.alloc(width * height), size = 2048;
  for (let x = 0; x < width; x++) {
    const s = spectrum(samples, (x + .5) / width * samples.length, size);
    for (let y = 0; y < height; y++) {
      const from = 60 * (16000 / 60) ** ((height - 1 - y) / height) * size / rate, to = from * (16000 / 60) ** (1 / height);
      let most = s[Math.floor(from)] * (1 - from % 1) + s[Math.ceil(from)] * (from % 1);
      for (let i = Math.ceil(from); i < to; i++) most = Math.max(most, s[i]);
      grey[y * width + x] = Math.max(0, Math.min(255, 255 * (1 + (20 * Math.log10(most + 1e-9) + 5) / 70)));
    }
  }
  return png(width, height, grey);
}

module.exports = { pitch, spectrogram };
