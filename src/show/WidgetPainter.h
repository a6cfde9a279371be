#pragma once
#include <vector>

#include "engine/render/Camera.h"
#include "engine/ui/Widgets.h"
#include "show/Glyphs.h"
#include "show/Place.h"
#include "show/Skin.h"

class Mesh;

// Draws the widgets that a camera sees, panel by panel, in one go.
class WidgetPainter {
 public:
  WidgetPainter();
  void Lay(const Camera& camera, int32 layers);  // finds them, and where each letter stands
  void Draw();
  int shown = 0;                            // in the last picture
  std::vector<std::string> Faults() const;  // what can't be read there, each in a line

 private:
  enum Kind { Plate, Text, Picture, Shadow, Plain };
  struct Corner {
    float x, y, u, v;      // pixels; in the font's texture
    float placeX, placeY;  // from the middle of its rectangle, pixels
    float halfX, halfY, radius, edge;
    float color[4], edgeColor[4], clip[4];
    Kind kind;
    GLuint picture;
  };
  struct Plane {  // an object's x and y in pixels
    Vector2 origin, x, y;
    Vector2 operator()(Vector2 p) const { return origin + x * p.x + y * p.y; }
  };
  struct Order {
    int32 sorting = 0, panel = 0, panelPlace = 0, widget = 0, place = 0;  // places are those in the tree
    auto operator<=>(const Order&) const = default;
  };
  struct Item {
    Order order;
    Handle<const Widget> widget;  // may go in the frame that shows it
    Plane plane;
    float alpha;
    Rect clip;
    size_t first = 0;  // of its corners
  };
  struct Part {  // what can be seen of a widget
    const Item* item;
    const Label* label;  // of others only what lies beneath can't be seen
    Rect area;
    float letters;  // how high
    bool isOpaque;
  };
  struct Above {
    int32 sorting = 0, panel = 0, panelPlace = 0;
    float alpha = 1;
    Rect clip;
    Place* place = nullptr;
  };
  void Gather(const SceneObject& object, Above above);
  static bool HidesAll(const Item& item);
  void Draw(const Item& item);
  void DrawShadow(const Item& item, Rect rect, float radius);
  void DrawCoast(Item item, Rect rect, Color color);
  void DrawPlate(const Item& item, Rect rect, const SkinPart& part, Color color, float filled = 1);
  void DrawGems(const Item& item, Rect rect, const SkinPart& part);
  void DrawSign(const Item& item, Rect rect, const SkinPart& part, Color color);
  void DrawNamed(const Item& item, const std::string& sprite, const SkinPart& part, Color color, float filled);
  void DrawPicture(const Item& item, Rect rect, GLuint picture, Color color, float radius = 0,
                   Vector2 seen = {1, 1});  // that share of its width and height, from the middle
  void DrawMesh(const Item& item, const Mesh& mesh, Color color);
  void DrawSprite(const Item& item, const Sprite& sprite, Color color);
  void Quad(const Item& item, Vector2 a, Vector2 b, Vector2 c, Vector2 d, Corner corner, Color top, Color bottom,
            Rect seen = {0, 0, 1, 1});

  // WidgetTexts.cpp
  void DrawLabel(const Item& item, const Label& label);
  void DrawCursor(const Item& item, Vector2 foot, float size);
  float DrawText(const Item& item, std::string_view text, Vector2 pen, float size, Color color, bool isBold,
                 const Label* label);
  void DrawLetter(const Item& item, const Glyphs::Glyph& glyph, Vector2 pen, int pixels, Color color,
                  const Label* label);
  static Corner Letter(const Glyphs::Glyph& glyph, float pixels);

  // WidgetFaults.cpp
  std::vector<Part> SeenParts(std::vector<Rect>& aside) const;
  static bool Covers(const Part& other, const Part& text);
  static bool IsWiderThanItsPlate(const Part& text, const std::vector<Part>& parts);

  Glyphs glyphs_{GL_NEAREST};      // pixel by pixel
  std::vector<Program> programs_;  // by their kind
  GLuint array_ = 0, buffer_ = 0, order_ = 0;
  size_t orderOf_ = 0;  // so many corners
  std::vector<Corner> corners_;
  std::vector<Item> items_;
  Matrix4x4 view_;  // from the world to pixels
  int32 layers_ = 0;
};
