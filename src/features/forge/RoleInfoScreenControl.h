/*
 * Gathers the widget handles of a screen about one role: three panels, the camera and texture for
 * its model, and a detail view for a clicked piece. Apart from Fields it holds data only.
 */
#pragma once
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "features/forge/RoleEquipPanel.h"
#include "features/forge/RoleInfoPanel.h"
#include "features/forge/RoleSkillPanel.h"
#include "features/items/equips/EquipBagInfo.h"
#include "ui/UIControlBase.h"
#include "ui/widgets/DragObject.h"

class RoleInfoScreenControl final : public UIControlBase {
 public:
  Handle<RoleInfoPanel> roleInfoPanel;
  Handle<RoleEquipPanel> roleEquipPanel;
  Handle<RoleSkillPanel> roleSkillPanel;
  Handle<SceneObject> btnClose;
  Handle<Label> lbTitle;

  Handle<EquipInfoControl> equipDetailControl;  // a piece that has been clicked
  Handle<SceneObject> btnCloseEquip;

  Handle<SceneObject> goRoleParent;
  Handle<Camera> camera3D;
  Handle<TextureWidget> texture3d;
  Handle<DragObject> dragObject;

  Handle<Widget> spBg;
  Handle<SceneObject> point1, point2;                   // where it stands: on the first page, on the others
  Handle<Widget> weapone1, weapone2, lightBg, skillBg;  // decoration
  Handle<BoxCollider> screenMask;
  // The other components in this program pair a name with a handle here, so a handle added above
  // needs an entry too.
  void Fields(FieldList& f) override;
};
