// Small secrets in the settings store: what stands there can't be read without this installation's own key.
#pragma once

#include <optional>
#include <string>

std::string sealSecret(const std::string& secret);
bool isSealed(const std::string& stored);
// Nothing when it was changed, or sealed by another installation.
std::optional<std::string> openSecret(const std::string& stored);
