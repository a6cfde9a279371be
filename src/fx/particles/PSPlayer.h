#pragma once
#include <utility>
#include <vector>

#include "engine/scene/Component.h"

class LensFlare;
class Material;
class Mesh;
class ParticleSystem;
class SpriteAsset;
class TextAsset;
class Texture;
class Texture2D;
class Texture3D;

// Builds an effect out of a file and borrowed particle systems whenever its object is switched on.
class PSPlayer final : public Component {
 public:
  // Objects of the effect, by the numbers that the file has for them. The second one holds those after it while the
  // effect isn't built.
  struct RefObj4AllPS {
    std::vector<int32> indexLst;
    std::vector<Handle<SceneObject>> compLst;
    Handle<SceneObject> Get(int32 number) const;
    void Fields(FieldList& f) { f("indexLst", indexLst)("compLst", compLst); }
  };
  // What it is drawn with, by place in the list of its kind.
  struct RefRes4AllPS {
    std::vector<Handle<Material>> matLst;
    std::vector<Handle<Mesh>> meshLst;
    std::vector<Handle<Texture>> txLst;
    std::vector<Handle<Texture2D>> tex2DLst;
    std::vector<Handle<Texture3D>> tex3DLst;
    std::vector<Handle<SpriteAsset>> spriteLst;
    std::vector<Handle<LensFlare>> flareLst;
    void Fields(FieldList& f);
  };
  RefObj4AllPS refObj;
  RefRes4AllPS refRes;
  Handle<TextAsset> refData;  // the file

  void RecordPS(int32 node, Handle<ParticleSystem> system) { systems_.emplace_back(node, system); }
  Handle<ParticleSystem> GetPS(int32 node) const;  // the one that it got for a node of the file

  void Load();
  void Play();
  void Recycle();
  void OnBeforeSwitchScene();

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;
  void Fields(FieldList& f) override;

 private:
  std::vector<std::pair<int32, Handle<ParticleSystem>>> systems_;
  bool isRecycled_ = false;  // for a change of scene
};
