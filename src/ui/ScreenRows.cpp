/*
 * Keeps the table that ties each screen's name to its class and its flags, and the ways to look a
 * row up. The table is fixed when the program is built and never changes, so that pointers and
 * spans into it hold for the whole run. Find goes by name through an index made at its first use,
 * OfClass walks the rows by class name, and the template Of in the header builds on OfClass and
 * remembers the answer for each class. AddControls goes through the same rows and hands on the
 * component types of their classes. No screen is made here: a row only carries the function that
 * can do it.
 */
#include "ui/ScreenRows.h"

#include <string>
#include <unordered_map>

#include "engine/template/ComponentNames.h"

namespace QevSDK {
// These two have to be declared ahead, inside their namespace. The other rows declare their class
// on the spot by writing "class X" within Built, but that puts a new name into the namespace
// around the table, which is the global one. A qualified name such as QevSDK::QevLoginScreen can't
// be introduced that way, so the row can only use it once it is known. Another screen class that
// lives in a namespace needs a line like these.
class QevLoginScreen;
class QevUserCenterScreen;
}  // namespace QevSDK

// One line a screen, in the order of their looking up.
// Not in a namespace: the classes are declared right here.
using enum ScreenRow::Flag;
template <class T>
constexpr ScreenRow::Class Withheld = {TypeName<T>(), nullptr, &ControlOf<T>};  // nobody is let in yet
// A row needs only the declared class, since it holds just a name and two function addresses.
// MakeScreen and ControlOf are merely declared in the header, so each class named with Built must
// have both defined somewhere, or the program won't link. Inside a namespace "class TaskScreen"
// would mean another class, without those definitions. Flags add up as bits: Post | SafeAreaScale
// | NoMCamera is 1 + 64 + 128 = 193, and a row that leaves them out has 0. The row of the world
// map has {} for its class, hence neither make nor control.
static constexpr ScreenRow kRows[] = {
    {"$TaskPanelScreen/TaskPanelScreen.prefab", Built<class TaskScreen>, Post | NoMCamera},
    {"$EquipBagScreen/EquipBagScreen.prefab", Built<class EquipBagScreen>, Post | SafeAreaScale | NoMCamera},
    {"$EquipBagScreen/BagRoleInfo.prefab", Built<class BagRoleInfo>, NoMCamera},
    {"$MainCityScreen/MainCityScreen.prefab", Built<class MainCityScreen>, Post | Loaded | NoMask | NoScale},
    {"$StartScreen/StartScreen.prefab", Built<class StartScreen>},
    {"$Login/LoginScreen.prefab", Built<class LoginScreen>, Post},
    {"TestOverScreen", Built<class TestOverScreen>},
    {"$StoryLevel2Screen/StoryLevelScreen2.prefab", Built<class StoryLevelScreen2>},
    {"$FightUICommon/FightUICommon.prefab", Built<class FightUICommonPanel>, Post | NoMask | NoScale},
    {"$GuideFightingScreen/GuideFightingScreen.prefab", Built<class GuideFightingPanel>, NoMask | NoScale},
    {"$InstanceResultScreen/InstanceResultScreen.prefab", Built<class InstanceResultScreen>},
    {"$QTEScreen/QTEScreen.prefab", Built<class QTEScreenPanel>, NoMask},
    {"$MailScreen/MailScreen.prefab", Built<class MailScreen>},
    {"$WorldMapScreen/WorldMapScreen.prefab", {}},
    {"$StrengthenScreen/StrengthenScreen.prefab", Built<class StrengthenScreen>, NoMCamera},
    {"$ChatScreen/NewChatScreen.prefab", Built<class ChatScreen>, Post | NoMask},
    {"$FriendsScreen/FriendsScreen.prefab", Built<class FriendScreen>},
    {"$SkillScreen/NewSkillScreen.prefab", Built<class SkillScreen2>},
    {"$CompoundScreen/CompoundScreen.prefab", Built<class CompoundScreen>, NoMCamera},
    {"$EndlessCorridorScreen/EndlessCorridorScreen.prefab", Built<class EndlessCloisterScreen>},
    {"$GameOverScreen/GameOverScreen.prefab", Built<class GameOverScreen>},
    {"$MonsterSystem/MonsterEmbattleScreen.prefab", Built<class MonsterEmbattleScreen>},
    {"$EquipBagScreen/EquipWashInfoScreen.prefab", Built<class RoleBagWashInfo>},
    {"$EndlessCorridorFightingScreen/EndlessCorridorFightScreen.prefab", Built<class EndlessCloisterFightScreen>,
     NoMask},
    {"$TheTrialOfBraveScreen/TheTrialOfBraveScreen.prefab", Built<class TheTrialOfBraveScreen>},
    {"$TheTrialOfBraveScreen/TTOBTempBreakScreen.prefab", Built<class TTOBTempBreakScreen>},
    {"$TheTrialOfBraveScreen/TheTrialOfBraveStoreScreen.prefab", Built<class TheTrialOfBraveStoreScreen>},
    {"$TheTrialOfBraveFightingScreen/FightingTTOBScreen.prefab", Built<class TTOBFightUIScreen>, NoMask | Post},
    {"$TheTrialOfBraveFightingScreen/FightingTTOBDeathCD.prefab", Built<class TTOBFightDeathScreen>, NoMask},
    {"$TheTrialOfBraveFightingScreen/TTOBInstanceResultScreen.prefab", Built<class TTOBInstanceResultScreen>, NoMask},
    {"$TheTrialOfBraveScreen/TheTrialOfBraveRewardScreen.prefab", Built<class TheTrialOfBraveRewardScreen>},
    {"$NPCTalkScreen/NPCFuncScreen.prefab", Built<class NPCFuncScreen>, NoMask},
    {"$GhostAndGodScreen/GhostAndGodScreen.prefab", Built<class GhostGodScreen>, Post | NoMCamera},
    {"$ChallengeGodScreen/ChallengeGodScreen.prefab", Built<class ChallengeGodMainScreen>, Post},
    {"$ChallengeGodFightingScreen/ChallengeGodFightingScreen.prefab", Built<class ChallengeGodFightingScreen>, NoMask},
    {"$TakeOutCards/TakeOutCardsScreen.prefab", Built<class DrawCardScreen>, NoMask},
    {"$WorldBossScreen/WorldBossScreen.prefab", Built<class WorldBossScreen>},
    {"$WorldBossFightingScreen/WorldBossFighttingScreen.prefab", Built<class WorldBossFighttingScreen>, NoMask},
    {"$SettingsScreen/SettingsScreenV2.prefab", Built<class SystemSettingV2Screen>, Post},
    {"$SettingsScreen/SettingsScreen.prefab", Built<class SystemSettingScreen>, Post},
    {"$MallScreen/MallScreen.prefab", Built<class MallScreen>},
    {"$HudTextScreen/HudText.prefab", Built<class HudTextScreen>, Post | NoMask},
    {"$HealthBarScreen/MonsterHpBarPanel.prefab", Built<class MonsterHpBarScreen>, Post | NoMask},
    {"$HealthBarScreen/MonsterHpBarPanelSpecial.prefab", Built<class MonsterHpBarScreen>, Post | NoMask},
    {"$LoadingScreen/LoadingScreen.prefab", Built<class LoadingPanel>, Post},
    {"$PopDialogScreen/PopDialogScreen.prefab", Built<class PopDialogScreen>, Post | NoMask},
    {"$GetItemScreen/GetItemScreen.prefab", Built<class GetItemScreen>, Post | NoMask | NoScale},
    {"$SevenDayPartyScreen/SevenDayPartyScreen.prefab", Built<class SevenDayPartyScreen>},
    {"$PlotDialogScreen/PlotBaseDialogScreen.prefab", Built<class PlotDialogScreen>, Post | NoMask},
    {"$RoomScreen/CreateRoomInfoScreen.prefab", Built<class CreateRoomInfoScreen>, Post},
    {"$Account/AccountLogin.prefab", Built<class AccountLogin>},
    {"$HalvaneSDK/HalvaneSDKLoginScreen.prefab", Built<QevSDK::QevLoginScreen>, Post},
    {"$HalvaneSDK/HalvaneSDKUserCenterScreen.prefab", Built<QevSDK::QevUserCenterScreen>, Post},
    {"$Account/AccountRegister.prefab", Built<class AccountRegister>},
    {"$GodsFavorSalesScreen/GodsFavorSalesScreen.prefab", Built<class GodsFavorSalesScreen>, NoMCamera},
    {"$MoviePlayScreen/MoviePlayScreen.prefab", Built<class MoviePlayScreen>},
    {"$StrengthenScreen/ComposeScreen.prefab", Built<class ComposeScreen>, NoMCamera},
    {"$RoleCreateScreen/ArchiveSelectScreen.prefab", Built<class ArchiveSelectScreen>},
    {"$ChallengeGodScreen/ChallengeGodOfflineScreen.prefab", Built<class ChallengeGodOfflineMainScreen>, Post},
    {"$RoleFashionScreen/FashionSalesScreen.prefab", Withheld<class FashionSalesScreen>, Post},
    {"$ChallengeGodFightingScreen/ChallengeGodOfflineFightingScreen.prefab",
     Built<class ChallengeGodOfflineFightingScreen>},
    {"$ChallengeGodFightingScreen/ChallengeGodOfflineInstanceResultScreen.prefab",
     Built<class ChallengeGodOfflineResultScreen>, Post},
    {"$ChallengeGodScreen/ChallengeGodOfflineAdScreen.prefab", Built<class ChallengeGodOfflineAdScreen>, Post},
    {"$AchievementScreen/AchievementScreen.prefab", Built<class AchievementScreen>},
    {"$AchievementScreen/GetNewAchievementScreen.prefab", Built<class GetNewAchievementScreen>, Post | NoMask},
    {"$ChallengeGodScreen/COGScreen.prefab", Built<class COGMainScreen>, Post},
    {"$ChallengeGodScreen/COGQuickDetailScreen.prefab", Built<class COGQuickDetailScreen>, Post},
    {"$COGQuickToastScreen/COGQuickToastScreen.prefab", Built<class COGQuickToastScreen>},
    {"$GoodsADScreen/GoodsAdScreen.prefab", Built<class GoodsAdScreen>, Post | NoMask},
    {"$SoliderTaskScreen/SoliderTaskScreen.prefab", Built<class SoliderTaskScreen>, Post | NoMCamera},
    {"$ChestLotteryScreen/ChestLotteryScreen.prefab", Built<class ChestLotteryScreen>, NoMCamera},
    {"$LevelAndMap/Select_Level.prefab", Built<class LevelSelectPanel>, NoMCamera},
    {"$LevelAndMap/DailyLevelScreen.prefab", Built<class DailyLevelScreen>},
    {"$StrengthenScreen/CastingFurnaceScreen.prefab", Built<class CastingFurnaceScreen>, NoMCamera},
    {"$SkillLinkScreen/SoulCoreBag.prefab", Built<class SoulCoreBagScreen>, Post | NoMCamera},
    {"$SkillLinkScreen/SkillLinkScreen.prefab", Built<class SkillLinkScreen>, Post | NoMCamera},
    {"$ChallengeGodScreen/RoleInfoLimitScreen.prefab", Built<class RoleInfoLimitScreen>, NoMCamera},
    {"$SacrificeSaviorScreen/SacrificeSaviorScreen.prefab", Built<class SacrificeSaviorScreen>, Post | NoMask},
    {"$InstanceResultScreen/PickPanel.prefab", Built<class PickDropItemPanel>, Post | NoMask},
    {"$AreaActiveScreen/AreaActiveScreen.prefab", Built<class AreaActiveScreen>, NoMask | NoMCamera},
    {"$SkillLinkScreen/SkillTransferScreen.prefab", Built<class SkillTransferScreen>, Post},
    {"$EquipBagScreen/RuneBagInfo.prefab", Built<class RuneBagInfo>, Post | NoMask | NoMCamera},
    {"$InstanceEntranceScreen/InstanceEntranceScreen.prefab", Built<class InstanceEntranceScreen>, Post | NoMCamera},
    {"$PowerBuyScreen/PowerBuyScreen.prefab", Built<class PowerBuyScreen>},
    {"$DrawCardScreen/DrawPanel.prefab", Built<class DrawCardPanel>, Post | NoMCamera},
    {"$DrawCardScreen/DrawResPanel.prefab", Built<class DrawRewardsPanel>, Post},
    {"$RecommendScreen/RecommendScreen.prefab", Built<class RecommendScreen>, Post},
    {"$QuestScreen/QuestScreen.prefab", Built<class QuestScreen>, Post | NoMCamera},
    {"$PayShopScreen/PayShopScreen.prefab", Built<class PayShopScreen>, Post | NoMCamera},
    {"$GuildScreen/GuildScreen.prefab", Built<class GuildScreen>, Post},
    {"$GuildScreen/GuildGuideScreen.prefab", Built<class GuildGuideScreen>},
    {"$GuildHangUpScreen/GuildHangUpScreen.prefab", Built<class GuildHangUpScreen>},
    {"$ExchangeShopScreen/ExchangeShopScreen.prefab", Built<class ExchangeShopScreen>, Post | SafeAreaScale},
    {"$SocialScreen/SocialScreen.prefab", Built<class SocialScreen>, Post | Close | NoMCamera},
    {"$RoleInfoScreen/RoleInfoScreen.prefab", Built<class RoleInfoScreen>, NoMCamera},
    {"$GuildAltarScreen/GuildAltarScreen.prefab", Built<class GuildAltarScreen>},
    {"$EventScreen/EventScreen.prefab", Built<class EventScreen>, NoMCamera},
    {"$StorageScreen/StorageScreen.prefab", Built<class StorageScreen>, SafeAreaScale},
    {"$EventScreen/WebViewScreen.prefab", Built<class WebViewScreen>},
    {"$CampTipsScreen/CampTipsScreen.prefab", Built<class CampTipsScreen>},
    {"$CampScreen/CampScreen.prefab", Built<class CampScreen>, Post | NoMCamera},
    {"$CampSelectScreen/CampSelectScreen.prefab", Built<class CampSelectScreen>, NoMCamera},
    {"$CampScreen/CampConfrontationScreen.prefab", Built<class CampConfrontationScreen>},
    {"$PassportScreen/PassportScreen.prefab", Built<class PassportScreen>, NoMCamera},
    {"$FashionScreen/FashionScreen.prefab", Built<class FashionScreen>, Pre | SafeAreaScale | NoMCamera},
    {"$TestScenceScreen/TestScence.prefab", Built<class TestScencePanel>},
    {"$RoomScreen/RoomScreen.prefab", Built<class RoomScreen>, Post | NoMCamera},
    {"$NoticeMessageScreen/NoticeMessageScreen.prefab", Built<class NoticeMessageScreen>, Post},
    {"$LobbyScreen/LobbyScreen.prefab", Built<class LobbyScreen>, Post},
    {"$PvpScreen/PvpMainScreen.prefab", Built<class PvpMainScreen>, Post},
    {"$PvpScreen/PvpRoomScreen.prefab", Built<class PvpRoomScreen>, Post},
    {"$PvpScreen/PvpResultScreen.prefab", Built<class PvpResultScreen>, Post},
    {"$LabourUnion/LabourUnionScreen.prefab", Built<class LabourUnionScreen>, Post},
    {"$AdvertGiftScreen/AdvertGiftScreen.prefab", Built<class AdvertGiftScreen>},
    {"$TeamBattle/TeamBattleSelectInstanceScreen.prefab", Built<class TeamBattleSelectInstanceScreen>, Post},
    {"$TeamBattle/TeamBattleInstanceInfoScreen.prefab", Built<class TeamBattleInstanceInfoScreen>, Post},
    {"$TeamBattle/InstanceRankRoom.prefab", Built<class InstanceRankRoomScreen>, Post},
    {"$TeamBattle/TeamBattleRoomScreen.prefab", Built<class TeamBattleRoomScreen>, Post},
    {"$TeamBattle/TeamBattleInstanceResultScreen.prefab", Built<class TeamBattleInstanceResultScreen>},
    {"$SkillLinkScreen/SoulCorePreviewScreen.prefab", Built<class SoulCorePreviewScreen>, Post | NoMCamera},
    {"$PopDialogProBarScreen/PopDialogProBarScreen.prefab", Built<class PopDialogProBarScreen>, Post},
    {"$ChallengeGodScreen/$RankDetailPanel/RankDetailPanel.prefab", Built<class RankDetailPanelScreen>,
     Post | SafeAreaScale | NoMCamera},
    {"$HandbookScreen/HandbookScreen.prefab", Built<class HandbookScreen>, Post | NoMCamera},
    {"$FameHallScreen/FameHallScreen.prefab", Built<class FameHallScreen>, Post},
    {"$HeadIcon/HeadIconSettingsScreen.prefab", Built<class HeadIconSettingsScreen>, Post},
    {"$AreaPizzaScreen/AreaPizzaScreen.prefab", Built<class AreaPizzaScreen>, Post},
    {"$WorldTreeReward/WorldTreeRewardScreen.prefab", Built<class WorldTreeRewardScreen>, Post},
    {"$ActivityCalendarScreen/ActivityCalendarScreen.prefab", Built<class ActivityCalendarScreen>, Post | NoMCamera},
    {"$SoulCoreLevelUpScreen/SoulCoreLevelUpScreen.prefab", Built<class SoulCoreLevelUpScreen>, Post},
    {"$OldOnesActiveScreen/OldOnesActiveScreen.prefab", Built<class OldOnesActiveScreen>, Post},
    {"$RoleLevelUpScreen/RoleLevelUpScreen.prefab", Built<class RoleLevelUpScreen>, Post},
    {"$GuideMovieScreen/GuideMovieScreen.prefab", Built<class GuideMovieScreen>, Post | NoMCamera},
    {"$PvpScreen/PvpFightScreen.prefab", Built<class PVPFightScreen>, Post},
    {"$SwitchDifficultyScreen/SwitchDifficultyScreen.prefab", Built<class SwitchDifficultyScreen>, Post | NoMCamera},
    {"$FightLevelTips/FightLevelTips.prefab", Built<class FightLevelTips>, Post},
    {"$RecCollocateScreen/RecCollocateScreen.prefab", Built<class RecCollocateScreen>, Post},
    {"$SkillDetailArea/SkillDetailArea.prefab", Built<class SkillDetailArea>, Loaded},
    {"$FalseAllComplete/FalseAllCompleteScreen.prefab", Built<class FalseAllCompleteScreen>},
    {"$RewardDisplayScreen/RewardDisplayScreen.prefab", Built<class RewardDisplayScreen>, Post | NoMCamera},
    {"$GetItemAnimeScreen/GetItemAnimeScreen.prefab", Built<class GetItemAnimeScreen>, Post},
    {"$HookRewardsScreen/HookRewardsScreen.prefab", Built<class HookRewardsScreen>, Post},
    {"$VersionActivityScreen/VersionActivityScreen.prefab", Built<class VersionActivityScreen>, Post | NoMCamera},
    {"$ChessLotteryScreen/ChessLotteryScreen.prefab", Built<class ChessLotteryScreen>, Post},
    {"$TTOBSeasonTipScreen/TTOBSeasonStartScreen.prefab", Built<class TTOBSeasonStartScreen>, Post},
    {"$TTOBSeasonTipScreen/TTOBSeasonEndScreen.prefab", Built<class TTOBSeasonEndScreen>, Post},
    {"$VersionActivityQuestScreen/VersionActivityQuestScreen.prefab", Built<class VersionActivityQuestScreen>, Post},
    {"$TeamBattleLastSeasonRankScreen/TeamBattleLastSeasonRankScreen.prefab",
     Built<class TeamBattleLastSeasonRankScreen>, Post},
    {"$TeamBattleNewSeasonScreen/TeamBattleNewSeasonScreen.prefab", Built<class TeamBattleNewSeasonScreen>, Post},
    {"$FashionPreviewScreen/FashionPreviewScreen.prefab", Built<class FashionPreviewScreen>, Post},
    {"$ChargeRewardScreen/ChargeRewardScreen.prefab", Built<class ChargeRewardScreen>, Post},
    {"$CommonScreen/SuspendTipsScreen.prefab", Withheld<class UI_SuspendTip>, NoMask | NoScale},
};

// Goes by control and not by make, so that the withheld screens are registered as well: a template
// that carries their component can then be read although nobody can open the screen by its row. A
// class that stands in two rows, as MonsterHpBarScreen does, is handed over twice, with the same
// type both times.
void ScreenRow::AddControls() {
  // By reference, as the rows are constants that need no copy. The test below is for the row with
  // {}, whose control is null and must not be called.
  for (auto& row : kRows)
    if (row.type.control) ComponentNames::AddWithFields(row.type.control());
}

// A view of the table itself, in its order and without a copy, so it costs nothing to ask for and
// stays valid. It contains the withheld rows and the one without a class too: who walks it has to
// test type.make and type.control before calling them.
std::span<const ScreenRow> ScreenRow::All() { return kRows; }

// Takes the name exactly as the table spells it, with the leading $, the folder, the ending and
// the same capitals: "MailScreen" finds nothing, "$MailScreen/MailScreen.prefab" does. An unknown
// name gives null, which the caller must test. A row that is found may still have no make. Unlike
// OfClass this can tell apart two screens that share a class.
const ScreenRow* ScreenRow::Find(std::string_view name) {
  // Built at the first call and only read afterwards. The language lets just one thread fill a
  // static local while others wait, so that no lock is needed here. The table is a compile-time
  // constant, so that even a call made while other globals are still being set up finds it
  // complete.
  static const auto index = [] {
    std::unordered_map<std::string_view, const ScreenRow*> index;
    // The keys are views of the names in the table and the values point at its rows, which outlive
    // the index. It has to be auto& for that: with a copy in the loop all pointers would be left
    // hanging. Should a name ever stand in two rows, try_emplace keeps the earlier one, the same
    // rule that OfClass follows.
    for (auto& row : kRows) index.try_emplace(row.name, &row);
    return index;
  }();
  // Looks up by the view as it is, without making a string of it. Nothing of the argument is kept,
  // so it needs to live only as long as the call.
  auto found = index.find(name);
  return found == index.end() ? nullptr : found->second;
}

// Compares with the name that TypeName gave when the row was written. Of<T> asks with the same
// function, so both sides agree however it spells a class; a name typed by hand has to match that
// spelling. The walk through all rows is cheap enough because Of<T> does it once for each class
// and keeps the result in a static. Others who call this often pay for the walk each time.
const ScreenRow* ScreenRow::OfClass(std::string_view className) {
  // The order of the rows decides where a class has several. MonsterHpBarScreen stands first with
  // MonsterHpBarPanel.prefab and then with MonsterHpBarPanelSpecial.prefab, so this returns the
  // former, and swapping the two lines would change what Of<MonsterHpBarScreen> means. The special
  // one is reached through Find.
  for (auto& row : kRows)
    if (row.type.name == className) return &row;
  // No row has this class. Of<T> turns that into a call of Give with the name of the class;
  // whoever calls OfClass directly must test for null himself.
  return nullptr;
}
