#pragma once
#include <vector>

#include "Forward.h"
#include "lang/Lang.h"

struct SoulCoreItemVo;

// The role as it was before its last change, for screens that show both. What a change doesn't touch keeps what an
// earlier one has left, until a screen clears it.
class OldCacheRoleInfo {
 public:
  int32 BeforeLv = 0, BeforeExp = 0, BeforeTotalExp = 0;  // 0: no change to show
  int32 BeforeTopLv = 0, BeforeTopExp = 0, BeforeTotalTopExp = 0;
  int32 BeforeSoulGrid = 0;  // what soul cores could cost
  Shared<Proto::Com::RoleAttrLayer> BeforeAttrLayer;
  Shared<SoulCoreItemVo> BeforeSoulCoreItemVo;
  std::vector<Ptr<Data::SkillTree>> UnlockSkillTree;  // by the new level

  bool HasRisen() const;  // by a level that nobody has shown yet
  void SetBeforeRoleBaseInfo();
  void SetBeforeRoleAttr(const Proto::Com::RoleAttrLayer& layer);
  void AddAllUnlockSkill(int32 newLevel);
  void SetBeforeSoulCoreInfo(const SoulCoreItemVo& core);
  void ClearRoleBaseInfo() { BeforeLv = BeforeExp = BeforeTopLv = BeforeTopExp = 0; }
  void ClearAttrData() { BeforeAttrLayer = nullptr; }
  void ClearUnlockSkillTree() { UnlockSkillTree.clear(); }
};
