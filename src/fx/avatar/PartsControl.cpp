/*
 * Fades outfit parts between two looks by driving the "_t" value of their renderers.
 * PartsVisibleAnim takes a PartsAnimCtrl through Init, lets it dress for the change, moves the
 * value on timer ticks and, in End, has it put on the new look before calling back.
 * BlinderAnimCtrl runs a fade of its own over three renderers, with special materials while it
 * lasts and the regular ones afterwards. In both, Init has to come before a play call, since it
 * stores the change and the callback.
 */
#include "fx/avatar/PartsControl.h"

#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"

void PartsAnimCtrl::Fields(FieldList& f) { f("render", render, Optional); }

void PartsControl::Start() {
  if (Hose) Hose->object->SetActive(true);
  if (Hair) Hair->object->SetActive(false);
}

static void SetFadedOn(Handle<SkinnedMeshRenderer> renderer, float share) {
  if (renderer) renderer->PropertyBlock().SetFloat("_t", share);
}
void PartsAnimCtrl::SetFaded(float share) { SetFadedOn(render, share); }

// --- a part ---

bool PartsVisibleAnim::Init(Handle<PartsAnimCtrl> part, const StatusChange& change, Action<> ended) {
  // On false nothing is stored and the callback won't come, so the caller must not go on to Play,
  // which uses part_ unchecked.
  if (!part) return false;
  part_ = part;
  change_ = change;
  ended_ = std::move(ended);
  part->BeginChange(change);
  return true;
}

void PartsVisibleAnim::Play(float interval, float startPercent, bool isShow) {
  interval_ = interval;
  startPercent_ = startPercent;
  isShow_ = isShow;
  time_ = 0;
  part_->SetFaded(startPercent);
  timer_.Start(On<&PartsVisibleAnim::OnTime>(this));
}

void PartsVisibleAnim::OnTime(float passed) {
  time_ += passed;
  const float done = interval_ > 0 ? time_ / interval_ : 1;
  // A show lowers the value and a hide raises it: a show from 1 over 2 s stands at 0.75 after 0.5
  // s. The interval is for the full range, so a show from 0.5 ends after 1 s. Clamping yields
  // exactly 0 or 1 at the end, which lets the next line compare floats with ==.
  const float faded = Maths::Clamp01(startPercent_ + (isShow_ ? -done : done));
  if (faded == (isShow_ ? 0.0f : 1.0f))
    End(faded);
  else if (part_)
    part_->SetFaded(faded);
}

void PartsVisibleAnim::PlayAnimImmediately(bool show) { End(show ? 0 : 1); }

void PartsVisibleAnim::End(float faded) {
  timer_.Stop();
  // The part may vanish during the fade; the callback still runs, so whoever waits for it isn't
  // left hanging.
  if (part_) {
    part_->EndChange(change_);
    part_->SetFaded(faded);
  }
  ended_();
}

// --- what covers the eyes ---

void BlinderAnimCtrl::Fields(FieldList& f) {
  PartsAnimCtrl::Fields(f);
  f("render1", render1, Optional)("render2", render2, Optional)("render3", render3, Optional);
  f("mat1", mat1, Optional)("mat2", mat2, Optional)("mat3", mat3, Optional);
  f("render1_1_2_fx", render1_1_2_fx, Optional)("render2_1_2_fx", render2_1_2_fx, Optional);
  f("render2_2_3_fx", render2_2_3_fx, Optional)("render3_2_3_fx", render3_2_3_fx, Optional);
  f("render2_2_4_fx", render2_2_4_fx, Optional)("render3_2_4_fx", render3_2_4_fx, Optional);
}

void Wear(Handle<SkinnedMeshRenderer> renderer, Handle<Material> material) {
  if (renderer) std::ranges::fill(renderer->sharedMaterials, material);
}
// A null material leaves the renderer as it is, whereas Wear would write the null into each slot.
void WearIfAny(Handle<SkinnedMeshRenderer> renderer, Handle<Material> material) {
  if (material) Wear(renderer, material);
}

void BlinderAnimCtrl::Start() { Show(true, false, false); }

void BlinderAnimCtrl::Show(bool first, bool second, bool rest) {
  if (render1) render1->object->SetActive(first);
  if (render2) render2->object->SetActive(second);
  if (render3) render3->object->SetActive(rest);
}

bool BlinderAnimCtrl::Init(const StatusChange& change, Action<> ended) {
  change_ = change;
  ended_ = std::move(ended);
  const auto [from, to, style] = change;
  auto between = [from = from, to = to](int32 a, int32 b) { return (from == a && to == b) || (from == b && to == a); };
  if (between(0, 1)) {
    WearIfAny(render1, render1_1_2_fx);
    WearIfAny(render2, render2_1_2_fx);
  } else if (between(1, 2)) {
    WearIfAny(render2, render2_2_3_fx);
    WearIfAny(render3, render3_2_3_fx);
  } else if (from == 3 && to == 1) {
    WearIfAny(render2, render2_2_4_fx);
    WearIfAny(render3, render3_2_4_fx);
  }
  // The old and the new piece are both visible during the fade: 1 to 3 shows the second and third.
  // Statuses from 2 up share the third, so 2 to 3 shows that one alone.
  Show(from == 0 || to == 0, from == 1 || to == 1, from >= 2 || to >= 2);
  return true;
}

void BlinderAnimCtrl::Set(float faded) {
  for (auto& renderer : {render1, render2, render3}) SetFadedOn(renderer, faded);
}

void BlinderAnimCtrl::PlayAnim(float interval, float startPercent, bool from0To1) {
  interval_ = interval;
  startPercent_ = startPercent;
  from0To1_ = from0To1;
  time_ = 0;
  Set(startPercent);
  timer_.Start(On<&BlinderAnimCtrl::OnTime>(this));
}
void BlinderAnimCtrl::OnTime(float passed) {
  time_ += passed;
  const float done = interval_ > 0 ? time_ / interval_ : 1;
  // An interval of 0 or less counts as done at once, which also avoids the division.
  const float faded = Maths::Clamp01(startPercent_ + (from0To1_ ? done : -done));
  Set(faded);
  if (faded == (from0To1_ ? 1.0f : 0.0f)) End();
}
void BlinderAnimCtrl::PlayAnimImmediately(bool show) {
  Set(show ? 0 : 1);
  End();
}

void BlinderAnimCtrl::End() {
  timer_.Stop();
  Wear(render1, mat1);
  Wear(render2, mat2);
  Wear(render3, mat3);
  // Only the piece of the target status stays visible from here on.
  const int32 to = std::get<1>(change_);
  Show(to == 0, to == 1, to >= 2);
  ended_();
}
