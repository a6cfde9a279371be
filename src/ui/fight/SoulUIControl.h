#pragma once
#include "Forward.h"
#include "engine/scene/SceneObject.h"
#include "ui/UIControlBase.h"

class Grid;
class Label;
class PositionTween;
class Sprite;

// The card of the soul that a portal offers to summon. A press on it summons; so does one that is held on its icon,
// until its ring is full, and the key for "submit". It stands beside a fight, which keeps all other keys.
class SoulUIControl final : public UIControlBase {
 public:
  Handle<SceneObject> infoRoot, icon, Icon_item, costObj, abyssGraveSp;
  Handle<Sprite> fillSp, iconBig_bell, nameBg, nameBgDot, KeyBoard;
  Handle<Label> typeName, campName, m_level, m_name, costNum;
  Handle<Grid> iGrid;
  void Fields(FieldList& f) override;

  // Camp: 1 blue, 2 red, 3 yellow. SacrificeSavior: the item that it may bring, 1 or 2.
  void ShowUI(Shared<Proto::CS::OtherRoleInfoRes> foe, int32 camp, int32 SacrificeSavior, bool isAbyssGrave);
  void ShowBossUI();
  void CloseUI();
  void Summon();
  void Release();  // of the press that is held
  bool IsKeyForMove() const;

  void OnEnable() override;
  void Update() override;

 private:
  void ShowCamp(size_t look);
  void ShowCost();
  void ShowRewards(int32 level, int32 SacrificeSavior, bool isAbyssGrave);
  void Click(Handle<SceneObject> go, bool bPress);
  void OnPressedSoul(Handle<SceneObject> go, bool bPress);
  void SetTips();

  bool isHeld_ = false;
  Handle<RoutineRun> summoning_;
};
