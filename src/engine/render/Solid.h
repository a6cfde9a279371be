#pragma once
#include "engine/render/Renderer.h"

NAMED_ENUM(Form, Box, Block, Limb, Ball, Cone, Stone, Gem, Disc);

// Simple bodies with flat sides, out of which figures and scenery are built. Each is a line in a text:
//
//   Solid
//     parts:
//       Ball 0.25 0.29 0.26 #e8b796 0 0.13 0.02
//       Cone 0.5 0.4 0.4 #2f6f7e sides=8 profile="0 1, 0.6 0.72, 1 0.6"
class Solid final : public Renderer {
 public:
  struct Part {
    Form form = Form::Block;
    Vector3 size = Vector3::one;
    Color color;
    Vector3 center, turn;  // in its object's space
    float glow = 0;
    int32 sides = 0;                 // 0: as its form has them
    std::vector<Vector2> profile{};  // height and width as shares of the size, from below; none: its form's
    Matrix4x4 Place() const { return Matrix4x4::TRS(center, Quaternion::Euler(turn), size); }
    void Fields(FieldList& f);
  };
  std::vector<Part> parts;

  // Without a material it wears a plain one: _Grey takes the parts' own colours away, _Color tints them, _Glow lets
  // them shine, and while _Dissolve is set, _t of them is gone. So is _DissolveProgress, or with _Appears the rest.
  void Awake() override;
  void Fields(FieldList& f) override;
};
