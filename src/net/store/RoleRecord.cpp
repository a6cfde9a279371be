// The role's record as the server sends it, and the small texts that it keeps there.
#include "account/PlatformInteraction.h"
#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/Presets.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/unit/ExProto.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "cs/cs_rec_collocate.pb.h"
#include "cs/cs_role.pb.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_function_open.pb.h"
#include "engine/scene/Scenes.h"
#include "features/city/CityAreas.h"
#include "features/city/MainCityScreen.h"
#include "features/guide/GuideTypes.h"
#include "features/items/RoleLevelUpScreen.h"
#include "features/quests/AddupTaskManager.h"
#include "features/session/InCity.h"
#include "net/MapOf.h"
#include "net/NetDataMgr.h"
#include "net/records/OldCacheRoleInfo.h"
#include "net/send/Roles.h"
#include "net/store/Owned.h"
#include "ui/GameUIRoots.h"
#include "ui/redpoints/RedPointManager.h"
#include "ui/widgets/Prices.h"

using Proto::Com::RoleInfo;

namespace {

// Moves these fields from one message to the other.
void Take(google::protobuf::Message& to, google::protobuf::Message& from, std::initializer_list<int> numbers) {
  std::vector<const google::protobuf::FieldDescriptor*> fields;
  for (int number : numbers) fields.push_back(to.GetDescriptor()->FindFieldByNumber(number));
  // Fields are exchanged, not copied, so both messages must be of one type, and from is left with
  // the old values of to. A field that from lacks is thereby cleared in to.
  to.GetReflection()->SwapFields(&to, &from, fields);
}

template <class Listener>
void ShowEverywhere(int32 amount) {
  for (auto& listener : Scenes::FindComponents<Listener>()) listener->SetValue(amount);
}

// Reads the store, so whoever reports a change must have written the new value into RoleBaseInfo
// first.
void SendRoleEvent(NetDataMgr& store, const char* name) {
  auto event = SDKEvent::OfRole();
  event.combat = std::to_string(store.RoleBaseInfo->combat_power());
  // The two numbers are joined as text, not added: 3 and 12 give "312".
  event.chapterId = std::to_string(store.GetRoleWorldProgress()) + std::to_string(store.GetRoleInstanceProgress());
  event.roleVipLevel = "1";
  PlatformInteraction::Instance()->SendGameEvent(name, event);
}

// Who is lent, and how far he has come, stays as it is: what the role owns goes on.
void KeepLentRole(RoleInfo& record) {
  // Must see the record as the server sent it, before the lent role is written over it.
  AppGlobal::KeepGrowth(record);
  const RoleInfo& lent = *Store()->RoleBaseInfo;
  ExProto::InitRoleInfo(record, lent);
  // With the lent role's own experience in the record, the comparison in ProcessRoleBaseInfo sees
  // no growth from it.
  record.set_exp(lent.exp());
  record.set_top_exp(lent.top_exp());
}

// What the client has noted while its line was broken, the server hears of now.
void NoteAgain(const RoleInfo& own, const RoleInfo& kept) {
  // A note is lost if it has a value here and the server has none under that key, or an empty one.
  // A different value on the server doesn't count as lost: "1" here against "2" there sends
  // nothing.
  auto isLost = [&](auto& sign) {
    return !sign.value().empty() && std::ranges::none_of(kept.sign_infos(), [&](auto& other) {
      return other.key() == sign.key() && !other.value().empty();
    });
  };
  for (auto& sign : own.sign_infos())
    if (isLost(sign)) CClientSendMessage::SaveRoleSignStrValue(sign.key(), sign.value());
  for (const int32 npc : own.known_npcs())
    if (!Has(kept.known_npcs(), npc)) CClientSendMessage::SendRoleMeetNPC(npc);
}

}  // namespace

void NetDataMgr::HandleRoleBaseInfo(Shared<Proto::CS::RoleBaseInfoRes> reply) {
  if (!reply->has_role_info()) return;
  // Compared before processing, as that swaps the levels between record and message. Any
  // difference counts, a lower level too. Since change is false, RiseTo isn't run for this reply.
  const int32 level = RoleBaseInfo->level(), topLevel = RoleBaseInfo->top_level();
  const bool hasRisen = reply->role_info().level() != level || reply->role_info().top_level() != topLevel;
  ProcessRoleBaseInfo(*reply->mutable_role_info(), false);
  if (hasRisen) UpdateRoleAttrs();
}

void NetDataMgr::HandleRoleBaseChange(Shared<Proto::CS::RoleBaseInfoTrap> trap) {
  if (!trap->has_role_info()) return;
  const int32 level = RoleBaseInfo->level(), topLevel = RoleBaseInfo->top_level();
  const bool hasRisen = trap->role_info().level() != level || trap->role_info().top_level() != topLevel;
  ProcessRoleBaseInfo(*trap->mutable_role_info(), true);
  // With a lent role the levels in the trap aren't those that were applied, so neither attributes
  // nor the level page follow from them.
  if (!hasRisen || isLimitState) return;
  UpdateRoleAttrInLvUp();
  RoleLevelUpScreen::ShowInCity();
}

// Whoever hears of a change finds the record as it was before, as far as the order below says so. What is taken is
// missing in the message afterwards.
void NetDataMgr::ProcessRoleBaseInfo(RoleInfo& record, bool change) {
  // Comes first, so that all comparisons and swaps below work with the lent role's values.
  if (isLimitState) KeepLentRole(record);
  constexpr int32 kEnough = 10000;  // much is done for each level from the old to the new one
  record.set_level(std::clamp(record.level(), 0, kEnough));
  record.set_top_level(std::clamp(record.top_level(), 0, kEnough));
  RoleInfo& role = *RoleBaseInfo;
  // Must be read before the id is taken, after which both would seem to be the same role.
  const bool isAnother = role.id() != record.id();
  auto take = [&](std::initializer_list<int> fields) { Take(role, record, fields); };
  take({RoleInfo::kIdFieldNumber, RoleInfo::kDifficultyModeFieldNumber, RoleInfo::kUnlockJobsFieldNumber});
  // Copied instead of swapped, and set before the event, which reads it from the store.
  if (role.combat_power() != record.combat_power()) {
    role.set_combat_power(record.combat_power());
    SendRoleEvent(*this, "combat_power_changed");
  }
  if (record.has_guild_role_info()) {
    using Guild = Proto::Com::GuildRoleInfo;
    // Moves just these fields; whatever else the store knows of the guild role stays.
    Take(*role.mutable_guild_role_info(), *record.mutable_guild_role_info(),
         {Guild::kContributionFieldNumber, Guild::kSkillHpLevelFieldNumber, Guild::kSkillDamgageLevelFieldNumber,
          Guild::kSkillCritLevelFieldNumber, Guild::kSkillCritResisLevelFieldNumber,
          Guild::kSkillFullAttackLevelFieldNumber, Guild::kSkillFullResisLevelFieldNumber});
  }
  if (!record.name().empty()) {
    // An empty name leaves the known one. The red points are reset when a known name gives way to
    // another, not when the first name arrives.
    const std::string old = std::exchange(*role.mutable_name(), record.name());
    if (!old.empty() && old != role.name()) RedPointManager::Instance()->ResetRedPointManager();
  }
  take({RoleInfo::kShowEquipFieldNumber});

  // Has to be found out before the levels and experience are taken below, as the swap would turn
  // the comparison round.
  const bool hasLearnt = record.level() != role.level() || record.exp() != role.exp() ||
                         record.top_level() != role.top_level() || record.top_exp() != role.top_exp();
  if (isAnother)
    ClearOldCacheRoleInfo();                              // he hasn't grown out of the last one
  else if (hasLearnt && !OldCacheRoleInfo()->HasRisen())  // all that has grown is shown together
    OldCacheRoleInfo()->SetBeforeRoleBaseInfo();
  const bool hasRisen = role.level() < record.level() || role.top_level() < record.top_level();
  // Runs while RoleBaseInfo still holds the old level, from which RiseTo counts. A level of 0 on
  // either side means that there is nothing to compare: 29 to 30 is a rise, 0 to 30 isn't.
  if (change && role.level() != 0 && record.level() != 0 && hasRisen) RiseTo(record.level(), record.top_level());
  // RiseTo may have set both levels already; the experience that belongs to them comes here, along
  // with the diamonds.
  take({RoleInfo::kLevelFieldNumber, RoleInfo::kExpFieldNumber, RoleInfo::kTopLevelFieldNumber,
        RoleInfo::kTopExpFieldNumber, RoleInfo::kDiamondFieldNumber});
  ShowEverywhere<CommonDiamandChangeListen>(role.diamond());

  take({RoleInfo::kGoldFieldNumber, RoleInfo::kHunyuFieldNumber});
  ShowEverywhere<CommonGoldChangeListen>(role.gold());
  if (change) CityAreas::ShowGold();

  // A job of 0 tells nothing and must not wipe out the known one.
  if (record.role_job() != 0) role.set_role_job(record.role_job());
  if (isAnother) take({RoleInfo::kSkillTypeFieldNumber});  // later his skills tell it
  take({RoleInfo::kIsGmFieldNumber, RoleInfo::kIsAccountLockFieldNumber, RoleInfo::kIsChatLockFieldNumber,
        RoleInfo::kOfflineTimeFieldNumber, RoleInfo::kCreateRoleTimeFieldNumber, RoleInfo::kPowerFieldNumber,
        RoleInfo::kPowerTimeFieldNumber, RoleInfo::kBuyPowerCountFieldNumber, RoleInfo::kGuideInfoFieldNumber});
  if (isAnother) CurrentGuide = {};  // nothing that the last one has learnt is told of him
  std::vector<Shared<Proto::Com::GuideInfo>> guides;
  // These point into the store's own record and share its ownership, so they stay valid as long as
  // one of them is held.
  for (auto& guide : *role.mutable_guide_info()) guides.push_back({RoleBaseInfo, &guide});
  HandleGuideInfos(guides);

  take({RoleInfo::kEndlessCloisterLevelFieldNumber, RoleInfo::kEndlessTalentLevelFieldNumber,
        RoleInfo::kEndlessCloisterReceiveRewardCntFieldNumber,
        RoleInfo::kEndlessCloisterLastRefreshRewardTimeFieldNumber,
        RoleInfo::kEndlessCloisterTalentReceiveRewardCntFieldNumber,
        RoleInfo::kEndlessCloisterTalentLastRefreshRewardTimeFieldNumber});
  AddupTaskManager::Instance()->Record(AddupTaskType::ENDLESS, role.endless_cloister_level(), true);

  take({RoleInfo::kActiveDegreeInfoFieldNumber, RoleInfo::kSystemSetupFieldNumber, RoleInfo::kStrengthMasterFieldNumber,
        RoleInfo::kMoodDesFieldNumber, RoleInfo::kFeatFieldNumber, RoleInfo::kIsReceivedVipRewardFieldNumber,
        RoleInfo::kCanReceiveMorrowRewardFieldNumber, RoleInfo::kIsMorrowRewardReceivedFieldNumber,
        RoleInfo::kLDefaultComboIdFieldNumber, RoleInfo::kHDefaultComboIdFieldNumber, RoleInfo::kHpmaxOpenFieldNumber,
        RoleInfo::kBadgeFirstFieldNumber, RoleInfo::kBadgeSecondFieldNumber, RoleInfo::kCityFlagFieldNumber,
        RoleInfo::kMainCityAreaInfoFieldNumber, RoleInfo::kScrificeTimesFieldNumber, RoleInfo::kSaviorTimesFieldNumber,
        RoleInfo::kSaviorSacrificeRefreshTimeFieldNumber, RoleInfo::kGetSaviorSacrificePresentFieldNumber});
  // The client writes these. A change that was under way when it did would take its latest ones away again, as would a
  // login after a lost line, on which they may have gone.
  if (isAnother) take({RoleInfo::kKnownNpcsFieldNumber, RoleInfo::kSignInfosFieldNumber});
  // What the client holds wins, and the server fills the gaps: with A=1 here, A=2 and B=1 from the
  // server leave A=1 and add B=1.
  for (auto& sign : record.sign_infos())  // but the server notes some rewards there, whose answer may have been lost
    if (GetSignStrValueWithOutClear(sign.key()).empty()) SetSignStrValue(sign.key(), sign.value());
  // For the same role the two lists weren't swapped above, so record still shows what the server
  // has and can be compared with the client's.
  if (!isAnother && !change) NoteAgain(role, record);

  auto redPoints = RedPointManager::Instance();
  // Without this part the former counts stay; with it both maps are built anew, so types that are
  // no longer listed vanish.
  if (record.has_daily_level_info()) {
    const auto& daily = record.daily_level_info();
    DailyLevelEnterLimit = daily.pass_limit();
    DailyLevelCanEnter.clear();
    // Turns passes made into passes left, not below 0: with a limit of 3, one pass leaves 2 and
    // five leave 0. A type without a count gets no entry.
    for (auto& passes : daily.pass_cnt())
      DailyLevelCanEnter[Proto::CS::InstanceType(passes.key())] = std::max(0, daily.pass_limit() - passes.value());
    DailyLevelDifPass.clear();
    for (auto& most : daily.daily_level_max_diff())
      DailyLevelDifPass[Proto::CS::InstanceType(most.key())] = most.value();
    redPoints->CheckFunctionDailyRedPoint(FunctionType::WanFa);
  }
  take({RoleInfo::kCampFieldNumber, RoleInfo::kCampLevelFieldNumber, RoleInfo::kCampExpFieldNumber,
        RoleInfo::kLastCampGiftTimeFieldNumber});
  redPoints->CheckFunctionDailyRedPoint(FunctionType::MultiPlay);
  // Sent at the end, so that listeners find all fields of the record taken.
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_ServerRoleInfoChange, -1);
  TellOwned();
}

// Does what a rise brings while the change is being processed. Unlocks are looked up before the
// new level is written; the guide event, the icons and the red points come after it, so that they
// work with the new level.
void NetDataMgr::RiseTo(int32 level, int32 topLevel) {
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_ServerRoleLevelUp, -1);
  CheckLevelUnlock(level);
  // Kept before it is overwritten, as the loop below starts from it.
  const int32 known = RoleBaseInfo->level();
  RoleBaseInfo->set_level(level);
  RoleBaseInfo->set_top_level(topLevel);
  // Some stars and gifts wait for a level.
  RedPointManager::Instance()->CheckEquipSoulCoreCanUpgrade();
  for (bool isHigh : {false, true}) RedPointManager::Instance()->CheckFundReward(isHigh);
  TriggerGuideEvent(GuideStartType::GuideStartType_Level, std::to_string(level));
  if (auto city = GameUIRoots::Get<MainCityScreen>()) city->InitIcon();
  // Reports the functions of each level passed, not just the last: from 10 to 12 it asks for 11
  // and 12. Levels above MaxLevel are left out, and a rise of the top level alone reports nothing.
  for (int32 reached = known + 1; reached <= std::min(level, AppGlobal::MaxLevel); reached++)
    for (auto& function : DataManager::Instance()->GetUnlockFunctionsByRoleLevel({reached}))
      QevCollectClient::FunctionUnlock(1, function->function_id(), 1);
  // Outside the city the player's unit keeps its old level here.
  if (AppGlobal::m_MainPlayer && IsInCity()) AppGlobal::m_MainPlayer->roleInfo->SetLevel(level);
  SendRoleEvent(*this, "level_changed");
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::RedPoint_Refresh, 0, RedPointType::PAYSHOPSCREEN);
}

// Once the page of that level has been seen.
void NetDataMgr::ShowTopLevelRule() {
  constexpr const char* kShown = "FristShowTopLevelRule";
  // Needs the main city, a top level above 0 and the maximum level. A rise still waiting in the
  // old cache puts the rule off until a later call.
  if (!GameAppStateManager::IsIn(GameAppState::MainCity) || RoleBaseInfo->top_level() <= 0 ||
      RoleBaseInfo->level() < AppGlobal::MaxLevel || OldCacheRoleInfo()->HasRisen())
    return;
  // The note under this key keeps the dialog from coming up again once it has a value.
  if (GetSignStrValue(kShown).empty()) GameUIRoots::ShowHelperDialog("16");
  CClientSendMessage::SaveRoleSignStrValue(kShown, "1");
}

void NetDataMgr::SetSignStrValue(const std::string& key, const std::string& value) {
  auto& signs = *RoleBaseInfo->mutable_sign_infos();
  // Reuses the entry of that key or adds one, so a key that is set again doesn't gain a second
  // entry.
  auto sign = std::ranges::find(signs, key, &Proto::Com::SignStrValue::key);
  auto& kept = sign == signs.end() ? *signs.Add() : *sign;
  kept.set_key(key);
  kept.set_value(value);
}

// The tag names job and skill type as well, so the same step can be rewarded for each build: job
// 2, skill type 1, order 3 and progress 40 give "RC_REWARD_2_1_3_40".
std::string NetDataMgr::RewardTag(int32 order, int32 progress) {
  auto store = Store();
  return "RC_REWARD_" + std::to_string(store->RoleJobId()) + "_" + std::to_string(store->JobSkillType()) + "_" +
         std::to_string(order) + "_" + std::to_string(progress);
}

void NetDataMgr::HandGetAwardRes(Shared<Proto::CS::GetAwardRes> reply) {
  // A refused reward leaves no note, so it isn't marked as received.
  if (!reply->success()) return;
  const std::string tag = RewardTag(reply->order(), reply->pregress());
  // Noted before the red points are checked and the page is told, so that both come after the
  // reward is marked.
  CClientSendMessage::SaveRoleSignStrValue(tag, "1");
  RedPointManager::Instance()->CheckRcConfig_RedPoint();
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::RCGetRewardRes, 0);
}
