// The player's settings on this device.
#include "engine/settings.h"

#include <tinyxml2.h>

#include <cstdlib>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/base/numbers.h"

namespace engine {
namespace {

// Holds texts by key in a map, mirrors them in an XML file, and gives typed access on top. The
// file is read once, when the store opens; later reads use the map, and a write that changes
// something saves the whole file at once. `Settings` turns numbers and truth values into texts and
// back, and `settings` opens the shared instance at its first call.
class SettingsFile : public SettingsStore {
public:
    explicit SettingsFile(std::string path) : m_path(std::move(path)) {
        const auto content = readFile(m_path);
        // The map is still empty here, so this writes a file with just the root element.
        if (!content) {
            save();
            return;
        }
        tinyxml2::XMLDocument document;
        if (document.Parse(content->data(), content->size()) != tinyxml2::XML_SUCCESS ||
            !document.RootElement()) {
            logWarning("settings %s: not well-formed, starting anew", m_path);
            return;
        }
        const auto* element = document.RootElement()->FirstChildElement();
        // An element without text counts as "", so its key is known and callers don't get their
        // default. If a name occurs twice, the last one wins.
        for (; element; element = element->NextSiblingElement())
            m_values[element->Name()] = element->GetText() ? element->GetText() : "";
    }

    std::optional<std::string> read(const std::string& key) override {
        const auto value = m_values.find(key);
        return value == m_values.end() ? std::nullopt : std::optional(value->second);
    }

    void write(const std::string& key, const std::string& value) override {
        const auto known = m_values.find(key);
        if (known != m_values.end() && known->second == value)
            return;
        m_values[key] = value;
        save();
    }

private:
    void save() const {
        tinyxml2::XMLDocument document;
        document.InsertEndChild(document.NewDeclaration("xml version=\"1.0\" encoding=\"utf-8\""));
        auto* root = document.NewElement("userDefaultRoot");
        document.InsertEndChild(root);
        // A key becomes an element's name, so it must be a valid XML name. The map's order sorts
        // the elements by key.
        for (const auto& [key, value] : m_values)
            root->InsertNewChildElement(key.c_str())->SetText(value.c_str());
        tinyxml2::XMLPrinter printer;
        document.Print(&printer);
        if (!writeFile(m_path, printer.CStr()))
            logWarning("settings %s: cannot be written", m_path);
    }

    std::string m_path;
    std::map<std::string, std::string> m_values;
};

}  // namespace

std::unique_ptr<SettingsStore> openSettingsFile(std::string path) {
    return std::make_unique<SettingsFile>(std::move(path));
}

bool Settings::getBool(const std::string& key, bool otherwise) const {
    const auto text = m_store->read(key);
    // The default counts only for an unknown key: a stored "1" gives false even if `otherwise` is
    // true.
    return text ? *text == "true" : otherwise;
}

int Settings::getInteger(const std::string& key, int otherwise) const {
    const auto text = m_store->read(key);
    // Reads the digits at the start, so "12px" gives 12.
    return text ? static_cast<int>(std::strtol(text->c_str(), nullptr, 10)) : otherwise;
}

double Settings::getDouble(const std::string& key, double otherwise) const {
    const auto text = m_store->read(key);
    return text ? leadingReal(*text) : otherwise;
}

std::string Settings::getText(const std::string& key, std::string_view otherwise) const {
    return m_store->read(key).value_or(std::string(otherwise));
}

void Settings::setBool(const std::string& key, bool value) {
    m_store->write(key, value ? "true" : "false");
}

void Settings::setInteger(const std::string& key, int value) {
    m_store->write(key, std::to_string(value));
}

void Settings::setDouble(const std::string& key, double value) {
    m_store->write(key, formatText("%f", value));
}

void Settings::setText(const std::string& key, const std::string& value) {
    m_store->write(key, value);
}

void Settings::flush() {
    // The file store inherits the empty `flush`, since its `write` has already saved each change.
    m_store->flush();
}

std::string settingsFilePath() {
    return writablePath() + "UserDefault.xml";
}

Settings& settings() {
    // Never deleted, so it can still be used while other static objects are destroyed at exit.
    static auto* instance = new Settings(openSettingsFile(settingsFilePath()));
    return *instance;
}

}  // namespace engine
