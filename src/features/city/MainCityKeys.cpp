/*
 * Turns keys and gamepad buttons into clicks on the city screen. While the city's widgets are
 * enabled, MainCityBtn keeps a layer of actions in CustomInputManager; a key runs Press, which
 * refuses it during loading or while the city is hidden and otherwise hands a FunctionType to
 * MainCityScreen::ClickBtnByKeyBorad. The ring takes the same road: MainCityRoulette turns the
 * pointer's direction into a sector and calls Press as it is disabled. Pushing and popping the
 * layer must stay paired, which hasLayer_ sees to.
 */
#include "features/city/MainCityKeys.h"

#include "app/loading/LoadingPanel.h"
#include "core/ExUIEvent.h"
#include "data/TableEnums.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/scene/Time.h"
#include "engine/ui/EventCamera.h"
#include "engine/ui/Widgets.h"
#include "features/city/MainCityScreen.h"
#include "features/city/MainCityScreenControl.h"
#include "features/guide/GuideMgr.h"
#include "features/guild/LabourUnionScreen.h"
#include "features/guild/LabourUnionScreenControl.h"
#include "features/items/RoleLevelUpScreen.h"
#include "player/input/CustomInputManager.h"
#include "ui/ComeBack.h"
#include "ui/ExFunctionOpen.h"
#include "ui/GameUIRoots.h"
#include "ui/ScreenKeys.h"
#include "ui/UINetWaitting.h"
#include "ui/widgets/MainButton.h"

using F = FunctionType;

// ---- Keys

static constexpr const char* kLayer = "btn_mainCity";

// Some functions have no key of their own name: they stand for what they open here.
static constexpr std::pair<InputEventId, FunctionType> kKeys[] = {
    {InputEventId::UIShop, F::Shop},
    {InputEventId::UIExchangeShop, F::ExchangeShop},
    {InputEventId::UITask, F::QuestSystem},
    {InputEventId::UIRoleInfo, F::Role},
    {InputEventId::UISkill, F::Skill},
    {InputEventId::UIEquip, F::EquipPosTen},
    {InputEventId::UIBag, F::Storage},
    {InputEventId::UICommunicate, F::WorldChat},
    {InputEventId::UIFashion, F::Fashion},
    {InputEventId::UISetting, F::Spirits},
    {InputEventId::UIMultiplay, F::MultiPlay},
    {InputEventId::UIAdventureBook, F::WanFa},
    {InputEventId::UISoulcore, F::SoulCore},
    {InputEventId::UIHandbook, F::Handbook},
    {InputEventId::UIMail, F::Mail},
    {InputEventId::UIRank, F::RankFunc},
    {InputEventId::UIGuild, F::GuildSystem},
    {InputEventId::UIPassport, F::Passport},
    {InputEventId::UIActivity, F::Event},
    {InputEventId::UIDrawCard, F::DrawCard},
    {InputEventId::UICamp, F::Camp},
    {InputEventId::UICalendar, F::ActivityCalendar},
    {InputEventId::UIWorldTree, F::WorldTree},
    {InputEventId::UIRightMenu, F::Compound},
    {InputEventId::IntoWorldTree, F::COGQuick},
};

// Its keys may lie on top though a page has hidden it: when a question that stood before that is answered. It is there
// some seconds before the loading screen goes.
static bool IsHidden(MainCityScreen& city) {
  return LoadingPanel::IsLoading || !city.control->object->ActiveInHierarchy();
}

// During the tutorial only the button that it points at has a key.
static void Press(FunctionType type) {
  // All tests come before ForgetWayBack, so a refused key leaves the way back as it was. isWanted
  // lets the interact key past both the covering page and the tutorial, but only when the guide's
  // target is btnInteract itself.
  auto city = GameUIRoots::Get<MainCityScreen>();
  if (!city || IsHidden(*city) || RoleLevelUpScreen::shown) return;
  if (UINetWaitting::KeepsInputAway()) return;  // the page that he has chosen is on its way
  const bool isWanted =
      type == F::COGQuick && GuideMgr::Instance && city->control->btnInteract->object == GuideMgr::Instance->Target();
  if (type == F::COGQuick && !isWanted && !GameUIRoots::JoystickIsEnable()) return;  // a page covers whoever is there
  if (ScreenKeys::IsLed() && !isWanted) return;
  ForgetWayBack();
  city->ClickBtnByKeyBorad(type);
}
// A reason is taken out by the same text that put it in. The mouse key and the ring use different
// ones, so that neither removes the other's.
static void ForceMouse(const char* reason, bool on) {
  on ? CustomInputManager::AddIntoForceShowMainCityMouseList(reason)
     : CustomInputManager::RemoveForceShowMainCityMouseList(reason);
}
static void OpenRoulette(bool open) {
  auto city = GameUIRoots::Get<MainCityScreen>();
  // Closing skips the tests for opening: the key may come up after the city was hidden or the
  // tutorial began, and the ring has to go even then.
  if (city && (!open || !(IsHidden(*city) || ScreenKeys::IsLed()))) open ? city->ShowRoulette() : city->HideRoulette();
}

// The person by whom the hero stands.
static bool IsSomebodyThere(const MainCityPanelScreenControl& city) {
  return !ScreenKeys::IsLed() && city.lbNPCFuncHead->object->ActiveInHierarchy();
}
// In the guild's hall members and the soul core offer themselves by buttons of their own.
static Handle<SceneObject> HallButton() {
  if (auto hall = GameUIRoots::Get<LabourUnionScreen>())
    for (auto& button : {hall->control->InterchangeBtn, hall->control->ShowSoulcoreTriggerBtn})
      if (button->ActiveInHierarchy()) return button;
  return nullptr;
}
// The player may have put another function on F: that comes alone.
static bool IsForAnother() {
  // Looks for a second binding on the key that Submit has now. Only a modifiable one that holds in
  // the city counts, and IntoWorldTree is left out because it leads to the same COGQuick as Talk.
  // If that key isn't the one just pressed, Talk goes on.
  const auto input = CustomInputManager::Instance();
  const int32 key = input->GetCustomInputByEventId(InputEventId::Submit)->CKey;
  return input->GetKeyDown(key) && std::ranges::any_of(input->CustomInputs, [&](auto& one) {
           return one->CKey == key && one->Modifiable && one->IsFor(TriggerState::InCity) &&
                  one->Id != static_cast<int32>(InputEventId::IntoWorldTree);
         });
}

// A gamepad has no other button for what he can touch. Where there is nothing it answers whoever asks, like a friend.
static void Talk() {
  if (IsForAnother()) return;
  auto city = GameUIRoots::Get<MainCityScreen>();
  // Without this test Submit with nothing near would end in NavWorldTree, as the IntoWorldTree key
  // does.
  if (city &&
      (IsSomebodyThere(*city->control) || city->control->btnInteract->object->ActiveInHierarchy() || HallButton()))
    Press(F::COGQuick);
  else if (CustomInputManager::Instance()->IsGamePadInput())
    ScreenKeys::Press(Keys::Return);
}

void MainCityBtn::PushAction() {
  // The order matters: an inactive object returns before hasLayer_ is touched, and after that only
  // the first call gets through. An enabling that finds the layer still there pushes no second
  // one.
  if (!object->ActiveInHierarchy() || std::exchange(hasLayer_, true)) return;
  auto input = CustomInputManager::Instance();
  Map<InputEventId, Action<>> down, up;
  for (auto& [key, function] : kKeys) down[key] = [function = function] { Press(function); };
  down[InputEventId::Submit] = On<&Talk>();
  down[InputEventId::ShowMouse] = [] { ForceMouse("altShow", true); };
  up[InputEventId::ShowMouse] = [] { ForceMouse("altShow", false); };
  down[InputEventId::ShowRoulette] = [] { OpenRoulette(true); };
  up[InputEventId::ShowRoulette] = [] { OpenRoulette(false); };
  // Actions for pressing, actions for letting go and the layer's buttons go in under one name;
  // PopActionBtn has to take out the same three.
  input->PushAction(kLayer, down);
  input->PushActionUp(kLayer, up);
  input->PushCBtn(kLayer);
  input->HiddenInputTipBar();
}
void MainCityBtn::PopActionBtn() {
  if (!std::exchange(hasLayer_, false) || !CustomInputManager::Exists()) return;  // the game ends
  auto input = CustomInputManager::Instance();
  input->PopCBtn(kLayer);
  input->PopAction(kLayer);
  input->PopActionUp(kLayer);
}

void MainCityBtn::OnEnable() {
  if (KeyBoard) KeyBoard->SetEnabled(false);
  // clickBtnResCDByKeyBoard is what remains of the pause. With 0.5 s left and 2 s spent hidden it
  // becomes -1.5, and ClickBtnByKeyBorad refuses keys only above 0.
  if (auto city = object->Get<MainCityPanelScreenControl>())  // the pause between two keys doesn't wait for the city
    city->clickBtnResCDByKeyBoard -= static_cast<float>(Time::time - hiddenAt_);
  PushAction();
}
// Below the keys of a page its own stay where they are: on their return they would lie above that page.
void MainCityBtn::OnDisable() {
  hiddenAt_ = Time::time;
  // With another layer on top hasLayer_ stays true, so the next OnEnable leaves this one in its
  // old place and OnDestroy still takes it out.
  if (CustomInputManager::Exists() && CustomInputManager::Instance()->GetTopPushKey() == kLayer) PopActionBtn();
}
void MainCityBtn::OnDestroy() { PopActionBtn(); }
// The key talks first, and only what it does says so.
void MainCityBtn::Update() {
  auto city = object->Get<MainCityPanelScreenControl>();
  if (!city) return;
  // A person or a hall button is served first by COGQuick, so isTaken puts out the key hints at
  // btnInteract and btnFunc meanwhile.
  const bool isLed = ScreenKeys::IsLed(), isTaken = IsSomebodyThere(*city) || HallButton();
  auto showKey = [isLed](const SceneObject& button, bool isMeant) {
    const bool isWanted = !isLed || GuideMgr::Instance->Target().Get() == &button;
    if (button.ActiveInHierarchy()) Show(button.Find("key"), isMeant && isWanted);
  };
  for (auto& button : {city->btnInteract, city->btnFunc}) showKey(*button->object, !isTaken);
  showKey(*city->lbNPCFuncHead->object, true);
  if (city->btnInteract->object->ActiveInHierarchy()) MarkMain(*city->btnInteract->object, !isTaken);
}
// A key let go while another window has the focus sends no up event here, so the reason is removed
// at once.
void MainCityBtn::OnApplicationFocus(bool focus) {
  if (!focus) ForceMouse("altShow", false);
}

// All functions share one pause, restarted before it is known whether anything opens: a locked
// function costs it too. A function that is new in kKeys or kSectors needs an entry in doors or a
// branch below; without one its key merely uses up the pause.
void MainCityScreen::ClickBtnByKeyBorad(FunctionType type) {
  using S = MainCityScreen;
  if (control->clickBtnResCDByKeyBoard > 0) return;
  control->clickBtnResCDByKeyBoard = control->clickBtnCDByKeyboard;
  auto isSeen = [](Handle<Component> button) { return button->object->ActiveInHierarchy(); };

  // What a key opens, as long as the button for it is seen.
  const struct {
    FunctionType type;
    // Null means that the key needs no visible button, as for Role, Spirits and WorldChat.
    Handle<Component> button;
    void (S::*open)();
  } doors[] = {
      {F::Skill, control->btnSkillRight, &S::OnClickSkill},
      {F::Mail, control->btnMailRight, &S::OnClickMail},
      {F::Role, nullptr, &S::OnClickBtnRoleInfo},
      {F::Spirits, nullptr, &S::OnClickSettingHandle},
      {F::WorldTree, control->btnWorldTree, &S::OnClickBtnWorldTreeReward},
      {F::Fashion, control->btnFashionRight, &S::OnClickBtnFashion},
      {F::WanFa, control->btnWanFaRight, &S::OnClickWanfa},
      {F::GuildSystem, control->btnGuildRight, &S::OnClickBtnGuild},
      {F::QuestSystem, control->btnTaskRight, &S::OnClickBtnQuest},
      {F::Shop, control->btnPayShopRight, &S::OnClickShop},
      {F::WorldChat, nullptr, &S::OnClickBtnChatSystem},
      {F::SoulCore, control->btnSoulcoreRight, &S::OnclickSoulCore},
      {F::EquipPosTen, control->btnBagRight, &S::OnClickRoleBag},
      {F::DrawCard, control->btnDrawCardRight, &S::OnClickDrawCard},
      {F::ExchangeShop, control->btnExchangeShopRight, &S::OnClickExchangeShop},
      {F::Event, control->btnEventRight, &S::OnClickEvent},
      {F::MultiPlay, control->btnMultiplayRight, &S::OnEnterModeRoomScreen},
      {F::RankFunc, control->btnRankRight, &S::OnClickInvadeRank},
      {F::Handbook, control->btnHandbookRight, &S::OnClickHandbook},
      {F::Camp, control->btnCampScreen, &S::OnClickCampScreen},
      {F::Storage, control->btnStorage, &S::OnClickStorage},
      {F::Passport, control->btnPassportRight, &S::OnClickPassport},
  };
  for (auto& door : doors) {
    if (door.type != type) continue;
    if (!door.button || isSeen(door.button)) return Leave(door.open);
    ExFunctionOpen::InstanceLockTips(type == F::Fashion ? F::FashionSystem : type);  // its button hangs on the latter
  }

  if (type == F::ActivityCalendar) {
    auto& quests = *control->questPanel;  // it has another button for the same while it is folded
    for (auto& button : {quests.btnActivityCalendar, quests.btnConActivityCalendar})
      if (button && button->ActiveInHierarchy()) return OnClickBtnActivityCalendar();
    ExFunctionOpen::InstanceLockTips(type);
  } else if (type == F::Compound) {
    rightMenuInOrOut ? CloseBagGrid() : OnOpenBagGrid();
  } else if (type == F::COGQuick) {
    if (IsSomebodyThere(*control)) return onClickNPCFunc();
    if (auto offer = HallButton()) return ExecuteClickEvents(offer);
    if (isSeen(control->btnFunc) && HaveBindClick(control->btnFunc->object))
      ExecuteClickEvents(control->btnFunc->object);
    isSeen(control->btnInteract) ? TriggerInteractBtn() : QuestTrackScreen::NavWorldTree();
  }
}

void MainCityScreen::ShowRoulette() {
  control->roulette->SetActive(true);
  control->rouletteSelect->SetActive(false);
}
// Putting the ring out is also the choice: it is made in MainCityRoulette::OnDisable.
void MainCityScreen::HideRoulette() { control->roulette->SetActive(false); }

// ---- The ring

static constexpr RouletteSector kSectors[] = {
    {10, 50, F::DrawCard, -80},   {50, 90, F::Shop, -40},           {90, 130, F::Fashion, 0},
    {130, 170, F::MultiPlay, 40}, {-170, -130, F::Passport, 100},   {-130, -90, F::SoulCore, 140},
    {-90, -50, F::Skill, 180},    {-50, -10, F::EquipPosTen, -140},
};

// Eight sectors of 40 degrees leave two gaps of 20, around straight right and straight left, where
// null means no choice. The lower bound belongs to a sector and the upper doesn't: 50 is Shop, not
// DrawCard, and 170 is nothing.
const RouletteSector* MainCityRoulette::SectorAt(float angle) {
  for (auto& sector : kSectors)
    if (angle >= sector.from && angle < sector.until) return &sector;
  return nullptr;
}

// Vector2::Angle gives the size and the cross product the sign. From (1, 0) to (0, 1) the product
// is 1 and the result 90; to (0, -1) it is -1 and the result -90. Straight left it is 0, which
// gives -180 and lies in no sector.
float MainCityRoulette::VectorAngle(Vector2 from, Vector2 to) {
  const float angle = Vector2::Angle(from, to);
  return from.x * to.y - from.y * to.x > 0 ? angle : -angle;
}

float MainCityRoulette::PointerAngle() const {
  Vector2 pointer;
  if (CustomInputManager::Instance()->IsGamePadInput()) {
    pointer = {Input::GetAxis("GamePad_Right_Axis_X"), Input::GetAxis("GamePad_Right_Axis_Y")};
  } else {
    const Vector2 mouse = Input::MousePosition();
    const Vector3 point = GameUIRoots::Instance->uiCamera->Get<Camera>()->ScreenToWorldPoint({mouse.x, mouse.y, 0});
    // Position() is in world coordinates, hence the conversion of the mouse's pixels. Only the
    // direction from there counts, not the distance.
    pointer = {point.x - object->Position().x, point.y - object->Position().y};
  }
  return VectorAngle({1, 0}, pointer);
}

void MainCityRoulette::OnEnable() {
  auto input = CustomInputManager::Instance();
  const bool isGamePad = input->IsGamePadInput();
  if (isGamePad)
    input->showMainCityRoulette = true;
  else
    ForceMouse("mainCityRoulette", true);
  if (handleIcon) handleIcon->SetActive(isGamePad);
}

void MainCityRoulette::Update() {
  auto* sector = SectorAt(PointerAngle());
  rouletteSelect->SetActive(sector != nullptr);
  // turn is the sector's middle less 110 degrees, brought into -180 to 180: Shop has 70 - 110 =
  // -40, Passport -150 - 110 = -260, which is 100.
  if (sector) rouletteSelect->localRotation = Quaternion::Euler({0, 0, sector->turn});
}

void MainCityRoulette::OnDisable() {
  auto input = CustomInputManager::Instance();
  if (!input || !GameUIRoots::Instance) return;
  // Both are undone whichever OnEnable chose, since the player may have changed from mouse to
  // gamepad while the ring was open.
  input->showMainCityRoulette = false;
  ForceMouse("mainCityRoulette", false);
  if (!GameUIRoots::JoystickIsEnable()) return;  // another key has opened a page meanwhile
  // The choice passes the same tests as a key, so a ring that closes because the city is hidden
  // opens nothing.
  if (auto* sector = SectorAt(PointerAngle())) Press(sector->function);
}
