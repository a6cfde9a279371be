#pragma once
#include <optional>
#include <string>

#include "Forward.h"
#include "features/session/RelaySceneServer.h"

template <class T>
struct Message;
enum class MsgConst : int32;

// The host's side of duels: it lets both heroes come, deals the camps, and makes one result of whatever ends the duel
// first. Who is alone in the room fights the mirror of another player.
class NetworkSoloMgrServer final : public RelaySceneServer {
 public:
  static constexpr int32 kCountDown = 5;       // s
  RelayValue<int32> Clock{this, -kCountDown};  // s since the fighting began, as the host's screen counts them

  void SwapMirrorServerRpc();
  bool OwnHeroFell() override;
  bool OwnPlayerLeaves() override;   // gives up: his opponent has a right to the result
  void DisConnect(uint64 clientId);  // the opponent has gone
  // Host: an affix for all copies of a role's fighter. Both players are told of one for slaying the boss.
  void PVPBuffClientRpc(uint64 uid, int32 _entryId);
  void PVPPlayerChangeStateClientRpc(uint64 clientId, const std::string& state);  // host: a hero lives again

  Routine WaitEndGame();  // between the rounds of a longer duel

  void Update() override;
  void OnDestroy() override;
  void Calls(RelayCalls& calls) override;

 private:
  void SpawnHeroes() override;
  void Begin() override;
  void StartBattleClientRpc(int32 TeamCamp);
  void PVPPlayerDeadServerRpc(bool endGame, bool bGiveUp);
  void PVPlayerDeadClientRpc(uint64 _clientId, bool endGame, bool bGiveUp);
  void PVPResultClientRpc(uint64 _clientId, int32 _timeUse, const std::string& _uniqid, bool bGiveUp);

  void Msg_MirrorDead(const Message<MsgConst>& message);
  void StopWaitingForMirror();
  void GameOver(uint64 loser, bool bGiveUp);
  ::Shared<Proto::CS::PVPBattleInfo> MakeResult(uint64 loser, int32 seconds) const;
  void ReportResult(const Proto::CS::PVPBattleInfo& battle, const std::string& uniqid);
  void CountResult(const Proto::CS::PVPBattleInfo& battle) const;  // for the operator

  bool isAttackMirror = false;
  bool isDisConnect = false;
  bool isOver_ = false;                  // the first end counts
  float deadFor_ = 0;                    // s that an opponent has been dead without a word from his player
  std::optional<std::string> pvpUniqid;  // of the last result
};
