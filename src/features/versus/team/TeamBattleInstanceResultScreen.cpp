/*
 * Shows how a team battle ended and offers the ways out. Loading decides which buttons make sense,
 * then a routine shows the banner for two seconds and after it the rewards and the time.
 * Everything is read from the result message in the store, which is null if the server sent none;
 * that case counts as a defeat with its own texts. The ways out all go through BackToCity, which
 * also clears that message.
 */
#include "features/versus/team/TeamBattleInstanceResultScreen.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/SceneDropingManager.h"
#include "com/com_instance.pb.h"
#include "core/TimeUtil.h"
#include "cs/cs_team_battle.pb.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/OnceMore.h"
#include "features/versus/team/TeamBattleInstanceInfoScreen.h"
#include "features/versus/team/TeamBattleInstanceResultControl.h"
#include "net/NetDataMgr.h"
#include "ui/BlankWhitePanel.h"
#include "ui/ExFunctionOpen.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/widgets/MainButton.h"

// May be null, so callers test it before reading a field.
static Shared<Proto::CS::TeamBattleInstanceFinishRes> Result() { return Store()->TeamBattleInstanceFinishResMsg; }

constexpr int32 kTeamBattles = 17;  // a screen that the city can open

void TeamBattleInstanceResultScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindClick(control->btnBackMainCity, {this, [this] { BackToCity(0); }});
  BindClick(control->btnBackTeamBattle, {this, [this] { BackToCity(kTeamBattles); }});
  BindClick(control->btnOnceMore, On<&TeamBattleInstanceResultScreen::OnClickOnceMore>(this));
  BindClick(control->btnDamageRank, On<&InstanceBattleInfoPanel::ShowPanel>(control->battleInfoPanel.Get()));
  // Comes before the next line, which asks the panel whether it has anything to show.
  control->battleInfoPanel->InitInfoPanel();
  Show(control->btnDamageRank, !control->battleInfoPanel->IsEmpty());  // without a room nobody knows
  const bool isWithFriend = Result() && OnceMore::Instance()->IsPossible();
  Show(control->btnOnceMore, isWithFriend);
  const bool hasNests = ExFunctionOpen::IsUnlocked(FunctionType::Teambattle);  // a friend may have brought him along
  Show(control->btnBackTeamBattle, hasNests);
  // Marks the way that suggests itself. With a result and no friend to go on with, that is the
  // list of team battles, or the city if those aren't unlocked. Without a result it is the city.
  // If another fight is possible, neither of the two is marked.
  MarkMain(control->btnBackTeamBattle, Result() && !isWithFriend);
  MarkMain(control->btnBackMainCity, !Result() || (!hasNests && !isWithFriend));  // the server may be gone, too
  // Only after the buttons are shown or hidden, so that the row closes its gaps.
  control->ways->Reposition();
  control->lbFailed->SetText(GetUIText(Result() ? "uiTeamBattleDefeated" : "uiTeamBattleBroken"));
  for (auto& hidden : {control->successEffect, control->failedEffect, control->resultPanel}) Show(hidden, false);
  Show(control->battleInfoPanel, false);
  Show(control->dropItemPrefab, false);
  StartRoutine(ShowBanner());
  BlankWhitePanel::FadeOut();
}

Routine TeamBattleInstanceResultScreen::ShowBanner() {
  // A missing result gives false here, and so the banner and sound of a defeat.
  const bool isWon = Result() && Result()->is_success();
  auto banner = isWon ? control->successEffect : control->failedEffect;
  Show(banner, true);
  SoundManager::SetSceneMusicEvent(SceneMusicSetEvent::Reset);
  SoundManager::PlayUISound(isWon ? UISoundID::InstanceSuccessed : UISoundID::InstanceFailed);
  AWAIT(Seconds(2));
  Show(banner, false);
  // The panel is shown before it is filled, so its contents are set only after the banner has
  // gone.
  Show(control->resultPanel, true);
  ShowRewardPanel();
  ShowClearanceTime();
  Show(control->lbLost, !isWon);
  control->lbLost->SetText(GetUIText(Result() ? "uiTeamBattleLost" : "uiTeamBattleHostLost"));
}

// What the server gives, and what was picked up in the fight.
void TeamBattleInstanceResultScreen::ShowRewardPanel() {
  constexpr int32 kShortList = 10;
  // Stands before the early return, so the level is ended even when there is nothing to show.
  BattleSceneManager::Instance()->OnLevelEnd();
  auto result = Result();
  const int32 count = result ? result->drop_list_size() : 0;
  Show(control->dropItemPanel, count > 0);
  if (count == 0) return;

  // Ten items from the server still use the first grid, eleven the second.
  auto grid = count > kShortList ? control->dropItemGrid2 : control->dropItemGrid;
  auto add = [&](const Proto::Com::InstanceDropItem& drop) {
    auto icon = AddChild(grid->object, control->dropItemPrefab);
    icon->object->localScale = Vector3::one * 0.67f;
    icon->InitItem(drop.item_id(), drop.item_count(), nullptr);
    icon->ShowNameAndNum(true);
    Show(icon->typeLabel, false);
    // Lets a drag that begins on an icon move the list.
    icon->object->GetOrAdd<DragScroll>()->scrollView = control->dropItemScrollView;
  };
  for (auto& drop : result->drop_list()) add(drop);
  for (auto& drop : SceneDropingManager::Instance()->allDropItemList) add(*drop);
  // Once, after all icons have been added.
  grid->Reposition();
}

void TeamBattleInstanceResultScreen::ShowClearanceTime() {
  const bool isWon = Result() && Result()->is_success();
  // A defeat has no time to show, so the panel is hidden and pass_time isn't read.
  Show(control->clearanceTimePanel, isWon);
  if (isWon) control->lbClearanceTime->SetText(TimeUtil::GetStringBySecond2(Result()->pass_time(), ":", false));
}

// As with a new room: who has had today's rewards fights on for little.
void TeamBattleInstanceResultScreen::OnClickOnceMore() {
  if (TeamBattleInstanceInfoScreen::RewardsLeft() > 0) return FightOnceMore();
  GameUIRoots::ShowDialogExWithLanguage("uiOvertimeTitle", "uiInstanceRewardUsedUpTips", PopDlgStyle::PS_YESNO,
                                        On<&TeamBattleInstanceResultScreen::FightOnceMore>(this));
}
void TeamBattleInstanceResultScreen::FightOnceMore() {
  // Leaves the battle first; the meeting takes place in the city.
  BackToCity(0);
  OnceMore::Instance()->MeetInCity();
}

// The number is left with the state manager for the city: 17 from the team battle button, 0
// otherwise. A connection from a PvP session is stopped before the scene changes.
void TeamBattleInstanceResultScreen::BackToCity(int32 backToWorld) {
  if (AppGlobal::isInPvp) GameNetPortal::Instance()->StopConnection(true);
  Click();
  GameAppStateManager::GoToCity();
  GameAppStateManager::Instance()->backToWorld = backToWorld;
  // Otherwise a later battle that ends without the server's word would show this one's result.
  Store()->TeamBattleInstanceFinishResMsg = nullptr;
  // Closing is handed over as an action and not done on the spot.
  GameUIRoots::CloseUIPostAction(On<&TeamBattleInstanceResultScreen::OnClose>(this));
}

SCREEN(TeamBattleInstanceResultScreen);
