/*
 * Brings a saved role in line with the present tables by running one function per theme over it,
 * in the order of the list. Each takes only the role and changes it in place.
 */
#include "localserver/rules/Settle.h"

#include "data/TableEnums.h"
#include "data/data_instance.pb.h"
#include "localserver/Roles.h"
#include "localserver/Tables.h"
#include "localserver/replies/City.h"
#include "localserver/replies/Lotteries.h"
#include "localserver/replies/Passport.h"
#include "localserver/replies/Quests.h"
#include "localserver/replies/Skills.h"
#include "localserver/replies/SoulCores.h"
#include "localserver/replies/Tasks.h"
#include "localserver/replies/Trials.h"
#include "localserver/rules/Goods.h"

namespace local {

// What has been won in a level that is gone belongs to the role all the same.
static void SettleRun(Role& role) {
  static const ServerTable<Data::Instance> levels("instance");
  Run& run = role.run;
  if (!run.level || levels.Find(run.level)) return;
  // Goods of a run that was won but not passed are promised before the run is emptied; emptying it
  // also keeps the next login from promising them again.
  if (run.isWon && !run.isPassed) Promise(role, run.goods);
  run = {};
}

void Settle(Role& role) {
  for (auto* settle : {KnowAreas, BringKeepsakes, SettlePieces, SettleSoulCores, SettleSkills, SettleQuests,
                       SettleTasks, SettlePassport, SettleLotteries, SettleTrial, SettleRun})
    settle(role);
}

}  // namespace local
