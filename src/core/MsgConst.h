#pragma once

#include "lang/Lang.h"

// Events of the application, the connections and fights. 189, 190 and 220 have two names each: one event, so never
// switch over both.
NAMED_ENUM(MsgConst,
           // Application flow
           Msg_ShowLogo = 0, Msg_GoToLogin, Msg_GoMainCity,
           // Monsters, role creation and hero arrival
           Msg_MonsterDie = 3, Msg_MonsterCreated, Msg_ToRoleCreate, Msg_HeroArriveTargetPos,
           // Keep-alive and relogin
           Msg_KeepAlive_TryRelogin = 7, Msg_KeepAlive_ReloginOK, Msg_KeepAlive_ReloginFailed, Msg_KeepAlive_Ack,
           // Servers, account and roles
           Msg_ConnectServer = 11, Msg_ServerRegister, Msg_ServerAuth, Msg_ServerList, Msg_ServerLogin,
           Msg_BattleSceneReLogin, Msg_Logout, Msg_ServerRoleLogin, Msg_ServerCreateRoleEcho, Msg_SaveRoleInfo,
           Msg_ServerRoleListEcho, Msg_ServerLoadRoleData, Msg_ServerLoginEnterEcho, Msg_ServerRoleDelete,
           Msg_ServerRoleDeleteEcho, Msg_ServerLoginOut, Msg_ServerLoginOutEcho, Msg_ServerLoginBattleServ,
           Msg_AccLoginElseWhere, Msg_JoinBattle, Msg_ServerRoleInfoChange, Msg_ServerRoleLevelUp,
           // Interaction, QTE, climbing and screen effects
           Msg_StartInterac = 33, Msg_StartInterac_HideUI, Msg_StartInterac_NormalUI, Msg_ShowSceneIntro, Msg_EndQTE,
           Msg_EnterInteracArea, Msg_ExitInteracArea, Msg_EndClimb, Msg_QTE_Slider_Enter, Msg_QTE_Slider_Exit,
           Msg_QTE_Slider_Success, Msg_QTE_Slider_Fail, Msg_Blood_Screen, Msg_BeginLastQTE,
           // Riding, death and rebirth, monster hurt, break phases
           Msg_Riding_Down_Finish = 47, Msg_Riding_Up_Finish, Msg_Player_Dead, Msg_Player_Reborn,
           Msg_MonsterBeHurt = 52, Msg_StartBS, Msg_EndBS, Msg_StartBS_UI, Msg_EndBS_UI, Msg_PlayerReborn,
           // Chapter activity, border, login reward, tower doors
           Msg_ChapterActivityOpen = 58, Msg_GreedBorderGetInfo, Msg_GreedBorderRefresh, Msg_LoginRewardEcho,
           Msg_TOSAInfo, Msg_TOSA_EnterDoor1, Msg_TOSA_EnterDoor2, Msg_TOSA_EnterDoor3,
           // Editor links
           Msg_FromSceneEditor = 66, Msg_ToSceneEditor, Msg_FromActionEditor,
           // Chat, node window, quests
           Msg_ChatMsgRecv = 69, Msg_ChatChannelChange, Msg_ChatRoleSearch, Msg_ChatScreenClose, Msg_NodeWindowClose,
           Msg_QuestCompleted,
           // UI guide and main-city icons
           UIGuideNotifyEventStart = 75, UIGuideNotifyEventEnd, Msg_MainCityIconUnLock,
           // PVE arena and mystery room
           Msg_PVEGetArenaInfo = 78, Msg_PVEArenaMatchRes, Msg_PVEArenaStartRes, Msg_PVEArenaResultTrap,
           Msg_ECLeaveMysteryRoomRes,
           // Combat tutorial
           Msg_FightGuideMove = 83, Msg_FightGuidePuGong, Msg_FightGuideJiaoHu, Msg_FightGuideFighting,
           Msg_FightGuideDodge, Msg_FightGuideHeavy, Msg_FightGuideTrap, Msg_FightGuideGrab, Msg_FightGuideHurt,
           Msg_FightGuideRide, Msg_FightGuideBlock, Msg_FightGuideBianShen, Msg_FightGuideGhost, Msg_FightGuideGo,
           Msg_FightGuideMoved, Msg_FightGuideDodgeAdd, Msg_FightGuideBlockAdd, Msg_FightGuideHeavyHitAdd,
           Msg_FightGuideGrabAdd, Msg_FightGuideHurtAdd, Msg_FightGuideHideInfo, Msg_FightGuideBoss, Msg_FightGuideQTE,
           Msg_FightGuideSeniorDodge, Msg_FightGuideCombo1Step1 = 108, Msg_FightGuideCombo1Step2,
           Msg_FightGuideCombo2Step1, Msg_FightGuideCombo2Step2, Msg_FightGuideCombo2Step3,
           // Demo boss, road points, NPC talk, navigation
           Msg_DemoBossAppear = 113, Msg_DemoBossTailHall, Msg_DemoBossTailFallDown, Msg_DemoBossKilled,
           Msg_ArriveRoadPoint, Msg_DisplayNPCTalk, Msg_NavMoveEnd,
           // World boss, ships, battles, monster health
           Msg_UpdateBossHp = 120, Msg_CreateWorldBoss, Msg_ReceiveInvite, Msg_BatteryDestroyed,
           Msg_WorldBossRankInfoUpdated, Msg_UpdateShipHp, Msg_StartBattle, Msg_FinishBattle, Msg_MonsterMiddleHp,
           Msg_MonsterLowHp,
           // Loading tips, script, equipment and bag, power, level start, plot dialogue
           Msg_LoadingTipBox = 130, Msg_LUA, Msg_EquipChange, Msg_BagAddItem, Msg_BagDelItem, Msg_BuyPowerRes,
           Msg_LevelStart, Msg_PlotBaseDialogStart, Msg_PlotBaseDialogEnd,
           // Connection
           Msg_ConnectOK = 139, Msg_ConnectFail, Msg_ConnectMiss, Msg_MyMessage,
           // Action and story QTE
           Msg_Action_QTE_Success = 143, Msg_Acion_QTE_Fail, Msg_Story_QTE_Success, Msg_Story_QTE_Fail,
           // Combat tutorial steps done
           Msg_FightGuideCombo1Step1Done = 150, Msg_FightGuideCombo1Step2Done, Msg_FightGuideCombo2Step1Done,
           Msg_FightGuideCombo2Step2Done, Msg_FightGuideCombo2Step3Done,
           // Login sync, camera drag, combo, red points, energy, NPC talk, movies, language
           Msg_SyncLoginRoleInfoToSrv = 155, Msg_EnableCameraDrag, Msg_UnableCameraDrag, Msg_ComboNumber,
           Msg_EndBSImmediately, Msg_UpdateMaincityRedPoint, Msg_EnergyMax, Msg_OnNpcTalk, Msg_PlayMovieFinish,
           Msg_CameraDragStart, Msg_CameraDragNone, Msg_LanguageWordsSwitch,
           // Combat tutorial of the second job
           Msg_FightGuideCombo2Step1_1002 = 167, Msg_FightGuideCombo2Step2_1002, Msg_FightGuideCombo2Step3_1002,
           Msg_FightGuideCombo2Step1Done_1002, Msg_FightGuideCombo2Step2Done_1002, Msg_FightGuideCombo2Step3Done_1002,
           Msg_FightGuideGun_1002,
           // Jobs, transactions, camera lock, levels, pick-up, server entry, settings and account
           Msg_OnRoleSwitchJob = 175, Msg_OnAddTransactionInfo, Msg_CameraChangeLock, Msg_CameraChangeFree,
           Msg_Level_Loading_Finish, Msg_StartLevel, Msg_EndLevel, Msg_PickItem, Msg_PlayPickItem, Msg_ChangeLockTarget,
           Msg_EnterServer, Msg_Sync, Msg_GetRoleData, Msg_AutoPickItem, Msg_SoundVolumeSettingChange,
           Msg_ChangePassword = Msg_SoundVolumeSettingChange, Msg_BGMVolumeSettingChange,
           Msg_ChangeName = Msg_BGMVolumeSettingChange, Msg_SpecialEventLoadSuccess,
           // World map, chests, card draws, camps, models, battle state, monsters
           Msg_WorldMapZoom = 192, Msg_WorldMapClickLevel, Msg_ChangeWorldSignal, Msg_ChestHideStateChange,
           Msg_ChestLockStateChange, Msg_GetDrawCardRes, Msg_CampMonsterDie, Msg_ModelLoadSuccess, Msg_DefBossBattle,
           Msg_BreakSceneObject, Msg_BattleStateChange, Msg_YokeAniFinish, Msg_YokeSkillStateExit, Msg_MonsterAction,
           Msg_GuideEvent, Msg_CampSelectingStart, Msg_CampSelectingBreak, Msg_CampSelectingFinish,
           Msg_CampSelectSucceed, Msg_ChangeBattleUIStyle, Msg_MonsterStartFight, Msg_SwitchNormal,
           // Rank refresh, server selection, connections, sacrifice, word filter
           Msg_RefreshUIInvadeRank = 214, Msg_RefreshUICOGRank, Msg_SelectServer, Msg_CancelServerQueue,
           Msg_OnConnectFinished_PVP, Msg_StartInterac_Hidesacrifice, Msg_StartInterac_Showsacrifice,
           Msg_StopConnection = Msg_StartInterac_Showsacrifice, Msg_BadwordsTest,
           // Seasons, rankings, collections and drops
           Msg_InvadeSeasonInfo = 222, Msg_COGRankReward, Msg_EndlessSeason, Msg_EndlessRank, Msg_GuildRank,
           Msg_CombatRank, Msg_TeamBattleRank, Msg_HandbookInfo, Msg_TeamBattleSeasonInfo, Msg_RoleActionState,
           Msg_OpenCollectionRes, Msg_RandomDiceRes, Msg_TombFinishRes, Msg_RefreshDrawCardPoolRedPoint,
           Msg_HandBookCollectRewardSuccess, Msg_TTOBBossDrop, Msg_LevelLost, Msg_FoeFinishDrop,
           Msg_TriggerAwakeMonsterEvent, Msg_CheckMonsterInfoEvent, Msg_SacrificialRes, Msg_DefBossFinishRes,
           Msg_HandbookCollectMaterial, Msg_TeamBattleLastSeasonInfo, Msg_BattleDropRes,
           // End marker and account binding
           Msg_Max = 247, Msg_BindAppleGameCenterPlayerID);
