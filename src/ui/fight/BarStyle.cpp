// The two styles of the hero's bars, and small things beside them.
#include <algorithm>

#include "battle/flow/Pauses.h"
#include "battle/skill/ElementResist.h"
#include "battle/skill/ElementResistView.h"
#include "battle/skill/EnduranceView.h"
#include "battle/skill/EnergyView.h"
#include "data/Language.h"
#include "engine/scene/Time.h"
#include "features/guild/GuildData.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/rooms/TeamInfoPanel.h"
#include "features/session/MultiplayManager.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "net/NetDataMgr.h"
#include "ui/fight/Parts.h"

using namespace fight;

static constexpr float kSlideTime = 0.2f;  // s

void FightUICommonPanel::ChangeHpBarState() {
  changeToSmail = !changeToSmail;
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_ChangeBattleUIStyle, 0, changeToSmail);
}

void FightUICommonPanel::OnMsg_ChangeIconStyle(Msg msg) {
  const bool isSimple = *msg.data.As<bool>();
  if (old_spHpStrands.empty()) old_spHpStrands = control->spHpStrands;
  control->spHpStrands = isSimple ? control->simpleHpBar : old_spHpStrands;
  for (auto& strand : control->spHpStrands) strand->fillAmount = hpShare;
  RoleEnergyView->ChangeToSmail(isSimple);
  RoleEnduranceView->ChangeState();
  StartRoutine(isSimple ? ChangeToSimple() : ChangeToExplicit());
}

Routine FightUICommonPanel::SlideBars(float way) {
  auto bars = control->ExplicitBar;
  const float width = bars->ViewSize().x * way, end = std::max(width, 0.0f);
  for (float time = 0; time < kSlideTime; time += Time::deltaTime) {
    bars->clipRegion.x = end - width * (1 - time / kSlideTime);
    AWAIT(EndOfFrame());
  }
  bars->clipRegion.x = end;
}

void FightUICommonPanel::ShowBars(bool isSimple) {
  control->ExplicitBar->object->localScale = isSimple ? Vector3::zero : Vector3::one;
  control->SimpleBar->localScale = isSimple ? Vector3::one : Vector3::zero;
}

Routine FightUICommonPanel::ChangeToSimple() {
  AWAIT(SlideBars(1));
  ShowBars(true);
  if (auto turn = control->SimpleBar->GetBelow<RotationTween>(true)) turn->PlayForward();
}

Routine FightUICommonPanel::ChangeToExplicit() {
  if (auto turn = control->SimpleBar->GetBelow<RotationTween>(true)) turn->PlayReverse();
  AWAIT(Seconds(kSlideTime));
  ShowBars(false);
  AWAIT(SlideBars(-1));
}

// ---- Beside them

// Adds the bar of another member below the list of the team, or beside a long one.
void FightUICommonPanel::AddNewNetworkRoleEndurance(Handle<EntityPlayerMain> player) {
  constexpr float kLine = 38;
  constexpr int32 kShort = 3;              // members in a list that leaves room below it
  constexpr Vector3 kBeside{290, 143, 0};  // below what an element has filled
  const auto& first = *RoleEnduranceOtherView->object;
  const auto bars = std::ranges::count_if(
      first.Parent()->Children(), [](SceneObject* child) { return static_cast<bool>(child->Get<EnduranceView>()); });
  auto bar = first.Copy(first.Parent());
  bar->localPosition.y -= kLine * static_cast<float>(bars - 1);
  if (auto room = MultiplayManager::Instance()->RoomProperty; room && room->AllRoomerNum() > kShort)
    bar->localPosition += kBeside;
  BindEndurance(bar->Get<EnduranceView>(), player);
}

void FightUICommonPanel::ChangeViewListValue(Handle<ElementResistView> element, bool isadd) {
  auto icon = control->LbBuff->object->Find("Icon_" + NameOf(element->Gauge()->ERType));
  isadd ? element->object->SetAsFirstSibling() : element->object->SetAsLastSibling();  // empty ones keep their places
  if (isadd && icon) icon->SetAsLastSibling();
  ::Show(icon, isadd);
  control->ResistRoot->Reposition();
  control->LbBuff->Reposition();
}

// The loot of a plundered camp: who comes to defend it stops the clock, and the altar there still calls him. Its host
// outlives the panel.
Routine FightUICommonPanel::CountTime(Handle<FightUICommonPanel> panel, float second) {
  auto show = [panel](bool isCounting) {
    if (!panel || panel->IsClosed()) return;
    auto clock = panel->control->goTimeCounter;
    clock->SetActive(isCounting);
    panel->control->btnNpcFun->SetParent(isCounting ? clock : panel->control->tAllStateRoot[0]);
    panel->counts_ = isCounting;
    if (isCounting) panel->control->tAllStateRoot[1]->SetActive(false);  // it comes back only to a place that needs it
  };
  const std::string text = GetUIText("uiTTOBSettlement");
  float left = second;
  show(true);
  while (left > 0 && Store()->GuildNetInfo()->PlunderMemberDic.empty()) {
    if (!IsBattlePaused()) left -= Time::deltaTime;  // he may be choosing whom to call
    if (panel && !panel->IsClosed()) {
      panel->control->lbTimeCounter->SetText(
          DataManager::LanguageReplaceParamMulti(text, {Decimals(static_cast<double>(left), 2, 2)}));
      panel->control->timeSlider->object->localScale = {left / second, 1, 1};
    }
    AWAIT(EndOfFrame());
  }
  if (left > 0) {
    show(false);
    co_return;
  }
  if (panel && !panel->IsClosed()) panel->control->goTimeCounter->SetActive(false);
  XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::LevelFinish);
}
