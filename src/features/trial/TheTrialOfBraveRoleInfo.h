#pragma once
#include <string>

#include "engine/scene/SceneObject.h"
#include "lang/Map.h"

class EntityBase;
class Grid;
class Label;
class PositionTween;
class ScaleTween;
class Sprite;
class TheTrialOfBraveRoleDamageInfo;
class TheTrialOfBraveStoreBuffItem;
class Tween;
struct WarriorTrialBuffVo;

// The party's cards during a trial: who it is, how they stand, and the buffs that each has bought.
class TheTrialOfBraveRoleInfo final : public Component {
 public:
  Handle<Label> roleName, otherRoleName, roleLevel, otherRoleLevel;
  Handle<Sprite> roleIcon, otherRoleIcon, roleCamp, otherRoleCamp, roleBG, otherRoleBG;
  Handle<Sprite> roleHp, otherRoleHp, roleEndurance, otherRoleEndurance;  // bars
  Handle<Grid> roleBuffGrid, otherRoleBuffGrid;
  Handle<SceneObject> roleArrow, otherRoleArrow;
  Handle<PositionTween> roleBlackBg, otherRoleBlackBg, roleInfo, otherRoleInfo;
  Handle<Sprite> buffItem;    // to copy from: the picture, with its frame as the first child
  Handle<SceneObject> info2;  // the partner's card
  Handle<TheTrialOfBraveRoleDamageInfo> roleDamageInfo, otherRoleDamageInfo;
  Handle<TheTrialOfBraveStoreBuffItem> buffDetailItem;
  Handle<SceneObject> BtnCloseBuffDetail;

  void UpdateRoleInfo();
  void UpdateOtherInfo();
  void UpdateBuffHave();
  void UpdateotherBuffHave();
  void OnClickCloseBuffInfo();
  // 1: the tweens stand at their start, 2: they have been played
  void ChangeArrowState(Handle<Tween> a, Handle<Tween> b, Handle<Tween> c, int32& state);

  void Start() override;
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  using Buffs = Map<int32, Shared<WarriorTrialBuffVo>>;
  struct Card;  // the same parts of either
  Card Own(), Other();
  Handle<EntityBase> Partner() const;
  void HidePartner();
  void FollowBattle(Card card);
  void ShowBars(EntityBase& fighter, Card card);
  void ShowBuffs(const Buffs& buffs, Card card);
  void ShowShares(int32 own, int32 other);
  void OnClickBtnArrow();
  void OnClickBtnOtherArrow();
  void OnClickBtnRoleInfo();
  void OnClickBtnOtherRoleInfo();
  void OnClickBtnBuffInfo(Handle<SceneObject> icon);

  int32 roleDragState = 1, otherRoleDragState = 1;
  int32 roleDragClickState = 0, otherRoleDragClickState = 0;  // 1 once the player has used the arrow
  uint64 uid = 0;                                             // of the partner's role
  bool iSBattleFinish = true;
  Handle<SceneObject> preBtn;  // whose buff is explained
};

// What share of the party's damage one of them has done.
class TheTrialOfBraveRoleDamageInfo final : public Component {
 public:
  Handle<Label> sProleName, sPdamageNum;
  Handle<Sprite> sPdamagePer;
  void setName(const std::string& name);
  void setDamage(float damagePer, int32 damageNum, int32 Per);
  void Fields(FieldList& f) override;
};
