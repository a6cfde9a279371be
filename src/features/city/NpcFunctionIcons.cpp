/*
 * Keeps the name, title, icon and spoken words over an NPC's head, and decides which NPC owns the
 * city's interaction button. The head and the words are children of the interface, not of the NPC,
 * so Update moves them after him and they are destroyed separately. Each NPC checks for itself
 * whether the hero is near, and they settle the button through currNpcFun of the city page:
 * SetShown takes it, passes it on or frees it. The button either starts the usual talk or plays
 * the scene that unlocks a chapter.
 */
#include "features/city/NpcFunctionIcons.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/unit/UnitNpcInfo.h"
#include "content/ResourceManager.h"
#include "core/Logger.h"
#include "core/common/Geometry.h"
#include "data/data_npc_property.pb.h"
#include "engine/ui/UIRoot.h"
#include "engine/ui/Widgets.h"
#include "features/city/MainCityScreen.h"
#include "features/city/MainCityScreenControl.h"
#include "features/quests/NewQuestInfo.h"
#include "features/quests/QuestTrackScreen.h"
#include "net/send/Quests.h"
#include "story/PlotManager.h"
#include "ui/GameUIRoots.h"
#include "ui/Holds.h"
#include "ui/SmallWords.h"
#include "ui/widgets/TabLooks.h"

static constexpr int32 kPlain = 1;  // neither name nor icon

void NpcFunctionIconsControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("lbl_name", lbl_name)("lbl_title", lbl_title)("gr_functions", gr_functions)("icon", icon)("call", call);
}

// ---- One head

void NpcFunctionIcons::Init(UnitNpcInfo& npc, Action<> interact) {
  // Has to run before Start, which reads the NPC for the name and the texts of the head.
  npc_ = &npc;
  interact_ = std::move(interact);
}

void NpcFunctionIcons::Start() {
  auto roots = GameUIRoots::Instance;
  // Without the template control_ stays empty, which is why the other methods test it.
  if (!roots || !roots->npcHeadInfo)
    return Logger::Error(LoggerChannel::LOADING_CHANNEL, "The template of the icons above NPCs is missing");
  auto head = AddChild(roots->fixedLayout0, roots->npcHeadInfo);
  head->name = "NPCFunctionIcons_" + npc_->npcProperty->func();
  control_ = head->Get<NpcFunctionIconsControl>();
  RefreshTexts();
  AddEventIcon();
  // Hidden until Update finds the hero near.
  head->SetActive(false);
}

void NpcFunctionIcons::OnDestroy() {
  // The head hangs below the interface and would outlive its NPC.
  if (control_) Destroy(control_->object);
}
void NpcFunctionIcons::OnDisable() {
  // A hidden NPC no longer moves his words, so they must not stay behind on the display.
  if (call_) Destroy(call_);
}

void NpcFunctionIcons::RefreshTexts() {
  if (!control_) return;
  const bool isNamed = npc_->npcProperty->show_type() != kPlain;
  Show(control_->lbl_name, isNamed);
  SetTxt(control_->lbl_name, npc_->Name());
  SetTxt(control_->lbl_title, isNamed && !npc_->TitleName.empty() ? "<" + npc_->TitleName + ">" : "");
}

void NpcFunctionIcons::Call(const std::string& words, float seconds) {
  if (!control_) return;
  // A copy of the label in the head, placed beside the head in the layout, so it can be seen while
  // the head itself is hidden.
  call_ = AddChild(GameUIRoots::Instance->fixedLayout0, control_->call->object);
  SetTxt(call_->Get<Label>(), words);
  call_->SetActive(false);  // until it has its place
  // Once it is gone the handle is empty, and Update shows the title and icons again.
  Destroy(call_, seconds);
}

void NpcFunctionIcons::AddEventIcon() {
  auto icon = AddChild(control_->gr_functions->object, control_->icon->object);
  icon->name = "1";
  icon->Add<UIFunctionIcon>()->SetCallBackAction(interact_);
  auto& row = *npc_->npcProperty;
  // The resource is written as atlas and sprite with a comma between: "A,b" loads atlas A and
  // shows its sprite b. With fewer than two parts the icon stays hidden.
  const auto picture = Split(row.show_type() == kPlain ? "" : row.icon_res(), ',');
  icon->SetActive(false);
  // The template sits in the same head as its copy and must not show up beside it.
  control_->icon->object->SetActive(false);
  control_->gr_functions->Reposition();
  if (picture.size() < 2) return;
  const std::string atlas = "Prefab/Atlas/$Icon/" + picture[0];
  ResourceManager::Instance()->LoadIcon(
      atlas + ".prefab", Action<Handle<Atlas>>(this, [this, icon, atlas, picture](Handle<Atlas> loaded) {
        if (!loaded) return Logger::Error(LoggerChannel::LOADING_CHANNEL, "An atlas can't be loaded: ", atlas);
        auto sprite = icon->Get<UIFunctionIconControl>()->sp_funcIcon;
        sprite->atlas = loaded;
        sprite->color = Color::white;
        sprite->spriteName = picture[1];
        icon->SetActive(true);
        // Arranged again because the icon was hidden at the first time.
        control_->gr_functions->Reposition();
      }));
}

void NpcFunctionIcons::Update() {
  const Vector3 head = object->Position() + Vector3::up * npc_->Height();
  if (call_) {
    constexpr float kAboveName = 22, kBeside = 12;
    // FollowOnScreen also moves the label to the head, so the shifts below have to come after it.
    Show(call_, !IsCityHidden() && !PlotManager::IsPlotting && FollowOnScreen(call_, head) &&
                    CommonUtil::IsInCameraViewField(head));
    call_->localPosition.y += kAboveName;
    const auto wide = static_cast<float>(call_->Get<Label>()->Width());
    // On a display 1280 wide, a label of 300 may go (1280 - 300) / 2 - 12 = 478 from the middle.
    // For one wider than the display the limit is 0, which centres it and keeps the range for the
    // clamp valid.
    const float most = std::max((UIRoot::DisplaySize().x - wide) / 2 - kBeside, 0.0f);
    call_->localPosition.x = std::clamp(call_->localPosition.x, -most, most);  // his words stay on the display
  }
  if (!control_ || !AppGlobal::m_MainPlayer) return;
  FollowOnScreen(control_->object, head);
  // Meanwhile his words stand there: further up they would lie behind the city's buttons.
  Show(control_->lbl_title, !call_);
  Show(control_->gr_functions, !call_);
  const bool isNear = IsNear();
  // SetShown is called only when the nearness changes or the button should pass to this NPC, not
  // in every frame.
  if (isNear != control_->object->ActiveSelf() || (isNear && IsNext())) SetShown(isNear);
}

// Of several people the button is that of whom the hero looks at, or of the closest.
bool NpcFunctionIcons::IsNext() const {
  constexpr float kAhead = 0.8f, kClearly = 0.3f;  // m: between two the button doesn't flicker
  auto city = GameUIRoots::Get<MainCityScreen>();
  // Without the city page there is no button to take; with the page and a free button any NPC may
  // take it.
  if (!city || !city->currNpcFun) return city != nullptr;
  auto hero = AppGlobal::m_MainPlayer->m_EntityGo;
  const Vector3 place = hero->Position() + hero->Forward() * kAhead;
  // If the owner is 1 m from the point ahead of the hero, another NPC must be closer than 0.7 m to
  // it. The owner never beats himself, so he doesn't take the button again each frame.
  return Vector3::Distance(object->Position(), place) + kClearly <
         Vector3::Distance(city->currNpcFun->object->Position(), place);
}

bool NpcFunctionIcons::IsNear() const {
  auto hero = AppGlobal::m_MainPlayer->m_EntityGo;
  // Uses the same radius as NpcCtrl, but the NPC must also be in the picture, with no story
  // playing and the city not hidden.
  return hero && !PlotManager::IsPlotting && !IsCityHidden() &&
         Vector3::Distance(object->Position(), hero->Position()) < npc_->InteractionRadius() &&
         CommonUtil::IsInCameraViewField(object->Position());
}

void NpcFunctionIcons::SwitchOff() { SetShown(false); }
void NpcFunctionIcons::UpdateNpcFun() {
  // Fills the button again for an NPC whose head is shown, as the chapter he can unlock may have
  // changed.
  if (control_ && control_->object->ActiveSelf()) SetShown(true);
}

// An NPC who can open the next chapter does that first.
void NpcFunctionIcons::SetShown(bool show) {
  auto city = GameUIRoots::Get<MainCityScreen>();
  if (!control_ || !city) return;
  control_->object->SetActive(show);
  // The head above appears for each NPC nearby, but only the owner may clear the button and only
  // the next one may take it.
  if (city->currNpcFun != Handle(this) && !(show && IsNext())) return;  // the button is another one's
  // Once freed, the button goes to another NPC nearby at his next Update.
  city->currNpcFun = show ? this : nullptr;
  auto quest = city->control->questPanel->CurChapterQuest();
  const bool unlocks = quest && quest->ChapterUnlockInfo.isAsked && quest->ChapterUnlockInfo.npc == npc_->property_id;
  Show(city->control->spRedpoint, unlocks && show);
  auto& row = *npc_->npcProperty;
  city->onNPCFuncInteraction(show, *npc_, row.icon_res_city(),
                             unlocks ? On<&NpcFunctionIcons::UnlockChapter>(this) : interact_, row.btn_name());
}

// Both are seen from beside meanwhile, as in other talks.
void NpcFunctionIcons::UnlockChapter() {
  auto tellScene = [](const std::string& word) {
    MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_ToSceneEditor, 0, word);
  };
  auto city = GameUIRoots::Get<MainCityScreen>();
  const int32 plot = city->control->questPanel->CurChapterQuest()->ChapterUnlockInfo.plot;
  const Action<> started(this, [=, this] { tellScene(npc_->npcProperty->model_name() + "Talk"); });
  const Action<> ended(this, [=, this] {
    tellScene("CloseNpcTalk");
    // Sent only after the scene has ended, not when it starts.
    CClientSendMessage::SendQuestChapterUnlockReq();
    // Fetched again, because the page may have closed while the scene was playing.
    auto city = GameUIRoots::Get<MainCityScreen>();
    if (!city) return;
    // Withdraws the button, which still carries the action that unlocks the chapter.
    city->onNPCFuncInteraction(false, *npc_, npc_->npcProperty->icon_res_city(), nullptr, "btn100name");
    Show(city->control->spRedpoint, false);
  });
  PlotManager::TriggerPlot(plot, ended, started);
}
