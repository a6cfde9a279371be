/*
 * Fills the daily and challenge quest pages of the season screen and handles the chests opened by
 * the day's experience. OpenPassportQuestPanel selects a page, and UpdteCurrenQuestPanel redraws
 * whichever quest page is selected, chests included; the reply to a quest claim leads back to it.
 * Rows and preview cells are created when needed and then reused. A click on a chest is remembered
 * in selectPassportChestItem, which both the preview and the later claim reply rely on.
 */
#include "com/com_quest.pb.h"
#include "cs/cs_passport_activity.pb.h"
#include "data/DropRecords.h"
#include "features/items/GetItemScreen.h"
#include "features/quests/NewQuestInfo.h"
#include "features/quests/passport/PassportInfoManager.h"
#include "features/quests/passport/PassportScreen.h"
#include "features/quests/passport/PassportScreenControl.h"
#include "lang/Lists.h"
#include "net/MapOf.h"
#include "net/NetDataMgr.h"
#include "net/send/Passport.h"
#include "ui/SmallWords.h"

// The quests of the season, and the chests that the day's experience opens.

using namespace Proto::CS;
using enum Proto::Com::QuestType;

static Shared<PassportInfoManager> Passport() { return Store()->PassportInfo(); }

void PassportScreen::OpenPassportQuestPanel(Proto::Com::QuestType type) {
  auto& c = *control;
  const bool isDaily = type == QT_PassportDaily;
  SelectPage(isDaily ? c.btnDailyQuest : c.btnChalQuest, isDaily ? c.goDailyQuestPanel : c.goSeasonQuestPanel);
  Show(c.btnUnlock, false);
  // This goes by CurSelectPanel, so the page has to be selected first.
  UpdteCurrenQuestPanel();
  Show(c.btnGetAllRewards, false);
  Show(c.btnClaimAllQuestReward, Passport()->IsHavePassportQuestReward());
  Show(c.btnBuyExp, true);
}

// Does nothing while another page is selected, so it can be called from handlers that don't know
// which page is open, such as OnBuy.
void PassportScreen::UpdteCurrenQuestPanel() {
  if (CurSelectPanel == control->goDailyQuestPanel) UpdateQuestPanel(QT_PassportDaily);
  if (CurSelectPanel == control->goSeasonQuestPanel) UpdateQuestPanel(QT_PassportChallenge);
}

void PassportScreen::UpdateQuestPanel(Proto::Com::QuestType type) {
  auto& c = *control;
  auto passport = Passport();
  const bool isDaily = type == QT_PassportDaily;
  auto quests = passport->GetPassportQuestListByType(type);
  if (isDaily) {
    Sort(quests, [](auto& a, auto& b) { return a->CompareTo(*b); });
    Show(c.goNoQuestTip, quests.empty());
  } else {
    // The manager reports a challenge as new only once. Keeping the ids here lets the mark survive
    // further redraws of this screen.
    for (int32 quest : passport->TakeNewSeasonQuests(quests)) newChallenges_.insert(quest);
    for (auto& quest : quests) quest->IsNewSeasonQuest = newChallenges_.contains(quest->QuestId());
    // Quests with id 0 move to the end; the others keep their order.
    std::ranges::stable_partition(quests, [](auto& quest) { return quest->QuestId() != 0; });
  }
  auto& rows = (isDaily ? dailyQuests_ : seasonQuests_).rows;
  auto grid = isDaily ? c.gridDailyQuestList : c.gridSeasonQuestList;
  while (rows.size() < quests.size()) rows.push_back(AddChild(grid->object, c.templateQuest));
  for (size_t i = 0; i < rows.size(); i++) {
    // Rows are never removed: with 8 rows and 5 quests the last 3 are switched off and wait for a
    // longer list.
    rows[i]->object->SetActive(i < quests.size());
    if (i < quests.size()) rows[i]->InitTaskInfo(quests[i], passport, true);
  }
  grid->Reposition();
  UpdateDailyChestReward();
}

void PassportScreen::OnClickClaimQuests() {
  Click();
  if (Passport()->IsHavePassportQuestReward())
    CClientSendMessage::SendPassportAllQuestRewardGetReq();
  else
    Tip("PushTipNoRewardTask");
}

template <class Reply>
void PassportScreen::OnQuestReward(Msg message) {
  // A message without a reply shows no items, but the page is still brought up to date.
  if (auto reply = message.data.Or(Shared<Reply>())) GetItemScreen::ShowGetItems(MapOf(reply->reward()));
  UpdteCurrenQuestPanel();
  UpdatePassportInfo();
}
// The template's body is only in this source file, so the two reply types have to be instantiated
// here for use elsewhere.
template void PassportScreen::OnQuestReward<ResPassportOneTaskRewardGet>(Msg);
template void PassportScreen::OnQuestReward<ResPassportAllTaskRewardGet>(Msg);

// ---- Chests

void PassportScreen::UpdateDailyChestReward() {
  auto& c = *control;
  const auto chests = Passport()->DailyReceiveChestRewards();
  const int32 experience = Passport()->DailyReceiveExp();
  int32 before = 0;
  for (size_t i = 0; i < c.chestRewardItems.size(); i++) {
    Show(c.chestRewardItems[i], i < chests.size());
    if (i >= chests.size()) continue;
    c.chestRewardItems[i]->Init(chests[i]);
    // Each bar covers the stretch from the previous chest to its own. With chests at 20, 50 and
    // 100 and an experience of 35, the bars stand at 1, 0.5 and 0. A stretch of no length counts
    // as full, which also avoids dividing by zero.
    const int32 needed = chests[i]->receive_progress(), step = needed - before;
    if (i < c.spDailyExpProgress.size())
      c.spDailyExpProgress[i]->fillAmount =
          step > 0 ? Maths::Clamp01(static_cast<float>(experience - before) / static_cast<float>(step)) : 1;
    before = needed;
  }
  SetTxt(c.lbDailyExp, experience);
  if (c.rewardPreviewPanel->ActiveSelf()) SetRewardDescPanel();  // a new day's chest is to be had again
}

void PassportScreen::OnSelectChest(Msg message) {
  auto chest = message.data.As<PassportChestItem>();
  if (!chest) return;
  // Remembered before anything is sent, because OnChestReward has only this to know which chest
  // was claimed.
  selectPassportChestItem = chest;
  auto data = chest->RewardData();
  // A chest that is within reach and unclaimed is claimed at once; one already claimed or still
  // too far only shows its contents.
  if (!data->is_receive() && Passport()->DailyReceiveExp() >= data->receive_progress())
    CClientSendMessage::SendPassportDailyChestRewardGetReq(data->receive_chest_id());
  else
    SetRewardDescPanel();
}

// What the chosen chest holds.
void PassportScreen::SetRewardDescPanel() {
  constexpr float kBelow = 50, kBorder = 10;
  auto& c = *control;
  auto chest = selectPassportChestItem;
  if (!chest) return;
  const auto rewards = MapOf(chest->RewardData()->reward());
  Show(c.rewardPreviewPanel, true);
  size_t shown = 0;
  for (auto& [item, count] : rewards) {
    // A new cell is made only when the existing ones are used up; those left over are switched off
    // below.
    if (shown == rewardsShowList.size())
      rewardsShowList.push_back(AddChild(c.rewardPreviewGrid->object, c.goRewardTemplate));
    auto cell = rewardsShowList[shown++];
    cell->object->SetActive(true);
    cell->SetItemIcon(item, count);
    Show(cell->object->Find("GoMask"), chest->RewardData()->is_receive());
    cell->BindClick();
  }
  for (size_t i = shown; i < rewardsShowList.size(); i++) rewardsShowList[i]->object->SetActive(false);
  c.rewardPreviewGrid->Reposition();
  // The background grows with the number of rewards: 3 cells of width 80 give 250.
  c.rewardPreviewBg->SetWidth(ToInt(c.rewardPreviewGrid->cellWidth * static_cast<float>(rewards.size()) + kBorder));
  c.rewardPreviewPanel->SetParent(chest->object);
  // Taking away the panel's own position makes the two offsets add up to 50 below the chest. It
  // has to be read after SetParent, which can change it.
  c.rewardPreviewBg->object->localPosition = -c.rewardPreviewPanel->localPosition - Vector3{0, kBelow, 0};
}

void PassportScreen::OnChestReward() {
  auto chest = selectPassportChestItem;
  if (!chest) return;
  if (auto effect = control->goOpenChestEffect) {
    effect->SetParent(chest->object);
    effect->localPosition = {};
    effect->SetActive(true);
    // The effect is a single object moved from chest to chest, so it is hidden after its run
    // rather than destroyed.
    control->Invoke([effect] { Show(effect, false); }, 1.5f);
  }
  chest->SetRecieive();
  GetItemScreen::ShowGetItems(MapOf(chest->RewardData()->reward()));
}
