/*
 * Leads a hero through one door to the next layer. Stepping into the trigger announces what lies
 * behind and starts listening for the interact message. That message then sends a request to the
 * server in a room, or enters at once without one. What is behind the door is not kept here but
 * read from two lists in the store, both by num.
 */
#include "features/trial/TheTrialOfBraveDoor.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/flow/Heroes.h"
#include "core/MsgConst.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_warrior_trial_random.pb.h"
#include "engine/physics/Collider.h"
#include "features/session/RelaySceneClient.h"
#include "features/session/modes/NetworkTTOBMgrServer.h"
#include "features/trial/TTOBManager.h"
#include "features/trial/TheTrialOfBraveTips.h"
#include "features/trial/fight/TTOBDoorBtnControl.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"

using Bus = MessageDispatcher<MsgConst>;

int32 TheTrialOfBraveDoor::LevelConf() const {
  // Reading with at throws if num has no entry in the list.
  return Store()->TheTrialOfBraveNextOrderDoors.at(static_cast<size_t>(num));
}
int32 TheTrialOfBraveDoor::BossCount() const {
  return Store()->TheTrialOfBraveNextOrderBossCounts.at(static_cast<size_t>(num));
}

void TheTrialOfBraveDoor::UpdateDoor() {
  auto row = DataManager::Instance()->GetTTOBLevelConf(LevelConf());
  if (!row) return;
  // Without tips yet, the manager is asked to add them for this door's object.
  if (tips)
    tips->SetIcon(row->type(), object);
  else
    TTOBManager::Instance()->AddTips(object, row->type());
}

void TheTrialOfBraveDoor::OnEnable() {
  _isInArea = false;
  isVisable = true;
  Show(tips, true);
}
// OnTriggerExit ignores a hidden door, so the offer is withdrawn and the listener removed here.
void TheTrialOfBraveDoor::OnDisable() {
  isVisable = false;
  Show(tips, false);
  Bus::SendMessage(MsgConst::Msg_ExitInteracArea, 0);
  StopListening();
}
void TheTrialOfBraveDoor::OnDestroy() {
  if (tips) Destroy(tips->object);
}
void TheTrialOfBraveDoor::StopListening() {
  Bus::RemoveListener(MsgConst::Msg_StartInterac, On<&TheTrialOfBraveDoor::OnStartInterac>(this));
}

void TheTrialOfBraveDoor::Offer() { Bus::SendMessage(MsgConst::Msg_EnterInteracArea, 0, TTOBDoorInfo{LevelConf()}); }

void TheTrialOfBraveDoor::OnTriggerEnter(Handle<Collider> other) {
  // _isInArea keeps a second enter from adding the listener twice. A hero who enters while the
  // doors are closed is not noted.
  if (other->object->name != "hero" || _isInArea || !TTOBManager::Instance()->areDoorsOpen) return;
  _isInArea = true;
  Offer();
  Bus::AddListener(MsgConst::Msg_StartInterac, On<&TheTrialOfBraveDoor::OnStartInterac>(this));
}
void TheTrialOfBraveDoor::OnTriggerExit(Handle<Collider> other) {
  if (other->object->name != "hero" || !_isInArea || !isVisable) return;
  _isInArea = false;
  Bus::SendMessage(MsgConst::Msg_ExitInteracArea, 0);
  StopListening();
}

// A client may choose for himself as soon as no more than one hero stands.
bool TheTrialOfBraveDoor::IsForHost() { return AppGlobal::isJustCliect() && Heroes::Standing().size() > 1; }

void TheTrialOfBraveDoor::OnStartInterac() {
  if (!isVisable) return;
  if (IsForHost()) return Tip("PushTipTTOBWaitingLeaderSelect");
  // The listener stays in this branch, as the server has only been asked.
  if (auto room = RelaySceneClient::Room<NetworkTTOBMgrServer>())
    return room->StartCheckDoorServerRpc(LevelConf(), BossCount());
  Bus::SendMessage(MsgConst::Msg_EndQTE, 0);
  // Removed before entering, so that a second message cannot enter the door twice.
  StopListening();
  DoorEnter();
}

void TheTrialOfBraveDoor::DoorEnter() {
  SoundManager::PlayUISound(UISoundID::JiaoHuBtn);
  _isInArea = false;
  auto store = Store();
  // The handler gets null instead of an answer, so the next level is in the store before it runs.
  store->NextLevelConfID = LevelConf();
  store->NextLevelBossCount = BossCount();
  store->HandleTheTrialOfBraveNextLevelRes(nullptr);
}
