#pragma once
#include <deque>
#include <string>
#include <string_view>

#include "lang/Types.h"

struct Trouble;

namespace local {

class Disk;

double Now();  // seconds

// One client's socket. Answers go out when they are due and in their order. If the client relies on the disk, each
// waits until the disk has kept all that had changed by then.
class Connection {
 public:
  explicit Connection(int socket, const Disk* disk = nullptr);
  virtual ~Connection();
  Connection(const Connection&) = delete;
  Connection& operator=(const Connection&) = delete;

  int Socket() const { return socket_; }
  bool IsEnded() const { return ended_; }
  short Events(double now) const;  // for which its socket is polled
  double Due() const;              // when the next piece can be written

  void Read();                                                        // takes in what has come, and answers it
  bool IsInterrupted() const { return isInterrupted_ && IsHeard(); }  // Read has left requests for its next turn
  void Write();
  void End() { ended_ = true; }

 protected:
  // Answers the requests that have come whole and takes them off; the beginning of the next one stays. Gives up on what
  // makes no sense, which ends the connection.
  virtual void Answer(std::string_view& received) = 0;
  void Send(std::string bytes, const Trouble& trouble);
  // Between two requests: says whether the client has been answered for so long that its next ones wait for the others.
  bool EndTurnIfDue();

 private:
  bool IsHeard() const { return waiting_ < 8 << 20; }  // a client that doesn't read its answers isn't, until it does

  struct Piece {
    double due;
    std::string bytes;
    bool last;  // the connection ends behind it
    int64 batch;
  };

  const int socket_;
  const Disk* const disk_;
  bool ended_ = false, isInterrupted_ = false;
  double turnEnds_ = 0;
  std::string received_;
  std::deque<Piece> out_;
  size_t waiting_ = 0;  // bytes in out_
};

}  // namespace local
