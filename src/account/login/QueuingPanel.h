/*
 * Declares the queue panel, which keeps the id of the server being waited for and goes through the
 * login screen to change it.
 */
#pragma once
#include "account/login/ServerListPanel.h"
#include "core/MessageDispatcher.h"

enum class MsgConst : int32;

// The player's place in the queue of a full server, and others that can be entered at once.
class QueuingPanel final : public Component {
 public:
  Handle<Label> lbCurServer, lbQueueLength, lbReadyTime, lbStatusDesc;
  Handle<Sprite> spState;
  Handle<SceneObject> goQueueInfo, btnSwitchServer, btnCancel, btnSure;
  Handle<TableLayout> tableShowInfo;
  Handle<Grid> gridServers;
  Handle<ServerItemsControl> goServerItemTemp;

  // Has to run before a click can be handled, because it binds the buttons and sets loginScreen_,
  // which the handlers use without a test.
  void Init(Handle<LoginScreen> login);
  void StartQueue(int32 serverId, int32 queueLength, int32 readyTime, const std::vector<Shared<ServerInfo>>& servers);
  void EndQueue() { object->SetActive(false); }
  void Fields(FieldList& f) override;

 private:
  void updateQueue(int32 serverId, int32 queueLength, int32 readyTime);
  void UpdateRecommendServers(const std::vector<Shared<ServerInfo>>& servers);
  void onClickServer(Handle<SceneObject> item);
  void onClickSelectServer();
  void onClickSure();
  void onClickCancel();

  Handle<LoginScreen> loginScreen_;
  // Set by every updateQueue; it is the server named when the queue is cancelled.
  int32 curServerid_ = 0;
};
