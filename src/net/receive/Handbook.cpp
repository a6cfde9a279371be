/*
 * Routes four handbook replies to the HandbookDataMgr singleton: Into reads each body into the
 * type its method takes and skips the call when that fails.
 */
#include "cs/cs_def.pb.h"
#include "cs/cs_handbook.pb.h"
#include "features/handbook/HandbookDataMgr.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"

namespace CHandleRecveMsg {

using namespace Proto::CS;
std::span<const Handler> HandbookHandlers() {
  // Static, because the returned span only points at the table and is used after this call ends.
  static constexpr Handler handlers[] = {
      {CT_HandbookSystem, CC_HandbookInfoRes, Into<&HandbookDataMgr::HandleHandbookInfoRes>},
      {CT_HandbookSystem, CC_HandbookRewardRes, Into<&HandbookDataMgr::HandleHandbookRewardRes>},
      {CT_HandbookSystem, CC_HandbookActiveRes, Into<&HandbookDataMgr::HandleHandbookActiveRes>},
      {CT_HandbookSystem, CC_HandbookChestRewardRes, Into<&HandbookDataMgr::HandleHandbookChestRewardRes>},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
