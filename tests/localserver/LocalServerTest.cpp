/*
 * Runs whole local servers in this process and talks to them over their ports as a game would:
 * gateway for accounts, logic for heroes, relay for rooms, web for pages. A test sends commands
 * and compares the answers, or looks at the next message where silence is expected. Where
 * something must last, the server ends with its scope, and another one, or a Disk and Roles of the
 * test's own, reads the same folder. Instead of sleeping, tests move local::skipped and
 * local::clockAhead, which are shared by the whole process.
 */
#include "localserver/LocalServer.h"

#include <chrono>
#include <filesystem>

#include "com/com_role.pb.h"
#include "com/com_task.pb.h"
#include "cs/cs_announcement.pb.h"
#include "cs/cs_area.pb.h"
#include "cs/cs_cog_offline.pb.h"
#include "cs/cs_customer_server.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_equip.pb.h"
#include "cs/cs_fame_hall.pb.h"
#include "cs/cs_head_icon.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_item.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_lottery.pb.h"
#include "cs/cs_quest.pb.h"
#include "cs/cs_rec_collocate.pb.h"
#include "cs/cs_role.pb.h"
#include "cs/cs_rune.pb.h"
#include "cs/cs_shop.pb.h"
#include "cs/cs_task.pb.h"
#include "cs/cs_warrior_trail.pb.h"
#include "engine/files/Files.h"
#include "engine/scene/Device.h"
#include "localserver/Connection.h"
#include "localserver/Roles.h"
#include "localserver/rules/Banners.h"
#include "localserver/rules/Days.h"
#include "localserver/rules/Goods.h"
#include "net/CNetRecvMsg.h"
#include "net/Frame.h"
#include "net/records/Login.h"
#include "net/relay/RelayManager.h"
#include "net/relay/RelayWire.h"
#include "quenra/base/dispatch/msg.pb.h"
#include "tests/localserver/Client.h"

using namespace Proto::CS;

namespace {

TEST(LocalServer, LeadsFromARegistrationIntoTheCity) {
  LocalServer server;
  Client gateway(server.GetPorts().gateway);
  // With an empty name the server makes one up, so the account for everything below is taken from
  // the answer.
  auto account = gateway.Ask(CT_Account, CC_AccountRegisterReq, R"({"accountName":"","password":"x"})")
                     .GetMsgDataJson<RecRegAccount>()
                     ->Account;
  auto login =
      gateway.Ask(CT_Account, CC_LoginAccountReq, R"({"account":")" + account + R"(","password":"x","thirdAcc":null})")
          .GetMsgDataJson<RecAccountRoleList>();
  EXPECT_EQ(login->AccountId, account);
  EXPECT_TRUE(login->CharacterInfoLst.empty());
  auto list = gateway.Ask(CT_Account, CC_ServerListReq, "{}").GetMsgDataJson<RecServerList>();
  ASSERT_EQ(list->serverList.size(), 1u);
  EXPECT_EQ(list->serverList[0].loaction, "127.0.0.1:" + std::to_string(server.GetPorts().logic));
  EXPECT_TRUE(gateway.Ask(CT_Account, CC_SelectServerReq, "{}").GetMsgDataJson<RecEnterServer>()->approveLogin);

  Client logic(server.GetPorts().logic);
  Enter(server, logic, account);
  std::string id = MakeRole(logic, "Edda");
  logic.Send(CT_Account, CC_RoleLoginReq, R"({"charid":")" + id + "\"}");
  std::string order;
  // The step runs after continue as well, so the command of each message is appended, the closing
  // 50/40 included. Whoever adds a message to the login has to add it to the expected order below,
  // at its place.
  for (CNetRecvMsg msg; Command(msg) != "50/40"; order += Command(msg) + " ") {
    msg = logic.Next();
    EXPECT_EQ(msg.nRetCode, 0);
    if (Command(msg) != "21/18") continue;
    auto info = msg.GetMsgData<RoleBaseInfoRes>();
    EXPECT_EQ(info->role_info().name(), "Edda");
    EXPECT_TRUE(info->role_info().has_maincityareainfo());
  }
  EXPECT_EQ(order, "21/18 36/29 36/29 36/29 25/12 26/12 79/6 58/11 74/1 36/10 33/54 50/40 ");
  EXPECT_EQ(logic.Ask(CT_Shop, CC_GetShopInfoReq, ReqShopInfo()).nRetCode, 0);

  auto roles = gateway.Ask(CT_Account, CC_GetRoleListReq, "\"\"").GetMsgDataJson<RecGetRoleList>();
  ASSERT_EQ(roles->CharacterInfoLst.size(), 1u);
  EXPECT_EQ(std::to_string(roles->CharacterInfoLst[0].UserID), id);
}

TEST(LocalServer, TellsNewsOnceAtTheLoginAndAlwaysInTheGame) {
  const std::string folder = Device::persistentPath + "/notices-test";
  std::string hero;
  {
    // Makes the hero without a server, so that nothing marks the news as known to her; WriteAll
    // must run before the server below opens the folder.
    local::Disk disk(folder);
    local::Roles roles(disk);
    hero = std::to_string(roles.Create("anna", "Edda", 1003).info->id());  // of a time before the news
    disk.WriteAll();
  }
  LocalServer server(folder);
  Client gateway(server.GetPorts().gateway), logic(server.GetPorts().logic);
  // Asks without logging in again, while news below logs in first. That difference is what the
  // last two checks rest on.
  auto newsNow = [&]() -> std::string {
    auto reply = gateway.Ask(CT_Announcement, CC_GetAnnouncementInfoReq, GetAnnouncementInfoReq());
    const auto told = reply.GetMsgData<GetAnnouncementInfoRes>();
    return told->announcement_info().empty() ? "" : told->announcement_info(0).title();
  };
  auto news = [&](const std::string& account, const std::string& language) {
    gateway.Ask(CT_Account, CC_LoginAccountReq, R"({"account":")" + account + R"(","lang":")" + language + "\"}");
    return newsNow();
  };
  EXPECT_EQ(news("anna", "en"), "New ways to fight");
  EXPECT_EQ(news("anna", "zh_CN"), "新的打法");
  EXPECT_EQ(news("berta", "en"), "");  // she is new herself
  // Until here, being told at the login hasn't used the news up: anna got it twice. With a hero in
  // the game she still gets it, and having been there makes the next login silent.
  Enter(server, logic, "anna", hero);
  EXPECT_EQ(news("anna", "en"), "New ways to fight");
  Enter(server, logic, "anna");  // back to the heroes
  EXPECT_EQ(news("anna", "en"), "");
  EXPECT_EQ(newsNow(), "New ways to fight");  // in another language, or once more
}

TEST(LocalServer, RolesOutliveIt) {
  std::string folder = Device::persistentPath + "/roles", id;
  {
    LocalServer server(folder);
    Client client(server.GetPorts().logic);
    Enter(server, client, "anna");
    id = MakeRole(client, "Brünhild");
    Enter(server, client, "anna", id);
    RoleSaveSignStrValueReq sign;
    sign.set_sign_key("seen");
    // The same key twice: the later value replaces the earlier, so one entry with "2" is expected
    // after the restart.
    for (const char* value : {"1", "2"}) {
      sign.set_sign_value(value);
      client.Send(CT_Role, CC_RoleSaveSignStrValueReq, sign);
    }
    OtherRoleInfoReq whose;
    whose.set_roleid(std::stoull(id));
    // Asks for her as another player would. The signs mustn't be in the answer, though the server
    // already has them: they came earlier on this connection.
    auto seen = client.Ask(CT_Role, CS_GetOtherRoleInfoReq, whose).GetMsgData<OtherRoleInfoRes>();
    EXPECT_EQ(seen->roleinfo().sign_infos_size(), 0);
    RoleUpdateGuideNtf guide;
    guide.mutable_info()->set_round(7);
    client.Send(CT_Role, CC_RoleUpdateGuideNtf, guide);
    AreaReq area;
    area.set_id(3);
    // The three requests share one answer, 78/3, and its code says which step it belongs to. In
    // the end area 3 is active beside the one from the start, and no unlock is left over.
    for (CmdCodeArea step : {C_AreaUnlockReq, C_AreaActiveReq, C_AreaUnlockReq}) {
      area.set_code(step);
      auto reply = client.Ask(CT_AreaUnlock, step, area);
      EXPECT_EQ(Command(reply), "78/3");
      EXPECT_EQ(reply.GetMsgData<AreaRes>()->code(), step);
    }
  }
  LocalServer server(folder);
  Client client(server.GetPorts().logic);
  Enter(server, client, "anna");
  client.Send(CT_Account, CC_RoleLoginReq, R"({"charid":")" + id + "\"}");
  auto info = client.Next().GetMsgData<RoleBaseInfoRes>()->role_info();
  EXPECT_EQ(info.name(), "Brünhild");
  ASSERT_EQ(info.sign_infos_size(), 1);
  EXPECT_EQ(info.sign_infos(0).value(), "2");
  ASSERT_EQ(info.guide_info_size(), 1);
  EXPECT_EQ(info.maincityareainfo().areaactive_infos_size(), 2);  // one from the start
  EXPECT_EQ(info.maincityareainfo().areaunlock_infos_size(), 0);
}

TEST(LocalServer, KeepsWhatANewerOneHasWritten) {
  const std::string folder = Device::persistentPath + "/newer-test";
  uint64 id = 0;
  auto file = [&] { return folder + "/" + std::to_string(id) + ".role"; };
  {
    local::Disk disk(folder);
    local::Roles roles(disk);
    id = roles.Create("anna", "Edda", 1003).info->id();
    disk.WriteAll();
  }
  // Stands for a line that this Roles doesn't know. Loading and saving must carry it along beside
  // the changed coins.
  ReplaceFile(file(), *ReadFile(file()) + "tomorrow {\"a\":1}\n");
  local::Disk disk(folder);
  local::Roles roles(disk);
  roles.Find(id)->coins[0] = 7;
  roles.Save(id);
  disk.WriteAll();
  EXPECT_NE(ReadFile(file())->find("sacrificeCoins 7"), std::string::npos);
  EXPECT_NE(ReadFile(file())->find("tomorrow {\"a\":1}"), std::string::npos);
}

TEST(LocalServer, KeepsWhatComesInOnePacketForEachRole) {
  const std::string folder = Device::persistentPath + "/packet-test";
  std::string first, second;
  {
    LocalServer server(folder);
    Client client(server.GetPorts().logic);
    Enter(server, client, "anna");
    first = MakeRole(client, "Edda");
    second = MakeRole(client, "Ylva", 1006);
    Enter(server, client, "anna", first);
    RoleSaveSignStrValueReq sign;
    sign.set_sign_key("seen");
    std::string packet;
    frame::WriteRequest(packet, CT_Role, CC_RoleSaveSignStrValueReq, sign);
    frame::WriteText(packet, CT_Account, CC_RoleLoginReq, R"({"charid":")" + second + "\"}");
    frame::WriteRequest(packet, CT_Role, CC_RoleSaveSignStrValueReq, sign);
    // Three commands in one write: a sign for the first role, the change to the second, a sign for
    // her. A sign belongs to the role in play when its turn comes; were both put down to the same
    // role, the other would end with none.
    client.Write(packet);
    client.Wait(CT_Account, CC_RoleLoginRes);
    // An answer to something sent after the packet shows that all of it has been dealt with before
    // the server ends.
    EXPECT_EQ(client.Ask(CT_Shop, CC_GetShopInfoReq, ReqShopInfo()).nRetCode, 0);
  }
  local::Disk disk(folder);
  local::Roles roles(disk);
  for (auto& id : {first, second}) EXPECT_EQ(roles.Find(std::stoull(id))->info->sign_infos_size(), 1);
}

// Some rewards the client fetches itself: here one of two, then its line is cut.
TEST(LocalServer, WhatNobodyFetchedComesWithTheNextLogin) {
  const std::string folder = Device::persistentPath + "/promises-test";
  constexpr int32 kGold = 1001, kTime = 1, kLevels = 2;  // and kinds of tasks
  std::string id;
  int32 before = 0;
  {
    LocalServer server(folder);
    {
      Client client(server.GetPorts().logic);
      Enter(server, client, "anna");
      id = MakeRole(client, "Edda");
      Enter(server, client, "anna", id);
      // Both tasks are claimed, but only the first reward is fetched; the break then leaves the
      // scope of the client and so cuts its line.
      for (auto [kind, count] : {std::pair(kTime, 1), {kLevels, 2}}) {
        UpdateDailyTaskReq deeds;
        deeds.set_dayindex(local::Today());
        auto& task = *deeds.add_daily_tasks();
        task.set_task_id(kind);
        task.set_task_condition(count);
        task.set_task_data(count);
        client.Send(CT_DailyTask, CC_UpdateDailyTaskReq, deeds);
        ReceiveDailyTaskReq claim;
        claim.set_dayindex(local::Today());
        *claim.mutable_task() = task;
        client.Send(CT_DailyTask, CC_ReceiveDailyTaskReq, claim);
        EXPECT_TRUE(client.Wait(CT_DailyTask, CC_ReceiveDailyTaskRes).GetMsgData<ReceiveDailyTaskRes>()->status());
        if (kind == kLevels) break;
        GetItemReq fetch;
        fetch.set_item_id(kGold);
        fetch.set_item_num(1000);
        client.Send(CT_Item, CC_ItemGetReq, fetch);
        client.Wait(CT_Item, CC_ItemGetRes);
      }
    }
    {
      local::Disk disk(folder);
      before = local::Roles(disk).Find(std::stoull(id))->info->gold();
    }
    // Two logins, since the owed 2000 must come once: a gain of 4000 would mean that the promise
    // outlives its payment.
    for (int32 login = 0; login < 2; login++) {
      Client client(server.GetPorts().logic);
      Enter(server, client, "anna", id);
    }
  }
  local::Disk disk(folder);
  EXPECT_EQ(local::Roles(disk).Find(std::stoull(id))->info->gold(), before + 2000);
}

TEST(LocalServer, AHeroPlaysInOneGameAtATime) {
  LocalServer server;
  Client first(server.GetPorts().logic), second(server.GetPorts().logic);
  Enter(server, first, "anna");
  const std::string id = MakeRole(first, "Edda");
  Enter(server, first, "anna", id);
  Enter(server, second, "anna", id);
  first.Wait(CT_Account, CC_AccountLoginAnotherDevice);
  EXPECT_EQ(second.Ask(CT_Shop, CC_GetShopInfoReq, ReqShopInfo()).nRetCode, 0);
  // The ousted connection is still logged in to the account and may delete the role, which throws
  // out whoever plays it.
  first.Send(CT_Account, CC_DeleteRoleReq, "{\"charid\":\"" + id + "\"}");
  second.Wait(CT_Account, CC_AccountLoginAnotherDevice);
}

TEST(LocalServer, KnowsAccountsByTheirPassword) {
  const std::string folder = Device::persistentPath + "/accounts-test";
  std::string name = "anna", renamed;
  // Each call starts a server of its own on the same folder, so an answer rests on the accounts
  // file and not on memory. If renamed is set, the same connection changes the name after its
  // attempt.
  auto result = [&](const char* password, int32 code = CC_LoginAccountReq) {
    LocalServer server(folder);
    Client gateway(server.GetPorts().gateway);
    const auto reply =
        gateway.Ask(CT_Account, code, R"({"accountName":")" + name + R"(","password":")" + password + "\"}");
    if (!renamed.empty()) gateway.Ask(CT_Account, CC_AccountChangeNameReq, R"({"accountName":")" + renamed + "\"}");
    return reply.GetMsgDataJson<RecAccountRoleList>()->result;
  };
  EXPECT_EQ(result("right"), -173005);  // no such account
  EXPECT_EQ(result("right", CC_AccountRegisterReq), 0);
  EXPECT_EQ(result("right", CC_AccountRegisterReq), 0);  // once more, since no answer came
  EXPECT_NE(result("wrong", CC_AccountRegisterReq), 0);
  EXPECT_NE(result("wrong"), 0);
  renamed = "berta";
  EXPECT_EQ(result("right"), 0);
  // The login before used the old name and then changed it. Here exchange hands over "berta" and
  // clears renamed, so this one uses the new name and changes nothing.
  name = std::exchange(renamed, "");
  EXPECT_EQ(result("right"), 0);
  EXPECT_EQ(ReadFile(folder + "/accounts")->find("right"), std::string::npos);
}

TEST(LocalServer, NamesADamagedFileOrGoesOnWithoutIt) {
  const std::string folder = Device::persistentPath + "/damaged-test";
  { LocalServer first(folder); }
  for (const char* name : {"accounts", "boards", "guilds", "10.role", "chats.json"}) {
    const std::string path = folder + "/" + name;
    // If the file doesn't exist after the first start, nothing is put back and the damaged one is
    // just removed. So each round meets one damaged file alone.
    const auto sound = ReadFile(path);
    ReplaceFile(path, "61 61 no");
    std::string why;
    try {
      LocalServer server(folder);
    } catch (const std::exception& failure) { why = failure.what(); }
    // Compares two truths: the failure must name the path for each of these files but chats.json,
    // without which the server goes on.
    EXPECT_EQ(why.find(path) != why.npos, name != std::string("chats.json")) << name << ": " << why;
    std::filesystem::remove(path);
    if (sound) ReplaceFile(path, *sound);
  }
}

TEST(LocalServer, ANewPasswordKeepsOutWhoKnewTheOldOne) {
  LocalServer server;
  Client gateway(server.GetPorts().gateway), thief(server.GetPorts().gateway);
  gateway.Ask(CT_Account, CC_AccountRegisterReq, R"({"accountName":"anna","password":"x"})");
  // Two gateway connections know the old password, and below a stranger also enters the account on
  // the logic port, without a hero. The change must shut out both strangers and spare the owner.
  for (Client* each : {&gateway, &thief})
    each->Ask(CT_Account, CC_LoginAccountReq, R"({"account":"anna","password":"x"})");
  Player plays(server, "anna", "Edda");
  Client stolen(server.GetPorts().logic);
  Enter(server, stolen, "anna");
  const std::string before = server.TokenOf("anna");
  gateway.Ask(CT_Account, CC_AccountChangePwdReq, R"({"pwd":"y","role":)" + plays.id + "}");
  EXPECT_NE(server.TokenOf("anna"), before);
  thief.Wait(CT_Account, CC_AccountLoginAnotherDevice);
  stolen.Send(CT_Account, CC_RoleLoginReq, R"({"charid":")" + plays.id + "\"}");
  EXPECT_NE(stolen.Next().m_nCmdType, CT_Account) << "he takes the hero";
  thief.Send(CT_Account, CC_AccountChangePwdReq, R"({"pwd":"z"})");
  EXPECT_NE(thief.Next().m_nCmdType, CT_Account) << "he takes the account";
  // The request names no role, so this error is the ordinary answer: the owner's hero is still
  // being served.
  plays.Ask<OtherRoleInfoRes>(CT_Role, CS_GetOtherRoleInfoReq, OtherRoleInfoReq(), EC_USERNotFoundRole);
}

TEST(LocalServer, PasswordsCantBeTriedWithoutEnd) {
  LocalServer server;
  Client gateway(server.GetPorts().gateway);
  auto login = [&](const char* password) {
    gateway.Send(CT_Account, CC_LoginAccountReq, std::string(R"({"account":"anna","password":")") + password + "\"}");
  };
  auto result = [&] { return gateway.Next().GetMsgDataJson<RecAccountRoleList>()->result; };
  // Nobody has registered anna; the first login has to succeed all the same, and its password is
  // the one that counts from then on.
  login("right");
  EXPECT_EQ(result(), 0);
  for (int32 i = 0; i < 5; i++) login("wrong");  // all at once: after a second he could try again
  // Even the right password is refused now, with a code of its own, since five wrong ones came
  // just before. The answers are read afterwards, in the order of sending.
  login("right");
  for (int32 i = 0; i < 5; i++) EXPECT_EQ(result(), -173004);
  EXPECT_EQ(result(), -173007);
  gateway.Send(CT_Account, CC_AccountRegisterReq, R"({"accountName":"anna","password":"right"})");
  EXPECT_NE(result(), 0) << "who registers doesn't learn it either";
  Client elsewhere(server.GetPorts().gateway);
  EXPECT_EQ(elsewhere.Ask(CT_Account, CC_LoginAccountReq, R"({"account":"anna","password":"right"})")
                .GetMsgDataJson<RecAccountRoleList>()
                ->result,
            0);
  // One second further on, the same connection may try again. The value is added, not set, as
  // other tests move it too.
  local::skipped += 1;
  login("right");
  EXPECT_EQ(result(), 0);
}

TEST(LocalServer, WhoeverGuessesARoomsWordKeepsNoFriendOut) {
  LocalServer server;
  auto enter = [&](const std::string& account) {
    // The player lives until the end of this lambda. By then her id and token have served for the
    // proof, and the relay connection goes on without her logic one.
    const Player player(server, account, "Hero" + account);
    auto member = std::make_unique<Client>(server.GetPorts().relay);
    std::string greeting, frames;
    relay::Put(greeting, relay::Greeting{"1", player.id});
    relay::Put(greeting, relay::ProofOf(player.id, server.TokenOf(account)));
    relay::PutFrame(frames, relay::Kind::Enter, std::string_view(greeting));
    member->Write(frames);
    return member;
  };
  auto attempt = [](Client& member, const std::string& word) {
    std::string body, frames;
    relay::Put(body, RelayRoom{.name = "Deck"});
    relay::Put(body, word);
    relay::PutFrame(frames, relay::Try, std::string_view(body));
    member.Write(frames);
    // Passes over whatever else the relay sends until the verdict comes, whose return code is the
    // PasswordFit.
    for (;;)
      if (auto msg = member.Next(); msg.m_nCmdCode == relay::Tried) return static_cast<PasswordFit>(msg.nRetCode);
  };
  auto host = enter("anna"), knows = enter("berta");
  std::string frames;
  relay::PutFrame(frames, relay::Create, RelayRoom{"Deck", 0, 2, {{RelayRoom::kPassword, RelayProperty("sesame")}}});
  host->Write(frames);
  while (host->Next().m_nCmdCode != relay::Joined) {}
  EXPECT_EQ(attempt(*knows, "seasme"), PasswordFit::No);
  local::skipped += 3600;
  // Five strangers with five wrong words each make 25, and each stranger is then told TooEarly
  // even for the right word. berta, who erred once before the skip, still gets in: the guesses of
  // others don't count against her.
  for (int32 i = 0; i < 5; i++) {
    auto guesser = enter("guesser" + std::to_string(i));
    for (int32 j = 0; j < 5; j++) attempt(*guesser, "wrong");
    EXPECT_EQ(attempt(*guesser, "sesame"), PasswordFit::TooEarly);
  }
  EXPECT_EQ(attempt(*knows, "sesame"), PasswordFit::Yes);
}

TEST(LocalServer, LetsAKnownDeviceInWhileOthersGuess) {
  const std::string folder = Device::persistentPath + "/devices-test";
  auto login = [](const LocalServer& server, const std::string& device, const std::string& password) {
    Client gateway(server.GetPorts().gateway);
    const auto request = R"({"account":"anna","password":")" + password + R"(","deviceid":")" + device + "\"}";
    return gateway.Ask(CT_Account, CC_LoginAccountReq, request).GetMsgDataJson<RecAccountRoleList>()->result;
  };
  // This server is gone at the end of the statement, so the next one must know the tablet from the
  // folder.
  EXPECT_EQ(login(LocalServer(folder), "tablet", "right"), 0);
  LocalServer server(folder);
  // 25 failures, each on a connection of its own: what is blocked here is the account and not a
  // connection, except for the device that has been let in before.
  for (int32 i = 0; i < 25; i++) login(server, "", "wrong");
  EXPECT_EQ(login(server, "new one", "right"), -173007);
  EXPECT_EQ(login(server, "tablet", "right"), 0);
}

TEST(LocalServer, PlayersGetWhatIsTheirs) {
  LocalServer server;
  Player player(server, "anna", "Edda");
  local::isForTesters = false;
  auto fetch = [&](int32 item, int32 count, int32 result) {
    GetItemReq request;
    request.set_item_id(item);
    request.set_item_num(count);
    player.Ask<GetItemRes>(CT_Item, CC_ItemGetReq, request, result);
  };
  fetch(1000, 9999, EC_RewardsCannotBeRepeated);
  fetch(1001, 2000, 0);  // for the first guild
  fetch(1001, 2000, EC_RewardsCannotBeRepeated);
  // Both answers say yes, yet the code pays once: of the two fetches below the second is refused.
  for (int time = 0; time < 2; time++) {  // the first answer may have been lost
    player.client.Send(CT_CustomerServer, CC_RedeemCode, R"({"cdkey":"harbour"})");
    EXPECT_EQ(player.client.Wait(CT_CustomerServer, CC_RedeemCode + 1).nRetCode, 0);
  }
  fetch(1000, 50, 0);
  fetch(1000, 50, EC_RewardsCannotBeRepeated);
  // The unlock that RolesOutliveIt sends first hasn't been sent here, so the activation is
  // refused.
  AreaReq area;
  area.set_id(3);
  player.client.Send(CT_AreaUnlock, C_AreaActiveReq, area);
  EXPECT_EQ(player.client.Wait(CT_AreaUnlock, C_AreaRes).nRetCode, EC_InvalidParameter);
  EnterWarriorReq trial;
  trial.set_diff(3);
  player.Ask<EnterWarriorRes>(CT_WarriorTrail, CC_EnterWarriorReq, trial, EC_WarriorTrialDataInvalid);
  for (int32 parts : {3, 6, 10}) {  // of a recommended build, of which new heroes have five
    GetAwardReq gift;
    gift.set_order(2);
    gift.set_pregress(parts);
    EXPECT_EQ(player.Ask<GetAwardRes>(CT_RecCollocate, RC_GetAwardReq, gift)->success(), parts == 3);
  }
  ThumbsUpReq applause;
  applause.set_uid(player.Id());
  for (int32 result : {0, static_cast<int32>(EC_RoleAlreadyReceivedReward)})  // it brings gold
    player.Ask<ThumbsUpRes>(CT_FameHall, CC_ThumbsUpReq, applause, result);
}

TEST(LocalServer, ChestsBringOnlyClothesThatHeLacks) {
  LocalServer server;
  Player player(server, "anna", "Edda");
  // With these five owned, one piece of the chest is left, so the draw is certain: index 6. After
  // it there is nothing to win and the chest refuses.
  for (int32 owned : {35001, 35002, 35101, 35401, 35501}) {
    GetItemReq request;
    request.set_item_id(owned);
    request.set_item_num(1);
    player.Ask<GetItemRes>(CT_Item, CC_ItemGetReq, request);
  }
  ChestLotteryReq chest;
  chest.set_lotterygroup(2);
  EXPECT_EQ(player.Ask<ChestLotteryRes>(CT_LotteryHistory, CC_ChestLotteryReq, chest)->index(), 6);
  player.Ask<ChestLotteryRes>(CT_LotteryHistory, CC_ChestLotteryReq, chest, EC_InvalidParameter);
}

TEST(LocalServer, ARollOfSocketsBringsAnotherOne) {
  LocalServer server;
  Player player(server, "anna", "Edda");
  auto get = [&](int32 item, int32 count) {
    GetItemReq request;
    request.set_item_id(item);
    request.set_item_num(count);
    player.client.Send(CT_Item, CC_ItemGetReq, request);
    return player.client.Wait(CT_Item, CC_ItemAddTrap).GetMsgData<AddItemTrap>();
  };
  get(2003, 99);
  auto piece = get(10301001, 1)->equip_infos(0);
  const int32 last = piece.equip_grow_info().runelink1_size() - 1;
  RunePosRandomReq roll;
  roll.set_equip_data_id(piece.item_info().id());
  roll.set_equiprunelinkid(1);
  // Locked positions count from 1, the list from 0. With four sockets last is 3, positions 1 to 3
  // are locked, and the one that rolls is the fourth, at index 3.
  for (int32 kept = 1; kept <= last; kept++) roll.add_lockpos(kept);
  // One roll could differ by chance; twenty in a row hardly would if a kind could repeat.
  for (int32 time = 0; time < 20; time++) {
    const int32 before = piece.equip_grow_info().runelink1(last).postype();
    player.client.Send(CT_Rune, CR_PosRandom, roll);
    piece = player.client.Wait(CT_Item, CC_EquipInfoTrap).GetMsgData<EquipInfoTrap>()->info();
    EXPECT_NE(piece.equip_grow_info().runelink1(last).postype(), before);
  }
}

TEST(LocalServer, HeroesCanBeToldApart) {
  LocalServer server;
  Client client(server.GetPorts().logic);
  Enter(server, client, "anna");
  auto result = [&](const std::string& name, int32 job) {
    return client.Ask(CT_Account, CC_RoleCreatReq, R"({"name":")" + name + R"(","jobid":)" + std::to_string(job) + "}")
        .nRetCode;
  };
  EXPECT_EQ(result("Edda", 1003), 0);
  EXPECT_EQ(result("Edda", 1003), 0);                    // the first answer was lost
  EXPECT_EQ(result("Falk", 1003), EC_InvalidParameter);  // she is there already
  for (int32 job : {0, 1004, 77777}) EXPECT_EQ(result("Falk", job), EC_InvalidParameter) << job;
  // A space at the end, a character of no width, and one that turns the writing round, so that
  // addE reads as Edda: on the screen these would pass for a name that is taken.
  for (const char* name : {"Edda ", "Ed\u200Bda", "\u202EaddE", "mail_council", "GameMaster 2"})
    EXPECT_EQ(result(name, 1006), EC_USERRoleNameBeLongOrSensitive) << name;
  EXPECT_EQ(result("EDDA", 1006), EC_USERDuplicateRoleName);
  EXPECT_EQ(result("Edda of the Quay", 1006), 0);
}

TEST(LocalServer, ProposesNamesToAnyNumberOfHeroes) {
  LocalServer server;
  for (int32 i = 0; i < 12; i++) {
    Client client(server.GetPorts().logic);
    Enter(server, client, "player" + std::to_string(i));
    const auto names = client.Ask(CT_Account, CC_RandomNameReq, "{}").GetMsgDataJson<RandomNameRes>()->NameList;
    ASSERT_FALSE(names.empty()) << i;
    // Takes the name, so the next player must be offered others; the proposals must not run dry
    // within twelve heroes.
    MakeRole(client, names.back());
  }
  Client reader(server.GetPorts().logic);
  Enter(server, reader, "wei");
  const auto names = reader.Ask(CT_Account, CC_RandomNameReq, R"({"lang":"zh_CN"})").GetMsgDataJson<RandomNameRes>();
  EXPECT_EQ(names->NameList.front(), "奥德里克");
}

// They open connections and say nothing.
TEST(LocalServer, StrangersDontKeepPlayersOut) {
  LocalServer server;
  Client plays(server.GetPorts().logic);
  Enter(server, plays, "anna");
  std::vector<std::unique_ptr<Client>> silent;
  // The vector keeps its ends of all 210 open. The server must close the first of them to bound
  // their number, while the player from before and one who comes later are still served.
  for (int32 i = 0; i < 210; i++) silent.push_back(std::make_unique<Client>(server.GetPorts().web));
  EXPECT_FALSE(silent[0]->Read()) << "there is no end of them";
  MakeRole(plays, "Edda");
  Client comes(server.GetPorts().logic);
  Enter(server, comes, "ben");
}

TEST(LocalServer, AVictoryTakesAMoment) {
  LocalServer server;
  Player player(server, "anna", "Edda");
  local::shortestFight = 5;
  InstanceEnterReq enter;
  enter.set_enter_instance_id(1011);
  InstanceLeaveReq leave;
  leave.set_uniqid(player.Ask<InstanceEnterRes>(CT_Instance, CC_InstanceEnterReq, enter)->uniqid());
  player.client.Send(CT_Instance, CC_InstanceLeaveReq, leave);
  // The tick is sent after the leave, so if its answer comes first the victory has been held back.
  EXPECT_EQ(player.client.Ask(CT_System, CC_TickReq, "null").m_nCmdType, CT_System) << "it counts already";
  local::clockAhead += 5;
  local::skipped += 1;
  player.client.Send(CT_System, CC_TickReq, "null");  // wakes the server
  EXPECT_EQ(player.client.Wait(CT_Instance, CC_InstanceLeaveRes).nRetCode, 0);
  // Both are global; left as they are they would hold back victories and shift the clock in later
  // tests.
  local::clockAhead = local::shortestFight = 0;
}

TEST(LocalServer, ServesOnlyWhoHasComeThatFar) {
  LocalServer server;
  Client anna(server.GetPorts().logic), ben(server.GetPorts().logic);
  // Refused like a command that nobody answers: its word, lowest byte first, ends the client's wait.
  EXPECT_TRUE(anna.Ask(CT_Account, CC_RoleCreatReq, R"({"name":"Edda"})").Msg_Body1.starts_with("23003200"));
  for (const char* stranger : {R"({"acc":"anna"})", R"({"acc":"anna","token":"1"})"})  // nobody has logged him in
    EXPECT_FALSE(anna.Ask(CT_System, CC_SyncPvReq, stranger).GetMsgDataJson<CsvMd5Res>()->couldLogin);
  Enter(server, anna, "anna");
  // In the account but without a hero, she is refused the shop in the same way. The word has the
  // code first, then the type, two bytes each: 0B 00 is 11 and 43 00 is 67.
  EXPECT_TRUE(anna.Ask(CT_Shop, CC_GetShopInfoReq, ReqShopInfo()).Msg_Body1.starts_with("0B004300"));

  std::string id = MakeRole(anna, "Edda");
  Enter(server, ben, "ben");
  // The role exists but belongs to anna; ben gets the answer for a role that isn't found, which
  // tells him nothing about hers.
  for (int32 code : {CC_RoleLoginReq, CC_DeleteRoleReq})
    EXPECT_EQ(ben.Ask(CT_Account, code, R"({"charid":")" + id + "\"}").nRetCode, EC_USERNotFoundRole);
  EXPECT_EQ(ben.Ask(CT_Account, CC_RoleCreatReq, R"({"name":"Edda"})").nRetCode, EC_USERDuplicateRoleName);
}

TEST(LocalServer, AnswersOthersWhileOneSendsALot) {
  constexpr int32 kMany = 300;  // each takes a while: guessing passwords shall
  LocalServer server;
  Client greedy(server.GetPorts().gateway), other(server.GetPorts().logic);
  std::string all;
  for (int32 i = 0; i < kMany; i++)
    frame::WriteText(all, CT_Account, CC_AccountRegisterReq,
                     R"({"accountName":"a)" + std::to_string(i) + R"(","password":"x"})");
  greedy.Write(all);
  // From here the server is in the middle of the packet; the rest is still to be worked through
  // when the other one enters.
  greedy.Next();
  Enter(server, other, "anna");
  // Fewer than 300 answers sent by the time the other has entered means that he didn't have to
  // wait for the end.
  EXPECT_LT(std::ranges::count(server.Sent(), frame::CommandWord(CT_Account, CC_AccountRegisterRes)), kMany);
  for (int32 i = 1; i < kMany; i++) greedy.Wait(CT_Account, CC_AccountRegisterRes);
}

TEST(LocalServer, BadInputEndsOneConnection) {
  LocalServer server;
  Client good(server.GetPorts().logic);
  std::string text;
  frame::Write(text, {CT_System, CC_SyncPvReq, "{\"acc\":"});
  std::string packed;
  frame::Write(packed, {CT_System, CC_SyncPvReq, "\x78\xDA nothing packed"});
  std::string endless;
  frame::WriteText(endless, CT_Account, CC_RoleCreatReq, std::string(100'000, 'a'));
  // Five kinds of rubbish: another protocol, eight zeros, JSON that breaks off, a body that starts
  // like zlib data but can't be unpacked, and 100,000 characters in one request. Each must end its
  // own connection and be logged once; the good one, opened before them, is used at the end.
  for (const std::string& bad : {std::string("GET / HTTP/1.1\r\n\r\n"), std::string(8, '\0'), text, packed, endless}) {
    Console::Recording log;
    Client client(server.GetPorts().logic);
    client.Write(bad);
    EXPECT_FALSE(client.Read());
    EXPECT_EQ(log.entries.size(), 1u);
  }
  Enter(server, good, "anna");
}

TEST(LocalServer, TroublesOnTheWay) {
  LocalServer server;
  std::string whole;
  frame::WriteText(whole, CT_System, CC_TickRes, R"({"result":0,"errMsg":"","attach":{}})");
  // What the server is told to do to the answer, and the bytes that must then arrive. In the last
  // case the frame is written out: length 10 with the highest byte first, code 24 and type 18 with
  // the lowest first, and a body of two bytes.
  struct Case {
    Trouble trouble;
    std::string received;
  } cases[] = {
      {{.copies = 2}, whole + whole},
      {{.copies = 0, .cut = 0}, ""},
      {{.pieces = 5}, whole},
      {{.cut = 7}, whole.substr(0, 7)},
      {{.delay = 0.05, .body = "{}"}, std::string("\0\0\0\x0a\x18\0\x12\0{}", 10)},
  };
  for (auto& [trouble, expected] : cases) {
    server.Disturb(CT_System, CC_TickRes, trouble);
    Client client(server.GetPorts().logic);
    auto start = std::chrono::steady_clock::now();
    client.Send(CT_System, CC_TickReq, "null");
    // Stops at the expected length or when the line is closed; an answer that is cut short must
    // then bring nothing more.
    while (client.received.size() < expected.size() && client.Read()) {}
    EXPECT_EQ(client.received, expected);
    EXPECT_GE(std::chrono::steady_clock::now() - start, std::chrono::duration<double>(trouble.delay));
    EXPECT_TRUE(!trouble.cut || !client.Read());
  }
  Client client(server.GetPorts().logic);
  // The troubles were for the answers above: an undisturbed tick is answered as usual before Cut
  // ends the line.
  EXPECT_EQ(Command(client.Ask(CT_System, CC_TickReq, "null")), "18/24");
  server.Cut();
  EXPECT_FALSE(client.Read());
}

TEST(LocalServer, OnlyPortraitsThatAreWonCanBeWorn) {
  constexpr int32 kTask = 100103, kBriarKing = 12001, kSluicemaster = 12003;
  const std::string folder = Device::persistentPath + "/portraits-test";
  {
    local::Disk disk(folder);
    local::Roles roles(disk);
    auto& role = roles.Create("anna", "Edda", 1003);
    // Written into the record by hand, so no portrait comes with it; the server has to make up for
    // that by the time she opens the panel.
    role.tasks->add_completed_quest_ids(kTask);  // before it brought one
    roles.Save(role.info->id());
    disk.WriteAll();
  }
  LocalServer server(folder);
  Client client(server.GetPorts().logic);
  Enter(server, client, "anna", "10001");
  client.Send(CT_HeadIcon, CC_OpenHeadIconInfoPanelReq, OpenHeadIconInfoPanelReq());
  auto own = client.Wait(CT_HeadIcon, CC_OpenHeadIconInfoPanelRes).GetMsgData<OpenHeadIconInfoPanelRes>();
  ASSERT_EQ(own->head_host_list_size(), 1);
  EXPECT_EQ(own->head_host_list(0).key(), kBriarKing);
  for (auto [portrait, isWorn] : {std::pair(kBriarKing, true), {kSluicemaster, false}, {0, true}}) {
    ChangeHeadshotReq request;
    request.set_new_headshot_id(portrait);
    client.Send(CT_HeadIcon, CC_ChangeHeadshotReq, request);
    EXPECT_EQ(client.Wait(CT_HeadIcon, CC_ChangeHeadshotRes).nRetCode == 0, isWorn) << portrait;
  }
}

TEST(LocalServer, TheFirstLookForHelpersIsFreeAtEachLogin) {
  LocalServer server;
  Player anna(server, "anna", "Edda");
  uint64 nearest = 0;
  auto look = [&] {  // says how often the purse has changed by then
    auto helpers = anna.Ask<CC_COG_TEAMPlayerListRes>(CT_COG_Offline, CC_COG_TEAM_PlayerListReq, Quenra::NullReq());
    // Here exchange stores the new nearest helper and gives back the one before, so each look has
    // to bring somebody else than the last.
    EXPECT_NE(std::exchange(nearest, helpers->info(0).roleinfo().id()), helpers->info(0).roleinfo().id());
    return std::ranges::count(server.Sent(), frame::CommandWord(CT_Role, CC_RoleBaseInfoTrap));
  };
  EXPECT_EQ(look(), 0);
  EXPECT_EQ(look(), 1);
  // After the new login the count stays at 1: that look was free again, where another paid one
  // would have made it 2.
  anna.client.Send(CT_Account, CC_RoleLogoutReq, "{}");
  anna.client.Send(CT_Account, CC_RoleLoginReq, R"({"charid":")" + anna.id + "\"}");
  EXPECT_EQ(look(), 1);
}

TEST(LocalServer, WebServices) {
  LocalServer server;
  Client client(server.GetPorts().web);
  auto post = [&](const std::string& path, const std::string& form) {
    std::string request =
        "POST " + path + " HTTP/1.1\r\nHost: a\r\nContent-Length: " + std::to_string(form.size()) + "\r\n\r\n" + form;
    client.received.clear();
    // Byte 30 lies within the head of each of these requests, so the server has to keep an
    // unfinished head until the rest comes.
    client.Write(request.substr(0, 30));  // comes in two parts
    client.Write(request.substr(30));
    while (client.received.find('}') == std::string::npos && client.Read()) {}
    return client.received.substr(client.received.find("\r\n\r\n") + 4);
  };
  EXPECT_TRUE(post("/hotfix/hotfix.php", "idg=1").starts_with(R"({"code":0,"msg":"{\"ab\":)"));
  EXPECT_TRUE(post("/1.0/control", "idg=1&opc=51&userid=0").starts_with(R"(local|{"result":0,"SwitchControl":)"));
  EXPECT_TRUE(post("/", "opc=9999").starts_with(R"(local|{"result":1)"));
  for (auto& banner : local::kBanners)
    for (auto& path : {banner.path, banner.chinese}) {
      Client viewer(server.GetPorts().web);
      viewer.Write("GET " + std::string(path) + " HTTP/1.1\r\n\r\n");
      // The picture has to follow the blank line directly, which the start of the PNG signature
      // shows; the rest of it isn't awaited.
      auto comes = [&] { return viewer.received.find("\r\n\r\n\x89PNG") != std::string::npos; };
      while (!comes() && viewer.Read()) {}
      EXPECT_TRUE(comes()) << path;
    }
}

}  // namespace
