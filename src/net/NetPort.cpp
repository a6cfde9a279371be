/*
 * Runs one non-blocking TCP connection on a detached thread, which shares a Link with the owning
 * port. Outgoing bytes pass from toSend to sending_ and on to the socket; incoming ones gather in
 * buffer_ until whole frames can be appended to received. The lock guards state, reason, received,
 * toSend and isLeft, while sending_, sent_, buffer_ and size_ are used by the thread alone and
 * need none. The owner changes something under the lock first and wakes the thread afterwards.
 */
#include "net/NetPort.h"

#include <netdb.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <mutex>
#include <thread>

#include "engine/scene/Others.h"
#include "net/Connections.h"
#include "net/Frame.h"

namespace {

struct Descriptor {
  int number = -1;
  explicit Descriptor(int number) : number(number) {}
  Descriptor(const Descriptor&) = delete;
  Descriptor& operator=(const Descriptor&) = delete;
  ~Descriptor() {
    if (number >= 0) close(number);
  }
};

std::string WhyNot() { return std::strerror(errno); }

}  // namespace

// What port and thread share. The thread outlives the port by as long as a look-up of the host's name takes.
struct NetPort::Link {
  Descriptor wake{eventfd(0, EFD_CLOEXEC | EFD_NONBLOCK)};
  std::mutex lock;
  State state = State::Connecting;
  std::string reason;
  std::string received;
  std::string toSend;
  bool isLeft = false;  // the port is gone

  void Wake() {
    eventfd_write(wake.number, 1);
    Others::Await();
  }
  void Run(const std::string& host, int32 port);

 private:
  std::string Connect(const std::string& host, int32 port, Descriptor& connection);  // why not, or empty
  std::string Transfer(int connection);                                              // why it has ended
  void TakeLeave(int connection);
  short WaitFor(int connection, short events, double until = std::numeric_limits<double>::infinity());
  std::string Read(int connection);
  std::string Write(int connection);
  bool IsLeft() {
    std::lock_guard guard(lock);
    return isLeft;
  }

  std::string sending_;
  size_t sent_ = 0;
  std::unique_ptr<char[]> buffer_{new char[frame::kLargest]};
  size_t size_ = 0;
};

void NetPort::Link::Run(const std::string& host, int32 port) {
  Descriptor connection(socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0));
  std::string why = Connect(host, port, connection);
  if (why.empty()) {
    {
      std::lock_guard guard(lock);
      state = State::Connected;
    }
    why = Transfer(connection.number);
  }
  // Closed and its reason are set under one lock, after the last Read has stored its frames, so
  // whoever sees Closed finds both complete.
  std::lock_guard guard(lock);
  state = State::Closed;
  reason = why;
}

std::string NetPort::Link::Connect(const std::string& host, int32 port, Descriptor& connection) {
  if (connection.number < 0) return WhyNot();
  addrinfo wanted{};
  wanted.ai_family = AF_INET;
  wanted.ai_socktype = SOCK_STREAM;
  addrinfo* found = nullptr;
  if (int failure = getaddrinfo(host.c_str(), std::to_string(port).c_str(), &wanted, &found))
    return gai_strerror(failure);
  std::unique_ptr<addrinfo, void (*)(addrinfo*)> address(found, freeaddrinfo);

  PrepareConnection(connection.number);
  if (connect(connection.number, address->ai_addr, address->ai_addrlen) == 0) return "";
  if (errno != EINPROGRESS) return WhyNot();
  while (!IsLeft()) {
    // Zero means that only the wake-up or the time limit ended the wait, so IsLeft is asked again.
    // Once the socket reports something, SO_ERROR tells whether the connect succeeded.
    if (!WaitFor(connection.number, POLLOUT)) continue;
    int failure = 0;
    socklen_t size = sizeof failure;
    getsockopt(connection.number, SOL_SOCKET, SO_ERROR, &failure, &size);
    return failure ? std::strerror(failure) : "";
  }
  return "given up";
}

// For the connection, or for the port to have something to say.
short NetPort::Link::WaitFor(int connection, short events, double until) {
  pollfd waits[] = {{wake.number, POLLIN, 0}, {connection, events, 0}};
  {
    const Others::Rest rest({waits, waits + 2}, until);
    poll(waits, 2, rest.Milliseconds());
  }
  eventfd_t count;
  // Reading resets the eventfd counter, without which every later poll would return at once. A
  // wake-up swallowed here isn't lost, because callers look at isLeft or toSend again after the
  // wait.
  eventfd_read(wake.number, &count);
  return waits[1].revents;
}

std::string NetPort::Link::Transfer(int connection) {
  for (;;) {
    if (IsLeft()) return TakeLeave(connection), "given up";
    if (auto why = Write(connection); !why.empty()) {  // the server has gone: what it has said before still counts
      // After the shutdown recv gives what is still buffered and then 0, which ends the loop. On
      // an open socket it would give EAGAIN, an empty reason, and the loop would spin.
      shutdown(connection, SHUT_RDWR);
      while (Read(connection).empty()) {}
      return why;
    }
    // POLLOUT is asked for only while bytes are left over, since a socket with room would
    // otherwise end each wait immediately. Errors and hang-ups also lead to Read, whose recv turns
    // them into a reason.
    short events = sending_.empty() ? POLLIN : POLLIN | POLLOUT;
    if (WaitFor(connection, events) & ~POLLOUT)
      if (auto why = Read(connection); !why.empty()) return why;
  }
}

// Who closes a connection on which something still comes takes away his last words: the server closes it first.
void NetPort::Link::TakeLeave(int connection) {
  constexpr double kPatience = 5;  // s
  const double end = Others::Now() + kPatience;
  while (Write(connection).empty() && Others::Now() < end) {
    // Closing just the sending side tells the server that nothing more follows, while its
    // remaining bytes can still be read until it closes or the time is up.
    if (sending_.empty()) shutdown(connection, SHUT_WR);
    WaitFor(connection, sending_.empty() ? POLLIN : POLLIN | POLLOUT, end);
    if (!Read(connection).empty()) return;
  }
}

// An empty result means that all is sent or that the socket is full; sending_ is empty only in the
// first case. If send takes 4 of 10 bytes, sent_ becomes 4 and the next call offers the other 6.
std::string NetPort::Link::Write(int connection) {
  for (;;) {
    if (sent_ == sending_.size()) {
      sending_.clear();
      sent_ = 0;
      std::lock_guard guard(lock);
      if (toSend.empty()) return "";
      std::swap(sending_, toSend);
    }
    auto count = send(connection, sending_.data() + sent_, sending_.size() - sent_, MSG_NOSIGNAL);
    if (count < 0) return errno == EAGAIN || errno == EINTR ? "" : WhyNot();
    sent_ += static_cast<size_t>(count);
  }
}

std::string NetPort::Link::Read(int connection) {
  auto count = recv(connection, buffer_.get() + size_, frame::kLargest - size_, 0);
  if (count == 0) return "closed by the server";
  if (count < 0) return errno == EAGAIN || errno == EINTR ? "" : WhyNot();
  size_ += static_cast<size_t>(count);

  std::string_view rest(buffer_.get(), size_);
  Frame each;
  frame::Cut cut;
  do cut = frame::Take(rest, each);
  while (cut == frame::Cut::Whole);
  {
    std::lock_guard guard(lock);
    received.append(buffer_.get(), size_ - rest.size());
  }
  // The start of an unfinished frame moves to the front, where the next recv continues it. With
  // 250 bytes holding frames of 100 and 120, 220 go to received and 30 stay.
  std::memmove(buffer_.get(), rest.data(), rest.size());
  size_ = rest.size();
  return cut == frame::Cut::Broken ? "a frame of impossible length" : "";
}

NetPort::NetPort(const std::string& host, int32 port) : link_(std::make_shared<Link>()) {
  // The thread holds its own reference to the Link and its own copy of the host, as it may outlive
  // both the port and the caller's string.
  std::thread([link = link_, host, port, work = std::make_unique<Others::Work>()] { link->Run(host, port); }).detach();
  Others::Await();
}

NetPort::~NetPort() {
  {
    std::lock_guard guard(link_->lock);
    link_->isLeft = true;
  }
  link_->Wake();
}

void NetPort::Send(std::string_view frames) {
  {
    std::lock_guard guard(link_->lock);
    link_->toSend += frames;
  }
  link_->Wake();
}

NetPort::State NetPort::Receive(std::string& frames) {
  frames.clear();
  std::lock_guard guard(link_->lock);
  // Swapping hands the caller's emptied string back as the next receiving buffer, so its room is
  // used again.
  std::swap(frames, link_->received);
  return link_->state;
}
std::string NetPort::Reason() const {
  std::lock_guard guard(link_->lock);
  return link_->reason;
}
