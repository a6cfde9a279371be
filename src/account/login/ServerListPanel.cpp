/*
 * Lets the player pick a server from a menu of pages: own heroes, recommended servers, and the
 * whole list in groups of ten. UpdateServerMenu builds the menu and selects a page; Select marks
 * the entry and runs its action, which clears both grids and fills one of them. Each row keeps its
 * server, and a click hands it to the login panel, which may refuse it. The panel closes if the
 * server was accepted. Init has to come first, since it sets the screen that a choice goes
 * through.
 */
#include "account/login/ServerListPanel.h"

#include "account/AccountSystem.h"
#include "account/LoginPanel.h"
#include "account/LoginScreen.h"
#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "core/TimerBehaviour.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/data_job_change.pb.h"
#include "net/NetDataMgr.h"
#include "net/records/Login.h"
#include "ui/SmallWords.h"

namespace {

// Servers with this status are left out of the groups and of the player's own list.
constexpr const char* kHidden = "5";
constexpr size_t kGroup = 10;

void ShowState(Handle<Sprite> sprite, const ServerInfo& server) {
  sprite->spriteName = LoginScreen::GetServerStateStr(server);
}

}  // namespace

// ---- Entries

void ServerItemsControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("lbServerName", lbServerName)("spState", spState)("recommend", recommend)("lbQuqeuNum", lbQuqeuNum);
}

// Resets the queue text and the recommendation mark, so callers that want either have to set them
// after this call.
void ServerItemsControl::Show(Shared<ServerInfo> server, Action<Handle<SceneObject>> onClick) {
  serverInfo = server;
  lbServerName->SetText(server->ServerName());
  ShowState(spState, *server);
  lbQuqeuNum->SetText("");
  ::Show(recommend, false);
  BindClick(object, std::move(onClick));
}

void MyServerItem::Fields(FieldList& f) {
  f("level", level)("name_", name_)("serverName", serverName)("icon", icon)("spState", spState);
  f("lbQuqeuNum", lbQuqeuNum);
}

// A row can name one server and lead to another: shown supplies the name and the state, while
// server is kept for the click.
void MyServerItem::Init(const AccountCharacterInfo& role, Action<Handle<SceneObject>> onClick,
                        Shared<ServerInfo> server, Shared<ServerInfo> shown) {
  serverInfo = server;
  BindClick(object, std::move(onClick));
  level->SetText(NetDataMgr::GetLevelShow(role.CharacterLevel, role.TopLevel));
  name_->SetText(role.Name);
  icon->spriteName = DataManager::Instance()->GetJobChangeByIDJOB(role.Job, role.SkillType)->char_icon();
  serverName->SetText(shown->ServerName());
  ShowState(spState, *shown);
  lbQuqeuNum->SetText(Ex::GetQueueText(shown.Get()));
}

// ---- The panel

void ServerListPanel::Fields(FieldList& f) {
  f("btnBack", btnBack)("gridServers", gridServers)("goServerItemTemplate", goServerItemTemplate)("menuGrid", menuGrid);
  f("serverMenuItem", serverMenuItem)("menuSV", menuSV, Optional)("myServerGrid", myServerGrid);
  f("myServerItem", myServerItem)("myServerSV", myServerSV, Optional)("lastState", lastState);
  f("lastServerName", lastServerName);
}

void ServerListPanel::Start() { BindClick(btnBack, On<&ServerListPanel::OnClickBack>(this)); }

// The menu is laid out at once, but the scroll views are reset a frame later, when the new layout
// has taken effect.
void ServerListPanel::OnEnable() {
  if (!menuGrid) return;
  menuGrid->Reposition();
  StartRoutine(ResetViews());
}

Routine ServerListPanel::ResetViews() {
  AWAIT(NextFrame());
  // Both views are Optional, so either may be missing.
  for (auto& view : {menuSV, myServerSV})
    if (view) view->ResetPosition();
}

void ServerListPanel::Init(Handle<LoginScreen> loginScreen, ServerListType listType) {
  loginScreen_ = loginScreen;
  UpdateServerMenu(listType);
}

// Takes effect a tenth of a second later, both for opening and for closing.
void ServerListPanel::ShowServerListPanel(bool show) {
  TimerBehaviour::After(0.1f, Action<>(this, [this, show] { object->SetActive(show); }));
}

void ServerListPanel::AddMenu(const std::string& name, Action<> show) {
  auto item = AddChild(menuGrid->object, serverMenuItem);
  item->serverName->SetText(name);
  // Taken before the entry is added, so it is the entry's own index. It stays right because
  // entries are only appended, and the menu is cleared together with its buttons.
  const size_t place = serverMenus_.size();
  BindClick(item, {this, [this, place] { Select(place, true); }});
  serverMenus_.push_back({item, std::move(show)});
}

void ServerListPanel::UpdateServerMenu(ServerListType listType) {
  serverMenus_.clear();
  TransformExtension::DestroyAllChild(menuGrid->object);
  auto account = AccountSystem::Instance();
  // Without servers the menu stays empty and nothing is selected; Select needs at least one entry.
  if (account->ServerList.empty()) return;
  RefreshRecommdList();
  // The order counts: own heroes have to be entry 0 and the recommended servers entry 1, as the
  // selection below relies on it.
  AddMenu(GetUIText("uiLoginScreen_lbMyServer"), On<&ServerListPanel::UpdateMyServerInfo>(this));
  AddMenu(GetUIText("uiLoginScreen_lbTuijianServer"), On<&ServerListPanel::UpdateCommendServerInfo>(this));
  // For 25 servers the quotient is 2, which gives three groups: 1 to 10, 11 to 20 and 21 to 30.
  for (size_t group = 0; group <= account->ServerList.size() / kGroup; group++)
    AddMenu(GetUIText("uiLoginScreen_ServerRange",
                      {std::to_string(group * kGroup + 1), std::to_string((group + 1) * kGroup)}),
            Action<>(this, [this, group] { UpdateServerListInfo(group); }));
  Show(serverMenuItem, false);
  menuGrid->Reposition();

  const bool wantsOwn = listType == ServerListType::None || listType == ServerListType::MyServer;
  // A wish for the normal servers opens the last group. Otherwise the player's own page opens if
  // it suits the type and there are heroes to show, and the recommended one if not.
  if (listType == ServerListType::NormalServer)
    Select(serverMenus_.size() - 1, false);
  else
    Select(wantsOwn && !ProxyUser::Instance()->CharacterInfoLst.empty() ? 0 : 1, false);

  auto last = account->GetServerById(AppGlobal::LastLoginServerId);
  // Stands in for the last server when it isn't in the list: the name stays blank and the sprite
  // shows status "1".
  ServerInfo unknown;
  unknown.status = "1";
  lastServerName->SetText(last ? last->ServerName() : "");
  ShowState(lastState, last ? *last : unknown);
}

// The click sound is left out when the code itself selects a page. The index has to lie within the
// menu.
void ServerListPanel::Select(size_t menu, bool isClicked) {
  if (isClicked) SoundManager::PlayUISound(UISoundID::SidebarNormalClick);
  for (size_t i = 0; i < serverMenus_.size(); i++) {
    auto item = serverMenus_[i].item;
    Show(item->selectObj, i == menu);
    item->serverName->color = i == menu ? Color{1, 221 / 255.0f, 122 / 255.0f, 1} : Color{0.85f, 0.85f, 0.85f, 1};
  }
  serverMenus_[menu].show();
}

// Both grids are emptied because a page fills one of them, and the other may still hold rows of
// the page before. The hint about missing heroes belongs to one page and is hidden for the rest.
void ServerListPanel::Clear() {
  TransformExtension::DestroyAllChild(gridServers->object);
  TransformExtension::DestroyAllChild(myServerGrid->object);
  ::Show(object->Find("noHeroes"), false);
}

void ServerListPanel::UpdateServerListInfo(size_t group) {
  Clear();
  auto& servers = AccountSystem::Instance()->ServerList;
  // The last group ends with the list: of 25 servers, group 2 shows indices 20 to 24. Hidden
  // servers keep their index, so a group can show fewer than ten rows but its range still matches
  // its title.
  for (size_t i = group * kGroup; i < std::min((group + 1) * kGroup, servers.size()); i++) {
    if (servers[i]->status == kHidden) continue;
    auto item = AddChild(gridServers->object, goServerItemTemplate);
    item->Show(servers[i], On<&ServerListPanel::OnClickServer>(this));
    item->lbQuqeuNum->SetText(Ex::GetQueueText(servers[i].Get()));
  }
  gridServers->Reposition();
}

// Of the four at most, later ones take the place of the last when they have opened more recently.
void ServerListPanel::RefreshRecommdList() {
  constexpr size_t kMax = 4;
  recommdList_.clear();
  for (const char* state : {"1", "2"}) {
    // Servers of status "2" are considered only if none of status "1" was found.
    if (!recommdList_.empty()) return;
    for (auto& server : AccountSystem::Instance()->ServerList) {
      if (server->status != state || server->readyTime > 0 || server->queue > 0) continue;
      auto place = recommdList_.end();
      if (recommdList_.size() >= kMax) {
        // With opening times 50, 40, 30, 20, a server of 35 goes in before the 30, and the 20
        // drops out at the end. One that is no newer than any of the four is passed over.
        place = std::ranges::find_if(recommdList_, [&](auto& other) { return other->openTime < server->openTime; });
        if (place == recommdList_.end()) continue;
      }
      recommdList_.insert(place, server);
      if (recommdList_.size() > kMax) recommdList_.pop_back();
    }
  }
}

void ServerListPanel::UpdateCommendServerInfo() {
  Clear();
  // Chosen again whenever the page opens, as states and queues may have changed since the menu was
  // built.
  RefreshRecommdList();
  for (auto& server : recommdList_) {
    auto item = AddChild(gridServers->object, goServerItemTemplate);
    item->Show(server, On<&ServerListPanel::OnClickServer>(this));
    Show(item->recommend, server->readyTime < 1);
    if (server->readyTime >= 1) item->lbQuqeuNum->SetText(Ex::GetQueueText(server.Get()));
  }
  gridServers->Reposition();
}

// Also called when the role list has been refreshed, so that a new hero appears here.
void ServerListPanel::UpdateMyServerInfo() {
  Clear();
  ::Show(object->Find("noHeroes"), ProxyUser::Instance()->CharacterInfoLst.empty());
  auto account = AccountSystem::Instance();
  for (auto& role : ProxyUser::Instance()->CharacterInfoLst) {
    auto server = account->GetServerById(role.ServerID);
    // A role whose server is unknown or hidden gets no row.
    if (!server || server->status == kHidden) continue;
    // A role that was registered on another server is listed under that one. With ServerID 7 and
    // RegServerID 12 the row shows server 12, but a click chooses 7. If 12 isn't in the list, 7 is
    // shown too.
    auto made =
        role.RegServerID && role.RegServerID != role.ServerID ? account->GetServerById(role.RegServerID) : nullptr;
    AddChild(myServerGrid->object, myServerItem)
        ->Init(role, On<&ServerListPanel::OnClickMyServer>(this), server, made ? made : server);
  }
  Show(myServerItem, false);
  myServerGrid->Reposition();
}

void ServerListPanel::OnClickServer(Handle<SceneObject> item) { Choose(item->Get<ServerItemsControl>()->serverInfo); }
void ServerListPanel::OnClickMyServer(Handle<SceneObject> item) { Choose(item->Get<MyServerItem>()->serverInfo); }

// If the login panel refuses the server, the list stays open for another choice and the sound
// tells the difference.
void ServerListPanel::Choose(Shared<ServerInfo> server) {
  const bool isChosen = loginScreen_->loginPanel->SetCurrentServer(server);
  SoundManager::PlayUISound(isChosen ? UISoundID::BtnNormalClick : UISoundID::NoClick);
  if (isChosen) ShowServerListPanel(false);
}

void ServerListPanel::OnClickBack() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  ShowServerListPanel(false);
}
