#pragma once
#include <vector>

#include "engine/ui/Widgets.h"

class TableLayout;
struct RoleBagItemVo;

// Sections of what is told about a piece. Each hides itself when it has nothing to tell.

class ExtendValueLine final : public Component {
 public:
  Handle<Sprite> spIcon;
  Handle<Label> lbPropertyName, lbPropertyValue, lbChangeValue;
  Handle<SceneObject> spArrowUp, spArrowDown;
  void Fields(FieldList& f) override;
};

// What it gives beyond its own attributes.
class RoleBagExtendValueInfo final : public Component {
 public:
  // With the contrast each line also shows the difference to the piece that is worn in its place.
  void Show(const RoleBagItemVo& Vo, bool needConstrast);
  void Hide();
  void Fields(FieldList& f) override { f("objTable", objTable)("objTemplate", objTemplate); }

 private:
  Handle<TableLayout> objTable;
  Handle<ExtendValueLine> objTemplate;
  std::vector<Handle<ExtendValueLine>> lines_;
};

// What so many levels of strengthening add to its first attribute.
class RoleBagStrengthInfo final : public Component {
 public:
  void Show(const RoleBagItemVo& vo, int32 level);
  void Fields(FieldList& f) override { f("lbAttribute1Name", lbAttribute1Name)("lbAttribute1", lbAttribute1); }

 private:
  Handle<Label> lbAttribute1Name, lbAttribute1;
};

// The suit that it belongs to, and how much of that is worn.
class RoleBagSuitInfo final : public Component {
 public:
  void Show(const RoleBagItemVo& tItemVo, const std::vector<Shared<RoleBagItemVo>>& equipList);
  void Fields(FieldList& f) override;

 private:
  void AddToTable(Handle<Label> copyFrom, Handle<TableLayout> target, const std::string& text, bool isReached);
  Handle<TableLayout> objTable, objTableEquip, objTableAdd;  // the whole, its pieces, what so many of them bring
  Handle<Label> lbTemplateName, lbTemplatePart, lbTemplateAttr1;
  std::vector<Handle<Label>> objList;
};
