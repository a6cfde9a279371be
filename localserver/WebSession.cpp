/*
 * Answers HTTP requests, one after the other, from the bytes that a connection has received so
 * far. The outer Answer waits until a head and its form are complete, cuts out path and form and
 * passes them to the inner one. That one picks a body by path, salt or operation number, lets a
 * planned trouble change it, and sends it with status 200 even when the operation is unknown.
 */
#include "localserver/WebSession.h"

#include <charconv>

#include "core/ex/Encode.h"
#include "localserver/Tables.h"
#include "localserver/Trouble.h"
#include "localserver/replies/TaskBook.h"
#include "localserver/rules/Banners.h"
#include "localserver/rules/Days.h"
#include "net/Json.h"
#include "net/web/VerifyVersion.h"

namespace local {

namespace {

constexpr size_t kLargestHead = 1 << 16, kLargestForm = 1 << 20;

struct Operation {
  int32 code;  // 0: which patches there are
  const char* answer;
};
constexpr Operation operations[] = {
    {0, R"({"code":0,"msg":"{\"ab\":{\"version\":0,\"cdn_url\":\"\"},)"
        R"(\"patch\":{\"version\":0,\"cdn_url\":\"\",\"md5_file\":\"\",\"file_size\":0}}"})"},
    {102, R"(local|{"result":0,"nameList":["Aldric","Britta","Corvin","Falk","Isolde","Merrin","Osric","Thora"]})"},
    {51, R"(local|{"result":0,"SwitchControl":{"CouldLogin":1},"UserTag":{"BlackListType":0}})"},
};
constexpr int32 kDailyTasks = 6001;
constexpr const char* kUnknown = R"(local|{"result":1,"errMsg":"not answered here"})";

// The number behind a name; 0 when it isn't there.
size_t NumberAfter(std::string_view text, std::string_view name) {
  size_t number = 0;
  // Only the text is lowered, so the name must be given in lower case: "\r\ncontent-length:" finds
  // "Content-Length: 12" and yields 12.
  auto at = std::ranges::search(text, name, {}, [](char c) { return std::tolower(static_cast<uint8>(c)); }).end();
  while (at != text.end() && *at == ' ') ++at;
  // Without digits, or with too many for the type, from_chars leaves the number at 0.
  std::from_chars(text.data() + (at - text.begin()), text.data() + text.size(), number);
  return number;
}

// For browsers: where the game's buttons "Join" and "Follow" lead.
struct Page {
  std::string_view path, text;
};
constexpr Page kPages[] = {
    {"/community",
     "Players of this server meet in the game: in the world chat, in guilds, and in fights.\n"
     "To play with somebody, look for their name under Menu > Friends.\n\n"
     "在这个服务器上，大家就在游戏里见面：世界聊天、公会，还有战斗。\n"
     "想一起玩，就在“好友”里搜索对方的名字。\n"},
    {"/news",
     "News of the harbour comes by letter: check your mail in the city.\n\n"
     "港口的消息会寄到信箱里：在城里打开邮件看看。\n"}};

// The time, signed as clients of the starter content check it: without a key.
struct SignedAnswer {
  int32 code = 0;
  std::string msg, hash;
  void Fields(FieldList& f) { f("code", code)("msg", msg)("hash", hash); }
};
constexpr std::string_view kSalt = R"("salt":")";
std::string TellTime(std::string_view question) {
  VerifyVersion::TimeFreshRequestMsg time;
  time.serverTime = static_cast<int32>((UnixTime() + kZone) % kDay);
  time.refreshDay = Today();
  SignedAnswer answer;
  answer.msg = ToJson(time);
  // The hash covers the exact text of msg, so msg has to be finished first. The salt of the
  // question goes in as a number and comes out as its digits.
  answer.hash =
      Ex::Hash({{"Code", "0"}, {"Msg", answer.msg}, {"Salt", std::to_string(NumberAfter(question, kSalt))}}, "");
  return ToJson(answer);
}

}  // namespace

void WebSession::Answer(std::string_view& received) {
  while (!EndTurnIfDue()) {
    size_t head = received.find("\r\n\r\n");
    // As long as the end of the head is missing, find gives npos and the bytes received so far are
    // measured instead. So a head that never ends can't fill the memory.
    if (std::min(head, received.size()) > kLargestHead) Give("a web request with too long a head");
    if (head == std::string_view::npos) return;
    std::string_view lines = received.substr(0, head);
    size_t size = NumberAfter(lines, "\r\ncontent-length:");
    if (size > kLargestForm) Give("too large a form");
    // The 4 is the empty line between head and form. An incomplete request stays in received until
    // more has come.
    if (received.size() < head + 4 + size) return;
    // In "GET /news HTTP/1.1" the path starts at 4 and the next space is at 9, which leaves five
    // characters.
    size_t path = lines.find(' ') + 1;
    Answer(lines.substr(path, lines.find(' ', path) - path), received.substr(head + 4, size));
    // Only now, as path and form are views into these bytes.
    received.remove_prefix(head + 4 + size);
  }
}

void WebSession::Answer(std::string_view path, std::string_view form) {
  // The added "&" lets "opc=51" match as the first field too, while a name that merely ends in
  // "opc" doesn't. A form without the field counts as 0, like a patch request.
  int32 code = path.starts_with("/hotfix/") ? 0 : static_cast<int32>(NumberAfter("&" + std::string(form), "&opc="));
  auto operation = std::ranges::find(operations, code, &Operation::code);
  const auto page = std::ranges::find(kPages, path, &Page::path);
  Trouble trouble = troubles_.Next(code);
  const bool isBanner =
      std::ranges::any_of(kBanners, [&](auto& banner) { return path == banner.path || path == banner.chinese; });
  // The first that applies wins: a planned body, a banner, a page, the time for a form with a
  // salt, and only then the operations.
  std::string body = trouble.body.value_or(isBanner                            ? ReadBanner(path)
                                           : page != std::end(kPages)          ? std::string(page->text)
                                           : form.find(kSalt) != form.npos     ? TellTime(form)
                                           : code == kDailyTasks               ? "local|" + ToJson(DailyTasks())
                                           : operation == std::end(operations) ? kUnknown
                                                                               : operation->answer);
  Send("HTTP/1.1 200 OK\r\nContent-Type: text/plain; charset=utf-8\r\nContent-Length: " + std::to_string(body.size()) +
           "\r\n\r\n" + body,
       trouble);
}

}  // namespace local
