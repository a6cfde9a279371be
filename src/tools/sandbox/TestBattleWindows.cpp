// The windows of a sandbox fight.
#include "app/AppGlobal.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/scene/SceneInteractionManager.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "data/data_monster_property.pb.h"
#include "data/data_role_resource.pb.h"
#include "engine/scene/Device.h"
#include "fx/AnimCtrl.h"
#include "player/ActorCtrl.h"
#include "player/auto/PlayerAIeditor.h"
#include "tools/DebugGui.h"
#include "tools/sandbox/TestBattleNew.h"

using Gui = DebugGui;

static constexpr Color kBlue{0.5f, 0.7f, 1, 1};  // one that can be read

// Null while there is no main player, so the result serves both as the hero and as the condition
// handed to a button.
static EntityPlayerMain* Hero() { return AppGlobal::m_MainPlayer ? AppGlobal::m_MainPlayer.Get() : nullptr; }

void TestBattleNew::DrawWindows() {
  const auto right = static_cast<float>(Display::width - 210);
  // Each toggle is handled before its flag is read, so a window opens or closes in the same frame
  // as the click.
  Gui::Toggle(Rect{right, 30, 150, 20}, "InfoWin", showInfoWin);
  if (showInfoWin) {
    Gui::Begin(0, "InfoWindow", infoWinRect);
    handleInfoWindow();
    Gui::End();
  }
  Gui::Toggle(Rect{right, 10, 150, 20}, "EventWin", showEventWin);
  if (showEventWin) {
    Gui::Begin(1, "EventWindow", eventWinRect);
    handleEventWindow(1);
    Gui::End();
  }
  std::vector<int32> others;  // a window may add another
  // Window 1 is left out because the event window above draws it. The others do not depend on
  // showEventWin, so closing that window leaves them on the screen.
  for (auto& [id, info] : monsterWindowsInfo)
    if (id != 1) others.push_back(id);
  for (int32 id : others) {
    Gui::Begin(id, "OtherMonster", monsterWindowsInfo[id].windowRect);
    handleEventMonster(id);
    Gui::End();
  }
}

void TestBattleNew::handleEventWindow(int32 windowID) {
  // Without IsDebug the frame of the window is still drawn, but it stays empty.
  if (!testData.IsDebug) return;
  Gui::Row();
  if (Gui::Button("+")) AddMonsterSet();
  handleEventMonster(windowID);
  Gui::Row();
  Gui::Text("Other Role");
  if (Gui::Button("Other Player", Hero())) CreateOtherPlayer(true);
  Gui::Row();
  Gui::Text("Role");
  Gui::Row();
  auto& info = monsterWindowsInfo[windowID];
  Gui::TextField(info.animName);
  if (Gui::Button("PlayHeroAnim", Hero())) SceneInteractionManager::Instance()->PlayAnim(info.animName);
  Gui::Row();
  Gui::TextField(buffstring);
  if (Gui::Button("Add buff", Hero()))
    if (auto buff = SpawnText::Read(buffstring)) {
      // The text is read in the form used for monsters, so the field hp carries the buff's value:
      // 1001,100 sets buff 1001 to 100. Hero() is not checked here, which relies on the button
      // reporting no click while its condition is null.
      Hero()->roleInfo->SetBuffValue(buff->id, buff->hp);
      Hero()->roleInfo->SetAnger(300);
    }
  DrawHero();
  Gui::Row();
  Gui::Text("锁定1");
  Gui::Toggle("锁HP 30%", enableHPLock);
  Gui::Toggle("锁MP 30%", enableMPLock);
  Gui::Row();
  Gui::Text("锁定2");
  Gui::Toggle("怒气下降锁定", enableNuqiLock);
  Gui::Toggle("疯狂disco", enableInfiniteEnergy);
  Gui::Row();
  if (Gui::Button("重生", Hero())) Revive();
}

void TestBattleNew::DrawHero() {
  auto hero = Hero();
  Gui::Row();
  Gui::Text("HeroAI");
  // The label names what a click will do, so it is the opposite of the present state; without a
  // hero it offers to switch on.
  if (Gui::Button(hero && hero->IsRobot ? "关闭角色AI" : "开启角色AI", hero)) {
    hero->SetIsRobot(!hero->IsRobot, {"SearchingRoadWithSkill"});
    if (hero->IsRobot) hero->playerAI->StartAI(false);
  }
  Gui::Row();
  Gui::Text("HeroFighting");
  // A click takes effect only while the hero's AI is on, as playerAI carries out the change.
  if (Gui::Button(hero && hero->isFighting ? "关闭角色战斗" : "开启角色战斗", hero) && hero->IsRobot)
    hero->playerAI->SetIsFighting(!hero->isFighting);
  Gui::Row();
  Gui::Text("ForceStatus");
  if (Gui::Button("Idle", hero)) hero->ForceChangeMotionState("IDLE", {false});
  if (Gui::Button("Killed", hero)) hero->ForceChangeMotionState("KILLED", {1});
  Gui::Row();
  Gui::Text("BsModel");
  const std::string rage = "Resources/Prefab/character/role/$role01_ch_rage/role01rage_pf";
  if (Gui::Button("变身1", hero)) StartRoutine(changeBsModel(rage + ".prefab"));
  if (Gui::Button("变身2", hero)) StartRoutine(changeBsModel(rage + "_king.prefab"));
  if (Gui::Button("变身3", hero)) StartRoutine(changeBsModel(rage + "_plague.prefab"));
}

void TestBattleNew::handleEventMonster(int32 windowID) {
  // The entry is built with the window's own number because its place comes from it: x is 250
  // times the number but at most 750, so window 2 starts at 500 and those from 3 on all at 750.
  if (!monsterWindowsInfo.contains(windowID)) monsterWindowsInfo[windowID] = MonsterWindowInfo(windowID);
  auto& info = monsterWindowsInfo[windowID];
  auto create = [&](bool isPreload) {
    auto monster = SpawnText::Read(info.monsterString);
    if (monster) CreateEnermy(monster->id, monster->hp, monster->isNetMonster, isPreload, windowID);
  };
  Gui::Row();
  Gui::Text("Enermy");
  Gui::Row();
  Gui::TextField(info.monsterString);
  if (Gui::Button("create Enermy", Hero())) create(false);
  Gui::Row();
  if (Gui::Button("Preload Enermy", Hero())) create(true);
  if (Gui::Button("Show Enermy", static_cast<bool>(curMonster))) curMonster->Show();

  // The latest monster of this window, or curMonster if it has none. The Show button above makes
  // no such distinction and acts on curMonster.
  auto target = selectMonsterList.Or(windowID, curMonster);
  auto actor = target ? target->m_ActorCtrl : nullptr;
  // Read once for the frame, so the label, the switch and the action field agree. It also implies
  // that target and actor exist, on which Change Action relies.
  const bool thinks = actor && actor->AIEnable();
  Gui::Row();
  if (Gui::Button(thinks ? "Stop AI" : "Enable AI", static_cast<bool>(actor))) {
    actor->SetAIEnable(!thinks);
    target->ChangeDefaultState();
  }
  Gui::TextField(info.monsterActionName, thinks);
  if (Gui::Button("Change Action", thinks)) target->CurAnimCtrl()->Play(info.monsterActionName, 0);
}

static void DrawUnit(UnitBaseInfo& unit, Handle<AnimCtrl> anim, Color color, const std::string& state = "") {
  auto line = [&](const std::string& text) {
    Gui::Row(color);
    Gui::Text(text);
  };
  line("当前Action：" + (anim ? anim->NowAnimName() : ""));
  if (!state.empty()) line("当前State：" + state);
  // Without an animation this row stays blank but is still drawn, so the lines below keep their
  // places.
  line(anim ? std::to_string(anim->NowAnimNormalTimeClamp01()) : "");
  line("HP: " + std::to_string(unit.Hp()) + "/" + std::to_string(unit.HpMax()));
  line("MP: " + std::to_string(unit.mp) + "/" + std::to_string(unit.mpMax));
  line("Atk: " + std::to_string(unit.Atk()));
  line("Def: " + std::to_string(unit.Defense()));
}

void TestBattleNew::handleInfoWindow() {
  if (!testData.IsDebug) return;
  auto line = [](Color color, const std::string& text) {
    Gui::Row(color);
    Gui::Text(text);
  };
  line(Color::green, "Role:");
  if (auto hero = Hero(); hero && hero->m_ActorCtrl) {
    line(Color::green, "Id: " + std::to_string(hero->roleInfo->property_id));
    DrawUnit(*hero->roleInfo, hero->m_ActorCtrl->m_AnimCtrl, Color::green);
  }
  Gui::Column(infoWinRect.width / 2);
  line(kBlue, "Monster:");
  if (!curMonster || !curMonster->m_ActorCtrl) return;
  auto unit = curMonster->monsterInfo.get();
  const std::string& model = unit->roleResource->prefab();
  line(kBlue, "Id: " + std::to_string(unit->property_id));
  line(kBlue, "Name: " + unit->monsterProperty->name());
  line(kBlue, "AI: " + unit->roleResource->ai_xml());
  // Keeps what follows the last slash: a/b.prefab gives b.prefab. Without a slash rfind returns
  // npos, and adding 1 wraps to 0, so the whole text stays.
  line(kBlue, "prefab: " + model.substr(model.rfind('/') + 1));
  // Has to come before DrawUnit, which is handed the stored curStateName_.
  SetCurStateName(curMonster->GetCurStateName());
  DrawUnit(*unit, curMonster->CurAnimCtrl(), kBlue, curStateName_);
}
