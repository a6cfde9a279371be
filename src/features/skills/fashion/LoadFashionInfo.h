#pragma once
#include <string>

#include "Forward.h"
#include "lang/Lang.h"

inline constexpr int32 kDroversGauntlet = 5505;  // a weapon with skills of its own, on the buttons of the sickle's

// The fashions that one character wears.
struct LoadFashionInfo {
  Map<int32, Ptr<Data::FashionInfo>> commonFashionDic;  // by fashion type
  Map<int32, Ptr<Data::FashionInfo>> weaponFashionDic;  // by weapon status
  Ptr<Data::FashionInfo> clothFashion;

  LoadFashionInfo() = default;
  explicit LoadFashionInfo(Ptr<Data::FashionInfo> only);  // a weapon is worn in state 1

  bool Holds(int32 weapon) const;  // in state 1

  // The models to load, in place of the usual ones where a fashion asks for it.
  std::string GetRolePrefabPath(int32 jobId, int32 skillType, const std::string& usualPath) const;
  std::string GetRoleWeaponPrefabPath(int32 onlyJobId, int32 status, const std::string& slotName,
                                      const std::string& usualPath) const;
};
