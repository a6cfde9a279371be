#pragma once
#include <vector>

#include "lang/Lang.h"

class EntityBase;

// How far a chain of skills has got.
struct SkillLinkInfo {
  int32 CurIndex = 0;      // position of the skill that comes next, from 1; 0: the last attempt failed
  bool BInCD = false;      // cools down
  float CurCD = 0;         // s, the whole cool-down
  bool BeInSpcCD = false;  // held until the double hit is over
};

// A skill of a chain that has begun, and the one after it.
struct TriggeredSkill {
  bool isAllowed = false;
  int32 linkGroup = 0;
  int32 skill = 0, pos = 0;
  int32 nextSkill = 0, nextPos = 0;
};

// Chains of skills that follow on one another, and their cool-downs.
class SkillLinkSystem final : public Object {
 public:
  Map<int32, Map<int32, int32>> LinkSkillLst;  // link -> position -> skill, in order
  Map<int32, SkillLinkInfo> SLData;            // by link group, of those that have begun
  void UpdateSkillLinkCdTimer(int32 linkId, float deltaTime, bool isThound) { NOT_BUILT; }  // isThound: a share

  void Clear() { NOT_SHOWN; }  // no cool-down runs on
  TriggeredSkill TriggerSkill(int32 statusId) { NOT_BUILT; }
  TriggeredSkill PreTriggerSkill(int32 statusId) const { NOT_BUILT; }                        // what that would give
  std::vector<std::pair<int32, int32>> GetLinkSkillLst(int32 groupId) const { NOT_BUILT; }  // positions and skills

  using SkillLinks = Map<int32, Map<int32, int32>>;  // link -> position -> skill leaf

  // onCD: a link group, the seconds that it still cools down, and what part that is.
  void Init(int32 uid, const SkillLinks& skillLinkDic, int32 jobSkillType, Handle<EntityBase> entity,
            const Map<int32, float>& linkCd, Action<int32, float, float> onCD = nullptr) {
    NOT_BUILT;
  }
};
