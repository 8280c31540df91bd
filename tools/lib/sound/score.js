// Reads the scores in resources/sounds (README.md there: how they are written) into voices and sounds.
const fs = require('fs');
const path = require('path');
const { filesBelow, mistake, root } = require('../job');

const sources = ['instrument', 'drum', 'noise', 'tone'];

const number = (text) => {
  const [, top, bottom = 1] = /^(-?(?:\d+\.?\d*|\.\d+))(?:\/(\d+))?$/.exec(text) || [];
  return top === undefined || +bottom === 0 ? undefined : top / bottom;
};
const letters = { C: 0, D: 2, E: 4, F: 5, G: 7, A: 9, B: 11 };
const semitone = (letter, sign) => letters[letter] + (sign === '#' ? 1 : sign === 'b' ? -1 : 0);
/// 'C4' is 60, as in MIDI; a frequency lands between the keys.
const key = (text) => {
  const [, letter, sign, octave] = /^([A-G])([#b]?)(-?\d)$/.exec(text) || [];
  if (letter) return 12 * (+octave + 1) + semitone(letter, sign);
  return number(text) >= 16 ? 69 + 12 * Math.log2(number(text) / 440) : undefined;
};

// What settings hold.
const positive = { is: 'a number above 0', read: (text) => (number(text) > 0 ? number(text) : undefined) };
const amount = { is: 'a number from 0', read: (text) => (number(text) >= 0 ? number(text) : undefined) };
const count = { is: 'a number from 2 to 9', read: (text) => (/^[2-9]$/.test(text) ? +text : undefined) };
const any = { is: 'a number', read: number };
const side = { is: 'a number from -1 (left) to 1', read: (text) => (Math.abs(number(text)) <= 1 ? number(text) : undefined) };
const note = { is: 'a note', read: key };
const ratios = { is: 'numbers as in 1,2.7,5.4', read: (text) => {
  const all = text.split(',').map(number);
  return all.every((n) => n > 0) ? all : undefined;
} };
const ramp = { is: 'a number above 0, or two as in .1>.5', read: (text) => {
  const [from, to = from] = text.split('>').map(number);
  return from > 0 && to > 0 ? { from, to } : undefined;
} };
const lineSettings = { at: amount, every: ramp, for: positive, loud: ramp, up: any, pan: side, low: note, loose: amount,
  attack: positive, width: positive, grains: positive, shake: positive, partials: ratios };
const soundSettings = { tempo: positive, bar: positive, loud: positive, room: amount, takes: count };

/// Takes 'every=1/2' into the values; false when the word is no setting at all.
function readSetting(word, all, values, say) {
  const [, name, text] = /^([a-z]+)=(.*)$/.exec(word) || [];
  if (!name) return false;
  if (!all[name]) throw say(`there is no '${name}='; there are ${Object.keys(all).join(' ')}`);
  if (name in values) throw say(`'${name}=' stands here twice`);
  values[name] = all[name].read(text);
  if (values[name] === undefined) throw say(`'${name}=' needs ${all[name].is}, not '${text}'`);
  return true;
}

/// 'C4+E4', '3', '800>200', 'x', '.' or '-', perhaps with ! or *4 behind it, as a list of notes.
function readNotes(text) {
  const [, what, accent, times = 1] = /^(.*?)(!?)(?:\*(\d+))?$/.exec(text), marks = { '.': 'rest', '-': 'longer', x: 'own' };
  const pitches = marks[what] ? [] : what.split('+').map((part) => {
    if (/^([1-9]|1[0-5])$/.test(part)) return { step: +part };
    const [from, to] = part.split('>').map(key);
    return from === undefined || (part.includes('>') && to === undefined) ? undefined : { from, to: to ?? from };
  });
  return pitches.includes(undefined) ? undefined : Array(+times).fill({ [marks[what]]: true, pitches, accent: !!accent });
}

const chordTones = { '': [4, 7, 10], m: [3, 7, 10], 7: [4, 7, 10], m7: [3, 7, 10], maj7: [4, 7, 11], 6: [4, 7, 9], sus4: [5, 7, 10] };
function readChord(text) {
  const [, letter, sign, kind] = /^([A-G])([#b]?)(.*)$/.exec(text) || [];
  return letter && chordTones[kind] ? { root: semitone(letter, sign), tones: chordTones[kind] } : undefined;
}

/// The notes and settings of a line; what follows a '|' below it goes on there.
function goOn(line, words, say) {
  for (const word of words) {
    if (readSetting(word, lineSettings, line.settings, say)) continue;
    const notes = word === '|' ? [] : readNotes(word);
    if (!notes) throw say(`'${word}' is neither a note nor a setting`);
    if (word === '|') line.bars.push(line.notes.length);
    line.notes.push(...notes);
  }
  return line;
}

function readLine([voice, ...words], place) {
  const line = { ...place, voice, notes: [], settings: {}, bars: [] };
  if (voice === 'instrument' || voice === 'drum') {
    line.number = number(words.shift());
    if (!(line.number >= 0 && line.number < 128)) throw place.say(`'${voice}' needs its number from 0 to 127`);
  }
  return goOn(line, words, place.say);
}

/// An indented line of a sound: notes, more names, or the name of a part, its chords, the order of the parts.
function addToSound(sound, words, place) {
  const { say } = place, [first, ...rest] = words;
  if (first === 'part') {
    if (rest.length !== 1 || sound.parts[rest[0]]) throw say('a part has one name of its own');
    sound.parts[rest[0]] = { lines: [], chords: [] };
    return;
  }
  if (first === 'also') return void sound.names.push(...rest);
  if (first === 'play') return void sound.order.push(...rest.map((names) => ({ say, names: names.split('+') })));
  const part = Object.values(sound.parts).at(-1) || (sound.parts.all = { lines: [], chords: [] });
  if (first === 'chords') {
    part.chords = rest.filter((word) => word !== '|').map(readChord);
    if (part.chords.includes(undefined)) throw say('there are only chords like C Cm C7 Cm7 Cmaj7 C6 Csus4');
  } else if (first !== '|') part.lines.push(readLine(words, place));
  else if (part.lines.length) goOn(part.lines.at(-1), words, say);
  else throw say('no line above goes on here');
}

/// 'a/[b c]/d' is 'a/b/d a/c/d'.
const series = (_, before, middle, after) => middle.split(/\s+/).map((m) => before + m + after).join(' ');

const onDisk = () => filesBelow('resources/sounds', '.txt').map((file) => [file, fs.readFileSync(path.join(root, file), 'utf8')]);

/// { voices: a map from name to lines, sounds: [{ names, music, loop, settings, parts, order, file, line, say }] }
function readScores(files = onDisk()) {
  const voices = new Map(), sounds = [];

  // Starts a block and gives what takes its lines.
  const start = ([kind, name, ...more], place) => {
    const { say } = place;
    if (!['voice', 'sound', 'music'].includes(kind) || !name) throw say("a block begins with 'voice', 'sound' or 'music' and a name");
    if (kind === 'voice') {
      if (more.length) throw say("what a voice is stands behind a ':' or below");
      if (sources.includes(name) || voices.has(name)) throw say(`there is a voice '${name}' already`);
      const lines = [];
      voices.set(name, lines);
      return (words, at) => lines.push(readLine(words, at));
    }
    const sound = { ...place, names: [], music: kind === 'music', loop: kind === 'music', settings: {}, parts: {}, order: [] };
    for (const word of [name, ...more]) {
      if (word === 'loop') sound.loop = true;
      else if (!readSetting(word, soundSettings, sound.settings, say)) sound.names.push(word);
    }
    sounds.push(sound);
    return (words, at) => addToSound(sound, words, at);
  };

  for (const [file, content] of files) {
    let add;
    content.split('\n').forEach((row, i) => {
      const place = { file, line: i + 1, say: (what) => mistake(file, i + 1, what) };
      const text = row.replace(/(^|\s)#.*/, '').trimEnd().replace(/(\S*)\[(.*?)\](\S*)/g, series);
      if (!text) return;
      const [head, ...body] = text.trim().split(/:(?=\s|$)/).map((t) => t.trim().split(/\s+/));
      if (body.length > 1 || (body.length && /^\s/.test(text))) throw place.say("only the first line of a block has a ':', and only one");
      if (!/^\s/.test(text)) add = start(head, place);
      else if (!add) throw place.say('an indented line belongs to a block above it');
      else add(head, place);
      if (body[0]?.[0]) add(body[0], place);
    });
  }
  checkNames(sounds);
  return { voices, sounds };
}

function checkNames(sounds) {
  const taken = new Map();
  for (const { names, file, line, say } of sounds) {
    for (const name of names) {
      if (!/^[a-z0-9_/]{1,117}$/.test(name)) throw say(`'${name}' is neither the name of a sound nor a setting`);
      if (taken.has(name)) throw say(`the sound '${name}' stands in ${taken.get(name)} already`);
      taken.set(name, `${file}:${line}`);
    }
  }
}

module.exports = { readScores, sources };
