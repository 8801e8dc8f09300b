// Reads the rows of a table file.
#include "share/include/TableLoader.h"

#include <tinyxml2.h>

#include <algorithm>
#include <climits>
#include <cstdlib>

#include "engine/base/files.h"
#include "engine/base/log.h"

namespace {

constexpr std::size_t kLargestFile = 64u << 20;

// As `atoi`, but text out of range gives the nearest number instead of anything at all.
int toInteger(const char* text) {
    const long long value = std::strtoll(text, nullptr, 10);
    return static_cast<int>(std::clamp<long long>(value, INT_MIN, INT_MAX));
}

std::vector<int> toIntegers(std::string_view text) {
    std::vector<int> numbers;
    while (!text.empty()) {
        const std::size_t comma = std::min(text.find(','), text.size());
        numbers.push_back(toInteger(std::string(text.substr(0, comma)).c_str()));
        text.remove_prefix(std::min(comma + 1, text.size()));
    }
    return numbers;
}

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

bool XmlRow::has(const char* attribute) const {
    return m_element.Attribute(attribute) != nullptr;
}

const char* XmlRow::required(const char* attribute) const {
    const char* value = m_element.Attribute(attribute);
    if (!value)
        reject(engine::formatText("<%s> has no \"%s\"", name(), attribute));
    return value ? value : "";
}

int XmlRow::integer(const char* attribute) const {
    return toInteger(required(attribute));
}

double XmlRow::real(const char* attribute) const {
    return std::strtod(required(attribute), nullptr);
}

std::string XmlRow::text(const char* attribute) const {
    return required(attribute);
}

std::vector<int> XmlRow::integers(const char* attribute) const {
    return toIntegers(required(attribute));
}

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

void XmlRow::child(const char* name, const std::function<void(const XmlRow&)>& visit) const {
    if (const auto* child = m_element.FirstChildElement(name))
        visit(XmlRow(*child, m_file, m_failed));
    else
        reject(engine::formatText("<%s> has no <%s>", this->name(), name));
}

bool XmlRow::check(bool holds, std::string_view rule) const {
    if (!holds)
        engine::logWarning("table %s:%d: rule broken: %s", m_file, line(), rule);
    return holds;
}

void XmlRow::reject(std::string_view reason) const {
    if (!m_failed)
        engine::logError("table %s:%d: %s", m_file, line(), reason);
    m_failed = true;
}

bool loadRoot(const std::string& path, const std::function<void(const XmlRow& root)>& visit) {
    const auto content = engine::readFile(path);
    if (!content)
        return fail(path, "cannot be read");
    if (content->size() > kLargestFile)
        return fail(path, "is too large");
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
