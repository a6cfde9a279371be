// From the world into a chapter, whose own map lies over it then.
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "content/ResourceManager.h"
#include "core/TimerBehaviour.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_area_shade.pb.h"
#include "engine/render/Camera.h"
#include "engine/ui/Tween.h"
#include "features/chapters/worldmap/ChapterLevelMap.h"
#include "features/chapters/worldmap/ChapterTabItem.h"
#include "features/chapters/worldmap/LevelSelectControl.h"
#include "features/chapters/worldmap/LevelSelectPanel.h"
#include "features/chapters/worldmap/WorldMapProperty.h"
#include "features/chapters/worldmap/WorldmapControl.h"
#include "net/NetDataMgr.h"
#include "ui/ExFunctionOpen.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"

// The tips wait under this name, so that a new arrival or leaving the chapter can call them off.
static constexpr const char* kTipsTimer = "ShowChapterTips";

static std::string TitleOf(int32 chapter) { return GetUIText(LevelSelectPanel::TitleName + std::to_string(chapter)); }

// ---- Choosing

void WorldmapControl::ClickChapter(Handle<WorldMapProperty> node) { ClickChapter(node->chapterID); }

// Chapters with a map of their own are entered by the camera; for the others the panel opens the
// levels directly. Inside a chapter the call does nothing, so tabs that switch chapters need
// ClickToChapterMap.
void WorldmapControl::ClickChapter(int32 id) {
  if (isChapterMap) return;
  if (DataManager::Instance()->GetChapterMapDataById(id))
    ClickToChapterMap(id, false);
  else if (Lsp())
    lsp->OpenLevelWithChapter(id);
}

void WorldmapControl::OpenChapterScreen(int32 id) {
  ClickChapter(id);
  // WorldMapDrag::OnDrag also ignores drags while the camera is disabled.
  animaCam->SetEnabled(false);
}

// Only nodes that are active in the scene count. If none has the id, the first in the list is
// entered instead, and with an empty list the camera stays where it is.
void WorldmapControl::ClickToChapterMap(int32 id, bool immediate) {
  auto found = std::ranges::find_if(
      chapterProp, [&](auto& node) { return node->object->ActiveInHierarchy() && node->chapterID == id; });
  // An earlier choice may still be waiting for its fade; left running, it would pull the camera
  // away from the newer one.
  StopRoutine(std::exchange(toChapter_, nullptr));
  if (found == chapterProp.end()) {
    if (!chapterProp.empty()) toChapter_ = StartRoutine(ClickToChapterMap(chapterProp[0]));
  } else {
    const Handle<WorldMapProperty> node = *found;
    if (immediate)
      MoveToChapterMap(node, true);
    else
      toChapter_ = StartRoutine(ClickToChapterMap(node));
    SelectTab(id);
  }
  Store()->LastchapterId = id;
}

Routine WorldmapControl::ClickToChapterMap(Handle<WorldMapProperty> node) {
  if (isChapterMap) {
    Enter(node);  // at once: he may open a level or a page meanwhile
    ShowChapterMap(false, false);
    // As long as the old map takes to fade out. MoveToChapterMap then finds cur_chapter already
    // set and doesn't enter a second time.
    AWAIT(Seconds(fadeout_time));
  }
  MoveToChapterMap(node, false);
}

// Finds the chapter that a pinch zooms into.
bool WorldmapControl::CheckChapterMap() {
  // The same kind of radius as for the sounds of the places: the further out the camera, the
  // nearer to the middle a chapter has to lie. It then shrinks to the best distance so far, so
  // with places at 0.3, 0.2 and 0.25 the second one is chosen.
  float best = disMax / std::pow(animaCam->orthographicSize, 1 / distanceCompensation);
  Handle<WorldMapProperty> chosen;
  const SceneObject& eye = *animaCam->object;
  for (auto& node : chapterProp) {
    if (!node->object->ActiveInHierarchy() || !node->areaPoint || !node->camPoint) continue;
    const Vector3 place = node->areaPoint->Position(), seen = animaCam->WorldToViewportPoint(place);
    const float distance = Vector2::Distance({seen.x, seen.y}, midPoint);
    if (Vector3::Dot(eye.Forward(), (place - eye.Position()).Normalized()) <= 0 || distance > best) continue;
    chosen = node;
    best = distance;
  }
  if (!chosen) return false;
  MoveToChapterMap(chosen, false);
  SelectTab(chosen->chapterID);
  return true;
}

// Hidden tabs are left as they are. LeaveChapterMap passes 0, which clears the mark as long as no
// tab has that id.
void WorldmapControl::SelectTab(int32 chapter) {
  if (!Lsp()) return;
  for (auto& tab : lsp->control->ChapterTabList)
    if (tab->object->ActiveSelf()) Show(tab->spSelect, tab->ChapterId == chapter);
}

// ---- Into it

// From now on "back" leads from there to the world.
void WorldmapControl::Enter(Handle<WorldMapProperty> node) {
  cur_chapter = node;
  isChapterMap = true;
  if (!Lsp()) return;
  const auto back = On<&WorldmapControl::OnClickLeaveChapterMap>(this);
  TittleBar::PopCloseNoClick(back);  // of the chapter before
  TittleBar::ShowTittle(true, back, TitleOf(node->chapterID), false, 1000, 10, true);
}

void WorldmapControl::MoveToChapterMap(Handle<WorldMapProperty> node, bool immediate) {
  if (!node) return;
  StopRoutine(std::exchange(moveCamera, nullptr));
  // Has to come before ShowChapterMap, which picks the map to load by cur_chapter.
  if (!isChapterMap || cur_chapter != node) Enter(node);
  ShowChapterMap(true, immediate);
  const float size = node->camPoint->localScale.x;
  // Here OnChapterReached is not called; TakeChapterMap shows the random event itself instead.
  if (immediate) {
    TakePose(*node->camPoint, size);
    if (cur_map) {
      cur_map->object->localPosition = Vector3::zero;
      cur_map->object->localScale = Vector3::one;
    }
  } else {
    Move(CameraAndMapMove(node, size, true, On<&WorldmapControl::OnChapterReached>(this)));
  }
  ShowInfo(false, false);
}

void WorldmapControl::OnChapterReached() {
  constexpr float kUntilTips = 0.9f;
  if (Lsp()) {
    // Arriving again within the delay starts it anew instead of adding a second timer.
    TimerBehaviour::Instance()->RemoveTimer(kTipsTimer);
    TimerBehaviour::After(kUntilTips, On<&WorldmapControl::ShowChapterTips>(this), false, kTipsTimer);
  }
  if (cur_map) cur_map->ShowRandomEvent();
}

// Not over a page that he has opened since, nor over the world when he has turned back: they wait for his next visit.
void WorldmapControl::ShowChapterTips() {
  if (!Lsp() || lsp->inLevel || !isChapterMap || GameUIRoots::CheckIfTopmostScreen().Get() != lsp.Get()) return;
  if (auto tab = lsp->GetChapterTabById(cur_chapter->chapterID)) tab->ShowChapterTips();
}

// ---- Its map

void WorldmapControl::ShowChapterMap(bool show, bool immediate) {
  // Every call makes the earlier ones stale. If load 3 is still under way when the map is closed
  // by call 4, its result is dropped on arrival.
  const int32 load = ++mapLoads_;
  if (!show) {
    if (!cur_map) return;
    // The fade's end needs a handle of its own, because cur_map may have become the next chapter's
    // map by then.
    const Handle<ChapterLevelMap> map = cur_map;
    map->StopAllRoutines();  // a level that was tapped before doesn't open any more
    auto end = [this, map, load] {
      // A newer call may already be using the area for its own map, which would vanish with it.
      if (Lsp() && load == mapLoads_) Show(lsp->control->ChapterMapArea, false);
      if (map) Destroy(map->object);
      if (cur_map == map) cur_map = nullptr;
    };
    map->ShowHookRewardsEff(false);
    map->ShowHookRewardsGuideEff(false);
    TimerBehaviour::Instance()->RemoveTimer(kTipsTimer);
    if (immediate) return end();
    map->chapterAlpha->PlayFrom(1, 0, fadeout_time);
    TimerBehaviour::After(fadeout_time, Action<>(this, end));
    return;
  }
  if (cur_map) Destroy(std::exchange(cur_map, nullptr)->object);
  auto row = cur_chapter ? DataManager::Instance()->GetChapterMapDataById(cur_chapter->chapterID) : nullptr;
  // A chapter without a row ends up with no map at all, as the former one is already destroyed.
  if (!row || !Lsp()) return;
  Show(lsp->control->ChapterMapArea, true);
  ResourceManager::Instance()->LoadResource(
      "Prefab/UI/$LevelAndMap/ChapterMapArea/$ChapterMap/" + row->chapter_shade(),
      ResLoadDelegate(this, [this, load, immediate](Shared<ResLoadParams>, Handle<Object> loaded) {
        if (load == mapLoads_) TakeChapterMap(loaded.As<SceneObject>(), immediate);
      }));
}

void WorldmapControl::TakeChapterMap(Handle<SceneObject> loaded, bool immediate) {
  if (!loaded || !Lsp()) return;
  auto map = AddChild(lsp->control->ChapterMapArea, loaded);
  cur_map = map->Get<ChapterLevelMap>();
  if (!cur_map) return;
  cur_map->UpdateMap();
  // The camera is already there in the immediate case. Otherwise the event is left to
  // OnChapterReached, at the end of the way.
  if (immediate)
    cur_map->ShowRandomEvent();
  else
    cur_map->chapterAlpha->PlayFrom(0, 1, fadein_time);
}

// ---- And out of it

void WorldmapControl::OnClickLeaveChapterMap(Handle<SceneObject>) {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  // Without this LeaveChapterMap would return at its first line.
  StopRoutine(std::exchange(moveCamera, nullptr));  // he may turn round on the way
  LeaveChapterMap(false);
}

void WorldmapControl::LeaveChapterMap(bool immediate) {
  if (moveCamera) return;
  // As long as the world itself is not open to the player, the way back leads out of the panel to
  // the city.
  if (!ExFunctionOpen::CheckFunctionOpen(FunctionType::WorldTree, "", false)) {
    if (Lsp()) lsp->CloseToCity();
    return;
  }
  // A chapter still waiting to be entered would otherwise open after the player has left.
  StopRoutine(std::exchange(toChapter_, nullptr));
  isChapterMap = false;
  TittleBar::ShowTittle(GetUIText(LevelSelectPanel::TitleName), false);
  ShowChapterMap(false, immediate);
  // No camera movement begins here, so that toWorldChange can call MoveToAll right afterwards.
  if (immediate) {
    cur_chapter = nullptr;
    ShowInfo(true, false);
  } else {
    // The chapter is forgotten on arrival only. If another one is entered on the way,
    // MoveToChapterMap stops this movement, and the callback can't clear the new cur_chapter.
    auto leave = [this] { cur_chapter = nullptr; };
    ShowInfo(true, false);
    Move(CameraAndMapMove(cur_chapter, kWorldSize, false, Action<>(this, leave)));
  }
  SelectTab(0);
}
