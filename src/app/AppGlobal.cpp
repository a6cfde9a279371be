#include "app/AppGlobal.h"

#include "app/GameAppStateManager.h"
#include "app/GameWorld.h"
#include "battle/entity/EntityPlayerMain.h"
#include "battle/unit/UnitBaseInfo.h"
#include "engine/render/Camera.h"
#include "engine/scene/Device.h"
#include "engine/scene/Time.h"
#include "lang/Statics.h"
#include "net/NetDataMgr.h"

namespace AppGlobal {

namespace {

std::unique_ptr<NetDataMgr> netData;
std::unique_ptr<NetDataMgr> droppedNetData;  // a caller may still be inside it
GameWorld world;
bool haveAccountLogin = false;
int32 connectCount = 0;
int32 serverTimePoint = 0;
double localTimePoint = 0;  // real time since the start at that point
float curGameTimeSpeed = 1;
Handle<Camera> mainCamera;

}  // namespace

Ptr<GameWorld> ActiveGameWrold = &world;

// ---- Owned objects

Ptr<NetDataMgr> NetData() {
  if (!netData) netData = std::make_unique<NetDataMgr>();
  return netData.get();
}

void CleanData() {
  droppedNetData = std::move(netData);
  NOT_SHOWN;  // the chat is to be cleared with it
}

Ptr<GameSystemSetting> GameSetting() { NOT_BUILT; }
bool GameSettingIsNull() { return true; }

// ---- Login

bool HaveAccountLogin() { return haveAccountLogin; }

void SetHaveAccountLogin(bool have) {
  if (have == haveAccountLogin) return;
  haveAccountLogin = have;
  NOT_SHOWN;
}

void SaveLastLoginServerInfo() { NOT_BUILT; }
std::string GetChannelId() { NOT_BUILT; }

// ---- Scene and battle

void Clear() { m_MainPlayer = nullptr; }

int32 MainCityId() {
  CityFlagType city = NetData()->RoleCityFlag();
  if (city == CityFlagType::CurrentCity) NOT_BUILT;
  return static_cast<int32>(city);
}

bool isEnterBossBattle(bool bResetFlag) {
  if (bResetFlag) bossBattleLevel = -1;
  return !bResetFlag && bossBattleLevel == nLevelID;
}

float GetHeroHP() {
  if (GameAppStateManager::GetCurrentWorldState() == GameAppState::WorldBoss) NOT_BUILT;
  return m_MainPlayer ? static_cast<float>(m_MainPlayer->GetUnitInfo()->Hp()) : 0;
}

uint64 GetMainPlayerFightID() {
  return bDebugLocalNetPlayer ? nDebugNetPlayerID : m_MainPlayer->GetUnitInfo()->FightObjId;
}

void GetAnimatorController(int32 rid, std::string groupName, Action<Handle<AnimatorController>> callback,
                           int32 skilltype) {
  NOT_BUILT;
}
void GetAnimatorController(int32 rid, Action<Handle<AnimatorController>> callback, bool isInScene, int32 jobSkillType) {
  NOT_BUILT;
}

// ---- Multiplayer

bool isHaveNet() { NOT_BUILT; }

bool isServer() {
  if (connectNetSuccess) NOT_BUILT;
  return false;
}
bool isJustCliect() {
  if (connectNetSuccess) NOT_BUILT;
  return false;
}

int32 ConnectPlayerCount() { return connectCount; }
void SetConnectPlayerCount(int32 count) { NOT_BUILT; }

// ---- Time

int32 ServerTimePoint() { return serverTimePoint; }

void SetServerTimePoint(int32 seconds) {
  serverTimePoint = seconds;
  localTimePoint = Time::RealtimeSinceStartup();
}

int32 CurServerTime() {
  return (static_cast<int32>(Time::RealtimeSinceStartup() - localTimePoint) + serverTimePoint) % 86400;
}

double CurServerTimeTick() { return (Time::RealtimeSinceStartup() - localTimePoint) * 1e7; }

void SetGameTimeSpeed(float speed) {
  if (speed <= 0 || isSkip) return;
  curGameTimeSpeed = speed;
  SetTimerScale(speed);
}

void SetTimerScale(float scale) {
  // MoviePlayScreen, once it exists, holds the scale at 1 while its movie fills the screen.
  Time::timeScale = scale;
}

void ResetTimerScale() { Time::timeScale = curGameTimeSpeed; }

// ---- Camera and screen

Handle<Camera> MCamera() {
  if (!mainCamera) mainCamera = Camera::Main();
  return mainCamera;
}

Handle<SceneObject> MainCamera() {
  auto camera = MCamera();
  return camera ? camera->object : nullptr;
}

void SetMainCamera(Handle<SceneObject> camera) { NOT_BUILT; }
void MainCameraUpdateAntiAliasing(bool enable) { NOT_SHOWN; }
void MainCameraUpdateAntiAliasing(int32 level) { NOT_SHOWN; }

bool IsObjectInScreen(Handle<SceneObject> object) {
  if (object) NOT_BUILT;
  return true;
}

bool BackGroundLoadingPrioriyLow() { return Quality::lowLoadingPriority; }
void SetBackGroundLoadingPrioriyLow(bool low) { Quality::lowLoadingPriority = low; }

// ---- Lotteries

int32 GetLotteryGroupByType(LotteryType type) { NOT_BUILT; }

// ---- Start values, for the next test

namespace {

template <class... Fields>
auto Keep(Fields&... fields) {
  return [&fields..., start = std::make_tuple(fields...)] { std::tie(fields...) = start; };
}

const auto restore = Keep(
    ClientVersion, WordsLanguage, SoundLanguage, AccName, LastLoginServerName, LastLoginServerId, LastLoginServerState,
    curServerIP, curServerPort, netSvrIP, netPort, SvrIP, Port, ChooseCreatRoleJob, GameLoginStatus, fLastPing,
    ActiveGameWrold, m_MainPlayer, mGameRunner, nLevelID, bossBattleLevel, LastTreasureNum, isSkip, isPlayerDead,
    IsCheckFightingArea, iAutoFightStage, CurrentNavNPCID, PortalDummyDestPos, mGlobalStrValue, bFirstInMainCity,
    WeaponImprintType, lastScrificeRate, lastSaviorRate, roleBagItemVo, m_CurJoystickCtrl, versionActivityHavePop,
    isInPvp, connectNetSuccess, IsWaitHelp, IsInstanceRankHelper, IsPlayerLoading, isPVPMatching, bInsTryAgain,
    cogQuickBak, combatNumBak, COGQuickRankInfo, fovScale, LotteryNeed, IsTestScene, nWeaponID, IgnoreHurt,
    bDebugLocalNetPlayer, nDebugNetPlayerID, haveAccountLogin, connectCount, serverTimePoint, localTimePoint,
    curGameTimeSpeed, GameAppStateManager::mCurrentGameAppState, GameAppStateManager::mLastGameAppState);

void Reset() {
  netData = nullptr;
  droppedNetData = nullptr;
  NetDataMgr::EndlessSeasonInfoCall.clear();
  NetDataMgr::EndlessTalentSeasonInfoCall.clear();
  NetDataMgr::otherPlayerMode = nullptr;
  NetDataMgr::Csv_Md5Dic.clear();
  world = GameWorld();
  restore();
  AtReset(Reset);
}

const bool isRegistered = (AtReset(Reset), true);

}  // namespace

}  // namespace AppGlobal

std::string CommonVariable::PERSISTENT_DATA_PATH() { return Device::persistentPath; }
std::string CommonVariable::PersistentDataPath() { return PERSISTENT_DATA_PATH() + "/data/"; }
