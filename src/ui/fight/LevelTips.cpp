// What the player is told of the level: its name, whether the hero is strong enough, its clock, who comes.
#include "app/GameAppStateManager.h"
#include "battle/flow/Pauses.h"
#include "core/common/Widgets.h"
#include "cs/cs_instance.pb.h"
#include "data/Language.h"
#include "data/data_battle_rating.pb.h"
#include "data/data_boss_warning.pb.h"
#include "data/data_instance.pb.h"
#include "engine/render/Texture.h"
#include "engine/scene/Time.h"
#include "features/chapters/SceneHintTexCtrl.h"
#include "features/chapters/worldmap/FightLevelTips.h"
#include "net/NetDataMgr.h"
#include "ui/Pictures.h"
#include "ui/UISuspendTextMgr.h"
#include "ui/bars/MonsterHpBarManager.h"
#include "ui/fight/Parts.h"
#include "ui/widgets/FitScreen.h"

using namespace fight;

// ---- Clock

void FightUICommonPanel::LevelStart() {
  // Zeroed here and not in LevelEnd, so the length of the last level can still be read until the
  // next one starts.
  type1Time = 0;
  start1 = true;
}
void FightUICommonPanel::LevelEnd() {
  start1 = false;
  // BackWorld reports playtime as the length of the fight, so it has to be written before that
  // summary goes out. LevelEnd may come again after PlayerDead: type1Time isn't cleared, so a
  // second call doesn't write zero.
  if (GameUIRoots::Instance) GameUIRoots::Instance->playtime = type1Time;
}
void FightUICommonPanel::PlayerDead() {
  LevelEnd();
  control->helpBtn->SetActive(false);  // nobody would find him still fighting
  SoundManager::StopAllSound();
}

// ---- Is the hero strong enough?

static Ptr<Data::BattleRating> Rating() {
  auto store = Store();
  const int32 needed = store->GetInstBattleLevel(store->RoleJobId());
  // Null tells the callers that there is nothing to warn of. If 500 is needed, a fight level of
  // 500 gives null, and 499 is looked up in the table.
  if (store->FightLevel() >= needed) return nullptr;
  return DataManager::Instance()->GetBattleRantingInfo(store->FightLevel(), needed);
}

void FightUICommonPanel::CheckBattleLevelState() {
  auto icon = control->battleLevelTipIcon;
  if (!icon) return;
  auto rating = Rating();
  if (!rating) return icon->object->SetActive(false);
  // A ratio of 99 still warns and 100 doesn't. ShowBattleLevelTips tests the same limit the other
  // way round, so the two have to change together.
  if (rating->damage_ratio() <= 99) showBattleLevelTip();
}

void FightUICommonPanel::showBattleLevelTip() {
  auto icon = control->battleLevelTipIcon->object;
  icon->SetActive(true);
  CommonUtil::SetUIEffectRenderQueue(control->goBLvEffRoot, control->battleLevelTipIcon, 1, true);
  control->lbBattleLevelTip->object->SetActive(true);
  BindClick(icon, On<&FightUICommonPanel::ShowBattleLevelTips>(this));
  icon->localPosition = control->BLTipDownPos->localPosition;  // films shrink all three to nothing
  icon->localScale = control->BLTipDownPos->localScale;
  // Started last, as the tweens in it set out from the lower place and size given just above.
  StartRoutine(moveBattleLevelTip());
}

// Once it has been in view for 10 s: the film that a level opens with may last as long.
Routine FightUICommonPanel::moveBattleLevelTip() {
  // Only frames with EnableUI take time off, and they do so by the unscaled clock, so slowed or
  // stopped time doesn't prolong it. If a film of 6 s hides the UI after 4 s of view, left stays
  // at 6 meanwhile and the text goes after 16 s.
  for (float left = 10; left > 0; left -= FightUICommonControl::EnableUI ? Time::unscaledDeltaTime : 0)
    AWAIT(NextFrame());
  control->lbBattleLevelTip->object->SetActive(false);
  auto icon = control->battleLevelTipIcon->object;
  auto place = control->BLTipUpPos;
  // Both tweens take 1.5 s, so that the icon reaches its upper place and its final size together.
  PositionTween::Begin(icon, 1.5f, place->localPosition);
  ScaleTween::Begin(icon, 1.5f, place->localScale);
}

void FightUICommonPanel::ShowBattleLevelTips() {
  // The rating is worked out anew at the click, as it may have changed since the icon came up. The
  // text is hidden as well, because a click within the first 10 s finds it still beside the icon.
  if (auto rating = Rating(); !rating || rating->damage_ratio() > 99) {  // better cores on his skills have helped
    control->lbBattleLevelTip->object->SetActive(false);
    return control->battleLevelTipIcon->object->SetActive(false);
  }
  // The tips are filled in post because Get has to find the opened screen first. The lambda
  // captures nothing and reads level and rating from the store when it runs.
  GameUIRoots::Open<FightLevelTips>({.post = [] {
    auto store = Store();
    auto level = DataManager::Instance()->GetInstByIdByDiff(store->InstEnterId(), store->LevelDif());
    GameUIRoots::Get<FightLevelTips>()->ShowNormalTips(GetUIText(level->lv_name()),
                                                       store->GetInstBattleLevel(store->RoleJobId()), Rating());
  }});
}

// ---- Name of the place, once a level

void FightUICommonPanel::SceneIntroInit() {
  const auto type = DataManager::Instance()->GetCurrentInstType();
  if (type == Proto::CS::IT_Tower || type == Proto::CS::IT_EndlessCloister ||
      GameAppStateManager::IsIn(GameAppState::BattlePVP))
    return;
  LoadTemplate("Prefab/UI/$LoadingScreen/scene_intro/SceneHintTex_Info/SceneHintTex.prefab", this,
               [this](Handle<SceneObject> asset) {
                 auto store = Store();
                 auto picture = asset->Copy(GameUIRoots::Instance->fixedLayoutPopDialog);
                 if (auto name = picture->Get<SceneHintTexCtrl>())
                   name->UpdataUI(store->InstEnterId(), store->LevelDif());
                 // The copy hangs under GameUIRoots and not under this panel, so it has to remove
                 // itself once its fade is done.
                 if (auto fade = picture->GetBelow<AlphaTween>(true))
                   fade->onFinished.Add(Action<>(picture, [picture] { Destroy(picture); }));
                 SoundManager::PlayUISound(UISoundID::LevelName);
                 // Set only when the template has arrived. OnMsg_ShowSceneIntro looks at it and
                 // starts no introduction for modes that returned above.
                 bLoadSceneText = true;
               });
}

void FightUICommonPanel::OnMsg_ShowSceneIntro() {
  // The listener goes before anything else, so the introduction is started by one message at most.
  MessageDispatcher<MsgConst>::RemoveListener(MsgConst::Msg_ShowSceneIntro);
  if (bLoadSceneText) StartRoutine(delayShowSceneIntro());
}

Routine FightUICommonPanel::delayShowSceneIntro() {
  // The text appears 2 s after the message, stands for 5 s and begins to fade at 7 s. Enabling the
  // tween is what starts the fade, so it has to lie disabled on the root until then.
  AWAIT(Seconds(2));
  control->mSceneIntroTexRoot->SetActive(true);
  AWAIT(Seconds(5));
  if (auto fade = control->mSceneIntroTexRoot->GetBelow<AlphaTween>(true))
    fade->SetEnabled(true);
  else
    Console::Error("The introduction of the scene has no fade");
}

// ---- A boss comes: the fight holds its breath

void FightUICommonPanel::PlayWarning(const std::string& warningId, int32 soundId) {
  // Kept in a field because the sound is played only when the background has loaded, in
  // ShowWarning. There 0 means a warning without sound.
  warningSound = soundId;
  auto row = DataManager::Instance()->GetBossWarningByID(warningId);
  if (!row) return;
  auto show = [](Handle<Sprite> sprite, const std::string& picture, Vector3 place) {
    // Size and place are set once the switch is done, since MakePixelPerfect takes its measure
    // from the picture that the sprite then has.
    CommonUtil::PictureSwitch(sprite, picture, Action<>(sprite, [sprite, place] {
                                sprite->MakePixelPerfect();
                                sprite->object->localPosition = place;
                              }));
  };
  show(control->spWarningName, row->boss_name(), Vector3(row->name_pos_x(), row->name_pos_y()));
  show(control->spWarningAbility, row->boss_ability(), Vector3(row->ability_pos_x(), row->ability_pos_y()));
  // The fight is held only from the moment this picture is there. If what was loaded is no
  // Texture, neither sound nor pause follows.
  ResourceManager::Instance()->LoadTexture("Prefab/UI/" + row->boss_bg() + ".png",
                                           ResLoadDelegate(this, [this](Shared<ResLoadParams>, Handle<Object> loaded) {
                                             if (auto picture = loaded.As<Texture>()) ShowWarning(picture);
                                           }));
}

// In real time: whoever pauses the fight meanwhile may wait for this to end. It ends with the panel, too.
static Routine Warn(Handle<SceneObject> picture) {
  // Binds picture, stopped time and held timers to the life of the routine. When it ends or is
  // destroyed early, the destructor hides the picture first, then timers and time are released in
  // that order. Whether there is company is asked once for the timers, but in each frame for the
  // refusal text.
  struct Warning {
    Handle<SceneObject> picture;
    Held<StopTime> time{true};
    Held<PauseMonsters> timers{!HasCompany()};  // the hero's other shape would wear off meanwhile
    ~Warning() { Show(picture, false); }
  } const warning{picture};
  Show(picture, true);
  constexpr double kLength = 3.3;  // s
  // A fixed deadline rather than a sum of frames: begun at 20.0 s, it ends with the first frame at
  // 23.3 s or later.
  for (const double end = Time::unscaledTime + kLength; Time::unscaledTime < end;) {
    if (!HasCompany()) UISuspendTextMgr::Drop();  // who goes on pressing is refused: that would lie over it
    AWAIT(NextFrame());
  }
}

void FightUICommonPanel::ShowWarning(Handle<Texture> picture) {
  control->warningBG->mainTexture = picture;
  if (warningSound != 0) SoundManager::PlaySound(warningSound);
  StartRoutine(Warn(control->warning));
}

// ---- Invaders, countdowns, greed

void FightUICommonPanel::ShowInvadeTip(float delTime) {
  control->invadeTip->SetActive(true);
  // The tip stands for delTime, then gives way to the countdown. timeInvide gets its 5 only at
  // that change, so the wait takes nothing off it. The delayed part holds control alone and
  // doesn't touch the panel.
  control->Invoke(Action<>(control,
                           [c = control] {
                             c->invadeTip->SetActive(false);
                             c->invadeTime->SetActive(true);
                             c->timeInvide = 5;
                           }),
                  delTime);
}

void FightUICommonPanel::SetTipInfo(const std::string& ctx, float time) { control->lbTimeInfo->SetText(ctx); }

void FightUICommonPanel::ShowGreedTipInfo(bool show) {
  if (control->goGreedTipInfo->ActiveSelf() == show) return;
  // Placed before it is shown, so that it doesn't appear for a moment where the last fight had it.
  // Calls that change nothing have returned above.
  if (show) UpdateGreedTipInfo(MonsterHpBarManager::Instance()->IsInBoss());
  control->goGreedTipInfo->SetActive(show);
}

void FightUICommonPanel::UpdateGreedTipInfo(bool isInBoss) {
  if (!control->fitScreenWidget) return;
  // Beside a boss's bar, since his gauges and marks lie below it.
  const int32 side = isInBoss ? 470 : 0, top = isInBoss ? -52 : -43;
  // The box is 130 wide and 34 high, measured from the top middle of the screen. Beside a boss's
  // bar it reaches from 405 to 535 across and from -86 to -52 in height, otherwise from -65 to 65
  // and from -77 to -43.
  Tie(control->goGreedTipInfo->Get<Widget>(), control->fitScreenWidget->object, {0.5f, side - 65}, {0.5f, side + 65},
      {1, top - 34}, {1, top});
}
