// Places where the hero can do something: the button for it, and what else belongs to the place.
#include "app/GameAppStateManager.h"
#include "battle/flow/Heroes.h"
#include "battle/scene/ChaosDrawNpcControl.h"
#include "battle/scene/SceneInteractionManager.h"
#include "core/Logger.h"
#include "core/common/Parsing.h"
#include "core/common/SceneSearch.h"
#include "cs/cs_role.pb.h"
#include "features/chapters/InvadesPointCtrl.h"
#include "features/guide/GuideFightingManager.h"
#include "features/trial/fight/TTOBDoorBtnControl.h"
#include "player/QTEManager.h"
#include "player/moves/ClimbingManager.h"
#include "ui/bars/MonsterHpBarManager.h"
#include "ui/fight/Parts.h"
#include "ui/fight/SoulUIControl.h"

using namespace fight;
using Names = std::vector<std::string>;

// In chaos nothing goes on until the hero meets who waits there. Who plays by himself does so without the player.
static Routine MeetWhoWaits(Handle<FightUICommonPanel> panel) {
  // The handles are copied before the first wait, and isOffered keeps its own copies, so the panel
  // isn't needed again until someone is met.
  auto grave = panel->control->zhanSoul->object, npc = panel->control->chaosDrawNpcCtrl->object;
  auto isOffered = [=] { return grave->ActiveInHierarchy() || npc->ActiveInHierarchy(); };
  do {
    // Either of two things ends this wait: nothing is offered any more, or the hero plays by
    // himself. If the player takes him back within the second that follows while the offer still
    // stands, the loop waits anew.
    AWAIT(Until([=] { return !isOffered() || Hero()->IsRobot; }));
    AWAIT(Seconds(1));
  } while (isOffered() && !Hero()->IsRobot);  // he has been led again meanwhile
  if (!isOffered()) co_return;
  // By now the offer stands and the hero plays by himself. If both are active, the grave goes
  // before the one who waits.
  grave->ActiveInHierarchy() ? panel->control->zhanSoul->Summon()
                             : ExecuteClickEvents(panel->control->chaosDrawNpcCtrl->btnFight);
}

// The data says which place it is: a list of texts, a door of the trial, or nothing.
void FightUICommonPanel::OnMsg_EnterQTEArea(Msg msg) {
  // A null here means that the data is of another kind. {"2", "a"} enters portal "a" as a grave,
  // {"monsterTrigger$12"} shows the one with number 12, and an empty list counts as no data.
  // {"showFinger"} opens nothing in this chain and matters only to the finger below.
  auto names = msg.data.As<Names>();
  auto door = msg.data.As<TTOBDoorInfo>();
  if (names && names->size() >= 2)
    EnterPortal((*names)[0], (*names)[1]);
  else if (door)
    control->tTOBDoorBtn->OpenUI(*door);
  else if (!names || names->size() != 1)
    SwitchState(eFightUIState::eQTEStateRoot);
  else if (const auto parts = Split((*names)[0], '$'); parts[0] == "monsterTrigger" && parts.size() == 2)
    control->chaosDrawNpcCtrl->ShowUI(CommonUtil::Parse<int32>(parts[1]));
  // This runs for every place, with false unless the list is exactly "showFinger", so a finger
  // from the place before is put away.
  ShowFinger(names && *names == Names{"showFinger"});
  if (Store()->IsChaosInstance) control->StartRoutine(MeetWhoWaits(this));

  control->QTEBtn->SetActive(true);
  // Just one of the three signs shows: a foe on offer wins over a wall, and "store" remains when
  // there is neither.
  const bool isFoe = QTEManager::Instance()->IsOffered(), isWall = ClimbingManager::Instance()->IsInClimingArea;
  Show(control->QTEBtn->Find("word"), isFoe);
  Show(control->QTEBtn->Find("climb"), isWall && !isFoe);
  Show(control->QTEBtn->Find("store"), !isWall && !isFoe);  // the trial's
  MonsterHpBarManager::Instance()->isQTE = true;
  for (auto stage : {GuideFightEnum::Stage_JiaoHu, GuideFightEnum::Stage_QTE, GuideFightEnum::Stage_Ride})
    GuideFightingManager::Instance()->CheckGuideFightingStage(stage);
}

// Kinds: "1" bell, "2" grave, "3" another, "4" grave of a boss.
void FightUICommonPanel::EnterPortal(const std::string& kind, const std::string& name) {
  auto card = control->zhanSoul;
  if (kind == "1" || kind == "3") {
    const int32 camp = kind == "1" ? 1 : 3;
    card->ShowUI(RandomFoe(camp, name), camp, 0, false);
  } else if (kind == "2") {
    // C++ leaves the order of these three arguments open. That does no harm, since each call
    // writes fields of its own and reads none of the others'.
    card->ShowUI(RandomFoe(2, name), 2, RandomSacrificeSavior(name), IsAbyssGrave(name));
  } else if (kind == "4") {
    // No foe is drawn for a boss, so the camp that RandomFoe would note is set by hand.
    // TreasureChange and ShowEffect ask for it before they look at curreRoleInfo.
    curreCamp = 4;
    card->ShowBossUI();
  }
  initFuncBtnLst();
  // TakePortal has to come before the mark, which is placed by curreChangePos. Without an object
  // for the portal the card stays open but gets no mark.
  if (!TakePortal(name)) return;
  auto mark = control->effectSuoding();
  if (!mark) return;
  // There is one mark at most: the copy for the former portal goes before the new one is made.
  if (effectSuoding) Destroy(effectSuoding);
  effectSuoding = mark->Copy();
  if (auto place = curreChangePos->Find("lockPos")) effectSuoding->SetPosition(place->Position());
  effectSuoding->SetEulerAngles(Vector3::zero);
  effectSuoding->localScale = Vector3::one;
  effectSuoding->SetActive(true);
  SoundManager::PlayUISound(UISoundID::ChoseDrop);
}

// Nothing is changed unless the portal is found. The name kept here is the one that
// EndPlotCallback later sends to the level.
bool FightUICommonPanel::TakePortal(const std::string& name) {
  auto portal = CommonUtil::Find("Portal/" + name);
  if (!portal) return false;
  if (auto point = portal->Get<InvadesPointCtrl>()) invadesIdenti = point->refreshid;
  curreGameObjectName = portal->name;
  curreChangePos = portal;
  return true;
}

void FightUICommonPanel::ShowFinger(bool show) {
  // The finger is loaded when it is first wanted, and after that only switched on and off. Hiding
  // one that was never loaded does nothing.
  if (hook_qte) return hook_qte->SetActive(show);
  if (show) AddFinger(control->tAllStateRoot[1]->Child(0), &FightUICommonPanel::hook_qte);
}

void FightUICommonPanel::AddFinger(Handle<SceneObject> button, Handle<SceneObject> FightUICommonPanel::*finger) {
  LoadTemplate("arts/effect/$2d_prefeb/$Common/$guide/UI_Finger_01_ToHook_eff.prefab", this,
               [this, button, finger](Handle<SceneObject> asset) {
                 // The field is tested again when the template arrives: if two loads were asked
                 // for before the first one ended, the second adds no other finger.
                 if (!(this->*finger) && button) this->*finger = AddChild(button, asset);
               });
}

void FightUICommonPanel::OnMsg_InQTEHideUI() {
  Logger::Log(LoggerChannel::UI_CHANNEL, "An interaction begins");
  if (GameAppStateManager::IsIn(GameAppState::BattlePVP)) return;
  ExitWafen();
  MonsterHpBarManager::Instance()->isQTE = true;
}

void FightUICommonPanel::OnMsg_EndQTE() {
  Logger::Log(LoggerChannel::UI_CHANNEL, "The interaction has ended");
  Hero()->ResetModelScale();
  GuideFightingManager::Instance()->CheckGuideFightingStage(GuideFightEnum::Stage_Normal);
  OnMsg_ShowNormalBattleUI();  // what is offered now has lessons of its own
}

// With what else he can do where he stands: he may have left one of several places, or come back from a film.
void FightUICommonPanel::OnMsg_ShowNormalBattleUI() {
  Logger::Log(LoggerChannel::UI_CHANNEL, "The buttons of the fight are back");
  // Everything is closed before the three managers offer again; the other way round, ExitWafen
  // would close what they had just opened. A fallen hero still gets the closing, but no offers.
  ExitWafen();
  MonsterHpBarManager::Instance()->isQTE = false;
  if (Heroes::IsFallen(Hero())) return;
  ClimbingManager::Instance()->Offer();
  QTEManager::Instance()->Offer();
  SceneInteractionManager::Instance()->Offer();
}

// Both the start of an interaction and the return to the fight come through here. The exchange
// clears the field as the mark is destroyed, so a second call finds nothing to destroy.
void FightUICommonPanel::ExitWafen() {
  control->zhanSoul->CloseUI();
  control->tTOBDoorBtn->CloseUI();
  control->chaosDrawNpcCtrl->CloseUI();
  SwitchState(eFightUIState::eNormalStateRoot);
  if (effectSuoding) Destroy(std::exchange(effectSuoding, nullptr));
}
