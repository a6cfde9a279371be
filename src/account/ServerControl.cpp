// What the operators allow, and where their services are.
#include "account/PlatformInteraction.h"
#include "account/ProxyUser.h"
#include "account/ReqServerControl.h"
#include "account/ServerInfo.h"
#include "app/AppGlobal.h"
#include "app/patch/PatchManager.h"
#include "app/patch/PatchPanel.h"
#include "core/QevPlayerPrefs.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "engine/platform/WebView.h"
#include "engine/scene/World.h"
#include "engine/ui/Label.h"
#include "features/shop/SalesManager.h"
#include "net/web/WebServices.h"

namespace {
// The key under which the black list type of the last reply is kept in the preferences.
// CheckSaveCanLoginGame reads it from there and not from ServerControl.
constexpr const char* kBlackList = "Role_BlackListType";
}

void ProxyUser::ReqServerControl(Action<const Shared<RecServerControl>&> success, Action<int32> failed) {
  ::ReqServerControl request;
  // The reply is stored before the sales and the caller's success hear of it, so both find the new
  // settings in ServerControl.
  request.ReqSuccessCallback = [success](const Shared<RecServerControl>& reply) {
    ProxyUser::Instance()->ServerControl = reply;
    QevPlayerPrefs::Instance()->SetInt(kBlackList, reply->UserTag.BlackListType);
    SalesManager::Instance()->initSalesPromotion();
    success(reply);
  };
  request.ReqFailedCallback = [failed](int32 code) {
    Console::Warning("The operators' settings can't be had: " + std::to_string(code));
    failed(code);
  };
  request.HttpRequest();
}

// The black list is asked first and outweighs the switch: any stored type but 0 gives BlackListed,
// even where CouldLogin is true. A key never written counts as 0. ServerControl must be set by the
// time the second line is reached.
LoginPermission ProxyUser::CheckSaveCanLoginGame() const {
  if (QevPlayerPrefs::Instance()->GetInt(kBlackList, 0) != 0) return LoginPermission::BlackListed;
  return ServerControl->SwitchControl.CouldLogin ? LoginPermission::Allowed : LoginPermission::SwitchedOff;
}

LanguageType ProxyUser::GetDefaultLanguage() { return LanguageType::zh_CN; }

// ---- Versions

bool ProxyUser::IsOlder(const std::string& version, const std::string& least) {
  // The first three parts are compared as numbers, from the left, and the first difference
  // decides. "1.9.5" against "1.10.0" gives 0, then 9 - 10 = -1, so it is older, though as text it
  // would sort later. A fourth part is ignored. With fewer than three parts the answer is false,
  // and OnCheckVersion then asks for no update.
  auto own = Split(version, '.'), needed = Split(least, '.');
  if (own.size() < 3 || needed.size() < 3) {
    Console::Error("Versions can't be compared: " + version + " and " + least);
    return false;
  }
  for (size_t i = 0; i < 3; i++) {
    const int32 difference = Ex::ParseInt(own[i]) - Ex::ParseInt(needed[i]);
    if (difference != 0) return difference < 0;
  }
  return false;
}

void ProxyUser::OnCheckVersion() {
  auto& info = ServerControl->SwitchControl.VersionInfo;
  // Both versions must be filled in for the check to run, but only MinCodeVersion is compared.
  if (info.MinCodeVersion.empty() || info.LatestNewCodeVersion.empty()) return;
  if (!IsOlder(PlatformInteraction::Instance()->FullUIVersionName(), info.MinCodeVersion)) return;
  DataManager::Instance()->ReloadLanguageData();
  auto panel = PatchManager::Instance()->ShopTips;
  panel->Init(
      [url = info.Url](auto) {
        // Either button ends the game; this one opens the page first, if there is an address.
        if (!url.empty()) WebView::OpenOutside(url);
        World::RequestQuit();
      },
      [](auto) { World::RequestQuit(); });
  const std::pair<Handle<Label>, const char*> texts[] = {{panel->lbTitle, "uiPopDialogUpdateTips"},
                                                         {panel->lbDesc, "uiPopDialogUpdateRequired"},
                                                         {panel->lbSure, "commonOK"},
                                                         {panel->lbCancle, "commonCancel"}};
  for (auto& [label, key] : texts) label->SetText(GetUIText(key));
}

// ---- Rooms

void ProxyUser::SetRelayServer(const ServerInfo& server) {
  auto& defaults = WebServices::Get();
  // The three values count only together: one empty field brings back all three defaults, so that
  // an id never meets another service's region. The voice id is the default one either way.
  if (server.relayId.empty() || server.relayRegion.empty() || server.relayServer.empty())
    Relay = {defaults.RelayId, defaults.RelayRegion, defaults.RelayServer, defaults.RelayVoiceId};
  else
    Relay = {server.relayId, server.relayRegion, server.relayServer, defaults.RelayVoiceId};
  Console::Info("Rooms meet at " + Relay.server + ", " + Relay.region);
}
