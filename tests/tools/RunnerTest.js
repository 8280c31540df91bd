// A runner's level as designers draw it: where its things come to stand, and what a mistake says.
const assert = require('assert');
const test = require('node:test');
const { readLevel } = require('../../tools/make/runner');

const level = (...map) => readLevel(['A level', ...map].join('\n'), 'a.txt');

test('a map becomes groups of places', () => {
  assert.deepStrictEqual(level('== One', '   o', '  ------', '    M', '======~~##', '== Two', ': s 48 right', '  s  F', '======'), {
    Grounds: [[-960, 102, 288], [480, 102, 768 + 1440]],
    SkyGrounds: [[88, 198, 1]],
    Bananas: [[168, 222]],
    Mushrooms: [[216, 102]],
    DropBridges: [[384, 105, 2]],
    Snakes: [[600, 102, 48, 1]],
    Flag: [[744, 102]],
  });
});

test('a mistake names its line and what is wrong', () => {
  const mistakes = [
    [['== One', ' ?', '==='], /a.txt:3: column 2: '\?' is no letter/],
    [['== One', ' F', '=o='], /a.txt:4: column 2: the lowest line holds ground/],
    [['== One', ' F', ' ---', '====='], /a.txt:4: column 2: a cloud is 6, 10, 14/],
    [['== One', ' F   s', '=========='], /a.txt:3: column 6: s would walk off its ground/],
    [['== One', '   F', '=='], /a.txt:3: a line is longer than the lowest one/],
    [['== One', '=='], /a.txt:1: a level has one flag/],
    [['=='], /a.txt:1: a map begins with/],
  ];
  for (const [map, said] of mistakes) assert.throws(() => level(...map), said);
});
