/*
 * Turns fingers into movements of the world map's camera. One finger pans it through the
 * DragObject that Start hooks up; two fingers change its size in Update, which hands the wanted
 * size to Zoom. Zoom also crosses between the world and a chapter's map. Both ways ask IsLocked
 * first, so that the player can't pull at a camera that is already moving by itself.
 */
#include "features/chapters/worldmap/WorldMapDrag.h"

#include "core/common/SceneSearch.h"
#include "data/TableEnums.h"
#include "engine/render/Camera.h"
#include "engine/scene/Device.h"
#include "engine/scene/Time.h"
#include "features/chapters/worldmap/LevelSelectControl.h"
#include "features/chapters/worldmap/LevelSelectPanel.h"
#include "features/chapters/worldmap/WorldMapProperty.h"
#include "features/chapters/worldmap/WorldmapControl.h"
#include "features/chapters/worldmap/WorldmapEffectControl.h"
#include "features/guide/GuideMgr.h"
#include "ui/ExFunctionOpen.h"
#include "ui/GameUIRoots.h"
#include "ui/TittleBar.h"
#include "ui/widgets/DragObject.h"

void WorldMapDrag::Start() {
  if (auto world = CommonUtil::FindHiddenRoot("World")) wmp = world->GetBelow<WorldmapControl>(true);
  enableDrag = ExFunctionOpen::CheckFunctionOpen(FunctionType::WorldTree, "", false);
  object->GetOrAdd<DragObject>()->DragPanel = On<&WorldMapDrag::OnDrag>(this);
}

void WorldMapDrag::Fields(FieldList& f) {
  f("moveper", moveper, Optional)("minDisY", minDisY, Optional)("maxDisY", maxDisY, Optional);
  f("minDisX", minDisX, Optional)("maxDisX", maxDisX, Optional)("maxScale", maxScale, Optional);
}

// The test for wmp has to stay ahead of the parts that use it.
bool WorldMapDrag::IsLocked() const {
  constexpr int32 kRingOfSun = 10126;
  auto guide = GuideMgr::Instance;
  return !enableDrag || !wmp || (guide && guide->goLight && guide->goLight->ActiveInHierarchy()) || wmp->moveCamera ||
         (guide && guide->GetCurrentGuideRing() == kRingOfSun) || wmp->effectControl->showSunUnlockAni;
}

void WorldMapDrag::OnDrag(Vector2 delta) {
  if (IsLocked() || wmp->isChapterMap || Input::TouchCount() > 1) return;
  if (!mapObject) mapObject = wmp->worldTre->Find("World_Map");
  if (!wmp->animaCam->Enabled()) return;
  // World units per pixel: orthographicSize is half the height of the view, so size 5 on a display
  // 1000 high gives 0.01.
  const float pixel = 2 * wmp->animaCam->orthographicSize / static_cast<float>(Display::height);
  const Vector2 way = delta * pixel * moveper;
  Vector3& eye = wmp->animaCam->object->localPosition;
  eye.y = Maths::Clamp(eye.y - way.y, minDisY, maxDisY);
  eye.x = Maths::Clamp(eye.x + way.x, minDisX, maxDisX);
}

void WorldMapDrag::Update() {
  auto panel = wmp ? wmp->Lsp() : nullptr;
  if (IsLocked() || !panel || GameUIRoots::CheckIfTopmostScreen() != panel) return;
  if (panel->inLevel || panel->control->goHookRewardsView->ActiveInHierarchy()) return;
  if (Input::TouchCount() != 2) {
    // Any other number of fingers ends the pinch, and the next one measures its start afresh.
    updateDrag = true;
    return;
  }
  firstNewTouch = Input::Touches()[0];
  secondNewTouch = Input::Touches()[1];
  newDistance = Vector2::Distance(firstNewTouch.position, secondNewTouch.position);
  // On the first frame both distances are equal, so the view doesn't jump. Afterwards oldDistance
  // stays at the start of the pinch, so fingers held apart keep zooming.
  if (std::exchange(updateDrag, false)) {
    firstOldTouch = firstNewTouch;
    secondOldTouch = secondNewTouch;
    oldDistance = newDistance;
  }
  constexpr float kSpeed = -0.01f;
  const float size = wmp->animaCam->orthographicSize;
  // Fingers 100 pixels further apart change size 5 by 100 * 0.02 * -0.01 * 5 = -0.1 in a frame of
  // 0.02 s.
  Zoom(size, std::min(maxScale, size + (newDistance - oldDistance) * Time::deltaTime * kSpeed * size));
}

// Out of a chapter's map it goes back to the world, and far enough into the world to the nearest chapter.
void WorldMapDrag::Zoom(float size, float wanted) {
  constexpr float kNearest = 0.4f;  // of a chapter's own size
  if (wanted == size) return;
  float& view = wmp->animaCam->orthographicSize;
  if (wmp->isChapterMap) {
    if (wanted > size) {
      TittleBar::PopCloseNoClick();
      return wmp->LeaveChapterMap(false);
    }
    // The view may shrink to 0.4 of the chapter's size, from 2 to 0.8 for example, and the
    // kickback then brings it home. That movement locks further pinching until it ends.
    view = std::max(wanted, kNearest * wmp->cur_chapter->camPoint->localScale.x);
    return wmp->CurChapterMapKickback();
  }
  // The exact comparison works because the clamp below sets minScale itself. The view thus has to
  // reach the limit first, and a further pinch inwards then looks for a chapter.
  if (wanted < size && size == minScale) {
    wmp->CheckChapterMap();
    return;
  }
  view = wanted > size ? wanted : std::max(minScale, wanted);
  wmp->ChangeBackSize();
}
