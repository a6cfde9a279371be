/*
 * Sets the store up, empties it on the way back to login and hands out the holders that are made
 * on first use. The constructor makes the records and bag lists that have to exist before any
 * reply has come. CacheClear() drops part of this state and calls the two bag clears, which empty
 * some of those lists but keep their keys. The holder methods share Made(), so a holder that was
 * set to null is made afresh by the next call.
 */
#include "net/NetDataMgr.h"

#include "app/AppGlobal.h"
#include "battle/entries/EntryControl.h"
#include "battle/entries/EntryMgr.h"
#include "com/com_role.pb.h"
#include "com/com_social.pb.h"
#include "cs/cs_activity.pb.h"
#include "cs/cs_cog.pb.h"
#include "cs/cs_warrior_trail.pb.h"
#include "data/data_warrior_trial_buff.pb.h"
#include "data/data_warrior_trial_shop.pb.h"
#include "features/activities/events/EventInfoManager.h"
#include "features/activities/version/VersionActivityManager.h"
#include "features/challenges/cloister/EndlessCloisterScreen.h"
#include "features/chapters/OldOnesInfo.h"
#include "features/friends/FriendNetInfo.h"
#include "features/friends/HeadIconInfo.h"
#include "features/guide/RecommendManager.h"
#include "features/guild/GuildData.h"
#include "features/handbook/HandbookDataMgr.h"
#include "features/quests/QuestGuideInfo.h"
#include "features/quests/QuestNetInfo.h"
#include "features/quests/passport/PassportInfoManager.h"
#include "features/shop/ShopInfoManager.h"
#include "features/shop/pay/PushGiftManager.h"
#include "features/skills/fashion/FashionInfoManager.h"
#include "features/skills/talents/TopTreeDataMgr.h"
#include "net/records/OldCacheRoleInfo.h"
#include "story/SensibilityEventManager.h"

Handle<SceneObject> NetDataMgr::otherPlayerMode;
Map<std::string, std::string> NetDataMgr::Csv_Md5Dic;

NetDataMgr::NetDataMgr()
    : RoleBaseInfo(MakeShared<Proto::Com::RoleInfo>()),
      RoleAttackInfo(MakeShared<Proto::Com::RoleAttrInfo>()),
      RoleSocialInfo(MakeShared<Proto::Com::RoleSocialInfo>()),
      InstanceTOSAInfo(MakeShared<Proto::CS::TOSAGetInfoRes>()),
      GreedBorderInfo(MakeShared<Proto::CS::LOLGetInfoRes>()),
      skillDic0{{1, 801}, {2, 802}, {3, 601}, {4, 602}},
      TTOBRoleinfo(MakeShared<Proto::CS::WarriorRoleAttrInfo>()),
      TTOBLeaveRes(MakeShared<Proto::CS::LeaveRes>()),
      COGEverInvitedList(MakeShared<Proto::CS::COGGetEverInvitedListRes>()) {
  // Static, so that the two pointers stay valid after the constructor has returned. All stores
  // point at the same two empty rows.
  static Data::WarriorTrialShop noShop;
  static Data::WarriorTrialBuff noBuff;
  TTOBShop = &noShop;
  TTOBBuffDrop = &noBuff;
  // A mutable_ call makes a missing layer, so all three are present before the first reply.
  RoleAttackInfo->mutable_base_layer();
  RoleAttackInfo->mutable_equip_layer();
  RoleAttackInfo->mutable_equip_append_layer();
  // A new message has 0 in both fields, which as fractions would mean no health and no energy.
  TTOBRoleinfo->set_hp(1);
  TTOBRoleinfo->set_energy(1);

  // A bare index makes the empty list under that key, so the lists exist while the bag is still
  // empty. The loops below do the same.
  for (int32 type = 1; type <= 8; type++) lstBagEquipOrderAssistByType[type];
  for (int32 type = 0; type <= 4; type++) lstBagRuneOrderAssistByType[RuneBagType(type)];
  // Keys 6 and 12 are left out.
  for (int32 type : {1, 2, 3, 4, 5, 7, 8, 9, 10, 11, 13, 14}) lstSoulCoreBagOrderAssistByType[type];
  for (int32 type : {1, 7}) lstSoulCoreFunctionalOrderAssistByType[type];
}

// Defined here because the holders' classes are only declared in the header and are complete in
// this file.
NetDataMgr::~NetDataMgr() = default;

// ---- Clearing

void NetDataMgr::CacheClear() {
  // Null is enough: the next call of GuildNetInfo(), QuestInfo() or FriendInfo() makes an empty
  // holder.
  GuildNetInfo_ = nullptr;
  QuestInfo_ = nullptr;
  FriendInfo_ = nullptr;
  CurrentGuide.completeRings.clear();
  CurrentGuide.doingRings.clear();
  worldMessageList.clear();
  guildMessageList.clear();
  friendMessageListDic.clear();
  campMessageList.clear();
  ClearSoulCoreBag();
  ClearRoleBagItem();
  SkillInfos().clear();
  fristSetJob = false;
  SetInstEnterId(0);
  MapWorld_ = 0;
  LastchapterId = 101;
  AppGlobal::lastScrificeRate = 0;
  AppGlobal::lastSaviorRate = 0;
  DictInstInfos.clear();
  isGetInstanceInfo = false;
  nextInstData = nullptr;
  EndlessCloisterScreen::EndlessTypeCur = EndlessType::skill;
  HandbookDataMgr::Instance()->Clear();
  TopTreeDataMgr::Instance()->Clear();
  SensibilityEventManager::Instance()->Clear();

  RecommendManager::Instance()->EquipList.clear();  // its pieces have numbers that others in the next bag have, too
  RecommendManager::Instance()->EquipListMore.clear();
}

void NetDataMgr::ClearSoulCoreBag() {
  SoulCoreBagitems().clear();
  SoulCoresOnSkills().clear();
  YokeList.clear();
  // Emptied, not erased, so that the keys from the constructor stay.
  for (int32 type = 1; type <= 5; type++) lstSoulCoreBagOrderAssistByType[type].clear();
  lstSoulCoreFunctionalOrderAssistByType[1].clear();
}

void NetDataMgr::ClearRoleBagItem() {
  Console::Info("Equipment is forgotten");
  // Goes through the method, so in a trial room it is the room's own pieces that are forgotten.
  EquipsOnBody().clear();
  FashionsOnBody.clear();
  RoleBagEquips.clear();
  for (int32 type = 1; type <= 4; type++) lstBagEquipOrderAssistByType[type].clear();
}

// ---- Holders, made on first use; those without a body come with their class

namespace {

template <class T>
Shared<T> Made(Shared<T>& holder) {
  // The reference writes the new holder back into the store; the caller gets a second pointer to
  // the same object.
  if (!holder) holder = MakeShared<T>();
  return holder;
}

}  // namespace

Shared<VersionActivityManager> NetDataMgr::VersionActivityInfoNew() { return Made(VersionActivityInfoNew_); }
Shared<EventInfoManager> NetDataMgr::EventInfoManager() { return Made(EventInfoManager_); }
Shared<PushGiftManager> NetDataMgr::PushGift() { return Made(PushGift_); }
Shared<OldCacheRoleInfo> NetDataMgr::OldCacheRoleInfo() { return Made(OldCacheRoleInfo_); }
Shared<HeadIconInfo> NetDataMgr::HeadIconInfo() { return Made(HeadIconInfo_); }
Shared<OldOnesInfo> NetDataMgr::OldOnesInfo() { return Made(OldOnesInfo_); }
Shared<EntryMgr> NetDataMgr::EntryMgr() { return Made(EntryMgr_); }
Shared<EntryControl> NetDataMgr::TempEntryControl() { return Made(TempEntryControl_); }
Shared<QuestNetInfo> NetDataMgr::QuestInfo() { return Made(QuestInfo_); }
Shared<QuestGuideInfo> NetDataMgr::QuestGuideInfo() { return Made(QuestGuideInfo_); }
Shared<PassportInfoManager> NetDataMgr::PassportInfo() { return Made(PassportInfo_); }
Shared<FashionInfoManager> NetDataMgr::FashionInfo() { return Made(FashionInfo_); }
Shared<FriendNetInfo> NetDataMgr::FriendInfo() { return Made(FriendInfo_); }
Shared<GuildData> NetDataMgr::GuildNetInfo() { return Made(GuildNetInfo_); }
Shared<ShopInfoManager> NetDataMgr::ShopInfoNew() { return Made(ShopInfoNew_); }
