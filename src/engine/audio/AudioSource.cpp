/*
 * Only remembers when a clip runs out, and plays no samples itself.
 */
#include "engine/audio/AudioSource.h"

#include "engine/scene/Time.h"

void AudioSource::Play() { endsAt_ = clip ? Time::unscaledTime + static_cast<double>(clip->length) : 0; }
bool AudioSource::IsPlaying() const { return Time::unscaledTime < endsAt_; }
