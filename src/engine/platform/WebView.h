#pragma once
#include <string>

#include "engine/scene/Component.h"

// A web page inside the game's window. Nothing is shown; a page counts as loaded at once.
class WebView final : public Component {
 public:
  struct Options {
    bool transparent = false, zoom = true, linkPreview = true, separateWindow = false;
    int32 forceDarkMode = 0, contentMode = 0;
    std::string userAgent;  // empty: the platform's own
  };
  struct Margins {
    int32 left = 0, top = 0, right = 0, bottom = 0;  // pixels
  };

  static void OpenOutside(const std::string& address);  // in the browser; only what a browser shows

  void Init(Options newOptions) { options = std::move(newOptions); }
  void LoadUrl(std::string address) { url = std::move(address); }
  int32 Progress() const { return url.empty() ? 0 : 100; }

  Options options;
  std::string url;
  Margins margins;
  bool isVisible = false;
  int32 textZoom = 100;  // %
};
