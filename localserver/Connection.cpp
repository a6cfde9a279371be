/*
 * Moves bytes between one client's non-blocking socket and a derived class that understands them.
 * The owner polls for what Events names and calls Read or Write. Read passes what has come to
 * Answer, whose replies go through Send into a queue, and Write sends them when they are due. The
 * count of queued bytes holds back a client that doesn't read: it isn't heard for a while, and in
 * the end it is cut off.
 */
#include "localserver/Connection.h"

#include <fcntl.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>

#include "engine/scene/Others.h"
#include "localserver/Disk.h"
#include "localserver/Trouble.h"
#include "net/Connections.h"

namespace local {

double Now() { return Others::Now() + skipped; }

Connection::Connection(int socket, const Disk* disk) : socket_(socket), disk_(disk) {
  PrepareConnection(socket_);
  fcntl(socket_, F_SETFL, O_NONBLOCK);
}
Connection::~Connection() { close(socket_); }

short Connection::Events(double now) const {
  // POLLOUT is asked for only when a piece is due; a socket is nearly always writable, and poll
  // would return at once again and again.
  return static_cast<short>((IsHeard() ? POLLIN : 0) | (Due() <= now ? POLLOUT : 0));
}

double Connection::Due() const {
  // Looks at the first piece only: later ones wait behind it, even if they could go.
  const bool waits = out_.empty() || (disk_ && !disk_->HasKept(out_.front().batch));
  return waits ? std::numeric_limits<double>::infinity() : out_.front().due;
}

// Turns end early for a client that isn't heard.
bool Connection::EndTurnIfDue() { return isInterrupted_ = Now() > turnEnds_ || !IsHeard(); }

bool Connection::IsHeard() const { return !IsBehind(); }

void Connection::Read() {
  heardAt_ = Now();
  // After an interrupted turn whole requests are still in received_. The socket may have nothing
  // new, and returning on EAGAIN would leave them unanswered, so this turn doesn't ask it.
  if (!std::exchange(isInterrupted_, false)) {
    char block[65536];
    ssize_t count = recv(socket_, block, sizeof block, 0);
    if (count < 0 && (errno == EAGAIN || errno == EINTR)) return;
    if (count <= 0) return End();
    received_.append(block, static_cast<size_t>(count));
  }
  turnEnds_ = Now() + kTurn;
  std::string_view rest = received_;
  Answer(rest);
  // Answer shortens the view from the front: with 100 bytes received and 30 left over, the first
  // 70 go.
  received_.erase(0, received_.size() - rest.size());
}

void Connection::Write() {
  while (!ended_ && Due() <= Now()) {
    Piece& next = out_.front();
    // Without the flag, writing to a client that has gone would raise SIGPIPE and end the whole
    // process.
    ssize_t count = send(socket_, next.bytes.data(), next.bytes.size(), MSG_NOSIGNAL);
    if (count < 0 && (errno == EAGAIN || errno == EINTR)) return;
    if (count < 0) {  // he has gone: what he has said before is still heard, and Read comes to its end
      shutdown(socket_, SHUT_RDWR);
      out_.clear();
      waiting_ = 0;
      return;
    }
    // The socket may take only a part; the remainder stays in front and is tried again.
    next.bytes.erase(0, static_cast<size_t>(count));
    const bool wasBehind = IsBehind();
    waiting_ -= static_cast<size_t>(count);
    if (wasBehind && !IsBehind()) caughtUpAt_ = Now();
    if (!next.bytes.empty()) continue;
    if (next.last) return End();
    out_.pop_front();
  }
}

void Connection::Send(std::string bytes, const Trouble& trouble) {
  constexpr double kBetweenPieces = 0.002;  // so that they arrive one by one
  constexpr size_t kMost = 64 << 20;
  if (waiting_ > kMost && !std::exchange(ended_, true))
    Console::Warning("local server: a connection ends: its client doesn't read");
  if (ended_ || (!out_.empty() && out_.back().last)) return;
  // Never before the piece in front of it, so a short delay can't overtake a long one.
  double due = std::max(Now() + trouble.delay, out_.empty() ? 0 : out_.back().due);
  if (trouble.cut) bytes.resize(std::min(bytes.size(), *trouble.cut));
  auto add = [&](std::string piece, bool last) {
    waiting_ += piece.size();
    out_.push_back({due, std::move(piece), last, disk_ ? disk_->Batch() : 0});
  };
  for (int32 copy = 0; copy < trouble.copies; copy++) {
    size_t size = trouble.pieces ? trouble.pieces : std::max<size_t>(bytes.size(), 1);
    // 100 bytes in pieces of 40 go as 40, 40 and 20, each due 2 ms after the last.
    for (size_t at = 0; at < bytes.size(); at += size, due += trouble.pieces ? kBetweenPieces : 0)
      add(bytes.substr(at, size), false);
  }
  // An empty piece that ends the connection once the bytes before it are out.
  if (trouble.cut) add("", true);
}

}  // namespace local
