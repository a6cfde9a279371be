/*
 * Moves two animations to match how often the role has sacrificed and redeemed, and shows a
 * present once both together reach TotalTimes(). OnEnable first poses them at the rates kept in
 * AppGlobal, then PlayEff eases these rates towards their targets and poses again each frame. As
 * the rates lie outside the component, a later one goes on from there.
 */
#include "features/city/MainCitySacrificeRedemptionEffCtrl.h"

#include <cmath>

#include "app/AppGlobal.h"
#include "app/GameRunner.h"
#include "com/com_area.pb.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "engine/animation/Animation.h"
#include "engine/scene/Time.h"
#include "net/NetDataMgr.h"
#include "net/send/Roles.h"
#include "ui/SmallWords.h"

int32 MainCitySacrificeRedemptionEffCtrl::TotalTimes() {
  return Ex::ParseInt(DataManager::Instance()->GetGlobalValue(GlobalType::SacrificeRedemptionGiftTimes, "10"));
}

void MainCitySacrificeRedemptionEffCtrl::Fields(FieldList& f) {
  f("SacrificeAnima", SacrificeAnima, Optional)("SaviorAnima", SaviorAnima, Optional)("present", present, Optional);
}

void MainCitySacrificeRedemptionEffCtrl::OnEnable() {
  Pose();
  auto& role = *Store()->RoleBaseInfo;
  Show(present, role.scrifice_times() + role.savior_times() >= TotalTimes() && !role.get_savior_sacrifice_present());
  StartRoutine(PlayEff());
}

// The two animations stand still where the player's progress is.
void MainCitySacrificeRedemptionEffCtrl::Pose() const {
  constexpr float kWhole = 10;  // s
  for (auto& [player, progress] :
       {std::pair{SacrificeAnima, AppGlobal::lastScrificeRate}, {SaviorAnima, AppGlobal::lastSaviorRate}}) {
    if (!player) continue;
    player->Play();
    auto state = player->State();
    if (!state) continue;
    // The state is enabled just for Sample and held at speed 0, so nothing runs on by itself. A
    // progress of 0.75 shows the animation at 7.5 s.
    state->enabled = true;
    state->speed = 0;
    state->time = progress * kWhole;
    player->Sample();
    state->enabled = false;
  }
}

Routine MainCitySacrificeRedemptionEffCtrl::PlayEff() {
  constexpr size_t kAreas = 6;
  constexpr float kPerSecond = 0.3f, kEnough = 0.0001f;
  bool hasWaited = false;
  while (!GameRunner::MainCityLoadFinish()) {
    hasWaited = true;
    AWAIT(NextFrame());
  }
  auto role = Store()->RoleBaseInfo;
  if (static_cast<size_t>(role->maincityareainfo().areaactive_infos_size()) <= kAreas) co_return;
  if (hasWaited) AWAIT(Seconds(std::exchange(waitAfterLoad_, 0)));

  // Once is just over the half, all of them are the whole.
  const int32 total = std::max(1, TotalTimes());
  // With a total of 10, none gives 0, one 0.55, five 0.75 and ten or more 1. The total is at least
  // 1, so the division holds even if the table says 0.
  auto target = [total](int32 times) {
    return times == 0 ? 0 : 0.5f + 0.5f * static_cast<float>(std::min(times, total)) / static_cast<float>(total);
  };
  const float sacrifice = target(role->scrifice_times()), savior = target(role->savior_times());
  auto& shownSacrifice = AppGlobal::lastScrificeRate;
  auto& shownSavior = AppGlobal::lastSaviorRate;
  while (std::abs(shownSacrifice - sacrifice) >= kEnough || std::abs(shownSavior - savior) >= kEnough) {
    // The exponent makes the pace independent of the frame rate: half the remaining way takes
    // about 2.3 s.
    const float share = 1 - std::exp(-kPerSecond * Time::deltaTime);
    shownSacrifice += (sacrifice - shownSacrifice) * share;
    shownSavior += (savior - shownSavior) * share;
    Pose();
    AWAIT(NextFrame());
  }
}

void MainCitySacrificeRedemptionEffCtrl::GetPresent() {
  // Set before the server answers, so that another OnEnable doesn't offer the present again.
  Store()->RoleBaseInfo->set_get_savior_sacrifice_present(true);
  CClientSendMessage::SendGetSaviorSacrificeGiftReq();
  Show(present, false);
}
