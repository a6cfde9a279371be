#pragma once
#include "features/session/RelaySceneClient.h"

// Ranked instances.
class NetworkInstanceRankClient final : public RelaySceneClient {};
