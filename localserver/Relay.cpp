#include "localserver/Relay.h"

#include <algorithm>

#include "lang/Numbers.h"
#include "localserver/Trouble.h"
#include "net/Frame.h"
#include "net/relay/RelayWire.h"

using namespace relay;

namespace local {

void Relay::TellRooms(const std::string& version, RelaySession* only) {
  RoomList list;
  std::vector<uint64> hosts;
  for (auto& room : rooms_) {
    if (room.version != version) continue;
    auto& listed = list.rooms.emplace_back(room.about);
    if (!room.lock.empty()) listed.properties[RelayRoom::kPassword] = room.lock;
    hosts.push_back(room.members.at(0)->role_);
  }
  std::string body, frames;
  Put(body, list);
  Put(body, hosts);
  PutFrame(frames, Rooms, std::string_view(body));
  for (auto* watcher : watchers_)
    if (watcher->version_ == version && (!only || only == watcher)) watcher->Send(frames);
}

void Relay::TellNews() {
  for (auto& version : std::exchange(news_, {})) TellRooms(version);
}

std::string Relay::Room::Password() const { return about.properties.Or(RelayRoom::kPassword).text.value_or(""); }

void RelaySession::Send(std::string frames) { Connection::Send(std::move(frames), Trouble()); }

void RelaySession::Tell(std::string frames) {
  const int32 lag = relay_.lag;
  if (!lag || !room_->paces) return Send(std::move(frames));
  held_.push_back({room_->paces + lag, std::move(frames)});
}

void RelaySession::PaceIfAllHave(Relay::Room& room) {
  if (!std::ranges::all_of(room.members, [](auto& member) { return member.second->isPaced_; })) return;
  room.paces++;
  std::string paced;
  PutFrame(paced, Paced);
  for (auto& [id, member] : room.members) {
    auto& held = member->held_;
    for (; !held.empty() && held.front().pace <= room.paces; held.pop_front())
      member->Send(std::move(held.front().frames));
    member->isPaced_ = false;
    member->Send(paced);
  }
}

void RelaySession::Answer(std::string_view& received) {
  for (Frame request; !EndTurnIfDue();) {
    const auto cut = frame::Take(received, request);
    if (cut == frame::Cut::Broken) Give("a frame of an impossible length");
    if (cut == frame::Cut::Partial) break;
    Answer(request.code, request.body);
  }
  relay_.TellNews();  // once, however much the client has changed
}

Relay::Room& RelaySession::OwnRoom(bool asHost) {
  if (!room_ || (asHost && id_)) Give("only the host of a room may do this");
  return *room_;
}

void RelaySession::Answer(int32 kind, std::string_view body) {
  std::string frames;
  switch (kind) {
    case Kind::Enter: {
      const auto greeting = Take<Greeting>(body);
      const auto proof = body.empty() ? "" : Take<std::string>(body);
      role_ = ParseNumber<uint64>(greeting.nickname).value_or(0);
      if (!relay_.isProved || !relay_.isProved(role_, proof)) role_ = 0;
      version_ = greeting.version + (role_ ? "" : " of nobody");
      PutFrame(frames, Build, Peer{relay_.build, ""});
      return Send(std::move(frames));
    }
    case Watch:
      if (std::ranges::count(relay_.watchers_, this)) return;
      relay_.watchers_.push_back(this);
      return relay_.TellRooms(version_, this);
    case Create: {
      constexpr size_t kMostRooms = 100, kLongestName = 200;  // so that their list fits into a frame, and a display
      const size_t size = body.size();
      auto about = Take<RelayRoom>(body);
      if (size > RelayRoom::kLargest || about.name.size() > kLongestName || about.maxPlayers < 1 ||
          about.maxPlayers > RelayRoom::kMostPlayers)
        Give("a room of an impossible size");
      const bool isTaken = std::ranges::any_of(
          relay_.rooms_, [&](auto& room) { return room.version == version_ && room.about.name == about.name; });
      if (room_ || about.name.empty() || isTaken || relay_.rooms_.size() >= kMostRooms) break;
      about.players = 0;
      auto& room = relay_.rooms_.emplace_back(version_, std::move(about));
      room.lock = RelayRoom::LockOf(room.Password(), role_);
      return Enter(room);
    }
    case Kind::Join: {
      const auto name = Take<RelayRoom>(body).name;
      const auto password = body.empty() ? "" : Take<std::string>(body);
      auto room = std::ranges::find_if(relay_.rooms_,
                                       [&](auto& room) { return room.version == version_ && room.about.name == name; });
      if (room_ || room == relay_.rooms_.end() || room->about.players >= room->about.maxPlayers) break;
      if (!room->lock.empty() && password != room->Password()) break;
      return Enter(*room);
    }
    case Kind::SetProperties: {
      auto& about = OwnRoom(true).about;
      RelayRoom changed, all = about;
      for (auto& [key, value] : Take<RelayRoom>(body).properties) {
        if (about.properties.Or(key) == value) continue;
        all.properties[key] = changed.properties[key] = value;
      }
      std::string bytes;
      Put(bytes, all);
      if (bytes.size() > RelayRoom::kLargest) Give("a room that says too much of itself");
      about = std::move(all);
      if (changed.properties.contains(RelayRoom::kPassword)) room_->lock = RelayRoom::LockOf(room_->Password(), role_);
      PutFrame(frames, Changed, changed);
      for (auto& member : room_->members) member.second->Tell(frames);
      relay_.news_.insert(version_);
      return;
    }
    case Remove: {
      const auto id = Take<Peer>(body).id;
      auto& members = OwnRoom(true).members;
      if (id && members.contains(id)) members.at(id)->SendAway(false);
      return;
    }
    case Kind::Send: {  // members talk to the host, and the host to each of them
      auto packet = Take<Peer>(body);
      auto& members = OwnRoom(false).members;
      auto to = members.find(packet.id);
      if (to == members.end() || (id_ && packet.id)) return;
      packet.id = id_;
      PutFrame(frames, Bytes, packet);
      return to->second->Tell(frames);
    }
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
  for (auto& held : std::exchange(held_, {})) Send(std::move(held.frames));
  Leave(isOwnWish);
  std::string frames;
  PutFrame(frames, Refused);
  Send(frames);
}

void RelaySession::Enter(Relay::Room& room) {
  room_ = &room;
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

void RelaySession::Leave(bool isOwnWish) {
  std::erase(relay_.watchers_, this);
  if (!room_) return;
  auto& room = *room_;
  if (isOwnWish && room.members.size() == 2 && relay_.onParting) {
    const uint64 host = room.members.begin()->second->role_, guest = room.members.rbegin()->second->role_;
    Guard("a parting", [&] { relay_.onParting({room.about, host, role_, id_ == 0 ? guest : host}); });
  }
  room_ = nullptr;
  room.members.erase(id_);
  room.about.players--;
  if (id_ == 0) {
    for (auto& member : room.members) {
      member.second->room_ = nullptr;
      member.second->SendAway();
    }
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
