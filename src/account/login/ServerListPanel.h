#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

class LoginScreen;
struct AccountCharacterInfo;
struct ServerInfo;

enum class ServerListType { None, MyServer, CommendServer, NormalServer };

// A server among others.
class ServerItemsControl final : public UIControlBase {
 public:
  Handle<Label> lbServerName, lbQuqeuNum;
  Handle<Sprite> spState;
  Handle<SceneObject> recommend;
  Shared<ServerInfo> serverInfo;

  void Show(Shared<ServerInfo> server, Action<Handle<SceneObject>> onClick);
  void Fields(FieldList& f) override;
};

// One of the account's roles, with its server.
class MyServerItem final : public Component {
 public:
  Handle<Label> level, name_, serverName, lbQuqeuNum;
  Handle<Sprite> icon, spState;
  Shared<ServerInfo> serverInfo;  // the one that a click chooses

  // The name shown can be that of another server: where the role was made.
  void Init(const AccountCharacterInfo& role, Action<Handle<SceneObject>> onClick, Shared<ServerInfo> server,
            Shared<ServerInfo> shown);
  void Fields(FieldList& f) override;
};

class ServerMenuItem final : public Component {
 public:
  Handle<Label> serverName;
  Handle<SceneObject> selectObj;
  void Fields(FieldList& f) override { f("serverName", serverName)("selectObj", selectObj); }
};

// The servers to choose from: those with roles of the account, recommended ones, and all by tens.
class ServerListPanel final : public Component {
 public:
  Handle<Button> btnBack;
  Handle<Grid> gridServers, menuGrid, myServerGrid;
  Handle<ServerItemsControl> goServerItemTemplate;
  Handle<ServerMenuItem> serverMenuItem;
  Handle<MyServerItem> myServerItem;
  Handle<ScrollView> menuSV, myServerSV;
  Handle<Sprite> lastState;
  Handle<Label> lastServerName;

  void Init(Handle<LoginScreen> loginScreen, ServerListType listType);
  void ShowServerListPanel(bool show);  // a moment later
  void UpdateMyServerInfo();
  const std::vector<Shared<ServerInfo>>& Recommended() {
    RefreshRecommdList();
    return recommdList_;
  }

  void Start() override;
  void OnEnable() override;
  void Fields(FieldList& f) override;

 private:
  void UpdateServerMenu(ServerListType listType);
  void AddMenu(const std::string& name, Action<> show);
  void Select(size_t menu, bool isClicked);
  void Clear();
  void UpdateServerListInfo(size_t group);
  void UpdateCommendServerInfo();
  void RefreshRecommdList();
  void Choose(Shared<ServerInfo> server);
  void OnClickServer(Handle<SceneObject> item);
  void OnClickMyServer(Handle<SceneObject> item);
  void OnClickBack();
  Routine ResetViews();

  struct Menu {
    Handle<ServerMenuItem> item;
    Action<> show;
  };
  Handle<LoginScreen> loginScreen_;
  std::vector<Menu> serverMenus_;
  std::vector<Shared<ServerInfo>> recommdList_;
};
