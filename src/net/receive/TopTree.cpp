/*
 * Routes the replies on the talent tree to TopTreeDataMgr, which keeps its state. Three go there
 * directly; the choice of a tree passes through a function first.
 */
#include "cs/cs_def.pb.h"
#include "cs/cs_toptree.pb.h"
#include "features/skills/talents/TopTreeDataMgr.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"

namespace CHandleRecveMsg {

using namespace Proto::CS;
namespace {

void HandleSetCheckTopTree(Shared<SetCheckTopTreeRes> reply) {
  // The reply carries its own success flag besides the message's return code. When it is false
  // nothing changes and no tip is shown here.
  if (reply->success()) TopTreeDataMgr::Instance()->HandleCheckTopTree(reply->id());
}

}  // namespace

std::span<const Handler> TopTreeHandlers() {
  static constexpr Handler handlers[] = {
      {CT_TopTree, TT_GetTopTreeInfoRes, Into<&TopTreeDataMgr::HandleGetTopTreeInfoRes>},
      {CT_TopTree, TT_UpgradeTopTreeRes, Into<&TopTreeDataMgr::HandleUpgradeTopTreeRes>},
      {CT_TopTree, TT_ResetTopTreeRes, Into<&TopTreeDataMgr::HandleResetTopTreeRes>},
      {CT_TopTree, TT_SetCheckTopTreeRes, Into<HandleSetCheckTopTree>},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
