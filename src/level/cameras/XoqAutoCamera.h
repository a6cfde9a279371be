#pragma once
#include "level/cameras/LevelCamera.h"

// Stands on a circle around the hero and goes along it with his moves.
class XoqAutoCamera final : public LevelCamera {
 public:
  float lookHeight = 0;  // of the point that it looks at, above the hero
  float height = 5;      // of the circle
  float radius = 4;
  float curAngle = 0;          // on the circle, from behind him (-z), counter-clockwise seen from above
  Vector2 range = {0, 360};    // of that angle
  bool isLimitInRange = true;  // off: it stays out of the range

  void LoadXML(const std::string& path) override;
  void ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>& args) override;
  void Awake() override;
  void Update() override { Drive(); }

 protected:
  void Move(float speed) override;
  void Show() override;

 private:
  void FollowHero();
  float AllowedAngle() const;
  Vector3 lastHeroPos_;
};
