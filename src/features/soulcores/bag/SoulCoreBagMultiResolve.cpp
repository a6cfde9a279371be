/*
 * Lets the player choose many cores, shows what they would yield together and asks the server to
 * break them down. The choice lives in lstChooseItems: clicks on cells, the box for qualities, a
 * cancel and a fresh start of the page change it, and each of them calls ShowGains afterwards so
 * that buttons and yields agree with it. Changes that concern more than one cell also have the
 * owning page draw its rows again. Confirming leads to Send, by way of a warning if a core of
 * higher quality is among the chosen.
 */
#include "features/soulcores/bag/SoulCoreBagMultiResolve.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_soulcore.pb.h"
#include "features/items/ItemShowCompent.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/bag/SoulCoreBagCultivate.h"
#include "features/soulcores/bag/SoulCoreBagScreen.h"
#include "features/soulcores/bag/SoulCoreBagScreenControl.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"
#include "net/send/SoulCores.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/widgets/MainButton.h"

// Ties each name to its member, after those of the base class. What is marked Optional may be
// absent, so code that uses it has to cope with that.
void SoulCoreMultiResolveControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("lbMultiResolveTitle", lbMultiResolveTitle)("btnMultiResolveSure", btnMultiResolveSure);
  f("lbMultiResolveSure", lbMultiResolveSure, Optional)("btnMultiResolveCancel", btnMultiResolveCancel);
  f("lbMultiResolveCancel", lbMultiResolveCancel, Optional)("multiResolveItemGainGrid", multiResolveItemGainGrid);
  f("lbMultiResolveNoChoose", lbMultiResolveNoChoose)("multiResolveQualitysTips", multiResolveQualitysTips);
  f("lbMultiResolveQualitysTips", lbMultiResolveQualitysTips, Optional)("lbQualitys", lbQualitys, 4);
  // Four toggles and four labels, to match the four flags of isQualityChosen_; all three are read
  // with the same index.
  f("btnMultiResolveQualitys", btnMultiResolveQualitys, 4)("btnMultiResolveQualitysSure", btnMultiResolveQualitysSure);
  f("lbMultiResolveQualitysSure", lbMultiResolveQualitysSure, Optional);
  f("btnMultiResolveQualitysCancel", btnMultiResolveQualitysCancel);
  f("lbMultiResolveQualitysancel", lbMultiResolveQualitysancel, Optional);
}

void SoulCoreBagMultiResolve::SetUp() {
  auto& c = *mControl;
  auto text = [](Handle<Label> label, const std::string& key) { SetTxt(label, GetUIText(key)); };
  BindClick(c.btnMultiResolveSure, On<&SoulCoreBagMultiResolve::OnClickSure>(this));
  BindClick(c.btnMultiResolveCancel, On<&SoulCoreBagMultiResolve::OnClickCancel>(this));
  BindClick(c.btnMultiResolveQualitysSure, On<&SoulCoreBagMultiResolve::OnClickQualitiesSure>(this));
  BindClick(c.btnMultiResolveQualitysCancel, {this, [this] {
                                                Click();
                                                // Closing the box this way leaves the chosen cores
                                                // alone. The ticks stay as they are until
                                                // UpdatePanel clears them.
                                                ShowQualities(false);
                                              }});
  // Toggle, label and flag share the index, while the text keys count from 1: index 0 takes
  // MultiResolveQualitys1. The handler captures the index by value because it outlives the loop.
  for (size_t i = 0; i < c.btnMultiResolveQualitys.size(); i++) {
    BindClick(c.btnMultiResolveQualitys[i], {this, [this, i] { OnClickQuality(i); }});
    text(c.lbQualitys.at(i), "MultiResolveQualitys" + std::to_string(i + 1));
  }
  text(c.lbMultiResolveTitle, "MultiResolveTitle");
  text(c.lbMultiResolveSure, "MultiResolveSure");
  text(c.lbMultiResolveCancel, "itemGainShowTipsPreviewCancel");
  text(c.lbMultiResolveNoChoose, "MultiResolveNoChoose");
  text(c.lbMultiResolveQualitysTips, "MultiResolveQualitysTips");
  text(c.lbMultiResolveQualitysSure, "itemGainShowTipsPreviewSure");
  text(c.lbMultiResolveQualitysancel, "itemGainShowTipsPreviewCancel");
  Show(c.multiResolveQualitysTips, false);
}

void SoulCoreBagMultiResolve::Offer() { Store()->LstSoulCoreOrderAssistMultiResolvesRefresh(); }
// Starts the page anew. The choice, the flags and the visible ticks are cleared together, and the
// store's list is refreshed before the rows are laid out from it.
void SoulCoreBagMultiResolve::UpdatePanel() {
  lstChooseItems.clear();
  isQualityChosen_ = {};
  for (auto& toggle : mControl->btnMultiResolveQualitys) toggle->SetValue(false);
  Offer();
  soulCoreCultivate->UpdateBagRows(true);
  ShowGains();
}

// Turns the choice of one core around and returns whether it is chosen now, so that the caller can
// mark its cell.
bool SoulCoreBagMultiResolve::SelectItem(int32 id) {
  const bool isAdded = !IsChosen(id);
  if (isAdded)
    lstChooseItems.push_back(id);
  else
    std::erase(lstChooseItems, id);
  ShowGains();
  return isAdded;
}

// Adds up the yield by item. A core names up to two items, and an item id of 0 or less means that
// slot is unused. Two cores that give 3 and 5 of the same item end as one entry of 8, whichever
// slot it came from.
Map<int32, int32> SoulCoreBagMultiResolve::GainsOf(const std::vector<Shared<SoulCoreItemVo>>& cores) {
  Map<int32, int32> gains;
  for (auto& core : cores) {
    const Data::Soulcore& row = *core->sData;
    if (row.soulcore_broke1() > 0) gains[row.soulcore_broke1()] += row.broke1_count();
    if (row.soulcore_broke2() > 0) gains[row.soulcore_broke2()] += row.broke2_count();
  }
  return gains;
}

void SoulCoreBagMultiResolve::ShowGains() {
  auto& c = *mControl;
  Show(c.multiResolveItemGainGrid, !lstChooseItems.empty());
  Show(c.lbMultiResolveNoChoose, lstChooseItems.empty());
  MarkMain(*c.btnMultiResolveSure, !lstChooseItems.empty());
  Show(c.btnMultiResolveCancel, !lstChooseItems.empty());  // escape, which presses it, then leaves the page
  // With nothing chosen the button stands alone in the middle. Otherwise it mirrors the cancel
  // button: if that one is at 120, this one goes to -120.
  c.btnMultiResolveSure->localPosition.x = lstChooseItems.empty() ? 0 : -c.btnMultiResolveCancel->localPosition.x;
  if (!lstChooseItems.empty()) ItemShowCompent::ShowItemsGain(c.multiResolveItemGainGrid, GainsOf(Chosen()), 0.95f);
}

// ---- By quality

void SoulCoreBagMultiResolve::ShowQualities(bool isShown) {
  Show(mControl->multiResolveQualitysTips, isShown);
  // The mask belongs to the whole screen, so it has to be switched together with the box.
  Show(soulCoreCultivate->soulCoreBag->control->btnTipsCloseMask, isShown);
}
void SoulCoreBagMultiResolve::OnClickQuality(size_t quality) {
  Click();
  // The flag is what counts, and the toggle is set to follow it. Nothing is chosen until the box
  // is confirmed.
  isQualityChosen_.at(quality) = !isQualityChosen_.at(quality);
  mControl->btnMultiResolveQualitys[quality]->SetValue(isQualityChosen_.at(quality));
}

// The listed cores of these qualities, in place of those that were chosen among them.
void SoulCoreBagMultiResolve::OnClickQualitiesSure() {
  Click();
  ShowQualities(false);
  for (auto& core : Store()->GetSoulCoreItems(SoulCoreBagCultivate::sBagShowType)) {
    // Qualities are held within 1 to 4 before they become an index, so a core of quality 6 follows
    // the fourth toggle.
    const int32 id = core->sInfo->Id, quality = std::clamp(core->sData->quality(), 1, 4);
    // Removed first in any case, so a core that was chosen already does not enter twice, and one
    // whose quality is not ticked drops out. Chosen cores outside the shown category are not
    // touched.
    std::erase(lstChooseItems, id);
    if (isQualityChosen_.at(static_cast<size_t>(quality - 1))) lstChooseItems.push_back(id);
  }
  ShowGains();
  soulCoreCultivate->UpdateBagRows(false);
}

// ---- Doing it

static bool IsOfValue(const Shared<SoulCoreItemVo>& core) { return core->sData->quality() >= 3; }

void SoulCoreBagMultiResolve::OnClickSure() {
  auto chosen = Chosen();
  if (chosen.empty()) return Refuse("MultiResolveNoChoose");
  // This thins out a local list that is meant for the warning. Send works on lstChooseItems, so
  // the cores of quality 1 and 2 still go along.
  std::erase_if(chosen, [](auto& core) { return !IsOfValue(core); });
  if (chosen.empty()) return Send();
  soulCoreCultivate->soulCoreBag->SoulCoreResolveWarning(On<&SoulCoreBagMultiResolve::Send>(this), chosen);
}
// Reached directly, or from the warning once the player agrees. It sends the whole choice and
// leaves the list as it is.
void SoulCoreBagMultiResolve::Send() {
  SoundManager::PlayUISound(UISoundID::GetRewards);
  CClientSendMessage::SendSoulcoreBreakdownReq(lstChooseItems);
}
void SoulCoreBagMultiResolve::OnClickCancel() {
  Click();
  // Cancel gives up the choice, not the page: the rows are refreshed without their marks and the
  // list keeps its place.
  lstChooseItems.clear();
  ShowGains();
  soulCoreCultivate->UpdateBagRows(false);
}
