#include "battle/action/emissions/XoqEmissionManager.h"

#include "battle/action/emissions/XoqEmission.h"
#include "battle/action/emissions/XoqEmissionGroup.h"

// What a tick adds comes last: it is met in the next frame.
template <class T>
static void TickAll(std::vector<Handle<T>>& list, float deltaTime, float unscaledDeltaTime) {
  std::erase_if(list, [](auto& entry) { return !entry; });
  for (size_t i = list.size(); i-- > 0;) {
    if (i >= list.size()) continue;  // a tick has ended them all
    if (const auto entry = list[i]) Guard("emission", [&] { entry->Tick(deltaTime, unscaledDeltaTime); });
  }
}

void XoqEmissionManager::Update(float deltaTime, float unscaledDeltaTime) {
  TickAll(groups_, deltaTime, unscaledDeltaTime);
  TickAll(emissions_, deltaTime, unscaledDeltaTime);
}

template <class T>
static void DestroyAll(std::vector<Handle<T>>& list) {
  for (auto& entry : std::exchange(list, {}))
    if (entry) Destroy(entry->object);
}

void XoqEmissionManager::ResetLst() {
  DestroyAll(groups_);
  DestroyAll(emissions_);
}
