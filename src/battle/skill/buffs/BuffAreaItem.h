#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class EntityBase;

// What a buff area is like.
struct BuffAreaItemData {
  Handle<SceneObject> parent;       // what it follows
  std::string parentTransformName;  // or its name; none: it stays where it is
  std::string areaName;
  Vector3 centerPos;          // from what it follows, or in the world
  float duration = 0;         // s
  float triggerInterval = 0;  // s
  int32 triggerTimes = 0;
  int32 areaType = 0;  // 0 sphere, 1 box
  float raidu = 0;
  Vector3 area;  // size of the box
  int32 buffID = 0;
  int32 buffValue = 0;  // for each trigger
  bool friendEXSelf = false;
  bool onlyAddSelf = false;
  bool ismechanism_buff = false;
};

// A zone that gives a buff, again and again, to those whom it has chosen when it opened and who stand in it then.
class BuffAreaItem final : public Component {
 public:
  void InitBuffArea(const BuffAreaItemData& data, Handle<EntityBase> entity);
  void CloseArea();  // with its object
  void Update() override;

 private:
  void ChooseFighters();
  void Place();
  bool Holds(const EntityBase& fighter) const;

  BuffAreaItemData data_;
  Handle<EntityBase> entity_;  // whose it is
  std::vector<Handle<EntityBase>> entityList_;
  bool isStart_ = false;
  float currentTime_ = 0;  // s
  int32 passCount_ = 0;
};
