#include "app/GameComponents.h"

#include "app/AppInitializer.h"
#include "app/CGPlay.h"
#include "app/GameRunner.h"
#include "app/loading/LoadingTexts.h"
#include "app/loading/LoadingTipBox.h"
#include "battle/flow/ChestInfo.h"
#include "battle/scene/Drop.h"
#include "battle/scene/SceneEventTrigger.h"
#include "battle/scene/SoulCoreEffCtrl.h"
#include "battle/skill/DodgeCtrl.h"
#include "battle/skill/ElementResistView.h"
#include "battle/skill/HitReaction.h"
#include "content/PatchManager.h"
#include "content/PatchableLogic.h"
#include "content/ResourceManager.h"
#include "content/patch/PatchPanel.h"
#include "core/config/VersionInfo.h"
#include "engine/template/ComponentNames.h"
#include "engine/ui/Widgets.h"
#include "features/activities/ActivityPushPop.h"
#include "features/activities/events/EventPageAccountBind.h"
#include "features/activities/events/EventPageCommunity.h"
#include "features/activities/events/EventPageLoginTimeLimit.h"
#include "features/activities/events/EventPageNewPlayerLogin.h"
#include "features/activities/events/EventPageOfficial.h"
#include "features/activities/events/EventPageSevenDays.h"
#include "features/activities/events/EventPageSurvey.h"
#include "features/activities/lotteries/DiceLotteryPanel.h"
#include "features/activities/lotteries/TurntableLotteryPanel.h"
#include "features/activities/version/WorldTreeParts.h"
#include "features/challenges/camps/CampSelectPoint.h"
#include "features/challenges/camps/CampTipsScreen.h"
#include "features/challenges/worldboss/WorldBossPanels.h"
#include "features/chapters/DiceRotate.h"
#include "features/chapters/InvadesPointCtrl.h"
#include "features/chapters/SceneHintTexCtrl.h"
#include "features/chapters/TrialRoomPanel.h"
#include "features/chapters/modes/HardModeTips.h"
#include "features/chapters/worldmap/ChapterLevelMap.h"
#include "features/chapters/worldmap/WorldMapAudioManager.h"
#include "features/chapters/worldmap/WorldMapDrag.h"
#include "features/chapters/worldmap/WorldMapProperty.h"
#include "features/chapters/worldmap/WorldmapControl.h"
#include "features/chapters/worldmap/WorldmapEffectControl.h"
#include "features/city/MainCityKeys.h"
#include "features/city/MainCitySacrificeRedemptionEffCtrl.h"
#include "features/city/MainCityTimeGemCtrl.h"
#include "features/city/MainCityTimeLineCtrl.h"
#include "features/city/NpcFunctionIcons.h"
#include "features/city/OtherPlayerAI.h"
#include "features/city/PartyDailyRewardPushPop.h"
#include "features/draws/CardFlipCtrl.h"
#include "features/draws/CardPoolItem.h"
#include "features/draws/DrawResCard.h"
#include "features/draws/ExchangeDrawTicket.h"
#include "features/draws/KyvShopUIDropItem.h"
#include "features/friends/chat/ChannelPanels.h"
#include "features/guide/GoDialogHintPublic.h"
#include "features/guide/GuideMgr.h"
#include "features/guide/HelpTipsControl.h"
#include "features/guild/GuildAltar.h"
#include "features/guild/LabourUnionManager.h"
#include "features/guild/LabourUnionMember.h"
#include "features/guild/chat/BroadcastControl.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/equips/EquipDrawingInfo.h"
#include "features/items/equips/StrengthenPages.h"
#include "features/quests/AllCompleteTip.h"
#include "features/quests/tasks/TaskTrackScreen.h"
#include "features/rooms/InviteMessagePopupControl.h"
#include "features/rooms/lobby/AllRoomLobbyPanel.h"
#include "features/rooms/ranked/InstanceRankLobbyPanel.h"
#include "features/rooms/ranked/InstanceRankMultiPanel.h"
#include "features/rooms/ranked/InstanceRankPassInfo.h"
#include "features/shop/CommonBuyItem.h"
#include "features/shop/DreamDailyPanel.h"
#include "features/shop/pay/JewelBuyTimeTips.h"
#include "features/shop/pay/PayEffControl.h"
#include "features/skills/SkillPlayMovie.h"
#include "features/skills/YokeSkillMgr.h"
#include "features/skills/talents/SkillLeafRootItem.h"
#include "features/skills/talents/SkillTreeControl.h"
#include "features/soulcores/SkillLInkTips.h"
#include "features/soulcores/bag/SoulCoreBagEquip.h"
#include "features/trial/BossRushLobbyPanel.h"
#include "features/trial/TheTrialOfBraveBuffItem.h"
#include "features/trial/TheTrialOfBraveFriendItem.h"
#include "features/trial/TheTrialOfBraveTips.h"
#include "features/versus/InitPVPInfo.h"
#include "features/versus/PVPRewardPushPop.h"
#include "features/versus/PVPRoomPanel.h"
#include "features/versus/PvpLobbyPanel.h"
#include "features/versus/team/TeamBattleLobbyPanel.h"
#include "features/versus/team/TeamBattleRoomItem.h"
#include "features/versus/team/TeamBattleRoomPanel.h"
#include "fx/EffectComponents.h"
#include "fx/LookAtTarget.h"
#include "player/MecAnimCtrl.h"
#include "player/NormalAnimCtrl.h"
#include "player/input/ESCBtn.h"
#include "player/input/Input_Ctr.h"
#include "player/input/Input_Floor.h"
#include "player/input/JoystickView.h"
#include "story/CameraPathData.h"
#include "story/StoryComponents.h"
#include "tools/sandbox/TestComponentNames.h"
#include "ui/BlankWhitePanel.h"
#include "ui/GameUIRoots.h"
#include "ui/KeyPanels.h"
#include "ui/ProgressBar.h"
#include "ui/TittleBar.h"
#include "ui/UINetWaitting.h"
#include "ui/UISuspendTextMgr.h"
#include "ui/WidgetTemplates.h"
#include "ui/bars/EntryShowPanel.h"
#include "ui/bars/PlayerProfile.h"
#include "ui/dialogs/CommonDialog.h"
#include "ui/dialogs/QuitAppDialog.h"
#include "ui/tips/SmallTips.h"
#include "ui/tips/SystemHelperDialog.h"
#include "ui/widgets/CameraWindow.h"
#include "ui/widgets/DragObject.h"
#include "ui/widgets/FitDisplay.h"
#include "ui/widgets/FitScreen.h"
#include "ui/widgets/LanguageSwitches.h"
#include "ui/widgets/PCWindowManager.h"
#include "ui/widgets/RawTouches.h"
#include "ui/widgets/lists/CustomScrollView.h"
#include "ui/widgets/lists/RoteScrollView.h"
#include "ui/widgets/lists/UIAdapitionGrid.h"

void AddGameComponents() {
  ComponentNames::Add<PatchManager, PatchPanel, GoToShopTipPanel, PatchableCtrl, LoadingTipBox, ProgressBar,
                      VersionInfo, AppInitializer, logo_start, GameRunner, CGPlay, CameraPathData, FullScreenLoading,
                      ResolutionSetter, SceneEventTrigger, Drop, DropStayEff, ChestInfo, ESCBtn, ExitPcPanel,
                      JiaohuPcPanel, LuckyDrawPcPanel, JoystickView, EntryShowPanel, EntryInfoShowItem>();
  ComponentNames::Add<DodgeCtrl, HitReaction, HitReactionManager, IKHitTrigger, Input_Ctr, Input_Floor, MecAnimCtrl,
                      NormalAnimCtrl>();
  ComponentNames::Add<GuildAltarCampControl, LabourUnionManager, LabourUnionMember, LabourUnionRoleInfo,
                      LabourUnionSoulcore, LabourUnionStopCameraMove, LookAtTarget2D>();
  ComponentNames::Add<MainCityTimeLineCtrl, MainCityTimeGemCtrl, MainCitySacrificeRedemptionEffCtrl, NpcDrawPcPanel,
                      OtherPlayerAI, OtherNPCPlayerAI, TaskTrackScreen, SetLabelLanguage, SwitchLabelText,
                      UIAdapitionWidget, SkillPlayMovie, WorldTreeDrag>();
  ComponentNames::Add<CampSelectPoint, CampTips, WorldBossDPSItemControl, WorldBossFighttingTopDPSControl,
                      WorldBossFighttingRepairTipsControl, WorldBossFighttingInstanceResultControl,
                      WorldBossFighttingGoldLevelUpTipsControl>();
  ComponentNames::Add<AdjustUIRoot, PCWindowManager, SoulCoreEffCtrl, SoulcoreCollision>();
  ComponentNames::Add<CameraWindow, CardFlipCtrl, CardPoolItem, CustomItem, DragObject, DreamDailyPanel, FitDisplay,
                      KyvShopUIDropItem, PayEffControl>();
  ComponentNames::Add<BroadcastControl, WorldChatPanel, GuildChatPanel, CampChatPanel, SystemChatPanel,
                      InstanceRankMultiPanel>();
  ComponentNames::Add<WorldmapControl, WorldmapEffectControl, WorldMapProperty, WorldMapDrag, WorldMapSun,
                      WorldMapAudioManager, WorldMapAudioPoint, ChapterLevelMap, ChapterLevelMapItem, HardModeTips,
                      RoteTempItem>();
  ComponentNames::Add<TheTrialOfBraveTips, TTOBchannelItem, TheTrialOfBraveBuffSmallItem>();
  for (auto* type : {&ComponentType::Of<GameUIRoots>(),
                     &ComponentType::Of<TittleBar>(),
                     &ComponentType::Of<UISuspendTextMgr>(),
                     &ComponentType::Of<BlankWhitePanel>(),
                     &ComponentType::Of<ItemShowCompent>(),
                     &ComponentType::Of<CommonBuyItem>(),
                     &ComponentType::Of<CommonDialog>(),
                     &ComponentType::Of<QuitAppDialog>(),
                     &ComponentType::Of<NetMissDialog>(),
                     &ComponentType::Of<ElementResistView>(),
                     &ComponentType::Of<SceneHintTexCtrl>(),
                     &ComponentType::Of<GuideMgr>(),
                     &ComponentType::Of<GoDialogHintPublic>(),
                     &ComponentType::Of<GoDialog_demohint_1>(),
                     &ComponentType::Of<HelpTipsControl>(),
                     &ComponentType::Of<ExchangeDrawTicket>(),
                     &ComponentType::Of<JewelBuyTimeTips>(),
                     &ComponentType::Of<DrawResCard>(),
                     &ComponentType::Of<DiceRotate>(),
                     &ComponentType::Of<InvadesPointCtrl>(),
                     &ComponentType::Of<TrialRoomPanel>(),
                     &ComponentType::Of<SkillLInkTips>(),
                     &ComponentType::Of<YokeSkillMgr>(),
                     &ComponentType::Of<SkillLeafItem>(),
                     &ComponentType::Of<JobChangeItemControl>(),
                     &ComponentType::Of<SoulCoreBagEquipControl>(),
                     &ComponentType::Of<DrawingBagInfoControl>(),
                     &ComponentType::Of<NpcFunctionIconsControl>(),
                     &ComponentType::Of<PlayerProfileControl>(),
                     &ComponentType::Of<PartyDailyRewardPushPop>(),
                     &ComponentType::Of<ActivityPushPop>(),
                     &ComponentType::Of<MainCityRoulette>(),
                     &ComponentType::Of<AllCompleteTip>(),
                     &ComponentType::Of<TaskTrackControl>(),
                     &ComponentType::Of<InviteMessagePopupControl>(),
                     &ComponentType::Of<OnPenetrateEventComponet>(),
                     &ComponentType::Of<InstanceRankPassInfo>(),
                     &ComponentType::Of<PVPRewardPushPop>(),
                     &ComponentType::Of<InitPVPInfo>(),
                     &ComponentType::Of<StrengthenWsControl>(),
                     &ComponentType::Of<StrengthenRfControl>(),
                     &ComponentType::Of<GemInlayScreenControl>(),
                     &ComponentType::Of<GemPlateScreenControl>()})
    ComponentNames::AddWithFields(*type);
  for (auto* lobby : {&ComponentType::Of<AllRoomLobbyPanel>(), &ComponentType::Of<AllRoomItem>(),
                      &ComponentType::Of<BossRushLobbyPanel>(), &ComponentType::Of<BossRushRoomItem>(),
                      &ComponentType::Of<TeamBattleLobbyPanel>(), &ComponentType::Of<TeamBattleRoomItem>(),
                      &ComponentType::Of<TeamBattleRoomPanel>(), &ComponentType::Of<PvpLobbyPanel>(),
                      &ComponentType::Of<PvpRoomItem>(), &ComponentType::Of<InstanceRankLobbyPanel>(),
                      &ComponentType::Of<InstanrankRoomItem>(), &ComponentType::Of<PVPRoomPanel>()})
    ComponentNames::AddWithFields(*lobby);
  for (auto* page : {&ComponentType::Of<EventPageNewPlayerLogin>(), &ComponentType::Of<EventPageLoginTimeLimit>(),
                     &ComponentType::Of<EventPageSevenDays>(), &ComponentType::Of<EventPageCommunity>(),
                     &ComponentType::Of<EventPageOfficial>(), &ComponentType::Of<EventPageSurvey>(),
                     &ComponentType::Of<EventPageAccountBind>()})
    ComponentNames::AddWithFields(*page);
  ComponentNames::AddWithFields(ComponentType::Of<TurntableLotteryPanel>());
  ComponentNames::AddWithFields(ComponentType::Of<DiceLotteryPanel>());
  AddTestComponents();
  ScreenRow::AddControls();
  ComponentNames::AddWithFields(ComponentType::Of<SystemHelperDialog>());
  AddEffectComponents();
  AddStoryComponents();
  ResourceManager::makeMissing = &WidgetTemplates::Make;
}
