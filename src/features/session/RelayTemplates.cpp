/*
 * Keeps one table of the objects that members of a room share, and derives two things from it.
 * AddRelayTemplates gives the manager each name with the function that adds its parts, and
 * RoomBuild hashes the names and the descriptions of the same parts into a number. Both functions
 * of a template come from one list of types, so what is built and what is hashed can't drift
 * apart.
 */
#include "features/session/RelayTemplates.h"

#include <cstring>
#include <memory>

#include "core/encoding/Digest.h"
#include "engine/scene/SceneObject.h"
#include "features/session/NetworkMonsterServer.h"
#include "features/session/NetworkRoleClient.h"
#include "features/session/NetworkRoleData.h"
#include "features/session/NetworkRoleServer.h"
#include "features/session/NetworkUserClient.h"
#include "features/session/NetworkUserData.h"
#include "features/session/NetworkUserServer.h"
#include "features/session/modes/NetworkInstanceRankClient.h"
#include "features/session/modes/NetworkInstanceRankServer.h"
#include "features/session/modes/NetworkSoloMgrClient.h"
#include "features/session/modes/NetworkSoloMgrServer.h"
#include "features/session/modes/NetworkTTOBMgrClient.h"
#include "features/session/modes/NetworkTTOBMgrServer.h"
#include "features/session/modes/NetworkTeamBattleClient.h"
#include "features/session/modes/NetworkTeamBattleServer.h"
#include "net/relay/RelayManager.h"

namespace {

// Holds plain function pointers, into which lambdas without captures convert, so that the whole
// table can be constexpr.
struct Template {
  const char* name;
  void (*addParts)(Handle<SceneObject> object);
  std::string (*describe)();
};
template <class Part>
std::string Describe() {
  // The part is made here without a scene object and is gone after the statement, so its
  // constructor and Describe must get along without neighbours.
  return std::make_unique<Part>()->Describe();
}
template <class... Parts>  // in this order: the later ones find the earlier
constexpr Template Of(const char* name) {
  // The comma fold adds the parts strictly from left to right, and the texts are joined in the
  // same order. An empty list of parts wouldn't compile, because a fold over + needs at least one.
  return {name, [](Handle<SceneObject> object) { (object->Add<Parts>(), ...); },
          [] { return (Describe<Parts>() + ...); }};
}

// Names and order go into the hash, so renaming or moving a row gives another RoomBuild even if no
// part has changed.
constexpr Template kTemplates[] = {
    Of<NetworkUserData, NetworkUserServer, NetworkUserClient>("NetworkUser"),
    Of<NetworkRoleData, NetworkRoleServer, NetworkRoleClient>("NetworkHero"),
    Of<NetworkMonsterServer>("NetworkMonster"),
    Of<NetworkSoloMgrServer, NetworkSoloMgrClient>("NetworkSoloMgrServer"),
    Of<NetworkTeamBattleServer, NetworkTeamBattleClient>("NetworkTeamBattleServer"),
    Of<NetworkTTOBMgrServer, NetworkTTOBMgrClient>("NetworkTTOBMgrServer"),
    Of<NetworkInstanceRankServer, NetworkInstanceRankClient>("NetworkInstanceRankServer"),
};

}  // namespace

void AddRelayTemplates(Handle<RelayManager> manager) {
  for (auto& each : kTemplates) manager->AddTemplate(each.name, each.addParts);
}

uint64 RoomBuild() {
  // Worked out at the first call and kept, since the table can't change while the game runs.
  static const uint64 build = [] {
    std::string all = "2";  // and what both tell the service of themselves
    for (auto& each : kTemplates) all += each.name + each.describe();
    uint64 first = 0;
    // Takes the first 8 of the 32 bytes of the hash as they lie in memory. The temporary digest
    // lives until the end of this statement, long enough for the copy.
    std::memcpy(&first, Digest(all, HashAlgorithm::Sha256).data(), sizeof first);
    return first;
  }();
  return build;
}
