/*
 * Puts the camp buildings into the level and plays the joining of a camp. Creation loads a camp's
 * prefab, prepares the point and hands it to the caller. StartCampSelecting then shows the circle
 * under the hero and sends the hero an event with the camp and the duration. A break message hides
 * the circle again, while a finish message plays the ending and reports the camp to CampSelectMgr.
 * A point can also be told to sink, which Update carries out frame by frame.
 */
#include "features/challenges/camps/CampSelectPoint.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/StateEventType.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "content/ResourceManager.h"
#include "core/MsgConst.h"
#include "core/TimerBehaviour.h"
#include "core/common/SceneSearch.h"
#include "data/DataManager.h"
#include "data/data_camp_info.pb.h"
#include "engine/animation/Animation.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Time.h"
#include "features/guide/CampSelectMgr.h"
#include "fx/EffectManager.h"
#include "level/XoqComplexLevelConfig.h"
#include "player/input/InputManager.h"
#include "ui/SmallWords.h"

using Bus = MessageDispatcher<MsgConst>;

void LeadToCamp(bool leads) {
  // The two switches change together. When the leading ends, IsSetMoveStop is left true and the
  // joystick is let go.
  InputManager::IsSetMoveStop = !leads;
  HoldJoystick(leads);
}

void CampSelectPoint::Fields(FieldList& f) {
  f("goCampBuilding", goCampBuilding)("goCampCircle", goCampCircle)("animCampCircle", animCampCircle);
  f("animCampHand", animCampHand, Optional)("goCampEff", goCampEff)("height", height);
}

// ---- Into the level

void CampSelectPoint::CreateCampSelectPoint(Ptr<Data::CampInfo> row, Created created) {
  // The first place of the group is for the building and the second, if there is one, for the
  // circle. For an empty group nothing is created and the callback is not called.
  const auto places = XoqComplexLevelConfig::Instance()->GetGroupPosByID(row->group_id());
  if (places.empty()) return;
  CreateCampSelectPoint(row->camp_id(), places[0]->Position(), places[0]->Rotation(),
                        places.size() > 1 ? places[1] : nullptr, std::move(created));
}

void CampSelectPoint::CreateCampSelectPoint(int32 camp, Vector3 position, Quaternion rotation,
                                            Handle<SceneObject> circlePlace, Created created) {
  auto row = DataManager::Instance()->GetCampInfoByCamp(camp);
  if (!row) return Console::Error("There is no camp " + std::to_string(camp));
  auto place = [=](Shared<ResLoadParams>, Handle<Object> loaded) {
    constexpr const char* kRoot = "CampSelect";
    auto copyFrom = loaded.As<SceneObject>();
    if (!copyFrom) return;
    // All points share one root, made by whichever is loaded first.
    auto root = CommonUtil::Find(kRoot);
    if (!root) root = SceneObject::Create(kRoot);
    auto thing = copyFrom->Copy(position, rotation, root);
    thing->name = copyFrom->name;
    thing->SetActive(true);
    auto point = thing->Get<CampSelectPoint>();
    if (!point) return Console::Error("No camp can be chosen at " + thing->name);
    // Init comes before the callback, so the receiver gets a point that knows its camp and already
    // listens.
    point->InitCampPoint(camp);
    created(point);
    // The circle is placed only after the callback has run, so the callback cannot count on its
    // position. Without a place of its own, it stays where the prefab has it.
    if (!circlePlace) return;
    point->goCampCircle->SetPosition(circlePlace->Position());
    point->goCampCircle->SetRotation(circlePlace->Rotation());
  };
  ResourceManager::Instance()->LoadResource(row->prefab_res(), place);
}

void CampSelectPoint::InitCampPoint(int32 camp) {
  camp_ = camp;
  selectingTime = CampSelectMgr::Instance()->SelectTime;
  if (animCampHand) animCampHand->SetEnabled(false);
  // Nothing is being selected yet, so this only hides the circle and plays no animation.
  setCircleIdle(false);
  Show(goCampEff, false);
  AttachAsset("arts/effect/3d_prefeb/$common/GuildAltar_Camp" + std::to_string(camp) + "_eff.prefab", goCampEff);
  // Every point hears the messages for all camps, so both handlers compare the camp number first.
  Bus::AddListener(MsgConst::Msg_CampSelectingBreak, On<&CampSelectPoint::OnBreak>(this));
  Bus::AddListener(MsgConst::Msg_CampSelectingFinish, On<&CampSelectPoint::OnFinish>(this));
}

// ---- The hero joins

void CampSelectPoint::StartCampSelecting() {
  SoundManager::PlayUISound(UISoundID::JiaoHuBtn);
  isSelecting = true;
  SetCircleSelecting();
}

void CampSelectPoint::SetCircleSelecting() {
  constexpr const char* kFadeIn = "Rune_FadeIn_Ani_01";
  auto hero = AppGlobal::m_MainPlayer;
  goCampCircle->SetPosition(hero->GetPos());
  Show(goCampCircle, true);
  SoundManager::PlayUISound(UISoundID::SelectCampCircle);
  if (auto clip = animCampCircle->State(kFadeIn)) {
    clip->wrapMode = WrapMode::Once;
    // Stretches the clip over the selecting time: 1.5 s of clip for 3 s of selecting runs at speed
    // 0.5. A time of 0 keeps normal speed and avoids dividing by zero.
    clip->speed = selectingTime > 0 ? clip->length / selectingTime : 1;
  }
  animCampCircle->Play(kFadeIn);
  // The hero gets the same duration as the circle, which keeps the two in step.
  hero->SendEvent(StateEventType::FSM_EVENT_CAMP_SELECTING, {camp_, selectingTime});
}

void CampSelectPoint::setCircleIdle(bool force) {
  constexpr const char* kIdle = "Rune_Idle_Ani_01";
  Show(goCampCircle, false);
  // The flag is cleared in any case; the idle clip plays only if a selection was under way or
  // force is set.
  if (!std::exchange(isSelecting, false) && !force) return;
  if (auto clip = animCampCircle->State(kIdle)) clip->wrapMode = WrapMode::Loop;
  animCampCircle->Play(kIdle);
}

void CampSelectPoint::OnBreak(const Message<MsgConst>& message) {
  if (message.data.Or(0) != camp_) return;
  SoundManager::StopUISound(UISoundID::SelectCampCircle);
  setCircleIdle(false);
}

void CampSelectPoint::OnFinish(const Message<MsgConst>& message) {
  constexpr const char* kFadeOut = "Rune_FadeOut_Ani_01";
  if (message.data.Or(0) != camp_) return;
  if (auto clip = animCampCircle->State(kFadeOut)) clip->wrapMode = WrapMode::ClampForever;
  // Queued, so that the fade-in ends before the fade-out starts.
  animCampCircle->PlayQueued(kFadeOut);
  Show(goCampEff, true);
  if (animCampHand) animCampHand->SetEnabled(true);
  // The circle is hidden after 0.2 s.
  TimerBehaviour::After(0.2f, {this, [this] { Show(goCampCircle, false); }});
  CampSelectMgr::Instance()->OnCampSelected(camp_);
}

// ---- The others sink

void CampSelectPoint::CampPointFadeOut(float time) {
  constexpr int32 kWater = 666670;
  Show(goCampCircle, false);
  EffectManager::Instance()->PlayEffectTransform(object, kWater, Vector3::zero, 2, false);
  curFadeTime = 0;
  startFadeOut = true;
  needFadeTime = time;
  // The building sinks a tenth further than its height, so that its top goes under too. With
  // height 10 and time 2 it moves 5.5 m/s and ends 11 m down. The time must be above 0.
  moveSpeed = height * 1.1f / time;
}

void CampSelectPoint::Update() {
  if (!startFadeOut) return;
  curFadeTime += Time::deltaTime;
  goCampBuilding->TranslateLocal(Vector3::up * (-moveSpeed * Time::deltaTime));
  // The frame that passes the limit still moves the building, then the whole point is switched
  // off, not destroyed.
  if (curFadeTime <= needFadeTime) return;
  startFadeOut = false;
  object->SetActive(false);
}
