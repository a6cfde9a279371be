#pragma once

#include "battle/unit/UnitBaseInfo.h"

class EntityPlayerNPC;

// What there is to know of an NPC: names, talks and quests.
class UnitNpcInfo final : public UnitBaseInfo {
 public:
  enum class NPCTaskState : int32 { COMMON, ACCEPT_TASK, FINISH_TASK };
  using Talks = std::vector<Ptr<Data::Talk>>;

  void init(int32 uid) override;
  void Init4Store(int32 uid);  // only the row, for shops
  Ptr<Data::NpcProperty> npcProperty;
  Handle<EntityPlayerNPC> entity() const;

  std::string TitleName;
  void RefreshName();  // after a change of language
  std::string ModelPath() const;
  Vector3 NavPosition() const;      // where to walk to it; zero when the level has no such place
  float Height() const;             // of its name, its calls and its button
  float CallRadius() const;         // how near it calls out
  float InteractionRadius() const;  // how near it can be talked to

  Talks CallString;               // what it calls out, drawn once
  Talks FirstTalkData, TalkData;  // of the first meeting, of all others
  bool isCallSuccess() const;     // drawn anew each time

  std::vector<Ptr<Data::Quest>> CurrentAcceptQuests, CurrentCompletedQuests;
  void UpdateQuests();
  NPCTaskState NpcTaskState() const;

 private:
  void InitTalks();
};

// Which talk a text like "101,102,103|2001,2002" means: one further for each instance that has been passed in a row. 0
// when it can't be read.
int32 TalkIdByInstances(const std::string& text);
