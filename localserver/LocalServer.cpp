/*
 * Serves clients in one thread: the constructor opens four loopback listeners, ties the relay's
 * callbacks to the house and starts Run, which polls, reads, answers and writes for the
 * connections in turn and lets in new ones. Other threads reach the loop through atomics such as
 * stop_ and cut_, and end its sleep by writing to the eventfd wake_. Close stops and joins the
 * thread before it saves, so the two never run side by side.
 */
#include "localserver/LocalServer.h"

#include <netinet/in.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <unistd.h>
#include <cerrno>
#include <system_error>

#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "engine/scene/Others.h"
#include "features/session/RelayTemplates.h"
#include "localserver/Session.h"
#include "localserver/WebSession.h"
#include "localserver/replies/Versus.h"
#include "net/records/SystemMessages.h"
#include "net/relay/RelayWire.h"

using namespace local;

LocalServer::LocalServer(const std::string& folder, Ports ports)
    : ports_(ports), house_(new House(folder)), wake_(eventfd(0, EFD_CLOEXEC | EFD_NONBLOCK)) {
  // Run tells by the index in listeners_ what kind of session to make, so this order must stay.
  // Listen writes the real port back, which is why the house gets its ports only afterwards.
  for (int32* port : {&ports_.gateway, &ports_.logic, &ports_.web, &ports_.relay}) listeners_.push_back(Listen(*port));
  house_->logicPort = ports_.logic;
  house_->relayPort = ports_.relay;
  house_->webPort = ports_.web;
  house_->relay.onParting = [this](const Parting& parting) { DecideByParting(*house_, parting); };
  house_->relay.onFight = [this](const RelayRoom& room, uint64 host, uint64 role) {
    BeginDuel(*house_, room.name, host, role);
  };
  house_->relay.accountOf = [this](uint64 role, const std::string& proof) {
    auto* known = house_->roles.Find(role);
    // The proof is computed anew from the token the account has now, so one made from an earlier
    // token no longer counts.
    const bool isHis = known && proof == relay::ProofOf(std::to_string(role), house_->accounts.TokenOf(known->account));
    return isHis ? known->account : "";
  };
  house_->relay.build = RoomBuild();
  // The writing thread does no more here than wake the loop, which then sends the answers that
  // waited for the batch.
  house_->disk.onWritten = [this] { eventfd_write(wake_, 1); };
  thread_ = std::thread([this, work = std::make_unique<Others::Work>()] { Run(); });
}

std::vector<std::string> LocalServer::Close() {
  stop_ = true;
  eventfd_write(wake_, 1);
  // A second call finds nothing to join and goes on to the disk.
  if (thread_.joinable()) thread_.join();
  return house_->disk.WriteAll();
}

LocalServer::~LocalServer() {
  // The thread polls these descriptors, so it has to end before they are closed.
  Close();
  for (int listener : listeners_) close(listener);
  close(wake_);
}

int LocalServer::Listen(int32& port) {
  int listener = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0);
  int yes = 1;
  setsockopt(listener, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  address.sin_port = htons(static_cast<uint16_t>(port));
  socklen_t size = sizeof address;
  auto* name = reinterpret_cast<sockaddr*>(&address);
  // Port 0 lets the kernel choose, and getsockname tells which one it took. Errno is that of the
  // first step that failed, and main looks for an address in use.
  if (bind(listener, name, size) != 0 || listen(listener, 64) != 0 || getsockname(listener, name, &size) != 0)
    throw std::system_error(errno, std::generic_category(), "cannot listen on port " + std::to_string(port));
  port = ntohs(address.sin_port);
  return listener;
}

using Connections = std::vector<std::unique_ptr<Connection>>;

// The account that has most connections, or the strangers together, loses the one that has been silent for longest:
// when these are too many, or when few descriptors are left. Saving needs some, too.
static void MakeRoom(Connections& connections) {
  // With a limit of 1024 descriptors, the 925th connection costs somebody his, and so does the
  // 201st of one account. The caller has just added a connection, so there is a largest group to
  // take from.
  constexpr size_t kMostOfOne = 200, kForOthers = 100;
  rlimit files;
  getrlimit(RLIMIT_NOFILE, &files);
  std::map<std::string, std::vector<Connection*>> all;
  for (auto& connection : connections) all[connection->Owner()].push_back(connection.get());
  auto& most = std::ranges::max_element(all, {}, [](auto& owner) { return owner.second.size(); })->second;
  if (most.size() > kMostOfOne || connections.size() + kForOthers > files.rlim_cur)
    (*std::ranges::min_element(most, {}, &Connection::HeardAt))->End();
}

void LocalServer::Run() {
  Connections connections;
  double restUntil = 0;  // no new client is let in, for want of descriptors
  while (!stop_) {
    // Places are fixed: 0 is the eventfd, 1 to 4 the listeners, and connection i is at 5 + i.
    // Connections may therefore neither move nor go before their events have been looked at.
    std::vector<pollfd> polled = {{wake_, POLLIN, 0}};
    const double now = Now();
    double next = std::min({now + 60, house_->DoWhatIsDue(), house_->relay.TellNews()});
    const bool isResting = now < restUntil;
    // A resting listener keeps its place but asks for nothing. Otherwise the client still waiting
    // there would end each poll at once.
    for (int listener : listeners_) polled.push_back({listener, static_cast<short>(isResting ? 0 : POLLIN), 0});
    if (isResting) next = std::min(next, restUntil);
    for (auto& connection : connections) {
      polled.push_back({connection->Socket(), connection->Events(now), 0});
      if (connection->IsInterrupted()) next = now;
      if (connection->Due() > now) next = std::min(next, connection->Due());
    }
    {
      const Others::Rest rest(polled, next - skipped);
      poll(polled.data(), polled.size(), rest.Milliseconds());
    }

    eventfd_t wakes;
    // Sets the counter back to zero, without which poll would never sleep again. When nobody has
    // written, the call fails at once, as the eventfd doesn't block.
    eventfd_read(wake_, &wakes);
    if (cut_.exchange(false)) connections.clear();

    std::map<std::string, double> used;
    size_t first = 0;  // in the next round: whom this one has no time for
    for (size_t i = 0; i < connections.size(); i++) {
      Connection& connection = *connections[i];
      const short news = polled[1 + listeners_.size() + i].revents;
      try {
        if (connection.IsInterrupted() || news & POLLIN) {
          // Connections of one owner share his time in a round, so more of them don't get him more
          // of it.
          double& time = used[connection.Owner()];
          const double begin = Now();
          if (time < kTurn)
            connection.Read();
          else if (first == 0)
            first = i;
          // Charged to the owner from before Read, even if the client has just logged in as
          // somebody else.
          time += Now() - begin;
        } else if (news & ~POLLOUT) {
          connection.End();  // he has gone, and isn't heard
        }
        // Also for those without news: a finished batch or another client may have given them
        // something to send.
        connection.Write();
      } catch (const std::exception& failure) {
        Console::Warning(std::string("local server: a connection ends: ") + failure.what());
        connection.End();
      }
    }
    // Whoever was passed over first begins the next round: with first = 2, connections 0 1 2 3 4
    // become 2 3 4 0 1.
    std::ranges::rotate(connections, connections.begin() + static_cast<ptrdiff_t>(first));
    std::erase_if(connections, [](auto& connection) { return connection->IsEnded(); });

    for (size_t i = 0; i < listeners_.size(); i++) {
      if (!polled[1 + i].revents) continue;
      int socket = accept4(listeners_[i], nullptr, nullptr, SOCK_CLOEXEC);
      if (socket < 0) {
        if (errno == EMFILE || errno == ENFILE) restUntil = Now() + 0.5;
        continue;
      }
      if (i == 3)
        connections.push_back(std::make_unique<RelaySession>(socket, house_->relay));
      else if (i == 2)
        connections.push_back(std::make_unique<WebSession>(socket, house_->troubles));
      else
        connections.push_back(std::make_unique<Session>(socket, *house_, i == 0 ? Door::Gateway : Door::Logic));
      MakeRoom(connections);
    }
  }
  house_->disk.WriteAll();                  // answers may still wait for it
  // The connections are destroyed when this function returns, and a RelaySession still leaves its
  // room then. Part checks for the empty callback.
  house_->relay.onParting = nullptr;        // those who leave now do so because the server ends
  for (auto* session : house_->sessions) {  // players on other machines shall know why it ends
    if (!session->roleId) continue;
    constexpr int32 kNobodyHasToGo = 2;
    session->Send(Proto::CS::CT_System, Proto::CS::CC_ServerUpdateKicksOffline,
                  KicksOfflineMsg{"uiPopDialogTips", "uiServerCloses", kNobodyHasToGo});
    // No further round would send it.
    session->Write();
  }
}

void LocalServer::Disturb(int32 type, int32 code, Trouble trouble, int32 times) {
  house_->troubles.Plan(frame::CommandWord(type, code), std::move(trouble), times);
}
std::string LocalServer::TokenOf(const std::string& account) const { return house_->accounts.TokenOf(account); }
void LocalServer::HoldBack(int32 paces) { house_->relay.lag = paces; }
std::vector<int32> LocalServer::Sent() const { return house_->troubles.Sent(); }
void LocalServer::Cut() {
  // The flag comes before the wake: the other way round, the loop could use up the wake, miss the
  // flag and go back to sleep.
  cut_ = true;
  eventfd_write(wake_, 1);
  Others::Await();
}
