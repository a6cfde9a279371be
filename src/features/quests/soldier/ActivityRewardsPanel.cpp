/*
 * Shows a row of reward boxes, one for each number of points, and lets the player open them in
 * rising order. Points are added up from the saved tasks, while the boxes and how far they have
 * been claimed come from the add-up list. A click on a box passes its number to the panel, which
 * asks for the list again before it decides between a look at the rewards, a reminder and a claim.
 * UpdataPanel must run first, as it makes the boxes and the sum the other steps use.
 */
#include "features/quests/soldier/ActivityRewardsPanel.h"

#include "account/ProxyUser.h"
#include "account/saves/DBDataMrg.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_role.pb.h"
#include "com/com_task.pb.h"
#include "core/ExUIEvent.h"
#include "core/Logger.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "db/db_ChestLotteryHistory.pb.h"
#include "features/items/ItemShowCompent.h"
#include "features/quests/soldier/SoliderTaskScreen.h"
#include "net/NetDataMgr.h"
#include "net/send/Items.h"
#include "ui/SmallWords.h"

// ---- A box

void ActivityBoxItem::Start() {
  // Both the handler and the number are read at the click, so a box that UpdateItem has given
  // another number needs no new binding.
  BindClick(btnOpenReward, {this, [this] { openBox_(Process); }});
}

void ActivityBoxItem::UpdateItem(const RecAddupTask& list, int32 process, int32 processSum, bool isBigBox,
                                 Action<int32> openBox, bool isOpening) {
  Process = process;
  openBox_ = std::move(openBox);
  // One number tells how far boxes have been claimed, so those up to it are open. With
  // rewardProcess 20 and 45 points, box 20 is open, box 40 is closed and moves, and box 60 is
  // closed and still.
  const bool isOpen = process <= list.rewardProcess, isCanOpen = !isOpen && process < processSum;
  Show(goBoxSmall, !isBigBox && !isOpen);
  Show(goBoxBig, isBigBox && !isOpen);
  Show(goBoxSmallOpen, !isBigBox && isOpen);
  Show(goBoxBigOpen, isBigBox && isOpen);
  Show(goBoxCanOpenEff, isOpening);
  // The tweens sit on the small box or above it, and either may be absent.
  if (auto bobs = goBoxSmall->GetAbove<PositionTween>()) bobs->SetEnabled(isCanOpen);
  if (auto swells = goBoxSmall->GetAbove<ScaleTween>()) swells->SetEnabled(isCanOpen);
  SetTxt(lbIntegralNeed, GetUIText("uiTaskPassportCredits", {std::to_string(process)}));
}

void ActivityBoxItem::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("lbIntegralNeed", lbIntegralNeed)("btnOpenReward", btnOpenReward)("goBoxSmall", goBoxSmall)("goBoxBig", goBoxBig);
  f("goBoxSmallOpen", goBoxSmallOpen)("goBoxBigOpen", goBoxBigOpen)("goBoxCanOpenEff", goBoxCanOpenEff);
}

// ---- All of them

void ActivityRewardsPanel::Start() {
  BindClick(btnCloseItem, {this, [this] { Show(goItemShowPanel, false); }});
}

static int32 PointsOf(const RecAddupTask& list) {
  auto saved = DBDataMrg::Get<Proto::DB::AddupTaskBlob>(Store()->RoleBaseInfo->id());
  // Stays 0 for a role with no saved record. A task gives its points only if its record is
  // accepted: of two tasks worth 10 and 15 with the first accepted, the sum is 10.
  int32 points = 0;
  if (saved)
    for (auto& task : list.taskLst)
      for (auto& record : saved->addup_tasks().tasks())
        if (record.task_id() == task->taskType && record.accept1()) points += task->taskProcess;
  return points;
}

static std::vector<int32> Thresholds(const RecAddupTask& list) {
  std::vector<int32> thresholds;
  // The keys are text, so they are turned into numbers before sorting; as text, "100" would come
  // before "20".
  for (auto& [points, rewards] : list.taskProcessReward) thresholds.push_back(Ex::ParseInt(points));
  std::ranges::sort(thresholds);
  return thresholds;
}

void ActivityRewardsPanel::UpdataPanel(Handle<SoliderTaskScreen> _screen) {
  soliderTaskScreen = _screen;
  auto list = ProxyUser::Instance()->RecTaskAddup;
  if (!list) return Logger::Error(LoggerChannel::UI_CHANNEL, "There are no boxes for add-up tasks");
  auto thresholds = Thresholds(*list);
  // Each box needs a place in lstPoints. With 6 thresholds and 5 places the highest is left out,
  // and the fifth becomes the big box.
  thresholds.resize(std::min(thresholds.size(), lstPoints.size()));
  // Boxes from an earlier call are kept and only the difference is made or destroyed. Which ones
  // go doesn't matter, as the loop below fills and places those that remain again.
  while (lstActivityItem.size() < thresholds.size())
    lstActivityItem.push_back(AddChild(goTmpActivityBox->object->Parent(), goTmpActivityBox));
  while (lstActivityItem.size() > thresholds.size()) {
    Destroy(lstActivityItem.front()->object);
    lstActivityItem.erase(lstActivityItem.begin());
  }
  curProcessSum = PointsOf(*list);
  SetTxt(lbCurIntegral, GetUIText("uiTaskPassportCurrentCredits", {std::to_string(curProcessSum)}));
  for (size_t i = 0; i < thresholds.size(); i++) {
    auto box = lstActivityItem[i];
    box->object->name = goTmpActivityBox->object->name + std::to_string(thresholds[i]);
    box->object->SetParent(lstPoints[i], false);
    box->object->localPosition = {};
    box->UpdateItem(*list, thresholds[i], curProcessSum, i + 1 == thresholds.size(),
                    On<&ActivityRewardsPanel::GetRewards>(this), false);
  }
}

void ActivityRewardsPanel::GetRewards(int32 process) {
  // The points are those at the click, copied along; the list is the one handed back by the
  // request.
  auto open = [this, process, points = curProcessSum](const Shared<RecAddupTask>& list) {
    OpenBox(*list, process, points);
  };
  ProxyUser::Instance()->ReqAddupTask(Action<const Shared<RecAddupTask>&>(this, open), nullptr);
}

void ActivityRewardsPanel::OpenBox(const RecAddupTask& list, int32 process, int32 processSum) {
  // Looked up by the number as plain text, so a key has to be written without leading zeros to be
  // found.
  auto* rewards = list.taskProcessReward.Find(std::to_string(process));
  if (!rewards) return;
  // A box not yet reached, or already claimed, only shows what is in it.
  if (processSum < process || list.rewardProcess >= process) {
    Click();
    return ShowRewards(*rewards);
  }
  // A lower box still unclaimed stops the claim. With rewardProcess 20, box 60 has to wait for box
  // 40, since a rewardProcess of 60 would count box 40 as open too.
  if (std::ranges::any_of(Thresholds(list), [&](int32 box) { return box > list.rewardProcess && box < process; }))
    return Tip("uiTaskPassportRewardReminder");
  for (auto& [item, count] : *rewards)
    CClientSendMessage::SendItemGetItemWithTip(Ex::ParseInt(item), Ex::ParseInt(count));
  ShowOpened(process);
  SoundManager::PlayUISound(UISoundID::BtnItemUse);
}

void ActivityRewardsPanel::ShowOpened(int32 process) {
  auto show = [this, process](const Shared<RecAddupTask>& list) {
    // Only the box with this number is redrawn, now with its opening effect. The last in the list
    // is the big one, as in UpdataPanel.
    for (auto& box : lstActivityItem)
      if (box->Process == process)
        box->UpdateItem(*list, process, curProcessSum, box == lstActivityItem.back(),
                        On<&ActivityRewardsPanel::GetRewards>(this), true);
  };
  ProxyUser::Instance()->ReqAddupTask(Action<const Shared<RecAddupTask>&>(this, show), nullptr);
}

void ActivityRewardsPanel::ShowRewards(const Rewards& rewards) {
  // The cells of the box looked at before are removed at once, so they aren't laid out with the
  // new ones.
  TransformExtension::DestroyImmediateAllChild(itemGrid->object);
  for (auto& [item, count] : rewards)
    ItemShowCompent::CopyItemShowCompent(Ex::ParseInt(item), Ex::ParseInt(count), AddChild(itemGrid->object, itemTemp),
                                         false, true, true);
  Show(goItemShowPanel, true);
  itemGrid->Reposition();
}

void ActivityRewardsPanel::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("lbCurIntegral", lbCurIntegral)("goTmpActivityBox", goTmpActivityBox)("lstPoints", lstPoints);
  f("itemGrid", itemGrid)("itemTemp", itemTemp)("goItemShowPanel", goItemShowPanel)("btnCloseItem", btnCloseItem);
}
