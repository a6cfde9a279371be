/*
 * Shows which rewards each band of places brings, and the player's own place with its reward. Init
 * keeps the bands in rankList, builds one row for each and then calls InitMyRankInfo, which
 * searches those same bands for the player's place. The rows are built anew each time, whereas the
 * icons of the player's own reward are kept in itemList and reused. RankUpTip is independent of
 * this: it briefly shows a new place.
 */
#include "features/friends/RankRewardPanel.h"

#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "data/data_item.pb.h"
#include "data/data_soulcore.pb.h"
#include "engine/render/ParticleSystem.h"
#include "engine/ui/Widgets.h"
#include "features/friends/PlayerInfoItem.h"
#include "features/items/ItemShowCompent.h"
#include "features/ranks/RankRows.h"
#include "features/ranks/RewardDetailItem.h"
#include "net/NetDataMgr.h"
#include "ui/DropItemInfo.h"
#include "ui/SmallWords.h"

void RankRewardPanel::Fields(FieldList& f) {
  f("itemTemplate", itemTemplate)("gridRewardList", gridRewardList)("gridMyReward", gridMyReward);
  f("btnClose", btnClose)("myRank", myRank)("templateReward", templateReward);
}

// Soul cores that are rare shine.
static void MarkCherished(Handle<Grid> grid) {
  auto data = DataManager::Instance();
  for (auto& cell : grid->object->GetAllBelow<DropItemInfo>()) {
    auto item = data->GetItemInfo(cell->itemId);
    // For a soul core the item's effect_value is the key into the soul core table. Other items,
    // and ids that the tables don't know, give null and are passed over.
    auto core = item && item->type() == Proto::Com::IT_SoulCore ? data->GetSoulcoreInfo(item->effect_value()) : nullptr;
    if (core && core->is_cherish())
      AttachAsset("arts/effect/$2d_prefeb/$UI_Soulcore/UI_Soulcore_CherishICOBag_eff.prefab", cell->object,
                  [](Handle<SceneObject> effect) {
                    // Set in the callback because the renderers exist only once the effect has
                    // been loaded.
                    for (auto& renderer : effect->GetAllBelow<ParticleSystemRenderer>(true))
                      renderer->sortingOrder = 32;
                  });
  }
}

void RankRewardPanel::Init(const std::vector<Shared<Proto::CS::TLRankReward>>& list,
                           Shared<Proto::CS::TurntableLotteryRankInfo> own) {
  rankList = list;
  BindClick(btnClose, {this, [this] { object->SetActive(false); }});
  Show(itemTemplate, false);
  // Removes the rows of an earlier call, which would otherwise stay above the new ones.
  TransformExtension::DestroyAllChild(gridRewardList->object);
  int32 index = 0;
  for (auto& row : rankList) {
    RankBand band;
    band.area = std::to_string(row->minrankindex());
    // A band of one place is written as one number, a wider one as two: 1 to 1 gives "1", 4 to 10
    // gives "4;10".
    if (row->maxrankindex() != row->minrankindex()) band.area += ";" + std::to_string(row->maxrankindex());
    for (auto& item : row->reward()) band.rewards.emplace_back(item.key(), item.value());
    auto line = AddChild(gridRewardList->object, itemTemplate);
    line->Init(band, index++);
    // Comes after line->Init, which receives the rewards: the cells have to exist to be found.
    MarkCherished(line->rewardGrid);
  }
  gridRewardList->RepositionLater();
  InitMyRankInfo(own);
}

void RankRewardPanel::InitMyRankInfo(Shared<Proto::CS::TurntableLotteryRankInfo> own) {
  // 0 stands for no place, whether the record is absent or says so itself. Level and camp below
  // come from the player's own role, so they are shown in either case.
  const int32 place = own ? own->index() : 0;
  myRank->Init(place, "");
  auto& role = *Store()->RoleBaseInfo;
  SetTxt(myRank->myselfLevel, NetDataMgr::GetLevelShow(role));
  PlayerInfoItem::LoadCampIcon(role.camp(), myRank->mySelfCamp, role.camp_level());
  Show(templateReward, false);
  // Hidden before the search, so that no icon of an earlier place remains if the function returns
  // early.
  for (auto& icon : itemList) Show(icon, false);
  // Both ends belong to the band: with bands 1 to 1, 2 to 3 and 4 to 10, place 5 finds the third.
  // Place 0 never matches.
  auto band = std::ranges::find_if(
      rankList, [&](auto& row) { return place > 0 && place >= row->minrankindex() && place <= row->maxrankindex(); });
  if (band == rankList.end()) return;
  size_t count = 0;
  for (auto& item : (*band)->reward()) {
    // Icons are added only when there are too few. After a reward of three items, one of two uses
    // the first two, and the third stays hidden.
    if (count == itemList.size()) itemList.push_back(AddChild(gridMyReward->object, templateReward));
    auto icon = itemList[count++];
    Show(icon, true);
    icon->SetIconScale(0.8f);
    icon->SetItemIcon(item.key(), item.value());
  }
  gridMyReward->Reposition();
}

// ---- A new place

void RankUpTip::Fields(FieldList& f) { f("tipObj", tipObj)("icon", icon)("rankID", rankID)("name_", name_); }

void RankUpTip::ShowTip(int32 rank) {
  constexpr Color kColors[] = {{220 / 255.0f, 172 / 255.0f, 96 / 255.0f, 1},
                               {173 / 255.0f, 167 / 255.0f, 157 / 255.0f, 1},
                               {152 / 255.0f, 125 / 255.0f, 96 / 255.0f, 1},
                               {129 / 255.0f, 133 / 255.0f, 136 / 255.0f, 1}};
  // A place that comes while the tip is still up is dropped, not queued.
  if (tipObj->ActiveInHierarchy()) return;
  ShowPlace(icon, rankID, rank);
  // The first three places have a colour each and all later ones share the fourth: rank 2 takes
  // entry 1, rank 10 is clamped to 4 and takes entry 3.
  rankID->color = name_->color = kColors[std::clamp(rank, 1, 4) - 1];
  name_->SetText(Store()->RoleBaseInfo->name());
  Show(tipObj, true);
  for (auto& tween : tipObj->GetAll<Tween>()) tween->PlayForward();
  // Hiding the tip is also what lets the next call through the test above.
  Invoke(Action<>(this, [this] { Show(tipObj, false); }), 1.5f);
}
