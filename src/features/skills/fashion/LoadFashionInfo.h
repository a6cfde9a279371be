#pragma once
#include <string>

#include "Forward.h"
#include "lang/Lang.h"

// Weapons with moves of their own. The gauntlet has its skills on the buttons of the sickle's.
inline constexpr int32 kDroversGauntlet = 5505;
inline constexpr std::initializer_list<int32> kHammers = {200042, 200035},
                                              kSickles = {200046, 200052, kDroversGauntlet};

// The fashions that one character wears.
struct LoadFashionInfo {
  Map<int32, Ptr<Data::FashionInfo>> commonFashionDic;  // by fashion type
  Map<int32, Ptr<Data::FashionInfo>> weaponFashionDic;  // by weapon status
  Ptr<Data::FashionInfo> clothFashion;

  LoadFashionInfo() = default;
  explicit LoadFashionInfo(Ptr<Data::FashionInfo> only);  // a weapon is worn in state 1

  bool Holds(std::initializer_list<int32> weapons) const;  // one of them, in state 1
  bool Holds(int32 weapon) const { return Holds({weapon}); }

  // The models to load, in place of the usual ones where a fashion asks for it.
  std::string GetRolePrefabPath(int32 jobId, int32 skillType, const std::string& usualPath) const;
  std::string GetRoleWeaponPrefabPath(int32 onlyJobId, int32 status, const std::string& slotName,
                                      const std::string& usualPath) const;
};
