/*
 * Turns clicks on a floor object into places in the scene: the listeners added in Start cast a ray
 * from the pointer and hand the point it hits to the player's Input_Ctr.
 */
#include "player/input/Input_Floor.h"

#include "app/AppGlobal.h"
#include "core/TagManager.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/ui/EventListener.h"
#include "player/input/Input_Ctr.h"

void Input_Floor::Start() {
  auto events = EventListener::Of(object);
  events->onClick.Add(On<&Input_Floor::Click>(this));
  events->onDoubleClick.Add(On<&Input_Floor::DoubleClick>(this));
}

template <class Tell>
void Input_Floor::TellPlace(Tell tell) {
  const Vector2 pointer = Input::MousePosition();
  const Ray ray = AppGlobal::MCamera()->ScreenPointToRay({pointer.x, pointer.y, 0});
  // Only the floor's layers are tested, up to 1000 units away; without a hit nothing is told.
  if (auto hit = Physics::Raycast(ray, 1000, TagManager::FloorLayerMask)) tell(*mPlayer->Get<Input_Ctr>(), hit->point);
}

void Input_Floor::Click() {
  TellPlace([](Input_Ctr& player, Vector3 place) { player.ClickFloor(place); });
}
void Input_Floor::DoubleClick() {
  TellPlace([](Input_Ctr& player, Vector3 place) { player.DoubleClickFloor(place); });
}
