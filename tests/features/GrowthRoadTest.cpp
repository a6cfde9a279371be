// What a role grows by counts in its next fight, and what it only tries doesn't.
#include "battle/action/RoleActionData.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/ExUIEvent.h"
#include "core/common/SceneSearch.h"
#include "data/Language.h"
#include "data/data_soulcore.pb.h"
#include "data/data_yoke.pb.h"
#include "engine/audio/AudioEvents.h"
#include "engine/input/Input.h"
#include "features/draws/DrawCardPanel.h"
#include "features/guide/GoDialogHintPublic.h"
#include "features/guide/GuideFightingPanel.h"
#include "features/skills/SkillLinkScreen.h"
#include "features/skills/YokeSkillMgr.h"
#include "features/skills/talents/TopTreeDataMgr.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/SoulCorePreviewScreen.h"
#include "net/Json.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"
#include "net/send/Draws.h"
#include "net/send/Skills.h"
#include "net/send/SoulCores.h"
#include "net/send/TopTree.h"
#include "player/MotionState.h"
#include "tests/account/Road.h"
#include "ui/fight/FightUICommonControl.h"
#include "ui/fight/FightUICommonPanel.h"

namespace {

// These are ids from the data tables. The server's requests want the id of the owned core instead,
// which is found through Core.
constexpr int32 kThorn = 130010, kSpring = 330010, kExperience = 520010;

class GrowthRoad : public Road {
 protected:
  void SetUp() override {
    Road::SetUp();
    ASSERT_NO_FATAL_FAILURE(BeginInCity());
  }

  // Takes the first core of that kind. Null means the role has none, which the trial test uses as
  // a check.
  static Shared<SoulCoreItemVo> Core(int32 dataId) {
    for (auto& [id, core] : Store()->SoulCoreBagitems())
      if (core->sData->id() == dataId) return core;
    return nullptr;
  }
  // Cores, skills, what they bring together, and the attributes.
  static std::string Grown() {
    // Skills go in under their negative id, so that skill 811 becomes -811 and can't overwrite a
    // core.
    std::map<int32, std::string> things;
    for (auto& [id, core] : Store()->SoulCoreBagitems()) things[id] = ToJson(*core->sInfo);
    // Appended to the text of the core with the same id, so moving a core to another skill changes
    // the result too.
    for (auto& [id, place] : Store()->SoulCoresOnSkills()) things[id] += ToJson(*place);
    for (auto& [id, leaf] : Store()->SkillInfos()) things[-id] = std::to_string(leaf.level);
    std::string text = ToJson(Store()->SkillLinkDic()) + "\ncost " + std::to_string(Store()->SoulCoresCost) + "\n";
    for (auto& row : Store()->YokeList) text += row->single_name() + "\n";
    for (auto& [id, thing] : things) text += std::to_string(id) + " " + thing + "\n";
    return text + Store()->RoleAttrInfo().ShortDebugString();
  }
  // Puts thorn on the first skill and spring on the second, and waits until the store shows both.
  // The role must own both cores, since their ids are read without a check.
  static void PlaceBoth() {
    const int32 thorn = Core(kThorn)->sInfo->Id, spring = Core(kSpring)->sInfo->Id;
    CClientSendMessage::SendSoulcoreEquipReq(1, 1, 0, thorn);
    CClientSendMessage::SendSoulcoreEquipReq(1, 2, 0, spring);
    ASSERT_TRUE(Play([&] { return Store()->SoulCoresOnSkills().size() == 2; }));
  }
  static void Leave() {
    BattleSceneManager::Instance()->OnExitBattle();
    ASSERT_TRUE(Play([] { return IsIn(GameAppState::MainCity) && GameUIRoots::Get<MainCityScreen>(); }, 60));
  }

  // What a usual blow, one that isn't critical, takes from a monster of the level.
  static int32 Blow() {
    auto hero = AppGlobal::m_MainPlayer;
    Handle<EntityMonsterNormal> monster;
    Play(
        [&] {
          // The last enemy that has m_EntityGo is taken. If none comes in time the result is 0,
          // which the first measurement in the test rules out.
          for (auto& enemy : BattleLogicManager::Instance()->GetEnermy(hero))
            if (enemy->m_EntityGo) monster = enemy.As<EntityMonsterNormal>();
          return static_cast<bool>(monster);
        },
        30);
    if (!monster) return 0;
    auto& victim = *monster->monsterInfo;
    std::array<int32, 11> blows;
    for (int32& blow : blows) {
      // Full health before each blow, so that the loss is measured from the same point and the
      // monster outlives all eleven.
      victim.SetHp(victim.HpMax());
      // Put back within reach each time, as it may have moved since the last blow.
      monster->m_EntityGo->SetPosition(hero->GetPos() + hero->m_EntityGo->Forward() * 1.5f);
      // Runs the attack through one second in steps of 0.05, while the world moves only 0.005 a
      // step. A whole blow thus takes about a tenth of a second of the world, which gives the
      // monster little time to act.
      for (float time = 0; time < 1; time += 0.05f) {
        hero->ActionData()->Update("attack01", time);
        World::Advance(0.005f);
      }
      hero->ActionData()->Reset("attack01");
      blow = victim.HpMax() - victim.Hp();
    }
    std::ranges::sort(blows);
    // The middle of eleven sorted values. With three critical blows these lie at 8 to 10, and
    // index 5 is still a usual one.
    return blows[5];
  }
};

// Measures the same blow in the same level before and after growing by cores, a skill and a
// talent.
TEST_F(GrowthRoad, AHeroWhoHasGrownHitsHarder) {
  ASSERT_NO_FATAL_FAILURE(EnterLevel("Level1011"));
  const int32 before = Blow();
  EXPECT_GT(before, 0);
  ASSERT_NO_FATAL_FAILURE(Leave());

  ASSERT_NO_FATAL_FAILURE(PlaceBoth());
  auto thorn = Core(kThorn);
  CClientSendMessage::SendSoulcoreLvupReq(thorn->sInfo->Id, {Core(kExperience)->sInfo->Id});
  CClientSendMessage::SendSkillUpgradeReq(811, 1);
  CClientSendMessage::SendUpgradeTopTreeReq(101, 1);
  // All three requests must have taken effect before the second fight, which would otherwise
  // measure only a part of the growth.
  ASSERT_TRUE(Play([&] {
    return thorn->sInfo->Lv > 1 && Store()->GetSkillLevel(811, false) == 2 &&
           TopTreeDataMgr::Instance()->GetTopTalentLevel(101) == 1;
  }));
  GameUIRoots::ClearAllScreenOtherMainCityScreen();
  ASSERT_NO_FATAL_FAILURE(EnterLevel("Level1011"));
  EXPECT_GT(Blow(), before);
}

TEST_F(GrowthRoad, SkillsArrangedInAFightShowOnItsButton) {
  ASSERT_NO_FATAL_FAILURE(EnterLevel("Level1011"));
  // Polls, because the button changes some time after the skill does.
  auto shows = [](const char* skill) {
    return Play(
        [=] { return GameUIRoots::Get<FightUICommonPanel>()->control->FemaleAttackBtn[1]->spriteName == skill; });
  };
  ASSERT_TRUE(shows("breaker"));
  GameUIRoots::Open<SkillLinkScreen>();
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<SkillLinkScreen>()); }));
  // Swaps 811 and 812 between the first two places; the request to unequip below finds 812 at the
  // first.
  CClientSendMessage::SendSkillExchangeReq(1, 1, 811, 2, 812);
  Settle();
  GameUIRoots::Close<SkillLinkScreen>();
  EXPECT_TRUE(shows("undertow"));

  CClientSendMessage::SendSkillUnequipReq(1, 1, 812);
  CClientSendMessage::SendSoulcoreEquipReq(1, 2, 0, Core(kThorn)->sInfo->Id);  // changes the skill there
  Settle();
  // Changed only in the client's copy, of which no message tells the panel. It has to be refreshed
  // by hand.
  Core(kThorn)->sInfo->StarLv = 4;
  GameUIRoots::Get<FightUICommonPanel>()->RefreshSkilllinkInfo();
  EXPECT_TRUE(shows("soul_wave"));
}

// Two cores that belong together raise health and power, and bring a healing skill that can be
// used in a fight.
TEST_F(GrowthRoad, CoresOfABondHealTogether) {
  const int32 health = Store()->RoleAttrInfo().hp();
  const int32 power = Store()->FightForce();
  // Checks that the power worked out by the client agrees with the one in the role's data, before
  // and after the cores are placed.
  EXPECT_EQ(Store()->RoleBaseInfo->combat_power(), power);
  ASSERT_NO_FATAL_FAILURE(PlaceBoth());
  EXPECT_GT(Store()->FightForce(), power);
  EXPECT_TRUE(Play([] { return Store()->RoleBaseInfo->combat_power() == Store()->FightForce(); }));  // all know
  ASSERT_TRUE(Play([] { return Store()->YokeList.size() == 1; }));
  EXPECT_GT(Store()->RoleAttrInfo().hp(), health + 300);

  ASSERT_NO_FATAL_FAILURE(EnterLevel("Level1011"));
  auto button = [] { return GameUIRoots::Instance->object->GetBelow<YokeSkillMgr>(true); };
  ASSERT_TRUE(Play([&] { return CanClick(button()); }, 20));
  auto& hero = *AppGlobal::m_MainPlayer->roleInfo;
  GameUIRoots::Close<GuideFightingPanel>();  // this level has lessons of its own
  // Down to a third, low enough for the advice to heal and with room for the healing to show.
  hero.SetHp(hero.HpMax() / 3);
  const int32 hurt = hero.Hp();
  EXPECT_TRUE(Play([&] {
    // Health swings between two values: from 100 to 99, back to 100, and down again. Every second
    // poll is therefore a new wound.
    hero.SetHp(hurt - (hero.Hp() == hurt ? 1 : 0));  // each wound asks anew: he may just read something else
    auto advice = GameUIRoots::Instance->object->GetBelow<GoDialogHintPublic>();
    return advice && advice->lbDesc->Text() == GetUIText("guide_fight_heal");
  }));
  EventListener::Of(button()->object)->onPress(button()->object, true);
  // The margin of 100 is far beyond the single point by which the loop above moved his health.
  EXPECT_TRUE(Play([&] { return hero.Hp() > hurt + 100; }));
  EXPECT_GT(AudioEvents::Starts("event:/fight/heal"), 0);
}

// The trial room lends a core and changes cores, skills and bonds for as long as it lasts.
// Everything must be as before once he leaves.
TEST_F(GrowthRoad, ATriedCoreLeavesTheRoleAsItWas) {
  ASSERT_NO_FATAL_FAILURE(PlaceBoth());
  // Lets late answers to the placing arrive, so that the text taken next is final.
  Play([] { return false; }, 0.5);
  const std::string before = Grown();
  constexpr int32 kRegent = 150010;
  CClientSendMessage::SendDrawCardInfoReq();
  ASSERT_TRUE(Play([] { return GameUIRoots::Get<DrawCardPanel>(); }));
  GameUIRoots::Get<DrawCardPanel>()->Preview(kRegent);
  ASSERT_TRUE(Play([] { return GameUIRoots::Get<SoulCorePreviewScreen>(); }));
  Hands::Click(GameUIRoots::Get<SoulCorePreviewScreen>()->control->soulCoreInfoControl->btnEnterTrialRoom);
  ASSERT_TRUE(Play([] { return IsIn(GameAppState::BattlePVE); }, 60));
  ASSERT_TRUE(Core(kRegent));
  // The bond of his own two cores doesn't hold in the trial room.
  EXPECT_TRUE(Store()->YokeList.empty());
  EXPECT_NE(Grown(), before);

  // He calls whom he practises with; the spirit at his side helps him.
  constexpr int32 kF3 = 284, kF4 = 285;
  auto foes = [] { return BattleLogicManager::Instance()->GetEnermy(AppGlobal::m_MainPlayer); };
  // Holds the key for one step of the world, so that the game sees it go down and come up again.
  auto press = [](int32 key) {
    Input::SetKey(key, true);
    World::Advance(0.02f);
    Input::SetKey(key, false);
  };
  EXPECT_TRUE(Play([&] { return foes().size() == 2; }, 30));
  // One key sends the foes away and the other calls them. Between the two nobody may come, so the
  // wait of 3 has to run out.
  press(kF4);
  Play([&] { return foes().empty(); }, 10);
  EXPECT_FALSE(Play([&] { return !foes().empty(); }, 3)) << "somebody comes uncalled";
  press(kF3);
  ASSERT_TRUE(Play([&] { return !foes().empty() && foes()[0]->m_EntityGo; }, 10));
  auto foe = foes()[0];
  // At a distance of 8 only the spirit can have caused the loss of health checked below.
  foe->m_EntityGo->SetPosition(AppGlobal::m_MainPlayer->GetPos() + Vector3::forward * 8);  // no blow reaches it
  press('4');
  EXPECT_TRUE(Play([] { return CommonUtil::Find("anvil"); }, 3));
  EXPECT_TRUE(Play([&] { return foe->GetUnitInfo()->Hp() < foe->GetUnitInfo()->HpMax(); }, 3));
  auto is = [](const char* state) { return [state] { return AppGlobal::m_MainPlayer->CurrentMotionState == state; }; };
  // He has to stand idle again before the parry is tried, so that the call of the spirit can't
  // swallow the key.
  EXPECT_TRUE(Play(is(MotionState::IDLE), 5));
  press('q');
  EXPECT_TRUE(Play(is(MotionState::Block), 1)) << "he can't parry";

  ASSERT_NO_FATAL_FAILURE(Leave());
  // The outcome of the wait is left to the next line, which prints both texts if they differ.
  Play([&] { return Grown() == before; }, 3);
  EXPECT_EQ(Grown(), before);
  EXPECT_TRUE(Play([] { return GameUIRoots::Get<DrawCardPanel>(); }, 5)) << "he isn't back where he saw it";
}

}  // namespace
