#pragma once
#include <vector>

#include "core/TransformExtension.h"
#include "engine/ui/Grid.h"

class Label;
class Slider;
class Sprite;
class Tween;

namespace CommonUtil {

// A copy of the template for each item, as children of the grid. The callback fills it before it shows.
template <class T, class Item>
std::vector<Handle<T>> InitGridList(const std::vector<Item>& items, Handle<Grid> grid, Handle<T> copyFrom,
                                    std::type_identity_t<Action<const Item&, Handle<T>>> callback = nullptr,
                                    bool clearFirst = false) {
  std::vector<Handle<T>> rows;
  if (clearFirst) TransformExtension::DestroyAllChild(grid->object);
  for (const Item& item : items) {
    auto copy = copyFrom->object->Copy(grid->object);
    Handle<T> row = copy->template Get<T>();
    callback(item, row);
    rows.push_back(row);
    copy->SetActive(true);
  }
  grid->RepositionLater();
  return rows;
}

// All from their start. The callback comes when the first of them ends; at once if there is no first.
void PlayTweens(const std::vector<Handle<Tween>>& tweens, Action<> done = nullptr);

void ChangeAllForeground(Handle<Slider> slider);  // every filled sprite of its foreground follows the value
// Draws an effect in the layer of a widget. Materials are shared: whoever else wears them moves along.
void SetUIEffectRenderQueue(Handle<SceneObject> effect, Handle<Widget> target, int32 offset, bool keepOrder);
void AddLableFlicker(Handle<Label> label, Color color);
float GetAttrSliderValue(int32 value, int32 maximum);  // 0 to 1, and a little for nothing

}  // namespace CommonUtil
