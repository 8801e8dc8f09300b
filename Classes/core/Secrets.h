// Encrypts small secrets for the settings store, with a key that only this installation has.
#pragma once

#include <optional>
#include <string>

std::string sealSecret(const std::string& secret);
bool isSealed(const std::string& stored);
// Returns no value if `stored` isn't encrypted, was altered, or was encrypted by another installation.
std::optional<std::string> openSecret(const std::string& stored);
