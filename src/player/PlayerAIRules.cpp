/*
 * Decides what a self-playing hero does, from rules kept as data. A condition compares one live
 * value of the AI, the hero or the enemy with a text parameter, and a list of conditions holds
 * when all of them do. Each update of a state first picks the state to follow, then runs the
 * state's actions whose conditions hold, and changes state last. Checking is not free of effects:
 * a random condition rolls anew and an enemy event is used up by its match, so the order of
 * conditions and rules matters.
 */
#include "player/PlayerAIRules.h"

#include "battle/entity/EntityPlayerMain.h"
#include "battle/skill/SkillUseCtrl.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/Logger.h"
#include "core/ex/Parse.h"
#include "engine/scene/Random.h"
#include "lang/Text.h"
#include "player/ActorCtrl.h"
#include "player/BSController.h"
#include "player/BSSkillUseCtrl.h"
#include "player/PlayerAIeditor.h"

// ---- Conditions

namespace {

int32 Compare(int32 a, int32 b) { return (a > b) - (a < b); }
// Differences below 0.0001 count as equal: 2.00005 against 2 gives 0, so GRATE_EQUAL_THEN holds
// and GRATER_THEN does not.
int32 Compare(float a, float b) { return std::abs(a - b) < 0.0001f ? 0 : a > b ? 1 : -1; }
// Texts have no order here; any difference gives -1, so EQUAL_TO and NOT_EQUAL_TO are the methods
// that suit them.
int32 Compare(std::string_view a, std::string_view b) { return a == b ? 0 : -1; }

}  // namespace

bool CompareContition::CheckCompareResult(CompareMethodType methodType, int32 r) {
  switch (methodType) {
    case CompareMethodType::GRATER_THEN: return r > 0;
    case CompareMethodType::EQUAL_TO: return r == 0;
    case CompareMethodType::SMALLER_THEN: return r < 0;
    case CompareMethodType::GRATE_EQUAL_THEN: return r >= 0;
    case CompareMethodType::SMALL_EQUAL_THEN: return r <= 0;
    case CompareMethodType::NOT_EQUAL_TO: return r != 0;
  }
  return false;
}

bool CompareContition::GetCompareReult(PlayerAIeditor& ai) const {
  using enum CompareType;
  // The parameter is parsed at each check, as the type of the value it is compared with. Flags
  // come through here as 1 or 0.
  auto isInt = [&](int32 a) { return CheckCompareResult(methodType, Compare(a, Ex::ParseInt(compareValue))); };
  auto isFloat = [&](float a) { return CheckCompareResult(methodType, Compare(a, Ex::ParseFloat(compareValue))); };
  auto isText = [&](std::string_view a) { return CheckCompareResult(methodType, Compare(a, compareValue)); };
  // These three are functions so that the hero's parts are reached only in the cases that need
  // them.
  auto role = [&]() -> UnitRoleInfo& { return *ai.player->roleInfo; };
  auto skills = [&] { return ai.player->m_ActorCtrl->skillUseCtrl; };
  auto rage = [&] { return ai.player->m_ActorCtrl->bsSkillUseCtrl; };
  switch (compareType) {
    case NONE: return true;
    case DISTANCE: return isFloat(ai.GetEnermyDistance());
    case IS_FIGHTING: return isInt(PlayerAIeditor::IsFighting());
    case ENERMY_STATE: return isText(NameOf(ai.GetEnermyState()));
    // Rolled at every check, not once per state: SMALLER_THEN with 30 holds in roughly 30 of 100
    // checks.
    case RANDOM: return isInt(Random::Range(0, 100));
    case DELAY: return isFloat(ai.CurrentStatePastTime);
    case ENERMY_ACTION_EVENT:
      if (!isText(ai.EnermyEvent)) return false;
      // A match uses the event up, even if a later condition of the same list then fails. Without
      // this, one event would go on matching at each update.
      ai.EnermyEvent.clear();
      return true;
    case POWER: return isInt(role().Power());
    case ANGER: return isInt(role().Anger());
    // The chosen method applies to the cooldown alone; enough MP is required whatever the method.
    // The other skill cases work alike.
    case SKILL_HURT_CD: return isFloat(skills()->GetCurSkillHurtCDPer()) && skills()->IsSkillHurtMpEnough();
    case SKILL_BLOCK_CD: return isFloat(skills()->GetCurSkillBlockCDPer()) && skills()->IsSkillBlockMpEnough();
    case SKILL_GRAB_CD: return isFloat(skills()->GetCurSkillGrabCDPer()) && skills()->IsSkillGrabMpEnough();
    // A hero without a BSController counts as 0, not transformed.
    case IS_BS: return isInt(ai.player->BSController && ai.player->BSController->IsInBS());
    case BS_SKILL_1_CD: return isFloat(rage()->GetCurSkill1CDPer()) && rage()->IsSkill1MpEnough();
    case BS_SKILL_2_CD: return isFloat(rage()->GetCurSkill2CDPer()) && rage()->IsSkill2MpEnough();
    case BS_SKILL_3_CD: return isFloat(rage()->GetCurSkill3CDPer()) && rage()->IsSkill3MpEnough();
    case SELF_HP: return isInt(role().Hp());
    case ENERMY_HP: return isInt(ai.EnermyHP());
    case LAST_STATE: return isText(NameOf(ai.LastStateType));
    case FORWARD_TARGET: {
      const bool isAny = std::ranges::any_of(ai.GetForwardTarget(), isText);
      return methodType == CompareMethodType::EQUAL_TO       ? isAny
             : methodType == CompareMethodType::NOT_EQUAL_TO ? !isAny
                                                             : false;
    }
    case IS_IN_QTE_AREA: return isInt(ai.IsInQTEArea);
    case IS_IN_QTE_SLIDER_AREA: return isInt(ai.IsInQteSliderArea);
    case IS_IN_CLIMBING_AREA: return isInt(ai.IsInClimbingArea);
    case IS_IN_SI_AREA: return isInt(ai.IsInSceneInteracArea);
    case IS_HAND_MOVE: return isInt(ai.IsHandMove);
    case IS_IN_SI: return isInt(ai.IsInSceneInterac);
    case IS_JOYSTICK_ENABLE: return isInt(ai.IsJoystickEnable);
    case CAN_WALK_TO_ENERMY: return isInt(ai.CanWalkToEnermy());
    // Turned round, so that 1 means there is a next point.
    case IS_SEARCH_ROAD: return isInt(!ai.IsNextRoadNull());
    case NEXT_POINT_DISTANCE: return isFloat(ai.GetNextSearchPointDistance());
    case SELF_STATE: return isText(NameOf(ai.CurrentStateType));
    case IS_SKILL_UNLOCK: {
      auto parts = Split(compareValue, ',');
      if (parts.size() != 2) {
        Logger::Error(LoggerChannel::FIGHTING_CHANNEL, "IS_SKILL_UNLOCK param error skillopenid,(1/0)");
        return false;
      }
      // With "12,1" and EQUAL_TO, an unlocked skill 12 gives 1 against 1, which compares as 0 and
      // holds; a locked one gives 0 against 1 and fails.
      const int32 isOpen = SkillUseCtrl::IsSkillUnLock(Ex::ParseInt(parts[0]));
      return CheckCompareResult(methodType, Compare(isOpen, Ex::ParseInt(parts[1])));
    }
  }
  return false;
}

bool AllHold(const Conditions& conditions, PlayerAIeditor& ai) {
  // Stops at the first condition that fails, so later ones neither roll nor use up an event. An
  // empty list holds.
  return std::ranges::all_of(conditions, [&](auto& condition) { return condition.GetCompareReult(ai); });
}

std::string CompareContition::GetDesc(CompareType compareType) {
  // The enum's value is the index, so these texts must keep the order of CompareType; a new type
  // needs its text at the same place.
  static constexpr const char* kTexts[] = {"",
                                           "距离,参数:距离",
                                           "是否处于战斗状态,参数: 1处于战斗状态\n0不处于战斗状态",
                                           "敌人状态(不可用)",
                                           "随机概率a%(参数:a)",
                                           "进入状态多少秒之后(参数:时间)",
                                           "敌人动作事件(参数:事件名称)",
                                           "当前能量值(参数:能量值)",
                                           "当前怒气值(参数:怒气值)",
                                           "伤害技能的CD(参数:技能cd百分比)",
                                           "格挡技能的CD(参数:技能cd百分比)",
                                           "抓取技能的CD(参数:技能CD百分比)",
                                           "是否变身(参数:1变身状态,0非变身状态)",
                                           "变身技能一的CD(参数:技能CD百分比)",
                                           "变身技能二的CD(参数:技能CD百分比)",
                                           "变身技能三的CD(参数:技能CD百分比)",
                                           "玩家血量(参数:血量值)",
                                           "敌人血量(参数:敌人的血量)",
                                           "前一个状态(参数:上一个状态名)",
                                           "前方是否有该敌人(参数:敌人名称)",
                                           "是否处于QTE范围(参数:1.处于  0.不处于)",
                                           "是否处于QTE滑动范围(参数:1.处于  0.不处于)",
                                           "是否处于攀爬范围(参数:1.处于  0.不处于)",
                                           "是否处于交互范围(参数:1.处于  0.不处于)",
                                           "是否玩家控制移动中(参数:1.处于  0.不处于)",
                                           "是否开始交互(参数 1.开始,0 未开始)",
                                           "玩家是否能够移动(参数:1.可以,0 不可以)",
                                           "能够接近敌人(参数 1.能够 0 不能够(有空气墙或者某些障碍))",
                                           "是否存在下一个寻路点(参数 0:为空, 1:不为空)",
                                           "下一个寻路点的距离(参数:距离值)",
                                           "自身AI状态(参数:玩家状态)",
                                           "技能有没有解锁(参数1:技能名称 参数2:是否解锁:1:已经解锁,0:没解锁)"};
  return kTexts[static_cast<size_t>(compareType)];
}
std::string CompareContition::GetDesc(CompareMethodType methodType) {
  static constexpr const char* kTexts[] = {"大于", "等于", "小于", "大于等于", "小于等于", "不等于"};
  return kTexts[static_cast<size_t>(methodType)];
}

// ---- Rules

void PlayerExcuteItem::ExcuteItem(PlayerAIeditor& ai) {
  // A negative maximum means no limit. With 2, the item runs at counts 0 and 1 and is refused at
  // 2, before its conditions are looked at.
  if (excuteMaxTimes >= 0 && curExcuteTimes >= excuteMaxTimes) return;
  if (!AllHold(compareConditions, ai)) return;
  // Counted before the action, so that a reset of the counts during it is not followed by a stray
  // increment.
  curExcuteTimes++;
  ai.UpdateExcute(*this);
}

PlayerStateType PlayerAIeditorItem::CheckNextState(PlayerAIeditor& ai) const {
  // The first entry that holds wins, so order is priority, and an entry without conditions hides
  // those behind it. NONE means stay.
  for (auto& next : nextEnterState)
    if (AllHold(next.nextStateCondition, ai)) return next.state;
  return PlayerStateType::NONE;
}

void PlayerAIeditorItem::ItemUpdate(PlayerAIeditor& ai) {
  // Chosen before the actions run, so what they change counts for the next update. An enemy event
  // matched here is no longer there for the actions.
  const PlayerStateType next = CheckNextState(ai);
  for (auto& item : excuteItems) item.ExcuteItem(ai);
  // Last, so that the old state's actions have all had their turn before the change, even in the
  // update that leaves it.
  if (next != PlayerStateType::NONE) ai.ExcuteStateEvent(next);
}

void PlayerAIeditorItem::ResetLastState() {
  // Items that have used up their maximum can run again after this.
  for (auto& item : excuteItems) item.curExcuteTimes = 0;
}
