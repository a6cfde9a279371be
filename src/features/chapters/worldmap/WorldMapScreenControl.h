/*
 * Declares the widgets of a chapter list and of its entries, and hands each of them to the field
 * list under its name.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

// A list of chapters, and one of its entries.
class WorldMapNodeControl final : public Component {
 public:
  Handle<Label> lbChapter;
  Handle<Button> btnChapter;
  Handle<Sprite> spStar;
  void Fields(FieldList& f) override { f("lbChapter", lbChapter)("btnChapter", btnChapter)("spStar", spStar); }
};

class WorldMapScreenControl final : public UIControlBase {
 public:
  Handle<Button> btnBack;
  Handle<SceneObject> nodePrefab, nodeParent, nodeArrow;
  Handle<Slider> sliTools;
  void Fields(FieldList& f) override {
    // The base class lists its own fields here; without this call they would be left out.
    UIControlBase::Fields(f);
    f("btnBack", btnBack)("nodePrefab", nodePrefab)("nodeParent", nodeParent)("nodeArrow", nodeArrow);
    f("sliTools", sliTools);
  }
};
