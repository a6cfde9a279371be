#pragma once
#include <string>
#include <vector>

// A click that leads nowhere: its sound, and a short text that says why, by its key.
void Refuse(const std::string& key, const std::vector<std::string>& args = {});

// A click that begins a fight is refused while its loot would have no place. True: it was.
bool RefuseFullBags(bool soulCores = true);
