/*
 * Drives a running local server while its disk is full, stuck or without a new thread, and checks
 * that what a player tells it still reaches the role file. The fixture enters with one new role;
 * Keep sends a value, Notice takes the server's next word about saving, and Kept reads the folder
 * through a Disk and Roles of its own, so it sees files and not the server's memory.
 */
#include <fcntl.h>
#include <sys/resource.h>
#include <sys/stat.h>

#include <csignal>

#include "cs/cs_def.pb.h"
#include "cs/cs_gm_cmd.pb.h"
#include "cs/cs_role.pb.h"
#include "engine/scene/Device.h"
#include "localserver/Roles.h"
#include "net/relay/RelayWire.h"
#include "tests/localserver/Client.h"

using namespace Proto::CS;

namespace {

// No file can grow: to this program the disk is full.
struct FullDisk {
  FullDisk() : before_(Limit()) {
    // Writing past the limit raises SIGXFSZ, which ends the process by default; ignored, it lets
    // the write fail with an error that the server can handle.
    signal(SIGXFSZ, SIG_IGN);
    // The hard limit stays as it was: an unprivileged process that lowers it can't raise it again,
    // and the destructor has to restore the old limits.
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

// No thread can be started: each new one would ask for more memory than there are addresses.
struct NoThreads {
  NoThreads() {
    pthread_attr_t huge;
    pthread_getattr_default_np(&before_);
    pthread_getattr_default_np(&huge);
    pthread_attr_setstacksize(&huge, size_t{1} << 47);
    pthread_setattr_default_np(&huge);
  }
  ~NoThreads() { pthread_setattr_default_np(&before_); }
  pthread_attr_t before_;
};

class LocalServerDisk : public testing::Test {
 protected:
  LocalServerDisk() : client(server->GetPorts().logic) {
    Enter(*server, client, "anna");
    id = MakeRole(client, "Edda");
    Enter(*server, client, "anna", id);
  }
  void Keep(const std::string& value) {
    RoleSaveSignStrValueReq sign;
    sign.set_sign_key("won");
    sign.set_sign_value(value);
    client.Send(CT_Role, CC_RoleSaveSignStrValueReq, sign);
  }
  std::string Kept() const {
    local::Disk disk(folder);
    local::Roles roles(disk);
    auto& signs = roles.Find(std::stoull(id))->info->sign_infos();
    return signs.empty() ? "" : signs[0].value();
  }
  // The tick follows on the same connection, so its answer marks the moment by which the value has
  // to be on the disk.
  void KeepsAll() {
    for (int32 i = 0; i < 20; i++) {
      Keep(std::to_string(i));
      client.Send(CT_System, CC_TickReq, "null");
      client.Wait(CT_System, CC_TickRes);
      ASSERT_EQ(Kept(), std::to_string(i));
    }
  }
  int32 Notice() {
    return client.Wait(CT_GmCmd, CC_GmCmdSystemNoticeTrap).GetMsgData<GmCmdSystemNoticeTrap>()->data_id();
  }

  const std::string folder = Device::persistentPath + "/disk-test";
  // Declared before the client, whose port it supplies, and therefore destroyed after it.
  std::optional<LocalServer> server{folder};
  Client client;
  std::string id;
};

TEST_F(LocalServerDisk, KeepsWhatAPlayerIsTold) { KeepsAll(); }

TEST_F(LocalServerDisk, IsAwaitedByNobodyWhoFights) {
  const std::string stuck = folder + "/" + id + ".role.new";  // the disk writes there until somebody reads
  ASSERT_EQ(mkfifo(stuck.c_str(), 0600), 0);
  Keep("yes");
  Client fighter(server->GetPorts().relay);
  for (int32 i = 0; i < 3; i++) {
    std::string watch;
    relay::PutFrame(watch, relay::Watch);
    fighter.Write(watch);
    if (i == 0) EXPECT_TRUE(fighter.Read());
  }
  const int reader = open(stuck.c_str(), O_RDONLY);
  for (char block[4096]; read(reader, block, sizeof block) > 0;) {}
  EXPECT_EQ(Notice(), 1);  // a pipe keeps nothing
  close(reader);
  EXPECT_EQ(Notice(), 2);
  EXPECT_EQ(Kept(), "yes");
}

TEST_F(LocalServerDisk, IsWrittenThoughNoThreadCanBeStarted) {
  NoThreads none;
  KeepsAll();
}

TEST_F(LocalServerDisk, ThatIsFullGetsAllOnceThereIsRoom) {
  {
    FullDisk full;
    Keep("yes");
    EXPECT_EQ(Notice(), 1);
  }
  EXPECT_EQ(Notice(), 2);
  EXPECT_EQ(Kept(), "yes");
  {
    FullDisk full;
    Keep("again");
    EXPECT_EQ(Notice(), 1);
    // Close runs while the disk is still full, so it has to name the role file as unsaved; called
    // again with room, it must leave nothing unsaved.
    const auto unsaved = server->Close();
    EXPECT_TRUE(std::ranges::count(unsaved, id + ".role"));
  }
  EXPECT_TRUE(server->Close().empty());
  EXPECT_EQ(Kept(), "again");
}

}  // namespace
