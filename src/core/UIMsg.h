#pragma once

#include "lang/Lang.h"

// Events of features and their screens.
NAMED_ENUM(
    UIMsg,
    // Mail, shop page and card draw
    Mail_HandleMailList = 1, Mail_HandleDeleteMail, Mail_HandleGetMailRewards, Shop_JumpPage,
    DrawCard_CustomItem_Center, DrawCard_GetTotalReward, DrawCard_RefreshUi,
    // Guild
    Guild_Info = 8, Guild_List, Guild_Search, Guild_Exit, Guild_Notice_Change, Guild_Create, Guild_Select,
    Guild_Member_Add, Guild_Member_Reduce, Guild_Member_Select, Guild_Member_InfoChange, Guild_Apply_Add,
    Guild_Apply_Reduce, Guild_Apply, Guild_Apply_Option, Guild_Camp_Change,
    // Chat
    Chat_MsgTrap = 24, Chat_Player_Select, Chat_Player_Msg_Confirm, Chat_RoomMsgTrap,
    // Guild rewards, altar and plunder
    Guild_HUReward_List = 28, Guild_HUReward_Get, Guild_HUReward_GetHelp, Guild_Altar_Info, Guild_Altar_StateChange,
    Guild_Altar_OccupyFinish, Guild_OtherRoleInfo, Guild_Plunder,
    // Quests
    Quest_LoadSuccess = 36, Quest_DailyChest_Reward, Quest_DailyChest_Select, Quest_Info_Change, Quest_Reward,
    Quest_Chapter_Unlock, Quest_SevenQuest_Reward, Quest_SevenChest_Reward,
    // Shops, exchange, lotteries, packages, funds and month cards
    Shop_GetSaleShopInfo = 44, Shop_BuyRes, Shop_GetExchangeShop, Shop_RefreshExchangeShop, Shop_GetDailyRewards,
    Exchange_Item, RefreshExchangeItem, Shop_TurntableLotteryInfo, Shop_TurntableLotteryDraw,
    Shop_TurntableLotteryPreview, Shop_TurntableLotteryDrawRecord, Shop_DiceLotteryInfo, Shop_PushGiftInfo,
    Shop_SevenDay, Shop_DailyPackageBuy, Shop_DailyPackageGet, Shop_Fund_Buy, Shop_Fund_Reward, Shop_Fund_AllReward,
    Shop_MonthCard_Buy, Shop_MonthCard_Claim, Shop_MonthCard_Sweep, Shop_MonthCard_PriviliegeSelect,
    Shop_ChapterPackage_Buy, Shop_ChapterPackage_Select,
    // Friends
    Friend_ListGet = 69, Friend_Search, Friend_List_Add, Friend_List_Reduce, Friend_ApplyList_Add,
    Friend_ApplyList_Reduce, Friend_BlackList_Add, Friend_BlackList_Reduce, Friend_RecentChatList_LoadSuccess,
    Friend_RecentChatList_Add, Friend_AddList_Add, Friend_AddList_Reduce, Friend_RecommendList_LoadSuccess,
    Friend_Redpoint,
    // Other roles, panels, equipment, skills, soul cores, items, instances, tips, currency
    OtherRole_Info = 83, Panel_Change, Equip_Select, Equip_Puton, Equip_HideNewEquipRedPoint, Skill_Select,
    SoulCore_Select, SoulCore_HideNewSoulCoreRedPoint, Item_Select, Item_Get, Instance_Success_Finish, PopTip_Close,
    Refresh_Currency, Refresh_Item,
    // Events
    Event_PageSelect = 97, Event_RewardGot, Event_SurveyUpdate, HideDrawGuide, EventPopWindow,
    // Fashion
    Fashion_Type_Select = 102, Fashion_Quality_Select, Fashion_IsHave_Select, Fashion_Select, Fashion_Buy,
    Fashion_Dressup_Change,
    // Team battle and feedback
    TeamBattle_RoleHpChange = 108, TeamBattle_RoleDamageNumChange, Feedback_SendSuccess, Feedback_UpdateChat,
    // Rooms
    Room_ChangePanel = 112, Room_AddRoomer, Room_RemoveRoomer, Room_ReturnLastPanel, Room_CloseScreen, Room_SelectLevel,
    Room_IsReady,
    // Guild members
    Guild_ShowMemberList = 119, Guild_RefreshMemberStatus, Guild_GetGuildAllMemberState,
    // PVP opponents
    PVPOtherRole_Info = 122, PVPLuanRuReq,
    // Instance ranking
    InstanceRankGetInfo = 124, InstanceRankGetRankList, InstanceRankPassTime, InstanceRankLevelInfo,
    InstanceRankSeasonInfo, InstanceRankSynthRankList,
    // Tower mode
    TTOB_RoomIn = 130, TTOB_otherPlayerModeFinish, TTOB_otherPlayerStateSwitch, TTobSeasonInfo, TTobRankList,
    // PVP
    PVP_HandleHistoryInfo = 135, PVP_HandlePvpResult, PVP_HandlePvpClickLike, PVP_HandlePvpStartRes, PVP_SeasonInfoRes,
    PVP_HandlePVPRoleRankRes, PVP_BuffAdd, PVP_ShowTotalReward,
    // Tower coins, red points, item screen, camp, announcements
    TTOBCoinChange = 143, RedPoint_Refresh, GetItemScreenClose, Camp_UIInfoRefresh, HandleAnnouncementRes,
    // Battle pass
    Passport_Info = 148, Passport_OneQuestReward, Passport_AllQuestReward, Passport_Buy, Passport_BuyExp,
    Passport_Reward, Passport_LevelUp, Passport_QuestInfo_Trap, Passport_DailyChestReward, Passport_Select_ChestReward,
    // Activities
    Activity_ScrollList = 158, Activity_NewPlayerLoginInfo, Activity_NewPlayerLoginReward, Activity_LoginTimeLimitInfo,
    Activity_LoginTimeLimitReward, Activity_AccountBindInfo, Activity_AccountBind, Activity_AccountBindResult,
    Activity_CalendarInfo, Activity_CalendarReward, Activity_ChessPlayerMoveEnd, Activity_ChessLotteryInfo,
    Activity_ChessLottery, Activity_ChessLotteryLockReward, Activity_ChessLotteryClear, Activity_ChargeRewardInfo,
    // Packages, guide purchase, compound, head icons, hall of fame, plot dialogue, areas
    Shop_PackageInfo = 174, Shop_PackageBuy, Guide_BuyGx, Compound_Finish, HeadIcon_ChangeHeadshotSuccess,
    HeadIcon_ChangeHeadframesSuccess, HeadIcon_ChangeTitleSuccess, HeadIcon_ChangeHeadIconInHeadframesList,
    HeadIcon_UpdateNetPlayerInfo, FameHall_CompleteThumbsUp, PlotDialog_GetItemRes, Area_HandleGetAreaGift,
    Area_HandleGetAreaChest, Area_AreaTimelineStrat, Area_AreaTimelineEnd,
    // Guild list, PVP, daily box, world tree, difficulty, top tree, handbook, casting, quest tips, rewards, voice room
    HandleGuildLst = 189, PVP_SelectMirrorPlayer, PVP_PopRewardWindow, DailyBoxAccept, WorldTreeUnlock, PVP_DisConnect,
    Difficulty_Switch, CheckTopTreeChange, UpgradeTopTree, RefreshTopTreeHome, Handbook_ActiveSuccess,
    Handbook_GetChestReward, Casting_ExLvEvolutionRes, QuestGuideTips_UpdateTips, RCGetRewardRes, HandleJoinVoiceRoom,
    // Version activity, equipment tips and upgrades, tower seasons, camp confrontation
    VersionActivity = 205, VersionActivityCampScore, VersionActivityQuestInfo, VersionActivityQuestClaim,
    MainCityEquipMoreTip, EquippedUpgradeRes, TTobLastSeasonInfo, TTOBSeasonStartOpenUI, CampConfront,
    CampConfrontSelectAttackCamp, CampConfrontAttackCamp, CampConfrontCampleteAttackCamp);
