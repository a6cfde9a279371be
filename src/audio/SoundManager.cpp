/*
 * Loads sound banks and decides from where the scene is heard. InitAudioSystem sets up the
 * listener and then loads the banks of a shipped list; for a level, GetPreLoadCommBGMBankFiles
 * names the banks in the form that LoadBanks takes. There is one listener, on sound_point, which
 * is moved from parent to parent instead of being made anew. While soundListenerToCam is set,
 * Update turns it with the camera.
 */
#include "audio/SoundManager.h"

#include <algorithm>

#include "app/AppGlobal.h"
#include "app/patch/PatchManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "core/Logger.h"
#include "data/DataManager.h"
#include "data/data_scene_cfg.pb.h"
#include "data/data_soundCfg.pb.h"
#include "engine/audio/AudioEmitter.h"
#include "engine/files/Files.h"
#include "engine/scene/Device.h"
#include "engine/scene/Time.h"
#include "engine/web/WebRequest.h"
#include "lang/Text.h"

// --- banks ---

// The list as a file that can be read: the shipped content may lie inside a package.
static std::optional<std::string> Unpack(const std::string& name) {
  auto request = WebRequest::Get("file://" + Device::streamingPath + "/AudioBank/" + name);
  request->mayBeFile = true;
  request->Send();
  if (request->HasFailed()) {
    Console::Error("The list of banks " + name + " can't be read: " + request->error);
    return std::nullopt;
  }
  const std::string path = CommonVariable::PERSISTENT_DATA_PATH() + "/" + name;
  Guard("a copy of the list of banks", [&] { ReplaceFile(path, request->data); });  // the disk may be full
  // The text comes from the request, not from the copy on disk. An empty list is thus still a
  // list, unlike nullopt for a failed read.
  return request->data;
}

Routine SoundManager::InitAudioSystem() {
  Logger::Log(LoggerChannel::APP_INIT_CHANNEL, "The audio system starts at ", Time::RealtimeSinceStartup());
  auto manager = Instance();
  manager->m_BGMInstance = {};
  manager->m_last_eBGMTypes.clear();
  manager->m_Audio_Snapshots = manager->Add<AudioEmitter>();
  SetSoundListenerPoint();
  manager->sound_point3D = SceneObject::Create("SoundPoint3D", manager->object);
  AWAIT(AudioBankPreLoad("Audio_bank_PreLoad.txt"));
  Logger::Log(LoggerChannel::APP_INIT_CHANNEL, "The audio system is ready at ", Time::RealtimeSinceStartup());
  // The listener, as long as it hangs under this object, moves along with it.
  manager->object->SetPosition({1000, 1000, 1000});
}

Routine SoundManager::AudioBankPreLoad(std::string listFile) {
  const auto list = Unpack(listFile);
  if (!list) co_return;
  auto banks = Split(*list, '\n');
  if (banks.back().empty()) banks.pop_back();  // behind the last line
  for (size_t i = 0; i < banks.size(); i++) {
    LoadBank(std::string(Trim(banks[i])));
    // The first bank shows 40, the fortieth 79, and later ones stay there.
    PatchManager::Instance()->OnIncreaseLoadingProgressBar(std::min(40 + static_cast<int32>(i), 79));
    AWAIT(NextFrame());
  }
}

void SoundManager::LoadBank(const std::string& bank) {
  // A blank name is passed over and a bank that can't be loaded is only logged, so the rest of a
  // list still loads.
  if (!bank.empty() && !AudioEvents::LoadBank(bank)) Console::Info("There is no bank " + bank);
}

// The names are taken by value, since the routine goes on over several frames and the caller's
// list may be gone by then.
Routine SoundManager::LoadBanks(std::vector<std::string> banks) {
  for (auto& bank : banks) {
    LoadBank(bank);
    AWAIT(NextFrame());
  }
}

std::vector<std::string> SoundManager::GetPreLoadCommBGMBankFiles(int32 levelId) {
  auto data = DataManager::Instance();
  auto scene = data->GetLevelCfg(levelId);
  auto missing = [] {
    Logger::Log(LoggerChannel::APP_INIT_CHANNEL, "No music is configured for level ", AppGlobal::nLevelID);
  };
  auto ids = [](const std::string& text) {
    auto parts = Split(text, ';');
    std::erase(parts, "");
    return parts;
  };
  // Only the first three ids count as music: "11;12;13;14" with "20" as the other sound gives 11,
  // 12, 13 and 20. One or two are logged but still used. Sounds that share a bank name it
  // repeatedly.
  auto sounds = ids(scene->bgm_ids());
  if (!scene->bgm_ids().empty() && sounds.size() <= 2) missing();
  if (sounds.size() > 3) sounds.resize(3);
  for (auto& id : ids(scene->other_sound_ids())) sounds.push_back(id);

  std::vector<std::string> banks;
  for (auto& id : sounds)
    if (auto sound = data->GetSound(ParseNumber<int32>(id).value_or(0)))
      banks.push_back(sound->audio_bank());
    else
      missing();
  return banks;
}

// --- who hears ---

static void PutUnder(Handle<SceneObject> point, Handle<SceneObject> parent) {
  point->SetParent(parent, false);
  point->ResetLocalPose();
}

void SoundManager::SetSoundListenerPoint() {
  auto manager = Instance();
  if (!manager->sound_point) {
    manager->sound_point = SceneObject::Create("SoundPoint");
    manager->m_Audio_Listener = manager->sound_point->Add<AudioListener>();
  }
  PutUnder(manager->sound_point, manager->object);
  StopAllSound();
}

Handle<AudioListener> SoundManager::AddSoundListener(Handle<SceneObject> target, Vector3 place) {
  if (!target) return nullptr;
  auto manager = Instance();
  if (!manager->sound_point) SetSoundListenerPoint();
  PutUnder(manager->sound_point, target);
  // After PutUnder, which resets the local pose and would wipe the place.
  manager->sound_point->localPosition = place;
  manager->soundListenerToCam = false;
  return manager->m_Audio_Listener;
}

void SoundManager::AddSoundListenerToHero() {
  if (!AppGlobal::m_MainPlayer) return;
  AddSoundListener(AppGlobal::m_MainPlayer->GetTransform(), {0, 1.65f, 0});
  // Set last, because AddSoundListener clears it. The hero gives the position, the camera the
  // direction.
  Instance()->soundListenerToCam = true;
}

void SoundManager::Update() {
  if (!soundListenerToCam || !sound_point) return;
  // Without a camera the listener's rotation is left as it is.
  if (auto camera = AppGlobal::MainCamera()) sound_point->SetRotation(camera->Rotation());
}
