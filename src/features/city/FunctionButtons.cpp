/*
 * Drives the button groups of the main city screen: the icon bar with its fold handle, the menu
 * sliding in from the right, the buttons offered at an NPC, and the single buttons for things
 * within reach. Two tables tie buttons to the function that must be open, and InitIcon turns them
 * into visible icons, click handlers and lock placeholders. The slides run as routines that read
 * the state flags, so callers set those flags before starting one. rightMenuInOrOut also holds
 * back the interact button, and FuncIcons holds the NPC buttons from the time they are made until
 * ClearNpcButtons empties it.
 */
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/unit/UnitNpcInfo.h"
#include "content/ResourceManager.h"
#include "core/Logger.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_function_open.pb.h"
#include "data/data_npc_func.pb.h"
#include "data/data_npc_property.pb.h"
#include "data/rows/Icons.h"
#include "engine/scene/Time.h"
#include "features/city/MainCityScreen.h"
#include "features/city/MainCityScreenControl.h"
#include "features/quests/DailyTaskManager.h"
#include "net/NetDataMgr.h"
#include "player/input/CustomInputManager.h"
#include "ui/ExFunctionOpen.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"

using F = FunctionType;

namespace {

using Control = MainCityPanelScreenControl;
using City = MainCityScreen;

// The lower and upper buttons, and what has to be open for them.
constexpr std::pair<Handle<Button> Control::*, FunctionType> kButtons[] = {
    {&Control::btnStorageDown, F::Storage},
    {&Control::btnSkill, F::Skill},
    {&Control::btnSoulCore, F::SoulCore},
    {&Control::btnDrawCard, F::DrawCard},
    {&Control::btnRoleBag, F::Role},
    {&Control::btnQuest, F::QuestSystem},
    {&Control::btnRecommend, F::RecommendFunc},
    {&Control::btnShop, F::Shop},
    {&Control::btnExchangeShop, F::ExchangeShop},
    {&Control::btnFashion, F::FashionSystem},
    {&Control::btnEvent, F::Event},
    {&Control::btnChatSystem, F::Converse},
    {&Control::btnRank, F::RankFunc},
    {&Control::btnHandbook, F::Handbook},
    {&Control::btnTopRightShop, F::Shop},
    {&Control::btnTopRightEvent, F::Event},
    {&Control::btnGold, F::Shop},
    {&Control::btnHunyu, F::Shop},
};

// The menu on the right.
constexpr struct {
  // Pointers to members let the table be constexpr; they are resolved against the live control
  // when the menu is built.
  Handle<MainCityFuncBtnControl> Control::*button;
  FunctionType type;
  // Called through Leave, which closes the menu after the screen has been opened.
  void (City::*open)();
} kMenu[] = {
    {&Control::btnBagRight, F::Role, &City::OnClickRoleBag},
    {&Control::btnSkillRight, F::Skill, &City::OnClickSkill},
    {&Control::btnMailRight, F::Mail, &City::OnClickMail},
    {&Control::btnSoulcoreRight, F::SoulCore, &City::OnclickSoulCore},
    {&Control::btnDrawCardRight, F::DrawCard, &City::OnClickDrawCard},
    {&Control::btnMultiplayRight, F::MultiPlay, &City::OnEnterModeRoomScreen},
    {&Control::btnPassportRight, F::Passport, &City::OnClickPassport},
    {&Control::btnWanFaRight, F::WanFa, &City::OnClickWanfa},
    {&Control::btnTaskRight, F::QuestSystem, &City::OnClickBtnQuest},
    {&Control::btnGuildRight, F::GuildSystem, &City::OnClickBtnGuild},
    {&Control::btnExchangeShopRight, F::ExchangeShop, &City::OnClickExchangeShop},
    {&Control::btnFashionRight, F::FashionSystem, &City::OnClickBtnFashion},
    {&Control::btnEventRight, F::Event, &City::OnClickEvent},
    {&Control::btnRankRight, F::RankFunc, &City::OnClickInvadeRank},
    {&Control::btnHandbookRight, F::Handbook, &City::OnClickHandbook},
    {&Control::btnPayShopRight, F::Shop, &City::OnClickShop},
    {&Control::btnFriend, F::Friend, &City::OnClickBtnFriend},
    {&Control::btnCampScreen, F::Camp, &City::OnClickCampScreen},
    {&Control::btnStorage, F::Storage, &City::OnClickStorage},
    {&Control::btnWorldTree, F::WorldTreeProgress, &City::OnClickBtnWorldTreeReward},
    {&Control::btnEquipRecommand, F::RecCollocate, &City::OnClickBtnEquipRecommand},
};

// A function that isn't open yet shows its button, unless its row says otherwise.
bool IsShown(FunctionType type) {
  // Only this value of front_show hides a locked function; a function without a row at all is
  // shown.
  constexpr int32 kHidden = -1;
  if (DataManager::Instance()->IsFunctionOpen(type)) return true;
  auto row = DataManager::Instance()->GetFunctionOpen(type);
  return !row || row->front_show() != kHidden;
}

}  // namespace

// ---- What is open

void MainCityScreen::InitIcon() {
  // The grid is laid out after the loop, once it is settled which icons are active. Several
  // buttons may depend on the same function, as those for F::Shop do.
  for (auto& [button, type] : kButtons) InitIcon(control.Get()->*button, type);
  control->grFuncIcons->Reposition();
  InitRightBtnGrid();
  ShowChargeReward();
}

// A button without a MainCityFuncBtnControl depends on IsShown alone. One that has it also needs
// showUnder, so even an open function can be left out here.
void MainCityScreen::InitIcon(Handle<Button> btn, FunctionType unlockType) {
  auto function = btn->object->Get<MainCityFuncBtnControl>();
  btn->object->SetActive((!function || function->showUnder) && IsShown(unlockType));
}

// Binds and shows the entries of kMenu, puts them in the order of their rows and pads the grid
// with locks. Locks from an earlier call are reused, so the method can run again when more
// functions open.
void MainCityScreen::InitRightBtnGrid() {
  // Sorts entries whose row gives no place, meaning a list value below 1, behind the numbered
  // ones.
  constexpr int32 kLast = 99999;
  auto data = DataManager::Instance();
  std::vector<Handle<MainCityFuncBtnControl>> sorted;
  std::vector<FunctionType> hidden;
  // The casting button isn't in kMenu, so the count starts with it: 1 if it is active, 0 if not.
  // Leaving it out would make the number of locks wrong.
  int32 shown = control->btnCastingRight->object->ActiveSelf();
  for (auto& [button, type, open] : kMenu) {
    auto function = control.Get()->*button;
    BindClick(function, Clicked(this, [this, open](Handle<SceneObject>) { Leave(open); }));
    function->object->SetActive(IsShown(type));
    // Hidden functions are collected in table order; the locks below hand them out in that same
    // order.
    if (!function->object->ActiveSelf()) {
      hidden.push_back(type);
      continue;
    }
    shown++;
    auto row = data->GetFunctionOpen(type);
    // Without a row there is no order to sort by. The button stays visible and counted but isn't
    // moved, so it ends up ahead of the sorted ones.
    if (!row) continue;
    function->order = row->list() < 1 ? kLast : row->list();
    sorted.push_back(function);
  }
  BindClick(control->btnCastingRight,
            Clicked(this, [this](Handle<SceneObject>) { Leave(&MainCityScreen::OnClickCasting); }));
  Sort(sorted, [](auto& a, auto& b) { return a->order < b->order; });
  // Moving the buttons to the end one after another leaves the siblings in sorted order, and the
  // locks, moved later, come last.
  auto toEnd = [](Handle<SceneObject> button) { button->SetSiblingIndex(button->Parent()->ChildCount() - 1); };
  for (auto& function : sorted) toEnd(function->object);

  // The last line is filled up with locks, which tell when the next functions open.
  const int32 columns = std::max(control->RightBtnPanelGrid->maxPerLine, 1);  // 0: all in one line
  // With 4 columns and 10 buttons shown, 10 % 4 is 2, so 2 locks complete the line. With 8 shown
  // the remainder is 0 and a whole line of 4 locks follows. There is thus always at least one
  // lock.
  const auto locks = static_cast<size_t>(columns - shown % columns);
  // The list only grows; locks that aren't needed this time are switched off in the loop below
  // rather than destroyed.
  while (lockBtnList.size() < locks)
    lockBtnList.push_back(control->goLockBtn->Copy(control->RightBtnPanelGrid->object));
  for (size_t i = 0; i < lockBtnList.size(); i++) {
    lockBtnList[i]->SetActive(i < locks);
    if (i < locks) toEnd(lockBtnList[i]);
    // The type is captured by value because hidden is gone by the time of a click. Locks beyond
    // the hidden functions carry F::Max and just refuse with a general message.
    BindClick(lockBtnList[i], [type = i < hidden.size() ? hidden[i] : F::Max](auto) {
      type == F::Max ? Refuse("uiCommonFuncUnopen") : void(ExFunctionOpen::InstanceLockTips(type));
    });
  }
  control->RightBtnPanelGrid->Reposition();
}

// Sets the dot on each listed menu button, then lights the dot on the button that opens the menu
// if one of them is lit.
void MainCityScreen::UpdateRedPointRightBtnGrid() {
  auto red = RedPointManager::Instance();
  auto daily = [&](FunctionType type) { return red->CheckNeedShowDailyRefreshRedPoint(type); };
  // The conditions are evaluated while this array is built, whether or not the function is open.
  // The friend entry copies the state of goFriendRedPoint, so that object has to be up to date
  // before this runs.
  const struct {
    Handle<MainCityFuncBtnControl> button;
    FunctionType type;
    bool show;
  } points[] = {
      {control->btnBagRight, F::Role,
       red->EquipCheckNeedShow() || red->EnableBagEquipResolveRedPoint() || red->RcRedPoint()},
      {control->btnSkillRight, F::Skill, red->SkillRedPointState().CheckNeedShow() || red->TalentTree()},
      {control->btnSoulcoreRight, F::SoulCore,
       red->SoulCoreRedPointState().CheckNeedShow(1) || red->EnableBagSoulCoreResolveRedPoint()},
      {control->btnTaskRight, F::QuestSystem, red->EnableQuestScreenRedPoint()},
      {control->btnMailRight, F::Mail, red->MailRedPointState().CheckNeedShow()},
      {control->btnExchangeShopRight, F::ExchangeShop, red->ExchangeShopRedPoint().CheckNeedShow()},
      {control->btnDrawCardRight, F::DrawCard, daily(F::DrawCard)},
      {control->btnWanFaRight, F::WanFa, daily(F::WanFa)},
      {control->btnMultiplayRight, F::MultiPlay,
       daily(F::MultiPlay) || red->HavePassportDailyQuestReward || red->HavePassportSeasonQuestReward},
      {control->btnPassportRight, F::Passport, red->EnablePassportScreenRedPoint()},
      {control->btnHandbookRight, F::Handbook, red->EnableHandbookScreenRedPoint()},
      {control->btnFashionRight, F::FashionSystem, red->EnableFashionScreenRedPoint()},
      {control->btnEventRight, F::Event, red->EnableEventScreenRedPoint()},
      {control->btnPayShopRight, F::Shop, red->EnablePayShopScreenRedPoint()},
      {control->btnFriend, F::Friend, control->goFriendRedPoint->ActiveSelf()},
  };
  bool any = red->TalentTree();
  for (auto& [button, type, show] : points) {
    const bool isOn = show && DataManager::Instance()->IsFunctionOpen(type);  // nothing waits behind a lock
    button->redPoint->SetActive(isOn);
    any |= isOn;
  }
  control->BtnFuncBtnsOpenRedPoint->SetActive(any);
}

// ---- The menu slides in and out

static constexpr int32 kMenuWidth = 480, kMenuOffset = 20;

// Both flags are set before the slide starts: the routine picks its direction from
// rightMenuInOrOut, and isOpening blocks CloseBagGrid until the routine clears it.
void MainCityScreen::OnOpenBagGrid() {
  rightMenuInOrOut = isOpening = true;
  Restart(slide_, MoveBagGridInOrOut());
  control->RightBtnPanelCloseMask->object->SetActive(true);
  SoundManager::PlayUISound(UISoundID::MainCityRightLayoutBtnOpen);
  CustomInputManager::AddIntoForceShowMainCityMouseList("rightMenu");
  ShowInteractBtn(false, nullptr);
}

void MainCityScreen::Leave(void (MainCityScreen::*open)()) {
  (this->*open)();
  CloseBagGrid();
}

void MainCityScreen::CloseBagGrid() {
  // Does nothing if the menu is already in, or while it is still sliding out into view. Leave
  // relies on this, as it calls here after every function it opens.
  if (!rightMenuInOrOut || isOpening) return;
  rightMenuInOrOut = false;
  Restart(slide_, MoveBagGridInOrOut());
  control->RightBtnPanelCloseMask->object->SetActive(false);
  SoundManager::PlayUISound(UISoundID::MainCityRightLayoutBtnClose);
  CustomInputManager::RemoveForceShowMainCityMouseList("rightMenu");
  ShowInteractBtn(btnInteractIsShow, nullptr);
}

// Slides from wherever the anchors are now, so a slide that starts halfway doesn't jump. Both
// anchors move by the same distance, which keeps the panel at its width of 480.
Routine MainCityScreen::MoveBagGridInOrOut() {
  constexpr float kTime = 0.33f;  // s
  auto panel = control->RightBtnPanel;
  const int32 left = panel->leftAnchor.absolute, right = panel->rightAnchor.absolute;
  // Open, the anchors are -480 and 0; closed, they are 20 and 500, the same width moved 500 to the
  // right. Halfway through opening from the closed place, left is 20 - 250 = -230 and right is 500
  // - 250 = 250.
  const int32 toLeft = rightMenuInOrOut ? -kMenuWidth : kMenuOffset;
  const int32 toRight = rightMenuInOrOut ? 0 : kMenuWidth + kMenuOffset;
  for (float share = 0; share < 1; share += Time::deltaTime / kTime) {
    panel->leftAnchor.absolute = left + ToInt(static_cast<float>(toLeft - left) * share);
    panel->rightAnchor.absolute = right + ToInt(static_cast<float>(toRight - right) * share);
    AWAIT(NextFrame());
  }
  // The loop stops before share reaches 1, so the exact end has to be set here.
  panel->leftAnchor.absolute = toLeft;
  panel->rightAnchor.absolute = toRight;
  isOpening = false;
}

// ---- The lower bar folds up, or leaves with the icons above

static constexpr float kMove = 0.25f, kKickback = 0.05f, kFade = 0.05f;  // s
static constexpr float kKickbackWidth = 10;

// The label names what the next click will do, hence the fold text when open. With immediate set,
// the end state is applied at once instead of being played by FuncBtnsMove.
void MainCityScreen::OnFuncBtnsOpen(bool open, bool immediate) {
  SetTxt(control->lbFuncBtnsHandle, GetUIText(open ? "uiFuncBtnsFold" : "uiFuncBtnsUnfold"));
  if (!immediate) return Restart(funcBtnsMove, FuncBtnsMove(open));
  auto grid = control->grFuncIcons;
  grid->object->SetActive(open);
  grid->cellWidth = open ? funcBtnsGrid_widtn : 0;
  grid->Reposition();
  // The tween is disabled before its end value is sampled, so that it doesn't go on animating over
  // it.
  control->btnsGridAlpha->SetEnabled(false);
  control->btnsGridAlpha->Sample(open ? 1 : 0);
}
void MainCityScreen::OnClickFuncBtnsHandle() {
  // Clicks during a running move are dropped, so isFuncBtnsOpen can't get ahead of what the bar
  // shows.
  if (funcBtnsMove) return;
  Click();
  OnFuncBtnsOpen(isFuncBtnsOpen = !isFuncBtnsOpen, false);
}
// Both directions go 10 beyond the full cell width and take 0.3 s. Opening slides for 0.25 s and
// springs back for 0.05 s, with the fade running alongside. Closing widens for 0.05 s, shrinks for
// 0.2 s and fades for 0.05 s.
Routine MainCityScreen::FuncBtnsMove(bool open) {
  auto group = control->grFuncIcons->object;
  if (open) {
    group->SetActive(true);
    control->btnsGridAlpha->PlayFrom(0, 1, kFade);
    AWAIT(SlideFuncBtns(funcBtnsGrid_widtn + kKickbackWidth, kMove));
    AWAIT(SlideFuncBtns(funcBtnsGrid_widtn, kKickback));
  } else {
    AWAIT(SlideFuncBtns(funcBtnsGrid_widtn + kKickbackWidth, kKickback));
    AWAIT(SlideFuncBtns(0, kMove - kFade));
    control->btnsGridAlpha->PlayFrom(1, 0, kFade);
    AWAIT(Seconds(kFade));
    // Switched off only after the wait; doing it earlier would cut off the fade.
    group->SetActive(false);
  }
}
// Animates the spacing of the icons, not their positions, so the grid is laid out again after each
// change. A duration of 0 skips the loop, and with it the division, and goes straight to the
// target.
Routine MainCityScreen::SlideFuncBtns(float cellWidth, float seconds) {
  auto grid = control->grFuncIcons;
  const float from = grid->cellWidth;
  for (float time = 0; time < seconds; time += Time::deltaTime) {
    grid->cellWidth = Maths::Lerp(from, cellWidth, time / seconds);
    grid->Reposition();
    AWAIT(NextFrame());
  }
  grid->cellWidth = cellWidth;
  grid->Reposition();
}

void MainCityScreen::OnClickIconHide() {
  // Flipped first, because the lambda passes the new state to each tween as its direction.
  bIsIconHide = !bIsIconHide;
  auto play = [this](Handle<Tween> tween) {
    tween->Play(bIsIconHide);
    tween->ResetToBeginning();
  };
  for (auto& tween : control->IconTp) play(tween);
  for (auto& tween : control->IconTs) play(tween);
  play(control->IconHide->object->Get<RotationTween>());
}

// ---- At an NPC

void MainCityScreen::onNPCFuncInteraction(bool enter, const UnitNpcInfo& npcInfo, const std::string& iconRes,
                                          Action<> callback, const std::string& btnName) {
  if (enter) {
    // Remembered before the check of iconRes, so that leaving is still matched to this NPC when
    // the check ends the method early.
    npcPropertyId = npcInfo.property_id;
    if (Split(iconRes, ',').size() < 2) return;
    SetTxt(control->lbNPCFuncBtnName, GetUIText(btnName));
    control->lbNPCFuncHead->object->SetActive(true);
    npcFuncCallback = std::move(callback);
    RefreshAddBtn(npcInfo);
    CustomInputManager::AddIntoForceShowMainCityMouseList("npcMenu");
  } else if (npcPropertyId == npcInfo.property_id) {
    npcPropertyId = 0;
    npcFuncCallback = nullptr;
    control->lbNPCFuncHead->object->SetActive(false);
    ClearNpcButtons();
    CustomInputManager::RemoveForceShowMainCityMouseList("npcMenu");
  }
}

// Borrows the label and callback slot of the NPC button, but makes no further buttons and leaves
// npcPropertyId as it is.
void MainCityScreen::EnterBossSoulArea(bool enter, Action<> callback, const std::string& btnName) {
  if (enter) SetTxt(control->lbNPCFuncBtnName, GetUIText(btnName));
  control->lbNPCFuncHead->object->SetActive(enter);
  npcFuncCallback = enter ? std::move(callback) : nullptr;
}

void MainCityScreen::ClearNpcButtons() {
  for (auto& button : FuncIcons) {
    if (!button) continue;
    button->object->SetActive(false);  // those that follow at once take its place
    Destroy(button->object);
  }
  // Emptied so that OnRefreshNpcChatFuncRedPoint, which walks this list, doesn't reach destroyed
  // buttons.
  FuncIcons.clear();
}

// Rebuilds the buttons from the comma-separated ids of the NPC, in their given order. npcProperty
// must be set. Parts that aren't numbers are skipped silently, while an id without a row is logged
// and the rest still appear.
void MainCityScreen::RefreshAddBtn(const UnitNpcInfo& npcInfo) {
  constexpr int32 kGhostGods = 204;
  auto data = DataManager::Instance();
  ClearNpcButtons();
  for (auto& part : Split(npcInfo.npcProperty->func(), ',')) {
    const auto id = ParseNumber<int32>(part);
    if (!id || !data->IsNpcFuncOpen(*id) || data->IsNpcFuncClose(*id)) continue;
    // This function is offered only while there are ghost materials in the store.
    if (*id == kGhostGods && Store()->GetGhostMaterials().empty()) continue;
    if (auto row = data->GetNPCFunc(*id))
      AddNpcButton(*id, *row);
    else
      Console::Error("NPC " + std::to_string(npcInfo.property_id) + " offers an unknown function: " + part);
  }
  // This is the template the buttons are copied from. It is hidden before the layout so that it
  // doesn't show as a button itself.
  control->MainCityBtnItem->object->SetActive(false);
  OnRefreshNpcChatFuncRedPoint();
  control->grDownFuncIcons->Reposition();
}

void MainCityScreen::AddNpcButton(int32 id, const Data::NpcFunc& row) {
  auto object = control->MainCityBtnItem->object->Copy(control->grDownFuncIcons->object);
  object->name = row.name();
  // The copy may come from a template that an earlier refresh has already hidden.
  object->SetActive(true);
  auto button = object->Get<MainCityFuncBtnControl>();
  // OnRefreshNpcChatFuncRedPoint picks the red point by this id, so it must be set before that
  // runs.
  button->id = id;
  SetTxt(button->LbFunc, GetUIText(row.name()));
  BindClick(object, Clicked(this, [this, id](Handle<SceneObject> go) { InvokeFuncBtn(id, go); }));
  BindPress(object, On<&MainCityScreen::onPressBtnIcon>(this));
  // A row without an atlas keeps the icon of the template.
  if (auto& icon = IconRes(row); !icon.atlas.empty())
    ResourceManager::Instance()->LoadIcon("Prefab/Atlas/$Icon/" + icon.atlas + ".prefab", icon.sprite, button->Icon);
  FuncIcons.push_back(button);
}

void MainCityScreen::OnRefreshNpcChatFuncRedPoint() {
  auto red = RedPointManager::Instance();
  auto daily = [&](FunctionType type) { return red->CheckNeedShowDailyRefreshRedPoint(type); };
  // The cases are NPC function ids, not FunctionType values. Each return has to be a bool, since
  // the lambda's return type is deduced; hence the cast for 210. Ids not listed get no dot.
  auto isOn = [&](int32 id) {
    switch (id) {
      case 206: return daily(F::AdvForging) || daily(F::LegForging);
      case 209: return red->SkillRedPointState().CheckNeedShow();
      case 210: return static_cast<bool>(red->NeedShowGhostPoint);
      case 405: return red->MailRedPointState().CheckNeedShow();
      case 407: return daily(F::DrawCard);
      case 408: return red->EnablePayShopScreenRedPoint();
      case 409: return daily(F::GuildSystem);
      case 413: return red->ExchangeShopRedPoint().CheckNeedShow();
      case 904: return Store()->CheckCampRewardRedPoint();
      case 1300: return red->SoulCoreRedPointState().CheckNeedShow(1);
      default: return false;
    }
  };
  // This function is marked with redPoint2, and it is the only one that lights it.
  constexpr int32 kPlotLevel = 1001;
  for (auto& button : FuncIcons) {
    button->redPoint->SetActive(isOn(button->id));
    button->redPoint2->SetActive(button->id == kPlotLevel);
  }
}

void MainCityScreen::onClickNPCFunc() {
  using enum DailyTaskType;
  // Keyed by the property id of the NPC, not by its functions. Two NPCs, 114 and 104, count
  // towards the same task.
  static const Map<int32, DailyTaskType> propertyIdDailyTaskMap = {{111, SESS_1}, {115, SESS_2}, {117, SESS_3},
                                                                   {105, SESS_4}, {102, SESS_5}, {114, SESS_6},
                                                                   {104, SESS_6}, {110, SESS_7}};
  Click();
  // Called without a check, so it must have been set by onNPCFuncInteraction or EnterBossSoulArea,
  // which show the label and store the callback in the same call.
  npcFuncCallback();
  // An NPC that isn't in the map, or an id of 0 after leaving, records nothing.
  if (auto* task = propertyIdDailyTaskMap.Find(npcPropertyId)) DailyTaskManager::Instance()->Record(*task, 1, false);
}

void MainCityScreen::onPressBtnIcon(Handle<SceneObject> btn, bool isPressed) {
  auto button = btn->Get<MainCityFuncBtnControl>();
  // Objects without the control have no pair of icons to swap.
  if (!button) return;
  button->NormalIcon->SetActive(!isPressed);
  button->SelectIcon->SetActive(isPressed);
}

// ---- At things that can be used

static void Show(Handle<Button> button, bool show, MainCityScreen::Clicked callBack) {
  button->object->SetActive(show);
  // A null callback leaves the click handler as it is, so callers can change visibility alone.
  if (show && callBack) BindClick(button, std::move(callBack));
}
static void KeepCursor(const char* reason, bool keep) {
  keep ? CustomInputManager::AddIntoForceShowMainCityMouseList(reason)
       : CustomInputManager::RemoveForceShowMainCityMouseList(reason);
}

void MainCityScreen::ShowFuncBtn(bool bShow, Clicked callBack) {
  Show(control->btnFunc, bShow, std::move(callBack));
  KeepCursor("FuncBtn", bShow);
}
void MainCityScreen::ShowInteractBtn(bool bShow, Clicked callBack) {
  // The open menu overrides the request. The result, not bShow, is stored and decides about the
  // cursor, so a button held back by the menu doesn't keep the cursor visible.
  btnInteractIsShow = bShow && !rightMenuInOrOut;
  Show(control->btnInteract, btnInteractIsShow, std::move(callBack));
  KeepCursor("InteractBtn", btnInteractIsShow);
}
void MainCityScreen::ShowStoryLevelBtn(bool bShow, Clicked callBack) {
  // HideStoryLevelBtn overrules the caller. Unlike the two buttons above, this one doesn't hold
  // the cursor.
  Show(control->btnStoryLevel, bShow && !HideStoryLevelBtn, std::move(callBack));
}
void MainCityScreen::TriggerInteractBtn() {
  // Sends the same click events as a real click, but only if the button and its parents are
  // active, so a hidden button can't be triggered.
  if (control->btnInteract->object->ActiveInHierarchy()) ExecuteClickEvents(control->btnInteract->object);
}
