#pragma once
#include "lang/Handle.h"

class EntityPlayerMain;

// Enemies move at this speed while the hero goes on as before. Seconds are those of real time.
void SlowEnemies(Handle<EntityPlayerMain> hero, float scale, float seconds);
