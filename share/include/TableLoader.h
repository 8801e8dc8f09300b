// Opens and parses the file of a table, calls a function for each row, and reports errors. A table's own code
// only says what a row holds and which values are wrong.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace tinyxml2 {
class XMLAttribute;
class XMLElement;
}  // namespace tinyxml2

// One element of a table file. A required attribute that is missing gives an empty value and makes the whole
// load fail, as `reject` does.
class XmlRow {
public:
    XmlRow(const tinyxml2::XMLElement& element, const std::string& file, bool& failed)
        : m_element(element), m_file(file), m_failed(failed) {}

    std::string_view name() const;
    int line() const;
    bool has(const char* attribute) const;

    // Required attributes.
    int integer(const char* attribute) const;
    double real(const char* attribute) const;
    std::string text(const char* attribute) const;
    std::vector<int> integers(const char* attribute) const;  // comma-separated

    // Optional attributes.
    int integer(const char* attribute, int otherwise) const;
    double real(const char* attribute, double otherwise) const;
    std::string text(const char* attribute, std::string_view otherwise) const;
    std::vector<int> integers(const char* attribute, std::vector<int> otherwise) const;

    // The text between the element's tags.
    std::string content() const;

    // Visits the child elements: all of them, or those of one name.
    void children(const std::function<void(const XmlRow&)>& visit) const;
    void children(std::string_view name, const std::function<void(const XmlRow&)>& visit) const;
    // Visits the first child element of that name. The load fails if there is none.
    void child(const char* name, const std::function<void(const XmlRow&)>& visit) const;

    // Returns `holds`. If it is false, logs the broken rule with file and line; the load goes on.
    bool check(bool holds, std::string_view rule) const;
    // Reports a value that the table can't be used with, and makes the load fail.
    void reject(std::string_view reason) const;

private:
    const char* find(const char* attribute) const;  // null if the element lacks it
    const char* required(const char* attribute) const;

    const tinyxml2::XMLElement& m_element;
    const std::string& m_file;
    bool& m_failed;
    mutable const tinyxml2::XMLAttribute* m_last = nullptr;  // the attribute found last
};

// Calls `visit` for each child element of the file's root, in order. Returns false if the file can't be read,
// is too large or no XML, or if a row was rejected, and logs why; loaders then keep their old rows.
bool loadRows(const std::string& path, const std::function<void(const XmlRow&)>& visit);

// Like `loadRows`, but calls `visit` once, with the root: for tables whose root itself holds data.
bool loadRoot(const std::string& path, const std::function<void(const XmlRow& root)>& visit);
