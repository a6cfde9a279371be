/*
 * Runs the web transfers side by side on one thread with curl's multi interface. Add and Remove
 * only queue orders under the mutex and wake the thread, which takes them at the top of its loop;
 * the multi handle, running_ and watched_ are its own until it is joined. Each round starts what
 * is due, reports progress, finishes what is done and then sleeps in poll. Results reach the
 * request through RunOnMain.
 */
#include "engine/web/WebWorker.h"

#include <sys/eventfd.h>
#include <unistd.h>

#include <algorithm>
#include <optional>

#include "engine/scene/Others.h"
#include "engine/scene/World.h"
#include "lang/Text.h"

namespace {

size_t TakeData(char* data, size_t size, size_t count, void* self) {
  auto& transfer = *static_cast<WebTransfer*>(self);
  // Tested before the append, so data never grows past largest: with 90 of 100 bytes held, 10 more
  // fit and 20 end it. Finish tells this from other write errors by the flag.
  transfer.isTooLong = static_cast<int64>(transfer.data.size() + size * count) > transfer.largest;
  if (transfer.isTooLong) return 0;  // ends it
  transfer.data.append(data, size * count);
  return size * count;
}

std::string Encode(CURL* handle, const WebRequest::Pairs& fields) {
  std::string text;
  auto add = [&](const std::string& part) {
    char* escaped = curl_easy_escape(handle, part.data(), static_cast<int>(part.size()));
    text += escaped;
    curl_free(escaped);
  };
  for (auto& [name, value] : fields) {
    // The fields a: "x y" and b: "1&2" become a=x%20y&b=1%262.
    if (!text.empty()) text += '&';
    add(name);
    text += '=';
    add(value);
  }
  return text;
}

// What a transfer waits for.
int Watch(CURL*, curl_socket_t socket, int what, void* watched, void*) {
  auto& events = *static_cast<std::map<int, short>*>(watched);
  if (what == CURL_POLL_REMOVE)
    events.erase(socket);
  else
    events[socket] = static_cast<short>((what & CURL_POLL_IN ? POLLIN : 0) | (what & CURL_POLL_OUT ? POLLOUT : 0));
  return 0;
}

}  // namespace

WebTransfer::WebTransfer(const WebRequest& from) : body(from.body), largest(from.largest) {
  auto set = [this](CURLoption option, auto value) { curl_easy_setopt(handle, option, value); };
  set(CURLOPT_URL, from.url.c_str());
  set(CURLOPT_PROTOCOLS_STR, "http,https");
  set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
  set(CURLOPT_FOLLOWLOCATION, 1L);
  set(CURLOPT_MAXREDIRS, 20L);
  set(CURLOPT_NOSIGNAL, 1L);
  set(CURLOPT_LOW_SPEED_LIMIT, 1L);  // a silent line is given up after a minute
  set(CURLOPT_LOW_SPEED_TIME, 60L);
  set(CURLOPT_ERRORBUFFER, error);
  set(CURLOPT_WRITEFUNCTION, &TakeData);
  set(CURLOPT_WRITEDATA, this);
  set(CURLOPT_PRIVATE, this);
  set(CURLOPT_TIMEOUT_MS, std::lround(from.timeout * 1000));
  if (from.url.starts_with("http://127.0.0.1:")) set(CURLOPT_PROXY, "");  // a player's proxy knows the web, not us
  if (from.connectTimeout > 0) set(CURLOPT_CONNECTTIMEOUT_MS, std::lround(from.connectTimeout * 1000));

  headers = curl_slist_append(headers, "Expect:");  // a long body goes out without waiting for leave
  for (auto& [name, value] : from.headers) headers = curl_slist_append(headers, (name + ": " + value).c_str());
  set(CURLOPT_HTTPHEADER, headers);

  if (!from.isPost) return;
  // One long value turns the whole form into multipart: at 256 units it is still sent urlencoded,
  // at 257 no longer.
  if (std::any_of(from.fields.begin(), from.fields.end(), [](auto& field) { return Units(field.second) > 256; })) {
    parts = curl_mime_init(handle);
    for (auto& [name, value] : from.fields) {
      curl_mimepart* part = curl_mime_addpart(parts);
      curl_mime_name(part, name.c_str());
      curl_mime_data(part, value.data(), value.size());
    }
    set(CURLOPT_MIMEPOST, parts);
    return;
  }
  // Curl doesn't copy these bytes, so they stand in the member and must not change until the
  // transfer is over. The size is given, so zero bytes in a body go out too.
  if (!from.fields.empty()) body = Encode(handle, from.fields);
  set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(body.size()));
  set(CURLOPT_POSTFIELDS, body.data());
}

WebTransfer::~WebTransfer() {
  // The handle goes first, as it refers to the other two.
  curl_easy_cleanup(handle);
  curl_mime_free(parts);
  curl_slist_free_all(headers);
}

// The thread starts within the initializers and uses multi_ and wake_ at once, so these and
// whatever else Run touches must be declared before thread_.
WebWorker::WebWorker()
    : multi_(curl_multi_init()),
      wake_(eventfd(0, EFD_CLOEXEC | EFD_NONBLOCK)),
      thread_([this, work = std::make_unique<Others::Work>()] { Run(); }) {}

WebWorker::~WebWorker() {
  {
    std::lock_guard lock(mutex_);
    isClosing_ = true;
  }
  // Without this the thread could sleep on in poll, and join would wait for it.
  eventfd_write(wake_, 1);
  thread_.join();
  for (auto& transfer : running_) curl_multi_remove_handle(multi_, transfer->handle);
  curl_multi_cleanup(multi_);
  close(wake_);
}

void WebWorker::Add(Shared<WebTransfer> transfer) {
  {
    std::lock_guard lock(mutex_);
    added_.push_back(std::move(transfer));
  }
  eventfd_write(wake_, 1);
  Others::Await();
}
void WebWorker::Remove(Shared<WebTransfer> transfer) {
  {
    std::lock_guard lock(mutex_);
    removed_.push_back(std::move(transfer));
  }
  eventfd_write(wake_, 1);
  Others::Await();
}

bool WebWorker::TakeOrders() {
  std::lock_guard lock(mutex_);
  // Added ones come first: a request sent and aborted within one round is in both lists, and the
  // other way round it would stay running. One that has already finished is no longer in running_,
  // so its handle isn't removed twice.
  for (auto& transfer : added_) {
    curl_multi_add_handle(multi_, transfer->handle);
    running_.push_back(std::move(transfer));
  }
  added_.clear();
  for (auto& transfer : removed_)
    if (std::erase(running_, transfer)) curl_multi_remove_handle(multi_, transfer->handle);
  removed_.clear();
  return !isClosing_;
}

void WebWorker::Run() {
  curl_multi_setopt(multi_, CURLMOPT_SOCKETDATA, &watched_);
  curl_multi_setopt(multi_, CURLMOPT_SOCKETFUNCTION, &Watch);
  while (TakeOrders()) {
    int active = 0;
    curl_multi_socket_action(multi_, CURL_SOCKET_TIMEOUT, 0, &active);  // what is due
    ReportProgress();
    int left = 0;
    while (CURLMsg* message = curl_multi_info_read(multi_, &left)) {
      if (message->msg != CURLMSG_DONE) continue;
      // Read now, because the message is void once its handle is removed.
      CURLcode result = message->data.result;
      auto done = std::find_if(running_.begin(), running_.end(),
                               [&](auto& transfer) { return transfer->handle == message->easy_handle; });
      Shared<WebTransfer> transfer = *done;
      running_.erase(done);
      // From here on the thread leaves the handle alone, so the task that Finish posts may
      // question it.
      curl_multi_remove_handle(multi_, transfer->handle);
      Finish(transfer, result);
    }
    WaitForNews();
  }
}

void WebWorker::WaitForNews() {
  std::vector<pollfd> files = {{wake_, POLLIN, 0}};
  for (auto& [socket, events] : watched_) files.push_back({socket, events, 0});
  // If curl names no time it stays -1, and poll waits until a socket or wake_ stirs.
  long next = -1;  // ms
  curl_multi_timeout(multi_, &next);
  {
    std::optional<Others::Rest> rest;
    if (next != 0 && (!watched_.empty() || running_.empty())) rest.emplace(files);  // else it has work of its own
    poll(files.data(), files.size(), static_cast<int>(next));
  }
  eventfd_t count;
  // Sets the count back to 0, or poll would return at once forever. Several wakes may melt into
  // one, since TakeOrders empties both lists.
  eventfd_read(wake_, &count);
  // Goes over the copy, since curl calls Watch from within and changes watched_.
  for (auto& file : files) {
    if (file.fd == wake_ || !file.revents) continue;
    const int news = (file.revents & POLLIN ? CURL_CSELECT_IN : 0) | (file.revents & POLLOUT ? CURL_CSELECT_OUT : 0) |
                     (file.revents & ~(POLLIN | POLLOUT) ? CURL_CSELECT_ERR : 0);
    int active = 0;
    curl_multi_socket_action(multi_, file.fd, news, &active);
  }
}

void WebWorker::ReportProgress() {
  constexpr size_t kStep = 64 * 1024;
  for (auto& transfer : running_) {
    size_t received = transfer->data.size();
    // With 0 reported, 65535 bytes are passed over and 65536 are reported; the next report then
    // waits for 131072.
    if (received < transfer->reported + kStep) continue;
    transfer->reported = received;
    curl_off_t total = -1;
    curl_easy_getinfo(transfer->handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &total);
    // The numbers are copied, as the thread goes on appending to data meanwhile.
    RunOnMain([transfer, received, total] {
      if (!transfer->request) return;
      WebRequest& request = *transfer->request;
      request.state = WebRequest::State::Processing;
      request.received = static_cast<int64>(received);
      request.total = total;
      if (total > 0) request.progress = static_cast<float>(received) / static_cast<float>(total);
    });
  }
}

void WebWorker::Finish(const Shared<WebTransfer>& transfer, CURLcode result) {
  RunOnMain([transfer, result] {
    // Null after Abort, which has made its own report. Taking it out also ends the transfer's hold
    // on the request.
    auto request = std::exchange(transfer->request, nullptr);
    if (!request) return;
    auto ask = [&](CURLINFO what, auto& value) { curl_easy_getinfo(transfer->handle, what, &value); };
    long status = 0;
    double connected = 0;
    char* url = nullptr;
    ask(CURLINFO_RESPONSE_CODE, status);
    ask(CURLINFO_CONNECT_TIME, connected);
    ask(CURLINFO_EFFECTIVE_URL, url);
    request->status = static_cast<int32>(status);
    if (url) request->finalUrl = url;
    request->data = std::move(transfer->data);
    request->received = request->total = static_cast<int64>(request->data.size());

    using enum WebRequest::State;
    // A 404 is Finished with an error text, as the transfer itself went well. A timeout with a
    // connect time of 0 never got a connection; a line silent for a minute comes as a timeout too.
    if (result == CURLE_OK)
      request->End(Finished, status >= 400 ? "HTTP status " + std::to_string(status) : "");
    else if (result == CURLE_OPERATION_TIMEDOUT)
      request->End(connected > 0 ? TimedOut : ConnectionTimedOut, "timed out");
    else if (transfer->isTooLong)
      request->End(Error, "the answer is longer than " + std::to_string(transfer->largest) + " bytes");
    else
      request->End(Error, *transfer->error ? transfer->error : curl_easy_strerror(result));
    request->Report();
  });
}
