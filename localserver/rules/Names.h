#pragma once
#include <string>

namespace local {

// Whether a hero or a guild may be called so: who reads it can tell it from others, and from the game's own people.
bool IsName(const std::string& text);

bool SoundsOfficial(const std::string& text);  // it could pass for those who run the game

}  // namespace local
