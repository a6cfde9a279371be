/*
 * Runs the rage form of a hero as a chain of messages, state events and model changes. A start
 * request becomes a state event, BeginBS marks the change as playing, and StartBS swaps the models
 * and starts the countdown. Update drains the anger and asks for the end, which takes the same
 * road back through EndBS. Mirrors of other clients' heroes skip the chain: NetStartBS and
 * NetEndBS change them at once.
 */
#include "player/BSController.h"

#include "app/AppGlobal.h"
#include "battle/StateEventType.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/MsgConst.h"
#include "core/common/Parsing.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_role_init.pb.h"
#include "data/data_role_resource.pb.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "fx/AnimCtrl.h"
#include "fx/materials/MaterialChangeCtrl.h"
#include "net/NetDataMgr.h"
#include "player/ActorCtrl.h"
#include "player/MotionState.h"
#include "player/states/RageStates.h"

using Bus = MessageDispatcher<MsgConst>;
using enum StateEventType;

void BSController::Start() {
  duration_ = CommonUtil::Parse<float>(DataManager::Instance()->GetGlobalValue(GlobalType::BS_MAX_TIME, ""));
  // bsMaxTime divides the time in Update, so a tiny or zero setting is replaced: 0 gives 5 s.
  if (duration_ <= 0.1f) duration_ = 5;
  Bus::AddListener(MsgConst::Msg_StartBS, On<&BSController::OnStartRequest>(this));
  Bus::AddListener(MsgConst::Msg_EndBS, On<&BSController::OnEndRequest>(this));
  Bus::AddListener(MsgConst::Msg_EndBSImmediately, On<&BSController::OnEndImmediately>(this));
}

float BSController::bsMaxTime() const { return duration_ + static_cast<float>(Store()->WolfTimeAdd); }

// The messages go to the listeners of every hero, so each handler checks whose request it is.
bool BSController::IsFor(const Message<MsgConst>& message) const {
  return message.data.As<EntityPlayerMain>().Get() == player.Get();
}

// ---- There

void BSController::OnStartRequest(const Message<MsgConst>& message) {
  auto& role = *player->roleInfo;
  auto row = DataManager::Instance()->GetRoleInitByRoleJob(role.property_id, role.JobSign);
  // A role without a row may change; only a row that forbids it stops the request.
  if ((row && !row->canswitch()) || !IsFor(message) || isInBS) return;
  player->SendEvent(FSM_BS, {PlayerStateBS::BSState::RoleToRage});
}

void BSController::BeginBS() {
  _isBSStartFinish = false;
  isInBS = true;
  joystick_ = player == AppGlobal::m_MainPlayer;
}

void BSController::ShowRageModel(bool rage) {
  // References to the player's handles, not copies.
  auto &own = player->m_EntityGoTemp, &other = player->m_BSGO;
  own->SetActive(!rage);
  other->SetActive(rage);
  (rage ? other : own)->SetSiblingIndex(0);  // the first skeleton moves
  player->CopyCommpoent(rage ? other : own, !rage);
  if (player->m_ActorCtrl->materialChangeCtrl) player->m_ActorCtrl->materialChangeCtrl->Init();
}

void BSController::StartBS() {
  // Requires BeginBS first. A second call does nothing, because _isBSStartFinish is set by then.
  if (!IsInBSAnimating() || player->IsMirror()) return;  // its own player's game says when
  joystick_ = false;
  past_ = 0;
  ShowRageModel(true);
  if (player == AppGlobal::m_MainPlayer) Bus::SendMessage(MsgConst::Msg_StartBS_UI, 0);
  player->roleInfo->StartBS();
  player->SendEvent(FSM_BS_START);
  _isBSStartFinish = true;
  isEnding = false;
  player->roleInfo->CreateBSActionData(player->roleInfo->BSActionXml(), player);
}

void BSController::Update() {
  if (!IsInBS() || player->IsMirror() || Scenes::Active().name == "MonsterTest") return;
  if (player->m_ActorCtrl->m_AnimCtrl->IsPause()) return;
  constexpr float kFullAnger = 200;
  past_ += Time::deltaTime;
  // Anger falls in a straight line from 200: with 20 s in all, 150 is left after 5 s and 0 after
  // 20 s.
  player->roleInfo->SetAnger(ToInt((1 - past_ / bsMaxTime()) * kFullAnger));
  if (player->roleInfo->Anger() > 0 || isEnding) return;
  // Without this flag the request would go out again in each frame until the models have changed
  // back.
  isEnding = true;
  Bus::SendMessage(MsgConst::Msg_EndBS, 0, player);
}

// ---- And back

void BSController::OnEndRequest(const Message<MsgConst>& message) {
  if (!isInBS || !IsFor(message)) return;
  joystick_ = player == AppGlobal::m_MainPlayer && !player->roleInfo->IsDie;  // dead, it changes when it is revived
  player->SendEvent(FSM_BS, {PlayerStateBS::BSState::RageToRole});
}

void BSController::EndBS() {
  if (!isInBS || player->IsMirror()) return;
  // The flags and the model are back before the state machine hears of it.
  NetEndBS();
  player->SendEvent(FSM_BS_FINISH);
}

// Three cases: a finished rage form ends as usual, a change still playing is broken off with an
// event, and otherwise only the flags and the model are put right before the hero idles.
void BSController::OnEndImmediately(const Message<MsgConst>& message) {
  if (!IsFor(message)) return;
  if (_isBSStartFinish && !player->IsMirror()) return EndBS();
  // Read before NetEndBS, which clears the flags it depends on.
  const bool isChanging = IsInBSAnimating() && !player->IsMirror();
  NetEndBS();                                        // the dead tell others nothing
  if (isChanging) player->SendEvent(FSM_BS_FINISH);  // or his copies wait for the wolf
  player->ChangeMotionState(MotionState::IDLE);
}

void BSController::ResetBSBool() {
  isInBS = _isBSStartFinish = isEnding = false;
  joystick_ = false;
}

// ---- Without a word: others are told by their own players' games

void BSController::NetStartBS() {
  if (!player->IsMirror() || player->m_BSGO->ActiveSelf()) return;
  isInBS = _isBSStartFinish = true;
  past_ = 0;
  ShowRageModel(true);
  player->roleInfo->CreateBSActionData(player->roleInfo->BSActionXml(), player);
  player->roleInfo->StartBS();
}

void BSController::NetEndBS() {
  // Also read before the reset. If the change was still playing, the models were never swapped, so
  // clearing the flags is enough.
  const bool isChanged = IsInBS();
  ResetBSBool();
  if (!isChanged) return;
  ShowRageModel(false);
  if (player == AppGlobal::m_MainPlayer) Bus::SendMessage(MsgConst::Msg_EndBS_UI, 0);
  player->roleInfo->EndBS();
  player->roleInfo->CreateActionData(player->roleInfo->roleResource->action_xml(), player);
}
