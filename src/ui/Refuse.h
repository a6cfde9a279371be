#pragma once
#include <string>
#include <vector>

// A click that leads nowhere: its sound, and a short text that says why, by its key.
void Refuse(const std::string& key, const std::vector<std::string>& args = {});
