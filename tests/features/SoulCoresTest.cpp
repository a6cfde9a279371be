/*
 * Plays the soul core pages against a local server: a test clicks or sends a request, lets the
 * game run until the store shows the effect, and then checks pages, counts and texts. The fixture
 * lets a test begin only once the store holds cores. Several tests finish by comparing a text of
 * cores, places, dust and gold with the same text after a new login, so a store that has drifted
 * from the server is noticed. Tests that put made-up cores or values into the store leave that
 * comparison out. The last three tests need neither server nor screen and check the rules for
 * experience, skill levels and stars on plain values.
 */
#include "battle/skill/SkillLinkSystem.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_soulcore.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_soulcore.pb.h"
#include "data/data_soulcore_exp.pb.h"
#include "features/chapters/FullBags.h"
#include "features/chapters/results/InstanceResultScreenControl.h"
#include "features/skills/SkillLinkSoulCoreItem.h"
#include "features/soulcores/SoulCoreInfoControl.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/SoulCoreSkillItemControl.h"
#include "features/soulcores/SoulCoreUtils.h"
#include "features/soulcores/bag/SoulCoreBagEquip.h"
#include "features/soulcores/bag/SoulCoreBagInfo.h"
#include "features/soulcores/bag/SoulCoreBagItem.h"
#include "features/soulcores/bag/SoulCoreBagScreen.h"
#include "features/soulcores/bag/SoulCoreBagScreenControl.h"
#include "features/soulcores/growth/SoulCoreLevelUpScreen.h"
#include "net/Json.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCoreGrowth.h"
#include "net/records/SoulCores.h"
#include "net/send/Items.h"
#include "net/send/SoulCores.h"
#include "tests/features/Sweep.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"
#include "ui/widgets/Prices.h"

using enum SoulCorepBagPanelType;

namespace {

// The first two are compared with sData->id(), the kind of a core, of which the bag may hold
// several; a single core is known by sInfo->Id. The last two are the goods that Count() is asked
// for.
constexpr int32 kThorn = 130010, kExperience = 520010, kDust = 2201, kGold = 1001;

class SoulCores : public Growth {
 protected:
  void SetUp() override {
    Growth::SetUp();
    // Core() gives null for a kind that isn't there, and the tests use its result at once, so none
    // may begin with an empty bag.
    ASSERT_TRUE(Play([] { return Store()->CurrentSoulCoreBagNum() > 0; }));
  }
  // Takes the kind, not a core's own id. Where several cores share a kind, the first one the
  // store's map yields is returned. It is the store's own object, so writing to it changes what
  // the pages see, but not the server.
  static Shared<SoulCoreItemVo> Core(int32 dataId) {
    for (auto& [id, core] : Store()->SoulCoreBagitems())
      if (core->sData->id() == dataId) return core;
    return nullptr;
  }
  // Cores and places, as text; then the same after the next login.
  static std::string Cores() {
    std::string text;
    // Sorted by id before printing, so the text depends on what is owned and not on the order in
    // which the store's maps are walked.
    std::map<int32, Shared<SoulCoreItemVo>> cores;
    for (auto& [id, core] : Store()->SoulCoreBagitems()) cores[id] = core;
    for (auto& [id, core] : cores) text += ToJson(*core->sInfo) + "\n";
    std::map<int32, Shared<SoulCoreLinkInfo>> places;
    for (auto& [id, place] : Store()->SoulCoresOnSkills()) places[id] = place;
    for (auto& [id, place] : places) text += ToJson(*place) + "\n";
    // Dust and gold belong to the text so that a price paid on one side only shows up as a
    // difference, too.
    return text + std::to_string(Count(kDust)) + " dust, " + std::to_string(Count(kGold)) + " gold";
  }
  std::string CoresAfterLogin() {
    OwnedAfterLogin();
    // The cores arrive some time after the login. The result of the wait isn't checked here: a bag
    // that stays empty gives another text, and the caller's comparison fails.
    Play([] { return Store()->CurrentSoulCoreBagNum() > 0; });
    return Cores();
  }

  void OpenBag() {
    screen = GameUI::Show<SoulCoreBagScreen>();
    ASSERT_TRUE(screen);
    // The details are filled after the screen is there, and the tests click on rows and buttons
    // straight away.
    ASSERT_TRUE(Play([&] { return screen->mSoulCoreBagInfo->mItemInfo != nullptr; }));
  }
  // Expects the core's own id, not its kind. A missing cell becomes a failure that names the id
  // instead of a null access.
  testing::AssertionResult Choose(Handle<SoulCoreRows> rows, int32 id) {
    auto cell = rows->CellOf(id);
    return cell ? Click(cell->mControl->btnSoulCoreItem) : testing::AssertionFailure() << "no cell shows " << id;
  }
  // Belongs after a growth whose answer brings up the level-up screen: it waits for that screen
  // and clicks its mask, as the clicks that follow are meant for the page below.
  void CloseResult() {
    ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<SoulCoreLevelUpScreen>()); }));
    World::AdvanceFor(0.1f);
    EXPECT_FALSE(TittleBar::instance->tittleOBJ->ActiveSelf());  // the page behind stays where it is
    ASSERT_TRUE(Click(GameUIRoots::Get<SoulCoreLevelUpScreen>()->control->mask));
  }
  Handle<SoulCoreBagScreen> screen;
};

TEST_F(SoulCores, OneGainsLevelsAndAStar) {
  OpenBag();
  auto& bag = *screen->control;
  auto thorn = Core(kThorn);
  const int32 id = thorn->sInfo->Id, star = thorn->sInfo->StarLv, cores = Store()->CurrentSoulCoreBagNum();
  ASSERT_TRUE(Choose(bag.rows, id));
  ASSERT_TRUE(Click(bag.btnToCultivate));
  World::AdvanceFor(1);
  // The fusion skill counts as lit when its name is drawn with full alpha. It must be unlit before
  // the star is gained and lit afterwards, so the label is read anew at each call.
  auto isFusionLit = [&] { return screen->mSoulCoreBagInfo->mControl->soulCoreSkillFusion->lbSkillName->color.a == 1; };
  EXPECT_FALSE(isFusionLit());

  ASSERT_TRUE(Click(bag.btnSoulCoreUpgrade));
  auto& panels = *bag.goCultivatePanel;
  const int64 gold = Count(kGold);
  const int32 food = Core(kExperience)->sInfo->Id;
  // A cell can exist in the rows and still be covered by the panel it belongs to, hence the
  // comparison of depths.
  EXPECT_GE(panels.rows->CellOf(food)->object->GetAbove<Panel>()->depth, panels.object->Get<Panel>()->depth);  // seen
  ASSERT_TRUE(Choose(panels.rows, food));
  EXPECT_EQ(screen->mSoulCoreCultivate->Panel()->lstChooseItems.size(), 1u);
  // Read before the click, because the growth empties the choice that this price was worked out
  // for.
  const std::string price = panels.upgradeControl->btnUpgradeSure->lbNum->Text();
  ASSERT_TRUE(Click(panels.upgradeControl->btnUpgradeSure));
  ASSERT_TRUE(Play([&] { return thorn->sInfo->Lv > 1; }));
  EXPECT_EQ(Store()->CurrentSoulCoreBagNum(), cores - 1);
  // The label must hold the bare number that was paid: if gold falls from 5000 to 4800, it must
  // have read "200".
  EXPECT_EQ(std::to_string(gold - Count(kGold)), price);
  EXPECT_EQ(screen->mSoulCoreCultivate->Panel()->lstChooseItems.size(), 0u);
  CloseResult();
  screen->mSoulCoreCultivate->CloseWithTitle();

  ASSERT_TRUE(Click(bag.btnSoulCoreBreach));
  // Looks for a second core of the same kind, as thorn itself can't be its own material. It stays
  // 0 if there is none.
  int32 twin = 0;
  for (auto& [other, core] : Store()->SoulCoreBagitems())
    if (core->sData->id() == kThorn && other != id) twin = other;
  ASSERT_TRUE(Choose(panels.rows, twin));
  // The value the page announces for the next star. It is compared below with the value shown
  // after the growth; markup is stripped from both, so only the visible characters count.
  const std::string promised = Label::StripMarkup(
      screen->mSoulCoreCultivate->mSoulCoreBagInfo->mControl->soulCoreForce->lbSoulCoreAttributValAdd->Text());
  ASSERT_TRUE(Click(panels.breachControl->btnBreachSure));
  GameUIRoots::CloseCurrentDialog();  // it is of value: he thinks again
  // Leaves time for an answer, so that a request sent in spite of the closed dialog would show in
  // the stars checked next.
  World::AdvanceFor(0.5f);
  EXPECT_EQ(thorn->sInfo->StarLv, star);
  // Sent directly, since the dialog was dismissed. The page must still follow the answer: lit
  // skill, result screen and new value are checked below.
  CClientSendMessage::SendSoulcoreUpgradeReq(id, {twin});
  ASSERT_TRUE(Play([&] { return thorn->sInfo->StarLv == star + 1; }));
  EXPECT_FALSE(Store()->GetSoulCoreBagItemVoById(twin));
  EXPECT_TRUE(isFusionLit());
  CloseResult();
  EXPECT_EQ(Label::StripMarkup(screen->mSoulCoreBagInfo->mControl->soulCoreForce->lbSoulCoreAttributVal->Text()),
            promised);
  EXPECT_EQ(Cores(), CoresAfterLogin());
}

// The line breaks with the answer: all cores are told anew, and the panel must not offer what is used up.
TEST_F(SoulCores, OneGrowsThoughTheAnswerIsLost) {
  using namespace Proto::CS;
  OpenBag();
  auto& bag = *screen->control;
  // Ids are kept instead of objects, because a bag that is told anew may bring new objects for the
  // same cores. The checks below look each core up again.
  const int32 id = Core(kThorn)->sInfo->Id, food = Core(kExperience)->sInfo->Id;
  ASSERT_TRUE(Choose(bag.rows, id));
  ASSERT_TRUE(Click(bag.btnToCultivate));
  World::AdvanceFor(1);
  ASSERT_TRUE(Click(bag.btnSoulCoreUpgrade));
  auto& panels = *bag.goCultivatePanel;
  ASSERT_TRUE(Choose(panels.rows, food));
  // The same news without any change first: it must not clear what the player has chosen.
  CClientSendMessage::SendSoulcoreBagInfoReq();
  Settle();
  EXPECT_EQ(screen->mSoulCoreCultivate->Panel()->lstChooseItems.size(), 1u) << "nothing has happened";
  // With no copies the answer doesn't arrive, although the server has carried out the growth. The
  // bag request after the click is what brings the result to the store.
  server.Disturb(CT_SoulcoreSystem, ResSoulcoreLvUp, {.copies = 0});
  ASSERT_TRUE(Click(panels.upgradeControl->btnUpgradeSure));
  CClientSendMessage::SendSoulcoreBagInfoReq();
  ASSERT_TRUE(Play([&] { return !Store()->GetSoulCoreBagItemVoById(food); }));
  World::AdvanceFor(0.1f);
  // The chosen food is used up, so the panel that offered it has to be gone.
  EXPECT_FALSE(screen->mSoulCoreCultivate->Panel());
  // Compares objects, not ids: the details must show the one the store holds now, not one from
  // before the bag was told anew.
  EXPECT_EQ(screen->mSoulCoreBagInfo->mItemInfo, Store()->GetSoulCoreBagItemVoById(id));
  EXPECT_GT(screen->mSoulCoreBagInfo->mItemInfo->sInfo->Lv, 1);

  ASSERT_TRUE(Click(bag.btnSoulCoreAdvanced));
  server.Disturb(CT_SoulcoreSystem, ResSoulcoreStepup, {.copies = 0});
  ASSERT_TRUE(Click(panels.advancedControl->btnAdvancedSure));
  CClientSendMessage::SendSoulcoreBagInfoReq();
  // Looked up again in each round of the wait, as the object may be replaced while it runs.
  ASSERT_TRUE(Play([&] { return Store()->GetSoulCoreBagItemVoById(id)->sInfo->ProgLv == 1; }));
  World::AdvanceFor(0.1f);
  EXPECT_EQ(screen->mSoulCoreCultivate->mSoulCoreBagInfo->mItemInfo, Store()->GetSoulCoreBagItemVoById(id));
}

TEST_F(SoulCores, AStarWaitsForTheHerosLevel) {
  auto thorn = Core(kThorn);
  thorn->sInfo->StarLv = 5;
  thorn->sInfo->Lv = 50;
  // Stars and level of the core stay the same in both rounds, so the hero's level alone decides: 9
  // is still too low and 10 is just enough.
  for (int32 level : {9, 10}) {
    Store()->RoleBaseInfo->set_level(level);
    EXPECT_EQ(Store()->CheckBreachSoulCoreAssist(*thorn), level == 10);
  }
}

// The reply belongs to what was asked for, whatever the player has done since.
TEST_F(SoulCores, RepliesFindTheScreenClosed) {
  OpenBag();
  const int32 thorn = Core(kThorn)->sInfo->Id, food = Core(kExperience)->sInfo->Id;
  // This and the two requests below go out one after another without waiting, and the screen is
  // closed before the game runs on. The answers therefore find no page.
  CClientSendMessage::SendSoulcoreLvupReq(thorn, {food});
  const int32 gravel = Core(220010)->sInfo->Id;
  // One id is a core he owns. A request that is refused must not be carried out in part, so thorn
  // has to be there at the end.
  CClientSendMessage::SendSoulcoreBreakdownReq({thorn, 99999});  // refused
  CClientSendMessage::SendSoulcoreBreakdownReq({gravel});
  GameUIRoots::Close<SoulCoreBagScreen>();
  // Waits for the effect of the request sent last; the checks below take the earlier ones as
  // answered by then.
  ASSERT_TRUE(Play([&] { return !Store()->GetSoulCoreBagItemVoById(gravel); }));
  EXPECT_FALSE(Store()->GetSoulCoreBagItemVoById(food));
  ASSERT_TRUE(Store()->GetSoulCoreBagItemVoById(thorn));
  EXPECT_GT(Store()->GetSoulCoreBagItemVoById(thorn)->sInfo->Lv, 1);
  EXPECT_EQ(Cores(), CoresAfterLogin());
}

TEST_F(SoulCores, ProtectedOnesStay) {
  OpenBag();
  auto& bag = *screen->control;
  auto gravel = Core(220010);
  const int32 id = gravel->sInfo->Id;
  // Starts from another core so that gravel is reached with the button for the next one.
  // Protecting and dissolving must then act on the core stepped to, not on the one clicked in the
  // list.
  ASSERT_TRUE(Choose(bag.rows, Core(kThorn)->sInfo->Id));
  while (screen->mSoulCoreBagInfo->mItemInfo != gravel) ASSERT_TRUE(Click(bag.btnInfoToNext));
  ASSERT_TRUE(Click(bag.btnToCultivate));
  World::AdvanceFor(1);
  ASSERT_TRUE(Click(bag.btnSoulCoreProtect));
  // While the core is protected this click must not even open the preview. The second click on
  // btnSoulCoreProtect lifts the protection, and the same button then leads to the preview.
  ASSERT_TRUE(Click(bag.btnSoulCoreResolve));
  EXPECT_FALSE(bag.gainPreview->object->ActiveSelf());
  ASSERT_TRUE(Click(bag.btnSoulCoreProtect));
  const int64 dust = Count(kDust);
  ASSERT_TRUE(Click(bag.btnSoulCoreResolve));
  ASSERT_TRUE(Click(bag.gainPreview->btnSure));
  ASSERT_TRUE(Play([&] { return !Store()->GetSoulCoreBagItemVoById(id); }));
  // This core dissolves into two dust: with 10 before, 12 are expected.
  EXPECT_EQ(Count(kDust), dust + 2);
  ASSERT_TRUE(Click(bag.gainBox->btnSure));
  EXPECT_EQ(Cores(), CoresAfterLogin());
}

TEST_F(SoulCores, TheNextOneComesIntoView) {
  std::vector<Shared<SoulCoreInfo>> more;
  // Adds 24 copies, 90001 to 90024, each an object of its own with its own id, to make the list
  // longer than the part in view. They exist in the store only.
  for (int32 id = 90001; id < 90025; id++) {
    more.push_back(MakeShared<SoulCoreInfo>(*Core(kThorn)->sInfo));
    more.back()->Id = id;
  }
  Store()->HandleRoleSoulCoreGet(more);
  OpenBag();
  auto& bag = *screen->control;
  // Takes as many steps as there are cores, first forwards and then backwards. After each one the
  // selected core must have a cell, and that cell must lie inside the clipped area; the failure
  // names the step.
  for (auto& button : {bag.btnInfoToNext, bag.btnInfoToLast})
    for (int32 i = 0; i < Store()->CurrentSoulCoreBagNum(); i++) {
      ASSERT_TRUE(Click(button));
      auto cell = bag.rows->CellOf(SoulCoreBagItem::s_SelectBagItem.id);
      ASSERT_TRUE(cell && bag.rows->bagPanel->IsInClip(cell->object->Position())) << i;
    }
  // As many steps back as there are cores lead round to where they began, so one more goes from
  // the first core to the last.
  ASSERT_TRUE(Click(bag.btnInfoToLast));  // the end of the list
  const int32 last = SoulCoreBagItem::s_SelectBagItem.id;
  CClientSendMessage::SendSoulcoreBreakdownReq({last});
  ASSERT_TRUE(Play([&] { return !Store()->GetSoulCoreBagItemVoById(last); }));
  // When the last core disappears, the list has to stay near its end instead of jumping up.
  EXPECT_GT(bag.rows->curRow, 1) << "back at its start";
}

TEST_F(SoulCores, TheBagFollowsWhatComesAndGoes) {
  OpenBag();
  auto info = screen->mSoulCoreBagInfo;
  auto another = MakeShared<SoulCoreInfo>(*Core(kThorn)->sInfo);
  another->Id = 90001;
  Store()->HandleRoleSoulCoreGet({another});
  World::AdvanceFor(0.1f);
  // Only the beginning is compared, as the label may go on after the number of cores.
  EXPECT_TRUE(screen->control->lbBagStatistic->Text().starts_with(std::to_string(Store()->CurrentSoulCoreBagNum())));
  // Takes away the very core whose details are open. The page must move on to the core that is now
  // selected, as the store knows it.
  Store()->HandleRoleSoulCoreDelete({info->mItemInfo->sInfo->Id});
  World::AdvanceFor(0.1f);
  EXPECT_EQ(info->mItemInfo, Store()->GetSoulCoreBagItemVoById(SoulCoreBagItem::s_SelectBagItem.id)) << "it is gone";

  ASSERT_TRUE(Click(screen->control->btnMultiResolve));  // a shop above a page sells cores, too
  // Copied once more, because the store may hold the object handed over before, and a new Id
  // written into that would change the other core.
  another = MakeShared<SoulCoreInfo>(*another);
  another->Id = 90002;
  Store()->HandleRoleSoulCoreGet({another});
  World::AdvanceFor(0.1f);
  // The list for dissolving is open while the core arrives, so it must take it in without being
  // opened again.
  EXPECT_TRUE(screen->control->goCultivatePanel->rows->CellOf(90002));
}

TEST_F(SoulCores, TheListStandsAsItsButtonSays) {
  Core(kThorn)->sInfo->Lv = 50;  // first by its level, last by its stars
  Core(kThorn)->sInfo->StarLv = 0;
  OpenBag();
  auto& bag = *screen->control;
  // The ids in the order of the cells, so that two lists can be compared for order as well as for
  // content.
  const auto shown = [&] {
    std::vector<int32> ids;
    for (auto& cell : bag.rows->Cells()) ids.push_back(cell->mBagItemId);
    return ids;
  };
  for (int32 order = 0; order < 3; order++) {
    ASSERT_TRUE(Click(bag.tgTypes[5]));  // materials have an order of their own
    // The sort button is pressed on the tab for materials, and the list is then looked at on the
    // first tab: a choice made on one tab must hold on the other.
    ASSERT_TRUE(Click(bag.btnSort));
    ASSERT_TRUE(Click(bag.tgTypes[0]));
    const auto back = shown();
    // Reversing twice gives the list as the current sorting makes it. If it differs from the one
    // seen on coming back, that one was not sorted as the button says.
    for (int32 i = 0; i < 2; i++) ASSERT_TRUE(Click(bag.btnSortOrder));
    EXPECT_EQ(back, shown()) << bag.lbSort->Text();
  }
  const size_t all = shown().size();
  // Leaves the bag on the tab for materials. Opened again, it must show as many cells as the first
  // tab did.
  ASSERT_TRUE(Click(bag.tgTypes[5]));
  GameUIRoots::Close<SoulCoreBagScreen>();
  World::AdvanceFor(1);
  OpenBag();
  EXPECT_EQ(screen->control->rows->Cells().size(), all) << "the bag opens with what was looked at last";
}

TEST_F(SoulCores, BoxesCloseWithTheirPanel) {
  OpenBag();
  auto& bag = *screen->control;
  ASSERT_TRUE(Click(bag.btnMultiResolve));
  ASSERT_TRUE(Click(bag.goCultivatePanel->btnQuickSelect));
  // The mask stands for the open box. It has to disappear along with the panel when the title bar
  // closes that.
  EXPECT_TRUE(bag.btnTipsCloseMask->ActiveSelf());
  TittleBar::InvokebtnClose();
  EXPECT_FALSE(bag.btnTipsCloseMask->ActiveSelf());
}

TEST_F(SoulCores, DissolvingByQualityTakesOnlyWhatTheTabLists) {
  OpenBag();
  auto& bag = *screen->control;
  ASSERT_TRUE(Click(bag.btnMultiResolve));
  auto& panels = *bag.goCultivatePanel;
  constexpr size_t kMaterials = 5;
  ASSERT_TRUE(Click(panels.tgTypes[kMaterials]));
  ASSERT_TRUE(Click(panels.btnQuickSelect));
  auto& box = *panels.multiResolveControl;
  // All qualities are ticked, so the tab is the only limit left on what may be chosen.
  for (auto& quality : box.btnMultiResolveQualitys) ASSERT_TRUE(Click(quality));
  ASSERT_TRUE(Click(box.btnMultiResolveQualitysSure));
  const auto& chosen = screen->mSoulCoreCultivate->Panel()->lstChooseItems;
  // Without this the loop below would pass on an empty choice without having checked a single
  // core.
  EXPECT_FALSE(chosen.empty());
  for (int32 id : chosen) EXPECT_TRUE(panels.rows->CellOf(id)) << id;
}

TEST_F(SoulCores, OneAdvancesForDust) {
  OpenBag();
  auto& bag = *screen->control;
  auto thorn = Core(kThorn);
  ASSERT_TRUE(Choose(bag.rows, thorn->sInfo->Id));
  ASSERT_TRUE(Click(bag.btnToCultivate));
  World::AdvanceFor(1);
  ASSERT_TRUE(Click(bag.btnSoulCoreAdvanced));
  const int64 dust = Count(kDust);
  ASSERT_TRUE(Click(bag.goCultivatePanel->advancedControl->btnAdvancedSure));
  // The answer changes the object the store already holds, so thorn can be watched directly here.
  ASSERT_TRUE(Play([&] { return thorn->sInfo->ProgLv == 1; }));
  // The first step costs two dust: 10 become 8.
  EXPECT_EQ(Count(kDust), dust - 2);
  CloseResult();

  // Another one from the list takes over: its figure, name and details are those that "Grow" goes on with.
  Shared<SoulCoreItemVo> other;
  // Any other core that can advance will do; if there are several, the last one found is taken.
  for (auto& [id, core] : Store()->SoulCoreBagitems())
    if (core != thorn && SoulCoreBagItem::CanAdvanced(*core)) other = core;
  ASSERT_TRUE(other);
  ASSERT_TRUE(Choose(bag.goCultivatePanel->rows, other->sInfo->Id));
  CClientSendMessage::SendItemGetItem(kDust, 1);  // what he lacks comes first
  Settle();
  World::AdvanceFor(0.1f);
  // News about goods redraws the page. It must not bring back the core chosen before.
  EXPECT_EQ(screen->mSoulCoreBagInfo->mItemInfo->sInfo->Id, SoulCoreBagItem::s_SelectBagItem.id);
  ASSERT_TRUE(Click(bag.goCultivatePanel->advancedControl->btnAdvancedSure));
  ASSERT_TRUE(Play([&] { return other->sInfo->ProgLv == 1; }));
  CloseResult();
  EXPECT_EQ(SoulCoreBagItem::s_SelectBagItem.id, other->sInfo->Id);
  EXPECT_EQ(screen->mSoulCoreBagInfo->mItemInfo, other);
  EXPECT_EQ(bag.lbSoulcoreName->Text(), GetUIText(other->sData->last_name()));

  // Gold stands twice, which makes 10000 dust and 20000 gold, ample means for the steps of the
  // loop below.
  for (int32 goods : {kDust, kGold, kGold}) CClientSendMessage::SendItemGetItem(goods, 10000);
  Settle();
  // Each round must raise the core by exactly one step, so the page may not offer a step that the
  // server turns down. The request after the loop checks the other side: where the page stops, the
  // server must refuse.
  while (SoulCoreBagItem::CanAdvanced(*other)) {  // as far as the page offers it
    const int32 level = other->sInfo->ProgLv;
    ASSERT_TRUE(Click(bag.goCultivatePanel->advancedControl->btnAdvancedSure));
    ASSERT_TRUE(Play([&] { return other->sInfo->ProgLv == level + 1; })) << "the server refuses it at " << level;
    CloseResult();
  }

  // Among many, the one that grows is in sight.
  CClientSendMessage::SendItemGetItem(kThorn, 30);
  Settle();
  // The selection is set by hand and the panel drawn again, as if thorn had been picked elsewhere.
  // Choose() then needs a cell for it among thirty more cores.
  Store()->soulCoreSelect = thorn;
  screen->mSoulCoreCultivate->UpdateCultivatePanel(SoulCoreAdvanced);
  World::AdvanceFor(0.5f);
  EXPECT_TRUE(Choose(bag.goCultivatePanel->rows, thorn->sInfo->Id));

  ExpectRefused({{"one more", [&] { CClientSendMessage::SendSoulcoreStepupReq(other->sInfo->Id, {}); }}}, Cores);
  EXPECT_EQ(Cores(), CoresAfterLogin());
}

TEST_F(SoulCores, OneThatGrowsFromTheSkillsStaysInTheWindow) {
  OpenBag();
  screen->OpenCardCultivate(Core(kThorn)->sInfo->Id);
  screen->FitScreen();  // the window has another size
  // The panel has been moved to its place by opening the page, and fitting the screen anew must
  // not push it aside.
  EXPECT_EQ(screen->control->goCultivateMove->object->localPosition.x, 0);
}

TEST_F(SoulCores, DetailsAboveAllScreensCanBeClosed) {
  OpenBag();
  screen->ShowBagSoulCoreInfo(Core(kThorn));
  auto layer = GameUIRoots::Instance->fixedLayout4;
  World::AdvanceFor(0.1f);
  // Searched for in the fixed layer, since these details are separate from the ones inside the
  // bag. The handle must be empty after the click: closing removes them instead of hiding them.
  auto details = layer->GetBelow<SoulCoreBagInfo>();
  ASSERT_TRUE(Click(details->mControl->btnInfoCloseMask));
  EXPECT_FALSE(details);
}

TEST_F(SoulCores, TheyGoOnSkillsAndOff) {
  Store()->SkillLinkDic()[1][1] = 101;  // cores need a skill there
  SkillLinkSoulCoreItem socket;
  socket.skillLinkID = socket.skillPosID = 1;
  SkillLinkSoulCoreItem::s_SelectBagItem = &socket;
  Handle<SceneObject> panel;
  AttachAsset("Prefab/UI/$SkillLinkScreen/SoulCoreBagEquip.prefab", GameUIRoots::Instance->fixedLayout1,
              [&](Handle<SceneObject> loaded) { panel = loaded; });
  ASSERT_TRUE(Play([&] { return static_cast<bool>(panel); }));
  auto equip = panel->Add<SoulCoreBagEquip>();
  equip->SetUpSoulCoreBag();
  equip->ShowEquipPanel();
  World::AdvanceFor(0.1f);
  auto core = equip->mSoulCoreBagInfo->mItemInfo;
  ASSERT_TRUE(core);
  // This text ends with "+" and the health to be gained. It is read before equipping and held
  // against the real gain below.
  const std::string promised =
      equip->mControl->soulCoreInfoControl->lbSoulCoreAttributes[1]->lbSoulCoreAttributVal->Text();
  // The health of this moment is stored in the lambda, and each call gives the gain since then.
  // With 1000 now and 1120 later it yields 120, and the promise must end with "+120".
  auto health = [before = Store()->RoleAttrInfo().hp()] { return Store()->RoleAttrInfo().hp() - before; };
  ExUIEvent::ExecuteClickEvents(equip->mControl->soulCoreInfoControl->btnSoulCoreEquip);
  // The answer must find its core without this pointer. It also refers to a local variable, so it
  // may not stay set after the test.
  SkillLinkSoulCoreItem::s_SelectBagItem = nullptr;  // another one, or none
  ASSERT_TRUE(Play([&] { return Store()->IsSoulCoreWearInSkillById(core->sInfo->Id); }));
  EXPECT_EQ(Store()->SoulCoresCost, core->sData->cost());
  // The attributes may follow the equipping a little later, hence a wait of up to two seconds
  // instead of a single look.
  EXPECT_TRUE(Play([&] { return promised.ends_with("+" + std::to_string(health())); }, 2))
      << promised << ", not " << health();
  Store()->SkillLinkDic()[1][2] = 102;
  constexpr int32 kWarden = 230010;
  CClientSendMessage::SendItemGetItem(kWarden, 1);
  Settle();
  CClientSendMessage::SendSoulcoreEquipReq(1, 1, 1, Core(kWarden)->sInfo->Id);
  // Each side is core, link, position and slot, with 0 for no core. The core moves from slot 0 of
  // the first skill to slot 0 of the second, and the one in slot 1 has to follow into slot 1
  // there.
  CClientSendMessage::SendSoulcoreExchangeReq({core->sInfo->Id, 1, 1, 0}, {0, 1, 2, 0});
  ASSERT_TRUE(Play([&] { return Store()->GetSoulCoreSkilllinkItemVoByPos(1, 2, 0) != nullptr; }));
  EXPECT_TRUE(Store()->GetSoulCoreSkilllinkItemVoByPos(1, 2, 1)) << "the one beside it has come off";
  // Only the core in slot 0 is taken off, yet no core may be left on the skills: the one beside it
  // can't stay alone.
  CClientSendMessage::SendSoulcoreUnequipReq(1, 2, 0, core->sInfo->Id);
  ASSERT_TRUE(Play([&] { return Store()->SoulCoresOnSkills().empty(); }));
  EXPECT_EQ(Cores(), CoresAfterLogin());
}

TEST_F(SoulCores, OnlyTheMainOneChangesTheirSkill) {
  constexpr int32 kWarden = 230010, kSeed = 120010, kBreaker = 5011;
  for (int32 core : {kWarden, kSeed}) CClientSendMessage::SendItemGetItem(core, 1);
  Settle();
  // Raised in the store only, as the switch of the skill is worked out there.
  Core(kSeed)->sInfo->StarLv = 3;
  for (auto [core, slot] : {std::pair{kThorn, 0}, {kWarden, 1}, {kSeed, 0}}) {  // the last one in place of the first
    CClientSendMessage::SendSoulcoreEquipReq(1, 1, slot, Core(core)->sInfo->Id);
    // Each answer is awaited before the next request, because the third core takes the slot of the
    // first. Two places remain of three requests.
    Settle();
  }
  ASSERT_EQ(Store()->SoulCoresOnSkills().size(), 2u);
  EXPECT_TRUE(SkillLinkSystem::GetSkillSwitch(1, 1, kBreaker)) << "the fight plays another skill than the page shows";
}

TEST_F(SoulCores, ABondIsCompleteWhereverItsCoresSit) {
  constexpr int32 kSpring = 330010;
  CClientSendMessage::SendItemGetItem(kSpring, 1);
  Settle();
  const int32 thorn = Core(kThorn)->sInfo->Id;
  // Written straight into the store: slot 2 of the first skill, so not the main slot. The bond
  // must be found there all the same.
  Store()->SoulCoresOnSkills()[thorn] =
      MakeShared<SoulCoreLinkInfo>(SoulCoreLinkInfo{thorn, 1, 1, 2});  // beside another
  EXPECT_TRUE(Store()->IsSoulCoreCanFetter(Core(kSpring)->sInfo->Id));
}

TEST_F(SoulCores, WhoeverUsesAllTheirRoomMayFight) {
  // Tries both sides of the limit: cores that cost exactly the maximum are allowed, and one point
  // more is refused.
  Store()->SoulCoresCost = Store()->SoulCoresCostMax();
  EXPECT_FALSE(RefuseFullBags());
  Store()->SoulCoresCost++;
  EXPECT_TRUE(RefuseFullBags());
}

TEST_F(SoulCores, ALostFightAdvisesThemWhileTheyFit) {
  Handle<InstanceResultScreenControl> result;
  AttachAsset("Prefab/UI/$InstanceResultScreen/InstanceResultScreen.prefab", GameUIRoots::Instance->fixedLayout1,
              [&](Handle<SceneObject> loaded) { result = loaded->Get<InstanceResultScreenControl>(); });
  ASSERT_TRUE(Play([&] { return static_cast<bool>(result); }));
  auto failed = result->failedResultControl;
  auto advice = [&] {
    // The tip is chosen when the panel becomes active, so it is switched off and on to have it
    // chosen again for the changed store.
    failed->object->SetActive(false);
    failed->object->SetActive(true);
    return failed->lbTip->Text();
  };
  EXPECT_EQ(advice(), GetUIText("uiFightResultGear"));  // skills open with the first victory
  auto& chapter = Store()->DictInstInfos[Proto::CS::IT_General][101];
  // Enters one passed level with one star, which counts as the first victory and changes the
  // advice.
  chapter = MakeShared<Proto::CS::InstanceChapterInfo>();
  auto* level = chapter->add_instance_list();
  level->set_instance_id(1011);
  level->set_pass_star(Proto::Com::StarOne);
  EXPECT_EQ(advice(), GetUIText("uiFightResultBeStrong"));
  // With no room left for further cores the advice must turn to something else, though the victory
  // is still there.
  Store()->SoulCoresCost = Store()->SoulCoresCostMax();
  EXPECT_EQ(advice(), GetUIText("uiFightResultGrow"));
}

TEST_F(SoulCores, TroublesLeaveNoWait) {
  using namespace Proto::CS;
  using namespace CClientSendMessage;
  // Makes a question for growing thorn with one core of the given kind. The cores are looked up
  // when it is asked, not when the list is built, since earlier questions may have used them up; 0
  // is sent if none is left.
  auto grow = [](auto send, int32 food) {
    return [=] { send(Core(kThorn)->sInfo->Id, {Core(food) ? Core(food)->sInfo->Id : 0}); };
  };
  // Goes through the whole list once for each kind of trouble. The order matters: equipping fills
  // slot 0 of the first skill, exchanging moves the core to the second, and unequipping takes it
  // off there.
  Sweep(
      server, [this] { OpenBag(); },
      [] {
        GameUIRoots::Close<SoulCoreLevelUpScreen>();
        GameUIRoots::Close<SoulCoreBagScreen>();
      },
      {{CT_SoulcoreSystem, ResGetSoulcore, SendSoulcoreBagInfoReq},
       {CT_SoulcoreSystem, ResSoulcoreEquip, [] { SendSoulcoreEquipReq(1, 1, 0, Core(kThorn)->sInfo->Id); }},
       {CT_SoulcoreSystem, ResSoulcoreExchange,
        [] {
          SendSoulcoreExchangeReq({Core(kThorn)->sInfo->Id, 1, 1, 0}, {0, 1, 2, 0});
        }},
       {CT_SoulcoreSystem, ResSoulcoreUnequip, [] { SendSoulcoreUnequipReq(1, 2, 0, Core(kThorn)->sInfo->Id); }},
       {CT_SoulcoreSystem, ResSoulcoreLvUp, grow(SendSoulcoreLvupReq, kExperience)},
       {CT_SoulcoreSystem, ResSoulcoreFuse, grow(SendSoulcoreFuseReq, 630010)},
       {CT_SoulcoreSystem, ResSoulcoreUpgrade, grow(SendSoulcoreUpgradeReq, 740010)},
       {CT_SoulcoreSystem, ResSoulcoreUpgradeList, [] { SendSoulcoreUpgradeListReq({}); }},
       {CT_SoulcoreSystem, ResSoulcoreStepup, [] { SendSoulcoreStepupReq(Core(kThorn)->sInfo->Id, {}); }},
       {CT_SoulcoreSystem, ResSoulcoreProtect, [] { SendSoulcoreProtectReq(Core(kThorn)->sInfo->Id, true); }},
       {CT_SoulcoreSystem, ResSoulcoreBreakdown, [] { SendSoulcoreBreakdownReq({Core(220010)->sInfo->Id}); }}});
}

TEST(SoulCoreRules, ExperienceBuysLevelsUpToTheStar) {
  // The price of the next level: 10 at level 1, 20 at level 2, up to 290 at level 29. From 30 on
  // it is 0, which stands for no further level.
  const auto upgrade = [](int32 level) { return level < 30 ? 10 * level : 0; };
  struct {
    // The first four values go in, and the last two are expected. Level 1 with 5 and a gain of 30
    // has 35: 10 lead to level 2, 20 to level 3, and 5 remain. Level 29 with 500 pays 290, and the
    // other 210 are lost at level 30.
    int32 level, exp, gain, given, star, newLevel, newExp;
  } cases[] = {
      {1, 0, 9, 0, 3, 1, 9},     {1, 0, 10, 0, 3, 2, 0},  {1, 5, 30, 0, 3, 3, 5},
      {29, 0, 500, 0, 3, 30, 0}, {5, 7, 0, 60, 3, 30, 0}, {30, 0, 50, 0, 3, 30, 0},
  };
  for (auto& c : cases) {
    SoulCoreInfo core;
    core.Lv = c.level;
    core.exp = c.exp;
    // The level handed over is not below the core's own, so a given level of 0 changes nothing. In
    // the fifth case max(5, 60) gives 60, which is cut to 30, and the 7 experience are dropped.
    const auto height =
        SoulCoreUtils::HeightAfter(core, {.experience = c.gain, .level = std::max(c.level, c.given)}, c.star, upgrade);
    EXPECT_EQ(height.level, c.newLevel);
    EXPECT_EQ(height.experience, c.newExp);
  }
}

TEST(SoulCoreRules, EachOfSeveralMaterialsTeaches) {
  Data::Soulcore row;
  const SoulCoreInfo core;
  // The same material is listed twice on purpose: gains are counted for each entry, not for each
  // different core.
  const SoulCoreUtils::Material twin{&row, &core};
  EXPECT_EQ(SoulCoreUtils::GainOf(row, core, {twin, twin}).skillLevels, 2);
}

TEST(SoulCoreRules, StarsAreWorthOneAndFourUpToTheHighest) {
  using enum SoulCoreStar::Kind;
  using Kinds = std::vector<SoulCoreStar::Kind>;
  EXPECT_EQ(SoulCoreStars::Of(0), Kinds());
  // Purple stands for four and yellow for one: 6 is 4 + 1 + 1. In the same way 15 gives three
  // purple and three yellow, six in all.
  EXPECT_EQ(SoulCoreStars::Of(6), Kinds({Purple, Yellow, Yellow}));
  EXPECT_EQ(SoulCoreStars::Of(15).size(), 6u);
  // One more than 15 would be four purple by that count; instead the highest value has six suns of
  // its own.
  EXPECT_EQ(SoulCoreStars::Of(16), Kinds(6, Sun));
}

}  // namespace
