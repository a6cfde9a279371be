/*
 * Switches the effects of the world map to match the chapters that the store reports as unlocked,
 * and plays the scene in which the sun rises. ShowWorld and ShowSunAni set resting states and can
 * be called again at will. A "SunUnlock" message starts the routine instead, and its handle in
 * showSunUnlockAni marks it as running: a second message is then ignored, and ShowSunAni keeps the
 * locked picture.
 */
#include "features/chapters/worldmap/WorldmapEffectControl.h"

#include "audio/SoundManager.h"
#include "com/com_role.pb.h"
#include "core/MsgConst.h"
#include "core/QevPlayerPrefs.h"
#include "data/KnownIds.h"
#include "engine/animation/Animation.h"
#include "engine/render/Renderer.h"
#include "features/chapters/worldmap/LevelSelectPanel.h"
#include "features/guide/GuideMgr.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

static constexpr const char* kLoop = "WorldMap_Sunmoon_MoveLoop";
static constexpr const char* kLocked = "WorldMap_Sunmoon_Lock";
static constexpr const char* kRise = "WorldMap_Sunmoon_MoveLoop_ToUnlock";

void WorldmapEffectControl::Start() {
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_ToSceneEditor,
                                           On<&WorldmapEffectControl::SunUnlockEvent>(this));
}
void WorldmapEffectControl::Fields(FieldList& f) {
  f("sunmoonAni", sunmoonAni, Optional)("goUrldWaterFlowEff", goUrldWaterFlowEff, Optional);
  f("goFireHaloEff", goFireHaloEff, Optional)("goDwarfGuangQuanEff", goDwarfGuangQuanEff, Optional);
  f("goSanctuaryFogEff", goSanctuaryFogEff, Optional)("goLightBarrierEff", goLightBarrierEff, Optional);
  f("goRainbowUnlockEff", goRainbowUnlockEff, Optional)("goRainbowLockEff", goRainbowLockEff, Optional);
  f("world_Ember_mesh", world_Ember_mesh, Optional)("emberUnlockAni", emberUnlockAni, Optional);
}

// ---- The sun over the second world

void WorldmapEffectControl::ShowSunAni() {
  constexpr int32 kRingOfSun = 10126;
  isSunHaveShow = true;
  auto store = Store();
  // Until this level is passed on the first difficulty the sun stays locked, and the saved key
  // isn't looked at.
  if (!store->IsInstancePass(kSluicemasterLevel, 1)) return showSunAni(false);
  const std::string key = "ShowNewChapterId" + std::to_string(store->RoleBaseInfo->id());
  auto kept = QevPlayerPrefs::Instance();
  // The rise is still to come if the key saved for this role says so, if the routine runs, or if
  // the guide has reached the sun. The locked picture then stays, as the loop would show the end
  // too early.
  const bool isNew = kept->GetString(key, "") == "2,101;" || showSunUnlockAni ||
                     (GuideMgr::Instance && GuideMgr::Instance->GetCurrentGuideRing() == kRingOfSun);
  // Cleared once read, so without the other two signs the next call shows the loop.
  if (isNew) kept->SetString(key, "");
  showSunAni(!isNew);
}

void WorldmapEffectControl::showSunAni(bool show) {
  SetClip(show ? kLoop : kLocked);
  SetSaturation(show ? 0 : 1);
}

void WorldmapEffectControl::SetClip(const char* clip) {
  if (!sunmoonAni) return;
  sunmoonAni->clip = clip;
  sunmoonAni->Play();
}
void WorldmapEffectControl::SetSaturation(float saturation) {
  if (!world_Ember_mesh) return;
  for (auto& material : world_Ember_mesh->OwnMaterials()) material->SetFloat("_Saturation", saturation);
}
void WorldmapEffectControl::ShowGuideMask(bool show) {
  if (auto panel = GameUIRoots::Get<LevelSelectPanel>()) panel->ShowGuideMask(show);
}

void WorldmapEffectControl::SunUnlockEvent(const Message<MsgConst>& message) {
  auto text = message.data.As<std::string>();
  if (!text || *text != "SunUnlock" || showSunUnlockAni) return;
  // Back to the locked clip first, so that the rise starts from there whatever was shown before.
  showSunAni(false);
  showSunUnlockAni = StartRoutine(ShowSunUnlockAni());
}

// The sun rises over the map. The tutorial waits for the end of it.
Routine WorldmapEffectControl::ShowSunUnlockAni() {
  ShowGuideMask(true);
  AWAIT(Seconds(1));
  // The panel is looked up anew on each call, so this one also reaches a panel opened during the
  // first second.
  ShowGuideMask(true);
  if (emberUnlockAni) {
    emberUnlockAni->Play();
    if (auto state = emberUnlockAni->State()) state->speed = 2.5f;
  }
  AWAIT(Seconds(0.5f));
  SetSaturation(0);
  AWAIT(Seconds(0.5f));
  SetClip(kRise);
  if (auto state = sunmoonAni ? sunmoonAni->State(kRise) : nullptr) state->speed = 2;
  AWAIT(Seconds(0.75f));
  SoundManager::PlaySound(60017);
  AWAIT(Seconds(5));
  // Sent 7.75 seconds after the start (1 + 0.5 + 0.5 + 0.75 + 5); a changed wait above moves it
  // too.
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_FromSceneEditor, 0, "SunUnlock");
  ShowGuideMask(false);
  // From here on another "SunUnlock" can start the scene again.
  showSunUnlockAni = nullptr;
}

// ---- Lands

void WorldmapEffectControl::ShowWorld() {
  auto store = Store();
  const int32 difficulty = store->MapWorld();
  // Difficulty 2 has index 1. A difficulty of 0 would wrap round to a huge index, which the size
  // checks turn away.
  const size_t world = static_cast<size_t>(difficulty - 1);
  auto isOpen = [&](int32 chapter) { return store->IsChapterUnlock(difficulty, chapter); };
  auto showAt = [](const std::vector<Handle<SceneObject>>& list, size_t i, bool on) {
    if (i < list.size()) Show(list[i], on);
  };
  // Chapter 802 holds the water back in the first world alone; on other difficulties it flows at
  // once, and the halo of fire stays off.
  const bool isWaterFree = difficulty != 1 || isOpen(802);
  Show(goUrldWaterFlowEff, isWaterFree);
  Show(goFireHaloEff, !isWaterFree);
  if (difficulty == 1)
    showAt(goDwarfGuangQuanEff, 0, isWaterFree);
  else if (world < goRainbowUnlockEff.size())
    showAt(goDwarfGuangQuanEff, world, true);
  Show(goSanctuaryFogEff, !isOpen(701));
  Show(goLightBarrierEff, !isOpen(502));
  if (world >= goRainbowUnlockEff.size()) return;
  const bool hasRainbow = isOpen(501);
  showAt(goRainbowUnlockEff, world, hasRainbow);
  showAt(goRainbowLockEff, world, !hasRainbow);
}
