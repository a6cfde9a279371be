#pragma once
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class EntityBase;
class Material;

// Fading copies of a character along its path. A move that comes again uses the copies of the first time.
class AboutVFXGhostTrail final : public Component {
 public:
  // "how many,_,s that each stays,thirtieths of a second between them": with fewer entries nothing happens.
  void GetskinnedMesh(const std::string& material, const std::string& param);
  void ResetskinnedMesh();  // no further ones
  void ResetList();         // its meshes have changed

  void Update() override;
  void OnDestroy() override { ResetList(); }

 private:
  struct Item {
    Handle<Object> form;  // a mesh or a solid
    Handle<Material> material;
    Matrix4x4 place;
    float left = 0;  // s
    Handle<SceneObject> source;
  };
  void Snap();
  std::vector<Item> Bake(const std::string& name);
  void Draw();
  std::vector<Handle<SceneObject>> Weapons() const;

  Handle<EntityBase> entity_;
  bool isOn_ = false;
  int32 count_ = 0, maxCount_ = 0;
  float lifeTime_ = 1, interval_ = 0.5f, sinceLast_ = 0;  // s
  std::vector<Item> shown_;
  std::unordered_map<std::string, std::vector<Item>> baked_;  // by animation and number
  std::vector<Handle<Object>> made_;                          // meshes and materials
};
