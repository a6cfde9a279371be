/*
 * Defines key names as text constants through a macro that turns each identifier into its own
 * text. Renaming a constant therefore changes the key too, and with it the value that is asked
 * for.
 */
#pragma once

// Names of the small values that the server keeps for each role.
namespace SignValueConst {

#define KEY(name) inline constexpr char name[] = #name
KEY(FirstJoinGuild);
KEY(GetJoinGuildReward);
KEY(FirstOpenGuildScreen);
KEY(FirstDrawTenCard);
KEY(PushDrawTenCard);
KEY(ZUDEGuideFinish);
KEY(LastLoginTimestamp);
KEY(FirstLoginTimestamp);
KEY(LoginTimes);
KEY(FirstPurchase);
KEY(CompleteChapter1Quest);
KEY(PVPTimes_5);
KEY(PVPTimes_10);
KEY(TenGachaTimes_5);
KEY(TenGachaTimes_10);
KEY(TotalDrawCardCount);
KEY(HoldLegendHero_2);
KEY(HoldLegendHero_5);
KEY(FashionInfo);
KEY(WeaponInfo);
KEY(FashionLoadWait);
KEY(NewFashion);
KEY(PVPCount);
KEY(NewPlayerLoginFinish);
KEY(LevelCheckState);
// The spelling is part of the key; changed here, it would name another value.
KEY(FristDicePlay);
KEY(TransactionsFirstShow);
KEY(GuideStep);
KEY(IsChapterOneUpdate);
KEY(WegameLoading);
#undef KEY

}  // namespace SignValueConst
