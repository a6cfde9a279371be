/*
 * Adds one public time field to the relay scene client of duels.
 */
#pragma once
#include "core/time/DateTime.h"
#include "features/session/RelaySceneClient.h"

// Duels.
class NetworkSoloMgrClient final : public RelaySceneClient {
 public:
  DateTime BattleStartTime;
};
