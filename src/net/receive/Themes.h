/*
 * Lists the functions through which the handler tables of the themes are reached, so that code
 * collecting them needs none of the sources behind them. Each returns a view that owns nothing;
 * the tables it points at are static arrays in the sources, so a view may be kept and copied
 * freely. A new theme needs its declaration here and a definition in the same namespace.
 */
#pragma once
#include "net/CHandleRecveMsg.h"

// The table of each theme, at the end of the source with its name.
namespace CHandleRecveMsg {
std::span<const Handler> ActivityHandlers();
std::span<const Handler> ArenaHandlers();
std::span<const Handler> BagHandlers();
std::span<const Handler> ChapterHandlers();
std::span<const Handler> ChatHandlers();
std::span<const Handler> CityHandlers();
std::span<const Handler> CommonHandlers();
std::span<const Handler> DrawHandlers();
std::span<const Handler> EndlessHandlers();
std::span<const Handler> EquipHandlers();
std::span<const Handler> FashionHandlers();
std::span<const Handler> ForgeHandlers();
std::span<const Handler> FriendHandlers();
std::span<const Handler> GhostGodHandlers();
std::span<const Handler> GodChallengeHandlers();
std::span<const Handler> GuildHandlers();
std::span<const Handler> HandbookHandlers();
std::span<const Handler> InstanceRankHandlers();
std::span<const Handler> LevelHandlers();
std::span<const Handler> LoginHandlers();
std::span<const Handler> LotteryHandlers();
std::span<const Handler> MailHandlers();
std::span<const Handler> PassportHandlers();
std::span<const Handler> QuestHandlers();
std::span<const Handler> RoleHandlers();
std::span<const Handler> RoleSessionHandlers();
std::span<const Handler> RoomHandlers();
std::span<const Handler> RuneHandlers();
std::span<const Handler> ShopHandlers();
std::span<const Handler> SkillHandlers();
std::span<const Handler> SoulCoreHandlers();
std::span<const Handler> SpaceHandlers();
// Wider than its name: besides system messages it holds the data tables, customer service and the
// chat commands for feedback.
std::span<const Handler> SystemHandlers();
std::span<const Handler> TaskHandlers();
std::span<const Handler> TeamBattleHandlers();
std::span<const Handler> TopTreeHandlers();
std::span<const Handler> TrialHandlers();
// Covers three command groups: PVP, invasion and the hall of fame.
std::span<const Handler> VersusHandlers();
std::span<const Handler> WorldBossHandlers();
}  // namespace CHandleRecveMsg
