#pragma once
#include "engine/scene/SceneObject.h"
#include "engine/ui/EventListener.h"

// The strip of a window's title: its buttons, and a place by which the window can be dragged.
class PCWindowManager final : public Component, public PointerEvents {
 public:
  static inline bool isDrag = false;  // the mouse is held on it
  int32 winWidth = 0, winHeight = 0;  // chosen last
  Handle<SceneObject> btnShrink, btnExlarge, btnFullScreen, btnWindow, btnHalfWindow;

  void btn_shrinkWindow();
  void btn_exlargeWindow();
  void btn_fullScreenWindow();
  void btn_Window();  // as large as the display
  void btn_HalfWindow();
  void btn_Window(int32 width, int32 heigth);  // nothing for a size that the display doesn't have

  void Start() override;
  void Update() override { MyDrag(); }
  void OnDisable() override { isDrag = false; }
  void OnPress(bool pressed) override { isDrag = pressed; }
  void Fields(FieldList& f) override;

 private:
  void DoDelayRefresh();
  Routine DelayRefresh();
  void MyDrag();
  Handle<RoutineRun> DelayRefreshHandle;
};
