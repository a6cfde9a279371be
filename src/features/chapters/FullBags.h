#pragma once

// Refuses a click that begins a fight while its loot would have no place, and says why. True: it has.
bool RefuseFullBags(bool soulCores = true);
