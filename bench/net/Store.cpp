/*
 * Times lookups and sorting in a NetDataMgr filled with thousands of made-up things. FullStore
 * prepares the store before each timed loop, and two templates turn plain functions into
 * benchmarks: Question for lookups, Order for sorting. The number of pieces decides how the ten
 * thousand things are split between equipment and other items.
 */
#include <benchmark/benchmark.h>

#include "app/AppGlobal.h"
#include "com/com_item.pb.h"
#include "com/com_social.pb.h"
#include "data/DataManager.h"
#include "data/data_equip.pb.h"
#include "data/data_item.pb.h"
#include "data/data_soulcore.pb.h"
#include "features/friends/FriendNetInfo.h"
#include "features/items/RoleBagItemVo.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"

// The store after a year of play. What screens ask again and again takes less than 20 µs, and sorting a list less than
// 5 ms.
namespace {

constexpr int32 kKinds = 600, kThings = 10'000, kCores = 500, kMails = 2'000, kFriends = 300;

template <class Row>
Ptr<Row> RowOf(int32 kind) {
  // One table for each row type, made on first use and never resized, so pointers into it stay
  // valid. Ids are one above the index: kind 0 has id 1. Many things share a row, so nobody may
  // write through the pointer.
  static const auto rows = [] {
    std::vector<Row> all(kKinds);
    for (int32 i = 0; i < kKinds; i++) all[static_cast<size_t>(i)].set_id(i + 1);
    return all;
  }();
  return const_cast<Row*>(&rows[static_cast<size_t>(kind)]);
}

void Fill(NetDataMgr& store, int32 pieces) {
  for (int32 i = 0; i < kThings; i++) {
    const auto id = static_cast<uint64>(i + 1);
    auto thing = MakeShared<RoleBagItemVo>();
    if (i < pieces) {
      // 7 and 600 share no factor, so every kind comes up, but out of order: thing 0 gets row 0,
      // thing 1 row 7, thing 86 row 2.
      thing->eData = RowOf<Data::Equip>(i * 7 % kKinds);
      thing->eInfo = MakeShared<Proto::Com::EquipInfo>();
      thing->eInfo->mutable_item_info()->set_id(id);
      thing->equipBattleScoreChange = false;
      // Scores run from 1 to 100 and repeat, so sorting meets many equal ones.
      store.equipBattleScore[id] = i % 100 + 1;
      store.LstBagEquipOrderAssistAdd(thing);
    } else {
      thing->iData = RowOf<Data::Item>(i * 7 % kKinds);
      thing->iInfo = MakeShared<Proto::Com::ItemInfo>();
      thing->iInfo->set_overlap_count(1);
      store.RoleBagitems[id] = thing;
    }
  }
  for (int32 i = 0; i < kCores; i++) {
    auto core = MakeShared<SoulCoreItemVo>();
    core->sData = RowOf<Data::Soulcore>(i % kKinds);
    core->sInfo = MakeShared<SoulCoreInfo>();
    core->sInfo->Id = i + 1;
    core->sInfo->Lv = i * 7 % 60;
    store.LstSoulCoreBagOrderAssistAdd(core);
  }
  for (int32 i = 0; i < kMails; i++) {
    store.LstMails.push_back(MakeShared<Proto::Com::MailInfo>());
    store.LstMails.back()->set_id(static_cast<uint64>(i + 1));
    store.LstMails.back()->set_flag(1);
  }
  for (int32 i = 0; i < kFriends; i++) {
    auto& one = store.FriendInfo()->FriendDic[static_cast<uint64>(i + 1)];
    one = MakeShared<FriendCacheInfo>();
    // A hundred of the three hundred are online, and each fight force from 0 to 99 occurs three
    // times.
    one->isOnline = i % 3 == 0;
    one->fightForce = i * 7 % 100;
  }
}

NetDataMgr& FullStore(int32 pieces) {
  DataManager::DataAssetBundle = [](const std::string&) { return std::string(34, '\0'); };  // every table is empty
  // Comes before Fill, which appends mails to the list it finds: with those of an earlier run
  // still there, the store would grow each time.
  AppGlobal::CleanData();
  Fill(*Store(), pieces);
  return *Store();
}

template <auto ask>
void Question(benchmark::State& state) {
  // A thousand pieces of equipment and nine thousand other items, which makes fifteen items of
  // each kind.
  auto& store = FullStore(kThings / 10);
  for (auto _ : state) benchmark::DoNotOptimize(ask(store));
}
auto CountOfItem(NetDataMgr& store) { return store.GetRoleBagItemVoQtyByDataId(kKinds / 2); }
// Rows end at id 600, so this asks for a kind that nothing in the bag has.
auto ItemOfKind(NetDataMgr& store) { return store.GetRoleBagItemVoByDataId(kKinds + 1); }
// The id of the item added last. The questions about cores, mails and friends take the last id,
// too, so a search from the front would have the longest way.
auto ItemById(NetDataMgr& store) { return store.GetRoleBagItemVoById(kThings, BagShowType::BagShowType_Item); }
auto IsCorePlaced(NetDataMgr& store) { return store.IsSoulCoreWearInSkillById(kCores); }
auto Mail(NetDataMgr& store) { return store.GetMailInfoByMailId(kMails); }
auto HasNewMail(NetDataMgr& store) { return store.HaveNotReadMail(Proto::Com::MT_System); }
auto NameOfFriend(NetDataMgr& store) { return store.GetFriendName(kFriends); }
auto HasFriendWritten(NetDataMgr& store) { return store.FriendInfo()->IfHaveUnreadMsg(); }
auto Power(NetDataMgr& store) { return store.FightForce(); }
BENCHMARK(Question<CountOfItem>);
BENCHMARK(Question<ItemOfKind>);
BENCHMARK(Question<ItemById>);
BENCHMARK(Question<IsCorePlaced>);
BENCHMARK(Question<Mail>);
BENCHMARK(Question<HasNewMail>);
BENCHMARK(Question<NameOfFriend>);
BENCHMARK(Question<HasFriendWritten>);
BENCHMARK(Question<Power>);

template <auto sort>
void Order(benchmark::State& state) {
  // Here all ten thousand things are equipment, and RoleBagitems gets none from Fill.
  auto& store = FullStore(kThings);
  for (auto _ : state) sort(store);
}
void Pieces(NetDataMgr& store) { store.LstBagEquipOrderAssistSort(); }
void Cores(NetDataMgr& store) { store.LstSoulCoreBagOrderAssistSort(); }
void Friends(NetDataMgr& store) { benchmark::DoNotOptimize(store.FriendInfo()->GetFriendInfoList()); }
BENCHMARK(Order<Pieces>)->Unit(benchmark::kMillisecond);
BENCHMARK(Order<Cores>)->Unit(benchmark::kMillisecond);
BENCHMARK(Order<Friends>)->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
