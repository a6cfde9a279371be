/*
 * Draws the chapter page and the daily page from the shared QuestNetInfo and keeps them up to date
 * through UI messages. Init subscribes and fills the widgets, and OnClose takes the listeners off
 * again. The base class redraws single quest rows and then calls OnClaimed, where each page renews
 * its own totals. The handlers read the new state from QuestNetInfo, so that has to be changed
 * before the message goes out.
 */
#include "features/quests/QuestPanels.h"

#include "account/ProxyUser.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_quest.pb.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/TimeUtil.h"
#include "core/UIMsg.h"
#include "core/ex/Pairs.h"
#include "data/DataManager.h"
#include "data/DropRecords.h"
#include "data/Language.h"
#include "data/data_item_part.pb.h"
#include "features/items/ItemShowCompent.h"
#include "features/quests/NewQuestInfo.h"
#include "features/quests/QuestNetInfo.h"
#include "features/quests/RewardState.h"
#include "net/records/Quests.h"
#include "ui/SmallWords.h"
#include "ui/UISuspendTextMgr.h"

using UIBus = MessageDispatcher<UIMsg>;
using enum Proto::Com::QuestType;

// The sound is played once for the whole list, the tip once for each item.
static void Celebrate(const std::vector<ItemInfoTemp>& rewards) {
  SoundManager::PlayUISound(UISoundID::GetRewards);
  for (auto& item : rewards) UISuspendTextMgr::PushItemGetTipText(item.Id, item.Count);
}

// ---- Both pages

void QuestPanel::Init(Shared<QuestNetInfo> info) {
  // Set before the listeners are added, because their handlers read it.
  info_ = info;
  UIBus::AddListener(UIMsg::Quest_Reward, On<&QuestPanel::OnQuestReward>(this));
  UIBus::AddListener(UIMsg::Quest_Info_Change, On<&QuestPanel::OnQuestInfoChange>(this));
}
// Must take off exactly what Init has added, or messages would still call a page that is closed.
void QuestPanel::OnClose() {
  UIBus::RemoveListener(UIMsg::Quest_Reward, On<&QuestPanel::OnQuestReward>(this));
  UIBus::RemoveListener(UIMsg::Quest_Info_Change, On<&QuestPanel::OnQuestInfoChange>(this));
}

// Both pages hear the same message, so each keeps to its own type. The quest is fetched again by
// id, because a full answer may have replaced the object that the row was showing. Quests without
// a row, such as locked daily ones, are passed over.
void QuestPanel::OnQuestInfoChange(const Message<UIMsg>& message) {
  auto trap = message.data.Or(Shared<TrapQuestInfoChange>());
  if (!trap || trap->type != type_) return;
  for (auto& change : trap->infoList)
    if (auto row = rows_.Find(change.questId)) row->Init(info_->GetQuestByIdAndType(change.questId, type_));
}

// What has been claimed goes to the end.
void QuestPanel::OnQuestReward(const Message<UIMsg>& message) {
  auto reply = message.data.Or(Shared<ResQuestReward>());
  if (!reply || reply->type != type_) return;
  // The last place is the child count less one: with five rows, index 4. The row is moved before
  // the grid is laid out, so that Reposition works with the new order.
  if (auto row = rows_.Find(reply->QuestId)) {
    row->Init(info_->GetQuestByIdAndType(reply->QuestId, type_));
    row->object->SetSiblingIndex(row->object->Parent()->ChildCount() - 1);
  }
  gridQuestList->Reposition();
  OnClaimed();
  Celebrate(reply->Reward);
}

// Sorts the list it is given in place; a caller that must keep the order passes a copy.
static void SortQuests(QuestNetInfo::Quests& quests) {
  Sort(quests, [](auto& a, auto& b) { return a->CompareTo(*b); });
}

// ---- The chapter

ChapterQuestPanel::ChapterQuestPanel() : QuestPanel(QT_Chapter) {}

// The base comes first because it sets info_, which both updates read. The sort changes the shared
// chapter list itself, and the rows are filled in that order.
void ChapterQuestPanel::Init(Shared<QuestNetInfo> info) {
  QuestPanel::Init(info);
  SortQuests(info->chapterQuestList);
  UpdateChapterInfo();
  UpdateChapterQuest();
  rows_.Fill(gridQuestList, templateQuest, info->chapterQuestList);
}

// Called from Init alone, since a claim changes neither title nor reward. The old icons are
// destroyed first, or another Init would add a second set. A text such as "101$2;102$5" gives two
// icons: item 101 twice and item 102 five times.
void ChapterQuestPanel::UpdateChapterInfo() {
  auto row = DataManager::Instance()->GetItemPartByPartNum(info_->chapterId);
  if (!row) return;
  SetTxt(lbChapterTitleNew, GetUIText(row->part_name()));
  TransformExtension::DestroyAllChild(gridChapterReward->object);
  for (auto& [item, count] : Ex::PairsOf(row->reward_show(), ';', '$'))
    ItemShowCompent::CopyItemShowCompent(item, count, gridChapterReward->object)->SetIconScale(0.6f);
  gridChapterReward->RepositionLater();
}

// One number drives label, bar and stars. With 3 of 8 claimed the label reads 3/8, the bar stands
// at 0.375 and the first three stars are lit, whichever quests were claimed.
void ChapterQuestPanel::UpdateChapterQuest() {
  auto& quests = info_->chapterQuestList;
  const auto claimed =
      static_cast<size_t>(std::ranges::count_if(quests, [](auto& quest) { return quest->IsReceive(); }));
  SetTxt(lbChapterProgress,
         "[ffdeae]" + std::to_string(claimed) + "[-][c4a569]/" + std::to_string(quests.size()) + "[-]");
  if (auto row = DataManager::Instance()->GetItemPartByPartNum(info_->chapterId)) {
    std::string part = GetUIText("UIQuestScreen_ChapterNum", {std::to_string(row->partnum())});
    // True between the last claim and the taking of the chapter's reward; after that only the
    // chapter's number is shown again.
    const bool isDone = claimed == quests.size() && !info_->isAllFinish;
    SetTxt(lbChapterIdNew,
           isDone ? part + GetUIText("uiColon") + GetUIText(row->chapter_des()) : part);  // a townsman has the reward
  }
  // An empty list would divide by zero, so it shows an empty bar.
  pbChapter->fillAmount = quests.empty() ? 0 : static_cast<float>(claimed) / static_cast<float>(quests.size());
  while (starItemList.size() < quests.size()) starItemList.push_back(AddChild(gridStarList->object, templateStar));
  // Stars are added when needed and never removed. If eight were made and the chapter has six
  // quests, the last two are hidden.
  for (size_t i = 0; i < starItemList.size(); i++) {
    starItemList[i]->SetActive(i < quests.size());
    Show(starItemList[i]->Find("goLight"), i < claimed);
  }
  gridStarList->Reposition();
}

// Without the call to the base, gridQuestList and templateQuest would be left out.
void ChapterQuestPanel::Fields(FieldList& f) {
  QuestPanel::Fields(f);
  f("lbChapterTitleNew", lbChapterTitleNew)("lbChapterIdNew", lbChapterIdNew)("lbChapterProgress", lbChapterProgress);
  f("gridStarList", gridStarList)("gridChapterReward", gridChapterReward)("templateStar", templateStar);
  f("pbChapter", pbChapter);
}

// ---- The day

DailyQuestPanel::DailyQuestPanel() : QuestPanel(QT_Daily) {}

// Runs when the screen opens and again from QuestScreen::Update on a new day, so it draws
// everything anew from the data.
void DailyQuestPanel::Init(Shared<QuestNetInfo> info) {
  QuestPanel::Init(info);
  UIBus::AddListener(UIMsg::Quest_DailyChest_Select, On<&DailyQuestPanel::OnChestSelect>(this));
  UIBus::AddListener(UIMsg::Quest_DailyChest_Reward, On<&DailyQuestPanel::OnChestReward>(this));
  BindClick(btnPreviewClose, {this, [this] { goPreview->SetActive(false); }});
  UpdateActivity();
  auto quests = info->dailyQuestList;  // the city's list wants them by their ids
  SortQuests(quests);
  // Locked quests get no row, so the page, and IsHaveQuestReward with it, knows only the open
  // ones.
  QuestNetInfo::Quests open;
  for (auto& quest : quests)
    if (quest->IsUnLock()) open.push_back(quest);
  rows_.Fill(gridQuestList, templateQuest, open);
  // Has to precede the preview: it hands the items their current chests, and ShowPreview reads the
  // chest through its item.
  UpdateChests();
  if (previewed_ && goPreview->ActiveSelf()) ShowPreview();  // a new day has begun: its chest is to be had again
  ProxyUser::Instance()->StartDailyTimeCounter(On<&DailyQuestPanel::OnTime>(this), 0);
}

void DailyQuestPanel::OnClose() {
  QuestPanel::OnClose();
  UIBus::RemoveListener(UIMsg::Quest_DailyChest_Select, On<&DailyQuestPanel::OnChestSelect>(this));
  UIBus::RemoveListener(UIMsg::Quest_DailyChest_Reward, On<&DailyQuestPanel::OnChestReward>(this));
  ProxyUser::Instance()->StopDailyTimeCounter(On<&DailyQuestPanel::OnTime>(this));
}

// The counter goes on while the page is hidden; the text is then not built.
void DailyQuestPanel::OnTime(int32 seconds) {
  if (lbTimeCounter->object->ActiveInHierarchy())
    SetTxt(lbTimeCounter, GetUIText("UIPassportScreen_TaskTip") + TimeUtil::GetStringBySecond2(seconds, ":", true));
}

// A claim may have raised the activity, which the chests are drawn with, so they are renewed along
// with the bar.
void DailyQuestPanel::OnClaimed() {
  UpdateChests();
  UpdateActivity();
}
void DailyQuestPanel::UpdateActivity() {
  // 0 when the table gives no maximum; the bar then stays empty instead of dividing by it. With 75
  // of 150 it stands at 0.5.
  const int32 most = info_->ActivityMaxValue();
  SetTxt(lbActValue, info_->ActivityValue);
  sliderDailyProgress->SetValue(most > 0 ? static_cast<float>(info_->ActivityValue) / static_cast<float>(most) : 0);
}
void DailyQuestPanel::UpdateChests() {
  auto& chests = info_->dailyChestList;
  while (chestItemList.size() < chests.size()) chestItemList.push_back(AddChild(gridChestList->object, templateChest));
  // Surplus items are hidden but keep their last chest, so OnChestReward can still ask each item
  // for its Index.
  for (size_t i = 0; i < chestItemList.size(); i++) {
    chestItemList[i]->object->SetActive(i < chests.size());
    if (i < chests.size()) chestItemList[i]->Init(chests[i], info_->ActivityValue);
  }
  gridChestList->Reposition();
}

void DailyQuestPanel::OnChestReward(const Message<UIMsg>& message) {
  auto reply = message.data.Or(Shared<ResQuestDailyChestRewardGet>());
  if (!reply) return;
  for (auto& item : chestItemList)
    if (item->GetChestInfo()->Index == reply->id) {
      // Fetches the chest by the reply's id, with the claim already marked by QuestNetInfo. The
      // effect comes through a callback, so its place and its end after 1.5 seconds are set there.
      item->Init(info_->GetChestByIndex(reply->id), info_->ActivityValue);
      AttachAsset("arts/effect/$2d_prefeb/$Common/box_open_eff.prefab", item->object, [](Handle<SceneObject> effect) {
        effect->localPosition = {0, -20, 0};
        Destroy(effect, 1.5f);
      });
    }
  Celebrate(reply->Reward);
}

void DailyQuestPanel::OnChestSelect(const Message<UIMsg>& message) {
  auto chest = message.data.As<ChestInfoItem>();
  if (!chest) return;
  // Remembered so that Init can redraw an open preview. The preview is filled before it is shown,
  // so the icons of the last chest don't appear first.
  previewed_ = chest;
  ShowPreview();
  goPreview->SetActive(true);
}

void DailyQuestPanel::ShowPreview() {
  constexpr float kLeft = 125, kBorder = 10;
  auto& chest = previewed_;
  const auto rewards = chest->GetChestInfo()->RewardList();
  // Runs to the larger of the two counts, to make missing icons and hide surplus ones. With five
  // icons and three rewards the last two are hidden; with two icons and four rewards two are made,
  // one at a time as the index reaches the end.
  for (size_t i = 0; i < std::max(rewards.size(), previewItemList.size()); i++) {
    if (i == previewItemList.size()) previewItemList.push_back(ItemShowCompent::CopyItemShowCompent());
    auto& icon = previewItemList[i];
    if (i < rewards.size()) icon->SetItemIcon(rewards[i].Id(), rewards[i].Count, gridPreviewList->object);
    icon->BindClick();
    icon->SetClaimeState(chest->GetChestInfo()->IsComplete);
    icon->object->SetActive(i < rewards.size());
  }
  gridPreviewList->Reposition();
  auto& place = spPreviewBg->object->localPosition;
  // Follows the chest sideways and keeps its own height: a chest at x 300 puts it at 175. The
  // width grows with the rewards; three cells of 100 and the border make 310.
  place = {chest->object->localPosition.x - kLeft, place.y, 0};
  spPreviewBg->SetWidth(ToInt(gridPreviewList->cellWidth * static_cast<float>(rewards.size()) + kBorder));
}

// Asks the rows on the page, not the list of quests, so it has an answer only after Init has
// filled them.
bool DailyQuestPanel::IsHaveQuestReward() const {
  return std::ranges::any_of(rows_.items, [](auto& row) { return row->GetQuestState() == RewardState::AbleClaim; });
}

void DailyQuestPanel::Fields(FieldList& f) {
  QuestPanel::Fields(f);
  f("lbActValue", lbActValue)("lbTimeCounter", lbTimeCounter)("sliderDailyProgress", sliderDailyProgress);
  f("templateChest", templateChest)("gridChestList", gridChestList)("gridPreviewList", gridPreviewList);
  f("goPreview", goPreview)("btnPreviewClose", btnPreviewClose)("spPreviewBg", spPreviewBg);
}
