// The first half of a draw: two plays in the city, and between them a stone that waits for the player.
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "data/TableEnums.h"
#include "engine/timeline/TimelineDirector.h"
#include "features/city/MainCityTimeLineCtrl.h"
#include "features/draws/DrawResControl.h"
#include "features/draws/DrawRewardsPanel.h"
#include "fx/post/PostProcessValueChange.h"

using enum UISoundID;

namespace {

// Plays the two timelines of a draw with their sounds and, between them, holds a stone until the
// player clicks it. StartPart runs a play, WaitForPart times it, and EndPart decides by
// isFirstPart_ what follows: the first play leads to the stone, whose click starts the second, and
// the second leads to ShowResult. A skip takes the same way through EndPart. playable, part_,
// sounds_ and haste_ belong to the current play, and StopPart clears them before another starts.
struct Beat {
  float wait;  // s
  UISoundID sound;
};
// Each wait counts from the beat before: the first play sounds at 0, 1.5 and 4 s, the second at 0
// and 2.5 s.
const std::vector<Beat>& BeatsOf(bool isFirst) {
  static const std::vector<Beat> first = {{0, DrawCardStartActivate}, {1.5f, DrawCardFlow}, {2.5f, DrawCardStonePour}};
  static const std::vector<Beat> second = {{0, DrawCardStoneBreak}, {2.5f, DrawCardStoneExplode}};
  return isFirst ? first : second;
}

Handle<MainCityTimeLineCtrl> Stage() { return MainCityTimeLineCtrl::Instance; }

}  // namespace

DrawRewardsPanel::Haste::Haste() { AppGlobal::SetTimerScale(1.2f); }
// Goes to 1, not to the scale that was set before. Emptying haste_ is what brings the normal speed
// back.
DrawRewardsPanel::Haste::~Haste() { AppGlobal::SetTimerScale(1); }

// The stone flashes in the colour of the best core.
void DrawRewardsPanel::PrepareFlash(int32 quality) {
  FlashTransform = nullptr;
  auto place = Stage() ? Stage()->DrawPart01 : nullptr;
  if (!place || quality < 1) return;
  const std::string name = "DrawCard_" + NameOf(SoulCore_QUALITY{quality}) + "_eff";
  FlashTransform = place->Find(name);
  if (FlashTransform) return Show(FlashTransform, false);
  AttachAsset("arts/effect/$2d_prefeb/$UI_DrawCard/$Ui_DrawCardEff/" + name + ".prefab", place,
              {mPanelRoot, [this, name](Handle<SceneObject> flash) {
                 // By this name the Find above meets the effect at a later draw, which then needs
                 // no second load.
                 flash->name = name;
                 flash->SetActive(false);
                 FlashTransform = flash;
               }});
}

// ---- The plays

void DrawRewardsPanel::StartPart(bool isFirst) {
  StopPart();
  isFirstPart_ = isFirst;
  Show(control->btnSkip, true);
  // Has to follow StopPart, which would end it again.
  if (isFirst) haste_.emplace();
  if (auto stage = Stage()) {
    Show(stage->DrawCardTimeline, true);
    playable = isFirst ? stage->DarwCardTimePart_1 : stage->DarwCardTimePart_2;
    Show(playable, true);
    if (isFirst && stage->postChange) stage->postChange->StartChange();
  }
  if (playable) playable->Play();
  sounds_ = control->StartRoutine(PlaySounds(isFirst));
  // Without a stage the wait is 0 s, and the draw goes on without its play.
  part_ = control->StartRoutine(WaitForPart(playable ? playable->Duration() : 0));
}

Routine DrawRewardsPanel::PlaySounds(bool isFirst) {
  for (const Beat beat : BeatsOf(isFirst)) {
    AWAIT(Seconds(beat.wait));
    SoundManager::PlayUISound(beat.sound);
  }
}

Routine DrawRewardsPanel::WaitForPart(float seconds) {
  AWAIT(Seconds(seconds));
  EndPart();
}

void DrawRewardsPanel::EndPart() {
  haste_.reset();
  if (!isFirstPart_) {
    Show(FlashTransform, false);
    return ShowResult();
  }
  ShowStone(true);
  if (auto stage = Stage(); stage && stage->postChange) stage->postChange->EndChange();
}

void DrawRewardsPanel::StopPart() {
  haste_.reset();
  for (auto* run : {&part_, &sounds_}) control->StopRoutine(std::exchange(*run, nullptr));
  Show(std::exchange(playable, nullptr), false);
}

void DrawRewardsPanel::OnClickSkip() {
  SoundManager::PlayUISound(DialogSkip);
  isSkip = true;
  if (playable) playable->SetTime(playable->Duration() - 0.01f);
  // Else WaitForPart would call EndPart a second time.
  for (auto* run : {&part_, &sounds_}) control->StopRoutine(std::exchange(*run, nullptr));
  for (auto& beat : BeatsOf(isFirstPart_)) SoundManager::StopUISound(beat.sound);
  EndPart();
}

// ---- The stone

void DrawRewardsPanel::ShowStone(bool isWaiting) {
  Show(control->btnSkip, !isWaiting);
  Show(control->btnInteraction, isWaiting);
  if (auto stage = Stage()) Show(stage->StoneFlow, isWaiting);
  if (isWaiting)
    SoundManager::PlayUISound(DrawCardStoneSink);
  else
    SoundManager::StopUISound(DrawCardStoneSink);
}

void DrawRewardsPanel::OnClickStone() {
  SoundManager::PlayUISound(DrawCardStoneClick);
  // A skip of the first play ends here; one of the second stays set and reaches Reveal.
  isSkip = false;
  Show(FlashTransform, true);
  ShowStone(false);
  StartPart(false);
}
