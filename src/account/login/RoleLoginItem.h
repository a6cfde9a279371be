#pragma once
#include "core/MessageDispatcher.h"
#include "engine/ui/Widgets.h"

class SetLabelLanguage;
enum class MsgConst : int32;
struct AccountCharacterInfo;

// The slot of a job: the role that the account has of it, or the way to a new one.
class RoleLoginItem final : public Component {
 public:
  Handle<Label> labRoleName, lbLevel, lbLevelNum, lbName;
  Handle<SceneObject> btnLogin, btnDeleteRole, roleTip;
  Handle<SetLabelLanguage> kind;  // his style
  Handle<SceneObject> about;      // the first one, in a line

  void InitData(int32 jobType, const AccountCharacterInfo* role, bool isMain);  // null: none
  void Fields(FieldList& f) override;

 private:
  void LoginRole();
  void CreatRole();
  void DeleteRole();
  void OnDeleted(bool isGranted);

  uint64 roleId_ = 0;
  int32 jobType_ = 1003;
};
