#pragma once
#include <string>
#include <vector>

#include "lang/Handle.h"

class UnitMonsterInfo;

enum class GuideStepCollect : int32 { Guide_EnterTeachBossStepTwo = 101006, Guide_FinishTeachInstance };

enum class SceneDurationQevType : int32 { None = 0, Camp, BattleLevel = 3 };

// Tells the analytics service what players do.
class QevCollectClient {
 public:
  static void EnterLoginScreen() { NOT_SHOWN; }
  static void EnterRoleScreen() { NOT_SHOWN; }
  static void LoginDevice() { NOT_SHOWN; }
  static void Loading100(int32 percent) { NOT_SHOWN; }
  static void Enter1001() { NOT_SHOWN; }
  static void SceneDuration(SceneDurationQevType scene) { NOT_SHOWN; }  // ends the measure that runs
  static void GuideStepFromLevel(int32 difficulty, int32 instanceid) { NOT_SHOWN; }  // if that level is one of them
  static void RegistAccout(const std::string& account) { NOT_SHOWN; }
  static void LoginRole(const std::string& roleId) { NOT_SHOWN; }
  static void GuideStep(int32 step) { NOT_SHOWN; }
  static void FunctionUnlock(int32 level, int32 function, int32 way) { NOT_SHOWN; }
  static void UpdateGuideStep(GuideStepCollect step) { NOT_SHOWN; }
  static void GuideStepFromBossStart(int32 difficulty, int32 instanceid) { NOT_SHOWN; }
  static void UpdateBossBattleStart(int32 difficulty, int32 instanceid) { NOT_SHOWN; }
  static void GuideStepFromXoqEventManager(const std::string& channel, const std::string& action,
                                           const std::vector<std::string>& params) {
    NOT_SHOWN;
  }
  static void GuideStepFromMonsterDie(Handle<UnitMonsterInfo> info) { NOT_SHOWN; }
  static void RankGameEndSummary(int32 instanceId, bool isAlive, int32 members, int32 battleTime) { NOT_SHOWN; }
  static void RushGameEndSummary(int32 difficulty, bool isSuccess, int32 members, int32 battleTime, bool isHost,
                                 int32 layer) {
    NOT_SHOWN;
  }
  static void CampChangeEvent(int32 from, int32 to) { NOT_SHOWN; }
  static void LevelEventEnter(int32 instanceId, const std::string& spaceId, int32 difficulty, int32 state) { NOT_SHOWN; }
  static void UpdateInstanceBossFightDuration(int32 difficulty, int32 instanceId, int32 seconds, bool isWon) {
    NOT_SHOWN;
  }
  static void CallingTomb(int32 levelid, const std::string& instancespaceid, int32 diffcult, int32 state,
                          int32 treasurenum) {
    NOT_SHOWN;
  }
};
