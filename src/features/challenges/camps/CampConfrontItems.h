#pragma once
#include "Forward.h"
#include "engine/scene/Component.h"
#include "lang/Lang.h"

class Label;
class Sprite;

// A camp in the confrontation, with its points.
class CampConfrontItem final : public Component {
 public:
  void Init(int32 camp, int32 source);
  void ChangeSource(int32 addSource, bool isAdd);
  int32 Camp() const { return camp_; }
  Handle<Label> lbSource;
  Handle<SceneObject> btnSelect;
  Handle<SceneObject> FlyTipsStartPos;  // from where changes rise
  void Fields(FieldList& f) override;

 private:
  void OnClick();
  int32 camp_ = 0, source_ = 0;
};

// What can be spent to attack a camp, or to help one's own.
class CampAttackItem final : public Component {
 public:
  void Init(Shared<Proto::CS::CampConfrontAttackItem> item);
  int32 AttackItemId() const;
  Handle<SceneObject> btnAttack, lockRoot, unlockRoot;  // the role lacks it, or has it
  Handle<Sprite> spCost, spCostItem;
  Handle<Label> lbCostVal, lbCostItemNum;
  void Fields(FieldList& f) override;

 private:
  void OnClick();
  bool isInit = false;
  Shared<Proto::CS::CampConfrontAttackItem> itemData;
};

// Who has attacked or helped whom.
class CampConfrontLogItem final : public Component {
 public:
  void InitLogInfo(const Proto::CS::CampConfrontLogInfo& log);
  Handle<Sprite> headIcon, headframe, lvFrame;
  Handle<Label> lbLevel, lbName, lbMessage;
  void Fields(FieldList& f) override;
};
