// Loads the packages that the generator needs from the folder where `build` has put them.
const { createRequire } = require('module');
const path = require('path');

module.exports = createRequire(path.join(process.env.ART_MODULES || __dirname, 'node_modules', 'x'));
