/*
 * Plays a film into a render texture that a widget shows; PlayMovie connects the three and starts
 * loading, and OnDisable releases the texture.
 */
#include "features/skills/SkillPlayMovie.h"

#include "engine/render/RenderTexture.h"
#include "engine/video/VideoPlayer.h"

void SkillPlayMovie::PlayMovie() {
  mediaPlayer = object->GetBelow<VideoPlayer>(true);
  mediaPlayer->targetTexture = targetRT;
  targetUI->mainTexture = targetRT;
  // Set before Load, so that a film which is ready at once still starts.
  mediaPlayer->onReady = On<&VideoPlayer::Play>(mediaPlayer.Get());
  mediaPlayer->Load(moviePath);
}

void SkillPlayMovie::OnDisable() {
  if (targetRT) targetRT->Release();
}

void SkillPlayMovie::Fields(FieldList& f) {
  f("targetUI", targetUI, Optional)("targetRT", targetRT, Optional)("moviePath", moviePath, Optional);
}
