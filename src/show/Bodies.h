#pragma once
#include <map>
#include <optional>
#include <unordered_map>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "show/Forms.h"
#include "show/Gl.h"
#include "show/Place.h"

class Light;
class Solid;

// The bodies of a scene that a camera or its shadows need, each form in one draw call.
class Bodies {
 public:
  Bodies();
  // Of all scenes, or of one thing alone.
  void Collect(const Matrix4x4& camera, const Matrix4x4& light, Vector3 eye, int32 layers, const SceneObject* alone);
  void SortWhole(const Vector4* lamps, int lampCount);  // x, y, z and 1 / (range * range)
  void Upload();
  // Whole ones are plain, but closed, without holes, light on their edges and lamps in reach.
  enum Kind { Plain, Ground, Water, Unlit, Whole, Kinds };
  void DrawSeen(Kind kind) { Draw(&Group::seen, kind); }
  void DrawSeen() { Draw(&Group::seen, Kinds); }
  void DrawCasting() { Draw(&Group::casting, Kinds); }
  bool Sees(Vector3 middle, float radius) const { return camera_.Holds(middle, radius); }
  // What code draws by hand stands in its own frame only.
  static void Take(const Handle<Object>& form, const Matrix4x4& place, const Material& material);

  float pixel = 0;                                              // so wide is one at a distance of 1
  float shadowPixel = 0;                                        // and one of the shadows anywhere
  bool isFlat = false;                                          // and at any other
  bool seeksWhole = false;                                      // they are kept apart then
  bool onlyEffects = false;                                     // nobody sees this picture, but trails go on
  Vector4 subject;                                              // the middle and the size of whom nothing may hide
  const SceneObject* whom = nullptr;                            // himself: he is never in his own way
  Vector4 wall;                                                 // positive before the one that he stands behind
  float opening = 1;                                            // so much wider one sees him through that
  std::vector<const Light*> lights;                             // found on the way
  std::vector<std::pair<const Component*, Matrix4x4>> effects;  // what is drawn into the finished scene
  int count = 0, calls = 0;                                     // in this picture

 private:
  struct Body {
    float rows[12];
    float color[3];
    float stays;  // up to there before a wall that opens, m
    float glow, kind;
    float gone;  // so much of it has dissolved; -1: it is always seen
    float side;  // the light on its edges, 0xRRGGBB
  };
  struct Group {
    int count = 0;  // of corners
    bool isClosed = false;
    std::vector<Body> seen, casting;
  };
  struct Wear {  // what a material does to all who wear it, read once a picture
    Color tint = Color::white;
    float glow = 0, grey = 0, gone = 0;
    std::optional<float> side;
  };
  struct Sides {  // of what a view sees
    Vector4 planes[6];
    void Set(const Matrix4x4& view);
    bool Holds(Vector3 middle, float radius) const;
  };
  float HowFarBefore(const Matrix4x4& place) const;
  void Walk(const SceneObject& object, Place* above);
  void Add(const Forms::Views& form, const Matrix4x4& place, Color color, Kind kind, float glow, float gone = 0,
           float side = 0);
  void AddTaken();
  bool MayHide(Vector3 middle, float radius, float stays) const;
  void FindWall(const Matrix4x4& part);
  void OpenWall();
  static Wear Read(const Material& material);
  void AddSolid(const Solid& solid, const Matrix4x4& place, Kind kind);
  void Draw(std::vector<Body> Group::*list, Kind only);

  Forms forms_;
  std::map<std::pair<Kind, int>, Group> groups_;  // by the first corner of their form
  std::unordered_map<const Material*, Wear> worn_;
  std::vector<Body> all_;
  Sides camera_, light_;
  Vector3 eye_;
  int32 layers_ = 0;
  // Somebody who moves is seen through a wall that opens; he also has there how far before the subject he stands, m. A
  // wheel that turns there goes with it, though it stands out. The shader also knows houses by it.
  static constexpr float kFigure = 1000, kHouse = 0.01f, kWheel = -0.13f;
  bool isOwn_ = false;  // what is walked through belongs to the subject
  float stays_ = 0;     // and is one of these, or fixed
  float dust_ = 1;      // once so much of it has dissolved it throws no shadow
  Vector4 wall_;        // the nearest to him in this picture, and its share of the way
  float nearest_ = 0;
  float hidden_ = 0;  // how long he has been, as a share of what opens a wall
  bool isOpen_ = false;
  double openedAt_ = 0;  // s: when that was reckoned last
  GLuint array_ = 0, corners_ = 0, order_ = 0, places_ = 0;
};
