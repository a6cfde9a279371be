/*
 * Fades a soul core's renderers in and out through shader properties, and passes the fades on to
 * effects that it loads and hangs below itself. Enable and Disable write the starting look at once
 * and schedule Begin; from then on Update moves the rate each frame until it reaches its end.
 * Effects that carry this component too are kept in a list, and each runs its own fade with its
 * own speeds and delays. Stop halts a fade where it is, and SetDisappear, ShowDirectly and
 * HideDirectly write a look without waiting for Update.
 */
#include "features/soulcores/SoulCoreFadeInOut.h"

#include "content/ResourceManager.h"
#include "engine/animation/SkeletonAnimation.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/Time.h"
#include "lang/Text.h"

void SoulCoreFadeInOut::Fields(FieldList& f) {
  f("isDoubleFaceCard", isDoubleFaceCard, Optional)("hasFrontFaceCard", hasFrontFaceCard, Optional);
  f("needDissolve", needDissolve, Optional)("fadeInSpeed", fadeInSpeed, Optional);
  f("fadeOutSpeed", fadeOutSpeed, Optional)("fadeInDelay", fadeInDelay, Optional);
  f("fadeOutDelay", fadeOutDelay, Optional)("particle", particle, Optional);
  f("particleFadeInDelay", particleFadeInDelay, Optional)("particleFadeOutDelay", particleFadeOutDelay, Optional);
  f("effectNames", effectNames, Optional)("effectSortingLayerOffset", effectSortingLayerOffset, Optional);
  f("loadEff", loadEff, Optional);
}

void SoulCoreFadeInOut::Awake() { renderers_ = object->GetAll<Renderer>(); }
void SoulCoreFadeInOut::OnEnable() {
  if (particle) particle->Stop();
}

void SoulCoreFadeInOut::Start() {
  effects_.clear();
  Invoke(On<&SoulCoreFadeInOut::StartSkeleton>(this), 0.1f);
  for (size_t i = 0; loadEff && i < effectNames.size(); i++) {
    // The index is captured by value, so each effect gets the sorting offset of its own name in
    // whatever order the loads finish.
    auto loaded = [this, i](Shared<ResLoadParams>, Handle<Object> effect) { OnEffect(effect.As<SceneObject>(), i); };
    ResourceManager::Instance()->LoadResource(Replace(ResPathConst::EffSoulCore, "{0}", effectNames[i]),
                                              ResLoadDelegate(this, loaded));
  }
  Invoke(On<&SoulCoreFadeInOut::ResetEffSortingOrder>(this), 0.5f);
}
void SoulCoreFadeInOut::StartSkeleton() {
  if (auto skeleton = Get<SkeletonAnimation>()) skeleton->SetEnabled(true);
}

void SoulCoreFadeInOut::OnEffect(Handle<SceneObject> copyFrom, size_t place) {
  // A failed load is passed over. An effect without a fade component is still copied and ordered,
  // but takes no part in later fades.
  if (!copyFrom) return;
  auto effect = copyFrom->Copy(object);
  Order(*effect, place);
  auto fade = effect->Get<SoulCoreFadeInOut>();
  if (!fade) return;
  effects_.push_back(fade);
  fade->Enable(false);
}

void SoulCoreFadeInOut::Order(const SceneObject& effect, size_t place) const {
  auto own = Get<Renderer>(), its = effect.Get<Renderer>();
  // Set from the figure's own order rather than added to the effect's, so repeated calls give the
  // same result: a figure at 10 and an offset of 2 give 12. An effect without an offset keeps its
  // order.
  if (own && its && place < effectSortingLayerOffset.size())
    its->sortingOrder = effectSortingLayerOffset[place] + own->sortingOrder;
}
void SoulCoreFadeInOut::ResetEffSortingOrder() {
  for (size_t i = 0; i < object->ChildCount(); i++) Order(*object->Child(i), i);
}

// ---- Coming and going

void SoulCoreFadeInOut::Write(float alpha, bool withDissolve) {
  // Covers a call that comes before Awake has collected the renderers.
  if (renderers_.empty()) renderers_ = object->GetAll<Renderer>();
  for (auto& renderer : renderers_) {
    auto& block = renderer->PropertyBlock();
    block.SetFloat("_FadeInOutAlpha", alpha);
    // The threshold runs against the alpha: at 0.25 it is 0.75.
    if (needDissolve && withDissolve) block.SetFloat("_DissolveThreshold", 1 - alpha);
  }
}

void SoulCoreFadeInOut::Enable(bool delay) {
  // Hides the figure at once, so that it is not seen during the delay.
  Write(0);
  for (auto& renderer : renderers_) renderer->PropertyBlock().SetFloat("_TRANSPARENT", 0);
  speed_ = fadeInSpeed;
  rate_ = 0;
  isFadeIn_ = true;
  Schedule(delay ? fadeInDelay : 0);
  PlayParticle(particleFadeInDelay);
  // The effects always heed their own delay, even when this fade was asked to begin without one.
  for (auto& effect : effects_) effect->Enable(true);
}

void SoulCoreFadeInOut::Disable() {
  Write(1);
  speed_ = fadeOutSpeed;
  rate_ = 1;
  isFadeIn_ = false;
  Schedule(fadeOutDelay);
  PlayParticle(particleFadeOutDelay);
  for (auto& effect : effects_) effect->Disable();
}

void SoulCoreFadeInOut::PlayParticle(float delay) {
  if (!particle) return;
  // The delay has to be set before Play to count for this run.
  particle->main.startDelay = delay;
  particle->object->SetActive(true);
  particle->Play();
}

void SoulCoreFadeInOut::Stop() {
  executeFade_ = false;
  // Without this, a fade still waiting for its delay would begin after the stop.
  CancelInvoke(On<&SoulCoreFadeInOut::Begin>(this));
}

void SoulCoreFadeInOut::SetDisappear() {
  // The dissolve threshold is left as it is; only the alpha drops to 0.
  Write(0, false);
  speed_ = fadeInSpeed;
  isFadeIn_ = true;
}
void SoulCoreFadeInOut::ShowDirectly() {
  Write(1);
  for (auto& effect : effects_) effect->Enable(true);
}
void SoulCoreFadeInOut::HideDirectly() {
  Write(0);
  for (auto& effect : effects_) effect->Disable();
}

void SoulCoreFadeInOut::Update() {
  if (!executeFade_) return;
  // Speed is the share of the fade per second: at 2 a full fade lasts half a second, and a frame
  // of 0.02 s moves it by 0.04.
  rate_ = Maths::Clamp01(rate_ + (isFadeIn_ ? speed_ : -speed_) * Time::deltaTime);
  // Decided before the write, so the last frame still writes exactly 0 or 1.
  executeFade_ = isFadeIn_ ? rate_ < 1 : rate_ > 0;
  Write(rate_);
}
