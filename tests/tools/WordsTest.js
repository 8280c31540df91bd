// The texts as people write them: what a mistake in them says, and what each language makes of a text.
const assert = require('assert');
const { test } = require('node:test');
const { readLanguages, readTexts, cell } = require('../../tools/make/texts');

const languages = readLanguages();
const read = (text) => readTexts(languages, [{ file: 'level.txt', text }]).get('');

test('a mistake is told with its file and line', () => {
  const mistakes = {
    'en Play': /level.txt:1: a number and a constant come first/,
    '750 play\nen Play': /level.txt:1: the table's last number is 749/,
    '1 play now\nen Play': /level.txt:1: 'play now' can't be a constant/,
    '1 play\nen Play\n\n2 play\nen Play': /level.txt:4: already used: 1 play \(level.txt:1\)/,
    '1 play\nen Play\n1 start\nen Start': /level.txt:3: already used: 1 play/,
    '1 play\nen Play\nxx Play': /level.txt:3: no language 'xx'/,
    '1 play\nen Play\nen Start': /level.txt:3: a second text in 'en'/,
    '1 play\nde Spielen': /level.txt:1: the English text is missing/,
  };
  for (const [text, complaint] of Object.entries(mistakes)) assert.throws(() => read(text), { message: complaint }, text);
});

test('each language gets what its lines need', () => {
  const [text] = read(`1 win
en You win 5 coins!
fr Gagné !
zh 你赢得5枚金币！
th รับไพ่เพิ่ม 5 ใบ!
pl Masz 5 monet w skrzyni!
de`);
  const say = (code) => cell(text, languages.find((l) => l.code === code));
  assert.strictEqual(say('de'), 'You win 5 coins!');
  assert.strictEqual(say('fr'), 'Gagné\u00a0!');
  assert.strictEqual(say('pl'), 'Masz 5\u00a0monet w\u00a0skrzyni!');
  assert(say('th').endsWith('เพิ่ม \u200b5 ใบ!\u200b'), say('th'));
  const lines = say('zh').split('\u200b');
  assert.strictEqual(lines.join(''), '你赢得5枚金币！');
  assert(lines.length > 2 && lines.includes('金币！') && lines.some((l) => l.includes('得5枚')), lines.join('|'));
});

test('numbers in texts are parted as their language parts them', () => {
  for (const text of [...readTexts().values()].flat())
    for (const { code, thousands } of languages)
      for (const number of (text.words[code] || '').match(/\d+[., ]\d{3}(?!\d)/g) || [])
        assert.strictEqual(number.at(-4).replace(' ', '\u00a0'), thousands, `${text.file}:${text.line} ${code} ${number}`);
});
