/*
 * Plays a soul core's card: its front, the boss picture on its back, and the stone, particles and
 * sounds that go with a turn. ChangeOtherSoul sets the state for a new card, OnClick turns it, and
 * ChangeBoss loads the picture for the back. front_ holds the side shown and canClick_ shuts out
 * clicks during a turn, while two more flags remember the kind of the previous card so that an
 * entrance is not repeated. onTurned reports whether the card can now be turned to its back.
 */
#include "features/soulcores/SoulCoreAnimationControl.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "content/ResourceManager.h"
#include "engine/animation/Animator.h"
#include "engine/animation/SkeletonAnimation.h"
#include "engine/render/ParticleSystem.h"
#include "features/soulcores/SoulCoreFadeInOut.h"
#include "ui/SmallWords.h"

using enum UISoundID;

namespace {

// How a back picture is placed and coloured. The key is the core's name without its last
// character, as ChangeBoss cuts it.
struct CardBack {
  std::string_view key;
  const char* picture;
  Vector3 position{}, scale = Vector3::one;
  float down = 0.14f, left = -0.07f, right = -0.07f;  // of its edges
  float brightness = 0.8f, saturation = 0.5f;
};
// GetBackCardName compares pointers with this constant, so entries with this picture have to use
// it and not a copy of the text.
constexpr const char* kThrym = "$Part0/Cardback00_boss09_Thrym";
// For names that are not in the table. It has the same picture as the kThrym entries, but moved
// and made smaller.
constexpr CardBack kOther = {"", kThrym, {1.26f, 0, 0}, {0.9f, 0.9f, 0.9f}};
// Values left out take the defaults of CardBack: soulcore_34001 only moves its picture. A scale of
// -1 in x, as for soulcore_23002, mirrors it.
constexpr CardBack kCardBacks[] = {
    {"soulcore_41001", "$Part4/Cardback48_Wizard_410010"},
    {"soulcore_44007", kThrym},
    {"soulcore_14008", kThrym},
    {"soulcore_15004", kThrym},
    {"soulcore_15005", kThrym},
    {"soulcore_14001", "$Part3/Cardback36_boss26_Odin"},
    {"soulcore_34002", "$Part3/Cardback35_boss27_Theodin"},
    {"soulcore_34001", "$Part2/Cardback24_CreatTorvan_340010", {1.58f, 0.21f, 0}},
    {"soulcore_12001", "$Part7/Cardback_LiuLangJianShi", {}, Vector3::one, 0.16f, 0.11f, 0.17f},
    {"soulcore_23002", "$Part1/Cardback10_boss01_Randgrith", {0, 0.36f, 0}, {-1, 1, 1}, 0.14f, -0.07f, -0.11f},
    {"soulcore_14007",
     "$Part0/Cardback05_Boss13_Sigurd",
     {-1.94f, -0.88f, 0},
     {1.2f, 1.2f, 1.2f},
     0.14f,
     -0.07f,
     -0.07f,
     0.1f,
     0.24f},
    {"soulcore_34006",
     "$Part1/Cardback13_Boss04_Surtr",
     {0.45f, 0, 0},
     {0.8f, 0.8f, 0.8f},
     0.14f,
     -0.04f,
     0.04f,
     0.8f,
     0.32f},
};

// Switching off first makes the effect begin again even if it is still on from the last time.
void Restart(Handle<SceneObject> effect) {
  Show(effect, false);
  Show(effect, true);
}

}  // namespace

void SoulCoreAnimationControl::Fields(FieldList& f) {
  f("particles", particles, Optional)("bossParent", bossParent, Optional)("stone", stone, Optional);
  f("soulCoreParentAnim", soulCoreParentAnim, Optional)("bossParentAnim", bossParentAnim, Optional);
  f("distorionSoul", distorionSoul, Optional)("soulIn", soulIn, Optional)("soulOut", soulOut, Optional);
  f("bossIn", bossIn, Optional)("bossOut", bossOut, Optional)("stoneDelay", stoneDelay, Optional);
  f("soulCoreParentDelay", soulCoreParentDelay, Optional)("bossParentDelay", bossParentDelay, Optional);
  f("soulInDelay", soulInDelay, Optional)("soulOutDelay", soulOutDelay, Optional);
  f("bossInDelay", bossInDelay, Optional)("bossOutDelay", bossOutDelay, Optional);
}

// Starts with the back gone and the previous card forgotten, so the next single-faced card plays
// its entrance.
void SoulCoreAnimationControl::OnEnable() {
  SetBossDisappear();
  isBlueWhiteCardBefore_ = false;
}

// ---- Its parts

Handle<SoulCoreFadeInOut> SoulCoreAnimationControl::Fade() const {
  return soul ? soul->Get<SoulCoreFadeInOut>() : nullptr;
}
// The picture is whatever hangs first under bossParent. Without a child the card has no back, and
// OnClick refuses to turn it.
Handle<SceneObject> SoulCoreAnimationControl::Boss() const {
  return bossParent && bossParent->ChildCount() > 0 ? bossParent->Child(0) : nullptr;
}
Handle<SoulCoreFadeInOut> SoulCoreAnimationControl::BossFade() const {
  auto boss = Boss();
  return boss ? boss->Get<SoulCoreFadeInOut>() : nullptr;
}
void SoulCoreAnimationControl::SetBossDisappear() const {
  auto fade = BossFade();
  if (!fade) return;
  // Ends a fade still under way before the picture is set to gone.
  fade->Stop();
  fade->SetDisappear();
}
void SoulCoreAnimationControl::FadeParticles(bool in) const {
  for (auto& particle : particles)
    if (auto fade = particle ? particle->Get<SoulCoreFadeInOut>() : nullptr) in ? fade->Enable(true) : fade->Disable();
}
void SoulCoreAnimationControl::PlayStone(Track track) const {
  // Track is the index, so the names have to stay in the order of its values.
  static constexpr const char* kNames[] = {"front2back", "back2front", "front"};
  if (auto skeleton = stone ? stone->Get<SkeletonAnimation>() : nullptr) skeleton->SetAnimation(kNames[track], false);
}
void SoulCoreAnimationControl::BossParentIn() const {
  if (bossParentAnim) bossParentAnim->SetTrigger("In");
}
void SoulCoreAnimationControl::SoulCoreParentIn() const {
  if (soulCoreParentAnim) soulCoreParentAnim->SetTrigger("In");
}
void SoulCoreAnimationControl::SoulIn() const { Restart(soulIn); }
void SoulCoreAnimationControl::SoulOut() const { Restart(soulOut); }
void SoulCoreAnimationControl::BossIn() const { Restart(bossIn); }
void SoulCoreAnimationControl::BossOut() const { Restart(bossOut); }

// Runs at the end of the wait that OnClick starts.
void SoulCoreAnimationControl::SetCanTouch() {
  canClick_ = true;
  TellCanTurn();
}
void SoulCoreAnimationControl::TellCanTurn() { onTurned(front_ && Boss()); }  // some cards have nothing on their back

// ---- Another card

void SoulCoreAnimationControl::ChangeOtherSoul() {
  auto fade = Fade();
  if (!fade) return;
  if (fade->hasFrontFaceCard) {
    // These steps may still be waiting from a turn of the former card, and would play on the new
    // one.
    CancelInvoke(On<&SoulCoreAnimationControl::StoneFront2back>(this));
    CancelInvoke(On<&SoulCoreAnimationControl::StoneBack2front>(this));
    if (fade->isDoubleFaceCard) {
      PlayStone(Front);
    } else if (front_) {
      SoundManager::PlayUISound(SoulCoreGlowFront);
      PlayStone(FrontToBack);
    }
    FadeParticles(true);
    SetBossDisappear();
    CancelInvoke(On<&SoulCoreAnimationControl::SoulIn>(this));
    CancelInvoke(On<&SoulCoreAnimationControl::BossOut>(this));
    CancelInvoke(On<&SoulCoreAnimationControl::SoulCoreParentIn>(this));
    front_ = fade->isDoubleFaceCard;
    canClick_ = true;
    // Only the first of several single-faced cards in a row plays the entrance; the flag set below
    // silences the next.
    if (!front_ && !isBlueWhiteCardBefore_) {
      SoulIn();
      SoulCoreParentIn();
      fade->Enable(true);
      if (distorionSoul) {
        distorionSoul->main.startDelay = 0.5f;
        distorionSoul->object->SetActive(true);
        distorionSoul->Play();
      }
    }
    isBlueWhiteCardBefore_ = !front_;
    dontHaveFrontBefore_ = false;
  } else {
    // No fades here: the front vanishes and the back stands there directly.
    fade->HideDirectly();
    if (auto boss = BossFade()) boss->ShowDirectly();
    front_ = canClick_ = false;
    // Sets the flag and reads its old value in one step. Of two such cards in a row, the first
    // turns the stone with its sound and the second does neither.
    if (!std::exchange(dontHaveFrontBefore_, true)) {
      StoneFront2back();
      SoundManager::PlayUISound(SoulCoreGlowFront);
    }
  }
  TellCanTurn();
}

void SoulCoreAnimationControl::OnClick() {
  auto fade = Fade();
  // Needs a double-faced card with something on its back, and no turn under way.
  if (!canClick_ || !fade || !fade->isDoubleFaceCard || !Boss()) return;
  auto boss = BossFade();
  // The particles belong to the front: they fade out when it is left and in when it returns.
  // front_ still holds the old side here and changes only after both branches.
  FadeParticles(!front_);
  if (front_) {
    // The sound and the fades begin at once; the stone and the other effects follow, each after
    // its own delay from the fields.
    Invoke(On<&SoulCoreAnimationControl::StoneFront2back>(this), stoneDelay);
    SoundManager::PlayUISound(SoulCoreGlowBack);
    fade->Disable();
    Invoke(On<&SoulCoreAnimationControl::BossParentIn>(this), bossParentDelay);
    if (boss) boss->Enable(true);
    Invoke(On<&SoulCoreAnimationControl::SoulOut>(this), soulOutDelay);
    Invoke(On<&SoulCoreAnimationControl::BossIn>(this), bossInDelay);
    // Reported at once on leaving the front. For the way back, SetCanTouch reports it when the
    // turn is over.
    onTurned(false);
  } else {
    Invoke(On<&SoulCoreAnimationControl::StoneBack2front>(this), stoneDelay);
    SoundManager::PlayUISound(SoulCoreGlowFront);
    fade->Enable(true);
    if (boss) boss->Disable();
    Invoke(On<&SoulCoreAnimationControl::BossOut>(this), bossOutDelay);
    Invoke(On<&SoulCoreAnimationControl::SoulIn>(this), soulInDelay);
    Invoke(On<&SoulCoreAnimationControl::SoulCoreParentIn>(this), soulCoreParentDelay);
  }
  front_ = !front_;
  // Clicks are dropped until SetCanTouch runs 2 seconds later, so two turns cannot overlap.
  canClick_ = false;
  Invoke(On<&SoulCoreAnimationControl::SetCanTouch>(this), 2);
}

// Empties the back so that the former boss is not seen before ChangeBoss has loaded another. The
// side and click flags stay as they are.
void SoulCoreAnimationControl::ResetStoneToBegin() {
  PlayStone(Front);
  if (auto boss = Boss())
    if (auto picture = boss->Get<SpriteRenderer>()) picture->sprite = nullptr;
}

// ---- The picture on its back

void SoulCoreAnimationControl::ChangeBoss(const std::string& bossName) {
  if (!Boss()) return;
  // Cuts the last character: "soulcore_140011" becomes "soulcore_14001". For an empty name the
  // length wraps to the largest number, which substr limits to an empty key, and kOther is taken.
  const std::string_view key = std::string_view(bossName).substr(0, bossName.size() - 1);
  const auto found = std::ranges::find(kCardBacks, key, &CardBack::key);
  const CardBack& back = found == std::end(kCardBacks) ? kOther : *found;
  // back may be held by reference until the load ends, because it points to constants that last as
  // long as the program.
  auto loaded = [this, &back](Handle<SpriteAsset> sprite) {
    // Looked up again, as the child may have changed during the load. If the load failed, the old
    // picture stays with its old placing.
    auto boss = Boss();
    auto picture = boss ? boss->Get<SpriteRenderer>() : nullptr;
    if (!sprite || !picture) return;
    picture->sprite = sprite;
    boss->localPosition = back.position;
    boss->localScale = back.scale;
    auto material = picture->OwnMaterial();
    if (!material) return;
    material->SetVector("_UpTilling", {1, 1, 0, 1});
    // The shift of each edge goes in the fourth component; the upper edge has the fixed value 1.
    material->SetVector("_DownTilling", {1, 1, 0, back.down});
    material->SetVector("_LeftTilling", {1, 1, 0, back.left});
    material->SetVector("_RightTilling", {1, 1, 0, back.right});
    material->SetFloat("_Brightness", back.brightness);
    material->SetFloat("_Saturation", back.saturation);
  };
  ResourceManager::Instance()->Load2dSprite("Prefab/UI/$LevelAndMap/$LevelPic/" + std::string(back.picture) + ".png",
                                            {this, loaded});
}

// Two pictures are the other way round here.
std::string SoulCoreAnimationControl::GetBackCardName(const std::string& soulcoreId) {
  if (soulcoreId == "soulcore_14001") return "$Part3/Cardback35_boss27_Theodin";
  if (soulcoreId == "soulcore_34002") return "$Part3/Cardback36_boss26_Odin";
  // Compares the whole id, without the cut that ChangeBoss makes. An unknown core and one with the
  // shared kThrym picture both give an empty name; others give the path without the folder and
  // ".png" that ChangeBoss adds.
  const auto found = std::ranges::find(kCardBacks, soulcoreId, &CardBack::key);
  return found == std::end(kCardBacks) || found->picture == kThrym ? "" : found->picture;
}
