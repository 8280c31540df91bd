// Work on finished sounds, and measures of them. A sound is a list of one or two channels, each a Float32Array.
const rate = 44100;

const peak = (channels) => Math.max(...channels.map((c) => c.reduce((most, s) => Math.max(most, Math.abs(s)), 0)));
const decibels = (part) => 20 * Math.log10(part + 1e-9);
const part = (level) => 10 ** (level / 20);

/// What the ear makes of a channel: weighted as in ITU-R BS.1770.
function weighted(channel) {
  for (const [b0, b1, b2, a1, a2] of [[1.53084, -2.65098, 1.16908, -1.66364, .7126], [1, -2, 1, -1.98917, .9892]]) {
    let x1 = 0, x2 = 0, y1 = 0, y2 = 0;
    channel = channel.map((x) => {
      const y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
      [x2, x1, y2, y1] = [x1, x, y1, y];
      return y;
    });
  }
  return channel;
}

/// How loud the loudest eighth of a second is to the ear, in dB below full scale.
function loudness(channels) {
  const window = Math.round(rate / 8), energy = new Float64Array(channels[0].length);
  for (const channel of channels) weighted(channel).forEach((x, i) => (energy[i] += x * x / channels.length));
  let sum = 0, most = 0;
  energy.forEach((e, i) => {
    sum += e - (i >= window ? energy[i - window] : 0);
    most = Math.max(most, sum);
  });
  return decibels(Math.sqrt(most / window));
}

/// Seconds until the sound first reaches this part of its peak.
function reaches(channels, share) {
  const wanted = peak(channels) * share;
  return channels[0].findIndex((_, i) => channels.some((c) => Math.abs(c[i]) >= wanted)) / rate;
}

/// A small wooden room: echoes from eight combs, smeared by four all-passes, a little longer on the right.
function room(channels, amount) {
  const combs = [1116, 1188, 1277, 1356, 1422, 1491, 1557, 1617], passes = [556, 441, 341, 225];
  return channels.map((dry, right) => {
    const wet = new Float32Array(dry.length), line = (length) => new Float32Array(length + 23 * right);
    for (const echo of combs.map(line)) {
      let soft = 0;
      for (let i = 0, at = 0; i < dry.length; i++, at = (at + 1) % echo.length) {
        wet[i] += echo[at];
        soft = .6 * echo[at] + .4 * soft;
        echo[at] = .18 * dry[i] + .78 * soft;
      }
    }
    for (const echo of passes.map(line)) {
      for (let i = 0, at = 0; i < dry.length; i++, at = (at + 1) % echo.length) {
        const old = echo[at];
        echo[at] = wet[i] + .5 * old;
        wet[i] = old - wet[i];
      }
    }
    return dry.map((s, i) => s + amount * wet[i]);
  });
}

/// Without the silence around it; what still rings at the end dies away within `ring` seconds.
function trim(channels, ring) {
  const top = peak(channels), heard = (i, level) => channels.some((c) => Math.abs(c[i]) > top * part(level));
  let first = 0, last = channels[0].length - 1;
  while (first < last && !heard(first, -54)) first++;
  while (last > first && !heard(last, -42)) last--;
  const length = last + 1 - first, fade = Math.min(length / 3, ring * rate);
  return channels.map((c) => c.slice(first, last + 1).map((s, i) => s * Math.min(1, i / 20, ((length - i) / fade) ** 2)));
}

/// What sounds on after the end of a loop belongs to its beginning.
const fold = (channels, length) => channels.map((c) => c.slice(0, length).map((s, i) => s + (c[i + length] || 0)));

/// Makes it this loud; peaks near full scale are pressed softly.
function level(channels, wanted) {
  const gain = part(wanted - loudness(channels)), highest = part(-1), knee = .6 * highest;
  return channels.map((c) => c.map((s) => {
    const over = (Math.abs(s * gain) - knee) / (highest - knee);
    return over < 0 ? s * gain : Math.sign(s) * (knee + (highest - knee) * Math.tanh(over));
  }));
}

module.exports = { rate, peak, decibels, weighted, loudness, reaches, room, trim, fold, level };
