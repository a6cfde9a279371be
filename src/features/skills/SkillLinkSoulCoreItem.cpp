/*
 * Draws one socket of a skill link and answers the clicks and drags on it. The UpdateSoulCoreItem
 * overloads all end in the one that takes a link info, which sets soulcoreInfo and coreInfo_; the
 * click, drag and red point code reads those. Two static handles are shared by all sockets:
 * s_SelectBagItem, the one in use, and itemDrag, the one being pulled, against which the others
 * test themselves in Update. A drop only sends an exchange request, so the pictures change with a
 * later update.
 */
#include "features/skills/SkillLinkSoulCoreItem.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_soulcore.pb.h"
#include "engine/input/Input.h"
#include "engine/render/ParticleSystem.h"
#include "features/skills/SkillDrag.h"
#include "features/skills/SkillLinkControl.h"
#include "features/skills/SkillLinkScreen.h"
#include "features/skills/SkillSoulItem.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/bag/SoulCoreBagInfo.h"
#include "features/soulcores/bag/SoulCoreBagItem.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"
#include "net/send/SoulCores.h"
#include "ui/ExFunctionOpen.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/UiPanelClip.h"
#include "ui/redpoints/RedPointManager.h"
#include "ui/widgets/Prices.h"

static RedPoint<int32>& Points() { return RedPointManager::Instance()->SoulCoreRedPointState(); }

// Any quality outside 1 to 6 gives the open socket; an empty one gets there because its quality
// counts as 0.
const char* SkillLinkSoulCoreItem::FrameOf(int32 quality) {
  switch (quality) {
    case 1: return "Pic_SoulCorel_White";
    case 2: return "Pic_SoulCorel_Blue";
    case 3: return "Pic_SoulCorel_Purple";
    case 4: return "Pic_SoulCorel_Orange";
    case 5: return "Pic_SoulCorel_HighOrange";
    case 6: return "Pic_SoulCorel_Red";
    default: return "Pic_SoulCorel_open";
  }
}

const char* SkillLinkSoulCoreItem::LineOf(int32 quality) {
  switch (quality) {
    case 1: return "Pic_SoulLine_White";
    case 2: return "Pic_SoulLinel_Blue";
    case 3: return "Pic_SoulLine_Purple";
    case 4: return "Pic_SoulLine_Orange";
    case 5: return "Pic_SoulLine_HighOrange";
    case 6: return "Pic_SoulLine_Red";
    default: return "";
  }
}

void SkillLinkSoulCoreItem::Fields(FieldList& f) {
  f("skillLinkID", skillLinkID, Optional)("skillPosID", skillPosID, Optional)("num", num, Optional);
  f("spSoulCoreIcon", spSoulCoreIcon)("spQualityBg", spQualityBg)("line", line);
  f("spSoulCoreSelect", spSoulCoreSelect, Optional)("lightObj", lightObj, Optional)("iconAdd", iconAdd, Optional);
  f("redPoint", redPoint, Optional);
}

void SkillLinkSoulCoreItem::Awake() {
  BindClick(spQualityBg, On<&SkillLinkSoulCoreItem::OnClickSoulCoreItem>(this));
  // Decided from the ids held at this moment; a later UpdateSoulCoreItem changes the ids but does
  // not bind the press again.
  if (CanBeDragged()) BindPress(spQualityBg, On<&SkillLinkSoulCoreItem::OnDragSoulCoreItem>(this));
  frameColor_ = spQualityBg->color;
  // Kept so that Drop can put the socket back after the drag has hung it below another parent.
  home_ = object->Parent();
  homePosition_ = object->localPosition;
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_UpdateMaincityRedPoint,
                                           On<&SkillLinkSoulCoreItem::ShowRedPoint>(this));
}

// ---- What it shows

void SkillLinkSoulCoreItem::UpdateSoulCoreItem(int32 link, int32 place, int32 slot) {
  skillLinkID = link;
  skillPosID = place;
  num = slot;
  UpdateSoulCoreItem();
}
// Asks the store again by the ids already held, so they must be set before this is called.
void SkillLinkSoulCoreItem::UpdateSoulCoreItem() {
  UpdateSoulCoreItem(Store()->GetSoulCoreSkilllinkItemVoByPos(skillLinkID, skillPosID, num));
}

// A link info whose core is not found in the bag counts as empty, just like a null one, and
// soulcoreInfo is then cleared too.
void SkillLinkSoulCoreItem::UpdateSoulCoreItem(Shared<SoulCoreLinkInfo> info) {
  auto core = info ? Store()->GetSoulCoreBagItemVoById(info->id) : nullptr;
  const bool isFull = static_cast<bool>(core);
  soulcoreInfo = isFull ? info : nullptr;
  coreInfo_ = isFull ? core->sInfo : nullptr;
  // An empty socket is visible only as a main slot or outside of the links. For example, slot 1 of
  // link 2 without a core is hidden, while slot 0 stays to be filled, unless isLimitState is set.
  object->SetActive(isFull || (!Store()->isLimitState && (num < 1 || skillLinkID < 0)));  // a lent hero keeps his cores
  Show(iconAdd, !isFull);
  Show(line, isFull);
  ShowRedPoint();
  SoulCoreBagItem::SetSoulCoreIcon(spSoulCoreIcon, isFull ? core->sData->icon_res() : "");
  ShowIsCherish(isFull && core->sData->is_cherish());
  const int32 quality = isFull ? core->sData->quality() : 0;
  spQualityBg->spriteName = FrameOf(quality);
  line->spriteName = LineOf(quality);
}

// Takes over the slot and the core but keeps its own skillLinkID, so a click on it still goes to
// ShowForChosenPlace when that id is below 0. The mark compares handles, so s_SelectBagItem has to
// be set before this runs.
void SkillLinkSoulCoreItem::StandFor(SkillLinkSoulCoreItem& socket) {
  num = socket.num;
  UpdateSoulCoreItem(socket.soulcoreInfo);
  Show(spSoulCoreSelect, s_SelectBagItem.Get() == &socket);
}

void SkillLinkSoulCoreItem::ShowRedPoint() {
  Show(redPoint, coreInfo_ && !Store()->isLimitState &&  // a lent one can't be raised
                     Points().CheckPointOneTrue(coreInfo_->Id, 4 | 8 | 16));
}

// The effect arrives later, so the wish (isCherish_) is kept apart from the loading. A second call
// during loading starts no second load, and if the core has been swapped for a plain one by then,
// the effect is destroyed on arrival.
void SkillLinkSoulCoreItem::ShowIsCherish(bool isCherish) {
  isCherish_ = isCherish;
  if (!isCherish) return Destroy(std::exchange(spIsCherish_, nullptr));
  if (spIsCherish_ || std::exchange(isLoadingCherish_, true)) return;
  auto lay = [this](Handle<SceneObject> effect) {
    isLoadingCherish_ = false;
    if (!isCherish_) return Destroy(effect);
    spIsCherish_ = effect;
    effect->localPosition = {4, 1.4f, 0};
    effect->localScale = Vector3::one * 1.08f;
    DragCherishEff(false);
  };
  AttachAsset("arts/effect/$2d_prefeb/$UI_Soulcore/UI_Soulcore_CherishICO_eff.prefab", object, {this, lay});
}

// The particles are clipped by a panel and sorted against it, so both must be set again whenever
// the socket changes panels. With a panel order of 10 they draw at 11, just above it. Without an
// effect or an open screen nothing happens.
void SkillLinkSoulCoreItem::DragCherishEff(bool drag) {
  auto screen = GameUIRoots::Get<SkillLinkScreen>();
  if (!spIsCherish_ || !screen) return;
  auto panel = drag ? screen->control->skillDragArea : screen->control->skillLinkArea;
  for (auto& particles : spIsCherish_->GetAllBelow<ParticleSystem>(true)) {
    auto clip = particles->object->GetOrAdd<UiPanelClip>();
    clip->parentUIPanel = panel;
    clip->Psystem = particles;
    clip->OnStart();
    if (auto renderer = particles->Get<ParticleSystemRenderer>()) renderer->sortingOrder = panel->sortingOrder + 1;
  }
}

// The former effect goes first, so repeated calls never stack two of them.
void SkillLinkSoulCoreItem::ShowChangeEffect(bool show) {
  Destroy(std::exchange(goReplaceEff_, nullptr));
  if (show) goReplaceEff_ = SkillDrag::ShowReplaced(object, SkillDrag::Socket);
}

// ---- Touched

void SkillLinkSoulCoreItem::OnClickSoulCoreItem() {
  if (!ExFunctionOpen::CheckFunctionOpen(FunctionType::SoulCore, GetUIText("UIUnlockTips_SoulcoreInlay"), true)) return;
  auto screen = GameUIRoots::Get<SkillLinkScreen>();
  Click();
  // A socket outside of the links has no place of its own to look up; it works on the screen's
  // skillSoul instead.
  if (skillLinkID < 0) return ShowForChosenPlace();
  screen->skillSoul = screen->GetSkillSoulItemBylinkposID(skillLinkID, skillPosID);
  s_SelectBagItem = this;
  // An empty socket has no details to open, so the click leads straight to choosing a core.
  if (!coreInfo_) return screen->mSoulCoreInfo->OnClickSoulCoreChange(nullptr);
  screen->OpenSoulCoreInfo(num, screen->skillSoul);
  Points().RemovePoint(coreInfo_->Id, SoulCoreRedPointPos::EquipSoulCoreCanAdvanced);
  // Sent after the point is removed: ShowRedPoint listens to this message and would otherwise find
  // the old state.
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_UpdateMaincityRedPoint, 0);
}

// It shows a socket of the place that is chosen.
void SkillLinkSoulCoreItem::ShowForChosenPlace() {
  auto screen = GameUIRoots::Get<SkillLinkScreen>();
  s_SelectBagItem = screen->skillSoul->GetSoulCoreByPos(num);
  screen->ShowSocketsOfPlace();
  if (auto core = s_SelectBagItem->coreInfo_)
    return screen->mSoulCoreInfo->UpdateSoulCoreInfo(Store()->GetSoulCoreBagItemVoById(core->Id),
                                                     SoulCorepBagPanelType::SkillLinkSoulcore);
  // From here on the socket is empty, so equipping is the only action offered.
  auto& c = *screen->mSoulCoreInfo->mControl;
  Show(c.soulCoreHandleBtnGrid, true);
  Show(c.btnSoulCoreEquip, true);
  BindClick(c.btnSoulCoreEquip, On<&SoulCoreBagInfo::OnClickSoulCoreChange>(screen->mSoulCoreInfo.Get()));
  Show(c.btnSoulCoreUnequip, false);
  Show(c.btnSoulCoreChange, false);
  c.soulCoreHandleBtnGrid->Reposition();
  ButtonAndTxt::ShowButtonLight(c.soulCoreHandleBtnGrid, false);
  // Comes last because it overrides the Show above: with isLimitState set, no button may remain.
  if (Store()->isLimitState) Show(c.soulCoreHandleBtnGrid, false);
}

// ---- Pulled onto another

void SkillLinkSoulCoreItem::Update() {
  if (Store()->isLimitState) return;
  // Tested anew each frame, so the red frame goes away by itself once the dragged socket moves off
  // or is let go.
  const bool isTarget = itemDrag && IsBelow(*itemDrag);
  spQualityBg->color = isTarget ? Color::red : frameColor_;

  // A press turns into a drag only when HasBegun accepts the pointer's way from pressedAt_; until
  // then it can still be a click. An empty socket never starts one.
  if (!pressedAt_ || !coreInfo_ || !SkillDrag::HasBegun(*pressedAt_)) return;
  if (!itemDrag) BeginDrag();
  SkillDrag::FollowPointer(*object);
}

void SkillLinkSoulCoreItem::OnDragSoulCoreItem(Handle<SceneObject>, bool press) {
  if (press) {
    pressedAt_ = Input::MousePosition();
    return;
  }
  pressedAt_.reset();
  Show(line, static_cast<bool>(soulcoreInfo));
  Show(lightObj, false);
  // After a plain click itemDrag is not this socket, so nothing is dropped.
  if (itemDrag == Handle<SkillLinkSoulCoreItem>(this)) Drop();
}

void SkillLinkSoulCoreItem::BeginDrag() {
  auto row = DataManager::Instance()->GetSoulcoreInfo(coreInfo_->DataId);
  SoundManager::PlayUISound(row->is_cherish() ? UISoundID::SoulCoreCherishDrag : UISoundID::SkillDrag);
  Show(lightObj, true);
  Show(line, false);
  itemDrag = this;
  // The effect's clipping has to follow the socket into the drag area, to which the last line
  // moves it.
  DragCherishEff(true);
  ShowChangeEffect(false);
  SkillDrag::MoveBelow(*object, GameUIRoots::Get<SkillLinkScreen>()->control->skillDragArea->object);
}

// Only the dragged socket must be a main one within a link; the one below it may be any other
// socket that is near enough.
bool SkillLinkSoulCoreItem::IsBelow(const SkillLinkSoulCoreItem& dragged) const {
  return &dragged != this && dragged.CanBeDragged() && SkillDrag::AreNear(*dragged.object, *object);
}

void SkillLinkSoulCoreItem::Drop() {
  EventCamera::CancelClick();  // it lies under the pointer that lets it go
  // Cleared before the search, so that the sockets stop turning red from their next Update on.
  itemDrag = nullptr;
  // The search needs the socket where it was let go, so it runs before the return home. It stops
  // at the first match, so one drop sends at most one request.
  for (auto& target : GameUIRoots::Get<SkillLinkScreen>()->control->object->GetAllBelow<SkillLinkSoulCoreItem>()) {
    if (!target->IsBelow(*this)) continue;
    Show(redPoint, false);
    SoundManager::PlayUISound(UISoundID::SkillExchange);
    ShowChangeEffect(true);
    target->ShowChangeEffect(true);
    // An empty target has no link info to send, so its place is described with 0 as the first
    // value: link 2, place 1, slot 0 gives {0, 2, 1, 0}.
    const SoulCoreLinkInfo empty{0, target->skillLinkID, target->skillPosID, target->num};
    CClientSendMessage::SendSoulcoreExchangeReq(*soulcoreInfo, target->soulcoreInfo ? *target->soulcoreInfo : empty);
    break;
  }
  // Done with or without a match; a drop on nothing just puts the socket back.
  SkillDrag::MoveBelow(*object, home_);
  object->localPosition = homePosition_;
  DragCherishEff(false);
}
