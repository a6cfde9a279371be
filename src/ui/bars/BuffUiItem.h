#pragma once
#include "engine/scene/Component.h"

class BuffItem;
class Grid;
class Label;
class Sprite;

// One of the hero's buffs on the combat panel. It hides itself when the buff is over.
class BuffUiItem final : public Component {
 public:
  Handle<Sprite> icon, iconBg;
  Handle<Label> cdLabel, countLab;
  Handle<Sprite> cdMask;  // what is left of its time

  void InitBuff(Handle<BuffItem> item);
  void UpdateGrid();

  void Update() override;
  void OnDisable() override { UpdateGrid(); }
  void Fields(FieldList& f) override;

 private:
  Handle<BuffItem> buffItem_;
  Handle<Grid> grid_;
  int32 shownTenths_ = -1, shownCount_ = -1;
};
