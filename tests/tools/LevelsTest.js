// Levels as designers write them: what a mistake says, what a picture becomes, and how special cards find their places.
const assert = require('assert');
const test = require('node:test');
const { mistake } = require('../../tools/lib/job');
const { chance } = require('../../tools/lib/levels/chance');
const { deal } = require('../../tools/lib/levels/deal');
const { order } = require('../../tools/lib/levels/lying');
const { plan, readSources } = require('../../tools/lib/levels/plan');
const { readShapes } = require('../../tools/lib/levels/shapes');
const { place } = require('../../tools/lib/levels/special');
const { readCurve, readKinds } = require('../../tools/lib/levels/tables');

const shape = (text) => [...readShapes([{ file: 'a.txt', text: `shape: one\n${text}` }], mistake).values()].at(-1);
const places = ({ cards }) => cards.map(({ x, y, r, layer }) => [x, y, r, layer]);

test('a picture becomes cards around the middle', () => {
  assert.deepStrictEqual(places(shape(' 1         1\n\n\n      2/')), [[-50, 76, 0, 1], [50, 76, 0, 1], [0, 16, 10, 2]]);
  assert.deepStrictEqual(places(shape('A: 3 num=4\nA')), [[0, 43, 0, 3]]);
  const ring = shape('bend: 360\n1                   1                   1                   1');
  assert.ok(ring.cards.every((c) => Math.abs(c.r) <= 90), 'no card hangs upside down');
  assert.strictEqual(shape('1\nshape: two\nuse: one at -60 0\nuse: one at 60 0 over 2').cards[1].layer, 3);
});

test('a mistake names its line and what is wrong', () => {
  const mistakes = {
    '1  ?': /a.txt:2: '\?' means no card/,
    'A': /a.txt:2: no line says what 'A' is/,
    'bent: 5': /a.txt:2: there is no setting 'bent'; there is bend/,
    'use: two at 0 0': /a.txt:2: there is no shape 'two'/,
    'A: 2 rank=x': /a.txt:2: 'rank=x': expected key=5/,
    '': /a.txt:1: one: it has no cards/,
  };
  for (const [text, message] of Object.entries(mistakes)) assert.throws(() => shape(text), message);
  const flaws = {
    '1     1': /two cards of layer 1 overlap/,
    '1\n\n\n\n\n        2': /nobody can see which card lies on which/,
    [`1${' '.repeat(90)}1`]: /it is 1000 wide, and there is room for 900/,
  };
  for (const [text, message] of Object.entries(flaws)) assert.match(shape(text).mistake.message, message);
});

test('between two lines the curve slides', () => {
  const curve = readCurve({ file: 'c', text: 'level cards won\n1 10-20 100\n11 20-30 50-60\nround 0 9' }, mistake);
  assert.deepStrictEqual([1, 6, 11, 4600].map((level) => curve.at(level).cards), [[10, 20], [15, 25], [20, 30], [20, 30]]);
  assert.deepStrictEqual(curve.at(11).won, [50, 60]);
  assert.deepStrictEqual([1, 2, 3].map(curve.hardness), [1, 0, 1]);
  assert.deepStrictEqual([1, 2, 3].map(curve.land), [0, 1, 1]);
});

test('lands take turns, and differ but for their hardest level', () => {
  const text = 'level cards runs\n1 10-20 40\nround 0 4 9 runs*2\nround 0 1 2';
  const curve = readCurve({ file: 'c', text }, mistake);
  assert.deepStrictEqual([3, 4, 5, 6, 9].map((level) => curve.at(level).runs[0]), [40, 40, 40, 80, 40]);
  assert.deepStrictEqual([3, 4, 5, 6].map(curve.hardest), [false, false, true, false]);
  assert.throws(() => readCurve({ file: 'c', text: text.replace('*2', '*') }, mistake), /c:3: 'runs\*': expected a column/);
});

test('in the hardest level of a land its guest comes in large numbers, on a large table', () => {
  const hardest = plan(readSources()).filter(({ level, crowd }) => crowd && level > 200);
  const kept = hardest.filter((l) => deal(l).kinds.some(({ name }) => name === l.crowd.name));
  assert.ok(kept.length > 0.97 * hardest.length, `${hardest.length - kept.length} guests found no room`);
  for (const { level, tables } of hardest) assert.ok(tables.length === 1 && tables[0].shape.cards.length >= 26, `level ${level}`);
});

test('help never lies under the card that waits for it, and counters have enough to count', () => {
  const kinds = readKinds({ file: 'k', text: 'mole 1 1 1-2 3 t=22 free\n+catcher same same t=21 under\nglass 1 1 1 2 s=3 beside 5' }, mistake);
  const bonds = order(shape(`
          1         1         1         1
     2         2         2         2         2
3         3         3         3         3         3`).cards);
  let found = 0;
  for (let i = 0; i < 200; i++) {
    const cards = place(kinds, bonds, false, chance(i));
    if (!cards) continue;
    found++;
    const all = (key, value) => cards.flatMap((c, k) => (c && c[key] === value ? [k] : []));
    assert.strictEqual(all('t', 22).length, all('t', 21).length);
    for (const mole of all('t', 22)) for (const catcher of all('t', 21)) assert.ok(!bonds.under[mole].has(catcher));
  }
  assert.ok(found > 0);
  assert.strictEqual(place([kinds[1]], order(shape('1         1         1').cards), false, chance(1)), undefined);
});

test('each land has a guest; what only costs cards comes alone and brings something', () => {
  const sources = readSources(), { curve, kinds } = sources, lands = [];
  for (const planned of plan(sources).slice(60)) {
    const names = planned.kinds.filter((kind) => !planned.fresh && kinds.costs(kind)).map(({ name }) => name);
    assert.ok(names.length < 2, `level ${planned.level}: ${names}`);
    if (names.length) assert.ok(planned.kinds.some(kinds.gives), `level ${planned.level}: ${names}`);
    (lands[curve.land(planned.level)] ||= []).push(...planned.kinds);
    const [one, other] = planned.tables;
    assert.notStrictEqual(one.shape, other && other.shape);
  }
  const most = lands.filter(Boolean).map((met) => Math.max(0, ...met.map((kind) => met.filter((other) => other === kind).length)));
  assert.ok(most.reduce((a, b) => a + b) / most.length > 4, 'levels of seven in which players meet the guest');
});

test('each special kind has a first level of its own', () => {
  const sources = readSources(), levels = plan(sources);
  for (const kind of sources.kinds) {
    const first = levels[kind.first - 1];
    if (first.fresh) assert.deepStrictEqual(deal(first).kinds, [kind]);
    else assert.ok(sources.shapes.has(`lesson ${kind.first}`), `${kind.name} is new in level ${kind.first}`);
    assert.ok(!levels.slice(0, kind.first - 1).some((l) => l.kinds.includes(kind)), kind.name);
  }
});
