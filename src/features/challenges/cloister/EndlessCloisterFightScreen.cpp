/*
 * Drives the screen over a cloister fight: the floor's number, the way to the next floor, leaving
 * and starting again. GoToNextFloor picks the floor and asks to enter it; OnMsgNextFloor then
 * rebuilds the level within the same scene. That rebuilding is a chain in which effects, monsters
 * and the final fade each start from the callback of the step before. The clock of the fight,
 * EndlessMgr::Update, is here too.
 */
#include "features/challenges/cloister/EndlessCloisterFightScreen.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/Pauses.h"
#include "core/MsgConst.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/data_endless_cloister.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_scene_cfg.pb.h"
#include "engine/scene/Time.h"
#include "features/challenges/cloister/EndlessCloisterFightControl.h"
#include "features/challenges/cloister/EndlessCloisterFloor.h"
#include "features/challenges/cloister/EndlessCloisterScreen.h"
#include "features/challenges/cloister/EndlessMgr.h"
#include "features/chapters/results/InstanceResultScreen.h"
#include "fx/EffectManager.h"
#include "level/ConstComplexEvent.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "net/NetDataMgr.h"
#include "ui/BlankWhitePanel.h"
#include "ui/GameUIRoots.h"
#include "ui/bars/MonsterHpBarManager.h"
#include "ui/fight/FightUICommonPanel.h"

void EndlessMgr::Update() {
  // The clock stands still while there is no hero, no enemy or the monsters are paused, so only
  // real fighting time counts.
  if (!AppGlobal::m_MainPlayer || !BattleLogicManager::Instance()->EnimyExist() || AreMonstersPaused()) return;
  passTime += Time::deltaTime;
  // passTime is in seconds and the bar takes milliseconds: 12.5 becomes 12500.
  MonsterHpBarManager::Instance()->UpdateCOGOllineLeftTimeMs(ToInt(passTime * 1000));
}

void EndlessCloisterFightScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindClick(control->btn_Continue, On<&EndlessCloisterFightScreen::OnClickContinue>(this));
  BindClick(control->btn_Exit, On<&EndlessCloisterFightScreen::OnClickExit>(this));
  BindClick(control->btn_RoomIn, On<&EndlessCloisterFightScreen::OnClickMysteryRoom>(this));
  ShowArriveNextFloorBtn(false);
  // The clock lives on the control's object; the screen only keeps a handle, which OnClose lets
  // go.
  endlessMgr = control->object->Add<EndlessMgr>();
  endlessMgr->StartBattle();
  // A mystery room has its floor in the store, as the floor selected in the list needn't be the
  // room's.
  auto store = Store();
  UpdateFloorInfo(store->InstEnterId() == kMysteryRoom ? store->MysteryRoomFloor
                                                       : EndlessCloisterFloor::curSelectedFloorNo);
  Listen(MsgConst::Msg_FromSceneEditor, On<&EndlessCloisterFightScreen::OnMsgArriveNextFloor>(this));
}

void EndlessCloisterFightScreen::OnClose() {
  ScreenBase::OnClose();
  endlessMgr = nullptr;
}

void EndlessCloisterFightScreen::UpdateFloorInfo(int32 floor) {
  control->lbl_FloorNo->SetText(GetUIText("uiEC_Level", {std::to_string(floor)}));
  mFloor = floor;
}
// Hides the label's parent, so whatever surrounds the number goes with it.
void EndlessCloisterFightScreen::HideFloor() { Show(control->lbl_FloorNo->object->Parent(), false); }
void EndlessCloisterFightScreen::ShowArriveNextFloorBtn(bool bShow) { Show(control->btn_ArriveNextFloor, bShow); }
void EndlessCloisterFightScreen::ShowMysteryRoomEnterBtn(bool bShow) { Show(control->btn_RoomIn, bShow); }
void EndlessCloisterFightScreen::ShowChoosePanel(bool bShow) {
  if (!control->choosePancel) return;
  Show(control->choosePancel, bShow);
  // The room's button depends on the floor having such a room, not on bShow.
  ShowMysteryRoomEnterBtn(DataManager::Instance()->IsCurrentFloorHasMesteryRoom());
}

// ---- On, out, again

void EndlessCloisterFightScreen::OnMsgArriveNextFloor(const Message<MsgConst>& message) {
  // Other events of the scene arrive under the same message; those with another text or none are
  // ignored.
  if (message.data.Or(std::string()) == "next_floor") GoToNextFloor();
}
void EndlessCloisterFightScreen::OnClickContinue() { GoToNextFloor(); }

void EndlessCloisterFightScreen::GoToNextFloor() {
  // After a mystery room the store still holds the room's instance, so the tower's is put back
  // before entering.
  Store()->SetInstEnterId(EndlessCloisterScreen::TowerInstance());
  EndlessCloisterFloor::Select(EndlessCloisterFloor::curSelectedFloorNo + 1);
  // Select has already raised the number, so nothing is added here: from floor 7, both numbers
  // become 8. At the top of the tower Select holds it back and both stay at the last floor.
  EndlessCloisterFloor::Enter(EndlessCloisterFloor::curSelectedFloorNo);
  EndlessCloisterScreen::EnterSelected();
  ShowArriveNextFloorBtn(false);
  OnClose();
}

void EndlessCloisterFightScreen::OnClickExit() {
  GameAppStateManager::GoToCity();
  OnClose();
  DataManager::Instance()->AutoOpenEndlessScreen = true;
}

void EndlessCloisterFightScreen::OnClickReStart() {
  ShowChoosePanel(false);
  AppGlobal::m_MainPlayer->ResetEntity();
  BlankWhitePanel::FadeIn({this, [this] {
                             // Set before the request goes out; OnNotLetIn takes it back if the
                             // floor is refused. All of this waits for the fade, so the change
                             // happens behind the white panel.
                             Store()->EndlessReStart = true;
                             EndlessCloisterScreen::EnterSelected();
                             ShowArriveNextFloorBtn(false);
                           }});
}

// The server refuses the floor. Whoever isn't fighting any more goes home.
void EndlessCloisterFightScreen::OnNotLetIn() {
  // Needed wherever the role is, or a later entry would still count as a restart.
  Store()->EndlessReStart = false;
  if (!GameAppStateManager::IsIn(GameAppState::BattlePVE)) return;
  // Takes away the white panel that a restart has put up.
  BlankWhitePanel::FadeOut();
  // An open result screen or a missing fight panel means that the fight is over, so the instance
  // is left. Otherwise the current fight goes on.
  if (GameUIRoots::Get<InstanceResultScreen>() || !GameUIRoots::Get<FightUICommonPanel>())
    BattleSceneManager::Instance()->OnInstanceQuitRes();
}

// ---- The same scene for another floor

void EndlessCloisterFightScreen::OnMsgNextFloor(int32, int32 currentFloor) {
  auto data = DataManager::Instance();
  UpdateFloorInfo(currentFloor);
  // The level comes from the floor's row in the current tower; the first argument isn't used.
  auto floor = data->GetFloorInfo(currentFloor, EndlessCloisterScreen::EndlessTypeCur);
  if (!floor) return;
  auto scene = data->GetLevelCfg(floor->scene_id(), floor->scene_level());
  // PreloadMonsters reads this later, so it must be set before the loading starts.
  AppGlobal::nLevelID = floor->scene_id();
  // The floors share the instance the role has entered, so its monster level is overwritten with
  // that of the new floor.
  data->GetInstById(Store()->InstEnterId(), -1)->set_monster_level(floor->monster_level());
  auto battle = BattleSceneManager::Instance();
  battle->InitSceneLevel(*scene);
  BattleSceneManager::SetIsMonsterPreloading(true);
  battle->ResetSceneData("");
  AppGlobal::m_MainPlayer->ResetEntity();
  // Two tables name effects for a level; they are joined so that one preload covers both and has
  // one callback.
  std::vector<int32> effects = data->GetLevelOtherEffects(AppGlobal::nLevelID);
  for (int32 effect : data->GetLevelEffects(AppGlobal::nLevelID, battle->CurrentSceneLevel()))
    effects.push_back(effect);
  EffectManager::Instance()->PreloadEffectsByIDs(effects, On<&EndlessCloisterFightScreen::PreloadMonsters>(this));
}

// Second step, run once the effects are there. It takes level and scene level from the state
// OnMsgNextFloor has set.
void EndlessCloisterFightScreen::PreloadMonsters() {
  auto battle = BattleSceneManager::Instance();
  battle->PreloadEntityMonsters(
      DataManager::Instance()->GetLevelMonstersAll(AppGlobal::nLevelID, battle->CurrentSceneLevel()),
      {this, [this] { control->StartRoutine(PreloadFinish()); }});
}

Routine EndlessCloisterFightScreen::PreloadFinish() {
  // The hero was already reset before the loading; this does it again right before the fight is
  // shown.
  AppGlobal::m_MainPlayer->ResetEntity();
  GameUIRoots::Open<FightUICommonPanel>();
  MonsterHpBarManager::Instance()->isQTE = false;
  AWAIT(Seconds(1));
  // The level hears that loading is finished only from the callback of the fade, so its events
  // don't start behind the white panel.
  BlankWhitePanel::FadeOut(
      [] { XoqEventManager::SendToLevel(ConstComplexEvent::LevelEvents, XoqTriggerActionType::Level_Loading_Finish); });
}

SCREEN(EndlessCloisterFightScreen);
