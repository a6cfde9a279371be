#pragma once
#include <vector>

#include "Forward.h"
#include "engine/scene/SceneObject.h"

class Grid;
class Label;
class RoomLevelPanel;
class Sprite2D;
class WidthTween;

// A level that a room can play.
class RoomLevelItem final : public Component {
 public:
  void Init(Ptr<Data::Instance> instance, Handle<RoomLevelPanel> panel);
  void Select(bool on);
  Ptr<Data::Instance> InstData() const { return instData; }

  Handle<Label> levelName;
  Handle<SceneObject> select, btnClick;
  void Fields(FieldList& f) override;

 private:
  void OnClick();
  Ptr<Data::Instance> instData;
  Handle<RoomLevelPanel> levelPanel;
};

// Slides out with the nests. What is confirmed, everybody in the room sees.
class RoomLevelPanel final : public Component {
 public:
  void Init();  // the list, once; before it opens
  void Open();
  void Show(bool isShow);
  void SelectLevel(Ptr<Data::Instance> instance);

  Handle<SceneObject> root, btnClose, btnConfig;  // the root comes once the panel has its width
  Handle<WidthTween> tweener;
  Handle<RoomLevelItem> levelItem;
  Handle<Grid> grid;
  Handle<Label> levelDesc;
  Handle<Sprite2D> bossDrawing;
  void Fields(FieldList& f) override;

 private:
  void OnTweenFinished();
  void OnClickClose();
  void OnClickConfig();
  std::vector<Handle<RoomLevelItem>> items_;
  Handle<RoomLevelItem> selectItem;
  Ptr<Data::Instance> configInstance;  // confirmed
  bool isTweenStart = false;
};
