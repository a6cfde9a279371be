#pragma once
#include <atomic>
#include <deque>
#include <string>
#include <string_view>

#include "lang/Types.h"

struct Trouble;

namespace local {

class Disk;

inline constexpr double kTurn = 0.001;  // s, for all connections of one owner together: then others have theirs

double Now();                            // seconds
inline std::atomic<double> skipped = 0;  // s; tests don't wait for what happens later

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
  short Events(double now) const;                   // for which its socket is polled
  double Due() const;                               // when the next piece can be written
  double HeardAt() const { return heardAt_; }       // when something has come last
  virtual std::string Owner() const { return ""; }  // the account that has logged in; strangers have none

  void Read();                                                        // takes in what has come, and answers it
  bool IsInterrupted() const { return isInterrupted_ && IsHeard(); }  // Read has left requests for its next turn
  void Write();
  void End() { ended_ = true; }

 protected:
  // Answers the requests that have come whole and takes them off; the beginning of the next one stays. Gives up on what
  // makes no sense, which ends the connection.
  virtual void Answer(std::string_view& received) = 0;
  void Send(std::string bytes, const Trouble& trouble);
  // Between two requests: says whether the client has been answered for so long, or reads so little, that its next ones
  // wait.
  bool EndTurnIfDue();
  bool IsBehind() const { return waiting_ > 1 << 20; }  // it reads more slowly than it is told something
  double CaughtUpAt() const { return caughtUpAt_; }     // when it has begun to keep up again
  bool HasRead() const { return waiting_ == 0; }
  virtual bool IsHeard() const;  // a client that doesn't read its answers isn't, until it does

 private:
  struct Piece {
    double due;
    std::string bytes;
    bool last;  // the connection ends behind it
    int64 batch;
  };

  const int socket_;
  const Disk* const disk_;
  bool ended_ = false, isInterrupted_ = false;
  double turnEnds_ = 0, heardAt_ = Now(), caughtUpAt_ = 0;
  std::string received_;
  std::deque<Piece> out_;
  size_t waiting_ = 0;  // bytes in out_
};

}  // namespace local
