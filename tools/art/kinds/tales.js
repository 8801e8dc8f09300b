// Illustrations for stories and lessons: a place, its light, and the figures in it.
const { GOLD, INK, shade, clip, box, disc, glow, rays, flat, figure, define, round } = require('../draw');
const { drawLandscape, vignette } = require('./scenes');

// Draws one of the figures that a row lists under `who`: x and size are parts of the picture's width, y of its height.
// `ember` is where a small fire burns on the figure, `shade` paints the figure in one colour, `flip` mirrors it.
function stand({ silhouette, hue = 'gold', x, y, size, float, ember, shade: dark, flip, plain, turn = 0, glow: lit }, width, height) {
    const large = size * width,
        left = x * width,
        top = y * height;
    const drawn = dark ? flat(silhouette, 0, 0, large, dark) : figure(silhouette, hue, 0, 0, large, { ink: 16, depth: 0.3, plain });
    return (
        (float ? '' : `<ellipse cx="${round(left)}" cy="${round(top + large * 0.47)}" rx="${round(large * 0.42)}" ry="${round(large * 0.06)}" fill="#000" opacity=".5"/>`) +
        (lit ? glow(left, top, large * 0.95, lit, 0.85) : '') +
        `<g transform="translate(${round(left)} ${round(top)}) scale(${flip ? -1 : 1} 1) rotate(${turn})">${drawn}</g>` +
        (ember
            ? glow(left + ember[0] * large, top + ember[1] * large, large * 0.42, '#ffb347', 0.95) +
              figure('small-fire', 'gold', left + ember[0] * large, top + ember[1] * large, large * 0.24, { ink: 20, plain: true })
            : '')
    );
}

// Sparks in the air. The same `name` always gives the same places.
function sparks(count, width, height, colour, name) {
    let seed = [...name].reduce((sum, letter) => (sum * 31 + letter.charCodeAt(0)) >>> 0, 7);
    const next = () => (seed = (seed * 1103515245 + 12345) % 2147483648) / 2147483648;
    return [...Array(count)]
        .map(() => {
            const x = next() * width,
                y = next() * height * 0.85,
                size = 1.5 + next() * 3.5;
            return glow(x, y, size * 4, colour, 0.5) + disc(x, y, size, '#fff3c8', 'opacity=".9"');
        })
        .join('');
}

function tale(row) {
    const { place = 'hearth', who = [], beams, dim = 0, lights = 0, horizon = 0.74, sun = 0.5, edge = 'gold', name } = row,
        [width, height] = row.size;
    const scene =
        drawLandscape(place, width, height, { horizon, name: `tale${place}`, sun }) +
        (dim ? box(0, 0, width, height, 0, '#0c0810', `opacity="${dim}"`) : '') +
        (beams
            ? rays(beams[0] * width, beams[1] * height, width * 0.95, 18, '#fff1c0', 0.5, 0.1, 0.42) +
              glow(beams[0] * width, beams[1] * height, width * 0.55, '#ffd98a', 0.7)
            : '') +
        (lights ? sparks(lights, width, height, '#ffb84d', name) : '') +
        who.map(one => stand(one, width, height)).join('') +
        vignette(width, height, 0.55);
    if (edge === 'none') {
        // The picture fades out at its upper and lower edge.
        const fade = shade(['#000', ['#fff', 0.13], ['#fff', 0.84], '#000']);
        return `<g mask="url(#${define(`<mask id="ID"><rect width="${width}" height="${height}" fill="${fade}"/></mask>`)})">${scene}</g>`;
    }
    return (
        box(0.5, 4, width - 1, height - 4, 20, '#000', 'opacity=".5"') +
        box(0.5, 0.5, width - 1, height - 4, 20, INK) +
        box(1.5, 1.5, width - 3, height - 6, 19, shade(GOLD)) +
        box(6.5, 6.5, width - 13, height - 16, 14, INK) +
        clip(box(8, 8, width - 16, height - 19, 13, '#000'), scene) +
        box(9.5, 9.5, width - 19, height - 22, 12, 'none', 'stroke="#ffe9b0" stroke-opacity=".3" stroke-width="2"')
    );
}

// A line of ink between paragraphs, which fades out at both ends.
const seam = ({ size: [width, height] }) => {
    const ink = [0, 0.55, 0.55, 0].map((alpha, i) => ['#8a5a2a', i / 3, alpha]);
    return box(0, height / 2 - 1, width, 2, 1, shade(ink, 1, 0)) + box(width / 2 - 5, height / 2 - 2.5, 10, 5, 2.5, '#8a5a2a', 'opacity=".7"');
};

module.exports = { tale, seam };
