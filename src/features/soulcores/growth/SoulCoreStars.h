#pragma once
#include "engine/ui/Widgets.h"

// One star of a soul core. Its glyph is an effect that comes when it is first needed.
class SoulCoreStar final : public Component {
 public:
  enum Kind { None, Yellow, Purple, Sun };  // worth nothing, 1 and 4 levels; all are suns at the highest
  Handle<Sprite> goStarNone;                // an empty one
  // The glyph lies above the panel and is cut to it.
  void SetKind(Kind kind, Handle<Panel> panel, bool isLarge);
  void SetOrder(int32 sortingOrder);
  void Fields(FieldList& f) override { f("goStarNone", goStarNone, Optional); }

 private:
  Kind kind_ = None;
  Handle<SceneObject> glyph_;
};

namespace SoulCoreStars {

// The kinds of a star level, highest first.
std::vector<SoulCoreStar::Kind> Of(int32 starLevel);
// Copies of the template, as many as it takes, in the grid.
void Show(Handle<Grid> grid, Handle<SoulCoreStar> copyFrom, int32 starLevel, Handle<Panel> panel, bool isLarge = false);
void SetOrder(Handle<Grid> grid, int32 sortingOrder);
// The level that something needs: small plain stars before the grid's last child.
void ShowNeeded(Handle<Grid> grid, Handle<SceneObject> yellow, Handle<SceneObject> purple, Handle<SceneObject> sun,
                int32 starLevel);

// Draws the particles of an effect right above a panel, cut to it.
void LayEffect(Handle<SceneObject> effect, Handle<Panel> panel);

}  // namespace SoulCoreStars
