/*
 * Brings casting results to the furnace screen, by their mode, and evolution and compound results
 * to the store.
 */
#include "features/forge/casting/CastingFurnaceScreen.h"

#include "cs/cs_compound.pb.h"
#include "cs/cs_def.pb.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"
#include "ui/GameUIRoots.h"

namespace CHandleRecveMsg {

using namespace Proto::CS;

static void HandleDrawCastingRes(Shared<CastingRes> reply) {
  auto furnace = GameUIRoots::Get<CastingFurnaceScreen>();
  // With the furnace closed the result has nowhere to go and is dropped; the store isn't told from
  // here.
  if (!furnace) return;
  if (reply->mode() == CM_Evolution) furnace->evoSuccessBack(reply);
  // This mode needs just the id of the new item, the other two take the whole reply.
  if (reply->mode() == CM_Legend) furnace->LegendCastingSuccessBack(reply->bagitem_id());
  if (reply->mode() == CM_Master) furnace->MasterCastingSuccessBack(reply);
}

std::span<const Handler> ForgeHandlers() {
  static constexpr Handler handlers[] = {
      {CT_Compound, CC_CastingRes, Into<HandleDrawCastingRes>},
      {CT_Compound, CC_CastingEvolutionRes, Into<&NetDataMgr::HandleCastingEvolutionRes>},
      {CT_Compound, CC_CompoundRes, Into<&NetDataMgr::HandleDrawCompoundRes>},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
