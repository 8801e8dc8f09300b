// Maps to travel on and doors that close over the screen.
const { GOLD, TONES, INK, shade, light, halo, clip, box, disc, figure, dice, round } = require('../draw');
const { PLACES, mix, vignette } = require('./scenes');

// A drawn map: paper, coast or wood, and a way that winds from place to place.
function map({ place, size: [width, height] = [620, 640] }) {
    const { hue, near, far } = PLACES[place],
        random = dice(`map${place}`);
    let drawn =
        box(0, 0, width, height, 20, INK) +
        box(2, 2, width - 4, height - 4, 19, shade(GOLD)) +
        box(6, 6, width - 12, height - 12, 15, INK);
    let inside = box(7, 7, width - 14, height - 14, 14, shade([`hsl(${hue} 38% 74%)`, `hsl(${hue - 8} 36% 52%)`]));
    for (let i = 0; i < 26; ++i) {
        const r = random(40, 130);
        inside += `<ellipse cx="${round(random(0, width))}" cy="${round(random(0, height))}" rx="${round(r)}" ry="${round(r * 0.5)}" fill="hsl(${hue + random(-14, 14)} 40% ${round(random(42, 78))}%)" opacity=".28"/>`;
    }
    const stops = [...Array(6)].map((_, i) => [width * (i % 2 ? 0.72 : 0.28), height * (0.9 - i * 0.155)]);
    const way = stops
        .map(([x, y], i) => {
            if (!i) return `M${round(x)} ${round(y)}`;
            const [fromX, fromY] = stops[i - 1],
                bend = (fromY - y) * 0.55;
            return `C${round(fromX)} ${round(fromY - bend)} ${round(x)} ${round(y + bend)} ${round(x)} ${round(y)}`;
        })
        .join('');
    inside += `<path d="${way}" fill="none" stroke="#3a2110" stroke-width="16" stroke-linecap="round" opacity=".28"/><path d="${way}" fill="none" stroke="#fff1c8" stroke-width="8" stroke-linecap="round" stroke-dasharray="2 18"/>`;
    const things = [...near, ...far, ...near];
    const spots = [...Array(36)]
        .map((_, i) => ({
            i,
            x: (((i % 6) + 0.5 + random(-0.3, 0.3)) / 6) * width,
            y: ((Math.floor(i / 6) + 0.6 + random(-0.3, 0.3)) / 6) * height,
        }))
        .filter(spot =>
            stops.every(([x, y], i) =>
                [0, 0.25, 0.5, 0.75].every(part => {
                    const [toX, toY] = stops[i + 1] || [x, y],
                        bent = part * part * (3 - 2 * part);
                    return Math.hypot(spot.x - x - (toX - x) * bent, spot.y - y - (toY - y) * part) > 62;
                }),
            ),
        );
    for (const { i, x, y } of spots.sort((a, b) => a.y - b.y))
        inside += figure(things[i % things.length], hue + random(-16, 16), x, y, random(58, 88), {
            plain: true,
            ink: 20,
            shadow: 0.3,
        });
    drawn += clip(
        box(7, 7, width - 14, height - 14, 14, '#000'),
        inside +
            box(
                7,
                7,
                width - 14,
                height - 14,
                14,
                halo(
                    [
                        ['#2a1206', 0.4, 0],
                        ['#2a1206', 0.8, 0.16],
                        ['#2a1206', 1, 0.5],
                    ],
                    0.5,
                    0.5,
                    0.72,
                ),
            ),
    );
    return drawn;
}

// Two leaves of a gate; each closes half of the screen.
function door({ size: [width, height] = [640, 568], tone = 'red', mark = 'crossed-swords', side = 'bottom' }) {
    const [pale, deep] = TONES[tone],
        edge = side === 'bottom' ? 0 : height - 18;
    let drawn = box(
        0,
        0,
        width,
        height,
        0,
        light([deep, mix(pale, INK, 0.55), mix(deep, '#000000', 0.5)], 0, 0, 0, height),
    );
    const upright = side === 'left',
        length = upright ? height : width;
    for (let i = 1; i < length / 80; ++i)
        drawn += upright
            ? box(0, i * 80, width, 3, 0, '#000', 'opacity=".35"')
            : box(i * 80, 0, 3, height, 0, '#000', 'opacity=".35"');
    drawn += upright ? box(width - 18, 0, 18, height, 0, shade(GOLD, 1, 0)) : box(0, edge, width, 18, 0, shade(GOLD));
    for (let i = 0; i < length / 80; ++i)
        drawn += upright
            ? disc(width - 9, i * 80 + 40, 5, shade(['#fff6cf', '#8a5a1c']))
            : disc(i * 80 + 40, edge + 9, 5, shade(['#fff6cf', '#8a5a1c']));
    return (
        drawn +
        figure(mark, 'gold', width / 2, height / 2, Math.min(width, height) * 0.5, { ink: 16 }) +
        vignette(width, height, 0.4)
    );
}

module.exports = { map, door };
