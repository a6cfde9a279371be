#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "lang/Map.h"

class RelayObject;

// What a room tells everybody of itself: a number, a text, or a key without a value.
struct RelayProperty {
  std::optional<int32> number;
  std::optional<std::string> text;

  RelayProperty() = default;
  RelayProperty(int32 number) : number(number) {}
  RelayProperty(std::string text) : text(std::move(text)) {}
  bool operator==(const RelayProperty&) const = default;
  void Fields(FieldList& f) { f("number", number)("text", text); }
};
using RelayProperties = Map<std::string, RelayProperty>;

// A room as the lobby lists it.
struct RelayRoom {
  std::string name;
  int32 players = 0, maxPlayers = 0;
  RelayProperties properties;
  void Fields(FieldList& f) { f("name", name)("players", players)("maxPlayers", maxPlayers)("properties", properties); }
};

// One member's way into a room of the relay service. Who makes a room is its host, with id 0, and the room ends with
// him. Everything passes through him: members call the host, the host calls everybody. There is nothing static here:
// one process can be several members.
//
// What comes is delivered once a frame, before other components are updated.
class RelayManager final : public Component {
 public:
  static constexpr uint64 kHost = 0;

  struct Member {
    uint64 id;
    Handle<SceneObject> player;  // his member object
  };

  // Where the service is, and which rooms can be seen: those of the same version.
  std::string address;  // "host:port"
  std::string version;
  std::string nickname;
  std::string memberTemplate;  // made for everybody who comes

  // Each ends what ran before and returns at once; what comes of it is heard below.
  void StartHost(const std::string& room, int32 maxPlayers, const RelayProperties& properties);
  void StartClient(const std::string& room);
  // With all rooms: once after entering, even when there are none, and after every change.
  void StartLobby(Action<const Map<std::string, RelayRoom>&> onRooms);
  // In any role and at any moment, also from inside a call or change that has just come. The callbacks of all its
  // objects have run when it returns, and nothing more is delivered. Raises no event on this side.
  void Stop();

  Event<> OnServerStarted;               // host
  Event<uint64> OnClientConnected;       // host: of everybody else; client: of itself
  Event<uint64> OnClientDisconnected;    // host: of who leaves; client: of itself, when the host is lost or refuses
  Action<RelayProperties> onProperties;  // the room's changed ones

  bool IsHost() const { return isConnected_ && isHost_; }
  bool IsClient() const { return isConnected_; }  // the host is one too
  uint64 LocalClientId() const { return id_; }
  const std::vector<Member>& ConnectedClients() const { return members_; }  // host: all, first himself; client: itself

  void SetProperties(const RelayProperties& properties);  // host only
  void DisconnectClient(uint64 id);                       // host only: sent away

  // Objects that everybody has. The host makes one from its template, writes first values and spawns it.
  Handle<SceneObject> Make(const std::string& name);
  Handle<RelayObject> Find(uint64 objectId) const;
  // What a template of this name consists of. Everybody knows the same ones.
  void AddTemplate(const std::string& name, Action<Handle<SceneObject>> addComponents);

  void Update() override;
  void OnDestroy() override;

 private:
  bool isConnected_ = false, isHost_ = false;
  uint64 id_ = 0;
  std::vector<Member> members_;
};
