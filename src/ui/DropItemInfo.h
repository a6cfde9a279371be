#pragma once
#include <string>

#include "Forward.h"
#include "engine/scene/Component.h"
#include "features/items/ItemShowDetails.h"

class Grid;
class Label;
class Sprite;
class TextureWidget;

// A cell with a reward or a cost: picture, quality frame, name and count. Screens copy it out of their own templates.
class DropItemBase : public Component {
 public:
  Handle<Sprite> itemSprite, itemQuality, itemNumMask, spLLIcon;
  Handle<TextureWidget> itemTexture;  // instead of the sprite, for soul cores
  Handle<Label> itemName, itemNum, typeLabel;
  Handle<Grid> runeGrid1, runeGrid2;
  int32 itemId = 0, itemCount = 0;

  virtual void UpdateIconSprite(const std::string& path, const std::string& name);  // of an atlas of icons
  virtual void UpdateEquipSprite(const std::string& path, const std::string& name);
  virtual void UpdateIconTexture(const std::string& path, const std::string& name);
  virtual void InitItem(int32 quality, const std::string& name, int32 num) {}
  virtual void InitItem(int32 quality, const std::string& name, int32 num, int32 wearpos) {}
  virtual void ShowNameAndNum(bool isShow);
  void Fields(FieldList& f) override;

 protected:
  void ShowTexture(bool on);  // or the sprite

 private:
  void LoadSprite(const std::string& folder, const std::string& path, const std::string& name);
};

// The usual one. For a piece of one's own: SetItemType first, then a fill.
class DropItemInfo : public DropItemBase, public ItemShowDetails {
 public:
  Handle<SceneObject> tipLb;  // of an extra reward; for reward screens, like the next three
  Handle<Label> tip, tipNum;
  Handle<Sprite> firstRewardSp;
  Handle<Label> numX;  // a sign of its own before the count
  bool numAutoSize = false, colorWithQuality = false, hideOneItemNum = false;
  uint64 infoId = 0;  // of the piece or soul core in the bag
  bool isClickEnable = true;

  using DropItemBase::InitItem;
  void InitItem(int32 item, int32 num, Handle<SceneObject> parent);               // everything
  void InitItem(int32 item, Handle<SceneObject> parent);                          // picture and frame
  void InitItemWithNum(int32 item, int32 countCost, Handle<SceneObject> parent);  // and owned / needed
  void InitItemWithName(int32 item);
  void InitItemWithName(Ptr<Data::Item> item);  // absent: the cell is hidden
  void SetItemType(ItemShowType itemType, uint64 id);
  ItemShowType ShowType() const { return mShowType; }
  void IsClickEnable(bool flag);
  virtual void OnClickItemInfo(Handle<SceneObject> btn);

  void Start() override;
  void Fields(FieldList& f) override;

 private:
  bool ShowSoulCore(const Data::Item& row);
  void ShowItem(const Data::Item& row);
  void ShowEquip(const Data::Equip& row);
  void ShowCount(int32 num);
  ItemShowType mShowType = ItemShowType::ItemShowType_None;
};

// Lays them out beside each other. Where there are more than are seen at once, the first ones are.
void ArrangeDrops(Handle<Grid> grid, Handle<ScrollView> view);

// Opens the details of one item when its object is tapped.
class ShowGoodInfo final : public Component {
 public:
  int32 id = 0;
  void OnEnable() override;
  void Fields(FieldList& f) override { f("id", id, Optional); }

 private:
  void OnClick();
  void OnOpened(Handle<ItemInfoControl> panel);
  void OnClose();
  Handle<ItemInfoControl> itemInfo;
};
