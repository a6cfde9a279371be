#include "core/MessageDispatcher.h"
#include "cs/cs_compound.pb.h"
#include "cs/cs_draw.pb.h"
#include "data/TableEnums.h"
#include "features/draws/DrawCardPanel.h"
#include "features/draws/DrawRewardsPanel.h"
#include "features/forge/CompoundScreen.h"
#include "features/guide/GuideTypes.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/RedPointManager.h"
#include "ui/SmallWords.h"

void NetDataMgr::HandleDrawCardRes(Shared<Proto::CS::ResDrawCardRewards> reply) {
  constexpr int32 kSureDraw = 160;  // the reply says how many are left to it
  if (SelectPool) {
    SelectPool->set_drawtime(kSureDraw - reply->drawtime());
    SelectPool->set_drawtime2(reply->drawtime2());
  }
  auto present = [this, reply] {
    auto panel = GameUIRoots::Get<DrawRewardsPanel>();
    panel->GetGameobject()->SetActive(true);
    panel->InitRes(reply);
    TriggerGuideEnd(GuideEndType::GuideEndType_GGDrawCard, 0);
  };
  GameUIRoots::Get<DrawRewardsPanel>() ? present() : void(GameUIRoots::Open<DrawRewardsPanel>({.post = present}));
}

void NetDataMgr::HandleDrawCardInfoRes(Shared<Proto::CS::ResDrawCardPoolList> reply) {
  DrawPool = reply;
  RedPointManager::Instance()->CheckFunctionDailyRedPoint(FunctionType::DrawCard);
  if (IsDrawCallInit) return;  // the login has asked for them, not the player
  if (reply->cardpoollist().empty()) {
    GameUIRoots::Close<DrawCardPanel>();
    return Tip("uiEventNotOpen");
  }
  if (auto panel = GameUIRoots::Get<DrawCardPanel>()) {
    panel->UpdateOneDrawState(reply);
    panel->ResetPool();
    panel->ResetMidNum(0);
  } else {
    GameUIRoots::Open<DrawCardPanel>(
        {.post = [reply] { GameUIRoots::Get<DrawCardPanel>()->UpdateOneDrawState(reply); }});
  }
}

void NetDataMgr::HandleDrawHistoryRes(Shared<Proto::CS::ResDrawHistory> reply) {
  drawHistory = reply;
  if (auto panel = GameUIRoots::Get<DrawCardPanel>()) panel->UpdateDrawHistory();
}

void NetDataMgr::HandleDrawCompoundRes(Shared<Proto::CS::CompoundRes> reply) {
  auto screen = GameUIRoots::Get<CompoundScreen>();
  if (!screen) return;
  if (reply->mode() == Proto::CS::CM_Equip) screen->OnHandleCompoundEquipSuccess(reply->compound_id());
  if (reply->mode() == Proto::CS::CM_Gem) screen->OnHandleCompoundStoneSuccess(*reply);
}
void NetDataMgr::HandleLotteryHistoryTrap(Shared<Proto::CS::LotteryHistoryTrap> trap) { NOT_BUILT; }
void NetDataMgr::HandleLotteryHistoryRes(Shared<Proto::CS::ChestLotteryHistoryRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleLotteryRes(Shared<Proto::CS::ChestLotteryRes> reply) { NOT_BUILT; }
bool NetDataMgr::IsAllLotteried() { NOT_BUILT; }
