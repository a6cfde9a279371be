#pragma once
#include "Forward.h"
#include "features/items/DetailControl.h"

// Everything about an item.
class ItemInfoControl final : public DetailControl {
 public:
  Handle<Label> lbItemName, lbItemQuality, lbItemLevel, lbItemCount;
  Handle<Sprite> spItemIcon, spItemIconQualityBg, goInfoQualityBg;
  Handle<TextureWidget> ttItemIcon;  // of soul cores
  Handle<ScrollView> descScrollView;
  Handle<Label> lbBaseDesc, lbFrom, lbDesc;  // the second: where it comes from
  Handle<SceneObject> goFromArea, goDescArea;
  Handle<Sprite> spFromBlank;
  Action<> close;  // the player has closed it

  void UpdateItemInfo(int32 itemId);
  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;
  void Fields(FieldList& f) override;

 private:
  void ShowDescription(const std::string& text);
  void ShowIcon(const Data::Item& row);
  void ShowCount();
  void SetInfoQuality(int32 quality, bool isSoulCore);
  void OnClickClose();
  Ptr<Data::Item> shown_;
};
