#pragma once
#include "ui/Screen.h"
#include "ui/UIControlBase.h"

class BreakAnimBarUI;
class ElementResistView;
class Label;
class MonsterHpBarUI;

class MonsterHpBarControl final : public UIControlBase {
 public:
  Handle<MonsterHpBarUI> NormalHpBar;  // to copy from, like the next ones
  Handle<BreakAnimBarUI> BreakAnimBar;
  Handle<MonsterHpBarUI> BossHpBarNormal, BossHpBar_Type_1, BossHpBar_Type_2;
  Handle<Label> TimeLeft;                                                                // of the level
  Handle<SceneObject> Type_1_Left, Type_1_Right, Type_2_Left, Type_2_Right, Type_0_Mid;  // where bosses have theirs
  void Fields(FieldList& f) override;
};

// The screen with the bars of monsters and bosses.
class MonsterHpBarScreen final : public Screen<MonsterHpBarControl> {
 public:
  void EnableJoystick(bool) override {}
  void ChangeViewListValue(Handle<ElementResistView> view, bool show);  // of a boss: the latest stands last
};
