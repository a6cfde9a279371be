// What the rules of a hero that plays by itself can ask.
#include <cmath>

#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/skill/SkillUseCtrl.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/Logger.h"
#include "core/ex/Parse.h"
#include "engine/scene/Random.h"
#include "lang/Text.h"
#include "player/ActorCtrl.h"
#include "player/BSController.h"
#include "player/BSSkillUseCtrl.h"
#include "player/auto/PlayerAIeditor.h"

// Only the sign of compareResult counts, so callers reduce their values to -1, 0 or 1 first.
bool CompareDefine::CheckCompareResult(CompareMethodType method, int32 compareResult) {
  switch (method) {
    case CompareMethodType::GRATER_THEN: return compareResult > 0;
    case CompareMethodType::EQUAL_TO: return compareResult == 0;
    case CompareMethodType::SMALLER_THEN: return compareResult < 0;
    case CompareMethodType::GRATE_EQUAL_THEN: return compareResult >= 0;
    case CompareMethodType::SMALL_EQUAL_THEN: return compareResult <= 0;
    case CompareMethodType::NOT_EQUAL_TO: return compareResult != 0;
  }
  return false;
}

// Fetches the value that compareType names, compares it with compareValue as a whole number, a
// real number or a text, and lets methodType judge the sign. Some cases demand more than the
// comparison, and one of them changes the state of mind.
bool CompareDefine::CompareResult(PlayerAIeditor& mind) const {
  auto number = [&](int32 value, int32 with) {
    // Yields 1, 0 or -1 without a subtraction of the values, which could overflow: 7 against 5
    // gives 1 - 0 = 1.
    return CheckCompareResult(methodType, (value > with) - (value < with));
  };
  auto whole = [&](int32 value) { return number(value, Ex::ParseInt(compareValue)); };
  auto real = [&](float value) {
    const float off = value - Ex::ParseFloat(compareValue);
    // Differences below 0.0001 count as equal: against "3", a value of 3.00005 satisfies EQUAL_TO
    // but not GRATER_THEN.
    return CheckCompareResult(methodType, std::abs(off) < 0.0001f ? 0 : off > 0 ? 1 : -1);
  };
  // Texts have no order; a different one gives -1. So GRATER_THEN never holds, SMALL_EQUAL_THEN
  // always does, and just EQUAL_TO and NOT_EQUAL_TO say what they mean. GRATER_THEN is the
  // default, so a rule about text has to set its method.
  auto text = [&](std::string_view value) { return CheckCompareResult(methodType, value == compareValue ? 0 : -1); };
  auto& hero = *mind.player;
  auto& skills = *hero.m_ActorCtrl->skillUseCtrl;
  auto rage = hero.m_ActorCtrl->bsSkillUseCtrl;
  switch (compareType) {
    using enum CompareType;
    // Holds whatever the method is, so a condition left at its defaults does not block a rule.
    case NONE: return true;
    case DISTANCE: return real(mind.GetEnermyDistance());
    // Yes-or-no values are compared as 1 and 0, here and in the cases like it below.
    case IS_FIGHTING: return whole(mind.IsFighting());
    case ENERMY_STATE: return text(NameOf(mind.GetEnermyState()));
    // Rolled anew each time it is asked: SMALLER_THEN with "30" holds about 30 times in 100.
    case RANDOM: return whole(Random::Range(0, 100));
    case DELAY: return real(mind.CurrentStatePastTime);
    case ENERMY_ACTION_EVENT: {
      const bool holds = text(mind.EnermyEvent);
      // Asking uses the event up once the condition holds, so conditions asked later no longer see
      // it, even if another condition of the same rule then fails.
      if (holds) mind.EnermyEvent.clear();
      return holds;
    }
    case POWER: return whole(hero.roleInfo->Power());
    case ANGER: return whole(hero.roleInfo->Anger());
    // The cost must be covered too, whatever the method says; without enough of it even
    // NOT_EQUAL_TO fails. The other skills below work alike.
    case SKILL_HURT_CD: return real(skills.GetCurSkillHurtCDPer()) && skills.IsSkillHurtMpEnough();
    case SKILL_BLOCK_CD: return real(skills.GetCurSkillBlockCDPer()) && skills.IsSkillBlockMpEnough();
    case SKILL_GRAB_CD: return real(skills.GetCurSkillGrabCDPer()) && skills.IsSkillGrabMpEnough();
    // A hero without a BSController counts as 0 here, so EQUAL_TO "0" holds for it.
    case IS_BS: return whole(hero.BSController && hero.BSController->IsInBS());
    // Without a bsSkillUseCtrl this fails under every method, unlike IS_BS, where the missing part
    // counts as 0.
    case BS_SKILL_1_CD: return rage && real(rage->GetCurSkill1CDPer()) && rage->IsSkill1MpEnough();
    case BS_SKILL_2_CD: return rage && real(rage->GetCurSkill2CDPer()) && rage->IsSkill2MpEnough();
    case BS_SKILL_3_CD: return rage && real(rage->GetCurSkill3CDPer()) && rage->IsSkill3MpEnough();
    case SELF_HP: return whole(hero.roleInfo->Hp());
    case ENERMY_HP: return whole(mind.EnermyHP());
    case LAST_STATE: return text(NameOf(mind.LastStateType));
    case FORWARD_TARGET: {
      const bool any = std::ranges::any_of(mind.GetForwardTarget(), text);
      if (methodType == CompareMethodType::EQUAL_TO) return any;
      return methodType == CompareMethodType::NOT_EQUAL_TO && !any;
    }
    case IS_IN_QTE_AREA: return whole(mind.IsInQTEArea);
    case IS_IN_QTE_SLIDER_AREA: return whole(mind.IsInQteSliderArea);
    case IS_IN_CLIMBING_AREA: return whole(mind.IsInClimbingArea);
    case IS_IN_SI_AREA: return whole(mind.IsInSceneInteracArea);
    case IS_HAND_MOVE: return whole(mind.IsHandMove);
    case IS_IN_SI: return whole(mind.IsInSceneInterac);
    case IS_JOYSTICK_ENABLE: return whole(mind.IsJoystickEnable);
    case CAN_WALK_TO_ENERMY: return whole(mind.CanWalkToEnermy());
    // Negated, so that 1 means there is a next point to walk to.
    case IS_SEARCH_ROAD: return whole(!mind.IsNextRoadNull());
    case NEXT_POINT_DISTANCE: return real(mind.GetNextSearchPointDistance());
    case SELF_STATE: return text(NameOf(mind.CurrentStateType));
    case IS_SKILL_UNLOCK: {
      const auto parts = Split(compareValue, ',');
      // The value carries the skill as well: "12,1" with EQUAL_TO asks whether skill 12 is
      // unlocked. Without exactly two parts the condition is logged and fails, even for
      // NOT_EQUAL_TO.
      if (parts.size() == 2) return number(SkillUseCtrl::IsSkillUnLock(Ex::ParseInt(parts[0])), Ex::ParseInt(parts[1]));
      Logger::Error(LoggerChannel::FIGHTING_CHANNEL, "IS_SKILL_UNLOCK needs \"skill,1 or 0\": ", compareValue);
      return false;
    }
  }
  return false;
}

// ---- For editors

std::string CompareContition::GetDesc(CompareMethodType type) {
  // Looked up by the value of the enum, so the texts must keep the order of CompareMethodType. A
  // value beyond the table gives an empty text.
  static constexpr const char* kTexts[] = {"大于", "等于", "小于", "大于等于", "小于等于", "不等于"};
  const auto place = static_cast<size_t>(type);
  return place < std::size(kTexts) ? kTexts[place] : "";
}

std::string CompareContition::GetDesc(CompareType type) {
  // Must keep the order of CompareType: a new type needs its text at the same position, or all
  // texts after it shift by one.
  static constexpr const char* kTexts[] = {
      "",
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
      "技能有没有解锁(参数1:技能名称 参数2:是否解锁:1:已经解锁,0:没解锁)",
  };
  const auto place = static_cast<size_t>(type);
  return place < std::size(kTexts) ? kTexts[place] : "";
}
