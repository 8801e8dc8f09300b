// Reads and writes PNG pictures with eight bits a channel. In memory they always have four channels.
const { spawnSync } = require('child_process');
const zlib = require('zlib');

const paeth = (left, up, corner) => {
    const a = Math.abs(up - corner),
        b = Math.abs(left - corner),
        c = Math.abs(left + up - 2 * corner);
    return a <= b && a <= c ? left : b <= c ? up : corner;
};

function read(file) {
    const width = file.readUInt32BE(16),
        height = file.readUInt32BE(20),
        channels = { 0x0806: 4, 0x0802: 3 }[file.readUInt16BE(24)],
        packed = [];
    if (!channels) throw new Error('not a picture with eight bits and three or four channels');
    for (let at = 8; at < file.length; at += file.readUInt32BE(at) + 12)
        if (file.toString('latin1', at + 4, at + 8) === 'IDAT')
            packed.push(file.subarray(at + 8, at + 8 + file.readUInt32BE(at)));
    const raw = zlib.inflateSync(Buffer.concat(packed)),
        stride = width * channels,
        pixels = Buffer.alloc(stride * height);
    for (let y = 0; y < height; ++y) {
        const filter = raw[y * (stride + 1)],
            from = y * (stride + 1) + 1,
            to = y * stride;
        for (let i = 0; i < stride; ++i) {
            const left = i >= channels ? pixels[to + i - channels] : 0,
                up = y ? pixels[to + i - stride] : 0;
            const corner = i >= channels && y ? pixels[to + i - stride - channels] : 0;
            const guess =
                filter === 0
                    ? 0
                    : filter === 1
                      ? left
                      : filter === 2
                        ? up
                        : filter === 3
                          ? (left + up) >> 1
                          : paeth(left, up, corner);
            pixels[to + i] = raw[from + i] + guess;
        }
    }
    return { width, height, pixels: channels === 4 ? pixels : withAlpha(pixels) };
}

function withAlpha(opaque) {
    const pixels = Buffer.alloc((opaque.length / 3) * 4, 255);
    for (let i = 0, to = 0; i < opaque.length; i += 3, to += 4) opaque.copy(pixels, to, i, i + 3);
    return pixels;
}

const sums = Int32Array.from({ length: 256 }, (_, i) => {
    for (let k = 0; k < 8; ++k) i = i & 1 ? 0xedb88320 ^ (i >>> 1) : i >>> 1;
    return i;
});
function chunk(name, content) {
    const whole = Buffer.alloc(content.length + 12);
    whole.writeUInt32BE(content.length, 0);
    whole.write(name, 4, 'latin1');
    content.copy(whole, 8);
    let sum = -1;
    for (let i = 4; i < content.length + 8; ++i) sum = sums[(sum ^ whole[i]) & 255] ^ (sum >>> 8);
    whole.writeUInt32BE((sum ^ -1) >>> 0, content.length + 8);
    return whole;
}

function write({ width, height, pixels }) {
    const stride = width * 4,
        raw = Buffer.alloc((stride + 1) * height),
        head = Buffer.alloc(13);
    for (let y = 0; y < height; ++y) {
        raw[y * (stride + 1)] = 4;
        const to = y * (stride + 1) + 1,
            from = y * stride;
        for (let i = 0; i < stride; ++i) {
            const left = i >= 4 ? pixels[from + i - 4] : 0,
                up = y ? pixels[from + i - stride] : 0;
            raw[to + i] = pixels[from + i] - paeth(left, up, i >= 4 && y ? pixels[from + i - stride - 4] : 0);
        }
    }
    head.writeUInt32BE(width, 0);
    head.writeUInt32BE(height, 4);
    head.writeUInt16BE(0x0806, 8);
    return Buffer.concat([
        Buffer.from('89504e470d0a1a0a', 'hex'),
        chunk('IHDR', head),
        chunk('IDAT', zlib.deflateSync(raw)),
        chunk('IEND', Buffer.alloc(0)),
    ]);
}

// Adds a chunk with the pixels as textures need them: colours multiplied with their alpha, and packed in a way that
// unpacks many times as fast as the picture itself. Other programs skip this chunk, and drop it when they change the
// picture. The chunk's name tells how many pixels make a point.
function addPackedPixels(file, pixelsPerPoint = 1) {
    const { pixels } = read(file),
        afterHead = 33;
    for (let i = 0; i < pixels.length; i += 4) {
        const alpha = pixels[i + 3];
        if (alpha === 255) continue;
        for (let channel = i; channel < i + 3; ++channel) pixels[channel] = (pixels[channel] * alpha + 127) / 255;
    }
    const packed = spawnSync('lz4', ['-6', '--no-frame-crc', '-c'], { input: pixels, maxBuffer: 1 << 28 });
    if (packed.status !== 0) throw new Error(`lz4: ${packed.error || packed.stderr}`);
    return Buffer.concat([
        file.subarray(0, afterHead),
        chunk(pixelsPerPoint === 2 ? 'lzFX' : 'lzPX', packed.stdout),
        file.subarray(afterHead),
    ]);
}

module.exports = { read, write, addPackedPixels };
