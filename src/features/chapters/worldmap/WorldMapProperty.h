#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"
#include "lang/NamedEnum.h"

class SpriteRenderer;
class TextMesh;
class WorldMapAudioPoint;

// A place on the world map that can be tapped: a whole world, or one of its chapters.
class WorldMapProperty final : public Component {
 public:
  enum class MapType : int32 { None, Chapter, Level };  // Chapter: a world; Level: a chapter

  Handle<SceneObject> select;  // seen while it is selected
  Handle<TextMesh> ChineseName, EnglishName;
  std::vector<Handle<SpriteRenderer>> sprites;
  MapType mapType = MapType::None;
  int32 worldID = 0, chapterID = 0;
  bool isSelect = false;
  bool show_world = false;  // once the chapter is unlocked
  Handle<SceneObject> followItem;
  Handle<WorldMapAudioPoint> audioPoint;
  Handle<SceneObject> areaPoint;    // where the chapter's own map is pinned to
  Handle<SceneObject> camPoint;     // from where the camera looks at the chapter; its x scale is the zoom
  Handle<SceneObject> chapterArea;  // the land that stands for the chapter
  Vector3 disPos;                   // from what it follows
  bool canCheck = true;             // takes taps

  void SetInfo(const std::string& name);  // "name,second name"
  bool GetSelectState() const { return isSelect; }
  void ShowSelect();
  void RefleshState(int32 index, bool isdefult);  // of a world; by default only its first chapter
  void SetAlpha(float alpha, bool (*isMeant)(float present));

  void Start() override;
  void Update() override;
  void Fields(FieldList& f) override;
};
