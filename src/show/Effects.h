#pragma once
#include <unordered_map>
#include <vector>

#include "engine/render/Renderer.h"
#include "show/Glyphs.h"
#include "show/Sparks.h"
#include "show/Sweeps.h"

class Camera;
struct Filters;
class TextMesh;

// What is drawn into the finished scene: sparks, lines, trails, pictures and texts.
class Effects {
 public:
  using List = std::vector<std::pair<const Component*, Matrix4x4>>;
  Effects();
  void Follow(const Camera& camera, const List& effects);     // keeps up with them and gets the picture ready
  void Draw(const Matrix4x4& view, const Filters* finished);  // what is painted in the colours of displays at once
  int shown = 0;                                              // in this picture

 private:
  enum Kind { Dot, Plain, Letter, Picture };
  struct Corner {
    Vector3 place;
    float u, v;
    Color color;  // light that is added has no alpha
    float kind;
  };
  struct Quad {
    float away;
    Corner corners[4];
    GLuint picture = 0;  // 0: letters, or none
  };
  struct Trail {
    Handle<const TrailRenderer> renderer;
    std::vector<std::pair<double, Vector3>> points;
    int32 clears = 0;
  };
  void AddSparks(const ParticleSystem& system, const Matrix4x4& place);
  void AddTrail(const TrailRenderer& trail, const Matrix4x4& place);
  void AddSweep(const BladeSweep& blade, const Matrix4x4& place);
  void AddLine(const LineRenderer& line, const Matrix4x4& place);
  void AddPicture(const SpriteRenderer& sprite, const Matrix4x4& place);
  void AddIcon(const MeshRenderer& plane, const Matrix4x4& place);
  void AddText(const std::string& text, int32 fontSize, Color color, const Matrix4x4& place);
  void KeepLegible(size_t from, int32 fontSize, const Matrix4x4& place, const Camera& camera);
  void BringForward(size_t from);
  void AddStrip(Vector3 from, Vector3 to, float fromWidth, float toWidth, Color fromColor, Color toColor, bool isLight);
  void AddQuad(Vector3 middle, Vector3 right, Vector3 up, Color color, Kind kind, bool isLight);

  Sparks sparks_;
  Sweeps sweeps_;
  std::unordered_map<const TrailRenderer*, Trail> trails_;
  std::vector<Quad> quads_;
  std::vector<Corner> corners_;
  Vector3 eye_, right_, up_;
  double now_ = 0;
  Program program_, finished_;
  GLuint array_ = 0, buffer_ = 0;
  Glyphs glyphs_{GL_LINEAR};
};
