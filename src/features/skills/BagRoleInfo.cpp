/*
 * Shows the player's own attributes, filled once from the store when the screen loads. In the
 * limit state the job name goes into the experience label, and the panel is moved aside and hidden
 * until other code shows it.
 */
#include "features/skills/BagRoleInfo.h"

#include "battle/entries/EntryMgr.h"
#include "com/com_role.pb.h"
#include "data/DataManager.h"
#include "features/forge/RoleAttributes.h"
#include "net/NetDataMgr.h"
#include "ui/UIControlBase.h"

class OwnRoleAttributes final : public RoleAttributes {
 public:
  void Show() {
    auto store = Store();
    const auto& role = *store->RoleBaseInfo;
    isCritApart = true;
    ShowRole(role);
    // Runs after ShowRole so that the job name is what remains in the label.
    if (store->isLimitState)
      lbRoleExperience->SetText(DataManager::Instance()->GetJobName(store->RoleJobId(), store->JobSkillType()));
    // The cast drops the fraction: 1234.9 shows as 1234.
    SetTxt(lbFightForce, static_cast<int32>(store->FightForce()));
    ShowAttributes(store->RoleAttrInfo(), role);
    ShowEntries(store->EntryMgr()->DicEntry);
  }
};

class BagRoleInfoControl final : public UIControlBase {
 public:
  Handle<SceneObject> btnInfoCloseMask;
  Handle<OwnRoleAttributes> attributes;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnInfoCloseMask", btnInfoCloseMask)("attributes", attributes);
  }
};

void BagRoleInfo::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindClick(control->btnInfoCloseMask, On<&BagRoleInfo::GoBack>(this));
  control->attributes->Show();
  if (!Store()->isLimitState) return;
  // The offset follows the panel's scale: at 0.5 it is 200.
  mPanelRoot->localPosition = {400 * mPanelRoot->localScale.x, 0, 0};  // above the tabs on every display
  ::Show(control->btnInfoCloseMask, false);
  ::Show(mPanelRoot, false);
}
SCREEN(BagRoleInfo);
