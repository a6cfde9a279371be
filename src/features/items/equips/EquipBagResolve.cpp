// Breaking down many pieces at once: the plain ones by quality, precious ones one by one.
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_item.pb.h"
#include "data/data_equip.pb.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/RoleBagItemVo.h"
#include "features/items/equips/EquipBagItem.h"
#include "features/items/equips/EquipBagScreen.h"
#include "features/items/equips/EquipBagScreenControl.h"
#include "features/quests/DailyTaskManager.h"
#include "net/NetDataMgr.h"
#include "net/send/Equips.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/widgets/MainButton.h"

using enum EquipBagPanelType;
using enum EquipBagShowType;
using enum UISoundID;

// Chosen qualities below this are broken down at once by DoMultiFenJie. Choosing this one opens a
// list in which the pieces are picked by hand.
constexpr int32 kPrecious = 4;  // quality

// The daily task counts pieces, not requests, and is recorded on sending, without waiting for an
// answer.
static void Resolve(const std::vector<uint64>& ids) {
  CClientSendMessage::SendEquipBrokeReq(ids);
  DailyTaskManager::Instance()->Record(DailyTaskType::FENJIE, static_cast<int32>(ids.size()), false);
}
// Refers to the list in the store itself, so the choice outlives this screen and BindResolve can
// restore the toggles from it.
static std::vector<int32>& Qualities() { return Store()->MultiResolveQuality; }
static bool IsChosen(int32 quality) { return Has(Qualities(), quality); }

void EquipBagScreen::BindResolve() {
  auto& c = *control;
  BindClick(c.btnMultiResolve, On<&EquipBagScreen::OnClickEquipMultiResolve>(this));
  BindClick(c.btnMultiResolveSure, On<&EquipBagScreen::OnClickEquipMultiResolveSure>(this));
  BindClick(c.btnMultiResolveCancel, On<&EquipBagScreen::OnClickTipsClose>(this));
  BindClick(c.btnResolveAreaSure, On<&EquipBagScreen::OnClickEquipMultiResolveAreaSure>(this));
  BindClick(c.btnResolveAreaCancel, {this, [this] {
                                       SoundManager::PlayUISound(BtnNormalClick);
                                       CloseMultiResolveArea();
                                     }});
  BindClick(c.btnGainSure, On<&EquipBagScreen::OnClickEquipResolveSure>(this));
  for (size_t i = 0; i < c.btnEquipMultiResolveQualitys.size(); i++) {
    auto& toggle = c.btnEquipMultiResolveQualitys[i];
    // Toggle i stands for quality i + 1, as in OnSelectMultiResolveQualityChange.
    toggle->SetValue(IsChosen(static_cast<int32>(i + 1)));
    BindClick(toggle, {this, [this, i] { OnSelectMultiResolveQualityChange(i); }});
  }
  for (size_t i = 0; i < c.tgResolvePages.size(); i++)
    BindClick(c.tgResolvePages[i], {this, [this, i] {
                                      // The buttons must stand in the order of the enum: button 0
                                      // is EquipBagShowType_Resolve_All, button 1 the value after
                                      // it.
                                      ChooseResolvePage(EquipBagShowType(
                                          static_cast<int32>(EquipBagShowType_Resolve_All) + static_cast<int32>(i)));
                                    }});
}

// ---- By quality

void EquipBagScreen::OnClickEquipMultiResolve() {
  SoundManager::PlayUISound(BtnNormalClick);
  MarkMain(*control->btnMultiResolveSure, !Qualities().empty());
  Show(control->goMultiResolveTips, true);
  Show(control->btnTipsClose, true);
}

void EquipBagScreen::OnSelectMultiResolveQualityChange(size_t toggle) {
  SoundManager::PlayUISound(BtnNormalClick);
  const auto quality = static_cast<int32>(toggle + 1);
  // Erasing nothing means that the quality wasn't chosen, so it is added. A click on toggle 2 thus
  // adds quality 3, and the next one removes it.
  if (std::erase(Qualities(), quality) == 0) Qualities().push_back(quality);
  control->btnEquipMultiResolveQualitys[toggle]->SetValue(IsChosen(quality));
  MarkMain(*control->btnMultiResolveSure, !Qualities().empty());
}

// Breaks down the plain pieces first and then, if the precious quality is chosen too, opens the
// list for picking. With qualities 2 and 4 chosen, those of 2 are sent at once and the list opens
// for the rest.
void EquipBagScreen::OnClickEquipMultiResolveSure() {
  // Refused before anything is hidden, so the choice of qualities stays open.
  if (Qualities().empty()) return Refuse("PushTipNoSelectQuality");
  Show(control->goMultiResolveTips, false);
  Show(control->btnTipsClose, false);
  const bool hasPlain = DoMultiFenJie();
  if (!IsChosen(kPrecious)) {
    // Told only if no list can follow; with the precious quality chosen, finding no plain piece is
    // no reason to stop.
    if (!hasPlain) Tip("PushTipNoRecyclableEquip");
    return;
  }
  if (!Store()->LstBagEquipOrderAssistMultiResolvesRefresh()) return Tip("PushTipNoRecyclableEquip2");
  // Forgets the place, as ShowEquipSift does nothing for a place it believes to be open already.
  siftSelectType = 0;
  EquipBagItem::SetSelect(nullptr);  // the place whose list this was
  Show(control->goEquipArea, false);
  Show(control->goSiftArea, false);
  Show(control->goBagButtons, false);
  Show(control->goMultiResolveArea, true);
  // While this is set, ShowEquipSift leaves the list alone. It and the page are set before
  // UpdateMultiResolveArea fills the rows.
  sBagPanelType = EquipBagPanelType_Resolve;
  sBagMultiResolveShowType = EquipBagShowType_Resolve_All;
  control->tgResolvePages[0]->SetValue(true);
  UpdateMultiResolveArea();
}

// Returns whether anything was sent. Protected and worn pieces are passed over even if their
// quality is chosen.
bool EquipBagScreen::DoMultiFenJie() {
  auto store = Store();
  std::vector<uint64> ids;
  for (auto& [id, piece] : store->RoleBagEquips) {
    const int32 quality = piece->eData->quality();
    if (quality < kPrecious && IsChosen(quality) && !piece->eInfo->is_protected() && !store->IsEquipWearInbody(id))
      ids.push_back(id);
  }
  if (!ids.empty()) Resolve(ids);
  return !ids.empty();
}

// ---- One by one

void EquipBagScreen::ChooseResolvePage(EquipBagShowType page) {
  SoundManager::PlayUISound(page == sBagMultiResolveShowType ? NoClick : BtnNormalClick);
  // A click on the current page changes nothing, so the pieces chosen there stay chosen.
  if (std::exchange(sBagMultiResolveShowType, page) != page) UpdateMultiResolveArea();
}

void EquipBagScreen::UpdateMultiResolveArea() {
  // Cleared before the rows are filled, because each cell asks whether its piece is chosen. It
  // also keeps pieces of another page from being broken down unseen.
  lstMultiResolveChooseIds.clear();
  MarkMain(*control->btnResolveAreaSure, false);
  ShowRows(control->multiResolveContent, control->multiResolveScrollView,
           static_cast<size_t>(Store()->GetRoleEquipCountByBagType(sBagMultiResolveShowType)), true, 4);
}

// Adds the piece, or removes it if it was chosen already, and returns whether it is chosen now.
bool EquipBagScreen::ClickMultiResolveItem(uint64 id) {
  const bool isAdded = std::erase(lstMultiResolveChooseIds, id) == 0;
  if (isAdded) lstMultiResolveChooseIds.push_back(id);
  MarkMain(*control->btnResolveAreaSure, !lstMultiResolveChooseIds.empty());
  return isAdded;
}

void EquipBagScreen::OnClickEquipMultiResolveAreaSure() {
  SoundManager::PlayUISound(BtnNormalClick);
  if (lstMultiResolveChooseIds.empty()) {
    Console::Info("No piece is chosen");
    // With nothing chosen, the button simply leads back to the bag, without a question.
    return CloseMultiResolveArea();
  }
  // The pieces are sent only by DoMultiChooseFenJie, once the question is answered.
  GameUIRoots::ShowDialogExWithLanguage("uiPopDialogTips", "uiPopDialogResolveThis", PopDlgStyle::PS_YESNO,
                                        On<&EquipBagScreen::DoMultiChooseFenJie>(this));
}

void EquipBagScreen::DoMultiChooseFenJie() {
  Resolve(lstMultiResolveChooseIds);
  CloseMultiResolveArea();
}

void EquipBagScreen::CloseMultiResolveArea() {
  // The bag has to be visible again before UpdateBagRows, which skips the list while its area is
  // hidden.
  Show(control->goEquipArea, true);
  Show(control->goBagButtons, true);
  Show(control->goMultiResolveArea, false);
  sBagPanelType = EquipBagPanelType_Bag;
  sBagMultiResolveShowType = EquipBagShowType_None;
  // The bag keeps its scroll position.
  UpdateBagRows(false);
}

// ---- What came of it

void EquipBagScreen::ResolveItemGain(
    const google::protobuf::RepeatedPtrField<Proto::Com::PaybackItemInfo>& payback_list) {
  // Turns the answer's list into what ShowItemsGain draws, one entry for each item that came back.
  std::vector<ItemShowVo> items;
  for (auto& gain : payback_list) items.push_back({gain.item_id(), gain.item_num()});
  Show(control->goGain, true);
  Show(control->btnTipsClose, true);
  ItemShowCompent::ShowItemsGain(control->gridGain, items, 0.88f);
}

void EquipBagScreen::OnClickEquipResolveSure() {
  SoundManager::PlayUISound(BtnNormalClick);
  Show(control->goGain, false);
  Show(control->btnTipsClose, false);
  // The hero and the bag are drawn anew when the player confirms the gain.
  UpdateBag(false);
}
