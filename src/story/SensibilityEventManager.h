#pragma once
#include <deque>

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
};

// How people feel about the hero. Deeds and words change it; at some point they talk about it, or the story goes
// another way. What has changed is kept by the server, as small texts of the role.
class SensibilityEventManager {
 public:
  static Ptr<SensibilityEventManager> Instance() { return Singleton<SensibilityEventManager>::Instance(); }

  void Init();  // the first time only
  const Map<std::string, NPCSensibilityEvent>& NpcEventsDic() const { return npcEventsDic_; }

  int32 GetSensibility(const std::string& npcId) const;
  // What a row of the table says; empty ids in it mean the target, or without one whom the hero deals with at present.
  void SensibilityChange(int32 id, const std::string& targetId, bool isChange);
  bool CheckSensibilityCds(int32 id) const;
  bool CheckSensibilityCds(Ptr<Data::SensibilityCds> row) const;
  bool CheckRole_JobCds(int32 id) const;  // -1: every job
  std::string GetEventSign(const std::string& key) const;
  void SaveEventSign(const std::string& key, const std::string& value);

  // Talks. They tell whether there is one.
  bool IsTrigger(const std::string& npcId) const;  // no more in this run
  bool TriggerSensilityEvent(const std::string& npcId);
  bool MainCityTriggerSensilityEvent();
  bool ConstainsSensibilityEvent() const { return constainsSensibilityEvent_; }  // somebody special has not had his
  void ClearAllTrigger();

 private:
  using Events = std::vector<Ptr<Data::SensibilityEvent>>;
  using EventsByRank = Map<int32, Map<int32, Events>>;  // type of people, how they feel

  int32 RankOf(const NPCSensibilityEvent& npc, int32 total) const;
  void CollectSpecialEvents(NPCSensibilityEvent& npc);
  void ChangeStored(const std::string& key, int32 type, const std::string& value);
  void AddTo(const std::string& npcId, int32 points, bool isDirect);
  void SpreadTo(const std::string& npcId, int32 points);
  void ShowTips(const std::string& tips) const;
  void PlaySpecial(const std::string& npcId);
  void StartPlotEvent(int32 plotId, const std::string& npcId, Action<> ended);
  void EndTalk(const std::string& npcId);
  void LoadMonster();
  void CheckCoontaisSensilityEvent();

  EventsByRank specialEventDic_, normalEventDic_;
  Map<std::string, NPCSensibilityEvent> npcEventsDic_;
  std::string currentNpcId_;
  std::deque<std::string> monsterEventsQueue_;  // monsters that wait for their models
  bool ifInit_ = false, isLoadMonster_ = false, constainsSensibilityEvent_ = false;
};
