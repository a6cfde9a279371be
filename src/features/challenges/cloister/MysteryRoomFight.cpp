// Fights for the mystery rooms of the endless cloister: against the hero of whoever holds one.
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/GameWorld.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_endless_cloister.pb.h"
#include "com/com_role.pb.h"
#include "core/MsgConst.h"
#include "core/TimeUtil.h"
#include "cs/cs_endless_cloister.pb.h"
#include "cs/cs_space.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "features/challenges/cloister/EndlessCloisterFightControl.h"
#include "features/challenges/cloister/EndlessCloisterFightScreen.h"
#include "features/challenges/cloister/EndlessCloisterFloor.h"
#include "level/XoqComplexLevelConfig.h"
#include "net/NetDataMgr.h"
#include "net/send/Endless.h"
#include "player/auto/PlayerAIeditor.h"
#include "ui/BlankWhitePanel.h"
#include "ui/GameUIRoots.h"
#include "ui/bars/MainPlayerVisualEffect.h"
#include "ui/bars/PlayerProfile.h"
#include "ui/fight/FightUICommonPanel.h"

class QTEScreenPanel;

// ---- In

void EndlessCloisterFightScreen::OnClickMysteryRoom() {
  BlankWhitePanel::FadeInThenFadeOut();
  ShowChoosePanel(false);
  // Two requests go out together: one to enter the room of the chosen floor, one for what is known
  // of the rooms.
  CClientSendMessage::SendECEnterMysteryRoomReq(EndlessCloisterFloor::curSelectedFloorNo);
  CClientSendMessage::SendECGetMysteryRoomInfoReq();
}

void EndlessCloisterFightScreen::OnMsgECRoomEnter() {
  // Stays off for the whole fight; OnFightFinished turns it on again.
  joystick_ = false;
  GameAppStateManager::Instance()->ChangeGameStateDelay(GameAppState::BattlePVE, 0.01f);
}
void EndlessCloisterFightScreen::UpdateMysteryRoomInfo() { control->lbl_FloorNo->SetText(GetUIText("神秘房间")); }

// ---- Whoever holds it

void EndlessCloisterFightScreen::OnMsgECMysteryRoomEnterRes() { CreateOpponent(Store()->MysteryRoomRes->enemy_info()); }

// Builds the owner's hero on this device from the short description the server sent. It is made
// like a remote player's model, but put in the enemy camp and driven by the AI that
// OnOpponentLoaded starts.
void EndlessCloisterFightScreen::CreateOpponent(const Proto::Com::RoleSimplifyInfo& owner) {
  constexpr int32 kPlace = 9999;  // group of spawn points
  const auto places = XoqComplexLevelConfig::Instance()->GetGroupPosByID(kPlace);
  if (places.empty()) return Console::Error("The mystery room has no place for its owner");
  opponent = AppGlobal::ActiveGameWrold->Make<EntityPlayerMain>();
  opponent->bIsPVEArenaPlayer = true;
  // Set before the model is created, so that it is in place however soon the model is ready. The
  // spawn point is captured by value because the list of places is local.
  opponent->mInitCB = {this,
                       [this, place = places[0]](Handle<SceneObject>, Handle<Object>) { OnOpponentLoaded(place); }};
  auto look = MakeShared<Proto::CS::SpaceRoleInfo>();
  *look->mutable_equip() = owner.equip();
  // An owner without equipment gets two usual pieces. They go into the copy, so the stored answer
  // is not changed.
  if (owner.equip().empty())
    for (int32 usual : {100102, 100108}) look->add_equip(usual);
  look->set_job_id(owner.data_id());
  opponent->CreateRemotePlayerModel(look, owner.data_id(), 0);
  // The camp is set before AddEntity, so the battle knows the hero as an enemy from the start.
  opponent->GetUnitInfo()->camp = UnitCamp::ENERMY;
  BattleLogicManager::Instance()->AddEntity(opponent);
  std::vector<Shared<Proto::Com::SkillInfo>> skills;
  // Each skill is copied, since the originals belong to the server's answer in the store.
  for (auto& skill : owner.skill()) skills.push_back(MakeShared<Proto::Com::SkillInfo>(skill));
  opponent->roleInfo->InitNetSkill(skills);
  opponent->roleInfo->InitBaseInfo(owner.name(), owner.level(), 0);
}

void EndlessCloisterFightScreen::OnOpponentLoaded(Handle<SceneObject> place) {
  opponent->SetPosition(place->Position(), place->Forward());
  auto mind = PlayerAIeditor::Create("PlayerAi");
  mind->LoadXML("/data/xml/PlayerAI/PlayerAI.xml");
  // AI and hero must know each other, and the AI's file must be loaded, before StartAI sets it
  // going.
  mind->player = opponent;
  opponent->playerAI = mind;
  mind->StartAI(true);
  mind->SetIsFighting(true);
  if (auto plate = opponent->m_MainPlayerVisualEffect) {
    plate->ShowPlayerProfile(true);
    plate->SetProfileStyle(PlayerProfileStyleType::OpponentPlayerInFighting);
  }
}

// ---- The end

void EndlessCloisterFightScreen::OnFightFinished() {
  // Ends the AI first, so the opponent does not act on during the two seconds before a winner
  // leaves. There is no opponent if the room had no place for one.
  if (opponent && opponent->playerAI) opponent->playerAI->EndAI();
  GameUIRoots::Close<FightUICommonPanel>();
  GameUIRoots::Close<QTEScreenPanel>();
  joystick_ = true;
  // A defeat is reported at once; a victory waits in LeaveRoomLater.
  if (AppGlobal::isPlayerDead)
    LeaveRoom(false);
  else
    control->StartRoutine(LeaveRoomLater());
}

Routine EndlessCloisterFightScreen::LeaveRoomLater() {
  AWAIT(Seconds(2));
  LeaveRoom(true);
}

void EndlessCloisterFightScreen::LeaveRoom(bool isWon) {
  // The answer brings the time of the fight in seconds, and UpdateFightingInfo opens the closing
  // dialog with it.
  CClientSendMessage::SendECLeaveMysteryRoomReq(isWon, On<&EndlessCloisterFightScreen::UpdateFightingInfo>(this));
}

void EndlessCloisterFightScreen::UpdateFightingInfo(int64 seconds) {
  // Shared by both dialogs: leaves the battle and sets the flag for opening the cloister's page
  // again.
  auto leave = [] {
    BattleSceneManager::Instance()->OnExitBattle();
    DataManager::Instance()->AutoOpenEndlessScreen = true;
  };
  if (AppGlobal::isPlayerDead) {
    // After a defeat, confirming asks for the same floor's room again and cancelling leaves. The
    // floor is captured by value, so the callback does not need this screen.
    auto again = [floor = mFloor] { CClientSendMessage::SendECEnterMysteryRoomReq(floor); };
    return GameUIRoots::ShowDialogEx("", GetUIText("EndlessRoomFailText"), PopDlgStyle::PS_YESNO, again, leave,
                                     {GetUIText("commonOK"), GetUIText("commonCancel")});
  }
  auto room = Store()->GetMysteryRoomByFloor(mFloor);
  // 0 means that there is no record to beat, and any time then gets the plain victory text. With a
  // record of 90, a time of 85 gets it too, while 90 or more gets the other text, as a tie does
  // not beat the record.
  const int32 record = room ? room->challenger_time() : 0;
  const bool isSlower = record != 0 && seconds >= record;
  GameUIRoots::ShowDialogEx("",
                            GetUIText(isSlower ? "EndlessRoomWinText2" : "EndlessRoomWinText",
                                      {TimeUtil::GetStringBySecond(static_cast<int32>(seconds), ":")}),
                            PopDlgStyle::PS_YES, leave, nullptr, {GetUIText("commonOK")});
}
