#pragma once
#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"

class AudioClip;

// What a value looks like in an action file: b flag, f number, i whole number, t text, v vector.
std::string Written(char type, const std::string& text);

// Things that hang from a place of the model in the editing scene.
class HangingPart : public Component {
 public:
  std::string parentTransformName;
  Vector3 deltaPos;
  Handle<SceneObject> parentTransform;
  void Start() override;
};
class XoqVirtualPoint final : public HangingPart {
 public:
  void Start() override;  // puts an object of its name there
};
class XoqGetHitArea final : public HangingPart {
 public:
  float radius = 0;
};
class XoqColliderArea final : public HangingPart {
 public:
  float radius = 0;
  int32 areaType = 0;
  Vector3 area, angle;
  bool IsDefaultCol = false;
};

// The effects that the editing scene has.
class XoqEffect final : public Component {
 public:
  static inline Handle<XoqEffect> Instance;
  std::vector<Handle<SceneObject>> effects;
  Handle<SceneObject> GetEffect(const std::string& name) const;
  void Awake() override { Instance = this; }
  void Fields(FieldList& f) override { f("effects", effects, Optional); }
};

// Its sounds, as plain clips: one at a time.
class XoqSound final : public Component {
 public:
  struct AudioItemData {
    std::string name;
    int32 soundID = 0;
    Handle<AudioClip> audioClip;
    void Fields(FieldList& f);
  };
  static inline Handle<XoqSound> Instance;
  std::vector<AudioItemData> audioClips;
  void playSoundEffect(const std::string& soundName);
  void Awake() override;
  void Fields(FieldList& f) override;
};
