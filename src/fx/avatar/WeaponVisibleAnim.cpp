#include "fx/avatar/WeaponVisibleAnim.h"

#include "engine/render/Renderer.h"
#include "fx/avatar/WeaponAnimCtrl.h"

bool WeaponVisibleAnim::Init(Handle<WeaponAnimCtrl> weapon, Vector3, Vector3, Vector3, Vector3) {
  if (weapon) weapon_ = weapon;
  return static_cast<bool>(weapon);
}

void WeaponVisibleAnim::PlayAnimShow(float interval, float startPercent, Action<> ended) {
  // The end may exceed 1, as Set clamps it. From 0.5 over 2 s the weapon is whole after 1 s, yet
  // the callback comes only after 2 s.
  Play(startPercent, startPercent + 1, interval, std::move(ended));
}
void WeaponVisibleAnim::PlayAnimHide(float interval, Action<> ended) { Play(1, 0, interval, std::move(ended)); }

void WeaponVisibleAnim::Play(float from, float to, float interval, Action<> ended) {
  from_ = from;
  to_ = to;
  interval_ = interval;
  time_ = 0;
  ended_ = std::move(ended);
  Set(from);
  weapon_->ShowFading();
  timer_.Start(On<&WeaponVisibleAnim::OnTime>(this));
}

void WeaponVisibleAnim::OnTime(float passed) {
  time_ += passed;
  // Testing for the end first means an interval of 0 is never divided by.
  const bool isOver = time_ >= interval_;
  if (weapon_) Set(isOver ? to_ : from_ + (to_ - from_) * time_ / interval_);
  if (!isOver) return;
  timer_.Stop();
  if (weapon_ && to_ > 0)
    weapon_->ShowWeapon();
  else if (weapon_ && weapon_->render)
    weapon_->render->object->SetActive(false);
  // The member is emptied before the call, so a callback that starts another fade keeps the new
  // one it stores.
  std::exchange(ended_, nullptr)();
}

void WeaponVisibleAnim::Set(float shown) {
  auto renderer = weapon_->render;
  for (size_t i = 0; renderer && i < renderer->sharedMaterials.size(); i++)
    renderer->PropertyBlock(static_cast<int32>(i)).SetFloat("_t", Maths::Clamp01(shown));
}
