/*
 * Draws one cell of a soul core grid and answers touches on it. UpdateSoulCoreItem takes in a
 * core, or none, and redraws everything; the small signs on a cell are kept in marks_, created
 * when needed as copies of objects on the surrounding screen and destroyed when not. bagPanelType
 * decides where those copies come from, so it has to be right before a redraw. The selection is
 * shared by all cells: s_SelectBagItem records it and a single frame object moves to the chosen
 * cell. The icon and the cherish effect load later, and their callbacks check that they are still
 * wanted.
 */
#include "features/soulcores/bag/SoulCoreBagItem.h"

#include "content/ResourceManager.h"
#include "core/ExUIEvent.h"
#include "core/MsgConst.h"
#include "core/TimerBehaviour.h"
#include "core/UIMsg.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_soulcore.pb.h"
#include "data/data_soulcore_progress_consum.pb.h"
#include "engine/render/Texture.h"
#include "features/guide/GuideMgr.h"
#include "features/items/ItemShowCompent.h"
#include "features/skills/SkillLinkScreen.h"
#include "features/skills/SkillLinkSoulCoreItem.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/SoulCoreUtils.h"
#include "features/soulcores/bag/SoulCoreBagEquip.h"
#include "features/soulcores/bag/SoulCoreBagInfo.h"
#include "features/soulcores/bag/SoulCoreBagScreen.h"
#include "features/soulcores/bag/SoulCoreBagScreenControl.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"
#include "ui/GameUIRoots.h"
#include "ui/ScreenKeys.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"
#include "ui/widgets/DragObject.h"

using enum SoulCorepBagPanelType;

namespace {

// One key for all cells, so a new press on any of them also ends the wait of the one before.
constexpr const char* kPressTimer = "ComplexTimerKey";
constexpr Color kFull{1, 235.0f / 255, 4.0f / 255, 1};

// The one frame around the selected cell.
Handle<SceneObject>& Frame() { return Global<Handle<SceneObject>>(); }

// Relies on the order of the enum: a value added between these two counts as growing as well.
bool IsGrowing(SoulCorepBagPanelType type) { return type >= SoulCoreUpgrade && type <= SoulCoreFuse; }
RedPoint<int32>& Points() { return RedPointManager::Instance()->SoulCoreRedPointState(); }

Handle<SoulCoreBagEquipControl> EquipPanel() {
  auto screen = GameUIRoots::Get<SkillLinkScreen>();
  return screen && screen->soulCoreEquip ? screen->soulCoreEquip->mControl : nullptr;
}

}  // namespace

void SoulCoreBagItem::Start() {
  // Cells with a rowIndex below 1 get no click of their own. The index must be set before Start
  // runs.
  if (rowIndex >= 1) BindClick(mControl->btnSoulCoreItem, {this, [this](auto btn) { OnClickSoulCoreItem(btn); }});
  MessageDispatcher<UIMsg>::AddListener(UIMsg::SoulCore_HideNewSoulCoreRedPoint, On<&SoulCoreBagItem::OnHideNew>(this));
}

// ---- What it shows

void SoulCoreBagItem::UpdateSoulCoreItem(SoulCoreBagShowType showType, SoulCorepBagPanelType panelType) {
  // Set first, because the overload called next reads it to choose marks and red points.
  bagPanelType = panelType;
  UpdateSoulCoreItem(Store()->GetSoulCoreInfoByPos(rowIndex, colIndex, showType, -1));
}

// A null core empties the cell. Cells are filled again and again with different cores, so each
// part has to be set or hidden here, or it would keep the look of the core before.
void SoulCoreBagItem::UpdateSoulCoreItem(Shared<SoulCoreItemVo> core) {
  auto store = Store();
  mBagItemVo = core;
  mBagItemId = core ? core->sInfo->Id : 0;
  canAdvanced_ = false;
  isEquip_ = core && store->IsSoulCoreWearInSkillById(mBagItemId);
  const bool isFull = static_cast<bool>(core);
  if (rowIndex >= 1) mControl->btnSoulCoreItem->GetOrAdd<EmptyCell>()->SetEnabled(!isFull);
  for (Handle<Component> part : {Handle<Component>(mControl->spSoulCoreIcon), Handle<Component>(mControl->spQualityBg),
                                 Handle<Component>(mControl->lbLevelNum), Handle<Component>(mControl->starGrid)})
    Show(part, isFull);
  Show(mControl->lbOrderNum, isFull && core->sInfo->ProgLv > 0);
  Show(mControl->spOrderNum, isFull && core->sInfo->ProgLv > 0);
  ShowIsCherish(isFull && core->sData->is_cherish());
  SetMark(Equipped, isEquip_);
  SetMark(Protected, isFull && core->sInfo->protect);
  // The shared frame may still hang on this cell from its former core. It is hidden here, and
  // SetSelect below brings it back if the new core is the selected one.
  if (Frame() && Frame()->Parent() == object) Frame()->SetActive(false);
  // These marks are otherwise set further down, so an empty cell has to drop them before it
  // leaves; the code after this reads the core.
  if (!isFull) {
    SetMark(RedPoint, false);
    SetMark(CanFetter, false);
    SetMark(CanSoulSkill, false);
    return;
  }
  const SoulCoreInfo& info = *core->sInfo;
  SetSoulCoreIcon(mControl->spSoulCoreIcon, core->sData->icon_res());
  ItemShowCompent::SetItemQuality(mControl->spQualityBg, core->sData->quality(), 1);
  SetTxt(mControl->lbLevelNum, info.Lv);
  // A fighter at the limit of its star shows its level in yellow, such as level 30 at StarLv 3.
  mControl->lbLevelNum->color =
      SoulCoreUtils::IsFighter(*core->sData) && info.Lv == info.StarLv * 10 ? kFull : Color::white;
  SetTxt(mControl->lbOrderNum, "");
  if (mControl->spOrderNum) mControl->spOrderNum->spriteName = SoulCoreUtils::ProgressSprite(info.ProgLv);
  SoulCoreStars::Show(mControl->starGrid, mControl->spStar, info.StarLv, mControl->bagPanel);

  // Compared by id and not by place, so the selection follows a core that has moved to another
  // cell.
  const bool isSelected = s_SelectBagItem.id == mBagItemId;
  if (bagPanelType == SoulCoreEquip) {
    if (isSelected) SetSelect(this);
    SetMark(CanFetter, store->IsSoulCoreCanFetter(mBagItemId));
    auto screen = GameUIRoots::Get<SkillLinkScreen>();
    SetMark(CanSoulSkill, screen && store->IsSoulCoreMatchableSoulSkill(mBagItemId, screen->ChosenLeaf()));
  }
  if (bagPanelType == SoulCoreBag) {
    // The store can also name a core to be selected, even if no cell has been touched.
    if (isSelected || store->soulCoreSelect == core) SetSelect(this);
    // Kept in a field, since ShowRedPoint, OnHideNew and the click handler use the answer without
    // working it out again.
    canAdvanced_ = CanAdvanced(*core);
  }
  ShowRedPoint();
  // Places count from 1. With 5 cells to a row, row 3 and column 2 give 5 * 2 + 2 = 12: black if
  // the bag holds 11, white if it holds 12.
  const int32 place = SoulCoreBagScreen::s_GridNumPreRow * (rowIndex - 1) + colIndex;
  const Color tint = place > store->MaxSoulCoreBagNum ? Color::black : Color::white;  // the bag is too full for it
  mControl->spSoulCoreIcon->color = mControl->spQualityBg->color = tint;
}

void SoulCoreBagItem::ShowRedPoint() {
  SetMark(RedPoint,
          bagPanelType == SoulCoreBag && (canAdvanced_ || Points().CheckPointOneTrue(mBagItemId, 1 | 4 | 8 | 16)));
}
void SoulCoreBagItem::OnHideNew() {
  // Runs for every listening cell, empty ones too; their id of 0 keeps the point off.
  SetMark(RedPoint, mBagItemId && (canAdvanced_ || Points().CheckPointOneTrue(mBagItemId, 1 | 4 | 8 | 16)));
}

// ---- Marks: copies of what the screen around it has

Handle<SceneObject> SoulCoreBagItem::CopyFrom(Mark mark) const {
  // The equip panel has originals for signs that the bag screen lacks, such as CanFetter. Null
  // means there is nothing to copy, either because the screen isn't there or because it has no
  // such mark; Cherished has none in either, as it is loaded as an effect.
  if (bagPanelType == SoulCoreEquip) {
    auto panel = EquipPanel();
    if (!panel) return nullptr;
    switch (mark) {
      case Equipped: return panel->spIsEquip;
      case Protected: return panel->spProtected;
      case RedPoint: return panel->spSoulCoreRedpoint;
      case Chosen: return panel->spSoulCoreSelect;
      case CanFetter: return panel->goFetterSign;
      case CanSoulSkill: return panel->goSoulSkillSign;
      default: return nullptr;
    }
  }
  auto screen = GameUIRoots::Get<SoulCoreBagScreen>();
  if (!screen || !screen->control) return nullptr;
  auto& bag = *screen->control;
  switch (mark) {
    case Equipped: return bag.spIsEquip;
    case Protected: return bag.spProtected;
    case RedPoint: return bag.spSoulCoreRedpoint;
    case Chosen: return IsGrowing(bagPanelType) ? bag.spInnerSoulCoreSelect : bag.spSoulCoreSelect;
    default: return nullptr;
  }
}

static Handle<SceneObject> CopyAsPlaced(Handle<SceneObject> parent, Handle<SceneObject> copyFrom) {
  // Position and scale are taken from the original, so the copy sits in the cell just as the
  // original sits in its own parent.
  auto copy = AddChild(parent, copyFrom);
  copy->localPosition = copyFrom->localPosition;
  copy->localScale = copyFrom->localScale;
  return copy;
}

// Can be repeated freely: a mark already shown is kept and not copied twice. If there is no
// original, the slot stays null and the next call tries again.
void SoulCoreBagItem::SetMark(Mark mark, bool isShown) {
  auto& copy = marks_[mark];
  if (!isShown) return Destroy(std::exchange(copy, nullptr));
  if (copy) return;
  if (auto copyFrom = CopyFrom(mark)) copy = CopyAsPlaced(object, copyFrom);
}

void SoulCoreBagItem::ShowCultivateSelect(bool isShown) { SetMark(Chosen, isShown); }
void SoulCoreBagItem::ShowProtected(bool isShown) { SetMark(Protected, isShown); }

void SoulCoreBagItem::ShowIsCherish(bool isCherish) {
  if (!isCherish) return SetMark(Cherished, false);
  // The exchange sets the flag and tells whether a load was already under way, so only one runs at
  // a time.
  if (marks_[Cherished] || std::exchange(isLoading_, true)) return;
  auto lay = [this](Handle<SceneObject> effect) {
    isLoading_ = false;
    // The cell may have a different core by now. If that one is plain the effect is thrown away;
    // if it is cherished too, it takes the effect over, and this is why a second load wasn't
    // needed.
    if (!mBagItemVo || !mBagItemVo->sData->is_cherish()) return Destroy(effect);
    marks_[Cherished] = effect;
    SoulCoreStars::LayEffect(effect, mControl->bagPanel);
  };
  AttachAsset("arts/effect/$2d_prefeb/$UI_Soulcore/UI_Soulcore_CherishICOBag_eff.prefab", object, {this, lay});
}

// Null clears the selection. The record is set even when there is no frame to copy, so a later
// redraw can still find the selected core by its id.
void SoulCoreBagItem::SetSelect(Handle<SoulCoreBagItem> item) {
  auto& frame = Frame();
  s_SelectBagItem = {};
  Show(frame, false);
  if (!item) return;
  s_SelectBagItem = {item->rowIndex, item->colIndex, item->mBagItemId, item->bagPanelType};
  auto copyFrom = item->CopyFrom(Chosen);
  if (!copyFrom) return;
  // The frame is made anew each time, because the original differs between the panels.
  Destroy(frame);
  frame = CopyAsPlaced(item->object, copyFrom);
}

// ---- Touched

void SoulCoreBagItem::OnClickSoulCoreItem(Handle<SceneObject> btn) {
  if (btn) Click();
  if (!mBagItemId) return;
  SetSelect(this);
  if (bagPanelType == SoulCoreEquip) return GameUIRoots::Get<SkillLinkScreen>()->soulCoreEquip->UpdateBagInfo();
  if (auto screen = GameUIRoots::Get<SoulCoreBagScreen>()) {
    screen->mSoulCoreBagInfo->UpdateSoulCoreInfo(mBagItemVo, SoulCoreBag);
    screen->UpdateMonster3D(true);
  }
  // The mark itself tells whether there is anything to clear; without it no messages are sent.
  if (!marks_[RedPoint]) return;
  Points().RemoveOneTypePoint(SoulCoreRedPointPos::Item);
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::SoulCore_HideNewSoulCoreRedPoint, 0);
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_UpdateMaincityRedPoint, 0);
  // Tests 8 | 16 only, where OnHideNew also tests 1 and 4, so the touched cell can lose its point
  // while others keep theirs.
  SetMark(RedPoint, canAdvanced_ || Points().CheckPointOneTrue(mBagItemId, 8 | 16));
}

void SoulCoreBagItem::SetPress() {
  BindPress(mControl->btnSoulCoreItem, {this, [this](auto, bool isPressed) { OnPress(isPressed); }});
  // A vertical drag means the list is being scrolled, so it ends the wait for a long press. A
  // purely horizontal one doesn't.
  mControl->btnSoulCoreItem->GetOrAdd<DragObject>()->DragPanel = {this, [this](Vector2 delta) {
                                                                    if (delta.y != 0) OnPress(false);
                                                                  }};
}

void SoulCoreBagItem::OnPress(bool isPressed) {
  // Removed on press and release alike, so letting go within 0.3 seconds leaves no timer to fire.
  TimerBehaviour::Instance()->RemoveTimer(kPressTimer);
  if (!isPressed || (GuideMgr::Instance && GuideMgr::Instance->CheckIsGuideBtn(mControl->btnSoulCoreItem))) return;
  TimerBehaviour::After(0.3f, On<&SoulCoreBagItem::OnLongPress>(this), true, kPressTimer);
}
void SoulCoreBagItem::OnLongPress() {
  // The cell may have been emptied or hidden during the wait.
  if (!mBagItemVo || !mControl->btnSoulCoreItem->ActiveInHierarchy()) return;
  Click();
  if (auto screen = GameUIRoots::Get<SoulCoreBagScreen>()) screen->ShowBagSoulCoreInfo(mBagItemVo);
}

// ---- Anywhere

// What an icon is waiting for: an earlier picture may come later.
class WantedPicture final : public Component {
 public:
  std::string path;
};

void SoulCoreBagItem::SetSoulCoreIcon(Handle<TextureWidget> icon, const std::string& iconRes) {
  if (!icon) return;
  const auto parts = Split(iconRes, ',');
  // Of a list with commas the second name is used, otherwise the only one: "a,b" leads to b.png
  // and "a" to a.png.
  const std::string path =
      iconRes.empty() ? "" : "Prefab/UI/$SkillLinkScreen/$SoulcoreIcon/" + parts[parts.size() > 1 ? 1 : 0] + ".png";
  auto wanted = icon->object->GetOrAdd<WantedPicture>();
  // The same picture isn't loaded again while it is shown, but a path whose texture is absent is
  // tried once more.
  if (std::exchange(wanted->path, path) == path && icon->mainTexture) return;
  // Cleared at once, so that the former picture doesn't stay during the load or when there is no
  // new one.
  icon->mainTexture = nullptr;
  if (path.empty()) return;
  auto loaded = [=](Shared<ResLoadParams>, Handle<Object> texture) {
    // If A is asked for and then B, a late A finds B in wanted->path and is dropped. The icon
    // itself may also be gone by then.
    if (icon && wanted->path == path) icon->mainTexture = texture.As<Texture>();
  };
  ResourceManager::Instance()->LoadTexture(path, ResLoadDelegate(loaded));
}

void SoulCoreBagItem::SetSoulCoreShow(Handle<Sprite> background, Handle<TextureWidget> icon, int32 soulCoreId) {
  auto row = DataManager::Instance()->GetSoulcoreInfo(soulCoreId);
  // An unknown id gives no picture and the frame of quality 0.
  SetSoulCoreIcon(icon, row ? row->icon_res() : "");
  background->spriteName = SkillLinkSoulCoreItem::FrameOf(row ? row->quality() : 0);
}

bool SoulCoreBagItem::CanAdvanced(const SoulCoreItemVo& core) {
  constexpr int32 kLowestQuality = 3, kMost = 10;
  auto tables = DataManager::Instance();
  if (!tables->IsFunctionOpen(FunctionType::SoulCoreAdvance) || !SoulCoreUtils::IsFighter(*core.sData) ||
      core.sData->quality() < kLowestQuality || core.sInfo->ProgLv >= kMost)
    return false;
  // No row for the next step means that there is none to take.
  auto row = tables->GetSoulcoreProgressConsum(core.sData->id(), core.sInfo->ProgLv + 1);
  // Every cost must be covered, and having exactly enough will do: with 5 and 2 needed, 5 and 1 in
  // the bag fail. A row without costs passes.
  return row && std::ranges::all_of(SoulCoreUtils::CostOf(*row), [](auto& cost) {
           return Store()->GetRoleBagItemVoQtyByDataId(cost.key) >= cost.value;
         });
}
