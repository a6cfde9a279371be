#pragma once
#include "Forward.h"
#include "tools/sandbox/TestScene.h"

// Duels over a test server: a hero by himself, foes to practise on, and buttons that connect and enter the battlefield.
class TestNetPVP final : public TestScene {
 public:
  bool bTestLocalNetPlayer = false;  // the hero fights under the number for tests
  uint64 nMainPlayerFightID = 1;
  bool bRandID = false;                     // another number at each connection
  std::string sTestServerIP = "127.0.0.1";  // unless localtestcfg.xml says otherwise
  std::string sTestServerPort = "39999";

  void CreateEnermy();
  void loadserverconfig();
  void ConnectToServer();

  void Start() override;
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  Routine Run();
  void OnMsg_JoinBattle();
  void OnConnectOK();
  void StopListening();
  Shared<Data::MonsterProperty> killable_;  // what foes to practise on are like
};
