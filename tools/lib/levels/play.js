// Has levels played, thousands of times, by players who play by themselves.
const fs = require('fs');
const path = require('path');
const { execFileSync } = require('child_process');
const { build, program, root } = require('../job');
const { levelFile } = require('./deal');

let player;
function compiled() {
  const folder = path.join(build, 'release');
  const run = (...words) => execFileSync('cmake', words, { stdio: ['ignore', 'ignore', 'inherit'] });
  run('-G', 'Ninja', '-S', root, '-B', folder, '-DCMAKE_BUILD_TYPE=Release');
  run('--build', folder, '--target', 'play_levels');
  return path.join(folder, 'tools/play_levels');
}

/// Players walk along levels as they are planned, `players` of them: what they tell of each. tools/view/PlayLevels.cpp says
/// what an aim is, what players there are (`how`), and what is told. Another seed, other games.
async function play(planned, { curve: { always } }, seed, how = 'usual') {
  player = player || compiled();
  const written = (l) => {
    const byHand = path.join(root, `resources/levels/${l.level}.json`);
    return fs.existsSync(byHand) ? JSON.parse(fs.readFileSync(byHand, 'utf8')) : levelFile(l, always);
  };
  const file = (l) => JSON.stringify(l.players ? { ...written(l), bottomNum: l.stock } : {});
  const input = planned.map((l) => `${l.level} ${l.players} ${l.aims ? l.aim : 0} ${file(l)}\n`);
  const answers = await program(player, [`${seed}`, how], { input: input.join('') });
  return answers.trim().split('\n').map((line) => JSON.parse(line));
}

module.exports = { play };
