#pragma once
#include "core/TagManager.h"
#include "engine/scene/Component.h"
#include "lang/Map.h"

class Material;
class Renderer;

// Makes see-through what comes between its camera and the player.
class Camera_Transform final : public Component {
 public:
  Handle<SceneObject> targetObject;
  float height = 1;  // above his feet, where the line of sight begins
  float destTransparent = 0.2f;
  float fadeInTime = 1;  // s
  int32 transparentLayer = TagManager::TranslucentLayerMask;

  void Update() override;
  void Fields(FieldList& f) override;

 private:
  struct TransparentParam {
    std::vector<Handle<Material>> materials, sharedMats;  // what it wears now, and by itself
    float currentFadeTime = 0;                            // s
    bool isTransparent = false;                           // it was in the way in the last frame
  };
  void UpdateTransparentObject();
  void UpdateRayCastHit();
  void RemoveUnuseTransparent();
  void AddTransparent(Handle<Renderer> renderer);
  static void CopyProperty(const Material& from, Material& to);
  Map<Handle<Renderer>, TransparentParam> transparentDic_;
};
