/*
 * Fills a cell from the row of an item or equip: IsEquip picks the table, and either the atlas
 * sprite or the texture is switched on for the picture. The fill with a count runs the plain one
 * first and then adds name, color and number. What has been shown stays behind in itemId,
 * mShowType and infoId, and a tap opens the details from these. For a piece out of the bag,
 * SetItemType has to come before the fill, since the fill looks the piece up by infoId.
 */
#include "ui/DropItemInfo.h"

#include "com/com_item.pb.h"
#include "content/ResourceManager.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/data_equip.pb.h"
#include "data/data_item.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/rows/Icons.h"
#include "data/rows/Items.h"
#include "engine/render/Texture.h"
#include "engine/ui/Widgets.h"
#include "features/items/ItemInfoControl.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/RoleBagItemVo.h"
#include "features/items/equips/EquipBagItem.h"
#include "features/soulcores/bag/SoulCoreBagItem.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"

using enum ItemShowType;

namespace {

constexpr int32 kFragment = 27;  // an effect of items

bool HasAtlas(const Data::Item& row) { return row.icon_res().find(',') != std::string::npos; }
Color ColorOf(int32 quality) {
  return DataManager::Instance()->GetColorByItemQuality(static_cast<ItemOREquipQuality>(quality));
}

}  // namespace

// --- the base ---

void DropItemBase::ShowTexture(bool on) {
  Show(itemTexture, on);  // templates begin with the one or the other switched off
  if (itemTexture) itemTexture->SetEnabled(on);
  itemSprite->SetEnabled(!on);
}

void DropItemBase::UpdateIconSprite(const std::string& path, const std::string& name) {
  LoadSprite("Prefab/Atlas/$Icon/", path, name);
}
void DropItemBase::UpdateEquipSprite(const std::string& path, const std::string& name) {
  LoadSprite("Prefab/", path, name);
}

void DropItemBase::LoadSprite(const std::string& folder, const std::string& path, const std::string& name) {
  ShowTexture(false);
  if (path.empty() || name.empty()) {
    itemSprite->spriteName.clear();
    return;
  }
  // The cell may be gone when the atlas arrives, hence the check of the captured handle. The name
  // is only a beginning: one of the atlas's sprites that start with it is taken.
  auto loaded = [sprite = itemSprite, name](Handle<Atlas> atlas) {
    if (!atlas || !sprite) return;
    sprite->atlas = atlas;
    sprite->spriteName = atlas->RandomStartingWith(name);
  };
  ResourceManager::Instance()->LoadIcon(folder + path + ".prefab", Action<Handle<Atlas>>(loaded));
}

void DropItemBase::UpdateIconTexture(const std::string& path, const std::string& name) {
  ShowTexture(true);
  if (path.empty() || name.empty()) {
    itemSprite->spriteName.clear();
    return;
  }
  auto loaded = [widget = itemTexture](Shared<ResLoadParams>, Handle<Object> texture) {
    if (widget && texture) widget->mainTexture = texture.As<Texture>();
  };
  ResourceManager::Instance()->LoadTexture(path + name + ".png", ResLoadDelegate(loaded));
}

void DropItemBase::ShowNameAndNum(bool isShow) {
  Show(itemName, isShow);
  Show(itemNum, isShow);
  Show(typeLabel, isShow);
}

void DropItemBase::Fields(FieldList& f) {
  f("itemSprite", itemSprite)("itemTexture", itemTexture)("itemQuality", itemQuality)("itemName", itemName);
  f("itemNum", itemNum)("itemNumMask", itemNumMask, Optional)("typeLabel", typeLabel, Optional);
  f("spLLIcon", spLLIcon, Optional)("runeGrid1", runeGrid1, Optional)("runeGrid2", runeGrid2, Optional);
}

// --- filling ---

void DropItemInfo::SetItemType(ItemShowType itemType, uint64 id) {
  mShowType = itemType;
  // A plain item has no piece in the bag, so whatever id is given becomes 0.
  infoId = itemType == ItemShowType_Item ? 0 : id;
}

// Its picture lies in a file of its own; false for other items.
bool DropItemInfo::ShowSoulCore(const Data::Item& row) {
  if (!itemTexture || (row.type() != Proto::Com::IT_SoulCore && row.effect_type() != kFragment) || HasAtlas(row))
    return false;
  // An id without a soul core row falls back on the picture and quality of the item's own row.
  auto core = DataManager::Instance()->GetSoulcoreInfo(row.id());
  SoulCoreBagItem::SetSoulCoreIcon(itemTexture, core ? core->icon_res() : row.icon_res());
  ItemShowCompent::SetItemQuality(itemQuality, core ? core->quality() : row.quality(), 1);
  ShowTexture(true);
  return true;
}

void DropItemInfo::ShowItem(const Data::Item& row) {
  // Clears infoId too, so that a cell which showed a piece before doesn't open that piece's
  // details.
  SetItemType(ItemShowType_Item, 0);
  if (ShowSoulCore(row)) return;
  ShowTexture(false);
  ItemShowCompent::UpdateItemIcon(itemSprite, IconRes(row), itemQuality, row.quality());
}

void DropItemInfo::ShowEquip(const Data::Equip& row) {
  // infoId comes from an earlier SetItemType and outlives the fill, so a cell that is used again
  // for another equip needs SetItemType again. With 0, or an id that isn't in the bag, the table
  // row is shown and infoId becomes 0.
  auto piece = infoId ? Store()->RoleBagEquips.Or(infoId) : nullptr;
  if (piece) {
    EquipBagItem::UpdateEquipIcon(piece, itemSprite, itemQuality, runeGrid1, runeGrid2);
  } else {
    SetItemType(ItemShowType_Equip, 0);
    ItemShowCompent::UpdateItemIcon(itemSprite, IconRes(row), itemQuality, row.quality());
  }
  ShowTexture(false);
}

void DropItemInfo::InitItem(int32 item, Handle<SceneObject> parent) {
  itemId = item;
  infoParent = parent;
  auto data = DataManager::Instance();
  if (!ItemShowCompent::IsEquip(item)) {
    // Without a row the old picture stays, though itemId is already the new one.
    if (auto row = data->GetItemInfo(item)) ShowItem(*row);
  } else if (auto row = data->GetEquipInfo(item)) {
    ShowEquip(*row);
  }
}

void DropItemInfo::InitItem(int32 item, int32 num, Handle<SceneObject> parent) {
  itemCount = num;
  // Hidden first, because a missing row returns before the sign is decided; name and count then
  // keep their old text.
  Show(spLLIcon, false);
  InitItem(item, parent);
  auto data = DataManager::Instance();
  std::string name;
  Color color;
  if (!ItemShowCompent::IsEquip(item)) {
    auto row = data->GetItemInfo(item);
    if (!row) return;
    Show(spLLIcon,
         row->type() == Proto::Com::IT_FashionFragment || (row->effect_type() == kFragment && !HasAtlas(*row)));
    name = FullName(*row);
    color = ColorOf(row->quality());
  } else {
    auto row = data->GetEquipInfo(item);
    if (!row) return;
    name = GetUIText(row->name());
    color = ColorOf(row->quality());
    if (typeLabel) {
      typeLabel->SetText(data->GetEquipTypeName(row->wear_pos()));
      typeLabel->color = color;
    }
  }
  if (itemName) {
    if (colorWithQuality) itemName->color = color;
    itemName->SetText(name);
  }
  if (!itemNum) return;
  if (colorWithQuality) itemNum->color = color;
  ShowCount(num);
}

void DropItemInfo::ShowCount(int32 num) {
  // With hideOneItemNum, 1 and 0 leave the label empty. A count of 5 reads "x5", or "5" when numX
  // shows the sign.
  const bool isShown = num > 1 || !hideOneItemNum;
  itemNum->SetText(!isShown ? "" : (numX ? "" : "x") + std::to_string(num));
  Show(numX, isShown);
  if (numX && isShown) numX->UpdateAnchors();
  if (!numAutoSize) return;
  // A cell that has been made smaller keeps a count that can be read.
  const float scale = std::min(object->localScale.x, 1.0f);
  // At a scale of 0.5 the font is 66 / 0.5 = 132 and the spacing -8, which the cell shrinks back
  // to 66 and -4. Above 1 nothing is made smaller.
  itemNum->SetFontSize(ToInt(66 / scale));
  itemNum->SetSpacingX(ToInt(-4 / scale));
  if (itemNumMask) itemNumMask->object->localScale = {1, 1 / scale, 1};
  Show(itemNumMask, num > 1);
  if (numX) numX->SetFontSize(ToInt(52 / scale));
}

void DropItemInfo::InitItemWithNum(int32 item, int32 countCost, Handle<SceneObject> parent) {
  // The short fill: it leaves the name alone. itemNum has to be there. Owning 5 of 5 is no lack, 4
  // of 5 is.
  InitItem(item, parent);
  const int32 owned = Store()->GetRoleBagItemVoQtyByDataId(item);
  itemNum->SetText(Ex::ChangeCurrencyByW(owned) + "/" + std::to_string(countCost));
  ShowLack(itemNum, owned < countCost);
}

void DropItemInfo::InitItemWithName(int32 item) { InitItemWithName(DataManager::Instance()->GetItemInfo(item)); }

void DropItemInfo::InitItemWithName(Ptr<Data::Item> item) {
  // Hides the cell; a later fill doesn't show it again by itself.
  if (!item) return object->SetActive(false);
  itemId = item->id();
  if (!ShowSoulCore(*item)) {
    const AtlasSprite& icon = IconRes(*item);
    // Stops before name and type are set, so the cell keeps its old ones under the new itemId.
    if (icon.atlas.empty() || icon.sprite.empty())
      return Console::Error("There is no icon for item " + std::to_string(itemId));
    ShowTexture(false);
    ItemShowCompent::UpdateItemIcon(itemSprite, icon, itemQuality, item->quality());
  }
  if (itemName) {
    itemName->color = ColorOf(item->quality());
    itemName->SetText(FullName(*item));
  }
  SetItemType(ItemShowType_Item, 0);
}

// --- taps ---

void DropItemInfo::Start() { BindClick(object, On<&DropItemInfo::OnClickItemInfo>(this)); }

void DropItemInfo::OnClickItemInfo(Handle<SceneObject>) {
  if (isClickEnable) OpenDetails(this, mShowType, itemId, infoId);
}

void DropItemInfo::IsClickEnable(bool flag) {
  // The tap stays bound and is ignored in OnClickItemInfo; the press effect goes too, so that the
  // cell doesn't answer a finger.
  isClickEnable = flag;
  if (auto effect = Get<PressScale>()) effect->SetEnabled(flag);
}

void DropItemInfo::Fields(FieldList& f) {
  DropItemBase::Fields(f);
  f("tipLb", tipLb, Optional)("tip", tip, Optional)("tipNum", tipNum, Optional);
  f("firstRewardSp", firstRewardSp, Optional)("numX", numX, Optional)("numAutoSize", numAutoSize, Optional);
  f("colorWithQuality", colorWithQuality, Optional)("hideOneItemNum", hideOneItemNum, Optional);
}

void ArrangeDrops(Handle<Grid> grid, Handle<ScrollView> view) {
  // First, as the bounds follow from where the grid puts the cells. extents are half a size: 300
  // makes 600, which resets a view 500 wide and leaves one of 600 alone.
  grid->Reposition();
  if (view->GetBounds().extents.x * 2 > view->GetPanel()->ViewSize().x) view->ResetPosition();
}

void ShowGoodInfo::OnEnable() { BindClick(object, On<&ShowGoodInfo::OnClick>(this)); }

void ShowGoodInfo::OnClick() {
  Click();
  ItemShowDetails::LoadItemInfo(nullptr, On<&ShowGoodInfo::OnOpened>(this), id, true);
}

void ShowGoodInfo::OnOpened(Handle<ItemInfoControl> panel) {
  itemInfo = panel;
  panel->close = On<&ShowGoodInfo::OnClose>(this);
  // Both lines use the same i, which is raised at the end of the second: the layers get 2500 and
  // 100, then 2501 and 101.
  for (int32 i = 0; auto& layer : panel->infoPanels) {
    layer->depth = 2500 + i;
    layer->sortingOrder = 100 + i++;
  }
}

void ShowGoodInfo::OnClose() {
  if (itemInfo) Destroy(itemInfo->object);
  itemInfo = nullptr;
}
