/*
 * Sends the requests with which a role improves its equipment, runes, skills and collections,
 * partly by clicks and partly directly, and checks that client and server agree on the outcome.
 * Owned gives the role's goods as text and OwnedAfterLogin gives them after a new login, so equal
 * texts mean that nothing was lost or imagined. Play waits for a condition, Settle for what is
 * still under way. The parameterized test at the end runs a chain of wishes under three fates of
 * their answers, and later wishes use what earlier ones have made.
 */
#include "tests/features/Growth.h"

#include "app/AppGlobal.h"
#include "com/com_item.pb.h"
#include "core/MsgConst.h"
#include "cs/cs_compound.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_equip.pb.h"
#include "cs/cs_handbook.pb.h"
#include "cs/cs_item.pb.h"
#include "cs/cs_rune.pb.h"
#include "data/KnownIds.h"
#include "data/data_equip.pb.h"
#include "data/data_item.pb.h"
#include "data/data_soulcore.pb.h"
#include "features/forge/RoleBagWashInfo.h"
#include "features/forge/RoleBagWashInfoControl.h"
#include "features/forge/RuneBagInfo.h"
#include "features/forge/RuneInfoControl.h"
#include "features/forge/casting/CastingFurnaceControl.h"
#include "features/forge/casting/CastingFurnaceScreen.h"
#include "features/handbook/HandbookDataMgr.h"
#include "features/handbook/HandbookScreen.h"
#include "features/items/GetItemScreen.h"
#include "features/items/RoleBagItemVo.h"
#include "features/items/StorageScreen.h"
#include "features/items/equips/EquipBagScreen.h"
#include "features/items/equips/StrengthenScreen.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "net/Frame.h"
#include "net/NetDataMgr.h"
#include "net/send/Equips.h"
#include "net/send/Forge.h"
#include "net/send/Handbook.h"
#include "net/send/Items.h"
#include "net/send/Runes.h"
#include "net/send/Skills.h"
#include "net/send/SoulCores.h"
#include "ui/UINetWaitting.h"
#include "ui/redpoints/RedPointManager.h"

using namespace CClientSendMessage;
using namespace Proto::CS;

namespace {

// Turns the id of a kind into the id of the piece that the role owns. The lookup's result is
// dereferenced at once, so the role must own such a piece at the moment of the call. Inside a
// lambda that moment is when the lambda runs, not when it is made.
uint64 Piece(int32 dataId) { return Store()->GetRoleBagItemVoByDataId(dataId)->eInfo->item_info().id(); }

// What makes no sense is refused, and nothing is gone.
TEST_F(Growth, RefusedRequestsCostNothing) {
  const uint64 blade = Piece(10301001);
  // The casting requests take the piece's id as int32, while washing and runes take the full
  // uint64, so both forms are kept.
  const int32 id = static_cast<int32>(blade);
  const std::string owned = Owned();
  ExpectRefused({
      {"no such drawing", [&] { SendEquipLegendCastingReq(77); }},
      {"a drawing that is a piece", [&] { SendEquipLegendCastingReq(id); }},
      {"makes a better one of nothing", [&] { SendEquipCastingReq(77, 77); }},
      {"swallows itself", [&] { SendEquipMasterCastingReq(id, {id}); }},
      {"swallows nothing", [&] { SendEquipMasterCastingReq(id, {}); }},
      {"swallows what isn't there", [&] { SendEquipMasterCastingReq(id, {77}); }},
      {"one level for another", [&] { SendCastingEvolutionReq(id, -5); }},
      {"rolls an affix that it lacks", [&] { SendEquipWashReq(blade, EWM_ValueNormal, 1, 77, {}); }},
      {"keeps without a roll", [&] { SendEquipWashSaveReq(blade, {}, {}); }},
      {"no such rune", [&] { SendRuneOneCompoundReq(77); }},
      {"a rune that doesn't fit", [&] { SendRuneReplaceReq(blade, 1, 1, 60301, RRT_Equip); }},
      {"no such place", [&] { SendRuneReplaceReq(blade, 1, 9, 60101, RRT_Equip); }},
      {"no such link", [&] { SendRunePosRandomReq(blade, 7, {}); }},
      {"a collection that isn't complete", [&] { SendHandbookRewardReq({}, 77); }},
      {"no chest yet", [&] { CClientSendMessage::HandbookChestRewardReq(); }},
  });
  // The snapshot is compared with the goods after a new login, so a cost that was booked without
  // the client noticing would show as well.
  EXPECT_EQ(OwnedAfterLogin(), owned);
}

// Whoever closes a screen at once still gets what he has paid for.
TEST_F(Growth, RepliesFindTheirScreenClosed) {
  // The same pattern runs three times: click, call OnClose before Play gives the answer time to
  // arrive, then wait until the store shows the result. Here the forged piece 10401001 is the sign
  // that the answer was used without its screen.
  auto store = Store();
  auto furnace = GameUI::Show<CastingFurnaceScreen>();
  ASSERT_TRUE(Click(furnace->control->bag->Cells().at(0)->btnItem));
  ASSERT_TRUE(Click(furnace->control->btnLegend));
  furnace->OnClose();
  ASSERT_TRUE(Play([&] { return static_cast<bool>(store->GetRoleBagItemVoByDataId(10401001)); }));

  // The wash screen works on the piece in this global, so it is set before Show. The local handle
  // then serves to look for the roll in the piece's own data.
  auto piece = AppGlobal::roleBagItemVo = store->GetRoleBagItemVoByDataId(10301001);
  auto wash = GameUI::Show<RoleBagWashInfo>();
  ASSERT_TRUE(Click(wash->control->washBtn));
  ASSERT_TRUE(Click(wash->control->OK));
  wash->OnClose();
  ASSERT_TRUE(Play([&] { return piece->eInfo->equip_grow_info().is_have_wash(); }));

  // The rune screen takes its piece and its mode from static members, which therefore have to be
  // in place before it is shown.
  RuneBagInfo::equipInfoVo = piece;
  RuneBagInfo::runeBagInfoType = RuneBagInfoType::equipRuneBtn;
  auto runes = GameUI::Show<RuneBagInfo>();
  ASSERT_TRUE(Click(RuneBagInfo::itemBtnEquips.at(0)));
  ASSERT_TRUE(Click(runes->control->btnEquip));
  runes->OnClose();
  ASSERT_TRUE(Play([&] { return piece->eInfo->equip_grow_info().runelink1(0).runeid() != 0; }));
  EXPECT_EQ(Owned(), OwnedAfterLogin());
}

TEST_F(Growth, OffersArePaidForOnceThoughTheirAnswerIsLost) {
  AppGlobal::roleBagItemVo = Store()->GetRoleBagItemVoByDataId(10301001);
  auto wash = GameUI::Show<RoleBagWashInfo>();
  // With zero copies the answer is dropped, while the request still reaches the server and is paid
  // for. This has to be arranged before the click that sends it.
  server.Disturb(CT_Equip, CC_EquipWashAttrRes, {.copies = 0});
  ASSERT_TRUE(Click(wash->control->washBtn));
  ASSERT_TRUE(Click(wash->control->OK));
  Settle();
  // Taken after the payment. The offer must then appear by itself, and equal goods prove that
  // getting it back has cost nothing more.
  const std::string owned = Owned();
  EXPECT_TRUE(Play([&] { return wash->control->OKWash->ActiveInHierarchy(); }));
  EXPECT_EQ(Owned(), owned);
}

// A red point says what can be done: it comes and goes with what that takes.
TEST_F(Growth, RedPointsFollowWhatTheRoleOwns) {
  auto marks = RedPointManager::Instance();
  // Writes the marks as text, so that two states can be compared and a failure shows the
  // difference. A thing 5 with bits 2 becomes "5:2 ", and things without bits are left out, so a
  // cleared mark equals one that was never set.
  auto shown = [&] {
    std::string text;
    for (auto* points : {&marks->EquipRedPointState(), &marks->SkillRedPointState(), &marks->SoulCoreRedPointState()})
      for (auto& [thing, bits] : points->redPoints())
        if (bits) text += std::to_string(thing) + ":" + std::to_string(bits) + " ";
    return text;
  };
  // Finds the bag key of a soul core by its kind. The search result is dereferenced directly, so
  // the role must own such a core.
  auto core = [](int32 dataId) {
    auto& cores = Store()->SoulCoreBagitems();
    return std::ranges::find_if(cores, [=](auto& core) { return core.value->sData->id() == dataId; })->key;
  };
  std::string told;  // to the city, which shows them
  // Keeps the marks as they were when the message came. If a mark changed after the last message,
  // told would lag behind and differ from the final state.
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_UpdateMaincityRedPoint, [&](auto&) { told = shown(); });
  constexpr int32 kBoots = 10204001, kThorn = 130010, kExperience = 520010;
  // Fixes the starting point: worn pieces come off and one core goes on. Settling here keeps these
  // answers from being counted as the effect of the first deed.
  Undress();
  SendSoulcoreEquipReq(1, 1, 0, core(kThorn));
  Settle();
  // The order matters, since a deed starts from what the one before has left. The boots are broken
  // down, come back and are worn; gold, iron and the experience core run out, and gold and the
  // core return. Each step has to change some mark, or the comparison with the state before it
  // fails.
  const std::pair<const char*, std::function<void()>> deeds[] = {
      {"nothing else fits there", [] { SendEquipBrokeReq({Piece(kBoots)}); }},
      {"something fits", [] { SendItemGetItem(kBoots, 1); }},
      {"it is worn", [] { Store()->PutOnEquip(Piece(kBoots)); }},
      {"no gold is left",
       [] {
         // Takes the gold away in portions of at most 9999: 25000 would go as 9999, 9999 and 5002.
         // The Settle belongs to the loop, because Count must have sunk before the next portion is
         // worked out.
         while (const auto gold = static_cast<int32>(Count(kGold)))
           SendItemGetItem(kGold, -std::min(gold, 9999)), Settle();
       }},
      {"there is gold again", [] { SendItemGetItem(kGold, 9000); }},
      {"nothing is left to strengthen it with",
       [] { SendItemGetItem(kSpiritIron, -Store()->GetRoleBagItemNumByDataId(kSpiritIron)); }},
      {"a skill leaves its place", [] { SendSkillUnequipReq(1, 2, 812); }},
      {"and comes back", [] { SendSkillExchangeReq(1, 2, 0, 0, 812); }},
      {"nothing is left to feed a core", [&] { SendSoulcoreBreakdownReq({core(kExperience)}); }},
      {"there is again", [] { SendItemGetItem(kExperience, 1); }}};
  for (auto& [what, act] : deeds) {
    SCOPED_TRACE(what);
    const auto before = shown();
    act();
    Settle();
    World::Advance(0.02f);  // once for all that has come
    const auto after = shown();
    EXPECT_NE(after, before);
    EXPECT_EQ(told, after);
    // These calls work the marks out anew. If that changes nothing, the updates made along the way
    // agree with a full calculation.
    marks->CheckEmptyEquipPos();
    marks->CheckSkillRedPoints();
    marks->CheckEquipSoulCoreCanLvUp();
    EXPECT_EQ(after, shown());
  }
  const auto before = shown();
  SendItemGetItem(kBoots, 1), Settle();
  EXPECT_NE(shown(), before);
  // The last entry of the list of new pieces is the pair of boots that has just come. Breaking it
  // down unseen must take its mark away too.
  SendEquipBrokeReq({Store()->GetNewEquipList.back()->item_info().id()}), Settle();
  EXPECT_EQ(shown(), before);  // nobody has looked at it
}

// ---- All that the pages of equipment, forge, runes, store and handbook ask for

enum class Fate { Arrives, IsLost, FindsNobody };  // of an answer

// One request and the answer that belongs to it. Opening, asking and closing are separate, so that
// the test can close the screen between the question and its answer.
struct Wish {
  const char* what;
  int32 type, reply;
  std::function<void()> open, ask, close;
};

class AnswersTest : public Growth, public testing::WithParamInterface<Fate> {
 protected:
  static constexpr int32 kBlade = 10301001;

  // Builds a wish whose screen is known by its type alone. Neither lambda keeps a handle, so close
  // finds the screen by its type when it runs.
  template <class Screen>
  static Wish At(const char* what, int32 type, int32 reply, std::function<void()> ask) {
    return {what, type, reply, [] { GameUI::Show<Screen>(); }, std::move(ask), [] { GameUIRoots::Close<Screen>(); }};
  }
  static std::vector<Wish> Wishes();

  // Carries out one wish under the current fate. It leaves dialogs and screens closed, so that the
  // next wish starts on a free page.
  void Fulfil(const Wish& wish) {
    const int32 word = frame::CommandWord(wish.type, wish.reply);
    auto answers = [&] { return std::ranges::count(server.Sent(), word); };
    // Set anew for each wish, before opening, because the screens read these globals.
    AppGlobal::roleBagItemVo = RuneBagInfo::equipInfoVo = Store()->GetRoleBagItemVoByDataId(kBlade);
    RuneBagInfo::runeBagInfoType = RuneBagInfoType::equipRuneBtn;
    wish.open();
    const std::string before = Owned();
    // Counted after opening, so an answer that the opening itself has brought isn't taken for the
    // one that is awaited.
    const auto count = answers();
    if (GetParam() == Fate::IsLost) server.Disturb(wish.type, wish.reply, {.copies = 0});
    // The delay lets the screen close first; the close below follows directly on the question.
    if (GetParam() == Fate::FindsNobody) server.Disturb(wish.type, wish.reply, {.delay = 0.05});
    wish.ask();
    if (GetParam() == Fate::FindsNobody) wish.close();
    // The count comes from the server's own record, which holds a dropped answer too, so this wait
    // works for all three fates.
    ASSERT_TRUE(Play([&] { return answers() > count; }));
    // A condition that is never true makes Play use its whole time, here 0.1, twice the delay of a
    // late answer.
    Play([] { return false; }, 0.1);
    GameUIRoots::CloseCurrentDialog();
    GameUIRoots::Close<GetItemScreen>();
    // With FindsNobody this is the second close, so closing has to bear being repeated.
    wish.close();
    World::Advance(0.02f);
    // A lost answer is exempt from the check for a leftover wait; in the other two cases the wait
    // must end within 5.
    EXPECT_TRUE(GetParam() == Fate::IsLost || Play([] { return !IsWaiting(); }, 5));
    // A wish that changed nothing would make the comparison at the end worthless.
    EXPECT_NE(Owned(), before);
  }
  static bool IsWaiting() {
    return GameUIRoots::Instance->object->GetBelow<UINetWaitting>(true)->goBoxCollider->ActiveInHierarchy();
  }
};

// The order is part of the test: the place is unlocked on the piece forged before, and the rune is
// set, then raised, then taken out. Ids are looked up inside the lambdas, when a wish is asked, so
// pieces that don't exist yet at this point can be named.
std::vector<Wish> AnswersTest::Wishes() {
  auto place = [](int32 pos, int32 rune, RuneReplaceType type) {
    return [=] { SendRuneReplaceReq(Piece(kBlade), 1, pos, rune, type); };
  };
  auto wash = [] {
    // Takes a pool and an entry that this piece really has, since a made-up one is refused. At
    // least one affix must be open to washing, or at(0) throws.
    const auto entry = RoleBagWashInfo::GetNeedWashEntry(*AppGlobal::roleBagItemVo).at(0);
    SendEquipWashReq(Piece(kBlade), EWM_ValueNormal, entry.pool, entry.entry->entry_id(), {});
  };
  auto wear = [] {
    Store()->PutOnEquip(Piece(10201001));
    EquipBagScreen::SendWearEquip();
  };
  auto unlock = [] { SendRunePosUnlockReq(Piece(10401001), 1, 4); };  // the forged one has a closed place
  auto id = [](int32 dataId) { return static_cast<int32>(Piece(dataId)); };
  return {
      At<EquipBagScreen>("wears", CT_Equip, CC_EquipWearRes, wear),
      At<EquipBagScreen>("breaks down", CT_Equip, CC_EquipBrokeRes, [] { SendEquipBrokeReq({Piece(10204001)}); }),
      At<StrengthenScreen>("strengthens", CT_Equip, CC_EquipStrengRes,
                           [] { SendEquipStReq(Proto::Com::EquipWearPos(1), Piece(kBlade)); }),
      At<RoleBagWashInfo>("washes", CT_Equip, CC_EquipWashAttrRes, wash),
      At<CastingFurnaceScreen>("makes it better", CT_Compound, CC_CastingRes,
                               [=] { SendEquipCastingReq(10203001, id(10203001)); }),
      At<CastingFurnaceScreen>("forges", CT_Compound, CC_CastingRes, [] { SendEquipLegendCastingReq(2101); }),
      At<EquipBagScreen>("swallows", CT_Compound, CC_CastingRes,
                         [=] { SendEquipMasterCastingReq(id(10302001), {id(10303001)}); }),
      At<RuneBagInfo>("unlocks a place", CT_Rune, CR_PosUnlockRes, unlock),
      At<RuneBagInfo>("sets a rune", CT_Rune, CR_EquipRes, place(1, 60101, RRT_Equip)),
      At<RuneBagInfo>("raises it", CT_Rune, CR_EquippedUpgradeRes, [] { SendEquippedUpgradeReq(Piece(kBlade), 1, 1); }),
      At<RuneBagInfo>("takes it out", CT_Rune, CR_UnEquipRes, place(1, 0, RRT_UnEquip)),
      At<RuneBagInfo>("merges runes", CT_Rune, CR_OneCompoundRes, [] { SendRuneOneCompoundReq(60201); }),
      At<RuneBagInfo>("merges all", CT_Rune, CR_AllCompoundRes, [] { SendRuneAllCompoundReq(); }),
      At<EquipBagScreen>("rolls places", CT_Rune, CR_PosRandomRes, [] { SendRunePosRandomReq(Piece(kBlade), 1, {}); }),
      At<StorageScreen>("opens a chest", CT_Item, CC_ItemUseGeneralRes, [] { SendItemUseGeneralReq(3001, 1); }),
      At<StorageScreen>("joins splinters", CT_Item, CC_ItemCompoundRes, [] { SendItemCompoundReq(2002, 1); }),
      At<HandbookScreen>("unlocks a page", CT_HandbookSystem, CC_HandbookActiveRes,
                         [] { CClientSendMessage::HandbookActiveReq(); }),
      At<HandbookScreen>("opens its chest", CT_HandbookSystem, CC_HandbookChestRewardRes,
                         [] { CClientSendMessage::HandbookChestRewardReq(); }),
      At<HandbookScreen>("has collected all", CT_HandbookSystem, CC_HandbookRewardRes,
                         [] { SendHandbookRewardReq(rune, 2); }),
  };
}

// What becomes of the answer makes no difference to what the role owns, and nobody is left waiting.
TEST_P(AnswersTest, TheRoleOwnsWhatTheServerSays) {
  Undress();
  // The handbook's wishes need its data, so it is loaded before the chain begins.
  HandbookDataMgr::Instance()->SendHandbookInfoReq();
  ASSERT_TRUE(Play([] { return HandbookDataMgr::Instance()->IsHandbookInited(); }));
  for (auto& wish : Wishes()) {
    SCOPED_TRACE(wish.what);
    Fulfil(wish);
  }
  // Taken before the login replaces what the client has gathered from the answers.
  const std::string owned = Owned();
  EXPECT_EQ(owned, OwnedAfterLogin());
}
INSTANTIATE_TEST_SUITE_P(Fates, AnswersTest, testing::Values(Fate::Arrives, Fate::IsLost, Fate::FindsNobody));

}  // namespace
