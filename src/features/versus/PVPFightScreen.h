#pragma once
#include <string>

#include "Forward.h"
#include "core/UIMsg.h"
#include "player/LedHero.h"
#include "ui/Holds.h"
#include "ui/Screen.h"

class EntityBase;
class Label;
class NetworkSoloMgrClient;
class NetworkSoloMgrServer;
class PVPFightControl;
class Sprite;

// The card of a fighter. Small ones lack some widgets.
class PVPBattleRoleItem final : public Component {
 public:
  Handle<Sprite> head, headImage, camp;
  Handle<Label> playerName, fightPower, killCount, ping, dieCount, defOrAtk;
  Handle<SceneObject> effGamepoint;  // place of the mark on who has to hurry

  void Init(const Proto::CS::OtherRoleInfoRes& roleInfo, int32 teamCamp);  // 2 attacks, 1 defends, 0: not shown
  void UpdateInfo(int32 kills, int32 delay, int32 deaths);
  void Fields(FieldList& f) override;
};

// Over the fight controls of a duel: who fights, the count-down and the clock. It hands out affixes by the clock, and
// lets a boss come.
class PVPFightScreen final : public Screen<PVPFightControl> {
 public:
  void ReadyGame();                    // the count-down begins
  static constexpr float kFading = 2;  // s
  void TurnEnd();                      // the scene fades
  bool hasFaded = false;
  void EnableBattleUI(bool enable);

  void OnLoadSuccess() override;
  void EnableJoystick(bool) override {}  // the fight goes on
  void OnClose() override;

 private:
  void Init();
  void ShowCards();
  void ShowSide(bool isServer, const Proto::CS::OtherRoleInfoRes& role);
  void PlaceMarks();
  Handle<NetworkSoloMgrServer> Server() const;

  Wait At(int32 second);  // of the clock, which is the host's
  Routine CountDown();
  Routine UpdateRoundTime();
  void ShowTime(int32 seconds);
  void MarkSide(int32 camp);
  void AwaitBoss();
  void AddFightBuff(Ptr<Data::PvpRule> rule);
  void OnBossKilled(const Message<UIMsg>& message);
  void OnDisConnect();

  Handle<NetworkSoloMgrClient> client;
  bool isAttackMirror = false;
  int32 serverCamp = 0, clientCamp = 0;
  uint64 otherConnectID = 0;
  int32 roundCount = 0;
  double begin_ = 0;  // when the fighting begins, if this is the host
  Handle<RoutineRun> updateRoundTime;
  Held<LeadHero> joystick_;
  Held<HideFightButtons> buttons_;
  bool isBossBuffGiven_ = false;  // to the first who kills one
};
