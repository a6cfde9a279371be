#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class Sprite;
enum class FunctionType : int32;

// What keys and gamepad do in the city while its widgets are seen.
class MainCityBtn final : public Component {
 public:
  Handle<Sprite> KeyBoard;  // would show a key

  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;
  void Update() override;
  void OnApplicationFocus(bool focus) override;
  void Fields(FieldList& f) override { f("KeyBoard", KeyBoard, Optional); }

 private:
  void PushAction();
  void PopActionBtn();
  double hiddenAt_ = 0;
  bool hasLayer_ = false;  // of keys
};

// A ring of eight functions: mouse or stick point at one, and closing it opens that.
class MainCityRoulette final : public Component {
 public:
  Handle<SceneObject> rouletteSelect, handleIcon;      // the mark, and a hint at the gamepad
  static float VectorAngle(Vector2 from, Vector2 to);  // -180 to 180, counter-clockwise
  static const struct RouletteSector* SectorAt(float angle);

  void OnEnable() override;
  void Update() override;
  void OnDisable() override;
  void Fields(FieldList& f) override { f("rouletteSelect", rouletteSelect)("handleIcon", handleIcon, Optional); }

 private:
  float PointerAngle() const;
};

struct RouletteSector {
  float from, until;  // until is outside
  FunctionType function;
  float turn;  // of the mark
};
