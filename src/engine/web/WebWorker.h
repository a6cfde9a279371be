#pragma once
#include <curl/curl.h>

#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "engine/web/WebRequest.h"

// What the worker needs of a request while it is under way.
struct WebTransfer {
  explicit WebTransfer(const WebRequest& request);
  ~WebTransfer();
  WebTransfer(const WebTransfer&) = delete;
  WebTransfer& operator=(const WebTransfer&) = delete;

  CURL* handle = curl_easy_init();
  curl_slist* headers = nullptr;
  curl_mime* parts = nullptr;
  std::string body, data;
  int64 largest;  // bytes of data
  bool isTooLong = false;
  char error[CURL_ERROR_SIZE] = "";
  Shared<WebRequest> request;  // for the main thread, until it is answered or given up
  size_t reported = 0;         // bytes that the main thread knows of
};

// Carries all transfers on one thread of its own.
class WebWorker {
 public:
  WebWorker();
  ~WebWorker();
  void Add(Shared<WebTransfer> transfer);
  void Remove(Shared<WebTransfer> transfer);  // it has been given up

 private:
  void Run();
  bool TakeOrders();  // false once it is to end
  void WaitForNews();
  void ReportProgress();
  void Finish(const Shared<WebTransfer>& transfer, CURLcode result);

  CURLM* multi_;
  const int wake_;
  std::mutex mutex_;
  std::vector<Shared<WebTransfer>> added_, removed_;
  bool isClosing_ = false;
  std::vector<Shared<WebTransfer>> running_;  // the thread's own
  std::map<int, short> watched_;              // sockets, and for which events
  std::thread thread_;
};
