#pragma once
#include "engine/ui/ScrollView.h"

// Fills a list anew, and leaves it where the player has scrolled to.
template <class F>
void StayScrolled(Handle<ScrollView> view, F fill) {
  const Vector3 scrolled = view->object->localPosition;
  fill();
  view->MoveRelative(scrolled - view->object->localPosition);
  if (auto list = view->object->GetBelow<WrapList>()) list->WrapContent();  // its rows come along
  view->RestrictWithinBounds();
}
