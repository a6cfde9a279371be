/*
 * Shows one picture for one offline level and takes the player from there to the choice of
 * helpers. Loading collects the level ids, and the position of an id in that list is also the
 * index of its picture, so both must keep the same order. A guide or another caller picks the
 * level by id or index before the fight button uses it.
 */
#include "features/challenges/gods/offline/ChallengeGodOfflineAdScreen.h"

#include <algorithm>

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_instance.pb.h"
#include "features/challenges/gods/COGMainScreen.h"
#include "features/city/MainCityScreen.h"
#include "ui/GameUIRoots.h"

void ChallengeGodAdControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("rootAd", rootAd, 3)("btnChallengeAd", btnChallengeAd, 3)("btnCloseAd", btnCloseAd, 3);
  f("lbBtnFight", lbBtnFight, 3)("btnClose", btnClose);
}

void ChallengeGodOfflineAdScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  // No level has been picked yet, so the index given here belongs to no picture.
  ShowOnly(control->rootAd, -1);
  for (auto& button : control->btnChallengeAd) BindClick(button, On<&ChallengeGodOfflineAdScreen::openCOGScreen>(this));
  for (auto& button : control->btnCloseAd) BindClick(button, On<&ChallengeGodOfflineAdScreen::OnClose>(this));
  BindClick(control->btnClose, On<&ChallengeGodOfflineAdScreen::OnClose>(this));
  for (auto level : DataManager::Instance()->GetInstanceOfCOGOffline()) levels_.push_back(level->id());
}

void ChallengeGodOfflineAdScreen::InitLanguage() {
  for (auto& label : control->lbBtnFight) label->SetText(GetUIText("uiCOGBattleBegin"));
}

void ChallengeGodOfflineAdScreen::GuideTrigger(const std::string& level) { ShowAdWithInstId(Ex::ParseInt(level)); }

void ChallengeGodOfflineAdScreen::ShowAdWithInstId(int32 instance) {
  auto found = std::ranges::find(levels_, instance);
  if (found == levels_.end()) return Console::Error("There is no offline challenge " + std::to_string(instance));
  // Turns the id into its position: with the ids 11, 12 and 13 in levels_, id 12 gives index 1 and
  // so rootAd[1].
  ShowAdWithIndex(static_cast<int32>(found - levels_.begin()));
}

void ChallengeGodOfflineAdScreen::ShowAdWithIndex(int32 index) {
  const bool isKnown = index >= 0 && index < static_cast<int32>(levels_.size());
  if (isKnown)
    curInstId = levels_[static_cast<size_t>(index)];
  else
    Console::Error("There is no god challenge " + std::to_string(index));
  // An index outside the list is logged, and the first picture is shown in its place.
  ShowOnly(control->rootAd, isKnown ? index : 0);
}

void ChallengeGodOfflineAdScreen::openCOGScreen() {
  SoundManager::PlayUISound(UISoundID::BtnMatch);
  OnClose();
  // The way to the challenge leads through the main city, so without that screen the click only
  // closes the ad.
  if (!GameUIRoots::Get<MainCityScreen>()) return;
  // The level is copied into the action, which therefore doesn't need this screen, closed just
  // before. The hub is looked up only when the action runs, and may be absent even then.
  MainCityScreen::Navigate2COGOffline([level = curInstId] {
    auto hub = GameUIRoots::Get<COGMainScreen>();
    if (!hub) return;
    hub->switchSingleMode();
    hub->ChooseHelpers(level);
  });
}

SCREEN(ChallengeGodOfflineAdScreen);
