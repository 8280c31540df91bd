// Turns the lines of a sound into events, in seconds and MIDI keys: { source, number, at, for, loud, pan, from, to, ... }.
const { sources } = require('./score');

const shapes = ['attack', 'width', 'grains', 'shake', 'partials'];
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
  return low + (((root - low) % 12) + 12) % 12 + 12 * Math.floor((step - 1) / 7) + [0, 2, tones[0], 5, tones[1], 9, tones[2]][(step - 1) % 7];
}

/// { events, seconds }: what sounds, and how long a loop lasts.
function perform(voices, sound) {
  const { tempo = 60, bar } = sound.settings, second = 60 / tempo, events = [], random = dice(sound.names[0]);

  // Drums, and voices that bring their own notes, can't be asked for a pitch.
  const fixed = ({ voice }, depth = 0) => voice === 'drum' || (depth < 9 && !!voices.get(voice)?.every((l) => l.notes.length || fixed(l, depth + 1)));

  // A line takes notes, lengths and shapes from who asks for it, unless it has notes of its own.
  const play = (line, asked) => {
    const own = line.notes.length > 0, { settings } = line, source = sources.includes(line.voice), say = asked.say || line.say;
    if (!source && !voices.has(line.voice)) throw line.say(`there is no voice '${line.voice}'`);
    if (asked.depth > 9) throw line.say(`the voice '${line.voice}' asks for itself`);
    if (own && line.notes.some((n) => n.pitches?.length) && fixed(line)) throw line.say(`'${line.voice}' has a pitch of its own: write x, and move it with up=`);
    const kept = own ? settings : { ...settings, ...asked.kept }, loose = kept.loose || 0, swing = (by) => (random() * 2 - 1) * loose * by;
    for (const note of own ? timed(line).notes : [{ ...asked.note, beat: 0, part: 0 }]) {
      const next = {
        note, say, harmony: asked.harmony, depth: asked.depth + 1,
        kept: Object.fromEntries(['for', 'low', ...shapes].filter((s) => s in kept).map((s) => [s, kept[s]])),
        beat: asked.beat + (settings.at || 0) + note.beat,
        late: asked.late + swing(note.beats * .15),
        loud: asked.loud * between(settings.loud || once, note.part) * (note.accent ? 1.5 : 1) * (1 + swing(.4)),
        up: asked.up + (settings.up || 0) + (line.voice === 'noise' || line.voice === 'tone' ? swing(3) : 0),
        pan: Math.max(-1, Math.min(1, asked.pan + (settings.pan || 0))),
      };
      if (source) sing(line, next);
      else voices.get(line.voice).forEach((inner) => play(inner, next));
    }
  };

  const sing = (line, { note, say, harmony, kept, beat, late, loud, up, pan }) => {
    if (note.own && line.voice !== 'drum') throw say('this voice needs a note');
    for (const pitch of line.voice === 'drum' ? [{ from: line.number, to: line.number }] : note.pitches) {
      const chord = harmony.chords[Math.floor((beat - harmony.begin) / bar + 1e-6) % harmony.chords.length];
      if (pitch.step && !chord) throw say(`${pitch.step} is a step of a chord, but no chords stand here`);
      const { from, to } = pitch.step ? { from: chordKey(pitch.step, chord, kept.low ?? 48) } : pitch;
      const { low, ...shape } = kept;
      events.push({ for: note.beats * second, ...shape, source: line.voice, number: line.number, at: Math.max(0, beat + late) * second,
        loud, pan, from: from + up, to: (to ?? from) + up });
    }
  };

  // Parts that play together last as long as the longest. Where there are bars, what is shorter starts again.
  let begin = 0;
  for (const { names, say } of sound.order.length ? sound.order : [{ names: Object.keys(sound.parts), say: sound.say }]) {
    const missing = names.find((n) => !sound.parts[n]);
    if (missing) throw say(`there is no part '${missing}'`);
    const parts = names.map((n) => sound.parts[n]), lines = parts.flatMap((p) => p.lines);
    const chords = parts.flatMap((p) => p.chords), length = Math.max(chords.length * bar || 0, ...lines.map((l) => timed(l).beats));
    for (const line of lines) {
      const { beats } = timed(line), times = bar ? length / beats : 1;
      if (!whole(times)) throw line.say(`this line lasts ${beats} beats, and that doesn't fill the ${length} of its part`);
      const uneven = line.bars.find((end) => !whole(end * between(line.settings.every || once, 0) / bar));
      if (uneven) throw line.say(`the | after step ${uneven} doesn't end a bar of ${bar} beats`);
      for (let i = 0; i < Math.round(times); i++) {
        play(line.notes.length ? line : { ...line, notes: [{ own: true }] },
          { depth: 0, beat: begin + i * beats, late: 0, loud: 1, up: 0, pan: 0, harmony: { chords, begin } });
      }
    }
    begin += length;
  }
  if (!events.length) throw sound.say('nothing sounds here');
  return { events, seconds: begin * second };
}

module.exports = { perform };
