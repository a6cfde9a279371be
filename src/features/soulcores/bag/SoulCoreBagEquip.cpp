/*
 * Runs the list from which a soul core is picked for a skill's socket. ShowEquipPanel resets the
 * sort, the tab and the selection, then UpdateBagRows fills the rows and passes the selected core
 * to the info panel. The sort and the type of the panel in front are statics of
 * SoulCoreBagCultivate and the selection is one of SoulCoreBagItem, so a change here is seen
 * wherever those are read. SetUpSoulCoreBag has to come first, since the other methods use
 * mControl without a test. While enabled, the panel follows Refresh_Currency to keep up with the
 * store.
 */
#include "features/soulcores/bag/SoulCoreBagEquip.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_soulcore.pb.h"
#include "features/skills/SkillLinkScreen.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/bag/SoulCoreBagCultivate.h"
#include "features/soulcores/bag/SoulCoreBagInfo.h"
#include "features/soulcores/bag/SoulCoreBagItem.h"
#include "features/soulcores/bag/SoulCoreBagScreen.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"

using enum SoulCorepBagPanelType;
using List = SoulCoreBagCultivate;

void SoulCoreBagEquipControl::Fields(FieldList& f) {
  // Five tabs, to match the five words of kTypes in Start and the offsets that Shown adds.
  f("btnClose", btnClose)("tgTypes", tgTypes, 5)("lbTypes", lbTypes, 5)("rows", rows)("lbBagStatistic", lbBagStatistic);
  f("btnSort", btnSort)("lbSort", lbSort)("btnSortOrder", btnSortOrder)("lbSortOrder", lbSortOrder);
  f("soulCoreInfoControl", soulCoreInfoControl)("lbSoulCoreCost", lbSoulCoreCost)("spSoulCoreSelect", spSoulCoreSelect);
  f("spIsEquip", spIsEquip)("spSoulCoreRedpoint", spSoulCoreRedpoint)("spProtected", spProtected);
  f("goFetterSign", goFetterSign)("spFetterIcon", spFetterIcon, Optional)("goSoulSkillSign", goSoulSkillSign);
  f("spSoulSkillIcon", spSoulSkillIcon, Optional);
}

void SoulCoreBagEquip::SetUpSoulCoreBag() {
  if (!mControl) mControl = Get<SoulCoreBagEquipControl>();
  mSoulCoreBagInfo = mControl->soulCoreInfoControl->Add<SoulCoreBagInfo>();
  mSoulCoreBagInfo->mControl = mControl->soulCoreInfoControl;
  if (mControl->spFetterIcon) CommonUtil::PictureSwitch(mControl->spFetterIcon, "pic_JiBan");
  if (mControl->spSoulSkillIcon) CommonUtil::PictureSwitch(mControl->spSoulSkillIcon, "pic_HunJi");
}

void SoulCoreBagEquip::Start() {
  auto& c = *mControl;
  static constexpr const char* kTypes[] = {"all_soulcorebag", "attack_soulcorebag", "defend_soulcorebag",
                                           "resume_soulcorebag", "skill_soulcorebag"};
  BindClick(c.btnClose, On<&SoulCoreBagEquip::OnClickClose>(this));
  BindClick(c.btnSort, On<&SoulCoreBagEquip::OnClickSort>(this));
  BindClick(c.btnSortOrder, On<&SoulCoreBagEquip::OnClickSortOrder>(this));
  for (size_t i = 0; i < c.tgTypes.size(); i++) {
    BindClick(c.tgTypes[i], {this, [this, i] { Choose(i); }});
    if (i < c.lbTypes.size()) SetTxt(c.lbTypes[i], GetUIText(kTypes[i]));
  }
}

// The number of the tab is added to Cultivate_All, so the values of the enum have to follow it in
// the order of the tabs: tab 2 gives Cultivate_All + 2. A new tab needs its value in the same
// place.
SoulCoreBagShowType SoulCoreBagEquip::Shown() const {
  return static_cast<SoulCoreBagShowType>(static_cast<int32>(SoulCoreBagShowType::Cultivate_All) +
                                          static_cast<int32>(type_));
}
int32 SoulCoreBagEquip::Count() const { return Store()->GetSoulCoreCountByBagType(Shown(), List::sBagSortType); }

void SoulCoreBagEquip::ShowEquipPanel() {
  auto& c = *mControl;
  auto store = Store();
  object->SetActive(true);
  List::sBagSortType = SoulCoreSortType::BagSortType_Quality;
  List::sShowsMaterials = false;
  List::sBagSortOrder = SoulCoreSortOrder::BagSortOrder_Positive;
  ShowSort();
  // FollowBag does nothing unless this value stands, and OnDisable takes it back.
  List::sCultivatePanelType = SoulCoreEquip;  // what completes a bond comes first
  type_ = 0;
  c.tgTypes[0]->SetValue(true);
  store->LstSoulCoreOrderAssistEquipRefresh();
  // With nothing selected, UpdateBagInfo picks a core itself, so this has to come before
  // UpdateBagRows.
  SoulCoreBagItem::SetSelect(nullptr);
  UpdateBagRows();
  ShowCounts();
}

void SoulCoreBagEquip::ShowCounts() {
  auto& c = *mControl;
  auto store = Store();
  // Counts the whole bag whichever tab is open, unlike Count, because it is set against the
  // capacity of the bag: 35 cores of 200 read as "35/200".
  const int32 count = store->GetSoulCoreCountByBagType(SoulCoreBagShowType::Cultivate_All, List::sBagSortType);
  SetTxt(c.lbSoulCoreCost,
         std::to_string(store->SoulCoresCost) + "[C4A569]/" + std::to_string(store->SoulCoresCostMax()));
  SetTxt(c.lbBagStatistic, std::to_string(count) + "[b7b2ad]/" + std::to_string(store->MaxSoulCoreBagNum));
}

// The core that he has placed sits there, though the answer was lost.
static bool IsPlacedUnheard() {
  // Holds only while a core is asked for and no infoTarget is set. It then looks up the socket by
  // link, position and index, and compares the id of the core found there.
  auto asked = Store()->infoSelect;
  if (!asked || Store()->infoTarget) return false;
  auto there = Store()->GetSoulCoreSkilllinkItemVoByPos(asked->link_id, asked->pos_id, asked->index);
  return there && there->id == asked->id;
}

// The shop above may have sold cores.
void SoulCoreBagEquip::FollowBag() {
  if (List::sCultivatePanelType != SoulCoreEquip) return;
  // The placing is finished here as if the answer had come: the request is cleared first, then the
  // screen is told, and the list is not refreshed.
  if (auto screen = GameUIRoots::Get<SkillLinkScreen>(); screen && IsPlacedUnheard()) {
    Store()->ChangeSoulCoreInfo(nullptr, nullptr);
    return screen->OnSoulCorePlaced();
  }
  Store()->LstSoulCoreOrderAssistEquipRefresh();
  mControl->rows->Refresh(Shown(), SoulCoreEquip, Count());
  // The details are filled again only if none are shown or the store no longer gives the same core
  // for the selected id, as after a sale.
  auto told = mSoulCoreBagInfo->mItemInfo;  // stays as it is: one of its skills may be read
  if (!told || told != Store()->GetSoulCoreBagItemVoById(SoulCoreBagItem::s_SelectBagItem.id)) UpdateBagInfo();
  ShowCounts();
}

void SoulCoreBagEquip::UpdateBagRows() {
  // The rows come first, because UpdateBagInfo reads their cells to choose a core.
  mControl->rows->ShowFrom(Shown(), SoulCoreEquip, Count());
  UpdateBagInfo();
}

// The first core that may be placed, and that no other skill would lose.
Handle<SoulCoreBagItem> SoulCoreBagEquip::ScrollToFree() {
  // Rows and columns count from 1, in the order of the list, so the first hit is the one nearest
  // the top. Places without a core are passed over.
  auto store = Store();
  for (int32 row = 1; row <= mControl->rows->limit; row++)
    for (int32 column = 1; column <= SoulCoreBagScreen::s_GridNumPreRow; column++) {
      auto core = store->GetSoulCoreInfoByPos(row, column, Shown(), -1);
      // The question is put by data id and layer, not by the id of the single core, so two copies
      // of one core on the same layer get the same answer.
      if (core && !store->GetSoulCoreWearInSkillByLayer(core->sData->id(), core->sData->layer()))
        return mControl->rows->ScrollTo(row, column);
    }
  return nullptr;
}

void SoulCoreBagEquip::UpdateBagInfo() {
  const auto cells = mControl->rows->Cells();
  if (cells.empty()) {
    SoulCoreBagItem::SetSelect(nullptr);
    return mSoulCoreBagInfo->UpdateSoulCoreInfo(nullptr, SoulCoreEquip);
  }
  // A selection that is already there is kept. Otherwise the first free core is taken, or the
  // first cell if all are in use.
  if (!SoulCoreBagItem::s_SelectBagItem.id) {
    auto free = ScrollToFree();
    SoulCoreBagItem::SetSelect(free ? free : cells[0]);
  }
  mSoulCoreBagInfo->UpdateSoulCoreInfo(Store()->GetSoulCoreBagItemVoById(SoulCoreBagItem::s_SelectBagItem.id),
                                       SoulCoreEquip);
}

void SoulCoreBagEquip::Choose(size_t type) {
  // A click on the open tab gets another sound and ends at the next line, which keeps the
  // selection and the place in the list.
  SoundManager::PlayUISound(type == type_ ? UISoundID::NoClick : UISoundID::BtnNormalClick);
  if (std::exchange(type_, type) == type) return;
  SoulCoreBagItem::SetSelect(nullptr);
  UpdateBagRows();
}

void SoulCoreBagEquip::ShowSort() {
  SetTxt(mControl->lbSort, GetUIText(List::SortKey(List::sBagSortType)));
  SetTxt(mControl->lbSortOrder, GetUIText(List::OrderKey(List::sBagSortOrder)));
}
void SoulCoreBagEquip::OnClickSort() {
  Click();
  List::sBagSortType = List::NextSort(List::sBagSortType);
  ShowSort();
  // Only another sort type makes the store sort again; OnClickSortOrder just lays the rows out
  // anew. Neither drops the selected core.
  Store()->LstSoulCoreCultivateOrderAssistSort();
  UpdateBagRows();
}
void SoulCoreBagEquip::OnClickSortOrder() {
  Click();
  List::sBagSortOrder = List::OtherOrder(List::sBagSortOrder);
  ShowSort();
  UpdateBagRows();
}

void SoulCoreBagEquip::OnEnable() {
  MessageDispatcher<UIMsg>::AddListener(UIMsg::Refresh_Currency, On<&SoulCoreBagEquip::FollowBag>(this));
}
void SoulCoreBagEquip::OnDisable() {
  MessageDispatcher<UIMsg>::RemoveListener(UIMsg::Refresh_Currency, On<&SoulCoreBagEquip::FollowBag>(this));
  // Reset only if it is still this panel's own value, so that another panel that has come to the
  // front meanwhile keeps its own.
  if (List::sCultivatePanelType == SoulCoreEquip) List::sCultivatePanelType = None;
}

void SoulCoreBagEquip::OnClickClose(Handle<SceneObject> btn) {
  if (btn) SoundManager::PlayUISound(UISoundID::BtnBack);
  if (auto screen = GameUIRoots::Get<SkillLinkScreen>()) screen->ShowSoulCoreCost(true);
  Store()->soulCoreSelect = nullptr;
  object->SetActive(false);
}
