// Bitmap fonts: lit and outlined characters on one picture. A row may list its `characters`; by default they are those
// of ASCII.
const { INK, light, clip, round } = require('../draw');
const { display } = require('../shapes');

function font({ size, colours, edge = INK, ink = 0.15, lean = 0, characters }) {
    const face = display(),
        scale = size / face.unitsPerEm,
        thick = round(size * ink),
        pad = Math.ceil(thick / 2 + size * 0.05) + 1;
    const codes = characters
        ? [...characters].map(letter => letter.codePointAt(0))
        : [...Array(95)].map((_, i) => 32 + i);
    const base = Math.round(size * 0.92),
        line = Math.round(size * 1.18),
        width = size > 44 ? 1024 : 512;
    const slant = Math.tan((lean * Math.PI) / 180);
    let x = 1,
        y = 1,
        row = 0,
        content = '';
    const lines = [];
    const fill = light(colours, 0, -size * 0.74, 0, size * 0.06);
    for (const code of codes) {
        const glyph = face.charToGlyph(String.fromCodePoint(code)),
            path = glyph.getPath(0, 0, size),
            box = path.getBoundingBox();
        const advance = round(glyph.advanceWidth * scale + size * 0.03);
        if (box.x2 <= box.x1) {
            lines.push(`char code=${code} x=0 y=0 width=0 height=0 left=0 top=0 advance=${advance}`);
            continue;
        }
        // A leaning letter reaches further to the right above the baseline, and to the left below it.
        const left = Math.floor(box.x1 - Math.max(0, box.y2) * slant) - pad,
            right = Math.ceil(box.x2 + Math.max(0, -box.y1) * slant) + pad;
        const top = Math.floor(box.y1) - pad,
            wide = right - left,
            high = Math.ceil(box.y2) + pad - top;
        if (x + wide + 1 > width) [x, y, row] = [1, y + row + 1, 0];
        const outline = `<path d="${path.toPathData(2)}"`;
        content +=
            `<g transform="translate(${x - left} ${y - top}) skewX(${-lean})">` +
            `${outline} transform="translate(0 ${round(size * 0.05)})" fill="#000" stroke="#000" stroke-width="${thick}" stroke-linejoin="round" opacity=".4"/>` +
            `${outline} fill="${edge}" stroke="${edge}" stroke-width="${thick}" stroke-linejoin="round"/>${outline} fill="#fffdf0"/>` +
            clip(`${outline}/>`, `${outline} transform="translate(0 ${round(size * 0.03)})" fill="${fill}"/>`) +
            '</g>';
        lines.push(
            `char code=${code} x=${x} y=${y} width=${wide} height=${high} left=${left} top=${base + top} advance=${advance}`,
        );
        x += wide + 1;
        row = Math.max(row, high);
    }
    for (const first of codes)
        for (const second of codes) {
            const move = round(
                face.getKerningValue(
                    face.charToGlyph(String.fromCodePoint(first)),
                    face.charToGlyph(String.fromCodePoint(second)),
                ) * scale,
            );
            if (Math.abs(move) >= 0.5) lines.push(`pair first=${first} second=${second} move=${move}`);
        }
    return {
        width,
        height: y + row + 1,
        content,
        text: name => `font file=${name}.png line=${line} base=${base}\n${lines.join('\n')}\n`,
    };
}

module.exports = { font };
