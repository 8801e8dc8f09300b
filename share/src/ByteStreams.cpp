// The byte encoding of texts.
#include "share/include/ByteStreams.h"

#include <limits>

#include "engine/base/log.h"

void WriteStream::Write(std::string_view text) {
    if (!engine::report(text.size() <= std::numeric_limits<std::uint16_t>::max(),
                        "text fits its 16-bit count"))
        text = {};
    Write(static_cast<std::uint16_t>(text.size()));
    m_bytes.append(text);
}

bool ReadStream::Read(std::string& text) {
    std::uint16_t size = 0;
    if (!Read(size) || remaining() < size)
        return false;
    text.assign(m_bytes, m_position, size);
    m_position += size;
    return true;
}
