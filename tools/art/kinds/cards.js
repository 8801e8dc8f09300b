// Hero cards: each layer is a picture of its own, and the client puts them together.
const { GOLD, QUALITIES, INK, shade, light, halo, clip, box, disc, glow, rays, figure, flat } = require('../draw');
const { inside } = require('./emblems');
const { gem } = require('./frames');
const { drawLandscape, vignette } = require('./scenes');

const WIDTH = 408,
    HEIGHT = 576,
    PLATE = 96; // a card's size, and the height of the plate at its foot
const within = content => clip(box(6, 6, WIDTH - 12, HEIGHT - 12, 20, '#000'), content);

const icon = ({ silhouette, hue }) => figure(silhouette, hue, 57, 55, 92);
// The client shows this picture one fifth larger.
const image = ({ silhouette, hue }) =>
    glow(170, 204, 166, `hsl(${hue} 90% 82%)`, 0.5) + figure(silhouette, hue, 170, 204, 296, { ink: 18, depth: 0.4 });
const thin = ({ silhouette, hue }) => figure(silhouette, hue, 57, 104, 106);

const iconBack = ({ hue }) =>
    box(4, 4, 106, 106, 12, inside(hue)) +
    clip(box(4, 4, 106, 106, 12, '#000'), rays(57, 50, 90, 10, '#fff', 0.16, 0.2));
const imageBack = ({ id, hue }) =>
    within(
        drawLandscape(id, WIDTH, HEIGHT, { horizon: 0.7, name: `card${id}`, sun: 0.5 }) +
            glow(WIDTH / 2, 236, 250, `hsl(${hue} 85% 66%)`, 0.4) +
            box(
                0,
                HEIGHT - 190,
                WIDTH,
                190,
                0,
                shade([
                    ['#120a06', 0, 0],
                    ['#120a06', 0.7, 0.85],
                ]),
            ) +
            vignette(WIDTH, HEIGHT, 0.42),
    );
const thinBack = ({ id }) =>
    clip(
        box(1, 1, 112, 218, 12, '#000'),
        drawLandscape(id, 114, 220, { horizon: 0.7, name: `thin${id}` }) + vignette(114, 220, 0.6),
    );

// The light behind the figure: the higher the quality, the stronger.
function frame({ quality }) {
    const [pale] = QUALITIES[quality],
        x = WIDTH / 2,
        y = 236,
        strength = [0, 0.1, 0.24, 0.34, 0.46, 0.6, 0.66][quality];
    return within(
        glow(x, y, 270, pale, strength) +
            (quality > 2 ? rays(x, y, 420, 10 + quality * 2, pale, strength, 0.1, 0.36) : '') +
            (quality > 3
                ? [...Array(9)]
                      .map((_, i) =>
                          disc(40 + ((i * 41) % 340), 60 + ((i * 97) % 340), 1.5 + (i % 3), '#fff', 'opacity=".8"'),
                      )
                      .join('')
                : ''),
    );
}

// A card of nothing but light, which covers an evolved hero until he is revealed.
function blaze({ size: [width, height] }) {
    const [x, y] = [(width - WIDTH) / 2, (height - HEIGHT) / 2];
    return (
        [...Array(10)]
            .map((_, i) => 1 - i / 10)
            .map(part =>
                box(
                    x * (1 - part),
                    y * (1 - part),
                    WIDTH + 2 * x * part,
                    HEIGHT + 2 * y * part,
                    24 + x * part,
                    '#ffeeb0',
                    'opacity=".08"',
                ),
            )
            .join('') +
        box(
            x,
            y,
            WIDTH,
            HEIGHT,
            24,
            halo(
                [
                    ['#fff', 0],
                    ['#fffdf2', 0.5],
                    ['#ffe39a', 1],
                ],
                0.5,
                0.5,
                0.75,
            ),
        )
    );
}

// A card's edge, with places for the sign of its type and for its stars. If `plain`, there is no place for
// stars.
function corner({ quality, plain }) {
    const [pale, deep] = QUALITIES[quality],
        metal = light([pale, deep, pale, deep], 0, 0, WIDTH * 0.7, HEIGHT);
    const rim = (inset, radius, colour, thick) =>
        box(
            inset,
            inset,
            WIDTH - 2 * inset,
            HEIGHT - 2 * inset,
            radius,
            'none',
            `stroke="${colour}" stroke-width="${thick}"`,
        );
    let drawn =
        rim(8, 20, INK, 16) +
        rim(8, 20, metal, 11) +
        rim(4, 23, '#fff', 1.2).replace('/>', ' opacity=".55"/>') +
        rim(14, 15, '#000', 2).replace('/>', ' opacity=".5"/>');
    // The stars' strip, and the ring that the type's medal fills.
    const strip = (grow, fill) =>
        (plain ? '' : box(128 - grow, HEIGHT - 41 - grow, 156 + 2 * grow, 35 + 2 * grow, 17 + grow, fill)) +
        disc(134, HEIGHT - 46, 33 + grow, fill);
    drawn += strip(5, INK) + strip(3, metal) + strip(0, shade(['#3d291e', '#170d08']));
    for (const [x, y] of [
        [1, 1],
        [-1, 1],
        [1, -1],
        [-1, -1],
    ].slice(0, quality > 1 ? 4 : 0)) {
        const at = `translate(${x > 0 ? 8 : WIDTH - 8} ${y > 0 ? 8 : HEIGHT - 8}) scale(${x} ${y})`,
            long = 34 + quality * 7;
        const shape = `M-5 -5H${long}L${long - 12} 9Q14 10 10 ${long - 12}L-5 ${long}z`;
        drawn +=
            `<g transform="${at}"><path d="${shape}" fill="${INK}" stroke="${INK}" stroke-width="6" stroke-linejoin="round"/><path d="${shape}" fill="${metal}"/>` +
            `<path d="M0 0H${long - 10}L${long - 16} 4Q8 5 4 ${long - 16}L0 ${
                long - 10
            }z" fill="#fff" opacity=".32"/></g>`;
        if (quality > 3) drawn += gem(x > 0 ? 16 : WIDTH - 16, y > 0 ? 16 : HEIGHT - 16, quality + 3, '#ffffff', pale);
    }
    return drawn;
}

const TYPES = [
    ['cross-mark', 30],
    ['fist', 8],
    ['wingfoot', 105],
    ['brain', 205],
    ['star-formation', 45],
    ['crown', 45],
];
const medal = (type, x, y, size) => {
    const [silhouette, hue] = TYPES[type];
    return (
        disc(x, y + 1.5, size / 2, '#000', 'opacity=".5"') +
        disc(x, y, size / 2, INK) +
        disc(x, y, size / 2 - 1.5, shade(GOLD)) +
        disc(x, y, size / 2 - size * 0.09, shade([`hsl(${hue} 62% 46%)`, `hsl(${hue} 66% 20%)`])) +
        flat(silhouette, x, y, size * 0.64, '#fffbe8')
    );
};
const type = ({ type: kind }) => medal(kind, 30, 30, 58);

// The layers of a card's square head, all 114 x 114.
function iconFrame({ quality }) {
    const [pale, deep] = QUALITIES[quality],
        metal = light([pale, deep, pale], 0, 0, 70, 114);
    const rim = (inset, radius, colour, thick) =>
        box(
            inset,
            inset,
            114 - 2 * inset,
            114 - 2 * inset,
            radius,
            'none',
            `stroke="${colour}" stroke-width="${thick}"`,
        );
    return rim(4.5, 12, INK, 9) + rim(4.5, 12, metal, 6) + rim(2.5, 14, '#fff', 1).replace('/>', ' opacity=".5"/>');
}
const iconCorner = ({ quality }) =>
    box(
        8,
        80,
        98,
        26,
        6,
        shade([
            ['#120a06', 0, 0],
            ['#120a06', 0.5, 0.8],
        ]),
    ) +
    (quality > 3
        ? [
              [9, 9],
              [105, 9],
              [9, 105],
              [105, 105],
          ]
              .map(([x, y]) => gem(x, y, 5 + quality * 0.4, '#fff', QUALITIES[quality][0]))
              .join('')
        : '');
const iconType = ({ type: kind }) => medal(kind, 95, 20, 30);

// The back of a card, for a team's places without a hero.
const back = () =>
    within(
        box(0, 0, WIDTH, HEIGHT, 0, light(['#4a3527', '#1c110b'], 0, 0, 0, HEIGHT)) +
            rays(WIDTH / 2, 250, 380, 20, '#ffd98a', 0.2) +
            flat('lantern-flame', WIDTH / 2, 244, 250, light(['#d8a95c', '#7a4a1e'], 0, 0, 0, 512), 'opacity=".75"') +
            vignette(WIDTH, HEIGHT, 0.6),
    ) +
    box(8, 8, WIDTH - 16, HEIGHT - 16, 20, 'none', `stroke="${INK}" stroke-width="16"`) +
    box(
        8,
        8,
        WIDTH - 16,
        HEIGHT - 16,
        20,
        'none',
        `stroke="${light(['#a98a63', '#5c432b', '#a98a63'], 0, 0, 300, HEIGHT)}" stroke-width="10"`,
    ) +
    box(26, 26, WIDTH - 52, HEIGHT - 52, 12, 'none', 'stroke="#e9c98c" stroke-opacity=".4" stroke-width="2"');

module.exports = {
    icon,
    image,
    thin,
    iconBack,
    imageBack,
    thinBack,
    frame,
    corner,
    type,
    iconFrame,
    iconCorner,
    iconType,
    back,
    blaze,
    medal,
    TYPES,
    WIDTH,
    HEIGHT,
    PLATE,
};
