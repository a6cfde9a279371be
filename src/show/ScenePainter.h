#pragma once
#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "engine/render/Camera.h"
#include "show/Bodies.h"
#include "show/Canvas.h"
#include "show/Effects.h"
#include "show/Filters.h"

// Draws what a camera sees of the scene: lit by the sun with its shadows and by lamps, in the air of the scene.
class ScenePainter {
 public:
  ScenePainter();
  void Paint(const Camera& camera, int32 layers, const SceneObject* alone = nullptr);
  void Finish();  // shows what was painted for the display, if that hasn't been done
  const Bodies& Shown() const { return bodies_; }  // in the last picture

  // What slow machines do without. Widgets are always sharp.
  struct Detail {
    float share = 1;             // of the display's width and height
    int samples = 4;             // 0: one; 1 would be four without a graphics card
    bool isSimple = false;       // hard shadows, no shade in corners, no shine
    int shadowSize = 2048;       // pixels
    float glow = 1, sparks = 1;  // shares
    bool operator==(const Detail&) const = default;
  };
  static Detail detail;
  static constexpr Color kUsualHaze{0.74f, 0.86f, 0.92f, 1};

 private:
  void PaintShadows(const Camera& camera);
  void PaintBodies(const Camera& camera, const Canvas& canvas, GLuint into, bool isClear);
  void PaintShade(const Camera& camera, const Canvas& canvas);
  void SetBody(Program& program, const Camera& camera);
  void SetAir(Program& program, const Camera& camera) const;
  struct Lit {
    const Light* lamp;
    float share;  // of its light
  };
  void FindLamps(const Camera& camera);
  void ChangeLamps(const std::vector<const Light*>& lamps, size_t most, Vector3 eye);
  const Canvas& CanvasOf(int width, int height);

  Bodies bodies_;
  Effects effects_;
  Filters filters_;
  struct Picture {
    const Canvas* canvas;
    GLuint into;
    int width, height;
    bool isClear, isAbove;
  };
  std::optional<Picture> painted_;  // not shown yet
  Matrix4x4 view_, lightView_;
  Vector3 toSun_;
  const Light* sun_ = nullptr;
  Program shadow_, faces_, shade_, copy_;
  static constexpr size_t kSimpleLamps = 2;
  Vector4 lamps_[8], lampColors_[8];
  int lampCount_ = 0;
  std::vector<Lit> lit_;                 // in the display's picture
  std::vector<const Light*> lampsSeen_;  // and all that reached it
  double lampsAt_ = 0;                   // s: when that was
  Vector3 lampsFrom_;                    // and where its eye was
  std::optional<Program> body_, simpleBodies_[Bodies::Kinds][kSimpleLamps + 1];  // by their lamps
  std::optional<Program> skies_[2];                                              // rich and simple
  std::optional<Program> finishKinds_[2][2];                                     // the same, plain and bent
  GLuint empty_ = 0, shadowMap_ = 0, shadowCopy_ = 0, shadowFrame_ = 0;
  int shadowSize_ = 0;
  const Camera* shadowsOf_ = nullptr;
  int32 shadowAge_ = 0;  // pictures
  Vector3 shadowMiddle_;
  std::map<std::pair<int, int>, std::unique_ptr<Canvas>> canvases_;
};
