#!/usr/bin/env node
// Makes the files of one sound: the arguments name them, standard input holds its events as perform.js gives them.
const fs = require('fs');
const os = require('os');
const path = require('path');
const { midiFile } = require('./midi');
const { noise, tone } = require('./noise');
const { run, encode, decode } = require('./files');
const { rate, peak, decibels, loudness, reaches, room, trim, fold, level } = require('./samples');

const font = '/usr/share/sounds/sf2/FluidR3_GM.sf2';
const ring = .3; // seconds that an effect may sound on after its last note
const player = { // the room is our own, so that noises stand in it too
  'synth.reverb.active': 0, 'synth.chorus.active': 0, 'synth.cpu-cores': 1, 'synth.dynamic-sample-loading': 1, 'synth.midi-bank-select': 'mma',
};
const loudest = { effect: -16.5, music: -19 }; // dB

/// What the instruments play, in two channels.
function instruments(events, samples) {
  const notes = events.filter((e) => e.source === 'instrument' || e.source === 'drum').sort((a, b) => a.at - b.at);
  const channels = [new Float32Array(samples), new Float32Array(samples)];
  if (!notes.length) return channels;
  const scratch = fs.mkdtempSync(path.join(os.tmpdir(), 'sound-'));
  const midi = path.join(scratch, 'notes.mid'), raw = path.join(scratch, 'played.raw');
  fs.writeFileSync(midi, midiFile(notes, samples / rate));
  const settings = Object.entries(player).flatMap(([name, value]) => ['-o', `${name}=${value}`]);
  run('fluidsynth', ['-niq', '-r', rate, '-g', .6, '-O', 'float', '-T', 'raw', '-F', raw, ...settings, font, midi]);
  const bytes = fs.readFileSync(raw), played = new Float32Array(bytes.buffer, bytes.byteOffset, bytes.length >> 2);
  fs.rmSync(scratch, { recursive: true });
  return channels.map((c, side) => c.map((_, i) => played[2 * i + side] || 0));
}

function addNoises(events, channels, take) {
  let state = take;
  const random = () => (state = (Math.imul(state, 1664525) + 1013904223) >>> 0) / 2 ** 32;
  for (const event of events.filter((e) => e.source === 'noise' || e.source === 'tone')) {
    const made = event.source === 'noise' ? noise(event, random) : tone(event), first = Math.round(event.at * rate);
    channels.forEach((c, side) => {
      const loud = event.loud * Math.min(1, side ? 1 + event.pan : 1 - event.pan);
      made.forEach((s, i) => first + i < c.length && (c[first + i] += s * loud));
    });
  }
}

/// What a player would complain about in the finished file, if anything.
function complaint(channels, wanted, { events, loop }) {
  const loud = loudness(channels), start = reaches(channels, .05), first = events.reduce((a, b) => (b.at < a.at ? b : a));
  const seam = Math.max(...channels.map((c) => Math.abs(c[0] - c.at(-1))));
  if (loud < -60) return 'nothing can be heard';
  if (peak(channels) > .999) return 'it clips';
  if (Math.abs(loud - wanted) > 2) return `it is ${loud.toFixed(1)} dB loud, not ${wanted.toFixed(1)}: a few peaks stand out too far`;
  if (loop) return seam > .05 ? 'the loop clicks where it begins again' : '';
  return start > .02 + .25 * (first.attack || 0) ? `it begins with ${Math.round(1000 * start)} ms of next to nothing` : '';
}

function render({ events, seconds, settings, music, loop, take }, files) {
  const end = Math.max(seconds, ...events.map((e) => e.at + e.for));
  let channels = instruments(events, Math.ceil((end + (loop ? 3 : ring)) * rate));
  addNoises(events, channels, take);
  if (settings.room !== 0) channels = room(channels, settings.room ?? .12);
  channels = loop ? fold(channels, Math.round(seconds * rate)) : trim(channels, ring);
  if (!events.some((e) => e.pan)) channels = [channels[0].map((s, i) => (s + channels[1][i]) / 2)];
  const wanted = (music ? loudest.music : loudest.effect) + decibels(settings.loud ?? 1);
  channels = level(channels, wanted);
  encode(channels, files[0]);
  const wrong = complaint(decode(files[0]), wanted, { events, loop });
  if (wrong) throw new Error(wrong);
  files.slice(1).forEach((f) => fs.copyFileSync(files[0], f));
}

const files = process.argv.slice(2);
try {
  render(JSON.parse(fs.readFileSync(0)), files);
} catch (e) {
  files.forEach((f) => fs.rmSync(f, { force: true }));
  console.error(process.env.DEBUG ? e : e.message);
  process.exit(1);
}
