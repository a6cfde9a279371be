/*
 * Turns clicks on the title buttons into entries in WindowWishes; the window itself isn't touched
 * here. A change of shape or size also starts a short wait, after which the interface is fitted to
 * the screen. Dragging is asked for separately, from Update, and needs no such refresh.
 */
#include "ui/widgets/PCWindowManager.h"

#include "core/ExUIEvent.h"
#include "engine/platform/WindowWishes.h"
#include "engine/scene/Device.h"
#include "ui/GameUIRoots.h"


// Relies on a list that isn't empty and has the largest size at its end.
static Display::Resolution Largest() { return Display::resolutions.back(); }

void PCWindowManager::Start() {
  auto bind = [this](Handle<SceneObject> button, void (PCWindowManager::*act)()) {
    BindClick(button, {this, [this, act] { (this->*act)(); }});
  };
  bind(btnShrink, &PCWindowManager::btn_shrinkWindow);
  bind(btnExlarge, &PCWindowManager::btn_exlargeWindow);
  bind(btnFullScreen, &PCWindowManager::btn_fullScreenWindow);
  // The parameter type of bind picks the overload without arguments.
  bind(btnWindow, &PCWindowManager::btn_Window);
  bind(btnHalfWindow, &PCWindowManager::btn_HalfWindow);
}

void PCWindowManager::btn_shrinkWindow() {
  WindowWishes::Get().shape = WindowWishes::Shape::Minimized;
  DoDelayRefresh();
}
void PCWindowManager::btn_exlargeWindow() {
  WindowWishes::Get().shape = WindowWishes::Shape::Maximized;
  DoDelayRefresh();
}
void PCWindowManager::btn_fullScreenWindow() {
  WindowWishes::Get().shape = WindowWishes::Shape::FullScreen;
  DoDelayRefresh();
}
void PCWindowManager::btn_Window() {
  winWidth = Largest().width;
  winHeight = Largest().height;
  btn_Window(winWidth, winHeight);
}
void PCWindowManager::btn_HalfWindow() {
  // Whole numbers: 1920 by 1080 becomes 960 by 540.
  winWidth = Largest().width / 2;
  winHeight = Largest().height / 2;
  btn_Window(winWidth, winHeight);
}
void PCWindowManager::btn_Window(int32 width, int32 heigth) {
  // A refused size leaves the former wishes in place and starts no refresh.
  if (width < 1 || heigth < 1 || width > Largest().width || heigth > Largest().height) return;
  auto& wishes = WindowWishes::Get();
  wishes.shape = WindowWishes::Shape::Windowed;
  wishes.width = width;
  wishes.height = heigth;
  DoDelayRefresh();
}

// Adapts to the window's size once, after the last of several changes.
void PCWindowManager::DoDelayRefresh() {
  StopRoutine(DelayRefreshHandle);
  DelayRefreshHandle = StartRoutine(DelayRefresh());
}
Routine PCWindowManager::DelayRefresh() {
  // A further change within these frames stops this routine and begins the count again, so only
  // the last one gets to the refresh.
  for (int32 frame = 0; frame < 3; frame++) AWAIT(NextFrame());
  if (GameUIRoots::Instance) GameUIRoots::DoSetScreenSize();
}

void PCWindowManager::MyDrag() {
  // Renewed in each Update while the press lasts. isDrag is static and so shared by all strips;
  // OnDisable clears it in case the strip goes away while it is held.
  if (isDrag) WindowWishes::Get().isDragged = true;
}

void PCWindowManager::Fields(FieldList& f) {
  f("btnShrink", btnShrink, Optional)("btnExlarge", btnExlarge, Optional)("btnFullScreen", btnFullScreen, Optional);
  f("btnWindow", btnWindow, Optional)("btnHalfWindow", btnHalfWindow, Optional);
}
