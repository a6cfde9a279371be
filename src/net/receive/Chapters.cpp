/*
 * Handles the replies about chapters and their levels. Most go straight to the store; the
 * functions here add what has to happen elsewhere, in the guild's data, the opened functions or
 * the story screen. The store is brought up to date first, because the steps after it work on its
 * new state.
 */
#include "com/com_instance.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "features/chapters/story/StoryLevelScreen2.h"
#include "features/guild/GuildData.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"
#include "ui/GameUIRoots.h"

namespace CHandleRecveMsg {

using namespace Proto::CS;
namespace {

void HandlerSpaceInstanceQuitRes(Shared<InstanceQuitRes>) {
  Store()->HandlerSpaceInstanceQuitRes();
  // The plunder members belong to the instance just left and would otherwise still be listed in
  // the next one.
  Store()->GuildNetInfo()->PlunderMemberDic.clear();
}

void HandlerSpaceInstanceGetInstChapterRes(Shared<InstanceGetByTypeRes> reply) {
  Store()->HandlerSpaceInstanceGetInstChapterRes(reply);
  // Progress in epic chapters is what calls for this refresh; replies for other types leave the
  // opened functions as they are.
  if (reply->type() == IT_Epic) DataManager::Instance()->RefreshFunctionOpen();
}

// The level is shown again, with all its entries.
void HandleInstanceResetRes(Shared<InstanceResetCountRes> reply) {
  if (auto info = Store()->GetInstInfo(reply->instance_id(), 1)) info->set_enter_count(0);
  // Set before Refresh, so that the screen finds the level to open. It is static, so it can be set
  // while no screen exists.
  StoryLevelScreen2::s_NeedOpenLevelInfoId = reply->instance_id();
  if (auto screen = GameUIRoots::Get<StoryLevelScreen2>()) screen->Refresh();
}

}  // namespace

std::span<const Handler> ChapterHandlers() {
  static constexpr Handler handlers[] = {
      {CT_Instance, CC_InstanceInitTrap, Into<&NetDataMgr::HandleInstanceInitTrap>},
      {CT_Instance, CC_InstanceOpenChestRes, Into<&NetDataMgr::HandlerSpaceInstanceOpenChestRes>},
      {CT_Instance, CC_InstanceSweepRes, Into<&NetDataMgr::HandlerSpaceInstanceSweepRes>},
      {CT_Instance, CC_InstanceQuitRes, Into<HandlerSpaceInstanceQuitRes>},
      {CT_Instance, CC_InstanceGetByTypeRes, Into<HandlerSpaceInstanceGetInstChapterRes>},
      {CT_Instance, CC_InstanceGetByChapterTrap, Into<&NetDataMgr::HandlerSpaceInstanceSingleInstChapterTrap>},
      {CT_Instance, CC_InstanceResetCountRes, Into<HandleInstanceResetRes>},
      {CT_Instance, CC_ChapterActivityTrap, Into<&NetDataMgr::HandlerChapterActivityOpenTrap>},
      {CT_Instance, CC_InstanceDefBossRes, Into<&NetDataMgr::HandleInstanceDefBossRes>},
      {CT_Instance, CC_ChapterHookRewardsInfoGetRes, Into<&NetDataMgr::HandleChapterHookRewardsInfoGetRes>},
      {CT_Instance, CC_ChapterHookRewardsGetRes, Into<&NetDataMgr::HandleChapterHookRewardsGetRes>},
      {CT_Instance, CC_LevelRandomEventInfoGetRes, Into<&NetDataMgr::HandleLevelRandomEventInfoGetRes>},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
