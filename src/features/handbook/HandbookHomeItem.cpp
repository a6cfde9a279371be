/*
 * Draws progress as a frozen animation plus effects for a full bar, and puts it on the buttons
 * that lead to pages. SetEffect stores the look and the share, and Refresh applies them to
 * whatever has been loaded; each finished load calls Refresh again, so effects that arrive late
 * show the newest values.
 */
#include "features/handbook/HandbookHomeItem.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "engine/animation/Animation.h"
#include "engine/render/ParticleSystem.h"
#include "ui/SmallWords.h"

void HandbookProgress::SetEffect(const Look& look, float progress) {
  look_ = look;
  progress_ = progress;
  Refresh();
}

void HandbookProgress::Refresh() {
  Switch(&HandbookProgress::effectProgress, "", true);
  Switch(&HandbookProgress::fullEffect, "_full", progress_ >= 1);
  Switch(&HandbookProgress::brustEffect, "_brust", progress_ >= 1);
  auto point = effectProgress.object ? effectProgress.object->Find("AniPoint") : nullptr;
  auto animation = point ? point->Get<Animation>() : nullptr;
  auto state = animation ? animation->State(look_.clip) : nullptr;
  if (!state) return;
  // With no speed the clip holds the frame set below: 3 of 12 gives 0.25, a quarter of the way
  // through.
  state->speed = 0;
  animation->Play(look_.clip);
  state->SetNormalizedTime(progress_);
}

void HandbookProgress::Switch(Effect HandbookProgress::*which, const char* name, bool on) {
  Effect& effect = this->*which;
  if (!effect.object) {
    // An effect that should be off is not loaded at all, and isLoading stops a second request
    // while the first is under way.
    if (on && !effect.isLoading) Load(which, name);
    return;
  }
  Show(effect.object, on);
  if (on && which == &HandbookProgress::brustEffect) SoundIfFull();
}

void HandbookProgress::Load(Effect HandbookProgress::*which, const char* name) {
  (this->*which).isLoading = true;
  AttachAsset("arts/effect/$2d_prefeb/$Common/" + look_.effect + name + "_eff.prefab", object,
              {this, [this, which](Handle<SceneObject> loaded) {
                 (this->*which).object = loaded;
                 if (look_.sortingOrder)
                   for (auto& particles : loaded->GetAllBelow<ParticleSystemRenderer>(true))
                     particles->sortingOrder = look_.sortingOrder;
                 Refresh();
               }});
}

// Silent until the effect has been loaded and is switched on.
void HandbookProgress::SoundIfFull() const {
  if (look_.sounds && brustEffect.object && brustEffect.object->ActiveSelf())
    SoundManager::PlayUISound(UISoundID::HandBookFullEff);
}

void HandbookHomeItem::Resresh(int32 progress, int32 max, Action<Handle<SceneObject>> click) {
  BindClick(object, std::move(click));
  lbProgress->SetText(std::to_string(progress) + "/" + std::to_string(max));
  const HandbookProgress::Look look = {isL ? "UI_handbook_L" : "UI_handbook_R", "handbook_eff_Ani_01", 1};
  // A max of 0 counts as empty, which avoids a division by zero.
  object->GetOrAdd<HandbookProgress>()->SetEffect(look,
                                                  max > 0 ? static_cast<float>(progress) / static_cast<float>(max) : 0);
}

void HandbookHomeItem::RefreshRedPoint(bool showRedPoint) { Show(redPoint, showRedPoint); }
