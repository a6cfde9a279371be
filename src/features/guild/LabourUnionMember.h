#pragma once
#include <optional>
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"
#include "engine/scene/Routine.h"
#include "lang/Action.h"

class Animator;
class LODForPeople;
class LabourUnionScreen;
class TextMesh;
enum class GuildGameState : int32;
enum class GuildPosition : int32;
struct GuildMemeberInfoAndFashion;

// Who somebody in the hall is and what he does, over his head.
class LabourUnionRoleInfo final : public Component {
 public:
  Handle<TextMesh> lbDoThings, lbLevelName;
  Handle<SceneObject> hpbar;
  void SetInfo(const std::string& doThing, const std::string& level, const std::string& name);
  void Start() override;
  void Fields(FieldList& f) override;
};

// Somebody in the guild's hall: walks to and fro, and stops for the hero to talk.
class LabourUnionMember final : public Component {
 public:
  float interchangeDist = 2, showInfoDist = 5;  // to the hero: to talk, to be read
  Handle<LabourUnionRoleInfo> InfoPanel;
  float idleTime = 5;  // at each end of the way, s
  float walkSpeed = 0.2f;

  static std::string Here(Vector3 forward);  // what a player says with his place who is in the hall himself

  int32 posIndexInUnion = 0;
  Shared<GuildMemeberInfoAndFashion> guildMemeberInfoAndFashion;
  uint64 uid = 0;
  GuildPosition jobPosition{};
  Action<Handle<SceneObject>> openInterchangeScreen;  // a talk begins, and ends
  Action<> closeInterchangeScreen;

  void Init(Handle<LabourUnionScreen> screen, int32 posIndex, Shared<GuildMemeberInfoAndFashion> entry);
  void PatrolSetting(Vector2 a, Vector2 b);
  void Online();
  void Offline();  // goes, and is gone after 2 s
  void DoCommunicate(bool talk);
  void SetJobPosion();
  bool GetFriendship() const;
  bool IsHere() const { return ToldPlace().has_value(); }  // his player is, not only his likeness

  static std::string GetActionOrStateName(GuildGameState state);  // what exactly he does
  static std::string GetCategoryName(GuildGameState state);       // relaxing, fighting, preparing, away

  void Start() override;
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  void FreeAction();
  std::optional<Vector2> ToldPlace() const;  // where his player is
  Vector2 PlaceBesideOthers(Vector2 place) const;
  Quaternion ToldTurn() const;  // and where he looks
  void Follow(Vector2 place);
  void Wait();
  void WalkOn();
  void Face(Vector3 point);
  void FaceTarget();
  void ToState(const char* state);
  float FloorHeight() const;
  bool IsReadable() const;
  void SetMemberInfo();
  Routine FinishOnOffLine(bool leaving);

  Handle<LODForPeople> lODForPeople;
  Handle<Animator> animator;
  Handle<LabourUnionScreen> Lus;
  bool isWaiting = false, isInterchanging = false;
  bool isOnOffLine = false;  // arrives or leaves
  bool isFollowing_ = false;
  Quaternion looks_;  // where he turns to
  Vector2 patrolPosA, patrolPosB;
  float idleResTime = 2;
  float walkRate = 0, walkRateEach = 0;  // from A to B, and of it in a second
  int32 direction = 1;
};

// Where the hero is in it, the camera stays.
class LabourUnionStopCameraMove final : public Component {
 public:
  void OnTriggerEnter(Handle<Collider> other) override;
  void OnTriggerExit(Handle<Collider> other) override;
};
