/*
 * Plays the forge by clicking through the washing, casting, compounding and rune screens, and
 * checks the outcome in the widgets and in the client's store. The fixtures extend Growth:
 * belongings and static state are prepared first, and the screen is opened afterwards. A test then
 * clicks, lets Play run the world until the answer shows, and compares counts taken before and
 * after. Where belongings change through the server, Owned() is held against OwnedAfterLogin(), so
 * the two pictures must agree.
 */
#include "app/AppGlobal.h"
#include "battle/entries/EquipEntries.h"
#include "com/com_item.pb.h"
#include "core/events/DayMsg.h"
#include "cs/cs_compound.pb.h"
#include "cs/cs_rune.pb.h"
#include "data/DataManager.h"
#include "data/data_equip.pb.h"
#include "data/data_item.pb.h"
#include "data/data_rune.pb.h"
#include "engine/template/Templates.h"
#include "features/forge/RoleBagWashInfo.h"
#include "features/forge/RoleBagWashInfoControl.h"
#include "features/forge/RuneBagInfo.h"
#include "features/forge/RuneInfoControl.h"
#include "features/forge/casting/CastingFurnaceControl.h"
#include "features/forge/casting/CastingFurnaceEquipInfo.h"
#include "features/forge/casting/CastingFurnaceScreen.h"
#include "features/forge/compound/ComposeScreen.h"
#include "features/forge/compound/ComposeScreenControl.h"
#include "features/forge/compound/CompoundScreen.h"
#include "features/forge/compound/CompoundScreenControl.h"
#include "features/items/RoleBagItemVo.h"
#include "net/NetDataMgr.h"
#include "net/send/Items.h"
#include "tests/features/Growth.h"
#include "ui/DropItemInfo.h"

namespace {

class ForgeTest : public Growth {
 protected:
  // Looks up by template id, not by the id of a single item, and serves equipment and runes alike.
  // The result is false when the role has none.
  static Shared<RoleBagItemVo> Piece(int32 dataId) { return Store()->GetRoleBagItemVoByDataId(dataId); }
};

TEST_F(ForgeTest, WashesAnAffixAndKeepsAResult) {
  // The global is set before the screen is shown, and piece keeps its own hold on the item. The
  // global then moves on while the screen is open, so the later checks show that the wash still
  // goes to the piece it was opened for.
  auto piece = AppGlobal::roleBagItemVo = Piece(10301001);
  auto screen = GameUI::Show<RoleBagWashInfo>();
  ASSERT_TRUE(screen);
  AppGlobal::roleBagItemVo = Piece(10203001);  // he looks at it in a shop above
  auto& control = *screen->control;
  auto entries = [&] { return RoleBagWashInfo::GetNeedWashEntry(*piece); };
  const size_t count = entries().size();
  ASSERT_GE(count, 2u);
  const int32 first = entries()[0].entry->entry_id(), second = entries()[1].entry->entry_id();
  ASSERT_TRUE(Click(control.changeEntryGrid->object->Child(1)->FindBelow("btn")));
  const int64 stones = Count(2003);
  ASSERT_TRUE(Click(control.washBtn));
  ASSERT_TRUE(Click(control.OK));
  ASSERT_TRUE(Play([&] { return control.saveEntryPanl->ActiveInHierarchy(); }));
  EXPECT_EQ(Count(2003), stones - 2);
  EXPECT_EQ(piece->eInfo->equip_grow_info().wash_entry(), second);
  // This click comes right after the result appears and must be ignored, so the button is still
  // there. Half a second later a click counts again. The stones were paid at the roll: 10 at the
  // start are 8 both before and after the choice.
  ASSERT_TRUE(Click(control.giveupWash));
  EXPECT_TRUE(control.giveupWash->ActiveInHierarchy()) << "a double click on the roll would lose what nobody has read";
  World::AdvanceFor(0.5f);
  ASSERT_TRUE(Click(control.OKWash));
  ASSERT_TRUE(Play([&] { return control.washBtn->ActiveInHierarchy(); }));
  EXPECT_EQ(entries().size(), count);
  EXPECT_EQ(entries()[0].entry->entry_id(), first);  // the other one is as it was
  EXPECT_EQ(Count(2003), stones - 2);
  EXPECT_EQ(Owned(), OwnedAfterLogin());
}

class FurnaceTest : public ForgeTest {
 protected:
  // Undress comes before Show, so the furnace opens on a role that wears nothing. A fatal failure
  // here keeps the test body from running, so tests use screen unchecked.
  void SetUp() override {
    Growth::SetUp();
    Undress();
    screen = GameUI::Show<CastingFurnaceScreen>();
    ASSERT_TRUE(screen);
  }
  // A cell holds either goods, with iData set, or equipment, where iData is null and the id comes
  // from eData. The first match wins when several share a template. Null means that the bag shows
  // no such thing.
  Handle<CastingFurnaceItem> Cell(ForgeBag& bag, int32 dataId) const {
    for (auto& cell : bag.Cells())
      if ((cell->mBagItemVo->iData ? cell->mBagItemVo->iData->id() : cell->mBagItemVo->eData->id()) == dataId)
        return cell;
    return nullptr;
  }
  Handle<CastingFurnaceScreen> screen;
};

TEST_F(FurnaceTest, ForgesADrawing) {
  auto& control = *screen->control;
  auto cell = Cell(*control.bag, 2101);  // the first tab that is open
  ASSERT_TRUE(cell);
  ASSERT_TRUE(Click(cell->btnItem));
  const int64 sand = Count(2002);
  EXPECT_FALSE(Piece(10401001));
  ASSERT_TRUE(Click(control.btnLegend));
  // The checks on piece, sand and label have to wait for the answer. With 10 sand at the start, 8
  // are left and the label reads "8/2".
  ASSERT_TRUE(Play([&] { return control.legendTip->ActiveInHierarchy(); }));
  EXPECT_TRUE(Piece(10401001));
  EXPECT_EQ(Count(2002), sand - 2);
  auto cost = control.gridLegendCosts->object->Child(0)->Get<DropItemInfo>();
  EXPECT_EQ(cost->itemNum->Text(), std::to_string(sand - 2) + "/2");  // what is left
  EXPECT_FALSE(Cell(*control.bag, 2101));
  ASSERT_TRUE(Click(control.btnLegendTip));
  EXPECT_EQ(Owned(), OwnedAfterLogin());
}

TEST_F(FurnaceTest, SwallowsPiecesForGold) {
  auto& control = *screen->control;
  ASSERT_TRUE(Click(control.btnTypes[2]));
  // Their values are drawn: some pieces need fewer than four others.
  auto needs = [](auto& cell) {
    auto& piece = *cell->mBagItemVo;
    return Ex::GetEquipNeedTimesToMaster(piece.eInfo.Get(), Store()->RoleJobId(), piece.eData);
  };
  // The list gets a name because max_element returns an iterator into it. The piece with the
  // greatest need is taken so that it has room for all four others.
  const auto cells = control.bag->Cells();
  ASSERT_FALSE(cells.empty());
  ASSERT_TRUE(Click((*std::ranges::max_element(cells, {}, needs))->btnItem));
  auto target = control.masterBag->All().at(0);
  const int64 gold = Count(1001);
  const size_t pieces = Store()->RoleBagEquips.size();
  ASSERT_TRUE(Click(control.btnFill));
  EXPECT_EQ(control.fillItems[3]->mBagItemVo != nullptr, true);
  ASSERT_TRUE(Click(control.btnSwallow));
  // Four pieces at 200 gold each make 800. The screen may clear its slots later than the store
  // shrinks, hence the second wait below.
  ASSERT_TRUE(Play([&] { return Store()->RoleBagEquips.size() == pieces - 4; }));
  EXPECT_EQ(Count(1001), gold - 4 * 200);
  ASSERT_TRUE(Play([&] { return !control.fillItems[0]->mBagItemVo; }));
  EXPECT_TRUE(Store()->RoleBagEquips.contains(target->eInfo->item_info().id()));
  EXPECT_EQ(Owned(), OwnedAfterLogin());

  // Played by hand: the flag is set on the client's own object and the handler gets an empty
  // answer. Keep this after the comparison with OwnedAfterLogin(), since the server never granted
  // the flag.
  target->eInfo->mutable_equip_spec_info()->set_is_master(true);
  screen->MasterCastingSuccessBack(MakeShared<Proto::CS::CastingRes>());
  ASSERT_TRUE(Click(control.perfectMask));  // the masterpiece lies over all
  EXPECT_FALSE(control.perfectMask->ActiveSelf());
}

TEST_F(FurnaceTest, APeakLevelPromisesNoLessThanThePieceHas) {
  auto& control = *screen->control;
  screen->OnClickBtnEvolutionCasting(nullptr);
  auto cell = Cell(*control.bag, 10203001);
  ASSERT_TRUE(cell);
  auto piece = cell->mBagItemVo;
  piece->eInfo->mutable_equip_grow_info()->set_streng_level(3);
  // Reads the attack from what the card prints. Markup is stripped first, as a colour code right
  // after the plus would make atoi return 0. The first number above 10 behind a plus is taken:
  // "+3" is passed over, while "Attack +120" gives 120. Without a match the result is 0.
  auto attack = [&](auto& card, EquipBagInfoPanelType type) {
    card->Show(piece, type);
    World::AdvanceFor(0.5f);
    for (auto& label : card->object->template GetAllBelow<Label>(true))
      if (const auto text = Label::StripMarkup(label->Text()); text.find('+') != std::string::npos)
        if (const int32 value = std::atoi(text.c_str() + text.find('+')); value > 10) return value;
    return 0;
  };
  const int32 now = attack(control.oldPiece, EquipBagInfoPanelType::Evolution);
  // Guards the comparison below, which 0 against 0 would also pass.
  EXPECT_GT(now, 0);
  EXPECT_GE(attack(control.newPiece, EquipBagInfoPanelType::ExLvEvolutionNew), now);
}

TEST_F(FurnaceTest, MakesABetterPieceOfOne) {
  auto& control = *screen->control;
  screen->OnClickBtnEvolutionCasting(nullptr);
  for (auto [goods, count] : {std::pair(2001, 100), {2002, 20}, {2103, 1}})
    CClientSendMessage::SendItemGetItem(goods, count);
  Settle();
  int64 iron = Count(2001);
  // The second round starts from what the first one made, so the order of the rows matters. iron
  // is lowered inside the check and carries over: from 130 it expects 120, then 60.
  for (auto [piece, next, price] : {std::tuple(10203001, 10303001, 10), {10303001, 10403001, 60}}) {
    auto cell = Cell(*control.bag, piece);
    ASSERT_TRUE(cell);
    const uint64 id = cell->mBagItemVo->eInfo->item_info().id();
    ASSERT_TRUE(Click(cell->btnItem));
    auto& details = *control.oldPiece->panel->mControl;
    ASSERT_TRUE(Click(details.btnBattleLevel));
    ASSERT_TRUE(Click(control.btnEvolution));
    // Looked up by the item's own id, which stays while the template id changes: the piece is
    // improved in place.
    ASSERT_TRUE(Play([&] { return Store()->RoleBagEquips.at(id)->eData->id() == next; }));
    EXPECT_EQ(Count(2001), iron -= price);
    World::AdvanceFor(2);
    EXPECT_FALSE(control.cailiaoObj->ActiveSelf());               // it has come out of the fire, and is alone
    EXPECT_FALSE(details.battleLevelDesc->object->ActiveSelf());  // that told of the old one
  }
  EXPECT_FALSE(Cell(*control.bag, 10403001));  // the best there is

  ASSERT_TRUE(Click(control.btnBack));
  auto cell = control.bag->Cells().at(0);
  ASSERT_TRUE(Click(cell->btnItem));
  ASSERT_TRUE(Click(control.oldPiece->panel->mControl->tgProtect));
  ASSERT_TRUE(Click(control.btnBack));
  EXPECT_TRUE(cell->object->FindBelow("goProtected")->ActiveInHierarchy());
  EXPECT_EQ(Owned(), OwnedAfterLogin());
}

TEST_F(ForgeTest, GemsCountWhatCanBeMade) {
  auto screen = GameUI::Show<CompoundScreen>();
  ASSERT_TRUE(screen);
  auto page = screen->control->stonePage->object;
  auto count = page->FindBelow("ipNum")->Get<InputField>();
  EXPECT_EQ(count->Value(), "1");
  // A number that is too high is brought down to what the goods allow, at three of 2001 for one:
  // 20 of them give 20 / 3 = 6. The two arrows must then cancel out and end on 6 again.
  count->SetValue("99");
  const std::string most = std::to_string(Count(2001) / 3);
  EXPECT_EQ(count->Value(), most);
  ASSERT_TRUE(Click(page->FindBelow("btnLeft")));
  ASSERT_TRUE(Click(page->FindBelow("btnRight")));
  EXPECT_EQ(count->Value(), most);
  EXPECT_TRUE(page->FindBelow("btnCompound")->ActiveSelf());
  EXPECT_FALSE(page->FindBelow("btnNoMateral")->ActiveSelf());
}

TEST_F(ForgeTest, RecipesStandUnderTheirPlaces) {
  auto screen = GameUI::Show<CompoundScreen>();
  ASSERT_TRUE(screen);
  ASSERT_TRUE(Click(screen->control->btnEquip));
  auto page = screen->control->equipPage->object;
  auto recipes = [&] { return page->Find("grEquip")->ChildCount(); };
  EXPECT_EQ(recipes(), 1u);  // a weapon
  ASSERT_TRUE(Click(page->Find("tgEquipPos/1")));
  EXPECT_EQ(recipes(), 0u);
  ASSERT_TRUE(Click(page->Find("tgEquipPos/2")));
  EXPECT_EQ(recipes(), 1u);  // a helmet
  const size_t levels = page->Find("grLevel")->ChildCount();
  // Going away and coming back must not add the level rows a second time, which would show here as
  // a higher count.
  ASSERT_TRUE(Click(screen->control->btnStone));
  ASSERT_TRUE(Click(screen->control->btnEquip));
  EXPECT_EQ(page->Find("grLevel")->ChildCount(), levels);
}

TEST_F(ForgeTest, ShowsWhatHasBeenMade) {
  auto screen = GameUI::Show<ComposeScreen>();
  ASSERT_TRUE(screen);
  auto& control = *screen->control;
  EXPECT_EQ(control.ctrlRoot->equip->id(), 10201001);
  EXPECT_FALSE(control.composeTip->object->ActiveSelf());
  screen->OnClickCompose(Piece(10301001));
  EXPECT_TRUE(control.composeTip->object->ActiveSelf());
  ASSERT_TRUE(Click(control.composeTip->btnClose));
  EXPECT_FALSE(control.composeTip->object->ActiveSelf());
  ASSERT_TRUE(Click(control.btnCloth));  // there are no outfits to make
  EXPECT_FALSE(control.ctrlRoot->object->ActiveSelf());
  ASSERT_TRUE(Click(control.btnEquip));
  EXPECT_TRUE(control.ctrlRoot->object->ActiveSelf());
}

TEST_F(ForgeTest, TellsAllAboutAPiece) {
  auto screen = GameUI::Show<ComposeScreen>();
  ASSERT_TRUE(screen);
  auto widgets = Templates::MakeWidgets("Piece", ComponentType::Of<CastingFurnaceEquipInfo>());
  auto all = widgets->Copy(screen->control->object)->Get<CastingFurnaceEquipInfo>();
  auto part = [&](const char* name) { return all->object->FindBelow(name); };
  auto piece = Piece(10301001);
  piece->eInfo->mutable_equip_grow_info()->set_streng_level(1);
  all->UpdateEquipInfo(piece, false);
  EXPECT_EQ(part("lbType")->Get<Label>()->Text(), "Equipment, weapon");
  EXPECT_EQ(part("lbStrength")->Get<Label>()->Text(), "Strengthened +1");
  EXPECT_TRUE(part("strengthInfo")->ActiveSelf());
  EXPECT_EQ(part("lbTemplateName")->Get<Label>()->Text(), "Tidewarden(2/6)");

  // This piece has a template but no eInfo. The list handed to Show makes two of six pieces, so
  // the first bonus is coloured and the next one stays white.
  RoleBagItemVo another;
  another.eData = DataManager::Instance()->GetEquipInfo(10302001);
  part("suitInfo")->Get<RoleBagSuitInfo>()->Show(*piece, {piece, std::make_shared<RoleBagItemVo>(another)});
  EXPECT_EQ(part("lbTemplateName")->Get<Label>()->Text(), "Tidewarden(2/6)");
  auto bonuses = part("objTableAdd")->GetAllBelow<Label>(false);
  ASSERT_EQ(bonuses.size(), 3u);
  EXPECT_NE(bonuses[0]->color, Color::white);  // for two pieces
  EXPECT_EQ(bonuses[1]->color, Color::white);
}

class RuneTest : public ForgeTest {
 protected:
  void SetUp() override {
    Growth::SetUp();
    // These are static and outlive a screen, so they are set before Show and no test inherits the
    // choice of another.
    RuneBagInfo::equipInfoVo = piece = Piece(10301001);
    RuneBagInfo::runePosInfo = nullptr;
    RuneBagInfo::runeInfo = nullptr;
    RuneBagInfo::runeBagInfoType = RuneBagInfoType::equipRuneBtn;
    RuneBagInfo::runeBagType = RuneBagType::all;  // kept between openings
    screen = GameUI::Show<RuneBagInfo>();
    ASSERT_TRUE(screen);
  }
  const Proto::Com::RunePosInfo& Place(int32 i) const { return piece->eInfo->equip_grow_info().runelink1(i); }
  bool IsAwake() const { return Store()->GetRuneWordsState(1, piece->eInfo->equip_grow_info().runelink1(), 1); }

  Shared<RoleBagItemVo> piece;
  Handle<RuneBagInfo> screen;
};

TEST_F(RuneTest, SetsMergesAndTakesOut) {
  auto& control = *screen->control;
  ASSERT_TRUE(Click(RuneBagInfo::itemBtnEquips.at(0)));  // empty: the bag shows what fits
  EXPECT_EQ(RuneBagInfo::runeBagType, RuneBagType::attack);
  EXPECT_EQ(control.lbName->Text(), "Rune of the Fang Lv.1");  // the best one lies first
  ASSERT_TRUE(Click(RuneBagInfo::GetRuneBtnByDataId(60101)));
  ASSERT_TRUE(Click(control.btnEquip));
  // Two waits, because the store and the buttons need not change at the same moment.
  ASSERT_TRUE(Play([&] { return Place(0).runeid() == 60101; }));
  ASSERT_TRUE(Play([&] { return control.btnUpLevelEquip->ActiveInHierarchy(); }));
  ASSERT_TRUE(Click(control.btnRuneWordsRule));
  MessageDispatcher<DayMsg>::SendMessage(DayMsg::NewDay, 0);
  EXPECT_TRUE(control.runeWordsRulePanel->ActiveSelf());  // he reads on
  ASSERT_TRUE(Click(control.btnUpLevelEquip));
  ASSERT_TRUE(Play([&] { return Place(0).runeid() == 60102; }));
  EXPECT_EQ(Piece(60101)->rInfo->item_info().overlap_count(), 3);
  EXPECT_EQ(Piece(60102)->rInfo->equipnum(), 1);
  constexpr int32 kLast = 60110;
  // The rune in place climbs one step a round. At 60109 min gives 60110; at 60110 it gives 60110
  // again, so the last click must change nothing. Settle is used because that round has no change
  // to wait for.
  for (int32 rune = 60102; rune <= kLast; rune++) {  // the last has no next
    CClientSendMessage::SendItemGetItem(rune, 2);
    Settle();
    ASSERT_TRUE(Click(control.btnUpLevelEquip));
    Settle();
    EXPECT_EQ(Place(0).runeid(), std::min(rune + 1, kLast));
  }
  ASSERT_TRUE(Play([&] { return control.btnUnEquip->ActiveInHierarchy(); }));
  ASSERT_TRUE(Click(control.btnUnEquip));
  ASSERT_TRUE(Play([&] { return Place(0).runeid() == 0; }));
  EXPECT_EQ(Piece(kLast)->rInfo->equipnum(), 0);
  EXPECT_EQ(Owned(), OwnedAfterLogin());
}

TEST_F(RuneTest, AWholeWordIsSetAtOnce) {
  auto& control = *screen->control;
  EXPECT_FALSE(IsAwake());
  auto words = control.runeWordArea->object->FindBelow("runeWordTable");
  ASSERT_EQ(words->ChildCount(), 1u);
  // No copy of the answer gets through, so the word has to wake in the store by another road. The
  // label stays unlit meanwhile, until the NewDay message makes the screen draw the new state.
  server.Disturb(Proto::CS::CT_Rune, Proto::CS::CR_ReplaceRes, {.copies = 0});  // the line breaks
  ASSERT_TRUE(Click(words->Child(0)->FindBelow("CheckBtn")));
  ASSERT_TRUE(Play([&] { return IsAwake(); }));
  auto isLit = [&] {
    return words->Child(0)->FindBelow("runeArrtGrid")->FindBelow("0")->Get<Label>()->Text().starts_with("[d7c8a6]");
  };
  EXPECT_FALSE(isLit());
  MessageDispatcher<DayMsg>::SendMessage(DayMsg::NewDay, 0);  // once all is told again
  EXPECT_TRUE(isLit());
  EXPECT_EQ(Piece(60301)->rInfo->equipnum(), 1);
  EXPECT_EQ(Owned(), OwnedAfterLogin());
}

}  // namespace
