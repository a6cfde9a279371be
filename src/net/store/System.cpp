/*
 * Keeps the server's clock and converts its times, checks local tables against the server's
 * digests, and handles notices, kicks and setting replies. Time sync stores the zone that the
 * conversion functions read later, so before the first sync they assume zone 8. The digest check
 * collects all outdated or unloadable tables into one request. Notices go to the broadcast queue,
 * while a kick becomes a tip or a dialog depending on where the role is.
 */
#include "account/ProxyUser.h"
#include "app/GameAppStateManager.h"
#include "com/com_role.pb.h"
#include "content/GlobalCfg.h"
#include "core/LuaFileUtil.h"
#include "core/TimeUtil.h"
#include "core/ex/Parse.h"
#include "core/time/DateTime.h"
#include "cs/cs_csv_yunYing.pb.h"
#include "cs/cs_gm_cmd.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_role.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "engine/scene/Device.h"
#include "engine/scene/World.h"
#include "features/guild/chat/BroadcastManager.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/InCity.h"
#include "features/settings/SystemSettingV2Screen.h"
#include "features/settings/older/SystemSettingScreen.h"
#include "net/NetDataMgr.h"
#include "net/records/ServerTimeRes.h"
#include "net/records/SystemMessages.h"
#include "net/send/Login.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

std::string ServerZone() {
  auto last = Store()->LastServerTime;
  return std::to_string(last ? last->TimeZone : 8);
}
std::string ServerMoment(int64 time) { return TimeUtil::GetTimeUnix(time, GetUIText("mmddhhmm")); }
std::string ServerPeriod(int64 start, int64 end) {
  return GetUIText("UICommon_TimeFrame", {ServerMoment(start), ServerMoment(end), ServerZone()});
}
// Reads the text as wall time in the server's zone and returns seconds from BaseTime. In zone 8, a
// text 28,900 seconds after BaseTime gives 28,900 - 28,800 = 100. Unreadable text gives 0.
int64 TimeOf(const std::string& serverTime) {
  const auto time = DateTime::Parse(serverTime);
  if (!time) return 0;
  return (*time - TimeUtil::BaseTime) / DateTime::kTicksPerSecond - ToInt(3600 * Ex::ParseFloat(ServerZone()));
}
// Takes seconds and shows them in the device's zone, not the server's. Without a format, a time of
// today loses its date.
std::string TimeHere(int64 time, const std::string& format) {
  const DateTime here = TimeUtil::BaseTime.AddMilliseconds(time * 1000).ToLocalTime();
  if (!format.empty()) return here.Format(format);
  return here.Format(here.Date() == DateTime::Now().Date() ? "HH:mm" : "yyyy-MM-dd HH:mm");
}
std::string TimeHere(const std::string& serverTime) {
  const int64 time = TimeOf(serverTime);
  // 0 stands for a failed parse, and the text is then shown unchanged.
  return time ? TimeHere(time) : serverTime;
}

void NetDataMgr::HandleSyncServertimeRes(Shared<ServerTimeRes> serverTime) {
  auto seconds = ParseNumber<int64>(serverTime->ServerTime);
  if (!seconds) Give("no server time: " + serverTime->ServerTime);
  LastServerTime = serverTime;
  // TimeUtil takes milliseconds, ProxyUser below takes seconds. The zone is converted as well: 8
  // hours become 28,800,000.
  TimeUtil::Initialize(*seconds * 1000);
  TimeUtil::SetTimeOffset(int64{serverTime->TimeZone} * 3600 * 1000);
  ProxyUser::Instance()->GetServerTime(*seconds);
}

// A damaged copy still begins with its digest.
static bool IsDamaged(const std::string& table) {
  for (auto* known : Table::All()) {
    // Configuration tables and names not known here are never judged damaged; for them the digest
    // alone decides.
    if (known->IsConfiguration() || known->resRelativePath != Lower(table)) continue;
    known->LoadDatas();
    return !known->IsLoaded();
  }
  return false;
}

void NetDataMgr::SetCsv_Md5Dic(Map<std::string, std::string> digests) {
  Csv_Md5Dic = std::move(digests);
  if (Csv_Md5Dic.empty()) return Console::Info("The server names no tables");
  Proto::CS::ReqCsvData request;
  for (auto& [name, digest] : Csv_Md5Dic) {
    const auto stored = LuaFileUtil::Get32MD5FromFile(Device::persistentPath + "/" + PathTool::Platform + "Data/" +
                                                      Lower(name) + ".byte");
    // The digest is compared first, so only tables that match it are loaded as a further test.
    if (stored == digest && !IsDamaged(name)) continue;
    request.add_csvnames(name);
    Console::Info("Table to fetch from the server: " + name);
  }
  if (request.csvnames_size() > 0) CClientSendMessage::ReqCsvData(request);
}

// ---- Notices, and the end of a session

void NetDataMgr::HandleSystemNoticeTrap(Shared<Proto::CS::GmCmdSystemNoticeTrap> trap) {
  constexpr int32 kWithName = 12;
  std::string text = trap->content();
  if (trap->data_id() != 0) {
    std::vector<std::string> args;
    // Only this notice receives the first parameter as an argument; other ids use their text
    // without any. With id 0 the content is shown as sent.
    if (trap->data_id() == kWithName && trap->n_params_size() > 0) args.push_back(trap->n_params(0));
    text = GetUIText(DataManager::Instance()->GetSystemNoticeKeyById(trap->data_id()), args);
  }
  BroadcastManager::Instance()->PushServerMessage("[dbb109]" + text + "[-]", trap->priority(), trap->play_times());
}

// Elsewhere than in the city it waits until the role comes there.
void NetDataMgr::HandleSystemNotifyMsg(Shared<NotifyMsg> notice) {
  // Stored before the city check so that it can wait. A newer notice replaces one still waiting.
  SystemNotify = notice;
  if (!IsInCity()) return;
  notice->AlreadyShow = true;
  if (notice->IsTop) BroadcastManager::Instance()->PushServerMessage(notice->Content, notice->Type, notice->ShowCnt);
}

// The server may name one of our texts. Who fights hears of it without having to answer, unless he must go.
void NetDataMgr::HandleSystemKicksOffline(Shared<KicksOfflineMsg> kick) {
  const auto state = GameAppStateManager::GetCurrentWorldState();
  if (state == GameAppState::Login) return;
  const std::string info = GetUIText(kick->Info);
  const bool mustGo = kick->ExitType == 0 || kick->ExitType == 1;
  // Exit types other than 0 and 1 do not force the role out, so outside the city a tip is enough.
  if (!mustGo && state != GameAppState::MainCity) return Tip(kick->Info);
  // Holds the kick until the dialog is answered. Type 0 quits, type 1 returns to login, and any
  // other type just restores the dialog depth set below.
  auto leave = [kick] {
    GameUIRoots::RetrunDiaglogDepth();
    if (kick->ExitType == 0) World::RequestQuit();
    if (kick->ExitType == 1) GameAppStateManager::Instance()->ChangeGameState(GameAppState::ReLogin);
  };
  if (mustGo) GameNetPortal::Instance()->StopConnection(false);  // or a host could still take him into a fight
  GameUIRoots::SetPopDiaglogDepth(3600, 50);
  GameUIRoots::ShowDialogEx(GetUIText(kick->Title), info, PopDlgStyle::PS_YES, leave);
}

// ---- Settings

void NetDataMgr::HandleUseGiftCode(bool isSucc) {
  if (GameUIRoots::Get<SystemSettingV2Screen>() || GameUIRoots::Get<SystemSettingScreen>())
    SystemSettingV2Screen::OnUseGiftCode(isSucc);
}

void NetDataMgr::HandleRoleDoSystemSetupRes(bool isSucc, Shared<Proto::CS::RoleDoSystemSetupRes> reply) {
  if (!isSucc) return;
  // Types count from 1 and each owns one bit: type 3 gives mask 4. Switching it off in a setup of
  // 5 leaves 1. The & 31 keeps the shift within the 32 bits.
  const uint32 bit = 1u << ((reply->type() - 1) & 31), all = RoleBaseInfo->system_setup();
  RoleBaseInfo->set_system_setup(reply->flag() ? all | bit : all & ~bit);
  Tip("PushTipConfigureSucc");
}
