#pragma once
#include "level/cameras/LevelCamera.h"
#include "level/cameras/XoqVirtualBossCameraComposer.h"
#include "level/cameras/XoqVirtualBossCameraTransposer.h"

// Keeps the hero and whom he has locked on in view.
class XoqVirtualLockCamera final : public LevelCamera {
 public:
  XoqVirtualBossCameraTransposerData TransposerData;
  XoqVirtualBossCameraComposerData ComposerData;
  std::string enermyName;                    // "<model>/<node below it>": what it looks at
  bool OldCamera = false;                    // looks at the node itself
  float fieldOfView = 60;                    // -1: the real camera keeps its own
  bool IsHunHe() const { return isHunHe_; }  // it shows a soul core

  Handle<SceneObject> Follow();          // unless told otherwise, the level's hero
  Handle<SceneObject> LookAt();          // looks for it while there is none
  void GetBattleLock();                  // from now on it looks at whom the player has locked on
  void SetDeadAreaSize(Vector3 lookAt);  // turns the less, the nearer the hero is to that place

  // As they hold in this frame.
  float m_HorizontalDamping() const { return isInFtoLTranslate() ? 0 : ComposerData.m_HorizontalDamping; }
  float m_VerticalDamping() const { return isInFtoLTranslate() ? 0 : ComposerData.m_VerticalDamping; }
  float m_DeadZoneWidth() const { return isInFtoLTranslate() ? 0 : ComposerData.m_DeadZoneWidth; }
  float m_DeadZoneHeight() const { return isInFtoLTranslate() ? 0 : ComposerData.m_DeadZoneHeight; }
  Vector3 Damping() const;

  void LoadXML(const std::string& path) override;
  void ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>& args) override;
  void Awake() override;
  void Start() override;
  void Update() override;
  void LateUpdate() override;

 protected:
  void OnStarted() override;
  void OnStopped() override;
  void ResumeRealCamera(const Words& args) override;
  void ResumeStart(const Words& args) override;
  void EndExcuteHeroAnim(const Words& args) override;
  void ChangeTarget(const Words& args) override;
  void FixCameraPos() override {}

 private:
  static Handle<SceneObject> Hero();  // the player's model
  bool isInFtoLTranslate() const { return isInFtoLTranslate_ && Hero(); }
  void BeginView(const Words& args);  // from the real camera's, in the way that the words after its name ask for
  void ChangeLockTarget(const Words& args);
  void LockHunHe(const Words& args);
  void ChangeCameraChangeTime(const Words& args);
  void RestoreFile();  // of before the soul core

  void Show() override;
  float Blend();  // the share of the way to the new view that it goes in this frame
  void UpdateCameraState(float deltaTime, float percent);
  void Compose(float deltaTime, float percent);
  void GoRound();

  XoqVirtualBossCameraTransposer transposer_{*this};
  XoqVirtualBossCameraComposer composer_{*this};
  CameraState state_;
  Handle<SceneObject> follow_, lookAt_;
  Handle<SceneObject> target_;  // that it looks at in this frame
  Handle<SceneObject> previousTarget_, previousFollow_;
  bool isFirstFrame_ = true;

  bool isInFtoLTranslate_ = false;  // goes round the hero until it looks at his target
  float dampingShare_ = 1;          // after that its damping comes back within a second
  Vector2 deadZone_;                // out of its file

  bool isHunHe_ = false;
  std::string oldXmlpath_;
  struct Approach {    // to a soul core
    Vector3 from, to;  // offsets
    float distance;    // squared, at its begin
  };
  std::optional<Approach> approach_;
};
