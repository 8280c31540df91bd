// Has levels played, thousands of times, by the player who plays by themselves.
const path = require('path');
const { execFileSync } = require('child_process');
const { build, program, root } = require('../job');

/// Packs the levels as they stand, so that they can be played.
const pack = () => program(path.join(root, 'tools/resources'), ['levels']);

let player;
function compiled() {
  const folder = path.join(build, 'release');
  const run = (...words) => execFileSync('cmake', words, { stdio: ['ignore', 'ignore', 'inherit'] });
  run('-G', 'Ninja', '-S', root, '-B', folder, '-DCMAKE_BUILD_TYPE=Release');
  run('--build', folder, '--target', 'play_levels');
  return path.join(folder, 'tools/play_levels');
}

/// For each of [{ level, stock, tries }]: { won, lost } of a hundred attempts (the others ran out of moves), the coins of a
/// win, and what each win had left in the stock, the least first. Another seed, other games.
async function play(questions, seed) {
  player = player || compiled();
  const answers = await program(player, [path.join(build, 'resources')], {
    input: questions.map((q) => `${q.level} ${q.stock} ${seed} ${q.tries}\n`).join(''),
  });
  return answers.trim().split('\n').map((line, i) => {
    const [, won, lost, coins, ...left] = line.split(' ').map(Number), part = 100 / questions[i].tries;
    return { won: won * part, lost: lost * part, coins, left };
  });
}

module.exports = { pack, play };
