/*
 * Turns the server's answers about skills and job changes into updates of the client's store. The
 * table at the end pairs command numbers with handlers: Into rows take a typed reply, By rows the
 * raw message, and the last entry says what a refusal leads to. Some rows go straight to a
 * NetDataMgr method, others through the small functions here, which pick out part of a reply or
 * also touch the screen.
 */
#include "net/records/Skills.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_skill.pb.h"
#include "features/skills/SkillLinkScreen.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"
#include "ui/GameUIRoots.h"

namespace CHandleRecveMsg {

using namespace Proto::CS;
namespace {

void HandleRecvSkillLinkInfoRes(Shared<ResSkillLinkInfo> reply) {
  // The store comes first, so the new links are kept even when the screen isn't open and the
  // function returns early.
  Store()->HandleGetSkillLinkRes(reply);
  auto screen = GameUIRoots::Get<SkillLinkScreen>();
  if (!screen) return;
  screen->OnClickCloseSkillBag();
  screen->LeaveChangeSkill();
}

// Three commands end here, level-up, lapping and reset, because the store needs only the data part
// of each reply.
void HandleUpgradeSkillRes(Shared<ResSkillLvup> reply) { Store()->HandleUpgradeSkillRes(reply->data); }
void HandleChangeJobSignRes(const CNetRecvMsg&) { Store()->HandleChangeJobSign(true); }
void HandleChangeJobRes(const CNetRecvMsg&) { Store()->HandleChangeJob(true); }
void ChangeJobSignError(const CNetRecvMsg&) { Store()->ChangeJobSignError(); }

}  // namespace

std::span<const Handler> SkillHandlers() {
  // Static, because the span returned below only points at the array and would dangle if the array
  // were a local.
  static constexpr Handler handlers[] = {
      {CT_SkillSystem, ResGetSkillInfo, Into<&NetDataMgr::HandleGetSkillLinkRes>, Silent},
      {CT_SkillSystem, ResSkillExchange, Into<HandleRecvSkillLinkInfoRes>, Silent},
      {CT_SkillSystem, ResSkillUnequip, Into<&NetDataMgr::HandleGetSkillUnEquipRes>, Silent},
      {CT_SkillSystem, ResSkillTreeAll, Into<&NetDataMgr::HandleGetSkillRes>, Silent},
      {CT_SkillSystem, ResSkillLvUp, Into<HandleUpgradeSkillRes>},
      {CT_SkillSystem, ResSkillLApping, Into<HandleUpgradeSkillRes>},
      {CT_SkillSystem, ResSkillReset, Into<HandleUpgradeSkillRes>},
      {CT_SkillSystem, ResChangeJobSign, By<HandleChangeJobSignRes>, ChangeJobSignError},
      {CT_SkillSystem, ResSkillChainBuidChange, By<HandleChangeJobRes>, ChangeJobSignError},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
