/*
 * Carries out one transfer with curl and blocks the calling thread until it is over. Curl hands
 * each piece to Take, which asks onAnswer once before the first piece and then passes the data to
 * onData. A refusal by either, or an exception, is kept in the sink and ends the transfer; Run
 * then sorts out how it ended.
 */
#include "engine/web/Download.h"

#include <curl/curl.h>

#include "lang/Abandon.h"

namespace {

struct Sink {
  Download& download;
  CURL* handle;
  bool isAnswered = false, isStopped = false;
  std::exception_ptr failure{};

  // Before the first data, or at the end of an empty file.
  bool Answer() {
    if (std::exchange(isAnswered, true)) return true;
    Download::Answer answer;
    long status = 0;
    curl_off_t size = -1;
    char *type = nullptr, *url = nullptr;
    curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
    curl_easy_getinfo(handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &size);
    curl_easy_getinfo(handle, CURLINFO_CONTENT_TYPE, &type);
    curl_easy_getinfo(handle, CURLINFO_EFFECTIVE_URL, &url);
    answer.size = size;
    answer.status = static_cast<int32>(status);
    answer.contentType = type ? type : "";
    answer.finalUrl = url ? url : download.url;
    return !download.onAnswer || download.onAnswer(answer);
  }

  static size_t Take(char* data, size_t size, size_t count, void* self) {
    auto& sink = *static_cast<Sink*>(self);
    try {
      // Later pieces pass Answer at once, as isAnswered is set by then.
      sink.isStopped = !sink.Answer() || !sink.download.onData({data, size * count});
    } catch (...) {  // nothing may pass through the library
      sink.failure = std::current_exception();
      sink.isStopped = true;
    }
    // Fewer bytes than were offered make curl end the transfer with a write error.
    return sink.isStopped ? 0 : size * count;
  }
};

}  // namespace

bool Download::Run() {
  std::unique_ptr<CURL, void (*)(CURL*)> handle(curl_easy_init(), curl_easy_cleanup);
  Sink sink{*this, handle.get()};
  char error[CURL_ERROR_SIZE] = "";
  auto set = [&](CURLoption option, auto value) { curl_easy_setopt(handle.get(), option, value); };
  set(CURLOPT_URL, url.c_str());
  set(CURLOPT_PROTOCOLS_STR, "http,https,ftp,file");
  set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
  set(CURLOPT_FOLLOWLOCATION, 1L);
  set(CURLOPT_MAXREDIRS, 20L);
  set(CURLOPT_NOSIGNAL, 1L);
  set(CURLOPT_CONNECTTIMEOUT, 10L);
  set(CURLOPT_LOW_SPEED_LIMIT, 1L);  // a silent line is given up after a minute
  set(CURLOPT_LOW_SPEED_TIME, 60L);
  set(CURLOPT_BUFFERSIZE, 8192L);
  set(CURLOPT_ERRORBUFFER, error);
  set(CURLOPT_WRITEFUNCTION, &Sink::Take);
  set(CURLOPT_WRITEDATA, &sink);
  if (!proxy.empty()) set(CURLOPT_PROXY, proxy.c_str());

  CURLcode result = curl_easy_perform(handle.get());
  // Looked at before result, since a stop of our own is an error to curl as well; the exception
  // goes on from here, outside the library.
  if (sink.failure) std::rethrow_exception(sink.failure);
  if (sink.isStopped) return false;
  if (result != CURLE_OK) Give(*error ? error : curl_easy_strerror(result));
  // Without any data Take may not have run, and onAnswer is asked here.
  return sink.Answer();
}
