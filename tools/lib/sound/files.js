// Sounds as files: WAV in memory, Ogg Vorbis and MP3 on disk.
const { execFileSync } = require('child_process');
const { rate } = require('./samples');

/// Runs a program; what it printed is in the error.
function run(program, args, input) {
  try {
    return execFileSync(program, args.map(String), { input, maxBuffer: 1 << 28, stdio: 'pipe' });
  } catch (e) {
    throw new Error(`${program}: ${e.stderr?.toString().trim() || e.message}`);
  }
}

function wave(channels) {
  const sides = channels.length, bytes = Buffer.alloc(44 + 2 * sides * channels[0].length);
  const head = [[16, 4], [1, 2], [sides, 2], [rate, 4], [2 * sides * rate, 4], [2 * sides, 2], [16, 2]];
  bytes.write('RIFF    WAVEfmt ', 'latin1');
  bytes.writeUInt32LE(bytes.length - 8, 4);
  head.reduce((at, [value, size]) => bytes.writeUIntLE(value, at, size), 16);
  bytes.write('data', 36, 'latin1');
  bytes.writeUInt32LE(bytes.length - 44, 40);
  channels.forEach((c, side) => c.forEach((s, i) => bytes.writeInt16LE(Math.round(s * 32767), 44 + 2 * (i * sides + side))));
  return bytes;
}

function encode(channels, file) {
  if (file.endsWith('.mp3')) run('lame', ['--quiet', '-V', 6, '-', file], wave(channels));
  else run('oggenc', ['-Q', '-q', 2, '-s', 1, '-o', file, '-'], wave(channels));
}

/// What a player hears of a file.
function decode(file) {
  const bytes = file.endsWith('.mp3') ? run('lame', ['--quiet', '--decode', file, '-']) : run('oggdec', ['-Q', '-o', '-', file]);
  const sides = bytes.readUInt16LE(22), length = Math.floor((bytes.length - 44) / 2 / sides);
  const sample = (i, side) => bytes.readInt16LE(44 + 2 * (i * sides + side)) / 32768;
  return Array.from({ length: sides }, (_, side) => Float32Array.from({ length }, (_, i) => sample(i, side)));
}

module.exports = { run, encode, decode };
