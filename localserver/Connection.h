#pragma once
#include <deque>
#include <string>
#include <string_view>

#include "lang/Types.h"

struct Trouble;

namespace local {

class Disk;

double Now();  // seconds

// One client's socket. What is sent goes out when it is due, in its order, and once the disk has kept what has changed
// until then, if the client relies on that.
class Connection {
 public:
  explicit Connection(int socket, const Disk* disk = nullptr);
  virtual ~Connection();
  Connection(const Connection&) = delete;
  Connection& operator=(const Connection&) = delete;

  int Socket() const { return socket_; }
  bool IsEnded() const { return ended_; }
  short Events(double now) const;  // to poll for
  double Due() const;              // when there is something to write

  void Read();                                                        // and answers what has come
  bool IsInterrupted() const { return isInterrupted_ && IsHeard(); }  // and goes on in the next turn
  void Write();
  void End() { ended_ = true; }

 protected:
  // Takes off what it has answered and leaves the beginning of the next. Gives up on what makes no sense: that ends the
  // connection.
  virtual void Answer(std::string_view& received) = 0;
  void Send(std::string bytes, const Trouble& trouble);
  // Between two requests: says whether the client has been answered for so long that its next ones wait for the others.
  bool EndTurnIfDue();

 private:
  bool IsHeard() const { return waiting_ < 8 << 20; }  // who doesn't read his answers is not, until he does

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
