// Writes property-list files: dictionaries, texts, numbers and booleans.
const escape = text => text.replace(/&/g, '&amp;').replace(/</g, '&lt;');

const value = (content, indent) => {
    if (typeof content === 'boolean') return `<${content}/>`;
    if (typeof content === 'number')
        return Number.isInteger(content) ? `<integer>${content}</integer>` : `<real>${content}</real>`;
    if (typeof content === 'string') return `<string>${escape(content)}</string>`;
    const entries = Object.entries(content).map(
        ([key, entry]) => `${indent}  <key>${escape(key)}</key>${value(entry, `${indent}  `)}\n`,
    );
    return `<dict>\n${entries.join('')}${indent}</dict>`;
};

const propertyList = content =>
    `<?xml version="1.0" encoding="UTF-8"?>\n<plist version="1.0">\n${value(content, '')}\n</plist>\n`;

module.exports = { propertyList };
