// Sounds that no instrument has: swishes, clicks and rumbles (noise), coins, drops and hums (tone).
const { rate } = require('./samples');

const hertz = (key) => 440 * 2 ** ((key - 69) / 12);

/// Rises over `attack` seconds, then falls to nothing at the end; `shake` lets it tremble so many times a second.
function envelope(t, { for: length, attack = .002, shake }) {
  const rise = Math.min(attack, length * .9);
  const loud = t < rise ? Math.sin(t / rise * Math.PI / 2) ** 2 : ((length - t) / (length - rise)) ** 2;
  return shake ? loud * (.6 + .4 * Math.sin(2 * Math.PI * shake * t)) : loud;
}

/// Noise in a band `width` octaves wide that moves from one pitch to another; or so many `grains` a second, a crackle.
function noise(event, random) {
  const { from, to, for: length, width = 1, grains } = event, samples = new Float32Array(Math.ceil(length * rate));
  const damping = Math.min(1.4, 2 * Math.sinh(Math.LN2 / 2 * width)), filters = [{ low: 0, band: 0 }, { low: 0, band: 0 }];
  for (let i = 0; i < samples.length; i++) {
    const t = i / rate, pitch = Math.min(hertz(from + (to - from) * t / length), rate / 7), step = 2 * Math.sin(Math.PI * pitch / rate);
    let air = random() * 2 - 1;
    if (grains) air = random() < grains / rate ? air * Math.sqrt(rate / grains) : 0;
    for (const f of filters) {
      f.low += step * f.band;
      f.band += step * (air - f.low - damping * f.band);
      air = f.band * damping;
    }
    samples[i] = .17 * air * envelope(t, event) / Math.sqrt(step * damping); // as loud in every band
  }
  return samples;
}

/// Sines on multiples of the pitch; the higher ones are softer and end sooner, as in struck metal, glass or wood.
function tone(event) {
  const { from, to, for: length, partials = [1] } = event, samples = new Float32Array(Math.ceil(length * rate));
  partials.forEach((ratio, n) => {
    const own = { ...event, for: length / Math.sqrt(ratio) };
    let phase = 0;
    for (let i = 0; i < own.for * rate; i++) {
      const t = i / rate;
      phase += 2 * Math.PI * Math.min(ratio * hertz(from + (to - from) * t / length), rate / 2.2) / rate;
      samples[i] += .08 * Math.sin(phase) * envelope(t, own) / (n + 1);
    }
  });
  return samples;
}

module.exports = { noise, tone };
