// The battle menu and its ways out.
#include "account/QevCollectClient.h"
#include "app/GameAppStateManager.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/ChestInfo.h"
#include "battle/flow/WaysOn.h"
#include "battle/scene/SacrificeSaviorScreen.h"
#include "battle/skill/EnduranceSystem.h"
#include "cs/cs_instance.pb.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/data_instance.pb.h"
#include "engine/scene/Listed.h"
#include "features/chapters/results/LuckyDrawControl.h"
#include "features/city/MainCityScreen.h"
#include "features/session/MultiplayManager.h"
#include "features/session/RelaySceneClient.h"
#include "features/session/modes/NetworkTTOBMgrServer.h"
#include "features/settings/GameSystemSetting.h"
#include "features/trial/TTOBManager.h"
#include "features/trial/fight/TTOBTempBreakScreen.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "net/NetDataMgr.h"
#include "player/input/CustomInputManager.h"
#include "story/PlotManager.h"
#include "ui/SmallWords.h"
#include "ui/UISuspendTextMgr.h"
#include "ui/fight/Parts.h"
#include "ui/fight/SoulUIControl.h"

using namespace Proto::CS;
using namespace fight;

static void FinishLevel() {
  ChestInfo::golden = nullptr;  // whoever asks to leave doesn't want it
  auto scene = BattleSceneManager::Instance();
  if (scene->guildPlunderFinishCoro) scene->StopRoutine(scene->guildPlunderFinishCoro);
  XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::LevelFinish);
  LuckyDrawControl::TakeOpen();  // the end waits for that
}

// Who has won is told in a moment: nobody is asked whether he gives up any more.
static bool IsResultDue() { return BattleSceneManager::Instance()->Stage() >= LevelStage::Result; }

// Whoever leaves a trial whose bosses have just fallen does so once that counts. After the last ones the result comes
// by itself.
static Routine AtDoors(Action<> leave) {
  AWAIT(Until([] { return TTOBManager::Instance()->areDoorsOpen; }));
  const bool hasLeft = BattleSceneManager::Instance()->IsOver() || GameUIRoots::Get<TTOBTempBreakScreen>();
  if (!hasLeft) leave();
}

// ---- The menu

void FightUICommonPanel::InitExitButton() {
  const bool isQuick = DataManager::Instance()->GetCurrentInstType() == IT_COG_Quick;
  if (GameAppStateManager::IsIn(GameAppState::BattleCOG) ||
      (GameAppStateManager::IsIn(GameAppState::BattleCOGOffline) && !isQuick))
    control->btnExit->SetActive(false);
  const MultiplayerType mode = MultiplayManager::Instance()->BattleMode();
  if (mode != MultiplayerType::PVP && mode != MultiplayerType::TeamBattle) return;
  control->btnExit->SetActive(false);
  control->btnGiveUp->SetActive(true);
  if (mode == MultiplayerType::PVP) {
    BindClick(control->btnGiveUp, On<&FightUICommonPanel::OnClickLeave>(this));
  } else {
    BindClick(control->btnGiveUp, On<&FightUICommonPanel::onPressOpenExitUI>(this));
    control->btnGiveUp->Find("text")->Get<Label>()->SetText(GetUIText("uiShortcutButton_Menu"));
  }
}

// Somebody may come or go while it is open.
void FightUICommonPanel::ShowWays() {
  const auto ways = WaysOn::Now();
  control->btnAgain->SetActive(ways.again);
  control->btnBackWorld->SetActive(ways.rests);
  const bool isAlone = !ways.again && !ways.rests;  // in its row
  control->BackMainCity->localPosition.x = isAlone ? 0 : control->btnHelpPanel->localPosition.x;
  control->BackMainCity->GetBelow<Label>(true)->SetText(GetUIText(ways.word));
  control->goExitPanel->Find("title")->Get<Label>()->SetText(
      GetUIText(HasCompany() ? "uiShortcutButton_Menu" : "UIPopProBar_IsPush"));
}

void FightUICommonPanel::OpenExitUI() {
  if (IsEntered(kPrologue) || IsEntered(1003)) return;
  isMenuWanted_ = Role().ThisEnduranceSys()->CurStatus() == 3;
  if (isMenuWanted_) return;
  onPressOpenExitUI();
  if (menu_) CustomInputManager::Instance()->PointAtOnce();
}

void FightUICommonPanel::onPressOpenExitUI() {
  Click();
  if (!IsMenuInReach() || !GameUIRoots::CanEscape || IsBattlePaused() || IsResultDue()) return;
  if (Hero() && Hero()->roleInfo->IsDie && !HasCompany()) return;  // the result would wait for the menu
  UISuspendTextMgr::Drop();                                        // what a skill was refused for would lie over it
  ShowPage(control->goExitPanel);
  ShowWays();
  ShowGraphics();
}

// Nobody is beaten while he looks into another program. Who lets his hero fight by himself may do so.
void FightUICommonPanel::OnFocus(bool gained) {
  if (opensMenu_) control->StopRoutine(opensMenu_);
  if (gained || HasCompany() || AppGlobal::iAutoFightStage != 0) return;
  opensMenu_ = StartRoutine(OpenMenuOnceItCan());
}
Routine FightUICommonPanel::OpenMenuOnceItCan() {
  while (!IsMenuInReach() || IsBattlePaused()) AWAIT(NextFrame());  // the fight goes on after what is shown first
  if (!HasCompany()) OpenExitUI();
}

namespace {

// Asks as long as the panel shows, the menu isn't closed and the ways on are what they were: behind the question the
// fight may end, and members come and go. What a duel's end means changes with time alone: there he is asked anew.
class Asker final : public Listed<Asker> {
 public:
  void Update() override {
    const auto ways = WaysOn::Now();
    const bool isDuel = GameAppStateManager::IsIn(GameAppState::BattlePVP);
    if (ways.again != asked_.again || (ways.loses != asked_.loses && !isDuel)) Destroy(this);
  }
  void OnDisable() override {
    Listed::OnDisable();
    Destroy(this);
  }

 private:
  const WaysOn asked_ = WaysOn::Now();
};

}  // namespace

void FightUICommonPanel::ShowPage(Handle<SceneObject> page) {
  menu_ = static_cast<bool>(page);
  if (page) control->zhanSoul->Release();
  if (!page)
    for (auto* asker : Asker::All()) Destroy(asker);
  if (auto choice = GameUIRoots::Get<SacrificeSaviorScreen>()) choice->mPanelRoot->SetActive(!page);
  for (auto& other : {control->goExitPanel, control->goHelpPanel, control->goKeyBoardPanel})
    other->SetActive(other == page);
}

void FightUICommonPanel::Ask(const std::string& question, Action<> yes) {
  GameUIRoots::ShowDialogEx(GetUIText("uiPopDialogTips"), question, PopDlgStyle::PS_YESNO,
                            {mPanelRoot->Add<Asker>(), std::move(yes)});
}

// ---- Out

void FightUICommonPanel::OnClickLeave() {
  if (IsResultDue()) return;
  Click();
  const auto ways = WaysOn::Now();
  if (ways.isWon && HasCompany())  // his guest may still be looking for treasure
    return Ask(ways.loses, {this, [this] {
                              ShowPage(nullptr);
                              FinishLevel();
                            }});
  if (ways.isWon || GameAppStateManager::IsIn(GameAppState::BattlePVP)) ShowPage(nullptr);
  if (ways.isWon) return FinishLevel();
  if (ways.loses.empty()) return Leave();
  Ask(ways.loses, {this, [this, loses = ways.loses] { loses == WaysOn::Now().loses ? Leave() : OnClickLeave(); }});
}

void FightUICommonPanel::Leave() {
  ShowPage(nullptr);
  if (TTOBManager::Instance()->isLayerWon) return void(StartRoutine(AtDoors(On<&FightUICommonPanel::Leave>(this))));
  control->goExitPanelRoot->SetActive(false);
  WaysOn::Now().RememberPlace();
  auto store = Store();
  if (auto level = store->InstEnterData(); level && !GameAppStateManager::IsIn(GameAppState::BattlePVP))
    QevCollectClient::ExitLevel(level->id(), store->InstanceSpaceId, store->LevelDif(), level->chapter_type());
  BattleSceneManager::Instance()->OnExitBattle();
}

// ---- Once more

void FightUICommonPanel::onFightAgain() {
  Click();
  if (!WaysOn::Now().isWon) return Ask(GetUIText("uiFightAgainSure"), On<&FightUICommonPanel::BeginAnew>(this));
  ShowPage(nullptr);
  FinishLevel();  // the result offers it again
}

// The menu stays until the server lets him in: foes would strike him meanwhile.
void FightUICommonPanel::BeginAnew() { BattleSceneManager::Instance()->OnInstanceTryAgain(); }

// ---- A trial goes on another time

void FightUICommonPanel::OnClickRest() {
  Click();
  const Action<> rest(this, [this] {
    if (auto room = RelaySceneClient::Room<NetworkTTOBMgrServer>()) room->TTOBSyncBackWorldServerRpc();
    GameUIRoots::Open<TTOBTempBreakScreen>();  // first, or the fight would run on while it loads
    ShowPage(nullptr);
  });
  const Action<> restSoon(this, [this, rest] {
    if (!TTOBManager::Instance()->isLayerWon) return rest();
    ShowPage(nullptr);
    StartRoutine(AtDoors(rest));
  });
  HasCompany() ? Ask(GetUIText("uiFightLeaveAllSure"), restSoon) : restSoon();
}

void FightUICommonPanel::BackWorld() {
  GameUIRoots::RemoveUIs();
  TTOBManager::Instance()->TTOBQuit();
  GameAppStateManager::Instance()->backToWorld = 0;
  GameAppStateManager::GoToCity();
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_EndLevel, 0);
  auto store = Store();
  QevCollectClient::RushGameEndSummary(store->TTOBDiff, 2, AppGlobal::isInPvp ? 2 : 1,
                                       ToInt(GameUIRoots::Instance->playtime), AppGlobal::isServer(),
                                       std::max(store->TheTrialOfBraveOrderID() - 1, 0));
}

// ---- At once

void FightUICommonPanel::onFastPass() {
  if (GameAppStateManager::IsIn(GameAppState::BattleCOGOffline) || GameAppStateManager::IsIn(GameAppState::BattleCOG))
    return BattleSceneManager::Instance()->FinishBattleWithSendEvent(nullptr, -1);
  AppGlobal::ResetTimerScale();
  FinishLevel();
  PlotManager::ClearPlot();
  BattleLogicManager::Instance()->AllDie();
}

void FightUICommonPanel::HandlerSpaceInstanceEnterRes() {
  GameAppStateManager::Instance()->ChangeGameStateDelay(GameAppState::BattlePVE, 0.01f);
}

bool FightUICommonPanel::IsWithOthers() { return AppGlobal::isInPvp || TTOBManager::Instance()->bRuning; }

void FightUICommonPanel::DoNotPopVersionActivityAfterMultiPlayerGames() {
  if (IsWithOthers()) MainCityScreen::backToSelectLevel = true;
}
