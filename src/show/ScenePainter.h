#pragma once
#include <map>
#include <memory>
#include <vector>

#include "engine/render/Camera.h"
#include "show/Bodies.h"
#include "show/Canvas.h"
#include "show/Effects.h"

// Draws what a camera sees of the scene: lit by the sun with its shadows and by lamps, in the air of the scene.
class ScenePainter {
 public:
  ScenePainter();
  void Paint(const Camera& camera, int32 layers, const SceneObject* alone = nullptr);
  const Bodies& Shown() const { return bodies_; }  // in the last picture

  // What slow machines do without. Widgets are always sharp.
  struct Detail {
    float share;  // of the display's width and height
    int samples;
    bool isSimple;  // hard shadows, no shade in corners, no shine
  };
  static inline Detail detail{1, 4, false};

 private:
  void PaintShadows();
  void PaintBodies(const Camera& camera, const Canvas& canvas, bool isClear);
  void PaintShade(const Camera& camera, const Canvas& canvas);
  void Finish(const Camera& camera, const Canvas& canvas, bool isClear);
  void SetAir(Program& program, const Camera& camera) const;
  void SetLamps(Vector3 eye);
  const Canvas& CanvasOf(int width, int height);

  Bodies bodies_;
  Effects effects_;
  Matrix4x4 view_, lightView_;
  Vector3 toSun_;
  const Light* sun_ = nullptr;
  Program body_, shadow_, sky_, shade_, finish_;
  GLuint empty_ = 0, shadowMap_ = 0, shadowFrame_ = 0;
  std::map<std::pair<int, int>, std::unique_ptr<Canvas>> canvases_;
};
