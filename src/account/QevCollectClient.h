#pragma once
#include <string>
#include <vector>

#include "lang/Handle.h"

class UnitMonsterInfo;

enum class GuideStepCollect : int32 { Guide_EnterTeachBossStepTwo = 101006, Guide_FinishTeachInstance };

// Tells the analytics service what players do.
class QevCollectClient {
 public:
  static void RegistAccout(const std::string& account) { NOT_SHOWN; }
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
  static void FunctionUnlock(int32 type, int32 function, int32 value) { NOT_SHOWN; }
  static void LevelEventEnter(int32 instanceId, const std::string& spaceId, int32 difficulty, int32 state) { NOT_SHOWN; }
  static void UpdateInstanceBossFightDuration(int32 difficulty, int32 instanceId, int32 seconds, bool isWon) {
    NOT_SHOWN;
  }
  static void CallingTomb(int32 levelid, const std::string& instancespaceid, int32 diffcult, int32 state,
                          int32 treasurenum) {
    NOT_SHOWN;
  }
};
