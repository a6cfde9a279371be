#pragma once

// Plays a movie on the whole screen.
class MoviePlayScreen {
 public:
  static inline bool isPlayMovie = false;
};
