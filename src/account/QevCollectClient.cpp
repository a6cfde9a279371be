/*
 * Turns events of the game into numbered reports for statistics. The public methods gather named
 * values and hand them to Report, many level events by way of ReportLevel, which can drop them.
 * Report adds version, device, account and role, then gives the record to Analytics or has Post
 * sign and send it. The one instance holds what must outlast a call: the scene and its time, the
 * state on entering a level, the bell and the last list of tasks. Guide steps are remembered among
 * the role's signs instead.
 */
#include "account/QevCollectClient.h"

#include <map>

#include "account/AccountSystem.h"
#include "account/Identity.h"
#include "account/PlatformInteraction.h"
#include "account/ProxyUser.h"
#include "account/collect/QevCollectCodes.h"
#include "account/collect/QevCollectPostCache.h"
#include "app/GameCommon.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "com/com_role.pb.h"
#include "core/QevPlayerPrefs.h"
#include "core/encoding/Digest.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_instance.pb.h"
#include "data/data_monster_property.pb.h"
#include "data/data_transactions.pb.h"
#include "db/db_game.pb.h"
#include "engine/platform/Analytics.h"
#include "engine/scene/Device.h"
#include "engine/scene/Time.h"
#include "engine/web/WebRequest.h"
#include "net/Json.h"
#include "net/NetDataMgr.h"
#include "net/send/Roles.h"
#include "net/web/WebServices.h"

namespace {

using Record = QevCollectClient::Record;
using Records = QevCollectClient::Records;

// ---- Sending

std::string Json(const Boxed& value);

// Works hand in hand with the overload for a single value, which calls back here for the items of
// a list, so records can be nested. An empty record gives "{}".
std::string Json(const Record& record) {
  std::string text;
  for (auto& [key, value] : record) text += (text.empty() ? "" : ",") + ToJson(key) + ":" + Json(value);
  return "{" + text + "}";
}

// Tries the types one after the other. A value of none of them becomes null without a warning, so
// a new type needs a branch here or must be turned into text first, as Report does with the time.
std::string Json(const Boxed& value) {
  if (auto number = value.As<int32>()) return std::to_string(*number);
  if (auto flag = value.As<bool>()) return *flag ? "true" : "false";
  if (auto text = value.As<std::string>()) return ToJson(std::string(*text));
  auto list = value.As<Records>();
  if (!list) return "null";
  std::string items;
  for (auto& item : *list) items += (items.empty() ? "" : ",") + Json(item);
  return "[" + items + "]";
}

// Text goes without quotes and escapes, everything else as it stands in the JSON. The signature is
// built from this form.
std::string Plain(const Boxed& value) {
  auto text = value.As<std::string>();
  return text ? std::string(*text) : Json(value);
}

// Signed over all values, in the order of their names.
void Post(const std::string& url, const Record& record) {
  // A std::map, because its order by key decides the order in which the values are joined. With b
  // = 2 and a = "x" the text to sign begins with "x2"; the names themselves are not part of it.
  std::map<std::string, Boxed> sorted;
  for (auto& [key, value] : record) sorted[key] = value;
  std::string signature;
  for (auto& [key, value] : sorted) signature += Plain(value);
  // Added after the loop, so the hash doesn't cover itself.
  sorted["hash"] = Md5Text(signature + WebServices::Get().CollectKey);
  // Copied back because Json takes a Record and not a std::map.
  Record signedRecord;
  for (auto& [key, value] : sorted) signedRecord[key] = value;
  auto request = WebRequest::PostBytes(url, Json(signedRecord));
  request->timeout = 10;
  // Nothing here waits for the answer, so the caller doesn't learn whether the report arrived.
  request->Send();
}

std::string RoleId() {
  const uint64 role = AccountSystem::Instance()->accountData().role_id();  // the last one, before he chooses another
  constexpr uint64 kMadeHere = 11;  // ids that no server has given begin there: IdGenerater.cpp
  // Having no role and having one made on the device look alike in a report: both are "-1".
  return role == 0 || role == kMadeHere ? "-1" : std::to_string(role);
}

std::string NameOfTransaction(const Data::Transactions& row) { return GetUIText(row.name()); }

// The part that both billing reports share. Each adds the place itself, one as billing_position
// and the other as pay_position.
Record Goods(const Data::Transactions& row) {
  return {{"product_id", row.id()}, {"pay_amount", row.price()}, {"payment_name", NameOfTransaction(row)}};
}

}  // namespace

// Values go in by layers, and a later one replaces an earlier one of the same name: first opc,
// then the caller's record, then the common values. A caller therefore can't set a name such as
// "deviceid" or "os" itself, as it is overwritten below.
void QevCollectClient::Report(int32 code, const Record& record) {
  const bool isOfVersions = code == 5808 || code == 5809;  // the collector knows these by their names alone
  Record all;
  if (!isOfVersions) all["opc"] = std::to_string(code);
  for (auto& [key, value] : record) all[key] = value;
  all["gameversionid"] = CommonUtil::GetGameVersion();
  const int64 now = DateTime::UtcNow() - DateTime(1970, 1, 1);
  // Half a second is added before the division, which rounds to the nearest second instead of
  // down: 10.6 s becomes 11 and 10.4 s becomes 10.
  all["clienttime"] = std::to_string((now + DateTime::kTicksPerSecond / 2) / DateTime::kTicksPerSecond);
  all["deviceid"] = CommonUtil::GetReallyDeviceId();
  all["device"] = Device::model;
  all["os"] = Device::operatingSystem;
  all["userid"] = all["playerid"] = RoleId();
  all["osplatform"] = "Linux";

  const int32 channel = CommonUtil::GetChannelID(), server = CommonUtil::GetServerID();
  const std::string account = ProxyUser::Instance()->AccountID();
  // The two routes differ in names and in types: Analytics gets partner_id and server_id as
  // numbers, the post gets partnerid and serverid as text. A change to one route has to leave the
  // names of the other alone.
  if (route == Route::Analytics) {
    all["partner_id"] = channel;
    all["server_id"] = server;
    all["login_account_id"] = account;
    return Analytics::Get().Track(NameOf(QEV_COLLECT_OPC{code}), all);
  }
  all["partnerid"] = std::to_string(channel);
  all["serverid"] = std::to_string(server);
  all["accountid"] = account;
  const std::string url = ProxyUser::GetServerUrl(GameCommon::isPrd()).Or("Qev2CollectUrl");
  // Without an address the report is dropped and not kept for later.
  if (!url.empty()) Post(url, all);
}

// ---- Start and login

void QevCollectClient::LoginDevice() {
  QevCollectPostCache::Instance();  // takes over what the last run couldn't send
  // Set before the first report, so that Analytics already has the device's id when that one
  // comes.
  Analytics::Get().distinctId = CommonUtil::GetReallyDeviceId();
  Report(5000);
}
// Tells Analytics whose events follow. The playerid inside a report doesn't depend on it but comes
// from RoleId.
void QevCollectClient::LoginRole(const std::string& roleId) { Analytics::Get().accountId = roleId; }
void QevCollectClient::LogoutRole() { LoginRole(""); }
void QevCollectClient::Loading100(int32 percent) { Report(5021, {{"percent", percent}}); }
void QevCollectClient::EnterLoginScreen() { Report(5022); }
void QevCollectClient::RegistAccout(const std::string& account) { Report(5023, {{"accoutid", account}}); }
void QevCollectClient::EnterRoleScreen() { Report(5024); }
void QevCollectClient::Enter1001() { Report(5025); }

// ---- Progress

// What has been reported stands among the role's signs at the server.
void QevCollectClient::UpdateGuideStep(GuideStepCollect step) {
  const auto number = static_cast<int32>(step);
  const std::string sign = "GuideStep" + std::to_string(number);
  // Any text in the sign counts as reported: step 101003 goes out only while "GuideStep101003" is
  // empty. The number is thus part of a saved key, and changing it would make the step count as
  // new.
  if (!Store()->GetSignStrValue(sign).empty()) return;
  CClientSendMessage::SaveRoleSignStrValue(sign, "True");
  Report(5207, {{"guide_id", number}});
}

static void ReportStep(const Map<int32, int32>& steps, int32 key) {
  // A key that isn't in the table belongs to no guide step and is passed over.
  if (auto* step = steps.Find(key)) QevCollectClient::UpdateGuideStep(static_cast<GuideStepCollect>(*step));
}

void QevCollectClient::GuideStepFromLevel(int32 difficulty, int32 instanceid) {
  // From level to step: 1011 on difficulty 1 reports step 101103, while on another difficulty it
  // reports nothing.
  static const Map<int32, int32> steps = {{1001, 101003}, {1011, 101103}, {1012, 101201}, {1013, 101301},
                                          {1014, 101401}, {1015, 101501}, {1021, 101601}, {1022, 101606},
                                          {1023, 101701}, {1024, 101705}, {1025, 101709}};
  if (difficulty == 1) ReportStep(steps, instanceid);
}
void QevCollectClient::GuideStepFromBossStart(int32 difficulty, int32 instanceid) {
  // Has fewer levels than the table above, as 1001, 1011 and 1013 have no step for their boss.
  // Level 1012 has both: 101201 there and 101204 here.
  static const Map<int32, int32> steps = {{1012, 101204}, {1014, 101403}, {1015, 101502}, {1021, 101602},
                                          {1022, 101607}, {1023, 101702}, {1024, 101706}, {1025, 101710}};
  if (difficulty == 1) ReportStep(steps, instanceid);
}
void QevCollectClient::GuideStepFromPlot(int32 dialog) {
  // Goes by the dialog alone, so the difficulty plays no part.
  static const Map<int32, int32> steps = {{1120030, 101203}, {1130020, 101302}, {5000080, 101507}};
  ReportStep(steps, dialog);
}
void QevCollectClient::GuideStepFromMonsterDie(Handle<UnitMonsterInfo> info) {
  constexpr int32 kTeacher = 10003010;
  // A missing info and any other monster end here. The event below goes to the platform and not
  // through Report.
  if (!info || info->monsterProperty->id() != kTeacher) return;
  PlatformInteraction::Instance()->SendGameEvent("boss_battle_guide2");
}
void QevCollectClient::UpdateTeachingGuide(int32 guide) { Report(5208, {{"teaching_id", guide}}); }
void QevCollectClient::FunctionUnlock(int32 kind, int32 function, int32 difficulty) {
  Report(5201, {{"functype", kind}, {"funcvalue", function}, {"diffcult", difficulty}});
}

void QevCollectClient::UnlockedTasks(int32 kind, Records quests) {
  // A short form of the list for comparison: kind 2 with tasks 101 and 102 gives "2:,101,102". The
  // order counts, so the same tasks in another order are a new list.
  std::string tasks = std::to_string(kind) + ":";
  for (auto& quest : quests) tasks += "," + Plain(quest.Or("task_id"));
  // The exchange stores the new text while comparing it with the old one, so a repeated call sends
  // nothing. Only the last list is remembered: A, B and A again are three reports. The quests may
  // be moved away here because the loop above is done with them.
  if (std::exchange(Instance()->lastTasks_, tasks) != tasks)
    Report(5202, {{"task_type", kind}, {"task_list", std::move(quests)}});
}

void QevCollectClient::UpBattlePassTasks(int32 season, const std::vector<int32>& quests) {
  Records tasks;
  for (int32 quest : quests) tasks.push_back({{"task_id", quest}, {"task_type", "赛季任务"}});
  Report(5704, {{"season_id", season}, {"task_info", std::move(tasks)}});
}

void QevCollectClient::CampChangeEvent(int32 oldCamp, int32 newCamp) {
  // An old camp of 0 or less means that there was none. That first choice is an event of its own,
  // 5403, and the platform hears of it too; a later change is 5404 with both camps.
  if (oldCamp > 0) return Report(5404, {{"oldcamptype", oldCamp}, {"newcamptype", newCamp}});
  Report(5403, {{"camptype", newCamp}});
  PlatformInteraction::Instance()->SendGameEvent("select_camp");
}

// ---- Where players are

void QevCollectClient::SceneDuration(SceneDurationQevType scene) {
  auto client = Instance();
  // The new scene, the zero and the start time are stored before the early return below, so the
  // new scene is counted even when there is nothing to say about the old one.
  const auto old = std::exchange(client->scene_, scene);
  const int32 seconds = std::exchange(client->duration_, 0);
  client->since_ = Time::unscaledTime;
  // No report comes for the first scene, nor for a stay in which Update hasn't counted a full
  // second.
  if (old == SceneDurationQevType::None || seconds <= 0) return;
  Report(5011,
         {{"scenetype", static_cast<int32>(old)}, {"newscenetype", static_cast<int32>(scene)}, {"time", seconds}});
}

void QevCollectClient::Update() {
  constexpr int32 kLongest = 300;  // s, then it is reported and counted anew
  if (scene_ == SceneDurationQevType::None) return;
  // Worked out from the start each time and not summed up, so the fractions that the cast drops
  // don't add up to an error.
  duration_ = static_cast<int32>(Time::unscaledTime - since_);
  // Passing the same scene again reports it as both old and new and starts the count at zero. A
  // stay of 700 s thus gives about 300, 300 and, on leaving, 100.
  if (duration_ >= kLongest) SceneDuration(scene_);
}

void QevCollectClient::OpenScreen(QevCollectOpenScreenType screen) {
  Report(5206, {{"eventtype", static_cast<int32>(screen)}});
}
void QevCollectClient::OpenFriendsUI() { Report(5400); }

// ---- Levels

void QevCollectClient::ReportLevel(int32 code, int32 levelid, const std::string& spaceId, int32 difficulty,
                                   const Record& rest) {
  // While LevelRank isn't 0, the events that pass through here are dropped. LevelEventExit makes
  // the same check itself, because it calls Report directly.
  if (Store()->LevelRank != 0) return;
  Record record = {
      {"instanceid", levelid}, {"instancespaceid", spaceId.empty() ? "0" : spaceId}, {"diffcult", difficulty}};
  // Comes after the three common values, so an entry in rest with the same name replaces them.
  for (auto& [key, value] : rest) record[key] = value;
  Report(code, record);
}

static int32 ChapterType(int32 instance, int32 difficulty) {
  auto row = DataManager::Instance()->GetInstByIdByDiff(instance, difficulty);
  // A level without a row is reported with type 0.
  return row ? row->chapter_type() : 0;
}

void QevCollectClient::LevelEventEnter(int32 instanceId, const std::string& spaceId, const std::string& oldSpaceId,
                                       int32 difficulty, int32 state) {
  auto client = Instance();
  // Kept for the later reports of this level: the exit, the tomb and the bell send the state as
  // lventerstate. The bell is cleared as well, or one rung in an earlier level would count for
  // this one. Both happen even if ReportLevel then drops the event.
  client->enterState_ = std::to_string(state);
  client->hasRungBell_ = false;
  auto store = Store();
  ReportLevel(5300, instanceId, spaceId, difficulty,
              {{"chaptertype", ChapterType(instanceId, difficulty)},
               {"combatpower", store->FightForce()},
               {"oldenterid", oldSpaceId},
               {"rolejob", store->RoleJob()},
               {"skillLinks", NetDataMgr::skillLinkToSimpleFormat(store->SkillLinkDic())},
               {"soulLinks", NetDataMgr::SoulLinkToSimpleFormat(store->SoulCoresOnSkills())},
               {"state", state}});
}
// The record is taken by value, as two more entries are written into it.
void QevCollectClient::LevelEventExit(Record level) {
  if (Store()->LevelRank != 0) return;
  auto client = Instance();
  // Reads the mark and clears it in one go, so a further exit without a new bell says "0".
  level["iscallbell"] = std::exchange(client->hasRungBell_, false) ? "1" : "0";
  level["lventerstate"] = client->enterState_;
  Report(5301, level);
}
void QevCollectClient::ExitLevel(int32 levelid, const std::string& spaceId, int32 difficulty, int32 chapterType) {
  ReportLevel(5302, levelid, spaceId, difficulty, {{"chaptertype", chapterType}});
}
void QevCollectClient::PickCollection(int32 levelid, const std::string& spaceId, int32 difficulty, int32 type,
                                      int32 luckTime, int32 treasures) {
  ReportLevel(5303, levelid, spaceId, difficulty,
              {{"collecttype", type}, {"lucktime", luckTime}, {"treasurenum", treasures}});
}
void QevCollectClient::RefreshLucky(int32 levelid, const std::string& spaceId, int32 difficulty, int32 type,
                                    int32 index, int32 treasures) {
  ReportLevel(5304, levelid, spaceId, difficulty,
              {{"collecttype", type}, {"luckindex", index}, {"treasurenum", treasures}});
}
void QevCollectClient::GetLuckyReward(int32 levelid, const std::string& spaceId, int32 difficulty, int32 type,
                                      int32 index, int32 times) {
  ReportLevel(5305, levelid, spaceId, difficulty,
              {{"collecttype", type}, {"luckindex", index}, {"multiplication", times}});
}
void QevCollectClient::QevcTreasureBoss(int32 levelid, const std::string& spaceId, int32 difficulty, int32 type,
                                        int32 state, int32 treasures) {
  ReportLevel(5306, levelid, spaceId, difficulty,
              {{"numbertype", type}, {"treasurestate", state}, {"treasurenum", treasures}});
}
void QevCollectClient::CallingTomb(int32 levelid, const std::string& spaceId, int32 difficulty, int32 state,
                                   int32 treasures) {
  // The state is the one that LevelEventEnter stored, so entering must have been reported before.
  ReportLevel(5307, levelid, spaceId, difficulty,
              {{"lventerstate", Instance()->enterState_}, {"cttriggerstate", state}, {"treasurenum", treasures}});
}
void QevCollectClient::CallingBell(int32 levelid, const std::string& spaceId, int32 difficulty, int32 treasures) {
  // LevelEventExit later turns this mark into iscallbell. It is set even when ReportLevel sends
  // nothing.
  Instance()->hasRungBell_ = true;
  ReportLevel(5308, levelid, spaceId, difficulty,
              {{"lventerstate", Instance()->enterState_}, {"treasurenum", treasures}});
}
// Goes straight to Report, as does the duration below, so LevelRank doesn't hold it back.
void QevCollectClient::UpdateBossBattleStart(int32 difficulty, int32 instanceid) {
  Report(5806, {{"diff", difficulty}, {"instanceid", instanceid}});
}
void QevCollectClient::UpdateInstanceBossFightDuration(int32 difficulty, int32 instanceId, int32 seconds, bool isWon) {
  Report(5807, {{"diff", difficulty}, {"instanceid", instanceId}, {"time", seconds}, {"iswin", isWon}});
}

// ---- Modes

void QevCollectClient::RankGameEndSummary(int32 instanceId, bool isAlive, int32 members, int32 battleTime) {
  // The cast makes the flag 1 or 0. Without it Json would write true or false, as it does for
  // iswin in the reports of boss fights.
  Report(5700, {{"geinstanceid", instanceId},
                {"gestate", static_cast<int32>(isAlive)},
                {"gemembernum", members},
                {"gebattletime", battleTime}});
}
void QevCollectClient::PvpGameEndSummary(int32 mode, bool isWon, int32 members, int32 battleTime, int32 camp,
                                         Records skills) {
  // The skills are records themselves and end up as a JSON array inside this one. They are moved,
  // so the parameter is empty of use afterwards.
  Report(5701, {{"pgemode", mode},
                {"gestate", static_cast<int32>(isWon)},
                {"gemembernum", members},
                {"gebattletime", battleTime},
                {"teamcamp", camp},
                {"rolepvpdata", std::move(skills)}});
}
void QevCollectClient::RushGameEndSummary(int32 difficulty, int32 state, int32 members, int32 battleTime, bool isHost,
                                          int32 layer) {
  Report(5702, {{"rgedifficulty", difficulty},
                {"gestate", state},
                {"gemembernum", members},
                {"gebattletime", battleTime},
                {"ishost", static_cast<int32>(isHost)},
                {"passlayer", layer}});
}
void QevCollectClient::TeamBattleGameEndSummary(int32 type, bool isWon, int32 members, int32 battleTime) {
  Report(5703, {{"tgedifficulty", type},
                {"gestate", static_cast<int32>(isWon)},
                {"gemembernum", members},
                {"gebattletime", battleTime}});
}
void QevCollectClient::UpdateCOGEnterCount(int32 instanceId) { Report(5801, {{"instanceid", instanceId}}); }
void QevCollectClient::UpdateCOGFinishCount(int32 instanceId, bool isWin, int32 seconds) {
  Report(5802, {{"instanceid", instanceId}, {"time", seconds}, {"iswin", isWin}});
}

// ---- Shops and events

void QevCollectClient::UpdateProduceStartOrderCount(QevCollectBillingEntrance place, int32 transaction) {
  auto row = DataManager::Instance()->GetTransactionById(transaction);
  // An unknown transaction isn't reported at all, since its id, price and name all come from the
  // row.
  if (!row) return;
  Record record = Goods(*row);
  record["billing_position"] = static_cast<int32>(place);
  Report(5604, record);
}
void QevCollectClient::UpdateBillingDisplay(QevCollectBillingEntrance place, const std::vector<int32>& transactions) {
  Records goods;
  for (int32 id : transactions) {
    auto row = DataManager::Instance()->GetTransactionById(id);
    // emplace_back returns the record just added, so the place can be written into it at once. An
    // id without a row is left out of the list, but the report is still sent, even if no goods
    // remain.
    if (row) goods.emplace_back(Goods(*row))["pay_position"] = static_cast<int32>(place);
  }
  Report(5607, {{"billing_position", static_cast<int32>(place)}, {"billing_list_info", std::move(goods)}});
}
void QevCollectClient::UpdateRecommendShopShowCount(const std::vector<std::pair<int32, std::string>>& goods) {
  // An empty list sends nothing here, unlike in UpdateBillingDisplay.
  if (goods.empty()) return;
  Records list;
  for (auto& [id, name] : goods) list.push_back({{"goodid", id}, {"goodname", name}});
  Report(5805, {{"recommend_gift_list", std::move(list)}});
}
void QevCollectClient::UpdateNewPlayerLoginShowCount() { Report(5800); }
void QevCollectClient::UpdatePassportShowCount() { Report(5803); }
void QevCollectClient::UpdateEventShowCount(const std::string& title) { Report(5804, {{"activity_title", title}}); }
// Goes out without "opc", as does the click below, because Report leaves it out for these two
// codes.
void QevCollectClient::UpdateVersionActivityShow() { Report(5808); }
void QevCollectClient::UpdateVersionActivityBtnClick() { Report(5809); }
