#pragma once
#include "engine/scene/SceneObject.h"

class Slider;
class Sprite;

// Three bars: music, effects and all of it.
class SystemSettingV2SoundSetting final : public Component {
 public:
  struct Bar {
    Handle<Slider> slider;
    Handle<Sprite> light;        // its filled part
    Handle<SceneObject> handle;  // can be dragged
    int32 length = 300;          // units
  };
  Bar BGM, SE, Audio;

  void Awake() override;
  void Fields(FieldList& f) override;

 private:
  void Begin(Bar& bar, const char* key, void (*apply)());
};
