/*
 * Uploads a role's saves, changes the local ones and logs in to get the uploaded state back, then
 * checks that a login without a load reply fails and leaves the item text alone.
 */
#include "account/AccountSystem.h"
#include "account/ProxyUser.h"
#include "account/RoleSaves.h"
#include "account/saves/DBDataMrg.h"
#include "com/com_role.pb.h"
#include "db/db_game.pb.h"
#include "net/NetDataMgr.h"
#include "tests/net/LoggedIn.h"
#include "tests/ui/GameUI.h"

namespace {

using enum DB_TYPE;
using RoleSavesTest = LoggedIn;

TEST_F(RoleSavesTest, ComeBackFromTheServer) {
  ASSERT_TRUE(Play([] { return Store()->RoleBaseInfo->id() != 0; }));
  const uint64 role = Store()->RoleBaseInfo->id();
  auto account = AccountSystem::Instance();
  account->SetRoleId(role);
  account->SetUname("Edda");
  DBDataMrg::SetArchiveString(ITEM_DB, "items", role);
  ProxyUser::Instance()->ReqUploadSaves();

  // Another device has newer ones, and they all go.
  account->SetUname("0");
  DBDataMrg::SetArchiveString(ITEM_DB, "", role);
  // No skills were set before the upload, so the login has to empty this text, not merely
  // overwrite the ones it receives.
  DBDataMrg::SetArchiveString(SKILL_DB, "skills", role);
  std::optional<int32> end;
  auto login = [&] {
    // Without this the second login would start with the first one's 0 still in place.
    end.reset();
    RoleSaves::LoginRoles(
        1, [&] { end = 0; }, [&](int32 why) { end = why; });
  };
  login();
  Play([&] { return end.has_value(); });
  EXPECT_EQ(end, 0);
  EXPECT_EQ(account->accountData().uname(), "Edda");
  EXPECT_EQ(DBDataMrg::GetArchiveString(ITEM_DB, role), "items");
  EXPECT_EQ(DBDataMrg::GetArchiveString(SKILL_DB, role), "");

  GameUI::OpenTop();
  server.Disturb(Proto::CS::CT_Account, Proto::CS::CC_RoleLoadRes, {.copies = 0});
  login();
  World::AdvanceFor(20);
  EXPECT_EQ(end, -1);
  EXPECT_EQ(DBDataMrg::GetArchiveString(ITEM_DB, role), "items");
}

}  // namespace
