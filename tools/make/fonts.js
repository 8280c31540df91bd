// resources/fonts/fonts.txt: the lettering. Makes each font with just the letters that the texts of its languages use,
// so it is made anew only when a text brings a new letter.
const fs = require('fs');
const path = require('path');
const { job, program, mistake, root } = require('../lib/job');
const { readLanguages, readTexts } = require('./texts');

const list = 'resources/fonts/fonts.txt';
const python = '/usr/bin/python3'; // Debian's own: it is the one that has fonttools

/// The fonts as { name, line, faces: [{ file, ... }] }; a file is a path inside a package.
function readFonts() {
  const fonts = [];
  fs.readFileSync(path.join(root, list), 'utf8').split('\n').forEach((row, i) => {
    const [head, ...rest] = row.replace(/(^|\s)#.*/, '').trim().split(/\s+/);
    if (!head) return;
    const values = Object.fromEntries(rest.map((r) => r.split('=')).map(([k, v = true]) => [k, v === true || k === 'line' ? v : +v]));
    if (head === 'font') fonts.push({ name: rest[0], line: (values.line || '930,250').split(',').map(Number), faces: [] });
    else if (!fonts.length) throw mistake(list, i + 1, "a 'font' comes first");
    else {
      const unknown = Object.keys(values).find((k) => !['size', 'wide', 'bolder', 'latin'].includes(k) || Number.isNaN(values[k]));
      if (unknown) throw mistake(list, i + 1, `'${unknown}' says nothing here`);
      fonts.at(-1).faces.push({ file: head, ...values });
    }
  });
  const latin = fonts.flatMap((f) => f.faces).find((f) => f.latin);
  if (!latin) throw mistake(list, 1, "no face is marked 'latin'");
  for (const font of fonts) if (!font.faces.some((f) => f.latin)) font.faces.push(latin);
  return fonts;
}

/// The font in which a language is written.
const fontOf = (language, number, languages) => (!language.blanks || number === languages.length - 1 ? `advice${number}` : 'adviceall_west');

/// The letters that each font needs, by its name.
function lettersByFont() {
  const languages = readLanguages(), texts = [...readTexts(languages).values()].flat();
  const keyboard = Array.from({ length: 95 }, (_, i) => String.fromCharCode(32 + i));
  const parts = { 'ำ': 'ํ', 'ຳ': 'ໍ' }; // letters that are taken apart when they are set, and a part that no text has alone
  const letters = {};
  languages.forEach((language, number) => {
    const name = fontOf(language, number, languages);
    letters[name] ||= new Set([...keyboard, '\u00a0']);
    for (const text of [language.name, ...texts.map((t) => t.words[language.code] || t.words.en)]) for (const letter of text) letters[name].add(letter).add(parts[letter] || letter);
  });
  return letters;
}

module.exports = async () => {
  const letters = lettersByFont(), fonts = readFonts();
  const missing = Object.keys(letters).find((name) => !fonts.some((f) => f.name === name));
  if (missing) throw mistake(list, 1, `no font '${missing}'`);
  await Promise.all(fonts.map(({ name, line, faces }) => {
    const recipe = { name, line, letters: [...(letters[name] || [])].sort().join(''), faces };
    const versions = faces.map(({ file }) => require(`${file.split('/').slice(0, 2).join('/')}/package.json`).version);
    return job({
      outputs: [`resources/pinvoke/${name}.ttf`],
      inputs: ['tools/lib/lettering.py'],
      text: JSON.stringify([recipe, versions]),
      run: ([output]) => program(python, [path.join(root, 'tools/lib/lettering.py')], {
        input: JSON.stringify({ ...recipe, output, faces: faces.map((f) => ({ ...f, file: require.resolve(f.file) })) }),
      }),
    });
  }));
};
Object.assign(module.exports, { lettersByFont });
