#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"
#include "lang/Map.h"

class MeshRenderer;
enum class SoulCore_QUALITY : int32;

// Lets one effect serve all qualities of soul cores.
class DrawEffectColorChange final : public Component {
 public:
  struct startColor {
    SoulCore_QUALITY type{};
    std::vector<Color> colors;  // one for each particle system, or for each widget of an effect without any
    void Fields(FieldList& f);
  };
  std::vector<startColor> startColors;

  void ChangeColor(SoulCore_QUALITY quality);  // and begins anew
  void Fields(FieldList& f) override { f("startColors", startColors, Optional); }

 private:
  const std::vector<Color>* ColorsOf(SoulCore_QUALITY quality) const;
};

// Fades the figure of a soul core in, with a flash.
class DrawSpineAniShow final : public Component {
 public:
  void Init(float duration);                       // s, above 0.3
  void SetNowTime(float time) { nowTime = time; }  // what is left; 0 ends it in the next frame
  void Update() override;

 private:
  void Write(float alpha, Color flash) const;
  float dura = 0, nowTime = -1;  // -1: nothing fades
  std::vector<Handle<MeshRenderer>> renders;
};
