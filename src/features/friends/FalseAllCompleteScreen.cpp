// Congratulates a role by name and number.
#include "com/com_role.pb.h"
#include "core/common/Typed.h"
#include "engine/ui/Widgets.h"
#include "net/NetDataMgr.h"
#include "ui/Screen.h"
#include "ui/UIControlBase.h"

class FalseAllCompleteControl final : public UIControlBase {
 public:
  Handle<SceneObject> btn_Close;
  Handle<Label> userName, UID;
  void Fields(FieldList& f) override {
    // The base adds its own fields first; without this call its handles would be left out.
    UIControlBase::Fields(f);
    f("btn_Close", btn_Close)("userName", userName)("UID", UID);
  }
};

class FalseAllCompleteScreen final : public Screen<FalseAllCompleteControl> {
 public:
  // Fills in both labels once, at load. RoleBaseInfo is dereferenced unchecked, so the role's data
  // must be in the store before this screen opens.
  void OnLoadSuccess() override {
    ScreenBase::OnLoadSuccess();
    BindClick(control->btn_Close, On<&FalseAllCompleteScreen::GoBack>(this));
    auto& role = *Store()->RoleBaseInfo;
    control->userName->SetText(CommonUtil::Typed(role.name()));
    control->UID->SetText(std::to_string(role.id()));
  }
};
SCREEN(FalseAllCompleteScreen);
