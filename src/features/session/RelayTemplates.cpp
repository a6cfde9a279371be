#include "features/session/RelayTemplates.h"

#include "engine/scene/SceneObject.h"
#include "features/session/NetworkInstanceRankClient.h"
#include "features/session/NetworkInstanceRankServer.h"
#include "features/session/NetworkMonsterServer.h"
#include "features/session/NetworkRoleClient.h"
#include "features/session/NetworkRoleData.h"
#include "features/session/NetworkRoleServer.h"
#include "features/session/NetworkSoloMgrClient.h"
#include "features/session/NetworkSoloMgrServer.h"
#include "features/session/NetworkTTOBMgrClient.h"
#include "features/session/NetworkTTOBMgrServer.h"
#include "features/session/NetworkTeamBattleClient.h"
#include "features/session/NetworkTeamBattleServer.h"
#include "features/session/NetworkUserClient.h"
#include "features/session/NetworkUserData.h"
#include "features/session/NetworkUserServer.h"
#include "net/relay/RelayManager.h"

namespace {

struct Template {
  const char* name;
  void (*addParts)(Handle<SceneObject> object);
};
template <class... Parts>  // in this order: the later ones find the earlier
void Of(Handle<SceneObject> object) {
  (object->Add<Parts>(), ...);
}

constexpr Template kTemplates[] = {
    {"NetworkUser", Of<NetworkUserData, NetworkUserServer, NetworkUserClient>},
    {"NetworkHero", Of<NetworkRoleData, NetworkRoleServer, NetworkRoleClient>},
    {"NetworkMonster", Of<NetworkMonsterServer>},
    {"NetworkSoloMgrServer", Of<NetworkSoloMgrServer, NetworkSoloMgrClient>},
    {"NetworkTeamBattleServer", Of<NetworkTeamBattleServer, NetworkTeamBattleClient>},
    {"NetworkTTOBMgrServer", Of<NetworkTTOBMgrServer, NetworkTTOBMgrClient>},
    {"NetworkInstanceRankServer", Of<NetworkInstanceRankServer, NetworkInstanceRankClient>},
};

}  // namespace

void AddRelayTemplates(Handle<RelayManager> manager) {
  for (auto& each : kTemplates) manager->AddTemplate(each.name, each.addParts);
}
