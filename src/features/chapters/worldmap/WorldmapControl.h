#pragma once
#include <string>
#include <vector>

#include "core/MessageDispatcher.h"
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class Camera;
class ChapterLevelMap;
class LevelSelectPanel;
class PostProcessProfile;
class PostProcessVolume;
class TimelineDirector;
class WorldMapAudioManager;
class WorldMapProperty;
class WorldmapEffectControl;
enum class MsgConst : int32;

// The world map between the city and its levels. It is part of the city's scene, has a camera of its own, and is on
// while levels are chosen. The three difficulties are three worlds with the same places.
class WorldmapControl final : public Component {
 public:
  static inline Handle<WorldmapControl> Instance;  // absent where there is no map
  static constexpr float kWorldSize = 1;           // of the camera's view before a world; smaller is nearer

  // ---- What the scene gives. Lists go by world, from 1.
  Handle<Camera> animaCam;
  Handle<SceneObject> worldTre;   // all of it
  Handle<SceneObject> worldInfo;  // below it the places, by their paths in the table
  Handle<WorldMapAudioManager> audioManager;
  Handle<WorldmapEffectControl> effectControl;
  std::vector<Handle<SceneObject>> sprites, WorldEff, lightEff;
  Handle<PostProcessVolume> ppv;
  std::vector<Handle<PostProcessProfile>> ppp;  // the fourth is the city's
  Handle<TimelineDirector> timeLine;            // one world turns into another
  float info_fadein_time = 0.8f, info_fadeout_time = 0.4f;
  float fadein_time = 1.5f, fadeout_time = 0.4f;  // of a chapter's map
  Vector2 midPoint{0.5f, 0.5f};
  float disMax = 0.70710678f;  // of a chapter from the middle, to be chosen by a pinch
  float distanceCompensation = 1;

  std::vector<Handle<WorldMapProperty>> worldProp, chapterProp;
  Handle<RoutineRun> moveCamera;  // while it is there, hardly anything else begins
  bool isChapterMap = false;      // the camera is before a chapter, or on its way there
  Handle<WorldMapProperty> cur_chapter;
  Handle<ChapterLevelMap> cur_map;
  Handle<LevelSelectPanel> Lsp();

  // ---- Worlds
  void setWorldMapState(bool isShow);
  void ShowWorld();  // of the present difficulty
  void UpdateChapter();
  void BackToMainCity();
  void ShowInfo(bool show, bool immediate);
  void HideChapterInfo(bool state);
  void ChangeBackSize();
  void SetTimeLineActivity(bool activity);

  // ---- The camera (WorldMapCamera.cpp)
  void ClickMap(int32 chapterId, bool immediate, bool isGuide);
  void ClickMap(Handle<WorldMapProperty> node, bool immediate, bool isGuide);
  void ClickMap(Handle<SceneObject> target, bool immediate, bool isGuide);
  void MoveToTarget(Handle<SceneObject> target, bool immediate, bool isGuide);
  void MoveToAll(bool change, bool immediate, bool isGuide, Action<> back);  // change: another world comes then
  bool CheckCameraMove(int32 chapterId);                                     // it is away from the chapter
  void CurChapterMapKickback();

  // ---- Chapters (WorldMapChapters.cpp)
  void ClickChapter(Handle<WorldMapProperty> node);
  void ClickChapter(int32 id);
  void OpenChapterScreen(int32 id);
  void ClickToChapterMap(int32 id, bool immediate);
  void MoveToChapterMap(Handle<WorldMapProperty> node, bool immediate);
  void ShowChapterMap(bool show, bool immediate);
  void LeaveChapterMap(bool immediate);
  void OnClickLeaveChapterMap(Handle<SceneObject> clicked);
  bool CheckChapterMap();  // enters the one nearest to the middle

  void Awake() override;
  void Start() override;
  void Update() override;
  void OnDestroy() override;
  void Fields(FieldList& f) override;

 private:
  using Msg = const Message<MsgConst>&;

  void updateWorldMapName();
  Routine ShowInfoFade(bool show);

  void Move(Routine routine);
  void TakePose(const SceneObject& target, float size);
  bool IsAt(const SceneObject& target, float size) const;
  void Step(const SceneObject& target, float size, float share);
  void EndMove(const Action<>& back);
  Routine CameraMove(Handle<SceneObject> target, float size, bool immediate, bool isGuide, Action<> back);
  Routine CameraMoveToAll(bool change, bool immediate, bool isGuide, Action<> back);
  Routine CameraAndMapMove(Handle<WorldMapProperty> target, float size, bool show, Action<> end_back);
  Routine CameraKickback();
  void PinMap(const WorldMapProperty& node);

  Routine ClickToChapterMap(Handle<WorldMapProperty> node);
  void Enter(Handle<WorldMapProperty> node);
  void OnChapterReached();
  void ShowChapterTips();
  void TakeChapterMap(Handle<SceneObject> loaded, bool immediate);
  void SelectTab(int32 chapter);  // 0: none

  void OnMsg_MoveCamera(Msg message);
  void OnMsg_ClickLevel(Msg message);
  void OnMsg_ClickChangeWorld() { ShowWorld(); }
  void OnMsg_LanguageWordsSwitch() { updateWorldMapName(); }
  void Tap(Vector2 place);
  void TapLand(Handle<WorldMapProperty> chapter);
  bool IsOverButton(Vector2 place) const;

  std::vector<Vector3> per;  // size of each background for a view of 1
  Handle<LevelSelectPanel> lsp;
  Handle<RoutineRun> showInfoFade;
  Handle<RoutineRun> toChapter_;  // once the map of the last one has faded
  Vector2 downPos;
  bool isPressed = false;  // there, on no button
  int32 mapLoads_ = 0;     // only the last one that was asked for is shown
};
