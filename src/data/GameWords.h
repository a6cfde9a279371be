#pragma once
#include <string>
#include <vector>

// What another player's game has written for him, like his greeting of a new friend, as this player reads it: "keys" is
// how the keys of such texts begin. What he has typed himself stays as it is (core/common/Typed.h).
std::string GameWords(const std::string& text, const std::string& keys, const std::vector<std::string>& args = {});
