#pragma once
#include "Forward.h"
#include "engine/animation/Animator.h"
#include "features/items/equips/EquipInfoAttribute.h"
#include "ui/UIControlBase.h"

struct RoleBagItemVo;

// An attribute of the piece that is made.
class ComposeProperty final : public EquipInfoAttribute {
 public:
  void Fields(FieldList& f) override {
    f("AttrIcon", spAttribute)("AttrTitle", lbAttributeType)("Percent", spAttributeBar)("AttrValue", lbAttributeValue);
  }
};

// A piece with its attributes.
class ComposePiecePanel : public Component {
 public:
  Handle<ComposeProperty> propertyTemplate;
  Handle<Grid> propertyGrid;
  Handle<Sprite> itemIcon;
  Handle<SpriteAnimation> qualityIcon;
  Handle<Label> itemName, itemClass, itemTitle;
  void Fields(FieldList& f) override;

 protected:
  void ShowPiece(const Data::Equip& piece);  // without attributes
  Handle<ComposeProperty> AddProperty();

 private:
  std::vector<Handle<ComposeProperty>> properties_;
};

// A recipe: what it makes, and what it takes.
class ComposeEquipDetailPanel final : public ComposePiecePanel {
 public:
  Ptr<Data::Equip> equip;
  Handle<SceneObject> btnCompose;
  void UpdateUI(Ptr<Data::Equip> piece);
  void Fields(FieldList& f) override;

 private:
  Handle<Label> itemDesc, matCount, btnTxt;
  Handle<Sprite> matIcon, costBg, btnBg;
};

// What has been made.
class ComposeEquipTipPanel final : public ComposePiecePanel {
 public:
  Handle<SceneObject> btnClose;
  void UpdateUI(RoleBagItemVo& piece);
  void Fields(FieldList& f) override;

 private:
  Handle<Sprite> titleBg;
  Handle<Label> itemScore;
};

// A recipe in the list. The last place of the list has none, but tells of what is to come.
class ComposeEquipInfo final : public Component {
 public:
  Ptr<Data::Equip> equipData;
  void Init(Ptr<Data::Equip> piece, const std::string& placeholder);
  void SetSelected(bool selected);
  void SetDefault();  // chooses it
  void Fields(FieldList& f) override;

 private:
  Handle<Sprite> spItemIcon;
  Handle<SpriteAnimation> spQuality;
  Handle<Label> lblName, lblLevel, lblTip;
  Handle<SceneObject> spSelect, btnClick;
  std::vector<Handle<SceneObject>> qualityBgs;  // by quality; the first while it isn't selected
};

class ComposeScreenControl final : public UIControlBase {
 public:
  Handle<ComposeEquipInfo> composeTemplate;
  Handle<Grid> composeGrid;
  Handle<SceneObject> btnBack, btnEquip, btnCloth;
  Handle<Sprite> spEquip, spCloth;
  Handle<Label> lblEquip, lblCloth, lbComposeCost;
  Handle<ComposeEquipDetailPanel> ctrlRoot;
  Handle<ComposeEquipTipPanel> composeTip;
  Handle<Animator> aniNpc;
  Handle<SceneObject> effectQHNPC, effectQH, effectQHSuccess;
  void Fields(FieldList& f) override;
};
