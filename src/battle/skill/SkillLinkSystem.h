#pragma once
#include "lang/Lang.h"

class EntityBase;

// Chains of skills that follow on one another, and their cool-downs.
class SkillLinkSystem final : public Object {
 public:
  using SkillLinks = Map<int32, Map<int32, int32>>;  // link -> position -> skill leaf

  // onCD: a link group, the seconds that it still cools down, and what part that is.
  void Init(int32 uid, const SkillLinks& skillLinkDic, int32 jobSkillType, Handle<EntityBase> entity,
            const Map<int32, float>& linkCd, Action<int32, float, float> onCD = nullptr) {
    NOT_BUILT;
  }
};
