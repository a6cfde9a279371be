#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "lang/NamedEnum.h"

class PlayerAIeditor;
class XmlNode;

// What a hero does, as far as the rules by which it plays tell that apart, and what they ask it to do.
NAMED_ENUM(PlayerStateType, NONE, MIN, ANY, IDLE, WALKING, LIGHT_ATTACK, HEAVY_ATTACK, SKILL_THROW, SKILL_BLOCK,
           SKILL_HURT, BS, BS_ATTACK, BS_SKILL_1, BS_IDLE, BS_WALK, HURT, DODGE, BS_SKILL_2, BS_SKILL_3, BE_GRAB,
           LIGHT_ATTACK_END, HEAVY_ATTACK_END, CLIMBING_STATUS, RIDING, RECOVERY_MAX, MAX);

NAMED_ENUM(CompareMethodType, GRATER_THEN, EQUAL_TO, SMALLER_THEN, GRATE_EQUAL_THEN, SMALL_EQUAL_THEN, NOT_EQUAL_TO);
NAMED_ENUM(CompareType, NONE, DISTANCE, IS_FIGHTING, ENERMY_STATE, RANDOM, DELAY, ENERMY_ACTION_EVENT, POWER, ANGER,
           SKILL_HURT_CD, SKILL_BLOCK_CD, SKILL_GRAB_CD, IS_BS, BS_SKILL_1_CD, BS_SKILL_2_CD, BS_SKILL_3_CD, SELF_HP,
           ENERMY_HP, LAST_STATE, FORWARD_TARGET, IS_IN_QTE_AREA, IS_IN_QTE_SLIDER_AREA, IS_IN_CLIMBING_AREA,
           IS_IN_SI_AREA, IS_HAND_MOVE, IS_IN_SI, IS_JOYSTICK_ENABLE, CAN_WALK_TO_ENERMY, IS_SEARCH_ROAD,
           NEXT_POINT_DISTANCE, SELF_STATE, IS_SKILL_UNLOCK);

// One thing of a hero or around it, compared with a value of the rules.
struct CompareDefine {
  CompareType compareType = CompareType::NONE;
  CompareMethodType methodType = CompareMethodType::GRATER_THEN;
  std::string compareValue;

  bool CompareResult(PlayerAIeditor& mind) const;
  static bool CheckCompareResult(CompareMethodType method, int32 compareResult);  // above, at or below 0
};

// The rules are a tree of scene objects: states, below them what may follow and what to do, below those the conditions.
class CompareContition final : public Component {
 public:
  CompareDefine data;
  bool GetCompareReult(PlayerAIeditor& mind) const { return data.CompareResult(mind); }
  static std::string GetDesc(CompareType type);  // for editors
  static std::string GetDesc(CompareMethodType type);
};

using CompareConditions = std::vector<Handle<CompareContition>>;

// One by itself, for those who put rules together by hand.
class NextStateCondition final : public Component {
 public:
  CompareDefine data;
  bool GetCompareReult(PlayerAIeditor& mind) const { return data.CompareResult(mind); }
};

// Marks a field whose values editors offer by their names.
struct NodeEnumAttribute {};

struct NextStateJudge {
  PlayerStateType state = PlayerStateType::NONE;
  std::string StateTypeDsc;  // for editors
};
class NextEnterState final : public Component {
 public:
  NextStateJudge data;
  std::optional<CompareConditions> nextStateCondition;  // absent: never
  void Init(CompareConditions nextStateConditionArr) { nextStateCondition = std::move(nextStateConditionArr); }
  bool CanEnterNextState(PlayerAIeditor& mind) const;  // all of them hold
};

NAMED_ENUM(PlayerExcuteType, JOYSTICK_MOVE, SEARCH_NEXTROAD, RESET_NEXTROAD, START_INTERAC, START_QTE_SLIDER, CLIMB_UP,
           RESEARCH_ENERMY);

struct PlayerExcuteItemData {
  PlayerExcuteType excuteType = PlayerExcuteType::JOYSTICK_MOVE;
  std::string ExcuteTypeDsc;  // for editors
  std::string param;          // of moves: degrees off the way
  int32 excuteMaxTimes = -1;  // while a state lasts; below 0: as often as it likes
  int32 curExcuteTimes = 0;
};
class PlayerExcuteItem final : public Component {
 public:
  PlayerExcuteItemData data;
  std::optional<CompareConditions> compareConditions;  // absent: never
  void Init(CompareConditions compareConditionArr) { compareConditions = std::move(compareConditionArr); }
  void Reset() { data.curExcuteTimes = 0; }
  void ExcuteItem(PlayerAIeditor& mind);
};

struct PlayerStateITEM {
  PlayerStateType state = PlayerStateType::NONE;
};
class PlayerAIeditorItem final : public Component {
 public:
  PlayerStateITEM data;
  Handle<PlayerAIeditor> aieditor;
  std::vector<Handle<NextEnterState>> nextEnterState;
  std::vector<Handle<PlayerExcuteItem>> excuteItems;

  void Init(Handle<PlayerAIeditor> aiEditor);  // once everything below stands
  void ItemUpdate();
  void ResetLastState();
  PlayerStateType CheckNextState() const;  // the first that may follow
  void ExcuteItems();

  static Handle<PlayerAIeditorItem> Read(const XmlNode& node, Handle<SceneObject> parent);
  void Write(XmlNode root) const;
};
