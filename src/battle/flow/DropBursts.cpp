// Drops burst out of a place: an explosion, and soon after it one object for each item.
#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/scene/Drop.h"
#include "com/com_drop_item.pb.h"
#include "content/ResourceManager.h"
#include "core/TagManager.h"
#include "data/data_warrior_trial_buff.pb.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Random.h"
#include "features/chapters/results/PickDropItemPanel.h"
#include "fx/EffectManager.h"
#include "fx/EffectPrefabCtrl.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"

namespace {

constexpr const char* kExplosion = "JieSuan_Boss_BaoZha_eff";
constexpr const char* kDrop = "arts/effect/3d_prefeb/$DropItem/DropItemNormal";
constexpr float kExplosionTime = 3, kQuiet = 0.5f;  // s
constexpr Vector3 kAbove{0, 3, 0};

}  // namespace

// The items aren't created here: the explosion is played first, and its callback starts the drops
// once the effect object exists. A boss gets the explosion in full size and its drops at once;
// others get it at half size, a little higher, with the drops 0.8 s later.
void SceneDropingManager::DropBoom(Items items, Vector3 position) {
  // Measured anew for each burst, from where the hero stands now and not from the place of the
  // burst.
  floorPosY = GetFloorY();
  EffectManager::Instance()->PlayEffect(nullptr, kExplosion, position, kExplosionTime,
                                        {this, [=, this](Handle<EffectPrefabCtrl> effect) {
                                           effect->object->localScale = Vector3::one * (dropFromBoss ? 1.0f : 0.5f);
                                           if (dropFromBoss) {
                                             GenerateDrops(items, position);
                                             dropFromBoss = false;
                                           } else {
                                             effect->object->localPosition =
                                                 effect->object->localPosition + Vector3::up * 0.8f;
                                             StartRoutine(DelayGenerateDrop(items, position));
                                           }
                                         }});
}

// With the delay of each single drop added, the objects appear 0.9 to 1.1 s after the explosion,
// or later if the asset still has to load.
Routine SceneDropingManager::DelayGenerateDrop(Items items, Vector3 position) {
  AWAIT(Seconds(0.8f));
  GenerateDrops(items, position);
}

// Loads the one prefab that all items share, then starts a routine of its own for each item. If
// loading fails, nothing is counted and no sound is played.
void SceneDropingManager::GenerateDrops(Items items, Vector3 position) {
  ResourceManager::Instance()->LoadResource(kDrop, {this, [=, this](Shared<ResLoadParams>, Handle<Object> loaded) {
                                                      auto asset = loaded.As<SceneObject>();
                                                      if (!asset) return;
                                                      SoundManager::PlayUISound(UISoundID::ItemBlast);
                                                      // Bursts that follow each other closely add up here,
                                                      // until RefreshDropIdx clears the sum.
                                                      dropTotalCount += static_cast<int32>(items.size());
                                                      for (auto& item : items)
                                                        StartRoutine(GenerateDrop(item, position, asset));
                                                      // The old countdown is stopped first, so a new burst
                                                      // puts off the reset. With bursts of 3 and 2 items
                                                      // 0.3 s apart the total reaches 5, and it is cleared
                                                      // 0.5 s after the second. Without the stop, the
                                                      // first countdown would clear the numbers in the
                                                      // middle of the second burst.
                                                      StopRoutine(refreshDropIdx_);
                                                      refreshDropIdx_ = StartRoutine(RefreshDropIdx());
                                                      if (auto panel = GameUIRoots::Get<PickDropItemPanel>())
                                                        panel->isGetDis = true;
                                                    }});
}

// Waits between 0.1 and 0.3 s at random, so the objects of one burst don't all appear in the same
// frame. That is shorter than kQuiet, so they are numbered before the counters are reset.
Routine SceneDropingManager::GenerateDrop(Shared<Item> item, Vector3 position, Handle<SceneObject> asset) {
  AWAIT(Seconds(0.1f + Random::Range(0.0f, 0.2f)));
  // Raised before the copy is made, so the first drop of a burst has number 1.
  dropIdx++;
  auto drop = asset->Copy(position + kAbove, Quaternion())->Get<Drop>();
  drop3D.push_back(drop);
  drop->InitEff(!item->is_equip(), item->data_id(), item->item_count(), nullptr);
  if (dropFromBoss) drop->effFlyHideDelayTime += 0.3f;
  // Switched on last, when InitEff has already told the drop what it stands for.
  drop->object->SetActive(true);
}

Routine SceneDropingManager::RefreshDropIdx() {
  AWAIT(Seconds(kQuiet));
  dropIdx = dropTotalCount = 0;
}

// Looks for the floor from 10 above the hero downwards, and if there is none, from 10 below him
// upwards. For a hero at height 2 the rays start at 12 and at -8. If both miss, the result is
// 9999, which callers get as a plain height.
float SceneDropingManager::GetFloorY() const {
  constexpr float kNone = 9999;
  const Vector3 hero = AppGlobal::m_MainPlayer->GetPos(), up{0, 10, 0};
  auto floor = Physics::Raycast({hero + up, Vector3::down}, Physics::kUnlimited, TagManager::FloorLayerMask);
  if (!floor) floor = Physics::Raycast({hero - up, Vector3::up}, Physics::kUnlimited, TagManager::FloorLayerMask);
  return floor ? floor->point.y : kNone;
}

void SceneDropingManager::DelayDropReward(Items items, Vector3 position, float delay, Action<> done) {
  StartRoutine(DelayDropBoom(std::move(items), position, delay, std::move(done)));
}

// The callback runs as soon as DropBoom has returned. By then the explosion has merely been
// requested, so done doesn't mean that the objects are there. A delay of zero or less skips the
// wait.
Routine SceneDropingManager::DelayDropBoom(Items items, Vector3 position, float delay, Action<> done) {
  if (delay > 0) AWAIT(Seconds(delay));
  DropBoom(items, position);
  done();
}

// What a trial's monster leaves behind bursts out as a single object, whatever its count.
void SceneDropingManager::TTOBDropBoom(TTOBItemType kind, Vector3 position, int32 count, bool isBoss) {
  // Coins and health have a fixed quality, a buff takes that of the buff stored beforehand, which
  // must be there by now. Any other kind leaves before anything is played or loaded.
  int32 quality = 0;
  switch (kind) {
    case TTOBItemType::Coin: quality = 1; break;
    case TTOBItemType::Hp: quality = 6; break;
    case TTOBItemType::Buff: quality = Store()->TTOBBuffDrop->rare(); break;
    default: return;
  }
  // Kept as an action because it runs at one of two moments: at once for a common monster, or from
  // the callback of the explosion for a boss. It holds copies of the arguments, since this call
  // has long returned when the asset arrives.
  Action<> drop{this, [=, this] {
                  ResourceManager::Instance()->LoadResource(
                      kDrop, {this, [=, this](Shared<ResLoadParams>, Handle<Object> loaded) {
                                auto asset = loaded.As<SceneObject>();
                                if (!asset) return;
                                SoundManager::PlayUISound(UISoundID::ItemBlast);
                                auto drop = asset->Copy(position + kAbove, Quaternion())->Get<Drop>();
                                drop3D.push_back(drop);
                                drop->TTOBInitEff(kind, quality);
                                drop->count = count;
                                drop->object->SetActive(true);
                              }});
                }};
  if (!isBoss) return drop();
  EffectManager::Instance()->PlayEffect(nullptr, kExplosion, position, kExplosionTime,
                                        [drop](Handle<EffectPrefabCtrl>) { drop(); });
}
