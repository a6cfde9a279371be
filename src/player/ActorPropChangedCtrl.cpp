/*
 * Compares health with the value of the frame before and calls a copy of the listeners, so that
 * one may add or remove listeners while it runs.
 */
#include "player/ActorPropChangedCtrl.h"

#include "battle/entity/EntityBase.h"
#include "battle/unit/UnitBaseInfo.h"

void ActorPropChangedCtrl::AddHpChangedListener(Action<> listener) {
  if (listener) listeners_.insert(listeners_.begin(), std::move(listener));
}

void ActorPropChangedCtrl::Update() {
  if (!entity_) return;
  const int32 hp = entity_->GetUnitInfo()->Hp();
  // The new value is stored even with no listeners, so a late one isn't told of old changes.
  if (std::exchange(lastHPValue_, hp) == hp || listeners_.empty()) return;
  for (auto& listener : std::vector(listeners_)) Guard("listener", [&] { listener(); });
}
