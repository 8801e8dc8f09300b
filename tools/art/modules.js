// Loads the generator's packages, which lie in the cache and not beside it.
const { createRequire } = require('module');
const path = require('path');

module.exports = createRequire(path.join(process.env.ART_MODULES || __dirname, 'node_modules', 'x'));
