/*
 * Makes this manager reachable through Instance and links its server part.
 */
#include "features/session/RelaySceneClient.h"

#include "engine/scene/SceneObject.h"

void RelaySceneClient::Awake() {
  Instance = this;
  netServer = Get<RelaySceneServer>();
}
