#pragma once
#include <memory>

#include "Forward.h"
#include "core/UIMsg.h"
#include "lang/Action.h"
#include "ui/Screen.h"
#include "ui/TittleBar.h"

class EntityBase;
class EquipBagInfo;
class RoleInfoScreenControl;
class Show3DRoleModel;
struct LoadFashionInfo;
struct ResGuildRoleInfo;

// The profile of a role: the player's own, another player's, or that of an enemy who plays one.
class RoleInfoScreen final : public Screen<RoleInfoScreenControl> {
 public:
  // Opens once the server has told all about him, in place of the caller's screen if there is one. The action runs when
  // a chat with him begins.
  static void ShowOtherRoleInfo(uint64 roleId, Handle<SceneObject> previous, Action<> onSendMsg, bool isNpc);
  static void SetNpcRoleInfo(Handle<EntityBase> entity);
  static Shared<Proto::CS::OtherRoleInfoRes> GetMyRoleInfoRes();  // as others would get it

  static inline Shared<Proto::CS::OtherRoleInfoRes> info1;  // whom it shows
  static inline Shared<ResGuildRoleInfo> info2;
  static inline Action<> onSendMessage;

  void OnLoadSuccess() override;
  void InitLanguage() override;
  void OnClose() override;
  void OnClickBtnClose(Handle<SceneObject> go);  // back to the first page, from there out
  void ShowAgain();                              // a chat that has begun there is over
  void HandlePanelChange(Handle<SceneObject> panel);

 private:
  struct Asked {
    Shared<Proto::CS::OtherRoleInfoRes> role;
    Shared<ResGuildRoleInfo> guild;
  };
  static void OpenOnceKnown(const Shared<Asked>& asked);
  void PutOthersAside();
  void ListenToPages();
  void ShowNpc();
  void ShowPlayer();
  void HandleEquipSelect(const Message<UIMsg>& message);
  void OnClickCloseEquip();
  void SetComponentForPCVersion();

  static inline Handle<SceneObject> preScreen;
  static inline Shared<Asked> asked_;  // last
  static inline bool isNpc = false;
  static inline Shared<LoadFashionInfo> monsterLoadFashion;

  Handle<SceneObject> goCurrentPanel;
  std::vector<Handle<SceneObject>> aside_;  // pages below, until it closes
  std::optional<CoverTitle> title_;
  Handle<EquipBagInfo> equipDetailInfo;
  std::unique_ptr<Show3DRoleModel> show3dRoleModel;
};
