/*
 * Gathers the resource paths of effect templates as constant text, so that screens name an effect
 * by a constant and not by a literal of their own. Nothing is loaded or checked here: a path that
 * matches no template compiles all the same. Most entries are complete paths; those with a
 * placeholder must be formatted first and the result used as the path. Some entries share one path
 * under two names, and changing one leaves the other as it was. These are paths, as
 * EffectManager::AttachEffect takes them, not the row names that PlayEffect takes.
 */
#pragma once

// Templates of effects that screens show. "{0}" is a number or name to fill in.
namespace EffectPathConst {

// Being inline, each constant is one variable for the whole program, and its literal lives until
// the program ends, so the pointer may be kept. Compare such constants by their content: == on two
// const char* compares addresses, not letters.
inline constexpr const char* EffNanduSelect = "arts/effect/$2d_prefeb/$Common/UI_NanduSelect_eff.prefab";
inline constexpr const char* EffSocialTypeSelect = "arts/effect/$2d_prefeb/$Common/UI_SocialTypeSelect_eff.prefab";
// The 2 belongs to the file name. This is a template of its own, not a value put into a pattern.
inline constexpr const char* EffSocialTypeSelect2 = "arts/effect/$2d_prefeb/$Common/UI_SocialTypeSelect2_eff.prefab";
inline constexpr const char* EffFriendAddBottom = "arts/effect/$2d_prefeb/$Common/UI_FriendAddBottom_eff.prefab";
inline constexpr const char* EffFriendSelect = "arts/effect/$2d_prefeb/$Common/UI_FriendSelect_eff.prefab";
inline constexpr const char* EffGuildBottom = "arts/effect/$2d_prefeb/$Common/UI_GuildBottom_eff.prefab";
inline constexpr const char* EffGuildTop = "arts/effect/$2d_prefeb/$Common/UI_GuildTop_eff.prefab";
inline constexpr const char* EffDailyChest = "arts/effect/$2d_prefeb/$Common/UI_DailyChest_eff.prefab";
inline constexpr const char* EffDailyGet = "arts/effect/$2d_prefeb/$Common/UI_DailyGet_eff.prefab";
inline constexpr const char* EffFuncUnlock = "arts/effect/$2d_prefeb/$Common/UI_FuncUnlock_eff.prefab";
inline constexpr const char* EffPageSelect = "arts/effect/$2d_prefeb/$Common/UI_PageSelect_eff.prefab";
inline constexpr const char* EffPageSelect2 = "arts/effect/$2d_prefeb/$Common/UI_PageSelect2_eff.prefab";
// Lies among the 3d templates, in a folder spelled $comm, not $common as in the entries further
// down. The file is not named after the constant, so search for the path when looking for its uses
// in assets.
inline constexpr const char* EffDefBossShow = "arts/effect/3d_prefeb/monster/$comm/monster_appear_01_eff.prefab";
// Same path as EffEventIcon. Replacing the template file changes both; pointing this constant
// elsewhere changes only this one.
inline constexpr const char* EffAllComplete = "arts/effect/$2d_prefeb/$Common/UI_EventIcon_eff.prefab";
// The break after the equals sign is only for line length; the path is one literal. The two nested
// folders write UI and Ui differently, and both spellings are part of the path.
inline constexpr const char* TBLottteryChoose =
    "arts/effect/$2d_prefeb/$UI_DrawCard/$Ui_DrawCardEff/UI_TBLottteryChoose_eff.prefab";
inline constexpr const char* TBRankLine = "arts/effect/$2d_prefeb/$Common/UI_TBRankLine_eff.prefab";
inline constexpr const char* TBOverReward = "arts/effect/$2d_prefeb/$Common/UI_TBOverReward_eff.prefab";
inline constexpr const char* JLJLotteryResult =
    "arts/effect/$2d_prefeb/$UI_DrawCard/$Ui_DrawCardEff/UI_JLJLotteryResult_eff.prefab";
inline constexpr const char* TurntableStop = "arts/effect/$2d_prefeb/$Common/UI_TurntableStop_eff.prefab";
// Same path as EffChest, so code that stores templates by path holds one entry for both names.
inline constexpr const char* AdvertShowLight = "arts/effect/$2d_prefeb/$Common/UI_Chest_eff.prefab";
inline constexpr const char* GetReward = "arts/effect/$2d_prefeb/$Common/UI_RewardGet_eff.prefab";
// Same path as GetReward above. Keep the two equal if both names are to go on showing the same
// effect.
inline constexpr const char* EffRewardGet = "arts/effect/$2d_prefeb/$Common/UI_RewardGet_eff.prefab";
inline constexpr const char* EffChest = "arts/effect/$2d_prefeb/$Common/UI_Chest_eff.prefab";
inline constexpr const char* EffBtn = "arts/effect/$2d_prefeb/$Common/UI_Btn_eff.prefab";
inline constexpr const char* EffTurntableStart = "arts/effect/$2d_prefeb/$Common/UI_TurntableStart_eff.prefab";
inline constexpr const char* EffTurntableRotate = "arts/effect/$2d_prefeb/$Common/UI_TurntableRotate_eff.prefab";
inline constexpr const char* EffRankLight = "arts/effect/$2d_prefeb/$Common/UI_RankLight_eff.prefab";
inline constexpr const char* EffSoulCoreCherish = "arts/effect/$2d_prefeb/$UI_Soulcore/UI_SoulCoreCherish_eff.prefab";
// The Normal and High entries of the fund are separate templates in pairs: one for buying, one for
// an item that can be claimed. Choosing a tier means choosing a constant, so a further tier needs
// new entries and a new branch where they are used.
inline constexpr const char* EffNormalFundBuyLight = "arts/effect/$2d_prefeb/$Common/UI_NormalFundBuyLight_eff.prefab";
inline constexpr const char* EffHighFundBuyLight = "arts/effect/$2d_prefeb/$Common/UI_HighFundBuyLight_eff.prefab";
inline constexpr const char* EffFundItemUnlock = "arts/effect/$2d_prefeb/$Common/UI_FundItemUnlock_eff.prefab";
inline constexpr const char* EffNormalFundItemAbleClaim =
    "arts/effect/$2d_prefeb/$Common/UI_NormalFundItemAbleClaim_eff.prefab";
inline constexpr const char* EffHighFundItemAbleClaim =
    "arts/effect/$2d_prefeb/$Common/UI_HighFundItemAbleClaim_eff.prefab";
inline constexpr const char* EffWeekCard = "arts/effect/$2d_prefeb/$Common/UI_WeekCard_eff.prefab";
inline constexpr const char* MonthCard = "arts/effect/$2d_prefeb/$Common/UI_MonthCard_eff.prefab";
// The Long and Short entries are two templates, not one that is stretched, so a change of look has
// to be made in both assets.
inline constexpr const char* EffActivityCalendarLong =
    "arts/effect/$2d_prefeb/$Common/UI_ActivityCalendarLong_eff.prefab";
inline constexpr const char* EffActivityCalendarShort =
    "arts/effect/$2d_prefeb/$Common/UI_ActivityCalendarShort_eff.prefab";
inline constexpr const char* EffChapterPackageSmallLight =
    "arts/effect/$2d_prefeb/$Common/UI_ChapterPackageSmallLight_eff.prefab";
inline constexpr const char* EffChapterPackageBigLight =
    "arts/effect/$2d_prefeb/$Common/UI_ChapterPackageBigLight_eff.prefab";
inline constexpr const char* EffPassQuestGetRewardLight =
    "arts/effect/$2d_prefeb/$Common/UI_PassQuestGetRewardLight_eff.prefab";
inline constexpr const char* EffPassQuestFinishLight =
    "arts/effect/$2d_prefeb/$Common/UI_PassQuestFinishLight_eff.prefab";
inline constexpr const char* EffPassQuestAbleClaim = "arts/effect/$2d_prefeb/$Common/UI_PassQuestAbleClaim_eff.prefab";
inline constexpr const char* EffFundRewardLight = "arts/effect/$2d_prefeb/$Common/UI_FundRewardLight_eff.prefab";
inline constexpr const char* EffDailyShopBottom = "arts/effect/$2d_prefeb/$Common/UI_DailyShopBottom_eff.prefab";
inline constexpr const char* EffDailyShopFire = "arts/effect/$2d_prefeb/$Common/UI_DailyShopFire_eff.prefab";
inline constexpr const char* EffRecommendShop = "arts/effect/$2d_prefeb/$Common/UI_RecommendShop_eff.prefab";
inline constexpr const char* EffChargeRewardTitle = "arts/effect/$2d_prefeb/$Common/UI_ChargeRewardTitle_eff.prefab";
// The spelling Ttiel stands both in the constant and in the path. The two are independent: code
// depends on the first, loading on the second, so the path may change only together with the
// asset.
inline constexpr const char* EffChargeRewardTtielLeft =
    "arts/effect/$2d_prefeb/$Common/UI_ChargeRewardTtielLeft_eff.prefab";
// The 1 is a fixed part of the name. There is no placeholder, so formatting this text with a
// number would leave it as it is.
inline constexpr const char* EffTurntableRub1 = "arts/effect/$2d_prefeb/$Common/UI_TurntableRub1_eff.prefab";
inline constexpr const char* EffTurntableRubLeft = "arts/effect/$2d_prefeb/$Common/UI_TurntableRubLeft_eff.prefab";
inline constexpr const char* EffTurntableRubRight = "arts/effect/$2d_prefeb/$Common/UI_TurntableRubRight_eff.prefab";
inline constexpr const char* EffTurntableCenter = "arts/effect/$2d_prefeb/$Common/UI_TurntableCenter_eff.prefab";
inline constexpr const char* EffTurntableSpecialGetLight =
    "arts/effect/$2d_prefeb/$Common/UI_TurntableSpecialGetLight_eff.prefab";
inline constexpr const char* EffTurntableItemAreaLight =
    "arts/effect/$2d_prefeb/$Common/UI_TurntableItemAreaLight_eff.prefab";
inline constexpr const char* EffTurntableSpecialLight =
    "arts/effect/$2d_prefeb/$Common/UI_TurntableSpecialLight_eff.prefab";
inline constexpr const char* EffTurntableNormalLight =
    "arts/effect/$2d_prefeb/$Common/UI_TurntableNormalLight_eff.prefab";
// The guide templates sit one folder deeper, in $guide below $Common. A path put together from the
// $Common folder and a file name alone would miss them.
inline constexpr const char* EffFingerGuide = "arts/effect/$2d_prefeb/$Common/$guide/UI_FingerGuide_eff.prefab";
inline constexpr const char* EffHookRewardsGuideEffPath =
    "arts/effect/$2d_prefeb/$Common/$guide/UI_HookRewardsGuideEffPath_eff.prefab";
inline constexpr const char* EffHandBookMain = "arts/effect/$2d_prefeb/$Common/UI_HandBookMain_eff.prefab";
inline constexpr const char* EffHandBookBrust = "arts/effect/$2d_prefeb/$Common/UI_HandBookBrust_eff.prefab";
inline constexpr const char* EffHandBookFull = "arts/effect/$2d_prefeb/$Common/UI_HandBookFull_eff.prefab";
// The handbook templates come in three sets, without a side, L and R, and each set has a plain, a
// Brust and a Full entry. A state added to one side needs its counterpart on the other, or the
// sides can no longer be switched together.
inline constexpr const char* EffHandBook_L = "arts/effect/$2d_prefeb/$Common/UI_HandBook_L_eff.prefab";
inline constexpr const char* EffHandBook_L_Brust = "arts/effect/$2d_prefeb/$Common/UI_HandBook_L_Brust_eff.prefab";
inline constexpr const char* EffHandBook_L_Full = "arts/effect/$2d_prefeb/$Common/UI_HandBook_L_Full_eff.prefab";
inline constexpr const char* EffHandBook_R = "arts/effect/$2d_prefeb/$Common/UI_HandBook_R_eff.prefab";
inline constexpr const char* EffHandBook_R_Brust = "arts/effect/$2d_prefeb/$Common/UI_HandBook_R_Brust_eff.prefab";
inline constexpr const char* EffHandBook_R_Full = "arts/effect/$2d_prefeb/$Common/UI_HandBook_R_Full_eff.prefab";
// Up, Down, Full and Fly are four separate templates for the same box, so moving from one to
// another means loading another path, not setting a state on a loaded object.
inline constexpr const char* EffPathBoxNumUp = "arts/effect/$2d_prefeb/$Common/UI_PathBoxNumUp_eff.prefab";
inline constexpr const char* EffPathBoxNumDown = "arts/effect/$2d_prefeb/$Common/UI_PathBoxNumDown_eff.prefab";
inline constexpr const char* EffPathBoxNumFull = "arts/effect/$2d_prefeb/$Common/UI_PathBoxNumFull_eff.prefab";
inline constexpr const char* EffPathBoxNumFly = "arts/effect/$2d_prefeb/$Common/UI_PathBoxNumFly_eff.prefab";
inline constexpr const char* EffEventIcon = "arts/effect/$2d_prefeb/$Common/UI_EventIcon_eff.prefab";
inline constexpr const char* EffHookRewards = "arts/effect/$2d_prefeb/$Common/UI_HookRewards_eff.prefab";
inline constexpr const char* EffPvpJieSuan = "arts/effect/$2d_prefeb/$Common/UI_PvpJieSuan_eff.prefab";
inline constexpr const char* EffZhuanZhi = "arts/effect/$2d_prefeb/$Common/UI_ZhuanZhi_eff.prefab";
inline constexpr const char* EffSuccessWidget = "arts/effect/$2d_prefeb/$Common/UI_SuccessWidget_eff.prefab";
inline constexpr const char* EffSelect = "arts/effect/$2d_prefeb/$Common/UI_Select_eff.prefab";
// The 3d folder is written $common, while the 2d one is $Common. Keep the case when copying a path
// from one group to the other, since a lookup that minds case takes them for different folders.
inline constexpr const char* HeroBeHitSelect = "arts/effect/3d_prefeb/$common/HeroBeHitSelect_eff.prefab";
// The 4 at the start of these four file names is literal and the same for Ice, Fire, Bio and Thro;
// only the ending tells them apart.
inline constexpr const char* Eff4AttrIce = "arts/effect/3d_prefeb/$common/4AttrIce_eff.prefab";
inline constexpr const char* Eff4AttrFire = "arts/effect/3d_prefeb/$common/4AttrFire_eff.prefab";
inline constexpr const char* Eff4AttrBio = "arts/effect/3d_prefeb/$common/4AttrBio_eff.prefab";
inline constexpr const char* Eff4AttrThro = "arts/effect/3d_prefeb/$common/4AttrThro_eff.prefab";
inline constexpr const char* EffJieSuanShiQuXuanZhong =
    "arts/effect/$2d_prefeb/$Common/UI_JieSuanShiQuXuanZhong_eff.prefab";
// Ends without .prefab, unlike the other entries, so code that cuts off or expects that ending
// must not be applied blindly to all constants.
inline constexpr const char* EffDropItemNormal = "arts/effect/3d_prefeb/$DropItem/DropItemNormal";
inline constexpr const char* EffJieSuanSoulCore = "arts/effect/$2d_prefeb/$UI_Soulcore/UI_JieSuanSoulCore_eff.prefab";
// The placeholder occurs twice and both must get the same value: 7 gives
// $soulcore_7/soulcore_7.prefab. Replacing only the first would leave {0} in the file name.
inline constexpr const char* EffSoulCore = "arts/effect/$soulcore/$soulcore_{0}/soulcore_{0}.prefab";
// One placeholder in the middle of the file name: 2 gives UI_Difficultychange_2_eff.prefab.
inline constexpr const char* EffHardMode = "arts/effect/$2d_prefeb/$Common/UI_Difficultychange_{0}_eff.prefab";
inline constexpr const char* EffSpeListBack = "arts/effect/$2d_prefeb/$Common/UI_SpeListBack_eff.prefab";
inline constexpr const char* EffSpeListFire = "arts/effect/$2d_prefeb/$Common/UI_SpeListFire_eff.prefab";
inline constexpr const char* EffSpeListGolden = "arts/effect/$2d_prefeb/$Common/UI_SpeListGolden_eff.prefab";
inline constexpr const char* EffCherish = "arts/effect/$2d_prefeb/$UI_Soulcore/UI_Cherish_eff.prefab";
inline constexpr const char* EffCherishCard = "arts/effect/$2d_prefeb/$UI_Soulcore/UI_CherishCard_eff.prefab";
inline constexpr const char* EffDrawTen = "arts/effect/$2d_prefeb/$UI_DrawCard/$Ui_DrawCardEff/UI_DrawTen_eff.prefab";
inline constexpr const char* EffActivityYoke = "arts/effect/$2d_prefeb/$UI_Skilllink/UI_ActivityYoke_eff.prefab";
inline constexpr const char* EffNormalYoke = "arts/effect/$2d_prefeb/$UI_Skilllink/UI_NormalYoke_eff.prefab";
// A literal 0 stands before the placeholder, so pass the number without padding: 3 gives
// Ef_03.prefab, while 03 would give Ef_003.prefab. The 0 also stays with two digits: 12 gives
// Ef_012.prefab.
inline constexpr const char* EffVala = "arts/effect/$2d_prefeb/$UI_Skilllink/Ef_0{0}.prefab";
inline constexpr const char* EffCherishBack = "arts/effect/$2d_prefeb/$UI_Soulcore/UI_CherishBack_eff.prefab";
inline constexpr const char* EffCherishResback = "arts/effect/$2d_prefeb/$UI_Soulcore/UI_CherishResback_eff.prefab";
inline constexpr const char* EffStrengSuccess = "arts/effect/$2d_prefeb/$UI_EquipBag/UI_StrengSuccess_eff.prefab";
inline constexpr const char* EffRedInvades = "arts/effect/3d_prefeb/$invades/AbyssGraveInvades_eff.prefab";
inline constexpr const char* EffBlueInvades = "arts/effect/3d_prefeb/$invades/BlueInvades_eff.prefab";
inline constexpr const char* EffYellowInvades = "arts/effect/3d_prefeb/$invades/Point_Invades_eff.prefab";
// Same path as EffRedInvades, so the path alone does not tell which of the two was asked for.
inline constexpr const char* EffAbyssGraveInvades = "arts/effect/3d_prefeb/$invades/AbyssGraveInvades_eff.prefab";
// The 1 in the constant's name is not the camp that is loaded. The value filled in decides: 2
// gives GuildAltar_Camp2_eff.prefab.
inline constexpr const char* EffCamp1Effect = "arts/effect/3d_prefeb/$common/GuildAltar_Camp{0}_eff.prefab";
inline constexpr const char* EffIconPrefab = "arts/effect/$2d_prefeb/$Common/UI_IconPrefab_eff.prefab";
// Takes a whole file name without its ending: HeroBeHitSelect_eff gives exactly the path of
// HeroBeHitSelect above. A name that already ends in .prefab would get the ending twice.
inline constexpr const char* EffCommonRes = "arts/effect/3d_prefeb/$common/{0}.prefab";
// Points to the character folders, not to arts/effect, so a filter on that prefix would leave
// these templates out. The name is filled in without .prefab here too.
inline constexpr const char* EffDropRes = "arts/character/prefab/$drop/{0}.prefab";
inline constexpr const char* EffShiQuButton = "arts/effect/$2d_prefeb/$Common/UI_ShiQuButton_eff.prefab";
inline constexpr const char* EffShiQuTop = "arts/effect/$2d_prefeb/$Common/UI_ShiQuTop_eff.prefab";
inline constexpr const char* EffShiQuMiddle = "arts/effect/$2d_prefeb/$Common/UI_ShiQuMiddle_eff.prefab";
inline constexpr const char* EffTalentTreeClose = "arts/effect/$2d_prefeb/$Common/UI_TalentTreeClose_eff.prefab";
inline constexpr const char* EffTalentTreeActive = "arts/effect/$2d_prefeb/$Common/UI_TalentTreeActive_eff.prefab";
// Not a ready path, unlike EffTalentTreeClose and EffTalentTreeActive: 1 gives
// UI_Talenttree_activation_1_eff.prefab. The small t in tree differs from theirs and has to stay.
inline constexpr const char* EffTalentTree = "arts/effect/$2d_prefeb/$Common/UI_Talenttree_activation_{0}_eff.prefab";

}  // namespace EffectPathConst
