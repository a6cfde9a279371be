#pragma once
#include <deque>
#include <string>
#include <string_view>

#include "lang/Types.h"

struct Trouble;

namespace local {

double Now();  // seconds

// One client's socket. What is sent goes out when it is due, in its order.
class Connection {
 public:
  explicit Connection(int socket);
  virtual ~Connection();
  Connection(const Connection&) = delete;
  Connection& operator=(const Connection&) = delete;

  int Socket() const { return socket_; }
  bool IsEnded() const { return ended_; }
  short Events(double now) const;  // to poll for
  double Due() const;              // when there is something to write

  void Read();  // and answers what has come
  void Write();
  void End() { ended_ = true; }

 protected:
  // Takes off what it has answered and leaves the beginning of the next. Gives up on what makes no sense: that ends the
  // connection.
  virtual void Answer(std::string_view& received) = 0;
  void Send(std::string bytes, const Trouble& trouble);

 private:
  struct Piece {
    double due;
    std::string bytes;
    bool last;  // the connection ends behind it
  };

  const int socket_;
  bool ended_ = false;
  std::string received_;
  std::deque<Piece> out_;
  size_t waiting_ = 0;  // bytes in out_
};

}  // namespace local
