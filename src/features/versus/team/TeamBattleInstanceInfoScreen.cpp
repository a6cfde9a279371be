/*
 * Shows one chosen team battle instance and lets the player pick a difficulty, then go on to
 * create a room or look for one in the lobby. The choice itself lives in the store:
 * OnClickSelectDiff passes the difficulty there, and the methods that fill the labels read the
 * selected nest and boss back from it. Loading therefore needs an order: the instance is looked up
 * first, then the difficulty buttons are named, then the first one is selected. A new day only
 * sends a request, and OnInstances redraws the counts or leaves if the instance is no longer open.
 */
#include "features/versus/team/TeamBattleInstanceInfoScreen.h"

#include <algorithm>

#include "com/com_role.pb.h"
#include "core/common/Parsing.h"
#include "core/events/DayMsg.h"
#include "cs/cs_team_battle.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/TableEnums.h"
#include "data/data_instance.pb.h"
#include "data/data_multiplayer_boss.pb.h"
#include "data/data_multiplayer_nest.pb.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/ItemShowVo.h"
#include "features/ranks/RankDetailPanelScreen.h"
#include "features/session/MultiplayManager.h"
#include "features/versus/team/TeamBattleInstanceInfoControl.h"
#include "features/versus/team/TeamBattleSelectInstanceScreen.h"
#include "features/versus/team/TeamBattleTexts.h"
#include "net/NetDataMgr.h"
#include "net/send/TeamBattle.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"

// Open<> below only names these two as template arguments, so declaring them is enough here.
class CreateRoomInfoScreen;
class LobbyScreen;

namespace {

int32 Level() { return Store()->RoleBaseInfo->level(); }
// Child 1 of a difficulty button is the mark that shows it as selected.
void Mark(Handle<Button> difficulty, bool on) { Show(difficulty->object->Child(1), on); }

// From mode 2 on the number is wrapped in a colour tag: difficulty 30 goes into the text as "30"
// in mode 1 and as "[91b9ff]30[-]" in mode 2.
std::string DiffLevel(int32 diff) {
  const std::string number = std::to_string(diff);
  return GetUIText("uiShowLevel2", {Store()->DifficultyMode() < 2 ? number : "[91b9ff]" + number + "[-]"});
}

}  // namespace

void TeamBattleInstanceInfoScreen::OnLoadSuccess() {
  using Self = TeamBattleInstanceInfoScreen;
  ScreenBase::OnLoadSuccess();
  Listen(DayMsg::NewDay, On<&TeamBattleInstanceInfoScreen::Update>(this));
  auto tables = DataManager::Instance();
  auto& info = *Store()->SelectTeamBattleInstInfo;
  Store()->SetTeamBattleInstanceType(TeamBattleTexts::KindOf(info.instance_type()));  // he may have been in a room
  // Has to be set before InitDifficulties, which reads the entry level from it.
  selectInstance = tables->GetInstById(Store()->SelectMultiplayerBoss->level_id(), -1);
  TittleBar::ShowTittle(true, On<&Self::OnClickClose>(this), TeamBattleTexts::InstanceName(info.instance_type()));
  control->lbFightRankTitle->SetText(GetUIText("uiRecommendFightForce"));
  InitDifficulties();
  // selectDiff starts at -1, so index 0 counts as a change and the whole selection runs once,
  // filling reward, boss and entry panel.
  OnClickSelectDiff(0);

  BindClick(control->btnCreateRoom, On<&Self::OnClickCreateRoomWithTips>(this));
  BindClick(control->btnLobby, On<&Self::OnClickOpenLobbyScreen>(this));
  BindClick(control->btnFameHall, On<&TeamBattleSelectInstanceScreen::OpenFameHall>());
  BindClick(control->btnShop, On<&TeamBattleSelectInstanceScreen::OpenShop>());
  BindClick(control->btnRank, [](auto) {
    Click();
    RankDetailPanelScreen::OpenRank(RankType::TeamBattleRank, 0);
  });
  BindClick(control->btnSystemHelper, [](auto) {
    Click();
    GameUIRoots::ShowHelperDialog("11");
  });
  BindClick(control->btnScoreRule, [](auto) {
    Click();
    GameUIRoots::ShowHelperDialog(GetUIText("uiHelperStrHelpTest0121"));
  });
  ShowCounts();
  const int32 mode = Store()->DifficultyMode();
  control->lbDifficultyMode->SetText(tables->GetHardModeNameWithColor(mode));
  // The mode has an icon only once the player may change the mode; until then the sprite name is
  // empty.
  control->spDifficultyMode->spriteName =
      tables->IsFunctionOpen(FunctionType::ChangeHardMode) ? tables->GetHardModeIconName(mode, false).second : "";
  SetComponentForPCVersion();
}

void TeamBattleInstanceInfoScreen::OnClose() {
  // A second call must not take the handler off the title bar again, since OnLoadSuccess put it
  // there once.
  if (IsClosed()) return;
  ScreenBase::OnClose();
  TittleBar::PopCloseNoClick(On<&TeamBattleInstanceInfoScreen::OnClickClose>(this));
}

// ---- The difficulty

void TeamBattleInstanceInfoScreen::InitDifficulties() {
  // The nests and the buttons are matched by index. Buttons beyond the last nest are blanked, and
  // nests beyond the last button are not shown.
  const auto nests = Store()->GetMulitiplayNestListByType(Store()->SelectTeamBattleInstInfo->instance_type());
  for (size_t i = 0; i < control->btnDifficulty.size(); i++) {
    auto button = control->btnDifficulty[i];
    auto label = control->lbDifficulty.at(i);
    const bool isOffered = i < nests.size(), isOpen = isOffered && selectInstance->enter_level() <= Level();
    // The entry level belongs to the instance and not to the nest, so all offered difficulties
    // turn grey together. Grey is 86/255, about 0.34 for each colour channel.
    const float grey = isOpen ? 1 : 86 / 255.0f;
    label->color = {grey, grey, grey, 1};
    if (auto sprite = button->Get<Sprite>()) sprite->color = {grey, grey, grey, 1};
    label->SetText(isOffered ? DiffLevel(nests[i]->difficulty()) : "");
    // The object's name carries the difficulty: OnClickSelectDiff parses it back into a number, so
    // renaming these objects would change what gets selected.
    button->object->name = isOffered ? std::to_string(nests[i]->difficulty()) : "";
    Mark(button, false);
    // A button without a nest gets no click handler. One that is merely grey does, so a player of
    // too low a level can still look at boss and reward.
    if (!isOffered) continue;
    BindClick(button, {this, [this, i] {
                         Click();
                         OnClickSelectDiff(static_cast<int32>(i));
                       }});
  }
}

void TeamBattleInstanceInfoScreen::OnClickSelectDiff(int32 index) {
  // Selecting the current difficulty again does nothing, not even a refresh; ShowCounts is there
  // for that.
  if (index == selectDiff) return;
  auto& buttons = control->btnDifficulty;
  // At the first selection there is no earlier button to unmark.
  if (selectDiff >= 0) Mark(buttons[static_cast<size_t>(selectDiff)], false);
  selectDiff = index;
  auto button = buttons.at(static_cast<size_t>(index));
  Mark(button, true);

  auto& info = *Store()->SelectTeamBattleInstInfo;
  // Goes before SetReward and ShowBossBaseInfo, which take nest and boss from the store and would
  // otherwise show the previous difficulty.
  Store()->ChangeTeamBattleInstanceInfo(info.instance_type(), CommonUtil::Parse<int32>(button->object->name),
                                        info.boss_level_id());
  selectInstance = DataManager::Instance()->GetInstById(info.boss_level_id(), -1);
  // Without a picture for this boss the sprite keeps what it had.
  if (auto picture = TeamBattleTexts::BossPicture(info.boss_level_id()); !picture.empty())
    CommonUtil::LoadSprite(picture, control->spBossDrawing);
  SetReward();
  ShowBossBaseInfo();
  control->entryPanel->ShowTeamBattleEntryInfoInRoom(selectInstance->id(), info.instance_type());
  // Called for its tip alone; the selection stands whatever it returns.
  IsLevelTooLow();
}

// Only asks the server. Nothing on the screen changes until OnInstances is called.
void TeamBattleInstanceInfoScreen::Update() { CClientSendMessage::SendTeamBattleInstanceListReq(); }

// Selects the same instance and difficulty again, so that the store's selection is taken from its
// current lists, and then reads today's score through the store and not through the earlier
// pointer.
void TeamBattleInstanceInfoScreen::ShowCounts() {
  auto store = Store();
  auto chosen = store->SelectTeamBattleInstInfo;
  store->ChangeTeamBattleInstanceInfo(chosen->instance_type(), store->SelectMultiplayerNest->difficulty(),
                                      chosen->boss_level_id());
  control->lbScore->SetText(std::to_string(store->TeamBattleScore));
  control->lbTodayScore->SetText(std::to_string(store->SelectTeamBattleInstInfo->today_score()));
  SetReward();
}
void TeamBattleInstanceInfoScreen::OnInstances() {
  ShowCounts();
  if (!Store()->SelectTeamBattleInstInfo->is_open()) OnClickClose();  // not today
}

void TeamBattleInstanceInfoScreen::SetReward() {
  auto nest = Store()->SelectMultiplayerNest;
  // Without a nest the icons and the count of rewards both stay as they were.
  if (!nest) return;
  ItemShowCompent::ShowItemsGain(control->rewardGrid, CommonUtil::GetItemShowVoListByRewardData(nest->drop_preview()),
                                 0.8f);
  control->lbGetRewardCount->SetText(std::to_string(RewardsLeft()));
}
// Activity instances have a counter of their own, and the other kinds share the level counter. The
// kind comes from the store, which OnLoadSuccess sets. The result never falls below zero: with a
// maximum of 3, 1 taken leaves 2 and 5 taken leave 0.
int32 TeamBattleInstanceInfoScreen::RewardsLeft() {
  const bool isActivity = Store()->TeamBattleInstType == TeamBattleInstType::Activity;
  const int32 taken = isActivity ? Store()->TeamBattleIntstanceRewardCount : Store()->TeamBattleLevelRewardCount;
  const int32 most = DataManager::Instance()->GetMultiplayNestRewardMaxCount(Store()->TeamBattleInstType);
  return std::max(most - taken, 0);
}

void TeamBattleInstanceInfoScreen::ShowBossBaseInfo() {
  auto& nest = *Store()->SelectMultiplayerNest;
  auto& boss = *Store()->SelectMultiplayerBoss;
  // The boss has no level of its own here; the nest's difficulty is shown as one.
  control->lbBossLevel->SetText("Lv." + std::to_string(nest.difficulty()));
  control->lbBossTitle->SetText(GetUIText(boss.bosstitle()));
  control->lbBossName->SetText(GetUIText(boss.bossname()));
  control->lbMaxNum->SetText(std::to_string(nest.player_num()));
  control->lbRecommendFightForce->SetText(std::to_string(nest.player_ce()));
  // Equal force is enough: with 5000 recommended, 4999 is marked as lacking and 5000 is not.
  ShowLack(control->lbRecommendFightForce, Store()->FightForce() < nest.player_ce());
}

bool TeamBattleInstanceInfoScreen::IsLevelTooLow() const {
  // Reaching the entry level exactly is enough.
  if (Level() >= selectInstance->enter_level()) return false;
  Tip("uiEnterLevelLvLimitTips");
  return true;
}

// ---- On to a room

void TeamBattleInstanceInfoScreen::OnClickCreateRoomWithTips() {
  Click();
  if (IsLevelTooLow()) return;
  if (RewardsLeft() > 0) return OnClickCreateRoom();
  GameUIRoots::ShowDialogExWithLanguage("uiOvertimeTitle", "uiInstanceRewardUsedUpTips", PopDlgStyle::PS_YESNO,
                                        On<&TeamBattleInstanceInfoScreen::OnClickCreateRoom>(this));
}
void TeamBattleInstanceInfoScreen::OnClickCreateRoom() {
  // This screen closes, and gives up its title bar handler, before the next one opens.
  OnClose();
  MultiplayManager::Instance()->Open<CreateRoomInfoScreen>();
}
// Neither level nor rewards are checked on the way to the lobby.
void TeamBattleInstanceInfoScreen::OnClickOpenLobbyScreen() {
  Click();
  OnClose();
  MultiplayManager::Instance()->Open<LobbyScreen>();
}
void TeamBattleInstanceInfoScreen::OnClickClose() {
  GoBack();
  MultiplayManager::Instance()->PopUI(true);
}

// ---- The boss fills the display's height.

void TeamBattleInstanceInfoScreen::SetComponentForPCVersion() {
  auto boss = control->spBossDrawing;
  // The widget is optional in the layout; without it the picture keeps the anchors it has.
  if (!control->fitFullScreenWidget) return;
  boss->SetAnchor(control->fitFullScreenWidget->object, -100, 0, -100, 0);
  // The width follows from the height that the anchors give, so the picture keeps its proportions.
  boss->aspectMode = AspectMode::BasedOnHeight;
}

SCREEN(TeamBattleInstanceInfoScreen);
