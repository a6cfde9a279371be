/*
 * Registers the game's component classes with ComponentNames, so that a text can ask for them by
 * name. AddGameComponents() goes through lists of types given as template arguments, calls further
 * registration functions and finally gives the resource manager a function of WidgetTemplates. It
 * has to run before the first text that names one of these components is used. The includes supply
 * the declarations that the lists need.
 */
#include "app/GameComponents.h"

#include "app/AppInitializer.h"
#include "app/CGPlay.h"
#include "app/GameRunner.h"
#include "app/loading/LoadingTexts.h"
#include "app/loading/LoadingTipBox.h"
#include "app/patch/PatchManager.h"
#include "app/patch/PatchPanel.h"
#include "battle/flow/ChestInfo.h"
#include "battle/scene/Drop.h"
#include "battle/scene/SceneEventTrigger.h"
#include "battle/scene/SoulCoreEffCtrl.h"
#include "battle/skill/DodgeCtrl.h"
#include "battle/skill/ElementResistView.h"
#include "battle/skill/HitReaction.h"
#include "content/PatchableLogic.h"
#include "content/ResourceManager.h"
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
#include "features/activities/lotteries/ChestRewardItem.h"
#include "features/activities/lotteries/DiceLotteryPanel.h"
#include "features/activities/lotteries/TurntableLotteryPanel.h"
#include "features/activities/version/WorldTreeParts.h"
#include "features/challenges/camps/CampSelectPoint.h"
#include "features/challenges/camps/CampTipsScreen.h"
#include "features/challenges/cloister/EndlessCloisterRoom.h"
#include "features/challenges/gods/ChallengeGodCreateTeamPanel.h"
#include "features/challenges/gods/ChallengeGodFriendList.h"
#include "features/challenges/gods/ChallengeGodResult4Role.h"
#include "features/challenges/gods/ChallengeGodSurplus.h"
#include "features/challenges/worldboss/WorldBossPanels.h"
#include "features/chapters/DiceRotate.h"
#include "features/chapters/InvadeEffectCtrl.h"
#include "features/chapters/InvadesPointCtrl.h"
#include "features/chapters/SceneHintTexCtrl.h"
#include "features/chapters/TrialRoomPanel.h"
#include "features/chapters/modes/HardModeTips.h"
#include "features/chapters/story/ChapterActivity.h"
#include "features/chapters/worldmap/ChapterLevelMap.h"
#include "features/chapters/worldmap/WorldMapAudioManager.h"
#include "features/chapters/worldmap/WorldMapDrag.h"
#include "features/chapters/worldmap/WorldMapProperty.h"
#include "features/chapters/worldmap/WorldMapScreenControl.h"
#include "features/chapters/worldmap/WorldmapControl.h"
#include "features/chapters/worldmap/WorldmapEffectControl.h"
#include "features/city/ClickedInCity.h"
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
#include "features/forge/RoleEquipPanel.h"
#include "features/forge/casting/CastingFurnaceEquipInfo.h"
#include "features/friends/RankRewardPanel.h"
#include "features/friends/chat/ChannelPanels.h"
#include "features/guide/GoDialogHintPublic.h"
#include "features/guide/GuideMgr.h"
#include "features/guide/HelpTipsControl.h"
#include "features/guild/GuildAltar.h"
#include "features/guild/LabourUnionManager.h"
#include "features/guild/LabourUnionMember.h"
#include "features/guild/chat/BroadcastControl.h"
#include "features/items/ItemPathComponent.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/equips/EquipDrawingInfo.h"
#include "features/items/equips/EquipInfoAttribute.h"
#include "features/items/equips/EquipSections.h"
#include "features/items/equips/StrengthenPages.h"
#include "features/quests/AllCompleteTip.h"
#include "features/quests/soldier/ActivityRewardsPanel.h"
#include "features/quests/tasks/TaskTrackScreen.h"
#include "features/rooms/InviteMessagePopupControl.h"
#include "features/rooms/RoomerInfoItem.h"
#include "features/rooms/hall/RoomLevelPanel.h"
#include "features/rooms/lobby/AllRoomLobbyPanel.h"
#include "features/rooms/ranked/InstanceRankLobbyPanel.h"
#include "features/rooms/ranked/InstanceRankMultiPanel.h"
#include "features/rooms/ranked/InstanceRankPassInfo.h"
#include "features/settings/GameSettingPage.h"
#include "features/shop/CommonBuyItem.h"
#include "features/shop/DreamDailyPanel.h"
#include "features/shop/pay/JewelBuyTimeTips.h"
#include "features/shop/pay/PayEffControl.h"
#include "features/skills/SkillPlayMovie.h"
#include "features/skills/YokeSkillMgr.h"
#include "features/skills/talents/SkillLeafRootItem.h"
#include "features/skills/talents/SkillTreeControl.h"
#include "features/soulcores/SkillLInkTips.h"
#include "features/soulcores/SoulCoreSkillInfoPanel.h"
#include "features/soulcores/bag/SoulCoreBagEquip.h"
#include "features/trial/BossRushLobbyPanel.h"
#include "features/trial/TheTrialOfBraveBuffItem.h"
#include "features/trial/TheTrialOfBraveDiff.h"
#include "features/trial/TheTrialOfBraveFriendItem.h"
#include "features/trial/TheTrialOfBraveTips.h"
#include "features/versus/InitPVPInfo.h"
#include "features/versus/PVPRewardPushPop.h"
#include "features/versus/PVPRoomPanel.h"
#include "features/versus/PvpLobbyPanel.h"
#include "features/versus/PvpRoleInfoItem.h"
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
#include "ui/ScreenKeys.h"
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
#include "ui/widgets/WidgetComponents.h"
#include "ui/widgets/lists/CustomScrollView.h"
#include "ui/widgets/lists/RoteScrollView.h"
#include "ui/widgets/lists/UIAdapitionGrid.h"

void AddGameComponents() {
  // No strings are passed, so the name under which a class is found has to come from the class
  // itself. Renaming a class can therefore cut it off from the texts that name it, even though the
  // program still compiles. CGPlay and GameRunner are registered here too. Several classes, such
  // as LeadsBack and Claims, have no include of their own name and arrive with another header, so
  // an include that seems to match nothing may still be needed.
  ComponentNames::Add<PatchManager, PatchPanel, GoToShopTipPanel, PatchableCtrl, LoadingTipBox, ProgressBar,
                      VersionInfo, AppInitializer, logo_start, GameRunner, CGPlay, CameraPathData, FullScreenLoading,
                      ResolutionSetter, SceneEventTrigger, Drop, DropStayEff, ChestInfo, ESCBtn, ExitPcPanel, EmptyCell,
                      LeadsBack, Beside, LeadsHome, TakesText, FindsAtOnce, ChosenFirst, PaysAgain, PaysForLuck, Claims,
                      GoesOn, JiaohuPcPanel, KeyCapSprite, LuckyDrawPcPanel, JoystickView, EntryShowPanel,
                      EntryInfoShowItem>();
  // Dodging and hit reactions together with the player's input and animation. A new component
  // needs its include above and an entry in one of these lists; the compiler doesn't report an
  // entry that was forgotten.
  ComponentNames::Add<DodgeCtrl, HitReaction, HitReactionManager, IKHitTrigger, Input_Ctr, Input_Floor, MecAnimCtrl,
                      NormalAnimCtrl>();
  // The grouping follows features only loosely: LookAtTarget2D stands among the guild's classes.
  // Search by class name before adding one, as it may already be in a list where you wouldn't
  // expect it.
  ComponentNames::Add<GuildAltarCampControl, LabourUnionManager, LabourUnionMember, LabourUnionRoleInfo,
                      LabourUnionSoulcore, LabourUnionStopCameraMove, LookAtTarget2D>();
  // GameRunner asks for MainCityTimeLineCtrl::Instance near the end of loading and goes on without
  // it if there is none. A scene that doesn't contain this component can therefore still finish
  // loading.
  ComponentNames::Add<ClickedInCity, MainCityTimeLineCtrl, MainCityTimeGemCtrl, MainCitySacrificeRedemptionEffCtrl,
                      NpcDrawPcPanel, OtherPlayerAI, OtherNPCPlayerAI, TaskTrackScreen, SetLabelLanguage,
                      SwitchLabelText, UIAdapitionWidget, SkillPlayMovie, WorldTreeDrag>();
  // Camps and the world boss. The spelling "Fightting" belongs to the class names, so a text has
  // to use it as well.
  ComponentNames::Add<CampSelectPoint, CampTips, WorldBossDPSItemControl, WorldBossFighttingTopDPSControl,
                      WorldBossFighttingRepairTipsControl, WorldBossFighttingInstanceResultControl,
                      WorldBossFighttingGoldLevelUpTipsControl>();
  ComponentNames::Add<AdjustUIRoot, PCWindowManager, SoulCoreEffCtrl, SoulcoreCollision>();
  // Plain Add, like the calls before it. Add and AddWithFields are different templates, so a class
  // that is moved to another group should stay with the same kind of call.
  ComponentNames::Add<CameraWindow, CardFlipCtrl, CardPoolItem, CustomItem, DragObject, DreamDailyPanel, FitDisplay,
                      KyvShopUIDropItem, PayEffControl>();
  // The chat panels are separate classes, and each needs its own entry; registering one doesn't
  // cover the others.
  ComponentNames::Add<BroadcastControl, WorldChatPanel, GuildChatPanel, CampChatPanel, SystemChatPanel,
                      InstanceRankMultiPanel>();
  // Mind the case of the letters: WorldmapControl and WorldmapEffectControl have a small "m",
  // WorldMapProperty and its neighbours a capital one. WorldMapScreenControl and
  // WorldMapNodeControl are not here but in the last long list, which uses AddWithFields.
  ComponentNames::Add<WorldmapControl, WorldmapEffectControl, WorldMapProperty, WorldMapDrag, WorldMapSun,
                      WorldMapAudioManager, WorldMapAudioPoint, ChapterLevelMap, ChapterLevelMapItem, HardModeTips,
                      RoteTempItem>();
  // TheTrialOfBraveDiff is registered further down, through AddWithFields.
  ComponentNames::Add<TheTrialOfBraveTips, TTOBchannelItem, TheTrialOfBraveBuffSmallItem>();
  // From here on the lists go through AddWithFields. Two of these classes are used by GameRunner
  // directly: it clears TittleBar before the screens of a new scene open, and asks GuideMgr
  // whether a guide is running before the hero may rest.
  ComponentNames::AddWithFields<
      GameUIRoots, TittleBar, UISuspendTextMgr, BlankWhitePanel, ItemShowCompent, CommonBuyItem, CommonDialog,
      QuitAppDialog, NetMissDialog, ElementResistView, SceneHintTexCtrl, GuideMgr, GoDialogHintPublic,
      GoDialog_demohint_1, HelpTipsControl, ExchangeDrawTicket, JewelBuyTimeTips, DrawResCard, DiceRotate,
      InvadesPointCtrl, TrialRoomPanel, SkillLInkTips, YokeSkillMgr, SkillLeafItem, JobChangeItemControl,
      SoulCoreBagEquipControl, DrawingBagInfoControl, NpcFunctionIconsControl, PlayerProfileControl,
      PartyDailyRewardPushPop, ActivityPushPop, MainCityRoulette, AllCompleteTip, TaskTrackControl,
      InviteMessagePopupControl, OnPenetrateEventComponet, InstanceRankPassInfo, PVPRewardPushPop, InitPVPInfo,
      StrengthenWsControl, StrengthenRfControl, GemInlayScreenControl, GemPlateScreenControl>();
  // Lobby panels stand beside their room items. The items are classes of their own and need
  // entries too, or a text that names one would not find it. The prefixes PVP and Pvp both occur
  // and are not interchangeable.
  ComponentNames::AddWithFields<AllRoomLobbyPanel, AllRoomItem, BossRushLobbyPanel, BossRushRoomItem,
                                TeamBattleLobbyPanel, TeamBattleRoomItem, TeamBattleRoomPanel, PvpLobbyPanel,
                                PvpRoomItem, InstanceRankLobbyPanel, InstanrankRoomItem, PVPRoomPanel>();
  // One entry for each event page included above. A further page takes both steps, the include and
  // the entry.
  ComponentNames::AddWithFields<EventPageNewPlayerLogin, EventPageLoginTimeLimit, EventPageSevenDays,
                                EventPageCommunity, EventPageOfficial, EventPageSurvey, EventPageAccountBind>();
  // ChestRewardItem is included from the same folder as these two but is registered in the next
  // list.
  ComponentNames::AddWithFields<TurntableLotteryPanel, DiceLotteryPanel>();
  // This list is in alphabetical order, unlike those above, which makes it easy to see whether a
  // class is already there. Keep the order when adding one.
  ComponentNames::AddWithFields<
      ActivityBoxItem, ActivityRewardsPanel, CastingFurnaceEquipInfo, ChallengeGodCreateTeamControl,
      ChallengeGodCreateTeamPanel, ChallengeGodFriendItemControl, ChallengeGodFriendList, ChallengeGodFriendListControl,
      ChallengeGodResult4Role, ChallengeGodSurplus, ChestRewardItem, ChpterActivityOpenControl,
      EndlessCloisterPlayerProfile, EndlessCloisterQuick, EndlessCloisterQuickControl, EndlessCloisterRoom,
      EndlessCloisterRoomControl, EquipInfoAttribute, InvadeEffectCtrl, ItemOnePathControl, ItemPathComponent,
      PvpHistoryItem, RankUpTip, RoleBagExtendBag, RoleBagExtendValueInfo, RoleBagStrengthInfo, RoleBagSuitInfo,
      RoomLevelItem, RoomLevelPanel, RoomMemberInfo, SoulCoreMovieBloomCtrl, SystemSettingV2GraphicItem,
      TheTrialOfBraveDiff, WorldMapNodeControl, WorldMapScreenControl>();
  // The classes behind this call and the next are named inside those functions, so searching the
  // lists here doesn't find them.
  AddWidgetComponents();
  AddTestComponents();
  // A static function of ScreenRow, so no row has to exist yet.
  ScreenRow::AddControls();
  // A list of one is as valid as a long one; the template takes any number of classes.
  ComponentNames::AddWithFields<SystemHelperDialog>();
  // As above, effects and story bring their own lists. CameraPathData is an exception: it is
  // included from the story folder but registered in the first list.
  AddEffectComponents();
  AddStoryComponents();
  // Not a registration but a pointer to a function, which ResourceManager can call later. The two
  // are joined here, where both headers are included. Assigning it again simply replaces the
  // earlier value.
  ResourceManager::makeMissing = &WidgetTemplates::Make;
}
