/*
 * Turns an item id and a count into an icon with frame, name, number and marks. The Copy functions
 * make a new icon from the shared template; SetItemIcon, RefreshItem and UpdateItemByVo fill an
 * existing one. Filling sets mShowType, infoId and mItemVo and then calls Fill, which resets marks
 * and leaves picture and frame to FillEquip or FillItem. Atlases and the cherish effect may arrive
 * later, so their callbacks look again at what is there. Static helpers put a picture or a frame
 * on a plain sprite without an icon object.
 */
#include "features/items/ItemShowCompent.h"

#include "com/com_item.pb.h"
#include "content/ResourceManager.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_equip.pb.h"
#include "data/data_item.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/rows/Icons.h"
#include "data/rows/Items.h"
#include "engine/physics/Collider.h"
#include "engine/render/ParticleSystem.h"
#include "engine/ui/Widgets.h"
#include "features/items/RoleBagItemVo.h"
#include "features/items/equips/EquipBagItem.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/SoulCorePreviewScreen.h"
#include "features/soulcores/bag/SoulCoreBagItem.h"
#include "features/soulcores/bag/SoulCoreBagScreen.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/UiPanelClip.h"

using enum ItemShowType;

namespace {

constexpr int32 kSoulCoreFragment = 27;  // an effect of items

constexpr Color kDark = {0, 0, 0, 1};

const char* FrameOf(int32 quality, bool isSoulCore) {
  static constexpr const char* kItems[] = {"gray", "blue", "purple", "orange", "green", "black", "gold", "pink"};
  static constexpr const char* kSoulCores[] = {"gray",        "blue", "purple", "orange",
                                               "high_orange", "pink", "gold",   "pink"};
  // Qualities count from 1: 4 is orange in both tables, while 5 is green for items and high_orange
  // for soul cores. Outside 1 to 8 the name is empty.
  if (quality < 1 || quality > 8) return "";
  return (isSoulCore ? kSoulCores : kItems)[quality - 1];
}

void Tint(Handle<Widget> widget, Color color) {
  if (widget) widget->color = color;
}

void SetPicture(const Sprite& sprite, const std::string& name) {
  // A button has a sprite name for each state, so all four are set; otherwise a change of state
  // could bring back the former picture.
  if (auto button = sprite.Get<Button>())
    button->normalSprite = button->pressedSprite = button->hoverSprite = button->disabledSprite = name;
}

}  // namespace

// --- new icons ---

Handle<ItemShowCompent> ItemShowCompent::CopyItemShowCompent() {
  auto copyFrom = GameUIRoots::Instance->itemShow;
  auto icon = copyFrom->object->Copy()->Get<ItemShowCompent>();
  icon->object->SetActive(true);
  icon->BindClick();
  return icon;
}

Handle<ItemShowCompent> ItemShowCompent::CopyItemShowCompent(int32 id, int32 num, Handle<SceneObject> p, bool click,
                                                             bool showName, bool _active,
                                                             Handle<ScrollView> scrollView) {
  auto icon = CopyItemShowCompent();
  icon->SetItemIcon(id, num, p, showName, _active, scrollView);
  // Set directly, so the press effect stays as it is; IsClickEnable would switch that too.
  icon->isClickEnable = click;
  return icon;
}

Handle<ItemShowCompent> ItemShowCompent::CopyItemShowCompent(int32 id, int32 num, Handle<SceneObject> p,
                                                             Handle<ScrollView> scrollView, bool click, bool showName,
                                                             bool _active) {
  auto icon = CopyItemShowCompent(id, num, p, click, showName, _active, scrollView);
  icon->AddDragScrollView(scrollView);
  return icon;
}

Handle<ItemShowCompent> ItemShowCompent::CopyItemShowSoulByHandbook(int32 id, int32 num, Handle<SceneObject> p,
                                                                    Handle<ScrollView> scrollView, bool click,
                                                                    bool showName, bool _active) {
  // This handler shows the soulcore row that FillItem has stored, so the id has to be that of a
  // soul core. It does not ask isClickEnable.
  auto icon = CopyItemShowCompent(id, num, p, scrollView, click, showName, _active);
  ::BindClick(icon->btnIcon, On<&ItemShowCompent::OnClickHandbookSoul>(icon.Get()));
  return icon;
}

std::vector<Handle<ItemShowCompent>> ItemShowCompent::ShowItemsGain(Handle<Grid> grid, const Map<int32, int32>& items,
                                                                    float scale) {
  std::vector<ItemShowVo> list;
  for (auto& [id, count] : items)
    if (id >= 1) list.push_back({id, count});
  return ShowItemsGain(grid, list, scale);
}

std::vector<Handle<ItemShowCompent>> ItemShowCompent::ShowItemsGain(Handle<Grid> grid,
                                                                    const std::vector<ItemShowVo>& items, float scale) {
  TransformExtension::DestroyImmediateAllChild(grid->object);
  auto view = grid->object->GetAbove<ScrollView>();
  std::vector<Handle<ItemShowCompent>> icons;
  for (auto& item : items) {
    icons.push_back(CopyItemShowCompent(item.itemId, item.itemNum, grid->object, view));
    // Comes after filling, because SetItemIcon resets the local pose when it gets a parent.
    icons.back()->SetIconScale(scale);
  }
  grid->Reposition();
  return icons;
}

// --- icon and frame ---

void ItemShowCompent::UpdateItemIcon(int32 itemId, Handle<Sprite> icon, Handle<Sprite> quality) {
  // Equipment and items have separate tables. Without a row, both widgets stay as they were.
  if (IsEquip(itemId)) {
    if (auto row = DataManager::Instance()->GetEquipInfo(itemId))
      UpdateItemIcon(icon, IconRes(*row), quality, row->quality());
  } else if (auto row = DataManager::Instance()->GetItemInfo(itemId)) {
    UpdateItemIcon(icon, IconRes(*row), quality, row->quality());
  }
}

void ItemShowCompent::UpdateItemIcon(Handle<Sprite> icon, const AtlasSprite& picture, Handle<Sprite> frame,
                                     int32 quality) {
  if (icon)
    SetItemIcon(icon, picture);
  else
    Console::Error("An item's icon has no widget");
  SetItemQuality(frame, quality);
}

void ItemShowCompent::SetItemIcon(Handle<Sprite> sprite, const AtlasSprite& picture) {
  if (!sprite) return;
  sprite->SetEnabled(true);
  sprite->object->SetActive(true);
  // No picture at all clears the sprite; further down, a picture with just one of its two parts
  // leaves the old one.
  if (picture.atlas.empty() && picture.sprite.empty()) {
    sprite->spriteName.clear();
    return;
  }
  auto folders = Split(picture.atlas, '/');
  const bool isPath = folders.size() > 1;
  const std::string atlas = isPath ? folders[1] : picture.atlas;
  if (atlas.empty() || picture.sprite.empty()) return;
  if (sprite->atlas && sprite->atlas->object->name == atlas) {
    sprite->spriteName = picture.sprite;
    sprite->color = Color::white;
    SetPicture(*sprite, picture.sprite);
    return;
  }
  auto loaded = [sprite, name = picture.sprite](Handle<Atlas> atlas) {
    // The sprite may have been destroyed before the atlas arrives.
    if (!sprite || !atlas) return;
    sprite->atlas = atlas;
    sprite->spriteName = name;
    SetPicture(*sprite, name);
  };
  ResourceManager::Instance()->LoadIcon((isPath ? "Prefab/" : "Prefab/Atlas/$Icon/") + picture.atlas + ".prefab",
                                        Action<Handle<Atlas>>(loaded));
}

void ItemShowCompent::SetItemIconByItemId(Handle<Sprite> sprite, int32 itemId) {
  // Looks at the item table alone; an equipment id is not sent to its own table here.
  auto row = DataManager::Instance()->GetItemInfo(itemId);
  if (!row) {
    Console::Error("There is no item with the id " + std::to_string(itemId));
    return;
  }
  SetItemIcon(sprite, IconRes(*row));
}

void ItemShowCompent::SetItemQuality(Handle<Sprite> sprite, int32 quality, int32 isSoulcore) {
  if (!sprite) return;
  const std::string frame = FrameOf(quality, isSoulcore == 1);
  if (sprite->atlas && sprite->atlas->object->name == "CommonItemBg")
    sprite->spriteName = frame;
  else
    ResourceManager::Instance()->LoadIcon("Prefab/Atlas/$UICommon/CommonItemBg.prefab", frame, sprite);
}

// --- filling ---

void ItemShowCompent::SetItemIcon(int32 itemId, int32 itemNum, Handle<SceneObject> p, bool showName, bool _active,
                                  Handle<ScrollView> scrollView) {
  // No single piece is meant, hence the 0: FillEquip then draws from the equipment row. Soul cores
  // run as ItemShowType_Item here, and FillItem tells them apart by the type in their row.
  SetItemType(IsEquip(itemId) ? ItemShowType_Equip : ItemShowType_Item, 0);
  mItemVo = MakeShared<ItemShowVo>(itemId, itemNum);
  // Without p the icon keeps its parent and pose. GetItemScreen relies on that, having already
  // placed the icon in its grid.
  if (p) {
    object->SetParent(p, false);
    object->ResetLocalPose();
  }
  Fill(_active, showName, scrollView);
}

void ItemShowCompent::RefreshItem(int32 id, int32 num, Handle<ScrollView> scrollView, bool click, bool showName,
                                  bool _active) {
  BindClick();
  SetItemIcon(id, num, nullptr, showName, _active);
  isClickEnable = click;
  AddDragScrollView(scrollView);
}

void ItemShowCompent::UpdateItemByVo(Shared<RoleBagItemVo> itemVo) {
  if (!itemVo) return;
  if (itemVo->bItem) {
    SetItemType(ItemShowType_Item, 0);
    mItemVo = MakeShared<ItemShowVo>(itemVo->iData->id(), 1);
  } else {
    // This id is the piece's own, which FillEquip looks up in RoleBagEquips; the one from eData is
    // that of its row. The count of 1 keeps the number hidden.
    SetItemType(ItemShowType_Equip, itemVo->eInfo->item_info().id());
    mItemVo = MakeShared<ItemShowVo>(itemVo->eData->id(), 1);
  }
  Fill(true, static_cast<bool>(lbItemName), nullptr);
}

void ItemShowCompent::SetItemType(ItemShowType itemType, uint64 id) {
  mShowType = itemType;
  // Cleared for items, since an icon that is reused may still hold the id of a piece of equipment.
  infoId = itemType == ItemShowType_Item ? 0 : id;
}

void ItemShowCompent::Fill(bool _active, bool showName, Handle<ScrollView> scrollView) {
  if (!mItemVo) {
    mShowType = ItemShowType_None;
    return;
  }
  // An icon can be filled many times, so marks of the former item go first; FillItem may then show
  // the effect, the fragment mark or spLLIcon again. SetClaimeState has to come after filling, or
  // this would undo it.
  Show(goClaimed, false);
  Show(goCherishEff, false);
  Show(spFragment, false);
  Show(spLLIcon, false);
  const std::string name = mShowType == ItemShowType_Equip ? FillEquip() : FillItem(scrollView);
  if (lbItemName) {
    lbItemName->SetText(name);
    Show(lbItemName, showName);
  }
  if (lbItemNum) {
    const int32 count = mItemVo->itemNum;
    // 10000 is still written out; 10001 is the first to be shortened. The x goes into the text
    // only where there is no separate lbItemNumX for it.
    const std::string amount = count > 10000 ? Ex::ChangeCurrencyByW(count) : std::to_string(count);
    lbItemNum->SetText(lbItemNumX ? amount : "x" + amount);
    if (lbItemNumX) lbItemNumX->UpdateAnchors();
    Show(lbItemNum, count > 1);
  }
  // An inactive icon is drawn black and, through its collider, takes no clicks.
  for (Handle<Widget> part : {Handle<Widget>(spIcon), Handle<Widget>(spQuality), Handle<Widget>(texIcon)})
    Tint(part, _active ? Color::white : kDark);
  if (auto collider = btnIcon ? btnIcon->Get<Collider>() : nullptr) collider->SetEnabled(_active);
}

// Both give the name; without a row the icon stays as it was.
std::string ItemShowCompent::FillEquip() {
  Show(texIcon, false);
  auto row = DataManager::Instance()->GetEquipInfo(mItemVo->itemId);
  if (!row) return "";
  equipDataInfo = row;
  // Without an id, or when the piece is not in the bag, the row alone gives icon and frame, and
  // the rune grids are not touched.
  auto piece = infoId ? Store()->RoleBagEquips.Or(infoId) : nullptr;
  if (piece)
    EquipBagItem::UpdateEquipIcon(piece, spIcon, spQuality, runeGrid1, runeGrid2);
  else
    UpdateItemIcon(spIcon, IconRes(*row), spQuality, row->quality());
  return GetUIText(row->name());
}

std::string ItemShowCompent::FillItem(Handle<ScrollView> scrollView) {
  auto data = DataManager::Instance();
  auto row = data->GetItemInfo(mItemVo->itemId);
  if (!row) return "";
  // A fragment whose icon_res has a comma takes the sprite branch below, as does one on an icon
  // without texIcon.
  const bool isFragment = row->effect_type() == kSoulCoreFragment && row->icon_res().find(',') == std::string::npos;
  if (row->type() == Proto::Com::IT_SoulCore || (isFragment && texIcon)) {
    Show(texIcon, true);
    Show(spFragment, isFragment);
    // Null when the id has no soul core row; picture and quality then come from the item row.
    // OnClickHandbookSoul reads this member later.
    soulcore = data->GetSoulcoreInfo(mItemVo->itemId);
    SoulCoreBagItem::SetSoulCoreIcon(texIcon, soulcore ? soulcore->icon_res() : row->icon_res());
    if (soulcore) {
      SetItemQuality(spQuality, soulcore->quality(), 1);
      ShowIsCherish(soulcore->is_cherish(), scrollView);
    } else {
      SetItemQuality(spQuality, row->quality());
    }
  } else {
    if (row->type() == Proto::Com::IT_Rune) runeDataInfo = data->GetRuneInfo(mItemVo->itemId);
    Show(texIcon, false);
    UpdateItemIcon(spIcon, IconRes(*row), spQuality, row->quality());
  }
  Show(spLLIcon, row->type() == Proto::Com::IT_FashionFragment);
  return FullName(*row);
}

// --- looks and marks ---

void ItemShowCompent::SetNameAndNumColor() {
  // Works on a filled icon, as it reads mItemVo. The quality stays 0 when no row or core is found.
  int32 quality = 0;
  if (mShowType == ItemShowType_Soulcore) {
    auto core = Store()->SoulCoreBagitems().Or(static_cast<int32>(infoId));
    // Quality 5 takes the colour of 4, because the colour is looked up on the item scale: in
    // FrameOf, 5 is green for items but high_orange for soul cores.
    if (infoId && core) quality = core->sData->quality() == 5 ? 4 : core->sData->quality();
  } else if (mShowType == ItemShowType_Equip) {
    if (auto row = DataManager::Instance()->GetEquipInfo(mItemVo->itemId)) quality = row->quality();
  } else if (mShowType == ItemShowType_Item) {
    if (auto row = DataManager::Instance()->GetItemInfo(mItemVo->itemId)) quality = row->quality();
  }
  Color color = DataManager::Instance()->GetColorByItemQuality(static_cast<ItemOREquipQuality>(quality));
  Tint(lbItemName, color);
  Tint(lbItemNum, color);
  // Shows the name even if the icon was filled with showName false.
  Show(lbItemName, true);
}

void ItemShowCompent::OnClickItem() {
  if (isClickEnable) OpenDetails(this, mShowType, mItemVo ? mItemVo->itemId : 0, infoId);
}

void ItemShowCompent::BindClick() { ::BindClick(btnIcon, On<&ItemShowCompent::OnClickItem>(this)); }

void ItemShowCompent::IsClickEnable(bool flag) {
  isClickEnable = flag;
  // The press effect goes with the flag, so an icon that can't be clicked doesn't react as if it
  // could.
  if (auto effect = btnIcon->Get<PressScale>()) effect->SetEnabled(flag);
}

void ItemShowCompent::SetIconScale(float scale) { object->localScale = Vector3::one * scale; }

void ItemShowCompent::SetIconDepth(int32 depth) {
  mDepth = depth;
  const Handle<Widget> parts[] = {spBg, spIcon, spQuality, texIcon, lbItemName, lbItemNum};
  // Added to each part's own depth, which keeps their order. Two calls with 10 raise the parts by
  // 20, while mDepth holds 10.
  for (auto& part : parts)
    if (part) part->depth += depth;
}

void ItemShowCompent::AddDragScrollView(Handle<ScrollView> scrollView) {
  btnIcon->GetOrAdd<DragScroll>()->scrollView = scrollView;
}

void ItemShowCompent::ShowIsCherish(bool isCherish, Handle<ScrollView> scrollView) {
  if (goCherishEff) return Show(goCherishEff, isCherish && !(goClaimed && goClaimed->ActiveSelf()));
  // The effect is loaded once, for the first item that needs it. The flag is set only for a
  // cherish item, and further calls during the load return here.
  if (!isCherish || std::exchange(isLoadingCherish_, true)) return;
  AttachAsset("arts/effect/$2d_prefeb/$UI_Soulcore/UI_Soulcore_CherishICOBag_eff.prefab", object,
              [self = Handle<ItemShowCompent>(this), scrollView](Handle<SceneObject> effect) {
                self->OnCherishEffect(effect, scrollView);
              });
}

void ItemShowCompent::OnCherishEffect(Handle<SceneObject> effect, Handle<ScrollView> scrollView) {
  goCherishEff = effect;
  // The icon may have been filled anew since.
  auto core = DataManager::Instance()->GetSoulcoreInfo(mItemVo ? mItemVo->itemId : 0);
  // Asks about the current item, not the one the load began for: an icon since refilled with an
  // ordinary item keeps the effect hidden.
  Show(effect, core && core->is_cherish() && !(goClaimed && goClaimed->ActiveSelf()));
  effect->localPosition = {};
  effect->localScale = Vector3::one;
  for (auto& particles : effect->GetAllBelow<ParticleSystem>(true)) {
    // An effSortOrder of 0 leaves the renderers their own order. Another value has to be set
    // before the effect arrives to count here.
    if (auto renderer = particles->Get<ParticleSystemRenderer>(); renderer && effSortOrder != 0)
      renderer->sortingOrder = effSortOrder;
    if (!scrollView) continue;
    auto clip = particles->Add<UiPanelClip>();
    clip->parentUIPanel = scrollView->GetPanel();
    clip->Psystem = particles;
    clip->yOffset = particles->object->name.find("smoke") != std::string::npos ? 0.15f : 0.05f;
    clip->OnStart();
  }
}

void ItemShowCompent::SetLockState(bool isLock) { Show(spLock, isLock); }
void ItemShowCompent::SetClaimeState(bool isClaimed) {
  Show(goClaimed, isClaimed);
  // Taking the mark away does not show the effect again; the next filling does, if the item calls
  // for it.
  if (isClaimed) Show(goCherishEff, false);
}
void ItemShowCompent::ShowEquipTag(bool show) { Show(equipTag, show); }
void ItemShowCompent::SetSpMask(bool isShow) { Show(spMask, isShow); }
void ItemShowCompent::SetFristPassSpActive(bool show) { Show(fristPassSp, show); }
void ItemShowCompent::SetSoulCoreActiveMask(bool show) { Show(soulCoreActiveMask, show); }

void ItemShowCompent::SetHandbookState(bool isCollect) {
  // Things not collected are dimmed, the picture more than its frame. The soul variant below tints
  // texIcon instead, where soul cores are drawn.
  Tint(spIcon, isCollect ? Color::white : Color{0.4f, 0.4f, 0.4f, 1});
  Tint(spQuality, isCollect ? Color::white : Color{0.5f, 0.5f, 0.5f, 1});
}
void ItemShowCompent::SetHandbookSoulState(bool isCollect) {
  Tint(texIcon, isCollect ? Color::white : Color{0.4f, 0.4f, 0.4f, 1});
  Tint(spQuality, isCollect ? Color::white : Color{0.5f, 0.5f, 0.5f, 1});
}

void ItemShowCompent::PlayTween() {
  if (tweenScale) tweenScale->PlayForward();
}

void ItemShowCompent::OnClickHandbookSoul() {
  // Builds an entry from the static row plus preview data made from it, so no owned core is
  // needed.
  auto core = MakeShared<SoulCoreItemVo>();
  core->sData = soulcore;
  core->sInfo = SoulCorePreviewScreen::GetPreviwSoulCoreInfo(soulcore);
  SoulCoreBagScreen::ShowSoulInfoByHandbook(core, false);
}

void ItemShowCompent::Fields(FieldList& f) {
  // goCherishEff is not listed, because ShowIsCherish loads it at run time.
  f("btnIcon", btnIcon)("spIcon", spIcon)("spQuality", spQuality)("lbItemNum", lbItemNum)("lbItemName", lbItemName);
  f("spBg", spBg, Optional)("texIcon", texIcon)("lbItemNumX", lbItemNumX, Optional)("spLock", spLock, Optional);
  f("spLLIcon", spLLIcon, Optional)("equipTag", equipTag, Optional)("spMask", spMask, Optional);
  f("runeGrid1", runeGrid1, Optional)("runeGrid2", runeGrid2, Optional)("fristPassSp", fristPassSp, Optional);
  f("goClaimed", goClaimed, Optional)("spFragment", spFragment, Optional);
  f("soulCoreActiveMask", soulCoreActiveMask, Optional)("tweenScale", tweenScale, Optional);
}
