"""Makes one font out of several faces, with only the letters that are asked for. tools/make/fonts.js calls it, with the
recipe on standard input: { output, name, letters, line: [above, below], faces: [{ file, size, wide, bolder }] }.

The first face gives the font its shaping rules: how letters join and where marks go. Each further face adds what the
ones before it lack. A face marked `latin` goes before all others for the letters and figures of an English keyboard."""
import json
import sys
import unicodedata

from fontTools.feaLib.builder import addOpenTypeFeaturesFromString
from fontTools.misc.transform import Transform
from fontTools.pens.boundsPen import BoundsPen
from fontTools.pens.recordingPen import DecomposingRecordingPen
from fontTools.pens.transformPen import TransformPen
from fontTools.pens.ttGlyphPen import TTGlyphPen
from fontTools.subset import Options, Subsetter
from fontTools.ttLib import TTFont
from fontTools.ttLib.scaleUpem import scale_upem

UNIT = 1000  # the size of a letter; all lengths are in thousandths of it


class Face:
    def __init__(self, file, size=1, wide=1, bolder=0, latin=False):
        self.font = TTFont(file)
        self.letters = self.font.getBestCmap()
        self.glyphs = self.font.getGlyphSet()
        self.size, self.bolder, self.latin = size, bolder, latin
        scale = size * UNIT / self.font['head'].unitsPerEm
        self.fit = Transform(scale * wide, 0, 0, scale, 0, 0)

    def has(self, letter):
        return ord(letter) in self.letters

    def draw(self, letter, pen, place=Transform()):
        """Draws the letter's outline, and says how far it moves the pen."""
        glyph = self.glyphs[self.letters[ord(letter)]]
        outline = DecomposingRecordingPen(self.glyphs)
        glyph.draw(outline)
        outline.replay(TransformPen(pen, place.transform(self.fit)))
        return glyph.width * self.fit[0]

    def bounds(self, letter):
        pen = BoundsPen(None)
        self.draw(letter, pen)
        return pen.bounds


# ---- letters with accents that a face lacks, put together from those that it has

ACCENTS = {'\u0300': '`', '\u0301': '´', '\u0302': 'ˆ', '\u0303': '˜', '\u0306': '˘', '\u0307': '˙', '\u0308': '¨',
           '\u0309': '\u0309', '\u030a': '\u030a', '\u030b': '˝', '\u030c': 'ˇ', '\u031b': '’', '\u0323': '.',
           '\u0326': ',', '\u0327': '¸', '\u0328': '˛'}
HORN, TAIL, CARON, BELOW = '\u031b', '\u0328', '\u030c', '\u0323\u0326\u0327'


def accented(letter, faces, pen):
    """Draws a letter from its base and its accents; returns its width, or nothing when the first face lacks the base."""
    base, *marks = unicodedata.normalize('NFD', letter)
    on_top = [m for m in marks if m not in HORN + TAIL + BELOW]
    base = {'i': 'ı'}.get(base, base) if on_top else base
    if not marks or not faces[0].has(base):
        return None
    width = faces[0].draw(base, pen)
    left, foot, right, top = faces[0].bounds(base)
    middle = (left + right) / 2

    def add(mark, x, y, size=1.0):
        """Draws an accent with its lower middle at x, y."""
        face = next(f for f in faces if f.has(ACCENTS[mark]))
        x0, y0, x1, y1 = face.bounds(ACCENTS[mark])
        face.draw(ACCENTS[mark], pen, Transform(size, 0, 0, size, x - (x0 + x1) / 2 * size, y - y0 * size))
        return (x1 - x0) * size, (y1 - y0) * size

    for mark in marks:
        if mark == HORN:
            width += add(mark, right + 10, top - 120, 0.85)[0] / 3
        elif mark == TAIL:
            add(mark, right - 90, foot - 190)
        elif mark in BELOW:
            add(mark, middle, -190, 0.8)
        elif mark == CARON and base in 'dtlL':  # Czech and Slovak write it as an apostrophe
            width += add('\u031b', right + 60, top - 190, 0.8)[0]
        elif len(on_top) == 1:
            add(mark, middle, top + 20, 0.75 if mark == '\u0309' else 1)
        elif mark == on_top[0]:  # Vietnamese: a roof and a tone, which leans on its side
            side = {'\u0300': 1, '\u0303': 0}.get(on_top[1], -1)
            roof = add(mark, middle + side * 40, top + 15, 0.85)
            add(on_top[1], middle - side * 170, top + (70 if side else 25 + roof[1]), 0.7)
    return width


# ---- heavier letters

def unit(x, y):
    length = (x * x + y * y) ** 0.5 or 1
    return x / length, y / length


def thicken(glyph, amount):
    """Moves every point outwards. Ink lies to the right of an outline, walking along it."""
    points, start = list(glyph.coordinates), 0
    for end in glyph.endPtsOfContours:
        contour = points[start:end + 1]
        for i, (x, y) in enumerate(contour):
            (px, py), (nx, ny) = contour[i - 1], contour[(i + 1) % len(contour)]
            (ax, ay), (bx, by) = unit(x - px, y - py), unit(nx - x, ny - y)
            stretch = amount / max(0.4, 1 + ax * bx + ay * by)  # a sharp corner moves further, within reason
            glyph.coordinates[start + i] = (x - (ay + by) * stretch + amount, y + (ax + bx) * stretch)
        start = end + 1
    glyph.coordinates.toInt()


# ---- the font

def foundation(face, letters):
    """What the first face has of the letters, with its shaping rules."""
    options = Options()
    options.set(hinting=False, glyph_names=True, notdef_outline=True,
                layout_features=[f for f in options.layout_features if f != 'locl'],
                drop_tables=['DSIG', 'BASE', 'VORG', 'vhea', 'vmtx', 'STAT', 'gasp', 'meta'])
    subsetter = Subsetter(options)
    subsetter.populate(text=letters)
    subsetter.subset(face.font)
    scale_upem(face.font, round(UNIT * face.size))
    face.font['head'].unitsPerEm = UNIT
    return face.font


def put(font, letter, glyph, width):
    """Adds a letter, or replaces it."""
    name = font.getBestCmap().get(ord(letter)) or f'uni{ord(letter):04X}'
    if name not in font['glyf'].glyphs:
        font.setGlyphOrder(font.getGlyphOrder() + [name])
    font['glyf'][name] = glyph
    glyph.recalcBounds(font['glyf'])
    font['hmtx'][name] = (round(width), getattr(glyph, 'xMin', 0))
    for table in font['cmap'].tables:
        if table.isUnicode() and (ord(letter) < 0x10000 or table.format == 12):
            table.cmap[ord(letter)] = name


def draw(letter, faces, latin):
    """The letter's shape and width, or nothing when the first face's own is the one to use."""
    pen = TTGlyphPen(None)
    if latin is faces[0] and (letter in 'åÅ' or not latin.has(letter)):  # its own ring is thin as a hair
        width = accented(letter, faces, pen)
        if width:
            return pen.glyph(), width
    face = latin if letter < '\x7f' else next(f for f in faces if f.has(letter))
    if face is faces[0]:
        return None
    width = face.draw(letter, pen)
    glyph = pen.glyph()
    if face.bolder and glyph.numberOfContours > 0:
        thicken(glyph, face.bolder)
    return glyph, width + 2 * face.bolder


def count_with_small_x(font):
    """X3 is written like x3: the capital before a figure looks like the small letter. Only in the font without shaping rules of
    its own, in which all amounts are set."""
    if 'GSUB' in font and font['GSUB'].table.FeatureList.FeatureRecord:
        return
    letters = font.getBestCmap()
    figures = ' '.join(letters[ord(figure)] for figure in '0123456789')
    rule = f"feature calt {{ sub {letters[ord('X')]}' [{figures}] by {letters[ord('x')]}; }} calt;"
    addOpenTypeFeaturesFromString(font, rule, ['GSUB'])


def make(output, name, letters, line, faces):
    faces = [Face(**face) for face in faces]
    latin = next(f for f in faces if f.latin)
    for letter in letters:
        if not any(f.has(letter) for f in faces):
            sys.exit(f'{name}: no face has {letter} (U+{ord(letter):04X})')
    drawn = {letter: shape for letter in letters if (shape := draw(letter, faces, latin))}
    licences = [face.font['name'].getDebugName(0) for face in faces]
    font = foundation(faces[0], letters)
    for letter, (glyph, width) in drawn.items():
        put(font, letter, glyph, width)
    count_with_small_x(font)

    above, below = line
    font['hhea'].ascent, font['hhea'].descent, font['hhea'].lineGap = above, -below, 0
    sizes = font['OS/2']
    sizes.version = max(2, sizes.version)
    for later in ('ulCodePageRange1', 'ulCodePageRange2', 'sxHeight', 'sCapHeight', 'usDefaultChar', 'usBreakChar',
                  'usMaxContext'):
        sizes.__dict__.setdefault(later, 0)  # old faces know less of themselves
    sizes.sTypoAscender, sizes.sTypoDescender, sizes.sTypoLineGap = above, -below, 0
    sizes.usWinAscent, sizes.usWinDescent = above, below
    names = font['name']
    names.names = [n for n in names.names if n.nameID in (13, 14)]
    makers = '; '.join(dict.fromkeys(filter(None, licences)))
    for number, text in {0: makers, 1: name, 2: 'Regular', 4: name, 6: name}.items():
        names.setName(text, number, 3, 1, 0x409)
    font.flavor = None  # a face may come packed for the web
    font.save(output)


if __name__ == '__main__':
    make(**json.load(sys.stdin))
