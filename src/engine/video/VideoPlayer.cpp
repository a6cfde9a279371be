/*
 * Steps a film's position by the clock and lets a sound run beside it. Load only notes the name;
 * the next Update opens the file and reads its length and size, and a Play that came before is
 * remembered in wantsToPlay_. While it plays, each Update moves the position on until the length
 * is reached. FollowWithSound has to come after a change of state, since it starts or releases the
 * sound by it.
 */
#include "engine/video/VideoPlayer.h"

#include <filesystem>
#include <fstream>

#include "engine/audio/AudioEvents.h"
#include "engine/scene/Device.h"
#include "engine/scene/Time.h"
#include "engine/web/WebRequest.h"

void VideoPlayer::OnEnable() {
  if (playOnEnable && !fileName.empty()) Play();
}

void VideoPlayer::Load(std::string file) {
  Unload();
  fileName = loaded_ = std::move(file);
  isLoading_ = true;
}

void VideoPlayer::Unload() {
  loaded_.clear();
  state_ = VideoState::NotReady;
  isLoading_ = wantsToPlay_ = isShown_ = false;
  position_ = 0;
  length_ = width_ = height_ = 0;
  FollowWithSound();
}

void VideoPlayer::Play() {
  if (fileName != loaded_) Load(fileName);
  // Set after Load, which clears it through Unload.
  wantsToPlay_ = true;
  if (state_ == VideoState::NotReady || state_ == VideoState::Error) return;
  if (state_ == VideoState::End) position_ = 0;
  state_ = VideoState::Playing;
}

void VideoPlayer::Pause() {
  wantsToPlay_ = false;
  if (IsPlaying()) state_ = VideoState::Paused;
  FollowWithSound();
}

void VideoPlayer::Stop() {
  wantsToPlay_ = false;
  position_ = 0;
  if (state_ != VideoState::NotReady && state_ != VideoState::Error) state_ = VideoState::Stopped;
  FollowWithSound();
}

void VideoPlayer::SetPosition(int32 milliseconds) {
  // Until the file is open the length is 0, so each position becomes 0.
  position_ = Maths::Clamp(milliseconds, 0, length_);
  if (sound_) sound_->SetPosition(Position());
}

void VideoPlayer::FollowWithSound() {
  if (!IsPlaying()) {
    if (sound_) sound_->Release();
    return;
  }
  if (!sound_) {
    sound_ = AudioEvents::Create("event:/film/" + std::filesystem::path(fileName).stem().string());
    if (!sound_) return;
    sound_->SetPosition(Position());
    sound_->Start();
  }
  sound_->volume = volume * AudioOutput::Get().volume;
}

void VideoPlayer::Open() {
  isLoading_ = false;
  std::string path = UrlToPath(fileName);
  if (!path.starts_with('/')) path = Device::streamingPath + "/" + path;
  std::ifstream file(path);
  if (!(file >> length_ >> width_ >> height_) || length_ <= 0) {
    length_ = width_ = height_ = 0;
    state_ = VideoState::Error;
    onError("no video: " + path);
    onErrorCode(1, 0);
    return;
  }
  state_ = wantsToPlay_ ? VideoState::Playing : VideoState::Ready;
  onResize();
  onReady();
}

void VideoPlayer::Update() {
  if (isLoading_) return Open();
  if (!IsPlaying()) return;
  if (!std::exchange(isShown_, true)) onFirstFrame();
  // A listener of onFirstFrame may have paused or unloaded it.
  if (!IsPlaying()) return;
  // 0.02 s at speed 1 add 20 ms; the double keeps fractions that whole milliseconds would lose.
  position_ += static_cast<double>(Time::unscaledDeltaTime * speed) * 1000;
  if (position_ < length_) return FollowWithSound();
  position_ = length_;
  state_ = VideoState::End;
  wantsToPlay_ = false;
  FollowWithSound();
  // Last, so that a listener can call Play, which finds End and begins again at 0.
  onEnd();
}

void VideoPlayer::Fields(FieldList& f) {
  f("fileName", fileName, Optional)("playOnEnable", playOnEnable, Optional)("volume", volume, Optional);
  f("speed", speed, Optional)("targetTexture", targetTexture, Optional);
}
