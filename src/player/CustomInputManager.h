#pragma once
#include <string>

#include "core/Singletons.h"

// What keys and gamepads can ask for; numbers as they are stored.
enum class InputEventId : int32 {
  NormalAttack = 1005,
  HeavyAttack,
  Dodge,
  Skill1,
  Skill2,
  ChangeLockState,
  SkillBS = 1012,
  SkillXP = 1015,
  BattleMenu,
  Submit = 1021,
  ItemPick = 1034,
  UIShop = 1036,
  UIExchangeShop,
  UITask,
  UIRoleInfo,
  UISkill,
  UIEquip,
  UIBag,
  UICommunicate,
  UIFashion,
  UISetting,
  UIMultiplay,
  UIAdventureBook,
  UISoulcore,
  UIHandbook,
  UIMail,
  UIRank,
  UIGuild,
  UIPassport,
  UIActivity,
  UIDrawCard,
  UICamp,
  UIStory,
  UICalendar,
  UIRightMenu,
  UIWorldTree,
  ShowMouse,
  IntoWorldTree,
  ShowRoulette,
  ChangeHpBar = 1066
};

// The player's bindings of keys and gamepad. Screens put layers of actions on top of each other, by a name.
class CustomInputManager final : public BehaviorSingleton<CustomInputManager> {
 public:
  Event<> OnChange;  // the player has taken up another device
  bool showMainCityRoulette = false;  // by gamepad: the cursor stays hidden
  bool IsGamePadInput() const { return false; }  // no gamepad is read yet

  void PushAction(const std::string& pushKey, const Map<InputEventId, Action<>>& actions) { NOT_SHOWN; }
  void PushActionUp(const std::string& pushKey, const Map<InputEventId, Action<>>& actions) { NOT_SHOWN; }
  void PushCBtn(const std::string& pushKey) { NOT_SHOWN; }  // no button is in focus
  void PopAction(const std::string& pushKey) { NOT_SHOWN; }
  void PopActionUp(const std::string& pushKey) { NOT_SHOWN; }
  void PopCBtn(const std::string& pushKey) { NOT_SHOWN; }
  // The cursor shows in the city as long as anything wants it.
  static void AddIntoForceShowMainCityMouseList(const std::string& reason) { NOT_SHOWN; }
  static void RemoveForceShowMainCityMouseList(const std::string& reason) { NOT_SHOWN; }
  void HiddenInputTipBar() { NOT_SHOWN; }
  std::string KeyCap(InputEventId id) const { return ""; }  // picture of its key on the device in use; empty: none
};
