#pragma once
#include <string>

#include "battle/flow/Pauses.h"
#include "ui/Screen.h"

class MoviePlayControl;

// Plays a film on the whole screen; the game stands meanwhile.
class MoviePlayScreen final : public Screen<MoviePlayControl> {
 public:
  // Without a name it has ended at once. The delay follows the film.
  static void PlayMoive(const std::string& movie, float delay, Action<> onMovieEnd);
  static inline bool isPlayMovie = false;

  void OnLoadSuccess() override;
  void EnableJoystick(bool) override {}
  void OnClose() override;
  void CloseToCity() override;

 private:
  void StartMovie();
  bool GoOn();  // with the game; false: it does already
  void OnFinish();
  void Skip(Handle<SceneObject>);
  Routine ShowSkip(float seconds);
  Routine CloseAfter(float seconds);

  struct Request {
    std::string movie;
    float delay = 0;
    Action<> onMovieEnd;
  };
  static Request& Next();
  Request now_;  // what plays
  Held<PauseBattle> battle_;
};
