#pragma once
#include <memory>
#include <vector>

#include "Forward.h"
#include "core/MessageDispatcher.h"
#include "core/Singletons.h"

class EntityMonsterNormal;
class LevelBuildingDefBoss;
enum class MsgConst : int32;

// Guild members are called together against a boss that guards a treasure.
class DefBossManager final : public BehaviorSingleton<DefBossManager> {
 public:
  bool IsOpenUI = false;                                     // the player is choosing them
  bool BattleStart = false;                                  // the boss has come
  std::vector<uint64> InviteMemberList;                      // roles that are asked to come
  std::vector<Handle<EntityMonsterNormal>> OtherPlayerList;  // images that fight in the level
  int32 TimeDown = 0;                                        // s until the building is gone
  Ptr<Data::DefBoss> DefBossData;                            // of the level
  Ptr<Data::MonsterProperty> DefBossProperty;

  void Init(int32 time, int32 building);
  void StartTimeDownContinue();
  void StopTimeDownContine();
  void ResetData();
  void ReqDefBossBattle(bool one);  // alone, or with them
  void DefBossBattleStart(Shared<Proto::CS::InstanceDefBossRes> others);
  void JoinBattle(int32 battle);            // on a floor for several another one may have called the boss
  void DefBossBattleFinish(Vector3 place);  // its rewards fall there

 private:
  enum class DefBossState { None, Init, Start };
  std::shared_ptr<LevelBuildingDefBoss> Building() const;
  Ptr<Data::MonsterProperty> FindBoss() const;
  Routine CountDown();
  void timeEnd();
  void BossComes();
  void CreateOthers(const Shared<Proto::CS::InstanceDefBossRes>& others);
  void HandleDefBossCreated(const Message<MsgConst>& message);
  void GetRewardItem(Vector3 place);
  void TellAnalytics(int32 what, int32 treasure) const;

  int32 building_ = 0;
  DefBossState state = DefBossState::None;
  Handle<RoutineRun> timeDownCoroutine;
};
