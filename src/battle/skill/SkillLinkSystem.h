#pragma once
#include <string>
#include <vector>

#include "lang/Lang.h"

class EntityBase;
class EntityPlayerMain;
namespace Data {
class SkillHun;
}

// How far a chain of skills has got.
class SkillLinkInfo {
 public:
  int32 CurLinkGroup = 0;
  int32 CurIndex = 0;      // position of the skill that comes next, from 1; 0: the last attempt failed
  bool BInCD = false;      // cools down
  float CurCD = 0;         // s, the whole cool-down
  bool BeInSpcCD = false;  // held until the double hit is over

  bool IsCooling() const { return BInCD && CurCD > 0; }
  void BindCDHandler(Action<int32, float, float> onCD) { onCD_ = std::move(onCD); }
  void Ticker(float deltaTime, Handle<EntityPlayerMain> hero);  // hero: only the player's own

 private:
  void SetPassed(float seconds);

  Action<int32, float, float> onCD_;
  float passed_ = 0;  // s
};

// A skill of a chain that has begun, and the one after it.
struct TriggeredSkill {
  bool isAllowed = false;
  int32 linkGroup = -1;
  int32 skill = -1, pos = 0;
  int32 nextSkill = -1, nextPos = 1;
};

// Chains of skills that follow on one another, and their cool-downs. A chain belongs to a link; the group that the
// tables give for a status is the link's number less one.
class SkillLinkSystem final : public Object {
 public:
  using SkillLinks = Map<int32, Map<int32, int32>>;    // link -> position -> skill leaf
  using Chain = std::vector<std::pair<int32, int32>>;  // positions and skills

  SkillLinkSystem();
  ~SkillLinkSystem();

  Map<int32, Map<int32, int32>> LinkSkillLst;  // link -> position -> skill, in order
  Map<int32, SkillLinkInfo> SLData;            // by link group, of those that have begun

  // onCD: a link group, the seconds that it still cools down, and what part that is. linkCd: ms.
  void Init(int32 uid, const SkillLinks& skillLinkDic, int32 jobSkillType, Handle<EntityBase> entity,
            const Map<int32, float>& linkCd, Action<int32, float, float> onCD = nullptr);
  void Clear();  // no cool-down runs on

  TriggeredSkill TriggerSkill(int32 statusId);
  TriggeredSkill PreTriggerSkill(int32 statusId) const;  // what that would give
  bool IsReady(int32 statusId) const;                    // has a chain that doesn't cool down
  Chain GetLinkSkillLst(int32 groupId) const;            // empty when there is none
  Chain GetLinkSkillLstTest(int32 groupId) const;        // out of the tables
  // What a soul core puts in the place of a skill; absent when none does.
  static Ptr<Data::SkillHun> GetSkillSwitch(int32 linkId, int32 posId, int32 skillid);

  void UpdateSkillLinkCd(int32 linkId, float cd);                             // ms, if it has one
  void UpdateSkillLinkCdTimer(int32 linkId, float deltaTime, bool isThound);  // isThound: a share

 private:
  int32 GroupOf(int32 statusId) const;  // -1: none
  int32 Switched(int32 group, const std::pair<int32, int32>& entry) const;
  float getLinkCD(int32 linkId) const;  // ms
  Handle<EntityPlayerMain> Hero() const;
  void Tick(float deltaTime);

  int32 uid_ = 0, jobSkillType_ = 0;
  Handle<EntityBase> entity_;
  Map<int32, float> skillLinkCD_;
  Action<int32, float, float> onCD_;
  const std::string timer_;
};
