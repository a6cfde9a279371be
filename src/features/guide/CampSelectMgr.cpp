/*
 * Stages the choice of a camp through messages and timers. Init stores the scene's light values,
 * darkens it and waits for the choice to succeed; OnSucceed sends the hero walking, and
 * OnWalkEnded lets the chosen point begin. OnCampSelected sinks the other camps and starts a timer
 * whose steps run ChangeView, with EndChange to finish. Lighten blends back to the values that
 * Init stored, so Init has to come first.
 */
#include "features/guide/CampSelectMgr.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "com/com_role.pb.h"
#include "content/ResourceManager.h"
#include "core/MsgConst.h"
#include "core/TimerBehaviour.h"
#include "core/common/SceneSearch.h"
#include "data/DataManager.h"
#include "data/data_camp_info.pb.h"
#include "engine/animation/Animation.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderSettings.h"
#include "engine/render/SceneEffects.h"
#include "engine/ui/Tween.h"
#include "features/challenges/camps/CampSelectPoint.h"
#include "level/ConstComplexEvent.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "net/NetDataMgr.h"
#include "player/ActorCtrl.h"
#include "player/moves/MoveControl.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/fight/FightUICommonPanel.h"

class CampTipsScreen;

using Bus = MessageDispatcher<MsgConst>;

static constexpr const char *kFog = "Fogs D4", *kWalk = "NavMoveEnd", *kChange = "viewChangeTimer";
static constexpr float kStep = 0.05f;  // s; in shorter ones long frames would lose some

// The role's id is part of the key, so that roles do not share a choice: id 42 gives "camp_42".
std::string CampSelectMgr::RoleCampKey() { return "camp_" + std::to_string(Store()->RoleBaseInfo->id()); }

Handle<CampSelectPoint> CampSelectMgr::PointOf(int32 camp) const {
  // Points may have gone from the scene while their handles are still listed, so each is tested
  // before use.
  for (auto& point : listCampPoint)
    if (point && point->Camp() == camp) return point;
  return nullptr;
}
Handle<SceneObject> CampSelectMgr::GetCampPointPos(int32 camp) {
  auto point = PointOf(camp);
  return point ? point->goCampBuilding : nullptr;
}

// ---- The scene darkens

void CampSelectMgr::Init(Handle<Light> mainLight, int32 viewScale, int32 selectTime) {
  // The single instance is used again, so points and steps of an earlier run must go.
  listCampPoint.clear();
  changedTimes = 0;
  sceneMainLight = mainLight;
  // Each value is read before it is overwritten; Lighten has no other source for the way back.
  normalLightValue = mainLight->intensity;
  auto lamp = CommonUtil::Find("Main Camera/Point Light_sphere");
  maskLight = lamp ? lamp->Get<Light>() : nullptr;
  if (maskLight) maskLightValue = maskLight->intensity;
  volumetricFog = AppGlobal::MCamera()->Get<VolumetricFog>();
  if (volumetricFog) volumetricFogAlpha = std::exchange(volumetricFog->alpha, 0);
  mainLight->intensity = 0;
  fogColor = std::exchange(RenderSettings::Current().fogColor, Color::black);
  SelectTime = static_cast<float>(selectTime);
  // The mask is handed over by a callback, which is why later steps test goViewMask before using
  // it.
  if (auto hero = AppGlobal::m_MainPlayer)
    AttachAsset(ResPathConst::ViewMask, hero->m_EntityGo, [this, viewScale](Handle<SceneObject> mask) {
      goViewMask = mask;
      mask->localScale = {static_cast<float>(viewScale), 1, static_cast<float>(viewScale)};
    });
  for (auto row : DataManager::Instance()->GetBaseCampInfoList())
    CampSelectPoint::CreateCampSelectPoint(row,
                                           [this](Handle<CampSelectPoint> point) { listCampPoint.push_back(point); });
  // The handle is kept from before the fog is hidden, and EndChange shows it again through that.
  fog_ = CommonUtil::Find(kFog);
  Show(fog_, false);
  Bus::AddListener(MsgConst::Msg_CampSelectSucceed, On<&CampSelectMgr::OnSucceed>(this));
}

// ---- The hero walks to the circle, and joins

void CampSelectMgr::OnSucceed() {
  constexpr float kLongest = 4;  // s
  // Listens for one success only; a second message would start the walk again.
  Bus::RemoveListener(MsgConst::Msg_CampSelectSucceed, On<&CampSelectMgr::OnSucceed>(this));
  selectCampPoint = PointOf(Store()->MyCamp());
  if (!selectCampPoint || !selectCampPoint->goCampCircle) return;
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) panel->SwitchState(eFightUIState::eNone);
  Bus::AddListener(MsgConst::Msg_NavMoveEnd, On<&CampSelectMgr::OnWalkEnded>(this));
  selectCampPoint->leads = true;
  // Listener and timer are both in place before the walk starts, so even an immediate arrival is
  // heard. If the hero does not arrive within 4 s, the timer goes on without him.
  TimerBehaviour::After(kLongest, On<&CampSelectMgr::OnWalkEnded>(this), true, kWalk);
  AppGlobal::m_MainPlayer->m_ActorCtrl->_moveCtrl->GoToNavTarget(selectCampPoint->goCampCircle->Position());
}

void CampSelectMgr::OnWalkEnded() {
  // Arrival and timer both lead here. Whichever is first removes the other, so that one walk
  // starts the selecting once.
  TimerBehaviour::Instance()->RemoveTimer(kWalk);
  Bus::RemoveListener(MsgConst::Msg_NavMoveEnd, On<&CampSelectMgr::OnWalkEnded>(this));
  if (selectCampPoint) selectCampPoint->StartCampSelecting();
}

// ---- The others sink, and the scene is as before

void CampSelectMgr::OnCampSelected(int32 camp) {
  constexpr float kSinking = 2;  // s
  constexpr int32 kUsual = 60;
  XoqEventManager::SendToLevel(ConstComplexEvent::SceneInteraction, XoqTriggerActionType::SI_CampSelectFinish,
                               {std::to_string(camp)});
  for (auto& point : listCampPoint) {
    if (!point || point->Camp() == camp) continue;
    SoundManager::PlayUISound(UISoundID::CampStoneDown);
    point->CampPointFadeOut(kSinking);
  }
  if (goViewMask) {
    auto growth = goViewMask->Get<ScaleTween>();
    // The change lasts as long as the mask's growth: 3 s in steps of 0.05 s make 60. The small
    // addend keeps a quotient such as 59.9999 from losing a step as it becomes an integer.
    changeTimes = growth ? ToInt(growth->duration / kStep + 0.001f) : kUsual;
    if (auto player = goViewMask->Get<Animation>()) {
      player->SetEnabled(true);
      player->Play();
    }
  }
  TimerBehaviour::Instance()->StartTimer(0, kStep, changeTimes, On<&CampSelectMgr::ChangeView>(this),
                                         On<&CampSelectMgr::EndChange>(this), false, kChange);
}

void CampSelectMgr::Lighten(float share) const {
  if (sceneMainLight) sceneMainLight->intensity = Maths::Lerp(0, normalLightValue, share);
  // Runs against the others: the mask light fades while the scene's returns. At a share of 0.5, a
  // main light of 1.2 stands at 0.6 and a mask light of 0.8 at 0.4.
  if (maskLight) maskLight->intensity = Maths::Lerp(maskLightValue, 0, share);
  if (volumetricFog) volumetricFog->alpha = Maths::Lerp(0, volumetricFogAlpha, share);
  RenderSettings::Current().fogColor = Color::Lerp(Color::black, fogColor, share);
}

void CampSelectMgr::ChangeView() {
  constexpr int32 kTipsBefore = 2;
  // Counted before the share is taken, so 60 steps run from 1/60 to a full 1.
  changedTimes++;
  Lighten(static_cast<float>(changedTimes) / static_cast<float>(changeTimes));
  // With 60 steps the tips open at the 58th, about 0.1 s before the end. The test for equality
  // lets this happen once in a run.
  if (changeTimes - changedTimes == kTipsBefore) GameUIRoots::Open<CampTipsScreen>();
}

void CampSelectMgr::EndChange() {
  // Sets the stored values outright, whatever share the last step reached.
  Lighten(1);
  Show(fog_, true);
  if (goViewMask) Destroy(goViewMask);
  if (selectCampPoint) selectCampPoint->leads = false;
  // Brings back the fight controls that OnSucceed put away for the walk.
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) panel->SwitchState(eFightUIState::eNormalStateRoot);
}
