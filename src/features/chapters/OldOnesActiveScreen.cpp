/*
 * Shows the offers of one difficulty as a list and fills the rest of the screen from the selected
 * row. OnLoadSuccess picks the starting difficulty and binds the buttons; the two stage buttons
 * change curStage and rebuild the list, which then selects its first row. A click and a rebuild
 * both end in SetSelectOldOnesInfo, which stores the offer in OldOnesInfo and fills boss, first
 * rewards and drops. Rows and cells are kept and reused, so surplus ones are hidden rather than
 * removed.
 */
#include "features/chapters/OldOnesActiveScreen.h"

#include "core/TimeUtil.h"
#include "core/ex/Parse.h"
#include "cs/cs_old_ones.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_instance.pb.h"
#include "features/chapters/OldOnesActiveScreenControl.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/send/Levels.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"

// ---- Rows and cells

void OldOnesInfoItem::Init(OldOnesInfo::Offer offer, Action<Handle<OldOnesInfoItem>> selected) {
  ActiveInfo = offer;
  object->SetActive(true);
  SetTxt(lbOldOnesTitle, GetUIText(offer->boss_title()));
  // The row hands itself to the callback, so the screen learns which one was clicked and can read
  // its ActiveInfo.
  BindClick(btnOldOnesSelect, [selected, self = Handle(this)](auto) { selected(self); });
}

void OldOnesRewardItem::InitItemIcon(const std::string& text) {
  // A text that isn't empty switches the cell on again, which matters after ShowFirstRewards has
  // hidden it as surplus.
  object->SetActive(!text.empty());
  if (text.empty()) return;
  const auto parts = Split(text, '$');
  // The icon is made for the first text and only changed afterwards. "101$5" gives item 101 and
  // the label 5; "101" hides the label. The icon's own count stays 1.
  if (!itemInfo)
    itemInfo = ItemShowCompent::CopyItemShowCompent(Ex::ParseInt(parts[0]), 1, object);
  else
    itemInfo->SetItemIcon(Ex::ParseInt(parts[0]), 1, object);
  itemInfo->SetIconScale(0.5f);
  Show(lbItemNum, parts.size() > 1);
  if (parts.size() > 1) SetTxt(lbItemNum, parts[1]);
}

// ---- The screen

Ptr<OldOnesInfo> OldOnesActiveScreen::Info() { return Store()->OldOnesInfo().Get(); }

void OldOnesActiveScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  auto info = Info();
  constexpr const char* kFormat = "yyyy.M.d HH:mm";
  // Widened before the multiplication, because present-day seconds times 1000 don't fit into 32
  // bits.
  SetTxt(control->lbActiveTime, TimeUtil::GetDateString(static_cast<int64>(info->activeStartTime) * 1000, kFormat) +
                                    "-" +
                                    TimeUtil::GetDateString(static_cast<int64>(info->activeEndTime) * 1000, kFormat));
  // 0 is moved into the offered range: with difficulties 2 to 4 the screen starts at 2.
  curStage = info->ChangeDifficulty(0);
  SetTxt(control->lbAngerValue, info->angerValue);
  RefreshOldOnesInfoList();
  BindClick(control->btnClose, On<&OldOnesActiveScreen::GoBack>(this));
  BindClick(control->btnPrevStage, On<&OldOnesActiveScreen::OnClickPrev>(this));
  BindClick(control->btnPostStage, On<&OldOnesActiveScreen::OnClickPost>(this));
  BindClick(control->btnChallenge, On<&OldOnesActiveScreen::OnClickChallenge>(this));
}

void OldOnesActiveScreen::RefreshOldOnesInfoList() {
  auto* offers = Info()->GetOldOnesActiveList(curStage);
  if (!offers || offers->empty()) return;
  for (size_t i = 0; i < offers->size(); i++) {
    // At most one row is missing at each step, so rows[i] exists afterwards. With two rows and
    // three offers, only the third is created.
    if (i == rows.size()) rows.push_back(AddChild(control->oldOnesInfoGrid->object, control->oldOnesInfoItem));
    rows[i]->Init((*offers)[i], On<&OldOnesActiveScreen::OnClickSelectOldOnesInfo>(this));
    // A reused row may still carry the mark of an earlier selection.
    rows[i]->SetSelect(false);
  }
  for (size_t i = offers->size(); i < rows.size(); i++) Show(rows[i], false);
  control->oldOnesInfoScroll->ResetPosition();
  control->oldOnesInfoGrid->Reposition();
  // Safe to index, since an empty list has returned above.
  selectOldOnesInfoItem = rows[0];
  rows[0]->SetSelect(true);
  SetSelectOldOnesInfo();
}

void OldOnesActiveScreen::OnClickSelectOldOnesInfo(Handle<OldOnesInfoItem> row) {
  Click();
  // The old mark goes before the new one comes, so clicking the selected row again leaves it
  // marked.
  if (selectOldOnesInfoItem) selectOldOnesInfoItem->SetSelect(false);
  selectOldOnesInfoItem = row;
  row->SetSelect(true);
  SetSelectOldOnesInfo();
}

void OldOnesActiveScreen::SetSelectOldOnesInfo() {
  if (!selectOldOnesInfoItem) return;
  auto offer = selectOldOnesInfoItem->ActiveInfo;
  Info()->SetSelectActiveInfo(offer);
  ShowBoss(*offer);
  ShowFirstRewards(*offer);
  ShowDrops(*offer);
}

void OldOnesActiveScreen::ShowBoss(const Proto::CS::OldOnesActiveInfo& offer) {
  auto level = DataManager::Instance()->GetInstById(offer.instance_id(), -1);
  if (!level) return;
  CommonUtil::LoadSprite("Prefab/UI/$LevelAndMap/$LevelPic/" + level->lv_bosspic(), control->bossPic);
  SetTxt(control->lbBossName, GetUIText(offer.boss_name()));
}

void OldOnesActiveScreen::ShowFirstRewards(const Proto::CS::OldOnesActiveInfo& offer) {
  if (offer.first_drop().empty()) return Console::Error("The level promises nothing for the first time");
  const auto entries = Split(offer.first_drop(), ';');
  for (size_t i = 0; i < entries.size(); i++) {
    if (i == firstRewards.size())
      firstRewards.push_back(AddChild(control->challengeRewardGrid->object, control->challengeRewardItem));
    firstRewards[i]->InitItemIcon(entries[i]);
  }
  for (size_t i = entries.size(); i < firstRewards.size(); i++) Show(firstRewards[i], false);
  SetTxt(control->lbGetReward, GetUIText(offer.isreceive() ? "uiCampScreenAlreadyGet" : "uiCampScreenGetGift"));
  SetGridPosition(control->challengeRewardGrid, entries.size());
}

void OldOnesActiveScreen::ShowDrops(const Proto::CS::OldOnesActiveInfo& offer) {
  if (offer.drop_preview().empty()) return Console::Error("The level has no drops to show");
  auto& grid = control->dropRewardGrid;
  // Counts filled cells instead of entries, so an empty entry leaves no gap. From "101$5" and
  // "102" come two cells, with counts 5 and 1.
  size_t shown = 0;
  for (auto& entry : Split(offer.drop_preview(), ';')) {
    if (entry.empty()) continue;
    const auto parts = Split(entry, '$');
    const int32 item = Ex::ParseInt(parts[0]), count = parts.size() > 1 ? Ex::ParseInt(parts[1]) : 1;
    if (shown == drops.size())
      drops.push_back(ItemShowCompent::CopyItemShowCompent(item, count, grid->object));
    else
      drops[shown]->SetItemIcon(item, count, grid->object);
    // The cell may have been hidden by an offer with fewer drops.
    Show(drops[shown], true);
    drops[shown++]->SetIconScale(0.75f);
  }
  for (size_t i = shown; i < drops.size(); i++) Show(drops[i], false);
  SetGridPosition(grid, shown);
  SetTxt(control->lbChallengeNum, GetUIText("uiOldOnesChallengeNum", {std::to_string(offer.drop_reward_num()),
                                                                      std::to_string(offer.drop_reward_max_num())}));
}

// One or two cells stand in the middle, more begin at the left.
void OldOnesActiveScreen::SetGridPosition(Handle<Grid> grid, size_t count) {
  // From three cells on, the grid starts one cell width left of its origin: a width of 100 gives x
  // = -100. With no cells, pivot and position stay as they were.
  if (count > 2) {
    grid->pivot = Pivot::Left;
    grid->object->localPosition.x = -grid->cellWidth;
  } else if (count > 0) {
    grid->pivot = Pivot::Center;
    grid->object->localPosition = {};
  }
  // Comes last, so that the cells are laid out by the pivot just chosen.
  grid->Reposition();
}

void OldOnesActiveScreen::OnClickPrev(Handle<SceneObject>) {
  curStage = Info()->PrevChangeDifficulty(curStage);
  RefreshOldOnesInfoList();
}
void OldOnesActiveScreen::OnClickPost(Handle<SceneObject>) {
  curStage = Info()->PostChangeDifficulty(curStage);
  RefreshOldOnesInfoList();
}
void OldOnesActiveScreen::OnClickChallenge(Handle<SceneObject>) {
  if (!selectOldOnesInfoItem) return;
  auto& offer = *selectOldOnesInfoItem->ActiveInfo;
  // Equality refuses too: at 3 of 3 the player gets the tip and the screen stays open.
  if (offer.drop_reward_num() >= offer.drop_reward_max_num()) return Tip("uiOldOnesNotChallengeTips");
  // The request takes no level as argument, so the id is stored before it is sent.
  Store()->SetInstEnterId(offer.instance_id());
  CClientSendMessage::SendInstanceEnter();
  OnClose();
}
SCREEN(OldOnesActiveScreen);
