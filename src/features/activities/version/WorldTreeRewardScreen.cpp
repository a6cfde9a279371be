/*
 * Shows the steps of one world's tree, unlocks them and presents their rewards. initList redraws
 * everything from the stored progress and two ids: mCanUnlockProgressId, which it works out
 * itself, and mCanRewardProgressId, which OnWorldTreeUnlock sets and OnClickReward or a change of
 * world clears. Unlocking goes to the server first, and the page changes only when the message
 * comes back.
 */
#include "features/activities/version/WorldTreeRewardScreen.h"

#include "account/ProxyUser.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/events/DayMsg.h"
#include "core/ex/Parse.h"
#include "cs/cs_area.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_worldtree_progress.pb.h"
#include "features/activities/version/WorldTreeRewardControl.h"
#include "features/chapters/worldmap/WorldWheel.h"
#include "features/items/GetItemScreen.h"
#include "lang/Text.h"
#include "net/MapOf.h"
#include "net/NetDataMgr.h"
#include "net/send/City.h"
#include "story/MoviePlayScreen.h"
#include "ui/SmallWords.h"

void WorldTreeRewardScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  auto& c = *control;
  BindClick(c.btnClose, On<&WorldTreeRewardScreen::OnClickClose>(this));
  BindClick(c.btnHide, On<&WorldTreeRewardScreen::OnClickHideShow>(this));
  BindClick(c.btnUnlock, On<&WorldTreeRewardScreen::OnClickUnlock>(this));
  BindClick(c.btnReward, On<&WorldTreeRewardScreen::OnClickReward>(this));
  BindClick(c.btnMovie, [](auto) {
    Click();
    MoviePlayScreen::PlayMoive("Movie/Tlimeline_World_concept.mp4", 0, nullptr);
  });
  Listen(UIMsg::WorldTreeUnlock, On<&WorldTreeRewardScreen::OnWorldTreeUnlock>(this));
  Listen(DayMsg::NewDay, On<&WorldTreeRewardScreen::initList>(this));
  c.lbUnlock->SetText(GetUIText("uiWorldTreeUnlock"));
  c.lbReward->SetText(GetUIText("uiWorldTreeReward"));
  c.lbHide->SetText(GetUIText("UIWorldTree_BtnHide"));
  // Needed although `turn` follows below: switchWorldTree returns early if the map's world is the
  // one already set, and would then draw nothing.
  initList();
  auto wheel = c.object->GetOrAdd<WorldWheel>();
  // Turns the dial and changes the tree together. The wheel gets it as its callback, and it is
  // called once by hand to start at the map's world, after Begin has given the wheel its buttons.
  auto turn = [this, wheel](int32 world) {
    wheel->TurnTo(world);
    switchWorldTree(world);
  };
  wheel->Begin(c.btnWorldChanges, c.worldBtnsRotation, c.btnWorldChangeDrag, Action<int32>(this, turn));
  for (auto& world : c.btnWorldChanges) BindClick(world, [wheel, world](auto) { wheel->Click(world); });
  wheel->SetWorld(static_cast<int32>(mWorldTreeType));
  turn(Store()->MapWorld());
}

void WorldTreeRewardScreen::OnClickClose() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  if (mCanRewardProgressId > 0) Tip("uiWorldTreeRewardYet");
  OnClose();
}

// ---- The steps of a world

void WorldTreeRewardScreen::initList() {
  enum { kReached = 1, kUnlocked };
  // Worked out anew on each call, so an id from another world never stays behind.
  mCanUnlockProgressId = 0;
  auto& c = *control;
  auto known = Store()->TreeProgressInfo;
  if (!known) return Console::Error("The progress of the world tree isn't known yet");
  const auto states = MapOf(known->tree_progress_info());
  const auto rows = DataManager::Instance()->GetWorldtreeByChaptere(static_cast<int32>(mWorldTreeType));
  // The root always counts as reached.
  c.progressPic.at(0)->initLockFlage(true);
  for (size_t i = 0; i < std::min(rows.size(), c.trProgresRewards.size()); i++) {
    auto& row = *rows[i];
    const int32 state = states.Or(row.id());
    const bool isUnlocked = state == kUnlocked;
    // Of several reached steps the first in the table's order is offered; the others wait for
    // their turn.
    if (state == kReached && !mCanUnlockProgressId) mCanUnlockProgressId = row.id();
    if (i + 1 < c.progressPic.size()) c.progressPic[i + 1]->initLockFlage(isUnlocked);
    const auto reward = Split(row.reward_item(), ',');
    // The reward reads "item,count": "1001,5" is five of item 1001. Waiting is tested first,
    // because a step just unlocked is unlocked as well and would otherwise lose its mark.
    c.trProgresRewards[i]->initRewardItem(row.id() == mCanRewardProgressId ? TreeProgressRewardItem::Waiting
                                          : isUnlocked                     ? TreeProgressRewardItem::Unlocked
                                                                           : TreeProgressRewardItem::None,
                                          Ex::ParseInt(reward.front()), Ex::ParseInt(reward.back()),
                                          row.chapter_name());
  }
  Show(c.btnReward, mCanRewardProgressId > 0);  // the reward first
  Show(c.btnUnlock, mCanUnlockProgressId > 0 && mCanRewardProgressId == 0);
}

void WorldTreeRewardScreen::switchWorldTree(int32 chapter) {
  Click();
  if (mWorldTreeType == WorldTreeChapter{chapter}) return;
  mWorldTreeType = WorldTreeChapter{chapter};
  // The waiting reward belongs to the world he leaves, and must be cleared before initList decides
  // on the buttons.
  mCanRewardProgressId = 0;
  // Worlds count from 1 and trees from 0: world 2 shows element 1. A number out of range shows the
  // nearest tree.
  ShowOnly(control->txWorldTree, std::clamp(chapter - 1, 0, static_cast<int32>(control->txWorldTree.size()) - 1));
  initList();
}

void WorldTreeRewardScreen::OnClickHideShow() {
  Click();
  ShowPic = !ShowPic;
  control->lbHide->SetText(GetUIText(ShowPic ? "UIWorldTree_BtnHide" : "UIWorldTree_BtnDisplay"));
  Show(control->goPicList, ShowPic);
}

// ---- One more step

void WorldTreeRewardScreen::OnClickUnlock() {
  Click();
  CClientSendMessage::UnlockWorldTreeProgress(mCanUnlockProgressId);
}

void WorldTreeRewardScreen::OnWorldTreeUnlock() {
  // Without a step to unlock the message isn't for this page.
  if (!mCanUnlockProgressId) return;
  // Marks the step in the stored progress with kUnlocked's value. initList reads it there, and
  // without this would offer the same step again.
  for (auto& step : *Store()->TreeProgressInfo->mutable_tree_progress_info())
    if (step.key() == mCanUnlockProgressId) step.set_value(2);
  ProxyUser::Instance()->StartRoutine(PlayUnlock(mCanUnlockProgressId, control));  // it outlives the screen
  // Copied before initList, which resets mCanUnlockProgressId and hides the unlock button while a
  // reward waits.
  mCanRewardProgressId = mCanUnlockProgressId;
  initList();
}

// Only shows the reward: the server has given it already.
void WorldTreeRewardScreen::OnClickReward() {
  Click();
  // The id is cleared as it is read, so the initList at the end can offer the next reached step.
  // An unknown row counts as one without a reward.
  auto row = DataManager::Instance()->GetWorldtreeProgressById(std::exchange(mCanRewardProgressId, 0));
  const auto reward = Split(row ? row->reward_item() : "", ',');
  if (reward.size() >= 2)
    GetItemScreen::ShowGetItems({{Ex::ParseInt(reward[0]), Ex::ParseInt(reward[1])}});
  else
    Console::Error("A step of the world tree has no reward");
  initList();
}

SCREEN(WorldTreeRewardScreen);
