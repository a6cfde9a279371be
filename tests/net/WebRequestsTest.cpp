/*
 * Sends real HTTP requests to servers on this machine and checks what the callbacks get and which
 * body went out. The addresses and hash keys live in the one WebServices object, so they are
 * pointed at a local server before anything is asked. Answers come later: a test starts a request
 * and then runs Play until a callback has left its mark in a local variable.
 */
#include "account/ReqServerControl.h"
#include "account/sdk/QevRequests.h"
#include "app/GameCommon.h"
#include "core/encoding/Digest.h"
#include "engine/scene/Random.h"
#include "localserver/LocalServer.h"
#include "net/web/VerifyVersion.h"
#include "net/web/WebServices.h"
#include "tests/content/FileServer.h"
#include "tests/net/Play.h"

namespace {

class WebRequestsTest : public testing::Test {
 protected:
  WebRequestsTest() {
    auto& services = WebServices::Get();
    for (const char* name : {"ServerControlUrl", "TimeRreshUrl"})
      services.Dev[name] = "http://127.0.0.1:" + std::to_string(server.GetPorts().web) + "/";
    services.recHashKey = "key";
  }
  // Declared before the server and therefore destroyed after it, so the recording spans the
  // server's whole life.
  Console::Recording log;
  LocalServer server;
};

TEST_F(WebRequestsTest, AnAnswerIsARecordOrACode) {
  // Only the first bar splits the answer, as the record itself may hold one, like a|b. A record
  // with a result other than 0 yields that result as the code. An answer without a bar yields code
  // 0 even though it says result 0, and so does an empty or broken record.
  struct Case {
    const char* answer;  // null: the server's own
    std::string outcome;
  } cases[] = {
      {nullptr, "login 1"},
      {R"(|{"result":0,"SwitchControl":{"SupportContact":"a|b"}})", "login 0"},
      {R"(x|{"result":5,"errMsg":"no"})", "code 5"},
      {R"({"result":0})", "code 0"},
      {"x|", "code 0"},
      {"x|{", "code 0"},
  };
  for (auto& [answer, outcome] : cases) {
    if (answer) server.Disturb(0, 51, {.body = answer});
    std::string got;
    {
      // The request is gone at the end of this block, before Play waits for the answer, so its
      // callbacks must live on without it.
      ReqServerControl request;
      request.ReqSuccessCallback = [&](const Shared<RecServerControl>& reply) {
        got += "login " + std::to_string(reply->SwitchControl.CouldLogin);
      };
      request.ReqFailedCallback = [&](int32 code) { got += "code " + std::to_string(code); };
      request.HttpRequest();
    }
    Play([&] { return !got.empty(); });
    EXPECT_EQ(got, outcome);
  }
}

TEST_F(WebRequestsTest, TheTimeCountsOnlyWhenItIsSigned) {
  std::string got;
  auto ask = [&](const std::string& answer) {
    server.Disturb(0, 0, {.body = answer});
    got.clear();
    auto say = [&](std::string text) { got += text; };
    VerifyVersion::NetPlayTimeFreshRequest(1, "DEV", say, say);
    VerifyVersion::NetPlayTimeFreshRequest(1, "DEV", say, say);  // one at a time
    Play([&] { return !got.empty(); });
    return got;
  };
  EXPECT_EQ(ask(R"({"code":0,"msg":"{}","hash":"00"})"), "Msg is modified illegally!!");
  // A failure needs no hash: its message is passed on as it is.
  EXPECT_EQ(ask(R"({"code":3,"msg":"closed"})"), "closed");

  // Drawing with the same seed foretells the salt the request is about to draw, provided nothing
  // else draws in between.
  Random::Seed(1);
  std::string salt = std::to_string(Random::Range(0x3FFFFFFF, 0x7FFFFFFF));
  Random::Seed(1);
  // The signature covers code, message, salt and key in this order, so the leading 0 is the code
  // and the rest of 012:00 the message.
  EXPECT_EQ(ask(R"({"code":0,"msg":"12:00","hash":")" + Md5Text("012:00" + salt + "key") + "\"}"), "12:00");
}

TEST_F(WebRequestsTest, QuestionsAreSignedOverTheirValuesInTheOrderOfTheirNames) {
  FileServer service;
  service.files["/"] = R"({"code":4,"msg":"closed"})";
  auto& services = WebServices::Get();
  services.reqHashKey = "secret";
  for (const char* name : {"VerifyUrl", "WebRequestUrl"}) services.Dev[name] = service.url + "/";

  std::string got;
  auto say = [&](std::string text) { got += text; };
  const VerifyVersion::Client client{7, "DEV", "3", "linux", "1.2"};
  // The values are joined without separators, leaving out the hash itself, and the key follows.
  // For the first question channel_id 9 and client_ver 7 make 97, then comes the salt. The role id
  // of the last one needs more than 32 bits.
  const struct {
    std::function<void()> ask;
    const char *body, *hashed;
  } cases[] = {
      {[&] { VerifyVersion::VerifyValid(7, say, say); },
       R"({"channel_id":"9","client_ver":"7","hash":"HASH","salt":"SALT"})", "97SALT"},
      {[&] { VerifyVersion::FetchCOGControl(client, say, say); },
       R"({"channel":"3","client_ver":"7","env":"DEV","hash":"HASH","opc":"NETPLAY_FETCH_CONTROL","plf":"linux",)"
       R"("salt":"SALT","ver":"1.2"})",
       "37DEVNETPLAY_FETCH_CONTROLlinuxSALT1.2"},
      {[&] { VerifyVersion::NetPlayPreverify(client, 5, 12345678901, "Anna", say, say); },
       R"({"channel":"3","client_ver":"7","env":"DEV","hash":"HASH","opc":"NETPLAY_PREVERIFY","plf":"linux",)"
       R"("roleId":"12345678901","roleName":"Anna","salt":"SALT","uin":"5","ver":"1.2"})",
       "37DEVNETPLAY_PREVERIFYlinux12345678901AnnaSALT51.2"},
  };
  for (auto& [ask, body, hashed] : cases) {
    Random::Seed(1);
    const std::string salt = std::to_string(Random::Range(0x3FFFFFFF, 0x7FFFFFFF));
    const std::string hash = Md5Text(Replace(hashed, "SALT", salt) + "secret");
    Random::Seed(1);
    got.clear();
    ask();
    Play([&] { return !got.empty(); });
    EXPECT_EQ(got, "closed");
    EXPECT_EQ(service.lastBody, Replace(Replace(body, "SALT", salt), "HASH", hash));
  }
}

TEST_F(WebRequestsTest, FormsCarryTheFieldsOfTheirRequestBehindTheCommonOnes) {
  FileServer service;
  service.files["/"] = service.files["/sdk"] = R"(|{"result":0})";
  auto& services = WebServices::Get();
  services.Dev["ServerUrl"] = service.url + "/";
  services.Dev["QevSDK"] = service.url + "/sdk";

  auto formOf = [&](auto&& request) {
    bool isAnswered = false;
    request.ReqSuccessCallback = [&](auto&) { isAnswered = true; };
    request.HttpRequest();
    Play([&] { return isAnswered; });
    const std::string& form = service.lastBody;
    // The request's own fields begin at the ampersand after the value of env and end before hash.
    // The first case is thus left with 114 from opc and &drawid=3&giftid=40.
    const size_t code = form.find("opc="), own = form.find('&', form.find("&env=") + 1);
    return form.substr(code + 4, form.find('&', code) - code - 4) + form.substr(own, form.find("&hash=") - own);
  };
  EXPECT_EQ(formOf(ReqRecordDrawGifts(3, 40)), "114&drawid=3&giftid=40");
  EXPECT_EQ(formOf(ReqLoadUserSave("k", 2)), "161&verify_key=k&columnid=2");
  EXPECT_EQ(formOf(ReqRoleScore("Anna", 61.5f)), "301&name=Anna&spenttime=61.50");
  // The names of the saves are sent in lower case, and datakeys joins them with a bar, encoded as
  // %7C.
  EXPECT_EQ(formOf(ReqUploadUserSave({{"PLAYER_DB", "a"}, {"ID_SEED_INFO", "b"}})),
            "160&player_db=a&id_seed_info=b&datakeys=player_db%7Cid_seed_info&sonvs=" + GameCommon::Versions());
  // So far everything went to the plain address; the next two requests go to the other one.
  EXPECT_EQ(service.requests["/sdk"], 0);
  EXPECT_TRUE(formOf(ReqVerifyThirdLogin("s", "u")).ends_with("&thirdSession=s&thirdUserId=u"));
  EXPECT_TRUE(formOf(QevSDK::ReqModifyPhone("+1", "2", "+3", "4", "5", "6")).ends_with("&newVerifyCode=5&accountid=6"));
  EXPECT_EQ(service.requests["/sdk"], 2);
}

}  // namespace
