/*
 * Keeps one connection to the relay service and, over it, a room in which the host decides and
 * clients follow. Update sends what has gathered, then takes in frames; those of kind Bytes hold
 * entries that Read hands on to the objects. Outgoing entries gather in queues_ per receiver, and
 * changed values in dirty_ until FlushValues turns them into entries. Callbacks may stop or
 * restart the manager at any point, so code that goes on after one compares session_ with the
 * number it noted before.
 */
#include "net/relay/RelayManager.h"

#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "lang/Numbers.h"
#include "net/Frame.h"
#include "net/NetPort.h"
#include "net/relay/RelayBehaviour.h"
#include "net/relay/RelayWire.h"

using namespace relay;

RelayManager::RelayManager() = default;
RelayManager::~RelayManager() = default;

// ---- Starts and ends

void RelayManager::Begin(Role role) {
  Stop();
  // The last colon parts host and port, so a host that has colons itself stays whole: "a:b:70"
  // gives "a:b" and 70.
  const auto colon = address.rfind(':');
  if (colon == std::string::npos) Give("the relay service has no address");
  role_ = role;
  port_ = std::make_unique<NetPort>(address.substr(0, colon), std::atoi(address.c_str() + colon + 1));
  std::string greeting, frames;
  Put(greeting, Greeting{version, nickname});
  Put(greeting, ProofOf(nickname, token));
  PutFrame(frames, Kind::Enter, std::string_view(greeting));
  port_->Send(frames);
  // TellBuild reports this 0 if no Build frame comes before the first Rooms or Joined. With a
  // Build of 7 it reports 7, and then nothing more until the next Begin.
  build_ = 0;
}

void RelayManager::StartHost(const std::string& room, int32 maxPlayers, const RelayProperties& properties) {
  Begin(Role::Host);
  std::string frames;
  PutFrame(frames, Create, RelayRoom{room, 0, maxPlayers, properties});
  port_->Send(frames);
}
void RelayManager::StartClient(const std::string& room, const std::string& password) {
  Begin(Role::Client);
  std::string body, frames;
  Put(body, RelayRoom{.name = room});
  Put(body, password);
  PutFrame(frames, Kind::Join, std::string_view(body));
  port_->Send(frames);
}
void RelayManager::StartLobby(Action<const Map<std::string, RelayRoom>&> onRooms) {
  Begin(Role::Lobby);
  Watch(std::move(onRooms));
}
void RelayManager::Watch(Action<const Map<std::string, RelayRoom>&> onRooms) {
  onRooms_ = std::move(onRooms);
  std::string frames;
  PutFrame(frames, Kind::Watch);
  port_->Send(frames);
}

void RelayManager::TryPassword(const std::string& room, const std::string& password, Action<PasswordFit> answered) {
  if (!port_) return;
  onTried_ = std::move(answered);
  std::string body, frames;
  Put(body, RelayRoom{.name = room});
  Put(body, password);
  PutFrame(frames, Try, std::string_view(body));
  port_->Send(frames);
}

void RelayManager::Stop() {
  // The last changes still go out, but only once a room has been joined.
  if (port_ && isConnected_) {
    FlushValues();
    SendQueues();
  }
  // Tells every method that is still running further up that its session is over.
  session_++;
  port_.reset();
  role_ = Role::None;
  // Before the objects go, so that Tell drops the Despawn entries they would cause.
  isConnected_ = false;
  paces_ = 0;
  dirty_.clear();
  queues_.clear();
  onRooms_ = nullptr;
  onTried_ = nullptr;
  // Over a copy, because each destroyed object takes itself out of objects_ through Forget. A
  // handle is empty if an earlier one took its object along.
  for (auto& entry : Map(objects_))
    if (entry.value) DestroyNow(entry.value->object);
  objects_.clear();
  members_.clear();
  knocking_.clear();
  id_ = sender_ = 0;  // until then they ask who of them is the player
}

// The game hears of it before its objects go: it may want to see who was there.
void RelayManager::OnLost() {
  const int32 session = session_;
  // A client hears of it even if it never got in, anybody else only after having joined.
  const bool isHeard = role_ == Role::Client || isConnected_;
  Console::Info("The relay room is lost: " + port_->Reason());
  port_.reset();
  isConnected_ = false;
  role_ = Role::None;
  if (isHeard) OnClientDisconnected(id_);
  // The listener may have started a new session already, which this Stop would end.
  if (session == session_) Stop();
}

void RelayManager::SetProperties(const RelayProperties& properties) {
  if (!IsHost()) return Console::Error("Only the host of a room describes it");
  std::string frames;
  PutFrame(frames, Kind::SetProperties, RelayRoom{.properties = properties});
  port_->Send(frames);
}

void RelayManager::DisconnectClient(uint64 id) {
  if (!IsHost() || id == kHost) return;
  // What is queued for him leaves before the removal does.
  SendQueues();
  std::string frames;
  PutFrame(frames, Remove, Peer{id, ""});
  port_->Send(frames);
}

void RelayManager::SayFight() {
  if (!isConnected_) return;
  std::string frames;
  PutFrame(frames, Fight);
  port_->Send(frames);
}

void RelayManager::SendPace() {
  // Everything written so far goes ahead of the mark, so whoever counts it in paces_ has been sent
  // all that came before.
  FlushValues();
  SendQueues();
  std::string frames;
  PutFrame(frames, Pace);
  port_->Send(frames);
}

// ---- What comes

void RelayManager::Update() {
  if (!port_) return;
  const int32 session = session_;
  if (isConnected_) {
    FlushValues();
    SendQueues();
  }
  std::string frames;
  // The state is only noted here: frames that came along with the end are still handled, and
  // OnLost follows them.
  const bool isClosed = port_->Receive(frames) == NetPort::State::Closed;
  std::string_view rest = frames;
  // Stops when a frame has ended the session, so that the rest of the old connection doesn't reach
  // a new one.
  for (Frame each; session == session_ && frame::Take(rest, each) == frame::Cut::Whole;)
    Guard("relay", [&] { Receive(each.code, each.body); });
  // After a Refused frame OnLost has run already and changed session_, so the loss isn't told
  // twice.
  if (isClosed && session == session_) return OnLost();
  constexpr double kPatience = 10;  // s
  // Who knocked at 100 s and hasn't been admitted is sent away in the first update from 110 s on.
  // The copy allows erasing inside the loop.
  for (auto& [id, since] : Map(knocking_)) {
    if (Time::unscaledTime < since + kPatience) continue;
    knocking_.erase(id);
    DisconnectClient(id);
  }
}

void RelayManager::TellBuild() {
  if (auto build = std::exchange(build_, std::nullopt); build && onBuild) onBuild(*build);
}

void RelayManager::Receive(int32 kind, std::string_view body) {
  switch (kind) {
    case Rooms: {
      Map<std::string, RelayRoom> rooms;
      auto list = Take<RoomList>(body).rooms;
      // The hosts follow the rooms only if bytes are left, matched by position. With three rooms
      // and two hosts the third room gets 0.
      const auto hosts = body.empty() ? std::vector<uint64>() : Take<std::vector<uint64>>(body);
      for (size_t i = 0; i < list.size(); i++) {
        list[i].host = i < hosts.size() ? hosts[i] : 0;
        rooms[list[i].name] = list[i];
      }
      TellBuild();
      return onRooms_(rooms);
    }
    case Joined: return OnJoined(Take<Peer>(body).id);
    case Refused: return OnLost();
    case Came: {
      const Peer guest = Take<Peer>(body);
      // The role comes as text; what isn't a number counts as 0.
      return OnCame(guest.id, ParseNumber<uint64>(guest.bytes).value_or(0));
    }
    case Left: return OnLeft(Take<Peer>(body).id);
    case Changed: return onProperties(Take<RelayRoom>(body).properties);
    case Paced: paces_++; return;
    case Tried: return std::exchange(onTried_, nullptr)(PasswordFit{Take<Peer>(body).id});
    case Build: build_ = Take<Peer>(body).id; return;
    case Bytes: {
      const Peer packet = Take<Peer>(body);
      if (IsHost() && !std::ranges::count(members_, packet.id, &Member::id)) return;  // not yet, or not any more
      return Read(packet.id, packet.bytes);
    }
    default: return;
  }
}

void RelayManager::OnJoined(uint64 id) {
  isConnected_ = true;
  id_ = id;
  TellBuild();
  if (role_ != Role::Host) return;  // the host welcomes it
  const int32 session = session_;
  members_.push_back({kHost, nullptr});
  // The list is empty before a session begins, so the host is entry 0. His player is set before
  // Spawn, which already runs OnNetworkSpawn.
  members_[0].player = Make(memberTemplate);
  // False keeps the member's object across scene loads.
  members_[0].player->Get<RelayObject>()->Spawn(kHost, false);
  if (session == session_) OnServerStarted();
}

void RelayManager::OnCame(uint64 id, uint64 role) {
  // Noted before anybody is asked, since onKnock may call Admit at once, and that admits only who
  // is noted here.
  knocking_[id] = Time::unscaledTime;
  onKnock ? onKnock(id, role) : Admit(id);
}

static constexpr size_t kLargestCard = 256 * 1024;  // bytes that a member may have to say of himself

void RelayManager::Admit(uint64 id, Action<Handle<SceneObject>> fill) {
  // Erasing also makes a second Admit for the same guest do nothing.
  if (!knocking_.erase(id)) return;  // he has gone
  const int32 session = session_;
  // Waiting changes go to the present members only. The newcomer gets them as part of the full
  // descriptions below.
  FlushValues();
  auto player = Make(memberTemplate);
  // Before the spawn, so what it writes belongs to the first values.
  if (fill) fill(player);
  std::string card;
  Put(card, Describe(*player->Get<RelayObject>()));
  if (card.size() > kLargestCard) {  // he would be there unseen
    DestroyNow(player);
    return DisconnectClient(id);
  }
  // The order counts: first all that exists, then his own object, which reaches him through Spawn
  // because he is in members_ by then, and Welcome last. When a client is told that it is
  // connected, everything is there.
  for (auto& entry : objects_) TellOne(id, Entry::Spawn, Describe(*entry.value));
  members_.push_back({id, player});
  player->Get<RelayObject>()->Spawn(id, false);
  if (session != session_) return;
  TellOne(id, Entry::Welcome, Peer{id, ""});
  OnClientConnected(id);
}

void RelayManager::OnLeft(uint64 id) {
  const int32 session = session_;
  knocking_.erase(id);
  // Somebody who only knocked was never announced, so his leaving isn't either.
  if (!std::erase_if(members_, [id](auto& member) { return member.id == id; })) return;
  queues_.erase(id);
  // He is out of members_ by now, so the Despawn entries go to the others alone and don't open a
  // new queue for him.
  for (auto& entry : Map(objects_))
    if (entry.value && entry.value->owner == id) DestroyNow(entry.value->object);
  if (session == session_) OnClientDisconnected(id);
}

// What a member sends that makes no sense ends his stay, and nobody else's.
void RelayManager::Read(uint64 sender, std::string_view entries) {
  const int32 session = session_;
  // BeginCall takes the caller's id from here. It is set back at the end, so that later local
  // calls don't pass for his.
  sender_ = sender;
  try {
    while (!entries.empty() && session == session_) ReadEntry(sender, entries);
  } catch (const std::exception& failure) {
    LogFailure("relay", failure);
    // The rest of his entries is dropped. A host removes just this sender, while a client gives up
    // the room.
    if (session == session_) IsHost() ? DisconnectClient(sender) : OnLost();
  }
  sender_ = id_;
}

void RelayManager::ReadEntry(uint64 sender, std::string_view& entries) {
  // Entries follow one another without a length. Each record has to be taken even where it is
  // ignored, or the next entry would be read from the wrong place.
  const auto kind = Take<Entry>(entries);
  switch (kind) {
    case Entry::Welcome: Take<Peer>(entries); return IsHost() ? void() : OnClientConnected(id_);
    case Entry::Spawn: return ReadSpawn(Take<ObjectEntry>(entries));
    case Entry::Values: return ReadValues(sender, Take<ObjectEntry>(entries));
    case Entry::ListAdd:
    case Entry::ListClear: return ReadList(sender, kind, Take<ObjectEntry>(entries));
    case Entry::Call: return ReadCall(sender, Take<CallEntry>(entries));
    case Entry::Despawn: {
      auto gone = Find(Take<Peer>(entries).id);
      // A host ignores it: members can't remove objects.
      if (!gone || IsHost()) return;
      const auto self = std::ranges::find(members_, id_, &Member::id);
      const bool isOwnPlace = self != members_.end() && self->player == gone->object;
      return isOwnPlace ? OnLost() : DestroyNow(gone->object);  // without it he is in no room, whatever the host says
    }
  }
  Give("an unknown relay message");
}

void RelayManager::ReadSpawn(const ObjectEntry& entry) {
  if (IsHost()) return;
  auto made = Make(entry.name);
  RelayObject& object = *made->Get<RelayObject>();
  object.id = entry.object;
  object.owner = entry.owner;
  object.destroyWithScene_ = entry.destroyWithScene;
  // Written without Keep and Tell, as first values aren't changes, and before Enter, so that
  // OnNetworkSpawn finds them.
  for (auto& value : entry.values) {
    // The places come from the message. A number out of range, such as -1, which becomes a huge
    // size_t, makes at() throw, and Read ends the matter.
    auto& target =
        *object.behaviours_.at(static_cast<size_t>(value.behaviour))->values_.at(static_cast<size_t>(value.value));
    std::string_view bytes = value.bytes;
    if (!relay::Read(bytes, target.type_, target.place_)) Give("a damaged value");
  }
  // Before Enter, so that OnNetworkSpawn already finds the member in the list.
  if (entry.name == memberTemplate) members_.push_back({entry.owner, made});
  Enter(object);
}

static constexpr size_t kLargest = 16 * 1024;  // bytes of a value or call that the host takes from a member

// All values are taken over before anybody hears of the first.
void RelayManager::ReadValues(uint64 sender, ObjectEntry entry) {
  auto object = Find(entry.object);
  if (!object) return;  // has gone in the meantime
  std::vector<std::pair<Handle<RelayBehaviour>, RelayValueBase*>> changed;
  // Takes over and filters in one pass. Of three values whose second the sender may not write, the
  // first and third are kept and passed on, and the second leaves no trace.
  std::erase_if(entry.values, [&](auto& value) {
    auto behaviour = object->behaviours_.at(static_cast<size_t>(value.behaviour));
    auto& target = *behaviour->values_.at(static_cast<size_t>(value.value));
    if (IsHost() && !target.MayWrite(sender)) return true;
    if (IsHost() && value.bytes.size() > kLargest) Give("too large a value");
    // Has to come before the read, which overwrites the value that listeners get as the previous
    // one.
    target.Keep();
    std::string_view bytes = value.bytes;
    if (!relay::Read(bytes, target.type_, target.place_)) Give("a damaged value");
    changed.emplace_back(behaviour, &target);
    return false;
  });
  // The sender has his own value already. The others are told before local listeners run, whose
  // own changes thus follow after it.
  if (IsHost() && !entry.values.empty()) Tell(Entry::Values, entry, sender);
  // A listener may destroy the object, and its values with it, so the handle is checked each time.
  for (auto& [behaviour, value] : changed)
    if (behaviour) value->Tell();
}

void RelayManager::ReadList(uint64 sender, Entry kind, const ObjectEntry& entry) {
  auto object = Find(entry.object);
  if (!object) return;
  auto& value = entry.values.at(0);
  auto& target =
      *object->behaviours_.at(static_cast<size_t>(value.behaviour))->values_.at(static_cast<size_t>(value.value));
  // Without an item type the value isn't a list.
  if (!target.type_.item || (IsHost() && !target.MayWrite(sender))) return;
  const size_t size = target.type_.size(target.place_);
  constexpr size_t kMostEntries = 1000;
  // With 999 entries one more is taken, with 1000 it is refused.
  if (kind == Entry::ListAdd && size >= kMostEntries) Give("a list without an end");
  std::string_view bytes = value.bytes;
  // Grows by one and reads into the new last entry; if that fails, the list shrinks back to its
  // old size.
  target.type_.resize(target.place_, kind == Entry::ListClear ? 0 : size + 1);
  if (kind == Entry::ListAdd && !relay::Read(bytes, *target.type_.item, target.type_.at(target.place_, size))) {
    target.type_.resize(target.place_, size);
    Give("a damaged entry");
  }
  if (IsHost()) Tell(kind, entry, sender);
  target.Tell();
}

void RelayManager::ReadCall(uint64 sender, const CallEntry& entry) {
  auto object = Find(entry.object);
  if (!object) return;
  if (IsHost() && entry.arguments.size() > kLargest) Give("too large a call");
  auto behaviour = object->behaviours_.at(static_cast<size_t>(entry.behaviour));
  // Only a false from Run means damaged arguments. If the method itself fails, this stays true and
  // the sender isn't blamed for it.
  bool isWhole = true;
  Guard("relay call", [&] { isWhole = behaviour->Run(entry.call, entry.arguments); });
  // A method that never asked who called it leaves the mark behind, and its next local call would
  // pass for an arriving one. The call may also have destroyed the behaviour.
  if (behaviour) behaviour->arriving_ = nullptr;
  if (!isWhole) Give("a damaged call");
}

// ---- What goes

template <class T>
void RelayManager::TellOne(uint64 id, Entry kind, const T& record) {
  // Doesn't look at members_, so Admit can reach a guest who isn't among them yet.
  std::string entry;
  Put(entry, kind);
  Put(entry, record);
  Queue(id, entry);
}
template <class T>
void RelayManager::Tell(Entry kind, const T& record, uint64 except) {
  if (!isConnected_) return;
  std::string entry;
  Put(entry, kind);
  Put(entry, record);
  // A client speaks to the host alone, who passes on what the others need.
  if (!IsHost()) return Queue(kHost, entry);
  // The host never sends to itself, and except leaves out the member a change came from.
  for (auto& member : members_)
    if (member.id != kHost && member.id != except) Queue(member.id, entry);
}
// The template's body is only in this file, but behaviours send these two records from theirs.
template void RelayManager::Tell(Entry, const CallEntry&, uint64);
template void RelayManager::Tell(Entry, const ObjectEntry&, uint64);

void RelayManager::Queue(uint64 id, std::string_view entry) {
  // Half a frame, which leaves room for what is wrapped around the entries.
  constexpr size_t kFull = frame::kLargest / 2;
  if (entry.size() > kFull) Give("too much for one relay message");
  // If the limit were 100, with 80 bytes waiting and 30 to come, the 80 would leave first and the
  // 30 start a new packet. Entries are never split.
  if (queues_[id].size() + entry.size() > kFull) SendQueues();
  queues_[id] += entry;
}

void RelayManager::SendQueues() {
  if (!port_) return;
  std::string frames;
  for (auto& [id, bytes] : queues_) {
    if (bytes.empty()) continue;
    // One frame for each receiver, all handed to the port together.
    PutFrame(frames, Send, Peer{id, bytes});
    bytes.clear();
  }
  if (!frames.empty()) port_->Send(frames);
}

void RelayManager::FlushValues() {
  // The list is taken out first, so dirty_ is empty and ready for new writes. Objects destroyed
  // since their write are skipped.
  for (auto& object : std::exchange(dirty_, {})) {
    if (!object) continue;
    // Without this the object's next write would find it marked and never queue it again.
    object->isDirty_ = false;
    ObjectEntry entry{.object = object->id};
    for (auto& behaviour : object->behaviours_) {
      if (!behaviour) continue;
      for (auto* value : behaviour->values_) {
        if (!std::exchange(value->isDirty_, false)) continue;
        entry.values.push_back({behaviour->place_, value->index_, ""});
        relay::Write(entry.values.back().bytes, value->type_, value->place_);
      }
    }
    Tell(Entry::Values, entry);
  }
}

// ---- Objects

void RelayManager::AddTemplate(const std::string& name, Action<Handle<SceneObject>> addComponents) {
  // A second template of the same name replaces the first.
  templates_[name] = std::move(addComponents);
}

Handle<SceneObject> RelayManager::Make(const std::string& name) {
  auto* addComponents = templates_.Find(name);
  if (!addComponents) Give("there is no relay template " + name);
  auto made = SceneObject::Create(name);
  auto shared = made->Add<RelayObject>();
  // Set before the components are added, so that they can reach the manager from the start.
  shared->manager = this;
  shared->template_ = name;
  (*addComponents)(made);
  // Collected after the template has run. The position becomes the number by which messages name a
  // behaviour, so every member's template must add them in the same order.
  shared->behaviours_ = made->GetAll<RelayBehaviour>();
  for (size_t i = 0; i < shared->behaviours_.size(); i++) shared->behaviours_[i]->place_ = static_cast<int32>(i);
  return made;
}

Handle<RelayObject> RelayManager::Find(uint64 objectId) const {
  auto* found = objects_.Find(objectId);
  return found ? *found : nullptr;
}

RelayManager::ObjectEntry RelayManager::Describe(const RelayObject& object) const {
  ObjectEntry entry{object.id, object.owner, object.template_, object.destroyWithScene_, {}};
  // All values, changed or not, as the receiver starts from nothing.
  for (auto& behaviour : object.behaviours_) {
    for (auto* value : behaviour->values_) {
      entry.values.push_back({behaviour->place_, value->index_, ""});
      relay::Write(entry.values.back().bytes, value->type_, value->place_);
    }
  }
  return entry;
}

void RelayManager::Spawn(RelayObject& object, uint64 owner, bool destroyWithScene) {
  if (!IsHost()) Give("only the host makes what everybody has");
  // Changes made before the spawn arrive before it.
  FlushValues();
  // Counted up first, so the ids start above the 0 of unspawned objects as long as the counter
  // begins there. Stop leaves it alone.
  object.id = ++lastObject_;
  object.owner = owner;
  object.destroyWithScene_ = destroyWithScene;
  // Before Enter: calls and changes made in OnNetworkSpawn must find the object present at the
  // others.
  Tell(Entry::Spawn, Describe(object));
  Enter(object);
}

void RelayManager::Enter(RelayObject& object) {
  // Listed before the hooks run, so that Find already knows it.
  objects_[object.id] = &object;
  if (!object.destroyWithScene_) Scenes::KeepAcrossLoads(object.object);
  // Over a copy with a check for each, since a hook may destroy the object or some of its
  // behaviours.
  for (auto& behaviour : std::vector(object.behaviours_))
    if (behaviour) Guard("relay spawn", [&] { behaviour->OnNetworkSpawn(); });
}

void RelayManager::Forget(RelayObject& object) {
  // Objects that were never entered, or are forgotten already, end here, so the hooks below run
  // once.
  if (!objects_.erase(object.id)) return;
  for (auto& behaviour : std::vector(object.behaviours_))
    if (behaviour) Guard("relay despawn", [&] { behaviour->OnNetworkDespawn(); });
  // The host tells the others. A client drops the member whose object this was, which on the host
  // is OnLeft's part.
  if (IsHost())
    Tell(Entry::Despawn, Peer{object.id, ""});
  else
    std::erase_if(members_, [&](auto& member) { return member.player == object.object; });
}
