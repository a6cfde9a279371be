#pragma once
#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"

class Renderer;

// A flat figure that turns towards somebody and is seen through a round window. Its name holds the number of the row
// that says where and how large.
class SoulPicture : public Component {
 public:
  void Start() override;

 protected:
  struct Window {
    Vector3 position, scale;
    std::vector<float> tiling;
    float radius = 0, fade = 0;
  };
  virtual bool Read(int32 id, Window& window) const = 0;
  virtual int32 IdOf(const std::string& name) const = 0;

 private:
  void Init();
  void SetWindow();
  void ResetEffects();
  std::vector<Handle<Renderer>> renderers_;
  Window window_;
};

// The picture of a soul that stands in the city.
class LookAtTarget final : public SoulPicture {
 public:
  Handle<SceneObject> Target;
  Vector3 EulerAnglesOff;  // and then so much further
  void Update() override;

 private:
  bool Read(int32 id, Window& window) const override;
  int32 IdOf(const std::string& name) const override;
};

// The picture of a soul that stands in the guild's hall.
class LookAtTarget2D final : public SoulPicture {
 public:
  Handle<SceneObject> target;
  void Update() override;

 private:
  bool Read(int32 id, Window& window) const override;
  int32 IdOf(const std::string& name) const override;
};
