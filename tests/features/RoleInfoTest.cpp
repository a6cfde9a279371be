#include "app/AppGlobal.h"
#include "com/com_role.pb.h"
#include "cs/cs_login.pb.h"
#include "features/forge/RoleInfoScreen.h"
#include "features/forge/RoleInfoScreenControl.h"
#include "net/NetDataMgr.h"
#include "tests/features/Growth.h"

namespace {

class RoleInfoTest : public Growth {
 protected:
  void SetUp() override {
    Growth::SetUp();
    RoleInfoScreen::ShowOtherRoleInfo(AppGlobal::NetData()->roleId, nullptr, nullptr, false);
    ASSERT_TRUE(Play([&] { return static_cast<bool>(screen = GameUIRoots::Get<RoleInfoScreen>()); }));
  }
  Handle<RoleInfoScreen> screen;
};

TEST_F(RoleInfoTest, ShowsThePlayerPageByPage) {
  auto& control = *screen->control;
  auto isOpen = [](auto page) { return page->object->ActiveInHierarchy(); };
  EXPECT_TRUE(isOpen(control.roleInfoPanel));
  EXPECT_FALSE(control.roleInfoPanel->object->FindBelow("btnGroupRight")->ActiveSelf());
  ASSERT_TRUE(Click(control.roleInfoPanel->object->FindBelow("btnEquip")));
  EXPECT_TRUE(isOpen(control.roleEquipPanel));
  EXPECT_FALSE(isOpen(control.roleInfoPanel));
  ASSERT_TRUE(Click(control.btnClose));
  ASSERT_TRUE(Click(control.roleInfoPanel->object->FindBelow("btnSkill")));
  EXPECT_TRUE(isOpen(control.roleSkillPanel));
  ASSERT_TRUE(Click(control.btnClose));
  ASSERT_TRUE(Click(control.btnClose));
  EXPECT_FALSE(GameUIRoots::Get<RoleInfoScreen>());
}

}  // namespace
