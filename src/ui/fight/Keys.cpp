// Keyboard, mouse and gamepad: what they press, the captions of their keys, and where the widgets stand then. Also the
// pages of the battle menu.
#include "battle/flow/BattleSceneManager.h"
#include "battle/scene/ChaosDrawNpcControl.h"
#include "engine/input/Input.h"
#include "features/chapters/results/PickDropItemPanel.h"
#include "features/settings/GameSystemSetting.h"
#include "features/settings/KeyBoardBtn.h"
#include "features/trial/fight/TTOBDoorBtnControl.h"
#include "fx/post/Vistaform_Colors_Adjust_PreFilters2.h"
#include "lang/Text.h"
#include "player/QTEManager.h"
#include "player/input/CustomInputManager.h"
#include "ui/KeyPanels.h"
#include "ui/SmallWords.h"
#include "ui/fight/Parts.h"
#include "ui/fight/SoulUIControl.h"
#include "ui/widgets/FitScreen.h"

using namespace fight;

// Pushes and pops have to use the same name, or PopActionBtn would not take away what PushAction
// put there.
static constexpr const char* kLayer = "firstPanel_FightUICommonPanel";

// Those that the player can put on another button.
static constexpr InputEventId kMoves[] = {InputEventId::NormalAttack, InputEventId::HeavyAttack,
                                          InputEventId::Dodge,        InputEventId::Parry,
                                          InputEventId::ChangeStyle,  InputEventId::ChangeLockState};

// True if Submit shares its key with at least one of the moves above. PushAction then leaves the
// press to the move, since otherwise one press would use the place twice.
bool fight::IsSubmitForMove() {
  return std::ranges::any_of(kMoves, [](InputEventId move) { return HaveOneKey(InputEventId::Submit, move); });
}

// ---- Quick keys press widgets

void FightUICommonPanel::BuildQuickKeyBoard() {
  auto &attacks = control->FemaleAttackBtn, &skills = control->FemaleskillBtn;
  // The map is emptied first, so widgets from an earlier build don't stay under their keys. A key
  // may hold a null widget, which gets no listener.
  QuickKeyBoard.clear();
  QuickKeyBoard['j'] = attacks[0]->object;
  QuickKeyBoard['k'] = attacks[1]->object;
  QuickKeyBoard['l'] = skills[3]->object;
  QuickKeyBoard[Keys::Space] = skills[1]->object;
  QuickKeyBoard['u'] = skills[0]->object;
  QuickKeyBoard['h'] = control->DoFinalBtn;
  QuickKeyBoard['i'] = control->SwitchBtn;
  QuickKeyBoard['f'] = control->QTEBtn;
  QuickKeyBoard[Keys::Tab] = control->ChangeCamera;
  QuickKeyBoard['y'] = control->btnYoke;
  for (auto& [key, widget] : QuickKeyBoard)
    if (widget) EventListener::Of(widget)->onPress.Add(On<&FightUICommonPanel::onPressBtnIcon>(this));
}

// ---- The player's own bindings

void FightUICommonPanel::PushAction() {
  using Panel = FightUICommonPanel;
  // The actions are built in layers: first the plain ones, then the moves are wrapped for a key
  // shared with Submit, then the held buttons are wrapped for their look. Each layer copies the
  // action that stands there at that moment, so a new plain action has to be set before the
  // wrapping, and all of it before the push at the end.
  auto input = CustomInputManager::Instance();
  Map<InputEventId, Action<>> actions;
  actions[InputEventId::NormalAttack] = Action<>(control, [this] {
    const auto button = control->FemaleAttackBtn[0]->object;
    if (IsThere(*this, button)) onPressAttack(button, true);
  });
  actions[InputEventId::HeavyAttack] = On<&Panel::PlayHeavyAttack>(this);
  actions[InputEventId::Dodge] = On<&Panel::PlayDodge>(this);
  actions[InputEventId::Parry] = On<&Panel::PlayParry>(this);
  actions[InputEventId::ChangeStyle] = On<&Panel::ChangeStyle>(this);
  actions[InputEventId::ChangeLockState] = On<&Panel::PressCamera>(this);
  actions[InputEventId::BattleMenu] = On<&Panel::OpenExitUI>(this);
  // A gamepad has one button for a move, at first the roll, and for what the place offers: he does one of them. Amid a
  // fight he moves as well: nobody is struck because a chest lies there.
  auto isCalm = [] { return !BattleSceneManager::Instance()->HaveBattleEntiy(); };
  // Returns true if the press is used up, false if the move on the same key should follow. The
  // first thing found in this order gets the press: a foe on offer, the card, the place's button
  // or the trial's door, the smaller buttons, and last a chest. Where isCalm is the answer, the
  // click happens in any case, and the move comes on top of it amid a fight.
  auto takes = [=, this] {
    auto grip = control->QTEBtn;
    if (QTEManager::Instance()->IsOffered() && grip->ActiveInHierarchy())
      return onClicked(grip), true;  // he doesn't wait
    if (auto card = control->zhanSoul; card->object->ActiveInHierarchy()) {
      // A card that leaves its key to the move ends the search here: the move is made, and no
      // button further down is tried.
      if (card->IsKeyForMove()) return false;
      return card->Summon(), true;
    }
    // The same button as above may still be active with no foe on offer, for example at a wall to
    // climb. Then it is clicked here, and a fight doesn't stop the move.
    for (auto& button : {grip, control->tTOBDoorBtn->object})
      if (button->ActiveInHierarchy()) return onClicked(button), isCalm();
    for (auto& button : {control->btnNpcFun, control->btnCollect, control->chaosDrawNpcCtrl->btnFight})
      if (button && button->ActiveInHierarchy()) return ExecuteClickEvents(button), isCalm();
    // Chests come last, and only while the panel's root is switched on and the hero lives.
    if (!mPanelRoot->ActiveSelf() || AppGlobal::m_MainPlayer->roleInfo->IsDie || ChestList.empty()) return false;
    return onClickChest(), isCalm();
  };
  // With a key of its own, Submit just uses the place, and the answer of takes has no meaning.
  // With a shared key it does nothing, because the wrapped move below asks takes itself.
  actions[InputEventId::Submit] = Action<>(control, [=] {
    if (!IsSubmitForMove()) takes();
  });
  for (auto move : kMoves)
    actions[move] = Action<>(control, [=, act = actions[move]] {
      // The keys are compared at each press, so a new binding counts at once. Say Dodge and Submit
      // share a button and a chest is in reach: in calm the chest opens and he doesn't roll, amid
      // a fight he does both. On separate keys takes isn't asked, and he just rolls. act holds the
      // action from before the wrapping; looking it up in the map would find this one again.
      if (!HaveOneKey(InputEventId::Submit, move) || !takes()) act();
    });
  actions[InputEventId::Skill1] = On<&Panel::PlayLongAttack>(this);
  actions[InputEventId::Skill2] = Action<>(control, [this] {
    if (IsThere(*this, control->DoFinalBtn)) doFinalSkill();
  });
  actions[InputEventId::SkillBS] = On<&Panel::SwitchBetweenBSNormal>(this);
  actions[InputEventId::SkillXP] = Action<>(control, [yoke = control->btnYoke] {
    // A gamepad has one button for both: nobody wastes his heal on what he picks up.
    auto drops = GameUIRoots::Get<PickDropItemPanel>();
    const bool picks = drops && drops->control && drops->control->btnPickAllItem->ActiveInHierarchy();
    if (picks && HaveOneKey(InputEventId::ItemPick, InputEventId::SkillXP)) return;
    // The press goes through the widget's listener, so the key runs the same handlers as a press
    // on the button itself.
    if (FightUICommonControl::EnableUI) EventListener::Of(yoke)->onPress(yoke, true);
  });
  actions[InputEventId::SkillGS] = Action<>(control, [this, spirit = control->btnGhost->object] {
    if (IsThere(*this, spirit)) OnClickGhostSkill(spirit, true);
  });
  actions[InputEventId::ChangeHpBar] = On<&Panel::ChangeHpBarState>(this);
  actions[InputEventId::ItemPick] = On<&Panel::TempPick>(this);
  // From now on each change of input renews the captions and the layout. PopActionBtn has to
  // remove this listener again.
  input->OnChange.Add(On<&Panel::SetTips>(this));
  // Makes the counterpart of a press: the same handler with the same button, but with false. Only
  // the three attacks that can be held need one.
  auto released = [this](void (Panel::*button)(Handle<SceneObject>, bool), size_t attack) {
    return Action<>(control, [=, this] { (this->*button)(control->FemaleAttackBtn[attack]->object, false); });
  };
  Map<InputEventId, Action<>> releases = {{InputEventId::NormalAttack, released(&Panel::onPressAttack, 0)},
                                          {InputEventId::HeavyAttack, released(&Panel::onPressSkillLink, 1)},
                                          {InputEventId::Skill1, Action<>(control, [this] {
                                             onPressComplexSkill(control->FemaleskillBtn[0]->object, false);
                                           })}};
  const std::pair<InputEventId, Handle<SceneObject>> held[] = {
      {InputEventId::NormalAttack, control->FemaleAttackBtn[0]->object},
      {InputEventId::HeavyAttack, control->FemaleAttackBtn[1]->object},
      {InputEventId::Skill1, control->FemaleskillBtn[0]->object}};
  // Both the press and the release of the three held buttons also change the look of the button.
  // This is the outermost layer, so the button reacts even if takes uses up the press and no blow
  // follows.
  for (auto& [key, button] : held)
    for (bool isPressed : {true, false}) {
      auto& action = (isPressed ? actions : releases)[key];
      // The former action and the button are copied into the new one, since the references of the
      // loop are gone when the key is pressed.
      action = Action<>(control, [=, this, act = action, button = button] {
        onPressBtnIcon(button, isPressed);
        act();
      });
    }
  input->PushAction(kLayer, actions);
  input->PushActionUp(kLayer, releases);
  input->PushCBtn(kLayer);
  // The listener only hears of later changes, so the first captions are set here.
  SetTips();
}

// Undoes PushAction: the listener and the three things pushed under the layer's name. The two
// belong in pairs.
void FightUICommonPanel::PopActionBtn() {
  auto input = CustomInputManager::Instance();
  input->OnChange.Remove(On<&FightUICommonPanel::SetTips>(this));
  input->PopCBtnStack(kLayer);
  input->PopActionStack(kLayer);
  input->PopActionUpStack(kLayer);
}

void FightUICommonPanel::SetTips() {
  // The order has to match that of control->KeyBoard, because captions are found by index alone.
  static constexpr InputEventId kCaptions[] = {
      InputEventId::NormalAttack, InputEventId::HeavyAttack, InputEventId::Dodge,      InputEventId::Skill1,
      InputEventId::Skill2,       InputEventId::SkillBS,     InputEventId::Submit,     InputEventId::ChangeLockState,
      InputEventId::SkillXP,      InputEventId::Parry,       InputEventId::ChangeStyle};
  for (size_t i = 0; i < control->KeyBoard.size(); i++) {
    auto caption = control->KeyBoard[i] ? control->KeyBoard[i]->Get<Sprite>() : nullptr;
    if (!caption) continue;
    // The first eleven captions are those on the buttons; behind them the same order starts over
    // for the list of moves. Index 11 is the normal attack again, and index 13 the dodge.
    caption->spriteName = CustomInputManager::Instance()->KeyCap(
        kCaptions[i % std::size(kCaptions)]);  // on the button, and in the list of moves
    // A key without a picture has no caption, so the sprite is switched off instead of showing an
    // empty one.
    caption->SetEnabled(!caption->spriteName.empty());
    if (i >= std::size(kCaptions)) continue;  // in the list they are alike
    const size_t letters = Units(KeySign(caption->spriteName));
    // One letter gets 34, two to four get 48, and longer signs 56: a sign of three letters is 48
    // wide, one of five is 56.
    caption->SetWidth(letters < 2 ? 34 : letters < 5 ? 48 : 56);  // the player may have chosen another key
  }
  const bool isTouched = CustomInputManager::Instance()->IsTouchInput();
  // forFingers_ also tells which layout stands: it is filled as long as the widgets have their
  // places for keys. Without this test a second call would record those places as the ones for
  // fingers, and the way back would be lost.
  if (isTouched)
    StandForFingers();
  else if (forFingers_.empty())
    SetComponentForPCVersion();
  control->btnExit->localScale = isTouched ? Vector3::one : Vector3::zero;  // there is a key for it
}

// Buttons are counted from Keys::Gamepad, so Gamepad + 4 gives "Btn_LB". The directions up and
// down each have two numbers with one name. A key that isn't in the table gives an empty text.
std::string FightUICommonPanel::KeyToCaption(int32 key) {
  static constexpr std::pair<int32, const char*> kNames[] = {{0, "Btn_A"},
                                                             {1, "Btn_B"},
                                                             {2, "Btn_X"},
                                                             {3, "Btn_Y"},
                                                             {4, "Btn_LB"},
                                                             {5, "Btn_RB"},
                                                             {6, "Btn_Back"},
                                                             {12, "Btn_LT"},
                                                             {13, "Btn_RT"},
                                                             {14, "Btn_FangXiang_UP"},
                                                             {15, "Btn_FangXiang_Down"},
                                                             {16, "Btn_FangXiang_UP"},
                                                             {17, "Btn_FangXiang_Down"},
                                                             {18, "Btn_FangXiang_Left"},
                                                             {19, "Btn_FangXiang_Right"}};
  for (auto [button, name] : kNames)
    if (Keys::Gamepad + button == key) return name;
  return "";
}

// ---- Widgets for a large display that nobody touches

void FightUICommonPanel::SetComponentForPCVersion() {
  auto& c = *control;
  auto head = c.headUIWidget->object;
  // The head is tied to the fitted screen, if there is one, and the six parts below are tied to
  // the head. SetAnchorsUpdate lists the same seven, so a part added here belongs there too.
  Tie(c.headUIWidget, c.fitScreenWidget ? c.fitScreenWidget->object : nullptr, {0, -263}, {0, 562}, {0, -12}, {0, 56});
  Tie(c.LbNameWidget, head, {0, 67}, {0, 620}, {1, 12}, {1, 53});
  Tie(c.hpBarUIWidget, head, {0.5f, -82}, {1, -32}, {1, 9}, {1, 23});
  Tie(c.EnduranceViewWidget, head, {0.5f, -82}, {1, -32}, {1, 2}, {1, 9});
  Tie(c.EnergyViewWidget, head, {0, -24}, {0.5f, -18}, {0.5f, -17}, {0.5f, 11});
  Tie(c.ChangeStyleButtonWidget, head, {1, -256}, {1, -243}, {1, 1}, {1, 24});
  Tie(c.SimpleBarWidget, head, {0, 353}, {0, 409}, {1, 5}, {1, 7});
  for (auto& bar : {c.hpBarUIWidget, c.EnduranceViewWidget}) bar->object->localScale = {0.54f, 1, 1};
  for (auto& part :
       {c.hpBarForegroundUIWidget, c.hpBarForegroundRedUIWidget, c.hpBarShineBgUIWidget, c.EnduranceViewPicBarUIWidget})
    part->SetWidth(454);
  c.EnergyViewWidget->object->localScale = {0.49f, 1, 1};
  c.ChangeStyleButtonWidget->object->SetLocalEulerAngles({0, 0, 180});
  c.btnTipU->SetActive(true);
  c.SimpleBarBtnTipU->SetActive(true);
  c.SimpleBarName->SetActive(false);
  // This layout can be set up again after a time with touch, so the panel is added only if it
  // isn't there yet.
  if (!c.SwitchRoot->Get<Panel>()) c.SwitchRoot->Add<Panel>()->sortingOrder = 1;
  StartRoutine(SetAnchorsUpdate());
  for (auto& arrow : c.SwitchRotateSp) arrow->SetActive(false);
  for (auto& tip : c.SwitchBtnTipTab) tip->SetActive(true);

  const std::pair<Handle<SceneObject>, Handle<SceneObject>> places[] = {
      {c.SwitchRoot, c.SwitchRootForPC}, {c.rollSkill, c.rollSkillForPC}, {c.PoZhaoSkill, c.PoZhaoForPC},
      {c.qinji, c.qinjiForPC},           {c.zhongji, c.zhongjiForPC},     {c.changeCamera, c.changeCameraForPC},
      {c.yokeSkill, c.yokeForPC},        {c.doFinalSkill, c.doFinalForPC}};
  // Notes where a widget stands for fingers. It has to run before the widget is moved or scaled,
  // or StandForFingers would bring back the wrong place.
  auto keep = [this](Handle<SceneObject> widget) {
    forFingers_.push_back({widget, widget->Parent(), widget->localPosition, widget->localScale});
  };
  for (auto& [widget, place] : places) {
    keep(widget);
    place->SetActive(true);
    widget->SetParent(place);
    // The place for keys decides everything: under its new parent the widget has no offset and no
    // scale of its own.
    widget->localPosition = Vector3::zero;
    widget->localScale = Vector3::one;
  }
  // A third skill follows the second on the same key, and has none of its own.
  for (auto& part : {c.FemaleskillBtn[2]->object, c.FemaleskillBtnMask[2]->object, c.FemaleskillCD[2]->object}) {
    // These parts are only hung under another parent. They are kept like the others, so that they
    // return with them.
    keep(part);
    part->SetParent(c.rollSkillForPC);
  }
  c.MouseBG->SetActive(true);
  for (auto& caption : c.KeyBoard) ::Show(caption, true);
  ShowStyleButtons();
  for (auto& button : {c.PickCollition, c.jiaohu, c.zhanSoul->object, c.btnNpcFun}) {
    keep(button);
    // Only the scale changes here, but the record holds parent and position as well.
    button->localScale = Vector3::one * 0.7f;
  }
  // This comes after the loop has kept the button; set any earlier, the new position would be
  // recorded as the one for fingers.
  c.jiaohu->localPosition = {269, 21, 0};
}

void FightUICommonPanel::StandForFingers() {
  // The list is emptied as it is read. A second call therefore moves nothing, and SetTips sees
  // that the layout for keys may be set up again. The parent comes first, since position and scale
  // are relative to it.
  for (auto& [widget, parent, position, scale] : std::exchange(forFingers_, {})) {
    widget->SetParent(parent);
    widget->localPosition = position;
    widget->localScale = scale;
  }
  control->MouseBG->SetActive(false);
}

// Once everything stands, only what is switched on anew looks for its place.
Routine FightUICommonPanel::SetAnchorsUpdate() {
  // The second leaves the ties time to bring the widgets to their places before the updates become
  // rare.
  AWAIT(Seconds(1));
  for (auto& widget :
       {control->headUIWidget, control->LbNameWidget, control->hpBarUIWidget, control->EnduranceViewWidget,
        control->EnergyViewWidget, control->ChangeStyleButtonWidget, control->SimpleBarWidget})
    widget->anchorUpdate = AnchorUpdate::OnEnable;
}

// ---- Pages of the battle menu

void FightUICommonPanel::onToPause(Handle<SceneObject> go) {
  // Calls from code pass no button and make no click, and in a duel between players there is none
  // either.
  if (go && !AppGlobal::isInPvp) Click();
  ShowPage(nullptr);
}

void FightUICommonPanel::onBackExitPantl() { ShowPage(control->goExitPanel); }
void FightUICommonPanel::onHelpPanel() { ShowPage(control->goHelpPanel); }
void FightUICommonPanel::onFightKeyBoard() { ShowPage(control->goKeyBoardPanel); }

void FightUICommonPanel::onBtnDefault() {
  Click();
  // The default is tried out but not stored. Only onBtnSave writes the setting.
  currKeyboard = 0;
  AdjustNoramlTemp();
}

void FightUICommonPanel::onBtnSave() {
  // The setting is written before leaving, because the way out is the same as without saving and
  // calls AdjustNormal.
  AppGlobal::GameSetting()->SetSetting("KeyBoardPos", currKeyboard);
  onBtnKeyExit();
}

void FightUICommonPanel::onBtnKeyExit() {
  AdjustNormal();
  Click();
  ShowPage(nullptr);
}

// ---- Films and quick-time events have the display for themselves

void FightUICommonPanel::pauseScreenEff(bool bPause) {
  // The flag is set before either branch, so the handlers called below already find the new value.
  isPauseEff = bPause;
  if (bPause) {
    ShowPage(nullptr);  // in company time goes on behind it
    playHeartBeat(false);
    control->tHpFlashing->object->SetActive(false);
    control->tMpFlashing->object->SetActive(false);
    auto camera = AppGlobal::MainCamera();
    // The filter is removed from the camera and not just switched off. Either the camera or the
    // filter may be missing, and then there is nothing to do.
    if (auto filter = camera ? camera->Get<Vistaform_Colors_Adjust_PreFilters2>() : nullptr) Destroy(filter);
  } else {
    // Nothing is switched back on directly. The handlers run with the present health and mana, so
    // the warnings follow what the hero has now and not what he had before the film.
    onHpChange(Role().Hp());
    onMpChange(Role().mp);
  }
}
