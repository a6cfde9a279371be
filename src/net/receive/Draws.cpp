/*
 * Takes the replies about card draws, hands them to the store and keeps the role's running total
 * of cards. HandleDrawCardRes stores the rewards before it announces their number, then reports to
 * the quests, the total and the guide. The total and the marks already reached are sign values,
 * strings saved with the role.
 */
#include "net/send/Draws.h"
#include "core/UIMsg.h"
#include "core/ex/Parse.h"
#include "core/keys/SignValueConst.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_draw.pb.h"
#include "data/DataManager.h"
#include "features/guide/GuideTypes.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"
#include "net/send/Quests.h"
#include "net/send/Roles.h"

using namespace Proto::CS;
using CClientSendMessage::SaveRoleSignStrValue;

namespace CHandleRecveMsg {
namespace {

bool IsSigned(const char* sign) { return !Store()->GetSignStrValueWithOutClear(sign).empty(); }

// The operator hears of the role's 50th and 100th card.
void CountDraws(int32 drawn) {
  using namespace SignValueConst;
  const int32 total = Ex::ParseInt(Store()->GetSignStrValue(TotalDrawCardCount)) + drawn;
  SaveRoleSignStrValue(TotalDrawCardCount, std::to_string(total));
  auto tell = [&](const char* sign, int32 tens) {
    // Compares by "less than" because ten cards can jump over a mark: 48 + 10 = 58 still reports
    // the 50th. The sign then keeps 59 from reporting it again.
    if (total < tens * 10 || IsSigned(sign)) return;
    SaveRoleSignStrValue(sign, "true");
    Store()->PlatformSendGameEvent("10gacha" + std::to_string(tens) + "times", "");
  };
  tell(TenGachaTimes_5, 5);
  tell(TenGachaTimes_10, 10);
}

void HandleDrawCardRes(Shared<ResDrawCardRewards> reply) {
  auto& rewards = reply->drawrewardslist();
  // The last reward is read below, so there must be one.
  if (rewards.empty()) return;
  Store()->HandleDrawCardRes(reply);
  // A last reward that is no soul core is an extra and not a drawn card: 11 rewards with such an
  // end count as 10.
  const bool hasExtra = !DataManager::Instance()->GetSoulcoreInfo(rewards.rbegin()->id());
  const int32 drawn = rewards.size() - hasExtra;
  Tell<UIMsg::DrawCard_RefreshUi>(drawn);
  if (drawn == 10 && IsSigned(SignValueConst::ZUDEGuideFinish) && !IsSigned(SignValueConst::FirstDrawTenCard))
    SaveRoleSignStrValue(SignValueConst::FirstDrawTenCard, "true");
  CClientSendMessage::SendQuestInfoUpdateReq(QuestCompleteType::SoulCoreDraw, drawn, 0, 0);
  CountDraws(drawn);
  Store()->TriggerGuideEnd(GuideEndType::GuideEndType_OneDraw, 0);
}

void HandleDrawCardInfoRes(Shared<ResDrawCardPoolList> reply) {
  Store()->HandleDrawCardInfoRes(reply);
  // The first name without a text is enough: one request is sent and the loop ends.
  for (auto& pool : reply->cardpoollist())
    if (!DataManager::CheckLanguageKey(pool.poolnmae())) return CClientSendMessage::ReqLanguageCsvData();
}

// Sends the event of a successful reply too, but without data, so its listeners hear of the
// refusal.
void RewardRefused(const CNetRecvMsg& msg) {
  CommonNetErrorTips(msg);
  Tell<UIMsg::DrawCard_GetTotalReward>();
}

}  // namespace

std::span<const Handler> DrawHandlers() {
  static constexpr Handler handlers[] = {
      {CT_Draw, CC_DrawCardRes, Into<HandleDrawCardRes>},
      {CT_Draw, CC_DrawCardInfoRes, Into<HandleDrawCardInfoRes>},
      {CT_Draw, CC_GetTotalRewardRes, Told<ResGetTotalReward, UIMsg::DrawCard_GetTotalReward>, RewardRefused},
      {CT_Draw, CC_GetTotalDrawHistoryRes, Into<&NetDataMgr::HandleDrawHistoryRes>},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
