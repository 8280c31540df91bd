// What a sound looks like, for eyes in place of ears.
const zlib = require('zlib');
const { rate } = require('./samples');

/// The strength of each frequency in `size` samples (a power of two) around a place; entry i stands for i * rate / size Hz.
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
      const c = Math.cos(Math.PI * k / half), s = -Math.sin(Math.PI * k / half);
      for (let i = k; i < size; i += 2 * half) {
        const j = i + half, x = re[j] * c - im[j] * s, y = re[j] * s + im[j] * c;
        [re[j], im[j], re[i], im[i]] = [re[i] - x, im[i] - y, re[i] + x, im[i] + y];
      }
    }
  }
  return Float64Array.from({ length: size / 2 }, (_, i) => Math.hypot(re[i], im[i]) * 4 / size);
}

/// The strongest pitch of a moment, and the centre of all that sounds then, in Hz.
function pitch(samples, second) {
  const size = 8192, all = spectrum(samples, second * rate, size), top = all.indexOf(Math.max(...all));
  const [a, b, c] = [all[top - 1] || 1e-9, all[top], all[top + 1] || 1e-9].map(Math.log); // the peak lies between entries
  const power = all.reduce((sum, s) => sum + s * s, 0), moment = all.reduce((sum, s, i) => sum + s * s * i, 0);
  return { hertz: (top + (a - c) / (a - 2 * b + c) / 2) * rate / size, centre: moment / power * rate / size };
}

/// A grey picture as a PNG file.
function png(width, height, grey) {
  const table = Array.from({ length: 256 }, (_, n) => {
    for (let k = 0; k < 8; k++) n = n & 1 ? (n >>> 1) ^ 0xedb88320 : n >>> 1;
    return n;
  });
  const number = (n) => Buffer.from([n >>> 24, n >>> 16, n >>> 8, n]);
  const chunk = (name, data) => {
    const body = Buffer.concat([Buffer.from(name), data]);
    return Buffer.concat([number(data.length), body, number(~body.reduce((sum, b) => (sum >>> 8) ^ table[(sum ^ b) & 255], -1))]);
  };
  const rows = Array.from({ length: height }, (_, y) => [Buffer.of(0), grey.subarray(y * width, (y + 1) * width)]).flat();
  return Buffer.concat([
    Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'),
    chunk('IHDR', Buffer.concat([number(width), number(height), Buffer.of(8, 0, 0, 0, 0)])),
    chunk('IDAT', zlib.deflateSync(Buffer.concat(rows))),
    chunk('IEND', Buffer.alloc(0)),
  ]);
}

/// 60 Hz to 16 kHz upwards, from black to white in 70 dB.
function spectrogram(samples, width, height) {
  const grey = Buffer.alloc(width * height), size = 2048, lowest = 60 * size / rate, span = 16000 / 60;
  for (let x = 0; x < width; x++) {
    const all = spectrum(samples, (x + .5) / width * samples.length, size);
    for (let y = 0; y < height; y++) {
      const from = lowest * span ** ((height - 1 - y) / height), to = from * span ** (1 / height), low = Math.floor(from);
      let most = all[low] + (all[low + 1] - all[low]) * (from - low);
      for (let i = low + 1; i < to; i++) most = Math.max(most, all[i]);
      grey[y * width + x] = Math.max(0, Math.min(255, 255 * (1 + (20 * Math.log10(most + 1e-9) + 5) / 70)));
    }
  }
  return png(width, height, grey);
}

module.exports = { pitch, spectrogram };
