/*
 * Brings clients together in rooms and passes frames between their members. Received bytes are cut
 * into frames by one Answer and acted on by the other; Enter puts a session into a room, and
 * Leave, which the destructor calls too, takes it out. Room and session point to each other
 * without owning, so both sides must be set and cleared together. A room has its host as member 0
 * from its creation until it is erased, and much of the code relies on that. The server's loop
 * calls all this from its own thread, so nothing is locked.
 */
#include "localserver/Relay.h"

#include <algorithm>

#include "lang/Numbers.h"
#include "localserver/Trouble.h"
#include "net/Frame.h"
#include "net/relay/RelayWire.h"

using namespace relay;

namespace local {

std::string Relay::Describe(const std::string& version) const {
  RoomList list;
  std::vector<uint64> hosts;
  constexpr ptrdiff_t kMost = 100;  // the latest: so that they fit into a frame, and a display
  auto left = std::ranges::count(rooms_, version, &Room::version);
  for (auto& room : rooms_) {
    // Only rooms of this version count down. Of 103, those at 103, 102 and 101 are passed over,
    // and the 100 latest are listed.
    if (room.version != version || left-- > kMost) continue;
    auto& listed = list.rooms.emplace_back(room.about);
    // The listed room is a copy: watchers learn that there is a password, while the room keeps the
    // word itself.
    if (!room.Password().empty()) listed.properties[RelayRoom::kPassword] = RelayProperty(RelayRoom::kLocked);
    hosts.push_back(room.members.at(0)->role_);
  }
  std::string body, frames;
  Put(body, list);
  Put(body, hosts);
  PutFrame(frames, Rooms, std::string_view(body));
  return frames;
}

double Relay::TellNews() {
  double next = std::numeric_limits<double>::infinity();
  std::map<std::string, std::string> lists;
  for (auto* watcher : watchers_) {
    // The set of news is emptied at the end of this call, so a watcher who can't be told yet has
    // to remember it himself.
    watcher->hasNews_ |= news_.contains(watcher->version_);
    if (!watcher->hasNews_ || !watcher->HasRead()) continue;
    if (watcher->nextNews_ > Now()) {
      // Told at 10.0, with a change at 10.3, he makes this return 11.0, and the loop sleeps no
      // longer than that.
      next = std::min(next, watcher->nextNews_);
      continue;
    }
    auto& list = lists[watcher->version_];
    if (list.empty()) list = Describe(watcher->version_);
    watcher->hasNews_ = false;
    watcher->nextNews_ = Now() + 1;
    watcher->Send(list);
  }
  news_.clear();
  return next;
}

void Relay::Part(const Parting& parting) const {
  if (onParting) Guard("a parting", [&] { onParting(parting); });
}

// A player has one. Others may be left over from lines that were cut.
void Relay::EndOldRooms(const std::string& version, const std::string& account, const std::string& name) {
  constexpr ptrdiff_t kMost = 4;
  auto isHis = [&](auto& room) {
    return !account.empty() && room.version == version && room.members.at(0)->account_ == account;
  };
  // The list has the oldest first, so the fifth room of an account ends its oldest. Clients
  // without an account aren't counted.
  if (std::ranges::count_if(rooms_, isHis) >= kMost) std::ranges::find_if(rooms_, isHis)->members.at(0)->SendAway();
  if (auto* same = Find(version, name); same && isHis(*same)) same->members.at(0)->SendAway();
}

// Who comes anew has lost his line, though nobody here may have noticed: he can have his seat again at once. His voice
// has a line and a version of its own.
void Relay::EndOldSeats(const std::string& version, uint64 role) {
  for (auto& room : rooms_) {
    if (room.version != version) continue;
    // Hosts are left out: sending one away would erase his room from the list this loop walks
    // through.
    auto old = std::ranges::find_if(room.members, [=](auto& one) { return one.first && one.second->role_ == role; });
    if (old != room.members.end()) old->second->SendAway();
  }
}

// Empty once his password has changed.
std::string RelaySession::Account() const { return relay_.accountOf ? relay_.accountOf(role_, proof_) : ""; }

// A guest speaks to his host, and who is alone with his host to him: while one reads too little, the other isn't heard.
bool RelaySession::IsHeard() const {
  auto* other = !room_ ? nullptr : id_ ? room_->members.at(0) : room_->members.rbegin()->second;
  // A host without guests finds himself as the last member. With several guests he is always
  // heard, as one slow reader mustn't hold up the others.
  const bool isFull = other && other != this && (id_ || room_->members.size() == 2) && other->IsBehind();
  return Connection::IsHeard() && !isFull;
}

std::string Relay::Room::Password() const { return about.properties.Or(RelayRoom::kPassword).text.value_or(""); }

// Whoever guesses waits. A friend who knows the word comes in meanwhile: who hasn't been wrong lately is always heard.
PasswordFit RelaySession::TryPassword(Relay::Room& room, const std::string& password) {
  constexpr double kForgiven = 3600;  // s
  if (room.Password().empty()) return PasswordFit::Yes;
  const auto own = relay_.guesses_.find(account_);
  const bool hasGuessed = own != relay_.guesses_.end() && own->second.Rests() < kForgiven;
  // Comes before the comparison: otherwise a guesser who has to wait would still learn that a word
  // is right. Clients without an account share one allowance, that of the empty name.
  if (hasGuessed && (own->second.IsUsedUp() || room.guesses.IsUsedUp())) return PasswordFit::TooEarly;
  if (password == room.Password()) return PasswordFit::Yes;
  relay_.guesses_[account_].Use();
  if (!room.guesses.IsUsedUp()) room.guesses.Use();
  return PasswordFit::No;
}

Relay::Room* Relay::Find(const std::string& version, const std::string& name) {
  auto room =
      std::ranges::find_if(rooms_, [&](auto& room) { return room.version == version && room.about.name == name; });
  return room == rooms_.end() ? nullptr : &*room;
}

void RelaySession::Send(std::string frames) { Connection::Send(std::move(frames), Trouble()); }

void RelaySession::Tell(std::string frames) {
  const int32 lag = relay_.lag;
  if (!lag || !room_->paces) return Send(std::move(frames));
  // With a lag of 3 and the room at pace 10, this goes out when the room reaches pace 13. Before
  // the first pace nothing is held.
  held_.push_back({room_->paces + lag, std::move(frames)});
}

void RelaySession::PaceIfAllHave(Relay::Room& room) {
  if (!std::ranges::all_of(room.members, [](auto& member) { return member.second->isPaced_; })) return;
  room.paces++;
  std::string paced;
  PutFrame(paced, Paced);
  for (auto& [id, member] : room.members) {
    auto& held = member->held_;
    // What is due goes out before the Paced frame, so a member has it when he begins his next
    // step.
    for (; !held.empty() && held.front().pace <= room.paces; held.pop_front())
      member->Send(std::move(held.front().frames));
    member->isPaced_ = false;
    member->Send(paced);
  }
}

void RelaySession::Answer(std::string_view& received) {
  // A partial frame stays in what was received until the rest arrives. When the turn is over,
  // whole frames stay there as well, for a later one.
  for (Frame request; !EndTurnIfDue();) {
    const auto cut = frame::Take(received, request);
    if (cut == frame::Cut::Broken) Give("a frame of an impossible length");
    if (cut == frame::Cut::Partial) break;
    Answer(request.code, request.body);
  }
}

Relay::Room& RelaySession::OwnRoom(bool asHost) {
  if (!room_ || (asHost && id_)) Give("only the host of a room may do this");
  return *room_;
}

void RelaySession::Answer(int32 kind, std::string_view body) {
  // Any request shows that he is alive, so the silence that Hangs measures ends here.
  askedAt_ = 0;
  // What a member still says to a room that has ended is late, not wrong: who hangs up on him takes away what he hasn't
  // read yet, and that may be the result of a duel.
  if (isSentAway_ && !room_ && (kind == Kind::Send || kind == Fight || kind == Pace || kind == Kind::SetProperties))
    return;
  std::string frames;
  // A case that returns has dealt with its request. One that breaks refuses it and ends in
  // SendAway below.
  switch (kind) {
    case Kind::Enter: {
      if (room_) Give("another name in the midst of a room");
      const auto greeting = Take<Greeting>(body);
      proof_ = body.empty() ? "" : Take<std::string>(body);
      role_ = ParseNumber<uint64>(greeting.nickname).value_or(0);
      account_ = Account();
      if (account_.empty()) role_ = 0;
      // Who can't prove his role gets a version of his own kind: "7" becomes "7 of nobody", so he
      // meets only others like him.
      version_ = greeting.version + (role_ ? "" : " of nobody");
      if (role_) relay_.EndOldSeats(version_, role_);
      PutFrame(frames, Build, Peer{relay_.build, ""});
      return Send(std::move(frames));
    }
    case Watch:
      if (std::ranges::count(relay_.watchers_, this)) return;
      // Lets the next TellNews send him the rooms as they are, without waiting for a change.
      hasNews_ = true;
      return relay_.watchers_.push_back(this);
    case Create: {
      constexpr size_t kLongestName = 200;
      const size_t size = body.size();
      auto about = Take<RelayRoom>(body);
      if (size > RelayRoom::kLargest || about.name.size() > kLongestName || about.maxPlayers < 1 ||
          about.maxPlayers > RelayRoom::kMostPlayers)
        Give("a room of an impossible size");
      if (room_ || account_ != Account()) break;
      // Has to come before Find: his own old room of this name is gone by then, and only somebody
      // else's still refuses him.
      relay_.EndOldRooms(version_, account_, about.name);
      if (about.name.empty() || relay_.Find(version_, about.name)) break;
      about.players = 0;
      // A list never moves its elements, so the pointers that sessions keep to their rooms stay
      // good while others come and go.
      return Enter(relay_.rooms_.emplace_back(version_, std::move(about)));
    }
    case Kind::Join: {
      const auto name = Take<RelayRoom>(body).name;
      const auto password = body.empty() ? "" : Take<std::string>(body);
      auto* room = relay_.Find(version_, name);
      if (room_ || !room || room->about.players >= room->about.maxPlayers || account_ != Account()) break;
      if (TryPassword(*room, password) != PasswordFit::Yes) break;
      return Enter(*room);
    }
    case Try: {
      const auto name = Take<RelayRoom>(body).name;
      auto* room = relay_.Find(version_, name);
      const auto fit = room ? TryPassword(*room, body.empty() ? "" : Take<std::string>(body)) : PasswordFit::No;
      PutFrame(frames, Tried, Peer{static_cast<uint64>(fit), ""});
      return Send(std::move(frames));
    }
    case Kind::SetProperties: {
      auto& about = OwnRoom(true).about;
      // The whole is changed in a copy, so a room that would grow too large stays as it was.
      // Members hear only what differs: with a=1 and b=2, a request for a=1 and b=3 tells them
      // b=3.
      RelayRoom changed, all = about;
      for (auto& [key, value] : Take<RelayRoom>(body).properties) {
        if (about.properties.Or(key) == value) continue;
        all.properties[key] = changed.properties[key] = value;
      }
      std::string bytes;
      Put(bytes, all);
      if (bytes.size() > RelayRoom::kLargest) Give("a room that says too much of itself");
      about = std::move(all);
      PutFrame(frames, Changed, changed);
      for (auto& member : room_->members) member.second->Tell(frames);
      relay_.news_.insert(version_);
      return;
    }
    case Remove: {
      const auto id = Take<Peer>(body).id;
      auto& members = OwnRoom(true).members;
      if (!id || !members.contains(id)) return;
      // Told here from the host's side, so he counts as the one who goes, unless the guest hangs.
      // SendAway(false) then keeps Leave from telling it a second time.
      PartFrom(*members.at(id));
      return members.at(id)->SendAway(false);
    }
    case Kind::Send: {  // members talk to the host, and the host to each of them
      auto packet = Take<Peer>(body);
      auto& members = OwnRoom(false).members;
      auto to = members.find(packet.id);
      if (to == members.end() || (id_ && packet.id)) return;
      // The id names the receiver on the way in and the sender on the way out: what guest 2 sends
      // to 0 reaches the host with a 2.
      packet.id = id_;
      // Keeps the time of the first unanswered packet; later ones mustn't make the silence look
      // shorter.
      if (!to->second->askedAt_) to->second->askedAt_ = Now();
      PutFrame(frames, Bytes, packet);
      return to->second->Tell(frames);
    }
    case Fight:
      if (relay_.onFight) relay_.onFight(OwnRoom(false).about, room_->members.at(0)->role_, role_);
      return;
    case Pace: {
      auto& room = OwnRoom(false);
      isPaced_ = true;
      return PaceIfAllHave(room);
    }
    default: Give("an unknown request");
  }
  SendAway();
}

void RelaySession::SendAway(bool isOwnWish) {
  // What the lag still holds back goes out first, so nothing is lost and Refused comes last.
  for (auto& held : std::exchange(held_, {})) Send(std::move(held.frames));
  Leave(isOwnWish);
  isSentAway_ = true;
  std::string frames;
  PutFrame(frames, Refused);
  Send(frames);
}

void RelaySession::Enter(Relay::Room& room) {
  room_ = &room;
  // Ids aren't used again within a room, so a late packet for guest 1 can't reach the one who came
  // after him.
  id_ = room.members.empty() ? 0 : ++room.lastId;
  room.members[id_] = this;
  room.about.players++;
  std::string frames;
  PutFrame(frames, Joined, Peer{id_, ""});
  Send(std::move(frames));
  if (id_) {
    std::string news;
    PutFrame(news, Came, Peer{id_, std::to_string(role_)});
    room.members.at(0)->Tell(news);
  }
  relay_.news_.insert(version_);
}

// Guests speak every second, hosts whenever they are spoken to. While the other one read too little, nobody listened.
bool RelaySession::Hangs(const RelaySession& other) const {
  const double since = id_ ? HeardAt() : askedAt_;
  // When he was asked at 100 and the other caught up with reading at 110, a longest silence of 20
  // makes him hang only after 130.
  return since && !other.IsBehind() && Now() > std::max(since, other.CaughtUpAt()) + longestSilence;
}

void RelaySession::PartFrom(const RelaySession& other) {
  const uint64 host = room_->members.at(0)->role_, stays = &other == this ? 0 : other.role_;
  // The blame changes sides: if guest 7 leaves because host 5 hangs, it is 5 who has gone and 7
  // who stays. Without a proved role on the other side this isn't looked at.
  if (stays && other.Hangs(*this))
    relay_.Part({room_->about, host, stays, role_});
  else
    relay_.Part({room_->about, host, role_, stays});
}

void RelaySession::Leave(bool isOwnWish) {
  std::erase(relay_.watchers_, this);
  if (!room_) return;
  auto& room = *room_;
  // Needs the room with both members still in it, so it comes before anything is taken apart.
  if (isOwnWish) PartFrom(id_ ? *room.members.at(0) : *room.members.rbegin()->second);
  room_ = nullptr;
  room.members.erase(id_);
  room.about.players--;
  if (id_ == 0) {
    for (auto& member : room.members) {
      // Cleared first, so that the Leave within SendAway finds no room: it neither erases from the
      // map being walked nor tells of another parting.
      member.second->room_ = nullptr;
      member.second->SendAway();
    }
    // After this the reference to the room is dead, and what follows may use only the session's
    // own fields.
    std::erase_if(relay_.rooms_, [&](auto& each) { return &each == &room; });
  } else {
    std::string news;
    PutFrame(news, Left, Peer{id_, ""});
    room.members.at(0)->Tell(news);
    PaceIfAllHave(room);  // the others may have waited for this one
  }
  relay_.news_.insert(version_);
}

}  // namespace local
