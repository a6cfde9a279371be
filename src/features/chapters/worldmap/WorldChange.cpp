// From one world into another.
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "engine/timeline/TimelineDirector.h"
#include "features/chapters/worldmap/LevelSelectControl.h"
#include "features/chapters/worldmap/LevelSelectPanel.h"
#include "features/chapters/worldmap/WorldMapAudioManager.h"
#include "features/chapters/worldmap/WorldWheel.h"
#include "features/chapters/worldmap/WorldmapControl.h"
#include "features/guide/GuideTypes.h"
#include "net/NetDataMgr.h"
#include "ui/ExFunctionOpen.h"
#include "ui/TittleBar.h"

static std::string NameOfWorld() {
  const std::string world = std::to_string(Store()->MapWorld());
  return GetUIText("UIStoryLevel_LbWorld", {GetUIText("LevelWorldPrefix" + world)});
}

// The wheel shows when the function is open and world 2 or 3 is unlocked; otherwise the plain name
// label takes its place.
void LevelSelectPanel::CheckWorldChange() {
  const bool hasWheel = ExFunctionOpen::CheckFunctionOpen(FunctionType::WorldChange, "", false) &&
                        (wheel_->DiffWorldUnlock(2) || wheel_->DiffWorldUnlock(3));
  Show(control->worldChangeBtnPanel, hasWheel);
  Show(control->lbWorldName, !hasWheel);  // the wheel says it
  wheel_->SetWorld(Store()->MapWorld());
}

void LevelSelectPanel::InitWorldChange() {
  wheel_->SetWorld(Store()->MapWorld());
  SetChange(false);
  control->lbWorldName->SetText(NameOfWorld());
  wmc()->SetTimeLineActivity(false);  // an invitation may have closed the map during a change
  wmc()->UpdateChapter();             // the city may have come with another world
  wmc()->ShowWorld();
}

void LevelSelectPanel::SetChange(bool change) { isChange = wheel_->isHeld = change; }

// A click is dropped while the camera is on its way, since toWorldChange would cut that movement
// off.
void LevelSelectPanel::OnClickWorldChange(Handle<LevelSelectWorldBtn> world) {
  if (!wmc()->moveCamera) wheel_->Click(world);
}

// There are two ways to the animation. On the world map it starts here; from a chapter's map the
// camera first goes back to the overview, and CameraMoveToAll starts WorldChangeAni at its end.
void LevelSelectPanel::toWorldChange(int32 difficulty, Action<> next) {
  Store()->SetMapWorld(difficulty);
  // Counted up before the routines are stopped: a change still running, say number 4, then finds 5
  // here and its WorldTurn leaves EndWorldChange alone.
  ++change_;
  control->StopAllRoutines();
  afterChange_ = std::move(next);
  SetChange(true);
  Show(control->btnGo, false);  // a second press would lead into a land before the world is there
  Show(control->ChapterTab, false);
  wheel_->TurnTo(difficulty);
  auto map = wmc();
  if (!map->isChapterMap) {
    control->StartRoutine(WorldChangeAni());
    return;
  }
  // LeaveChapterMap and MoveToAll both return at once while moveCamera is set, so it has to be
  // emptied first.
  map->StopRoutine(std::exchange(map->moveCamera, nullptr));
  TittleBar::PopCloseNoClick();
  map->LeaveChapterMap(true);
  map->MoveToAll(true, false, false, nullptr);
}

// What it holds back comes again however it ends: a panel that is hidden meanwhile loses its routines.
struct LevelSelectPanel::WorldTurn {
  Handle<LevelSelectPanel> panel;
  // Members are set up in the order they are declared, so panel has to stand above number.
  int32 number = ++panel->change_;
  ~WorldTurn() {
    if (panel && panel->control && panel->change_ == number)
      Guard("end of a change of worlds", [this] { panel->EndWorldChange(); });
  }
};

Routine LevelSelectPanel::WorldChangeAni() {
  // This has to be a named local: it lives as long as the routine, and its destructor is what
  // calls EndWorldChange after the wait.
  const WorldTurn turn{this};
  control->lbWorldName->SetText(NameOfWorld());
  auto map = wmc();
  map->ShowInfo(false, false);
  map->SetTimeLineActivity(true);
  map->audioManager->AudioStop();
  SoundManager::PlayUISound(UISoundID::WordTreeTransform);
  AWAIT(Seconds(map->timeLine->Duration()));
}

void LevelSelectPanel::EndWorldChange() {
  auto map = wmc();
  map->UpdateChapter();
  map->ShowInfo(true, false);
  Store()->TriggerGuideEnd(GuideEndType::GuideEndType_EndWorldMap, 0.5f);
  map->SetTimeLineActivity(false);
  // The events are looked up anew before AudioPlay, so that the voices start with those and not
  // with the former ones.
  map->audioManager->ResetEvent();
  map->audioManager->AudioPlay();
  Show(control->btnGo, true);
  SetChange(false);
  Show(control->ChapterTab, true);
  UpdateChapterTab();
  // Emptied before the call, so that a callback which starts another change can store its own
  // successor here.
  std::exchange(afterChange_, nullptr)();
}
