#pragma once
#include <vector>

#include "engine/ui/Widgets.h"

struct RoleBagItemVo;

// The story of a piece.
class EquipDescriptionPanel final : public Component {
 public:
  Handle<Label> equipName, content;
  Handle<Sprite> equipImage;
  Handle<TableLayout> contentTable;
  Handle<SceneObject> closeBtn;
  void Fields(FieldList& f) override {
    f("equipName", equipName)("equipImage", equipImage)("content", content)("contentTable", contentTable);
    f("closeBtn", closeBtn);
  }
};

// Opens it in place of other things, which come back when it closes.
class EquipDescriptionBtn final : public Component {
 public:
  Handle<SceneObject> EquipPanelBG;
  std::vector<Handle<SceneObject>> showArrary;
  void Open(Handle<EquipDescriptionPanel> panel, const RoleBagItemVo& piece);
  void Close(Handle<EquipDescriptionPanel> panel);
  void Fields(FieldList& f) override { f("EquipPanelBG", EquipPanelBG, Optional)("showArrary", showArrary, Optional); }

 private:
  std::vector<Handle<SceneObject>> hideArrary;  // what has been hidden
};
