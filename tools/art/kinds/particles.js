// Particle descriptions: what is drawn, where it starts, how it moves and fades.
const { round } = require('../draw');

// A hue as the parts of red, green and blue.
function colour(hue, saturation = 0.9, lightness = 0.62) {
    return [0, 8, 4].map(n => {
        const k = (n + hue / 30) % 12;
        return round(lightness - saturation * Math.min(lightness, 1 - lightness) * Math.max(-1, Math.min(k - 3, 9 - k, 1)));
    });
}
const from = (prefix, [red, green, blue], alpha) => ({ [`${prefix}Red`]: red, [`${prefix}Green`]: green, [`${prefix}Blue`]: blue, [`${prefix}Alpha`]: alpha });
const coloured = (start, end, startAlpha = 1, endAlpha = 0) => ({ ...from('start', start, startAlpha), ...from('end', end, endAlpha) });
const WHITE = [1, 1, 1];

const common = { duration: 0.5, angle: 90, angleVariance: 180, speedVariance: 0, gravityX: 0, gravityY: 0, radialPull: 0, startSizeVariance: 0, endSizeVariance: 0,
    startSpin: 0, endSpin: 0, spinVariance: 0, areaX: 0, areaY: 0, lifeVariance: 0.15, additive: true, grouped: true };

// `mote` names the shared picture; without it the effect's own silhouette falls or flies.
const motions = {
    rise: hue => ({ mote: 'spark', count: 70, rate: 90, life: 0.7, angleVariance: 12, speed: 130, speedVariance: 60, areaX: 56, areaY: 14, startSize: 30, startSizeVariance: 14, endSize: 4, spinVariance: 90, ...coloured(colour(hue, 1, 0.78), colour(hue)) }),
    flash: hue => ({ mote: 'streak', count: 60, rate: 140, duration: 0.3, life: 0.35, speed: 30, speedVariance: 20, startSize: 150, startSizeVariance: 60, endSize: 20, spinVariance: 180, ...coloured(WHITE, colour(hue)) }),
    ring: hue => ({ mote: 'ring', count: 12, rate: 9, life: 0.6, speed: 0, startSize: 24, endSize: 230, ...coloured(colour(hue, 1, 0.8), colour(hue), 0.9) }),
    smoke: hue => ({ mote: 'smoke', count: 50, rate: 60, life: 0.9, angleVariance: 40, speed: 46, speedVariance: 24, areaX: 40, areaY: 22, startSize: 54, startSizeVariance: 18, endSize: 120, spinVariance: 60, additive: false, ...coloured(colour(hue, 0.5, 0.42), colour(hue, 0.4, 0.2), 0.7) }),
    snow: hue => ({ mote: 'flake', count: 60, rate: 70, life: 0.9, angle: 270, angleVariance: 40, speed: 70, speedVariance: 30, areaX: 66, areaY: 60, startSize: 26, startSizeVariance: 12, endSize: 12, spinVariance: 160, ...coloured(WHITE, colour(hue, 0.9, 0.8)) }),
    leaves: hue => ({ mote: 'leaf', count: 50, rate: 60, life: 0.9, speed: 120, speedVariance: 50, gravityY: -140, startSize: 34, startSizeVariance: 10, endSize: 18, spinVariance: 300, additive: false, ...coloured(colour(hue, 0.7, 0.6), colour(hue, 0.7, 0.35)) }),
    dust: hue => ({ mote: 'smoke', count: 40, rate: 90, duration: 0.3, life: 0.7, angleVariance: 70, speed: 90, speedVariance: 40, areaX: 50, areaY: 8, startSize: 40, startSizeVariance: 12, endSize: 110, spinVariance: 60, additive: false, ...coloured(colour(hue, 0.3, 0.62), colour(hue, 0.3, 0.4), 0.75) }),
    confetti: hue => ({ mote: 'paper', count: 90, rate: 220, duration: 0.35, life: 1, angleVariance: 50, speed: 260, speedVariance: 90, gravityY: -420, startSize: 24, startSizeVariance: 8, endSize: 16, spinVariance: 600, additive: false,
        ...coloured([0.75, 0.6, 0.65], colour(hue), 1, 0.2), startRedVariance: 0.25, startGreenVariance: 0.4, startBlueVariance: 0.35 }),
    // Over a whole side of the battle field, or the whole screen.
    rain: () => ({ count: 60, rate: 54, duration: 0.6, life: 0.6, angle: 270, angleVariance: 5, speed: 620, speedVariance: 120, areaX: 270, areaY: 130, startSize: 78, startSizeVariance: 20, endSize: 58, additive: false, ...coloured(WHITE, WHITE, 1, 0.3) }),
    shower: () => ({ count: 120, rate: 60, duration: 1.7, life: 1, angle: 270, angleVariance: 14, speed: 460, speedVariance: 160, areaX: 320, areaY: 260, startSize: 64, startSizeVariance: 24, endSize: 50, spinVariance: 160, additive: false, ...coloured(WHITE, WHITE, 1, 0.1) }),
    fireworks: hue => ({ mote: 'spark', count: 400, rate: 420, duration: 1.2, life: 0.9, lifeVariance: 0.3, speed: 380, speedVariance: 160, gravityY: -260, areaX: 160, areaY: 160, startSize: 40, startSizeVariance: 18, endSize: 6, spinVariance: 180,
        ...coloured([0.9, 0.75, 0.6], colour(hue)), startGreenVariance: 0.25, startBlueVariance: 0.4 }),
    swirl: hue => ({ mote: 'spark', count: 260, rate: 240, duration: 1, life: 0.9, speed: 240, speedVariance: 40, radialPull: -560, areaX: 60, areaY: 60, startSize: 40, startSizeVariance: 16, endSize: 8, spinVariance: 240, ...coloured(WHITE, colour(hue)) }),
    // Endless: fireflies, embers, stars over water.
    drift: hue => ({ mote: 'glow', count: 26, rate: 5, duration: -1, life: 4.6, lifeVariance: 1.2, speed: 22, speedVariance: 14, areaX: 310, areaY: 520, startSize: 12, startSizeVariance: 7, endSize: 16, ...coloured(colour(hue, 1, 0.82), colour(hue, 1, 0.7), 0.9) }),
    embers: hue => ({ mote: 'glow', count: 60, rate: 14, duration: -1, life: 4, lifeVariance: 1, angleVariance: 16, speed: 130, speedVariance: 60, gravityX: 6, areaX: 320, areaY: 20, startSize: 14, startSizeVariance: 7, endSize: 3, ...coloured(colour(hue, 1, 0.8), colour(hue - 14, 1, 0.5)) }),
    mist: hue => ({ mote: 'smoke', count: 16, rate: 2.4, duration: -1, life: 6, lifeVariance: 1, angle: 0, angleVariance: 12, speed: 26, speedVariance: 12, areaX: 340, areaY: 60, startSize: 220, startSizeVariance: 60, endSize: 320, spinVariance: 12, additive: false, ...coloured(colour(hue, 0.3, 0.8), colour(hue, 0.3, 0.8), 0.16) }),
    twinkle: hue => ({ mote: 'spark', count: 20, rate: 9, duration: -1, life: 1.4, lifeVariance: 0.5, speed: 6, areaX: 56, areaY: 56, startSize: 4, startSizeVariance: 3, endSize: 34, endSizeVariance: 12, spinVariance: 60, ...coloured(colour(hue, 1, 0.85), colour(hue, 1, 0.75)) }),
    halo: hue => ({ mote: 'glow', count: 8, rate: 3, duration: -1, life: 1.8, speed: 0, startSize: 90, endSize: 190, ...coloured(colour(hue), colour(hue), 0.42) }),
    circle: hue => ({ mote: 'ring', count: 4, rate: 1.1, duration: -1, life: 1.6, speed: 0, startSize: 70, endSize: 190, ...coloured(colour(hue, 1, 0.75), colour(hue), 0.8) }),
    snowfall: hue => ({ mote: 'flake', count: 60, rate: 10, duration: -1, life: 6, angle: 265, angleVariance: 14, speed: 150, speedVariance: 60, areaX: 360, areaY: 30, startSize: 20, startSizeVariance: 10, endSize: 14, spinVariance: 120, ...coloured(WHITE, colour(hue, 0.9, 0.85), 0.9, 0.2) }),
    leaffall: hue => ({ mote: 'leaf', count: 30, rate: 4, duration: -1, life: 6, angle: 250, angleVariance: 20, speed: 140, speedVariance: 40, gravityX: 8, areaX: 380, areaY: 30, startSize: 26, startSizeVariance: 8, endSize: 20, spinVariance: 400, additive: false, ...coloured(colour(hue, 0.7, 0.6), colour(hue - 40, 0.7, 0.5), 0.95, 0.4) }),
};

// The keys of one particle file and the picture that it needs beside it.
function particles({ id, motion, hue = 45, area, size, rate }) {
    if (!motions[motion]) throw new Error(`${id}: particles know no motion "${motion}"`);
    const { mote, ...plan } = { ...common, ...motions[motion](hue) };
    if (area) [plan.areaX, plan.areaY] = area;
    if (rate) plan.count = Math.ceil(plan.count * rate / plan.rate), plan.rate = rate;
    if (size) plan.endSize = round(plan.endSize * size / plan.startSize), plan.startSize = size;
    return { mote, plan: { texture: mote ? `mote_${mote}.png` : `${id}.png`, ...plan } };
}

module.exports = { particles };
