/*
 * Starts a request and brings it to its one report. Send reads a file at once if that is allowed,
 * or hands a WebTransfer to the shared worker; either way End fixes the outcome and Report,
 * reached through RunOnMain, calls onFinished. A request can't be sent again, as its state has
 * left Initial.
 */
#include "engine/web/WebRequest.h"

#include <filesystem>

#include "engine/files/Files.h"
#include "engine/scene/World.h"
#include "engine/web/WebWorker.h"
#include "lang/Statics.h"

constexpr std::string_view kFile = "file://";

std::string UrlToPath(const std::string& url) {
  if (!url.starts_with(kFile)) return url;
  // All slashes after the scheme shrink to one, and nothing behind them gives just "/".
  size_t begin = url.find_first_not_of('/', kFile.size());
  return "/" + (begin == std::string::npos ? "" : url.substr(begin));
}

Shared<WebRequest> WebRequest::Get(std::string url) {
  auto request = MakeShared<WebRequest>();
  request->url = std::move(url);
  return request;
}

Shared<WebRequest> WebRequest::Local(std::string url) {
  auto request = Get(std::move(url));
  request->mayBeFile = true;
  return request;
}

Shared<WebRequest> WebRequest::Post(std::string url, Pairs fields) {
  auto request = Get(std::move(url));
  request->isPost = true;
  request->fields = std::move(fields);
  return request;
}

Shared<WebRequest> WebRequest::PostBytes(std::string url, std::string body) {
  // No fields, so that the transfer sends body as it stands.
  auto request = Post(std::move(url));
  request->body = std::move(body);
  return request;
}

void WebRequest::Send() {
  if (state != State::Initial) Give("a web request is sent once only");
  if (url.starts_with(kFile) || url.starts_with('/')) {
    if (mayBeFile)
      TakeFile();
    else
      End(State::Error, "not an address of the web");
    // The captured pointer keeps the request alive until its report.
    RunOnMain([self = shared_from_this()] { self->Report(); });
    return;
  }
  state = State::Queued;
  auto transfer = MakeShared<WebTransfer>(*this);
  // The transfer holds the request while it runs; the way back is weak, so the two don't keep each
  // other alive.
  transfer->request = shared_from_this();
  transfer_ = transfer.Record();
  Global<WebWorker>().Add(transfer);
}

void WebRequest::Abort() {
  if (isDone) return;
  if (auto transfer = transfer_.lock()) {
    // Cleared first: a progress or finish task that still waits finds null and leaves the request
    // alone.
    transfer->request = nullptr;
    Global<WebWorker>().Remove(transfer);
  }
  End(State::Aborted, "aborted");
  RunOnMain([self = shared_from_this()] { self->Report(); });
}

void WebRequest::TakeFile() {
  std::string path = UrlToPath(url);
  bool isWhole = false;
  try {
    if (auto content = ReadFile(path)) {
      data = std::move(*content);
      isWhole = true;
    }
  } catch (const std::filesystem::filesystem_error&) {}
  if (!isWhole) return End(State::Error, "can't read " + path);
  received = total = static_cast<int64>(data.size());
  finalUrl = url;
  End(State::Finished, "");
}

void WebRequest::End(State how, std::string why) {
  state = how;
  error = std::move(why);
  isDone = true;
  progress = 1;
}

void WebRequest::Report() {
  auto report = std::exchange(onFinished, nullptr);
  Guard("web answer", [&] { report(*this); });
}
