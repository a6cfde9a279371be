/*
 * Carries speech between the members of the game's room over a relay connection beside the game's
 * own. Update works out each frame which voice room is wanted; Enter switches to it, Restart drops
 * the connection and takes the present key, and Try joins or hosts until the connection runs.
 * Speech goes from the microphone through Speak to this client's VoiceMember, on to the host, and
 * from him to the others' speakers. Awake must come first, as it makes voice_, recorder_ and
 * permission_, which the other methods rely on.
 */
#include "audio/RelayVoiceNetwork.h"

#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "audio/VoiceSpeakers.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "engine/audio/Voice.h"
#include "engine/platform/Microphone.h"
#include "engine/scene/Time.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkUserData.h"
#include "features/settings/GameSystemSetting.h"
#include "net/NetDataMgr.h"
#include "net/relay/RelayBehaviour.h"
#include "net/relay/RelayManager.h"
#include "ui/SmallWords.h"

namespace {

// A member of the voice room, as everybody there has him.
class VoiceMember final : public RelayBehaviour {
 public:
  RelayValue<std::string> nickName{this};  // his role, as the service knows him
  RelayValue<bool> isMuted{this, true, RelayRight::Owner};

  void Calls(RelayCalls& calls) override { calls.Add<&VoiceMember::SayServerRpc, &VoiceMember::HearClientRpc>(); }
  // Speech takes two hops. A member's call goes to the host; there SentToHost answers false and
  // HearClientRpc is called, which spreads the piece to all and reads it aloud except at the one
  // who spoke.
  void SayServerRpc(const std::string& speech) {
    if (!SentToHost<&VoiceMember::SayServerRpc>(speech)) HearClientRpc(speech);
  }
  void HearClientRpc(const std::string& speech) {
    if (!SentToAll<&VoiceMember::HearClientRpc>(speech) && !IsOwner()) Get<VoiceSpeaker>()->speech->Read(speech);
  }

  // The speaker needs its player before anything else, because Show uses it and also runs on each
  // change of isMuted. The host names himself here; the others get their names in onKnock.
  void OnNetworkSpawn() override {
    auto player = MakeShared<VoicePlayer>();
    player->actorNumber = static_cast<int32>(OwnerClientId());
    Get<VoiceSpeaker>()->player = player;
    isMuted.OnChanged.Add(On<&VoiceMember::Show>(this));
    if (IsOwner() && IsHost()) nickName.Set(std::to_string(Store()->roleId));
    if (IsOwner()) isMuted.Set(!RelayVoiceNetwork::Instance()->IsMicrophoneOpen());
    Introduce();
  }

 private:
  void Introduce() {
    object->name = Get<VoiceSpeaker>()->player->nickName = nickName;
    if (!IsOwner()) MessageDispatcher<UIMsg>::SendMessage(UIMsg::HandleJoinVoiceRoom, 0, nickName.Value());
    Show();
  }
  void Show() {
    auto speaker = Get<VoiceSpeaker>();
    isMuted ? VoicePlayerEx::Mute(*speaker->player) : VoicePlayerEx::Unmute(*speaker->player);
    for (auto& each : std::vector(SpeakerNet::All())) each->OnPlayerPropertiesUpdate(*speaker->player);
  }
};

Handle<VoiceMember> OwnMember(const RelayManager& voice) {
  for (auto& member : voice.ConnectedClients())
    if (member.id == voice.LocalClientId()) return member.player->Get<VoiceMember>();
  return nullptr;
}

}  // namespace

void RelayVoiceNetwork::Awake() {
  MonoSingleton::Awake();
  Scenes::KeepAcrossLoads(object);
  recorder_ = object->Add<VoiceRecorder>();
  permission_ = object->Add<MicrophonePermission>();
  voice_ = object->Add<RelayManager>();
  voice_->memberTemplate = "VoiceMember";
  voice_->AddTemplate("VoiceMember", [](Handle<SceneObject> member) {
    member->Add<VoiceSpeaker>();
    member->Add<SpeakerNet>();
    member->Add<VoiceMember>();
  });
  // The role that a client knocks with becomes his nickName, written by the side that admits him.
  // GetSpeakerByName looks for that text, so role 1234 is found as "1234".
  voice_->onKnock = [voice = voice_](uint64 client, uint64 role) {
    voice->Admit(client,
                 [role](auto member) { member->template Get<VoiceMember>()->nickName.Set(std::to_string(role)); });
  };
}

// Only members of the game's room know it: the service neither lists the voice room to anybody else nor lets him in.
static std::string Key() {
  auto host = GameNetPortal::Host();
  return host ? host->VoiceKey.Value() : "";
}

bool RelayVoiceNetwork::InRoom() const { return voice_->IsClient(); }

// ---- Along with the others

void RelayVoiceNetwork::Update() {
  auto game = GameNetPortal::Instance()->NetManager();
  auto property = MultiplayManager::Instance()->RoomProperty;
  const bool isWanted = !hasLeft_ && game->IsClient() && property && !Key().empty();
  const std::string there = isWanted ? "voice_" + property->RoomName : "";
  // Leaving is always possible, entering only while following: with isFollowing_ false an empty
  // name still ends the present room, but from outside a room "voice_7" is not entered.
  if (there != room_ && (there.empty() || isFollowing_)) Enter(there);
  if (!room_.empty() && key_ != Key()) Restart();  // somebody has left who knows the old one
  isInRoom_ = InRoom();
  Balance();
  Speak();
  if (room_.empty() || voice_->IsRunning()) return;
  // Unscaled time, so that a paused or slowed game still reconnects.
  untilNextTry_ -= Time::unscaledDeltaTime;
  if (untilNextTry_ <= 0) Try();
}

bool RelayVoiceNetwork::ConnectAndJoinRoom() {
  if (!GameNetPortal::Instance()->NetManager()->IsClient()) return false;
  hasLeft_ = false;
  isFollowing_ = true;
  return true;
}

void RelayVoiceNetwork::Restart() {
  voice_->Stop();
  key_ = Key();
  triesAsHost_ = false;
  untilNextTry_ = 0;
}

void RelayVoiceNetwork::Enter(const std::string& room) {
  room_ = room;
  // Each room begins with the team's sound on, whatever the player chose in the last one. Outside
  // it is off, and Balance then sets the speakers to 0.
  isTeamSoundOpen_ = !room.empty();
  Restart();
  if (room.empty()) return;
  permission_->CheckPermissionAndAutoStart();
  CancelInvoke();
  auto tell = [this] {
    if (!room_.empty()) Tip("uiAutoJoinVoiceRoom");
  };
  Invoke(Action<>(this, tell), 1);
}

void RelayVoiceNetwork::Speak() {
  auto& microphone = Microphone::Get();
  microphone.isOn = isInRoom_ && IsMicrophoneOpen() && permission_->HasPermission();
  // The buffer is emptied even when nothing may be sent. Otherwise what was said with the
  // microphone closed would go out once it opens.
  const auto heard = std::exchange(microphone.heard, {});
  if (!microphone.isOn) return;
  for (auto& piece : speech_.Write(heard)) OwnMember(*voice_)->SayServerRpc(piece);
}

// The room is there, or somebody has to make it. It ends with him, and the next one does.
void RelayVoiceNetwork::Try() {
  auto game = GameNetPortal::Instance()->NetManager();
  voice_->address = game->address;
  voice_->version = game->version + " voice " + key_;
  voice_->nickname = game->nickname;
  voice_->token = ProxyUser::Instance()->Token;  // his password may have changed since he entered
  // The old value decides: after Restart the first try joins, the second hosts, the third joins
  // again, with half a second or more between them.
  if (std::exchange(triesAsHost_, !triesAsHost_))
    voice_->StartHost(room_, RelayRoom::kMostPlayers, {});
  else
    voice_->StartClient(room_);
  untilNextTry_ = 0.5f;
}

// ---- Who is heard

Handle<VoiceSpeaker> RelayVoiceNetwork::GetSpeakerByName(const std::string& name) const {
  if (name.empty()) return nullptr;
  for (auto& each : SpeakerNet::All()) {
    auto speaker = each->Get<VoiceSpeaker>();
    if (speaker && speaker->player && speaker->player->nickName == name) return speaker;
  }
  return nullptr;
}

bool RelayVoiceNetwork::IsMicrophoneOpen() const { return recorder_->transmits; }
void RelayVoiceNetwork::SetIsMicrophoneOpen(bool isOpen) { recorder_->transmits = isOpen; }

// Two states change together: transmits lets Speak send, isMuted tells the others.
// SetIsMicrophoneOpen changes only the first, which OnNetworkSpawn publishes on joining.
void RelayVoiceNetwork::OnSetMicrophoneEnabled(bool flag) {
  if (!InRoom()) return;
  SetIsMicrophoneOpen(flag);
  OwnMember(*voice_)->isMuted.Set(!flag);
}

void RelayVoiceNetwork::OnSetTeamSoundEnabled(bool flag) {
  if (!InRoom()) return;
  isTeamSoundOpen_ = flag;
}

// The game is quieter while somebody may speak.
void RelayVoiceNetwork::Balance() {
  constexpr int32 kQuiet = 8;  // of 100
  for (auto& each : SpeakerNet::All()) each->Get<VoiceSpeaker>()->volume = isTeamSoundOpen_ ? 1 : 0;
  auto isOpen = [](auto& each) { return !each->GetMutedState(); };
  const bool isTalk =
      isInRoom_ && (IsMicrophoneOpen() || (isTeamSoundOpen_ && std::ranges::any_of(SpeakerNet::All(), isOpen)));
  // Acts only when the answer changes, so the reduction isn't asked for again every frame.
  if (std::exchange(isTalk_, isTalk) == isTalk) return;
  if (isTalk)
    AppGlobal::GameSetting()->BalanceSoundVoiceReduce(kQuiet);
  else
    AppGlobal::GameSetting()->BalanceSoundVoiceBack();
}
