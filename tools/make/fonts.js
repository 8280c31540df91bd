// resources/fonts/fonts.txt: the lettering. Makes each font with just the letters that the texts of its languages use,
// so it is made anew only when a text brings a new letter.
const fs = require('fs');
const path = require('path');
const { job, program, mistake, root } = require('../lib/job');
const { table } = require('../lib/words');
const { readLanguages, readTexts } = require('./texts');

const list = 'resources/fonts/fonts.txt';
const python = '/usr/bin/python3'; // Debian's own: it is the one that has fonttools

/// The fonts as { name, line, faces: [{ file, size, ... }] }; a file is a path inside a package.
function readFonts() {
  const fonts = [];
  for (const { cells: [head, ...rest], line } of table(fs.readFileSync(path.join(root, list), 'utf8'))) {
    const isFont = head === 'font', name = isFont ? rest.shift() : head;
    const known = isFont ? ['line', 'size'] : ['size', 'wide', 'bolder', 'latin'];
    const values = {};
    for (const word of rest) {
      const [key, value] = word.split('=');
      if (!known.includes(key)) throw mistake(list, line, `'${word}' says nothing here; there is ${known.join(', ')}`);
      values[key] = value === undefined || (key === 'line' ? value.split(',').map(Number) : +value);
    }
    if (isFont) fonts.push({ name, line: [930, 250], size: 1, ...values, faces: [] });
    else if (fonts.length) fonts.at(-1).faces.push({ file: name, size: 1, ...values });
    else throw mistake(list, line, "a 'font' comes first");
  }
  const latin = fonts.flatMap((f) => f.faces).find((f) => f.latin);
  if (!latin) throw mistake(list, 1, "no face is marked 'latin'");
  return fonts.map(({ name, line, size, faces }) => {
    const all = faces.some((f) => f.latin) ? faces : [...faces, latin];
    return { name, line, faces: all.map((f) => ({ ...f, size: f.size * size })) };
  });
}

/// The font in which a language is written.
const fontOf = (language, number, languages) => (!language.blanks || number === languages.length - 1 ? `advice${number}` : 'adviceall_west');

/// The letters that each font needs, by its name.
function lettersByFont() {
  const languages = readLanguages(), texts = [...readTexts(languages).values()].flat();
  const keyboard = Array.from({ length: 95 }, (_, i) => String.fromCharCode(32 + i));
  const parts = { 'ำ': 'ํ', 'ຳ': 'ໍ' }; // of letters that are taken apart when they are set
  const letters = {};
  languages.forEach((language, number) => {
    const name = fontOf(language, number, languages);
    letters[name] ||= new Set([...keyboard, '\u00a0']);
    const all = [language.name, ...texts.map((t) => t.words[language.code] || t.words.en)].join('');
    for (const letter of all) letters[name].add(letter).add(parts[letter] || letter);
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
