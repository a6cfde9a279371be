#include "show/Window.h"

#include <SDL.h>

#include <map>

#include "engine/files/Preferences.h"
#include "engine/input/Input.h"
#include "engine/input/KeyCaps.h"
#include "engine/physics/Collider.h"
#include "engine/platform/WindowWishes.h"
#include "engine/scene/Device.h"
#include "engine/scene/World.h"
#include "engine/ui/EventCamera.h"
#include "engine/ui/Hands.h"
#include "engine/ui/ListAt.h"
#include "engine/ui/controls/InputField.h"
#include "show/Gl.h"
#include "show/Pixels.h"
#include "show/Show.h"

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

// What writes is known by its place, as on an American keyboard: W, A, S and D lie beside each other everywhere. The
// places of comma and full stop are < and > to the game, that of the apostrophe is the comma.
static constexpr std::string_view kPlaces = "abcdefghijklmnopqrstuvwxyz1234567890\r\x1b\b\t -=[]\\\\;,`<>/";

// What other countries print there.
static void ReadKeyCaps() {
  keyCaps.clear();
  for (size_t i = 0; i < kPlaces.size(); i++) {
    const SDL_Keycode sign = SDL_GetKeyFromScancode(static_cast<SDL_Scancode>(SDL_SCANCODE_A + i));
    const bool isDigit = kPlaces[i] >= '0' && kPlaces[i] <= '9';  // printed everywhere
    if (sign > SDLK_SPACE && sign < SDLK_DELETE && !isDigit)
      keyCaps[kPlaces[i]] = std::string(1, static_cast<char>(std::toupper(sign)));
  }
}

// Where the player has left it. At first two thirds of a large display, and all of a small one.
static constexpr const char *kWidth = "window.width", *kHeight = "window.height", *kShape = "window.shape";

static uint32 ReadPlace(int& width, int& height) {
  SDL_Rect free = {0, 0, width, height};  // without the desktop's own bars
  SDL_GetDisplayUsableBounds(0, &free);
  width = std::min(Preferences::GetInt(kWidth, std::max(width, free.w * 2 / 3)), free.w);
  height = std::min(Preferences::GetInt(kHeight, std::max(height, free.h * 2 / 3)), free.h);
  const bool isFull = width == free.w || height == free.h;
  return static_cast<uint32>(Preferences::GetInt(kShape, isFull ? SDL_WINDOW_MAXIMIZED : 0));
}

// SDL forgets that it is maximized once it has been away.
static uint32 ShapeOf(SDL_Window* window) {
  const uint32 shape = SDL_GetWindowFlags(window) & (SDL_WINDOW_MAXIMIZED | SDL_WINDOW_FULLSCREEN_DESKTOP);
  SDL_Rect free;
  int width = 0, height = 0, top = 0, left = 0, bottom = 0, right = 0;
  if (shape || SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(window), &free) != 0) return shape;
  SDL_GetWindowSize(window, &width, &height);
  SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right);
  return width + left + right >= free.w && height + top + bottom >= free.h ? SDL_WINDOW_MAXIMIZED : 0;
}

void Window::KeepPlace() const {
  if (kind_ != Kind::Shown) return;
  const uint32 shape = ShapeOf(window_);
  Preferences::SetInt(kShape, static_cast<int32>(Display::fullScreen ? shape | wasMaximized_ : shape));
  if (!shape) {
    int width = 0, height = 0;
    SDL_GetWindowSize(window_, &width, &height);
    Preferences::SetInt(kWidth, width);
    Preferences::SetInt(kHeight, height);
  }
  Preferences::Save();  // whatever ends the game
}

Window::Window(int width, int height, Kind kind) : kind_(kind) {
  if (kind == Kind::InMemory) SDL_setenv("SDL_VIDEODRIVER", "offscreen", 1);
  SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
  SDL_SetHint(SDL_HINT_IME_INTERNAL_EDITING, "1");  // a method for Chinese shows itself what isn't chosen yet
  Check(SDL_Init(SDL_INIT_VIDEO | SDL_INIT_GAMECONTROLLER) == 0, "the display can't be used");
  if (kind == Kind::Shown && SDL_GetCurrentVideoDriver() == std::string_view("offscreen"))
    Give("the display can't be reached");
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);  // the scene has its own
  const uint32 shape = kind == Kind::Shown ? ReadPlace(width, height) : 0;
  window_ = SDL_CreateWindow("Greyhall", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                             SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | shape);
  Check(window_, "no window");
  context_ = SDL_GL_CreateContext(window_);
  Check(context_, "OpenGL 3.3 is missing");
  SDL_SetWindowMinimumSize(window_, 640, 360);
  SDL_GL_SetSwapInterval(kind == Kind::Shown ? 1 : 0);
  SDL_StopTextInput();
  Display::fullScreen = shape & SDL_WINDOW_FULLSCREEN_DESKTOP;
  wasMaximized_ = shape & SDL_WINDOW_MAXIMIZED;
  if (kind == Kind::Shown) ReadResolutions(), ReadKeyCaps();
  Device::graphicsName = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  ReadSize();
}

Window::~Window() {
  SDL_GL_DeleteContext(context_);
  SDL_DestroyWindow(window_);
  SDL_Quit();
}

void Window::ReadSize() {
  int width = 0, height = 0, points = 0, high = 0;
  SDL_GL_GetDrawableSize(window_, &width, &height);
  SDL_GetWindowSize(window_, &points, &high);
  scale_ = static_cast<float>(width) / static_cast<float>(std::max(points, 1));
  if (width == Display::width && height == Display::height) {
    if (std::exchange(isResized_, false)) KeepPlace();  // once the player has let go
    return;
  }
  Display::SetResolution(width, height, Display::fullScreen);
  isResized_ = true;
}

void Window::Resize(int width, int height) {
  SDL_SetWindowSize(window_, width, height);
  ReadSize();
}

Vector2 Window::PlaceOf(float x, float y) const {
  return {x * scale_, static_cast<float>(Display::height) - y * scale_};
}

void Window::ToggleFullScreen() {
  Display::fullScreen = !Display::fullScreen;
  if (Display::fullScreen) wasMaximized_ = ShapeOf(window_) & SDL_WINDOW_MAXIMIZED;
  const uint32 shape = Display::fullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0;
  SDL_SetWindowFullscreen(window_, shape);
  if (!shape && wasMaximized_) SDL_MaximizeWindow(window_);                // not all desktops remember it
  Preferences::SetInt(kShape, static_cast<int32>(shape | wasMaximized_));  // the size comes later, and is kept by then
  Preferences::Save();
}

void Window::FollowWishes() {
  using enum WindowWishes::Shape;
  auto wishes = std::exchange(WindowWishes::Get(), {});
  if (kind_ != Kind::Shown) return;
  if (auto place = wishes.pointer) {
    Input::SetMousePosition(*place);  // what the mouse itself has told meanwhile is older
    const Vector2 points = Vector2{place->x, static_cast<float>(Display::height) - place->y} * (1 / scale_);
    SDL_WarpMouseInWindow(window_, ToInt(std::round(points.x)), ToInt(std::round(points.y)));
  }
  if (auto shape = wishes.shape) {
    if (*shape == Minimized) SDL_MinimizeWindow(window_);
    if (*shape == Maximized) SDL_MaximizeWindow(window_);
    if ((*shape == FullScreen && !Display::fullScreen) || (*shape == Windowed && Display::fullScreen))
      ToggleFullScreen();
    auto points = [this](int32 pixels) { return ToInt(static_cast<float>(pixels) / scale_); };
    if (*shape == Windowed && wishes.width > 0) SDL_SetWindowSize(window_, points(wishes.width), points(wishes.height));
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

static int32 KeyOf(const SDL_Keysym& pressed) {
  const SDL_Keycode key = pressed.sym;
  const size_t place = static_cast<size_t>(pressed.scancode) - SDL_SCANCODE_A;
  if (key > SDLK_SPACE && key != SDLK_DELETE && !(key & SDLK_SCANCODE_MASK) && place < kPlaces.size())
    return kPlaces[place];
  switch (key) {
    case SDLK_UP: return 'w';  // arrows walk, too
    case SDLK_LEFT: return 'a';
    case SDLK_DOWN: return 's';
    case SDLK_RIGHT: return 'd';
    case SDLK_KP_ENTER: return Keys::Return;
    case SDLK_PAGEUP: return Keys::PageUp;
    case SDLK_RSHIFT:  // the settings have one of each
    case SDLK_LSHIFT: return 304;
    case SDLK_RCTRL:
    case SDLK_LCTRL: return 306;
    case SDLK_RALT:
    case SDLK_LALT: return Keys::LeftAlt;
    default: return key >= SDLK_F1 && key <= SDLK_F12 ? 282 + key - SDLK_F1 : key < 128 ? key : 0;
  }
}

static bool IsField(Handle<SceneObject> object) {
  return object && object->ActiveInHierarchy() && object->Get<InputField>();
}

// Text is written while a field is chosen: then a display without keys draws some, and a method for Chinese helps. It
// begins while the mouse is still on its way there, or the first letters after the click would be lost.
void Window::FollowField() const {
  const auto chosen = EventCamera::SelectedObject();
  const bool writes = IsField(chosen) || (!Input::cursorLocked && IsField(EventCamera::HoveredObject()));
  if (writes != static_cast<bool>(SDL_IsTextInputActive())) writes ? SDL_StartTextInput() : SDL_StopTextInput();
  // The method shows what it proposes right below the field.
  const auto body = IsField(chosen) && EventCamera::Main() ? chosen->Get<Collider>() : nullptr;
  if (!body) return;
  const Rect area = Hands::AreaOf(*body);
  auto points = [this](float pixels) { return ToInt(pixels / scale_); };
  const SDL_Rect place = {points(area.x), points(static_cast<float>(Display::height) - area.y - area.height),
                          points(area.width), points(area.height)};
  static SDL_Rect told;
  if (SDL_RectEquals(&place, &told)) return;
  told = place;
  SDL_SetTextInputRect(&place);
}

// What moves in a text and takes from it.
static void ReadEdit(SDL_Keycode pressed) {
  static constexpr std::pair<SDL_Keycode, char> kKeys[] = {{SDLK_LEFT, Typed::Left},      {SDLK_RIGHT, Typed::Right},
                                                           {SDLK_HOME, Typed::Home},      {SDLK_END, Typed::End},
                                                           {SDLK_BACKSPACE, Typed::Back}, {SDLK_DELETE, Typed::Delete}};
  for (auto& [key, what] : kKeys)
    if (key == pressed) Input::Type({&what, 1});
}

// Ctrl and a letter that is printed there: what is copied goes to other programs, and comes from them.
void Window::ReadShortcut(const SDL_Keysym& pressed) {
  static constexpr std::pair<SDL_Keycode, char> kShortcuts[] = {
      {SDLK_a, Typed::MarkAll}, {SDLK_c, Typed::Copy}, {SDLK_v, Typed::Paste}, {SDLK_x, Typed::Cut}};
  if (!(pressed.mod & KMOD_CTRL)) return;
  const SDL_Keycode letter = pressed.sym < 128 || (pressed.sym & SDLK_SCANCODE_MASK) ? pressed.sym : KeyOf(pressed);
  for (auto [key, what] : kShortcuts) {
    if (letter != key) continue;
    if (what == Typed::Paste) {
      char* text = SDL_GetClipboardText();
      clipboard_ = Device::clipboard = text;
      SDL_free(text);
    }
    Input::Type({&what, 1});
  }
}

void Window::GiveClipboard() {
  if (Device::clipboard != std::exchange(clipboard_, Device::clipboard)) SDL_SetClipboardText(clipboard_.c_str());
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
  static SDL_JoystickID movers[std::size(kAxes)];  // a gamepad that lies aside trembles, and stops nobody
  if (value == 0 && movers[event.axis] != event.which) return;
  movers[event.axis] = event.which;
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
  FollowField();
  GiveClipboard();
  Input::SetAxis("Mouse ScrollWheel", 0);
  Vector2 mouse;
  bool repeats = false;
  for (SDL_Event event; SDL_PollEvent(&event);) switch (event.type) {
      case SDL_QUIT: isClosed = true; break;
      case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) {
          World::SendFocus(true);
          letGoElsewhere_ = SDL_GetMouseState(nullptr, nullptr) & ~SDL_GetGlobalMouseState(nullptr, nullptr);
        }
        if (event.window.event != SDL_WINDOWEVENT_FOCUS_LOST) break;
        World::SendFocus(false);
        EventCamera::DropClicks();  // another window sees the mouse let go
        for (int32 button : {0, 1, 2}) Input::SetMouseButton(button, false);
        break;
      case SDL_MOUSEMOTION:
        if (event.motion.which == SDL_TOUCH_MOUSEID) break;  // comes as a finger, too
        Input::SetMousePosition(PlaceOf(static_cast<float>(event.motion.x), static_cast<float>(event.motion.y)));
        mouse += Vector2(static_cast<float>(event.motion.xrel), static_cast<float>(-event.motion.yrel)) * 0.05f;
        break;
      case SDL_MOUSEBUTTONDOWN:
      case SDL_MOUSEBUTTONUP: {
        if (event.button.which == SDL_TOUCH_MOUSEID) break;  // comes as a finger, too
        if (event.button.button > SDL_BUTTON_RIGHT) break;   // the thumb's
        int32 button = event.button.button == SDL_BUTTON_LEFT ? 0 : event.button.button == SDL_BUTTON_RIGHT ? 1 : 2;
        Input::SetMousePosition(PlaceOf(static_cast<float>(event.button.x), static_cast<float>(event.button.y)));
        // Some systems don't tell when they take a finger away.
        if (event.type == SDL_MOUSEBUTTONDOWN)
          for (auto& touch : Input::Touches()) Input::EndTouch(touch.fingerId, true);
        if (event.type == SDL_MOUSEBUTTONUP && letGoElsewhere_ & SDL_BUTTON(event.button.button))
          Input::SetMouseButton(button, true);  // SDL took it for held still, and has kept back its press
        letGoElsewhere_ &= ~SDL_BUTTON(event.button.button);
        Input::SetMouseButton(button, event.type == SDL_MOUSEBUTTONDOWN);
        break;
      }
      case SDL_MOUSEWHEEL: {
        Input::SetAxis("Mouse ScrollWheel", event.wheel.preciseY * 0.1f);
        TurnWheel(Input::MousePosition(), event.wheel.preciseY);
        break;
      }
      case SDL_KEYDOWN:
        if (event.key.keysym.sym == SDLK_F11 && !event.key.repeat) ToggleFullScreen();
        ReadEdit(event.key.keysym.sym);
        ReadShortcut(event.key.keysym);
        if (!event.key.repeat) Input::SetKey(KeyOf(event.key.keysym), true);
        if (!event.key.repeat) isForField_ = IsField(EventCamera::SelectedObject());
        repeats = event.key.repeat;
        break;
      case SDL_KEYUP: Input::SetKey(KeyOf(event.key.keysym), false); break;
      case SDL_KEYMAPCHANGED: ReadKeyCaps(); break;
      case SDL_TEXTINPUT:
        if (isForField_ || !repeats) Input::Type(event.text.text);
        break;
      case SDL_FINGERDOWN:
      case SDL_FINGERMOTION:
        Input::SetTouch(static_cast<int32>(event.tfinger.fingerId),
                        {event.tfinger.x * static_cast<float>(Display::width),
                         (1 - event.tfinger.y) * static_cast<float>(Display::height)});
        break;
      case SDL_FINGERUP: Input::EndTouch(static_cast<int32>(event.tfinger.fingerId)); break;
      case SDL_CONTROLLERDEVICEADDED: SDL_GameControllerOpen(event.cdevice.which); break;  // whichever he takes up
      case SDL_CONTROLLERDEVICEREMOVED:
        SDL_GameControllerClose(SDL_GameControllerFromInstanceID(event.cdevice.which));
        break;
      case SDL_CONTROLLERBUTTONDOWN:
      case SDL_CONTROLLERBUTTONUP: ReadButton(event.cbutton.button, event.type == SDL_CONTROLLERBUTTONDOWN); break;
      case SDL_CONTROLLERAXISMOTION: ReadStick(event.caxis); break;
      default: break;
    }
  FollowWishes();
  Input::SetAxis("Mouse X", mouse.x);
  Input::SetAxis("Mouse Y", mouse.y);
}

void Window::Show() {
  if (isHidden_) return;  // some displays would let the game wait until it is seen, and friends with it
  SDL_GL_SwapWindow(window_);
}

Pixels Window::Picture() const {
  Pixels pixels(Display::width, Display::height);
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  glReadPixels(0, 0, pixels.width, pixels.height, GL_RGB, GL_UNSIGNED_BYTE, pixels.rgb.data());
  return pixels;
}
