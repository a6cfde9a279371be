/*
 * Works out how strong the monsters of an instance are at a difficulty and rank, and which tags
 * and affixes they get. The strength is a row of factors that starts from the instance and is
 * multiplied by the rows of the rank. The tags and affixes are drawn from a seed, so the same row
 * and seed can be shown again without a new draw. The last result is held in
 * _instanceRankMonsterInfo, which ranked instances, warrior trials and multiplayer nests share.
 */
#include "app/AppGlobal.h"
#include "core/TimeUtil.h"
#include "data/DataManager.h"
#include "data/data_instance.pb.h"
#include "data/data_instance_diffpram.pb.h"
#include "data/data_instance_rank.pb.h"
#include "data/data_instancerank_diffpram.pb.h"
#include "features/rooms/ranked/InstanceRankMonsterInfo.h"
#include "features/session/RelaySceneClient.h"
#include "net/NetDataMgr.h"

// ---- By what the attributes of monsters are multiplied

namespace {

// The factors are the decimal numbers of both rows, under the same names, and the penetration.
template <class Change>
void ForEachFactor(const Data::InstanceDiffpram& factors, Change change) {
  // Goes through the fields by reflection, so a new float column takes part without a change here.
  // Ids and other whole numbers are not visited, which is why callers handle defence_pen
  // themselves.
  const google::protobuf::Descriptor* descriptor = factors.GetDescriptor();
  for (int i = 0; i < descriptor->field_count(); i++)
    if (descriptor->field(i)->cpp_type() == google::protobuf::FieldDescriptor::CPPTYPE_FLOAT)
      change(descriptor->field(i));
}

// Factors of 1 change nothing when multiplied, so this stands in wherever no row applies.
Shared<Data::InstanceDiffpram> Unchanged() {
  auto factors = MakeShared<Data::InstanceDiffpram>();
  ForEachFactor(*factors, [&](auto* field) { factors->GetReflection()->SetFloat(factors.Get(), field, 1); });
  factors->set_defence_pen(1);
  return factors;
}

void Multiply(Data::InstanceDiffpram& factors, const Data::InstancerankDiffpram& rank) {
  ForEachFactor(factors, [&](auto* field) {
    // A field descriptor belongs to one message type, so the matching field has to be found by
    // name in the rank's row. Each float field of InstanceDiffpram therefore needs a float field
    // of the same name in InstancerankDiffpram.
    const auto* ofRank = rank.GetDescriptor()->FindFieldByName(field->name());
    const float product =
        factors.GetReflection()->GetFloat(factors, field) * rank.GetReflection()->GetFloat(rank, ofRank);
    factors.GetReflection()->SetFloat(&factors, field, product);
  });
  factors.set_defence_pen(factors.defence_pen() * rank.defence_pen());
}

}  // namespace

Shared<Data::InstanceDiffpram> DataManager::GetInstanceDiffparm(int32 topLevel, int32 instanceLevel, int32 difficulty,
                                                                int32 rank) {
  using Row = Data::InstanceDiffpram;
  if (!defultInstanceParm) defultInstanceParm = Unchanged();
  // The neutral factors are one shared object, so callers must not change what they get.
  if (topLevel == 0) return defultInstanceParm;
  if (rank == 0) {
    auto row = _instanceDiffParmDatas.First<&Row::instance_id, &Row::diffcult>(instanceLevel, difficulty);
    // Points to the table's own row without owning it: the shared pointer has an empty owner and
    // will not delete the row. It is valid only as long as the table keeps that row.
    return row ? Shared<Row>(std::shared_ptr<Row>(std::shared_ptr<void>(), row.Get())) : defultInstanceParm;
  }
  auto row = _instanceDiffParmDatas.Last<&Row::instance_id, &Row::diffcult>(instanceLevel, difficulty);
  if (!row) return defultInstanceParm;
  // A copy, because multiplying in place would change the table for later calls. Several rows of
  // one rank all count: factors of 1.2 and 1.5 make 1.8.
  auto factors = MakeShared<Row>(*row);
  for (auto ofRank : _instanceRankDiffParmDatas.All<&Data::InstancerankDiffpram::rank_id>(rank))
    Multiply(*factors, *ofRank);
  return factors;
}

// ---- Ranks of an instance

Ptr<Data::InstanceRank> DataManager::GetInstRankByIdByDiffByRank(int32 levelId, int32 difficulty, int32 rank) {
  using Row = Data::InstanceRank;
  // Ranks run from 1 to 100, and others are turned away before the table is searched.
  if (rank < 1 || rank > 100) return nullptr;
  return _instanceRankList.First<&Row::level_id, &Row::diffcult, &Row::rank_id>(levelId, difficulty, rank);
}
// Rank 0 means the plain instance, whose own row has the level. A missing row gives 0 in both
// cases.
int32 DataManager::GetInstBattleLevelByIdByDiff(int32 levelId, int32 difficulty, int32 rank) {
  if (rank != 0) {
    auto row = GetInstRankByIdByDiffByRank(levelId, difficulty, rank);
    return row ? row->battle_level() : 0;
  }
  auto row = GetInstByIdByDiff(levelId, difficulty);
  return row ? row->battle_level() : 0;
}

// ---- Tags and affixes of its monsters. The last ones made are kept.

namespace {

int32 FreshSeed() { return static_cast<int32>(TimeUtil::GetUnixTimestamp()); }

}  // namespace

// The seed is made once and then kept in InstanceRankDic, so asking again gives the same monsters.
int32 DataManager::getInstanceRankSeed(int32 level, int32 difficulty, int32 rank) {
  const std::string key = std::to_string(level) + std::to_string(difficulty) + std::to_string(rank);
  if (!InstanceRankDic.contains(key)) InstanceRankDic[key] = FreshSeed();
  return InstanceRankDic.at(key);
}

Shared<InstanceRankMonsterInfo> DataManager::GetInstRankMonsterInfo(int32 levelId, int32 difficulty, int32 rank,
                                                                    int32 seed) {
  return GetInstRankMonsterInfo(GetInstRankByIdByDiffByRank(levelId, difficulty, rank), seed);
}
Shared<InstanceRankMonsterInfo> DataManager::GetInstRankMonsterInfo(Ptr<Data::InstanceRank> row, int32 seed) {
  if (!row) return nullptr;
  // A server has no client room to ask, so it goes on with an empty handle.
  auto room = AppGlobal::isServer() ? Handle<RelaySceneServer>() : RelaySceneClient::Room();
  if (seed == 0 && room) seed = room->EntryRandomSeed;  // its host says from what to draw
  if (seed == 0) seed = getInstanceRankSeed(row->level_id(), row->diffcult(), row->rank_id());
  auto& last = _instanceRankMonsterInfo;
  // Reuses the last result only if both row and seed are the same. Otherwise a new one takes its
  // place, while holders of the old one keep it alive.
  if (last && last->data == row && last->seed == seed) return last;
  return last = MakeShared<InstanceRankMonsterInfo>(row, seed);
}
Shared<InstanceRankMonsterInfo> DataManager::GetInstRankMonsterInfo(Ptr<Data::WarriorTrialBossRandom> row,
                                                                    Ptr<Data::WarriorTrial> trial, int32 seed) {
  if (!row) return nullptr;
  // Without a seed a fresh one is drawn on each call, and the result is not compared with the last
  // one.
  return _instanceRankMonsterInfo = MakeShared<InstanceRankMonsterInfo>(row, trial, seed ? seed : FreshSeed());
}
Shared<InstanceRankMonsterInfo> DataManager::GetMultiplayerNestEntry(Ptr<Data::MultiplayerBoss> row, int32 type,
                                                                     int32 seed) {
  if (!row) return nullptr;
  // The seed is passed on as it is, even when it is 0.
  return _instanceRankMonsterInfo = MakeShared<InstanceRankMonsterInfo>(row, type, seed);
}
