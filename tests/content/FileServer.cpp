/*
 * A small HTTP server for tests that answers one connection after another on a thread of its own.
 * The constructor opens the listener, publishes url and starts the thread; Run accepts clients and
 * Answer reads a request, counts it and sends the stored text, or half of it when a cut is due.
 */
#include "content/FileServer.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

FileServer::FileServer() : listener_(socket(AF_INET, SOCK_STREAM, 0)) {
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  socklen_t size = sizeof address;
  bind(listener_, reinterpret_cast<sockaddr*>(&address), size);
  listen(listener_, 8);
  // The port was left at 0, so the system has chosen a free one, which is read back here for the
  // url.
  getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &size);
  url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
  thread_ = std::thread([this] { Run(); });
}

FileServer::~FileServer() {
  // Ends the accept that the thread is waiting in; without it the join would never return.
  shutdown(listener_, SHUT_RDWR);
  thread_.join();
  close(listener_);
}

void FileServer::Run() {
  for (int client; (client = accept(listener_, nullptr, nullptr)) >= 0; close(client)) Answer(client);
}

void FileServer::Answer(int client) {
  std::string request;
  char room[4096];
  for (size_t whole = std::string::npos; request.size() < whole;) {
    ssize_t count = recv(client, room, sizeof room, 0);
    if (count <= 0) return;
    request.append(room, static_cast<size_t>(count));
    size_t head = request.find("\r\n\r\n"), length = request.find("Content-Length: ");
    // The request is complete once the head and the announced body are there. A Content-Length
    // found behind the head belongs to the body and is ignored.
    if (head != std::string::npos) whole = head + 4 + (length < head ? std::stoul(request.substr(length + 16)) : 0);
  }
  lastBody = request.substr(request.find("\r\n\r\n") + 4);
  size_t begin = request.find(' ') + 1;
  std::string path = request.substr(begin, request.find(' ', begin) - begin);
  requests[path]++;
  auto file = files.find(path);
  std::string body = file == files.end() ? "" : file->second;
  std::string answer = std::string("HTTP/1.1 ") + (file == files.end() ? "404 Not Found" : "200 OK") +
                       "\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n";
  // The head already announces the full size, so the client can tell that half of the body is
  // missing.
  if (cuts[path] > 0) {
    cuts[path]--;
    body.resize(body.size() / 2);
  }
  answer += body;
  for (size_t sent = 0; sent < answer.size();) {
    ssize_t count = send(client, answer.data() + sent, answer.size() - sent, MSG_NOSIGNAL);
    if (count <= 0) return;
    sent += static_cast<size_t>(count);
  }
}
