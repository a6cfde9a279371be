#pragma once
#include "engine/ui/EventListener.h"
#include "lang/Map.h"

class UITabGroup;

// A button with two looks. In a group exactly one is selected; alone it goes on and off.
class UITabButton final : public Component, public PointerEvents {
 public:
  Handle<SceneObject> activeRoot, disableRoot;  // seen while it is selected, and while it isn't
  bool startActive = false;
  Handle<UITabGroup> group;

  bool Value() const { return mValue; }
  void SetValue(bool value);
  void BindClick(Action<Handle<SceneObject>> selected) { onSelected_ = std::move(selected); }
  int32 RegisterId() const { return mRegisterId; }
  void SetRegisterId(int32 id) { mRegisterId = id; }
  bool isColliderEnabled() const;

  void Awake() override;
  void Start() override;
  void OnClick() override;
  void OnDestroy() override;
  void Fields(FieldList& f) override;

 private:
  friend class UITabGroup;
  void OnSet(bool value);
  void ShowLook();
  Action<Handle<SceneObject>> onSelected_;
  int32 mRegisterId = 0;  // 0: in no group
  bool mValue = false;
};

class UITabGroup final : public Component {
 public:
  void RegisterTabButton(Handle<UITabButton> button);
  void UnregisterTabButton(int32 registerId) { buttons_.erase(registerId); }
  void OnChangeTab(int32 registerId);

 private:
  Map<int32, Handle<UITabButton>> buttons_;
  int32 curRegisterId = 0;  // the last one given out
  Handle<UITabButton> currentTabButton;
};
