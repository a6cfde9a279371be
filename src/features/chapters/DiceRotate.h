#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class Animation;
class Camera;

enum class PlayType : int32 { normal, jump, rotate };

// A die with twelve faces: it tumbles, slows down and turns the face that was thrown to the camera.
class DiceRotate final : public Component {
 public:
  float speed = 60;                                     // degrees a second for each unit of an axis' weight
  float freeTime = 1, stopTime = 1;                     // s: tumbling, then braking
  std::vector<Handle<SceneObject>> numsTF, numsDownTF;  // middle of each face, and the foot of its number
  Handle<SceneObject> maxEffect, normalEffect;          // for a twelve, and for the others
  Handle<Animation> animation;
  std::vector<float> moveTimeRates;
  float diffValue = 0.01f;  // how exactly the face looks at the camera

  void Play(int32 num, PlayType playType, Action<> finishAction, const std::string& animName);
  float RollTime() const { return freeTime + stopTime; }
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  enum class Phase { Rest, Free, Braking };
  Handle<Camera> Onlooker() const;
  void PrepareTimes();
  void Throw();
  void Spin();
  void TurnFace();
  void StandUpright();
  void Move();

  Phase rotate = Phase::Rest;
  int32 num = 0;
  float curSpeed = 0, curFreeTime = 0, curStopTime = 0, curTime = 0;
  Vector3 rands, targetDir;
  std::vector<Vector3> movePoint;
  std::vector<float> moveTime;
  float curMoveTime = 0;
  size_t moveStage = 0;
};
