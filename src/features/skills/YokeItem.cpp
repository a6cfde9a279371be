/*
 * Shows one bond from the role's YokeList and lets those with a skill change places. An item holds
 * just an index into that shared list, so its look is valid only until the list changes; after a
 * swap Init has to run again for both. SetIcon comes before SetEff there, because it sets
 * isActivity and level_.
 */
#include "features/skills/YokeItem.h"

#include "data/DataManager.h"
#include "data/data_yoke.pb.h"
#include "features/skills/SkillLinkScreen.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"

void YokeItem::Fields(FieldList& f) {
  DragDropItem::Fields(f);
  f("sprIcon", sprIcon)("sprBg", sprBg)("line", line)("blackLine", blackLine)("levelLine", levelLine);
  f("moveRatio", moveRatio, Optional);
}

void YokeItem::Init(int32 index) {
  index_ = index;
  SetIcon();
  SetEff();
}
Ptr<Data::Yoke> YokeItem::Yoke() const { return Store()->YokeList.at(static_cast<size_t>(index_)); }

// The level is the place of the row's star among the rows of its id: with stars 2, 4 and 6, a row
// with 4 is level 2. Without a match the count ends one past the rows and is cut to 3.
int32 YokeItem::GetYokeLevel(const Data::Yoke& row) {
  constexpr int32 kMost = 3;
  int32 level = 1;
  for (auto& one : DataManager::Instance()->GetSoulcoreYokeInfo(row.id())) {
    if (one->effect_star() == row.effect_star()) return level;
    level++;
  }
  return std::min(level, kMost);
}

void YokeItem::SetIcon() {
  const Data::Yoke& row = *Yoke();
  const auto icon = Split(row.icon(), ',');
  if (icon.size() < 2) return Console::Error("There is no icon for bond " + std::to_string(row.id()));
  CommonUtil::LoadSprite("Prefab/Atlas/$Icon/" + icon[0] + ".prefab", icon[1], sprIcon);
  isActivity = !row.active_effect().empty();
  sprBg->spriteName = isActivity ? "Pic_MosaicSlot_6" : "Pic_MosaicSlot_5";
  level_ = GetYokeLevel(row);
  levelLine->fillAmount = static_cast<float>(level_) / 3;
  SetLineActivity(true);
}

void YokeItem::SetLineActivity(bool show) {
  Show(line, show && isActivity);
  Show(blackLine, show && !isActivity);
}

void YokeItem::SetEff() {
  const size_t kind = isActivity;
  // Runs now and again when an effect has loaded. It reads level_ and isActivity afresh, so an
  // effect that arrives after the item has got another bond stays hidden if it no longer fits.
  auto show = [this] {
    for (size_t i = 0; i < 2; i++) Show(effects_[i], level_ == 3 && i == static_cast<size_t>(isActivity));
  };
  show();
  if (level_ < 3 || effects_[kind] || std::exchange(isLoading_[kind], true)) return;
  AttachAsset(isActivity ? "arts/effect/$2d_prefeb/$UI_Skilllink/yoke_hexagon_eff.prefab"
                         : "arts/effect/$2d_prefeb/$UI_Skilllink/yoke_round_eff.prefab",
              object, {this, [this, kind, show](Handle<SceneObject> effect) {
                         effects_[kind] = effect;
                         show();
                       }});
}

// ---- Changing the order

void YokeItem::OnDragDropMove(Vector2 delta) {
  if (isActivity) DragDropItem::OnDragDropMove({delta.x * moveRatio.x, delta.y * moveRatio.y});
}

void YokeItem::OnDragDropRelease(Handle<SceneObject> surface) {
  auto target = surface ? surface->GetAbove<YokeItem>() : nullptr;
  if (isActivity && target && target->isActivity && target != Handle<YokeItem>(this)) {
    auto& yokes = Store()->YokeList;
    // The bonds move and the indexes stay, so the new order is kept in the store itself.
    std::swap(yokes.at(static_cast<size_t>(index_)), yokes.at(static_cast<size_t>(target->index_)));
    if (auto screen = GameUIRoots::Get<SkillLinkScreen>()) screen->RefreshYoke();
  }
  DragDropItem::OnDragDropRelease(surface);
}
