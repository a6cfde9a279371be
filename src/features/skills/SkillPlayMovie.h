#pragma once
#include <string>

#include "engine/ui/TextureWidget.h"

class RenderTexture;
class VideoPlayer;

// Shows a film on a widget. Layouts bind it to what starts it.
class SkillPlayMovie final : public Component {
 public:
  Handle<TextureWidget> targetUI;
  Handle<RenderTexture> targetRT;
  std::string moviePath;  // below the shipped content
  void PlayMovie();
  void OnDisable() override;
  void Fields(FieldList& f) override;

 private:
  Handle<VideoPlayer> mediaPlayer;
};
