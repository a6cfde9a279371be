/*
 * Each frame projects a world point through the scene camera into viewport coordinates and places
 * the widget at the same spot of the UI camera. Hiding works on the children, so this object
 * itself stays active and can notice when the point returns.
 */
#include "ui/bars/UIFollowTarget.h"

#include <cmath>

#include "engine/render/Camera.h"
#include "engine/ui/EventCamera.h"
#include "lang/Console.h"

void UIFollowTarget::Fields(FieldList& f) {
  f("targetDeltaPos", targetDeltaPos, Optional)("disableIfInvisible", disableIfInvisible, Optional);
}

void UIFollowTarget::Start() {
  if (!target) {
    Console::Error(object->name + " has nothing to follow");
    return SetEnabled(false);
  }
  if (!gameCamera) gameCamera = Camera::Main();
  if (!uiCamera) uiCamera = EventCamera::Main();
  SetVisible(false);
}

void UIFollowTarget::Update() {
  if (!target || !gameCamera || !uiCamera) return;
  const Vector3 seen = gameCamera->WorldToViewportPoint(target->Position() + targetDeltaPos);
  const bool isInside = seen.x > 0 && seen.x < 1 && seen.y > 0 && seen.y < 1;
  // A perspective camera also projects points behind it, hence the test of z.
  const bool isVisible = (gameCamera->orthographic || seen.z > 0) && (!disableIfInvisible || isInside);
  if (!isVisible || !mIsVisible) SetVisible(isVisible);  // also what has come while it was out of view
  if (isVisible) {
    object->SetPosition(uiCamera->ViewportToWorldPoint(seen));
    const Vector3 place = object->localPosition;
    // Whole local units, rounded down: 10.7 becomes 10 and -0.5 becomes -1.
    object->localPosition = {std::floor(place.x), std::floor(place.y), 0};
  }
  OnUpdate(isVisible);
}

void UIFollowTarget::SetVisible(bool visible) {
  mIsVisible = visible;
  for (auto child : object->Children()) child->SetActive(visible);
}
