/*
 * Shows a pool's soul core and whether its red point is due. Init sets the icon and, for an id
 * other than 0, listens to three messages, each of which has RedPointManager asked again for
 * poolId.
 */
#include "features/draws/CardPoolItem.h"

#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "data/DataManager.h"
#include "data/data_soulcore.pb.h"
#include "engine/ui/Widgets.h"
#include "features/soulcores/bag/SoulCoreBagItem.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"

using Bus = MessageDispatcher<MsgConst>;

void CardPoolItem::Init(int32 pool, int32 id) {
  if (pool == poolId && id == coreId_) return;
  // It starts at -1, so a first call gets past the check above even for pool 0 and id 0.
  coreId_ = id;
  if (id == 0) return SoulCoreBagItem::SetSoulCoreIcon(spSoulCoreIcon, "SoulCoreIconAtlas,soulcore_icon_430050");
  poolId = pool;
  if (auto core = DataManager::Instance()->GetSoulcoreInfo(id))
    SoulCoreBagItem::SetSoulCoreIcon(spSoulCoreIcon, core->icon_res());
  RefreshRedPoint();
  for (auto change : {MsgConst::Msg_RefreshDrawCardPoolRedPoint, MsgConst::Msg_BagAddItem, MsgConst::Msg_BagDelItem})
    Bus::AddListener(change, On<&CardPoolItem::RefreshRedPoint>(this));
}

void CardPoolItem::RefreshRedPoint() { Show(redPoint, RedPointManager::Instance()->CheckSoulCoreDrawPoolCost(poolId)); }

void CardPoolItem::Fields(FieldList& f) { f("spSoulCoreIcon", spSoulCoreIcon)("redPoint", redPoint); }
