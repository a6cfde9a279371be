#include "net/send/WorldBoss.h"

#include "cs/cs_def.pb.h"
#include "cs/cs_world_boss.pb.h"
#include "net/send/Common.h"

using namespace Proto::CS;

void CClientSendMessage::SendWorldBossAttackBossReq(int32 weapon_id, bool isCrit, bool isWeak) {
  WorldBossAttackBossReq request;
  request.set_weapon_id(weapon_id);
  request.set_crit(isCrit);
  request.set_weak(isWeak);
  Ask(CT_WorldBoss, CC_WorldBossAttackBossReq, request);
}
