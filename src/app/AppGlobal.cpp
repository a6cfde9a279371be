/*
 * Holds the client's global state and the functions that keep it consistent: network data and
 * settings made on first use, login and server records, the main camera and the clocks. Server
 * time is the last point given to SetServerTimePoint plus the real time since; the tick clock also
 * leaves out the time spent stopped. StopTime and the scale setters note what is wanted, and
 * ApplyTimerScale turns that into the engine's scale and books the stopped time. CleanData
 * prepares for the next login, while Reset restores start values between tests.
 */
#include "app/AppGlobal.h"

#include "account/PlatformInteraction.h"
#include "account/ProxyUser.h"
#include "app/GameAppStateManager.h"
#include "app/GameWorld.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entity/player/EntityPlayerShip.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/Pauses.h"
#include "battle/unit/UnitBaseInfo.h"
#include "core/Logger.h"
#include "core/QevPlayerPrefs.h"
#include "core/common/Parsing.h"
#include "data/DataManager.h"
#include "data/data_role_init.pb.h"
#include "data/data_scene_cfg.pb.h"
#include "engine/animation/Animator.h"
#include "engine/render/Camera.h"
#include "engine/render/PostProcessing.h"
#include "engine/scene/Device.h"
#include "engine/scene/Time.h"
#include "features/activities/events/EventPageAccountBind.h"
#include "features/activities/events/EventPageLoginTimeLimit.h"
#include "features/activities/events/EventPageNewPlayerLogin.h"
#include "features/challenges/worldboss/WorldBossManager.h"
#include "features/city/MainCityScreen.h"
#include "features/forge/RoleJobManager.h"
#include "features/friends/FriendScreen.h"
#include "features/guild/chat/ChatManager.h"
#include "features/quests/DailyTaskManager.h"
#include "features/quests/QuestScreen.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/OnceMore.h"
#include "features/settings/GameSystemSetting.h"
#include "fx/post/DepthAndColorRT.h"
#include "lang/Statics.h"
#include "net/Json.h"
#include "net/NetDataMgr.h"
#include "net/records/Announcements.h"
#include "net/relay/RelayManager.h"
#include "story/MoviePlayScreen.h"
#include "ui/GameUIRoots.h"
#include "ui/Holds.h"

namespace AppGlobal {

namespace {

std::unique_ptr<NetDataMgr> netData;
std::unique_ptr<NetDataMgr> droppedNetData;  // a caller may still be inside it
std::unique_ptr<GameSystemSetting> gameSetting;
GameWorld world;
bool haveAccountLogin = false;
int32 connectCount = 0;
int32 serverTimePoint = 0;
double localTimePoint = 0;  // real time since the start at that point
double standsSince = 0;     // in a menu; 0: time goes on
double stood = 0;           // s, so far
// The lasting speed of play, to which the scale returns when a passing one such as slow motion
// ends.
float curGameTimeSpeed = 1;
Handle<Camera> mainCamera;

}  // namespace

Ptr<GameWorld> ActiveGameWrold = &world;
std::string AccName, LastLoginServerName, curServerIP, netSvrIP = "127.0.0.1";
Map<int32, Handle<SceneObject>> PortalDummyDestPos;
Map<std::string, std::string> mGlobalStrValue;
Shared<RoleBagItemVo> roleBagItemVo;
Shared<RecRankSeason> COGQuickRankInfo;

// ---- Owned objects

Ptr<NetDataMgr> NetData() {
  if (!netData) netData = std::make_unique<NetDataMgr>();
  return netData.get();
}

// The next one to log in begins with a fresh store. What belongs to the account stays.
void CleanData() {
  // The fresh store is in place before anything is copied, so NetData() already returns the new
  // one. There is no old one if nobody has asked for it yet.
  if (auto old = std::exchange(netData, std::make_unique<NetDataMgr>())) {
    netData->playerUin = old->playerUin;
    netData->LastServerTime = old->LastServerTime;
    netData->AnnountcementList = old->AnnountcementList;
    netData->transactionPriceList = old->transactionPriceList;
    // Kept until the next CleanData replaces it or Reset drops it.
    droppedNetData = std::move(old);
  }
  ChatManager::Clear();
  EventPageNewPlayerLogin::info = nullptr;
  EventPageLoginTimeLimit::info = nullptr;
  EventPageAccountBind::info = nullptr;
  QuestScreen::ForgetPage();
  FriendScreen::ForgetNew();
  DailyTaskManager::Instance()->taskData = {};
  // Where the last one was on his way to, and with whom, is nothing to the next.
  MainCityScreen::loadSuccessCallback = nullptr;
  MainCityScreen::backToSelectLevel = false;
  CurrentNavNPCID = 0;
  roleBagItemVo = nullptr;  // he may have a piece of the same number
  GameAppStateManager::Instance()->backToWorld = -1;
  OnceMore::Instance()->StopWaiting();  // the news of it would run on
  *OnceMore::Instance() = {};
  bFirstInMainCity = true;
  IsTestScene = false;
}

Ptr<GameSystemSetting> GameSetting() {
  if (!gameSetting) {
    // Assigned before it is initialised: a call to GameSetting from within initSystemSetting then
    // finds the object instead of making another without end.
    gameSetting = std::make_unique<GameSystemSetting>();
    gameSetting->initSystemSetting();  // what it changes asks for it
  }
  return gameSetting.get();
}
// Asks without creating, which GameSetting() can't do.
bool GameSettingIsNull() { return !gameSetting; }

// ---- Login

bool HaveAccountLogin() { return haveAccountLogin; }

void SetHaveAccountLogin(bool have) {
  if (have == haveAccountLogin) return;
  // Stored before the panel is updated, so that the update can already read the new state. A call
  // that changes nothing doesn't reach the panel.
  haveAccountLogin = have;
  ProxyUser::Instance()->UpdateLoginPanelState();
}

void SaveLastLoginServerInfo() {
  auto prefs = QevPlayerPrefs::Instance();
  // The account is part of each key, so several accounts on one device keep their own last server:
  // for account 42 the name is under SERVER_NAME42.
  const std::string account = ProxyUser::Instance()->AccountID();
  prefs->SetString("SERVER_NAME" + account, LastLoginServerName);
  prefs->SetInt("SERVER_ID" + account, LastLoginServerId);
  prefs->SetInt("SERVER_STATE" + account, LastLoginServerState);
}

std::string GetChannelId() { return std::to_string(PlatformInteraction::Instance()->GameChannelId()); }

// ---- Scene and battle

constexpr const char* kNotInScene = "not_in_scene";

void Clear() {
  m_MainPlayer = nullptr;
  isPlayerDead = false;  // the next one lives
}

int32 MainCityId() {
  CityFlagType city = NetData()->RoleCityFlag();
  // Three sources in falling order: a flag other than CurrentCity is itself the id, then comes the
  // stored special city, and last the city that belongs to the latest normal instance.
  if (city != CityFlagType::CurrentCity) return static_cast<int32>(city);
  const std::string special = NetData()->GetSignStrValue(SpecialCityId);
  if (!special.empty()) return CommonUtil::Parse<int32>(special);
  return DataManager::Instance()->GetMaincitySceneCfgIdByInstance(NetData()->InstLastNormalId);
}

// With true it only clears the mark and returns false. If the mark and the current level are both
// 12, a call with false gives true; after a call with true it gives false until the mark is set
// again.
bool isEnterBossBattle(bool bResetFlag) {
  if (bResetFlag) bossBattleLevel = -1;
  return !bResetFlag && bossBattleLevel == nLevelID;
}

float GetHeroHP() {
  // In the world boss state the health is that of the ship, not of m_MainPlayer.
  if (GameAppStateManager::IsIn(GameAppState::WorldBoss))
    return static_cast<float>(WorldBossManager::Instance()->PlayerShip->GetUnitInfo()->Hp());
  return m_MainPlayer ? static_cast<float>(m_MainPlayer->GetUnitInfo()->Hp()) : 0;
}

uint64 GetMainPlayerFightID() {
  // Outside the debug mode a main player must exist; there is no fallback as in GetHeroHP.
  return bDebugLocalNetPlayer ? nDebugNetPlayerID : m_MainPlayer->GetUnitInfo()->FightObjId;
}

void GetAnimatorController(int32 rid, std::string groupName, Action<Handle<AnimatorController>> callback,
                           int32 skilltype) {
  const std::string name = RoleJobManager::GetAnimCtrPrefabName(rid, groupName, skilltype);
  const std::string folder = DataManager::Instance()->GetRoleInitByRoleJob(rid, skilltype)->animatorcontrollers_path();
  // Models for use outside a scene lie in a subfolder: folder "a/" and name "b" give
  // "a/$not_in_scene/b".
  const std::string path = folder + (groupName == kNotInScene ? "$not_in_scene/" : "") + name;
  BattleLogicManager::Instance()->LoadResourceFromBattlePreload(path, [=](Handle<SceneObject> asset) {
    // After a failed load the callback isn't called at all, so a caller must not wait for it.
    if (!asset) return Logger::Error(LoggerChannel::LOADING_CHANNEL, "The model can't be loaded: ", folder + name);
    auto copy = asset->Copy();
    // The controller is read from a passing copy, and the callback runs before that copy is
    // destroyed.
    if (callback) callback(copy->Get<Animator>()->controller);
    Destroy(copy);
  });
}

void GetAnimatorController(int32 rid, Action<Handle<AnimatorController>> callback, bool isInScene, int32 jobSkillType) {
  std::string group = kNotInScene;
  if (isInScene) {
    auto level = DataManager::Instance()->GetLevelCfg(nLevelID);
    // A level without a configuration falls back to the group "all".
    group = level ? level->animator_group() : "all";
  }
  GetAnimatorController(rid, group, callback, jobSkillType);
}

// ---- Multiplayer

static Handle<RelayManager> Relay() {
  // There may be no portal, so callers test the result before using it.
  auto portal = GameNetPortal::Instance();
  return portal ? portal->NetManager() : nullptr;
}
bool isServer() { return connectNetSuccess && Relay() && Relay()->IsHost(); }
// A host that is a client as well counts as the server, so being host is ruled out first.
bool isJustCliect() { return connectNetSuccess && Relay() && !Relay()->IsHost() && Relay()->IsClient(); }

int32 ConnectPlayerCount() { return connectCount; }
void SetConnectPlayerCount(int32 count) {
  // Only the host's count is taken; on other machines the call changes nothing.
  if (Relay() && Relay()->IsHost()) connectCount = count;
}

// ---- Time

void SetServerTimePoint(int32 seconds) {
  serverTimePoint = seconds;
  localTimePoint = Time::RealtimeSinceStartup();
  stood = 0;
  // A stop that is still going on is counted from the new point. Stopped at 100, synchronised at
  // 130 and released at 150, it adds 20 s to stood and not 50, as the 30 before belong to the old
  // point.
  if (standsSince > 0) standsSince = localTimePoint;
}

int32 CurServerTime() {
  // Wraps at midnight: 20 s after a point of 86390 it gives 10. It runs on while the game is
  // stopped.
  return (static_cast<int32>(Time::RealtimeSinceStartup() - localTimePoint) + serverTimePoint) % 86400;
}

// Without what a fight has stood: nobody waits in its menu until an affix or a bond is ready.
double CurServerTimeTick() {
  // During a stop the clock is frozen at the moment the stop began; afterwards stood takes the
  // whole stop out, so the value goes on without a jump.
  const double now = standsSince > 0 ? standsSince : Time::RealtimeSinceStartup();
  // Ten million ticks make a second, so 2.5 s are 25000000.
  return (now - stood - localTimePoint) * 1e7;
}

void SetGameTimeSpeed(float speed) {
  // Zero is refused because stopping goes through StopTime, which counts its callers. While isSkip
  // is set the speed stays as it is.
  if (speed <= 0 || isSkip) return;
  curGameTimeSpeed = speed;
  SetTimerScale(speed);
}

// A count and not a flag, so that menus opened over each other can each stop time.
static int32 stops = 0;
static float wantedScale = 1;  // once nobody stops it

void SetTimerScale(float scale) {
  // While a movie plays the scale asked for is dropped, not kept for later.
  wantedScale = MoviePlayScreen::isPlayMovie ? 1 : scale;
  ApplyTimerScale();
}

void ResetTimerScale() {
  // Returns to the chosen speed, not to 1: at double speed, slow motion ends at 2.
  wantedScale = curGameTimeSpeed;
  ApplyTimerScale();
}

// ---- Camera and screen

Handle<Camera> MCamera() {
  if (!mainCamera) mainCamera = Camera::Main();
  return mainCamera;
}

Handle<SceneObject> MainCamera() {
  auto camera = MCamera();
  return camera ? camera->object : nullptr;
}

void SetMainCamera(Handle<SceneObject> camera) {
  // Set first, because the anti-aliasing below reaches the camera through MCamera().
  mainCamera = camera->Get<Camera>();
  auto setting = GameSetting();
  setting->applyScreenResolutionSettingByHeight(setting->GetSetting(GameSystemSetting::Resolution));
  // A camera with its own DepthAndColorRT needs no depth texture from the engine. Others get at
  // least mode 1, and a mode already set is kept.
  if (camera->Get<DepthAndColorRT>())
    mainCamera->depthTextureMode = 0;
  else if (mainCamera->depthTextureMode == 0)
    mainCamera->depthTextureMode = 1;
  MainCameraUpdateAntiAliasing(setting->GetSettingBool(GameSystemSetting::AntiAliasing));
}

namespace {

Handle<PostProcessLayer> SoftenByPostProcessing() {
  // Multisampling goes off whatever is chosen afterwards, as smoothing is left to the
  // post-processing layer, which may be absent.
  MCamera()->allowMultisampling = false;
  return MCamera()->object->Get<PostProcessLayer>();
}

}  // namespace

void MainCameraUpdateAntiAliasing(bool enable) {
  if (auto layer = SoftenByPostProcessing())
    layer->antialiasing =
        enable ? PostProcessLayer::Antialiasing::FastApproximate : PostProcessLayer::Antialiasing::None;
}

void MainCameraUpdateAntiAliasing(int32 level) {
  auto layer = SoftenByPostProcessing();
  // A level out of range leaves the layer as it was.
  if (!layer || level < 0 || level > 3) return;
  using enum PostProcessLayer::Antialiasing;
  layer->antialiasing = level == 0 ? None : level == 1 ? FastApproximate : SubpixelMorphological;
  if (level == 1) layer->fastMode = layer->keepAlpha = true;
  // Levels 2 and 3 use the same method with quality 1 and 2.
  if (level >= 2) layer->quality = level - 1;
}

bool IsObjectInScreen(Handle<SceneObject> object) {
  auto camera = MCamera();
  // Without a camera or an object the answer is true, so callers treat what can't be judged as
  // visible.
  if (!camera || !object) return true;
  // Judged by the object's position alone, not by its size; the edges count as inside.
  const Vector3 point = camera->WorldToScreenPoint(object->Position());
  return point.x >= 0 && point.x <= static_cast<float>(Display::width) && point.y >= 0 &&
         point.y <= static_cast<float>(Display::height);
}

bool BackGroundLoadingPrioriyLow() { return Quality::lowLoadingPriority; }
void SetBackGroundLoadingPrioriyLow(bool low) { Quality::lowLoadingPriority = low; }

// ---- Lotteries

int32 GetLotteryGroupByType(LotteryType type) {
  const bool isNew = type == LotteryType::JLJLottery;
  const int32 usual = isNew ? 2 : 1;
  auto events = ProxyUser::Instance()->ActivityList;
  if (!events) return usual;
  for (auto& announced : events->AnnounceList) {
    if (announced.AnnounceType != (isNew ? "NewLottery" : "OldLottery")) continue;
    std::string why;
    // The first readable announcement of the right kind decides. One that can't be read is logged
    // and the search goes on, ending at the usual group if none is left.
    if (auto extra = FromJson<LoteryExtra>(announced.Extra, &why)) return extra->type;
    Console::Error(announced.Extra + ": the server's announcement can't be read: " + why);
  }
  return usual;
}

// ---- Start values, for the next test

namespace {

template <class... Fields>
auto Keep(Fields&... fields) {
  // The tuple copies the values as they are when Keep is called, while the fields are held by
  // reference, so they must outlive the returned function. Calling it writes the copies back.
  return [&fields..., start = std::make_tuple(fields...)] { std::tie(fields...) = start; };
}

// A variable returns to its start value through this list, so a new global that tests change has
// to be added here.
const auto restore = Keep(
    ClientVersion, WordsLanguage, SoundLanguage, AccName, LastLoginServerName, LastLoginServerId, LastLoginServerState,
    curServerIP, curServerPort, netSvrIP, netPort, ChooseCreatRoleJob, GameLoginStatus, fLastPing, ActiveGameWrold,
    m_MainPlayer, mGameRunner, nLevelID, bossBattleLevel, LastTreasureNum, isSkip, isPlayerDead, IsCheckFightingArea,
    iAutoFightStage, CurrentNavNPCID, PortalDummyDestPos, mGlobalStrValue, bFirstInMainCity, lastScrificeRate,
    lastSaviorRate, roleBagItemVo, m_CurJoystickCtrl, versionActivityHavePop, isInPvp, connectNetSuccess, IsWaitHelp,
    IsInstanceRankHelper, IsPlayerLoading, isPVPMatching, cogQuickBak, combatNumBak, COGQuickRankInfo, fovScale,
    LotteryNeed, IsTestScene, nWeaponID, IgnoreHurt, bDebugLocalNetPlayer, nDebugNetPlayerID, haveAccountLogin,
    connectCount, serverTimePoint, localTimePoint, standsSince, stood, curGameTimeSpeed, wantedScale,
    GameAppStateManager::mCurrentGameAppState, GameAppStateManager::mLastGameAppState);

void Reset() {
  netData = nullptr;
  droppedNetData = nullptr;
  gameSetting = nullptr;
  mainCamera = nullptr;
  NetDataMgr::otherPlayerMode = nullptr;
  NetDataMgr::Csv_Md5Dic.clear();
  // Assigned in place, so the address that ActiveGameWrold starts with stays valid.
  world = GameWorld();
  restore();
  // Registers itself again, so that the next test gets a reset too.
  AtReset(Reset);
}

// The variable exists so that the registration runs during static initialisation; the comma
// expression gives it a value.
const bool isRegistered = (AtReset(Reset), true);

}  // namespace

}  // namespace AppGlobal

std::string CommonVariable::PERSISTENT_DATA_PATH() { return Device::persistentPath; }
std::string CommonVariable::PersistentDataPath() { return PERSISTENT_DATA_PATH() + "/data/"; }

void StopTime(bool stop) {
  // Each stop needs its own release: with two menus open, closing one leaves the count at 1 and
  // time still stands.
  AppGlobal::stops += stop ? 1 : -1;
  ApplyTimerScale();
}

// A cutscene hides the page that would let time go on, and slow motion ends by timers that a pause stops.
void ApplyTimerScale() {
  const bool stands = AppGlobal::stops > 0 && GameUIRoots::CanEscape;
  // Time is booked only when the state changes, so repeated calls during one stop neither restart
  // it nor count it twice.
  if (stands != (AppGlobal::standsSince > 0)) {
    const double now = Time::RealtimeSinceStartup();
    if (!stands) AppGlobal::stood += now - AppGlobal::standsSince;
    AppGlobal::standsSince = stands ? now : 0;
  }
  // A stop comes first. While monsters are paused the chosen speed holds and a passing scale is
  // ignored; otherwise the wanted scale applies.
  Time::timeScale = stands ? 0 : AreMonstersPaused() ? AppGlobal::curGameTimeSpeed : AppGlobal::wantedScale;
}

void EndTimerScale(float scale) {
  // Ends a scale only if it is still the wanted one: when 0.2 runs out after something else has
  // asked for 0.5, the 0.5 stays. The caller must pass the same value it set.
  if (AppGlobal::wantedScale == scale) AppGlobal::ResetTimerScale();
}
