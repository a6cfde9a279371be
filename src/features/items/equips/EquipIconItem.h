#pragma once
#include "engine/ui/Widgets.h"

struct RoleBagItemVo;

// A place of the body with the piece that somebody wears there. A click tells of the piece.
class EquipIconItem final : public Component {
 public:
  int32 equipPos = 0;
  Shared<RoleBagItemVo> equipInfo;
  void Init(Shared<RoleBagItemVo> piece);
  void RefreshDisplay(Shared<RoleBagItemVo> piece);
  void OnClickBtnSelect();
  void Fields(FieldList& f) override;

 private:
  Handle<Sprite> spEquipIcon, spEquipQuality;
  Handle<Label> lbEquipPos, lbStLevel;
  Handle<SceneObject> spPurified, spProtected, btnSelect, goLock;
};
