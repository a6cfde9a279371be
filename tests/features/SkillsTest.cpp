/*
 * Drives the skill, talent and soul core pages by clicks, drags and keys against a test server and
 * checks what the client's store and widgets show afterwards. The fixture waits until skills and
 * cores have arrived, and most tests open the link screen from there. An action usually sends a
 * request whose answer comes later, so the tests click and then play frames until the result is
 * seen. Several end by comparing a text of all that is learned with the same text after another
 * login, which shows that the server kept it. Others hand made-up answers to the handlers or spoil
 * what the server sends.
 */
#include "app/AppGlobal.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_skill.pb.h"
#include "cs/cs_soulcore.pb.h"
#include "cs/cs_toptree.pb.h"
#include "features/skills/SkillLinkControl.h"
#include "features/skills/SkillLinkScreen.h"
#include "features/skills/SkillSoulItem.h"
#include "features/skills/talents/SkillLeafDetail.h"
#include "features/skills/talents/SkillLeafRootItem.h"
#include "features/skills/talents/SkillTreeControl.h"
#include "features/skills/talents/SkillTreeScreen.h"
#include "features/skills/talents/TopTreeDataMgr.h"
#include "features/skills/talents/TopTreePanel.h"
#include "features/soulcores/SoulCoreInfoControl.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/SoulCoreRows.h"
#include "features/soulcores/bag/SoulCoreBagEquip.h"
#include "features/soulcores/bag/SoulCoreBagItem.h"
#include "features/soulcores/bag/SoulCoreBagScreen.h"
#include "net/Json.h"
#include "net/NetDataMgr.h"
#include "net/records/Skills.h"
#include "net/records/SoulCores.h"
#include "net/send/Items.h"
#include "net/send/Roles.h"
#include "net/send/Skills.h"
#include "net/send/SoulCores.h"
#include "net/send/TopTree.h"
#include "tests/features/Sweep.h"
#include "ui/TittleBar.h"

namespace {

// Ids of goods, as Count takes them. A level of skill 813 is paid with the first, and the text
// from Learned holds both counts, so a payment that the server didn't keep would show after the
// next login.
constexpr int32 kPowder = 9001, kPoints = 9005;

Ptr<TopTreeDataMgr> Talents() { return TopTreeDataMgr::Instance(); }

// Holds the state that the tests share. The screen handle is empty until OpenScreen, so tests that
// only send requests or call handlers do without a page.
class Skills : public Growth {
 protected:
  void SetUp() override {
    Growth::SetUp();
    // Skills and cores come with separate answers after the login. Both must be there before a
    // test starts, or it would click into empty places and an empty bag.
    ASSERT_TRUE(Play([] { return Store()->GetLeafidBySkillPos(1, 1) != 0 && Store()->CurrentSoulCoreBagNum() > 0; }));
    Pass(1011);
  }
  void OpenScreen() {
    screen = GameUI::Show<SkillLinkScreen>();
    ASSERT_TRUE(screen && screen->treeScreen);
  }

  // Links, leaves, talents and cores on skills; then the same after the next login.
  static std::string Learned() {
    // Everything goes into one text, so that a single comparison covers it and a failure shows the
    // line that differs.
    std::string text = ToJson(Store()->SkillLinkDic()) + "\n";
    for (auto& [id, leaf] : Store()->SkillInfos())
      if (leaf.level > 1) text += std::to_string(id) + " at " + std::to_string(leaf.level) + "\n";
    // A level of 0 means not learned and is left out. Id and level are written as one number:
    // talent 101 at level 3 becomes 1013.
    for (int32 id = 100; id < 500; id++)
      if (int32 level = Talents()->GetTopTalentLevel(id)) text += "talent " + std::to_string(id * 10 + level) + "\n";
    // Sorted by id first, so that the text doesn't depend on the order in which the store's
    // container hands out its cores. Otherwise equal states could give unequal texts.
    std::map<int32, std::string> places;
    for (auto& [id, place] : Store()->SoulCoresOnSkills()) places[id] = ToJson(*place);
    for (auto& [id, place] : places) text += place + "\n";
    return text + std::to_string(Talents()->CheckTopTree()) + ", " + std::to_string(Count(kPowder)) + " powder, " +
           std::to_string(Count(kPoints)) + " points";
  }
  std::string LearnedAfterLogin() {
    OwnedAfterLogin();
    // Waits for the same two signs as SetUp. Settle then lets the remaining answers come in, so
    // that the talents, too, are those of the new login.
    Play([] { return Store()->GetLeafidBySkillPos(1, 1) != 0 && Store()->CurrentSoulCoreBagNum() > 0; });
    Settle();
    return Learned();
  }

  // Searches only below the component's own object, so one name such as spQualityBg serves for
  // each socket. The handle must not be empty.
  static Handle<SceneObject> Part(Handle<Component> of, const char* name) { return of->object->FindBelow(name); }
  Handle<SkillLinkScreen> screen;
};

// One long path, because its steps build on each other: skill 813 has to be placed before it is
// raised, and the detail page opened for that stays open for the repeated answer and the further
// levels.
TEST_F(Skills, WhatIsPlacedRaisedAndLearnedIsKept) {
  OpenScreen();
  auto& c = *screen->control;

  // A soul core into the main socket of the first skill.
  auto first = screen->GetSkillSoulItemBylinkposID(1, 1);
  ASSERT_TRUE(Click(Part(first->soulCoreMain, "spQualityBg")));
  // The second cell, not the first: a list that had merely kept its first core chosen would not
  // pass the check below.
  auto cell = c.soulCoreBagEquipControl->rows->Cells().at(1);
  auto button = cell->mControl->btnSoulCoreItem;
  Drag(button, button);  // touched: nothing may lie over it
  EXPECT_EQ(SoulCoreBagItem::s_SelectBagItem.id, cell->mBagItemId);
  ASSERT_TRUE(Click(c.soulCoreBagEquipControl->soulCoreInfoControl->btnSoulCoreEquip));
  ASSERT_TRUE(Play([&] { return first->soulCoreMain->coreInfo() != nullptr; }));
  EXPECT_FALSE(c.soulCoreBagEquipControl->object->ActiveSelf());

  // A skill out of the tree into a free place.
  ASSERT_TRUE(Click(Part(screen->GetSkillSoulItemBylinkposID(1, 3), "btnSkill")));
  ASSERT_TRUE(Click(screen->GetSkillLeafRootItemByID(813)->Button()));
  Hands::Press(Keys::Return);  // places it
  ASSERT_TRUE(Play([] { return Store()->GetLeafidBySkillPos(1, 3) == 813; }));
  // Play stops as soon as the store knows the new place. The page gets a little more time to
  // return to its links.
  World::AdvanceFor(0.1f);
  EXPECT_TRUE(c.skillLinkPanel->ActiveInHierarchy());

  // It rises for powder.
  const int64 powder = Count(kPowder);
  ASSERT_TRUE(Click(c.btnSkillBag));
  ASSERT_TRUE(Click(screen->GetSkillLeafRootItemByID(813)->Button()));
  ASSERT_TRUE(Click(Part(c.skillTreeControl->Detail, "btnUpgrade")));
  ASSERT_TRUE(Play([] { return Store()->GetSkillLevel(813, false) == 2; }));
  // Level 2 has cost two powder, measured against the count taken before the click.
  EXPECT_EQ(Count(kPowder), powder - 2);
  EXPECT_EQ(Part(c.skillTreeControl->Detail, "lbHurt")->Get<Label>()->Text(), "395%");  // 380, and 15 for the level

  // After a broken line all is told again: it may have risen meanwhile.
  auto told = MakeShared<ResSkillLeafAllInfo>();
  // A reference into the message, so it is enough to change the leaf and hand the same message
  // over again.
  auto& leaf = told->data[813];
  // Fills two things at once: the entry in the message becomes what the store holds now, and a
  // copy is kept to restore it later.
  const SkillLeafInfo now = leaf = Store()->GetSkillInfoById(813);
  leaf.level = leaf.graduate = 3;
  Store()->HandleGetSkillRes(told);
  // 380 at level 1 and 15 for each level above it: 380 + 2 * 15 = 410. The open page must follow
  // the store without a click.
  EXPECT_EQ(Part(c.skillTreeControl->Detail, "lbHurt")->Get<Label>()->Text(), "410%");
  // The server still has the skill at level 2. The old leaf goes back, since the loop below counts
  // on from what the store says.
  leaf = now;
  Store()->HandleGetSkillRes(told);

  // As far as its page says, and a talent, too.
  for (int32 goods : {kPowder, kPoints}) CClientSendMessage::SendItemGetItem(goods, 1000);
  // The goods must have arrived before the page decides whether it offers another level.
  Settle();
  // Clicks for as long as the page shows the button and expects exactly one level for each click:
  // from level 2 the first round waits for 3, the next for 4. Page and server thus have to agree
  // on where it ends.
  auto rise = [](Handle<SceneObject> button, const std::function<int32()>& level) {
    for (int32 next = level() + 1; button->ActiveInHierarchy(); next++) {
      ASSERT_TRUE(Click(button));
      ASSERT_TRUE(Play([&] { return level() == next; })) << "the server refuses what the page offers";
    }
  };
  rise(Part(c.skillTreeControl->Detail, "btnUpgrade"), [] { return Store()->GetSkillLevel(813, false); });
  Hands::Press(Keys::Escape);  // leaves its page, not the tree
  World::AdvanceFor(0.5f);
  EXPECT_FALSE(c.skillTreeControl->Detail->object->ActiveInHierarchy());
  ASSERT_TRUE(Click(c.btnTopTree));
  ASSERT_TRUE(Click(Talents()->HomeTopTreeItems.at(0)->object));
  rise(Part(c.topTreePanel, "BtnUpgrade"), [] { return Talents()->GetTopTalentLevel(101); });
  // If the button had never been shown, the loop would have passed without a single click. This
  // check rules that out.
  EXPECT_GT(Talents()->GetTopTalentLevel(101), 0);

  screen->OnClose();
  EXPECT_EQ(Learned(), LearnedAfterLogin());
  // Looked at after the new login, so the count is what the server has told.
  EXPECT_EQ(Store()->SoulCoresOnSkills().size(), 1u);
}

TEST_F(Skills, EachTreeOfTalentsBeginsAtTheTop) {
  OpenScreen();
  ASSERT_TRUE(Click(screen->control->btnTopTree));
  // Two trees in a row on the same page, so that a scroll position left from the first would show
  // in the second.
  for (size_t tree : {0, 1}) {
    ASSERT_TRUE(Click(Talents()->HomeTopTreeItems.at(tree)->object));
    World::AdvanceFor(0.1f);
    auto cell = screen->control->topTreePanel->object->GetBelow<TalentItem>();
    EXPECT_GE(cell->object->localPosition.y, 0) << tree;
    // The next round clicks an item of the home page again, so this tree has to be closed first.
    TittleBar::InvokebtnClose();
  }
}

TEST_F(Skills, ACoreIsPlacedThoughTheAnswerIsLost) {
  OpenScreen();
  auto& list = *screen->control->soulCoreBagEquipControl;
  auto socket = screen->GetSkillSoulItemBylinkposID(1, 1)->soulCoreMain;
  ASSERT_TRUE(Click(Part(socket, "spQualityBg")));
  // With zero copies the answer never arrives although the server has placed the core. The client
  // has to learn of it from the login that follows.
  server.Disturb(Proto::CS::CT_SoulcoreSystem, Proto::CS::ResSoulcoreEquip, {.copies = 0});
  // No cell is clicked before, as the list already has a core chosen when it opens.
  ASSERT_TRUE(Click(list.soulCoreInfoControl->btnSoulCoreEquip));
  CClientSendMessage::SendRoleLoginReq("10001");  // with a new line
  EXPECT_TRUE(Play([&] { return socket->coreInfo() && !list.object->ActiveSelf(); }));
}

TEST_F(Skills, ASecondCoreGoesBesideTheFirst) {
  OpenScreen();
  auto& c = *screen->control;
  auto place = screen->GetSkillSoulItemBylinkposID(1, 1);
  // Equips the first listed core of another kind than the one given. DataId is the kind and Id the
  // single core, so passing 0 excludes none, while the second call passes the main core's kind.
  auto equip = [&](int32 otherThan) {
    // Kept in a variable because the iterator must point into a list that is still alive, and
    // end() must belong to that same list.
    const auto cells = c.soulCoreBagEquipControl->rows->Cells();
    const auto cell = std::ranges::find_if(cells, [&](auto& one) {
      // A cell may stand for no core at all, so the pointer is tested before its sInfo is read.
      auto core = Store()->GetSoulCoreBagItemVoById(one->mBagItemId);
      return core && core->sInfo->DataId != otherThan;
    });
    ASSERT_NE(cell, cells.end());
    ASSERT_TRUE(Click((*cell)->mControl->btnSoulCoreItem));
    ASSERT_TRUE(Click(c.soulCoreBagEquipControl->soulCoreInfoControl->btnSoulCoreEquip));
  };
  ASSERT_TRUE(Click(Part(place->soulCoreMain, "spQualityBg")));
  equip(0);
  ASSERT_TRUE(Play([&] { return place->soulCoreMain->coreInfo() != nullptr; }));
  World::AdvanceFor(0.2f);
  ASSERT_TRUE(Click(Part(place->soulCoreMain, "spQualityBg")));
  Hands::Press(Keys::Escape);  // the core's card, not the page
  ASSERT_TRUE(Play([&] { return !c.soulCoreInfoControl->object->ActiveInHierarchy(); }));
  ASSERT_TRUE(GameUIRoots::Get<SkillLinkScreen>());
  // A filled socket brings up the core's card, where the empty one led to the list. From there the
  // second of the placeSockets and the card's button open the list for the place beside the first
  // core.
  ASSERT_TRUE(Click(Part(place->soulCoreMain, "spQualityBg")));
  ASSERT_TRUE(Click(Part(c.placeSockets.at(1), "spQualityBg")));
  ASSERT_TRUE(Click(c.soulCoreInfoControl->btnSoulCoreEquip));
  for (auto& cell : c.soulCoreBagEquipControl->rows->Cells())
    EXPECT_NE(cell->mBagItemId, place->soulCoreMain->coreInfo()->Id) << "it can't stand beside itself";
  equip(place->soulCoreMain->coreInfo()->DataId);
  ASSERT_TRUE(Play([&] { return place->soulCoreFu1->coreInfo() != nullptr; }));

  // Without their skill they are free again.
  ASSERT_TRUE(Click(Part(place, "btnSkill")));
  ASSERT_TRUE(Click(Part(c.LeafDetail, "btnUnlaodSkill")));
  ASSERT_TRUE(Play([&] { return place->leafid == 0; }));
  Settle();
  EXPECT_TRUE(Store()->SoulCoresOnSkills().empty());
  // Both cores have left together with the skill, so nothing may be left of their cost either.
  EXPECT_EQ(Store()->SoulCoresCost, 0);
  EXPECT_FALSE(place->soulCoreMain->object->ActiveInHierarchy()) << "an empty place holds none";
  screen->OnClose();
  EXPECT_EQ(Learned(), LearnedAfterLogin());
}

// Its core has gained it on a page above.
TEST_F(Skills, ASkillThatAStarBringsShowsAtOnce) {
  // The kind of core that this test needs. The bag must hold one, or the assertion after the
  // search ends the test.
  constexpr int32 kThornWanderer = 130010;
  OpenScreen();
  auto place = screen->GetSkillSoulItemBylinkposID(1, 1);
  Shared<SoulCoreInfo> core;
  for (auto& [id, one] : Store()->SoulCoreBagitems())
    if (one->sInfo->DataId == kThornWanderer) core = one->sInfo;
  ASSERT_TRUE(core);
  // Link 1, place 1 and socket 0, the main one, then the Id of the single core rather than its
  // kind.
  CClientSendMessage::SendSoulcoreEquipReq(1, 1, 0, core->Id);
  ASSERT_TRUE(Play([&] { return place->soulCoreMain->coreInfo() != nullptr; }));
  EXPECT_FALSE(Part(place, "skillHunTipsPic")->ActiveSelf());
  GameUI::Show<SoulCoreBagScreen>()->OpenCardCultivate(core->Id);
  // A copy, because core points to the very object that the store holds. Raising the star there
  // would change the store before the handler has run.
  auto grown = MakeShared<SoulCoreInfo>(*core);
  grown->StarLv = 4;
  Store()->HandleRoleSoulCoreBreach(grown);
  // No frame is played after the handler, so the place below the open page has to be updated by
  // the call itself.
  EXPECT_TRUE(Part(place, "skillHunTipsPic")->ActiveSelf());
}

TEST_F(Skills, PlacesAndSocketsChangeByPulling) {
  OpenScreen();
  auto place = [&](int32 position) { return screen->GetSkillSoulItemBylinkposID(1, position); };
  ASSERT_TRUE(Click(Part(place(1)->soulCoreMain, "spQualityBg")));
  ASSERT_TRUE(Click(screen->control->soulCoreBagEquipControl->soulCoreInfoControl->btnSoulCoreEquip));
  ASSERT_TRUE(Play([&] { return place(1)->soulCoreMain->coreInfo() != nullptr; }));
  World::AdvanceFor(0.2f);

  Drag(Part(place(1)->soulCoreMain, "spQualityBg"), Part(place(2)->soulCoreMain, "spQualityBg"));
  ASSERT_TRUE(Play([&] { return place(2)->soulCoreMain->coreInfo() != nullptr; }));
  EXPECT_FALSE(place(1)->soulCoreMain->coreInfo());

  // The core lies in place 2 by now. When the two skills change places it goes along with the
  // skill it belongs to, and so ends up in place 1 again.
  const int32 was = place(1)->leafid;
  Drag(Part(place(1), "btnSkill"), Part(place(2), "btnSkill"));
  ASSERT_TRUE(Play([&] { return place(2)->leafid == was; }));
  EXPECT_TRUE(place(1)->soulCoreMain->coreInfo()) << "a core stays with its skill";

  Drag(Part(place(1), "btnSkill"), Part(screen->GetSkillSoulItemBylinkposID(2, 1), "btnSkill"));
  // Nothing is supposed to change, so there is no state to wait for. All answers are let in before
  // the place is checked.
  Settle();
  EXPECT_EQ(place(2)->leafid, was) << "links don't mix";
  screen->OnClose();
  EXPECT_EQ(Learned(), LearnedAfterLogin());
}

TEST_F(Skills, WhatMakesNoSenseIsRefused) {
  using namespace CClientSendMessage;
  // Each request breaks one rule and leaves the rest in order, so that its label names the reason.
  // Skill 813 into place 4, for instance, differs only in the place from the exchange with place 3
  // that works elsewhere.
  ExpectRefused(
      {
          {"a fixed skill", [] { SendSkillUnequipReq(0, 1, 801); }},
          {"a skill that isn't there", [] { SendSkillUnequipReq(1, 1, 814); }},
          {"a skill for the other weapon", [] { SendSkillExchangeReq(1, 3, 0, 0, 823); }},
          {"the same skill twice", [] { SendSkillExchangeReq(1, 3, 0, 0, 811); }},
          {"a place that isn't open", [] { SendSkillExchangeReq(1, 4, 0, 0, 813); }},
          {"a skill for later", [] { SendSkillExchangeReq(1, 3, 0, 0, 814); }},
          {"further than the role's level allows", [] { SendSkillUpgradeReq(811, 5); }},
          {"levels back", [] { SendSkillUpgradeReq(811, -1); }},
          {"nothing to reset", [] { SendSkillResetReq(811); }},
          {"a talent that needs others", [] { SendUpgradeTopTreeReq(102, 1); }},
          {"more levels than a talent has", [] { SendUpgradeTopTreeReq(101, 4); }},
          {"a tree for later", [] { SendSetCheckTopTreeReq(3); }},
          {"a style that the job lacks", [] { SendChangeJob(1003, 2); }},
      },
      Learned);
}

TEST_F(Skills, TroublesLeaveNoWait) {
  using namespace Proto::CS;
  using namespace CClientSendMessage;
  // A row names an answer by its two codes and gives the request that leads to it. The order
  // counts: 813 is put into place 3 before it is taken out, and 811 is raised before it is reset.
  Sweep(
      server, [this] { OpenScreen(); },
      [] {
        // Looked up afresh instead of using the fixture's handle, as the page may be gone by then.
        if (auto screen = GameUIRoots::Get<SkillLinkScreen>()) screen->OnClose();
      },
      {{CT_SkillSystem, ResGetSkillInfo, SendSkillLinkInfoReq},
       {CT_SkillSystem, ResSkillTreeAll, SendSkillTreeInfoReq},
       {CT_SkillSystem, Proto::CS::ResSkillExchange, [] { SendSkillExchangeReq(1, 3, 0, 0, 813); }},
       {CT_SkillSystem, ResSkillUnequip, [] { SendSkillUnequipReq(1, 3, 813); }},
       {CT_SkillSystem, ResSkillLvUp, [] { SendSkillUpgradeReq(811, 1); }},
       {CT_SkillSystem, Proto::CS::ResSkillReset, [] { SendSkillResetReq(811); }},
       {CT_SkillSystem, ResSkillChainBuidChange, [] { SendChangeJob(1003, 0); }},
       {CT_TopTree, TT_GetTopTreeInfoRes, SendTopTreeInfoReq},
       {CT_TopTree, TT_UpgradeTopTreeRes, [] { SendUpgradeTopTreeReq(101, 1); }},
       {CT_TopTree, TT_ResetTopTreeRes, SendResetTopTreeReq},
       {CT_TopTree, TT_SetCheckTopTreeRes, [] { SendSetCheckTopTreeReq(2); }}});
}

TEST_F(Skills, EveryJobBeginsWithSkills) {
  for (int32 job : {1006, 1009}) {
    SCOPED_TRACE(job);
    auto logic = CClientSendMessage::GameLogicProcessLayer();
    logic->SendNetMessage(Proto::CS::CT_Account, Proto::CS::CC_RoleCreatReq,
                          NewRole{"Role" + std::to_string(job), job});
    // Forgets the former role, so that what the wait below sees belongs to the new one.
    AppGlobal::CleanData();
    // The server numbers its roles upwards and 10001 is taken, so these ids hold only while 1006
    // is created before 1009.
    CClientSendMessage::SendRoleLoginReq(job == 1006 ? "10002" : "10003");
    ASSERT_TRUE(Play([=] { return Store()->RoleJobId() == job && Store()->GetLeafidBySkillPos(1, 1) != 0; }));
    OpenScreen();
    for (int32 link : {0, 1, 2}) EXPECT_NE(screen->GetSkillSoulItemBylinkposID(link, 1)->leafid, 0);
    EXPECT_TRUE(screen->GetSkillLeafRootItemByID(811)->data());
    screen->OnClose();
    World::AdvanceFor(0.1f);
  }
}

// Passive ones always work, active ones only in the chosen tree.
TEST_F(Skills, TalentsInForceGoWithTheChosenTree) {
  // Built by hand, so that no talent has to be learned first: one passive and one active talent
  // from each of two trees, all at level 1.
  auto info = MakeShared<Proto::CS::GetTopTreeInfoRes>();
  for (int32 talent : {101, 103, 201, 203}) {  // 103 and 203 are active
    auto& entry = *info->add_infos();
    entry.set_key(talent);
    entry.mutable_value()->set_level(1);
  }
  // Adds up all values in force while the given tree is chosen. The same message is used each time
  // and only the tree changes, so the sums can be compared.
  auto brought = [&](int32 tree) {
    info->set_checktreeid(tree);
    Talents()->HandleGetTopTreeInfoRes(info);
    EntryMap entries;
    Talents()->GetTopTreeEntry(&entries, nullptr);
    int32 sum = 0;
    for (auto& [id, entry] : entries) sum += entry->val();
    return sum;
  };
  // With tree 0 none is chosen and only 101 and 201 count. Tree 1 adds 103 and tree 2 adds 203, so
  // both sums must be larger.
  const int32 passive = brought(0), blade = brought(1), bark = brought(2);
  EXPECT_GT(passive, 0);
  EXPECT_GT(blade, passive);
  EXPECT_GT(bark, passive);
  EXPECT_FALSE(Talents()->GetTopTalentActive(102)) << "101 isn't at its limit";
}

}  // namespace
