/*
 * Helpers that drive interface widgets: they restart tweens, copy a slider's value to its sprites,
 * fit effects between widgets and work out bar lengths. They keep no state of their own and change
 * the objects passed in, including materials that other renderers may share.
 */
#include "core/common/Widgets.h"

#include "engine/render/Renderer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Tween.h"
#include "engine/ui/controls/Slider.h"

namespace CommonUtil {

void PlayTweens(const std::vector<Handle<Tween>>& tweens, Action<> done) {
  for (auto& tween : tweens) {
    if (!tween) continue;
    // Told by address, so only the first slot reports the end. Its earlier listeners are dropped,
    // or a replay would call them again.
    if (&tween == &tweens.front()) {
      tween->onFinished.Clear();
      tween->onFinished.Add(done);
    }
    tween->ResetToBeginning();
    tween->SetProgress(0);
    tween->SetEnabled(true);
  }
  if (tweens.empty() || !tweens.front()) done();
}

void ChangeAllForeground(Handle<Slider> slider) {
  if (!slider->foreground) return;
  for (auto sprite : slider->foreground->object->GetAllBelow<Sprite>())
    if (sprite->isFilled) sprite->fillAmount = slider->Value();
}

void SetUIEffectRenderQueue(Handle<SceneObject> effect, Handle<Widget> target, int32 offset, bool keepOrder) {
  // The new queue is reckoned from the draw call and the new order comes from the panel, so
  // without either nothing is changed.
  if (!effect || !target || !target->drawCall || !target->GetPanel()) return;
  auto renderers = effect->GetAllBelow<Renderer>(true);
  int32 lowest = keepOrder && !renderers.empty() ? renderers[0]->sortingOrder : 0;
  if (keepOrder)
    for (auto renderer : renderers) lowest = std::min(lowest, renderer->sortingOrder);

  for (auto renderer : renderers) {
    auto material = renderer->SharedMaterial();
    if (!material) continue;
    // With offset 10, a draw call at 3000 and sorting orders 2 and 5, the queues become 3010 and
    // 3013. The order has to be read here, before the next line overwrites it.
    material->renderQueue = offset + target->drawCall->renderQueue - lowest + (keepOrder ? renderer->sortingOrder : 0);
    renderer->sortingOrder = target->GetPanel()->sortingOrder;
  }
  if (!effect->ActiveInHierarchy()) return;
  effect->SetActive(false);  // the new order shows once it is switched on again
  effect->SetActive(true);
}

void AddLableFlicker(Handle<Label> label, Color color) {
  label->color = color;
  auto tween = label->Add<AlphaTween>();
  tween->from = 1;
  tween->to = 0;
  tween->duration = 0.5f;
  tween->style = TweenStyle::PingPong;
}

// The 6 keeps the bar visible at zero: for 0 of 1000 it is 6 / (67 + 10 + 6), about 0.07. Values
// above the maximum end at 1.
float GetAttrSliderValue(int32 value, int32 maximum) {
  auto height = [](int32 amount) {
    float x = static_cast<float>(amount);
    return 0.067f * x + 0.00001f * x * x + 6;
  };
  return Maths::Clamp01(height(value) / height(maximum));
}

}  // namespace CommonUtil
