/*
 * Gathers many calls of TellOwned into one round on the main thread. The first call sets a shared
 * flag and queues the work, and later ones return at once until that round begins.
 */
#include "net/store/Owned.h"

#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "engine/scene/World.h"
#include "lang/Statics.h"
#include "ui/redpoints/RedPointManager.h"

namespace {

struct Due {
  bool isDue = false;
};

void CheckRedPoints() {
  auto marks = RedPointManager::Instance();
  marks->CheckEmptyEquipPos();
  marks->CheckEquipEquipStrengthen();
  marks->CheckEquipSoulCoreCanAdvanced();
  marks->CheckEquipSoulCoreCanUpgrade();
  marks->CheckEquipSoulCoreCanLvUp();
  marks->CheckSkillRedPoints();
  marks->CheckSkillCanEquipRedPoint();
  marks->CheckTalentTree();
}

}  // namespace

void TellOwned() {
  if (std::exchange(Global<Due>().isDue, true)) return;
  RunOnMain([] {
    // Cleared before the work, so that a call made by a check or a listener queues another round
    // instead of being lost.
    Global<Due>().isDue = false;
    Guard("red points of what can grow", &CheckRedPoints);
    MessageDispatcher<UIMsg>::SendMessage(UIMsg::Refresh_Currency, 0);
  });
}
