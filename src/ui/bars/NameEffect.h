#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class Label;
class Sprite;
enum class NameEffType : int32;

// The name that floats above a dropped piece or somebody in the city.
class NameEffect final : public Component {
 public:
  void SetDes(const std::string& des);  // a text, or the key of one: that follows the language
  void SetColor(Color color);
  void SetTarget(Handle<SceneObject> go);
  void SetOffset(Vector3 offset) { vOffset = offset; }
  void SetType(NameEffType nameType) { eType = nameType; }
  void ShowNameEffUI(bool bShow);

  void Awake() override;
  void Update() override;

 private:
  void Write();
  void MakeRoom();
  std::string des_;
  Handle<SceneObject> followObj;
  Vector3 vOffset;
  Handle<Label> lblName;
  Handle<Sprite> spBg;
  bool bHasOwner = false;
  NameEffType eType{};
  float distance_ = 0;   // from the camera
  Vector3 place_;        // where it floats when nobody else stands there
  int32 line_ = 0;       // above that
  float rise_ = 0;       // so far on the way there
  double crowded_ = -1;  // when it last had no room
};
