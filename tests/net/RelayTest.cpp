/*
 * Runs several relay members in one process against a local server and checks what they share:
 * objects, values, lists, calls, room properties and the lobby. A member is a RelayManager; one
 * hosts a room and others join it by name, and what the host spawns appears as a copy with each of
 * them. News takes time to arrive, so a test acts first and then plays until the result shows.
 * Boat writes what its copy is told into a string, which shows the order too.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <set>

#include "engine/scene/Scenes.h"
#include "features/session/RelayTemplates.h"
#include "localserver/LocalServer.h"
#include "net/relay/RelayBehaviour.h"
#include "net/relay/RelayManager.h"
#include "tests/net/Play.h"

namespace {

class Boat final : public RelayBehaviour {
 public:
  // speed and course are left to the host; name may be set by the owner, and log by anybody in the
  // room.
  RelayValue<int32> speed{this, 3}, course{this};
  RelayValue<std::string> name{this, RelayRight::Owner};
  RelayList<std::string> log{this, RelayRight::Anybody};
  std::string heard;  // what this member's copy has been told, in order

  void Calls(RelayCalls& calls) override {
    calls.Add<&Boat::SteerServerRpc, &Boat::HornServerRpc, &Boat::HornClientRpc>();
  }
  // The same method runs at both ends: with the caller, SentToHost passes the call on and returns
  // true, which ends it there; on the host it returns false and the body runs.
  void SteerServerRpc(int32 to) {
    if (SentToHost<&Boat::SteerServerRpc>(to)) return;
    // The order shows in the host's own record: course reports its change while speed is still the
    // old one, so steering from 7 gives "0>90/7".
    course.Set(to);
    speed.Set(speed + 1);
  }
  // Needs no ownership. Sender() is the member who called, so "toot" from member 1 goes out to all
  // as "toot1".
  void HornServerRpc(const std::string& tone, Vector3 place) {
    if (SentToHostByAnybody<&Boat::HornServerRpc>(tone, place)) return;
    HornClientRpc(tone + std::to_string(Sender()), place.x);
  }
  void HornClientRpc(const std::string& tone, float x) {
    if (SentToAll<&Boat::HornClientRpc>(tone, x)) return;
    heard += " " + tone + "@" + std::to_string(static_cast<int32>(x));
  }
  // Listeners are added only at the spawn, so values set before it count as the start and aren't
  // heard as changes.
  void OnNetworkSpawn() override {
    heard += "here:" + std::to_string(speed);
    course.OnChanged.Add(Action<const int32&, const int32&>(this, [this](const int32& before, const int32& now) {
      heard += " " + std::to_string(before) + ">" + std::to_string(now) + "/" + std::to_string(speed);
    }));
    log.OnChanged.Add(Action<>(this, [this] { heard += " log" + std::to_string(log.Entries().size()); }));
  }
  void OnDestroy() override { last += IsOwner() ? "own " : "another's "; }
  static inline std::string last;
};

class Relay : public testing::Test {
 protected:
  LocalServer server;

  Handle<RelayManager> Member(const std::string& version = "1") {
    auto manager = SceneObject::Create("Relay")->Add<RelayManager>();
    manager->address = "127.0.0.1:" + std::to_string(server.GetPorts().relay);
    manager->version = version;
    manager->memberTemplate = "Sailor";
    manager->AddTemplate("Sailor", [](Handle<SceneObject>) {});
    manager->AddTemplate("Boat", [](Handle<SceneObject> object) { object->Add<Boat>(); });
    return manager;
  }
  // Other objects have ids too, so those without a Boat are passed over. Null means that none has
  // arrived yet.
  static Handle<Boat> BoatOf(Handle<RelayManager> manager) {
    for (uint64 id = 1; id < 10; id++)
      if (auto found = manager->Find(id); found && found->Get<Boat>()) return found->Get<Boat>();
    return nullptr;
  }
  // The record is static, and boats of an earlier test may have written to it.
  void SetUp() override { Boat::last.clear(); }
};

TEST_F(Relay, MembersShareObjectsValuesAndCalls) {
  auto host = Member(), first = Member(), second = Member();
  host->StartHost("Deck", 3, {{"level", 4}});
  ASSERT_TRUE(Play([&] { return host->IsHost(); }));
  first->StartClient("Deck");
  ASSERT_TRUE(Play([&] { return host->ConnectedClients().size() == 2 && first->IsClient(); }));

  auto boat = host->Make("Boat")->Get<Boat>();
  boat->speed.Set(7);  // a first value: nobody hears of a change
  boat->Get<RelayObject>()->Spawn(first->LocalClientId());
  ASSERT_TRUE(Play([&] { return static_cast<bool>(BoatOf(first)); }));
  auto copy = BoatOf(first);
  EXPECT_TRUE(copy->IsOwner());

  copy->name.Set("Gull");
  copy->SteerServerRpc(90);
  copy->speed.Set(99);  // not his to say
  copy->HornServerRpc("toot", {5, 0, 0});
  boat->log.Add("a");
  copy->log.Add("b");
  boat->SteerServerRpc(10);  // only the owner steers
  // One condition waits for news to the host, the other for news to the owner, so both directions
  // are through.
  ASSERT_TRUE(Play([&] { return boat->log.Entries().size() == 2 && copy->speed == 8; }));
  EXPECT_EQ(boat->name.Value(), "Gull");
  // The host's own "a" is heard at once as log1. Then come the owner's doings in the order he did
  // them: steering, horn, and his "b" as log2. Neither his speed of 99 nor the host's steering to
  // 10 leaves a trace.
  EXPECT_EQ(boat->heard, "here:7 log1 0>90/7 toot1@5 log2");
  // His own "b" comes first here too. The rest depends on what arrives when, so it is searched and
  // not compared whole.
  EXPECT_EQ(copy->heard.substr(0, 12), "here:7 log1 ");
  EXPECT_NE(copy->heard.find(" 0>90/8"), std::string::npos);  // all values are there before the first is told

  second->StartClient("Deck");  // comes late, and sees it as it is
  ASSERT_TRUE(Play([&] { return static_cast<bool>(BoatOf(second)); }));
  // The late copy starts with speed 8 and hears nothing of the changes that led there.
  EXPECT_EQ(BoatOf(second)->heard, "here:8");
  EXPECT_EQ(BoatOf(second)->name.Value(), "Gull");

  std::string left;
  host->OnClientDisconnected.Add(Action<uint64>([&](uint64 id) { left += std::to_string(id); }));
  first->Stop();
  EXPECT_EQ(Boat::last, "own ");  // inside the call
  ASSERT_TRUE(Play([&] { return !BoatOf(second); }));
  EXPECT_EQ(left, "1");

  bool isLost = false;
  // By the time he is told, he must no longer count as a client.
  second->OnClientDisconnected.Add(Action<uint64>([&](uint64) { isLost = !second->IsClient(); }));
  host->Stop();
  EXPECT_TRUE(Play([&] { return isLost; }));
}

TEST_F(Relay, WhatTheHostSaysBeforeHeGoesIsHeard) {
  constexpr int32 kWords = 1000;  // more than the service answers in one turn
  auto host = Member(), guest = Member();
  host->StartHost("Deck", 2, {});
  ASSERT_TRUE(Play([&] { return host->IsHost(); }));
  guest->StartClient("Deck");
  ASSERT_TRUE(Play([&] { return guest->IsClient(); }));
  int32 heard = 0;
  guest->onProperties = [&](const RelayProperties& changed) { heard = changed.Or("word").number.value_or(0); };
  for (int32 word = 1; word <= kWords; word++) host->SetProperties({{"word", word}});
  // Stop follows at once, with nothing played in between, so all words are still on their way. The
  // last one must arrive before the guest is out.
  host->Stop();
  ASSERT_TRUE(Play([&] { return !guest->IsRunning(); }));
  EXPECT_EQ(heard, kWords);
}

TEST_F(Relay, MembersInStepHearLaterWhatTheServiceHoldsBack) {
  constexpr int32 kLag = 3;
  auto host = Member(), first = Member(), idle = Member();
  host->StartHost("Deck", 3, {});
  ASSERT_TRUE(Play([&] { return host->IsHost(); }));
  first->StartClient("Deck");
  idle->StartClient("Deck");
  ASSERT_TRUE(Play([&] { return host->ConnectedClients().size() == 3 && first->IsClient() && idle->IsClient(); }));
  auto boat = host->Make("Boat")->Get<Boat>();
  boat->Get<RelayObject>()->Spawn(first->LocalClientId());

  // A pace is done when the members present have sent theirs, so both send before either is waited
  // for.
  auto step = [&] {
    const int32 paces = host->Paces();
    host->SendPace();
    first->SendPace();
    return Play([&] { return host->Paces() > paces && first->Paces() > paces; });
  };
  server.HoldBack(kLag);
  host->SendPace();
  first->SendPace();
  // He has sent no pace. If he were still counted, the wait below would never end.
  idle->Stop();  // nobody waits for who has left
  ASSERT_TRUE(Play([&] { return host->Paces() == 1 && first->Paces() == 1; }));
  auto copy = BoatOf(first);
  ASSERT_TRUE(copy);
  // Said after pace 1 and held back by 3, it is due at pace 4: the copy shows 0 at paces 1, 2 and
  // 3, and 90 after the third step.
  boat->course.Set(90);
  for (int32 paces = 1; paces <= kLag; paces++) {
    EXPECT_EQ(copy->course, 0) << paces;
    ASSERT_TRUE(step());
  }
  EXPECT_EQ(copy->course, 90);
}

TEST_F(Relay, NobodyIsThereBeforeTheHostAdmitsHim) {
  auto host = Member(), guest = Member();
  uint64 knocks = 0;
  // With a handler for knocks, a newcomer waits until Admit is called with his id.
  host->onKnock = [&](uint64 id, uint64) { knocks = id; };
  host->StartHost("Deck", 2, {});
  ASSERT_TRUE(Play([&] { return host->IsHost(); }));
  host->Make("Boat")->Get<RelayObject>()->Spawn(RelayManager::kHost);
  guest->StartClient("Deck");
  ASSERT_TRUE(Play([&] { return knocks == 1 && guest->IsClient(); }));
  // After five seconds he still has his seat but sees no objects, and the host doesn't count him.
  // Later he loses the seat.
  World::AdvanceFor(5);
  EXPECT_EQ(host->ConnectedClients().size(), 1u);
  EXPECT_TRUE(guest->IsClient() && guest->Objects().empty());
  EXPECT_TRUE(Play([&] { return !guest->IsRunning(); })) << "he keeps a seat for ever";

  guest->StartClient("Deck");
  // Coming back he gets a new id, 2, so an old knock can't be taken for his.
  ASSERT_TRUE(Play([&] { return knocks == 2; }));
  host->Admit(knocks);
  ASSERT_TRUE(Play([&] { return static_cast<bool>(BoatOf(guest)); }));
  // A NaN in the arguments costs the sender his place, and the call isn't run: the host's boat has
  // heard nothing since its spawn.
  BoatOf(guest)->HornServerRpc("toot", {std::nanf(""), 0, 0});
  EXPECT_TRUE(Play([&] { return host->ConnectedClients().size() == 1; })) << "a place that isn't one";
  EXPECT_EQ(BoatOf(host)->heard, "here:3");
}

TEST(RelayBehaviours, AreDescribedByWhatMembersCanTellEachOther) {
  struct Place {
    float x = 0;
    void Fields(FieldList& f) { f("x", x); }
  };
  struct Plain : RelayBehaviour {
    RelayValue<int32> value{this};
  } plain, again;
  struct Owned : RelayBehaviour {
    RelayValue<int32> value{this, RelayRight::Owner};
  } owned;
  struct Listed : RelayBehaviour {
    RelayList<Place> value{this};
  } listed;
  struct Numbers : RelayBehaviour {
    RelayList<float> value{this};
  } numbers;
  struct Calling : Plain {
    void Horn(int32) {}
    void Calls(RelayCalls& calls) override { calls.Add<&Calling::Horn>(); }
  } calling;
  EXPECT_EQ(plain.Describe(), again.Describe());
  std::set<std::string> all;
  // The five differ in one thing or another: who may write, value or list, what a list holds, and
  // an added call. A set of five means that no two descriptions are equal.
  for (RelayBehaviour* each : std::initializer_list<RelayBehaviour*>{&plain, &owned, &listed, &numbers, &calling})
    all.insert(each->Describe());
  EXPECT_EQ(all.size(), 5u);
}

TEST_F(Relay, TheLobbyShowsRoomsOfItsVersion) {
  auto watcher = Member(), stranger = Member("2"), host = Member(), guest = Member();
  std::vector<std::string> seen;
  // Adds one line for each report of the lobby, such as "Deck1/1,4" for one player of one and
  // level 4. No rooms give an empty line, so the number of lines tells that a report came.
  auto tell = [&seen](const Map<std::string, RelayRoom>& rooms) {
    seen.emplace_back();
    for (auto& [name, room] : rooms)
      seen.back() += name + std::to_string(room.players) + "/" + std::to_string(room.maxPlayers) + "," +
                     std::to_string(room.properties.Or("level").number.value_or(0));
  };
  uint64 build = 0;
  watcher->onBuild = [&build](uint64 heard) { build = heard; };
  watcher->StartLobby(tell);
  ASSERT_TRUE(Play([&] { return seen.size() == 1; }));  // also when there is none
  EXPECT_EQ(build, RoomBuild()) << "a game that fits its server is told to update";
  host->StartHost("Deck", 1, {{"level", 4}});
  ASSERT_TRUE(Play([&] { return host->IsHost() && seen.back() == "Deck1/1,4"; }));

  RelayProperties changed;
  host->onProperties = [&](const RelayProperties& properties) { changed = properties; };
  // The host hears of his own change as well, through the same handler as the others.
  host->SetProperties({{"level", 5}});
  ASSERT_TRUE(Play([&] { return seen.back() == "Deck1/1,5" && changed.contains("level"); }));

  int32 refused = 0;
  // The host alone fills his room of one, and the stranger has another version. Both learn of it
  // as a disconnection.
  for (auto& member : {guest, stranger}) {
    member->OnClientDisconnected.Add(Action<uint64>([&](uint64) { refused++; }));
    member->StartClient("Deck");  // full, and not to be seen
  }
  EXPECT_TRUE(Play([&] { return refused == 2; }));
  host->Stop();
  EXPECT_TRUE(Play([&] { return seen.back().empty(); }));
}

TEST_F(Relay, RoomsAreOfAReasonableSize) {
  auto watcher = Member(), host = Member();
  size_t seen = 0;
  watcher->StartLobby([&seen](auto& rooms) { seen = rooms.size(); });
  const std::string tale(RelayRoom::kLargest, 'a');
  // Too many places, none at all, and a text that fills the limit before its name is counted. Each
  // time the host stops by himself, and the same manager can start again.
  for (auto& [places, about] : {std::pair(1'500'000'000, "short"), {0, "short"}, {2, tale.c_str()}}) {
    host->StartHost("Deck", places, {{"about", RelayProperty(about)}});
    EXPECT_TRUE(Play([&] { return !host->IsRunning(); })) << places;
  }
  host->StartHost("Deck", 2, {{"level", 4}});
  ASSERT_TRUE(Play([&] { return seen == 1; }));
  auto guest = Member();
  guest->StartClient("Deck");
  ASSERT_TRUE(Play([&] { return guest->IsClient() && host->IsHost(); }));
  host->Make("Boat")->Get<RelayObject>()->Spawn(guest->LocalClientId());
  ASSERT_TRUE(Play([&] { return static_cast<bool>(BoatOf(guest)); }));
  // A value that is too long costs its sender the place, while the room goes on.
  BoatOf(guest)->name.Set(std::string(200'000, 'a'));
  EXPECT_TRUE(Play([&] { return host->ConnectedClients().size() == 1; }));
  // Growing too large later ends the room as well: it disappears from the lobby.
  host->SetProperties({{"about", RelayProperty(tale)}});
  EXPECT_TRUE(Play([&] { return seen == 0; }));
}

}  // namespace
