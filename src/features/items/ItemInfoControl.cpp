/*
 * Fills the detail panel of one item: name, quality, level, texts, icon and the number owned.
 * UpdateItemInfo reads the item's row, keeps it in shown_ and passes what is needed to the Show
 * functions; soul cores take quality and picture from a row of their own where there is one. While
 * the panel is enabled, Refresh_Currency runs ShowCount again for the item in shown_, so the
 * number keeps up with changes made elsewhere.
 */
#include "features/items/ItemInfoControl.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_item.pb.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_item.pb.h"
#include "data/data_rune.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/rows/Icons.h"
#include "data/rows/Items.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/RoleBagItemVo.h"
#include "features/skills/fashion/FashionInfoManager.h"
#include "features/soulcores/bag/SoulCoreBagItem.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"
#include "ui/WidgetTemplates.h"

WIDGET(ItemInfoControl);

void ItemInfoControl::Fields(FieldList& f) {
  DetailControl::Fields(f);
  f("lbItemName", lbItemName)("lbItemQuality", lbItemQuality)("lbItemLevel", lbItemLevel)("lbItemCount", lbItemCount);
  f("spItemIcon", spItemIcon)("spItemIconQualityBg", spItemIconQualityBg)("goInfoQualityBg", goInfoQualityBg);
  f("ttItemIcon", ttItemIcon)("descScrollView", descScrollView, Optional)("lbBaseDesc", lbBaseDesc);
  f("lbFrom", lbFrom, Optional)("lbDesc", lbDesc)("goFromArea", goFromArea, Optional);
  f("goDescArea", goDescArea, Optional)("spFromBlank", spFromBlank, Optional);
}

void ItemInfoControl::Awake() {
  DetailControl::Awake();
  BindClick(btnInfoCloseMask, On<&ItemInfoControl::OnClickClose>(this));
}

// The page below goes on: it buys, sells and uses up.
void ItemInfoControl::OnEnable() {
  MessageDispatcher<UIMsg>::AddListener(UIMsg::Refresh_Currency, On<&ItemInfoControl::ShowCount>(this));
}
void ItemInfoControl::OnDisable() {
  // Must name the same method and object as AddListener, or the listener would stay on.
  MessageDispatcher<UIMsg>::RemoveListener(UIMsg::Refresh_Currency, On<&ItemInfoControl::ShowCount>(this));
}

void ItemInfoControl::OnClickClose() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  Show(btnInfoCloseMask, false);
  Show(this, false);
  close();
}

void ItemInfoControl::UpdateItemInfo(int32 itemId) {
  auto data = DataManager::Instance();
  auto row = data->GetItemInfo(itemId);
  // An unknown id leaves the panel and shown_ on the former item.
  if (!row) return;
  shown_ = row;
  lbItemName->SetText(FullName(*row));
  auto core = row->type() == Proto::Com::IT_SoulCore ? data->GetSoulcoreInfo(itemId) : nullptr;
  const int32 quality = core ? core->quality() : row->quality();
  // Orange soul cores get their quality name from the language table; their colours still go by
  // the number.
  const bool isPrimordial = core && SoulCore_QUALITY{quality} == SoulCore_QUALITY::Orange;
  lbItemQuality->SetText(isPrimordial ? GetUIText("DrawPanel_yuanchu") : data->GetEquipQualityName(quality));
  SetTxt(lbItemLevel, row->require_level());
  lbDesc->SetText(GetUIText(row->desc()));
  auto rune = RuneOf(*row);
  ShowDescription(rune ? RoleBagItemVo::EffectOf(*rune) : GetUIText(row->basedesc()));
  ShowIcon(*row);
  // Reads shown_, so it has to come after the assignment above.
  ShowCount();
  SetInfoQuality(quality, row->type() == Proto::Com::IT_SoulCore);
  if (descScrollView) descScrollView->ResetPosition();
}

// What follows the mark in a text says where the item comes from.
void ItemInfoControl::ShowDescription(const std::string& text) {
  static constexpr std::string_view kMark = "\n来源";
  // Without lbFrom the text is not split, and lbBaseDesc shows all of it, source included.
  const size_t at = lbFrom ? text.find(kMark) : std::string::npos;
  lbBaseDesc->SetText(text.substr(0, at));
  Show(goFromArea, at != std::string::npos);
  std::string from;
  if (at != std::string::npos) {
    // At first start is on the colon's first byte. The loop steps over that byte and any UTF-8
    // continuation bytes (10xxxxxx), so a one-byte and a three-byte colon both work.
    size_t start = at + kMark.size();  // and behind the colon
    while (++start < text.size() && (text[start] & 0xC0) == 0x80) continue;
    from = start < text.size() ? text.substr(start) : "";
  }
  if (lbFrom) lbFrom->SetText(from);
  if (spFromBlank) spFromBlank->UpdateAnchors();

  // Gives the y of a label's lower edge, taking its position as its top: y -20, height 60 and
  // scale 1 give -80.
  auto below = [](const Label& label) {
    return label.object->localPosition.y - static_cast<float>(label.Height()) * label.object->localScale.y;
  };
  constexpr float kGap = 46;
  if (!goDescArea) return;
  // With that edge at -80 and no source, the description area goes to -80 - 46 = -126. With a
  // source label 24 high at scale 1, it goes to -80 - 24 - 46 = -150.
  if (from.empty()) return TransformExtension::SetLocalY(goDescArea, below(*lbBaseDesc) - kGap);
  TransformExtension::SetLocalY(goFromArea, below(*lbBaseDesc));
  TransformExtension::SetLocalY(
      goDescArea,
      goFromArea->localPosition.y - static_cast<float>(lbFrom->Height()) * lbFrom->object->localScale.y - kGap);
}

// Clothes hang in the wardrobe. Runes have a bag of their own, and count in pieces of equipment, too.
static int32 Owned(const Data::Item& row) {
  auto store = Store();
  // Each owned piece of clothing whose DataId equals effect_value counts as one.
  if (row.type() == Proto::Com::IT_Fashion)
    return static_cast<int32>(
        std::ranges::count(store->FashionInfo()->FashionInfoList(), row.effect_value(), &FashionInfo::DataId));
  int32 runes = 0;
  // The sizes of the stacks are added up: stacks of 3 and 2 give 5, plus what the role bag
  // reports.
  for (auto& [id, stack] : store->RoleRuneItems)
    if (stack->rInfo->item_info().data_id() == row.id()) runes += stack->rInfo->item_info().overlap_count();
  return runes + store->GetRoleBagItemVoQtyByDataId(row.id());
}

void ItemInfoControl::ShowIcon(const Data::Item& row) {
  const bool isSoulCore = row.type() == Proto::Com::IT_SoulCore;
  // The panel is reused for item after item, so each widget is switched both ways.
  spItemIcon->SetEnabled(!isSoulCore);
  ttItemIcon->SetEnabled(isSoulCore);
  spItemIconQualityBg->SetEnabled(isSoulCore);
  if (isSoulCore) {
    auto core = DataManager::Instance()->GetSoulcoreInfo(row.id());
    return SoulCoreBagItem::SetSoulCoreIcon(ttItemIcon, core ? core->icon_res() : row.icon_res());
  }
  ItemShowCompent::SetItemIcon(spItemIcon, IconRes(row));
}

void ItemInfoControl::ShowCount() {
  // A currency message can come before an item has been shown.
  if (!shown_) return;
  const bool isSoulCore = shown_->type() == Proto::Com::IT_SoulCore;
  const auto atOnce = {kActivity, kExperience, kCampExperience, kSeasonExperience};  // nobody has any lying about
  Show(lbItemCount, !std::ranges::count(atOnce, shown_->id()));
  SetTxt(lbItemCount, isSoulCore ? Store()->GetSoulCoreNumById(shown_->id()) : Owned(*shown_));
}

void ItemInfoControl::SetInfoQuality(int32 quality, bool isSoulCore) {
  Color color;
  std::string background, frame;
  // The two quality enums select different overloads, so the same number may give a soul core
  // another colour than an item.
  if (isSoulCore)
    DataManager::GetQualityInfoColor(SoulCore_QUALITY(quality), color, background, frame);
  else
    DataManager::GetQualityInfoColor(ItemOREquipQuality(quality), color, background, frame);
  lbItemName->color = lbItemQuality->color = color;
  goInfoQualityBg->spriteName = background;
  spItemIconQualityBg->spriteName = frame;
}
