#pragma once
#include <string>
#include <vector>

#include "lang/NamedEnum.h"

class PlayerAIeditor;

// The rules by which a hero plays by itself. A file has some for each state that it can be in.

NAMED_ENUM(PlayerStateType, NONE, MIN, ANY, IDLE, WALKING, LIGHT_ATTACK, HEAVY_ATTACK, SKILL_THROW, SKILL_BLOCK,
           SKILL_HURT, BS, BS_ATTACK, BS_SKILL_1, BS_IDLE, BS_WALK, HURT, DODGE, BS_SKILL_2, BS_SKILL_3, BE_GRAB,
           LIGHT_ATTACK_END, HEAVY_ATTACK_END, CLIMBING_STATUS, RIDING, RECOVERY_MAX, MAX);

NAMED_ENUM(PlayerExcuteType, JOYSTICK_MOVE, SEARCH_NEXTROAD, RESET_NEXTROAD, START_INTERAC, START_QTE_SLIDER, CLIMB_UP,
           RESEARCH_ENERMY);

NAMED_ENUM(CompareMethodType, GRATER_THEN, EQUAL_TO, SMALLER_THEN, GRATE_EQUAL_THEN, SMALL_EQUAL_THEN, NOT_EQUAL_TO);

NAMED_ENUM(CompareType, NONE, DISTANCE, IS_FIGHTING, ENERMY_STATE, RANDOM, DELAY, ENERMY_ACTION_EVENT, POWER, ANGER,
           SKILL_HURT_CD, SKILL_BLOCK_CD, SKILL_GRAB_CD, IS_BS, BS_SKILL_1_CD, BS_SKILL_2_CD, BS_SKILL_3_CD, SELF_HP,
           ENERMY_HP, LAST_STATE, FORWARD_TARGET, IS_IN_QTE_AREA, IS_IN_QTE_SLIDER_AREA, IS_IN_CLIMBING_AREA,
           IS_IN_SI_AREA, IS_HAND_MOVE, IS_IN_SI, IS_JOYSTICK_ENABLE, CAN_WALK_TO_ENERMY, IS_SEARCH_ROAD,
           NEXT_POINT_DISTANCE, SELF_STATE, IS_SKILL_UNLOCK);

// Something about the hero or its enemy, compared with a value.
struct CompareContition {
  std::string name;
  CompareType compareType{};
  CompareMethodType methodType{};
  std::string compareValue;

  bool GetCompareReult(PlayerAIeditor& ai) const;
  static bool CheckCompareResult(CompareMethodType methodType, int32 compareResult);  // -1 smaller, 0 equal, 1 greater
  static std::string GetDesc(CompareType compareType);                                // for whoever writes such files
  static std::string GetDesc(CompareMethodType methodType);
};
using Conditions = std::vector<CompareContition>;
bool AllHold(const Conditions& conditions, PlayerAIeditor& ai);  // up to the first that doesn't

// A state that may follow.
struct NextEnterState {
  PlayerStateType state{};
  Conditions nextStateCondition;
};

// Something to do while the state lasts.
struct PlayerExcuteItem {
  PlayerExcuteType excuteType{};
  std::string param;
  int32 excuteMaxTimes = -1;  // each time the hero is in the state; below 0: every frame
  int32 curExcuteTimes = 0;
  Conditions compareConditions;

  void ExcuteItem(PlayerAIeditor& ai);
};

struct PlayerAIeditorItem {
  PlayerStateType state{};
  std::vector<NextEnterState> nextEnterState;
  std::vector<PlayerExcuteItem> excuteItems;

  void ItemUpdate(PlayerAIeditor& ai);
  void ResetLastState();
  PlayerStateType CheckNextState(PlayerAIeditor& ai) const;  // NONE: no other
};
