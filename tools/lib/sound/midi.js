// Writes the notes of instruments as a Standard MIDI file. Every channel can hold any instrument or drum.
const ticks = 1000; // a second: 1 beat at tempo 60
const bendRange = 24; // keys up or down

function variable(n) {
  const bytes = [n & 127];
  while ((n >>= 7)) bytes.unshift(n & 127 | 128);
  return bytes;
}

/// Notes with the same instrument and place share a channel; one that is bent needs its own while it sounds.
function channelFor(note, channels) {
  const bent = note.from !== note.key || note.to !== note.from;
  const name = `${note.source}${note.number}@${note.pan}`;
  let c = channels.findIndex((ch) => ch.name === name && !ch.bent && !bent);
  if (c < 0) {
    const silent = channels.reduce((a, b) => (b.until < a.until ? b : a)); // for the longest time
    if (silent.until > note.at) throw new Error('more than 15 different instruments or bent notes at once');
    c = channels.indexOf(silent);
  }
  const fresh = channels[c].name !== name;
  channels[c] = { name, bent, until: note.at + note.for + .2 };
  return { c: c < 9 ? c : c + 1, fresh, bent }; // the tenth channel knows nothing but drums
}

/// notes: events of perform.js, sorted by time; seconds: how long the file lasts.
function midiFile(notes, seconds) {
  const messages = [], add = (at, order, ...bytes) => messages.push({ at: Math.round(at * ticks), order, bytes });
  const channels = Array.from({ length: 15 }, () => ({ until: -1 }));
  for (const note of notes) {
    note.key = note.source === 'drum' ? note.number : Math.round(note.from);
    const { c, fresh, bent } = channelFor(note, channels);
    if (fresh) {
      add(note.at, 0, 0xb0 | c, 0, note.source === 'drum' ? 1 : 0);
      add(note.at, 1, 0xb0 | c, 32, 0);
      add(note.at, 2, 0xc0 | c, note.source === 'drum' ? 0 : note.number);
      add(note.at, 3, 0xb0 | c, 10, Math.round(64 + 63 * note.pan));
      [[101, 0], [100, 0], [6, bendRange], [38, 0]].forEach(([control, value], i) => add(note.at, 4 + i, 0xb0 | c, control, value));
    }
    for (let t = 0; bent && t <= note.for; t += .01) {
      const keys = note.from + (note.to - note.from) * t / note.for - note.key;
      const bend = Math.max(0, Math.min(16383, Math.round(8192 + 8192 * keys / bendRange)));
      add(note.at + t, 8, 0xe0 | c, bend & 127, bend >> 7);
    }
    add(note.at, 9, 0x90 | c, note.key, Math.max(1, Math.min(127, Math.round(100 * Math.sqrt(note.loud)))));
    // Struck again, the same key ends its first stroke, not its second.
    const same = (n) => n.source === note.source && n.number === note.number && n.pan === note.pan && Math.round(n.from) === note.key;
    const again = notes.filter((n) => n.at > note.at && same(n)).map((n) => n.at);
    add(Math.min(note.at + note.for, ...again), -1, 0x80 | c, note.key, 64);
  }
  messages.sort((a, b) => a.at - b.at || a.order - b.order);
  const track = [0, 0xff, 0x51, 3, 0x0f, 0x42, 0x40]; // a beat is a second
  let now = 0;
  for (const { at, bytes } of messages) {
    track.push(...variable(at - now), ...bytes);
    now = at;
  }
  track.push(...variable(Math.max(0, Math.round(seconds * ticks) - now)), 0xff, 0x2f, 0);
  const head = Buffer.from('MThd\0\0\0\x06\0\0\0\x01\0\0MTrk\0\0\0\0', 'latin1');
  head.writeUInt16BE(ticks, 12);
  head.writeUInt32BE(track.length, 18);
  return Buffer.concat([head, Buffer.from(track)]);
}

module.exports = { midiFile };
