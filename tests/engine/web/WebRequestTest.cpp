/*
 * Runs web requests and downloads against a small HTTP server on a thread of the test process. The
 * server sends the request it received back as the answer's body, so a test reads in the answer's
 * data what the client really sent. WebRequest works beside the caller and tells its end through
 * onFinished during World::Advance, so the tests must keep advancing the world. Download::Run
 * instead blocks and calls back before it returns.
 */
#include "engine/web/WebRequest.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <fstream>
#include <thread>

#include "engine/scene/World.h"
#include "engine/web/Download.h"

namespace {

// Answers each request with its own text: "/slow" never, "/short" with less than it says.
class Server {
 public:
  Server() {
    listener_ = socket(AF_INET, SOCK_STREAM, 0);
    // The port stays zero, so the system picks a free one and getsockname reads it back for the
    // url. The thread starts last, when the socket already listens.
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    bind(listener_, reinterpret_cast<sockaddr*>(&address), size);
    listen(listener_, 8);
    getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &size);
    url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
    thread_ = std::thread([this] { Run(); });
  }
  ~Server() {
    // Shutting the listener down makes the waiting accept fail, which ends Run. Only after the
    // join may the descriptors be closed and held_ be read, as the thread uses both without a
    // lock.
    shutdown(listener_, SHUT_RDWR);
    thread_.join();
    close(listener_);
    for (int held : held_) close(held);
  }
  std::string url;

 private:
  void Run() {
    for (int client; (client = accept(listener_, nullptr, nullptr)) >= 0;) {
      std::string request;
      char room[4096];
      auto isWhole = [&] {
        size_t head = request.find("\r\n\r\n"), length = request.find("Content-Length: ");
        if (head == std::string::npos) return false;
        // Without a Content-Length the search gives npos, which is greater than head, so the blank
        // line ends the request. Otherwise the body must be there too: for the 19 bytes of
        // "b=1%262%20%C3%A9&a=" that is head + 4 + 19. The 16 skips the header's name, colon and
        // space.
        return length > head || request.size() >= head + 4 + std::stoul(request.substr(length + 16));
      };
      while (!isWhole()) {
        ssize_t count = recv(client, room, sizeof room, 0);
        if (count <= 0) break;
        request.append(room, static_cast<size_t>(count));
      }
      if (request.starts_with("GET /slow")) {
        held_.push_back(client);
        continue;
      }
      bool isKnown = request.find(" /none") == std::string::npos;
      bool isShort = request.starts_with("GET /short");
      // A short answer promises one byte more than is sent before the close, so the client sees a
      // body cut off.
      std::string answer =
          std::string(isKnown ? "HTTP/1.1 200 OK" : "HTTP/1.1 404 Not Found") +
          "\r\nConnection: close\r\nContent-Length: " + std::to_string(request.size() + (isShort ? 1 : 0)) +
          "\r\n\r\n" + request;
      // The client may have gone already; without the flag, writing to it could end the whole test
      // process by SIGPIPE.
      send(client, answer.data(), answer.size(), MSG_NOSIGNAL);
      close(client);
    }
  }
  int listener_;
  std::vector<int> held_;
  std::thread thread_;
};

struct Web : testing::Test {
  Server server;
  // Gives up after 500 rounds of 10 ms, about five seconds, and then returns the request
  // unfinished, so the caller's expectations fail instead of hanging.
  static Shared<WebRequest> Run(Shared<WebRequest> request) {
    request->Send();
    for (int i = 0; i < 500 && !request->isDone; i++) {
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
      World::Advance(0.01f);
    }
    return request;
  }
};

TEST_F(Web, CarriesFormsBytesAndHeaders) {
  auto form = WebRequest::Post(server.url + "/login", {{"b", "1&2 é"}, {"a", ""}});
  form->headers = {{"X-Key", "7"}};
  int32 calls = 0;
  // A sum of 1 proves both a single call and status 200, since another status would add 100.
  form->onFinished = [&](WebRequest& request) { calls += request.status == 200 ? 1 : 100; };
  Run(form);
  EXPECT_EQ(calls, 1);
  EXPECT_EQ(form->state, WebRequest::State::Finished);
  EXPECT_TRUE(form->data.starts_with("POST /login HTTP/1.1\r\n"));
  EXPECT_TRUE(form->data.ends_with("\r\n\r\nb=1%262%20%C3%A9&a="));
  EXPECT_NE(form->data.find("X-Key: 7"), std::string::npos);

  form = WebRequest::Post(server.url, {{"long", std::string(257, 'x')}});
  EXPECT_NE(Run(form)->data.find("Content-Type: multipart/form-data"), std::string::npos);

  // The lengths are given because the text begins with a zero byte: 3 for the body, 7 with the
  // four bytes of line ends before it.
  auto bytes = Run(WebRequest::PostBytes(server.url, std::string("\0{}", 3)));
  EXPECT_TRUE(bytes->data.ends_with(std::string("\r\n\r\n\0{}", 7)));
  EXPECT_NE(bytes->data.find("Content-Type: application/x-www-form-urlencoded"), std::string::npos);
}

TEST_F(Web, ReachesThisMachineBesideAProxy) {
  // Nothing is expected to answer at port 1, so status 200 shows that the proxy was passed by.
  setenv("http_proxy", "http://127.0.0.1:1", 1);
  auto request = Run(WebRequest::Get(server.url));
  unsetenv("http_proxy");
  EXPECT_EQ(request->status, 200);
}

TEST_F(Web, TellsHowItFailed) {
  auto missing = WebRequest::Get(server.url + "/none");
  Run(missing);
  EXPECT_EQ(missing->state, WebRequest::State::Finished);
  EXPECT_TRUE(missing->IsHttpError() && !missing->IsNetworkError());

  auto slow = WebRequest::Get(server.url + "/slow");
  slow->timeout = 0.1f;
  EXPECT_EQ(Run(slow)->state, WebRequest::State::TimedOut);
  EXPECT_EQ(Run(WebRequest::Get("http://127.0.0.1:1/"))->state, WebRequest::State::Error);
  EXPECT_EQ(Run(WebRequest::Get("gopher://127.0.0.1/"))->state, WebRequest::State::Error);

  auto aborted = WebRequest::Get(server.url + "/slow");
  int32 calls = 0;
  aborted->onFinished = [&](WebRequest& request) { calls += request.state == WebRequest::State::Aborted ? 1 : 100; };
  // Abort sets isDone at once but leaves the callback to a later Advance. The second Abort and
  // second Advance show that it is still called only once.
  aborted->Send();
  aborted->Abort();
  aborted->Abort();
  EXPECT_TRUE(aborted->isDone);
  EXPECT_EQ(calls, 0);
  World::Advance(0.1f);
  World::Advance(0.1f);
  EXPECT_EQ(calls, 1);
  WebRequest::Get(server.url + "/slow")->Send();  // still under way when everything ends
}

TEST_F(Web, DownloadsComeInBlocksOnTheCallingThread) {
  std::string data;
  Download download{.url = server.url + "/a/file.bin"};
  download.onAnswer = [](const Download::Answer& answer) {
    EXPECT_EQ(answer.status, 200);
    EXPECT_GT(answer.size, 0);
    EXPECT_TRUE(answer.finalUrl.ends_with("/a/file.bin")) << answer.finalUrl;
    return true;
  };
  download.onData = [&](std::string_view block) {
    data += block;
    return true;
  };
  EXPECT_TRUE(download.Run());
  EXPECT_TRUE(data.starts_with("GET /a/file.bin"));

  download.onAnswer = nullptr;
  // Returning false stops the download and makes Run return false, while a failure inside the
  // callback or a body cut off leaves Run as an Abandon.
  download.onData = [](std::string_view) { return false; };
  EXPECT_FALSE(download.Run());
  download.onData = [](std::string_view) -> bool { Give("disk full"); };
  EXPECT_THROW(download.Run(), Abandon);
  download.url = server.url + "/short";
  download.onData = [](std::string_view) { return true; };
  EXPECT_THROW(download.Run(), Abandon);
}

TEST(WebFiles, AreThereAtOnce) {
  std::string path = testing::TempDir() + "web request.txt";
  std::ofstream(path) << "text";
  // The path keeps its space unescaped and may come with either prefix or none. The file is read
  // within Send, yet onFinished still waits for Advance.
  for (const std::string& url : {"file://" + path, "file:///" + path, path}) {
    auto request = WebRequest::Local(url);
    bool isTold = false;
    request->onFinished = [&](WebRequest&) { isTold = true; };
    request->Send();
    EXPECT_TRUE(request->isDone) << url;
    EXPECT_EQ(request->data, "text") << url;
    EXPECT_FALSE(isTold);
    World::Advance(0.1f);
    EXPECT_TRUE(isTold);
  }
  for (const std::string& url : {path + "none", testing::TempDir()}) {
    auto request = WebRequest::Local("file://" + url);
    request->Send();
    EXPECT_TRUE(request->isDone && request->IsNetworkError()) << url;
  }
  // Only Local opens files; the same url through Get must fail without giving any data.
  auto named = WebRequest::Get("file://" + path);  // by a server
  named->Send();
  EXPECT_TRUE(named->IsNetworkError() && named->data.empty());
}

}  // namespace
