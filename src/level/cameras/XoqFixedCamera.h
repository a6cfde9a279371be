#pragma once
#include "battle/flow/Pauses.h"
#include "level/cameras/LevelCamera.h"

// Keeps its place beside somebody, or in the level. It also frames the hero's talks with people of the city, and flies
// to where foes break in.
class XoqFixedCamera final : public LevelCamera {
 public:
  float exchangeDistance = 0;  // further back
  std::string heroName;        // path in the scene of whom it follows
  bool IsLockHero = true;      // follows him and turns with him
  Vector3 deltaAngle;          // added to his angles
  Vector3 LookDeltaPos;        // from him, in its own axes; from its object, along the world's, when it follows nobody
  // A talk: height and distance of the camera, degrees beside the hero, and where it looks from the middle of the two.
  float _height = 0, _LenghtY = 0, _euler = 0;
  Vector3 _cameCentreDiff;
  bool npcCanRoTate = false;  // the other turns to the hero
  void SetCamerEditor();      // shows the talk's view at once, to try such numbers

  void LoadXML(const std::string& path) override;
  void ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>& args) override;
  void Update() override;

 protected:
  void FindParams() override;
  bool HasTargets() override;
  void Move(float speed) override;
  void ResumeStart(const Words& args) override;

 private:
  void Follow(const std::string& name);
  void NPCDialogueCamera(const Words& args);
  std::pair<Vector3, Quaternion> ViewOfTalk() const;
  void ChangeCamer();
  void TurnNpcBack() const;
  void InvadesCamera(const Words& args);
  void FlyBack();
  void EndFlight();
  static void FreezeHeroCamera(bool isFrozen);
  Held<PauseBattle> flight_;
  bool isTalk_ = false;
  Vector3 deltaAngleTemp_;  // of one that follows nobody
};
