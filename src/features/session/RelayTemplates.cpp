#include "features/session/RelayTemplates.h"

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
