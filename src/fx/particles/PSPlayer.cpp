/*
 * Ties the life of an effect to that of its object: switching it on builds it from the file and
 * plays it, switching it off gives the borrowed systems back. ParticleFile enters these in
 * systems_ through RecordPS, and Recycle empties the list again.
 */
#include "fx/particles/PSPlayer.h"

#include <algorithm>

#include "engine/bundles/AssetBundle.h"
#include "engine/render/Mesh.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Texture.h"
#include "engine/scene/Scenes.h"
#include "fx/particles/PSManager.h"
#include "fx/particles/ParticleFile.h"

void PSPlayer::RefRes4AllPS::Fields(FieldList& f) {
  f("matLst", matLst, Optional)("meshLst", meshLst, Optional)("txLst", txLst, Optional);
  f("tex2DLst", tex2DLst, Optional)("tex3DLst", tex3DLst, Optional)("spriteLst", spriteLst, Optional);
  f("flareLst", flareLst, Optional);
}
void PSPlayer::Fields(FieldList& f) {
  f("refObj", refObj, Optional)("refRes", refRes, Optional)("refData", refData, Optional);
}

Handle<SceneObject> PSPlayer::RefObj4AllPS::Get(int32 number) const {
  // With indexLst 0, 4, 7 the number 4 has place 1 and gives compLst[1]. A negative or unknown
  // number ends up at the list's size and gives null.
  const auto found = number < 0 ? indexLst.end() : std::ranges::find(indexLst, number);
  const auto place = static_cast<size_t>(found - indexLst.begin());
  return place < indexLst.size() && place < compLst.size() ? compLst[place] : nullptr;
}

Handle<ParticleSystem> PSPlayer::GetPS(int32 node) const {
  for (auto& [index, system] : systems_)
    if (index == node) return system;
  if (node >= 0) Console::Error("An effect has no particle system for its node " + std::to_string(node));
  return nullptr;
}

// --- its life ---

void PSPlayer::Awake() { PSManager::Instance()->AddPSPlayer(this); }
void PSPlayer::OnDestroy() {
  if (PSManager::Exists()) PSManager::Instance()->RemovePSPlayer(this);
}

void PSPlayer::OnEnable() {
  Load();
  isRecycled_ = false;
}
void PSPlayer::OnDisable() {
  if (!isRecycled_) Recycle();
}

void PSPlayer::Load() {
  if (!refData) return;
  auto parent = object->Parent();
  ParticleFile(refData->text, *this).Build();
  object->SetParent(parent, false);
  object->ResetLocalPose();
  Play();
}

void PSPlayer::Play() {
  for (auto& system : object->GetAllBelow<ParticleSystem>())
    if (system->main.playOnAwake) system->Play();
}

void PSPlayer::Recycle() {
  if (systems_.empty()) return;
  // The first object stays where it is and the second is the holder. The rest must leave the
  // borrowed systems before those go back, or they would move to the pool with them.
  for (size_t i = 2; i < refObj.compLst.size(); i++)
    if (refObj.compLst[i] && refObj.compLst[1]) refObj.compLst[i]->SetParent(refObj.compLst[1]);
  // The list is emptied first, so another call finds nothing to return.
  for (auto& [node, system] : std::exchange(systems_, {}))
    if (PSManager::Exists()) PSManager::Instance()->Ret(system);
}

void PSPlayer::OnBeforeSwitchScene() {
  // Objects that outlive the scene keep their systems.
  if (isRecycled_ || object->GetScene()->name == "DontDestroyOnLoad") return;
  // Keeps OnDisable from recycling once more.
  isRecycled_ = true;
  Recycle();
}
