/*
 * Answers whether a monster may follow a link of its state machine, and gathers what is needed to
 * answer. UpdateStateInfo turns the monster, measures distance and angle to its target, copies its
 * events and lets its thinking time run; AllConditionPass then looks up each condition of the link
 * by name and asks it with a Query, which joins this view, the monster and the texts from the
 * file. One object serves all monsters, so the view must be refreshed for a monster before its
 * links are asked. ResetStateInfo ends the thinking time and forgets the events when a state
 * changes.
 */
#include "battle/mind/FsmConditions.h"

#include <functional>
#include <unordered_map>
#include <unordered_set>

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/StateEventType.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/FightRules.h"
#include "battle/flow/Heroes.h"
#include "battle/mind/MonsterRoad.h"
#include "battle/mind/SwitchStateCtrl.h"
#include "battle/mind/XmlFSMData.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnergySystem.h"
#include "battle/skill/SkillLinkSystem.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "core/ex/Parse.h"
#include "data/data_equip.pb.h"
#include "engine/physics/CharacterController.h"
#include "engine/scene/Random.h"
#include "engine/scene/Time.h"
#include "features/items/RoleBagItemVo.h"
#include "fx/AnimCtrl.h"
#include "net/NetDataMgr.h"

namespace {

constexpr const char* kTargetState = "MPlayerSTN";  // motion state of the player who was last aimed at
constexpr const char* kFarIds = "FarFromPlayerIds";
constexpr float kWalkTurnSpeed = 180;  // degrees a second

Ptr<BattleLogicManager> Battle() { return BattleLogicManager::Instance(); }

// A target whose model is gone counts as none, so callers needn't ask for the model again.
Handle<EntityBase> Target(const EntityAIBase& entity) {
  auto target = entity.LockTarget();
  return target && target->m_EntityGo ? target : nullptr;
}

// ---- Kinds of conditions. What a condition lacks, or cannot read, makes it fail.

struct Query {
  // Holds references only and lives for one question; don't keep it.
  const FsmConditions& seen;
  EntityAIBase& entity;
  const std::vector<std::string>& params;

  // A missing parameter throws here instead of reading past the end, and AllConditionPass turns
  // that into a failed condition.
  const std::string& Text(size_t at) const { return params.at(at); }
  int32 Int(size_t at) const { return Ex::ParseInt(params.at(at)); }
  float Number(size_t at) const {
    auto number = ParseNumber<float>(params.at(at));
    if (!number) Give("no number in a condition: " + params[at]);
    return *number;
  }

  // "Less,5" or "Btwn,5,10,0": the second bound counts only when something follows it.
  float Bound2() const { return params.size() > 3 ? Ex::ParseFloat(params[2]) : 0; }
  // With "Btwn,5,10,0" there are four parameters, so the second bound is 10 and a value of 7
  // passes. With "Btwn,5,10" it is 0, and no value can be above 5 and below 0.
  bool Compare(float value) const { return FsmConditions::GetCaseValue(Text(0), value, Number(1), Bound2()); }
  // Here the bound comes from the caller, and the file gives only the word.
  bool CompareWith(int32 value, int32 bound) const {
    return FsmConditions::GetCaseValue(Text(0), static_cast<float>(value), static_cast<float>(bound), 0);
  }
  template <class Holds>
  bool CompareVariable(Holds holds) const {
    // The first parameter is the name of a variable here, not a comparison. One that was never set
    // fails, whatever the comparison.
    auto* value = entity.mGlobalStrValue.Find(Text(0));
    return value && holds(Ex::ParseInt(*value), Int(1));
  }
  static bool Equals(const Map<std::string, std::string>& variables, const Query& query) {
    // An unset variable equals nothing, so eCon_CheckStrNoEqual holds for it.
    auto* value = variables.Find(query.Text(0));
    return value && *value == query.Text(1);
  }

  UnitBaseInfo& Unit() const { return *entity.GetUnitInfo(); }
  AnimCtrl& Animation() const { return *entity.CurAnimCtrl(); }
  EntityMonsterNormal* Monster() const { return dynamic_cast<EntityMonsterNormal*>(&entity); }
  int32 AttackersInGroup() const {  // who are after the same target
    return Battle()->CountAllMonstersByStateGroup(Text(1), entity.CurrentAttractionPlayer());
  }
};

template <int32 value>
bool CompareConstant(const Query& q) {  // nobody measures these
  // The comparison is still made, with the constant as the value: for 0, "Less,5" passes and
  // "Big,0" fails.
  return q.Compare(value);
}

bool HasPlayed(const Query& q) {
  const AnimCtrl& animation = q.Animation();
  // The share comes first and the clip second: "0.8,attack" holds once four fifths of the clip
  // attack have been played. While another clip plays, it fails.
  return animation.NowAnimIsName(q.Text(1)) &&
         Maths::Clamp01(animation.NowAnimNormalTimeClamp01()) >= Ex::ParseFloat(q.Text(0));
}

// Has the foe thought for as long as its mind says? Thinking begins when this is first asked.
bool HasThought(const Query& q) {
  // Below zero means that thinking hasn't begun. With "Big,2" the first question sets the clock to
  // 0 and fails, UpdateStateInfo adds the time of each frame, and the condition holds once more
  // than 2 s have passed. The first question fails even for "Less,2".
  if (q.entity.fThinkTime >= 0) return q.Compare(q.entity.fThinkTime);
  q.entity.fThinkTime = 0;
  return false;
}

bool HasReceived(const Query& q) {
  // A name that is no StateEventType fails like an event that hasn't come.
  auto event = ParseEnum<StateEventType>(q.Text(0));
  return event && Has(q.seen.mEventList, *event);
}

float HpOfAim(const EntityAIBase& entity) {
  const bool isAtSea = GameAppStateManager::IsIn(GameAppState::WorldBoss);  // the ship is aimed at there
  const auto aim = isAtSea ? Handle<EntityBase>() : Heroes::AimOf(entity);
  // Whoever aims at nobody is measured by the hero's HP, too.
  return aim ? static_cast<float>(aim->GetUnitInfo()->Hp()) : AppGlobal::GetHeroHP();
}

bool NearestPlayerHas(const Query& q) {
  auto player = Battle()->GetNearestPlayer(&q.entity);
  return player && Query::Equals(player->mGlobalStrValue, q);
}

bool AreFewAttacking(const Query& q) {
  // A second parameter names a state group, and only its members who are after the same target are
  // counted; without one the battle's own count of attackers is taken. The limit is the same for
  // both.
  const int32 count = q.params.size() > 1 ? q.AttackersInGroup() : Battle()->GetInAtkEnemyCount(&q.entity);
  return q.CompareWith(count, BattleSceneManager::Instance()->m_nCurAtKCountMax);
}

bool IsListedFar(const Query& q) {
  // Whole ids are compared: "12,40" lists 12, but neither 1 nor 4.
  const auto ids = Split(q.entity.mGlobalStrValue[kFarIds], ',');
  return Has(ids, std::to_string(q.Unit().FightObjId));
}

bool IsWorn(const Query& q) {
  enum Kind : int32 { Equipment = 1, Fashion };
  // The id is read once, before the search, and not again for each piece.
  auto holds = [id = q.Int(2)](const Map<uint64, Shared<RoleBagItemVo>>& worn) {
    return std::any_of(worn.begin(), worn.end(), [&](auto& piece) { return piece.value->eData->id() == id; });
  };
  const auto store = Store();
  const int32 kind = q.Int(0);
  const bool isWorn =
      kind == Equipment ? holds(store->EquipsOnBody()) : kind == Fashion && holds(store->FashionsOnBody);
  // The second parameter tells which answer is wanted: "1,1,300" holds while equipment 300 is
  // worn, "1,0,300" while it isn't. An unknown kind counts as not worn.
  return isWorn == (q.Int(1) == 1);
}

// From one angle clockwise to the other.
bool IsTargetBetween(const Query& q) {
  if (!q.Monster()) return false;
  // If the first angle is the greater one, the range runs across the turn: from 150 to -150, both
  // 170 and -170 are inside and 0 is not. From -30 to 30 it is a plain range, with both ends
  // included.
  const float from = q.Number(0), to = q.Number(1), angle = q.seen.fAngleToEnemy;
  return from <= to ? from <= angle && angle <= to : angle <= to || angle >= from;
}

bool IsSkillLinkReady(const Query& q) {
  auto monster = q.Monster();
  if (!monster) return false;
  // The status must be among the linked skills. It counts from 1 and SLData from 0, so status 3
  // looks at entry 2; if there are fewer than three entries, nothing can be cooling and the skill
  // is ready.
  const int32 status = monster->StateCtrl().CurStatus();
  const auto links = monster->monsterInfo->SkillLinkLogic();
  if (!links->LinkSkillLst.contains(status)) return false;
  if (static_cast<int32>(links->SLData.size()) < status) return true;
  return !links->SLData.at(status - 1).IsCooling();
}

using Condition = bool (*)(const Query&);

// The words are those of the files and have to match them letter for letter. The keys are views of
// literals, which last as long as the program; a key from a temporary text would not.
const std::unordered_map<std::string_view, Condition>& Conditions() {
  using Q = const Query&;
  static const std::unordered_map<std::string_view, Condition> conditions = {
      // The target
      {"eCon_CheckDist", [](Q q) { return q.Compare(q.seen.fDistanceToEnemy); }},
      {"eCon_CheckEnemyAngle", IsTargetBetween},
      {"eCon_CheckState",
       [](Q q) {
         const auto hero = Target(q.entity).As<EntityPlayerBase>();
         return (hero ? hero->CurrentMotionState : "") == q.Text(0);
       }},
      {"eCon_Check_HeroHP", [](Q q) { return q.Compare(HpOfAim(q.entity)); }},
      {"eCon_CheckPlayerGlobalValue", NearestPlayerHas},

      // Itself
      {"eCon_Check_AnimEnd", [](Q q) { return q.Animation().IsAnimEnd(); }},
      {"eCon_Check_AnimNormalizedTime", HasPlayed},
      {"eCon_Check_AnimName", [](Q q) { return q.Text(0).empty(); }},
      {"eCon_Check_HP",
       [](Q q) { return q.Compare(static_cast<float>(q.Unit().Hp()) * 100 / static_cast<float>(q.Unit().HpMax())); }},
      {"eCon_Check_Endurance",
       [](Q q) {
         // Compared in percent, as HP is: 30 of 120 gives 25.
         const auto endurance = q.Unit().EnduranceLogic();
         return q.Compare(endurance->CurEndurance() * 100 / endurance->MaxEndurance());
       }},
      {"eCon_IsGround",
       [](Q q) {
         const auto body = q.entity.m_EntityGo->Get<CharacterController>();
         return body && body->IsGrounded();
       }},
      {"eCon_CheckInAir", [](Q q) { return q.Unit().IsInAir; }},
      {"eCon_ThinkTime", HasThought},
      {"eCon_CheckRand", [](Q q) { return q.Compare(Random::Range(q.Number(1), q.Bound2())); }},
      {"eCon_CheckRecvEvent", HasReceived},
      {"eCon_CheckSkillLinkCD", IsSkillLinkReady},
      {"eCon_CheckStatusEqual", [](Q q) { return q.Monster() && q.Monster()->StateCtrl().CurStatus() == q.Int(0); }},
      {"eCon_CheckLongSkillCD", [](Q) { return false; }},
      {"eCon_CheckAllowDoFinal",
       [](Q q) { return q.Monster() && q.Monster()->monsterInfo->EnergyLogic()->AllowDoFinal(); }},
      {"eCon_CheckForceLockState", [](Q q) { return q.Monster() && q.entity.forceLockEntity; }},

      // Variables
      {"eCon_CheckStrEqual", [](Q q) { return Query::Equals(q.entity.mGlobalStrValue, q); }},
      {"eCon_CheckStrNoEqual", [](Q q) { return !Query::Equals(q.entity.mGlobalStrValue, q); }},
      {"eCon_CheckIntEqual", [](Q q) { return q.CompareVariable(std::equal_to<>()); }},
      {"eCon_CheckIntBig", [](Q q) { return q.CompareVariable(std::greater<>()); }},
      {"eCon_CheckIntLess", [](Q q) { return q.CompareVariable(std::less<>()); }},
      {"eCon_CheckIntBigE", [](Q q) { return q.CompareVariable(std::greater_equal<>()); }},
      {"eCon_CheckIntLessE", [](Q q) { return q.CompareVariable(std::less_equal<>()); }},
      {"eCon_CheckFloatEqual",
       [](Q q) {
         // The numbers are compared, not the texts, so "0.50" equals "0.5". The match has to be
         // exact.
         auto* value = q.entity.mGlobalStrValue.Find(q.Text(0));
         return value && Ex::ParseFloat(*value) == Ex::ParseFloat(q.Text(1));
       }},
      {"eCon_CheckGlobalValue", [](Q q) { return Query::Equals(AppGlobal::mGlobalStrValue, q); }},

      // The whole fight
      {"eCon_CheckAtkCountLessMax", AreFewAttacking},
      {"eCon_CheckRangeAtkCountLessMax",
       [](Q q) { return q.CompareWith(q.AttackersInGroup(), BattleSceneManager::Instance()->m_nCurRangeAtKCountMax); }},
      {"eCon_CheckSpellAtkCountLessMax",
       [](Q q) { return q.CompareWith(q.AttackersInGroup(), BattleSceneManager::Instance()->m_nCurSpellAtKCountMax); }},
      {"eCon_CheckArriveRoadPoint", [](Q q) { return Battle()->InFarFromPlayerScope(q.Unit().FightObjId); }},
      {"eCon_CheckIsFarFromPlayer", IsListedFar},
      {"eCon_Check_MonsterHPInfo", [](Q q) { return Battle()->CheckRatioResult(q.Text(0), q.Number(1), q.Bound2()); }},
      {"eCon_CheckMainPlayerEquip", IsWorn},
      {"eCon_CheckCurrentInstanceID", [](Q q) { return (Store()->InstEnterId() == q.Int(1)) == (q.Int(0) == 1); }},

      {"eCon_CheckFaceAngle", CompareConstant<1>},
      {"eCon_CheckMoveSpeed", CompareConstant<1>},
      {"eCon_HeightOnGroud", CompareConstant<1>},
      {"eCon_Check_EHP", CompareConstant<0>},
      {"eCon_Check_Skill", CompareConstant<0>},
      {"eCon_BeHurtCount", CompareConstant<0>},
      {"eCon_HurtCount", CompareConstant<0>},
      {"eCon_CountFriend", CompareConstant<0>},
      {"eCon_CountEnemy", CompareConstant<0>},
      {"eCon_CheckCollision", CompareConstant<0>},
      {"eCon_CheckDuringTime", CompareConstant<0>},
  };
  return conditions;
}

using Comparison = bool (*)(float value, float bound, float bound2);

// Both spellings of "Equal" are accepted, and "NoEuqal" only as it stands here. "Btwn" leaves out
// its ends: between 5 and 10, neither 5 nor 10 passes.
const std::unordered_map<std::string_view, Comparison>& Comparisons() {
  static const std::unordered_map<std::string_view, Comparison> comparisons = {
      {"Equal", [](float value, float bound, float) { return value == bound; }},
      {"Euqal", [](float value, float bound, float) { return value == bound; }},
      {"NoEuqal", [](float value, float bound, float) { return value != bound; }},
      {"Big", [](float value, float bound, float) { return value > bound; }},
      {"BigE", [](float value, float bound, float) { return value >= bound; }},
      {"Less", [](float value, float bound, float) { return value < bound; }},
      {"LessE", [](float value, float bound, float) { return value <= bound; }},
      {"Btwn", [](float value, float bound, float bound2) { return bound < value && value < bound2; }},
  };
  return comparisons;
}

// ---- Links

// An idle ordinary monster joins in only while few others attack.
bool MayAttack(EntityAIBase& entity, const std::string& nextState) {
  auto monster = dynamic_cast<EntityMonsterNormal*>(&entity);
  if (!monster) return true;
  const UnitMonsterInfo& unit = *monster->monsterInfo;
  // The limit doesn't hold for these, nor for anyone who isn't an EntityMonsterNormal.
  if (unit.IsBoss() || unit.IsElite() || unit.IsPlayerAI()) return true;
  // Whoever is already busy with another animation, or isn't about to attack, isn't held back
  // either.
  if (monster->CurAnimCtrl()->NowAnimName() != "standby" || !BattleLogicManager::IsInAttack(monster, nextState))
    return true;
  // With a limit of 2, he may join while one attacks, but not while two do.
  return Battle()->GetInAtkEnemyCount(monster) < BattleSceneManager::Instance()->m_nCurAtKCountMax;
}

// ---- Looking around

bool TurnTo(EntityAIBase& entity, Vector3 place, float offsetAngle, float speed) {
  // Height is left out, so he turns without tilting. If nothing remains of the way, there is no
  // direction to turn to, and the caller learns that he hasn't turned.
  const Vector3 way = (place - entity.GetPos()).Normalized().Flat();
  if (way == Vector3::zero) return false;
  // The step depends on the frame: 180 degrees a second make 3.6 degrees in a frame of 0.02 s.
  TurnTowards(*entity.m_EntityGo, Quaternion::AngleAxis(offsetAngle, Vector3::up) * way, speed * Time::deltaTime);
  return true;
}

void TurnToTarget(EntityAIBase& entity) {
  // In such a battle the client doesn't turn ordinary monsters by itself.
  if (AppGlobal::isInPvp && AppGlobal::isJustCliect() && dynamic_cast<EntityMonsterNormal*>(&entity)) return;
  const UnitBaseInfo& unit = *entity.GetUnitInfo();
  const float speed = unit.CurrentRotateSpeed();
  const auto target = Target(entity);
  // The target comes first, turned by the unit's offsetAngle. Without a target, with a speed of 0
  // or with no direction to it, he looks where he walks instead, at a fixed speed and without the
  // offset.
  if (target && speed != 0 && TurnTo(entity, target->GetPos(), unit.offsetAngle, speed)) return;
  if (entity.m_CurMoveTargetTrans) TurnTo(entity, entity.m_CurMoveTargetTrans->Position(), 0, kWalkTurnSpeed);
}

// x comes before z so that 0 is along z and 90 along x, which is how the model's own angle about
// the upward axis is counted.
float YawTo(Vector3 way) { return std::atan2(way.x, way.z) * Maths::kDegrees; }

}  // namespace

bool FsmConditions::AllConditionPass(Handle<EntityAIBase> entity, const LinkState& link) const {
  auto holds = [&](const std::vector<ConditionNode>& group) {
    // Asking stops at the first condition that fails, and the order matters: an eCon_ThinkTime
    // listed after a distance doesn't start its clock until the distance fits.
    return std::all_of(group.begin(), group.end(), [&](const ConditionNode& condition) {
      const auto known = Conditions().find(condition.Name);
      // An unknown word doesn't block the link, whereas a known one that can't be read does.
      // MistakeIn is there to report unknown words.
      if (known == Conditions().end()) return true;
      bool result = false;
      // If the condition throws, result keeps its false, and the monster's frame goes on.
      Guard("monster condition", [&] { result = known->second({*this, *entity, condition.Params}); });
      return result;
    });
  };
  const auto& groups = link.mAllConditionsList;
  // The first group must hold in any case, and a link without groups is never taken.
  if (groups.empty() || !holds(groups[0]) || !MayAttack(*entity, link.mStateName)) return false;
  // Of the other groups one is enough: with groups A, B and C the link needs A and either B or C.
  // With A alone there is nothing more to ask.
  return groups.size() == 1 || std::any_of(groups.begin() + 1, groups.end(), holds);
}

bool FsmConditions::GetCaseValue(const std::string& sOPType, float value, float fValue1, float fValue2) {
  const auto known = Comparisons().find(sOPType);
  // An unknown comparison fails for every value.
  return known != Comparisons().end() && known->second(value, fValue1, fValue2);
}

std::string FsmConditions::MistakeIn(std::string_view kind, const std::string& value) {
  // An empty answer means that no mistake was found; otherwise the text begins with the field to
  // look at, type or val.
  if (!Conditions().contains(kind)) return "type: there is no word " + std::string(kind);
  static const std::unordered_set<std::string_view> kComparing = {"eCon_CheckDist", "eCon_Check_HeroHP",
                                                                  "eCon_Check_HP",  "eCon_Check_Endurance",
                                                                  "eCon_ThinkTime", "eCon_CheckRand"};
  // For other kinds only the name is checked, since their values are not all built from a
  // comparison and a number.
  if (!kComparing.contains(kind)) return "";
  const auto parts = Split(value, ',');
  if (!Comparisons().contains(parts[0])) return "val: there is no word " + parts[0];
  // "Less" alone or "Less,x" ends up here; "Less,5" passes.
  if (parts.size() < 2 || !ParseNumber<float>(parts[1])) return "val: " + value + " has no number";
  return "";
}

void FsmConditions::UpdateStateInfo(Handle<EntityAIBase> entity) {
  const auto target = Target(*entity);
  if (!entity->IsMirror()) {
    // Turning comes before measuring, so that the angle below fits the direction he faces now.
    TurnToTarget(*entity);
    if (entity->m_eMoveType == eMoveType::eMoveType_step) MonsterRoad::CheckArrival(*entity);
    FsmStateEvents::CheckResetTimerVal(*entity);
    if (target) {
      const Vector3 way = target->GetPos() - entity->GetPos();
      fDistanceToEnemy = way.Length();
      // Relative to where he faces: with the target straight ahead it is 0, wherever on the map
      // both stand.
      fAngleToEnemy = Maths::DeltaAngle(entity->m_EntityGo->EulerAngles().y, YawTo(way));
    }
  }
  // One variable serves the whole fight, so it shows the player aimed at by whichever monster was
  // refreshed last. Without a player as target only a first value is supplied, and a state already
  // noted stays.
  if (auto player = target.As<EntityPlayerBase>())
    AppGlobal::mGlobalStrValue[kTargetState] = player->CurrentMotionState;
  else
    AppGlobal::mGlobalStrValue.Add(kTargetState, "unkown");
  // A copy, so that the machine can empty the monster's own list while the links still see these
  // events.
  mEventList = entity->mEventList;
  if (entity->fThinkTime >= 0) entity->fThinkTime += Time::deltaTime;
}

void FsmConditions::ResetStateInfo(Handle<EntityAIBase> entity) {
  // Back to the mark for not thinking: UpdateStateInfo adds nothing to it until eCon_ThinkTime is
  // asked again.
  entity->fThinkTime = -1;
  mEventList.clear();
}
