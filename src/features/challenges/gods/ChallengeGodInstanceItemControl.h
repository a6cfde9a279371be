#pragma once
#include "Forward.h"
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

// A level in any list of the god challenge.
class ChallengeGodInstanceItemControl final : public UIControlBase {
 public:
  Handle<Sprite2D> bossPreview;
  Handle<Widget> unlock;                 // the lock
  Handle<SceneObject> btnClick, btnTip;  // the second presents it
  Handle<Grid> levelDropItemsGrid;
  Handle<SceneObject> recordRoot;  // the best of the season
  Handle<Label> lbRecordName, lbRecordTime;
  Handle<Label> bossName, bossLevel;

  void Fill(const Data::Instance& level, bool canEnter);  // with what it brings; names are left to the list
  int32 Instance() const { return instance_; }
  void OnClickTip();
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("bossPreview", bossPreview)("unlock", unlock, Optional)("btnClick", btnClick)("btnTip", btnTip, Optional);
    f("levelDropItemsGrid", levelDropItemsGrid)("recordRoot", recordRoot, Optional);
    f("lbRecordName", lbRecordName, Optional)("lbRecordTime", lbRecordTime, Optional);
    f("bossName", bossName, Optional)("bossLevel", bossLevel, Optional);
  }

 private:
  int32 instance_ = 0;
};
