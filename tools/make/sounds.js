// resources/sounds/*.txt: the scores of all effects and of the music. An effect becomes defer/NAME.ogg, music an .mp3.
const path = require('path');
const { job, program, mistake } = require('../lib/job');
const { readScores } = require('../lib/sound/score');
const { perform } = require('../lib/sound/perform');

const renderer = path.join(__dirname, '../lib/sound/render.js');
const inputs = ['render', 'midi', 'noise', 'samples', 'files'].map((f) => `tools/lib/sound/${f}.js`); // the rest shows in the events

/// Where the game looks for a sound, below its resources; a name with a folder is a whole path. Later takes lie beside the first.
const fileOf = (name, music, take = 1) => `${name.includes('/') ? '' : 'defer/'}${name}${take > 1 ? `_${take}` : ''}.${music ? 'mp3' : 'ogg'}`;

module.exports = async () => {
  const { voices, sounds } = readScores();
  const takes = sounds.flatMap((sound) => Array.from({ length: sound.settings.takes || 1 }, (_, i) => [sound, i + 1]));
  const results = await Promise.allSettled(takes.map(async ([sound, take]) => {
    const { names, music, loop, settings, file, line } = sound;
    const text = JSON.stringify({ ...perform(voices, sound, take), music, loop, settings, take });
    await job({
      outputs: names.map((n) => `resources/${fileOf(n, music, take)}`),
      inputs,
      text,
      run: (files) => program('node', [renderer, ...files], { input: text }).catch((e) => {
        throw mistake(file, line, e.message.replace(/^.*?: /, `${names[0]}: `).trim());
      }),
    });
  }));
  const wrong = results.filter((r) => r.status === 'rejected').map((r) => r.reason.message);
  if (wrong.length) throw new Error(wrong.join('\n'));
};
module.exports.fileOf = fileOf;
