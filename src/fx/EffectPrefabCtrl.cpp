/*
 * Runs the life of one effect object that is used again and again. StartEffect shows it, Update
 * counts existTime down, and finishEffect ends it at once, through a disappear animation or
 * through a fade. All of these ways lead to EffEnd, which hides the object, hands it back to
 * EffectManager and resets what the last player had set. isStart_ and isFading_ keep a start or an
 * ending from running twice.
 */
#include "fx/EffectPrefabCtrl.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/entity/EntityBase.h"
#include "core/Logger.h"
#include "core/common/Renderers.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "engine/animation/Animator.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/Time.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/session/MultiplayManager.h"
#include "features/settings/GameSystemSetting.h"
#include "features/trial/TTOBManager.h"
#include "fx/EffectManager.h"
#include "fx/effects/AroundEffectPrefabCtrl.h"
#include "fx/effects/BreakObject.h"
#include "fx/effects/EffectDisappearCtrl.h"
#include "fx/effects/EffectHurt.h"
#include "fx/effects/EffectPrefabFade.h"
#include "fx/effects/PlayParticles.h"

// Particles, animators and the countdown in Update each have their own clock setting. They change
// together, hidden children included, or an effect would end out of step with what is seen.
void SetRealTime(SceneObject& object, bool isReal) {
  for (auto& particles : object.GetAllBelow<ParticleSystem>(true)) particles->main.useUnscaledTime = isReal;
  for (auto& effect : object.GetAllBelow<EffectPrefabCtrl>(true)) effect->UnscaleTime = isReal;
  for (auto& animator : object.GetAllBelow<Animator>(true)) animator->unscaledTime = isReal;
}

// --- beginning ---

void EffectPrefabCtrl::StartEffect() {
  if (isStart_) return;
  for (auto& area : object->GetAllBelow<EffectHurt>(true)) area->SetParent(role);
  // Activated while isStart_ is still false, so that OnEnable does not take the time spent hidden
  // before this run off the new existTime.
  object->SetActive(true);
  isStart_ = true;
  hiddenAt_ = -1;
  Logger::Debug(LoggerChannel::FIGHTING_CHANNEL, "starteffect " + object->name);
  const bool isSpray = object->name.find("shuihua") != std::string::npos;
  if (!isSpray) BreakObject::BreakNear(object->Position());
}

void EffectPrefabCtrl::Awake() { scale_ = object->localScale; }

void EffectPrefabCtrl::Start() {
  if (auto delayed = Get<PlayParticles>()) delayed->SetEnabled(false);
  keepQuaternion_ = object->Rotation();
  aroundEffects_ = object->GetBelow<AroundEffectPrefabCtrl>(true);
}

static bool MayShowAdvance() {
  auto room = MultiplayManager::Instance()->RoomProperty;
  const bool isRanked =
      AppGlobal::isInPvp && room && room->BattleMode == static_cast<int32>(MultiplayerType::InstanceRank);
  return !TTOBManager::Instance()->bRuning && !isRanked && !GameAppStateManager::IsIn(GameAppState::BattlePVP) &&
         DataManager::Instance()->GetCurrentInstType() != Proto::CS::IT_MultiplayerNest;
}

void EffectPrefabCtrl::OnEnable() {
  if (std::exchange(isFading_, false)) existTime = 0;  // hidden while it faded: it still has to end
  // Time goes on while hidden: with 5 s left, hidden at 100 and shown at 102, 3 s remain. An
  // endless effect, at -1, is left alone.
  if (isStart_ && existTime > 0 && hiddenAt_ >= 0)
    existTime = std::max(existTime - static_cast<float>(Time::time - hiddenAt_), 0.0f);
  fade_ = Get<EffectPrefabFade>();
  if (fade_) fade_->InitPaticleAlphaList();
  if (object->ChildCount() > 0) DisplayAdvance(MayShowAdvance());
}

void EffectPrefabCtrl::OnDisable() { hiddenAt_ = Time::time; }

void EffectPrefabCtrl::DisplayAdvance(bool isAdvance) {
  auto child = [](Handle<SceneObject> parent, const char* name, const char* otherwise) {
    auto found = parent ? parent->Find(name) : nullptr;
    return found || !parent ? found : parent->Find(otherwise);
  };
  auto advance = child(child(object, "Position", "position"), "Advance", "advance");
  if (advance) advance->SetActive(isAdvance && AppGlobal::GameSetting()->GetSetting("setting.effectquality") > 1);
}

void EffectPrefabCtrl::SetSpeed(float speed) { CommonUtil::SetParticlesSpeed(object, speed); }

void EffectPrefabCtrl::SetAroundEffectCount(int32 count) {
  if (!aroundEffects_) aroundEffects_ = object->GetBelow<AroundEffectPrefabCtrl>(true);
  if (aroundEffects_) aroundEffects_->SetAroundBuffEffetCount(count);
}

// --- living ---

void EffectPrefabCtrl::Update() {
  if (isPause != isPaused_) {
    isPaused_ = isPause;
    SetSpeed(isPause ? 0 : 1);
  }
  if (isPause || !isStart_) return;

  // Remembers that there was an owner, so that an empty role can later be told from an effect that
  // never had one and may go on.
  hasOwner_ |= static_cast<bool>(role);
  if (existTime <= -1) {
    if (hasOwner_ && !role) finishEffect();  // nobody else would end it
    return;
  }
  const float passed = UnscaleTime ? Time::unscaledDeltaTime : Time::deltaTime;
  existTime -= passed;
  followParentTime -= passed;
  if (existTime <= 0) {
    isfollow = false;
    // A long frame can overshoot: 0.5 s less 2 s is -1.5, which the next Update would take for
    // endless.
    existTime = 0;
    finishEffect();
  } else if (isfollow && followParentTime <= 0) {
    isfollow = false;
    object->SetParent(nullptr);
  }
}

void EffectPrefabCtrl::LateUpdate() {
  if (isIgnoreRotation) object->SetRotation(keepQuaternion_);
  if (effectName.find("Ineffective_Buff") != std::string::npos) object->SetRotation(Quaternion::identity);
}

// --- ending ---

void EffectPrefabCtrl::finishEffect(bool isPreLoad) {
  if (fadeOut) return EffFadeEnd();
  // Update calls this again in each frame while the animation runs; without the check it would
  // start over. A preload passes and ends at once.
  if (isFading_ && !isPreLoad) return;
  existTime = 0;
  const bool isSeen = !isPreLoad && object->ActiveInHierarchy();
  auto disappear = isSeen ? Get<EffectDisappearCtrl>() : nullptr;
  if (!disappear) return EffEnd();
  isFading_ = true;
  disappear->StartDisapple(On<&EffectPrefabCtrl::EffEnd>(this));
}

void EffectPrefabCtrl::HideAroundEffects() {
  if (aroundEffects_) aroundEffects_->EffectBuffEnd();
}

void EffectPrefabCtrl::EffEnd() {
  object->SetActive(false);
  EffectManager::TakeBack(object);
  // Restored after the change of parent, which can alter the local scale.
  object->localScale = scale_;
  HideAroundEffects();
  if (isStart_) Logger::Debug(LoggerChannel::FIGHTING_CHANNEL, "finishEffect " + object->name);
  role = nullptr;
  existTime = 0;
  isStart_ = isFading_ = hasOwner_ = false;
  fadeOut = isIgnoreRotation = isfollow = false;  // whoever plays it next may want it otherwise
  if (UnscaleTime) SetRealTime(*object, false);
}

void EffectPrefabCtrl::EffFadeEnd() {
  if (isFading_) return;
  if (!object->ActiveInHierarchy()) return EffEnd();  // nobody sees it fade
  const bool isOnHero = object->Parent() && object->Parent()->name.find("vp") != std::string::npos;
  // Taken off its parent before fading, so that it neither moves on nor vanishes with it. Below a
  // parent with vp in its name it stays until EffEnd.
  if (!isOnHero) EffectManager::TakeBack(object);
  isFading_ = true;
  StartRoutine(FadeEff());
}

Routine EffectPrefabCtrl::FadeEff() {
  constexpr float kTime = 0.8f;  // s
  // Runs on unscaled time, so it also ends while the game stands still. A frame of 0.1 s lowers
  // rate by 0.125; without fade_ the wait is the same.
  for (float rate = 1; rate > 0; rate -= Time::unscaledDeltaTime / kTime) {
    if (fade_) fade_->FadeOut(rate);
    AWAIT(NextFrame());
  }
  EffEnd();
}
