// Attributes and combat power of the role, and small changes of it that the server tells.
#include "account/ProxyUser.h"
#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/entries/EntryMgr.h"
#include "battle/unit/FightForce.h"
#include "battle/unit/RoleAttrLayer.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "com/com_social.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/QevPlayerPrefs.h"
#include "core/UIMsg.h"
#include "core/ex/Parse.h"
#include "cs/cs_role.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_job_change.pb.h"
#include "data/data_rune.pb.h"
#include "data/data_soulcore.pb.h"
#include "features/challenges/camps/CampScreen.h"
#include "features/city/MainCityScreen.h"
#include "features/friends/FriendScreen.h"
#include "features/guide/CampSelectMgr.h"
#include "features/items/GetItemScreen.h"
#include "features/items/RoleBagItemVo.h"
#include "features/session/InCity.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/SoulCoreUtils.h"
#include "net/NetDataMgr.h"
#include "net/TextKey.h"
#include "net/records/SoulCores.h"
#include "net/send/Quests.h"
#include "ui/GameUIRoots.h"
#include "ui/UISuspendTextMgr.h"

// Named only as a template argument of Open, so the declaration is enough here.
class CampTipsScreen;
using namespace Proto::CS;

// ---- Attributes

Proto::Com::RoleAttrLayer NetDataMgr::RoleAttrInfo() const { return BaseSumLayer(*RoleAttackInfo); }

// Jobs get their entry when HandleRoleGetAttrLayerByJobRes stores an answer; ask the server first
// for a job that has none.
Shared<Proto::Com::RoleAttrInfo> NetDataMgr::GetAttrInfoByJob(int32 jobId) { return dicRoleJobAttackInfos.Or(jobId); }

void NetDataMgr::HandleRoleAttackInfo(Shared<RoleAttrInfosRes> reply) {
  ProcessRoleAttrInfo(reply->role_attr_info(), false);
  ProcessRoleEntryInfo(reply->role_entry_info());
}

void NetDataMgr::HandleRoleAttackChange(Shared<RoleAttrInfoTrap> trap) {
  // The flag is true only in the city with its main screen present; the full reply in
  // HandleRoleAttackInfo passes false.
  ProcessRoleAttrInfo(trap->role_attr_info(), IsInCity() && GameUIRoots::Get<MainCityScreen>());
  ProcessRoleEntryInfo(trap->role_entry_info());
}

void NetDataMgr::HandleRoleGetAttrLayerByJobRes(Shared<RoleGetAttrLayerByJobRes> reply) {
  // Points into the reply and shares its ownership, so nothing is copied. A later answer for the
  // same job replaces the entry.
  dicRoleJobAttackInfos[reply->job_id()] = {reply, reply->mutable_role_attr_info()};
}

// ---- Combat power

int32 NetDataMgr::FightLevel() { return FightForce(); }

// Adds four parts: equipment with runes, soul cores on skills, entries and the base values of the
// role. Fractional parts are made whole one by one before adding, so converting the total once
// instead could change the result.
int32 NetDataMgr::FightForce() {
  return GetEquipAndRuneFightLevel(EquipsOnBody()) + GetSoulCoreFightLevel() + ToInt(EntryMgr()->fightLevel) +
         ToInt(Ex::CalculateRoleBaseFightValue(*RoleBaseInfo));
}

int32 NetDataMgr::GetEquipAndRuneFightLevel(const Map<uint64, Shared<RoleBagItemVo>>& pieces) {
  float sum = 0;
  // Adds onto sum by reference, so fractions carry over from piece to piece and are made whole
  // only at the end.
  for (auto& [id, piece] : pieces) Ex::CalculateEquipFightLevel(piece->eInfo.Get(), piece->eData, sum, true);
  return ToInt(sum);
}

// Takes nothing off for runes: the result equals that of GetEquipAndRuneFightLevel.
int32 NetDataMgr::GetEquipFightVal(const Map<uint64, Shared<RoleBagItemVo>>& pieces) {
  return GetEquipAndRuneFightLevel(pieces);
}

// Walks the cores placed on skills and looks each up in the bag; a core that the bag doesn't hold
// adds nothing.
int32 NetDataMgr::GetSoulCoreFightLevel() {
  int32 sum = 0;
  for (auto& [id, place] : SoulCoresOnSkills())
    if (auto core = SoulCoreBagitems().Or(id)) sum += Ex::GetSoulCoreFightLevel(core->sInfo.Get(), core->sData);
  return sum;
}

// Works from weights in the global table and isn't part of FightForce, which uses
// GetSoulCoreFightLevel. Say the qualities are "100,200,300", a level is worth 10, a star 50 and a
// skill level 20: a core of quality 2, level 5 and 3 stars with one open skill of level 2 gives
// 200 + 50 + 150 + 40 = 440.
int32 NetDataMgr::GetSoulCoreFightForce() {
  auto tables = DataManager::Instance();
  auto value = [&](GlobalType type) { return Ex::ParseInt(tables->GetGlobalValue(type, "")); };
  const auto ofQualities = Ex::SplitToListInt(tables->GetGlobalValue(GlobalType::SoulCoreQuality, ""), ',');
  const int32 ofLevel = value(GlobalType::SoulCoreLevel), ofStar = value(GlobalType::SoulCoreStat),
              ofSkillLevel = value(GlobalType::SoulCoreSkillLevel);
  int32 sum = 0;
  for (auto& [id, place] : SoulCoresOnSkills()) {
    auto core = SoulCoreBagitems().Or(id);
    if (!core) continue;
    // Qualities count from 1, the list from 0. Quality 0 becomes a huge unsigned number, so the
    // one test below covers both ends of the range.
    const size_t quality = static_cast<size_t>(core->sData->quality() - 1);
    if (quality < ofQualities.size()) sum += ofQualities[quality];
    sum += core->sInfo->Lv * ofLevel + core->sInfo->StarLv * ofStar;
    // A slot counts only if it has a skill and the core has reached the slot's star.
    for (auto& slot : SoulCoreUtils::SkillSlots(*core->sData, *core->sInfo))
      if (slot.skill && core->sInfo->StarLv >= slot.star) sum += ofSkillLevel * slot.skill->lv;
  }
  return sum;
}

// The runes' share alone, from both links of each piece. A place whose rune id has no table row is
// passed over.
int32 NetDataMgr::GetRuneFightVal(const Map<uint64, Shared<RoleBagItemVo>>& pieces) {
  float sum = 0;
  for (auto& [id, piece] : pieces)
    for (auto* link : {&piece->eInfo->equip_grow_info().runelink1(), &piece->eInfo->equip_grow_info().runelink2()})
      for (auto& place : *link)
        if (auto rune = DataManager::Instance()->GetRuneInfo(place.runeid())) Ex::CalculateStoneValue(rune, sum);
  return ToInt(sum);
}

// ---- Small changes

void NetDataMgr::HandleRoleSocialInfoTrap(Shared<RoleSocialInfoTrap> trap) {
  // Only these two fields are taken over; the rest of RoleSocialInfo stays as it was.
  RoleSocialInfo->set_guild_id(trap->role_social_info().guild_id());
  RoleSocialInfo->set_friend_mask(trap->role_social_info().friend_mask());
  const int32 mask = RoleSocialInfo->friend_mask();
  // Each bit raises one mark: a mask of 10 (8 + 2) marks applications and the friend list. A bit
  // that is 0 doesn't clear its mark.
  if (mask & 1) FriendScreen::SetNew(FriendScreen::S_BFirendPowerHaveNew, true);
  if (mask & 2) FriendScreen::SetNew(FriendScreen::S_BFirendListHaveNew, true);
  if (mask & 4) FriendScreen::SetNew(FriendScreen::S_BFirendBlackHaveNew, true);
  if (mask & 8) FriendScreen::SetNew(FriendScreen::S_BFirendApplyHaveNew, true);
}

// A text that begins with "pop" comes as a dialog.
void NetDataMgr::HandleCommonEventTrap(Shared<RoleCommonEventTrap> trap) {
  // The prefix is tested first and cut off: "popHello" opens a dialog with "Hello". The two crit
  // codes are held back only as floating tips, so with that prefix they would still open a dialog.
  const std::string text = GetUIText(TextKey(trap->tips_code()));
  if (text.starts_with("pop"))
    GameUIRoots::ShowDefDialog(text.substr(3));
  else if (trap->tips_code() != TC_TipsStrengthCrit && trap->tips_code() != TC_TipsRefineCrit)
    UISuspendTextMgr::PushCommonTipText(text, false);
}

void NetDataMgr::HandleSwitchDifficultyRes(Shared<SwitchDifficultyRes> reply) {
  // Set before the message goes out, so that listeners already read the new mode.
  RoleBaseInfo->set_difficulty_mode(reply->difficulty_id());
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Difficulty_Switch, 0, reply);
}

void NetDataMgr::HandleUnlockJobTrap(Shared<UnlockJobTrap> trap) {
  auto& jobs = *RoleBaseInfo->mutable_unlock_jobs();
  // Keeps the job from being listed twice if the trap comes again; the dialog is shown each time.
  if (!Has(jobs, trap->job_id())) jobs.Add(trap->job_id());
  auto row = DataManager::Instance()->GetJobChangeById(trap->job_id());
  // A job without a table row is still announced, with an empty name.
  const std::string name = row ? GetUIText(row->job_name()) : "";
  GameUIRoots::ShowDialogEx(GetUIText("uiPopDialogTips"), GetUIText("UITips_UnlockNewJob", {name}), PopDlgStyle::PS_YES,
                            nullptr);
}

void NetDataMgr::HandleRoleSwitchCityRes(Shared<RoleSwitchCityRes> reply) {
  // Stored before GoToCity, so that what runs on entering reads the new city.
  RoleBaseInfo->set_city_flag(reply->city_flag());
  GameAppStateManager::GoToCity();
}

// ---- Camp

int32 NetDataMgr::MyCamp() const { return RoleBaseInfo->camp(); }

void NetDataMgr::HandleRoleSwitchCamp(int32 camp) {
  // Must come before set_camp, as it reports the old camp together with the new one.
  QevCollectClient::CampChangeEvent(RoleBaseInfo->camp(), camp);
  RoleBaseInfo->set_camp(camp);
  CClientSendMessage::SendQuestInfoListReq();  // the camp has quests of its own
  // The key ends in the role's id, so roles on the same device keep separate entries.
  QevPlayerPrefs::Instance()->SetInt(CampSelectMgr::RoleCampKey() + std::to_string(RoleBaseInfo->id()), camp);
  if (IsInCity()) GameUIRoots::Open<CampTipsScreen>();
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_CampSelectSucceed, 0);
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_ServerRoleInfoChange, 0.5f);
}

void NetDataMgr::HandleRoleGetCampDayGiftRes(const Map<int32, int32>& gift, int64 time) {
  // CheckCampRewardRedPoint compares this time with today; it is set before Update so that the
  // screen no longer sees the gift as open.
  RoleBaseInfo->set_last_camp_gift_time(static_cast<int32>(time));
  GetItemScreen::ShowGetItems(gift, "uiAchObtainTips");
  if (auto screen = GameUIRoots::Get<CampScreen>()) screen->Update();
}

// Compares day numbers, not hours passed: a gift taken late on one day is due again when the next
// day begins. The present day comes from the server's time.
bool NetDataMgr::CheckCampRewardRedPoint() {
  return Ex::Convert2DayIndex(RoleBaseInfo->last_camp_gift_time()) <
         Ex::Convert2DayIndex(ProxyUser::Instance()->ServerTime());
}

// Goes through GetRewardShow, so an empty gift opens nothing, while the daily camp gift above
// calls ShowGetItems directly.
void NetDataMgr::HandelGetSaviorSacrificeGiftRes(const Map<int32, int32>& gift) { GetRewardShow(gift); }
