/*
 * Passes passport answers on to the PassportInfoManager of the store and tells the pages the
 * outcome by UIMsg events. Where the reply can go to the manager as it is, the table names the
 * manager's method and the event directly. The functions here serve the replies that need more: a
 * purchase whose rewards are completed first, and the claims whose event carries the rewards
 * themselves.
 */
#include "core/UIMsg.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_passport_activity.pb.h"
#include "data/KnownIds.h"
#include "features/quests/passport/PassportInfoManager.h"
#include "net/MapOf.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"

namespace CHandleRecveMsg {

using namespace Proto::CS;
namespace {

// Tells the player of a refusal, and the page that has asked, too.
void TellRefusal(const CNetRecvMsg& msg) {
  CommonNetErrorTips(msg);
  // This is the event that the info row also names for a success, so the listener has to tell the
  // two apart by the Fail it carries. The -1 stands in the place that HandleBuyPowerRes in
  // Roles.cpp calls kNextUpdate.
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Passport_Info, -1, Fail);
}

// Completes the reply in place before the manager gets it, so that the manager sees the added
// reward like one sent by the server.
void HandlePassportHighBuyRes(Shared<ResPassportHighBuy> reply) {
  // Searching first keeps the mark from being listed twice: a reply that already has it stays
  // unchanged, while one with an empty reward list gains one entry with the value 1. Purchases of
  // another type are left alone.
  if (reply->buy_type() == PBT_High &&
      std::ranges::none_of(reply->reward(), [](auto& item) { return item.key() == kMarkOfPatrons; })) {
    // add_reward returns an entry that belongs to the reply, so nothing here has to free it.
    auto& gift = *reply->add_reward();
    gift.set_key(kMarkOfPatrons);
    gift.set_value(1);
  }
  Store()->PassportInfo()->HandlePassportBuyRes(reply);
}

void HandlePassportOneRewardGetRes(Shared<ResPassportOneRewardGet> reply) {
  Store()->PassportInfo()->HandlePassportOneRewardGetRes(reply);
  // The manager has taken the reply by now, so a page that looks there on this event finds the
  // claim recorded. The event is sent here and not named in the table because it carries the
  // rewards as a map.
  Tell<UIMsg::Passport_Reward>(MapOf(reply->reward()));
}
void HandlePassportAllRewardsGetRes(Shared<ResPassportAllRewardGet> reply) {
  Store()->PassportInfo()->HandlePassportAllRewardGetRes(reply);
  Tell<UIMsg::Passport_Reward>(MapOf(reply->reward()));
}

}  // namespace

std::span<const Handler> PassportHandlers() {
  // Only the info row has its own answer to a refusal; the other rows leave the fourth field at
  // its default.
  static constexpr Handler handlers[] = {
      {CT_PassportActivity, CC_PassportInfoGetRes,
       Into<&PassportInfoManager::HandlePassportInfoGetRes, UIMsg::Passport_Info>, TellRefusal},
      {CT_PassportActivity, CC_PassportHighBuyRes, Into<HandlePassportHighBuyRes, UIMsg::Passport_Buy>},
      {CT_PassportActivity, CC_PassportBuyExpRes,
       Into<&PassportInfoManager::HandlePassportBuyExpRes, UIMsg::Passport_BuyExp>},
      {CT_PassportActivity, CC_PassportOneRewardGetRes, Into<HandlePassportOneRewardGetRes>},
      {CT_PassportActivity, CC_PassportAllRewardsGetRes, Into<HandlePassportAllRewardsGetRes>},
      {CT_PassportActivity, CC_PassportOneTaskRewardGetRes,
       Into<&PassportInfoManager::HandlePassportOneQuestRewardGet, UIMsg::Passport_OneQuestReward>},
      {CT_PassportActivity, CC_PassportAllTaskRewardsGetRes,
       Into<&PassportInfoManager::HandlePassportAllQuestRewardGet, UIMsg::Passport_AllQuestReward>},
      {CT_PassportActivity, CC_PassportQuestInfoTrap,
       Into<&PassportInfoManager::HandlePassportQuestInfoTrap, UIMsg::Passport_QuestInfo_Trap>},
      {CT_PassportActivity, CC_PassportGetDailyChestRes, Told<Nothing, UIMsg::Passport_DailyChestReward>},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
