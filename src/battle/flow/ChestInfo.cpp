/*
 * Places the chests of a level and takes each from closed to opened. initCollectionDrop makes them
 * from the store's list, and InitChest gives each its row, its state and its listeners for being
 * hidden or locked. When the hero walks into a chest that is ready, the fight panel offers to open
 * it; OpenChestReq asks the server, and only its reply, in OpenChest, opens the chest, counts the
 * treasure and hands out the reward.
 */
#include "battle/flow/ChestInfo.h"

#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entity/EntityChestObj.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/SceneDropingManager.h"
#include "com/com_drop_item.pb.h"
#include "content/ResourceManager.h"
#include "core/MsgConst.h"
#include "core/TagManager.h"
#include "core/ex/Parse.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_collection.pb.h"
#include "data/data_scene_cfg.pb.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Random.h"
#include "features/chapters/results/LuckyDrawControl.h"
#include "fx/AnimCtrl.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "net/CNetRecvMsg.h"
#include "net/NetDataMgr.h"
#include "net/send/Levels.h"
#include "net/send/Quests.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/fight/FightUICommonPanel.h"

using Bus = MessageDispatcher<MsgConst>;

namespace {

constexpr const char *kClosed = "Chest_BlackAnimated_Silver_1_eff", *kOpens = "ChestOpenAnimation";
constexpr GuideStartType kFirstLuckyDraw{33};

// While somebody invades no chest can be touched.
bool IsInvaded() {
  // Not a mere question: it also shows the player a tip when the answer is yes.
  if (!BattleSceneManager::Instance()->isLuanRuShowState) return false;
  Tip("LevelTip_haveInvaNoMake");
  return true;
}

Handle<FightUICommonPanel> FightPanel() { return GameUIRoots::Get<FightUICommonPanel>(); }

}  // namespace

// ---- The level's chests

void SceneDropingManager::initCollectionDrop(const Data::SceneCfg& row) {
  if (row.collectionid().empty()) return;
  auto store = Store();
  const bool isGolden = store->IsInstanceInEvent(Proto::CS::RET_GoldChest, store->InstEnterId(), store->LevelDif());
  for (auto& drop : store->InstanceCollectionDropList)
    Guard("a chest", [&] {
      auto chest = DataManager::Instance()->GetBattleDropPos(drop->id());
      // Super chests are left out unless the golden chest event runs for this instance and
      // difficulty. The return skips only this chest.
      if (!chest || (chest->superchest_ornot() == 1 && !isGolden)) return;
      // The prefab column holds either a resource number, from which an entity is made, or a name,
      // which is loaded as an asset and placed.
      if (const int32 resource = Ex::ParseInt(chest->collectionprefab()))
        AppGlobal::ActiveGameWrold->Make<EntityChestObj>()->Creat(resource, chest);
      else
        ResourceManager::Instance()->LoadResource(
            chest->collectionprefab(), {this, [chest](Shared<ResLoadParams>, Handle<Object> loaded) {
                                          if (auto asset = loaded.As<SceneObject>())
                                            if (auto info = EntityChestObj::Place(asset, *chest)->Get<ChestInfo>())
                                              info->InitChest(chest, nullptr);
                                        }});
      // Hidden chests are not counted until onHideStateChange shows them.
      if (chest->hide_state() == 0) treasureInInstance++;
    });
}

void ChestInfo::Fields(FieldList& f) { f("chestType", chestType, Optional)("ChestAnimator", ChestAnimator, Optional); }

void ChestInfo::Awake() {
  // An animator that has been assigned already is kept.
  if (!ChestAnimator) ChestAnimator = object->Get<Animator>();
}

void ChestInfo::InitChest(Ptr<Data::Collection> collection, Handle<AnimCtrl> animCtrl) {
  // Must be set before the states below, since SetHideState and SetLockState read their animations
  // from it.
  collectionData = collection;
  animCtrl_ = animCtrl;
  if (!collection) return;
  object->name = "Chest" + std::to_string(collection->collectionid());
  if (collection->superchest_ornot() == 1) golden = this;
  // Hiding comes first: SetHideState applies the old lockState_ again, and the next line then puts
  // in the one from the row.
  SetHideState(collection->hide_state() == 1);
  SetLockState(collection->lock_state() == 1);
  Bus::AddListener(MsgConst::Msg_ChestHideStateChange, On<&ChestInfo::onHideStateChange>(this));
  Bus::AddListener(MsgConst::Msg_ChestLockStateChange, On<&ChestInfo::onLockStateStateChange>(this));
}

void ChestInfo::Play(const std::string& animation) {
  // The AnimCtrl has precedence; chests loaded by name are given none and use their Animator. With
  // neither, nothing plays.
  if (animCtrl_)
    animCtrl_->Play(animation);
  else if (ChestAnimator)
    ChestAnimator->Play(animation);
}

// Goes back to the states in the table, whatever messages have changed since. It adds no
// listeners, as those of InitChest still stand.
void ChestInfo::ResetChest() {
  Play(kClosed);
  isOpened_ = false;
  if (!collectionData) return;
  SetHideState(collectionData->hide_state() == 1);
  SetLockState(collectionData->lock_state() == 1);
}

// ---- Hidden and locked

void ChestInfo::SetHideState(bool hide) {
  hideState_ = hide;
  object->SetActive(!hide);
  if (!animCtrl_) return;
  animCtrl_->Play(collectionData->animation_box1());
  // The lock state decides what is seen last: an unlocked chest goes on to animation_box2, a
  // locked one stays with animation_box1.
  SetLockState(lockState_);
}

void ChestInfo::SetLockState(bool lock) {
  lockState_ = lock;
  if (!lock && animCtrl_) animCtrl_->Play(collectionData->animation_box2());
}

bool ChestInfo::IsMine(const Message<MsgConst>& message) const {
  // A message without a recipient counts as meant for chest 0, and a chest without a row takes
  // none.
  return collectionData && message.recipient.Or(0) == collectionData->collectionid();
}

void ChestInfo::onHideStateChange(const Message<MsgConst>& message) {
  if (!IsMine(message)) return;
  SetHideState(message.data.Or(false));
  // Counted before the panel is told, so that it shows the new total.
  if (!hideState_) SceneDropingManager::treasureInInstance++;
  if (auto panel = FightPanel()) panel->UpdateTreasureCount();
}

void ChestInfo::onLockStateStateChange(const Message<MsgConst>& message) {
  if (IsMine(message)) SetLockState(message.data.Or(false));
}

// ---- The hero comes

void ChestInfo::OnTriggerEnter(Handle<Collider> other) {
  // The hero is known by the name of his object, although the constant comes from TagManager.
  if (other->object->name != TagManager::hero || hideState_ || lockState_ || isOpened_) return;
  if (auto panel = FightPanel()) panel->AddChestInteraction(On<&ChestInfo::OpenChestReq>(this), false);
}

void ChestInfo::OnTriggerExit(Handle<Collider> other) {
  if (other->object->name != TagManager::hero) return;
  if (auto panel = FightPanel()) panel->RemoveChestInteraction(On<&ChestInfo::OpenChestReq>(this));
  // A hero who plays by himself presses no button, so he asks on his way out. isOpened_ is not
  // looked at here; OpenChest drops the repeated replies.
  if (AppGlobal::m_MainPlayer->IsRobot && !hideState_ && !lockState_) OpenChestReq();
}

void ChestInfo::OpenChestReq() {
  Click();
  // Returns before the offer is taken away, so the player can try again once the invader is gone.
  if (IsInvaded()) return;
  auto store = Store();
  CClientSendMessage::SendOpenCollectionReq(store->InstEnterId(), store->LevelDif(), collectionData->collectionid(),
                                            store->InstanceSpaceId, On<&ChestInfo::OpenChest>(this));
  // The chest is not open yet. Should the request fail, the hero gets the offer again by walking
  // in anew.
  if (auto panel = FightPanel()) panel->RemoveChestInteraction(On<&ChestInfo::OpenChestReq>(this));
}

void ChestInfo::OpenChest(const CNetRecvMsg& msg) {
  auto reply = msg.GetMsgData<Proto::CS::OpenCollectionRes>();
  // The order matters: without a reply the exchange is not reached, and the chest stays closed and
  // can be asked for again.
  if (!reply || std::exchange(isOpened_, true)) return;  // a hero who fights by himself asks again and again
  if (auto panel = FightPanel()) panel->RemoveChestInteraction(On<&ChestInfo::OpenChestReq>(this));  // he came anew
  SoundManager::PlayUISound(chestType == 1 ? UISoundID::LevelOpenWhiteEff : UISoundID::LevelOpenBox);
  if (collectionData->superchest_ornot() == 1) golden = nullptr;
  Play(kOpens);
  auto store = Store();
  auto battle = BattleSceneManager::Instance();
  const int32 value = DataManager::Instance()->GetTreasureUpDownNum(GetTreasureUpDownType());
  // SetTreasureNum limits the sum to treasureNumMax, while the statistics below get the full
  // value.
  battle->SetTreasureNum(battle->TreasureNum() + value);
  XoqEventManager::SendToLevel("SceneInteraction", XoqTriggerActionType::SI_Open_Chest,
                               {std::to_string(collectionData->collectionid())});
  const int32 luck = GiveReward(*reply);
  QevCollectClient::PickCollection(store->InstEnterId(), store->InstanceSpaceId, store->LevelDif(),
                                   static_cast<int32>(GetTreasureUpDownType()), luck, value);
  CClientSendMessage::SendQuestInfoUpdateReq(QuestCompleteType::ChestOpen, 1, store->InstEnterId(), store->LevelDif());
  SceneDropingManager::CountOpened();
}

// At once, or by the dice, which nobody has a hand free for in a fight. Says how many of them: 0 to 2.
int32 ChestInfo::GiveReward(const Proto::CS::OpenCollectionRes& reply) {
  const int32 first = reply.dicefristmulti(), second = reply.dicesecondmulti();
  const bool hasDice = first >= 1;
  if (hasDice && !FightPanel()) return 0;
  const bool rolls = hasDice && !BattleLogicManager::Instance()->EnimyExist();
  // ShowUI is called only if the dice may roll. If it refuses, the reward drops on the ground as
  // it does without dice.
  if (!rolls || !LuckyDrawControl::ShowUI(reply.basereward(), object->Position(), first, second, this)) {
    SceneDropingManager::Instance()->DropBoom(reply.basereward(), object->Position());
    // Hiding switches the whole object off, so it waits half a second for the opening animation
    // started in OpenChest.
    Invoke({this, [this] { SetHideState(true); }}, 0.5f);
  } else {
    Store()->TriggerGuideEvent(kFirstLuckyDraw, "");
  }
  // Tells how many dice the reply held, even if a fight kept them from rolling: 3 and 0 give 1, 3
  // and 2 give 2.
  return !hasDice ? 0 : second < 1 ? 1 : 2;
}

TreasureUpDownType ChestInfo::GetTreasureUpDownType() const {
  constexpr int32 kWood = 11;  // the others follow
  const int32 level = collectionData ? collectionData->colletion_level() : 1;
  // Levels 1 to 6 become 11 to 16, so level 3 gives 13. Any other level, such as 0 or 7, counts as
  // 11, as does a chest without a row.
  return static_cast<TreasureUpDownType>(level >= 1 && level <= 6 ? kWood + level - 1 : kWood);
}
