#pragma once
#include <string>

#include "Forward.h"
#include "engine/scene/Component.h"
#include "lang/Action.h"

class Grid;
class Label;

// One source of an item. The closed button stands for a level that the hero may not enter yet.
class ItemOnePathControl final : public Component {
 public:
  Handle<SceneObject> btnOpen, btnClosed;
  Handle<Label> lbOpenText, lbClosedText;
  void Fields(FieldList& f) override;
};

// Where an item comes from, with ways there.
class ItemPathComponent final : public Component {
 public:
  Handle<Grid> uiGrid;
  Handle<ItemOnePathControl> goOnePath;  // to copy from
  Action<> enterLevelCallback;           // before any way is taken
  int32 dataId = 0;

  void Init(int32 dataId, bool bShow, Action<> callback);
  bool IsExistOutput() const;
  void Show(bool isShow);
  void UpdateItemInfo();
  void OnClose();
  static bool IsInstanceLocked(int32 instId);
  void Awake() override;
  void Fields(FieldList& f) override;

 private:
  void AddPath(const std::string& text, bool isLocked, Action<> go);
  void AddInstance(int32 instId);
  void AddQuest(int32 questId);
};
