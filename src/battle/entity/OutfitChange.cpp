/*
 * Plays the change of a fighter's outfit and weapon from one status to another. Play first starts
 * the blinder, then looks the pair of statuses up in a fixed table that names the parts to fade,
 * the direction and what the weapon does. A data row gives the seconds, with a default if there is
 * none. Fades come from pools shared by all fighters and go back when they end, so each must be
 * given back exactly once. BonesAndItems stands apart and only splits text.
 */
#include "battle/entity/OutfitChange.h"

#include <algorithm>
#include <deque>

#include "battle/skill/EnduranceTimer.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_role_SPstate.pb.h"
#include "data/data_role_weapon_anim.pb.h"
#include "data/rows/Roles.h"
#include "fx/avatar/PartsControl.h"
#include "fx/avatar/WeaponAnimCtrl.h"
#include "fx/avatar/WeaponVisibleAnim.h"

namespace {

using Part = Handle<PartsAnimCtrl> PartsControl::*;
// Pointers to members let the table name a part without having a fighter; FadePart applies them to
// the fighter's own controls.
constexpr Part kBody = &PartsControl::Body, kCloth = &PartsControl::Cloth_1234, kVeil = &PartsControl::Veil,
               kHose = &PartsControl::Hose, kHair = &PartsControl::Hair, kRing = &PartsControl::Ring;

// In fades the new weapon in, Out fades the last one out, and None starts no weapon fade.
enum class WeaponFade { None, In, Out };

// What fades when the status changes, in this order.
struct StatusFade {
  int32 from, to;
  bool isShow;
  std::vector<Part> parts;
  WeaponFade weapon;
};
// All twelve pairs of different statuses from 0 to 3 are here. A rising status hides its parts and
// a falling one shows them. Changes to or from 3 have no weapon fade.
const std::vector<StatusFade>& StatusFades() {
  static const std::vector<StatusFade> fades = {
      {0, 1, false, {kBody, kHose, kCloth}, WeaponFade::In},
      {0, 2, false, {kBody, kHair, kHose, kCloth, kVeil}, WeaponFade::In},
      {1, 2, false, {kBody, kHair, kHose, kVeil, kCloth}, WeaponFade::In},
      {0, 3, false, {kBody, kHair, kVeil, kCloth, kRing, kHose}, WeaponFade::None},
      {1, 3, false, {kBody, kHair, kVeil, kCloth, kRing, kHose}, WeaponFade::None},
      {2, 3, false, {kBody, kHair, kCloth, kRing, kHose}, WeaponFade::None},
      {1, 0, true, {kBody, kHose, kCloth}, WeaponFade::Out},
      {2, 1, true, {kBody, kHose, kVeil, kCloth, kHair}, WeaponFade::Out},
      {2, 0, true, {kBody, kHose, kCloth, kVeil, kHair}, WeaponFade::Out},
      {3, 0, true, {kBody, kHair, kVeil, kCloth, kRing, kHose}, WeaponFade::None},
      {3, 1, true, {kBody, kHair, kVeil, kCloth, kRing, kHose}, WeaponFade::None},
      {3, 2, true, {kBody, kVeil, kCloth, kRing, kHose}, WeaponFade::None},
  };
  return fades;
}

// Fades to use again, once they have ended.
template <class Fade>
class FadePool {
 public:
  Fade* Take() {
    if (free_.empty()) return &all_.emplace_back();
    Fade* fade = free_.back();
    free_.pop_back();
    return fade;
  }
  // Giving the same fade twice would hand it to two users at once.
  void Give(Fade* fade) { free_.push_back(fade); }

 private:
  // A deque keeps its elements in place when it grows at the end. The free list and the running
  // callbacks hold pointers to them, which a vector would break.
  std::deque<Fade> all_;
  std::vector<Fade*> free_;
};

// Parts are told apart by comparing handles. Without a row, or for a part not listed, the fade
// takes 2 seconds.
float SecondsOf(const PartsControl& parts, Handle<PartsAnimCtrl> part, Ptr<Data::RoleSPstate> row) {
  if (row && part == parts.Cloth_1234) return row->cloth_1234();
  if (row && part == parts.Body) return row->body();
  if (row && part == parts.Veil) return row->veil();
  if (row && part == parts.Hose) return row->hose();
  if (row && part == parts.Hair) return row->hair();
  if (row && part == parts.Ring) return row->ring();
  return 2;
}

void FadePart(const PartsControl& parts, Part member, const StatusChange& change, bool isShow, bool atOnce,
              Ptr<Data::RoleSPstate> row) {
  auto part = parts.*member;
  // A model may lack a part; it is skipped before a fade is taken from the pool.
  if (!part) return;
  static FadePool<PartsVisibleAnim> pool;
  PartsVisibleAnim* anim = pool.Take();
  // The callback returns the fade when it ends. One that Init refuses never starts, so it is
  // returned here.
  if (!anim->Init(part, change, [anim] { pool.Give(anim); })) return pool.Give(anim);
  const float seconds = SecondsOf(parts, part, row);
  if (atOnce)
    anim->PlayAnimImmediately(isShow);
  else if (isShow)
    anim->PlayAnimShow(seconds, 1);
  else
    anim->PlayAnimHide(seconds, 0);
}

void FadeWeapon(Handle<WeaponAnimCtrl> weapon, bool isShow, const Data::RoleWeaponAnim& row) {
  static FadePool<WeaponVisibleAnim> pool;
  WeaponVisibleAnim* anim = pool.Take();
  if (!anim->Init(weapon, GetSkirtStartPoint(row).second, GetSkirtBezierPoint(row).second, GetXYOffsetPoint(row).second,
                  GetXYScalePoint(row).second))
    return pool.Give(anim);
  // Here the callback goes to the play call and not to Init, as it does for parts.
  if (isShow)
    anim->PlayAnimShow(row.anim_len(), row.start_per(), [anim] { pool.Give(anim); });
  else
    anim->PlayAnimHide(row.anim_len(), [anim] { pool.Give(anim); });
}

}  // namespace

// "bone,item,bone,item": a bone without an item is dropped.
std::vector<std::pair<std::string, int32>> BonesAndItems(const std::string& text) {
  auto words = Split(text, ',');
  std::vector<std::pair<std::string, int32>> pairs;
  // "hand,12,back" gives only (hand, 12): at the third word there is no partner left, and the loop
  // stops.
  for (size_t i = 0; i + 1 < words.size(); i += 2) pairs.emplace_back(words[i], Ex::ParseInt(words[i + 1]));
  return pairs;
}

void OutfitChange::Play() const {
  auto tables = DataManager::Instance();
  const StatusChange change{from, to, jobSign};
  auto row = tables->GetLastRoleSPstate(job, from, to, jobSign);
  // The blinder isn't in the table, so it plays for any pair, and borrows the veil's time. It
  // isn't pooled and needs no callback.
  if (parts->Blinder && parts->Blinder->Init(change, nullptr)) {
    if (isAtOnce)
      parts->Blinder->PlayAnimImmediately(from < to);
    else
      parts->Blinder->PlayAnim(SecondsOf(*parts, parts->Veil, row), 0, from < to);
  }

  auto& fades = StatusFades();
  auto fade = std::find_if(fades.begin(), fades.end(), [&](auto& f) { return f.from == from && f.to == to; });
  // Reached when both statuses are equal, for example. The last weapon stays in view and the new
  // one isn't touched.
  if (fade == fades.end()) {
    if (lastWeapon) lastWeapon->SetActive(true);
    return;
  }
  if (lastWeapon) lastWeapon->SetActive(false);

  // Everything is captured by value, because the timer may run this after Play has returned and
  // the change itself is gone.
  auto fadeParts = [fade = *fade, parts = parts, change, isAtOnce = isAtOnce, row] {
    for (Part part : fade.parts) FadePart(*parts, part, change, fade.isShow, isAtOnce, row);
  };
  if (from == 2 && to == 3) {
    // The fighter's id in the key keeps the timers of different fighters apart. The delay is in
    // frames at 30 a second: 15 frames give 0.5 seconds, and the cast keeps the division from
    // rounding that to 0.
    const std::string key = "2TO3" + std::to_string(fighter);
    EnduranceTimer::Instance()->StartTimer(static_cast<float>(parts->FrameDelayWhen2To3) / 30, 0, 0, nullptr, fadeParts,
                                           false, key);
  } else {
    fadeParts();
  }

  auto path = tables->GetWeaponAnim(job, change, jobSign, "");
  auto shown = weapon->Get<WeaponAnimCtrl>();
  // A weapon due to fade in appears at once only if it has no animation row; otherwise FadeWeapon
  // brings it in. Of the other changes only 2 to 1 shows the new weapon here.
  const bool isShownAtOnce = fade->weapon == WeaponFade::In ? !path : from == 2 && to == 1;
  if (isShownAtOnce) {
    weapon->SetActive(true);
    if (shown) shown->ShowWeapon();
  }
  if (!path) return;
  if (fade->weapon == WeaponFade::In) FadeWeapon(shown, true, *path);
  if (fade->weapon == WeaponFade::Out && lastWeapon) FadeWeapon(lastWeapon->Get<WeaponAnimCtrl>(), false, *path);
}
