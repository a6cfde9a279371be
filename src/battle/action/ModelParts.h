#pragma once
#include <string>

#include "lang/Handle.h"

class EntityBase;

// Shows or hides parts of a model, by their paths: "hero/Bip001 Head,role". "role" is all of it.
void ShowModelParts(Handle<EntityBase> owner, const std::string& parts, bool isShown);
