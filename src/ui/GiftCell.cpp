/*
 * Fills one cell for an id by trying the tables in turn: equipment first, then items, and for an
 * item without a sprite the soul cores. The cell shows either the atlas icon or the texture, never
 * both, and an id found in neither of the first two tables gives 0.
 */
#include "ui/GiftCell.h"

#include "content/ResourceManager.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_equip.pb.h"
#include "data/data_item.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/rows/Icons.h"
#include "data/rows/Items.h"
#include "engine/ui/Widgets.h"
#include "features/items/ItemShowCompent.h"
#include "features/soulcores/bag/SoulCoreBagItem.h"
#include "ui/DropItemInfo.h"

template <class T>
static Handle<T> Child(Handle<SceneObject> cell, std::string_view name) {
  auto child = cell->Find(name);
  return child ? child->Get<T>() : nullptr;
}

int32 ShowGiftItem(Handle<SceneObject> cell, int32 itemId) {
  auto icon = Child<Sprite>(cell, "icon"), frame = Child<Sprite>(cell, "iconBG");
  auto texture = Child<TextureWidget>(cell, "iconTexture");
  // Either picture may end up visible, so both get the id if they carry a ShowGoodInfo.
  for (Handle<Component> picture : {Handle<Component>(icon), Handle<Component>(texture)})
    if (auto details = picture ? picture->Get<ShowGoodInfo>() : nullptr) details->id = itemId;
  auto showTexture = [&](bool on) {
    if (texture) texture->SetEnabled(on);
    icon->SetEnabled(!on);
  };
  // A cell that showed a soul core before gets its icon back here; the texture is turned on again
  // only at the end.
  showTexture(false);

  if (auto piece = DataManager::Instance()->GetEquipInfo(itemId)) {
    if (auto name = Child<Label>(cell, "name")) name->SetText(GetUIText(piece->name()));
    ItemShowCompent::UpdateItemIcon(itemId, icon, frame);
    return piece->quality();
  }
  auto row = DataManager::Instance()->GetItemInfo(itemId);
  if (!row) return 0;
  if (auto name = Child<Label>(cell, "name")) name->SetText(FullName(*row));
  const AtlasSprite& picture = IconRes(*row);
  if (!picture.sprite.empty()) {
    ItemShowCompent::SetItemIcon(icon, picture);
    if (frame) ItemShowCompent::SetItemQuality(frame, row->quality());
    return row->quality();
  }
  auto core = DataManager::Instance()->GetSoulcoreInfo(itemId);
  // Without a core, its picture or a texture to draw it on, the quality of the item row stands.
  if (!core || core->icon_res().empty() || !texture) return row->quality();
  showTexture(true);
  SoulCoreBagItem::SetSoulCoreIcon(texture, core->icon_res());
  if (frame) ItemShowCompent::SetItemQuality(frame, core->quality(), 1);
  return core->quality();
}
