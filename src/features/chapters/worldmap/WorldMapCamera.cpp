// How the camera of the world map gets from one view to another: it goes the same share of the rest of its way each
// second.
#include "data/DataManager.h"
#include "data/data_instance_worldmap.pb.h"
#include "engine/render/Camera.h"
#include "engine/scene/Device.h"
#include "engine/scene/Time.h"
#include "engine/ui/Widgets.h"
#include "features/chapters/worldmap/ChapterLevelMap.h"
#include "features/chapters/worldmap/LevelSelectControl.h"
#include "features/chapters/worldmap/LevelSelectPanel.h"
#include "features/chapters/worldmap/WorldMapProperty.h"
#include "features/chapters/worldmap/WorldmapControl.h"
#include "features/guide/GuideTypes.h"
#include "net/NetDataMgr.h"

static constexpr float kSpeed = 5;  // of the rest of the way, a second
static constexpr float kClose = 0.001f;

static void TellGuide() { Store()->TriggerGuideEnd(GuideEndType::GuideEndType_EndWorldMap, 0); }
// The map may be null, as it is loaded separately from the camera's movement.
static void SetScale(Handle<ChapterLevelMap> map, float scale) {
  if (map) map->object->localScale = Vector3::one * scale;
}

// ---- Orders

void WorldmapControl::ClickMap(int32 chapterId, bool immediate, bool isGuide) {
  auto row = DataManager::Instance()->GetWorldDataByChapter(chapterId);
  // The scene has to mirror the table: the place is looked up under worldInfo by the row's two
  // paths. Without a row or a place the click does nothing.
  auto place = row ? worldInfo->Find(row->world_path() + "/" + row->chapter_path()) : nullptr;
  if (place) ClickMap(place->Get<WorldMapProperty>(), immediate, isGuide);
}

void WorldmapControl::ClickMap(Handle<WorldMapProperty> node, bool immediate, bool isGuide) {
  if (!node) return;
  for (auto& world : worldProp) world->RefleshState(node->worldID, false);
  for (auto& chapter : chapterProp) chapter->RefleshState(node->worldID, true);
  // A node without a view of its own uses the "CameraPoint" next to it, under the same parent.
  ClickMap(node->camPoint ? node->camPoint : node->object->Parent()->Find("CameraPoint"), immediate, isGuide);
  isChapterMap = false;
}

void WorldmapControl::ClickMap(Handle<SceneObject> target, bool immediate, bool isGuide) {
  if (target) MoveToTarget(target, immediate, isGuide);
}

void WorldmapControl::MoveToTarget(Handle<SceneObject> target, bool immediate, bool isGuide) {
  // Orders that come during a movement are dropped, not queued. Whoever wants to override one
  // stops it and empties moveCamera first, as MoveToChapterMap does.
  if (moveCamera) return;
  Move(CameraMove(target, kWorldSize, immediate, isGuide, nullptr));
  ShowInfo(true, false);
}

void WorldmapControl::MoveToAll(bool change, bool immediate, bool isGuide, Action<> back) {
  if (moveCamera) return;
  Move(CameraMoveToAll(change, immediate, isGuide, std::move(back)));
  ShowInfo(true, false);
}

void WorldmapControl::CurChapterMapKickback() {
  if (!moveCamera && cur_chapter) Move(CameraKickback());
}

// Tells whether the camera is away from the chapter's view at world size: by more than 0.1 in
// size, or by more than 0.1 units in place, as the distance is squared. A chapter that can't be
// found gives false.
bool WorldmapControl::CheckCameraMove(int32 chapterId) {
  constexpr float kSizeOff = 0.1f, kPlaceOff = 0.01f;
  auto row = DataManager::Instance()->GetWorldDataByChapter(chapterId);
  auto place = row ? worldInfo->Find(row->world_path() + "/" + row->chapter_path()) : nullptr;
  auto node = place ? place->Get<WorldMapProperty>() : nullptr;
  if (!node || !node->camPoint) return false;
  return std::abs(animaCam->orthographicSize - kWorldSize) > kSizeOff ||
         (animaCam->object->localPosition - node->camPoint->localPosition).SqrLength() > kPlaceOff;
}

// ---- Steps

// Moves the camera. A way that has ended within the call leaves alone what its end has begun.
void WorldmapControl::Move(Routine routine) {
  if (auto run = StartRoutine(std::move(routine))) moveCamera = run;
}

void WorldmapControl::EndMove(const Action<>& back) {
  // Emptied before the callback, which could otherwise not start a movement of its own.
  moveCamera = nullptr;
  back();
}

// Takes over the target's local values as they are, without converting between parents.
void WorldmapControl::TakePose(const SceneObject& target, float size) {
  animaCam->object->localPosition = target.localPosition;
  animaCam->object->SetLocalEulerAngles(target.LocalEulerAngles());
  animaCam->orthographicSize = size;
  ChangeBackSize();
}

// Angles are not compared. TakePose sets them exactly once a way has ended.
bool WorldmapControl::IsAt(const SceneObject& target, float size) const {
  return std::abs(animaCam->orthographicSize - size) <= kClose &&
         (animaCam->object->localPosition - target.localPosition).SqrLength() <= kClose;
}

// With share 1/12, which is one frame at 60 a second, 12 units become 11. The rest shrinks but
// doesn't reach 0, so the loops end at a tolerance instead.
void WorldmapControl::Step(const SceneObject& target, float size, float share) {
  SceneObject& eye = *animaCam->object;
  eye.localPosition = Vector3::Lerp(eye.localPosition, target.localPosition, share);
  eye.SetLocalEulerAngles(Vector3::Lerp(eye.LocalEulerAngles(), target.LocalEulerAngles(), share));
  animaCam->orthographicSize = Maths::Lerp(animaCam->orthographicSize, size, share);
  ChangeBackSize();
}

// ---- Ways

Routine WorldmapControl::CameraMove(Handle<SceneObject> target, float size, bool immediate, bool isGuide,
                                    Action<> back) {
  if (target) {
    while (!immediate && !IsAt(*target, size)) {
      // The map lies in the UI and doesn't zoom with the camera, so it is scaled against the view:
      // on the way from size 4 to 2 it grows from 0.5 to 1.
      if (isChapterMap) SetScale(cur_map, size / animaCam->orthographicSize);
      Step(*target, size, Time::deltaTime * kSpeed);
      AWAIT(NextFrame());
    }
    TakePose(*target, size);
    if (!immediate && isChapterMap) SetScale(cur_map, 1);
    if (!immediate && isGuide) TellGuide();
  }
  // Reached without a target too, so that moveCamera is freed and the callback still comes.
  EndMove(back);
}

Routine WorldmapControl::CameraMoveToAll(bool change, bool immediate, bool isGuide, Action<> back) {
  constexpr float kNear = 0.1f;
  auto overview = animaCam->object->Find("CameraPoint");
  // The camera points carry their view size in localScale.x; MoveToChapterMap and CameraKickback
  // read it in the same way.
  const float size = overview->localScale.x;
  if (immediate) TakePose(*overview, size);
  // Size alone decides here, and there is no snap at the end: the camera stays where the last step
  // took it. After an immediate TakePose the loop doesn't run at all.
  while (std::abs(animaCam->orthographicSize - size) > kNear) {
    Step(*overview, size, Time::deltaTime * kSpeed);
    AWAIT(NextFrame());
  }
  if (!immediate && isGuide) TellGuide();
  // The animation runs on the panel's control, where toWorldChange can stop it. A hidden control
  // would lose it, hence the wait, during which moveCamera stays set and other orders are refused.
  if (auto panel = change ? Lsp() : nullptr) {
    while (panel && !panel->control->object->ActiveInHierarchy()) AWAIT(NextFrame());  // the shop lies over it
    if (panel) panel->control->StartRoutine(panel->WorldChangeAni());
  }
  EndMove(back);
}

Routine WorldmapControl::CameraAndMapMove(Handle<WorldMapProperty> target, float size, bool show, Action<> end_back) {
  // Reached at 0.02 s a frame. Without this limit a frame of 0.2 s would give share 1 and jump
  // straight to the end.
  constexpr float kMostShare = 0.1f;
  if (target && target->camPoint) {
    const float start = animaCam->orthographicSize;
    while (!IsAt(*target->camPoint, size)) {
      // On the way in the scale ends at 1; on the way out it begins there and shrinks, for example
      // to a third when the view goes from 2 to 6.
      SetScale(cur_map, (show ? size : start) / animaCam->orthographicSize);
      if (show) PinMap(*target);
      Step(*target->camPoint, size, std::min(kMostShare, Time::deltaTime * kSpeed));
      AWAIT(NextFrame());
    }
    TakePose(*target->camPoint, size);
    // PinMap has been shifting the map along with its land, so it is put back exactly in the
    // middle.
    if (show && cur_map) cur_map->object->localPosition = Vector3::zero;
    if (show) SetScale(cur_map, 1);
  }
  EndMove(end_back);
}

// Brings the view back to the chapter's own size after a pinch. Already there, it ends within the
// call.
Routine WorldmapControl::CameraKickback() {
  if (auto home = cur_chapter ? cur_chapter->camPoint : nullptr) {
    const float size = home->localScale.x;
    while (!IsAt(*home, size)) {
      SetScale(cur_map, size / animaCam->orthographicSize);
      Step(*home, size, Time::deltaTime * kSpeed);
      AWAIT(NextFrame());
    }
    TakePose(*home, size);
    SetScale(cur_map, 1);
  }
  EndMove(nullptr);
}

// ---- The chapter's map goes along

// The levels stay on their land while it moves.
void WorldmapControl::PinMap(const WorldMapProperty& node) {
  auto root = cur_map ? cur_map->object->GetAbove<UIRoot>() : nullptr;
  if (!root || !node.areaPoint) return;
  const Vector3 seen = animaCam->WorldToViewportPoint(node.areaPoint->Position());
  const Vector2 display = UIRoot::DisplaySize();
  // Viewport coordinates run from 0 to 1, while the root counts from its middle: 0.75 on a display
  // 1000 wide becomes 250.
  cur_map->object->SetPosition(
      root->object->TransformPoint({(seen.x - 0.5f) * display.x, (seen.y - 0.5f) * display.y}));
}
