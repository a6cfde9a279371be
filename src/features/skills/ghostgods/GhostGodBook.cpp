/*
 * Fills a fixed set of cards with the ghost gods, the owned ones before the lacking, and shows
 * what they add to the role. The cards are made on the first UpdateGhostItems, and Start can bind
 * clicks and drags only to cards that exist by then. A choice arrives through OnSelectCardChange,
 * which keeps the card that UpdateAttribute and the use button then read. Drags and releases are
 * handed on to the scroll view, which shares the order of mGhostList.
 */
#include "features/skills/ghostgods/GhostGodBook.h"

#include <algorithm>

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_ghost_god.pb.h"
#include "core/ExUIEvent.h"
#include "cs/cs_equip.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/data_ghost_god_base.pb.h"
#include "data/data_ghost_god_grade_attr.pb.h"
#include "features/skills/ghostgods/GhostGodCard.h"
#include "features/skills/ghostgods/GhostGodControls.h"
#include "features/skills/ghostgods/GhostGodScreen.h"
#include "net/NetDataMgr.h"
#include "net/send/GhostGods.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

void GhostGodBook::Start() {
  BindClick(mControl->BtnUse, On<&GhostGodBook::OnClickGhostGodUse>(this));
  // The same index serves both lists, because UpdateGhostItems makes one card for each place in
  // the order of the places.
  for (size_t i = 0; i < mGhostList.size(); i++) {
    auto drag = mControl->GAGItemControls[i]->DragItem;
    if (!drag) continue;
    drag->DragPanel = On<&GhostGodBook::OnDragPanel>(this);
    drag->PressPanel = On<&GhostGodBook::OnPressPanel>(this);
    BindClick(drag, On<&GhostGodCard::OnGhostCardClicked>(mGhostList[i].Get()));
  }
  ShowUsingCard();
}

void GhostGodBook::ResetPanelState() {
  UpdateGhostItems();
  mControl->CardsCScrollView->RefreashScrollView();
}

void GhostGodBook::UpdateGhostItems() {
  auto store = Store();
  auto& places = mControl->GAGItemControls;
  // The cards are made once; later calls only fill them again, so handles to them and the clicks
  // bound in Start stay good.
  if (mGhostList.empty())
    for (auto& place : places) {
      auto card = place->Add<GhostGodCard>();
      card->mControl = place;
      card->CardsCScrollView = mControl->CardsCScrollView;
      mGhostList.push_back(card);
    }
  auto& all = DataManager::Instance()->GhostGodList();
  if (all.size() != places.size())
    Console::Error("The book has another number of places than there are ghosts and gods");

  // Sorting works on a copy and leaves the store's own order alone. With 3 and 5 owned out of a
  // table of 1 to 5, the cards run 5, 3, 1, 2, 4.
  auto owned = store->GhostGodList();
  std::ranges::sort(owned, std::greater(), &Proto::Com::GhoestGodBaseInfo::id);
  size_t next = 0;
  // The test on next drops whatever finds no card when the table is longer than the places.
  for (auto& ghost : owned)
    if (next < mGhostList.size()) mGhostList[next++]->Refresh(ghost, false);
  for (auto& row : all)
    if (next < mGhostList.size() && !store->IsPlayerHasGhostGod(row->id())) mGhostList[next++]->Refresh(row);
}

void GhostGodBook::FollowBag() {
  for (auto& card : mGhostList) card->ShowMark();
}

// Stops at the first card in use; with none in use the scroll view is left as it stands.
void GhostGodBook::ShowUsingCard() {
  for (auto& card : mGhostList)
    if (card->InstanceInfo && card->IsInUse()) return BringToFront(card->InstanceInfo->id());
}
void GhostGodBook::BringToFront(int32 id) {
  auto card = std::ranges::find(mGhostList, id, [](auto& one) { return one->TemplateInfo->id(); });
  // The position in mGhostList is the number that the scroll view knows the card by, so the two
  // must keep the same order. An unknown id changes nothing.
  if (card != mGhostList.end())
    mControl->CardsCScrollView->SetCardSelect(static_cast<int32>(card - mGhostList.begin()));
}

void GhostGodBook::OnSelectCardChange(Handle<GhostGodCard> card) {
  SoundManager::PlayUISound(UISoundID::SwitchGhost);
  // Must be set before UpdateAttribute, which takes the card from this field.
  gagSeLectItem = card;
  UpdateAttribute();
}

// What all of them add to the role, and what the chosen one does with its element.
void GhostGodBook::UpdateAttribute() {
  auto tables = DataManager::Instance();
  auto& c = *mControl;
  // The totals count every owned ghost, used or not, and are written before the early returns
  // below, so they show even while no card is chosen. A ghost without a row adds nothing.
  int32 attack = 0, defence = 0, hp = 0;
  for (auto& ghost : Store()->GhostGodList())
    if (auto row = tables->GetGhostGodAttr(ghost->id(), ghost->quailty(), static_cast<int32>(ghost->level()))) {
      attack += row->enhance_damage();
      defence += row->enhance_defense();
      hp += row->enhance_hp();
    }
  SetTxt(c.LbMainAttrAttack, attack);
  SetTxt(c.LbMainAttrDefense, defence);
  SetTxt(c.LbMainAttrHp, hp);

  auto card = gagSeLectItem;
  if (!card || !card->TemplateInfo) return;
  // Only an owned ghost that is not yet in use can be put to use, which is why the click handler
  // may read InstanceInfo without a test.
  Show(c.BtnUse, card->InstanceInfo && !card->IsInUse());
  auto row = tables->GetGhostGodAttr(card->TemplateInfo->id(),
                                     card->InstanceInfo ? static_cast<int32>(card->InstanceInfo->level()) : 1);
  if (!row) return;
  const auto& ghost = *card->TemplateInfo;
  const auto element = GhostGodScreen::ElementOf(ghost.property_type(), *row),
             most = GhostGodScreen::ElementOf(ghost.property_type(), GhostGodScreen::FullyGrown(ghost));
  auto fill = [](Handle<Sprite> bar, int32 value, int32 end) {
    // The bar shows the share of the fully grown value: 150 of 600 fills a quarter. The casts come
    // first, as whole numbers would divide to 0.
    bar->fillAmount = Maths::Clamp01(static_cast<float>(value) / static_cast<float>(end));
  };
  c.LbAttrHurtTitle->SetText(GetUIText(Ex::GetAttributeName(element.attackType)));
  c.LbAttrHurt->SetText(Ex::SetValToStringType(element.attack, element.attackType));
  fill(c.SliderAttrHurt, element.attack, most.attack);
  c.LbAttrResisTitle->SetText(GetUIText(Ex::GetAttributeName(element.resistanceType)));
  c.LbAttrResis->SetText(Ex::SetValToStringType(element.resistance, element.resistanceType));
  fill(c.SliderAttrResis, element.resistance, most.resistance);
}

void GhostGodBook::OnClickGhostGodUse() {
  Click();
  if (auto screen = GameUIRoots::Get<GhostGodScreen>())
    screen->LastOpt = GhostGodScreen::GhostGodOptType::GhostGodOpt_Pos;
  constexpr int32 kFirstJob = 1001;
  CClientSendMessage::SendGhostGodChangePosReq(gagSeLectItem->InstanceInfo->id(),
                                               Store()->RoleJobId() == kFirstJob ? 1 : 2);
  // Hidden at once, without waiting for the answer, so that a second press does not send the
  // request again.
  Show(mControl->BtnUse, false);
  gagSeLectItem->PlayUsingEffect();
}

void GhostGodBook::OnDragPanel(Vector2 delta) { mControl->CardsCScrollView->ItemsMoveTo(delta.x); }
void GhostGodBook::OnPressPanel(bool pressed) {
  if (!pressed) mControl->CardsCScrollView->SetCardPosFormat();
}
