#include "net/store/Owned.h"

#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_equip.pb.h"
#include "engine/scene/World.h"
#include "features/items/ItemShowCompent.h"
#include "lang/Statics.h"
#include "ui/UISuspendTextMgr.h"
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
    Global<Due>().isDue = false;
    Guard("red points of what can grow", &CheckRedPoints);
    MessageDispatcher<UIMsg>::SendMessage(UIMsg::Refresh_Currency, 0);
  });
}

void TellGain(int32 item, int32 count) {
  auto data = DataManager::Instance();
  const bool isPiece = ItemShowCompent::IsEquip(item);
  const std::string name = isPiece ? GetUIText(data->GetEquipInfo(item)->name()) : data->GetItemName(item);
  UISuspendTextMgr::PushCommonTipText(name + "×" + std::to_string(count), false);
}
