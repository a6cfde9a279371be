#pragma once
#include <string>
#include <vector>

#include "lang/Action.h"
#include "lang/Map.h"

enum class PopDlgStyle : int32 { PS_YES, PS_YESNO, PS_YESFORCED };  // the last one stays open

// The screen manager.
class GameUIRoots {
 public:
  // The open screen of a template, or none.
  template <class T>
  static Handle<T> GetUI(const std::string& path) {
    return screens_.Or(path).template As<T>();
  }
  static void AddUI(const std::string& path, Handle<Object> screen) { screens_[path] = screen; }  // it has opened
  static void EnableJoystick(bool enable);  // whoever disables it enables it again
  static void OpenUI(const std::string& path) { NOT_BUILT; }
  static void ShowDefDialog(const std::string& text, Action<> onYes) { NOT_BUILT; }
  // Title and text are keys of the language table; without captions the buttons have their usual ones.
  static void ShowDialogExWithLanguage(const std::string& title, const std::string& text, PopDlgStyle style,
                                       Action<> onYes, Action<> onNo, const std::vector<std::string>& captions = {}) {
    NOT_SHOWN;
  }
  static void SetPopDiaglogDepth(int32 depth, int32 sortingOrder) { NOT_SHOWN; }
  static void RetrunDiaglogDepth() { NOT_SHOWN; }

 private:
  static inline Map<std::string, Handle<Object>> screens_;
  static inline int32 joystickControlCount_ = 0;  // below 0: disabled
};
