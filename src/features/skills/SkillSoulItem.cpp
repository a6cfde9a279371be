/*
 * Draws one place of a skill link and handles the clicks and pulls on it. RefeshSkill_UI stores
 * the leaf and then goes the filled or the empty way; both set PosState, which clicks and pulls
 * ask later. A press records the pointer, Update turns it into a pull once SkillDrag says that it
 * has begun, and the release ends in Drop. The static itemDrag is shared by the places, so each
 * one can test in its own Update whether it is the target. Drop only sends a request for the
 * exchange; the leaves of both places stay as they are until they are refreshed.
 */
#include "features/skills/SkillSoulItem.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entries/EntryMgr.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_skill_chain.pb.h"
#include "data/data_skill_tree.pb.h"
#include "data/rows/Icons.h"
#include "engine/input/Input.h"
#include "features/items/ItemShowCompent.h"
#include "features/skills/SkillDrag.h"
#include "features/skills/SkillLinkControl.h"
#include "features/skills/SkillLinkScreen.h"
#include "features/skills/talents/SkillBranchControl.h"
#include "features/skills/talents/SkillTreeControl.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"
#include "net/send/Skills.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"

static constexpr int32 kLast = 4;  // place of a link: no line goes on from it

static RedPoint<int32>& Points() { return RedPointManager::Instance()->SkillRedPointState(); }
static Handle<SkillLinkScreen> Links() { return GameUIRoots::Get<SkillLinkScreen>(); }

void SkillSoulItem::Fields(FieldList& f) {
  f("skillLinkID", skillLinkID)("skillPosID", skillPosID)("skillType", skillType, Optional)("btnSkill", btnSkill);
  f("spSkill", spSkill)("soulCoreMain", soulCoreMain)("soulCoreFu1", soulCoreFu1)("soulCoreFu2", soulCoreFu2);
  f("nailiSlider", nailiSlider)("lightObj", lightObj, Optional)("selectObj", selectObj, Optional);
  f("line", line, Optional)("iconAddLock", iconAddLock, Optional)("redPoint", redPoint, Optional);
  f("skillHunTipsPic", skillHunTipsPic, Optional);
}

// Keeps the parent before any pull, since BeginDrag moves the object to the drag area and Drop
// needs the way back. The line of the last place is hidden here because ShowLine returns early for
// it.
void SkillSoulItem::Awake() {
  BindClick(btnSkill, On<&SkillSoulItem::OnClickSkill>(this));
  BindPress(btnSkill, On<&SkillSoulItem::OnPressSkill>(this));
  home_ = object->Parent();
  if (skillPosID == kLast) Show(line, false);
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_UpdateMaincityRedPoint,
                                           On<&SkillSoulItem::ShowRedPoint>(this));
}

// ---- What it shows

void SkillSoulItem::RefeshSkill_UI(int32 leaf) {
  Show(selectObj, false);
  // Must come before the calls below: they read leafid and get no parameter.
  leafid = leaf;
  leaf ? ShowFull() : ShowEmpty();
  ShowLine();
  spSkill->color = Color::white;
}

void SkillSoulItem::ShowFull() {
  if (Points().CheckPoint(PointKey(), SkillRedPointType::UnlockSkillSlot))
    Points().RemovePoint(PointKey(), SkillRedPointType::UnlockSkillSlot);
  PosState = SkillPosState::unlock;
  // The main socket has to be refreshed first, since SetCoulCoreAndData reads its core to find the
  // skill to show.
  RefeshSoulCore();
  if (auto shown = SetCoulCoreAndData().row) ItemShowCompent::SetItemIcon(spSkill, IconRes(*shown));
  Show(nailiSlider, true);
  const auto atrs = GetSkillAtrs(leafid, Store()->RoleJobId(), Store()->JobSkillType(),
                                 Store()->GetSkillLevel(leafid, true), OwnSkillCdLess());
  // The share of the role's sp that the skill costs: 30 of 120 fills a quarter.
  nailiSlider->fillAmount = static_cast<float>(atrs.sp_expend) / static_cast<float>(Store()->RoleAttrInfo().sp());
  Show(iconAddLock, false);
  btnSkill->spriteName = skillType == SkillPlaceType::normal ? "Pic_MosaicSlot_3" : "Pic_MosaicSlot_1";
  ShowRedPoint();
}

void SkillSoulItem::ShowLine() {
  if (!line || skillPosID >= kLast) return;
  Show(line, skillLinkID != 0);
  // Lit only if both ends are filled: on link 1, the line of place 2 needs a skill here and
  // another in place 3.
  const bool isLight = leafid && Store()->GetLeafidBySkillPos(skillLinkID, skillPosID + 1);
  line->spriteName = isLight ? "Pic_Line_light" : "Pic_Line_dark";
}

void SkillSoulItem::ShowEmpty() {
  const bool isOpen = DataManager::Instance()->GetSkillPosState(skillPosID, skillLinkID);
  // RefeshSoulCore asks PosState when there is no leaf, so it has to be set before that call.
  PosState = isOpen ? SkillPosState::unlock : SkillPosState::islock;
  Show(nailiSlider, false);
  Show(skillHunTipsPic, false);
  spSkill->atlas = nullptr;
  spSkill->spriteName.clear();
  Show(iconAddLock, true);
  if (iconAddLock) iconAddLock->spriteName = isOpen ? "Pic_Add" : "Pic_Lock";
  btnSkill->spriteName = isOpen ? "Pic_MosaicSlot_1" : "Pic_MosaicSlot_2";
  if (isOpen) Show(redPoint, true);
  RefeshSoulCore();
  // An empty place shows the main socket at most, even if RefeshSoulCore has just updated the
  // other two.
  Show(soulCoreFu1, false);
  Show(soulCoreFu2, false);
}

// Sockets appear for a place with a skill, or for an empty open one while emptySkillCore is set,
// and in both cases only if the soul core function is open. The other two depend on the main one:
// its coreInfo is read after its update, and without a core there they are hidden.
void SkillSoulItem::RefeshSoulCore() {
  const bool holdsCores = leafid || (PosState == SkillPosState::unlock && Store()->EntryMgr()->emptySkillCore);
  if (!holdsCores || !DataManager::Instance()->IsFunctionOpen(FunctionType::SoulCore)) {
    for (auto& socket : {soulCoreMain, soulCoreFu1, soulCoreFu2}) Show(socket, false);
    return;
  }
  soulCoreMain->UpdateSoulCoreItem(skillLinkID, skillPosID, 0);
  const bool isFull = static_cast<bool>(soulCoreMain->coreInfo());
  for (int32 slot : {1, 2}) {
    auto socket = GetSoulCoreByPos(slot);
    isFull ? socket->UpdateSoulCoreItem(skillLinkID, skillPosID, slot) : Show(socket, false);
  }
}

Handle<SkillLinkSoulCoreItem> SkillSoulItem::GetSoulCoreByPos(int32 pos) {
  return pos == 0 ? soulCoreMain : pos == 1 ? soulCoreFu1 : pos == 2 ? soulCoreFu2 : nullptr;
}

// The core in the main socket can switch the skill that is shown, so the returned row may differ
// from leafid, which stays unchanged.
ShownLeaf SkillSoulItem::SetCoulCoreAndData() {
  auto shown = ShownLeafOf(leafid, soulCoreMain->coreInfo());
  Show(skillHunTipsPic, shown.isSwitched);
  return shown;
}

// A change has two ends, and either may be absent. Link and position must both agree, as a
// position alone does not tell the link.
bool SkillSoulItem::CheckKIsChange() const {
  auto isHere = [this](auto& place) { return place && place->link_id == skillLinkID && place->pos_id == skillPosID; };
  return isHere(Store()->infoSelect) || isHere(Store()->infoTarget);
}

void SkillSoulItem::RefeshSkillHun_UI() {
  if (!CheckKIsChange()) return;
  const auto shown = SetCoulCoreAndData();
  if (!shown.isSwitched) return;
  ItemShowCompent::SetItemIcon(spSkill, IconRes(*shown.row));
  auto usual = ShownLeafOf(leafid, 0, 0).row;
  Tip("uiTips_skillhun", {GetUIText(usual->name()), GetUIText(shown.row->name())});
}

// The points have two kinds of key: SkillCanUp goes by leaf, UnlockSkillSlot by PointKey, which is
// 2003 for place 3 of link 2. An empty place is left alone, so the message about red points does
// not clear the mark set by ShowEmpty.
void SkillSoulItem::ShowRedPoint() {
  const bool isLent = Store()->isLimitState;  // he can't be taught anything
  if (leafid) Show(redPoint, !isLent && Points().CheckPoint(leafid, SkillRedPointType::SkillCanUp));
}

// The old effect goes first in either case, so repeated calls do not pile up effects. With show
// false that is all that happens.
void SkillSoulItem::ShowChangeEffect(bool withSoulcore, bool show) {
  if (goReplaceEff_) {
    Destroy(std::exchange(goReplaceEff_, nullptr));
    soulCoreMain->ShowChangeEffect(false);
  }
  if (!show) return;
  goReplaceEff_ = SkillDrag::ShowReplaced(object, SkillDrag::Place);
  if (withSoulcore) soulCoreMain->ShowChangeEffect(true);
}

// ---- Touched

void SkillSoulItem::OnClickSkill() {
  if (PosState == SkillPosState::islock) {
    SoundManager::PlayUISound(UISoundID::NoClick);
    auto row = DataManager::Instance()->GetSkillChain(skillPosID, skillLinkID);
    return GameUIRoots::ShowDefDialog(
        GetUIText("UISkillLink_UnlockLevel", {std::to_string(row ? row->unlock_level() : 0)}));
  }
  if (skillType == SkillPlaceType::normal && !leafid) {
    SoundManager::PlayUISound(UISoundID::NoClick);
    return Console::Error("Place " + std::to_string(skillPosID) + " of link " + std::to_string(skillLinkID) +
                          " has a fixed skill and lacks it");
  }
  Click();
  Points().RemovePoint(PointKey(), SkillRedPointType::UnlockSkillSlot);
  // Sent after the point is removed, so that listeners read the new state.
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_UpdateMaincityRedPoint, 0);
  auto screen = Links();
  if (!screen) return;
  if (leafid) return screen->OpenLeafDetail(this);
  // Reached only by an empty place whose skill the player may choose. The screen is told which
  // place it is, since the bag opens apart from this item.
  screen->skillSoul = this;
  screen->ShowSkillBagPanel(-1, true);
  auto tree = screen->control->skillTreeControl;
  if (tree && !tree->BranchList.empty()) tree->BranchList[0]->ShowSoftWeaponOrHeavy(skillLinkID == 1);
  screen->OnClickCloseSkillDetail(nullptr);
}

// ---- Pulled onto another

bool SkillSoulItem::CanBeDragged() const {
  return skillType != SkillPlaceType::normal && PosState == SkillPosState::unlock && !Store()->isLimitState;
}

void SkillSoulItem::Update() {
  if (!CanBeDragged()) return;
  const bool isTarget = itemDrag && IsBelow(*itemDrag);
  // Compared first, so that SetActive runs on a change and not in each frame.
  if (selectObj && selectObj->ActiveSelf() != isTarget) selectObj->SetActive(isTarget);

  if (!pressedAt_ || !leafid || !SkillDrag::HasBegun(*pressedAt_)) return;
  if (!itemDrag) BeginDrag();
  SkillDrag::FollowPointer(*object);
}

// Clearing pressedAt_ on release keeps Update from starting or continuing a pull. The lights and
// the line are reset even if no pull began, but Drop runs only for the item that is being pulled.
void SkillSoulItem::OnPressSkill(Handle<SceneObject>, bool press) {
  if (press) {
    pressedAt_ = Input::MousePosition();
    if (!redPoint || !redPoint->ActiveSelf()) return;
    Show(redPoint, false);
    Points().RemovePoint(PointKey(), SkillRedPointType::UnlockSkillSlot);
    return MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_UpdateMaincityRedPoint, 0);
  }
  pressedAt_.reset();
  Show(soulCoreMain->LightObj(), false);
  Show(lightObj, false);
  if (skillPosID != kLast && skillLinkID != 0) Show(line, true);
  if (itemDrag == Handle<SkillSoulItem>(this)) Drop();
}

// Undone in two steps: the release resets the lights and the line, Drop the parent and the effects
// of the sockets. Setting itemDrag lets other places mark themselves as targets and keeps Update
// from calling this again during the pull.
void SkillSoulItem::BeginDrag() {
  SoundManager::PlayUISound(UISoundID::SkillDrag);
  Show(soulCoreMain->LightObj(), static_cast<bool>(soulCoreMain->soulcoreInfo));
  Show(lightObj, true);
  Show(line, false);
  Show(selectObj, false);
  itemDrag = this;
  for (auto& socket : {soulCoreMain, soulCoreFu1, soulCoreFu2}) socket->DragCherishEff(true);
  ShowChangeEffect(false, false);
  SkillDrag::MoveBelow(*object, Links()->control->skillDragArea->object);
}

// The same test marks the target in Update and picks it in Drop, so the two must not drift apart.
// An empty place qualifies too, as leafid is not asked.
bool SkillSoulItem::IsBelow(const SkillSoulItem& dragged) const {
  return &dragged != this && CanBeDragged() && dragged.skillLinkID == skillLinkID &&
         SkillDrag::AreNear(*dragged.object, *object);
}

void SkillSoulItem::Drop() {
  EventCamera::CancelClick();  // it lies under the pointer that lets it go
  itemDrag = nullptr;
  // Searched while the object is still where it was let go; taken home first, it would be compared
  // from the wrong position. The first match ends the search. An empty target sends leaf 0, and
  // without a target nothing is sent.
  for (auto& target : Links()->control->object->GetAllBelow<SkillSoulItem>()) {
    if (!target->IsBelow(*this)) continue;
    SoundManager::PlayUISound(UISoundID::SkillExchange);
    const bool withSoulcore = soulCoreMain->soulcoreInfo || target->soulCoreMain->soulcoreInfo;
    ShowChangeEffect(withSoulcore, true);
    target->ShowChangeEffect(withSoulcore, true);
    CClientSendMessage::SendSkillExchangeReq(skillLinkID, skillPosID, leafid, target->skillPosID, target->leafid);
    break;
  }
  Show(selectObj, false);
  SkillDrag::MoveBelow(*object, home_);
  for (auto& socket : {soulCoreMain, soulCoreFu1, soulCoreFu2}) socket->DragCherishEff(false);
  // Positions count from 1 and siblings from 0, so place 3 gets index 2. This comes before
  // Reposition, which lays the children out in their order.
  object->SetSiblingIndex(static_cast<size_t>(skillPosID - 1));
  if (auto grid = home_->Get<Grid>()) grid->Reposition();
}
