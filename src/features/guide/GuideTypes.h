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

// What must be true of the role besides, ...
enum class GuidePreType : int32 {
  None,
  GuidePreType_Level,
  GuidePreType_PreGuide,
  GuidePreTtype_Instance,
  GuidePreTtype_Partnum
};

// ... when the whole ring counts as finished, ...
enum class GuideSaveType : int32 {
  GuideSaveType_None,    // with its last step
  GuideSaveType_Finish,  // with the end of this step
  GuideSaveType_Start    // as soon as this step is shown
};

// ... and what becomes of a step that the player has left the city with.
enum class GuideInterruptType : int32 { None, Reset, AutoFinish = 9 };

// What a step does.
enum class GuideType : int32 {
  GuideType_ArrowOnly = 1,
  GuideType_NpcOnly,
  GuideType_ArrowAndNpc,
  GuideType_ShowControls,
  GuideType_Target,
  GuideType_BagItemDataId,
  GuideType_ShowLight,
  GuideType_PressAnyKeyContinue,
  GuideType_LockScreenWhenNav,
  GuideType_NavToTarget,
  GuideType_SetRolePos,
  GuideType_PlayDialog,
  GuideType_OpenUI,
  GuideType_SendMessageToSence,
  GuideType_CheckRolePosition,
  GuideType_ClickButton,
  GuideType_GemPlateItemDataId,
  GuideType_GemInlayItemDataId,
  GuideType_ChangeMainCity,
  GuideType_AutoComplete,
  GuideType_CheckAreaActive,
  GuideType_ChangeWorldMapView,
  GuideType_LightWorldMapPoint,
  GuideType_SetCameraRo,
  GuideType_SoucoreBagItemId,
  GuideType_CallFriend,
  GuideType_DelayNext,
  GuideType_OpenHelpTips,
  GuideType_PlayDialogWithJobDOA,
  GuideType_OneDraw,
  GuideType_RuneBagItemId,
  GuideType_StrengBagItemId,
  GuideType_PlayMovie
};

// How a step names the widget that it points at.
enum class GuideControlType : int32 {
  Normal,    // path
  GridHori,  // grid, place in it, path below
  GridVert,
  WorldMapNode  // path, level
};
