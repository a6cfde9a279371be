/*
 * Checks what the role's store works out from table rows and the role's own records, without a
 * server: counts, prices, orders, power and the effects of suits, runes and skills. The rows are
 * put first, since pieces and items look their row up at once; then the store's maps are filled by
 * hand and queried. Some answers are cached or depend on static state such as the bag's sort type
 * and the app state, which the tests set before they ask.
 */
#include "app/GameAppStateManager.h"
#include "com/com_instance.pb.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "cs/cs_instance.pb.h"
#include "data/Tables.h"
#include "data/data_Item_Exchange.pb.h"
#include "data/data_area_shade.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_global.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_item.pb.h"
#include "data/data_job_change.pb.h"
#include "data/data_role_init.pb.h"
#include "data/data_rune.pb.h"
#include "data/data_rune_words.pb.h"
#include "data/data_skill_tree.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/data_suit.pb.h"
#include "db/db_game.pb.h"
#include "features/items/RoleBagItemVo.h"
#include "features/items/equips/EquipBagScreen.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"
#include "net/records/WebRoleInfo.h"

namespace {

// The role's job is 1003, whose bit is 1.
struct RoleStore : TablesTest {
  RoleStore() { Put<Data::RoleInit>("role_init", {"role_job: 1003 job_index: 1"}); }
  Shared<RoleBagItemVo> Piece(int32 dataId, int32 count = 1) {
    auto piece = MakeShared<RoleBagItemVo>();
    piece->eData = data->_equipList.First<&Data::Equip::id>(dataId);
    piece->eInfo = MakeShared<Proto::Com::EquipInfo>();
    piece->eInfo->mutable_item_info()->set_overlap_count(count);
    return piece;
  }
  const Ptr<NetDataMgr> store = Store();
};

TEST_F(RoleStore, CountsPiecesItemsAndCurrencies) {
  Put<Data::Equip>("equip", {"id: 7"});
  Put<Data::Item>("item", {"id: 7", "id: 8"});
  for (uint64 uid : {1, 2}) store->RoleBagEquips[uid] = Piece(7);
  // Item 3 shares the data id 7 with the two pieces, so the two counts below differ: one adds
  // pieces and items, the other stops at the pieces. Data id 8 has stacks only, 10 + 20 = 30.
  for (auto [uid, id, count] : {std::tuple(3, 7, 5), {4, 8, 10}, {5, 8, 20}}) {
    auto item = store->RoleBagitems[uint64(uid)] = MakeShared<RoleBagItemVo>();
    item->iData = data->_itemList.First<&Data::Item::id>(id);
    item->iInfo = MakeShared<Proto::Com::ItemInfo>();
    item->iInfo->set_overlap_count(count);
  }
  store->RoleBaseInfo->set_gold(99);
  EXPECT_EQ(store->GetRoleBagItemVoQtyByDataId(7), 2 + 5);
  EXPECT_EQ(store->GetRoleBagItemNumByDataId(7), 2);  // items only when there are no pieces
  EXPECT_EQ(store->GetRoleBagItemNumByDataId(8), 30);
  EXPECT_EQ(store->GetRoleBagItemVoQtyByDataId(1001), 99);
}

TEST_F(RoleStore, APartOfAnExchangeCostsAWholeCoin) {
  Put<Data::ItemExchange>("Item_Exchange", {"item_id: 5 num: 3 cast_id: 1001 price: 10"});
  // Three pieces cost 10, so two cost 20 / 3, rounded up to 7, and 6 gold is too little. Four come
  // to 40 / 3, which makes 14.
  for (auto [gold, count, isEnough] : {std::tuple(7, 2, true), {6, 2, false}, {10, 3, true}, {10, 4, false}}) {
    store->RoleBaseInfo->set_gold(gold);
    EXPECT_EQ(store->CheckCanChange(5, count), isEnough) << gold << " for " << count;
  }
  // Without an exchange row the answer is no, not a price of zero.
  EXPECT_FALSE(store->CheckCanChange(6, 1));
}

TEST_F(RoleStore, WornPiecesStandFirstThenThePreciousOnes) {
  Put<Data::Equip>("equip",
                   {"id: 1 wear_pos: 2 quality: 3 equip_level: 9", "id: 2 wear_pos: 8 quality: 5 equip_level: 1",
                    "id: 3 wear_pos: 1 quality: 5 equip_level: 4", "id: 4 wear_pos: 8 quality: 1"});
  for (int32 id : {1, 2, 3, 4}) {
    auto piece = Piece(id);
    piece->eInfo->mutable_item_info()->set_id(static_cast<uint64>(id));
    if (id == 4) piece->eInfo->mutable_equip_spec_info()->set_wear_pos(Proto::Com::EWP_Weapon);
    store->LstBagEquipOrderAssistAdd(piece);
  }
  auto order = [&](EquipBagShowType type) {
    std::string ids;
    for (auto& piece : store->GetBagEquipOrdeByType(type)) ids += std::to_string(piece->eData->id());
    return ids;
  };
  using enum EquipBagShowType;
  EquipBagScreen::sBagSortType = BagSortType::BagSortType_Quality;
  store->LstBagEquipOrderAssistSort();
  // The worn 4 leads despite its quality of 1. Pieces 3 and 2 share quality 5, and 3 goes first;
  // then comes 1 with quality 3.
  EXPECT_EQ(order(EquipBagShowType_All), "4321");
  EquipBagScreen::sBagSortType = BagSortType::BagSortType_Level;
  store->LstBagEquipOrderAssistSort();
  EXPECT_EQ(order(EquipBagShowType_All), "4132");
  // This type keeps the current order but drops 2 and 4, whose place is 8.
  EXPECT_EQ(order(static_cast<EquipBagShowType>(static_cast<int32>(EquipBagShowType_All) + 1)),
            "13");                           // of the first places
  // The wanted piece goes even before the worn one; the others keep their order.
  store->LstBagEquipOrderAssistSortById(2);  // the tutorial wants it
  EXPECT_EQ(order(EquipBagShowType_All), "2413");

  auto newer = Piece(2);
  // The low 32 bits of this id are zero, so a comparison of cut ids would put the newer piece
  // behind the one with id 2.
  newer->eInfo->mutable_item_info()->set_id(1ull << 32);
  store->LstBagEquipOrderAssistAdd(newer);
  store->LstBagEquipOrderAssistSortById(2);
  EXPECT_EQ(store->GetBagEquipOrdeByType(EquipBagShowType_All)[0], newer);
}

TEST_F(RoleStore, IsSummedUpForTheRoleService) {
  Put<Data::Equip>("equip", {"id: 1 require_role: 1001", "id: 3 require_role: 1003", "id: 5 require_role: 1005"});
  Put<Data::Item>("item", {"id: 7 type: 8", "id: 9 type: 1"});
  for (int32 id : {1, 3, 5}) store->EquipsOnBody()[uint64(id)] = store->FashionsOnBody[uint64(id)] = Piece(id);
  for (auto [uid, id, count] : {std::tuple(11, 7, 3), {12, 7, 4}, {13, 9, 1}}) {
    auto item = store->RoleBagitems[uint64(uid)] = MakeShared<RoleBagItemVo>();
    item->iData = data->_itemList.First<&Data::Item::id>(id);
    item->iInfo = MakeShared<Proto::Com::ItemInfo>();
    item->iInfo->set_overlap_count(count);
  }
  store->RoleBaseInfo->set_badge_first(20);
  Proto::DB::AccountInfo account;
  account.set_uin(12345);
  WebRoleInfo info;
  info.Init(*store, account);
  EXPECT_EQ(info.Uin, "12345");
  EXPECT_TRUE(info.EquipMap.contains(1) && info.EquipMap1003.contains(3));
  // Piece 5 asks for role 1005, which none of the four maps takes, so 2 of the 3 remain.
  EXPECT_EQ(info.EquipMap.size() + info.EquipMap1002.size() + info.EquipMap1003.size() + info.EquipMap1004.size(), 2u);
  EXPECT_EQ(info.FashionIdLst1003, std::vector{3});
  EXPECT_EQ(info.Badge1st, 0);  // not in the bag
  // Items of type 8 are counted as prizes, and the two stacks of id 7 add up to 3 + 4. The item of
  // type 1 is left out.
  EXPECT_EQ(info.PrizeCountMap.size(), 1u);
  EXPECT_EQ(info.PrizeCountMap[7], 7);
}

TEST_F(RoleStore, OnlyPlacedSoulCoresGivePower) {
  Put<Data::Global>("global", {"id: 10001 value: '5,50'", "id: 10002 value: '2'", "id: 10003 value: '100'"});
  Put<Data::Soulcore>("soulcore", {"id: 30 quality: 2"});
  for (int32 id : {1, 2}) {
    auto core = store->SoulCoreBagitems()[id] = MakeShared<SoulCoreItemVo>();
    core->sData = data->GetSoulcoreInfo(30);
    core->sInfo = MakeShared<SoulCoreInfo>();
    core->sInfo->Lv = 7;
    // The star level differs per core so that the sum shows which one was counted: core 1 would
    // give 50 + 14 + 100 = 164, core 2 gives 264.
    core->sInfo->StarLv = id;
  }
  store->SoulCoresOnSkills()[2] = MakeShared<SoulCoreLinkInfo>(SoulCoreLinkInfo{2, 1, 1, 0});
  store->SoulCoresOnSkills()[3] = MakeShared<SoulCoreLinkInfo>(SoulCoreLinkInfo{3, 1, 2, 0});  // is no more
  EXPECT_EQ(store->GetSoulCoreFightForce(), 50 + 7 * 2 + 2 * 100);
}

TEST_F(RoleStore, ASuitGrantsAllItHasReached) {
  Put<Data::Equip>("equip", {"id: 1 suit_id: 5", "id: 2 suit_id: 5", "id: 3 suit_id: 5", "id: 4 suit_id: 6"});
  // Three pieces of suit 5 reach the rows for 2 and 3 but not the one for 4. The x is no entry id
  // and is passed over. Suit 6 asks for one piece and has one, yet a lone piece grants nothing.
  Put<Data::Suit>("suit", {"id: 5 wear_count: 2 entry_id: '10,x'", "id: 5 wear_count: 3 entry_id: '11'",
                           "id: 5 wear_count: 4 entry_id: '12'", "id: 6 wear_count: 1 entry_id: '12'"});
  Put<Data::Entry>("entry", {"id: 10", "id: 11", "id: 12"});
  // An empty place arrives as a null row and must be skipped.
  Rows<Data::Equip> rows = {nullptr};
  for (int32 id : {1, 2, 3, 4}) {
    auto piece = store->EquipsOnBody()[uint64(id)] = Piece(id);
    rows.push_back(piece->eData);
  }
  Map<int32, Shared<Proto::Com::EntryAttr>> entries;
  store->GetEntryInSuit(rows, entries);
  ASSERT_EQ(entries.size(), 2u);
  EXPECT_TRUE(entries.contains(10) && entries.contains(11));
}

TEST_F(RoleStore, TheLongestRuneWordIsActive) {
  Put<Data::Rune>("rune",
                  {"item_id: 104 id: 1 level: 4 type: 1 runewords_id: '50,51'", "item_id: 101 id: 1 level: 1 type: 1",
                   "item_id: 207 id: 2 level: 7 type: 1 runewords_id: '50,51'", "item_id: 201 id: 2 level: 1 type: 1",
                   "item_id: 305 id: 3 level: 5 type: 1 runewords_id: '51'", "item_id: 301 id: 3 level: 1 type: 1"});
  // Position 0 lets word 50 fit both places tried below, while word 51 needs place 8.
  Put<Data::RuneWords>("rune_words",
                       {"id: 50 level: 1 rune_group: '1,2' pos: '0'", "id: 51 level: 1 rune_group: '1,2,3' pos: '8'"});
  data->RuneTorunewords_id();
  data->Runewords_id_rune_group();
  using Active = std::pair<int32, int32>;
  // The runes of a word have to stand side by side in its order: 104 and 207 spell 1,2 and may
  // start at the second place, but an empty place between them breaks the word. The level is 4,
  // the lowest among the runes used. Without a word the answer is a pair of zeros.
  const struct {
    std::vector<int32> runes;
    int32 wearPos;
    Active active;
  } cases[] = {{{104, 207, 305}, 8, {51, 4}},
               {{104, 207, 305}, 1, {50, 4}},
               {{207, 104, 207}, 8, {50, 4}},
               {{104, 0, 207}, 8, {0, 0}},
               {{}, 8, {0, 0}}};
  for (auto& [runes, wearPos, active] : cases) {
    Proto::Com::EquipGrowInfo growth;
    for (int32 rune : runes) {
      auto* place = growth.add_runelink1();
      place->set_runeid(rune);
      place->set_postype(1);
      place->set_isunlock(true);
    }
    EXPECT_EQ(store->GetActiveRuneWords(growth.runelink1(), wearPos), active);
  }
}

TEST_F(RoleStore, TheFirstStyleOfAJobIsOnlyNoted) {
  Put<Data::JobChange>("job_change", {"id: 1003 job: 1 other_job_id: 1013", "id: 1003 job: 2 other_job_id: 1023"});
  store->SetJobSkillType(1);  // there is no hero yet whose model could change
  EXPECT_EQ(store->OnlyJobId(), 1013);
  store->isLimitState = true;  // a preset can't change either
  store->SetJobSkillType(2);
  EXPECT_EQ(store->OnlyJobId(), 1023);
  EXPECT_EQ(store->JobSkillTypeLast, 1);
}

TEST_F(RoleStore, TheNextInstanceIsTheFirstOpenOneNotPassed) {
  Put<Data::AreaShade>("area_shade", {"chapter_id: 1", "chapter_id: 2"});
  // Instance 10 on difficulty 3 waits for instance 20 on difficulty 1, written as 1,20. Instance
  // 11 has no condition, but its chapter type 3 keeps it out of the sequence.
  Put<Data::Instance>("instance",
                      {"id: 10 diffcult: 1 job_sign: 1 chapter_id: 1 chapter_type: 1",
                       "id: 11 diffcult: 1 job_sign: 1 chapter_id: 1 chapter_type: 3",
                       "id: 20 diffcult: 1 job_sign: 1 chapter_id: 2 chapter_type: 1 pre_instance_id: '10'",
                       "id: 10 diffcult: 3 job_sign: 1 chapter_id: 1 chapter_type: 1 pre_instance_id: '1,20'"});
  // No chapter has been reported yet, so there is no next instance, although 10 has no condition.
  EXPECT_FALSE(store->GetNextInst());
  EXPECT_EQ(store->GetRoleWorldProgress(), 1);

  auto pass = [&](int32 id, int32 chapter) {
    auto& record = store->DictInstInfos[Proto::CS::IT_General][chapter];
    record = MakeShared<Proto::CS::InstanceChapterInfo>();
    auto* info = record->add_instance_list();
    info->set_instance_id(id);
    info->set_pass_star(Proto::Com::InstanceStar(3));
    // The store keeps the instance it found; without this reset the next query could return the
    // old one.
    store->nextInstData = nullptr;
  };
  pass(10, 1);
  EXPECT_EQ(store->GetNextInst()->id(), 20);
  pass(20, 2);
  // The pass of 10 was on difficulty 1 and doesn't count for its row on 3.
  EXPECT_EQ(store->GetNextInst()->diffcult(), 3);
  EXPECT_EQ(store->MapWorld(), 3);
}

TEST_F(RoleStore, SkillLeavesChangeTheRoleAnewEachTime) {
  // Types and parameters pair up by position: leaf 1 gives type 5 the 2, type 7 the list 1,2 and
  // type 12 the 150. Leaf 3 has two types for one parameter and changes nothing, so the
  // counter-attack count stays 2.
  Put<Data::SkillTree>("skill_tree", {"leaf_id: 1 job: 1003 func_type: '5|7|12' func_para: '2|1,2|150'",
                                      "leaf_id: 2 job: 1003 func_type: '12|11' func_para: '120|30'",
                                      "leaf_id: 3 job: 1003 func_type: '5|5' func_para: '1'"});
  for (int32 leaf : {1, 2, 3}) store->SkillInfos()[leaf].skillLeaf_id = leaf;
  store->SkillInfos()[4];  // not reported by the server yet
  // The second round shows that the values start over; added up, the count would be 4 and the
  // speeds 2 and 4.
  for (int i = 0; i < 2; i++) {
    store->ApplySkillTree();
    EXPECT_EQ(store->ProCounterAttackCount, 2);
    EXPECT_EQ(store->ImprintEffectUpSpeedAdd, (std::array<int32, 4>{1, 2, 0, 0}));
    EXPECT_FLOAT_EQ(store->PerSecondAdd, 1.2f);  // the last one counts
    EXPECT_EQ(store->SpecialRollSpeedUp, 30);
  }
}

TEST_F(RoleStore, ATrialRoomHasItsOwnEquipment) {
  Put<Data::Instance>("instance", {"id: 5 diffcult: 1 job_sign: 1 chapter_type: 19"});
  store->EquipsOnBody()[1];
  store->SetInstEnterId(5);
  EXPECT_EQ(store->EquipsOnBody().size(), 1u);  // still in the city
  // The trial's own map is chosen only when the entered instance is a trial room and the battle is
  // on. Ask EquipsOnBody again after such a change instead of keeping its reference.
  GameAppStateManager::mCurrentGameAppState = GameAppState::BattlePVE;
  EXPECT_TRUE(store->EquipsOnBody().empty());
}

}  // namespace
