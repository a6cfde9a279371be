/*
 * Shows quests as rows of a list and handles their two buttons. QuestRows::Fill makes rows as
 * needed and hands each its quest through Init, which sets texts, buttons and reward icons from
 * the shared NewQuestInfo. A row shows either the way to the quest, the claim button or the
 * finished mark. Rows and icons are reused: surplus ones are hidden, not destroyed, so a refill
 * with fewer quests is cheap.
 */
#include "features/quests/QuestInfoItem.h"

#include "com/com_quest.pb.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/DropRecords.h"
#include "data/Language.h"
#include "features/items/ItemShowCompent.h"
#include "features/quests/NewQuestInfo.h"
#include "features/quests/QuestScreen.h"
#include "features/quests/QuestTrackScreen.h"
#include "features/quests/RewardState.h"
#include "player/input/CustomInputManager.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"

using enum Proto::Com::QuestType;

int32 QuestInfoItem::GetQuestId() const { return info_ ? info_->QuestId() : 0; }
RewardState QuestInfoItem::GetQuestState() const { return info_ ? info_->ClaimState() : RewardState::UnableClaim; }

void QuestInfoItem::Awake() {
  UIControlBase::Awake();
  CustomInputManager::Instance()->OnChange.Add(On<&QuestInfoItem::Describe>(this));  // some name keys
}
void QuestInfoItem::Describe() {
  if (info_) SetTxt(lbDesc, info_->QuestDes());
}

void QuestInfoItem::Init(Shared<NewQuestInfo> info) {
  if (!info) return;
  info_ = info;
  // Clicks are bound only once info_ is set, because Go and Claim use it without a check.
  BindClick(btnGuide, On<&QuestInfoItem::Go>(this));
  BindClick(btnClaim, On<&QuestInfoItem::Claim>(this));
  const std::string done = std::to_string(info->CompleteCount()), all = std::to_string(info->MaxCount());
  SetTxt(lbName, GetUIText(info->QuestName()));
  SetTxt(lbProgress2, info->type == QT_Chapter ? "[ffdeae]" + done + "[-][c4a569]/" + all + "[-]" : done + "/" + all);
  Describe();
  const bool isClaimed = info->IsReceive(), isDone = info->CompleteCount() >= info->MaxCount();
  Show(goFinish, isClaimed);
  Show(goMask, isClaimed);
  Show(btnGuide, !isClaimed && !isDone);
  Show(btnClaim, !isClaimed && isDone);
  ShowRewards();
}

void QuestInfoItem::ShowRewards() {
  auto& rewards = info_->QuestRewardList();
  // Runs over the longer of the two lists. Three old icons and two rewards refill the first two
  // and hide the third; one old icon and two rewards refill the first and create the second.
  for (size_t i = 0; i < std::max(rewards.size(), itemList.size()); i++) {
    if (i == itemList.size()) {
      itemList.push_back(
          ItemShowCompent::CopyItemShowCompent(rewards[i].Id(), rewards[i].Count, gridRewardList->object));
      itemList.back()->SetIconScale(0.6f);
      itemList.back()->AddDragScrollView(object->GetAbove<ScrollView>());
    } else if (i < rewards.size()) {
      itemList[i]->SetItemIcon(rewards[i].Id(), rewards[i].Count);
      itemList[i]->BindClick();
    }
    itemList[i]->object->SetActive(i < rewards.size());
  }
  gridRewardList->Reposition();
}

void QuestInfoItem::Go() {
  if (QuestTrackScreen::HasJustClaimed()) return;
  Click();
  const int32 guide = info_->GuideId();
  // Tested before anything closes, so a refused way leaves the player on the current screen.
  if (!QuestTrackScreen::CheckFunctionOpen(guide)) return;
  QuestScreen::ComeBackToList(object->GetAbove<ScrollView>());
  // The number of open titles is read once at the start, so exactly that many closes are made,
  // however the stack changes meanwhile.
  for (int32 left = TittleBar::GetTitleStackCount(); left > 0; left--) TittleBar::InvokebtnClose();
  QuestTrackScreen::NewQuestGuide(guide);
}

void QuestInfoItem::Claim() {
  Click();
  QuestTrackScreen::Claim(*info_);
}

// ---- Lists

void QuestRows::Fill(Handle<Grid> grid, Handle<QuestInfoItem> row, const std::vector<Shared<NewQuestInfo>>& quests) {
  while (items.size() < quests.size()) items.push_back(AddChild(grid->object, row));
  for (size_t i = 0; i < items.size(); i++) {
    items[i]->object->SetActive(i < quests.size());
    items[i]->object->SetAsLastSibling();  // some have gone to the end since
    if (i < quests.size()) items[i]->Init(quests[i]);
  }
  grid->Reposition();
}
Handle<QuestInfoItem> QuestRows::Find(int32 quest) const {
  // Hidden rows are searched too, and they keep the quest they last showed.
  auto found = std::ranges::find_if(items, [quest](auto& item) { return item->GetQuestId() == quest; });
  return found == items.end() ? nullptr : *found;
}
