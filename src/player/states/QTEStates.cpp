/*
 * Ties the hero to something that carries him: a weakened monster, a mount or a wall. Each state
 * takes him off the floor in Enter and gives him back to it in Exit, whichever way it ends. With
 * the weakened monster the chain goes on when both the end of an animation and the answer to its
 * prompt have come. Riding passes its movements to the monster as events, and its UpdateState
 * keeps the two bodies together. Climbing swaps the hero's CharacterController for one on a
 * separate object and turns joystick events into steps.
 */
#include "player/states/QTEStates.h"

#include "app/AppGlobal.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/Logger.h"
#include "core/TagManager.h"
#include "core/TimerBehaviour.h"
#include "data/DataManager.h"
#include "data/data_monster_property.pb.h"
#include "data/data_role_qte_action.pb.h"
#include "data/data_role_riding.pb.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Time.h"
#include "fx/AnimCtrl.h"
#include "player/ActorCtrl.h"
#include "player/MotionState.h"
#include "player/QTEManager.h"
#include "player/auto/PlayerAIeditor.h"
#include "player/moves/ClimbingManager.h"
#include "player/moves/MoveControl.h"
#include "player/moves/RidingManager.h"

using enum StateEventType;

namespace {

// The first switch is static, thus shared by every AnimCtrl; the second belongs to this owner.
void SwitchCrossFade(EntityPlayerBase& owner, bool on) {
  AnimCtrl::isCrossFadeEnableGlobal = on;
  owner.SetCrossFadeEnabled(on);
}

// He moves with the monster, off the floor.
void LeaveFloor(EntityPlayerBase& owner, Handle<SceneObject>& heroYPos) {
  owner.SetShadowVisible(false);
  owner.CheckFloor = false;
  // Has to be read before it is cleared below; the calling state holds it until ReturnToFloor.
  heroYPos = owner.HeroYPosInScene();
  owner.SetHeroYPosInScene(nullptr);
}
void ReturnToFloor(EntityPlayerBase& owner, Handle<SceneObject>& heroYPos) {
  owner.SetShadowVisible(true);
  owner.CheckFloor = true;
  // The exchange empties the state's handle, so it holds on to nothing between two uses.
  owner.SetHeroYPosInScene(std::exchange(heroYPos, nullptr));
}

// Only an EntityPlayerMain changes its animator, to the group named in the monster's property row.
// Without a monster nothing happens.
void TakeAnimationsOf(EntityPlayerBase& owner, Handle<EnitiyMonsterBase> monster) {
  auto hero = dynamic_cast<EntityPlayerMain*>(&owner);
  if (hero && monster) hero->ChangeAnimatorController(monster->monsterInfo->monsterProperty->anim_group_name());
}
void TakeBackAnimations(EntityPlayerBase& owner) {
  if (auto hero = dynamic_cast<EntityPlayerMain*>(&owner)) hero->ReverseAnimtorController();
}

}  // namespace

// ---- With a weakened monster

void PlayerStateQTE::Enter(EntityPlayerBase& owner, const Args& args) {
  // Exit needs the former value, which may already have been false.
  originalCheckFightingArea_ = std::exchange(AppGlobal::IsCheckFightingArea, false);
  LeaveFloor(owner, heroYPos_);
  IStatePlayer::Enter(owner, args);
  if (args.size() > 1) monster_ = args[1].As<EntityMonsterNormal>();
  SwitchCrossFade(owner, false);
  TakeAnimationsOf(owner, monster_);
}

// The chain fills two lists: row chain holds the animations, row chain + 1 the failures. For chain
// 3 these are rows 3 and 4. step_ indexes both, so each failure belongs to the action at the same
// place. Without any action the state is left at once.
void PlayerStateQTE::Process(EntityPlayerBase& owner, const Args& args) {
  if (dynamic_cast<EntityPlayerMain*>(&owner)) MoveByAnimation(owner);
  const int32 chain = args.empty() ? 0 : args[0].Or(0);
  actions_.clear();
  failures_.clear();
  for (auto row : DataManager::Instance()->GetRoleQteAction(owner.roleInfo->property_id)) {
    if (row->id() == chain) actions_ = Split(row->actions(), ',');
    if (row->id() == chain + 1) failures_ = Split(row->actions(), ',');
  }
  step_ = 0;
  hasFailed_ = false;
  if (!actions_.empty()) return PlayAnim(owner, actions_[0]);
  Logger::Error(LoggerChannel::FIGHTING_CHANNEL, "qte action error");
  owner.ChangeMotionState(MotionState::IDLE, {false});
}

// With three actions step_ 2 is the last, as 2 + 1 >= 3. After a failure there is no further step
// either: its animation ends the whole.
bool PlayerStateQTE::IsLastStep() const { return hasFailed_ || step_ + 1 >= actions_.size(); }

// Runs when the animation has ended and the answer is in. Both flags are cleared first, so that
// the next step waits for a pair of its own.
void PlayerStateQTE::checkQTE(EntityPlayerBase& owner) {
  isRecieveQTEMSG = isAnimationEnd = false;
  if (IsLastStep()) return;
  if (!isQTESuccess) return Fail(owner);
  // The raised step_ is still within actions_, since IsLastStep has just returned false.
  PlayAnim(owner, actions_[++step_]);
  if (monster_) monster_->SendEvent(FSM_EVENT_QTE_SUCCESS);
}

void PlayerStateQTE::Fail(EntityPlayerBase& owner) {
  // Only the first failure counts: the answer and the end of the monster's action can both lead
  // here.
  if (std::exchange(hasFailed_, true)) return;
  if (monster_) monster_->SendEvent(FSM_EVENT_QTE_FAIL);
  if (step_ < failures_.size()) return PlayAnim(owner, failures_[step_]);
  Logger::Error(LoggerChannel::FIGHTING_CHANNEL, "qte action error");
  // With no animation to wait for, its end is reported by hand; as hasFailed_ is set by now, that
  // leads to IDLE.
  UpdateStateEvent(owner, STATE_EVENT_ANIMATION_PLAY_END, {});
}

// The end of the animation and the answer may come in either order. Whichever is first only sets
// its flag, the second calls checkQTE. On the last step the end alone is enough, and the latest
// answer decides isWon_.
bool PlayerStateQTE::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  switch (event) {
    case STATE_EVENT_ANIMATION_PLAY_END:
      isAnimationEnd = true;
      if (IsLastStep()) {
        isAnimationEnd = false;
        isWon_ = isQTESuccess;
        owner.RepairMotionForward();
        owner.ChangeMotionState(MotionState::IDLE, {false});
      } else if (isRecieveQTEMSG) {
        checkQTE(owner);
      }
      return false;
    case FSM_EVENT_QTE_FAIL:
    case FSM_EVENT_QTE_SUCCESS:
      isQTESuccess = event == FSM_EVENT_QTE_SUCCESS;
      isRecieveQTEMSG = true;
      if (isAnimationEnd) checkQTE(owner);
      // A failure stays here, while a success goes on to the base class.
      if (!isQTESuccess) return false;
      break;
    case FSM_EVENT_QTE_ACTION_END:
      // After a wrong answer he doesn't wait for the end of his own animation once the monster's
      // action is over. While isQTESuccess is true nothing happens.
      if (!isQTESuccess) Fail(owner);
      return false;
    default: break;
  }
  IStatePlayer::UpdateStateEvent(owner, event, args);
  return true;
}

void PlayerStateQTE::Exit(EntityPlayerBase& owner, const Args&) {
  const bool isWon = std::exchange(isWon_, false);
  if (!isWon && IsOwnHero(owner)) QTEManager::Instance()->FinishQTE();  // or a blow interrupts it
  ReturnToFloor(owner, heroYPos_);
  // Once the battle is finished the switch is left as it is.
  if (!BattleSceneManager::Instance()->IsBattleFinish) AppGlobal::IsCheckFightingArea = originalCheckFightingArea_;
  // Process resets step_ and hasFailed_ but not these three, so the next use relies on finding
  // them like this.
  isQTESuccess = true;
  isRecieveQTEMSG = isAnimationEnd = false;
  TakeBackAnimations(owner);
}

// ---- On a monster's back

void PlayerStateRiding::Enter(EntityPlayerBase& owner, const Args& args) {
  LeaveFloor(owner, heroYPos_);
  // An EntityMonsterNormal must be passed, as its property row is read next.
  if (!args.empty()) monster_ = args[0].As<EntityMonsterNormal>();
  auto row = DataManager::Instance()->GetRoleRidingAction(owner.roleInfo->property_id,
                                                          monster_->monsterInfo->monsterProperty->role_res_id());
  // Without a row the present names stay. They have to be in the order of RidingState, since Play
  // uses the state as their index.
  if (row) actions_ = Split(row->actions(), ',');
  IStatePlayer::Enter(owner, args);
  state_ = RidingState::UP;
  SwitchCrossFade(owner, false);
  TakeAnimationsOf(owner, monster_);
}

void PlayerStateRiding::Process(EntityPlayerBase& owner, const Args&) {
  if (dynamic_cast<EntityPlayerMain*>(&owner)) MoveByAnimation(owner);
  Play(owner, state_);
}

// The state changes even where the list is too short for it: with the seven default names
// ATTACK04, at place 7, starts no animation.
void PlayerStateRiding::Play(EntityPlayerBase& owner, RidingState state) {
  state_ = state;
  const auto place = static_cast<size_t>(state);
  if (place < actions_.size()) PlayAnim(owner, actions_[place]);
}
void PlayerStateRiding::PlayWith(EntityPlayerBase& owner, RidingState state, StateEventType event) {
  Play(owner, state);
  monster_->ForceSendEvent(event);
}
void PlayerStateRiding::Attack(EntityPlayerBase& owner, int32 number) {
  // Number 2 gives 4 + 2 - 1 = 5, which is ATTACK02. The monster gets the same number, so that
  // both play the same attack.
  Play(owner, static_cast<RidingState>(static_cast<int32>(RidingState::ATTACK01) + number - 1));
  monster_->ForceSendEvent(FSM_EVENT_RIDING_ATTACK, {number});
}
// The way up ends in the saddle. Where another player's hero looks his own game says.
void PlayerStateRiding::TakeSeat(EntityPlayerBase& owner) {
  if (owner.IsMirror())
    owner.m_EntityGo->SetPosition(monster_->m_EntityGo->Position());
  else
    owner.m_EntityGo->SetForward(owner.m_EntityGo->Forward() * -1);
}

// Getting down leaves the state, getting up ends in the saddle, and whatever else ends, such as an
// attack, falls back to IDLE together with the monster.
void PlayerStateRiding::OnAnimationEnd(EntityPlayerBase& owner) {
  if (state_ == RidingState::DOWN) {
    owner.RepairMotionForward();
    Rest(owner, {false});
    if (IsOwnHero(owner)) RidingManager::Instance()->RidingDownEnd();
    return;
  }
  if (state_ == RidingState::UP) {
    if (owner.IsMirror()) return;  // his own game says when he sits
    TakeSeat(owner);
    if (IsOwnHero(owner)) RidingManager::Instance()->RidingUpEnd();
  }
  PlayWith(owner, RidingState::IDLE, FSM_EVENT_RIDING_IDLE);
}

bool PlayerStateRiding::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  using enum RidingState;
  switch (event) {
    case STATE_EVENT_ANIMATION_PLAY_END: OnAnimationEnd(owner); break;
    case STATE_EVENT_NORMAL_ATTACK_BUTTON_PRESS:
      // Only from rest or walk does the press begin the first attack. In the midst of another it
      // goes to HandleInput, and UpdateState decides by bAttackBtnPressed whether the next one
      // follows.
      if (state_ == IDLE || state_ == WALK)
        Attack(owner, 1);
      else
        HandleInput(event);
      break;
    case STATE_EVENT_HEAVY_ATTACK_BUTTON_PRESS:  // leaves its back, and tells so: copies sit there until he does
      owner.ForceChangeMotionState(MotionState::HATTACK, args);
      break;
    case FSM_EVENT_JOYSTICKMOVE: {
      const MoveControl& move = *owner.m_ActorCtrl->_moveCtrl;
      const bool isAuto = move.moveType == MoveControl::MoveType::Joystick_Move_Auto;  // whose way is that of the world
      // nowDirect is flat: its y becomes z, so (0, 1) faces {0, 0, 1}.
      const Vector3 way = isAuto ? Vector3{move.nowDirect.x, 0, move.nowDirect.y} : move.JoystickDirection();
      if (!owner.IsMirror()) owner.m_EntityGo->SetForward(way);  // others look where their own camera does
      // An attack isn't cut short by the joystick, nor is his way up or down; there it only turns
      // him.
      if (state_ == IDLE) PlayWith(owner, WALK, FSM_EVENT_RIDING_WALK);
      break;
    }
    case FSM_EVENT_JOYSTICKEND:
      if (state_ == WALK) PlayWith(owner, IDLE, FSM_EVENT_RIDING_IDLE);
      break;
    case FSM_EVENT_RIDING_DOWN:
      // Parted here because Exit does it only for the states from IDLE on.
      owner.SeparateEntity(monster_);
      // Exit sends nothing in DOWN, so the monster under another player's hero hears of it once,
      // from here.
      if (!IsOwnHero(owner)) monster_->ForceSendEvent(event);
      Play(owner, DOWN);
      break;
    case FSM_EVENT_RIDING_FIGHTING:
      // The one way for a mirror to be seated, since OnAnimationEnd returns early for it after UP.
      owner.CombineEntity(monster_);
      TakeSeat(owner);
      PlayWith(owner, IDLE, FSM_EVENT_RIDING_IDLE);
      break;
    default: HandleInput(event); break;
  }
  return true;
}

// Walls stop whom he rides; foes don't, or they would hem it in.
static void PassFoes(const EntityMonsterNormal& ridden) {
  // Called each frame while he sits, so foes who join later are passed as well. One without an
  // object or a controller is skipped.
  auto body = ridden.m_EntityGo->Get<CharacterController>();
  for (auto& foe : BattleLogicManager::Instance()->enimyEntities)
    if (auto other = foe->m_EntityGo ? foe->m_EntityGo->Get<CharacterController>() : nullptr; body && other)
      Physics::IgnoreCollision(body, other, true);
}

// Its head reaches further than its body: it steps back from walls.
static void KeepHeadOut(const EntityMonsterNormal& ridden) {
  auto body = ridden.m_EntityGo->Get<CharacterController>();
  if (!body) return;
  const float reach = 2 * body->radius;
  constexpr float kPace = 10;  // m/s; faster than it runs
  const Vector3 breast = ridden.GetPos() + Vector3::up * body->height / 2, ahead = ridden.m_EntityGo->Forward();
  // A radius of 1 gives a reach of 2. A wall 1.5 ahead then asks for 0.5 back, but in a frame of
  // 0.02 s it goes no more than 10 * 0.02 = 0.2, so it glides back over several frames instead of
  // jumping.
  if (auto wall = Physics::Raycast({breast, ahead}, reach, TagManager::SolidMask))
    body->Move(ahead * -std::min(reach - wall->distance, kPace * Time::deltaTime));
}

// The order matters: death comes first, then a monster that has vanished, and only after these the
// parts that use monster_. The own hero's death waits while he gets up or down, as long as the
// monster is there.
void PlayerStateRiding::UpdateState(EntityPlayerBase& owner) {
  using enum SubStateActionEventType;
  const bool hasGone = !monster_ || !monster_->m_EntityGo;  // with the host of the room
  // Of what he had brought along, like poison. Another's game no longer says that he sits.
  if (owner.roleInfo->IsDie && (state_ >= RidingState::IDLE || hasGone || owner.IsMirror())) {
    owner.ChangeMotionState(MotionState::DEAD);
    return;
  }
  if (hasGone) {
    if (IsOwnHero(owner)) owner.ChangeMotionState(MotionState::IDLE);
    // A copy stays in the state but must not reach the lines below, which need the monster.
    return;
  }
  // From IDLE on he is in the saddle. UP and DOWN come before it in the enum, and several
  // comparisons in this class rely on that order.
  if (state_ >= RidingState::IDLE) {
    auto body = owner.m_EntityGo, mount = monster_->m_EntityGo;
    // The own hero follows his mount, whereas under another player's hero the mount follows him.
    // The facing comes from the hero in both cases.
    IsOwnHero(owner) ? body->SetPosition(mount->Position()) : mount->SetPosition(body->Position());
    monster_->m_EntityGo->SetForward(owner.m_EntityGo->Forward());
    PassFoes(*monster_);
    if (IsOwnHero(owner)) KeepHeadOut(*monster_);
  }
  if (!bAttackBtnPressed || state_ < RidingState::IDLE) return;  // not on his way up or down
  int32 next = 0;
  if (mSubState == SUBSTATE_ACTION_EVENT_ACCESSINPUT_FIN) {
    // On FIN the press starts again with the first attack; on IMME it goes on from the present
    // one.
    next = 1;
  } else if (mSubState == SUBSTATE_ACTION_EVENT_ACCESSINPUT_IMME) {
    mSubState = SUBSTATE_ACTION_EVENT_TYPE_NONE;
    const bool isAttack = state_ >= RidingState::ATTACK01 && state_ < RidingState::ATTACK05;
    // In ATTACK03 with seven names 6 + 1 >= 7 returns. The press isn't cleared by that, so it can
    // still start the first attack on FIN.
    if (!isAttack || static_cast<size_t>(state_) + 1 >= actions_.size()) return;
    // ATTACK02 gives 5 - 4 + 2 = 3, the third attack.
    next = static_cast<int32>(state_) - static_cast<int32>(RidingState::ATTACK01) + 2;
  }
  if (next == 0) return;
  bAttackBtnPressed = false;
  Attack(owner, next);
}

void PlayerStateRiding::Exit(EntityPlayerBase& owner, const Args&) {
  const bool isThrownOff = state_ >= RidingState::IDLE;  // he leaves its back in another way than by getting down
  if (monster_ && isThrownOff) owner.SeparateEntity(monster_);
  // This covers UP as well, where there is nothing to separate but the monster must still hear
  // that he has gone.
  if (monster_ && monster_->m_EntityGo && state_ != RidingState::DOWN) monster_->ForceSendEvent(FSM_EVENT_RIDING_DOWN);
  if (isThrownOff && IsOwnHero(owner)) RidingManager::Instance()->ThrownOff();
  // Let go only now, as the calls above use it.
  monster_ = nullptr;
  ReturnToFloor(owner, heroYPos_);
  TakeBackAnimations(owner);
  // After an ordinary descent OnAnimationEnd calls this too, so RidingDownEnd has to bear being
  // called twice.
  if (IsOwnHero(owner)) RidingManager::Instance()->RidingDownEnd();  // a talk may cut in on his way up or down
}

// ---- On a wall

void PlayerStateClimb::Enter(EntityPlayerBase& owner, const Args& args) {
  owner.SetShadowVisible(false);
  owner.CheckFloor = false;
  // Without an argument this is start, to which Exit sets it back.
  if (!args.empty()) state_ = args[0].Or(ClimbState::start);
  climbColliderObj_ = SceneObject::Create("climbColliderObj");
  climbColliderObj_->tag = owner.m_EntityGo->tag;  // the level answers only the own hero
  climbColliderObj_->Add<CharacterController>()->center = {0, 1, 0};
  // The new object has the collider instead; UpdateState carries it along with him each frame.
  owner.m_EntityGo->Get<CharacterController>()->SetEnabled(false);
  IStatePlayer::Enter(owner, args);
  buttons_ = IsOwnHero(owner);
  if (IsOwnHero(owner)) BattleSceneManager::AddCurrentStatus(BattleSceneManager::NoGravityStatus::InClimbStatus);
}

void PlayerStateClimb::Process(EntityPlayerBase& owner, const Args&) {
  if (dynamic_cast<EntityPlayerMain*>(&owner)) MoveByAnimation(owner);
  Play(owner, state_);
}

// kActions has to keep the order of ClimbState: moveleft is 4 and plays climbleft01.
void PlayerStateClimb::Play(EntityPlayerBase& owner, ClimbState state) {
  static constexpr const char* kActions[] = {"climbstart",  "climbstandby", "climbup01", "climbdown01",
                                             "climbleft01", "climbright01", "climbend"};
  state_ = state;
  PlayAnim(owner, kActions[static_cast<int32>(state)]);
}

void PlayerStateClimb::UpdateState(EntityPlayerBase& owner) {
  if (climbColliderObj_) climbColliderObj_->SetPosition(owner.m_EntityGo->Position());
  if (owner.roleInfo->IsDie) owner.ChangeMotionState(MotionState::DEAD);  // of what he had brought along, like poison
}

// The longer axis decides: (0.6, -0.5) is moveright. Where both are equal the vertical one wins,
// so (0.5, 0.5) is moveup. A stick at rest gives idle.
PlayerStateClimb::ClimbState PlayerStateClimb::GetClimbState(const EntityPlayerBase& owner) {
  const Vector2 stick = owner.m_ActorCtrl->_moveCtrl->nowDirect;
  if (std::abs(stick.x) > std::abs(stick.y)) return stick.x > 0 ? ClimbState::moveright : ClimbState::moveleft;
  return stick.y > 0 ? ClimbState::moveup : stick.y < 0 ? ClimbState::movedown : ClimbState::idle;
}

// Down is blocked by a floor within 0.5, the sides by ClimbDecLayerMask within 1. Going up isn't
// tested here; FSM_EVENT_CLIMBING_END stops it.
bool PlayerStateClimb::HitCollider(const EntityPlayerBase& owner, ClimbState state) {
  auto body = owner.m_EntityGo;
  auto isBlocked = [&](Vector3 way, float reach, int32 layers) {
    return Physics::Raycast({body->Position(), way}, reach, layers).has_value();
  };
  switch (state) {
    case ClimbState::movedown: return isBlocked(body->Up() * -1, 0.5f, TagManager::FloorLayerMask);
    case ClimbState::moveleft: return isBlocked(body->Right() * -1, 1, TagManager::ClimbDecLayerMask);
    case ClimbState::moveright: return isBlocked(body->Right(), 1, TagManager::ClimbDecLayerMask);
    default: return false;
  }
}

// The base class isn't called, so events not listed are swallowed with true. In end the joystick
// has no effect, and among the events only the end of that animation leads out, through Rest.
bool PlayerStateClimb::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args&) {
  const bool isEnd = state_ == ClimbState::end;
  switch (event) {
    case STATE_EVENT_ANIMATION_PLAY_END: isEnd ? Rest(owner) : Play(owner, ClimbState::idle); return true;
    case FSM_EVENT_JOYSTICKMOVE: {
      if (isEnd) return false;
      ClimbState next = GetClimbState(owner);
      if (HitCollider(owner, next)) next = ClimbState::idle;
      // Joystick events in the same direction don't restart the animation. When it has run out
      // into idle, the next one starts it anew.
      if (next != state_) Play(owner, next);
      return true;
    }
    case FSM_EVENT_JOYSTICKEND:
      if (isEnd) return false;
      Play(owner, ClimbState::idle);
      return true;
    case FSM_EVENT_CLIMBING_END: {
      if (isEnd) return true;  // his hands reach the top before the rest of him
      joystick_ = IsOwnHero(owner);
      auto body = owner.m_EntityGo;
      endHeroPos_ = body->Position();
      // At (0, 5, 0) and facing z this is (0, 7, 2). It is kept for ComeOver.
      endRepairPos_ = endHeroPos_ + body->Forward() * 2 + Vector3::up * 2;
      owner.ApplyRootMotion(true);
      Play(owner, ClimbState::end);
      return true;
    }
    default: return true;
  }
}

// Where the animation hasn't carried him over the edge, he is put there: a page or a film may have cut it short.
void PlayerStateClimb::ComeOver(EntityPlayerBase& owner) {
  Vector3 way = owner.m_EntityGo->Position() - endHeroPos_, place = endRepairPos_;
  // Height is left out: he may have risen without getting over the edge.
  way.y = 0;
  // 2 is also the distance ahead in endRepairPos_. If he has come only 1.2 ahead, he is put there.
  if (way.Length() >= 2) return;
  // With no floor within 5 below he stays at the height of that place.
  if (auto floor = Physics::Raycast({place, Vector3::down}, 5, TagManager::FloorLayerMask)) place.y = floor->point.y;
  owner.m_EntityGo->SetPosition(place);
}

void PlayerStateClimb::Exit(EntityPlayerBase& owner, const Args&) {
  joystick_ = buttons_ = false;
  owner.SetShadowVisible(true);
  owner.CheckFloor = true;
  owner.m_EntityGo->Get<CharacterController>()->SetEnabled(true);
  Destroy(climbColliderObj_);
  // Only from end is he put over the edge; from any other state he has let go of the wall, and
  // ClimbingManager is told.
  if (state_ == ClimbState::end)
    ComeOver(owner);
  else if (IsOwnHero(owner))
    ClimbingManager::Instance()->LeaveWall();
  // Has to follow the test above, which needs the old value.
  state_ = ClimbState::start;
  if (owner.playerAI) owner.playerAI->ClearNextRoadPoint();
  // It captures nothing, so it can run half a second later even if this state or the hero no
  // longer exists.
  auto fall = [] { BattleSceneManager::RemoveCurrentStatus(BattleSceneManager::NoGravityStatus::InClimbStatus); };
  if (IsOwnHero(owner)) TimerBehaviour::After(0.5f, fall);
}
