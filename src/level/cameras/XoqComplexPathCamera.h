#pragma once
#include "level/cameras/DragCamera.h"

class XmlNode;
class XoqComplexFollowArea;

// How a path camera stands at a point of its path.
class XoqComplexPathPoint final : public Component {
 public:
  float distance = 0;  // behind the hero
  Vector3 deltapos;    // added to that place
  Vector3 angle;
  size_t Idx = 0;
  void OnTriggerEnter(Handle<Collider> other) override;
};

// Stands as the points of a path say, between which the hero walks. There are two other ways: it goes along the line
// itself, or it keeps to the point whose volume he entered last.
class XoqComplexPathCamera final : public ReturningCamera {
 public:
  float exchangeDistance = 0;   // further back
  std::string followAreaName;   // the hero is followed no further than this volume reaches
  bool isCameraLocked = false;  // to one point
  bool IsLineCamera = false;
  bool IsLookAtHero = false;  // the one on the line
  Vector3 LookDeltaPos;       // beside the hero, seen from there
  float TYLength = 0;         // by so much it stays behind him on the line

  void TriggerPoint(const XoqComplexPathPoint& point);  // the hero has come to it
  // The point so many after the present one; the next further on that he isn't at yet. Absent before the first.
  Handle<SceneObject> GetCurPointTransform(int32 addIdx) const;

  void LoadXML(const std::string& path) override;
  void Start() override;
  void Update() override { Drive(); }

 protected:
  void OnStarted() override;
  float OwnHeading() override { return 0; }  // drags are added to the path's own angles
  float HeadingNow() override { return 0; }
  bool HasTargets() override;
  void Move(float speed) override;
  void Show() override;

 private:
  struct Stand {
    float distance;
    Vector3 deltapos, angle;
  };
  void AddPoint(const XmlNode& node);
  void AddFollowArea(const XmlNode& node);
  Stand At(size_t point) const { return {points_[point]->distance, points_[point]->deltapos, points_[point]->angle}; }
  static Stand Mix(const Stand& from, const Stand& to, float share);
  std::pair<float, float> CheckDisTY();  // how far he has come on the present segment, and its length
  void ReTriggerPoint();
  Vector3 FollowedPlace() const;
  void Turn(Vector3 angle, float share);
  Vector3 Behind(Vector3 target, Vector3 forward, const Stand& stand) const;
  void MoveOnLine(float along, Vector3 angle, float share);

  std::vector<Handle<XoqComplexPathPoint>> points_;
  Handle<XoqComplexFollowArea> followArea_;
  size_t currentIdx_ = 0;  // of the point from which he goes on to the next
  size_t lastIdx_ = 0, triggerPointIdx_ = 0;
  float lastDisTY_ = -100;  // how far he had come a frame ago
};
