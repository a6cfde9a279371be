// The same fight on a slow machine as on a fast one.
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/flow/BattleSceneManager.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/scene/Time.h"
#include "fx/AnimCtrl.h"
#include "level/traps/XoqTrapManager.h"
#include "player/MotionState.h"
#include "tests/tools/Sandbox.h"

namespace {

struct FrameRates : Sandbox {
  // Degrees that the view turns while the hand moves the mouse, or holds the stick, for half a second.
  static float Turn(float frame, const char* axis, float value, bool isWay) {
    const auto view = AppGlobal::MainCamera();
    float turned = 0;
    for (float left = 0.5f; left > 0.001f; left -= frame) {
      const float before = view->EulerAngles().y, step = std::min(left, frame);
      Input::cursorLocked = true;
      Input::SetAxis(axis, isWay ? value * step : value);
      World::Advance(step);
      turned += Maths::DeltaAngle(before, view->EulerAngles().y);
    }
    Input::SetAxis(axis, 0);
    World::AdvanceFor(0.2f, frame);
    return turned;
  }

  static float SlowMotion(float frame) {
    BattleSceneManager::Instance()->WitchTime(AppGlobal::m_MainPlayer, 0.3f, 2);
    const double begin = Time::unscaledTime;
    while (Hero().Un_deltatime > 0) World::Advance(frame);
    return static_cast<float>(Time::unscaledTime - begin);
  }

  // Degrees between his way and his gaze, soon after he has been turned round.
  static float Askew(float frame) {
    const auto hero = AppGlobal::m_MainPlayer;
    Input::SetKey('s', true);
    World::AdvanceFor(0.35f, frame);
    const Vector3 before = hero->GetPos();
    World::Advance(frame);
    Input::SetKey('s', false);
    return Vector3::Angle(hero->m_EntityGo->Forward(), (hero->GetPos() - before).Flat());
  }

  // How often a geyser that comes three times strikes who stands there.
  static int32 Strikes(float frame, Handle<XoqTrapItem> geyser) {
    int32 strikes = 0;
    geyser->StartTrap();
    for (float left = 9; left > 0; left -= frame) {
      AppGlobal::m_MainPlayer->SetPosition(geyser->object->Position(), Vector3::forward);
      Hero().SetHp(Hero().HpMax());
      World::Advance(frame);
      strikes += Hero().Hp() < Hero().HpMax();
    }
    return strikes;
  }
};

TEST_F(FrameRates, GiveTheSameFight) {
  SendFoesAway();
  auto traps = SceneObject::Create("traps")->Add<XoqTrapManager>();
  traps->LoadXML("/data/xml/SceneDatas/Sluice01/New XoqTrapManager.xml");
  const auto geyser = traps->object->Find("v1")->Get<XoqTrapItem>();
  for (float rate : {20, 30, 60, 72}) {
    const float frame = 1 / rate;
    EXPECT_NEAR(Turn(frame, "Mouse X", 40, true), 53, 1) << rate;
    EXPECT_NEAR(Turn(frame, "GamePad_Right_Axis_X", 1, false), 48, 1) << rate;
    BattleSceneManager::Instance()->WitchTime(AppGlobal::m_MainPlayer, 0.3f, 2);
    EXPECT_NEAR(Turn(frame, "Mouse X", 40, true), 53, 1) << rate << ", in slow motion";
    EXPECT_LT(Askew(frame), 10) << rate << ", in slow motion";
    EXPECT_NEAR(SlowMotion(frame), 1.95f, 0.06f) << rate;
    EXPECT_EQ(Strikes(frame, geyser), 3) << rate;
  }
}

TEST_F(FrameRates, LetFoesWalkEvenly) {
  Scene()->CreateEnermy(2005, 3000, false, false, 1);
  World::AdvanceFor(0.2f);
  const auto foe = Scene()->curMonster;
  AppGlobal::m_MainPlayer->mGlobalStrValue["struck"] = "1";  // foes don't wait for his first blow
  const auto walks = [&] { return foe->CurAnimCtrl()->NowAnimName() == "walk"; };
  foe->SetPosition(AppGlobal::m_MainPlayer->GetPos() + Vector3{0, 0, 7}, Vector3::back);
  for (int frames = 0; frames < 300 && !walks(); frames++) World::Advance(1 / 60.0f);
  World::AdvanceFor(0.1f);
  int32 steps = 0;
  for (Vector3 before = foe->GetPos(); steps < 70 && walks(); steps++, before = foe->GetPos()) {
    World::Advance(1 / 60.0f);
    if (walks()) EXPECT_GT(Vector3::Distance(foe->GetPos(), before), 0.03f) << "step " << steps;
  }
  EXPECT_GT(steps, 40);  // more than a round of his movement
}

}  // namespace
