/*
 * Small independent components for test scenes, which share no state of their own with one
 * another. Apart from QTETest, which places its hero once in Awake, they work from Update and poll
 * debug buttons, keys or the state of the scene in each frame. HotKeySkill and PlayerAITest also
 * need AppGlobal::m_MainPlayer and do nothing until it exists.
 */
#include "tools/sandbox/TestComponents.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/skill/SkillUseCtrl.h"
#include "com/com_ghost_god.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/common/Geometry.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "engine/audio/AudioEvents.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/render/Solid.h"
#include "engine/scene/Time.h"
#include "lang/Console.h"
#include "level/cameras/CameraCurve.h"
#include "player/ActorCtrl.h"
#include "player/MotionState.h"
#include "player/moves/MoveControl.h"
#include "story/MoviePlayControl.h"
#include "tools/DebugGui.h"

void FloorQualityControl::Update() {
  // Both buttons are called before the test, since a call skipped in a frame would leave that
  // button out of it. If both are pressed, the good floor wins.
  const bool toCheap = DebugGui::Button(Rect{0, 0, 150, 150}, "低版本");
  const bool toGood = DebugGui::Button(Rect{0, 150, 150, 150}, "高版本");
  if (!toCheap && !toGood) return;
  a->SetActive(toGood);
  b->SetActive(!toGood);
}

void MaterialCtrlDebug::Fields(FieldList& f) { f("t", t, Optional)("renders", renders, Optional); }

void MaterialCtrlDebug::updateT(float value) {
  for (auto& renderer : renders)
    for (auto& material : renderer->sharedMaterials) material->SetFloat("_t", value);
}

void HotKeySkill::PressKey_Y() {
  // With the initial values Y plays skills 1 to 4 and then does nothing, because 5 reaches
  // skillCount, until RecoverState sets the counter to 0.
  if (startSkillId >= skillCount || !Input::GetKeyDown('y') || !AppGlobal::m_MainPlayer) return;
  auto skills = AppGlobal::m_MainPlayer->m_ActorCtrl->skillUseCtrl;
  // Returning before the increment means that a key pressed during the cooldown does not skip a
  // skill.
  if (skills->GetCurGOGSkillCDper() > 0) return;
  skills->PlayGhostGodSkill(static_cast<Proto::Com::GhostGodPos>(startSkillId++));
}

void TestScript::Update() {
  const Rect view = AppGlobal::MCamera()->PixelRect();
  Console::Error(std::string(" IsInViewField : ") +
                 (CommonUtil::IsInCameraViewField(object->Position()) ? "True" : "False") +
                 "Camera pixel: " + std::to_string(view.width) + " x " + std::to_string(view.height));
}

void TestComplex::Fields(FieldList& f) {
  f("complexDistance", complexDistance, Optional)("complexLookDelta", complexLookDelta, Optional);
  f("complexEluX", complexEluX, Optional)("complexEluY", complexEluY, Optional)("complexEluZ", complexEluZ, Optional);
}

void TestComplex::Update() {
  const Vector3 place = object->Position();
  auto probe = [&](auto& curve, auto& value) {
    if (!curve) return false;
    currentComplexDistancePosition = curve->GetCurrentTouYinPosition(place);
    value = curve->GetCurrentValue(place);
    return true;
  };
  // The chain stops at the first curve that is set, in this order, whatever its value. With both
  // complexDistance and complexEluX set, only the distance is refreshed.
  probe(complexDistance, currentComplexDistance) || probe(complexLookDelta, currentComplexDeltaPos) ||
      probe(complexEluX, currentXValue) || probe(complexEluY, currentYValue) || probe(complexEluZ, currentZValue);
}

// ---- A path

void PivotHelper::Mark(const Pivots& pivots, Color color) {
  // Marks are pooled: marked_ runs on from the blue call to the red one, and a ball is made only
  // when the pool is too short. Two starts and three bends take marks 0 to 4; with one bend fewer
  // in the next frame, Update hides mark 4.
  for (auto& pivot : pivots) {
    if (marked_ == marks_.size()) {
      auto mark = SceneObject::Create("pivot", object);
      auto& ball = mark->Add<Solid>()->parts.emplace_back();
      ball.form = Form::Ball;
      ball.glow = 0.5f;
      marks_.push_back(mark);
    }
    auto mark = marks_[marked_++];
    constexpr float kDiameter = 0.2f;  // of the pivot's own size
    mark->Get<Solid>()->parts[0].color = color;
    // Marks are children of this object, so the copied position fits only pivots that have the
    // same parent.
    mark->localPosition = pivot->localPosition;
    // Divides out this object's scale, which the mark inherits as its child: a pivot of scale 2
    // and an object of scale 4 give 0.1 here, which is 0.4 in the scene.
    mark->localScale = Vector3::one * (kDiameter * std::abs(pivot->Scale().x) / std::abs(object->Scale().x));
    mark->SetActive(true);
  }
}

void PivotHelper::Update() {
  marked_ = 0;
  Mark(startPivotLst, Color::blue);
  Mark(bezierPivotLst, Color::red);
  for (size_t i = marked_; i < marks_.size(); i++) marks_[i]->SetActive(false);
}

void PivotHelper::OnDisable() {
  for (auto& mark : marks_)
    if (mark) mark->SetActive(false);
}

// ---- Movies

// In a scene that nothing else has started.
Routine TestMovieSubtitle::InitData() {
  if (!DataManager::DataAssetBundle) AWAIT(DataManager::Instance()->InitData());
}

void TestMovieSubtitle::Fields(FieldList& f) {
  f("mControl", mControl, Optional)("movieName", movieName, Optional)("movieSpeed", movieSpeed, Optional);
}

void TestMovieSubtitle::Update() {
  using Gui = DebugGui;
  Gui::TextField(Rect{200, 0, 200, 40}, movieName);
  const bool plays = Gui::Button(Rect{400, 0, 100, 50}, "播放"), pauses = Gui::Button(Rect{500, 0, 100, 50}, "暂停");
  const bool stops = Gui::Button(Rect{600, 0, 100, 50}, "停止"), unloads = Gui::Button(Rect{700, 0, 100, 50}, "卸载");
  Gui::Box(Rect{200, 100, 100, 50}, "播放速度：");
  Gui::TextField(Rect{300, 100, 50, 50}, movieSpeed);
  auto movie = mControl ? mControl->MovieCtrl : nullptr;
  if (!movie) return;
  Gui::Box(Rect{800, 0, 150, 50}, std::to_string(movie->playerCtrl->Position()));
  // Play is called only if the player already has the file of this name. Another name goes to
  // SetFileName instead, with no call of Play in that frame.
  if (plays && movie->playerCtrl->fileName == movieName)
    movie->Play();
  else if (plays)
    movie->SetFileName(movieName);
  if (pauses) movie->Pause();
  if (stops) movie->Stop();
  if (unloads) movie->UnLoad();
  movie->playerCtrl->speed = Ex::ParseFloat(movieSpeed);
}

void PrefabSpawner::Update() {
  // The call of at() throws on an empty list or an index out of range, so the scene must give at
  // least one prefab and a fitting start index.
  nameOfThePrefab = prefabs.at(static_cast<size_t>(index))->name;
  DebugGui::Box(Rect{50, 0, 200, 40}, nameOfThePrefab);
  if (DebugGui::Button(Rect{0, 0, 46, 40}, "<")) ChangePrefabIntex(false);
  if (DebugGui::Button(Rect{254, 0, 46, 40}, ">")) ChangePrefabIntex(true);
  if (Input::GetMouseButtonDown(1)) SpawnPrefab();
}

void PrefabSpawner::SpawnPrefab() const {
  if (auto hit = Physics::Raycast(sceneCamera->ScreenPointToRay(Input::MousePosition()))) {
    auto copy = prefabs.at(static_cast<size_t>(index))->Copy();
    copy->SetPosition(hit->point);
    copy->SetRotation(Quaternion::identity);
  }
}

void PrefabSpawner::ChangePrefabIntex(bool forward) {
  const int32 count = static_cast<int32>(prefabs.size());
  // Going back adds count - 1, since % keeps the sign of a negative number in C++: from index 0 of
  // 3 it is (0 + 2) % 3 = 2.
  index = (index + (forward ? 1 : count - 1)) % count;
}

void QTETest::Fields(FieldList& f) {
  f("MonsterGO", MonsterGO)("HeroGO", HeroGO)("Dummy002", Dummy002)("IsSameforward", IsSameforward, Optional);
}

void QTETest::Awake() {
  HeroGO->SetForward(MonsterGO->Forward() * (IsSameforward ? 1.0f : -1.0f));
  HeroGO->SetPosition(MonsterGO->TransformPoint(Dummy002));
}

static constexpr const char* kSound = "event:/UI/ui_ironman";

void AudioEventTest::Start() { AmbientMem = AudioEvents::Create(kSound); }
void AudioEventTest::OnDestroy() {
  if (AmbientMem) AmbientMem->Release();
}
void AudioEventTest::Update() {
  if (DebugGui::Button(Rect{0, 200, 100, 100}, "test")) SoundManager::PlaySound(kSound);
}

// ---- A hero that strikes at another

void PlayerAITest::Update() {
  if (!player || !player->m_ActorCtrl || !AppGlobal::m_MainPlayer) return;
  curTime += Time::deltaTime;
  const bool isFree =
      player->CurrentMotionState == MotionState::IDLE || player->CurrentMotionState == MotionState::WALKING;
  // The clock runs on while the player is busy, so an overdue move comes in the first free frame.
  if (curTime < interval || !isFree) return;
  curTime = 0;
  if ((player->GetPos() - AppGlobal::m_MainPlayer->GetPos()).Length() > 3)
    Approach();
  else
    Strike();
}

void PlayerAITest::Approach() {
  interval = 2;
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_HeroArriveTargetPos, On<&PlayerAITest::OnArrived>(this));
  player->m_ActorCtrl->_moveCtrl->StraightMove(AppGlobal::m_MainPlayer->GetPos(), 4);
}

void PlayerAITest::OnArrived() {
  MessageDispatcher<MsgConst>::RemoveListener(MsgConst::Msg_HeroArriveTargetPos, On<&PlayerAITest::OnArrived>(this));
  // Skips ahead to the last light attack: after a walk comes one light attack in the next free
  // frame, then the three skills.
  indx = 4;
  interval = 0;
}

// Five light attacks, then the three skills.
void PlayerAITest::Strike() {
  auto skills = player->m_ActorCtrl->skillUseCtrl;
  // Chosen before the switch raises indx, so the wait fits the move made now: 1 s after a light
  // attack, 3 s after a skill.
  interval = indx < 5 ? 1 : 3;
  switch (indx++) {
    case 5: return skills->PlaySkillGrab();
    case 6: return skills->PlaySkillBlock();
    case 7: indx = 0; return skills->PlaySkillHurt();
    default: return skills->PlayLightAttack();
  }
}
