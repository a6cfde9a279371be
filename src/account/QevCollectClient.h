/*
 * Declares the one object through which the game reports what players do. Static calls from login,
 * progress, levels, modes and shops take plain ids and results, and two private helpers carry a
 * numeric code with a record of named values. The instance behind them keeps a little state
 * between calls: the scene being timed, the last tasks, and what belongs to the present level.
 * That state makes some calls depend on earlier ones, while others only need their arguments.
 */
#pragma once
#include <string>
#include <vector>

#include "core/Singletons.h"
#include "lang/Boxed.h"
#include "lang/Map.h"

// Naming the class is enough here, because it only appears as the parameter of a Handle. Code that
// looks inside it needs the full definition.
class UnitMonsterInfo;

// Entries without a number continue from the one before, so Guide_ClickStart is 101002 and
// Guide_FinishTeachInstance is 101007. An entry put in between shifts the ones after it, up to the
// next explicit number.
enum class GuideStepCollect : int32 {
  Guide_RoleCreate = 101001,
  Guide_ClickStart,
  Guide_EnterTeachInstance,
  Guide_TriggerPlotMV,
  Guide_SkillBreak_Teach,
  Guide_EnterTeachBossStepTwo,
  Guide_FinishTeachInstance,
  Guide_FirstSoul = 101104,
  Guide_FirstAmbush = 101202,
  Guide_FinalSkill_Teach = 101402
};

// The numbers have gaps: BattleLevel is 3, UIEquipment 10, UISkill 11, and 12 is left out before
// UISoul at 13. UIPayStore ends up as 15. Keep the explicit numbers when adding a scene.
enum class SceneDurationQevType : int32 {
  None,
  Camp,
  WorldTree,
  BattleLevel,
  UIEquipment = 10,
  UISkill,
  UISoul = 13,
  UIEXStore,
  UIPayStore
};

// Counts up from None as 0 to UITeamBattle as 7, so a new screen belongs at the end if the others
// are to keep their numbers.
enum class QevCollectOpenScreenType : int32 {
  None,
  UIChat,
  UIGameHall,
  UIBattlePass,
  UIRank,
  UIPVP,
  UIBossRush,
  UITeamBattle
};

enum class QevCollectBillingEntrance : int32 { None, TreasurySC, PassportSC, AdvertGiftSC, DrawSC, ExchangeDrawSC };

// Tells what players do, by one of two routes: to the analytics, or to the operator's own collector, whose address is
// "Qev2CollectUrl" of the web services. Nobody waits for an answer.
class QevCollectClient final : public BehaviorSingleton<QevCollectClient> {
 public:
  enum class Route { Collector, Analytics };
  // An inline static is one variable for the whole program, however many sources include this
  // header. It stays at Analytics until something assigns it.
  static inline Route route = Route::Analytics;

  using Record = Map<std::string, Boxed>;
  using Records = std::vector<Record>;

  // ---- Start and login
  static void LoginDevice();
  static void LoginRole(const std::string& roleId);  // whose doings these are from now on
  static void LogoutRole();
  static void Loading100(int32 percent);
  static void EnterLoginScreen();
  static void RegistAccout(const std::string& account);
  static void EnterRoleScreen();
  static void Enter1001();

  // ---- Progress
  static void UpdateGuideStep(GuideStepCollect step);                  // once for each role
  static void GuideStepFromLevel(int32 difficulty, int32 instanceid);  // if entering it is such a step
  static void GuideStepFromBossStart(int32 difficulty, int32 instanceid);
  static void GuideStepFromPlot(int32 dialog);
  static void GuideStepFromMonsterDie(Handle<UnitMonsterInfo> info);
  static void UpdateTeachingGuide(int32 guide);
  static void FunctionUnlock(int32 kind, int32 function, int32 difficulty);  // kind 0: a level, 1: a function
  static void UnlockedTasks(int32 kind, Records quests);                     // {task_id, task_name}; if they are others
  static void UpBattlePassTasks(int32 season, const std::vector<int32>& quests);
  static void CampChangeEvent(int32 oldCamp, int32 newCamp);

  // ---- Where players are
  static void SceneDuration(SceneDurationQevType scene);  // from now on
  static void OpenScreen(QevCollectOpenScreenType screen);
  static void OpenFriendsUI();

  // ---- Levels. Ranked ones aren't reported.
  static void LevelEventEnter(int32 instanceId, const std::string& spaceId, const std::string& oldSpaceId,
                              int32 difficulty, int32 state);
  static void LevelEventExit(Record level);
  static void ExitLevel(int32 levelid, const std::string& spaceId, int32 difficulty, int32 chapterType);
  static void PickCollection(int32 levelid, const std::string& spaceId, int32 difficulty, int32 type, int32 luckTime,
                             int32 treasures);
  static void RefreshLucky(int32 levelid, const std::string& spaceId, int32 difficulty, int32 type, int32 index,
                           int32 treasures);
  static void GetLuckyReward(int32 levelid, const std::string& spaceId, int32 difficulty, int32 type, int32 index,
                             int32 times);
  // The last four arguments are all int32, so a swapped pair still compiles. CallingTomb has the
  // same shape without the type.
  static void QevcTreasureBoss(int32 levelid, const std::string& spaceId, int32 difficulty, int32 type, int32 state,
                               int32 treasures);
  static void CallingTomb(int32 levelid, const std::string& spaceId, int32 difficulty, int32 state, int32 treasures);
  static void CallingBell(int32 levelid, const std::string& spaceId, int32 difficulty, int32 treasures);
  // Here the difficulty comes before the instance, the reverse of the level calls above. Both are
  // int32, so the compiler doesn't notice a mix-up.
  static void UpdateBossBattleStart(int32 difficulty, int32 instanceid);
  static void UpdateInstanceBossFightDuration(int32 difficulty, int32 instanceId, int32 seconds, bool isWon);

  // ---- Modes
  static void RankGameEndSummary(int32 instanceId, bool isAlive, int32 members, int32 battleTime);
  static void PvpGameEndSummary(int32 mode, bool isWon, int32 members, int32 battleTime, int32 camp, Records skills);
  static void RushGameEndSummary(int32 difficulty, int32 state, int32 members, int32 battleTime, bool isHost,
                                 int32 layer);
  static void TeamBattleGameEndSummary(int32 type, bool isWon, int32 members, int32 battleTime);
  static void UpdateCOGEnterCount(int32 instanceId);
  static void UpdateCOGFinishCount(int32 instanceId, bool isWin, int32 seconds);

  // ---- Shops and events
  static void UpdateProduceStartOrderCount(QevCollectBillingEntrance place, int32 transaction);
  static void UpdateBillingDisplay(QevCollectBillingEntrance place, const std::vector<int32>& transactions);
  static void UpdateRecommendShopShowCount(const std::vector<std::pair<int32, std::string>>& goods);
  static void UpdateNewPlayerLoginShowCount();
  static void UpdatePassportShowCount();
  static void UpdateEventShowCount(const std::string& title);
  static void UpdateVersionActivityShow();
  static void UpdateVersionActivityBtnClick();

  // Keeps the object alive when the engine changes scenes. Otherwise the running scene time and
  // the level's state would be lost with it.
  void Awake() override { AwakeDontDestroyOnLoad(); }
  void Update() override;

 private:
  static void Report(int32 code, const Record& record = {});
  // Takes the three values that the level calls have in common, so that rest needs to hold only
  // what is particular to one event.
  static void ReportLevel(int32 code, int32 levelid, const std::string& spaceId, int32 difficulty, const Record& rest);

  SceneDurationQevType scene_ = SceneDurationQevType::None;
  // A double, because a float loses fractions of a second once the clock has grown large.
  double since_ = 0;    // s
  int32 duration_ = 0;  // whole seconds in this scene, as of the last frame
  std::string lastTasks_;
  std::string enterState_ = "0";  // of the present level
  bool hasRungBell_ = false;
};
