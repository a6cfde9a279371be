#pragma once

#include <string>

#include "Forward.h"
#include "lang/Lang.h"

class AnimatorController;
class Camera;
class EntityPlayerMain;
class GameRunner;
class GameSystemSetting;
class GameWorld;
class NetDataMgr;
class SceneObject;
struct RecRankSeason;
struct RoleBagItemVo;

NAMED_ENUM(LanguageType, zh_CN, ja, zh_TW, en);
enum class LotteryType : int32 { NormalLottery = 1, JLJLottery = 2 };

// The state of the whole program, and what goes with it.
namespace AppGlobal {

// ---- Owned objects
Ptr<NetDataMgr> NetData();  // Store() in short
void CleanData();           // the next one is fresh
Ptr<GameSystemSetting> GameSetting();
bool GameSettingIsNull();  // not made yet

// ---- Versions, language and login
inline int32 ClientVersion = 1;
inline LanguageType WordsLanguage = LanguageType::en;
inline LanguageType SoundLanguage = LanguageType::zh_CN;
bool HaveAccountLogin();
void SetHaveAccountLogin(bool have);  // the login screen follows
extern std::string AccName;
extern std::string LastLoginServerName;
inline int32 LastLoginServerId = 1;
inline int32 LastLoginServerState = 0;
void SaveLastLoginServerInfo();
extern std::string curServerIP;  // the chosen logic server
inline int32 curServerPort = 0;
extern std::string netSvrIP;  // the login gateway
inline int32 netPort = 8002;
std::string GetChannelId();
inline int32 ChooseCreatRoleJob = 0;
inline bool GameLoginStatus = true;  // today's login has not been counted yet
inline int64 fLastPing = 0;          // ms

// ---- Fixed numbers
inline constexpr const char* SpecialCityId = "SpecialCityId";  // keys of the role's sign texts
inline constexpr const char* RolePassedSignV4_0_0 = "RolePassedSignV4_0_0";
inline constexpr int32 GuildCampId = 1008;  // scene of the guild camp
inline constexpr int32 JewelCost4Revive = 0;
inline constexpr int32 MaxReviveSec = 10;
inline constexpr int32 MaxFreeEnterTimes = 100000;
inline constexpr int32 MaxFreeTimes4NetCOG = 9999;
inline constexpr int32 MaxLevel = 60;  // what lies above are extra levels
inline constexpr int16 RankTypeSingleCOG = 1;
inline constexpr int16 RankTypeNetCOG = 2;
inline constexpr int16 RankTypeQuickCOG = 3;
inline constexpr int32 DefaultLotteryNeed = 25;
inline constexpr int32 LotteryJLJStoneNeed = 1;
inline constexpr bool LockFun = false;

struct OpenPeriod {
  int32 from, until;  // seconds of the day
};
inline constexpr OpenPeriod cogOpenPeriod = {28800, 86400};
inline constexpr OpenPeriod cogOpenPeriod4SingleCOG = {28800, 86400};
inline constexpr OpenPeriod cogOpenPeriod4NetCOG = {28800, 86400};

// ---- Scene and battle
extern Ptr<GameWorld> ActiveGameWrold;
inline Handle<EntityPlayerMain> m_MainPlayer;
void Clear();  // forgets the main player
inline Handle<GameRunner> mGameRunner;
inline int32 nLevelID = 1001;  // scene configuration of the present or next level
int32 MainCityId();            // scene of the role's main city
inline int32 bossBattleLevel = -1;
bool isEnterBossBattle(bool bResetFlag);  // this level's boss battle was entered
inline int32 LastTreasureNum = 0;
inline bool isSkip = false;  // a timeline is being skipped
inline bool isPlayerDead = false;
inline bool IsCheckFightingArea = false;
inline int32 iAutoFightStage = 0;
inline int32 CurrentNavNPCID = 0;                           // NPC to walk to once the scene is there
extern Map<int32, Handle<SceneObject>> PortalDummyDestPos;  // level portals, by the chapter they lead to
extern Map<std::string, std::string> mGlobalStrValue;       // variables that all monster minds share
inline bool bFirstInMainCity = true;
inline float lastScrificeRate = 0;
inline float lastSaviorRate = 0;
extern Shared<RoleBagItemVo> roleBagItemVo;  // piece selected in bag, strengthening and wash
inline Handle<SceneObject> m_CurJoystickCtrl;
inline bool versionActivityHavePop = false;
float GetHeroHP();
uint64 GetMainPlayerFightID();
void GetAnimatorController(int32 rid, std::string groupName, Action<Handle<AnimatorController>> callback,
                           int32 skilltype);
void GetAnimatorController(int32 rid, Action<Handle<AnimatorController>> callback, bool isInScene, int32 jobSkillType);

// ---- Multiplayer
inline bool isInPvp = false;  // in a room, also against monsters. Whether others fight beside him: HasCompany()
inline bool connectNetSuccess = false;
inline bool IsWaitHelp = false;            // waits for help in a ranked instance
inline bool IsInstanceRankHelper = false;  // came to help in another's
inline bool IsPlayerLoading = false;
inline bool isPVPMatching = false;
bool isServer();      // hosts the room
bool isJustCliect();  // is in another's room
int32 ConnectPlayerCount();
void SetConnectPlayerCount(int32 count);  // only the host's counts

// ---- Quick god challenge: the role as it was before it got the mode's preset
inline bool cogQuickBak = false;
inline int32 combatNumBak = 0;
extern Shared<RecRankSeason> COGQuickRankInfo;

// ---- Time
void SetServerTimePoint(int32 seconds);
int32 CurServerTime();       // seconds of the day
double CurServerTimeTick();  // ticks of 100 ns since the last synchronisation
void SetGameTimeSpeed(float speed);
void SetTimerScale(float scale);  // for a while
void ResetTimerScale();           // back to the game's speed

// ---- Camera and screen
inline constexpr float maxFovScale = 1.5f;
inline constexpr float minFovScale = 0.7f;
inline float fovScale = 1;
Handle<Camera> MCamera();
Handle<SceneObject> MainCamera();
void SetMainCamera(Handle<SceneObject> camera);
void MainCameraUpdateAntiAliasing(bool enable);
void MainCameraUpdateAntiAliasing(int32 level);  // 0 to 3
bool IsObjectInScreen(Handle<SceneObject> object);
bool BackGroundLoadingPrioriyLow();
void SetBackGroundLoadingPrioriyLow(bool low);

// ---- Lotteries
inline int32 LotteryNeed = DefaultLotteryNeed;
int32 GetLotteryGroupByType(LotteryType type);

// ---- Test scenes
inline bool IsTestScene = false;
inline int32 nWeaponID = 0;
inline bool IgnoreHurt = false;
inline bool bDebugLocalNetPlayer = false;  // the local player fights under nDebugNetPlayerID
inline uint64 nDebugNetPlayerID = 3;

}  // namespace AppGlobal

namespace CommonVariable {
std::string PERSISTENT_DATA_PATH();  // the writable folder, without a slash at the end
std::string PersistentDataPath();    // where start-up copies the data files to
}  // namespace CommonVariable
