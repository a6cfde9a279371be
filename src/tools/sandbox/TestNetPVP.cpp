/*
 * Runs a small network fight for testers. Run prepares the scene, makes the hero and then adds the
 * listeners, while Update draws the buttons whose messages reach them. ConnectToServer reads the
 * address from a file before it connects, and OnMsg_JoinBattle asks to enter the battlefield.
 * Update also calls NetManager::UpdateProcess in each frame, with or without a hero.
 */
#include "tools/sandbox/TestNetPVP.h"

#include "app/AppGlobal.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/skill/SkillUseCtrl.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "battle/unit/UnitTypes.h"
#include "core/Logger.h"
#include "core/MsgConst.h"
#include "core/Xml.h"
#include "cs/cs_space.pb.h"
#include "data/data_monster_property.pb.h"
#include "engine/files/Files.h"
#include "engine/input/Input.h"
#include "engine/scene/Device.h"
#include "engine/scene/Time.h"
#include "features/session/NetPlayerManager.h"
#include "lang/Numbers.h"
#include "net/NetManager.h"
#include "net/NetProcessLayer.h"
#include "net/send/Common.h"
#include "player/ActorCtrl.h"
#include "player/input/InputManager.h"
#include "tools/DebugGui.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

using Bus = MessageDispatcher<MsgConst>;
using enum MsgConst;

void TestNetPVP::Fields(FieldList& f) {
  f("bTestLocalNetPlayer", bTestLocalNetPlayer, Optional)("nMainPlayerFightID", nMainPlayerFightID, Optional);
  f("bRandID", bRandID, Optional)("sTestServerIP", sTestServerIP, Optional);
  f("sTestServerPort", sTestServerPort, Optional);
}

void TestNetPVP::Start() { StartRoutine(Run()); }
Routine TestNetPVP::Run() {
  AppGlobal::bDebugLocalNetPlayer = bTestLocalNetPlayer;
  AWAIT(Prepare(this));
  InputManager::Instance()->LoadInputResource();
  auto hero = CreateHero(1003, 1, [] {});
  hero->roleInfo->FightObjId = nMainPlayerFightID;
  AppGlobal::m_MainPlayer = hero;
  BattleLogicManager::Instance()->AddEntity(hero);
  // Until these are added, the connect and join buttons reach no listener of this class.
  Bus::AddListener(Msg_ConnectServer, On<&TestNetPVP::ConnectToServer>(this));
  Bus::AddListener(Msg_JoinBattle, On<&TestNetPVP::OnMsg_JoinBattle>(this));
  Bus::AddListener(Msg_ConnectOK, On<&TestNetPVP::OnConnectOK>(this));
  Bus::AddListener(Msg_ConnectFail, On<&TestNetPVP::StopListening>(this));
  Bus::AddListener(Msg_ConnectMiss, On<&TestNetPVP::StopListening>(this));
  GameUIRoots::Open<FightUICommonPanel>();
}

// ---- Every frame

void TestNetPVP::Update() {
  if (DebugGui::Button(Rect{0, 0, 100, 50}, "createEnermy")) CreateEnermy();
  if (DebugGui::Button(Rect{150, 0, 100, 50}, "connect  ")) Bus::SendMessage(Msg_ConnectServer, 0);
  if (DebugGui::Button(Rect{300, 0, 100, 50}, "join")) Bus::SendMessage(Msg_JoinBattle, 0);

  static constexpr std::pair<char, void (SkillUseCtrl::*)()> kKeys[] = {{'j', &SkillUseCtrl::PlayLightAttack},
                                                                        {'i', &SkillUseCtrl::PlaySkillGrab},
                                                                        {'k', &SkillUseCtrl::PlaySkillBlock},
                                                                        {'l', &SkillUseCtrl::PlaySkillHurt},
                                                                        {'n', &SkillUseCtrl::PlayDodge}};
  auto hero = AppGlobal::m_MainPlayer;
  // Update may run while Run is still waiting, so the hero or its actor can be missing; skills
  // then stays null and the keys do nothing.
  auto skills = hero && hero->m_ActorCtrl ? hero->m_ActorCtrl->skillUseCtrl : nullptr;
  for (auto& [key, play] : kKeys)
    if (skills && Input::GetKeyDown(key)) {
      (skills.Get()->*play)();
      // One move per frame, the first in table order: with j and k pressed together only the light
      // attack is played.
      break;
    }
  NetManager::UpdateProcess();
}

void TestNetPVP::CreateEnermy() {
  auto unit = CreateMonster({.id = 2001, .grabType = UnitGrabType::BodyOne})->monsterInfo.get();
  // One changed copy is made from the first monster's property and shared by all later ones, so
  // the original record keeps its own can_killed. The copy is held by killable_, and the monsters
  // only point to it.
  if (!killable_) {
    killable_ = MakeShared<Data::MonsterProperty>(*unit->monsterProperty);
    killable_->set_can_killed(true);
  }
  unit->monsterProperty = killable_.Get();
}

// ---- The server

void TestNetPVP::loadserverconfig() {
  const std::string path = Device::streamingPath + "/data/xml/localtestcfg.xml";
  const auto text = ReadFile(path);
  // Without the file, or without its pvpserver node, the address and port that are already set
  // stay in use.
  if (!text) return Logger::Log(LoggerChannel::NORMAL_CHANNEL, "local test server cfg XML", "file not found " + path);
  XmlDocument document;
  document.Parse(*text);
  const XmlNode server = document.Root("localtest").Child("pvpserver");
  if (!server) return;
  // A missing attribute gives an empty text, which still replaces the old value.
  sTestServerIP = Lower(server.Attribute("ip", ""));
  sTestServerPort = Lower(server.Attribute("port", ""));
}

void TestNetPVP::ConnectToServer() {
  // The cast drops the fraction, so 12.7 gives 12.
  if (bRandID) nMainPlayerFightID = static_cast<uint64>(Time::time);
  loadserverconfig();
  // A port text that is no number leaves the connection untried.
  if (auto port = ParseNumber<int32>(sTestServerPort))
    CClientSendMessage::GameLogicProcessLayer()->ConnectToServer(sTestServerIP, *port);
}
void TestNetPVP::OnMsg_JoinBattle() {
  NetPlayerManager::Instance()->C2SEnterWorld(Proto::CS::SpaceTypeBattleField, true);
}

// Msg_ConnectMiss is left in place, so it can still reach StopListening later.
void TestNetPVP::OnConnectOK() {
  Bus::RemoveListener(Msg_ConnectOK, On<&TestNetPVP::OnConnectOK>(this));
  Bus::RemoveListener(Msg_ConnectFail, On<&TestNetPVP::StopListening>(this));
}
// Reuses OnConnectOK to drop the first two listeners, then drops the last. Those for the connect
// and join messages stay, so both buttons go on working.
void TestNetPVP::StopListening() {
  OnConnectOK();
  Bus::RemoveListener(Msg_ConnectMiss, On<&TestNetPVP::StopListening>(this));
}
