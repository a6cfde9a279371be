/*
 * Fills a level's card with the god's picture, the lock and the icons of its rewards, and opens
 * the advert for an offline level. Whether the level can be entered is decided by the caller and
 * sets the tint, the lock and the tap area together. The level's id is kept, so that a tap can
 * tell later which card it was.
 */
#include "features/challenges/gods/ChallengeGodInstanceItemControl.h"

#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "cs/cs_instance.pb.h"
#include "data/data_instance.pb.h"
#include "engine/physics/Collider.h"
#include "features/challenges/gods/GodRules.h"
#include "features/challenges/gods/offline/ChallengeGodOfflineAdScreen.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/ItemShowVo.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"

void ChallengeGodInstanceItemControl::Fill(const Data::Instance& level, bool canEnter) {
  constexpr float kIconScale = 0.86f;
  constexpr int32 kIconDepth = 5;  // above the card
  // White leaves the picture as it is; black turns a locked god into a silhouette.
  bossPreview->color = canEnter ? Color::white : Color::black;
  // The tint is copied into the callback and set again once the picture is there, so a picture
  // that arrives late still shows a locked god black.
  if (const auto picture = GodRules::LookOf(level, GodRules::Look::Picture); !picture.empty())
    CommonUtil::LoadSprite("Prefab/UI/$LevelAndMap/$LevelPic/" + picture, bossPreview,
                           [preview = bossPreview, tint = bossPreview->color] { preview->color = tint; });
  instance_ = level.id();
  Show(unlock, !canEnter);
  Show(btnTip, level.chapter_type() == Proto::CS::IT_COG_Offline);  // the others have no advert
  BindClick(btnTip, On<&ChallengeGodInstanceItemControl::OnClickTip>(this));
  // Without its collider a locked card takes no taps.
  if (auto collider = btnClick->Get<BoxCollider>()) collider->SetEnabled(canEnter);

  // Old icons go first, or a second Fill would add to them.
  TransformExtension::DestroyAllChild(levelDropItemsGrid->object);
  const int32 job = Store()->RoleBaseInfo->role_job();
  // Rewards are picked for the hero's job, so two players can see different icons on the same
  // level.
  for (auto& reward : CommonUtil::GetItemShowVoListByRewardDataAndJob(level.item_list(), job)) {
    auto icon = ItemShowCompent::CopyItemShowCompent(reward.itemId, reward.itemNum, levelDropItemsGrid->object,
                                                     canEnter, false, canEnter);
    icon->object->localScale = Vector3::one * kIconScale;
    icon->SetIconDepth(kIconDepth);
  }
  levelDropItemsGrid->Reposition();
}

void ChallengeGodInstanceItemControl::OnClickTip() {
  Click();
  // The level number is copied now and handed over by post, which fetches the opened screen
  // itself.
  GameUIRoots::Open<ChallengeGodOfflineAdScreen>(
      {.post = [level = Instance()] { GameUIRoots::Get<ChallengeGodOfflineAdScreen>()->ShowAdWithInstId(level); }});
}
