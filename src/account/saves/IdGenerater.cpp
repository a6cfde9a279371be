/*
 * Hands out ids by counting up from seeds held in one shared object, which reads its saved record
 * when it is first made. Item ids are saved at each step, while those of fights live only in
 * memory.
 */
#include "account/saves/IdGenerater.h"

#include "account/ProxyUser.h"
#include "account/saves/DBDataMrg.h"
#include "db/db_game.pb.h"
#include "lang/Statics.h"

namespace {

struct Seeds {
  Proto::DB::IDSeedInfo saved;
  uint64 space = 0;

  Seeds() {
    if (DBDataMrg::Read(0, saved)) return;
    // Starting values for a device without a record; the first item id is then 100001.
    saved.set_role_id_seed(10);
    saved.set_item_id_seed(100000);
    saved.set_space_id_seed(10000);
  }
};

}  // namespace

uint64 IdGenerater::GenGirdUID() {
  auto& seed = Global<Seeds>().saved;
  seed.set_item_id_seed(seed.item_id_seed() + 1);
  // Saved before the id is returned, so a restart can't hand it out again.
  DBDataMrg::Save(0, seed);
  return seed.item_id_seed();
}

uint64 IdGenerater::GenSpaceUID() { return ++Global<Seeds>().space; }

void IdGenerater::SaveSeed(const Proto::DB::IDSeedInfo& seed) {
  Global<Seeds>().saved = seed;
  DBDataMrg::Save(0, seed);
}

const Proto::DB::IDSeedInfo& IdGenerater::GetSeed() { return Global<Seeds>().saved; }
void IdGenerater::NetUpdateSeed() { ProxyUser::Instance()->AddSaveTypeList(DB_TYPE::ID_SEED_INFO); }
