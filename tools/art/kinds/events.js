// What the pages of events show: bursts of fireworks and a spring between warm stones.
const { INK, light, shade, clip, disc, glow, rays, figure, flat, dice, round } = require('../draw');
const { drawLandscape, vignette } = require('./scenes');

const ellipse = (x, y, rx, ry, fill, more = '') =>
    `<ellipse cx="${round(x)}" cy="${round(y)}" rx="${round(rx)}" ry="${round(ry)}" fill="${fill}" ${more}/>`;

// Sparks that fly out of one point, each with its own tail.
function firework({ size: [width], hue = 40, count = 16 }) {
    const middle = width / 2,
        random = dice(`firework${hue}`);
    let drawn = glow(middle, middle, middle, `hsl(${hue} 95% 66%)`, 0.6);
    for (const [far, thick, pale] of [
        [0.92, 3.4, 72],
        [0.6, 2.6, 86],
    ])
        for (let i = 0; i < count; ++i) {
            const angle = ((i + (far < 0.8 ? 0.5 : 0)) / count) * 2 * Math.PI,
                end = middle * far * random(0.88, 1),
                [x, y] = [Math.cos(angle), Math.sin(angle)],
                colour = `hsl(${hue + random(-14, 14)} 96% ${pale}%)`;
            drawn +=
                `<path d="M${round(middle + x * end * 0.42)} ${round(middle + y * end * 0.42)}L${round(middle + x * end)} ${round(middle + y * end)}" ` +
                `stroke="${colour}" stroke-width="${thick}" stroke-linecap="round" opacity=".75"/>` +
                disc(middle + x * end, middle + y * end, thick * 1.2, '#fff');
        }
    return drawn;
}

// A figure bathes in the spring, with steam above.
function spring({ size: [width, height] }) {
    const random = dice('spring'),
        middle = width / 2,
        y = height * 0.79,
        rx = width * 0.37,
        ry = height * 0.155;
    const stone = angle => {
        const wide = random(25, 36),
            x = middle + Math.cos(angle) * (rx + 10),
            top = y + Math.sin(angle) * (ry + 7);
        return (
            ellipse(x + 2, top + 6, wide, wide * 0.6, '#000', 'opacity=".35"') +
            ellipse(x, top, wide, wide * 0.6, shade(['#c9bfc6', '#85788a', '#4b4054']), `stroke="${INK}" stroke-width="3"`)
        );
    };
    const ring = (from, to) =>
        [...Array(13)].map((_, i) => stone(from + ((to - from) * i) / 12)).join('');
    const water = ellipse(middle, y, rx, ry, light(['#d4fff4', '#5fd0cf', '#23869c'], 0, y - ry, 0, y + ry));
    const ripple = (x, down, wide) =>
        ellipse(x, y + down, wide, wide * 0.2, 'none', 'stroke="#fff" stroke-width="2.5" opacity=".6"');
    const steam = (x, foot, high) =>
        `<path d="M${x} ${foot}c-26 ${-high * 0.3} 26 ${-high * 0.45} 0 ${-high * 0.7}s14 ${-high * 0.25} 4 ${-high * 0.36}" ` +
        'fill="none" stroke="#fff" stroke-width="13" stroke-linecap="round" opacity=".2"/>' +
        glow(x, foot - high * 0.5, high * 0.5, '#ffffff', 0.26);
    return (
        drawLandscape('wild', width, height, { horizon: 0.52, name: 'spring', sun: 0.5 }) +
        flat('bamboo', width * 0.06, height * 0.5, height * 0.8, '#0f3a2a', 'opacity=".8"') +
        flat('bamboo', width * 0.95, height * 0.5, height * 0.8, '#0f3a2a', 'opacity=".8"') +
        figure('asian-lantern', 12, width * 0.15, height * 0.3, 84) +
        figure('asian-lantern', 12, width * 0.85, height * 0.3, 84) +
        glow(width * 0.15, height * 0.3, 90, '#ffb45a', 0.5) +
        glow(width * 0.85, height * 0.3, 90, '#ffb45a', 0.5) +
        rays(middle, height * 0.5, width * 0.4, 14, '#fff6d0', 0.3, 0.1, 0.4) +
        ring(Math.PI, 2 * Math.PI) +
        water +
        clip(
            `<rect width="${width}" height="${round(y + 4)}"/>`,
            figure('bear-face', 28, middle - 20, y - 52, 168, { ink: 15, depth: 0.25 }),
        ) +
        ripple(middle - 20, 4, 92) +
        figure('plastic-duck', 50, middle + 118, y - 20, 62) +
        ripple(middle + 118, 8, 36) +
        ripple(middle - 138, 6, 26) +
        steam(middle - 128, y - 8, 150) +
        steam(middle + 76, y - 20, 190) +
        steam(middle + 176, y - 4, 120) +
        ring(Math.PI, 0) +
        vignette(width, height, 0.45)
    );
}

module.exports = { firework, spring };
