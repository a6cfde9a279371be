/*
 * Leads the hero through an interaction by passing messages between the level, the screens and his
 * own controls. Entering an area announces an offer and listens for the click, and an accepted
 * click is reported to the level. From then on the level sets the pace: it calls for the start,
 * the walk, the animations and the finish, and is told when a walk or an animation is over. While
 * an object is bound, Update moves the hero along with it.
 */
#include "battle/scene/SceneInteractionManager.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/StateEventType.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "core/Logger.h"
#include "core/MsgConst.h"
#include "core/common/SceneSearch.h"
#include "data/Language.h"
#include "engine/animation/Animator.h"
#include "engine/physics/CharacterController.h"
#include "engine/scene/Time.h"
#include "features/session/MultiplayManager.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "player/ActorCtrl.h"
#include "player/MotionState.h"
#include "player/QTEManager.h"
#include "player/auto/PlayerAIeditor.h"
#include "player/moves/MoveControl.h"
#include "ui/SmallWords.h"

using Bus = MessageDispatcher<MsgConst>;

namespace {

constexpr float kWalkSpeed = 5;

void TellLevel(XoqTriggerActionType action) { XoqEventManager::SendToLevel("SceneInteraction", action, {}); }

}  // namespace

// A negative value leaves its flag alone, 0 clears it and 1 sets it: SetMind(-1, 0) ends the
// interaction without touching whether the hero is near.
void SceneInteractionManager::SetMind(int32 isNear, int32 isBusy) {
  auto mind = AppGlobal::m_MainPlayer ? AppGlobal::m_MainPlayer->playerAI : Handle<PlayerAIeditor>();
  if (!mind) return;
  if (isNear >= 0) mind->IsInSceneInteracArea = isNear;
  if (isBusy >= 0) mind->IsInSceneInterac = isBusy;
}

// ---- Near it

void SceneInteractionManager::EnterJHArea(const Words& args) {
  const bool isGuest = AppGlobal::isInPvp && !AppGlobal::isServer();
  // Returns before the flag is set, so the matching exit finds nothing to undo and sends no
  // message.
  if (isGuest && MultiplayManager::Instance()->BattleMode() == MultiplayerType::InstanceRank) return;
  // A second entry without an exit must not add the listener twice or replace the offer.
  if (std::exchange(_isInJHArea, true)) return;
  offer_ = args;
  Offer();
  Bus::AddListener(MsgConst::Msg_StartInterac, On<&SceneInteractionManager::ClickJHUI>(this));
  SetMind(1, -1);
}

void SceneInteractionManager::Offer() {
  if (!offer_) return;
  // Both {} and {""} count as having no words and send an empty box; {"open"} is sent as it is.
  const bool hasWords = !offer_->empty() && !offer_->front().empty();
  Bus::SendMessage(MsgConst::Msg_EnterInteracArea, 0, hasWords ? Boxed(*offer_) : Boxed());
}

void SceneInteractionManager::ExitJHArea(const Words& args) {
  offer_.reset();
  if (!std::exchange(_isInJHArea, false)) return;
  Bus::RemoveListener(MsgConst::Msg_StartInterac, On<&SceneInteractionManager::ClickJHUI>(this));
  // No argument and "0" mean the same plain exit. Other text is sent along, so {"2"} sends "2".
  if (args.empty() || args[0] == "0")
    Bus::SendMessage(MsgConst::Msg_ExitInteracArea, 0);
  else
    Bus::SendMessage(MsgConst::Msg_ExitInteracArea, std::string_view(args[0]));
  SetMind(0, -1);
}

// Once for each time that the hero comes. What is refused doesn't count.
void SceneInteractionManager::ClickJHUI() {
  if (QTEManager::Instance()->IsOffered()) return;  // the same key grips the foe who reels here
  SoundManager::PlayUISound(UISoundID::JiaoHuBtn);
  if (BattleLogicManager::Instance()->EnimyRoleMonsterExist()) return Tip("LevelTipHaveEnimyEntities");
  // The refusals above return before this, so the button keeps working after them. The near flag
  // stays set, so another entry without an exit doesn't bring the listener back.
  Bus::RemoveListener(MsgConst::Msg_StartInterac, On<&SceneInteractionManager::ClickJHUI>(this));
  offer_.reset();
  TellLevel(XoqTriggerActionType::SI_Click_JHButton);
}

// ---- The level leads

void SceneInteractionManager::StartJH() {
  // With the flag cleared, a later exit from the area returns early and doesn't send its message
  // into the running interaction.
  _isInJHArea = false;
  offer_.reset();
  joystick_ = true;
  Bus::SendMessage(MsgConst::Msg_EndBS, 0, AppGlobal::m_MainPlayer);
  Bus::SendMessage(MsgConst::Msg_StartInterac_HideUI, 0);
  SetMind(0, 1);
}

void SceneInteractionManager::FinishJH() {
  joystick_ = false;
  Bus::SendMessage(MsgConst::Msg_StartInterac_NormalUI, 0);
  // Leaves the near flag alone, as the hero may have come into another area by now.
  SetMind(-1, 0);
}

void SceneInteractionManager::StartSearchingRoad(Handle<SceneObject> spot) {
  // Stays off until WalkTo switches it on again at its end.
  AppGlobal::m_MainPlayer->CheckFloor = false;
  StartRoutine(WalkTo(spot));
}

// Once the hero has come to rest. It walks straight, and whatever holds it up doesn't do so for long.
Routine SceneInteractionManager::WalkTo(Handle<SceneObject> spot) {
  auto hero = AppGlobal::m_MainPlayer;
  // There is no time limit here: a hero who doesn't come to rest keeps the level waiting.
  AWAIT(Until([hero] { return hero->CurrentMotionState == MotionState::IDLE; }));
  AWAIT(NextFrame());
  auto walk = hero->m_ActorCtrl->_moveCtrl;
  // The time the distance needs plus one second: 10 units at speed 5 give 3 s.
  const auto limit = Time::time + Vector3::Distance(hero->GetPos(), spot->Position()) / kWalkSpeed + 1;
  walk->StraightMove(spot->Position(), kWalkSpeed);
  AWAIT(Until([=] { return walk->moveType != MoveControl::MoveType::SLine_Move || Time::time > limit; }));
  // Puts him exactly on the spot, even if the time ran out before he got there.
  walk->SetPosition(spot->Position());
  hero->m_EntityGo->SetForward(spot->Forward());
  hero->CheckFloor = true;
  // Told last, when place, direction and floor check are all settled, because the level's next
  // step may build on them.
  TellLevel(XoqTriggerActionType::SI_Finish_SearchingRoad);
}

void SceneInteractionManager::PlayAnim(const std::string& name) {
  AppGlobal::m_MainPlayer->SendEvent(StateEventType::FSM_EVENT_SCENE_INTERACTION, {name});
}
void SceneInteractionManager::FinishAnimPlay() { TellLevel(XoqTriggerActionType::SI_Finish_PlayAnim); }

void SceneInteractionManager::PlaySceneAnim(const std::string& path, const std::string& animName) {
  if (auto object = CommonUtil::Find(path)) object->Get<Animator>()->Play(animName, 0);
}

// ---- Riding along

void SceneInteractionManager::BindObj(const std::string& path) {
  bindObj = CommonUtil::Find(path);
  // Returns before anything about the hero has changed, so a wrong path leaves him walking as
  // before.
  if (!bindObj) return Logger::Error(LoggerChannel::FIGHTING_CHANNEL, "There is nothing to ride on: " + path);
  auto hero = AppGlobal::m_MainPlayer;
  hero->CheckFloor = false;
  // The offset is fixed at this moment: an object at x = 5 and a hero at x = 4 give 1, and when
  // the object reaches 8 he is put at 7. Its rotation isn't followed.
  deltaPos = bindObj->Position() - hero->m_EntityGo->Position();
  // Switched off so that collision handling doesn't work against the position that Update sets.
  if (auto body = hero->m_EntityGo->Get<CharacterController>()) body->SetEnabled(false);
  BattleSceneManager::AddCurrentStatus(BattleSceneManager::NoGravityStatus::InSceneBind);
}

void SceneInteractionManager::UnBindObj() {
  // Cleared first, so that Update no longer moves the hero once his own movement is restored.
  bindObj = nullptr;
  auto hero = AppGlobal::m_MainPlayer;
  hero->CheckFloor = true;
  BattleSceneManager::RemoveCurrentStatus(BattleSceneManager::NoGravityStatus::InSceneBind);
  if (auto body = hero->m_EntityGo->Get<CharacterController>()) body->SetEnabled(true);
}

void SceneInteractionManager::Update() {
  if (bindObj) AppGlobal::m_MainPlayer->m_EntityGo->SetPosition(bindObj->Position() - deltaPos);
}
