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
  for (auto& room : rooms_)
    if (room.version == version) list.rooms.push_back(room.about);
  std::string frames;
  PutFrame(frames, Rooms, list);
  for (auto* watcher : watchers_)
    if (watcher->version_ == version && (!only || only == watcher)) watcher->Send(frames);
}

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
  for (Frame request;;) {
    switch (frame::Take(received, request)) {
      case frame::Cut::Partial: return;
      case frame::Cut::Broken: Give("a frame of an impossible length");
      case frame::Cut::Whole: Answer(request.code, request.body);
    }
  }
}

Relay::Room& RelaySession::OwnRoom(bool asHost) {
  if (!room_ || (asHost && id_)) Give("not his to do");
  return *room_;
}

void RelaySession::Answer(int32 kind, std::string_view body) {
  std::string frames;
  switch (kind) {
    case Kind::Enter: {
      const auto greeting = Take<Greeting>(body);
      version_ = greeting.version;
      role_ = ParseNumber<uint64>(greeting.nickname).value_or(0);
      return;
    }
    case Watch:
      if (std::ranges::count(relay_.watchers_, this)) return;
      relay_.watchers_.push_back(this);
      return relay_.TellRooms(version_, this);
    case Create: {
      constexpr size_t kMostRooms = 100;  // so that their list fits into a frame
      const size_t size = body.size();
      auto about = Take<RelayRoom>(body);
      if (size > RelayRoom::kLargest || about.maxPlayers < 1 || about.maxPlayers > RelayRoom::kMostPlayers)
        Give("a room of an impossible size");
      const bool isTaken = std::ranges::any_of(
          relay_.rooms_, [&](auto& room) { return room.version == version_ && room.about.name == about.name; });
      if (room_ || about.name.empty() || isTaken || relay_.rooms_.size() >= kMostRooms) break;
      about.players = 0;
      relay_.rooms_.push_back({version_, std::move(about), {}});
      return Enter(relay_.rooms_.back());
    }
    case Kind::Join: {
      const auto name = Take<RelayRoom>(body).name;
      auto room = std::ranges::find_if(relay_.rooms_,
                                       [&](auto& room) { return room.version == version_ && room.about.name == name; });
      if (room_ || room == relay_.rooms_.end() || room->about.players >= room->about.maxPlayers) break;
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
      PutFrame(frames, Changed, changed);
      for (auto& member : room_->members) member.second->Tell(frames);
      return relay_.TellRooms(version_);
    }
    case Remove: {
      const auto id = Take<Peer>(body).id;
      auto& members = OwnRoom(true).members;
      if (id && members.contains(id)) members.at(id)->SendAway();
      return;
    }
    case Kind::Send: {  // members talk to the host, and he to them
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

void RelaySession::SendAway() {
  for (auto& held : std::exchange(held_, {})) Send(std::move(held.frames));
  Leave();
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
    PutFrame(news, Came, Peer{id_, ""});
    room.members.at(0)->Tell(news);
  }
  relay_.TellRooms(version_);
}

void RelaySession::Leave() {
  std::erase(relay_.watchers_, this);
  if (!room_) return;
  auto& room = *room_;
  if (room.members.size() == 2 && relay_.onParting) {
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
    PaceIfAllHave(room);  // the others may have waited for him
  }
  relay_.TellRooms(version_);
}

}  // namespace local
