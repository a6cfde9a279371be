/*
 * Lays out the level track of the season screen and reacts to claims, level-ups and purchases.
 * BuildTrack chooses the first level to show and the limits of the scroll; OnInitializeItem then
 * turns a row's index into a level, counted from curShowLevel, and keeps the great reward beside
 * the track in step. RefreshRows fills the same rows again without moving the track, which
 * suffices after a claim, while purchases and a confirmed level-up build it anew. The levels and
 * rewards are read from the PassportInfoManager.
 */
#include "account/QevCollectClient.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "cs/cs_passport_activity.pb.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "features/items/GetItemScreen.h"
#include "features/quests/passport/PassportInfoManager.h"
#include "features/quests/passport/PassportScreen.h"
#include "features/quests/passport/PassportScreenControl.h"
#include "features/shop/RewardDisplayScreen.h"
#include "net/MapOf.h"
#include "net/NetDataMgr.h"
#include "net/send/Passport.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

// The levels of the season: a track with a few rows that go round, claiming, and the editions.

using namespace Proto::CS;

// Key of the one reward entry that stands for all levels above the highest.
static constexpr int32 kRepeat = -1;

static Shared<PassportInfoManager> Passport() { return Store()->PassportInfo(); }

template <class Rewards, class Wanted>
static void Add(Map<int32, int32>& items, const Rewards& rewards, Wanted isWanted) {
  // An item that comes from several levels ends up as one entry with the summed count.
  for (auto& reward : rewards)
    if (isWanted(reward)) items[reward.item_id()] += reward.item_count();
}
static bool All(const PassportRewardInfo&) { return true; }

// ---- The track

void PassportScreen::BuildTrack() {
  control->panelReward->clipOffset = {};
  control->panelReward->object->localPosition = {};
  curStageLevel = 0;  // the great reward may be another season's by now
  auto passport = Passport();
  trackOf_ = {passport->CurrentLevel(), passport->MaxLevel()};
  int32 start = passport->CurrentLevel();
  // The target is used up here, so the next build starts at the current level again. An item that
  // no level holds leaves the start as it was.
  if (const int32 item = std::exchange(targetItem, 0))
    if (const int32 level = passport->GetLevelByItemId(item); level != -1) start = previewLevel = level;
  const int32 most = passport->MaxLevel(), rows = static_cast<int32>(control->itemList.size());
  // With 50 levels and 6 rows the first level is at most 46: the rows then show 46 to 50 and, as
  // 51, the chest. The lower bound of 1 covers a track shorter than the rows.
  curShowLevel = std::max(std::min(start, most + 2 - rows), 1);  // so that the rows are full, to that of the chest
  // Indices count from curShowLevel, so these limits stand for level 1 and for the one past the
  // highest. Starting at 46 of 50 they are -45 and 5.
  control->wrapContent->minIndex = 1 - curShowLevel;
  control->wrapContent->maxIndex = most - curShowLevel + 1;
  control->wrapContent->SortBasedOnScrollMovement();
}

void PassportScreen::OnInitializeItem(int32 place, int32 index) {
  constexpr int32 kStage = 10;
  auto& c = *control;
  auto passport = Passport();
  const int32 most = passport->MaxLevel();
  int32 level = curShowLevel + index;
  if (level > most) level = kRepeat;
  auto reward = passport->LevelRewardDic().Or(level);
  auto row = c.itemList[static_cast<size_t>(place)];
  Show(row, reward != nullptr);
  if (!reward) return;
  row->UpdateRewardItem(level, reward, passport);
  // RefreshRows reads this index back to fill the row with the same level.
  row->realIndex = index;
  row->ShowIsCurrentLevel(level == passport->CurrentLevel());
  if (previewLevel != 0) row->ShowIsPreview(level == previewLevel);
  row->ShowRepeatChest(level == kRepeat);
  int32 last = 0;  // its row waits beyond the edge
  for (auto& other : c.itemList) last = std::max(last, other->GetRewardLevel());
  const bool isAtEnd = std::ranges::any_of(c.itemList, [](auto& row) { return row->GetRewardLevel() == kRepeat; });
  // The next multiple of ten at or above the last level in the rows, but no more than the highest:
  // 13 and 20 both give 20, 21 gives 30. Once a row shows the chest, the great reward is the
  // repeated one.
  const int32 stage = isAtEnd ? kRepeat : std::min((last - 1) / kStage * kStage + kStage, most);
  if (std::exchange(curStageLevel, stage) == stage) return;
  auto show = [this] {
    // The stage is read from the member when this runs, not when it was scheduled, so after quick
    // scrolling the delayed calls show the latest one.
    auto passport = Passport();
    auto& next = *control->stageRewardItem;
    next.UpdateRewardItem(curStageLevel, passport->LevelRewardDic().Or(curStageLevel), passport);
    next.ShowRepeatChest(curStageLevel == kRepeat);
  };
  c.Invoke(Action<>(this, show), 0.1f);
}

void PassportScreen::RefreshRows() {
  // Forgetting the stage makes the great reward be drawn again even if it is the same one, as its
  // claimed state may have changed.
  curStageLevel = 0;
  auto& rows = control->itemList;
  for (size_t i = 0; i < rows.size(); i++) OnInitializeItem(static_cast<int32>(i), rows[i]->realIndex);
}

// ---- Claiming

void PassportScreen::OnClickGetAllRewards() {
  if (!Passport()->IsHaveReward() && !Passport()->IsHaveRepeatReward()) return Refuse("uiMailClaimNone");
  Click();
  CClientSendMessage::SendPassportAllRewardsGetReq();
}

void PassportScreen::ShowRewards(const std::string& title, const Items& normal, const Items& high, int32 buttons) {
  RewardDisplayScreen::ShowRewards(GetUIText("uiAchObtainTips"), GetUIText(title), normal, high, buttons);
}

// Whoever owns no edition sees what he misses.
void PassportScreen::OnReward(Msg message) {
  const auto items = message.data.Or(Items());
  auto passport = Passport();
  if (passport->IsBuy()) {
    GetItemScreen::ShowGetItems(items);
  } else {
    Items missed;
    // Levels above the highest count the repeated reward once each: at level 52 of 50 it is added
    // twice.
    for (int32 level = 1; level <= passport->CurrentLevel(); level++)
      if (auto reward = passport->LevelRewardDic().Or(level > passport->MaxLevel() ? kRepeat : level)) {
        Add(missed, reward->normal_reward(), All);
        Add(missed, reward->high_reward(), All);
      }
    ShowRewards("UIPassportScreen_PassportGetRewardTip", items, missed, 1);
  }
  RefreshRows();
}

void PassportScreen::OnLevelUp() {
  auto passport = Passport();
  auto isOpen = [](auto& reward) { return !reward.is_receive(); };
  auto repeat = passport->LevelRewardDic().Or(kRepeat);
  Items normal, high;
  // Collects what is still unclaimed on the way from the current level down to 1, not just what
  // the latest level brought. A level without an entry of its own takes the repeated reward, whose
  // claims are asked for by level because the shared entry can't tell them apart.
  for (int32 level = passport->CurrentLevel(); level >= 1; level--) {
    if (auto reward = passport->LevelRewardDic().Or(level)) {
      Add(normal, reward->normal_reward(), isOpen);
      Add(high, reward->high_reward(), isOpen);
    } else if (repeat) {
      const auto [normalClaimed, highClaimed] = passport->IsLevelReawrdGet(level);
      if (!normalClaimed) Add(normal, repeat->normal_reward(), All);
      if (!highClaimed) Add(high, repeat->high_reward(), All);
    }
  }
  Show(control->levelUpTip, true);
  // The track is rebuilt only when the tip is confirmed.
  control->levelUpTip->UpdateRewardDic(normal, high, passport, On<&PassportScreen::BuildTrack>(this));
}

// ---- Buying

void PassportScreen::OnClickBtnUnlock() {
  constexpr int64 kSoon = 3 * 86400;  // s until the end
  if (Passport()->BuyType() == PBT_High) return SoundManager::PlayUISound(UISoundID::NoClick);
  // With exactly three days left, or fewer, the player is asked first; the buy panel then opens
  // only through the dialog's callback.
  if (Passport()->LeftActivityTime() > kSoon) {
    Click();
    return OpenBuyPanel();
  }
  GameUIRoots::ShowDialogEx(GetUIText("uiPopDialogTips"),
                            GetUIText("本期通行证即将结束，可能无法获得所有奖励内容，是否继续购买？"),
                            PopDlgStyle::PS_YESNO, On<&PassportScreen::OpenBuyPanel>(this));
}

void PassportScreen::OpenBuyPanel() {
  Show(control->passportMainPanel, false);
  Show(control->passportBuyPanel, true);
  control->passportBuyPanel->ShowScreen();
  control->passportBuyPanel->UpdateQevCollect(QevCollectBillingEntrance::PassportSC);
}

void PassportScreen::OnBuy(Msg message) {
  auto reply = message.data.Or(Shared<ResPassportHighBuy>());
  if (!reply) return;
  RewardDisplayScreen::ShowEdition(*reply);
  UpdatePassportInfo();
  UpdteCurrenQuestPanel();  // it may have been bought in the shop, over this page
  BuildTrack();
  control->passportBuyPanel->OnClickBtnClose(nullptr);
}

void PassportScreen::OnBuyExp() {
  // The bought experience may have raised the level, which decides where the track starts.
  BuildTrack();
  UpdatePassportInfo();
}
