#pragma once
#include <vector>

#include "Forward.h"
#include "lang/Handle.h"
#include "lang/Pointers.h"

class Sprite;
struct RoleBagItemVo;

namespace CommonUtil {

// Marks of a piece's gem slots: those that its quality opens.
void ShowEquipGemInfo(const std::vector<Handle<Sprite>>& slots, Ptr<Data::Equip> row);
inline void ShowEquipGemInfo(const std::vector<Handle<Sprite>>&, Shared<RoleBagItemVo>) {}
void ClearEquipGemInfo(const std::vector<Handle<Sprite>>& slots);

}  // namespace CommonUtil
