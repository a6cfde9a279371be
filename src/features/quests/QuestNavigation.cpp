// Ways to where quests are done.
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/scene/SceneEventTrigger.h"
#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/TimerBehaviour.h"
#include "core/common/SceneSearch.h"
#include "core/ex/Parse.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_instance.pb.h"
#include "data/data_quest_guide.pb.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "features/activities/events/EventScreen.h"
#include "features/challenges/cloister/EndlessCloisterScreen.h"
#include "features/chapters/modes/InstanceEntranceScreen.h"
#include "features/city/MainCityScreen.h"
#include "features/city/MainCityScreenControl.h"
#include "features/city/MainCityTimeLineCtrl.h"
#include "features/city/NpcCtrl.h"
#include "features/draws/DrawCardPanel.h"
#include "features/forge/casting/CastingFurnaceScreen.h"
#include "features/friends/SocialScreen.h"
#include "features/guide/GuideTypes.h"
#include "features/quests/QuestScreen.h"
#include "features/quests/QuestTrackScreen.h"
#include "features/quests/passport/PassportInfoManager.h"
#include "features/quests/passport/PassportScreen.h"
#include "features/rooms/create/CreateRoomInfoInstanceRank.h"
#include "features/session/MultiplayManager.h"
#include "features/shop/ExchangeShopScreenControl.h"
#include "features/shop/pay/PayShopScreen.h"
#include "features/trial/TTOBManager.h"
#include "level/XoqComplexLevelConfig.h"
#include "net/NetDataMgr.h"
#include "net/send/Shop.h"
#include "net/send/TeamBattle.h"
#include "net/send/Versus.h"
#include "player/ActorCtrl.h"
#include "player/moves/MoveControl.h"
#include "ui/AllScreens.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/UISuspendTextMgr.h"

class DailyLevelScreen;
class RoomScreen;

using Data::QuestGuide;
using F = FunctionType;

namespace {

// It needs no row in the guide table: CheckFunctionOpen lets it through before the lookup, and
// NewQuestGuide fills in the walk itself.
constexpr int32 kToFirstNpc = -1;  // a way that is always there

// These numbers are compared with guide_type from the table, so neither the order nor the gap may
// change. Counting goes on from Lust at 6, which makes Treasure 7 and HighFund 19; a new kind put
// in the middle would shift the ones after it.
enum Kind {
  OpenScreen = 1,
  OpenPage,
  WalkToNpc,
  Lust = 6,
  Treasure,
  Soul,
  Friends,
  Season,
  RankedLevel,
  Currency,
  Duel,
  TeamBattle,
  Trial,
  Draw,
  Tutorial,
  DailyGoods,
  HighFund
};

// Tables name screens without the end of their path.
std::string Path(const std::string& screen) { return screen + ".prefab"; }

// Which function must be open before a screen may be shown. The keys are written as in the table,
// without ".prefab", and a screen that is not listed here is not held back by a function.
const Map<std::string, FunctionType> kScreens = {
    {"$DrawCardScreen/DrawPanel", F::DrawCard},
    {"$EventScreen/EventScreen", F::Event},
    {"$InstanceEntranceScreen/InstanceEntranceScreen", F::WanFa},
    {"$SocialScreen/SocialScreen", F::Converse},
    {"$QuestScreen/QuestScreen", F::QuestSystem},
    {"$ExchangeShopScreen/ExchangeShopScreen", F::ExchangeShop},
    {"$RoomScreen/RoomScreen", F::MultiPlay},
    {"$PayShopScreen/PayShopScreen", F::Shop},
    {"$PassportScreen/PassportScreen", F::Passport},
    {"$StrengthenScreen/CastingFurnaceScreen", F::AdvForging},
    {"$FashionScreen/FashionScreen", F::FashionSystem},
    {"$GuildScreen/GuildScreen", F::GuildSystem},
    {"$ActivityCalendarScreen/ActivityCalendarScreen", F::ActivityCalendar},
    {"$EndlessCorridorScreen/EndlessCorridorScreen", F::EndlessCloister},
    {"$ChallengeGodScreen/COGScreen", F::COG}};

// The same for ways that are not given by a screen name. WalkToNpc, Currency and Tutorial are left
// out, so no function is asked for them.
const Map<int32, FunctionType> kFunctions = {{Lust, F::LandOfLust},
                                             {Treasure, F::TreasureOfSecrtArea},
                                             {Soul, F::SoulOfSecrtArea},
                                             {Friends, F::Converse},
                                             {Season, F::Passport},
                                             {RankedLevel, F::NutralMode},
                                             {Duel, F::PVP},
                                             {TeamBattle, F::Teambattle},
                                             {Trial, F::TTOB},
                                             {Draw, F::DrawCard},
                                             {DailyGoods, F::Shop},
                                             {HighFund, F::Shop}};

// Empty when the city's screen is not there, so callers test it before use. Feet has no such test
// and needs a main player to exist.
Handle<MainCityScreen> City() { return GameUIRoots::Get<MainCityScreen>(); }
Handle<MoveControl> Feet() { return AppGlobal::m_MainPlayer->m_ActorCtrl->_moveCtrl; }

}  // namespace

// ---- Is it open?

bool QuestTrackScreen::CheckFunctionOpen(int32 guideId) {
  if (!City()) {  // after a fight, too, there is advice
    Refuse("PushTipBackMaincityToCultivate");
    return false;
  }
  if (guideId == kToFirstNpc) return true;
  std::string lockTip;
  auto row = DataManager::Instance()->GetQuestGuideById(guideId);
  if (row && CheckFunctionOpen(*row, lockTip)) return true;
  UISuspendTextMgr::PushCommonTipText(lockTip);
  return false;
}

// The parameter reads "difficulty,instance", so "1,1013" asks for level 1013 at difficulty 1,
// while the lookups take the instance first. A parameter without exactly two numbers, or a level
// that is not in the tables, sets no condition. The tip is written before the result is known; it
// matters only when the answer is false.
static bool IsLevelPassed(const std::string& param, std::string& lockTip) {
  auto data = DataManager::Instance();
  const auto numbers = Ex::SplitToListInt(param, ',');
  auto level = numbers.size() == 2 ? data->GetInstByIdByDiff(numbers[1], numbers[0]) : nullptr;
  if (!level) return true;
  lockTip = GetUIText("function_openTips", {GetUIText(level->lv_name())}) + "】[-]";
  return Store()->IsInstancePass(numbers[1], numbers[0]);
}

bool QuestTrackScreen::CheckFunctionOpen(const QuestGuide& row, std::string& lockTip) {
  constexpr int32 kLevelOfFunds = 60;
  lockTip.clear();
  const bool isScreen = row.guide_type() == OpenScreen || row.guide_type() == OpenPage;
  // A page's parameter carries more after the ';', so only the part before it is the key. For a
  // plain screen the split leaves the whole name.
  auto* function = isScreen ? kScreens.Find(Split(row.guide_param(), ';')[0]) : kFunctions.Find(row.guide_type());
  // The function's lock comes first; the further conditions of ranked levels and funds are looked
  // at only when it is open or there is none.
  if (function && !DataManager::Instance()->IsFunctionOpen(*function, lockTip)) return false;
  if (row.guide_type() == RankedLevel) return IsLevelPassed(row.guide_param(), lockTip);
  // Of the remaining kinds only HighFund asks for more, a role level of at least 60: 59 is refused
  // and 60 passes.
  return row.guide_type() != HighFund || Store()->RoleBaseInfo->level() >= kLevelOfFunds;
}

// ---- Walking

void QuestTrackScreen::NavWorldTree(Action<bool> ended) {
  auto city = MainCityTimeLineCtrl::Instance;
  // ended is not called in this case, so a caller can't count on it to learn that no walk began.
  if (!city || !city->tree) return;  // there is none in the guild's hall
  const Vector3 tree = city->tree->object->Position();
  const Vector3 hero = AppGlobal::m_MainPlayer->m_EntityGo->Position();
  // The target lies one unit from the tree on the hero's side, not in the tree itself: with the
  // tree at x = 10 and the hero at x = 4 on the same line, it is x = 9.
  Feet()->GoToNavTarget(tree + (hero - tree).Normalized(), std::move(ended));
}

void QuestTrackScreen::moveToRefreshPoint(int32 refreshPoint) {
  const auto places = XoqComplexLevelConfig::Instance()->GetGroupPosByID(refreshPoint);
  // Only the first place of the group is used; a group without places leaves the hero standing.
  if (!places.empty()) Feet()->GoToNavTarget(places[0]->Position());
}

static void OpenLevels(int32 level) {
  auto store = Store();
  // Level 0 means no particular one. An unknown or locked level is treated alike: the map still
  // opens, but the chosen instance and backToWorld stay as they were.
  auto row = level != 0 ? DataManager::Instance()->GetInstByIdByDiff(level, store->MapWorld()) : nullptr;
  if (row && store->IsInstanceUnlock(*row)) {
    store->ShowCurInstance = level;
    GameAppStateManager::Instance()->backToWorld = 1;  // the map opens at its land
  }
  // When the city shows its interact button, the same action is triggered as by that button.
  // Otherwise the scene's trigger is looked up and its timeline started directly.
  if (auto city = City(); city && city->control->btnInteract->object->ActiveInHierarchy())
    return city->TriggerInteractBtn();
  if (auto place = CommonUtil::Find("EventTrigger"))
    TimerBehaviour::Instance()->StartRoutine(place->Get<SceneEventTrigger>()->OnClickPlayTimeLine());
}

void QuestTrackScreen::GoToLevels(int32 level) {
  // Without a tree there is nowhere to walk, so this only starts the way back to the city. The
  // level is not remembered, and the request has to be made again there.
  if (auto city = MainCityTimeLineCtrl::Instance; !city || !city->tree) {  // in the hall
    if (auto doors = City()) doors->OnClickQuickBackMainCity();
    return;
  }
  if (Feet()->IsMovingNavTarget()) Feet()->NavMeshStop(true);  // the latest wish counts
  auto place = CommonUtil::Find("EventTrigger");
  // A hero who already stands inside the trigger's bounds needs no walk, so the levels open at
  // once.
  if (place && place->Get<Collider>()->WorldBounds().Contains(Feet()->object->Position())) return OpenLevels(level);
  // The walk ends later, so level is captured by value. By then the player may have given up,
  // opened another screen or set a page loading; the levels open only if none of this holds, so
  // that they don't cover what was chosen since.
  NavWorldTree([level](bool isGivenUp) {
    const bool isPageThere = GameUIRoots::CheckIfTopmostScreen().Get() != City().Get() || IsPageLoading();
    if (!isGivenUp && !isPageThere) OpenLevels(level);
  });
}

// The shop opens with the server's answer; then its second page can be chosen.
static Routine CheckPayShopScreenOpen(int32 page) {
  // With 0.2 seconds before each look, this waits about 15 seconds in all. If the shop has not
  // appeared by then, the routine ends quietly and no page is chosen.
  constexpr int32 kMostLooks = 75;
  for (int32 i = 0; i < kMostLooks; i++) {
    AWAIT(Seconds(0.2f));
    auto shop = GameUIRoots::Get<PayShopScreen>();
    if (!shop) continue;
    shop->SelectSecondaryPage(page);
    break;
  }
}

// ---- Where it leads

namespace {

bool GoToScreen(const std::string& screen) {
  using S = MainCityScreen;
  // These screens are opened through the city's own click handlers, so a quest takes the same path
  // as a press on the city's button. The rest are opened by their path below.
  static const Map<std::string, void (S::*)()> doors = {
      {"$DrawCardScreen/DrawPanel", &S::OnClickDrawCard},
      {"$InstanceEntranceScreen/InstanceEntranceScreen", &S::OnClickWanfa},
      {"$ExchangeShopScreen/ExchangeShopScreen", &S::OnClickExchangeShop},
      {"$PayShopScreen/PayShopScreen", &S::OnClickShop},
      {"$SkillLinkScreen/SoulCoreBag", &S::OnclickSoulCore},
      {"$EventScreen/EventScreen", &S::OnClickEvent},
      {"$ActivityCalendarScreen/ActivityCalendarScreen", &S::OnClickBtnActivityCalendar}};
  auto city = City();
  // Everything here starts from the city, so without its screen not even the screens that have no
  // handler are opened.
  if (!city) return false;
  if (auto* door = doors.Find(screen)) {
    (city.Get()->**door)();
    return true;
  }
  // The season's screen is not opened while the room screen is there; false tells the caller that
  // nothing was opened.
  if (screen == "$PassportScreen/PassportScreen" && GameUIRoots::GetUI(ScreenRow::Of<RoomScreen>().name)) return false;
  GameUIRoots::OpenUI(Path(screen));
  return true;
}

bool GoToPage(const std::string& param) {
  const auto parts = Split(param, ';');
  // The parameter must be exactly "screen;page", as in "$QuestScreen/QuestScreen;2". Anything else
  // is turned down before a screen is touched.
  if (parts.size() != 2) return false;
  const auto& [screen, page] = std::pair(parts[0], Ex::ParseInt(parts[1]));
  auto city = City();
  if (screen == "$PayShopScreen/PayShopScreen") {
    if (!city) return false;
    // The page is left in a static field before the click, since the handler takes no argument.
    // The branches below do the same with their own fields, and the order must stay: first the
    // page, then the opening.
    PayShopScreen::defaultIndex = page;
    city->OnClickShop();
  } else if (screen == "$EventScreen/EventScreen") {
    if (!city) return false;
    EventScreen::OpenningPage = ActivityEventSID{page};
    city->OnClickEvent();
  } else if (screen == "$ExchangeShopScreen/ExchangeShopScreen") {
    // Here the second part is a text key, not a number. Of the text it stands for, the piece
    // before the first '|' becomes the tab's keyword; then only the shop's data is requested, and
    // nothing is opened directly.
    ExchangeShopScreenControl::firstOpenTabKeyWord = Split(GetUIText(parts[1]), '|')[0];
    CClientSendMessage::SendGetSoulcoreExchangeShopInfoReq();
  } else if (screen == "$InstanceEntranceScreen/InstanceEntranceScreen") {
    // Closed first, so the page is set while the screen is shut and the call below opens it
    // afresh.
    GameUIRoots::Close<InstanceEntranceScreen>();
    InstanceEntranceScreen::cur_page = page;
    GameUIRoots::Open<InstanceEntranceScreen>();
  } else if (screen == "$QuestScreen/QuestScreen") {
    QuestScreen::OpenQuestScreenByQuestType(static_cast<Proto::Com::QuestType>(page));
  } else if (screen == "$StrengthenScreen/CastingFurnaceScreen") {
    CastingFurnaceScreen::targetPage = page;
    GameUIRoots::Open<CastingFurnaceScreen>();
  } else if (screen == "$EndlessCorridorScreen/EndlessCorridorScreen") {
    EndlessCloisterScreen::EndlessTypeCur = EndlessType{page};
    GameUIRoots::Open<EndlessCloisterScreen>();
  }
  return true;
}

// An id of 0 names nobody to walk to and leads to the levels instead.
void GoToNpc(int32 npc) { npc != 0 ? NpcCtrl::MoveToNPC(npc, nullptr, false) : QuestTrackScreen::GoToLevels(); }

bool GoToDailyLevel(Proto::CS::InstanceType type) {
  const auto levels = DataManager::Instance()->GetDailyInstancesByType(type);
  if (levels.empty()) {
    Refuse("UIBookScreen_NotOpen");
    return false;
  }
  // The first level of the type is made the current one before the screen opens. The empty case
  // has returned above, so index 0 exists.
  Store()->ShowCurInstance = levels[0]->id();
  GameUIRoots::Open<DailyLevelScreen>();
  return true;
}

void GoToSeason(int32 item) {
  // Outside a running season the player gets a tip and the screen stays shut. NewQuestGuide still
  // reports true, because the answer was given here.
  if (!Store()->PassportInfo()->IsInActivity()) return Tip("uiEventNotOpen");
  PassportScreen::targetItem = item;
  GameUIRoots::Open<PassportScreen>();
}

void GoToRankedLevel(const std::string& param) {
  const auto numbers = Ex::SplitToListInt(param, ',');
  if (numbers.size() < 2) return;
  // Difficulty comes first, as in IsLevelPassed. Both targets and the player mode are set before
  // the room screen is opened; with fewer than two numbers nothing is changed.
  CreateRoomInfoInstanceRank::targetDifficult = numbers[0];
  CreateRoomInfoInstanceRank::targetInstance = numbers[1];
  MultiplayManager::Instance()->SetPlayerMode(MultiplayerType::InstanceRank);
  MultiplayManager::Instance()->OpenUI("$RoomScreen/CreateRoomInfoScreen.prefab");
}

bool GoToShop(int32 tab, int32 page) {
  auto city = City();
  if (!city) return false;
  PayShopScreen::defaultIndex = tab;
  // The routine is started before the click, but its first look comes 0.2 seconds later and it
  // keeps looking, so the shop may take its time to appear. tab is the page the shop opens on,
  // page the one chosen within it afterwards.
  TimerBehaviour::Instance()->StartRoutine(CheckPayShopScreenOpen(page));
  city->OnClickShop();
  return true;
}

bool GoToDraws(const std::string& core) {
  auto city = City();
  if (!city) return false;
  // Stored before the click, because the click handler takes no argument to say which draw is
  // meant.
  DrawCardPanel::defaultUpId = Ex::ParseInt(core);
  city->OnClickDrawCard();
  return true;
}

void GoWithTutorial(const std::string& param) {
  constexpr int32 kOfCamp = 100;
  // The way depends on where the player is: in the city a guide event is triggered with the
  // parameter, in the guild's camp the hero walks to the first place of group 100. In other states
  // nothing happens.
  const auto state = GameAppStateManager::GetCurrentWorldState();
  if (state == GameAppState::MainCity) Store()->TriggerGuideEvent(GuideStartType::GuideStartType_TaskClickGo, param);
  if (state == GameAppState::GuildCamp) QuestTrackScreen::moveToRefreshPoint(kOfCamp);
}

}  // namespace

// Leads to the place that a guide id names and returns false where a way could not be taken, such
// as an unknown id, a missing city screen or no daily level. Ways without a result of their own
// count as taken. Whether the function is open is not asked here, so callers go through
// CheckFunctionOpen first, as QuestInfoItem::Go does.
bool QuestTrackScreen::NewQuestGuide(int32 guideId) {
  auto row = DataManager::Instance()->GetQuestGuideById(guideId);
  if (!row && guideId != kToFirstNpc) return false;
  // Only kToFirstNpc gets this far without a row. It then acts as a walk to NPC 101, so row must
  // not be used below this point.
  const int32 kind = row ? row->guide_type() : WalkToNpc;
  const std::string param = row ? row->guide_param() : "101";
  switch (kind) {
    case OpenScreen: return GoToScreen(param);
    case OpenPage: return GoToPage(param);
    case WalkToNpc: GoToNpc(Ex::ParseInt(param)); break;
    case Lust: return GoToDailyLevel(Proto::CS::IT_LandOfLust);
    case Treasure: return GoToDailyLevel(Proto::CS::IT_TreasureOfSecrtArea);
    case Soul: return GoToDailyLevel(Proto::CS::IT_SoulOfSecrtArea);
    case Friends: SocialScreen::OpenSocialScreenByType(1); break;
    case Season: GoToSeason(Ex::ParseInt(param)); break;
    case RankedLevel: GoToRankedLevel(param); break;
    case Currency: GameUIRoots::OpenChangeCurrency(Ex::ParseInt(param), nullptr); break;
    case Duel:
      // The screen is not opened here but in the callback passed along with the request for the
      // history.
      CClientSendMessage::SendGetPVPHistoryInfoReq(
          Store()->roleId, [] { MultiplayManager::Instance()->OpenUI("$PvpScreen/PvpMainScreen.prefab"); });
      break;
    case TeamBattle:
      // The two requests are chained: the instance list is asked for in the callback of the season
      // request, not alongside it.
      CClientSendMessage::SendTeamBattleSeasonInfoReq(AppGlobal::GetChannelId(),
                                                      [] { CClientSendMessage::SendTeamBattleInstanceListReq(); });
      break;
    case Trial: TTOBManager::Instance()->TheTrialOfBraveEnter(); break;
    case Draw: return GoToDraws(param);
    case Tutorial: GoWithTutorial(param); break;
    // The numbers are the shop's tab and the page within it: daily goods are on tab 2, page 1, and
    // the fund below is on tab 4, page 2.
    case DailyGoods: return GoToShop(2, 1);
    case HighFund: return GoToShop(4, 2);
    default: break;
  }
  return true;
}
