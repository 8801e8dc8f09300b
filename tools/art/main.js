// Reads the tables, describes every file of the game's art, and generates those that the cache lacks.
const { fork } = require('child_process');
const crypto = require('crypto');
const fs = require('fs');
const os = require('os');
const path = require('path');

const root = path.resolve(__dirname, '../..'),
    tables = path.join(root, 'assets/art');
const out = path.resolve(process.argv[2] || path.join(root, 'build/art')),
    cache = path.join(process.env.ART_CACHE, 'files');
const listFile = path.join(out, '.files.json');

const inputs = [tables, __dirname, path.join(__dirname, 'kinds')]
    .flatMap(folder =>
        fs
            .readdirSync(folder, { withFileTypes: true })
            .filter(entry => entry.isFile())
            .map(entry => path.join(folder, entry.name)),
    )
    .concat(path.join(root, 'assets/config/sound.xml'))
    .filter(fs.existsSync);
const stamp = inputs
    .map(file => {
        const { mtimeMs, size } = fs.statSync(file);
        return `${path.basename(file)} ${mtimeMs} ${size}`;
    })
    .join('\n');
const before = fs.existsSync(listFile) ? JSON.parse(fs.readFileSync(listFile)) : { files: [] };
if (before.stamp === stamp && before.files.every(file => fs.existsSync(path.join(out, file)))) process.exit(0);

const { describe } = require('./describe');
const hash = (...parts) =>
    parts
        .reduce((sum, part) => sum.update(part), crypto.createHash('sha256'))
        .digest('hex')
        .slice(0, 40);
const source = (...files) => hash(...files.map(file => fs.readFileSync(path.join(__dirname, file))));
// Part of the cache key: sheets and sounds are made again when the code that makes them changes. For pictures and plain
// files, raise the number when worker.js or png.js makes them differently.
const makers = {
    picture: '2',
    file: '1',
    sheet: source('worker.js', 'png.js', 'property_list.js'),
    sound: source('synth.js', 'draw.js', 'kinds/sounds.js', 'kinds/music.js'),
};

const { jobs, problems } = describe(tables);
const wanted = new Map();
for (const job of jobs) {
    const key = hash(job.make, makers[job.make], JSON.stringify(job.input));
    job.cache = path.join(cache, key.slice(0, 2), key);
    if (!job.files.every((_, i) => fs.existsSync(`${job.cache}.${i}`))) wanted.set(key, job);
}
for (const folder of new Set([...wanted.values()].map(job => path.dirname(job.cache))))
    fs.mkdirSync(folder, { recursive: true });

// Sorted so that `pop` takes the slowest jobs first: the cores then finish at about the same time.
const weight = job => (job.make === 'sound' ? 1e9 : JSON.stringify(job.input).length);
const waiting = [...wanted.values()]
    .map(job => [weight(job), job])
    .sort((a, b) => a[0] - b[0])
    .map(([, job]) => job);
const total = waiting.length;

function place(file, cached) {
    const target = path.join(out, file),
        now = fs.statSync(target, { throwIfNoEntry: false });
    if (now && now.ino === fs.statSync(cached).ino) return;
    fs.rmSync(target, { force: true });
    try {
        fs.linkSync(cached, target);
    } catch {
        fs.copyFileSync(cached, target);
    }
}

function finish() {
    const files = [];
    for (const folder of new Set(jobs.flatMap(job => job.files.map(file => path.dirname(file)))))
        fs.mkdirSync(path.join(out, folder), { recursive: true });
    for (const job of jobs)
        job.files.forEach((file, i) => {
            if (!fs.existsSync(`${job.cache}.${i}`)) return;
            place(file, `${job.cache}.${i}`);
            files.push(file);
        });
    const kept = new Set(files);
    for (const file of before.files) if (!kept.has(file)) fs.rmSync(path.join(out, file), { force: true });
    fs.writeFileSync(listFile, JSON.stringify({ stamp: problems.length ? '' : stamp, files }));
    if (total) forgetOld();
    for (const problem of problems) console.error(`art: ${problem}`);
    process.exitCode = problems.length ? 1 : 0;
}

// Deletes cached files that are older than two weeks and that no folder links to.
function forgetOld() {
    const limit = Date.now() - 14 * 24 * 3600 * 1000;
    for (const folder of fs.readdirSync(cache))
        for (const name of fs.readdirSync(path.join(cache, folder))) {
            const file = path.join(cache, folder, name),
                about = fs.statSync(file, { throwIfNoEntry: false });
            if (about && about.nlink === 1 && about.mtimeMs < limit) fs.rmSync(file, { force: true });
        }
}

if (!total) {
    finish();
} else {
    console.log(`Making ${total} pictures, fonts and sounds`);
    // Processes, not threads: each worker starts other programs all the time, which is faster from a small process.
    let busy = Math.min(total, os.availableParallelism());
    for (let i = busy; i > 0; --i) {
        const worker = fork(path.join(__dirname, 'worker.js'));
        let job;
        const next = () => {
            job = waiting.pop();
            if (job) worker.send(job);
            else worker.disconnect();
        };
        worker.on('message', ({ error }) => {
            if (error) problems.push(`${job.files[0]}: ${error}`);
            next();
        });
        worker.on('exit', () => {
            if (job) problems.push(`${job.files[0]}: its maker has ended`);
            if (--busy === 0) finish();
        });
        next();
    }
}
