#include "show/Window.h"

#include <SDL.h>

#include <map>

#include "engine/input/Input.h"
#include "engine/platform/WindowWishes.h"
#include "engine/render/Camera.h"
#include "engine/scene/Device.h"
#include "engine/scene/World.h"
#include "engine/ui/EventCamera.h"
#include "engine/ui/ScrollView.h"
#include "show/Gl.h"
#include "show/Pixels.h"

static void Check(bool ok, const char* what) {
  if (!ok) Give(std::string(what) + ": " + SDL_GetError());
}

bool Window::HasDisplay() { return SDL_getenv("DISPLAY") || SDL_getenv("WAYLAND_DISPLAY"); }

// What the display can do, the largest last.
static void ReadResolutions() {
  std::map<int, Display::Resolution> byArea;
  SDL_DisplayMode mode;
  for (int i = 0; i < SDL_GetNumDisplayModes(0); i++)
    if (SDL_GetDisplayMode(0, i, &mode) == 0) byArea[mode.w * mode.h] = {mode.w, mode.h};
  if (byArea.empty()) return;
  Display::resolutions.clear();
  for (auto& [area, resolution] : byArea) Display::resolutions.push_back(resolution);
}

Window::Window(int width, int height, Kind kind) : kind_(kind) {
  if (kind == Kind::InMemory) SDL_setenv("SDL_VIDEODRIVER", "offscreen", 1);
  SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
  Check(SDL_Init(SDL_INIT_VIDEO | SDL_INIT_GAMECONTROLLER) == 0, "the display can't be used");
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);  // the scene has its own
  window_ = SDL_CreateWindow("Greyhall", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                             SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  Check(window_, "no window");
  context_ = SDL_GL_CreateContext(window_);
  Check(context_, "OpenGL 3.3 is missing");
  SDL_SetWindowMinimumSize(window_, 640, 360);
  SDL_GL_SetSwapInterval(kind == Kind::Shown ? 1 : 0);
  SDL_StartTextInput();
  Display::fullScreen = false;
  if (kind == Kind::Shown) ReadResolutions();
  Device::graphicsName = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  ReadSize();
}

Window::~Window() {
  if (pad_) SDL_GameControllerClose(pad_);
  SDL_GL_DeleteContext(context_);
  SDL_DestroyWindow(window_);
  SDL_Quit();
}

void Window::ReadSize() {
  int width = 0, height = 0, points = 0, high = 0;
  SDL_GL_GetDrawableSize(window_, &width, &height);
  SDL_GetWindowSize(window_, &points, &high);
  scale_ = static_cast<float>(width) / static_cast<float>(std::max(points, 1));
  if (width != Display::width || height != Display::height) Display::SetResolution(width, height, Display::fullScreen);
}

Vector2 Window::PlaceOf(float x, float y) const {
  return {x * scale_, static_cast<float>(Display::height) - y * scale_};
}

void Window::ToggleFullScreen() {
  Display::fullScreen = !Display::fullScreen;
  SDL_SetWindowFullscreen(window_, Display::fullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
}

void Window::FollowWishes() {
  using enum WindowWishes::Shape;
  auto wishes = std::exchange(WindowWishes::Get(), {});
  if (kind_ != Kind::Shown) return;
  if (auto shape = wishes.shape) {
    if (*shape == Minimized) SDL_MinimizeWindow(window_);
    if (*shape == Maximized) SDL_MaximizeWindow(window_);
    if ((*shape == FullScreen && !Display::fullScreen) || (*shape == Windowed && Display::fullScreen))
      ToggleFullScreen();
    auto points = [this](int32 pixels) { return ToInt(static_cast<float>(pixels) / scale_); };
    if (*shape == Windowed) SDL_SetWindowSize(window_, points(wishes.width), points(wishes.height));
  }
  if (!wishes.isDragged) return grip_.reset();
  int x = 0, y = 0, left = 0, top = 0;
  SDL_GetGlobalMouseState(&x, &y);
  SDL_GetWindowPosition(window_, &left, &top);
  if (!grip_) grip_ = {static_cast<float>(left - x), static_cast<float>(top - y)};
  SDL_SetWindowPosition(window_, x + ToInt(grip_->x), y + ToInt(grip_->y));
}

// Web pages only: the server names them.
void Window::OpenAddresses() {
  auto& addresses = Device::openedAddresses;
  for (opened_ = std::min(opened_, addresses.size()); opened_ < addresses.size(); opened_++) {
    const std::string& address = addresses[opened_];
    if (kind_ == Kind::Shown && (address.starts_with("https://") || address.starts_with("http://")))
      SDL_OpenURL(address.c_str());
  }
}

// SDL numbers letters and signs by their characters, as Keys does.
static int32 KeyOf(SDL_Keycode key) {
  switch (key) {
    case SDLK_PAGEUP: return Keys::PageUp;
    case SDLK_RSHIFT: return 303;
    case SDLK_LSHIFT: return 304;
    case SDLK_RCTRL: return 305;
    case SDLK_LCTRL: return 306;
    case SDLK_RALT: return 307;
    case SDLK_LALT: return Keys::LeftAlt;
    default: return key >= SDLK_F1 && key <= SDLK_F12 ? 282 + key - SDLK_F1 : key < 128 ? key : 0;
  }
}

// Between its rows one touches what lies behind them.
static Handle<ScrollView> ListUnderMouse() {
  auto below = EventCamera::HoveredObject();
  if (auto list = below ? below->GetAbove<ScrollView>() : nullptr) return list;
  auto page = below ? below->GetAbove<Panel>() : nullptr;
  if (!page) return nullptr;
  const Vector2 mouse = Input::MousePosition();
  const Vector3 place = EventCamera::Main()->ScreenToWorldPoint({mouse.x, mouse.y, 0});
  for (auto& list : page->object->GetAllBelow<ScrollView>())
    if (list->GetPanel()->View().Contains(Vector2(list->object->InverseTransformPoint(place)))) return list;
  return nullptr;
}

// A, B, X, Y, back, guide, start, both sticks, both shoulders. The cross works as two axes.
static void ReadButton(uint8_t button, bool held) {
  static constexpr int32 kButtons[] = {0, 1, 2, 3, 6, 10, 7, 8, 9, 4, 5};
  static constexpr const char* kCross[] = {"AxisDirectionUp", "AxisDirectionDown", "AxisDirectionLeft",
                                           "AxisDirectionRight"};
  if (button < std::size(kButtons))
    Input::SetKey(Keys::Gamepad + kButtons[button], held);
  else if (button < std::size(kButtons) + std::size(kCross))
    Input::SetAxis(kCross[button - std::size(kButtons)], held);
}

static void ReadStick(const SDL_ControllerAxisEvent& event) {
  static constexpr const char* kAxes[] = {"GamePad_Axis_X",       "GamePad_Axis_Y", "GamePad_Right_Axis_X",
                                          "GamePad_Right_Axis_Y", "TriggerLeft",    "TriggerRight"};
  if (event.axis >= std::size(kAxes)) return;
  constexpr float kStill = 0.15f;
  float value = static_cast<float>(event.value) / 32767;
  if (std::abs(value) < kStill) value = 0;
  bool isUpright = event.axis == 1 || event.axis == 3;
  Input::SetAxis(kAxes[event.axis], isUpright ? -value : value);
}

void Window::ReadInput() {
  ReadSize();
  const bool isHidden = SDL_GetWindowFlags(window_) & SDL_WINDOW_MINIMIZED;
  if (isHidden != isHidden_) World::SendPause(isHidden_ = isHidden);
  OpenAddresses();
  // The hero's camera follows the mouse, which has no end then.
  if (SDL_GetRelativeMouseMode() != static_cast<SDL_bool>(Input::cursorLocked))
    SDL_SetRelativeMouseMode(static_cast<SDL_bool>(Input::cursorLocked));
  SDL_ShowCursor(Input::cursorVisible ? SDL_ENABLE : SDL_DISABLE);
  FollowWishes();
  Input::SetAxis("Mouse ScrollWheel", 0);
  Vector2 mouse;
  for (SDL_Event event; SDL_PollEvent(&event);) switch (event.type) {
      case SDL_QUIT: isClosed = true; break;
      case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) World::SendFocus(true);
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) World::SendFocus(false);
        break;
      case SDL_MOUSEMOTION:
        Input::SetMousePosition(PlaceOf(static_cast<float>(event.motion.x), static_cast<float>(event.motion.y)));
        mouse += Vector2(static_cast<float>(event.motion.xrel), static_cast<float>(-event.motion.yrel)) * 0.05f;
        break;
      case SDL_MOUSEBUTTONDOWN:
      case SDL_MOUSEBUTTONUP: {
        if (event.button.which == SDL_TOUCH_MOUSEID) break;  // comes as a finger, too
        int32 button = event.button.button == SDL_BUTTON_LEFT ? 0 : event.button.button == SDL_BUTTON_RIGHT ? 1 : 2;
        Input::SetMousePosition(PlaceOf(static_cast<float>(event.button.x), static_cast<float>(event.button.y)));
        Input::SetMouseButton(button, event.type == SDL_MOUSEBUTTONDOWN);
        break;
      }
      case SDL_MOUSEWHEEL: {
        Input::SetAxis("Mouse ScrollWheel", event.wheel.preciseY * 0.1f);
        if (auto list = ListUnderMouse()) list->Scroll(event.wheel.preciseY * 0.1f);
        break;
      }
      case SDL_KEYDOWN:
        if (event.key.keysym.sym == SDLK_F11) ToggleFullScreen();
        if (event.key.keysym.sym == SDLK_BACKSPACE) Input::Type("\b");
        if (!event.key.repeat) Input::SetKey(KeyOf(event.key.keysym.sym), true);
        break;
      case SDL_KEYUP: Input::SetKey(KeyOf(event.key.keysym.sym), false); break;
      case SDL_TEXTINPUT: Input::Type(event.text.text); break;
      case SDL_FINGERDOWN:
      case SDL_FINGERMOTION:
        Input::SetTouch(static_cast<int32>(event.tfinger.fingerId),
                        {event.tfinger.x * static_cast<float>(Display::width),
                         (1 - event.tfinger.y) * static_cast<float>(Display::height)});
        break;
      case SDL_FINGERUP: Input::EndTouch(static_cast<int32>(event.tfinger.fingerId)); break;
      case SDL_CONTROLLERDEVICEADDED:
        if (!pad_) pad_ = SDL_GameControllerOpen(event.cdevice.which);
        break;
      case SDL_CONTROLLERDEVICEREMOVED:
        if (pad_) SDL_GameControllerClose(std::exchange(pad_, nullptr));
        break;
      case SDL_CONTROLLERBUTTONDOWN:
      case SDL_CONTROLLERBUTTONUP: ReadButton(event.cbutton.button, event.type == SDL_CONTROLLERBUTTONDOWN); break;
      case SDL_CONTROLLERAXISMOTION: ReadStick(event.caxis); break;
      default: break;
    }
  Input::SetAxis("Mouse X", mouse.x);
  Input::SetAxis("Mouse Y", mouse.y);
}

void Window::Show() {
  SDL_GL_SwapWindow(window_);
  Clear();
}

// Where no camera draws, the last frame would shine through.
void Window::Clear() {
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glClearColor(0, 0, 0, 1);
  glClear(GL_COLOR_BUFFER_BIT);
}

Pixels Window::Picture() const {
  Pixels pixels(Display::width, Display::height);
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  glReadPixels(0, 0, pixels.width, pixels.height, GL_RGB, GL_UNSIGNED_BYTE, pixels.rgb.data());
  return pixels;
}
