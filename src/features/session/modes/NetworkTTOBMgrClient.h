#pragma once
#include "features/session/EnterWarriorRes.h"
#include "features/session/RelaySceneClient.h"
#include "lang/Map.h"

struct WarriorTrialBuffVo;

// What both members of a trial see of it, and their heroes.
class NetworkTTOBMgrClient final : public RelaySceneClient {
 public:
  RelayValue<int32> TTOBDiff{this};
  RelayValue<EnterWarriorRes> enterWarriorRes{this};  // the run, as the server has told the host
  RelayValue<int32> monsterEntryTagSeed{this};        // of the bosses' affixes
  RelayValue<std::string> otherPlayerBuffHost{this}, otherPlayerBuffHelp{this, RelayRight::Anybody};
  RelayValue<int32> monsterCountSeed{this};  // another one whenever a layer is over
  RelayValue<int32> TTOBTimeCountDown{this};
  RelayValue<int32> TheTrialOfBraveOrderID{this};

  uint64 clientUid = 0;                                 // host: the partner's role
  Map<uint64, Handle<EntityPlayerMain>> playerMainDic;  // heroes by role, the own one too

  void ShareBuffs(const Map<int32, ::Shared<WarriorTrialBuffVo>>& buffs);  // what this member has bought

  void CraeteRoleModel(bool isOwner, Handle<SceneObject> playerObj, Handle<NetworkUserData> userData) override;
  void SendMessageToOther(int32 msgtype, const std::string& sendname, const std::string& content) override;
  void StartTTOBGame();

  void OnNetworkSpawn() override;

 private:
  void LoadMangerReady();
  void loadComplete(Handle<SceneObject> go, Handle<Object>);
  void ShowPartner(EntityPlayerMain& hero);
  void OpenUIFightUICommonScreenCall();
  void TakeRun(const EnterWarriorRes& before, const EnterWarriorRes& run);
  void TakeBuffs(const std::string& before, const std::string& buffs);
};
