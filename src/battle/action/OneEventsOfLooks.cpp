// What is seen and heard of actions once, and what happens to bodies and cameras.
#include <limits>

#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "battle/ShakeManager.h"
#include "battle/action/AdditiveMove.h"
#include "battle/action/NormalOneEvents.h"
#include "battle/action/emissions/XoqEmission.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/Heroes.h"
#include "battle/flow/Pauses.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/scene/SoulCoreEffCtrl.h"
#include "battle/skill/SoulManager.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "core/Logger.h"
#include "core/MessageDispatcher.h"
#include "core/TimerBehaviour.h"
#include "core/common/SceneSearch.h"
#include "core/ex/Parse.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/data_instance.pb.h"
#include "data/data_monster_property.pb.h"
#include "engine/physics/CharacterController.h"
#include "engine/scene/Scenes.h"
#include "fx/AnimCtrl.h"
#include "fx/EffectManager.h"
#include "fx/FourAttribute.h"
#include "fx/avatar/WeaponAnimCtrl.h"
#include "fx/materials/DissolveCtrl.h"
#include "fx/materials/MaterialChangeCtrl.h"
#include "fx/post/BlurManager.h"
#include "level/XoqEventManager.h"
#include "level/XoqGameComplexUtil.h"
#include "level/XoqTriggerActionType.h"
#include "net/NetDataMgr.h"
#include "player/moves/FlyingHurtCtrl.h"
#include "player/moves/RootControl.h"
#include "story/PlotManager.h"
#include "story/TimeLineBinder.h"
#include "ui/GameUIRoots.h"
#include "ui/Holds.h"
#include "ui/fight/FightUICommonPanel.h"
#include "xml_data/data_XoqEmissionData.pb.h"

using namespace NormalEvents;

namespace {

constexpr auto kFighting = LoggerChannel::FIGHTING_CHANNEL;

// --- the world ---

void LeaveWorld(Owner owner, const One& event) {
  // Two seconds are the minimum: "0.5" still waits 2 seconds, while "5" waits 5.
  const float seconds = std::max(Ex::ParseFloat(event.param), 2.0f);
  TimerBehaviour::After(seconds, Action<>(owner, [owner] { AppGlobal::ActiveGameWrold->RemoveEntity(owner); }));
}
void StartRootMotion(Owner owner, const One& event) { RootControl::Create(owner, Ex::ParseFloat(event.param)); }
void EndRootMotion(Owner owner, const One&) { RootControl::Remove(owner); }

// The state is a template argument here and in the switches below, so that one body gives two
// plain functions for the table, one for on and one for off.
template <bool isOpen>
void OpenColliders(Owner owner, const One& event) {
  owner->OpenColliderArea(event.param, isOpen, false);
}
// The owner's object must have a CharacterController, as the result is used without a test.
template <bool isOn>
void EnableBody(Owner owner, const One&) {
  owner->m_EntityGo->Get<CharacterController>()->SetEnabled(isOn);
}
template <bool isOn>
void EnableFloor(Owner owner, const One&) {
  owner->CheckFloor = isOn;
}
template <bool isShown>
void ShowShadow(Owner owner, const One&) {
  owner->SetShadowVisible(isShown);
}
void ScaleShadow(Owner owner, const One& event) { owner->SetPlaneShadowScale(Ex::ParseFloat(event.param)); }

void Shake(Owner owner, const One& event) {
  auto monster = Monster(owner);
  // Role monsters never shake the camera, whatever the parameter says.
  if (event.param.empty() || (monster && monster->isRoleMonster)) return;
  ShakeManager::Shake(event.param, 0);
}
void Blur(Owner owner, const One& event) { BlurManager::Blur(owner->m_EntityGo, event.param, AppGlobal::MCamera()); }
// A monster without a dissolve control leaves early, so it gives no soul either. The soul is
// further limited to owners that Monster() accepts.
void Dissolve(Owner owner, const One&) {
  auto monster = owner.As<EnitiyMonsterBase>();
  if (!monster || !monster->m_ActorCtrl->dissolveCtrl) return;
  monster->m_ActorCtrl->dissolveCtrl->bStart = true;
  if (auto normal = Monster(owner)) SoulManager::Instance()->MonsterDieSoul(normal);
}
void BleedOnGround(Owner owner, const One& event) {
  EffectManager::Instance()->addSplatterOnGround(Ex::ParseFloat(event.param), owner->GetPos(),
                                                 Ex::ParseInt(event.anotherParam));
}
void BreakGlass(Owner, const One& event) {
  // Only the value 1 plays the effect; other numbers do nothing.
  if (Ex::ParseInt(event.param) == 1) EffectManager::Instance()->PlayCameraBroken();
}
void ChangeView(Owner, const One& event) {
  BattleSceneManager::Instance()->SetCamereFOV(Ex::ParseFloat(event.param), true);
}
void Warn(Owner, const One& event) {
  // An event without a text is skipped, as is one that comes while the panel does not exist. A
  // missing second parameter counts as 0.
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>(); panel && !event.param.empty())
    panel->PlayWarning(event.param, event.anotherParam.empty() ? 0 : Strict(event.anotherParam));
}
// "0", "1" or "2", alone or behind a semicolon.
void ShowSoulCore(Owner, const One& event) {
  auto core = SceneDropingManager::Instance()->DOAEffCtrl;
  // Matches the digit as the whole parameter or right after a semicolon, so "x;1" counts as "1".
  // The tests below run in the order 0, 1, 2 and the first match wins: "2;0" is treated as "0".
  auto names = [&](const char* kind) {
    return event.param == kind || event.param.find(std::string(";") + kind) != std::string::npos;
  };
  if (!core) return;
  if (names("0"))
    core->SetSacrificeEffect();
  else if (names("1"))
    core->SetSaviorEffect();
  else if (names("2"))
    core->SetLoopEffect();
}
void PointWeapon(Owner owner, const One& event) {
  auto hero = Hero(owner);
  auto weapon = hero ? hero->m_EntityGo->GetBelow<WeaponAnimCtrl>() : nullptr;
  // The angle is stored under the animation that is playing at this moment, so the event has to
  // fall within the animation it is meant for.
  if (weapon) weapon->AddAngleDict(AnimOf(owner)->NowAnimName(), Ex::ParseFloat(event.param));
}

// "camera,seconds,bones...": foes bring a camera of their own; the owner aims at the nearest of the bones.
void StartCamera(Owner owner, const One& event) {
  const auto parts = Split(event.param, ',');
  // This comes before everything else, so with company neither the camera nor the owner's HitPoint
  // changes.
  if (HasCompany()) return;
  if (parts.size() < 2) return Logger::Debug(kFighting, "START_CAMERA needs a camera and a time");
  auto monster = Monster(owner);
  // Only monsters that are not friendly start a camera; heroes and friendly monsters go straight
  // on to the aim point.
  if (monster && Unit(owner).Kyv2NewCamp != Data::CampFRIENDLY) {
    const auto level = Store()->InstEnterData();
    std::string camera = parts[0];
    // The monster's own camera is used if the event names none, and in levels of type IT_Active
    // even if it names one. If the monster has none either, the fixed name below is the last
    // resort.
    if (camera.empty() || (level && level->chapter_type() == Proto::CS::IT_Active))
      camera = monster->monsterInfo->monsterProperty->lockcamera_name();
    if (camera.empty()) camera = "New XoqVirtualLockCamera";
    XoqEventManager::SendToLevel("AllCameraStartEvents", XoqTriggerActionType::ResumeStart, {camera, parts[1]});
  }
  // The camera has been started by now; without bones only the aim falls back to BIP_POINT.
  if (parts.size() == 2) {
    Console::Error("START_CAMERA names no point to aim at");
    owner->HitPoint = EntityBase::BIP_POINT;
    return;
  }
  // The first bone is the default, for the case that there is no target or none of the bones
  // compared is found. A single empty bone leaves HitPoint as it was.
  if (!parts[2].empty() || parts.size() > 3) owner->HitPoint = parts[2];
  auto target = owner->LockTarget();
  // Starting from the maximum lets the first bone that is found win.
  float nearest = std::numeric_limits<float>::max();
  for (size_t i = 2; i + 1 < parts.size() && target && target->m_EntityGo; i++) {
    const auto bone = target->m_EntityGo->FindBelow(parts[i]);
    // Distances are measured from the owner. A bone that the target lacks takes the value of
    // nearest and so fails the next test, which also keeps the earlier of two equally near bones.
    const float distance = bone ? (bone->Position() - owner->GetPos()).Length() : nearest;
    if (distance >= nearest) continue;
    nearest = distance;
    owner->HitPoint = parts[i];
  }
}
void PlayTimeline(Owner, const One& event) { TimelineMangaer::PlayOneTimeline(event.param); }
void PlayPlot(Owner, const One& event) { PlotManager::TriggerPlot(Strict(event.param)); }

void ChangeCameraTarget(Owner, const One& event) {
  XoqEventManager::SendToLevel("AllCameraStartEvents", XoqTriggerActionType::AllCamera_ChangeTarget,
                               {event.param, event.anotherParam});
}
void RotateFreeCamera(Owner owner, const One& event) {
  // The test keeps other owners, such as monsters, from turning the free camera.
  if (Hero(owner))
    XoqEventManager::SendToLevel("FreeCameraEvents", XoqTriggerActionType::Lock_Target,
                                 {event.param, event.anotherParam});
}
void StopStoryCamera(Owner, const One& event) {
  // An empty parameter is sent as "1".
  XoqEventManager::SendToLevel("AllCameraStartEvents", XoqTriggerActionType::StoryCameraEnd,
                               {event.param.empty() ? "1" : event.param});
}
void TellEverybody(Owner, const One& event) {
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_FromActionEditor, 0, event.param);
}
void TellYokeEnd(Owner, const One&) { MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_YokeAniFinish, 0); }
void ShowBlood(Owner, const One& event) {
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_Blood_Screen, 0, Ex::ParseInt(event.param));
}

// --- speeds, turns and looks ---

template <void (AnimCtrl::*Control)(bool), bool isOn>
void ControlSpeed(Owner owner, const One&) {
  // The handle is unwrapped with Get() because a call through a member pointer needs a plain
  // pointer. Owners that are neither heroes nor monsters are skipped.
  if (Hero(owner) || Monster(owner)) (AnimOf(owner).Get()->*Control)(isOn);
}

Routine StandStill(float seconds, float speedAfter) {
  {
    // The inner block matters: its end releases the hold on time before the new scale is set. The
    // wait counts real seconds, as game time cannot be relied on to pass during the hold.
    const Held<StopTime> time(true);
    AWAIT(RealSeconds(seconds));
  }
  AppGlobal::SetTimerScale(speedAfter);
}
void PauseTime(Owner, const One& event) {
  if (event.param.empty()) {
    Console::Warning("Bad parameter of an action event: " + event.param);
    return;
  }
  // Without a second parameter the game goes on at normal speed, 1.
  const float after = event.anotherParam.empty() ? 1 : Ex::ParseFloat(event.anotherParam);
  // The parameter is in milliseconds: "250" waits 0.25 seconds. The routine belongs to the scene
  // manager and not to the owner, and this event has no reset, so leaving the action does not cut
  // the pause short.
  BattleSceneManager::Instance()->StartRoutine(StandStill(Ex::ParseFloat(event.param) / 1000, after));
}

// Gives null, with an error in the log, for owners that are no monsters and for monsters whose
// closeLock is not set. Callers must test the result.
Handle<AdditiveMove> TurnOf(Owner owner) {  // only while the monster looks at nobody
  auto monster = Monster(owner);
  if (monster && monster->closeLock) return monster->m_ActorCtrl->additiveMove;
  Console::Error("The lock camera can only be changed while it is off");
  return nullptr;
}
void RotateSelf(Owner owner, const One& event) {
  auto move = TurnOf(owner);
  if (!move) return;
  const auto parts = Split(event.param, ',');
  if (parts.size() < 3) {
    Console::Error("The event that turns a hero has bad parameters");
    return;
  }
  // A circling movement still under way is ended before the centre changes and the new turn
  // begins.
  move->EndMoveAround();
  // Without a named object the monster turns towards its aim, which must exist in that case, as it
  // is dereferenced.
  move->aroundPoint = event.anotherParam.empty() ? Heroes::AimOf(*owner)->m_EntityGo : Scenes::Find(event.anotherParam);
  move->RotateSelf(Strict<float>(parts[0]), Strict<float>(parts[1]), Strict<float>(parts[2]));
}
void RotateAround(Owner owner, const One& event) {
  // Only the first part counts; anything behind a comma is ignored.
  if (auto move = TurnOf(owner)) move->StartMoveAround(Strict<float>(Split(event.param, ',')[0]));
}
// Does not go through TurnOf, so circling can still be ended after the lock has been opened again.
void EndRotateAround(Owner owner, const One&) {
  if (auto monster = owner.As<EnitiyMonsterBase>()) monster->m_ActorCtrl->additiveMove->EndMoveAround();
}

template <void (MaterialChangeCtrl::*Change)()>
void MaskMaterials(Owner owner, const One&) {
  if (auto materials = MaterialsOf(owner)) (materials.Get()->*Change)();
}
void ChangeElement(Owner owner, const One& event) {
  auto monster = owner.As<EnitiyMonsterBase>();
  if (!monster) return;
  // The name is checked before any look is touched, so a misspelt element is reported even for a
  // monster that has neither component.
  if (!NamesOf(CommonAttribute()).Find(event.param)) Give("no element: " + event.param);
  // The look may sit in either of two components, so both are tried; a missing one is skipped.
  if (auto look = monster->m_ActorCtrl->Get<FourAttribute>()) look->SetAttribute(event.param);
  if (auto look = monster->m_ActorCtrl->Get<FourAttributeMonster>()) look->SetAttribute(event.param);
}
template <bool isShown>
void ShowParts(Owner owner, const One& event) {
  BattleSceneManager::Instance()->ShowHideObject(event.param, owner, isShown);
}
template <bool isShown>
void ShowHero(Owner owner, const One&) {
  // This switches m_EntityGoTemp and not m_EntityGo, and only for heroes.
  if (auto hero = Hero(owner)) hero->m_EntityGoTemp->SetActive(isShown);
}
void SetSceneObject(Owner, const One& event) {
  auto found = XoqGameComplexUtil::Find(event.param);  // what another event has switched off, too
  // The second search is only a fallback, for roots that the first one does not find.
  if (!found) found = CommonUtil::FindHiddenRoot(event.param);
  // Only "1" switches the object on; any other number switches it off.
  if (found) found->SetActive(Ex::ParseInt(event.anotherParam) == 1);
}
void CloseEmission(Owner, const One& event) {
  // Both a missing object and one without an XoqEmission end quietly.
  const auto found = Scenes::Find(event.param);
  if (auto emission = found ? found->Get<XoqEmission>() : nullptr) emission->EndEmission();
}

void Fly(Owner owner, const One& event) {
  // Owners without a FlyingHurtCtrl ignore the event.
  if (auto flight = owner->m_EntityGo->Get<FlyingHurtCtrl>()) flight->StartFlying(Ex::ParseInt(event.param));
}

// A second function undoes the first when the action is left, as with root motion, the floor
// check, body collisions, speed control and changed materials. The rest, such as HiddenPlayer or
// SHADOW_DISABLE, have none, so their effect outlasts the action unless another event, here
// DisPlayer or SHADOW_ENABLE, reverts it.
constexpr Behaviour kEvents[] = {
    {Name::DESTROY_FROM_WROLD, LeaveWorld},
    {Name::ROOTMOTIONPSEED, StartRootMotion, EndRootMotion},
    {Name::OPEN_COLLIDER_AREA, OpenColliders<true>},
    {Name::CLOSE_COLLIDER_AREA, OpenColliders<false>},
    {Name::ENABLE_CHARACTOR_CTR, EnableBody<true>},
    {Name::DISABLE_CHARACTOR_CTR, EnableBody<false>},
    {Name::ENABLE_CHECK_FLOOR, EnableFloor<true>},
    {Name::DISABLE_CHECK_FLOOR, EnableFloor<false>, EnableFloor<true>},
    {Name::SHADOW_ENABLE, ShowShadow<true>},
    {Name::SHADOW_DISABLE, ShowShadow<false>},
    {Name::SHADOW_SCALE, ScaleShadow},
    {Name::ColliderMonsterAndHero, IgnoreBodies<true>, IgnoreBodies<false>},
    {Name::SHAKE, Shake},
    {Name::BLUR, Blur},
    {Name::PLAY_DISSOLVE, Dissolve},
    {Name::START_CAMERA, StartCamera},
    {Name::PlayOneTimeline, PlayTimeline},
    {Name::PlayPlotDilog, PlayPlot},
    {Name::MODIFY_CAMERA_TARGET, ChangeCameraTarget},
    {Name::FREE_CAMERA_ROTATE, RotateFreeCamera},
    {Name::STOP_STORYCAMERA, StopStoryCamera},
    {Name::MESSAGE_DISPATCHER, TellEverybody},
    {Name::SENT_YOKESKILLUES, TellYokeEnd},
    {Name::ADD_BLOOD_ON_SCREEN, ShowBlood},
    {Name::ADD_BLOOD_ON_GROUND, BleedOnGround},
    {Name::PLAY_CAMERA_EFFECT, BreakGlass},
    {Name::MODIFY_FOV, ChangeView},
    {Name::PLAY_WARNING, Warn},
    {Name::DisplaySoulCoreEff, ShowSoulCore},
    {Name::SEND_WEAPONDIRECTION, PointWeapon},

    {Name::START_MOVESPEED, ControlSpeed<&AnimCtrl::SetIsMoveSpeedControl, true>,
     ControlSpeed<&AnimCtrl::SetIsMoveSpeedControl, false>},
    {Name::START_ATTACKSPEED, ControlSpeed<&AnimCtrl::SetIsAttackSpeedControl, true>,
     ControlSpeed<&AnimCtrl::SetIsAttackSpeedControl, false>},
    {Name::PAUSE_TIME_FOR_SECOND, PauseTime},
    {Name::RotateEntity, RotateSelf},
    {Name::RotateAroundPlayer, RotateAround},
    {Name::EndRotateAroundPlayer, EndRotateAround},
    {Name::CHANGE_MATERIAL, ChangeMaterial, ResetMaterial},
    {Name::RESET_MATERIAL, ResetMaterial},
    {Name::CHANGE_MATERIA_TYPE, ChangeMaterialType, ResetMaterialType},
    {Name::RESET_MATERIAL_TYPE, ResetMaterialType},
    {Name::HIDE_ENTITY_OBJ, ShowParts<false>},
    {Name::DISPLAY_ENTITY_OBJ, ShowParts<true>},
    {Name::HiddenPlayer, ShowHero<false>},
    {Name::DisPlayer, ShowHero<true>},
    {Name::SET_SCEENACTION, SetSceneObject},
    {Name::CloseEmission, CloseEmission},
    {Name::FLYING_HURT_CHECK, Fly},
    {Name::OpenMaterialMask, MaskMaterials<&MaterialChangeCtrl::OpenMaterialMask>},
    {Name::CloseMaterialMask, MaskMaterials<&MaterialChangeCtrl::CloseMaterialMask>},
    {Name::ChangeAttribute, ChangeElement},
};

}  // namespace

// The span stays valid for the whole run, as the table has static storage.
std::span<const Behaviour> NormalEvents::EventsOfLooks() { return kEvents; }
