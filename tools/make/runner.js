// resources/runner: packs the maps of the runner's levels as the game reads them: groups of places, some with a length
// and a direction. resources/runner/README.md tells how a map is drawn.
const fs = require('fs');
const path = require('path');
const { job, filesBelow, mistake, root } = require('../lib/job');

const cell = 48, floor = 102; // a letter is this wide and high; the lowest ground's grass
const beforeStart = 20 * cell, behindEnd = 30 * cell; // the ground goes on beyond both ends

/// What stands in one letter: its group, and how far its place lies above the letter's foot.
const single = {
  o: ['Bananas', 24], O: ['Bananas', 48], 5: ['5Bananas', 40],
  B: ['Boxes', 48], C: ['Barrels', 50], T: ['TreeStumps', 41], S: ['StaticStones', 39], R: ['RollingStones', 45],
  s: ['Snakes', 0], w: ['Women', 0], d: ['Dinos', 0],
  M: ['Mushrooms', 0], P: ['Pendulums', 42], W: ['WaterColumns', 0], t: ['Turtles', 13.5], f: ['Fishes', -104],
  '+': ['Shields', 45], U: ['Magnets', 45], V: ['Rides', 40], F: ['Flag', 0],
};
const halfWalker = { s: 75, w: 45, d: 70 };
const grounds = '=%', known = ' ~=%-#' + Object.keys(single).join('');

/// The stretches of a map one after the other, as rows from the lowest up. Each knows the lines that it came from.
function readMap(text, file) {
  const stretches = [];
  text.split('\n').forEach((row, i) => {
    const line = i + 1, title = /^== (.+)/.exec(row), last = stretches[stretches.length - 1];
    if (title) stretches.push({ title: title[1], line, rows: [], walkers: {} });
    else if (!last) return;
    else if (row.startsWith(': ')) last.walkers[row[2]] = row.slice(3).split(',').map((one) => one.trim());
    else last.rows.push({ text: row.trimEnd(), line });
  });
  if (!stretches.length) throw mistake(file, 1, 'a map begins with "== Title"');
  let from = 0;
  for (const s of stretches) {
    while (s.rows.length && !s.rows[s.rows.length - 1].text) s.rows.pop();
    if (!s.rows.length) throw mistake(file, s.line, `'${s.title}' has no map`);
    s.rows.reverse();
    s.from = from;
    s.width = s.rows[0].text.length;
    from += s.width;
    const long = s.rows.find((r) => r.text.length > s.width);
    if (long) throw mistake(file, long.line, 'a line is longer than the lowest one');
  }
  return stretches;
}

/// The groups of a level, or an error that says where its map is wrong.
function readLevel(text, file) {
  const stretches = readMap(text, file), groups = {};
  const width = stretches.reduce((all, s) => all + s.width, 0), height = Math.max(...stretches.map((s) => s.rows.length));
  const whole = Array.from({ length: height }, (_, row) =>
    stretches.map((s) => ((s.rows[row] || {}).text || '').padEnd(s.width)).join(''));
  const put = (group, ...place) => (groups[group] ||= []).push(place);

  for (const s of stretches) {
    const seen = {};
    for (let column = s.from; column < s.from + s.width; column++) {
      for (let row = 0; row < height; row++) {
        const letter = whole[row][column], left = column * cell, foot = floor + (row - 1) * cell, top = foot + cell;
        const say = (what) => mistake(file, (s.rows[row] || s.rows[0]).line, `column ${column - s.from + 1}: ${what}`);
        const runOf = (letters) => {
          let end = column;
          while (end < width && letters.includes(whole[row][end])) end++;
          return end - column;
        };
        const begins = (letters) => letters.includes(letter) && (!column || !letters.includes(whole[row][column - 1]));

        if (!known.includes(letter)) throw say(`'${letter}' is no letter of a map`);
        if (!row && !'=~%#ftTW'.includes(letter)) throw say('the lowest line holds ground or water only');
        if (begins(grounds)) {
          const end = column + runOf(grounds);
          put('Grounds', left - (column ? 0 : beforeStart), top, end * cell + (end === width ? behindEnd : 0));
        }
        if (begins('%')) {
          if (![4, 7].includes(runOf('%'))) throw say('mud is 4 or 7 long');
          put('Slippys', left - 8, top + 8, runOf('%') === 4 ? 0 : 1);
        }
        if (begins('-')) {
          if (runOf('-') < 6 || runOf('-') % 4 !== 2) throw say('a cloud is 6, 10, 14 ... long');
          put('SkyGrounds', left - 8, top, (runOf('-') - 2) / 4);
        }
        if (begins('#')) put('DropBridges', left, top + 3, runOf('#'));
        if (!single[letter]) continue;
        const [group, above] = single[letter], place = [left + cell / 2, foot + above];
        if (halfWalker[letter]) {
          const told = (s.walkers[letter] || [])[seen[letter] = (seen[letter] ?? -1) + 1] || '';
          const range = parseInt(told) || 300;
          for (const side of [-1, 1]) {
            const end = Math.floor((place[0] + side * (range + halfWalker[letter])) / cell);
            if (!'=%-#'.includes((whole[row - 1] || '')[end] || ' ')) throw say(`${letter} would walk off its ground`);
          }
          place.push(range, /right/.test(told) ? 1 : 0);
        }
        put(group, ...place);
      }
    }
  }
  if ((groups.Flag || []).length !== 1) throw mistake(file, 1, 'a level has one flag, F');
  return groups;
}

module.exports = () => Promise.all(filesBelow('resources/runner', '.txt').map((file) => {
  const number = +path.basename(file, '.txt');
  if (!(number >= 1)) throw mistake(file, 1, 'the file is named after its level');
  return job({
    outputs: [`resources/runner/level${number}`],
    inputs: [file, 'tools/make/runner.js'],
    quick: true,
    run: ([out]) => fs.writeFileSync(out, JSON.stringify(readLevel(fs.readFileSync(path.join(root, file), 'utf8'), file))),
  });
}));
module.exports.readLevel = readLevel;
