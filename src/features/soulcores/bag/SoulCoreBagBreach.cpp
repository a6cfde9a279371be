/*
 * Runs the panel where a core gains a star in exchange for up to three others, and its sublimation
 * variant, which differs in texts, sound, red point and the cores offered. SetUp creates the
 * places and has to come first; UpdatePanel then gives lstChooseItems one entry for each place in
 * use. From there entry i of that list and item i of breachSelectItems_ belong together, with 0
 * for an empty place. A tapped core passes through SelectItem, Fits and Put, ShowChoice redraws
 * the result, and Send hands the ids to the server.
 */
#include "features/soulcores/bag/SoulCoreBagBreach.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_soulcore.pb.h"
#include "data/data_soulcore_starup.pb.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/SoulCoreMaterialItem.h"
#include "features/soulcores/bag/SoulCoreBagCultivate.h"
#include "features/soulcores/bag/SoulCoreBagInfo.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"
#include "net/send/SoulCores.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"

void SoulCoreBreachControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("lbSoulcoreTitle", lbSoulcoreTitle)("btnBreachSure", btnBreachSure)("lbBreachSure", lbBreachSure, Optional);
  f("btnBreachSureNoChoose", btnBreachSureNoChoose)("lbBreachSureNoChoose", lbBreachSureNoChoose, Optional);
  f("breachSelectGrid", breachSelectGrid)("LbCurrNum", LbCurrNum);
  f("breachSelectSoulCoreItems", breachSelectSoulCoreItems, 3)("unSelectRedPoint", unSelectRedPoint, Optional);
  f("selectRedPoint", selectRedPoint, Optional);
}

const SoulCoreBagBreach::Words& SoulCoreBagBreach::Says() const {
  static constexpr Words kWords = {"soulcore_Breach", "soulcore_BreachSure", "soulcore_breachmaterial",
                                   "PushTipPleasePutCorrectSoulcore"};
  return kWords;
}
const SoulCoreBagBreach::Words& SoulCoreBagSublimation::Says() const {
  // Without a misfit text, SelectItem stays silent when a core fits nowhere.
  static constexpr Words kWords = {"SoulCoreSublimation", "soulcore_FuseSure", "soulcore_Sublimationmaterial", nullptr};
  return kWords;
}
void SoulCoreBagBreach::Sound() const { SoundManager::PlayUISound(UISoundID::SoulStarUp); }
void SoulCoreBagSublimation::Sound() const { SoundManager::PlayUISound(UISoundID::SoulAwakeUp); }
bool SoulCoreBagBreach::HasRedPoint() const {
  return RedPointManager::Instance()->SoulCoreRedPointState().CheckPoint(Grown()->sInfo->Id,
                                                                         SoulCoreRedPointPos::EquipSoulCoreCanUpgrade);
}
void SoulCoreBagBreach::Offer() { Store()->LstSoulCoreOrderAssistBreachRefresh(lstChooseItems); }
void SoulCoreBagSublimation::Offer() { Store()->LstSoulCoreOrderAssistSublimationRefresh(lstChooseItems); }

void SoulCoreBagBreach::SetUp() {
  auto& c = *mControl;
  for (auto& control : c.breachSelectSoulCoreItems) {
    auto item = control->Add<SoulCoreBreachChooseItem>();
    item->mControl = control;
    item->rowIndex = -1;
    // The size is read before the push, so columns count from 1 while the index in the vector
    // counts from 0.
    item->colIndex = static_cast<int32>(breachSelectItems_.size()) + 1;
    breachSelectItems_.push_back(item);
  }
  BindClick(c.btnBreachSure, On<&SoulCoreBagBreach::OnClickBreachSure>(this));
  BindClick(c.btnBreachSureNoChoose, On<&SoulCoreBagBreach::OnClickBreachSureNoChoose>(this));
  const Words& words = Says();
  // Both confirm buttons carry the same words, so that ShowChoice can swap one for the other
  // without the text changing.
  SetTxt(c.lbSoulcoreTitle, GetUIText(words.title));
  SetTxt(c.lbBreachSure, GetUIText(words.sure));
  SetTxt(c.lbBreachSureNoChoose, GetUIText(words.sure));
}

// A star asks for groups of cores; each has one place.
void SoulCoreBagBreach::UpdatePanel() {
  // The old choice goes first; otherwise its ids would still count as chosen and shift the entries
  // away from their places.
  lstChooseItems.clear();
  Offer();
  // Costs stand in the row of the star to be reached: a core at star 2 reads row 3.
  auto row = DataManager::Instance()->GetSoulcoreStarupInfo(Grown()->sInfo->StarLv + 1);
  const std::array<std::array<int32, 3>, 3> groups = {
      {{row->consunm1_type(), row->consum1_star(), row->consum1_count()},
       {row->consunm2_type(), row->consum2_star(), row->consum2_count()},
       {row->consunm3_type(), row->consum3_star(), row->consum3_count()}}};
  size_t places = 0;
  for (auto& [type, star, count] : groups) {
    // Groups without a count are skipped and later ones move up: counts of 1, 0 and 1 fill places
    // 0 and 1.
    if (count <= 0 || places >= breachSelectItems_.size()) continue;
    auto& item = breachSelectItems_[places++];
    item->consum_type = type;
    item->consum_star = star;
    item->UpdateSoulCoreItem(nullptr);
    lstChooseItems.push_back(0);
  }
  for (size_t i = 0; i < breachSelectItems_.size(); i++) {
    Show(breachSelectItems_[i], i < places);
    // The line stands between places, so the last one in use has none: with two places only the
    // first shows it.
    Show(mControl->breachSelectSoulCoreItems[i]->spLine, i + 1 < places);
  }
  mControl->breachSelectGrid->Reposition();
  Details()->UpdateSoulCoreInfo(Grown(), SoulCorepBagPanelType::SoulCoreBreach);
  // The list is drawn after Offer has been called and the places are set.
  soulCoreCultivate->UpdateBagRows(true);
  ShowCount();
  ShowChoice();
}

// ---- Choosing

bool SoulCoreBagBreach::Fits(const SoulCoreItemVo& core, const SoulCoreBreachChooseItem& place) const {
  using Place = SoulCoreBreachChooseItem;
  const Data::Soulcore &row = *core.sData, &its = *Grown()->sData;
  const bool isOfQuality = row.quality() == its.quality();
  // A breach material is not asked for its stars. It fits a place for any core, and every other
  // place if it has the quality of the grown core, even one that wants the same figure.
  if (row.type() == SoulCoreUtils::kBreachMaterial) return place.consum_type == Place::Any || isOfQuality;
  // Other cores need the stars and the kind: where three stars and the same figure are asked for,
  // a core of that figure with two stars fails.
  return core.sInfo->StarLv >= place.consum_star && (place.consum_type != Place::SameQuality || isOfQuality) &&
         (place.consum_type != Place::SameFigure || SoulCoreUtils::IsSameFigure(row, its));
}

bool SoulCoreBagBreach::SelectItem(int32 id) {
  // Tapping a chosen core takes it out again. Its entry becomes 0 and the others keep their
  // places.
  if (IsChosen(id)) {
    Put(static_cast<size_t>(std::ranges::find(lstChooseItems, id) - lstChooseItems.begin()), nullptr);
    ShowChoice();
    return false;
  }
  auto core = Store()->GetSoulCoreBagItemVoById(id);
  std::optional<size_t> place;  // an empty one, or else the first
  // Counting down leaves the lowest match: with 5, 0, 0 and all fitting, place 1 wins. When all
  // are taken, place 0 is replaced. An id that is not in the bag skips the loop.
  for (size_t i = lstChooseItems.size(); core && i-- > 0;)
    if (Fits(*core, *breachSelectItems_[i]) && (!place || !lstChooseItems[i] || lstChooseItems[*place])) place = i;
  if (!place) {
    if (Says().misfit) Tip(Says().misfit);
    return false;
  }
  Put(*place, core);
  soulCoreCultivate->OnSoulcoreSelect(breachSelectItems_[*place]->object);
  ShowChoice();
  return true;
}

void SoulCoreBagBreach::Put(size_t place, Shared<SoulCoreItemVo> core) {
  // Entry and picture change together here, so the two lists cannot drift apart.
  lstChooseItems[place] = core ? core->sInfo->Id : 0;
  breachSelectItems_[place]->UpdateSoulCoreItem(core);
}

// An empty list contains no 0 either, so it needs its own check to keep a star without groups from
// being confirmed.
bool SoulCoreBagBreach::IsComplete() const { return !lstChooseItems.empty() && !Has(lstChooseItems, 0); }

void SoulCoreBagBreach::ShowChoice() {
  auto& c = *mControl;
  const bool isComplete = IsComplete();
  // Ids of 7, 0 and 9 are shown as 2 of 3.
  const auto filled = lstChooseItems.size() - static_cast<size_t>(std::ranges::count(lstChooseItems, 0));
  SetTxt(c.LbCurrNum, GetUIText(Says().count, {std::to_string(filled), std::to_string(lstChooseItems.size())}));
  Show(c.btnBreachSure, isComplete);
  Show(c.btnBreachSureNoChoose, !isComplete);
  const int32 next = Grown()->sInfo->StarLv + 1;
  // The values of the next star appear only once every place is filled, and go away again when a
  // core is taken out.
  isComplete ? ShowProspect(next) : ShowNoProspect();
  if (isComplete)
    Details()->SetSoulcoreLvMax(DataManager::Instance()->GetSoulcoreMaxLvInStar(next, Grown()->sData->quality()), true,
                                false);
  const bool isMarked = HasRedPoint();
  Show(c.unSelectRedPoint, isMarked);
  Show(c.selectRedPoint, isMarked);
  UpdateSelected();
}

// ---- Doing it

void SoulCoreBagBreach::OnClickBreachSure() {
  Click();
  if (IsComplete()) AskThen(On<&SoulCoreBagBreach::Send>(this));
}
void SoulCoreBagBreach::OnClickBreachSureNoChoose() {
  Click();
  Tip("PushTipPleasePutCorrectSoulcoreToCost");
}
void SoulCoreBagBreach::Send() {
  Sound();
  // No entry is 0 at this point, as the click checked for completeness. The chosen ids stay in the
  // list, where FollowBag can later see that they have been used up.
  CClientSendMessage::SendSoulcoreUpgradeReq(Grown()->sInfo->Id, lstChooseItems);
}
