#pragma once

#include "battle/unit/UnitBaseInfo.h"

// The attributes of something that can be broken. Its HP are hits.
class UnitSceneObjInfo final : public UnitBaseInfo {
 public:
  bool isNetSceneObj = false;  // its hits are counted elsewhere
  std::vector<Shared<Proto::Com::InstanceDropItem>> dropItems;

  void init(int32 uid) override;  // a role resource
  void handleBeHurt(Handle<EntityBase> entity, Ptr<Data::SkillHurt> sh, int32 reduceByEmission) override;
};
