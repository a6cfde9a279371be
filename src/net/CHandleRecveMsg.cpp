/*
 * Passes each received message to the handler of its command and then to whoever asked for it. The
 * handlers come from the tables of the themes, gathered into one map at the first message. Handle
 * first takes the asker out of Answers, then looks up the handler, drops what nobody should see,
 * and picks between the handler and its way of taking refusals.
 */
#include "net/CHandleRecveMsg.h"

#include <unordered_map>

#include "app/GameAppStateManager.h"
#include "core/Logger.h"
#include "cs/cs_def.pb.h"
#include "net/Answers.h"
#include "net/CNetRecvMsg.h"
#include "net/Frame.h"
#include "net/NetDataMgr.h"
#include "net/receive/Common.h"
#include "net/receive/Themes.h"

namespace CHandleRecveMsg {
namespace {

constexpr std::span<const Handler> (*kThemes[])() = {
    ActivityHandlers, ArenaHandlers,    BagHandlers,          ChapterHandlers,     ChatHandlers,
    CityHandlers,     CommonHandlers,   DrawHandlers,         EndlessHandlers,     EquipHandlers,
    FashionHandlers,  ForgeHandlers,    FriendHandlers,       GhostGodHandlers,    GodChallengeHandlers,
    GuildHandlers,    HandbookHandlers, InstanceRankHandlers, LevelHandlers,       LoginHandlers,
    LotteryHandlers,  MailHandlers,     PassportHandlers,     QuestHandlers,       RoleHandlers,
    RoomHandlers,     RuneHandlers,     ShopHandlers,         SkillHandlers,       SoulCoreHandlers,
    SpaceHandlers,    SystemHandlers,   TaskHandlers,         TeamBattleHandlers,  TopTreeHandlers,
    TrialHandlers,    VersusHandlers,   WorldBossHandlers,    RoleSessionHandlers,
};

const std::unordered_map<int32, const Handler*>& Handlers() {
  // Holds pointers into the tables, so these must outlive the map. If two tables name the same
  // command, the later one in kThemes wins.
  static const auto handlers = [] {
    std::unordered_map<int32, const Handler*> all;
    for (auto theme : kThemes)
      for (auto& handler : theme()) all[frame::CommandWord(handler.type, handler.code)] = &handler;
    return all;
  }();
  return handlers;
}

// Whoever has just logged out may have asked for something that would open over the login.
bool IsForNobody(int32 type) {
  using namespace Proto::CS;
  constexpr int32 kAccount[] = {CT_Login, CT_System, CT_Account, CT_Role, CT_Announcement, CT_GetCsv};
  return GameAppStateManager::IsIn(GameAppState::ReLogin) && !Store()->roleId && !Has(kAccount, type);
}

}  // namespace

void Handle(const CNetRecvMsg& msg) {
  // Comes before the early returns: a request left in the queue would be given the reply to the
  // next one.
  auto asker = Answers::Take(msg.m_nCmdType, msg.m_nCmdCode);
  auto found = Handlers().find(msg.m_nMsgID);
  if (found == Handlers().end()) return;
  Logger::Log(LoggerChannel::NET_CHANNEL, "Received message", msg.m_nMsgID, "handled by", found->second->receiver.name);
  if (IsForNobody(msg.m_nCmdType)) return;
  // With a code of 5, a handler that has the default gets CommonNetErrorTips in its place; one
  // marked Anyway has null here and receives the refusal itself.
  const bool isRefused = msg.nRetCode != 0 && found->second->refused;
  (isRefused ? found->second->refused : found->second->receiver.handle)(msg);
  // Runs after the handler, so the asker finds whatever that has stored, and is told of refusals
  // too.
  asker(msg);
}

}  // namespace CHandleRecveMsg
