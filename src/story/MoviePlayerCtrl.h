#pragma once
#include "engine/video/VideoPlayer.h"

// Plays a film with its subtitles.
class MoviePlayerCtrl final : public Component {
 public:
  Handle<VideoPlayer> playerCtrl;

  void Load(const std::string& file) { playerCtrl->Load(file); }
  void Play() { playerCtrl->Play(); }
  void Pause() { playerCtrl->Pause(); }
  void Stop() { playerCtrl->Stop(); }
  void UnLoad() { playerCtrl->Unload(); }
  void SetOnEnd(Action<> onEnd) { playerCtrl->onEnd = std::move(onEnd); }
  void SetOnStateError(Action<std::string> onError) { playerCtrl->onError = std::move(onError); }

  void Fields(FieldList& f) override { f("playerCtrl", playerCtrl); }
};
