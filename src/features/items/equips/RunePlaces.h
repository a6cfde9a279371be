#pragma once
#include "Forward.h"
#include "engine/ui/Widgets.h"

class EquipBagInfo;

// A place for a rune on a piece.
class ItemRuneEquip final : public Component {
 public:
  Handle<Sprite> icon, line, lightKuang;  // the line leads to the place before; the frame: a word could begin here
  Handle<Label> name_;
  Handle<SceneObject> tipSp;
  void Fields(FieldList& f) override {
    f("icon", icon)("name_", name_)("line", line)("tipSp", tipSp, Optional)("lightKuang", lightKuang, Optional);
  }
};

// The same where places are rolled anew: a click keeps it as it is.
class ItemBtnRandomRunePos final : public Component {
 public:
  Handle<Sprite> icon, line;
  Handle<SceneObject> lockSp, lineEffect;
  bool isLock = false;
  Shared<Proto::Com::RunePosInfo> runePosInfo;
  Handle<EquipBagInfo> equipBagInfo;
  void RefreshUI(Shared<Proto::Com::RunePosInfo> place, Handle<EquipBagInfo> panel, bool showEffect);
  void Awake() override;
  void Fields(FieldList& f) override {
    f("icon", icon)("line", line)("lockSp", lockSp)("lineEffect", lineEffect, Optional);
  }

 private:
  void OnBtnClick();
  Routine PlayEffect();
  Handle<SceneObject> effectRandom;
};
