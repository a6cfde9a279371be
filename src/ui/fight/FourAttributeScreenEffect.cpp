/*
 * Fits full-screen pictures to the display and fades the picture of a level's element with the
 * hero's load of it. When the level effect is enabled it places its halves, looks up the row for
 * the current difficulty and opens that row's effect; from then on Update writes the load into the
 * panel and the materials each frame. The number of the open effect indexes the effects, the
 * renderers gathered in Awake and the resistances alike, so all three must keep one order. The hit
 * effect uses the same fitting, then sets its own borders and restarts its tweens each time it is
 * enabled.
 */
#include "ui/fight/FourAttributeScreenEffect.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/skill/ElementResist.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/common/Widgets.h"
#include "data/DataManager.h"
#include "data/data_instance_Entry.pb.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Device.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Tween.h"
#include "engine/ui/UIRoot.h"
#include "net/NetDataMgr.h"

// The halves are drawn for 2048 x 1080: on a higher display they stretch, on a narrower one they move apart.
void FitToDisplay(const std::vector<Handle<SceneObject>>& left, const std::vector<Handle<SceneObject>>& right) {
  // Unset halves are skipped, since the fields are optional. A value is written only when its
  // condition holds; otherwise the half keeps the scale or position it had.
  auto place = [](Handle<SceneObject> half, float x) {
    if (!half) return;
    // The stretch grows over 456 pixels and then stops: a height of 1308 gives 1 + 0.7 * 0.5 =
    // 1.35, and 1536 or more gives 1.7.
    if (Display::height > 1080)
      half->localScale = {1, 1 + 0.7f * Maths::Clamp01(static_cast<float>(Display::height - 1080) / 456), 1};
    // The shift is complete 128 pixels below 2048: at a width of 1984 the left half gets x = 50
    // and the right one -50, at 1920 or less 100 and -100.
    if (Display::width <= 2047)
      half->localPosition = {x * Maths::Clamp01(static_cast<float>(2048 - Display::width) / 128), 0, 0};
  };
  for (auto& half : left) place(half, 100);
  for (auto& half : right) place(half, -100);
}

void FourAttributeScreenEffect::Awake() {
  // A child without renderers still gets its empty list, so that the index stays the child's
  // position.
  for (SceneObject* child : object->Children()) renderers_.push_back(child->GetAllBelow<Renderer>(true));
}

// Frames the display in the element of the level.
void FourAttributeScreenEffect::OnEnable() {
  auto store = Store();
  if (store->IsChaosInstance) return;
  FitToDisplay(Left, Right);
  // The first row with the level's difficulty wins. If none fits, nothing is opened and curEff_
  // stays as it was.
  for (auto& row : DataManager::Instance()->GetInstanceEntries(store->InstEnterId()))
    if (row->diffcult() == store->LevelDif()) return OpenEffect(row->environment_effect());
}

void FourAttributeScreenEffect::OpenEffect(int32 effId) {
  curEff_ = effId;
  // A number outside the list, such as the -1 of CloseEffect, matches no index and so switches all
  // of them off.
  for (size_t i = 0; i < effs.size(); i++) effs[i]->SetActive(static_cast<int32>(i) == effId);
}

float FourAttributeScreenEffect::Load() const {
  auto loads = AppGlobal::m_MainPlayer->roleInfo->erEntity();
  const Ptr<ElementResist> all[] = {loads->IceResist(), loads->FireResist(), loads->PoisonResist(),
                                    loads->ElectricResist()};
  // The upper bound is tested before the array is read, and a maximum of 0 before the division. A
  // negative number must not get here; Update sorts it out first.
  if (curEff_ >= 4 || all[curEff_]->MaxER() <= 0) return 0;
  return Maths::Clamp01(all[curEff_]->CurER() / all[curEff_]->MaxER());
}

void FourAttributeScreenEffect::Update() {
  if (curEff_ < 0 || static_cast<size_t>(curEff_) >= renderers_.size() || !AppGlobal::m_MainPlayer) return;
  const float load = Load();
  // There may be more children than entries in effs, so this index is tested again on its own. An
  // effect without a panel still fades through its materials.
  if (auto panel = static_cast<size_t>(curEff_) < effs.size() ? effs[curEff_]->Get<Panel>() : nullptr)
    panel->alpha = load;
  for (auto& renderer : renderers_[curEff_])
    for (auto& material : renderer->OwnMaterials()) material->SetFloat("_FadeInOutAlpha", load);
}

void FourAttributeScreenEffect::Fields(FieldList& f) {
  f("effs", effs, 4)("Left", Left, Optional)("Right", Right, Optional);
}

void HitScreenEffect::Awake() {
  if (!Left) Left = object->Find("Left");
  if (!Right) Right = object->Find("Right");
}

// It is used again for the next hit, and its borders are those of the display.
void HitScreenEffect::OnEnable() {
  constexpr float kDrawn = 818;  // where they stand in the template, from its middle
  // This comes first because it may write the whole position; the lines below then replace x and
  // leave its y and z.
  FitToDisplay({Left}, {Right});
  const float half = UIRoot::DisplaySize().x / object->Parent()->localScale.x / 2;
  // With a display 2048 wide and a parent scale of 1, half is 1024, so the left border moves to
  // -206 and the right one to 206. At a half of 818 both stand at 0.
  if (Left) Left->localPosition.x = kDrawn - half;
  if (Right) Right->localPosition.x = half - kDrawn;
  CommonUtil::PlayTweens(object->GetAllBelow<Tween>(true));
}

void HitScreenEffect::Fields(FieldList& f) { f("Left", Left, Optional)("Right", Right, Optional); }
