/*
 * Decides which buttons the result page offers after a level, what they cost and what a click on
 * them does. ShowBtn is the way in: it stores the outcome, lets ShowWays switch the buttons,
 * colours the costs and marks one button as the main one. A won story level may also open chapters
 * and functions, which are noted for the map or told in tips. The click handlers check bags,
 * energy, runs or tickets as the level demands, then leave, repeat the level or go on to the next.
 * They share the level being fought, held by BattleSceneManager, and the player's state in
 * Store().
 */
#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "app/Presets.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/WaysOn.h"
#include "com/com_instance.pb.h"
#include "com/com_role.pb.h"
#include "core/QevPlayerPrefs.h"
#include "core/TimerBehaviour.h"
#include "core/UIMsg.h"
#include "core/common/Widgets.h"
#include "core/ex/Parse.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/data_endless_cloister.pb.h"
#include "data/data_function_open.pb.h"
#include "data/data_hardmode_exlevel.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_instance_rank.pb.h"
#include "data/rows/Levels.h"
#include "features/challenges/cloister/EndlessCloisterFightScreen.h"
#include "features/challenges/cloister/EndlessCloisterFloor.h"
#include "features/challenges/cloister/EndlessCloisterScreen.h"
#include "features/challenges/gods/offline/ChallengeGodOfflineResultScreen.h"
#include "features/chapters/FullBags.h"
#include "features/chapters/results/InstanceResultScreen.h"
#include "features/chapters/results/InstanceRewardPanel.h"
#include "features/guide/GuideMgr.h"
#include "features/rooms/FloorRecords.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/modes/NetworkInstanceRankClient.h"
#include "features/shop/CommonBuyItem.h"
#include "net/NetDataMgr.h"
#include "net/send/Levels.h"
#include "player/input/CustomInputManager.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/widgets/MainButton.h"

using namespace Proto::CS;

namespace {

const Color kEnough{0.792f, 0.792f, 0.792f, 1}, kLack{0.835f, 0.235f, 0.235f, 1};
const Color kCaption{0.6705883f, 0.7647059f, 0.7647059f, 1};
constexpr int32 kMostRank = 100;

// The floor after the one that has been fought, however often it is asked for.
int32 NextRank() {
  // Counts from the floor that was fought, not from LevelRank, which OnNextRank overwrites. After
  // floor 7 it gives 8 on each call, and after floor 100 it stays at 100.
  auto floor = BattleSceneManager::Instance()->instanceRank;
  return std::min((floor ? floor->rank_id() : Store()->LevelRank) + 1, kMostRank);
}

bool IsRanked() { return static_cast<bool>(BattleSceneManager::Instance()->instanceRank); }

void LeaveRoom() {
  // Only a fight in a room has a connection to end.
  if (AppGlobal::isInPvp) GameNetPortal::Instance()->StopConnection(false);
}

// Before, the bare level would show.
void CloseResultOnceCovered() {
  GameUIRoots::CloseUIPostAction([] {
    GameUIRoots::Close<ChallengeGodOfflineResultScreen>();
    GameUIRoots::Close<InstanceResultScreen>();
  });
}

}  // namespace

void InstanceRewardPanel::BindButtons() {
  using Panel = InstanceRewardPanel;
  // Buttons that the page doesn't have are passed over.
  auto bind = [](Handle<Button> button, Action<Handle<SceneObject>> action) {
    if (button) BindClick(button, std::move(action));
  };
  bind(btnMainCity, On<&Panel::OnBackMainCity>(this));
  bind(btnBackWorld, On<&Panel::OnBackWorld>(this));
  bind(btnReStart, On<&Panel::OnRestartBattle>(this));
  bind(btnNextLevel, On<&Panel::OnNextLevel>(this));
  // Three buttons share OnBackWorld, because WaysOn::Now() finds out there where home is.
  bind(btnDailyLevel, On<&Panel::OnBackWorld>(this));
  bind(btnBossReStart, On<&Panel::OnBackBossBattle>(this));
  bind(btnBackGuildCamp, On<&Panel::OnBackWorld>(this));
  bind(btnRePlunder, On<&Panel::OnClickBtnRePlunder>(this));
  bind(btnNextRank, On<&Panel::OnNextRank>(this));
}

void InstanceRewardPanel::ShowBtn(bool win, bool isFirst) {
  // Must come first: ShowWays and OnPowerChange read isWin_.
  isWin_ = win;
  BattleSceneManager::Instance()->OnLevelEnd();
  ::Show(btnsGrid, true);
  ShowWays(isFirst);
  OnPowerChange();
  btnsGrid->Reposition();
  // One button is golden: the way on, and none that would only refuse. To plunder asks for nothing.
  std::vector<Handle<Button>> ways = {btnRePlunder, btnBackWorld, btnDailyLevel, btnBackGuildCamp, btnMainCity};
  // A fight that would be refused for energy or bags isn't put in front, so the main mark falls to
  // a way home.
  const bool canFight = !LacksEnergy() && !HasFullBags(!win);
  if (!win && canFight) ways.insert(ways.begin(), {btnBossReStart, btnReStart});
  if (win && canFight && hasRunsLeft_) ways.insert(ways.begin(), {btnNextRank, btnNextLevel});
  bool isMain = true;
  // The order of the list decides: the first active button gets the mark and the later ones lose
  // it. After a defeat with a way to the boss that is btnBossReStart, before btnReStart.
  for (auto& button : ways) {
    if (!button || !button->object->ActiveSelf()) continue;
    // Whoever clicks on after a defeat, without aiming, wants to go on.
    if (isMain && !win) CustomInputManager::Instance()->PointTo(button->object);
    MarkMain(button, std::exchange(isMain, false));
  }
  // Has to follow ShowWays, since it does nothing unless btnNextRank is active.
  SetInstanceRankCost();
}

void InstanceRewardPanel::ShowWays(bool isFirst) {
  using Home = WaysOn::Home;
  const auto ways = WaysOn::Now();
  auto store = Store();
  auto data = DataManager::Instance();
  const bool isStory = ways.home == Home::Map, isStoryWon = isStory && isWin_;
  // OpensNewChapter also writes to the preferences, so the short circuit matters: it runs for a
  // won story level and for nothing else.
  const bool hasNews = isStoryWon && OpensNewChapter();
  if (isStoryWon && isFirst && store->LevelRank == 0) FuncUnlockPopTip();
  ::Show(btnMainCity, ways.home != Home::Camp);
  ::Show(btnBackWorld, isStory);
  ::Show(btnDailyLevel, ways.home == Home::Page);
  ::Show(btnBackGuildCamp, ways.home == Home::Camp);
  ::Show(btnRePlunder, ways.home == Home::Camp && !isWin_);

  // After a defeat the button stays whatever the energy, and OnRestartBattle refuses with a
  // reason. A daily level that was won needs both a run left and the energy.
  const bool canPay = !isWin_ || !IsDailyLevel(instance_->chapter_type()) || (hasRunsLeft_ && !LacksEnergy());
  // With a new chapter, a ranked floor won or a chapter without map data, the story moves on and a
  // repeat isn't offered.
  const bool goesOn = hasNews || (isStoryWon && (IsRanked() || !data->GetChapterMapDataById(instance_->chapter_id())));
  ::Show(btnReStart, ways.again && canPay && !goesOn);
  // bossBattleLevel is -1 when there is no boss to go back to.
  const bool toBoss = isStory && !isWin_ && !IsRanked() && AppGlobal::bossBattleLevel != -1;
  ::Show(btnBossReStart, toBoss);
  if (toBoss) LoadFinger();

  // Asks the table for a row one above LevelRank, so the button disappears after the last floor
  // that has one.
  const bool hasNextRank =
      IsRanked() && data->GetInstRankByIdByDiffByRank(store->InstEnterId(), store->LevelDif(), store->LevelRank + 1);
  ::Show(btnNextRank, isStoryWon && !hasNews && hasNextRank && !NetworkInstanceRankClient::isFloorGuest);
  // Among the kinds of level, only the tower shows btnNextLevel, and there only if the floor names
  // a next one.
  const bool isTower = instance_->chapter_type() == IT_EndlessCloister;
  auto floor = isTower ? data->GetFloorInfo(ways.shown, EndlessCloisterScreen::EndlessTypeCur) : nullptr;
  ::Show(btnNextLevel, isWin_ && floor && floor->next_id() >= 1);
}

// ---- What a victory opens

// The map tells of new chapters when it shows next: "difficulty,chapter;" each.
bool InstanceRewardPanel::OpensNewChapter() {
  auto store = Store();
  auto data = DataManager::Instance();
  auto record = store->GetInstInfo(instance_->id(), instance_->diffcult());
  // Chapters are announced on the first entry; from the second on there is no news.
  if (!record || record->enter_count() >= 2) return false;
  const auto next = data->GetNextInstancesByInst(instance_);
  if (next.empty()) return false;
  const std::string role = std::to_string(store->RoleBaseInfo->id());
  std::string chapters;
  for (auto& level : next) {
    if (store->IsInstancePass(level->id(), level->diffcult())) continue;
    Ptr<Data::Instance> first;
    // Counts as a new chapter when chapter or difficulty differs from this level's and the level
    // is the first there for the role's job. Chapter 5 on difficulty 2 adds "2,5;".
    if ((level->chapter_id() != instance_->chapter_id() || level->diffcult() != instance_->diffcult()) &&
        data->GetInstanceChapterByChapterIdDiff(level->chapter_id(), level->diffcult(), store->RoleJobId(), first) &&
        first->id() == level->id())
      chapters += std::to_string(level->diffcult()) + "," + std::to_string(level->chapter_id()) + ";";
    // Reported for each following level not yet passed, also when it starts no new chapter.
    QevCollectClient::FunctionUnlock(0, level->id(), level->diffcult());
  }
  auto kept = QevPlayerPrefs::Instance();
  // Written even when empty, which replaces an older list. The role's id in the key keeps several
  // characters on one device apart.
  kept->SetString("ShowNewChapterId" + role, chapters);
  if (!chapters.empty()) kept->SetBool("ShowNewChapter" + role, true);
  return !chapters.empty();
}

// Functions that waited for this level, and for no other that isn't passed.
void InstanceRewardPanel::FuncUnlockPopTip() {
  constexpr int32 kByLevels = 1, kPopUp = 1, kFloating = 2;
  auto data = DataManager::Instance();
  // The condition is a list of "difficulty,level" entries, and a bare level means difficulty 1:
  // "2,305;101" asks for 305 on difficulty 2 and 101 on 1. This level has to be among them and the
  // others must be passed. Entries without a row in the table are ignored.
  auto opensNow = [&](const Data::FunctionOpen& function) {
    if (function.type() != kByLevels || function.type_param().empty() || function.type_param() == "0") return false;
    bool isAmong = false;
    for (auto& entry : Split(function.type_param(), ';')) {
      const auto parts = Split(entry, ',');
      const int32 difficulty = parts.size() > 1 ? Ex::ParseInt(parts[0]) : 1;
      auto level = data->GetInstByIdByDiff(Ex::ParseInt(parts[parts.size() > 1 ? 1 : 0]), difficulty);
      if (!level) continue;
      if (level->id() == instance_->id() && level->diffcult() == instance_->diffcult())
        isAmong = true;
      else if (!Store()->IsInstancePass(level->id(), level->diffcult()))
        return false;
    }
    return isAmong;
  };
  // Collected first, because the loop below erases from unlockFuntions, which must not happen
  // while it is being walked.
  std::vector<std::pair<int32, Ptr<Data::FunctionOpen>>> opened;
  for (auto& [id, function] : data->unlockFuntions)
    if (opensNow(*function)) opened.emplace_back(id, function);
  for (auto& [id, function] : opened) {
    if (!function->unlock_tips().empty() && function->unlock_type() == kFloating)
      opened_.push_back(function->unlock_tips());
    if (!function->unlock_tips().empty() && function->unlock_type() == kPopUp) {
      // A copy, so that the caption written into type_param doesn't change the table's row.
      auto tip = std::make_shared<Data::FunctionOpen>(*function);
      tip->set_type_param(GetUIText("新功能解锁"));
      GameUIRoots::ShowFuncUnlockPopTip(tip.get(), [tip] {});  // the row lives as long as its tip
    }
    // Once erased, a function isn't announced again by a later victory.
    data->unlockFuntions.erase(id);
    QevCollectClient::FunctionUnlock(1, id, 1);
  }
}

// Shows the floating tips when the page goes away. Each timer holds its own copy of the text,
// because opened_ is gone by the time it fires.
void InstanceRewardPanel::OnDestroy() {
  constexpr float kUntilLoading = 1;  // s; then it waits for what comes next
  for (auto& text : opened_) TimerBehaviour::After(kUntilLoading, [text] { Tip(text); });
}

// ---- What the next try costs

int32 InstanceRewardPanel::Energy() const { return IsRanked() ? 0 : instance_->power(); }
// Ranked floors cost no energy but an item, which SetInstanceRankCost deals with.
bool InstanceRewardPanel::LacksEnergy() const { return Store()->GetRoleEnergyCurrent() < Energy(); }

void InstanceRewardPanel::OnPowerChange() {
  if (!instance_ || (IsRanked() && isWin_)) return;
  ::Show(curPower->object->Parent(), false);
  if (IsRanked()) return;
  // The captions are recoloured only when the answer changes, so isRed_ has to match the colour
  // they show.
  const bool lacks = LacksEnergy(), lacked = std::exchange(isRed_, lacks);
  for (auto& caption : {lbReStart, lbNextLevel})
    if (caption && lacked != lacks) caption->color = lacks ? kLack : kCaption;
  if (curPowerTextBoss) {  // it tells what the way back to the boss is for
    curPowerTextBoss->SetText(GetUIText("UIInstanceReward_HelpBoss"));
    curPowerTextBoss->SetFontSize(42);
    curPowerTextBoss->object->localPosition = Vector3::zero;
    curPowerTextBoss->color = lacks ? kLack : kEnough;
  }
  if (!curPowerBoss) return;
  if (auto back = curPowerBoss->object->Parent()->Get<Sprite>()) back->atlas = nullptr;
  curPowerBoss->SetText("");
}

void InstanceRewardPanel::SetInstanceRankCost() {
  if (!btnNextRank || !btnNextRank->object->ActiveSelf()) return;
  SetTxt(lbNextRank, GetUIText("uiNextRank", {std::to_string(NextRank())}));
  // If no price can be shown, it counts as not enough. OnNextRank relies on this flag and doesn't
  // work out the price again.
  haveEnoughItem_ = ShowFloorPrice({nextRankCostItem}, {nextRankCostLabel}).value_or(false);
}

void InstanceRewardPanel::LoadFinger() {
  // finger_ is set once the asset has arrived, and from then on the button keeps that one finger.
  if (finger_) return;
  AttachAsset("arts/effect/$2d_prefeb/$Common/$guide/UI_Finger_01_eff.prefab", btnBossReStart->object,
              {this, [this](Handle<SceneObject> finger) {
                 finger_ = finger;
                 ::Show(finger->Find("ring"), false);  // it would lie behind the page
                 CommonUtil::SetUIEffectRenderQueue(finger, btnBossReStart->object->Get<Widget>(), 1, true);
               }});
}

// ---- Ways out

void InstanceRewardPanel::GoHome(const WaysOn& ways) {
  Click();
  LeaveRoom();
  SoundManager::StopUISound(UISoundID::LevelRewardNumberChange);
  // The place is noted and the closing registered before OnInstanceQuitRes starts the way out.
  ways.RememberPlace();
  CloseResultOnceCovered();
  BattleSceneManager::Instance()->OnInstanceQuitRes();
}
// Hands over a default WaysOn instead of asking Now() for the level's own way home.
void InstanceRewardPanel::OnBackMainCity() { GoHome({}); }

void InstanceRewardPanel::OnBackWorld() {
  auto ways = WaysOn::Now();
  // During a guide the map is to open on its first page at the current level, not where the player
  // came from.
  if (ways.home == WaysOn::Home::Map && !GuideMgr::BNotInGuide()) {
    ways.page = 1;
    ways.shown = Store()->ShowCurInstance;
  }
  GoHome(ways);
}

// ---- Once more

void InstanceRewardPanel::OnClickBtnRePlunder() { CClientSendMessage::SendInstanceEnter(); }

// Costs and bags are checked first, then what the type of level demands. The tower needs a run
// left, and offline fights need CanCOG() to be 0: below that the entries are used up, above it the
// event is closed. Other types go straight to the new try.
void InstanceRewardPanel::OnRestartBattle() {
  if (RefuseWithoutEnergy(Energy()) || RefuseFullBags()) return;
  Click();
  SoundManager::StopUISound(UISoundID::LevelRewardNumberChange);
  const int32 type = instance_->chapter_type();
  if (type == IT_EndlessCloister) {
    if (EndlessCloisterScreen::RunsLeft() < 1) return Tip("uiAdvDesc_2");
    Store()->EndlessReStart = true;
    GameUIRoots::Close<EndlessCloisterFightScreen>();
    CloseResultOnceCovered();
  } else if (type == IT_COG_Offline) {
    const int32 hindrance = AppGlobal::CanCOG();
    if (hindrance != 0) return Tip(hindrance < 0 ? "ECInstanceEnterCount" : "ECWorldbossIsNotOpen");
    CloseResultOnceCovered();
  } else if (type == IT_COG_Quick) {
    // That screen starts its own repeat, so OnInstanceTryAgain must not run as well.
    if (auto screen = GameUIRoots::Get<ChallengeGodOfflineResultScreen>()) screen->OnClickedAgain();
    return;
  }
  BattleSceneManager::Instance()->OnInstanceTryAgain();
}

void InstanceRewardPanel::OnNextLevel() {
  Click();
  if (RefuseWithoutEnergy(Energy()) || RefuseFullBags(false)) return;
  if (instance_->chapter_type() != IT_EndlessCloister) return OnBackWorld();
  if (EndlessCloisterScreen::RunsLeft() < 1) return Tip("uiAdvDesc_2");

  auto data = DataManager::Instance();
  auto floor = data->GetFloorInfo(EndlessCloisterFloor::curSelectedFloorNo + 1, EndlessCloisterScreen::EndlessTypeCur);
  // A floor may ask for a minimum top level: with exlevel_min 30 and a top level of 28 the player
  // is refused. Without a band there is no such check.
  auto band = floor ? data->GetHardmodeExlevelByTopLevel(floor->hardmode()) : nullptr;
  if (band && Store()->RoleBaseInfo->top_level() < band->exlevel_min()) {
    if (data->IsFunctionOpen(FunctionType::ChangeHardMode))
      return Tip("PushTipFloorNeedTopLevel", {std::to_string(band->exlevel_min())});
    return Tip("PushTipFloorNotOpen");
  }
  auto fight = GameUIRoots::Get<EndlessCloisterFightScreen>();
  // Without the fight screen nobody could continue the climb, so the result stays open.
  if (!fight) return;
  SoundManager::StopUISound(UISoundID::LevelRewardNumberChange);
  fight->OnClickContinue();
  CloseResultOnceCovered();
}

void InstanceRewardPanel::OnBackBossBattle() {
  Click();
  if (RefuseFullBags(false)) return;
  if (Store()->IsSoulCoreCostFull()) return Refuse("UITips_SoulcoreCostFull");
  SoundManager::StopUISound(UISoundID::LevelRewardNumberChange);
  // Saved before the request, while the scene still knows the count of this try.
  AppGlobal::LastTreasureNum = BattleSceneManager::Instance()->TreasureNum();
  CClientSendMessage::SendInstanceEnter();
}

void InstanceRewardPanel::OnNextRank() {
  Click();
  if (RefuseFullBags(false)) return;
  // Without the ticket the click leads to the exchange for it, and the player stays on this page.
  if (!haveEnoughItem_) {
    Tip("UILevelTower_NoTicket");
    return GameUIRoots::Instance->CommonBuyItem->InitExchangeInstanceRankItem();
  }
  // From here on NextRank() counts from the fought floor, so a second click asks for the same
  // floor again.
  if (!IsRanked()) return;
  LeaveRoom();
  AppGlobal::isEnterBossBattle(true);  // the next one has a way to its boss, too
  auto store = Store();
  // The request takes no arguments, so the floor has to stand in LevelRank before it is sent.
  store->LevelRank = NextRank();
  CClientSendMessage::SendInstanceEnter();
}
