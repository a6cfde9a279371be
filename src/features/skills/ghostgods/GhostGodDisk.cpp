// The disk of ghost gods: five places, 72 degrees apart.
#include <algorithm>
#include <cmath>

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_ghost_god.pb.h"
#include "data/DataManager.h"
#include "data/data_ghost_god_base.pb.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/scene/Device.h"
#include "engine/scene/Time.h"
#include "features/skills/ghostgods/GhostGodControls.h"
#include "features/skills/ghostgods/GhostGodInformation.h"
#include "features/skills/ghostgods/GhostGodItem.h"
#include "features/skills/ghostgods/GhostGodScreen.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"

// kLast ends a turn one degree short of the full circle, so the place at 0 can be reached from the
// high side without passing 360.
static constexpr float kPlace = 72, kFull = 360, kLast = 359;

// Fills the places of the disk, first with the spirits that the role has.
void GhostGodInformation::UpdateGhostItemInfo() {
  auto store = Store();
  for (auto& place : mControl->GAGItemControls) {
    // Adds to the list without clearing it, so it must run once only; Start does that.
    gagItemList.push_back(place->Add<GhostGodItem>());
    gagItemList.back()->mControl = place;
  }
  auto& all = DataManager::Instance()->GhostGodList();
  if (all.size() != gagItemList.size())
    Console::Error("The disk has another number of places than there are ghosts and gods");
  // A sorted copy, highest id first, followed by the lacking ones in table order: the same order
  // as in the book.
  auto owned = store->GhostGodList();
  std::ranges::sort(owned, std::greater(), &Proto::Com::GhoestGodBaseInfo::id);
  size_t next = 0;
  for (auto& ghost : owned)
    if (next < gagItemList.size()) gagItemList[next++]->Refresh(ghost);
  for (auto& row : all)
    if (next < gagItemList.size() && !store->IsPlayerHasGhostGod(row->id())) gagItemList[next++]->Refresh(row);
}

// At once to the one that the page shows.
void GhostGodInformation::initDisk() {
  // Place i rests at the bottom when the disk stands at (5 - i) * 72: place 1 at 288, place 4 at
  // 72, and place 0 at 360, which looks the same as 0. Before Start the list is empty and nothing
  // turns; Start calls this again once it is filled.
  for (size_t i = 0; i < gagItemList.size(); i++) {
    if (!TemplateInfo || gagItemList[i]->TemplateInfo != TemplateInfo) continue;
    curSelectGhost = gagItemList[i];
    mControl->RotationCenter->SetLocalEulerAngles({0, 0, static_cast<float>(gagItemList.size() - i) * kPlace});
  }
  LightSelected();
}

void GhostGodInformation::LightSelected() {
  for (auto& item : gagItemList) item->ShowSelectEff(item == curSelectGhost);
}

Handle<GhostGodItem> GhostGodInformation::GetSelectGhostGodItem() const {
  // The chosen place is the lowest one, read from the positions themselves, so it holds at any
  // angle, even halfway through a drag.
  auto lowest = std::ranges::min_element(gagItemList, {}, [](auto& item) { return item->object->Position().y; });
  return lowest == gagItemList.end() ? nullptr : *lowest;
}

void GhostGodInformation::SelectItemChage(Handle<GhostGodItem> item) {
  if (!item) return;
  curSelectGhost = item;
  SoundManager::PlayUISound(UISoundID::SwitchGhost);
  const auto owned = Store()->GhostGodList();  // as they are now: the disk was filled when the page opened
  const auto ghost = std::ranges::find(owned, item->TemplateInfo->id(), &Proto::Com::GhoestGodBaseInfo::id);
  if (ghost != owned.end())
    Refreash(*ghost);
  else
    Refreash(item->TemplateInfo);
  LightSelected();
}

// ---- Turned by hand

void GhostGodInformation::Update() {
  if (Input::GetMouseButtonDown(0)) {
    const auto touched = EventCamera::Pick(Input::MousePosition());
    isDragging_ = !touched || touched->IsChildOf(ParentScreen->mPanelRoot);  // not on a window above it
    // A negative place means no earlier point, so the first step of a drag only notes where the
    // pointer is.
    lastPos = {-1, -1};
  }
  if (!isDragging_) return;
  if (Input::GetMouseButton(0)) return DragDisk();
  isDragging_ = false;
  // While the disk turns by itself, its routine already brings it to rest.
  if (!bMoving) dragDiskEnd();
}

// As far round its middle as the pointer goes; the right third of the display belongs to the page.
void GhostGodInformation::DragDisk() {
  constexpr float kEdge = 0.65f;
  // The last place is noted even when the step is then skipped, so the disk does not jump once its
  // own turn is over.
  const Vector2 place = Input::MousePosition(), before = std::exchange(lastPos, place);
  if (before.x < 0 || place == before || bMoving) return;
  // On a display 1000 wide, a pointer past 650 ends the drag as if it had been let go.
  if (place.x > kEdge * static_cast<float>(Display::width)) {
    isDragging_ = false;
    return dragDiskEnd();
  }
  auto disk = mControl->RotationCenter;
  const Vector3 middle = EventCamera::Main()->WorldToScreenPoint(disk->Position());
  // The bearing jumps from 180 to -180 left of the middle; DeltaAngle keeps a small step across
  // that line small.
  auto bearing = [&](Vector2 at) { return std::atan2(at.y - middle.y, at.x - middle.x) * Maths::kDegrees; };
  disk->Rotate({0, 0, Maths::DeltaAngle(bearing(before), bearing(place))});
}

void GhostGodInformation::dragDiskEnd() {
  auto item = GetSelectGhostGodItem();
  SetDiskAngle(RestingPlace(mControl->RotationCenter->LocalEulerAngles().z), Action<>(this, [this, item] {
                 // Letting go over the same ghost only straightens the disk, without the sound and
                 // a new choice.
                 if (item != curSelectGhost) SelectItemChage(item);
               }));
}

// Behind the last half place comes the end of the turn, not its beginning: the disk goes on the shorter way.
float GhostGodInformation::RestingPlace(float angle) {
  // Rounds to the nearest place: 100 gives 1 and rests at 72, 320 gives 4 and rests at 288, 340
  // gives 5 and rests at 359. Exactly half way, as at 36, goes to the lower place.
  const float places = std::ceil((angle - kPlace / 2) / kPlace);
  return places <= 0 ? 0 : places >= kFull / kPlace ? kLast : places * kPlace;
}

// ---- Turned by itself

void GhostGodInformation::OnClickArrow(float by) {
  if (bMoving) return;
  Click();
  // TurnDisk does not wrap, so a target outside the circle first moves the disk to the other end.
  // From 0 by -71 the disk jumps to 359, which looks almost the same, and turns down to 289.
  float target = mControl->RotationCenter->LocalEulerAngles().z + by;
  if (target >= kFull) {
    mControl->RotationCenter->SetLocalEulerAngles({});
    target -= kFull;
  } else if (target < 0) {
    mControl->RotationCenter->SetLocalEulerAngles({0, 0, kLast});
    target += kFull;
  }
  SetDiskAngle(target, Action<>(this, [this] { SelectItemChage(GetSelectGhostGodItem()); }));
}

void GhostGodInformation::SetDiskAngle(float target, Action<> callback) {
  // Raised before the routine starts and lowered at its end; until then arrows and drags are
  // refused.
  bMoving = true;
  StartRoutine(TurnDisk(target, callback));
}

Routine GhostGodInformation::TurnDisk(float target, Action<> callback) {
  constexpr float kSpeed = 100, kClose = 0.1f;  // degrees a second, and degrees
  auto disk = mControl->RotationCenter;
  for (float angle = disk->LocalEulerAngles().z; std::abs(angle - target) > kClose;) {
    // The clamp keeps the last step from passing the target, so the loop ends at any frame rate. A
    // turn of 71 degrees takes about 0.7 seconds.
    angle += std::clamp(target - angle, -kSpeed * Time::deltaTime, kSpeed * Time::deltaTime);
    disk->SetLocalEulerAngles({0, 0, angle});
    AWAIT(EndOfFrame());
  }
  // The choice is made while bMoving still holds, so no new turn begins before the page shows the
  // ghost.
  Guard("choice on the disk", [&] { callback(); });
  bMoving = false;
}
