#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "lang/Map.h"

class NetPort;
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
enum class PasswordFit : uint64 { No, Yes, TooEarly };  // after many wrong ones in a row he has to wait
using RelayProperties = Map<std::string, RelayProperty>;

// A room as the lobby lists it.
struct RelayRoom {
  static constexpr int32 kMostPlayers = 10;     // that any mode has seats for
  static constexpr size_t kLargest = 8 * 1024;  // bytes of all that it says; the lobby's list has to fit into a frame
  static constexpr const char* kPassword = "roomPasswordLock";  // the property that only members read as it is
  static constexpr const char* kLocked = "*";                   // what others see of it

  std::string name = {};
  int32 players = 0, maxPlayers = 0;
  RelayProperties properties = {};
  uint64 host = 0;  // his role, as the service knows him
  void Fields(FieldList& f) { f("name", name)("players", players)("maxPlayers", maxPlayers)("properties", properties); }
};

// One member's way into a room of the relay service. Who makes a room is its host, with id 0, and the room ends with
// him. Everything passes through him: members call the host, the host calls everybody. There is nothing static here:
// one process can be several members.
//
// What comes is delivered once a frame, before other components are updated.
class RelayManager final : public Component {
 public:
  RelayManager();
  ~RelayManager() override;

  static constexpr uint64 kHost = 0;

  struct Member {
    uint64 id;
    Handle<SceneObject> player;  // his member object
  };

  // Where the service is, and which rooms can be seen: those of the same version.
  std::string address;  // "host:port"
  std::string version;
  std::string nickname;        // the own role
  std::string token;           // of the login, which proves it
  std::string memberTemplate;  // made for everybody who comes

  // Host: a client knocks who is this role. Nobody is told of him, nor he of anybody, until he is admitted; who waits
  // too long is sent away. Without it everybody comes in.
  Action<uint64, uint64> onKnock;
  void Admit(uint64 id, Action<Handle<SceneObject>> fill = nullptr);  // with the first values of his member object

  Action<uint64> onBuild;  // of the service, once inside; 0: it doesn't say

  // Each ends what ran before and returns at once; what comes of it is heard below.
  void StartHost(const std::string& room, int32 maxPlayers, const RelayProperties& properties);
  void StartClient(const std::string& room, const std::string& password = "");
  // With all rooms: once after entering, even when there are none, and after every change.
  void StartLobby(Action<const Map<std::string, RelayRoom>&> onRooms);
  void Watch(Action<const Map<std::string, RelayRoom>&> onRooms);  // the same from inside a room, which goes on
  // From the lobby, for who has typed it.
  void TryPassword(const std::string& room, const std::string& password, Action<PasswordFit> answered);
  // In any role and at any moment, also from inside a call or change that has just come. The callbacks of all its
  // objects have run when it returns, and nothing more is delivered. Raises no event on this side.
  void Stop();
  void OnLost();  // the line is broken, or nobody answers on it any more

  Event<> OnServerStarted;               // host
  Event<uint64> OnClientConnected;       // host: of everybody else; client: of itself
  Event<uint64> OnClientDisconnected;    // host: of who leaves; client: of itself, when the host is lost or refuses
  Action<RelayProperties> onProperties;  // the room's changed ones

  bool IsHost() const { return isConnected_ && role_ == Role::Host; }
  bool IsClient() const { return isConnected_; }          // the host is one too
  bool IsRunning() const { return role_ != Role::None; }  // in a room or the lobby, or on its way there
  uint64 LocalClientId() const { return id_; }
  const std::vector<Member>& ConnectedClients() const { return members_; }  // in the order in which they came

  void SetProperties(const RelayProperties& properties);  // host only
  void DisconnectClient(uint64 id);                       // host only: sent away
  void SayFight();                                        // a duel begins

  // Objects that everybody has. The host makes one from its template, writes first values and spawns it.
  Handle<SceneObject> Make(const std::string& name);
  Handle<RelayObject> Find(uint64 objectId) const;
  const Map<uint64, Handle<RelayObject>>& Objects() const { return objects_; }
  // What a template of this name consists of. Everybody knows the same ones.
  void AddTemplate(const std::string& name, Action<Handle<SceneObject>> addComponents);

  // For tests that keep members in step: what anybody has sent before has come once all have asked for the same pace.
  void SendPace();
  int32 Paces() const { return paces_; }

  void Update() override;
  void OnDestroy() override { Stop(); }

 private:
  friend class RelayBehaviour;
  friend class RelayObject;
  friend class RelayValueBase;

  enum class Role { None, Host, Client, Lobby };
  struct ValueEntry {
    int32 behaviour = 0, value = 0;
    std::string bytes;
    void Fields(FieldList& f) { f("behaviour", behaviour)("value", value)("bytes", bytes); }
  };
  struct ObjectEntry {  // an object as it comes into being, or values of it
    uint64 object = 0, owner = 0;
    std::string name = {};
    bool destroyWithScene = false;
    std::vector<ValueEntry> values = {};
    void Fields(FieldList& f) {
      f("object", object)("owner", owner)("name", name)("destroyWithScene", destroyWithScene)("values", values);
    }
  };
  struct CallEntry {
    uint64 object = 0;
    int32 behaviour = 0, call = 0;
    std::string arguments;
    void Fields(FieldList& f) { f("object", object)("behaviour", behaviour)("call", call)("arguments", arguments); }
  };
  enum class Entry : int32 { Welcome, Spawn, Despawn, Values, ListAdd, ListClear, Call };

  void Begin(Role role);
  void Receive(int32 kind, std::string_view body);
  void OnJoined(uint64 id);
  void OnCame(uint64 id, uint64 role);
  void TellBuild();
  void OnLeft(uint64 id);

  // To everybody else: the host tells all, or all but one; others tell the host.
  template <class T>
  void Tell(Entry kind, const T& record, uint64 except = kHost);
  template <class T>
  void TellOne(uint64 id, Entry kind, const T& record);
  void Queue(uint64 id, std::string_view entry);
  void SendQueues();
  void FlushValues();

  void Read(uint64 sender, std::string_view entries);
  void ReadEntry(uint64 sender, std::string_view& entries);
  void ReadSpawn(const ObjectEntry& entry);
  void ReadValues(uint64 sender, ObjectEntry entry);
  void ReadList(uint64 sender, Entry kind, const ObjectEntry& entry);
  void ReadCall(uint64 sender, const CallEntry& entry);

  ObjectEntry Describe(const RelayObject& object) const;
  void Spawn(RelayObject& object, uint64 owner, bool destroyWithScene);
  void Enter(RelayObject& object);
  void Forget(RelayObject& object);

  std::unique_ptr<NetPort> port_;
  Role role_ = Role::None;
  bool isConnected_ = false;
  int32 session_ = 0;  // number of the present one: what belongs to an older one isn't delivered
  uint64 id_ = 0, sender_ = 0, lastObject_ = 0;
  int32 paces_ = 0;
  std::optional<uint64> build_;  // of the service, until it is told
  std::vector<Member> members_;
  Map<uint64, double> knocking_;  // since when, s
  Map<std::string, Action<Handle<SceneObject>>> templates_;
  Map<uint64, Handle<RelayObject>> objects_;  // in the order in which they came
  std::vector<Handle<RelayObject>> dirty_;    // with values to be told
  Map<uint64, std::string> queues_;           // by receiver
  Action<const Map<std::string, RelayRoom>&> onRooms_;
  Action<PasswordFit> onTried_;
};
