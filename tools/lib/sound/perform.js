// Turns the lines of a sound into events, in seconds and MIDI keys: { source, number, at, for, loud, pan, from, to, ... }.
const { sources } = require('./score');

const shapes = ['for', 'low', 'attack', 'width', 'grains', 'shake', 'partials'];
const once = { from: 1, to: 1 };
const whole = (n) => Math.abs(n - Math.round(n)) < 1e-6;
const between = ({ from, to }, part) => from * (to / from) ** part;

/// Dice that fall the same way for the same name, every time.
function dice(name) {
  let state = [...name].reduce((n, c) => (Math.imul(n, 31) + c.charCodeAt(0)) >>> 0, 7);
  return () => (state = (Math.imul(state, 1664525) + 1013904223) >>> 0) / 2 ** 32;
}

/// The notes of a line with start and length in beats; a rest takes its time, a '-' gives it to the note before.
function timed(line) {
  const notes = [], every = line.settings.every || once;
  let beat = 0;
  line.notes.forEach((note, i) => {
    const part = i / Math.max(1, line.notes.length - 1), beats = between(every, part);
    if (note.longer && notes.length) notes.at(-1).beats += beats;
    else if (!note.rest && !note.longer) notes.push({ ...note, part, beat, beats });
    beat += beats;
  });
  return { notes, beats: beat || 1 };
}

/// The key of a chord's step: 1 3 5 are its tones, 8 the octave, 2 4 6 lie between. The root is the first one from `low`.
function chordKey(step, { root, tones }, low) {
  const fromRoot = [0, 2, tones[0], 5, tones[1], 9, tones[2]][(step - 1) % 7] + 12 * Math.floor((step - 1) / 7);
  return low + ((root - low) % 12 + 12) % 12 + fromRoot;
}

/// How often a line plays in its part: where there are bars, a short one starts again until both end together.
function rounds(line, length, bar) {
  if (!bar) return 1;
  const { beats } = timed(line), step = (line.settings.every || once).from;
  const uneven = line.bars.find((end) => !whole(end * step / bar));
  if (uneven) throw line.say(`the | after step ${uneven} doesn't end a bar of ${bar} beats`);
  if (!whole(length / beats)) throw line.say(`this line lasts ${beats} beats, and that doesn't fill the ${length} of its part`);
  return Math.round(length / beats);
}

/// How far hands stray: in beats, in strength, and in the pitch of noises and tones.
const loosely = (loose, beats) => ({ late: .15 * beats * loose, loud: .4 * loose, noise: 3 * loose, tone: 3 * loose });
/// Another take keeps its layers together, by some milliseconds, and has a colour of its own.
const another = { late: .003, loud: .5, noise: 4, tone: 1 };

/// { events, seconds }: what sounds, and how long a loop lasts. Each take is played a little differently.
function perform(voices, sound, take = 1) {
  const { tempo = 60, bar, takes } = sound.settings, second = 60 / tempo, events = [], random = dice(sound.names[0] + (take > 1 ? take : ''));

  // Drums, and voices that bring their own notes, can't be asked for a pitch.
  const fixed = (voice, depth = 0) => voice === 'drum'
    || (depth < 9 && !!voices.get(voice)?.every((line) => line.notes.length || fixed(line.voice, depth + 1)));

  // A line takes notes, lengths and shapes from who asks for it, unless it has notes of its own; the rest adds up.
  const play = (line, asked) => {
    const { voice, settings } = line, own = line.notes.length > 0, source = sources.includes(voice);
    if (!source && !voices.has(voice)) throw line.say(`there is no voice '${voice}'`);
    if (asked.depth > 9) throw line.say(`the voice '${voice}' asks for itself`);
    if (fixed(voice) && line.notes.some((n) => n.pitches.length)) throw line.say(`'${voice}' has a pitch of its own: write x, and move it with up=`);

    const said = own ? settings : { ...settings, ...asked.shape }, swing = (by) => (random() * 2 - 1) * by;
    for (const note of own ? timed(line).notes : [{ ...asked.note, beat: 0, part: 0 }]) {
      const by = 'loose' in said || !takes ? loosely(said.loose || 0, note.beats) : { ...another, late: another.late / second };
      const next = {
        note,
        shape: Object.fromEntries(shapes.filter((s) => s in said).map((s) => [s, said[s]])),
        beat: asked.beat + (settings.at || 0) + note.beat,
        late: asked.late + swing(by.late),
        loud: asked.loud * between(settings.loud || once, note.part) * (note.accent ? 1.5 : 1) * (1 + swing(by.loud)),
        up: asked.up + (settings.up || 0) + (voice in by ? swing(by[voice]) : 0),
        pan: Math.max(-1, Math.min(1, asked.pan + (settings.pan || 0))),
        chordAt: asked.chordAt, depth: asked.depth + 1, say: asked.say || line.say,
      };
      if (source) sing(line, next);
      else voices.get(voice).forEach((inner) => play(inner, next));
    }
  };

  const sing = ({ voice, number }, { note, shape: { low = 48, ...shape }, beat, late, loud, up, pan, chordAt, say }) => {
    const pitches = voice === 'drum' ? [{ from: number, to: number }] : note.pitches;
    if (!pitches.length) throw say('this voice needs a note');
    for (const { step, ...pitch } of pitches) {
      if (step && !chordAt(beat)) throw say(`${step} is a step of a chord, but no chords stand here`);
      const { from, to = from } = step ? { from: chordKey(step, chordAt(beat), low) } : pitch;
      const at = Math.max(0, beat + late) * second;
      events.push({ source: voice, number, at, for: note.beats * second, loud, pan, from: from + up, to: to + up, ...shape });
    }
  };

  let begin = 0;
  for (const { names, say } of sound.order.length ? sound.order : [{ names: Object.keys(sound.parts), say: sound.say }]) {
    const missing = names.find((n) => !sound.parts[n]);
    if (missing) throw say(`there is no part '${missing}'`);
    const lines = names.flatMap((n) => sound.parts[n].lines), chords = names.flatMap((n) => sound.parts[n].chords), start = begin;
    const length = Math.max(chords.length * bar || 0, ...lines.map((l) => timed(l).beats));
    const chordAt = (beat) => chords[Math.floor((beat - start) / bar + 1e-6) % chords.length];
    for (const line of lines) {
      for (let i = 0, times = rounds(line, length, bar); i < times; i++) {
        const beat = start + i * timed(line).beats;
        play(line, { note: { pitches: [], beats: 1 }, shape: {}, beat, late: 0, loud: 1, up: 0, pan: 0, chordAt, depth: 0 });
      }
    }
    begin += length;
  }
  if (!events.length) throw sound.say('nothing sounds here');
  return { events, seconds: begin * second };
}

module.exports = { perform };
