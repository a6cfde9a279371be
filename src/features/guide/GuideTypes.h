#pragma once
#include "lang/Types.h"

// What lets a tutorial ring begin, ...
enum class GuideStartType : int32 {
  GuideStartType_LastComplete = 1,
  GuideStartType_Level,
  GuideStartType_EnterInstance,
  GuideStartType_Event,
  GuideStartType_PreGuide,
  GuideStartType_TaskId,
  GuideStartType_ChapterStarNumber,
  GuideStartType_CheckEquipInBag,
  GuideStartType_JobAndLevel,
  GuideStartType_JobAndPreGuide,
  GuideStartType_Charge,
  GuideStartType_FirstOpenBlackMarket,
  GuideStartType_Energy,
  GuideStartType_GhostGodCanStarUp = 15,
  GuideStartType_GhostGodCanLevelUp,
  GuideStartType_GoldNotEnough,
  GuideStartType_PassLevel3Star,
  GuideStartType_NotPassLevel3Star,
  GuideStartType_ChapterRewardIsGot,
  GuideStartType_PVEArena_Lose,
  GuideStartType_EnterInst_LevelNotEnough,
  GuideStartType_PVEArena_BattleFinish,
  GuideStartType_Instance_Finish_Successed,
  GuideStartType_Enter_MainCity,
  GuideStartType_Instance_Finish_Failed,
  GuideStartType_First_Get_Special_Equip,
  GuideStartType_Open_TrePanel,
  GuideReturnMainScreen,
  GuideStartType_OpenSkillPanel,
  GuideStartType_TaskClickGo,
  GuideStartType_OnHelpTipsClose,
  GuideStartType_OnFirstLuckyDraw,
  GuideStartType_OnOpenUI,
  GuideStartType_All
};

// ... and what ends a step of it.
enum class GuideEndType : int32 {
  GuideEndType_Click = 1,
  GuideEndType_LevelState,
  GuideEndType_Event,
  GuideEndType_IsEquip,
  GuideEndType_ChapterRewardIsGot,
  GuideEndType_MailIsGot,
  GuideEndType_GGDrawCard,
  GuideEndType_TaskCanCommit,
  GuideEndType_FirstChargeRes,
  GuideEndType_DialogEnd,
  GuideEndType_UIOpen,
  GuideEndType_ReturnMessageFromSence,
  GuideEndType_CheckRolePosition,
  GuideEndType_RegisterSuccess,
  GuideEndType_CheckAreaActive,
  GuideEndType_EndWorldMap,
  GuideEndType_OneDraw,
  GuideEndType_PlayMovie,
  GuideEndType_All
};
