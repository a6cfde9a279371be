#pragma once
#include <string>
#include <vector>

#include "engine/scene/Maths.h"

enum class ScreenOrientation {
  Portrait = 1,
  PortraitUpsideDown = 2,
  LandscapeLeft = 3,
  LandscapeRight = 4,
  AutoRotation = 5
};

class Display {
 public:
  static inline int32 width = 2400;
  static inline int32 height = 1080;
  static inline bool fullScreen = true;
  static inline ScreenOrientation orientation = ScreenOrientation::LandscapeLeft;
  static inline bool autorotateToPortrait = false, autorotateToPortraitUpsideDown = false;
  static inline bool autorotateToLandscapeLeft = true, autorotateToLandscapeRight = true;

  struct Resolution {
    int32 width, height;
  };
  static inline std::vector<Resolution> resolutions = {{1280, 720}, {1920, 1080}, {2400, 1080}};  // the largest last
  static Rect SafeArea() { return {0, 0, static_cast<float>(width), static_cast<float>(height)}; }
  static void SetResolution(int32 newWidth, int32 newHeight, bool full) {
    width = newWidth;
    height = newHeight;
    fullScreen = full;
  }
};

// Stored as set and read back; nothing is drawn here.
class Quality {
 public:
  static inline int32 level = 2;
  static inline int32 anisotropicFiltering = 1;  // 0 off, 1 as each texture says, 2 on everywhere
  static inline int32 textureLimit = 0;          // halvings of the largest size
  static inline int32 shaderDetail = 600;        // largest detail level of shaders
  static inline int32 targetFrameRate = -1;      // frames a second; -1 the platform's
  static inline bool lowLoadingPriority = false;
};

enum class Platform { Android, IPhone, Windows, OSX, WebGL, Editor };
enum class Reachability { None, CarrierData, LocalNetwork };

class Device {
 public:
  static inline Platform platform = Platform::Android;
  static inline std::string model = "Linux machine";
  static inline std::string operatingSystem = "Linux";
  static inline std::string graphicsName = "headless";
  static inline int32 memory = 8192;  // MB
  static inline Reachability reachability = Reachability::LocalNetwork;
  static inline int32 vibrations = 0;  // pulses so far
  static inline std::string clipboard;
  static inline std::vector<std::string> openedAddresses;  // what the game asked to open outside

  // Of this installation: made at random and kept in a file of the writable folder.
  static std::string UniqueId();
  static std::string NewId();  // that nobody can guess

  // Folders, without a slash at the end.
  static inline std::string persistentPath = "build/own";     // writable
  static inline std::string streamingPath = "build/content";  // shipped with the program
};
