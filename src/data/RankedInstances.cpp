#include "data/DataManager.h"
#include "data/data_instance_diffpram.pb.h"
#include "data/data_instancerank_diffpram.pb.h"

// The factors are the fields that are floats, and one whole number.
template <class F>
static void EachFactor(const google::protobuf::Descriptor& row, F&& visit) {
  for (int i = 0; i < row.field_count(); i++)
    if (row.field(i)->cpp_type() == google::protobuf::FieldDescriptor::CPPTYPE_FLOAT) visit(*row.field(i));
}

static Shared<Data::InstanceDiffpram> NeutralDifficulty() {
  auto row = MakeShared<Data::InstanceDiffpram>();
  EachFactor(*row->GetDescriptor(), [&](auto& field) { row->GetReflection()->SetFloat(row.Get(), &field, 1); });
  row->set_defence_pen(1);
  return row;
}

static void Multiply(Data::InstanceDiffpram& row, const Data::InstancerankDiffpram& by) {
  EachFactor(*row.GetDescriptor(), [&](auto& field) {
    const float factor = by.GetReflection()->GetFloat(by, by.GetDescriptor()->FindFieldByName(field.name()));
    row.GetReflection()->SetFloat(&row, &field, row.GetReflection()->GetFloat(row, &field) * factor);
  });
  row.set_defence_pen(row.defence_pen() * by.defence_pen());
}

Shared<Data::InstanceDiffpram> DataManager::GetInstanceDiffparm(int32 topLevel, int32 instanceLevel, int32 difficulty,
                                                                int32 rank) {
  Shared<Data::InstanceDiffpram> found;
  if (topLevel == 0) return NeutralDifficulty();
  for (auto& row : _instanceDiffParmDatas()) {
    if (row->instance_id() != instanceLevel || row->diffcult() != difficulty) continue;
    found = MakeShared<Data::InstanceDiffpram>(*row);
    if (rank == 0) return found;
  }
  if (!found) return NeutralDifficulty();
  for (auto& row : _instanceRankDiffParmDatas())
    if (row->rank_id() == rank) Multiply(*found, *row);
  return found;
}
bool DataManager::isInstRankLevel(int32 levelId) { NOT_BUILT; }
Ptr<Data::InstanceRank> DataManager::GetInstRankByIdByDiffByRank(int32 levelId, int32 difficulty, int32 rank) {
  NOT_BUILT;
}
int32 DataManager::GetInstBattleLevelByIdByDiff(int32 levelId, int32 difficulty, int32 rank) { NOT_BUILT; }
int32 DataManager::getInstanceRankSeed(int32 level, int32 difficulty, int32 rank) { NOT_BUILT; }
Shared<InstanceRankMonsterInfo> DataManager::GetInstRankMonsterInfo(int32 levelId, int32 difficulty, int32 rank,
                                                                    int32 seed) {
  NOT_BUILT;
}
Shared<InstanceRankMonsterInfo> DataManager::GetInstRankMonsterInfo(Ptr<Data::InstanceRank> row, int32 seed) {
  NOT_BUILT;
}
Shared<InstanceRankMonsterInfo> DataManager::GetInstRankMonsterInfo(Ptr<Data::WarriorTrialBossRandom> row,
                                                                    Ptr<Data::WarriorTrial> trial, int32 seed) {
  NOT_BUILT;
}
Shared<InstanceRankMonsterInfo> DataManager::GetMultiplayerNestEntry(Ptr<Data::MultiplayerBoss> row, int32 type,
                                                                     int32 seed) {
  NOT_BUILT;
}
void DataManager::InitDicRank() { NOT_BUILT; }
