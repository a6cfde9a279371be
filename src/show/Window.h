#pragma once
#include <optional>
#include <string>

#include "engine/scene/Maths.h"
#include "show/Pixels.h"

struct SDL_Window;
struct SDL_Keysym;

// The game's window. What the player does in it goes to Input, its size to Display.
class Window {
 public:
  enum class Kind { Shown, InMemory };
  Window(int width, int height, Kind kind);  // gives up with the reason when there can't be one
  ~Window();
  Window(const Window&) = delete;

  void ReadInput();  // all since the last call
  void Show();       // the finished frame; waits for the display
  void Resize(int width, int height);
  Pixels Picture() const;
  static bool HasDisplay();
  bool IsHidden() const { return isHidden_; }
  bool isClosed = false;

 private:
  void ReadSize();
  void ToggleFullScreen();
  void KeepPlace() const;
  void ReadShortcut(const SDL_Keysym& pressed);
  void GiveClipboard();
  void FollowField() const;
  void FollowWishes();                      // of the game
  void OpenAddresses();                     // that the game wants to be seen outside
  Vector2 PlaceOf(float x, float y) const;  // pixels from the lower left

  SDL_Window* window_ = nullptr;
  void* context_ = nullptr;
  float scale_ = 1;            // pixels of a point of the desktop
  uint32 wasMaximized_ = 0;    // the flag, from before the full screen
  uint32 letGoElsewhere_ = 0;  // the mouse's buttons that were held as the window lost the focus
  const Kind kind_;
  bool isHidden_ = false, isResized_ = false;
  bool isForField_ = false;  // the key pressed last: one held since before a page opened doesn't write there
  size_t opened_ = 0;        // addresses so far
  std::string clipboard_;    // as the system has it from us, or we from it

  std::optional<Vector2> grip_;  // from the mouse to the window's corner, while it is dragged
};
