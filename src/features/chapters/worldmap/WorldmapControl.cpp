/*
 * Runs the world map: finds its places in the scene by the paths in the tables, shows the parts of
 * the present world, fades the marks of the chapters, and turns taps and tutorial messages into
 * camera moves or an opened chapter. Start fills the lists of places before anything uses them and
 * leaves the map switched off; setWorldMapState then turns it on and off. Whether a chapter's
 * object is active, as UpdateChapter decides, serves the other methods as the sign that it is
 * open. A set moveCamera keeps the tutorial from starting another move.
 */
#include "features/chapters/worldmap/WorldmapControl.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "core/MsgConst.h"
#include "core/common/SceneSearch.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_instance.pb.h"
#include "data/data_instance_worldmap.pb.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/PostProcessing.h"
#include "engine/scene/Device.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Time.h"
#include "engine/timeline/TimelineDirector.h"
#include "engine/ui/EventCamera.h"
#include "engine/ui/Sprite.h"
#include "features/chapters/worldmap/ChapterLevelMap.h"
#include "features/chapters/worldmap/LevelSelectPanel.h"
#include "features/chapters/worldmap/WorldMapAudioManager.h"
#include "features/chapters/worldmap/WorldMapProperty.h"
#include "features/chapters/worldmap/WorldmapEffectControl.h"
#include "features/settings/GameSystemSetting.h"
#include "fx/post/DepthAndColorRT.h"
#include "fx/scene/MainCameraFixResolution.h"
#include "lang/Numbers.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"
#include "ui/UISuspendTextMgr.h"

using MapType = WorldMapProperty::MapType;

static constexpr int32 kNodes = 31;           // the layer of its places
static constexpr int32 kHiddenChapter = 803;  // never shown
static constexpr size_t kCityProfile = 3;

Handle<LevelSelectPanel> WorldmapControl::Lsp() {
  // setWorldMapState clears the handle, so the panel is looked up anew after each opening or
  // closing. Code that has tested Lsp() may use lsp directly.
  if (!lsp) lsp = GameUIRoots::Get<LevelSelectPanel>();
  return lsp;
}

void WorldmapControl::Awake() {
  Instance = this;
  if (!ppv)
    if (auto volume = CommonUtil::Find("Post-process Volume")) ppv = volume->Get<PostProcessVolume>();
  // The scene's own lights replace the listed ones; their order below the parent gives the world
  // each belongs to.
  lightEff.clear();
  if (auto lights = CommonUtil::Find("Dynamic/World/Light"))
    for (SceneObject* light : lights->Children()) lightEff.push_back(light);
}

void WorldmapControl::Start() {
  // Taken while sprites and camera still have the sizes the scene gave them: a scale of 3 at a
  // view of 1.5 is kept as 2.
  for (auto& sprite : sprites) per.push_back(sprite->localScale / animaCam->orthographicSize);
  updateWorldMapName();
  // Needs chapterProp, which updateWorldMapName has just filled.
  UpdateChapter();
  effectControl->ShowSunAni();
  setWorldMapState(false);
  using Bus = MessageDispatcher<MsgConst>;
  Bus::AddListener(MsgConst::Msg_WorldMapZoom, On<&WorldmapControl::OnMsg_MoveCamera>(this));
  Bus::AddListener(MsgConst::Msg_WorldMapClickLevel, On<&WorldmapControl::OnMsg_ClickLevel>(this));
  Bus::AddListener(MsgConst::Msg_ChangeWorldSignal, On<&WorldmapControl::OnMsg_ClickChangeWorld>(this));
  Bus::AddListener(MsgConst::Msg_LanguageWordsSwitch, On<&WorldmapControl::OnMsg_LanguageWordsSwitch>(this));
}

void WorldmapControl::OnDestroy() { BackToMainCity(); }

void WorldmapControl::Fields(FieldList& f) {
  f("animaCam", animaCam)("worldTre", worldTre)("worldInfo", worldInfo)("audioManager", audioManager);
  f("effectControl", effectControl)("sprites", sprites, Optional)("WorldEff", WorldEff, Optional);
  f("lightEff", lightEff, Optional)("ppv", ppv, Optional)("ppp", ppp, Optional)("timeLine", timeLine);
  f("info_fadein_time", info_fadein_time, Optional)("info_fadeout_time", info_fadeout_time, Optional);
  f("fadein_time", fadein_time, Optional)("fadeout_time", fadeout_time, Optional)("midPoint", midPoint, Optional);
  f("disMax", disMax, Optional)("distanceCompensation", distanceCompensation, Optional);
}

// ---- Places

template <class T>
static void AddOnce(std::vector<T>& list, const T& item) {
  // The places are gone through again after a change of language and must not be listed twice.
  if (!Has(list, item)) list.push_back(item);
}

// Again after a change of the language.
void WorldmapControl::updateWorldMapName() {
  auto tables = DataManager::Instance();
  for (auto& [path, id] : tables->GetAllWorldPath()) {
    auto root = worldInfo->FindBelow(path);
    auto top = root ? root->FindBelow("Chapters") : nullptr;
    auto world = top ? top->Get<WorldMapProperty>() : nullptr;
    // A world without its place in the scene ends the whole walk, whereas a chapter without one is
    // only skipped.
    if (!world) return;
    AddOnce(worldProp, world);
    world->SetInfo(tables->GetWorldName(path));
    world->mapType = MapType::Chapter;
    world->object->SetActive(false);
    world->worldID = id;
    if (world->audioPoint) world->audioPoint->worldID = id;
    Rows<Data::InstanceWorldmap> rows;
    tables->GetAllChapterData(path, rows);
    for (auto row : rows) {
      auto place = root->FindBelow(row->chapter_path());
      auto chapter = place ? place->Get<WorldMapProperty>() : nullptr;
      if (!chapter) continue;
      chapter->SetInfo(GetUIText(row->chapter_name()));
      chapter->mapType = MapType::Level;
      // Tap tells a place from the land around it by this layer.
      place->layer = kNodes;
      chapter->worldID = row->world_id();
      chapter->chapterID = row->chapter_id();
      chapter->show_world = row->show_world() == 1;
      if (chapter->audioPoint) chapter->audioPoint->worldID = row->world_id();
      AddOnce(chapterProp, chapter);
    }
  }
}

void WorldmapControl::UpdateChapter() {
  auto store = Store();
  for (auto& chapter : chapterProp)
    chapter->object->SetActive(chapter->show_world && chapter->chapterID != kHiddenChapter &&
                               store->IsChapterUnlock(store->MapWorld(), chapter->chapterID));
}

void WorldmapControl::HideChapterInfo(bool state) {
  // True switches on every chapter, locked ones too; UpdateChapter sorts them out again.
  for (auto& chapter : chapterProp) chapter->object->SetActive(state);
}

// ---- Worlds

static void ShowAt(const std::vector<Handle<SceneObject>>& list, size_t i, bool on) {
  // The lists may differ in length, so a world without an entry is passed over.
  if (i < list.size()) Show(list[i], on);
}

void WorldmapControl::ShowWorld() {
  // Worlds count from 1 and the lists from 0: world 2 has index 1.
  const size_t world = static_cast<size_t>(Store()->MapWorld() - 1);
  for (size_t i = 0; i < WorldEff.size(); i++) {
    // WorldEff alone tells whether another world is still on, so its light and background have to
    // be switched together with it. The present world is always gone through, since BackToMainCity
    // puts out the lights but leaves WorldEff as it is.
    if (i != world && !WorldEff[i]->ActiveSelf()) continue;
    for (auto* list : {&lightEff, &WorldEff, &sprites}) ShowAt(*list, i, i == world);
    // Only after the background is on, because ChangeBackSize leaves inactive ones alone.
    if (i == world) ChangeBackSize();
  }
  if (ppv && world < ppp.size()) ppv->profile = ppp[world];
  effectControl->ShowWorld();
}

void WorldmapControl::ChangeBackSize() {
  for (size_t i = 0; i < per.size(); i++)
    if (sprites[i]->ActiveSelf()) sprites[i]->localScale = per[i] * animaCam->orthographicSize;
}

void WorldmapControl::BackToMainCity() {
  if (ppv && ppp.size() > kCityProfile) ppv->profile = ppp[kCityProfile];
  for (auto& light : lightEff) Show(light, false);
  TittleBar::PopCloseNoClick(On<&WorldmapControl::OnClickLeaveChapterMap>(this));  // it stays when the page has gone
}

void WorldmapControl::SetTimeLineActivity(bool activity) { timeLine->object->SetActive(activity); }

void WorldmapControl::setWorldMapState(bool isShow) {
  worldTre->SetActive(isShow);
  effectControl->ShowSun();
  animaCam->SetEnabled(isShow);
  // Dropped at every switch, so that Lsp() asks for the panel again.
  lsp = nullptr;
  if (isShow) {
    audioManager->AudioStart();
    // The map does the hearing while it is shown; on closing, the hero takes over again.
    audioManager->listener = SoundManager::AddSoundListener(audioManager->object);
  } else {
    audioManager->AudioMute();
    SoundManager::AddSoundListenerToHero();
  }
  auto scene = AppGlobal::MainCamera();
  auto sceneSize = scene ? scene->Get<MainCameraFixResolution>() : nullptr;
  if (isShow && sceneSize) sceneSize->DisableRt();
  auto ownSize = animaCam->object->GetOrAdd<MainCameraFixResolution>();
  if (DepthAndColorRT::IsInUse()) animaCam->object->GetOrAdd<DepthAndColorRT>();
  if (isShow) return;
  // The handles are emptied as well as stopped: a moveCamera left behind would make
  // OnMsg_MoveCamera ignore every later request.
  for (auto* way : {&toChapter_, &moveCamera}) StopRoutine(std::exchange(*way, nullptr));
  isChapterMap = false;
  cur_chapter = nullptr;
  ownSize->DisableRt();
  auto setting = AppGlobal::GameSetting();
  // Opening called DisableRt on the scene's camera, so the player's resolution is applied anew for
  // the city.
  setting->applyScreenResolutionSettingByHeight(setting->GetSetting(GameSystemSetting::Resolution));
}

// ---- Names and marks of the places

void WorldmapControl::ShowInfo(bool show, bool immediate) {
  if (immediate) {
    // The immediate way switches the parents of the worlds on or off and leaves the alpha of the
    // chapters alone.
    for (auto& world : worldProp) Show(world->object->Parent(), show);
    return;
  }
  // Two fades at once would write different alphas to the same marks.
  StopRoutine(showInfoFade);
  showInfoFade = StartRoutine(ShowInfoFade(show));
  worldTre->SetRotation({});
}

static std::vector<Handle<WorldMapProperty>> Seen(const std::vector<Handle<WorldMapProperty>>& chapters) {
  // Gathered afresh at each step of a fade, because chapters can be switched on or off while it
  // waits for the next frame.
  std::vector<Handle<WorldMapProperty>> seen;
  for (auto& chapter : chapters)
    if (chapter->object->ActiveInHierarchy()) seen.push_back(chapter);
  return seen;
}

Routine WorldmapControl::ShowInfoFade(bool show) {
  constexpr auto isFaint = [](float alpha) { return alpha < 1; };
  constexpr auto isSeen = [](float alpha) { return alpha > 0; };
  if (show) {
    AWAIT(Seconds(0.2f));
    // A fade out that was stopped halfway has left canCheck false.
    for (auto& chapter : Seen(chapterProp)) chapter->canCheck = true;
    for (float alpha = 0; alpha <= 1;) {
      alpha += Time::deltaTime / info_fadein_time;
      // Marks already at full alpha are left out, so they don't vanish and come back.
      for (auto& chapter : Seen(chapterProp)) chapter->SetAlpha(alpha, isFaint);
      AWAIT(NextFrame());
    }
    // The last step may overshoot: with 0.8 s and frames of 0.3 s alpha goes 0.375, 0.75, 1.125,
    // and is brought back to 1 here.
    for (auto& chapter : Seen(chapterProp)) chapter->SetAlpha(1, isSeen);
  } else {
    // Places that are fading away take no taps, and their mark of selection goes at once.
    for (auto& chapter : Seen(chapterProp))
      if (std::exchange(chapter->canCheck, false)) Show(chapter->select, false);
    for (float alpha = 1; alpha >= 0;) {
      alpha -= Time::deltaTime / info_fadeout_time;
      for (auto& chapter : Seen(chapterProp)) chapter->SetAlpha(alpha, isSeen);
      AWAIT(NextFrame());
    }
    for (auto& chapter : Seen(chapterProp)) {
      chapter->canCheck = true;
      chapter->SetAlpha(0, isSeen);
    }
  }
  showInfoFade = nullptr;
}

// ---- What the tutorial asks for

void WorldmapControl::OnMsg_ClickLevel(Msg message) {
  if (auto node = message.data.As<WorldMapProperty>()) ClickChapter(node);
}

// Nothing or "0": all worlds; a number: a chapter; otherwise a path of a world.
void WorldmapControl::OnMsg_MoveCamera(Msg message) {
  // A request that comes during a move is dropped, not kept for later.
  if (!Lsp() || moveCamera) return;
  auto text = message.data.As<std::string>();
  const std::string wanted = text ? *text : "";
  if (wanted.empty() || wanted == "0") {
    if (isChapterMap) {
      TittleBar::PopCloseNoClick();
      LeaveChapterMap(true);
    }
    return MoveToAll(false, false, true, nullptr);
  }
  const auto chapter = ParseNumber<int32>(wanted);
  Handle<SceneObject> land;
  if (!chapter && DataManager::Instance()->GetWorldData(wanted)) land = worldTre->FindBelow(wanted);
  if (!chapter && !land) return;
  for (auto& node : chapterProp) {
    // A number is compared with the chapter's id, a path with the land it leads to. Chapters
    // without a camera point can't be shown and are passed over.
    if (!node->camPoint || (chapter ? node->chapterID != *chapter : node->chapterArea != land)) continue;
    // An open chapter is clicked as a place; for a locked one the camera only goes to its point.
    if (node->object->ActiveInHierarchy()) return ClickMap(node, false, true);
    return ClickMap(node->camPoint, false, true);
  }
}

// ---- Clicks and taps

// The land is always as high as the display, while the levels on it belong to a page, which follows its width. They
// were placed on 16:9; on a high display all of them in sight matter more than their places.
static Vector3 LandByPage() {
  // A height of 0 counts as 1 to avoid dividing by zero.
  const float shape = static_cast<float>(Display::width) / static_cast<float>(std::max(Display::height, 1));
  // 16:9 gives 1 and 4:3 gives 4/3, the upper limit; 21:9 would give about 0.76 and is held at
  // 0.8.
  return Vector3::one * std::clamp(16 / 9.0f / shape, 0.8f, 4 / 3.0f);
}

void WorldmapControl::Update() {
  // Done before the return below, since a chapter's map is seen just when taps on the world are
  // ignored.
  if (cur_map) cur_map->object->Parent()->localScale = LandByPage();
  if (!animaCam->Enabled() || isChapterMap || (Lsp() && lsp->inLevel)) return;
  // A finger may slip by 2 pixels: a way of (1, 1) gives 2 and is a tap, one of (2, 1) gives 5 and
  // is a drag.
  constexpr float kStill = 4;  // pixels, squared
  const Vector2 place = Input::MousePosition();
  if (Input::GetMouseButtonDown(0)) {
    downPos = place;
    isPressed = !IsOverButton(place);  // the click that closes a window doesn't mean the land behind it
  }
  // The press is used up by the release, whatever comes of it. One that began on a button leaves
  // isPressed false and never becomes a tap.
  if (!Input::GetMouseButtonUp(0) || !std::exchange(isPressed, false)) return;
  if ((lsp && lsp->isChange) || (place - downPos).SqrLength() > kStill || IsOverButton(place)) return;
  Tap(place);
}

// On a window above the map all places count as one.
bool WorldmapControl::IsOverButton(Vector2 place) const {
  auto camera = EventCamera::Main();
  if (!camera) return false;
  const auto top = EventCamera::Pick(place);
  // Something of the interface that doesn't belong to the level panel lies on top, so the whole
  // display is taken.
  if (top && top->layer == Layers::kUI && lsp && !top->IsChildOf(lsp->mPanelRoot)) return true;
  return std::ranges::any_of(Physics::RaycastAll(camera->ScreenPointToRay(place)), [](const RaycastHit& hit) {
    auto& touched = *hit.collider->object;
    // A picture without a click of its own lets the tap through to the map.
    return touched.layer == Layers::kUI && touched.Get<Sprite>() && HaveBindClick(hit.collider->object);
  });
}

void WorldmapControl::Tap(Vector2 place) {
  constexpr float kFar = 1000;
  if (auto hit = Physics::Raycast(animaCam->ScreenPointToRay(place), kFar)) {
    auto touched = hit->collider->object;
    auto node = touched->Get<WorldMapProperty>();
    if (touched->layer == kNodes) {
      // A world moves the camera, a chapter opens; neither happens while ShowInfoFade has canCheck
      // switched off.
      if (node && node->canCheck && node->mapType == MapType::Chapter) ClickMap(node, false, false);
      if (node && node->canCheck && node->mapType == MapType::Level) {
        SoundManager::PlayUISound(UISoundID::WorldMapGo);
        ClickChapter(node);
      }
    } else {
      auto liesHere = [&](auto& one) { return touched->IsChildOf(one->chapterArea); };  // houses stand on it
      auto chapter = std::ranges::find_if(chapterProp,
                                          [&](auto& one) { return liesHere(one) && one->object->ActiveInHierarchy(); });
      // Several chapters may share a land. An open one is preferred, and a locked one is taken
      // only if there is none, so that TapLand can tell its condition.
      if (chapter == chapterProp.end()) chapter = std::ranges::find_if(chapterProp, liesHere);
      if (chapter != chapterProp.end()) TapLand(*chapter);
    }
  }
  SoundManager::PlayUISound(UISoundID::ClickWoldTree);
}

// Lands have their names, and something to click, once they are open. One that isn't says what opens it.
void WorldmapControl::TapLand(Handle<WorldMapProperty> chapter) {
  if (chapter->object->ActiveInHierarchy()) return ClickMap(chapter, false, false);
  // The condition is that of the chapter's first level; without levels there is nothing to tell.
  const auto levels = DataManager::Instance()->GetInstanceChapterByChapterId(chapter->chapterID);
  if (levels.empty()) return;
  UISuspendTextMgr::PushCommonTipText(DataManager::Instance()->GetPreInstancesTips(levels[0]->pre_instance_id()),
                                      false);
}
