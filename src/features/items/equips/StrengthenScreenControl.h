/*
 * Holds the widgets of the strengthen screen and the control for one place of the body. The screen
 * sets OnClickAction on each place and calls UpdateUI and SetSelected; the place reads its piece
 * from the store by wearPos and reports a click with that position. Filters, list entry and
 * effects are only held here, and the screen gives them their behaviour.
 */
#pragma once
#include "engine/render/Camera.h"
#include "features/items/StrengthStPanel.h"
#include "ui/UIControlBase.h"

namespace Proto::Com {
// Declared with its underlying type so that Action can name it without the generated header. The
// type must match the one there.
enum EquipWearPos : int;
}

// What a place of the body tells of its piece.
enum class StrengthPageEnum : int32 { St, Refine, Inlaid };

// A place of the body with what the role wears there.
class EquipWearPosInfo final : public Component {
 public:
  // Comes from the layout and is the key for the lookup in the store as well as the argument of a
  // click.
  int32 wearPos = 0;
  // Decides which level UpdateUI writes and whether the name or the group of holes is visible.
  StrengthPageEnum StrengthType = StrengthPageEnum::St;
  Action<Proto::Com::EquipWearPos> OnClickAction;

  void UpdateUI();
  void UpdateWashEquip(Shared<RoleBagItemVo> piece);  // a piece being washed
  Shared<RoleBagItemVo> WashItemVo() const { return mWashItemVo; }
  // Uses the quality found by the last UpdateUI, so after a change of piece that has to run first.
  void SetSelected(bool selected);
  bool GetSelected() const { return mIsSelected; }
  Handle<Sprite> GetIconSprite() const;
  Handle<Sprite> GetSpriteQuality() const { return spriteQuality; }
  // The text as shown: for an empty place it is the wording for that, not the name of a piece.
  std::string GetName() const { return lblName->Text(); }
  Color GetColor() const { return lblName->color; }
  void Awake() override;
  void Fields(FieldList& f) override {
    f("wearPos", wearPos, Optional)("StrengthType", StrengthType, Optional)("spNoIcon", spNoIcon);
    f("spItemIcon", spItemIcon)("spriteQuality", spriteQuality)("lblName", lblName)("lblLevel", lblLevel);
    f("btnClick", btnClick)("lbHoleName", lbHoleName, Optional)("goHoleGroup", goHoleGroup, Optional);
    f("spriteLightFrame", spriteLightFrame, Optional)("qualityBgs", qualityBgs, Optional);
    f("spHoleGem", spHoleGem, Optional);
  }

 private:
  void OnClicked();
  Handle<Sprite> spNoIcon, spItemIcon, spriteQuality;
  Handle<SceneObject> btnClick, goHoleGroup, spriteLightFrame;
  Handle<Label> lblName, lblLevel, lbHoleName;
  // The index is the quality, with 0 for a place that isn't selected; at most one is visible.
  std::vector<Handle<SceneObject>> qualityBgs;  // by quality
  std::vector<Handle<Sprite>> spHoleGem;
  // Kept apart from the worn piece and not used for drawing.
  Shared<RoleBagItemVo> mWashItemVo;
  // Of the worn piece, 0 when there is none.
  int32 quality = 0;
  bool mIsSelected = false;
};

class StrengthenScreenControl final : public UIControlBase {
 public:
  // Their order is also the order in which worn pieces are listed.
  std::vector<Handle<EquipWearPosInfo>> wearPosItems;
  Handle<StrengthStPanel> goST;
  Handle<SceneObject> effectQHSuccess, effectQHFailed;  // templates
  Handle<SceneObject> goNpcBg, goRefineScroll;
  Handle<Camera> camera3d;
  Handle<TextureWidget> texture3d;
  Handle<Label> lbEquipList, lbStrengthenLevel, lbStrengthenCost;
  Handle<Grid> ScrollGrid;
  Handle<StrengBagItem> bagItem;          // template
  // The index goes to ChangeBagItem as the filter, so the order must stay.
  std::vector<Handle<Toggle>> tgFilters;  // all, weapons, armour, jewellery
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("wearPosItems", wearPosItems, 10)("goST", goST)("effectQHSuccess", effectQHSuccess);
    f("effectQHFailed", effectQHFailed)("goNpcBg", goNpcBg, Optional)("goRefineScroll", goRefineScroll, Optional);
    f("camera3d", camera3d, Optional)("texture3d", texture3d, Optional)("lbEquipList", lbEquipList);
    f("lbStrengthenLevel", lbStrengthenLevel)("lbStrengthenCost", lbStrengthenCost)("ScrollGrid", ScrollGrid);
    f("bagItem", bagItem)("tgFilters", tgFilters, 4);
  }
};
