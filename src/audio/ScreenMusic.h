#pragma once

enum class UISoundID : int;

// Music of a screen's own, for as long as the screen has it; the scene's steps back meanwhile.
class ScreenMusic {
 public:
  explicit ScreenMusic(UISoundID music);
  ~ScreenMusic();
  ScreenMusic(const ScreenMusic&) = delete;

 private:
  bool hasSilencedScene_;  // the page below may have done so before
};
