#include "features/chapters/worldmap/InstanceRightInfo.h"

#include "app/AppGlobal.h"
#include "com/com_instance_rank.pb.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/TransformExtension.h"
#include "core/UIMsg.h"
#include "core/common/Language.h"
#include "core/common/Parsing.h"
#include "core/ex/Formatting.h"
#include "core/ex/Parse.h"
#include "core/ex/SceneChores.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_instance.pb.h"
#include "data/data_instance_rank.pb.h"
#include "features/friends/HeadIconInfo.h"
#include "features/friends/PlayerInfoItem.h"
#include "features/items/ItemShowVo.h"
#include "lang/Numbers.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/send/InstanceRank.h"
#include "ui/SmallWords.h"

using CommonUtil::GetUIText;

void InstanceRightInfo::Fields(FieldList& f) {
  f("levelName", levelName)("lbLevel", lbLevel)("lbChapter", lbChapter)("rankLabel", rankLabel)("difSpr", difSpr);
  f("levelNameTable", levelNameTable)("fastUseTime", fastUseTime)("selfUseTime", selfUseTime)("NoTime", NoTime);
  f("userName", userName)("userLevel", userLevel)("userIcon", userIcon)("userFrame", userFrame);
  f("userLvFrame", userLvFrame)("userCamp", userCamp)("rewardGrid", rewardGrid)("tempItem", tempItem, Optional);
  f("btnStart", btnStart)("btnCreaterRoom", btnCreaterRoom)("costLab1", costLab1)("costSpr1", costSpr1);
  f("costLab2", costLab2)("costSpr2", costSpr2);
}

void InstanceRightInfo::Start() {
  RefreshCostItem();
  MessageDispatcher<UIMsg>::AddListener(UIMsg::Refresh_Currency, On<&InstanceRightInfo::RefreshCostItem>(this));
}
void InstanceRightInfo::OnDestroy() {
  MessageDispatcher<UIMsg>::RemoveListener(UIMsg::Refresh_Currency, On<&InstanceRightInfo::RefreshCostItem>(this));
}

void InstanceRightInfo::Init(int32 levelId, int32 difficulty, int32 rank) {
  difSpr->spriteName = DataManager::Instance()->GetWorldDiifIcon(AppGlobal::NetData()->LevelDif());
  auto row = DataManager::Instance()->GetInstByIdByDiff(levelId, difficulty);
  ShowNumbers(row ? DataManager::GetLanguageText(row->lv_name()) : "", levelId);
  rankLabel->SetText(GetUIText("UILevelTower_LbFloor", {std::to_string(rank)}));
  ShowDropItem(levelId, difficulty, rank);
  ShowPassInfo(rank);
}

// "3-5 The old light", or the row's own numbers.
void InstanceRightInfo::ShowNumbers(const std::string& name, int32 id) {
  const auto parts = Split(name, ' ');
  const auto numbers = Split(parts.size() > 1 ? parts[0] : "", '-');
  levelName->SetText(parts.size() > 1 ? parts[1] : name);
  lbLevel->SetText(numbers.size() > 1 ? numbers[1] : std::to_string(id % 10));
  lbChapter->SetText((numbers.size() > 1 ? numbers[0] : std::to_string(id % 100 / 10)) + "-");
  Show(levelName, true);
  if (levelName->object->ChildCount() > 0)
    levelName->object->Child(0)->localPosition = {static_cast<float>(levelName->Width() + 9), -1, 0};
  levelNameTable->Reposition();
}

// ---- Rewards

void InstanceRightInfo::ShowDropItem(int32 levelId, int32 difficulty, int32 rank) {
  auto floor = DataManager::Instance()->GetInstRankByIdByDiffByRank(levelId, difficulty, rank);
  if (!floor) return;
  TransformExtension::DestroyAllChild(rewardGrid->object);
  int32 left = 3;
  AddChildIntoGrid(left, floor->firstitem_list(), true);
  AddChildIntoGrid(left, floor->item_list(), false);
  rewardGrid->RepositionLater();
}

void InstanceRightInfo::AddChildIntoGrid(int32& left, const std::string& rewards, bool isFirst) {
  for (auto& item : CommonUtil::GetItemShowVoListByRewardDataAndJob(rewards, AppGlobal::NetData()->RoleJobId())) {
    if (left < 1) return;
    left--;
    auto icon = tempItem->CopyInstanceRankItem(item.itemId, item.itemNum, rewardGrid->object, true, false, true);
    Show(icon->isFirstDrop, isFirst);
    icon->object->localScale = Vector3::one * 0.65f;
  }
}

// ---- The ticket

void InstanceRightInfo::RefreshCostItem() {
  constexpr Color kEnough{0.6705883f, 0.7647059f, 0.7647059f, 1};
  const auto cost = Split(DataManager::Instance()->GetInstanceGlobalValue(InstanceRankGlobalType::CostItem, ""), ',');
  if (cost.size() != 2) return;
  const auto item = ParseNumber<int32>(cost[0]), needed = ParseNumber<int32>(cost[1]);
  if (item)
    for (auto& icon : {costSpr1, costSpr2}) Ex::SetItemIconByItemId(icon, *item);
  if (!needed) return;
  const int32 owned = AppGlobal::NetData()->GetRoleBagItemVoQtyByDataId(item.value_or(0));
  haveEnoughItem = owned >= *needed;
  for (auto& label : {costLab1, costLab2}) {
    label->color = haveEnoughItem ? kEnough : Color::red;
    label->SetText(std::to_string(*needed) + "/" + std::to_string(owned));
  }
}

// ---- Who has been there

void InstanceRightInfo::ShowPassInfo(int32 rank) {
  auto store = AppGlobal::NetData();
  auto* pass = store->InstacneRankPassInfo.Find(rank);
  if (!pass) {  // shown the next time
    CClientSendMessage::SendGetInstanceRankBestInfoReq(store->InstEnterId(), store->LevelDif(), rank);
    for (auto& label : {fastUseTime, selfUseTime}) label->SetText(GetUIText("UILevelTower_LbNoHistory"));
    NoTime->SetText(GetUIText("UILevelTower_NoRecord"));
    return Show(userName, false);
  }
  auto time = [](int64 milliseconds) { return Ex::FormatMs(static_cast<int32>(milliseconds), 2); };
  selfUseTime->SetText(pass->selfTime < 1 ? GetUIText("UILevelTower_LbNoHistory")
                                          : GetUIText("UILevelTower_LbMyPassTime", {time(pass->selfTime)}));
  Show(object, static_cast<bool>(pass->fastInfo));
  NoTime->SetText(pass->fastInfo ? "" : GetUIText("UILevelTower_NoRecord"));
  if (!pass->fastInfo) return;
  auto& best = *pass->fastInfo;
  rankLabel->SetText(GetUIText("UILevelTower_LbFloor", {std::to_string(best.rankid())}));
  Show(userName, true);
  userName->SetText(best.name());
  SetTxt(userLevel, best.rolelv());
  fastUseTime->SetText(GetUIText("UILevelTower_LbPassTime", {time(best.totaltime())}));
  if (static_cast<uint64>(best.roleid()) == store->RoleBaseInfo->id()) {
    HeadIconInfo::SetSelfHeadshotIcon(userIcon);
    HeadIconInfo::SetSelfHeadframesIconWithLv(userFrame, userLvFrame);
  } else {
    HeadIconInfo::SetHeadshotIcon(userIcon, best.head_icon_info().headshot_id(), best.jobid(), best.skilltype());
    HeadIconInfo::SetHeadframesIconWithLv(userFrame, best.head_icon_info().headframes_id(), userLvFrame);
  }
  PlayerInfoItem::LoadCampIcon(best.camp(), userCamp, 1);
}
