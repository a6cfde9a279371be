#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "engine/scene/Component.h"
#include "features/items/ItemShowDetails.h"
#include "features/items/ItemShowVo.h"
#include "lang/Map.h"

class Grid;
class Label;
class ScaleTween;
class ScrollView;
class Sprite;
class TextureWidget;
struct AtlasSprite;

// The icon of an item, a piece of equipment or a soul core, with quality frame, count, name and marks; a click opens
// its details:
//
//   ItemShowCompent::CopyItemShowCompent(id, count, control->grRewards->object)->SetIconScale(0.6f);
//
// An icon of a screen's own template gets its click with BindClick. Each fill hides the marks: they are set after it.
class ItemShowCompent final : public Component, public ItemShowDetails {
 public:
  static bool IsEquip(int32 id) { return id > 9999999; }

  // --- New icons, below the parent
  static Handle<ItemShowCompent> CopyItemShowCompent();  // still empty
  static Handle<ItemShowCompent> CopyItemShowCompent(int32 id, int32 num, Handle<SceneObject> p,
                                                     Handle<ScrollView> scrollView = nullptr, bool click = true,
                                                     bool showName = false, bool _active = true);
  static Handle<ItemShowCompent> CopyItemShowCompent(int32 id, int32 num, Handle<SceneObject> p, bool click,
                                                     bool showName, bool _active,
                                                     Handle<ScrollView> scrollView = nullptr);
  static Handle<ItemShowCompent> CopyItemShowSoulByHandbook(int32 id, int32 num, Handle<SceneObject> p,
                                                            Handle<ScrollView> scrollView, bool click, bool showName,
                                                            bool _active);
  // A grid of them, instead of what it held.
  static std::vector<Handle<ItemShowCompent>> ShowItemsGain(Handle<Grid> grid, const Map<int32, int32>& items,
                                                            float scale);
  static std::vector<Handle<ItemShowCompent>> ShowItemsGain(Handle<Grid> grid, const std::vector<ItemShowVo>& items,
                                                            float scale);

  // --- Icon and frame on sprites of one's own
  static void UpdateItemIcon(int32 itemId, Handle<Sprite> icon, Handle<Sprite> quality);
  static void UpdateItemIcon(Handle<Sprite> icon, const AtlasSprite& picture, Handle<Sprite> frame, int32 quality);
  static void SetItemIcon(Handle<Sprite> sprite, const AtlasSprite& picture);
  static void SetItemIconByItemId(Handle<Sprite> sprite, int32 itemId);  // no equipment
  static void SetItemQuality(Handle<Sprite> sprite, int32 quality, int32 isSoulcore = 0);

  // --- Filling
  void SetItemIcon(int32 itemId, int32 itemNum, Handle<SceneObject> p = nullptr, bool showName = false,
                   bool _active = true, Handle<ScrollView> scrollView = nullptr);
  void RefreshItem(int32 id, int32 num, Handle<ScrollView> scrollView, bool click, bool showName, bool _active);
  void UpdateItemByVo(Shared<RoleBagItemVo> itemVo);
  void SetItemType(ItemShowType itemType, uint64 id);  // after a fill, for a piece that is now in the bag
  ItemShowType ShowType() const { return mShowType; }

  // --- Looks and marks
  void SetNameAndNumColor();  // by quality
  void BindClick();
  void IsClickEnable(bool flag);
  void SetIconScale(float scale);
  void SetIconDepth(int32 depth);  // added
  void AddDragScrollView(Handle<ScrollView> scrollView);
  void ShowIsCherish(bool isCherish, Handle<ScrollView> scrollView);
  void SetLockState(bool isLock);
  void SetClaimeState(bool isClaimed);
  void ShowEquipTag(bool show);
  void SetSpMask(bool isShow);
  void SetFristPassSpActive(bool show);
  void SetSoulCoreActiveMask(bool show);
  void SetHandbookState(bool isCollect);
  void SetHandbookSoulState(bool isCollect);
  void PlayTween();

  // --- Clicks
  void OnClickItem();
  void OnClickHandbookSoul();

  Handle<Sprite> spBg, spIcon, spQuality, spLock, spLLIcon, equipTag, spMask;
  Handle<TextureWidget> texIcon;  // of soul cores
  Handle<SceneObject> btnIcon, fristPassSp, goClaimed, spFragment, soulCoreActiveMask;
  Handle<Label> lbItemNum, lbItemNumX, lbItemName;
  Handle<Grid> runeGrid1, runeGrid2;
  Handle<ScaleTween> tweenScale;
  Handle<SceneObject> lowEffect, highEffect, goSpecialEff;  // made and switched by screens

  Shared<ItemShowVo> mItemVo;
  uint64 infoId = 0;  // of the piece or soul core in the bag; 0 for one that only a table knows
  Ptr<Data::Equip> equipDataInfo;
  Ptr<Data::Soulcore> soulcore;
  Ptr<Data::Rune> runeDataInfo;
  int32 mDepth = 0;
  int32 effSortOrder = 0;  // of the cherish effect's particles; 0 keeps theirs

  bool isClickEnable = true;

  void Fields(FieldList& f) override;

 private:
  void Fill(bool _active, bool showName, Handle<ScrollView> scrollView);
  std::string FillEquip();
  std::string FillItem(Handle<ScrollView> scrollView);
  void OnCherishEffect(Handle<SceneObject> effect, Handle<ScrollView> scrollView);

  ItemShowType mShowType = ItemShowType::ItemShowType_None;
  Handle<SceneObject> goCherishEff;
  bool isLoadingCherish_ = false;
};
