// Pictures around a battle: the duel before it, a giant monster, and the winner's wreath.
const { INK, light, clip, box, glow, rays, figure, dice, round } = require('../draw');
const { PLACES, drawLandscape, vignette, mix } = require('./scenes');

// Red above, blue below, and a flash between them. Each side has its light where its hero will stand.
function duel({ size: [width, height] }) {
    const random = dice('duel'),
        steps = 9,
        rise = height * 0.085,
        seam = [...Array(steps + 1)].map((_, i) => {
            const part = i / steps,
                rough = i % steps ? (i % 2 ? 1 : -1) * random(12, 24) : 0;
            return [part * width, height / 2 + rise * (1 - 2 * part) + rough];
        }),
        way = seam.map(([x, y]) => `${round(x)} ${round(y)}`).join('L');
    const side = (below, colours, x, y) => {
        const edge = below ? height : 0,
            shape = `<path d="M0 ${edge}L${way}L${width} ${edge}z"/>`;
        return clip(
            shape,
            box(0, 0, width, height, 0, light(colours, 0, below ? height : 0, 0, height / 2)) +
                rays(x, y, height * 0.62, 15, colours[2], 0.3, 0.1, 0.42) +
                glow(x, y, width * 0.6, colours[2], 0.55),
        );
    };
    const line = (colour, wide, alpha = 1) =>
        `<path d="M${way}" fill="none" stroke="${colour}" stroke-width="${wide}" stroke-opacity="${alpha}" stroke-linejoin="round"/>`;
    return (
        side(false, ['#3a0f0c', '#a3341c', '#ff9a4a'], width * 0.3, height * 0.27) +
        side(true, ['#0b1632', '#234f96', '#6ab4ff'], width * 0.7, height * 0.73) +
        vignette(width, height, 0.7) +
        line('#ffcf6a', 46, 0.16) +
        line('#ffcf6a', 28, 0.25) +
        line(INK, 16) +
        line('#ffb53a', 10) +
        line('#fff6cf', 4)
    );
}

// A giant monster in its own glow. `at` is the monster's middle.
function fiend({ silhouette, hue, place, size: [width, height], at: [x, y], high }) {
    const dark = mix(PLACES[place].sky[0], '#000000', 0.5);
    return (
        drawLandscape(place, width, height, { horizon: 0.56, name: `fiend${place}`, sun: 0.5 }) +
        box(0, 0, width, height, 0, dark, 'opacity=".35"') +
        glow(x, y, high * 0.9, `hsl(${hue} 90% 55%)`, 0.7) +
        rays(x, y, height * 0.7, 18, `hsl(${hue + 14} 95% 66%)`, 0.34, 0.1, 0.4) +
        `<ellipse cx="${x}" cy="${y + high * 0.47}" rx="${high * 0.52}" ry="${high * 0.07}" fill="#000" opacity=".55"/>` +
        figure(silhouette, hue, x, y, high, { ink: 12, depth: 0.3 }) +
        vignette(width, height, 0.7)
    );
}

// Two branches of laurel, open at the top, with room for a hero or a number inside.
function wreath({ size: [width], pairs = 11 }) {
    const radius = width * 0.38,
        leaf = width * 0.17,
        [bend, wide] = [round(leaf * 0.4), round(leaf * 0.36)],
        shape = `M0 0Q${bend} ${-wide} ${round(leaf)} 0Q${bend} ${wide} 0 0z`,
        gold = light(['#fff3bf', '#ffc94a', '#b5701c'], 0, -leaf / 3, leaf, leaf / 3),
        rim = `stroke="${INK}" stroke-width="${round(width / 130 + 1)}" stroke-linejoin="round"`;
    const both = fill => {
        let branch = '';
        // Draws from the branch's tip down, so that each leaf covers the foot of the leaf above.
        for (let i = pairs; i >= 0; --i) {
            const along = 82 - (i / pairs) * 144,
                angle = (along * Math.PI) / 180,
                place = `translate(${round(radius * Math.cos(angle))} ${round(radius * Math.sin(angle))})`,
                size = 1 - 0.35 * Math.abs(i / pairs - 0.45);
            for (const turn of i === pairs ? [0] : [-34, 34])
                branch += `<path d="${shape}" transform="${place} rotate(${round(along - 90 + turn)}) scale(${round(size)})" fill="${fill}" ${rim}/>`;
        }
        return `${branch}<g transform="scale(-1 1)">${branch}</g>`;
    };
    const half = width / 2;
    return (
        `<g transform="translate(${half} ${half + width * 0.012})" opacity=".4">${both('#000')}</g>` +
        `<g transform="translate(${half} ${half})">${both(gold)}</g>`
    );
}

module.exports = { duel, fiend, wreath };
