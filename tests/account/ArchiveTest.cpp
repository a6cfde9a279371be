/*
 * Tests the screen where a player picks one of four places for a role, begins a new one there or
 * deletes one. AddRole fills the list in the Store before Open shows the screen, and Answer plays
 * the server's part by handing in its replies. The first test goes from an empty list through
 * creating a role to entering the game; the second checks what choosing a place changes.
 */
#include "account/ProxyUser.h"
#include "account/login/ArchiveSelectScreen.h"
#include "account/login/ArchiveSelectScreenControl.h"
#include "app/AppGlobal.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_role.pb.h"
#include "engine/animation/Animator.h"
#include "net/NetDataMgr.h"
#include "net/records/ServerControl.h"
#include "tests/net/Answer.h"
#include "tests/net/Play.h"
#include "tests/ui/GameUI.h"

using namespace Proto::CS;

namespace {

class ArchiveTest : public GameUI {
 protected:
  // Places count from 0, and the id is the place plus 11. The tests rely on that: the role at
  // place 0 has the id 11, the one at place 2 has 13. The first call creates the list, later ones
  // add to it.
  static void AddRole(int32 place, int32 level, int32 lastLevel = 0) {
    auto& reply = Store()->roleLoginListRes;
    if (!reply) reply = MakeShared<Proto::CS::GetRoleLoginListRes>();
    auto& role = *reply->add_login_role_infos();
    role.set_id(static_cast<uint64>(place) + 11);
    role.set_archive_pos(place);
    role.set_data_id(1003);
    role.set_level(level);
    role.set_last_general_instance(lastLevel);
  }
  void Open() {
    screen = Show<ArchiveSelectScreen>();
    ASSERT_TRUE(screen);
    World::AdvanceFor(0.5f);
  }
  // The names of all places in one string, each closed by a semicolon, so that one comparison
  // shows which of them is wrong.
  std::string Names() const {
    std::string names;
    for (auto& item : screen->control->archiveButtons) names += item->lbBtnName->Text() + ";";
    return names;
  }
  // Places whose role can be deleted.
  std::string Deletable() const {
    std::string places;
    for (auto& item : screen->control->archiveButtons) places += item->btnDelete->ActiveSelf() ? "x" : "-";
    return places;
  }
  void Choose(size_t place) const {
    EXPECT_TRUE(ClickOnceShown([&] { return screen->control->archiveButtons[place]->btnSelect; }));
  }
  // Whatever lies above it: refusals are told in a dialog.
  static void Ask(Handle<SceneObject> button) {
    ConnectToNobody();
    EventCamera::Click(button);
  }
  // Null also when there are two, so a test that finds a model has shown as well that the former
  // one is gone.
  Handle<SceneObject> Model() const {
    auto point = screen->control->goModelPoint;
    return point->ChildCount() == 1 ? point->Child(0) : nullptr;
  }
  Handle<ArchiveSelectScreen> screen;
};

TEST_F(ArchiveTest, WithoutRolesOneIsBegun) {
  AppGlobal::WordsLanguage = LanguageType::en;
  Open();
  auto& control = *screen->control;
  EXPECT_EQ(Names(), "A new tale;New save;New save;New save;");
  EXPECT_EQ(Deletable(), "----");
  EXPECT_TRUE(control.goCreateRole->ActiveSelf());
  EXPECT_FALSE(control.goSlectRole->ActiveSelf());
  ASSERT_TRUE(Model());

  // He can be turned, and comes to rest by himself.
  const Quaternion before = Model()->localRotation;
  // Dragging by 10 to the right turns him by -10 degrees about the vertical axis.
  control.dragPanel->OnDrag({10, 0});
  EXPECT_NEAR(Quaternion::Angle(before * Quaternion::Euler(0, -10, 0), Model()->localRotation), 0, 0.1f);
  World::AdvanceFor(5);
  EXPECT_TRUE(Model()->GetBelow<Animator>()->Current().IsName("Longstandby"));

  // Only the first difficulty is open, and tells of itself before the role is made.
  Hands::Click(control.difficultyButtons[1]->btnMode->object);
  EXPECT_FALSE(control.difficultyTips->rootGo->ActiveSelf());
  Hands::Click(control.difficultyButtons[0]->btnMode->object);
  World::Advance(0.02f);
  EXPECT_TRUE(control.difficultyTips->rootGo->ActiveSelf());
  Hands::Click(control.btnCreateSure);
  // The code 1 makes this a refusal. The tips stay open, so that he can press the button again;
  // the answer without a code closes them.
  Answer(CT_Role, CC_RoleCreateMoreRes, "", 1);
  EXPECT_TRUE(control.difficultyTips->rootGo->ActiveSelf());
  Ask(control.btnCreateSure);
  Answer(CT_Role, CC_RoleCreateMoreRes);
  EXPECT_FALSE(control.difficultyTips->rootGo->ActiveSelf());
  AddRole(0, 1);
  // With a role in the list that the server sends, the screen changes from creating to selecting.
  Answer(CT_Role, CC_RoleGetLoginListRes, *MakeShared<GetRoleLoginListRes>(*Store()->roleLoginListRes));
  EXPECT_TRUE(control.goSlectRole->ActiveSelf());

  // The operators haven't let anybody in. Then they do, and an answer starts the game unless it is a refusal.
  Answer(CT_Login, CC_LoginEnterRes, EnterRes());
  EXPECT_FALSE(screen->IsClosed());
  // Up to here even a good answer has left the screen open, as this switch was off.
  ProxyUser::Instance()->ServerControl->SwitchControl.CouldLogin = true;
  Ask(control.btnStart);
  Answer(CT_Login, CC_LoginEnterRes, "", 5);
  EXPECT_FALSE(screen->IsClosed());
  Ask(control.btnStart);
  Answer(CT_Login, CC_LoginEnterRes, EnterRes());
  // The handle may have become empty along with the screen, which counts as closed, too.
  EXPECT_TRUE(!screen || screen->IsClosed());
}

TEST_F(ArchiveTest, RolesAreShownAndDeleted) {
  AppGlobal::WordsLanguage = LanguageType::en;
  AddRole(0, 3);
  AddRole(2, 7, 1004);
  // This is the id of the role at place 0, which is therefore called "In play" and chosen at the
  // start, as its level 3 shows.
  Store()->roleLoginListRes->set_active_role_id(11);
  Open();
  auto& control = *screen->control;
  EXPECT_EQ(Names(), "In play;New save;Save 3;New save;");
  EXPECT_EQ(Deletable(), "----");  // up to here there is but one
  EXPECT_EQ(control.lbRoleLevel->Text(), "LV3");
  Choose(0);
  EXPECT_EQ(Deletable(), "x---");
  // An empty place can be chosen as well. Its name changes then, as a new role would begin there.
  Choose(1);
  EXPECT_EQ(Names(), "In play;A new tale;Save 3;New save;");
  Choose(2);
  // The button has moved on with the choice: just the chosen place has one.
  EXPECT_EQ(Deletable(), "--x-");
  EXPECT_EQ(control.lbArchiveId->Text(), "13");
  EXPECT_EQ(control.lbInstanceLevel->Text(), "Prologue");
  World::AdvanceFor(0.5f);
  EXPECT_TRUE(Model());  // one, however quickly they were chosen

  Hands::Click(control.archiveButtons[2]->btnDelete);
  EXPECT_TRUE(control.goDleteTips->ActiveSelf());
  World::Advance(0.02f);
  Hands::Click(control.btnDeleteCancel);
  EXPECT_FALSE(control.goDleteTips->ActiveSelf());

  // With none in play, the highest is chosen.
  Store()->roleLoginListRes->set_active_role_id(0);
  // Place 1 is empty, so neither role is chosen when Update runs. Of the levels 3 and 7 it has to
  // take 7.
  Choose(1);
  screen->Update();
  EXPECT_EQ(control.lbRoleLevel->Text(), "LV7");
}

}  // namespace
