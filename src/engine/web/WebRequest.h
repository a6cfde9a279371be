#pragma once
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/scene/Routine.h"
#include "lang/Action.h"

struct WebTransfer;

// A request for what stands under an http or https address:
//
//   auto request = WebRequest::Get(url);
//   request->Send();
//   AWAIT(Done(request));
//
// Only what comes with the program or belongs to the player is read by its file address, with Local: an address that a
// server names must not lead there. Answers from the web arrive at the start of a frame; files are there when Send
// returns. Nothing is tried twice.
class WebRequest final : public Operation, public std::enable_shared_from_this<WebRequest> {
 public:
  enum class State { Initial, Queued, Processing, Finished, Error, Aborted, ConnectionTimedOut, TimedOut };
  using Pairs = std::vector<std::pair<std::string, std::string>>;

  static Shared<WebRequest> Get(std::string url);
  static Shared<WebRequest> Local(std::string url);  // may be a file too
  static Shared<WebRequest> Post(std::string url, Pairs fields = {});
  static Shared<WebRequest> PostBytes(std::string url, std::string body);

  std::string url;
  bool isPost = false;
  Pairs fields;      // of the form, in the order they were added; sent like that
  std::string body;  // instead of a form
  Pairs headers;
  float timeout = 0;               // s; 0: none
  float connectTimeout = 0;        // s
  int64 largest = 64 << 20;        // bytes; a longer answer is a failure
  bool mayBeFile = false;
  Action<WebRequest&> onFinished;  // once, in every case, on the main thread

  void Send();
  void Abort();

  // What has come of it.
  State state = State::Initial;
  int32 status = 0;      // of http
  std::string error;     // empty when all went well
  std::string data;      // the body of the answer
  std::string finalUrl;  // after redirections
  int64 received = 0;    // bytes so far
  int64 total = -1;      // bytes to come in all, -1 when nobody knows

  bool IsNetworkError() const { return state > State::Finished; }
  bool IsHttpError() const { return status >= 400; }
  bool HasFailed() const { return IsNetworkError() || IsHttpError(); }

 private:
  friend class WebWorker;
  void TakeFile();
  void End(State how, std::string why);
  void Report();

  std::weak_ptr<WebTransfer> transfer_;  // while it is under way
};

// "file:///a" and "file:////a" are both "/a"; other texts stay as they are.
std::string UrlToPath(const std::string& url);
