#include "battle/action/XoqActionUtil.h"

#include "core/Logger.h"
#include "engine/render/ParticleSystem.h"

namespace XoqActionUtil {

static void Warn(const char* what, std::string_view text) {
  Logger::Warn(LoggerChannel::EDITOR_CHANNEL, what + std::string(text));
}

int32 ParseName(const EnumNames& names, std::string_view text) {
  if (const int32* value = names.Find(text)) return *value;
  Warn("Not a known name: ", text);
  return 0;
}

template <class T>
static T ParseOrZero(std::string_view text, const char* warning) {
  if (auto value = ParseNumber<T>(text)) return *value;
  Warn(warning, text);
  return 0;
}

template <>
int32 Parse(std::string_view text) {
  return ParseOrZero<int32>(text, "Not a whole number: ");
}

template <>
float Parse(std::string_view text) {
  return ParseOrZero<float>(text, "Not a number: ");
}

template <>
bool Parse(std::string_view text) {
  const std::string word = Lower(Trim(text));
  if (word != "true" && word != "false") Warn("Neither true nor false: ", text);
  return word == "true";
}

void playParticles(Handle<SceneObject> root) {
  for (auto& particles : root->GetAllBelow<ParticleSystem>(true)) particles->Play(false);
}

void SetParticlesSpeed(Handle<SceneObject> root, float speed) {
  for (auto& particles : root->GetAllBelow<ParticleSystem>(true)) particles->main.simulationSpeed = speed;
}

}  // namespace XoqActionUtil
