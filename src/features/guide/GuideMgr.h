#pragma once
#include <string>

#include "Forward.h"
#include "core/MessageDispatcher.h"
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"
#include "ui/Holds.h"

class Button;
class Grid;
class Label;
class Sprite;
class TweenPlayer;
enum class GuideStartType : int32;
enum class GuideType : int32;
enum class MsgConst : int32;
struct GuideEventInfoVo;

// Leads new players through the city and its screens. A ring is a chain of steps; events start rings, one of them runs
// at a time, and its step is shown until the player has done what it asks. The store keeps how far the rings are.
class GuideMgr final : public Component {
 public:
  static inline Handle<GuideMgr> Instance;
  // No step is there, or the player has left the page that it points into: it goes on once he opens that again.
  static bool BNotInGuide() { return !Instance || !Instance->mCurrentGuideData || Instance->isLeft_; }
  bool IsTargetCovered() const;

  // ---- Rings (GuideRings.cpp)
  Ptr<Data::Guide> GetCurrentGuideData() const { return mCurrentGuideData; }
  int32 GetCurrentGuideRing() const;
  bool CheckIsActivityGuid() const;
  void CheckNewGuideRing(const GuideEventInfoVo& event);  // starts those that wait for it
  void CheckSpecialGuide();                               // on entering the city
  void CheckNextGuideStep();                              // this one is done
  void SetCurrentGuideData();                             // as the store says
  void SkipAll();                                         // the tutorial is over

  // ---- Steps
  void EnableGuide(bool enable);
  void ClearGuide();  // hides all that the step shows
  bool bEnableGuide = true;

  // ---- Their targets (GuideTarget.cpp)
  bool CheckIsGuideBtn(Handle<SceneObject> object) const { return object && object == mGoClone; }
  Handle<SceneObject> Target() const { return mGoCtrl; }
  static Handle<SceneObject> FindTransform(Handle<SceneObject> root, std::string_view path);
  void SetMaskSizeTemp(Vector3 position, Vector2 size, bool add);
  void ResetMaskSizeTemp();

  Handle<Sprite> spMask;           // takes every touch beside the target
  Handle<Button> mBtnCloneParent;  // above it, with a copy of the target
  Handle<SceneObject> goArraw, goLight, goNpc;
  Handle<Label> lbArrowText, lbNpcText;
  Handle<TweenPlayer> lightEffTween, arrowEffTween;
  Handle<SceneObject> passRemainStepsDialogRoot;  // offers to skip the whole tutorial
  Handle<Button> passRemainButtonYes, passRemainButtonNo;
  Handle<Label> passRemainStepsText;

  void Awake() override { Instance = this; }
  void OnEnable() override;
  void Start() override;
  void LateUpdate() override;
  void Fields(FieldList& f) override;

 private:
  using Msg = const Message<MsgConst>&;

  void EventStart(Msg message);
  Routine SeeWhatIsLeft();
  void EventEnd(Msg message);
  bool Starts(const Data::Guide& row, const GuideEventInfoVo& event) const;
  bool Ends(const Data::Guide& row, const GuideEventInfoVo& event);
  void SchduleRing();
  void ChangeGuideRing(const Data::Guide& row);

  // What a step does, by its type.
  void Check();  // every 0.2 s
  void FollowPlayer();
  void UpdateGuide();
  void ShowControls();
  void NavToTarget();
  void SetRolePos();
  void SetCameraRo();
  void PlayDialog();
  void PlayDialogWithJobDOA();
  void OpenUI();
  Routine TriggerOnScreen(std::string screen, std::string param);
  void CallFriend();
  void SendMessageToSence();
  void WaitForRole();
  void ClickButton();
  void ChangeMainCity();
  void CheckAreaActive();
  void ChangeWorldMapView();
  void DelayNext();
  void OpenHelpTips();
  void PlayMovie();
  void OneDraw();

  GuideType Type() const;
  static bool EndsByClick(const Data::Guide& row);
  bool WaitsForCity() const;
  std::string TimerKey() const;
  void playPlotDialog(bool isNpcPlot, int32 plotId, int32 npcId);
  bool CheckRolePosition() const;
  void OnMsg_FromScene(Msg message);
  void _naveMoveEnd();
  void OnPlayFinishBack();
  void OnClickedMask(Handle<SceneObject> mask);
  void OnClickedPassRemainStepsYes(Handle<SceneObject>) { SkipAll(); }
  void OnClickedPassRemainStepsNo(Handle<SceneObject> button);

  void CloneControl();
  void ShowNpcOnly();
  Handle<SceneObject> FindGuildControl() const;
  static bool IsButtonSeen(const Data::Guide& row);
  Handle<SceneObject> FindTarget() const;
  void CopyTarget();
  void CopyMapPoint();
  void CoverTarget();
  void ShowPointers();
  void ShowNpcText();
  void WriteText();
  void PlaceInBag();
  void SetObjectPositon(Handle<SceneObject> pointer, bool isIn3D = false);
  void SetObject3DPosition(Handle<SceneObject> pointer) { SetObjectPositon(pointer, true); }
  void PlayLightTween();
  void ClearShowControlGuide();
  void OnAddEventClick(Handle<SceneObject> object);
  void OnMapPoint();
  void OnAddEventPress(Handle<SceneObject> object, bool pressed);
  void OnCloneEvent(Handle<SceneObject> sender);
  void OnTargetEvent(Handle<SceneObject> button);
  void OnNpcEvent(Handle<SceneObject> mask);

  Ptr<Data::Guide> mCurrentGuideData;  // the step's row
  bool bNewGuide = true;               // the step is still to be shown, or does its work again
  bool isLeft_ = false;                // with its page
  double nextAt_ = 0;                  // s; until then the mask takes the second of two quick presses
  bool waitDelay = false;
  Held<HoldJoystick> joystick_;
  bool haveLoadLightEff = false;
  bool trackLightPosition = false, trackArrowPosition = false, trackLight3DPosition = false;

  Handle<SceneObject> mGoCtrl, mGoClone;  // the target and its copy
  Handle<SceneObject> shownButton_;       // of a control that only the step shows
  bool mGoCtrlIsUiToggle = false;
  std::string curGuidefinshtypeParam;  // the target's name until it has been clicked
  bool maskSizeChangeTemp = false;
  Vector3 spMaskPosOri;
  Vector2 spMaskSizeOri;
};
