#pragma once
#include "features/items/ItemInfoControl.h"
#include "features/soulcores/bag/SoulCoreBagInfo.h"
#include "ui/DropItemInfo.h"
#include "ui/dialogs/CommonUseItem.h"
#include "ui/widgets/AnnouncementPage.h"

// An item in the store. A click tells which one it is.
class StorageItem final : public DropItemInfo {
 public:
  int32 ItemIndex = 0;
  Shared<RoleBagItemVo> ItemVo;
  void InitItem(int32 index, Shared<RoleBagItemVo> itemVo);
  void InitItem(int32 id, int32 count);  // always with its count
  void OnClickItemInfo(Handle<SceneObject>) override;
};

class StorageScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> goBack, goSortButton;
  Handle<CommonUseItem> usePanel;

  // Kinds of items
  Handle<AnnouncementPage> pageTemplate;
  Handle<Grid> menuItemParnet;
  std::vector<Color> menuColors;  // with items, selected, empty
  Handle<SceneObject> menuSelectEffect;

  Handle<StorageItem> itemTemplate;
  Handle<Grid> itemGrid;
  Handle<ScrollView> itemScrollView;
  Handle<SceneObject> itemSelectEffect;

  // The selected one
  Handle<ItemInfoControl> itemInfo;
  Handle<SoulCoreInfoControl> soulcoreInfo;
  Handle<SceneObject> goUseButton;
  Handle<Label> lbUseButton;

  Handle<SceneObject> btnAddHighCurrency, btnAddLowCurrency, btnAddHighTrick;
  Handle<Label> lbHighCurrency, lbLowCurrency, lbHighTicket;

  // Making one thing of many
  Handle<SceneObject> goCompoundPanel;
  Handle<StorageItem> compoundMaterial, compoundTarget;
  Handle<SceneObject> btnMinus, btnAdd, btnMin, btnMax, btnCompound, btnCancelCompound;
  Handle<Label> lbCompoundCount;
  void Fields(FieldList& f) override;
};
