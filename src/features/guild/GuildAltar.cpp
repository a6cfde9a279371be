/*
 * Puts guild altars into a level and lets the hero use them. Create loads the model, places a copy
 * and adds a GuildAltarCtrl, which in turn adds the GuildAltarIcon for the name. When the hero
 * steps into the trigger, Offer shows the name and hands the interact button a callback that opens
 * the screen fitting the altar's id; stepping out takes both back. GuildAltarCampControl sits on
 * the model itself and switches its parts when the camps change. Most decisions rest on the
 * altar's id and on the shared guild data.
 */
#include "features/guild/GuildAltar.h"

#include "app/GameAppStateManager.h"
#include "content/ResourceManager.h"
#include "core/ExUIEvent.h"
#include "core/TimerBehaviour.h"
#include "core/UIMsg.h"
#include "core/events/MSG_Invades.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_npc_property.pb.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Label.h"
#include "features/city/MainCityScreen.h"
#include "features/city/NpcFunctionIcons.h"
#include "features/guild/GuildData.h"
#include "features/guild/GuildHangUpScreen.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/Holds.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/fight/FightUICommonPanel.h"

class GuildAltarScreen;

using Invades = MessageDispatcher<MSG_Invades>;

static constexpr int32 kOwn = 2100, kEnemys = 2101, kNeutral = 2102;
static Shared<GuildData> Guild() { return Store()->GuildNetInfo(); }

// Nothing stands there while a third guild holds the neutral one.
void GuildAltarEntity::Create(int32 id, Handle<SceneObject> place) {
  const std::string model = GuildData::GetGuildAltarModelByNpcId(id);
  if (model.empty()) return;
  ResourceManager::Instance()->LoadResource(model, [id, place](Shared<ResLoadParams>, Handle<Object> loaded) {
    auto asset = loaded.As<SceneObject>();
    // Loading ends later, when the place may already be gone, so both handles are checked here and
    // not before the request.
    if (!asset || !place) return;
    auto altar = asset->Copy();
    altar->SetPosition(place->Position());
    altar->SetForward(place->Forward());
    if (auto parts = altar->Get<GuildAltarCampControl>()) parts->SetAltarId(id);
    auto animator = altar->GetBelow<Animator>(true);
    // The neutral altar stands still while no guild holds it, which altarGuildId 0 means.
    if (animator && id == kNeutral && Guild()->altarGuildId == 0) animator->SetEnabled(false);
    altar->Add<GuildAltarCtrl>()->Init(id);
  });
}

// ---- What the hero does there

void GuildAltarCtrl::Init(int32 altarId) {
  id = altarId;
  altarIcon = object->Add<GuildAltarIcon>();
  altarIcon->Init(id);
  auto hide = On<&GuildAltarCtrl::OnMsg_HideInvades>(this);
  // The same handler serves both messages: one for all altars, the other registered with this
  // altar's number as text, such as "2102".
  Invades::AddListener(MSG_Invades::Msg_HideAllInvades, hide);
  Invades::AddListener(MSG_Invades::Msg_HideOneInvades, std::to_string(id), hide, true);
}

void GuildAltarCtrl::OnDestroy() {
  // The name hangs under the UI roots and not under the altar, so it goes only when the icon's own
  // OnDestroy removes it.
  if (altarIcon) Destroy(altarIcon);
}

void GuildAltarCtrl::OnTriggerEnter(Handle<Collider> other) {
  if (other->object->tag == "hero") Offer(true);
}
// The city's menu has hidden the button.
void GuildAltarCtrl::OnTriggerStay(Handle<Collider> other) {
  auto city = GameUIRoots::Get<MainCityScreen>();
  if (city && !city->btnInteractIsShow) OnTriggerEnter(other);
}
void GuildAltarCtrl::OnTriggerExit(Handle<Collider> other) {
  if (other->object->tag == "hero") Offer(false);
}

void GuildAltarCtrl::Offer(bool on) {
  altarIcon->visible = on;
  // Stays null when the offer is withdrawn, so the button is left with no callback.
  Action<Handle<SceneObject>> open = nullptr;
  if (on) open = On<&GuildAltarCtrl::OpenAltarScreen>(this);
  const auto state = GameAppStateManager::GetCurrentWorldState();
  // The button belongs to a different panel in each state: the fight panel in BattlePVE, the city
  // screen in GuildCamp. In other states only the name changes.
  if (state == GameAppState::BattlePVE)
    if (auto fight = GameUIRoots::Get<FightUICommonPanel>()) fight->ShowBtnNpcFun(on, open);
  if (state == GameAppState::GuildCamp)
    if (auto city = GameUIRoots::Get<MainCityScreen>()) city->ShowInteractBtn(on, open);
}

void GuildAltarCtrl::OpenAltarScreen() {
  // The own altar passes both checks. The others need a guild first and then a rival: with
  // enemyGuildId 0, altar 2101 refuses with PushTipNoRivalsPlunder and 2102 with
  // PushTipNoRivalsOccupy.
  if (id != kOwn && !Guild()->BeInGuild()) return Refuse("PushTipAfterjoined");
  if (id != kOwn && Guild()->enemyGuildId == 0)
    return Refuse(id == kEnemys ? "PushTipNoRivalsPlunder" : "PushTipNoRivalsOccupy");
  if (id == kNeutral) {
    GameUIRoots::Open<GuildAltarScreen>();
    return;
  }
  // Set before opening, so that the hang-up screen finds the right type when it starts.
  GuildHangUpScreen::openType = id == kOwn ? GuildHangUpType::Self : GuildHangUpType::Enemy;
  GameUIRoots::Open<GuildHangUpScreen>();
}

// The altar goes when the level closes its invasion points.
void GuildAltarCtrl::OnMsg_HideInvades() {
  // An altar that is already hidden ignores further messages.
  if (!object->ActiveInHierarchy()) return;
  auto hide = Action<>(this, [this] {
    altarIcon->visible = false;
    object->SetActive(false);
  });
  TimerBehaviour::After(0.5f, hide, false, "GuildAltar" + std::to_string(id));
}

// ---- Its name

void GuildAltarIcon::Start() {
  auto roots = GameUIRoots::Instance;
  // Reads id_, so Init must have run by now. Without a row or a template goIcon stays empty, and
  // Update does nothing.
  auto row = DataManager::Instance()->GetNpcProperty(id_);
  if (!roots || !roots->npcHeadInfo || !row) return;
  goIcon = AddChild(roots->fixedLayout0, roots->npcHeadInfo);
  goIcon->name = "guildAltarIcon" + std::to_string(id_);
  auto head = goIcon->Get<NpcFunctionIconsControl>();
  SetTxt(head->lbl_name, GetUIText(row->name()));
  Show(head->lbl_title, false);
  Show(goIcon, false);
}

void GuildAltarIcon::Update() {
  if (!goIcon) return;
  // The name floats 4 units above the altar, and its place is worked out only while it is wanted
  // and the city is not hidden.
  Show(goIcon, visible && !IsCityHidden() && FollowOnScreen(goIcon, object->Position() + Vector3{0, 4, 0}));
}

void GuildAltarIcon::OnDestroy() {
  if (goIcon) Destroy(goIcon);
}

// ---- Whose it is

void GuildAltarCampControl::Fields(FieldList& f) { f("campModelList", campModelList); }

// An id other than these three leaves altarType as it was.
void GuildAltarCampControl::SetAltarId(int32 id) {
  altarId_ = id;
  if (id == kNeutral) altarType = GuildHangUpType::Altar;
  if (id == kEnemys) altarType = GuildHangUpType::Enemy;
  if (id == kOwn) altarType = GuildHangUpType::Self;
}

void GuildAltarCampControl::Start() {
  MessageDispatcher<UIMsg>::AddListener(UIMsg::Guild_Camp_Change,
                                        On<&GuildAltarCampControl::OnMsgGuild_Camp_Change>(this));
}
void GuildAltarCampControl::OnMsgGuild_Camp_Change() {
  // The altar fought for may give a camp below 0, which becomes 0, the first model. The two lines
  // below replace the value for the own and the enemy altar: an own altar with guildCamp 2 shows
  // entry 2, whatever CampOfAltar says.
  int32 camp = std::max(Guild()->CampOfAltar(), 0);
  if (altarType == GuildHangUpType::Self) camp = Guild()->guildCamp;
  if (altarType == GuildHangUpType::Enemy) camp = Guild()->enemyGuildCamp;
  ShowOnly(campModelList, camp);
}
