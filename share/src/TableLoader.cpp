// Reads the rows of a table file.
#include "share/include/TableLoader.h"

#include <tinyxml2.h>

#include <cstdlib>
#include <cstring>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/base/numbers.h"
#include "share/include/Numbers.h"
#include "share/include/VaskUtility.h"

namespace {

// 64 * 2^20 = 67108864 bytes. The limit is tested before parsing.
constexpr std::size_t kLargestFile = 64u << 20;

// Returns false so that a caller can log the reason and give up in one statement.
bool fail(const std::string& path, std::string_view reason) {
    engine::logError("table %s: %s", path, reason);
    return false;
}

}  // namespace

std::string_view XmlRow::name() const {
    return m_element.Name();
}

int XmlRow::line() const {
    return m_element.GetLineNum();
}

// Attributes are mostly read in the order in which they are written, so this first tries the attribute found
// last and the one after it.
const char* XmlRow::find(const char* attribute) const {
    // The last attribute is tried again first because has() is often followed by a read of the
    // same attribute.
    for (const auto* near : {m_last, m_last ? m_last->Next() : m_element.FirstAttribute()})
        if (near && std::strcmp(near->Name(), attribute) == 0) {
            m_last = near;
            return near->Value();
        }
    // Covers attributes read out of order. A miss leaves m_last alone, so asking for an absent
    // optional attribute doesn't lose the place.
    const auto* found = m_element.FindAttribute(attribute);
    if (!found)
        return nullptr;
    m_last = found;
    return found->Value();
}

bool XmlRow::has(const char* attribute) const {
    return find(attribute) != nullptr;
}

// A missing attribute marks the whole table as failed, yet the result is an empty text and not
// null. The row can thus be read to its end, and the failure shows when loadRoot returns.
const char* XmlRow::required(const char* attribute) const {
    const char* value = find(attribute);
    if (!value)
        reject(engine::formatText("<%s> has no \"%s\"", name(), attribute));
    return value ? value : "";
}

// Parsing stops at the first character that doesn't fit: "12x" gives 12 and "abc" gives 0. Neither
// fails the table.
int XmlRow::integer(const char* attribute) const {
    return toInt(std::strtoll(required(attribute), nullptr, 10));
}

double XmlRow::real(const char* attribute) const {
    return engine::leadingReal(required(attribute));
}

std::string XmlRow::text(const char* attribute) const {
    return required(attribute);
}

std::vector<int> XmlRow::integers(const char* attribute) const {
    return another_parse_ints(required(attribute));
}

// An absent attribute gives `otherwise` and doesn't fail the table. One that is present but empty
// is still parsed and gives 0, not `otherwise`.
int XmlRow::integer(const char* attribute, int otherwise) const {
    return has(attribute) ? integer(attribute) : otherwise;
}

double XmlRow::real(const char* attribute, double otherwise) const {
    return has(attribute) ? real(attribute) : otherwise;
}

std::string XmlRow::text(const char* attribute, std::string_view otherwise) const {
    return has(attribute) ? text(attribute) : std::string(otherwise);
}

std::vector<int> XmlRow::integers(const char* attribute, std::vector<int> otherwise) const {
    return has(attribute) ? integers(attribute) : std::move(otherwise);
}

std::string XmlRow::content() const {
    const char* text = m_element.GetText();
    return text ? text : "";
}

// Child rows share the failure flag of their parent, so a reject at any depth fails the whole
// load.
void XmlRow::children(const std::function<void(const XmlRow&)>& visit) const {
    for (const auto* child = m_element.FirstChildElement(); child; child = child->NextSiblingElement())
        visit(XmlRow(*child, m_file, m_failed));
}

void XmlRow::children(std::string_view name, const std::function<void(const XmlRow&)>& visit) const {
    children([&](const XmlRow& child) {
        if (child.name() == name)
            visit(child);
    });
}

// Visits only the first child of this name and fails the table if there is none. The children()
// overload with a name accepts having no match.
void XmlRow::child(const char* name, const std::function<void(const XmlRow&)>& visit) const {
    if (const auto* child = m_element.FirstChildElement(name))
        visit(XmlRow(*child, m_file, m_failed));
    else
        reject(engine::formatText("<%s> has no <%s>", this->name(), name));
}

// A broken rule is only a warning and doesn't fail the load. The result is handed back so that the
// caller can skip the row.
bool XmlRow::check(bool holds, std::string_view rule) const {
    if (!holds)
        engine::logWarning("table %s:%d: rule broken: %s", m_file, line(), rule);
    return holds;
}

// Only the first failure in a document is logged; later ones find the shared flag already set.
void XmlRow::reject(std::string_view reason) const {
    if (!m_failed)
        engine::logError("table %s:%d: %s", m_file, line(), reason);
    m_failed = true;
}

// The visit runs through even after a row was rejected, so callers should collect rows aside and
// keep them only if this returns true.
bool loadRoot(const std::string& path, const std::function<void(const XmlRow& root)>& visit) {
    const auto content = engine::readFile(path);
    if (!content)
        return fail(path, "cannot be read");
    if (content->size() > kLargestFile)
        return fail(path, "is too large");
    // The rows refer to elements owned by this document, so `visit` must not keep an XmlRow after
    // it returns.
    tinyxml2::XMLDocument document;
    if (document.Parse(content->data(), content->size()) != tinyxml2::XML_SUCCESS || !document.RootElement())
        return fail(path, engine::formatText("is not well-formed (line %d)", document.ErrorLineNum()));
    bool failed = false;
    visit(XmlRow(*document.RootElement(), path, failed));
    return !failed;
}

bool loadRows(const std::string& path, const std::function<void(const XmlRow&)>& visit) {
    return loadRoot(path, [&](const XmlRow& root) { root.children(visit); });
}
