// One road that is interrupted at any moment, in any way: back in the city everything is as before.
#include <random>

#include "battle/scene/SceneInteractionManager.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_room.pb.h"
#include "engine/scene/Device.h"
#include "engine/scene/Time.h"
#include "features/challenges/cloister/EndlessCloisterFloor.h"
#include "features/draws/DrawCardPanel.h"
#include "features/forge/RoleInfoScreen.h"
#include "features/friends/MailScreen.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkUserData.h"
#include "features/settings/SystemSettingV2Screen.h"
#include "features/shop/CommonBuyItem.h"
#include "features/shop/MallScreen.h"
#include "features/trial/TTOBManager.h"
#include "net/NetDataMgr.h"
#include "net/send/GodChallenge.h"
#include "net/send/Levels.h"
#include "story/MoviePlayScreen.h"
#include "story/PlotManager.h"
#include "tests/account/Road.h"

namespace {

// Each day of this test begins one activity, throws one to three interruptions into it, and then
// demands that the city be reached and found unchanged. The steps are drawn from a seeded
// generator, so a seed names one particular day.
class Interrupted : public Road {
 protected:
  void SetUp() override {
    Road::SetUp();
    ASSERT_NO_FATAL_FAILURE(BeginUntaught());
    // Made only now, with the hero in the city and the tutorial out of the way, because every
    // later day is held against this state.
    home_.emplace();
  }

  // ---- What he begins

  static void Fight() {
    OpenMap();
    // Results of these clicks are ignored here and in the other beginnings: a day goes on even
    // when its activity didn't start.
    for (const char* next : {"Level1011", "startBtn"}) ClickOnceShown(Named(next), 5);
  }
  static void Duel() {
    auto other = RoleInfoScreen::GetMyRoleInfoRes();
    // The opponent is the hero's own role reply under another id, so no second player is needed.
    other->mutable_roleinfo()->set_id(77);
    Store()->curImageInfo = other;
    MultiplayManager::Instance()->PvpStartHostConnect({.RoomName = "Ring", .MaxRoomNum = 2});
    // The duel is started after the local user has got the other's role, which the host connection
    // brings.
    Play([] {
      auto self = GameNetPortal::Instance()->LocalUser();
      return self && self->mOtherRoleInfoRes;
    });
    MultiplayManager::Instance()->StartPvpGame(1);
  }
  static void Cloister() {
    EndlessCloisterFloor::curSelectedFloorNo = 1;
    CClientSendMessage::SendEndlessCloisterEnterReq(8000, 1, 1);
  }
  static void Challenge() {
    Store()->COGCurrentInstanceId = 12002;  // "Once more" goes there
    CClientSendMessage::SendCOGOfflineQuickMatch(12002);
  }
  static void Talk() { PlotManager::TriggerPlot(101101); }
  static void Watch() { MoviePlayScreen::PlayMoive("Movie/Tlimeline_World_concept.mp4", 0, nullptr); }
  static void Follow() {
    auto hero = AppGlobal::m_MainPlayer;
    auto spot = SceneObject::Create("Spot");
    // Six units straight ahead gives him a way to go wherever he stands.
    spot->SetPosition(hero->GetPos() + hero->GetForward() * 6);
    SceneInteractionManager::Instance()->StartSearchingRoad(spot);
  }
  static void Draw() {
    GameUIRoots::Open<DrawCardPanel>();
    ClickOnceShown(Named("btnTen"), 5);
  }
  static void Shop() {
    GameUIRoots::Open<MallScreen>();
    GameUIRoots::Instance->CommonBuyItem->InitExchangeItem(1134);
  }
  void OpenADoor() {
    // The letters a, d, s and w are left out; all other letters and the ten digits can come.
    constexpr std::string_view kKeys = "bcefghijklmnopqrtuvxyz0123456789";
    Hands::Press(kKeys[chance_() % kKeys.size()]);
  }

  // ---- What comes between

  static void Die() {
    // In the city there is no fight to die in, so the step does nothing there.
    if (!WayHome::IsInCity()) AppGlobal::m_MainPlayer->HurtDamage(1 << 30);
  }
  static void KillAll() {
    // The loop runs over a copy, since a kill may change the list of enemies.
    for (auto& enemy : std::vector(BattleLogicManager::Instance()->enimyEntities))
      if (enemy->m_EntityGo) BattleLogicManager::Instance()->KillMonster(enemy->GetUnitInfo()->property_id);
  }
  static void ReadMail() {
    if (WayHome::IsInCity()) GameUIRoots::Open<MailScreen>();
  }
  static void Accept() {
    auto invitation = MakeShared<Proto::CS::RoomSingleInviteRes>();
    invitation->set_invite_id(9);
    invitation->set_room_name("gone");
    invitation->set_mode(static_cast<int32>(MultiplayerType::PVP));
    // The invitation goes straight to the portal as if it had arrived, for a room that no host has
    // opened.
    GameNetPortal::Instance()->RoomSingleInviteMsg(invitation);
    ClickOnceShown(Named("btnAccept"), 0.5);
  }
  void ClickAnywhere() {
    for (int32 clicks = 20; clicks > 0; clicks--) {
      Wait(0.3);
      // A skipped click still counts, so the step lasts about six seconds of the game whatever
      // stands open.
      if (Input::cursorLocked || GameUIRoots::Get<SystemSettingV2Screen>()) continue;
      // Braces fix the order of the two draws, width before height. With function arguments the
      // order would be open, and one seed could mean different clicks.
      Hands::Click({static_cast<float>(chance_() % Display::width), static_cast<float>(chance_() % Display::height)});
    }
  }

  void LiveThrough(uint32 seed) {
    using Step = std::pair<const char*, std::function<void()>>;
    const Step begins[] = {{"a level,", Fight},
                           {"a duel,", Duel},
                           {"a trial,", [] { TTOBManager::Instance()->TheTrialOfBraveEnter(); }},
                           {"a god,", Challenge},
                           {"the cloister,", Cloister},
                           {"a talk,", Talk},
                           {"a film,", Watch},
                           {"a walk he is led,", Follow},
                           {"a draw,", Draw},
                           {"a shop,", Shop},
                           {"a door of the city,", [this] { OpenADoor(); }}};
    const Step between[] = {
        {"Esc,", [] { Hands::Press(Keys::Escape); }}, {"death,", Die},     {"victory,", KillAll},
        {"a cut link,", [this] { server.Cut(); }},    {"mail,", ReadMail}, {"an invitation,", Accept},
        {"clicks,", [this] { ClickAnywhere(); }}};
    // Seeding at the start of each day makes it repeatable by itself, without the days before it.
    chance_.seed(seed);
    // The failure message prints these steps, so those of an earlier day must not stay in it.
    home_->steps.clear();
    auto go = [this](auto& steps) {
      auto& [name, step] = steps[chance_() % std::size(steps)];
      home_->Say(name);
      Guard(name, step);
    };
    go(begins);
    for (size_t left = 1 + chance_() % 3; left > 0; left--) {
      // From 0 to 9.9 seconds in tenths: a draw of 237 leaves 37, which waits 3.7 seconds. So an
      // interruption can hit a loading screen as well as a running activity.
      Wait(static_cast<double>(chance_() % 100) / 10);
      go(between);
    }
    home_->Say("and home:");
    // He has 40 seconds to get home. On failure the message gives the steps he took and what
    // differs from before.
    ASSERT_TRUE(Play([&] { return home_->IsThere(); }, 40)) << home_->steps << '\n' << home_->Change();
  }

 private:
  std::mt19937 chance_;
  std::optional<WayHome> home_;
};

TEST_F(Interrupted, LeavesNoTraceInTheCity) {
  PlayDays(5, [this](uint32 seed) { LiveThrough(seed); });
}

}  // namespace
