// resources/levels: packs every level as the game reads it. Levels made by hand, <number>.json, are checked; all others
// are made from shapes. resources/levels/README.md tells how both are written.
const fs = require('fs');
const path = require('path');
const { job, filesBelow, mistake, root } = require('../lib/job');
const { levelFile } = require('../lib/levels/deal');
const { lastLevel, plan, readSources } = require('../lib/levels/plan');

const keyFile = 'Classes/cards/LevelKey.h';
const key = /levelKey\[\] = "([A-Za-z]{30})"/.exec(fs.readFileSync(path.join(root, keyFile), 'utf8'))[1];

/// The bytes of a level file, from its text and back again.
const scrambled = (text) => Buffer.from(text).map((byte, i) => byte ^ key.charCodeAt(i % key.length));
const fileName = (level) => `resources/${level <= 500 ? `composition/ai${level}` : `coffee/ninety${level}`}.data`;

const lists = ['bottomCardRewardCoins', 'continuousRewardCoins', 'continuousRewardScores', 'bottomCardRewardScores', 'bottomCardCost', 'cancelCost', 'boosterCost', 'boosterType', 'starScores', 'wildCost', 'cardControl'];
const needed = ['wildCost', 'cancelCost', 'bottomCardCost', 'continuousRewardCoins', 'starScores', 'boosterCost'];
const numbers = ['bottomNum', 'cardSendInterval', 'cardFlyInterval', 'passRate', 'sendCardPosY'];
const specialFields = ['num', 'inversedUp', 'inversedDown'];
const kindsFile = 'Classes/cards/CardKinds.inc', fieldsFile = 'Classes/cards/CardFields.inc';
const listed = (file, line) => [...fs.readFileSync(path.join(root, file), 'utf8').matchAll(line)].map(([, found]) => found);
const kinds = [0, 1, 2, 3, ...listed(kindsFile, /^KIND\(\w+, (\d+)\)/gm).map(Number).filter((t) => t < 90000)];
const fields = ['id', 't', 'x', 'y', 'r', 'z', 'i', ...listed(fieldsFile, /^FIELD\((\w+),/gm)];

/// What is wrong with a table's cards: { card, what }, or nothing.
function wrongCard(cards) {
  const byId = new Map(cards.map((card) => [card.id, card]));
  const state = new Map(); // of a card while we follow what lies on it: 'open', then 'done'
  const circle = (card) => {
    if (state.has(card)) return state.get(card) === 'open';
    state.set(card, 'open');
    const found = (card.o || []).some((id) => circle(byId.get(id)));
    state.set(card, 'done');
    return found;
  };
  for (const [i, card] of cards.entries()) {
    const say = (what) => ({ card, what });
    const odd = Object.keys(card).find((k) => ![...fields, 'o', 'special'].includes(k)) || Object.keys(card.special || {}).find((k) => !specialFields.includes(k));
    if (odd) return say(`a card has no '${odd}'`);
    const noNumber = [...fields.map((k) => [k, card[k]]), ...Object.entries(card.special || {})].find(([, v]) => v !== undefined && !Number.isInteger(v));
    if (noNumber) return say(`'${noNumber[0]}' is not a whole number`);
    if (card.id === undefined || byId.get(card.id) !== card) return say(`card ${i + 1} of its table needs an id of its own`);
    if (!kinds.includes(card.t)) return say(`card ${card.id}: there is no kind ${card.t}`);
    const missing = (card.o || []).find((id) => !byId.has(id));
    if (missing !== undefined) return say(`card ${card.id} lies under card ${missing}, which isn't on the table`);
  }
  const trapped = cards.find(circle);
  return trapped && { card: trapped, what: `card ${trapped.id} lies under itself` };
}

/// The level of a text, or an error that says where it is wrong.
function readLevel(text, file) {
  const lineAt = (at) => text.slice(0, at).split('\n').length;
  const say = (what, at = 0) => mistake(file, lineAt(at), what);
  let level;
  try {
    level = JSON.parse(text);
  } catch (e) {
    const [, at] = /position (\d+)/.exec(e.message) || [, text.length];
    throw say(e.message, +at);
  }
  const odd = Object.keys(level).find((k) => ![...lists, ...numbers, 'desk', 'spare'].includes(k));
  if (odd) throw say(`a level has no '${odd}'`, text.indexOf(`"${odd}"`));
  const noList = lists.find((k) => k in level && !(Array.isArray(level[k]) && level[k].every(Number.isInteger)));
  if (noList) throw say(`'${noList}' is a list of whole numbers`, text.indexOf(`"${noList}"`));
  const absent = needed.find((k) => !(level[k] || []).length);
  if (absent) throw say(`'${absent}' is missing`);
  if (!(level.bottomNum >= 1)) throw say("'bottomNum' must be at least 1: the first card comes from the stock");
  const tables = [level.desk, ...((level.spare || {}).desks || []).map((d) => d.desk)];
  let from = 0;
  for (const cards of tables) {
    if (!Array.isArray(cards) || !cards.length) throw say('a table has no cards');
    const wrong = wrongCard(cards);
    if (wrong) {
      const place = text.slice(from).search(new RegExp(`"id"\\s*:\\s*${wrong.card.id}\\b`));
      throw say(wrong.what, place < 0 ? from : from + place);
    }
    from = text.indexOf('"desk"', from) + 1;
  }
  return level;
}

const sourceCode = ['chance', 'deal', 'lying', 'plan', 'shapes', 'special', 'tables'].map((name) => `tools/lib/levels/${name}.js`).concat('tools/lib/words.js');

module.exports = async () => {
  const byHand = filesBelow('resources/levels', '.json').map((file) => {
    const level = +path.basename(file, '.json');
    if (!(level >= 1 && level <= lastLevel)) throw mistake(file, 1, `the file is named after its level, 1 to ${lastLevel}`);
    return { file, level };
  });
  const taken = new Set(byHand.map(({ level }) => level));
  const others = Array.from({ length: lastLevel }, (_, i) => i + 1).filter((level) => !taken.has(level));
  await Promise.all([
    ...byHand.map(({ file, level }) => job({
      outputs: [fileName(level)],
      inputs: [file, keyFile, kindsFile, fieldsFile, 'tools/make/levels.js'],
      run: ([packed]) => fs.writeFileSync(packed, scrambled(JSON.stringify(readLevel(fs.readFileSync(path.join(root, file), 'utf8'), file)))),
    })),
    job({
      outputs: others.map(fileName),
      inputs: [...filesBelow('resources/levels', '.txt'), ...sourceCode, keyFile, 'tools/make/levels.js'],
      quick: true,
      run: (packed) => {
        const sources = readSources(), levels = plan(sources);
        others.forEach((level, i) => fs.writeFileSync(packed[i], scrambled(JSON.stringify(levelFile(levels[level - 1], sources.curve.always)))));
      },
    }),
  ]);
};
Object.assign(module.exports, { scrambled, fileName, readLevel });
