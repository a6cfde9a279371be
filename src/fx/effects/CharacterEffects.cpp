/*
 * Holds three independent components. Role03FireEffect swaps two sets of fires by the hero's
 * motion state, BossTailCtrl moves the ends of a rope between anchor points on a timed sequence,
 * and ShadowController decides when the simple shadow is visible. The fires and the shadow
 * remember the last motion state and act only when it changes.
 */
#include "fx/effects/CharacterEffects.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "core/common/SceneSearch.h"
#include "engine/render/Renderer.h"
#include "engine/render/SceneEffects.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "player/ActorCtrl.h"

// --- fires ---

void Role03FireEffect::Start() {
  HideAllEffect();
  // Update stays idle until SetUp has looked up the hero and set isOn_.
  Invoke(On<&Role03FireEffect::SetUp>(this), 0.5f);
}
void Role03FireEffect::SetUp() {
  isOn_ = true;
  if (auto actor = object->Root()->Get<ActorCtrl>()) hero_ = actor->m_OwnerEnity;
}
void Role03FireEffect::Show(bool runs, bool stands) {
  for (auto& fire : m_RunEffectListNode)
    if (fire) fire->SetActive(runs);
  for (auto& fire : m_StandbyEffectListNode)
    if (fire) fire->SetActive(stands);
}
void Role03FireEffect::HideAllEffect() {
  Show(false, false);
  isOn_ = false;
}
void Role03FireEffect::Update() {
  if (!isOn_) return;
  // This also clears isOn_, so the fires stay off until resetEffect or ShowTurneffect is called.
  if (!hero_ || GameAppStateManager::IsIn(GameAppState::MainCity)) return HideAllEffect();
  const std::string now = hero_->CurrentMotionState;
  // The exchange stores the new state and returns the old one, so an unchanged state ends the
  // frame here.
  if (std::exchange(state_, now) == now) return;
  const bool stands = now == "IDLE" || now == "QTE";
  Show(!stands, stands);
}

// --- tail ---

void BossTailCtrl::Start() {
  rope_ = object->GetBelow<Rope>();
  link_ = SceneObject::Create("RopeLinkPos");
  control_ = Scenes::Find("BossTailCtrl");
  if (control_) {  // it hangs for two more seconds
    // Starting at 5 of 7 leaves 2 s for the Start mode; the timer then restarts at 0 and Climbing
    // gets the full 7 s. Without the control object both modes take 8 s.
    time_ = 5;
    length_ = 7;
  }
  auto boss = Scenes::Find("boss001demo");
  auto tail = boss ? CommonUtil::FindTransform(boss, "Dummy005", true) : nullptr;
  if (tail) {
    link_->SetParent(tail);
    link_->localPosition = Vector3::zero;
  }
  if (rope_) rope_->firstSegmentLength = 35;
}

// Each end is moved on its own, and one whose node or new parent is absent stays where it is.
void BossTailCtrl::HoldAt(const char* place, float length) {
  auto put = [this](const char* end, Handle<SceneObject> parent) {
    auto node = object->Find(end);
    if (!node || !parent) return;
    node->SetParent(parent);
    node->localPosition = Vector3::zero;
  };
  put("Cube_start", control_ ? control_->Find(place) : nullptr);
  put("Cube_end", link_);
  if (rope_) rope_->firstSegmentLength = length;
}

void BossTailCtrl::Update() {
  if (mode_ == Mode::None) return;
  // Runs once, in the frame after Climbing ends; with None set, later updates return at once.
  if (mode_ == Mode::End) {
    HoldAt("BossTailFallPosRoot ", 18);
    mode_ = Mode::None;
    return;
  }
  time_ += Time::deltaTime;
  if (time_ <= length_) return;
  time_ = 0;
  if (mode_ == Mode::Start) HoldAt("BossTailHangPosRoot", 35);
  mode_ = mode_ == Mode::Start ? Mode::Climbing : Mode::End;
}

// --- shadow ---

void ShadowController::ShowPlayerShadow(bool show) {
  if (auto renderer = Get<MeshRenderer>()) renderer->SetEnabled(show);
}

void ShadowController::Update() {
  // The shadow removes its own object once its target is gone.
  if (!targetObj) return Destroy(object);
  const GameAppState world = GameAppStateManager::GetCurrentWorldState();
  if (world == GameAppState::BattlePVE || world == GameAppState::BattlePVP) return ShowPlayerShadow(false);
  // In other worlds, or without a main player, visibility stays as it was last set.
  if ((world != GameAppState::BattleGVG && world != GameAppState::MainCity) || !AppGlobal::m_MainPlayer) return;
  const std::string now = AppGlobal::m_MainPlayer->CurrentMotionState;
  if (std::exchange(lastState_, now) == now) return;
  // The city lists the states that show the shadow, the other world those that hide it. A state
  // named in neither list is thus hidden in the city and shown in BattleGVG.
  ShowPlayerShadow(world == GameAppState::MainCity
                       ? now == "IDLE" || now == "WALKING"
                       : now != "JUMP" && now != "CLIMB" && now != "RIDING" && now != "QTE");
}
