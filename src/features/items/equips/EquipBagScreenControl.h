#pragma once
#include "engine/render/Camera.h"
#include "features/forge/RoleInfoInEquipBag.h"
#include "features/items/equips/EquipItemControl.h"
#include "ui/DropItemInfo.h"
#include "ui/widgets/DragObject.h"

class EquipBagScreenControl final : public UIControlBase {
 public:
  // Who wears it
  Handle<Label> lbFightLevel, lbAttack, lbDefense, lbHp, lbRoleName;
  Handle<SceneObject> goRoleParent, goRoleBasic;  // the second lies behind name and main attributes
  Handle<Camera> camera3D;
  Handle<TextureWidget> texture3d;
  Handle<DragObject> dragObject;
  Handle<RoleInfoInEquipBag> roleInfo;
  std::vector<Handle<EquipItemControl>> roleEquips;  // by their place on the body
  Handle<SceneObject> effectEquip;                   // template

  // The bag
  Handle<SceneObject> bagRoot, goEquipArea, goBagButtons;
  Handle<Label> lbBagCount;
  std::vector<Handle<Toggle>> tgPages;  // all, weapons, armour, jewellery
  std::vector<Handle<SceneObject>> pageRedPoints;
  Handle<ScrollView> bagScrollView;
  Handle<WrapList> wrapContent;
  Handle<EquipItemRowControl> itemRowTemplate;
  Handle<SceneObject> btnMultiResolve, resolveRedPoint, btnSort;
  Handle<Label> lbSort;
  Handle<SceneObject> RuneBtn, runeRedPoint, RCBtn, rcRedPoint;

  // What the bag has for one place
  Handle<SceneObject> goSiftArea, btnSiftClose;
  Handle<Label> lbSiftTitle, lbSiftCount;
  Handle<ScrollView> siftScrollView;
  Handle<WrapList> siftWrapContent;

  // Details: of one piece in the middle, or of what is worn beside another
  Handle<SceneObject> middlePoint, leftPoint, rightPoint, goCompare, btnInfoClose;

  // Breaking down many
  Handle<SceneObject> btnTipsClose;  // behind the small panels
  Handle<SceneObject> goMultiResolveTips, btnMultiResolveSure, btnMultiResolveCancel;
  std::vector<Handle<Toggle>> btnEquipMultiResolveQualitys;  // from the lowest
  Handle<SceneObject> goMultiResolveArea, btnResolveAreaSure, btnResolveAreaCancel;
  std::vector<Handle<Toggle>> tgResolvePages;
  Handle<ScrollView> multiResolveScrollView;
  Handle<WrapList> multiResolveContent;
  Handle<SceneObject> goGain, btnGainSure;
  Handle<Grid> gridGain;

  // The price of a place for a rune
  Handle<SceneObject> goUnlockRune, btnUnlockRuneSure, btnUnlockRuneCancel;
  Handle<Grid> gridUnlockRune;
  Handle<DropItemInfo> unlockRuneCost;  // template

  // Templates of what few cells show
  Handle<SceneObject> levelLimitTemplate, lockTemplate;
  Handle<Sprite> runePosTemplate;

  // Between bag and attributes
  Handle<SceneObject> btnToAttributes, btnToEquipbag;
  Handle<PositionTween> btnToAttributesMove, btnToEquipbagMove, BagRoleInfoMove, RoleEquipMove, RoleShowAreaMove,
      RoleInfoBasicMove, BagPanelMove, bgMove;
  Handle<DragObject> DragPanel;
  void Fields(FieldList& f) override;
};
