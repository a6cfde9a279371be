#pragma once
#include <deque>
#include <optional>

#include "Forward.h"
#include "core/Singletons.h"

class SceneObject;

// Somebody of the story: how he feels about the hero, and the talks that come of it.
struct NPCSensibilityEvent {
  std::string NpcId;
  int32 NpcType = 0;                                      // 1 monster, 2 normal, 3 special
  int32 BasicSenbility = 0, SenbilityNum = 0;             // by himself, and with all that has happened
  std::vector<Ptr<Data::SensibilityEvent>> SpecialEvent;  // those to come, the next first
  bool IsTrigger = false;                                 // has had one in this run of the program
  bool isInQueue = false;                                 // waits for his model
  std::string modelPath;                                  // of a monster
  int32 navRefrashId = 0;                                 // where it stands
  Handle<SceneObject> monster;
  int32 CompareTo(const NPCSensibilityEvent& other) const;  // below 0: comes first. Special ones do, then by id
};

struct NPCSenibilityLog {
  bool isLevelUp = false, isFriend = false;
  std::string npcId;
  int32 val = 0;
};

// How people feel about the hero. Deeds and words change it; at some point they talk about it, or the story goes
// another way. What has changed is kept by the server, as small texts of the role.
class SensibilityEventManager {
 public:
  static Ptr<SensibilityEventManager> Instance() { return Singleton<SensibilityEventManager>::Instance(); }

  using Events = std::vector<Ptr<Data::SensibilityEvent>>;

  void Init();   // the first time only
  void Clear();  // another role comes
  const Map<std::string, NPCSensibilityEvent>& NpcEventsDic() const { return npcEventsDic_; }

  int32 GetSensibility(const std::string& npcId) const;
  // The last threshold that somebody has passed on this side of 0; absent before the first.
  Ptr<Data::SensibilityEvent> GetSensibilityEvent(int32 npctype, const std::string& npcid, int32 sensibilityNum) const;
  const Events* GetSpcialEvents(int32 npcType, int32 level) const;  // null: none
  // What a row of the table says; empty ids in it mean the target, or without one whom the hero deals with at present.
  void SensibilityChange(int32 id, const std::string& targetId, bool isChange);
  bool CheckSensibilityCds(int32 id) const;
  bool CheckSensibilityCds(Ptr<Data::SensibilityCds> row) const;
  bool CheckRole_JobCds(int32 id) const;  // -1: every job
  std::string GetEventSign(const std::string& key) const;
  void SaveEventSign(const std::string& key, const std::string& value);

  // Talks. They tell whether there is one.
  bool IsTrigger(const std::string& npcId) const;  // no more in this run
  bool TriggerSensilityEvent(const std::string& npcId, Action<> ended = nullptr, Action<> started = nullptr);
  bool MainCityTriggerSensilityEvent();
  bool ConstainsSensibilityEvent() const { return constainsSensibilityEvent_; }  // somebody special has not had his
  void CheckCoontaisSensilityEvent();
  void ClearAllTrigger();
  void StartPlotEvent(int32 plotId, const std::string& npcId, Action<> ended, Action<> started = nullptr);

  // What has happened in this run.
  void RecordSensibilityEvent(const std::string& npcId, const std::string& plotId);
  void AddNewSenibilityEventLog(bool isLevelUp, bool isFriend, const std::string& npcId, int32 val);
  const std::vector<std::string>& SensibilityEventLog() const { return sensibilityEventLog_; }
  const std::vector<NPCSenibilityLog>& SensiblityLogList() const { return sensiblityLogList_; }

 private:
  using EventsByRank = Map<int32, Map<int32, Events>>;  // type of people, how they feel

  int32 RankOf(const NPCSensibilityEvent& npc, int32 total) const;
  void CollectSpecialEvents(NPCSensibilityEvent& npc);
  void ChangeStored(const std::string& key, int32 type, const std::string& value);
  // By a deed, friends get their share of `spread`; they themselves pass nothing on.
  void AddTo(const std::string& npcId, int32 points, std::optional<int32> spread);
  void SpreadTo(const std::string& npcId, int32 points);
  void ShowTips(const std::string& tips) const;
  void PlaySpecial(const std::string& npcId, Action<> ended = nullptr, Action<> started = nullptr);
  void EndTalk(const std::string& npcId);
  void LoadMonster();

  EventsByRank specialEventDic_, normalEventDic_;
  Map<std::string, NPCSensibilityEvent> npcEventsDic_;
  std::string currentNpcId_;
  std::vector<std::string> sensibilityEventLog_;  // "mara:501"
  std::vector<NPCSenibilityLog> sensiblityLogList_;
  std::deque<std::string> monsterEventsQueue_;  // monsters that wait for their models
  bool ifInit_ = false, isLoadMonster_ = false, constainsSensibilityEvent_ = false;
};
