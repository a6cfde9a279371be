/*
 * Declares the requests of a trial run, from entering through passing layers to leaving, with the
 * store, ranks and seasons around it.
 */
#pragma once
#include <string>

#include "Forward.h"
#include "lang/Lang.h"
#include "net/Answers.h"

namespace CClientSendMessage {

// The trial of the brave, layer by layer.
void SendTheTrialOfBraveInfoReq(Action<> known = nullptr);  // the own run
void SendTheTrialOfBraveEnterReq(int32 difficulty, uint64 clientId, Answered answered = nullptr);
// What the caller knows of a passed layer. The door, season, health and energy are missing on
// purpose: they are read from the store and the main hero at sending.
struct TrialLayer {
  int32 levelId = 0;
  int32 passTime = 0;
  bool isTogether = false, isHost = false;
  int32 randomSeed = 0;
  int32 rankScore = 0;
  int32 difficulty = 0;
};
void SendTheTrialOfBravePassLevelReq(const TrialLayer& layer);
// The layer goes only into the run's summary, one lower after a loss; the server gets the level
// from the store.
void SendTheTrialOfBraveLeaveReq(bool isSuccess, int32 layer, bool isTogether, bool isHost, int32 difficulty,
                                 int32 passTime, float hurtShare);
void SendBOSSDropReq(const std::string& spaceId, int32 order, int32 difficulty, int32 boss, Answered dropped);
void SendTTOBUploadImageInfoReq(const Proto::CS::OtherRoleInfoRes& image,
                                int32 isSwitch);  // that fights in other players' trials

// The store between the floors of a trial.
void SendTheTrialOfBraveStoreBuyReq(int32 buff, int32 cost);
void SendTheTrialOfBraveStoreSellReq(int32 buff, int32 score);
void SendTheTrialOfBraveStoreHpEnergyAddReq(int32 type, int32 cost, const Proto::CS::WarriorRoleAttrInfo& role);

void SendTTOBLastSeasonInfoReq(const std::string& channel);
void SendTheTrialOfBraveSeasonInfoReq(const std::string& channel);
void SendTheTrialOfBraveRankInfoReq(int32 season, int32 stage);

}  // namespace CClientSendMessage
