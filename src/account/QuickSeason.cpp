/*
 * Serves the season of ranked play for ProxyUser: the time and rewards left, the rankings kept on
 * this device, and the requests that go with them. ReqRankLst notes which ranking it asks for,
 * KeepRankLst files a ranking under that note, and GetRankLst finds it again. A fetched role
 * follows a similar path, through callbacks that set RecWebRole.
 */
#include <algorithm>

#include "account/AccountRequests.h"
#include "account/AccountSystem.h"
#include "account/ProxyUser.h"
#include "app/GameCommon.h"
#include "db/db_game.pb.h"
#include "net/NetDataMgr.h"
#include "net/records/RankSeason.h"
#include "net/send/GodChallenge.h"

// Clears info first, so a caller who gets false sees zeros instead of an earlier season's values.
bool ProxyUser::UpdateQuickCOGInfo(QuickCOGInfo& info) const {
  constexpr int32 kRewarded = 3, kDay = 86400, kHour = 3600;
  info = {};
  const int64 now = ServerTime();
  // The start belongs to the season and the end doesn't, so at least one second is left below.
  if (!RankSeason || now < RankSeason->RankStart || now >= RankSeason->RankEnd) return false;
  const auto left = static_cast<int32>(RankSeason->RankEnd - now);
  // With 200000 s left this gives 2 days, 7 hours, 33 minutes and 20 seconds. One used reward
  // leaves 2 of 3, and a count above 3 still gives 0.
  info = {left / kDay,
          left % kDay / kHour,
          left % kHour / 60,
          left % 60,
          std::max(kRewarded - Store()->CC_COG_OfflineRewardTimes, 0),
          kRewarded};
  return true;
}

// ---- Rankings

static auto Place(const std::vector<Shared<RecRankLst>>& rankings, int32 rankId, int32 level) {
  return std::ranges::find_if(rankings, [=](auto& one) { return one->RankId == rankId && one->LvId == level; });
}

Shared<RecRankLst> ProxyUser::GetRankLst(int32 rankId, int32 level) const {
  auto found = Place(RankLst, rankId, level);
  return found == RankLst.end() ? nullptr : *found;
}

void ProxyUser::ReqRankLst(int16 rankType, int16 rankIndex, int32 level) {
  // The type fills the upper 16 bits and the index the lower ones: 2 and 5 make 131077. The cast
  // keeps a negative index from changing the type's half.
  askedRankId_ = rankType * 65536 + static_cast<uint16>(rankIndex);
  askedLevel_ = level;
  auto& account = AccountSystem::Instance()->accountData();
  CClientSendMessage::SendCOGOffRankListReq(rankType, rankIndex, level, GetAccountId(), account.role_id(),
                                            account.uname());
}

void ProxyUser::KeepRankLst(Shared<RecRankLst> ranking) {
  // Replacing a known entry matters because Place returns the first match, so a second one for the
  // same ranking would never be found.
  auto known = Place(RankLst, askedRankId_, askedLevel_);
  if (known == RankLst.end())
    RankLst.push_back(ranking);
  else
    RankLst[static_cast<size_t>(known - RankLst.begin())] = ranking;
}

void ProxyUser::ReqUpdateRecord(int16 rankIndex, int32 level, int32 passTime, Action<std::string> success,
                                Action<> failed) {
  CClientSendMessage::SendCOGOffUpdateRecordReq({.role = AccountSystem::Instance()->accountData().role_id(),
                                                 .account = GetAccountId(),
                                                 .level = level,
                                                 .passTime = passTime,
                                                 .rankIndex = rankIndex,
                                                 .channel = GameCommon::Channel()},
                                                std::move(success), std::move(failed));
}

void ProxyUser::ReqFetchRoleInfo(const std::string& account, uint64 role, const std::string& name,
                                 Action<const Shared<RecWebRoleInfo>&> success, Action<int32> failed) {
  ::ReqFetchRoleInfo request;
  request.Uin = account;
  request.RoleId = role;
  request.ProfileName = name;
  // RecWebRole is set before the caller's callback runs, so that callback can already read it. A
  // failure clears it in the same order.
  request.ReqSuccessCallback = [this, success](const Shared<RecWebRoleInfo>& reply) {
    RecWebRole = reply;
    success(reply);
  };
  request.ReqFailedCallback = [this, failed](int32 code) {
    RecWebRole = nullptr;
    failed(code);
  };
  request.HttpRequest();
}
