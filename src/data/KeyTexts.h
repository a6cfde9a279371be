#pragma once
#include <string>

// Texts that name keys and buttons: those of the device in the player's hands.
std::string FillKeys(std::string text);          // "{@key_", what the settings call the function, "}"
bool HasTextForPad(const std::string& textKey);  // in the language table: the row "NAME_pad"
