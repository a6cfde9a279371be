/*
 * Leads the player through the tutorial step by step, from rows of the guide table. Check runs
 * five times a second: it fetches a step if there is none, lets FollowPlayer move to a
 * neighbouring one, and has UpdateGuide run the method for the step's type while bNewGuide is set.
 * Steps that can't be done yet leave that flag set and are tried again; others go on with
 * CheckNextGuideStep or wait for an event such as the end of a dialogue. ClearGuide takes away
 * what a step has put up and must run while mCurrentGuideData still names that step, because
 * timers are found by its id.
 */
#include "features/guide/GuideMgr.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/GameRunner.h"
#include "app/loading/LoadingPanel.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/Heroes.h"
#include "com/com_area.pb.h"
#include "content/ResourceManager.h"
#include "core/Logger.h"
#include "core/MsgConst.h"
#include "core/TimerBehaviour.h"
#include "core/common/SceneSearch.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_guide.pb.h"
#include "data/data_npc_property.pb.h"
#include "data/data_plotdialog_binary.pb.h"
#include "engine/scene/Time.h"
#include "engine/ui/Widgets.h"
#include "features/city/CityAreas.h"
#include "features/city/NPCFuncScreen.h"
#include "features/draws/DrawCardPanel.h"
#include "features/guide/GuideTypes.h"
#include "lang/Text.h"
#include "level/XoqComplexLevelConfig.h"
#include "net/NetDataMgr.h"
#include "net/send/Roles.h"
#include "player/input/CustomInputManager.h"
#include "player/input/InputManager.h"
#include "player/moves/MoveControl.h"
#include "story/CameraDragCtrl.h"
#include "story/MoviePlayScreen.h"
#include "story/PlotManager.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/fight/FightUICommonPanel.h"

using enum GuideType;
using Bus = MessageDispatcher<MsgConst>;

namespace {

// The first place of a group of the level's file, if there is one.
Handle<SceneObject> PlaceOf(const std::string& group) {
  auto places = XoqComplexLevelConfig::Instance()->GetGroupPosByID(Ex::ParseInt(group));
  // Null for an unknown or empty group; callers take that as not there yet or not to be found.
  return places.empty() ? nullptr : places[0];
}

// The state alone isn't enough: it can be MainCity while the scene is still loading.
bool IsCityThere() { return GameAppStateManager::IsIn(GameAppState::MainCity) && GameRunner::MainCityLoadFinish(); }

}  // namespace

// ---- Life

void GuideMgr::Start() {
  // In the debug model the tutorial stays off, and none of the buttons or messages below are
  // bound.
  if (DataManager::Instance()->CheckDebugModel()) return EnableGuide(false);
  EnableGuide(true);
  if (!mBtnCloneParent)
    Logger::Error(LoggerChannel::APP_INIT_CHANNEL, "The tutorial has no place for copies of buttons");
  else {
    // The listeners sit on the parent of the copies and stay there, while the copies come and go
    // with the steps.
    auto listener = EventListener::Of(mBtnCloneParent->object);
    listener->onClick.Add(On<&GuideMgr::OnAddEventClick>(this));
    listener->onPress.Add(On<&GuideMgr::OnAddEventPress>(this));
  }
  BindClick(spMask, On<&GuideMgr::OnClickedMask>(this));
  BindClick(passRemainButtonYes, On<&GuideMgr::OnClickedPassRemainStepsYes>(this));
  BindClick(passRemainButtonNo, On<&GuideMgr::OnClickedPassRemainStepsNo>(this));
  Bus::AddListener(MsgConst::Msg_NavMoveEnd, On<&GuideMgr::_naveMoveEnd>(this));
  // A switch of language and a change of input both alter the words of a step, so both write its
  // text anew.
  Bus::AddListener(MsgConst::Msg_LanguageWordsSwitch, On<&GuideMgr::WriteText>(this));
  CustomInputManager::Instance()->OnChange.Add(On<&GuideMgr::WriteText>(this));
  SetTxt(passRemainStepsText, GetUIText("GuideDesc998"));
}

void GuideMgr::OnEnable() {
  if (haveLoadLightEff) return;
  constexpr const char* kFinger = "arts/effect/$2d_prefeb/$Common/$guide/UI_Finger_01_eff.prefab";
  // Loading may finish after this object is gone, hence the handle. The flag is tested again
  // because the object can be enabled a second time before the first load is back, which would add
  // the finger twice.
  ResourceManager::Instance()->LoadResource(kFinger, [self = Handle(this)](auto, Handle<Object> loaded) {
    if (!self || self->haveLoadLightEff) return;
    auto finger = loaded.As<SceneObject>();
    if (!finger) return Console::Error(std::string(kFinger) + " was not found");
    AddChild(self->lightEffTween->object, finger);
    AddChild(self->arrowEffTween->object, finger);
    self->haveLoadLightEff = true;
  });
}

void GuideMgr::EnableGuide(bool enable) {
  Console::Info(enable ? "The tutorial is on" : "The tutorial is off");
  // Ends the repeated Check of an earlier call, so that enabling again doesn't leave two of them
  // running.
  CancelInvoke();
  StopAllRoutines();
  if (enable) {
    Bus::AddListener(MsgConst::UIGuideNotifyEventStart, On<&GuideMgr::EventStart>(this));
    Bus::AddListener(MsgConst::UIGuideNotifyEventEnd, On<&GuideMgr::EventEnd>(this));
  } else {
    Bus::RemoveListener(MsgConst::UIGuideNotifyEventStart, On<&GuideMgr::EventStart>(this));
    Bus::RemoveListener(MsgConst::UIGuideNotifyEventEnd, On<&GuideMgr::EventEnd>(this));
  }
  SetEnabled(enable);
  if (enable) InvokeRepeating(On<&GuideMgr::Check>(this), 0.2f, 0.2f);
}

// ---- The step that runs

GuideType GuideMgr::Type() const { return static_cast<GuideType>(mCurrentGuideData->guide_type()); }
// The click steps are the ones FollowPlayer may leave or return to.
bool GuideMgr::EndsByClick(const Data::Guide& row) {
  return row.guide_finish_type() == static_cast<int32>(GuideEndType::GuideEndType_Click);
}
// What the city says isn't said in a fight: a friend may begin one meanwhile.
bool GuideMgr::WaitsForCity() const {
  // The first step of the ring decides for all of them: if it starts on entering the city, the
  // ring's NpcOnly steps wait until the city is there.
  auto first = DataManager::Instance()->GetGuideInfoById(mCurrentGuideData->ring(), 1);
  return Type() == GuideType_NpcOnly && first && !IsCityThere() &&
         first->guide_start_type() == static_cast<int32>(GuideStartType::GuideStartType_Enter_MainCity);
}
// Timers of a step carry its id as their key, so ClearGuide can remove them without holding on to
// them.
std::string GuideMgr::TimerKey() const { return std::to_string(mCurrentGuideData->guide_id()); }

void GuideMgr::Check() {
  // Tracking is off unless this check gets as far as the switch at the end, so nothing follows a
  // target during a pause or without a step.
  trackLightPosition = trackArrowPosition = trackLight3DPosition = false;
  if (!bEnableGuide) return;
  if (!mCurrentGuideData) {
    // SetCurrentGuideData may find nothing to do, so the step is tested again before it is used.
    SetCurrentGuideData();
    if (mCurrentGuideData) UpdateGuide();
    return;
  }
  // The player has left the city meanwhile, say: the step waits until its button is there again.
  if ((mGoClone && !mGoCtrl && mBtnCloneParent->object->ActiveSelf()) || (!bNewGuide && WaitsForCity())) ClearGuide();
  // nextAt_ holds the step back until that moment, in unscaled time, so a slowed or stopped game
  // doesn't lengthen the pause.
  if (Time::unscaledTime < nextAt_) return;
  // True at the first check after a pause only: the mask goes, and the time is set to 0 so that
  // this isn't done again.
  if (std::exchange(nextAt_, 0) > 0) Show(spMask, false);
  // This can change the step or leave none, which is why mCurrentGuideData is tested anew after
  // it.
  FollowPlayer();
  if (mCurrentGuideData && bNewGuide) UpdateGuide();
  if (!mCurrentGuideData) return Console::Info("The tutorial has no step");
  switch (Type()) {
    case GuideType_ShowLight:
    case GuideType_PressAnyKeyContinue: trackLightPosition = true; break;
    case GuideType_BagItemDataId:
    case GuideType_ArrowAndNpc:
    case GuideType_SoucoreBagItemId:
    case GuideType_RuneBagItemId:
    case GuideType_StrengBagItemId: trackArrowPosition = true; break;
    case GuideType_LightWorldMapPoint: trackLight3DPosition = true; break;
    default: break;
  }
}

// Who closes what a step has led him to is led there again, and who has gone on by himself is led on from there.
void GuideMgr::FollowPlayer() {
  const auto now = mCurrentGuideData;
  // Steps that end in another way don't depend on a button being seen, so they are left alone.
  if (!EndsByClick(*now)) return;
  if (isLeft_ && Store()->CheckGuideFinish(now->ring())) {  // he has learnt it elsewhere
    ClearGuide();
    // The ring is reset after ClearGuide and before the next choice, so that the choice no longer
    // starts from the ring already learnt.
    Store()->CurrentGuide.CurrentRing = 0;
    return SetCurrentGuideData();
  }
  const bool isHidden = mGoCtrl && !mGoCtrl->ActiveInHierarchy();
  // With a target found, the step stays while that is active and uncovered. With none found yet,
  // it stays if its button can be seen.
  if (mGoCtrl ? !isHidden && !IsTargetCovered() : IsButtonSeen(*now)) return;
  // At step 3 this looks at step 4 first, then at step 2, and takes the first whose button is
  // seen. Going back also needs a hidden target or isLeft_, so a target that is merely covered
  // doesn't throw the player back.
  for (int32 way : {1, -1}) {
    auto row = DataManager::Instance()->GetGuideInfoById(now->ring(), now->step() + way);
    if (!row || !EndsByClick(*row) || !IsButtonSeen(*row) || (way < 0 && !isHidden && !isLeft_)) continue;
    ClearGuide();
    Store()->ChangeGuideRing(row->ring(), row->step(), row->guide_id(), false);
    return SetCurrentGuideData();
  }
}

// A step that leaves bNewGuide set does its work again at the next check.
void GuideMgr::UpdateGuide() {
  if (WaitsForCity()) return;
  // A type that isn't listed here goes to CloneControl, so a new type without a row is treated as
  // a button to copy.
  static const Map<GuideType, void (GuideMgr::*)()> actions = {
      {GuideType_ShowControls, &GuideMgr::ShowControls},
      {GuideType_NavToTarget, &GuideMgr::NavToTarget},
      {GuideType_SetRolePos, &GuideMgr::SetRolePos},
      {GuideType_SetCameraRo, &GuideMgr::SetCameraRo},
      {GuideType_PlayDialog, &GuideMgr::PlayDialog},
      {GuideType_PlayDialogWithJobDOA, &GuideMgr::PlayDialogWithJobDOA},
      {GuideType_OpenUI, &GuideMgr::OpenUI},
      {GuideType_CallFriend, &GuideMgr::CallFriend},
      {GuideType_SendMessageToSence, &GuideMgr::SendMessageToSence},
      {GuideType_CheckRolePosition, &GuideMgr::WaitForRole},
      {GuideType_ClickButton, &GuideMgr::ClickButton},
      {GuideType_ChangeMainCity, &GuideMgr::ChangeMainCity},
      {GuideType_AutoComplete, &GuideMgr::CheckNextGuideStep},
      {GuideType_CheckAreaActive, &GuideMgr::CheckAreaActive},
      {GuideType_ChangeWorldMapView, &GuideMgr::ChangeWorldMapView},
      {GuideType_DelayNext, &GuideMgr::DelayNext},
      {GuideType_OpenHelpTips, &GuideMgr::OpenHelpTips},
      {GuideType_PlayMovie, &GuideMgr::PlayMovie},
      {GuideType_OneDraw, &GuideMgr::OneDraw},
  };
  auto* action = actions.Find(Type());
  (this->*(action ? *action : &GuideMgr::CloneControl))();
  // The action may already have gone on to another step or to none, so the current row is read
  // anew instead of being kept from before the call.
  if (mCurrentGuideData && mCurrentGuideData->save() == static_cast<int32>(GuideSaveType::GuideSaveType_Start))
    ChangeGuideRing(*mCurrentGuideData);
}

void GuideMgr::ClearGuide() {
  for (auto& thing : {goNpc, goArraw, goLight, spMask->object, mBtnCloneParent->object, lbNpcText->object,
                      lbArrowText->object, spMask->object->Find("hint")})
    Show(thing, false);
  joystick_ = false;
  ClearShowControlGuide();
  if (mGoClone) Destroy(mGoClone);
  // The target belongs to another screen and lives on, so only the listener is taken off it; the
  // copy above is destroyed.
  if (mGoCtrl)
    if (auto listener = mGoCtrl->Get<EventListener>()) listener->onClick.Remove(On<&GuideMgr::OnCloneEvent>(this));
  mGoClone = mGoCtrl = nullptr;
  EventListener::Of(spMask->object)->onClick.Remove(On<&GuideMgr::OnNpcEvent>(this));
  // Has to come before the step is changed, since TimerKey reads its id.
  if (mCurrentGuideData) TimerBehaviour::Instance()->RemoveTimer(TimerKey());  // it belongs to this step
  waitDelay = false;
  nextAt_ = 0;
  // If the same step stays current, the next check does its work again from the start.
  bNewGuide = true;
}

// ---- What steps do

void GuideMgr::ShowControls() {
  // bNewGuide is left alone, so the search is repeated at each check until the control and its
  // button are there.
  auto target = FindGuildControl();
  if (!target) return;
  target->localPosition = Vector3::one;
  auto button = CommonUtil::Find(mCurrentGuideData->guide_finish_type_param());
  // shownButton_ keeps the repeated calls from adding the listener to the same button twice.
  if (!button || button == shownButton_) return;
  EventListener::Of(button)->onClick.Add(On<&GuideMgr::OnTargetEvent>(this));
  shownButton_ = button;
}

void GuideMgr::NavToTarget() {
  if ((GameAppStateManager::IsIn(GameAppState::MainCity) && !GameRunner::MainCityLoadFinish()) ||
      (GameAppStateManager::IsIn(GameAppState::GuildCamp) && !GameRunner::CampLoadFinish()))
    return;
  // The mask is up before the place is looked for, so the player can't click elsewhere while the
  // step waits.
  Show(spMask, true);
  if (GameUIRoots::JoystickIsEnable() && AppGlobal::m_MainPlayer) {
    // The hero is stopped before the joystick is held, so that he doesn't run on with his last
    // input.
    Heroes::StandStill();
    joystick_ = true;
  }
  auto place = PlaceOf(mCurrentGuideData->controls());
  if (!place) return;
  // The walk starts 0.75 s later under the step's key, so ClearGuide calls it off if the step ends
  // first. Reaching the place is noticed in _naveMoveEnd.
  TimerBehaviour::After(
      0.75f,
      [place] {
        AppGlobal::m_MainPlayer->m_EntityGo->Get<MoveControl>()->GoToNavTarget(place->Position());
        CameraDragCtrl::Instance()->OnClickReset();
      },
      true, TimerKey());
}
void GuideMgr::_naveMoveEnd() {
  // Other walks send this message too, so it counts only during the two types of step that wait
  // for a walk.
  if (!mCurrentGuideData || (Type() != GuideType_LockScreenWhenNav && Type() != GuideType_NavToTarget)) return;
  Console::Info("The tutorial shows a step");
  CheckNextGuideStep();
}

void GuideMgr::SetRolePos() {
  auto place = IsCityThere() ? PlaceOf(mCurrentGuideData->controls()) : nullptr;
  if (!place) return;
  // Cleared only when the place was found; until then each check tries the step again.
  bNewGuide = false;
  AppGlobal::m_MainPlayer->SetPosition(place->Position(), place->Forward());
  CheckNextGuideStep();
}

void GuideMgr::SetCameraRo() {
  auto place = IsCityThere() ? PlaceOf(mCurrentGuideData->controls()) : nullptr;
  if (!place) return;
  bNewGuide = false;
  const Vector3 angles = place->LocalEulerAngles();
  // Only the two turns around x and y are handed on; a roll around z in the level's file has no
  // effect.
  CameraDragCtrl::Instance()->OnPaneSetCamera({angles.x, angles.y});
  CheckNextGuideStep();
}

// The end of another dialogue would tell this step nothing, so it waits for its turn.
static bool IsSomebodyTalking() {
  if (!PlotManager::IsPlotting && !PlotManager::IsSimplePlotting) return false;
  Console::Info("The tutorial waits for the end of a dialogue");
  return true;
}

void GuideMgr::PlayDialog() {
  if (IsSomebodyTalking()) return;
  bNewGuide = false;
  const auto ids = Ex::SplitToListInt(mCurrentGuideData->controls(), ',');
  // Controls of 12,3 play dialogue 12 with NPC 3; 12 alone plays it without one.
  playPlotDialog(ids.size() > 1, ids.at(0), ids.size() > 1 ? ids[1] : 0);
}

void GuideMgr::PlayDialogWithJobDOA() {
  if (IsSomebodyTalking()) return;
  bNewGuide = false;
  // The row depends on the job, and its dialogue on a choice made earlier: dead is played if
  // SacrificeSavior is 1, otherwise alive. An npc of 0 means a dialogue without an NPC.
  auto store = Store();
  auto row =
      DataManager::Instance()->GetPlotdialogBinary(Ex::ParseInt(mCurrentGuideData->controls()), store->RoleJob());
  if (!row) return;
  const bool isDead = store->GetLevelCheckState().SacrificeSavior == 1;
  playPlotDialog(row->npc() >= 1, isDead ? row->dead() : row->alive(), row->npc() >= 1 ? row->npc() : 0);
}

void GuideMgr::playPlotDialog(bool isNpcPlot, int32 plotId, int32 npcId) {
  const bool isWithNpc = isNpcPlot && npcId != 0;
  auto showTalk = [](bool show) {
    if (auto talk = GameUIRoots::Get<NPCFuncScreen>()) talk->ShowNpcTalkUI(show);
  };
  // The talk screen is hidden for the time of the dialogue and shown again by the callback, before
  // the step is reported as ended.
  showTalk(false);
  // The scene hears the model's name with Talk added, so a model named Smith gives SmithTalk.
  if (auto npc = isWithNpc ? DataManager::Instance()->GetNpcProperty(npcId) : nullptr)
    Bus::SendMessage(MsgConst::Msg_ToSceneEditor, 0, npc->model_name() + "Talk");
  PlotManager::TriggerPlot(plotId, [=] {
    showTalk(true);
    Store()->TriggerGuideEnd(GuideEndType::GuideEndType_DialogEnd, 0);
    // Sent under the same condition as the opening, so a dialogue without an NPC closes nothing in
    // the scene.
    if (isWithNpc) Bus::SendMessage(MsgConst::Msg_ToSceneEditor, 0, "CloseNpcTalk");
  });
}

void GuideMgr::OpenUI() {
  Console::Info("The tutorial opens " + mCurrentGuideData->controls());
  bNewGuide = false;
  const auto parts = Split(mCurrentGuideData->controls(), ',');
  // Controls of help,Key show the text of that key in the help dialogue; Name,Param opens the
  // screen Name and passes Param to it once it exists.
  if (parts[0] == "help") return GameUIRoots::ShowHelperDialog(GetUIText(parts.at(1)));
  GameUIRoots::OpenUI(parts[0]);
  if (parts.size() > 1) StartRoutine(TriggerOnScreen(parts[0], parts[1]));
}
// The strings are taken by value because the routine goes on after OpenUI has returned and its
// parts are gone.
Routine GuideMgr::TriggerOnScreen(std::string screen, std::string param) {
  AWAIT(Until([screen] { return static_cast<bool>(GameUIRoots::GetUI(screen)); }));
  GameUIRoots::GetUI(screen)->GuideTrigger(param);
}

void GuideMgr::CallFriend() {
  auto fight = GameUIRoots::Get<FightUICommonPanel>();
  // Without a fight the step is kept, and the next check asks again.
  if (!fight) return;
  fight->CallFriend();
  CheckNextGuideStep();
}

void GuideMgr::SendMessageToSence() {
  // Listening starts before the message goes out, so an answer given at once isn't missed.
  Bus::AddListener(MsgConst::Msg_FromSceneEditor, On<&GuideMgr::OnMsg_FromScene>(this));
  Bus::SendMessage(MsgConst::Msg_ToSceneEditor, 0, mCurrentGuideData->controls());
}
void GuideMgr::OnMsg_FromScene(Msg message) {
  auto text = message.data.As<std::string>();
  // The scene answers with the very text it was sent. GuideFightingPanel uses the same message for
  // its lesson rows, so data that isn't a string is passed over.
  if (!mCurrentGuideData || !text || *text != mCurrentGuideData->controls()) return;
  CheckNextGuideStep();
  Bus::RemoveListener(MsgConst::Msg_FromSceneEditor, On<&GuideMgr::OnMsg_FromScene>(this));
}

bool GuideMgr::CheckRolePosition() const {
  const auto parts = Split(mCurrentGuideData->controls(), ',');
  auto place = PlaceOf(parts[0]);
  const float distance = parts.size() > 1 ? Ex::ParseFloat(parts[1]) : 0;
  // Controls of 40,3 are met when the hero is less than 3 from the first place of group 40. A
  // missing place counts as not reached.
  return place && (AppGlobal::m_MainPlayer->GetPos() - place->Position()).Length() < distance;
}
void GuideMgr::WaitForRole() {
  if (!CheckRolePosition()) return;
  Console::Info("The hero is where the tutorial wants him");
  bNewGuide = false;
  // The joystick is held just while the hero is brought to a stop, and given back before the next
  // step.
  joystick_ = true;
  Heroes::StandStill();
  joystick_ = false;
  CheckNextGuideStep();
}

void GuideMgr::ClickButton() {
  auto target = FindGuildControl();
  if (!target) return;
  if (auto listener = target->Get<EventListener>()) {
    // The target gets what a real tap would cause: its click, then a press and a release. The
    // click may close the screen, so the listener is tested again before each press.
    listener->onClick(target);
    for (bool pressed : {true, false})
      if (listener) listener->onPress(target, pressed);
  }
  bNewGuide = false;
  CheckNextGuideStep();
}

void GuideMgr::ChangeMainCity() {
  const auto parts = Split(mCurrentGuideData->controls(), ',');
  if (parts.size() > 2) {
    // A wrong row is logged and passed over, so that one mistake in the table doesn't hold up the
    // tutorial.
    Console::Error("Wrong controls of tutorial step " + TimerKey());
    return CheckNextGuideStep();
  }
  // With two parts the first is saved under SpecialCityId and the second becomes the loading
  // movie. Both must be set before GoToCity starts the loading.
  if (parts.size() == 2) {
    CClientSendMessage::SaveRoleSignStrValue(AppGlobal::SpecialCityId, parts[0]);
    LoadingPanel::NextMovieName = parts[1];
  }
  GameAppStateManager::GoToCity();
  CheckNextGuideStep();
}

void GuideMgr::CheckAreaActive() {
  bNewGuide = false;
  auto store = Store();
  const auto area = ParseNumber<int32>(mCurrentGuideData->controls());
  const auto waiting = store->AreaInfo()->areaunlock_infos();
  // The step is done at once if the area no longer waits to be unlocked and no opening is running;
  // otherwise the mask stays up meanwhile.
  if (area && !std::ranges::count(waiting, *area) && !CityAreas::IsOpening())
    CheckNextGuideStep();
  else
    Show(spMask, true);
  store->AreaActiveMainCity();
}

// What is still on its way goes with the step: the map's answer would end the next one.
void GuideMgr::ChangeWorldMapView() {
  // The wanted view is copied, because the lambda runs half a second later and must not read a
  // step that may have changed.
  auto ask = [wanted = mCurrentGuideData->controls()] { Bus::SendMessage(MsgConst::Msg_WorldMapZoom, 0, wanted); };
  TimerBehaviour::After(0.5f, ask, false, TimerKey());
}

void GuideMgr::DelayNext() {
  auto seconds = ParseNumber<float>(mCurrentGuideData->controls());
  // Text that is no number skips the step instead of waiting for a time nobody knows.
  if (!seconds) {
    Console::Error("Wrong parameters of tutorial step " + TimerKey());
    return CheckNextGuideStep();
  }
  // bNewGuide stays set, so the checks come by here during the wait: a delay of 1 s sees about
  // five of them, and only the first starts the timer. ClearGuide resets the flag.
  if (std::exchange(waitDelay, true)) return;
  TimerBehaviour::After(*seconds, On<&GuideMgr::CheckNextGuideStep>(this), true, TimerKey());
  Show(spMask, true);
}

void GuideMgr::OpenHelpTips() {
  GameUIRoots::ShowHelperDialog(mCurrentGuideData->controls());
  CheckNextGuideStep();
}

void GuideMgr::PlayMovie() {
  if (GameUIRoots::Get<MoviePlayScreen>()) return;  // it runs: asked for again, it would be shown twice
  MoviePlayScreen::PlayMoive(mCurrentGuideData->controls(), 0, On<&GuideMgr::OnPlayFinishBack>(this));
}
// Reports the end to the store instead of going on directly, as the end of a dialogue does.
void GuideMgr::OnPlayFinishBack() { Store()->TriggerGuideEnd(GuideEndType::GuideEndType_PlayMovie, 0); }

void GuideMgr::OneDraw() {
  auto panel = GameUIRoots::Get<DrawCardPanel>();
  // Waits for the panel: the flag is cleared only once there is one to show the draw on.
  if (!panel) return;
  bNewGuide = false;
  panel->ShowOneDrawGuide(true);
}

// ---- The mask, and the way out of the tutorial

void GuideMgr::OnClickedMask(Handle<SceneObject>) {
  constexpr int32 kRingToSkip = 21;
  // Clicks during the pause between steps are ignored, though the mask may still be up.
  if (!mCurrentGuideData || nextAt_ > 0) return;
  auto& guide = Store()->CurrentGuide;
  // The way out is offered at the first step of this ring alone, before the mask gets its usual
  // meaning.
  if (guide.CurrentRing == kRingToSkip && guide.currentStep == 1) return Show(passRemainStepsDialogRoot, true);
  if (Type() == GuideType_PressAnyKeyContinue) {
    ClearShowControlGuide();
    return CheckNextGuideStep();
  }
  if (Type() == GuideType_LockScreenWhenNav)
    Tip(mCurrentGuideData->guide_text());
  else if (auto nudge = goArraw->ActiveInHierarchy() ? goArraw->Get<ScaleTween>() : nullptr) {
    // A click beside the target plays the arrow's tween from its beginning, to draw the eye back
    // to it.
    nudge->SetEnabled(true);
    nudge->ResetToBeginning();
    nudge->PlayForward();
  }
}

// Nothing of the last step may stay: the city waits while there is one.
void GuideMgr::SkipAll() {
  // The whole table is handed to the store before a step is chosen again, so the choice below
  // already sees it.
  Store()->UpdateGuideInfo(DataManager::Instance()->GetGuideInfoDictionary());
  // Comes before the ring is reset, while the last step is still known and its timer can be
  // removed.
  ClearGuide();
  Store()->CurrentGuide.CurrentRing = 0;
  SetCurrentGuideData();
  // From here on Check returns before it looks for a step.
  bEnableGuide = false;
  Show(passRemainStepsDialogRoot, false);
  object->SetActive(false);
}
// Nothing is remembered of the refusal, so another click on the mask at that step asks again.
void GuideMgr::OnClickedPassRemainStepsNo(Handle<SceneObject>) { Show(passRemainStepsDialogRoot, false); }

void GuideMgr::Fields(FieldList& f) {
  f("spMask", spMask)("mBtnCloneParent", mBtnCloneParent)("goArraw", goArraw)("lbArrowText", lbArrowText);
  f("goLight", goLight)("goNpc", goNpc)("lbNpcText", lbNpcText);
  f("lightEffTween", lightEffTween)("arrowEffTween", arrowEffTween);
  f("passRemainStepsDialogRoot", passRemainStepsDialogRoot)("passRemainButtonYes", passRemainButtonYes);
  f("passRemainButtonNo", passRemainButtonNo)("passRemainStepsText", passRemainStepsText);
}
