#pragma once
#include <string>

#include "Forward.h"
#include "engine/scene/Maths.h"

std::string GetSpinePrefabRes(const Data::Soulcore& row);  // path of its animated figure
Vector3 GetPos(const Data::SoulCoreSpine& row);
Vector3 GetScale(const Data::SoulCoreSpine& row);
