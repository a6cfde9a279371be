/*
 * Keeps one place of the world map in step with the scene: its two-part name, its mark of
 * selection, the alpha of its labels and sprites, and its position beside whatever it follows.
 * Start measures the offset that Update then adds in each frame, so the place keeps the distance
 * it had in the scene.
 */
#include "features/chapters/worldmap/WorldMapProperty.h"

#include "engine/render/Renderer.h"
#include "engine/ui/Label.h"
#include "features/chapters/worldmap/WorldMapAudioManager.h"
#include "lang/Text.h"
#include "ui/SmallWords.h"

void WorldMapProperty::SetInfo(const std::string& name) {
  const auto parts = Split(name, ',');
  // "A,B" becomes "A /" and "B"; without a comma the whole name goes into the first label and the
  // second is emptied.
  const bool hasTwo = parts.size() > 1;
  if (ChineseName) ChineseName->text = hasTwo ? parts[0] + " /" : name;
  if (EnglishName) EnglishName->text = hasTwo ? parts[1] : "";
}

void WorldMapProperty::ShowSelect() { Show(select, isSelect); }

void WorldMapProperty::RefleshState(int32 index, bool isdefult) {
  isSelect = worldID == index && (!isdefult || object->name == "Level1");
  ShowSelect();
}

void WorldMapProperty::SetAlpha(float alpha, bool (*isMeant)(float present)) {
  auto set = [&](Color& color) {
    // The predicate sees the alpha the part has now, so a caller can leave parts alone that are
    // hidden or already full. A part that does change turns white.
    if (isMeant(color.a)) color = {1, 1, 1, alpha};
  };
  for (auto& name : {ChineseName, EnglishName})
    if (name) set(name->color);
  for (auto& sprite : sprites) set(sprite->color);
}

void WorldMapProperty::Start() {
  if (!followItem) return;
  disPos = object->Position() - followItem->Position();
  // With no z in the offset, Update puts the place at the depth of what it follows.
  disPos.z = 0;
}

void WorldMapProperty::Update() {
  if (!followItem) return;
  if (auto parent = object->Parent())
    parent->localScale = followItem->ActiveInHierarchy() ? Vector3::one : Vector3::zero;
  object->SetPosition(followItem->Position() + disPos);
}

void WorldMapProperty::Fields(FieldList& f) {
  f("select", select, Optional)("ChineseName", ChineseName, Optional)("EnglishName", EnglishName, Optional);
  f("sprites", sprites, Optional)("followItem", followItem, Optional)("audioPoint", audioPoint, Optional);
  f("areaPoint", areaPoint, Optional)("camPoint", camPoint, Optional)("chapterArea", chapterArea, Optional);
}
