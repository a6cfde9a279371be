#pragma once
#include <deque>
#include <vector>

#include "Forward.h"
#include "core/MessageDispatcher.h"
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"
#include "engine/scene/Routine.h"

class Camera;
class DissolveCtrl;
class LabourUnionManager;
class LabourUnionMember;
class LabourUnionScreen;
class Light;
class LookAtTarget2D;
class PostProcessVolume;
enum class GuildGameState : int32;
enum class UIMsg : int32;
struct GuildMemeberInfoAndFashion;
struct NewGuildMemberInfo;
struct PostProcessSettings;
struct ResGuildOnlineMemberList;

// The guild's soul core. It is hidden while there is a grace to be claimed.
class LabourUnionSoulcore final : public Component {
 public:
  Handle<SceneObject> soulcore, soulcoreShineEff;
  bool showSoulcore = false;
  void ShowSoulcore(bool show);
  void OnTriggerEnter(Handle<Collider> other) override;
  void OnTriggerExit(Handle<Collider> other) override;
  void Fields(FieldList& f) override;
};

// The guild's hall, filled with its members: those who play now, then others, up to 15.
class LabourUnionManager final : public Component {
 public:
  static Handle<LabourUnionManager> Find();  // absent outside of the hall
  static inline bool isVisitor = false;      // he came in without a guild

  // ---- What the scene says
  std::vector<Vector2> memberInitPosXZ, memberTargettPosXZ;  // where each begins, and walks to
  Handle<SceneObject> memberParent;
  Handle<SceneObject> memberTemplate;             // whose body is the member's hero
  Handle<Camera> UICamera;                        // draws what lies over the scene
  float cameraYOffset = 1.8f, cameraDist = 2.3f;  // in a talk
  Handle<PostProcessVolume> Profile;
  float BloomIntensity = 2.5f, BloomThreshold = 0;  // with an eye on the soul core
  Handle<Light> mLight;                             // goes with the camera
  float lightYOffset = 1.5f;
  std::vector<Handle<DissolveCtrl>> TableAndChairs;
  Handle<SceneObject> UnionCenterForFocus, CandlesParent, CandlesEffParent;
  Handle<LabourUnionSoulcore> labourUnionSoulcore;
  Handle<SceneObject> cameraSeeSoulcorePos1, cameraSeeSoulcorePos2, FocusSoulcorePos;

  std::vector<Handle<LabourUnionMember>> members;
  Handle<LabourUnionScreen> Lus();
  Handle<SceneObject> XoqFixedFollowCamera();

  void SetCameraLightPost(Handle<SceneObject> member);  // a talk
  void ResetCameraLightPost();
  void OpenCloseUICamera(bool open);

  // ---- A fight at the table; the scene may call for it
  void StartFightInUnion();
  void FinishFightInUnion();
  void HideAllTabelAndChairs();
  void LoadFightScene() {}  // nothing is known of it yet

  // ---- The soul core
  void HandleShowSoulcore(Shared<Proto::CS::GuildGraceInfoRes> reply);
  bool HasGrace();  // the soul core has a gift for him now
  void ShowSoulcoreTest(float delay);
  void FocusSoulcore();
  void CancelFocusSoulcore();

  void OnEnable() override;
  void OnDisable() override;
  void Start() override;
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  using Msg = const Message<UIMsg>&;
  using Entry = Shared<GuildMemeberInfoAndFashion>;
  void Listen(bool on);
  void SetUpCameras();
  PostProcessSettings* Picture() const;  // what is done to it; null without a profile
  void SetBloom(float intensity, float threshold);
  Routine CloseOtherScreen();
  Routine WaitLabourUnionScreenInit();
  Routine WaitShadowProjector();
  Routine WaitToGenerateRobots();
  Routine TellPlace();
  Routine DeleyLetMemberOffline(Handle<LabourUnionMember> member, float delay);
  Routine MoveCamera(Vector3 position, Quaternion rotation, bool comesBack);

  void HandleShowMemberList(const Shared<ResGuildOnlineMemberList>& list);
  void HandleChangeMemberState(Msg message);
  void HandleMemberLeft(Msg message);
  void GoHome(Msg message);
  void Request(Entry entry);
  bool IsExpected(uint64 role) const;
  void Expect(const NewGuildMemberInfo& who, GuildGameState state);  // unless he is known, or the hall is full
  void GenerateMemberEntity(Entry entry);
  void DressAnew(Handle<LabourUnionMember> member);
  int32 TakePlace();  // -1: none is free
  void LetGo(Handle<LabourUnionMember> member);
  void ClearAllMembers();
  bool IsDuringEventPeriod(const std::string& start, const std::string& end);

  std::vector<bool> memberPosOccupy;
  int32 memberIndex = 0;        // of the place taken last
  std::vector<Entry> pending_;  // all who come or are here
  std::deque<Entry> waitingQueue;
  bool canSummon = false;
  float summonInterval = 0;  // s until the next may come
  bool isFocusing = false;   // the camera is held
  bool hasAskedAgain_ = false;
  Handle<Camera> mCamera;
  Handle<LabourUnionScreen> lus;
  Handle<SceneObject> followCamera_;
  float oriBloomIntensity = 0, oriBloomThreshold = 0;
  Vector3 lightPosition;
  Quaternion lightRotation;
};
