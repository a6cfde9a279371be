#pragma once
#include <string>

#include "engine/ui/EventListener.h"

class ItemShowCompent;
class Label;
class TextureWidget;

// What a step of the world tree brings.
class TreeProgressRewardItem final : public Component {
 public:
  enum State : int32 { None, Waiting, Unlocked };  // Waiting: to be looked at
  Handle<Label> lbTitle;
  Handle<ItemShowCompent> icItem;
  Handle<SceneObject> ItemState1, ItemState2;
  void initRewardItem(State state, int32 item, int32 count, const std::string& titleKey);
  void Fields(FieldList& f) override;
};

// The picture of a step, locked or not.
class WorldTreeProgressPic final : public Component {
 public:
  Handle<TextureWidget> PicLocked, PickUnlocked;
  Handle<SceneObject> goWu;       // fog
  void initLockFlage(bool flag);  // true: it has been reached
  void Fields(FieldList& f) override;
};

// Pulls the map up and down.
class WorldTreeDrag final : public Component, public PointerEvents {
 public:
  Handle<SceneObject> mapObject;
  float moveper = 0.27f, minDisY = -630, maxDisY = 630;
  bool OnDrag(Vector2 delta) override;
  void Fields(FieldList& f) override {
    f("mapObject", mapObject)("moveper", moveper, Optional)("minDisY", minDisY, Optional)("maxDisY", maxDisY, Optional);
  }
};
