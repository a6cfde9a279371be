/*
 * Logs warnings on action data, and starts the particle systems of an object and of those below it
 * or sets their speed; the object must exist.
 */
#include "battle/action/XoqActionUtil.h"

#include "core/Logger.h"
#include "engine/render/ParticleSystem.h"

namespace XoqActionUtil {

void Warn(const char* what, std::string_view text) {
  Logger::Warn(LoggerChannel::EDITOR_CHANNEL, what + std::string(text));
}

void playParticles(Handle<SceneObject> root) {
  for (auto& particles : root->GetAllBelow<ParticleSystem>(true)) particles->Play(false);
}

void SetParticlesSpeed(Handle<SceneObject> root, float speed) {
  for (auto& particles : root->GetAllBelow<ParticleSystem>(true)) particles->main.simulationSpeed = speed;
}

}  // namespace XoqActionUtil
