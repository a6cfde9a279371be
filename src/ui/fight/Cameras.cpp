// The camera button: free camera, a camera that keeps an enemy in view, the next enemy.
#include "app/GameAppStateManager.h"
#include "battle/StateEventType.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "core/Logger.h"
#include "data/data_monster_property.pb.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "features/settings/GameSystemSetting.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "player/MotionState.h"
#include "player/moves/RidingManager.h"
#include "story/CameraDragCtrl.h"
#include "ui/fight/Parts.h"

using namespace fight;

// Put in place of any other lock camera by UseLockCameraOf while a duel is on.
static constexpr const char* kDuelCamera = "New XoqVirtualLockCameraPVP2";
static constexpr const char* kGoRound = "1";  // the hero; straight through him nothing but the ground is seen

// Picks the third camera parameter from the angle between the view and the way from hero to
// target, both laid flat so that height doesn't count. A target 60 degrees aside gives "1", one at
// 30 or at exactly 45 gives "-1".
static const char* WayTo(const EntityBase& target) {
  constexpr float kAside = 45;  // degrees
  const Vector3 way = (target.GetPos() - Hero()->GetPos()).Flat();
  return Vector3::Angle(AppGlobal::MainCamera()->Forward().Flat(), way) > kAside ? kGoRound : "-1";
}

// The camera changes of this file go out here. The parameters are strings told apart only by their
// place, so their order has to stay: camera name first, then the number, then the way where there
// is one.
static void TellCameras(XoqTriggerActionType action, const std::vector<std::string>& params) {
  XoqEventManager::SendToLevel("AllCameraStartEvents", action, params);
}

void FightUICommonPanel::SetCameraSetTodo(CameraSetTodo todo) {
  // The new state is stored before anything can return, so it counts even while there is no
  // control. Setting the same state again touches no widget, which lets updateLockTargetInCamera
  // set it over and over.
  if (std::exchange(_cameraSetTodo, todo) == todo || !control) return;
  ::Show(control->ChangeCameraPanel, todo == CameraSetTodo::ChangeLock);
  // LockToFree and ChangeLock share a picture, since the view is locked in both; what tells them
  // apart on the display is ChangeCameraPanel, shown for ChangeLock alone.
  switch (todo) {
    case CameraSetTodo::FreeToLock: return ShowOnly(control->ChangeCameraSprite, 0);
    case CameraSetTodo::LockToFree:
    case CameraSetTodo::ChangeLock: return ShowOnly(control->ChangeCameraSprite, 1);
    case CameraSetTodo::LockToReset: return ShowOnly(control->ChangeCameraSprite, 2);
    case CameraSetTodo::None: return;
  }
}

// The state names what the next click does, not what the view is now: FreeToLock means that the
// view is free and a click will lock it. Each branch sends its order to the cameras first and then
// sets the state for the click after.
void FightUICommonPanel::OnClickCameraSet() {
  auto battle = BattleLogicManager::Instance();
  // With something to fight, a click in the reset state locks at once: the state becomes
  // FreeToLock here and the switch below already reads the new one. The flag has to be set too, or
  // updateLockTargetInCamera would put LockToReset back.
  if (_cameraSetTodo == CameraSetTodo::LockToReset && battle->CheckFightEntiy()) {
    BattleSceneManager::Instance()->SetHaveBattleEntiy(true);
    SetCameraSetTodo(CameraSetTodo::FreeToLock);
  }
  switch (_cameraSetTodo) {
    case CameraSetTodo::LockToFree:
      // Until ChangeFreeCamera has brought a name there is nothing to go back to, so the click
      // does nothing and the state stays.
      if (freeCameraName.empty()) return;
      battle->ResetLockIndex();
      // The last one stays as the latest lock has left it.
      actionParams = {freeCameraName, "1", "2", actionParams[3]};
      TellCameras(XoqTriggerActionType::ResumeStart, actionParams);
      return SetCameraSetTodo(CameraSetTodo::FreeToLock);
    case CameraSetTodo::FreeToLock: {
      if (lockCameraName.empty()) return;
      // A rider keeps the free view.
      auto target = RidingManager::Instance()->Mount() ? nullptr : battle->GetLockTarget();
      if (!target) return CameraDragCtrl::Instance()->OnClickReset();
      // Comes before the parameters are put together, because it may replace lockCameraName.
      UseLockCameraOf(target);
      actionParams = {lockCameraName, "1", WayTo(*target), "1"};
      TellCameras(XoqTriggerActionType::ResumeStart, actionParams);
      return SetCameraSetTodo(CameraSetTodo::ChangeLock);
    }
    case CameraSetTodo::LockToReset:
      if (freeCameraName.empty()) return;
      battle->ResetLockIndex();
      return CameraDragCtrl::Instance()->OnClickReset();
    case CameraSetTodo::ChangeLock: return ChangeTarget();
    case CameraSetTodo::None: return;
  }
}

// Duels have one, and some monsters want their own.
void FightUICommonPanel::UseLockCameraOf(Handle<EntityBase> target) {
  // The duel's camera goes before the monster's own. If neither applies, lockCameraName keeps the
  // value it has, such as the one ChangeLockCamera stored.
  auto monster = target.As<EntityMonsterNormal>();
  const std::string own = monster ? monster->monsterInfo->monsterProperty->lockcamera_name() : "";
  if (AppGlobal::isInPvp && GameAppStateManager::IsIn(GameAppState::BattlePVP))
    lockCameraName = kDuelCamera;
  else if (!own.empty())
    lockCameraName = own;
}

void FightUICommonPanel::OnPressCamera(Handle<SceneObject> btn, bool isPressed) {
  // Acts when the finger is lifted. In ChangeLock the state is turned into LockToFree first, so
  // this button leaves the lock; going on to the next enemy is left to ChangeCameraPanel, which is
  // bound to ChangeTarget.
  if (isPressed) return;
  if (_cameraSetTodo == CameraSetTodo::ChangeLock) SetCameraSetTodo(CameraSetTodo::LockToFree);
  OnClickCameraSet();
}
void FightUICommonPanel::PressCamera() {
  // Stands for a release of the button, hence the false. A button that isn't seen can't be pressed
  // this way either.
  if (control->ChangeCamera->ActiveInHierarchy()) OnPressCamera(control->ChangeCamera, false);
}

void FightUICommonPanel::EnableCameraButton(bool isEnabled) {
  // Switches only the collider, so the button stays in sight but takes no touch.
  if (auto collider = control->ChangeCamera->Get<Collider>()) collider->SetEnabled(isEnabled);
}
void FightUICommonPanel::SetChangeCameraPic(const std::string& show) { control->ChangeCamera->SetActive(show == "1"); }

void FightUICommonPanel::ChangeTarget() {
  auto battle = BattleLogicManager::Instance();
  // With fewer than two targets there is nobody to change to, and the present lock stays as it is.
  if (battle->LockTargetList().size() <= 1) return;
  auto target = battle->GetLockTarget();
  if (!target) return CameraDragCtrl::Instance()->OnClickReset();
  UseLockCameraOf(target);
  TellCameras(XoqTriggerActionType::ChangeTarget, {lockCameraName, "0.1", kGoRound});
}

// ---- What cameras and the fight say

void FightUICommonPanel::ReturnToFree() {
  // Sets the state so that the click below takes the LockToFree branch, whatever it was before.
  // Without a free camera's name that branch returns early and LockToFree remains.
  SetCameraSetTodo(CameraSetTodo::LockToFree);
  OnClickCameraSet();
}

void FightUICommonPanel::ChangeLockCamera(Msg msg) {
  auto started = msg.data.As<std::pair<std::string, Handle<SceneObject>>>();
  auto target = BattleLogicManager::Instance()->NowLockTarget();
  // The point to look at comes from the message if it carries one. Otherwise the present target
  // decides: without one the view goes free and the camera's name in the message is dropped; with
  // one its point is taken only if a lock was already on.
  if (started->second)
    lockTargetT = started->second;
  else if (!target)
    return ReturnToFree();
  else if (_cameraSetTodo == CameraSetTodo::ChangeLock)
    lockTargetT = target->EmissionLockTransform();
  CheckState();
  SetCameraSetTodo(CameraSetTodo::ChangeLock);
  lockCameraName = started->first;
  auto scene = BattleSceneManager::Instance();
  // Only a flag that is off is worked out anew, so this can't end a battle that is under way. Left
  // off, the flag would make updateLockTargetInCamera turn the lock just set into LockToReset.
  if (!scene->HaveBattleEntiy()) scene->SetHaveBattleEntiy(scene->CheckFightEntiy());
}

// The hero draws its weapon and stands ready.
void FightUICommonPanel::CheckState() {
  if (Role().ThisEnduranceSys()->CurStatus() != 0) return;
  SwitchNormal(1);
  // A hero who is walking gets the event of a released joystick, so that he doesn't walk on while
  // he draws.
  if (Hero()->CurrentMotionState == MotionState::WALKING) Hero()->SendEvent(StateEventType::FSM_EVENT_JOYSTICKEND);
}

void FightUICommonPanel::ChangeFreeCamera(Msg msg) {
  freeCameraName = *msg.data.As<std::string>();
  SetCameraSetTodo(CameraSetTodo::FreeToLock);
}

void FightUICommonPanel::ChangeLockTarget() {
  auto battle = BattleLogicManager::Instance();
  if (!battle->canLockEnemy) return;
  auto target = battle->NowLockTarget();
  if (!target) return ReturnToFree();
  // Outside a lock the change of target has no effect on the view. Comparing the points also drops
  // a message about the target that is already in view.
  if (_cameraSetTodo != CameraSetTodo::ChangeLock || lockTargetT == target->EmissionLockTransform()) return;
  lockTargetT = target->EmissionLockTransform();
  UseLockCameraOf(target);
  TellCameras(XoqTriggerActionType::ChangeTarget, {lockCameraName, "10", kGoRound});
}

// Keeps the mark of the locked target over it, until the hero falls and reads his advice there.
void FightUICommonPanel::updateLockTargetInCamera() {
  // No camera has given its name yet, so neither the mark nor the button's state is touched.
  if (lockCameraName.empty() && freeCameraName.empty()) return;
  const bool isLocked = _cameraSetTodo == CameraSetTodo::LockToFree || _cameraSetTodo == CameraSetTodo::ChangeLock;
  auto mark = control->LockPoint;
  if (isLocked && lockTargetT && !lockCameraName.empty() && !Role().IsDie) {
    auto camera = AppGlobal::MCamera();
    if (!camera) return;
    Vector3 place = camera->WorldToScreenPoint(lockTargetT->Position());
    // The point goes from the scene to the screen through one camera and back through the one that
    // shows the widgets. Its z is the depth before the first camera and has no meaning for the
    // second, so it is cleared in between.
    place.z = 0;
    if (auto display = EventCamera::Current()) mark->SetPosition(display->ScreenToWorldPoint(place));
    GameSystemSetting::FixUICameraPosOffset(mark);
  } else {
    mark->localPosition = {0, 1000, 0};  // out of sight
  }
  // Keeps the button in step with the fight: without a battle, or on a mount, it can only reset,
  // and once both are over it offers the lock again. As isLocked was read above, a mark made
  // obsolete here goes out of sight at the next call.
  if (!BattleSceneManager::Instance()->HaveBattleEntiy() || RidingManager::Instance()->Mount())
    SetCameraSetTodo(CameraSetTodo::LockToReset);
  else if (_cameraSetTodo == CameraSetTodo::LockToReset)
    SetCameraSetTodo(CameraSetTodo::FreeToLock);
}

// "camera,seconds,bone": an action shows something, and then all is as before.
void FightUICommonPanel::PlayLockCameraEvent(Handle<EntityBase> entity, const std::string& param) {
  // An empty parameter ends the event: it goes back to the saved camera in the time the start took
  // and gives the entity its old HitPoint. There is room for one saved state, so an end belongs
  // between two starts.
  if (param.empty()) {
    TellCameras(XoqTriggerActionType::ResumeStart, {returnCameraName, returntime});
    entity->HitPoint = returnlockPoint;
    returnCameraName = returnlockPoint = "";
    returntime = "0";
    return;
  }
  const auto parts = Split(param, ',');
  if (parts.size() < 2)
    return Logger::Debug(LoggerChannel::FIGHTING_CHANNEL, "START_CAMERA should have parm cameraname,usetime");
  // Saved before HitPoint is overwritten below. With "CamA,2,Head" the view goes to CamA in 2,
  // HitPoint becomes Head, and the end later takes 2 as well. With "CamA" alone the method has
  // already returned and nothing has changed.
  returnCameraName = lockCameraName;
  returnlockPoint = entity->HitPoint;
  returntime = parts[1];
  TellCameras(XoqTriggerActionType::ResumeStart, {parts[0], parts[1]});
  if (parts.size() < 3) Logger::Error(LoggerChannel::FIGHTING_CHANNEL, "A starting camera names no point to lock on");
  // A missing third part is logged but doesn't stop the camera; BIP_POINT stands in for it.
  entity->HitPoint = parts.size() < 3 ? EntityBase::BIP_POINT : parts[2];
}
