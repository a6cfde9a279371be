#include <sys/resource.h>

#include <csignal>

#include "cs/cs_def.pb.h"
#include "cs/cs_gm_cmd.pb.h"
#include "cs/cs_role.pb.h"
#include "engine/scene/Device.h"
#include "localserver/Roles.h"
#include "tests/localserver/Client.h"

using namespace Proto::CS;

namespace {

// No file can grow: to this program the disk is full.
struct FullDisk {
  FullDisk() : before_(Limit()) {
    signal(SIGXFSZ, SIG_IGN);
    const rlimit none{.rlim_cur = 0, .rlim_max = before_.rlim_max};
    setrlimit(RLIMIT_FSIZE, &none);
  }
  ~FullDisk() { setrlimit(RLIMIT_FSIZE, &before_); }
  static rlimit Limit() {
    rlimit limit;
    getrlimit(RLIMIT_FSIZE, &limit);
    return limit;
  }
  const rlimit before_;
};

TEST(LocalServerFullDisk, ThePlayerGoesOnAndAllIsKeptOnceThereIsRoom) {
  const std::string folder = Device::persistentPath + "/full-disk-test";
  std::string id;
  auto hear = [](Client& client) {
    return client.Wait(CT_GmCmd, CC_GmCmdSystemNoticeTrap).GetMsgData<GmCmdSystemNoticeTrap>()->data_id();
  };
  {
    LocalServer server(folder);
    Client client(server.GetPorts().logic);
    Enter(server, client, "anna");
    id = MakeRole(client, "Edda");
    Enter(server, client, "anna", id);
    {
      FullDisk full;
      RoleSaveSignStrValueReq sign;
      sign.set_sign_key("won");
      sign.set_sign_value("yes");
      client.Send(CT_Role, CC_RoleSaveSignStrValueReq, sign);
      EXPECT_EQ(hear(client), 1);
    }
    EXPECT_EQ(hear(client), 2);
  }
  local::Disk disk(folder);
  local::Roles roles(disk);
  auto& signs = roles.Find(std::stoull(id))->info->sign_infos();
  ASSERT_EQ(signs.size(), 1);
  EXPECT_EQ(signs[0].value(), "yes");
}

}  // namespace
