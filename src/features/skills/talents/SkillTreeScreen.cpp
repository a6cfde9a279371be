/*
 * Runs a job's skill tree: choosing a style, pulling the leaves sideways, and opening or closing
 * the details of a leaf. SetUp binds the buttons and needs mControl in place; UpdateSkillTree then
 * works out how far the area may go, and dragging and centring both keep to that. These two paths
 * move the area and the layers behind it by shares of one clamped step, and place the indicator. A
 * change of style is asked first, then handed to Store(), from which toggles and pictures are read
 * back.
 */
#include "features/skills/talents/SkillTreeScreen.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_function_open.pb.h"
#include "data/data_job_change.pb.h"
#include "data/data_skill_tree.pb.h"
#include "data/rows/Icons.h"
#include "features/items/ItemShowCompent.h"
#include "features/skills/SkillLinkControl.h"
#include "features/skills/SkillLinkScreen.h"
#include "features/skills/talents/SkillBranchControl.h"
#include "features/skills/talents/SkillLeafDetail.h"
#include "features/skills/talents/SkillLeafRootItem.h"
#include "features/skills/talents/SkillTreeControl.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"
#include "ui/UISuspendTextMgr.h"
#include "ui/widgets/DragObject.h"

namespace {

constexpr float kFirstSeen = -560, kLastSeen = 200;  // from the middle; beyond lie the details
constexpr float kBg1Move = 0.3f, kBg2Move = 0.1f;    // how far the layers behind go along
constexpr int32 kCharacterTab = 5;                   // of the leaf that stands for a style

Ptr<Data::SkillTree> CharacterLeaf() {
  return DataManager::Instance()->GetSkillLeafByType(Store()->RoleJobId(), Store()->JobSkillType(), kCharacterTab);
}

}  // namespace

void SkillTreeControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("BranchList", BranchList)("Detail", Detail)("SkillLeafsArea", SkillLeafsArea)("btnSkillDrag", btnSkillDrag);
  f("bg1", bg1)("bg2", bg2)("picRoleBg", picRoleBg)("picRoleName", picRoleName)("picRoleWeapon", picRoleWeapon);
  f("picRoleWeapon2", picRoleWeapon2)("switchJob1", switchJob1)("switchJob2", switchJob2)("switchJob3", switchJob3);
  f("process", process)("leftVal", leftVal, Optional)("rightVal", rightVal, Optional)("characterBtn", characterBtn);
  f("characterBtnIcon", characterBtnIcon)("roleBack", roleBack)("roleBackCharacter", roleBackCharacter);
  f("btnCloseDetail", btnCloseDetail, Optional);
}
// The branches share one detail panel, which is why CloseDetail has a single object to hide,
// whichever branch filled it.
void SkillTreeControl::BindControls() {
  for (auto& branch : BranchList) branch->Init(Detail);
}

std::array<Handle<Toggle>, 3> SkillTreeScreen::Jobs() const {
  return {mControl->switchJob1, mControl->switchJob2, mControl->switchJob3};
}

void SkillTreeScreen::SetUp() {
  auto& c = *mControl;
  const Action<Vector2> drag = On<&SkillTreeScreen::OnDragSkillArea>(this);
  c.btnSkillDrag->GetOrAdd<DragObject>()->DragPanel = drag;
  int32 style = 0;
  for (auto& job : Jobs()) {
    job->SetEnabled(false);  // a click only asks
    // A pull that begins on one of the toggles moves the tree as well.
    job->object->GetOrAdd<DragObject>()->DragPanel = drag;
    job->Get<JobChangeItemControl>()->Iconspr->spriteName =
        DataManager::Instance()->GetJobChangeByIDJOB(Store()->RoleJobId(), style++)->skill_icon();
  }
  BindPress(c.btnSkillDrag, {this, [this](auto, bool press) { OnPressSkillDrag(press); }});
  for (auto& closer : {c.btnSkillDrag, c.btnCloseDetail}) BindClick(closer, On<&SkillTreeScreen::CloseDetail>(this));
  BindClick(c.characterBtn, On<&SkillTreeScreen::OpenCharacterLeaf>(this));
  // The indicator runs from minus to plus this value around the middle of its track, so half the
  // width is kept: a track of 400 gives 200. Without a track the default stays.
  if (auto track = c.process->object->Parent()->Get<Sprite>()) processTotalLength_ = track->Width() / 2;

  BindClick(c.switchJob1, {this, [this] { ChangeJob(0); }});
  const bool isSecondHero = Store()->RoleJobId() == kGorran;
  PrepareJob(1, isSecondHero ? FunctionType::YLN_Job1Open : FunctionType::Job1Open);
  PrepareJob(2, isSecondHero ? FunctionType::YLN_Job2Open : FunctionType::Job2Open);
  RefreshCharacterBtn();
  ShowJob();
}

// ---- Styles of the job

void SkillTreeScreen::PrepareJob(int32 style, FunctionType function) {
  auto toggle = Jobs()[static_cast<size_t>(style)];
  if (DataManager::Instance()->GetJobChangeByIDJOB(Store()->RoleJobId(), style)->job_name().empty())
    return Show(toggle, false);  // he has none
  const bool isUnlocked = Store()->IsUnlockJob(Store()->RoleJobId(), style);
  std::string tip;
  // The order matters: a style not yet unlocked skips IsFunctionOpen, and its tip is written below
  // instead.
  if (isUnlocked && DataManager::Instance()->IsFunctionOpen(function, tip)) {
    BindClick(toggle, {this, [this, style] { ChangeJob(style); }});
    return;
  }
  std::string caption = GetUIText("UISkillItem_NotOpen");
  if (!isUnlocked) {
    tip = GetUIText("UISkillItem_NeedItemUnlock");
  } else {
    auto row = DataManager::Instance()->GetFunctionOpen(function);
    // A level from 0 to 99 is named in the caption, and the tip stays as IsFunctionOpen left it. A
    // missing row or a level such as 100 gives the general words for both.
    if (row && row->role_level() >= 0 && row->role_level() < 100)
      caption = GetUIText("uiLevelCeil", {std::to_string(row->role_level())});
    else
      tip = caption;
  }
  if (auto item = toggle->Get<JobChangeItemControl>()) {
    Show(item->lockParent, true);
    Show(item->Iconspr, false);
    item->LockLab->SetText(caption);
  }
  BindClick(toggle, [tip] { UISuspendTextMgr::PushCommonTipText(tip, false); });
}

void SkillTreeScreen::ShowJob() {
  const auto jobs = Jobs();
  // Clamped because it serves as an index into three toggles: -1 would become 0, and 5 would
  // become 2.
  const auto shown = static_cast<size_t>(std::clamp(Store()->JobSkillType(), 0, 2));
  for (size_t i = 0; i < jobs.size(); i++) jobs[i]->SetValue(i == shown);
}

// Choosing the current style does nothing. Otherwise the change is made in the dialog's callback,
// which holds just the number and so doesn't depend on this screen still being there.
void SkillTreeScreen::ChangeJob(int32 style) {
  if (style == Store()->JobSkillType()) return;
  auto nameOf = [](int32 style) { return DataManager::Instance()->GetJobName(Store()->RoleJobId(), style); };
  GameUIRoots::ShowDialogEx(GetUIText("uiPopDialogTips"),
                            GetUIText("UISkillLink_JobChange", {nameOf(Store()->JobSkillType()), nameOf(style)}),
                            PopDlgStyle::PS_YESNO, [style] { Store()->ChangeJob(style); });
  CloseDetail(nullptr);
}

void SkillTreeScreen::RefreshCharacterBtn() {
  auto& c = *mControl;
  const bool isUsual = Store()->JobSkillType() == 0;
  Show(c.characterBtn, !isUsual);
  Show(c.roleBackCharacter, !isUsual);
  Show(c.roleBack, isUsual);
  auto leaf = isUsual ? nullptr : CharacterLeaf();
  if (leaf) ItemShowCompent::SetItemIcon(c.characterBtnIcon, IconRes(*leaf));
}
void SkillTreeScreen::OpenCharacterLeaf() {
  auto leaf = CharacterLeaf();
  if (leaf && !mControl->BranchList.empty()) mControl->BranchList[0]->updateLeafDetail(leaf->leaf_id());
}

void SkillTreeScreen::UpdateSkillTree() {
  constexpr float kUsualWidth = 1422;
  auto& c = *mControl;
  ShowJob();
  const int32 style = Store()->JobSkillType();
  SkillLinkScreen::SetJobRoleSprite(c.picRoleBg, Store()->RoleJobId(), style);
  SkillLinkScreen::SetJobNameSprite(c.picRoleName, Store()->RoleJobId(), style);
  SkillLinkScreen::SetJobWeaponSprite(c.picRoleWeapon, style, true);
  SkillLinkScreen::SetJobWeaponSprite(c.picRoleWeapon2, style, false);
  auto screen = GameUIRoots::Get<SkillLinkScreen>();
  auto fit = screen ? screen->control->fitScreenWidget : nullptr;
  // Half of the extra width is taken off each end, since a wider display shows more of the area by
  // itself. At 1622 units and the default ends, wider is 100, so x runs from -1460 to 0 instead of
  // from -1560 to 100.
  const float wider = fit ? (static_cast<float>(fit->Width()) - kUsualWidth) / 2 : 0;
  highest_ = static_cast<float>(c.leftVal) - wider;
  lowest_ = static_cast<float>(c.rightVal) + wider;
  // The area hasn't moved, but its limits may have, and the indicator's place depends on them.
  ShowProgress(c.SkillLeafsArea->localPosition.x);
  RefreshCharacterBtn();
}

void SkillTreeScreen::OnEnable() {
  if (mControl) ShowJob();
}

void SkillTreeScreen::EnterChangeSkill(int32 leaf, bool changes) {
  isChangeSkill = changes;
  for (auto& branch : mControl->BranchList)
    for (auto& item : branch->leafs) {
      item->UpdateSelecedInfo(leaf);
      if (item->DataId() != leaf) continue;
      branch->BtnInfo(item);
      CenterOn(*item->object, 1);
      break;
    }
}

// ---- Moving it

Vector3 SkillTreeScreen::Limited(Vector3 place) const {
  // Should a very wide display make the limits cross, lowest_ wins because max is applied last. y
  // and z pass through unchanged.
  place.x = std::max(std::min(place.x, highest_), lowest_);
  return place;
}

// The indicator goes against the area. With limits of -1560 and 100 and a half of 193, x = 100
// gives a share of 1 and -193, x = -730 gives 0, and x = -1560 gives 193. The limits must differ,
// as their distance is the divisor.
void SkillTreeScreen::ShowProgress(float x) {
  const auto half = static_cast<float>(processTotalLength_);
  const float share = Maths::Clamp01((x - lowest_) / (highest_ - lowest_));
  mControl->process->object->localPosition.x = half - 2 * half * share;
}

void SkillTreeScreen::CenterOn(const SceneObject& leaf, float duration) {
  float x = 0;
  // Adds up the offsets below the area without the area's own, so -x brings the leaf to the
  // middle. A leaf at 500 with the area at -600 is seen at -100 and stays; with the area at 0 it
  // is seen at 500, beyond kLastSeen, and the area heads for -500.
  for (const SceneObject* part = &leaf; part && part != mControl->SkillLeafsArea.Get(); part = part->Parent().Get())
    x += part->localPosition.x;
  const float seenAt = x + mControl->SkillLeafsArea->localPosition.x;
  if (duration > 0 && seenAt > kFirstSeen && seenAt < kLastSeen) return;  // its neighbours stay where they are, too
  MoveSkillLeafsArea(-x, duration);
}

void SkillTreeScreen::MoveSkillLeafsArea(float x, float duration) {
  auto& c = *mControl;
  const Vector3 from = c.SkillLeafsArea->localPosition, to = Limited({x, 0, 0});
  if (from == to) return;
  ShowProgress(to.x);
  // Tweens still running would go on to overwrite the positions set directly below.
  if (duration <= 0) OnPressSkillDrag(true);
  auto move = [duration](Handle<SceneObject> part, Vector3 by) {
    if (duration > 0)
      PositionTween::Begin(part, duration, part->localPosition + by);
    else
      part->localPosition += by;
  };
  // Measured after clamping, so that the layers behind stop where the area does. A step of -100
  // moves bg2 by -10, and bg1 by -30 times its own scale.
  const Vector3 way = to - from;
  move(c.SkillLeafsArea, way);
  move(c.bg1, way * (kBg1Move * c.bg1->localScale.x));
  move(c.bg2, way * kBg2Move);
}

void SkillTreeScreen::OnDragSkillArea(Vector2 pixels) {
  auto& c = *mControl;
  const Vector3 from = c.SkillLeafsArea->localPosition;
  const Vector3 to = Limited(from + Vector3{pixels.x * 0.8f, 0, 0});
  ShowProgress(to.x);
  c.SkillLeafsArea->localPosition = to;
  c.bg1->localPosition = c.bg1->localPosition + (to - from) * (kBg1Move * c.bg1->localScale.x);
  c.bg2->localPosition = c.bg2->localPosition + (to - from) * kBg2Move;
}

void SkillTreeScreen::OnPressSkillDrag(bool pressed) {
  if (!pressed) return;
  // The three are stopped together, since a layer left to finish alone would lose its offset to
  // the area.
  for (auto& part : {mControl->SkillLeafsArea, mControl->bg1, mControl->bg2})
    if (auto tween = part->Get<PositionTween>()) tween->SetEnabled(false);
}

// ---- Closing

void SkillTreeScreen::CloseDetail(Handle<SceneObject> btn) {
  // Comes before the sound, so a click on the drag area is silent while no details are open. A
  // null btn, as from ChangeJob, closes them without a sound.
  if (!mControl->Detail->object->ActiveSelf()) return;
  if (btn) SoundManager::PlayUISound(UISoundID::BtnBack);
  Show(mControl->Detail, false);
}
void SkillTreeScreen::OnClickClose(Handle<SceneObject> btn) {
  if (btn) SoundManager::PlayUISound(UISoundID::BtnBack);
  GameUIRoots::Close<SkillLinkScreen>();
}
