// What the details of a level tell: names, the strength it asks for, its boss and what it brings.
#include "core/TransformExtension.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_chapter_introduc.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_foe_tag.pb.h"
#include "data/data_instance.pb.h"
#include "features/chapters/AdvisedPower.h"
#include "features/chapters/UsualDrops.h"
#include "features/chapters/worldmap/LevelSelectControl.h"
#include "features/chapters/worldmap/LevelSelectPanel.h"
#include "features/chapters/worldmap/LevelTitle.h"
#include "features/items/ItemShowVo.h"
#include "features/rooms/ranked/InstanceRankMonsterInfo.h"
#include "lang/Numbers.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"

// Repaints the details for select_level. Required() depends on rankLevel, so a change of floor
// needs a new call as well as a change of level.
void LevelSelectPanel::SetLevelDesc() {
  if (!select_level) return;
  auto& row = *select_level;
  control->difSpr->spriteName = DataManager::Instance()->GetWorldDiifIcon(row.diffcult());
  LevelTitle{control->levelName, control->lbChapter, control->lbLevel, control->levelNameTable}.Show(row);
  control->levelDesc->SetText(GetUIText(row.desc()));
  // Back to the top, or the new text would open where the last one was left.
  if (auto view = control->levelDesc->object->GetAbove<ScrollView>()) view->ResetPosition();
  ShowAdvisedPower(control->lbBattleLevel, GetUIText("UiBattleLevel"), Required());
  // Kept for GoToLevel, which shows it when the level is still locked.
  pre_instance_tips = DataManager::Instance()->GetPreInstancesTips(row.pre_instance_id());
  OnPowerChange();
  SetReward();
  const std::string folder = "Prefab/UI/$LevelAndMap/$LevelPic/";
  if (isChaos)
    CommonUtil::LoadSprite(folder + "$Part8/pic_BaiCeng_RenWu.sprite", control->levelPic);
  else if (!row.lv_bosspic().empty())
    CommonUtil::LoadSprite(folder + row.lv_bosspic(), control->levelPic);
  ShowBoss();
  // Laid out last, because ShowBoss may have shown or hidden feature lines.
  control->tbBossFeature->Reposition();
}

// Changes only the look of the cost and the button; the refusal itself is made by GoToLevel.
void LevelSelectPanel::OnPowerChange() {
  if (!select_level) return;
  constexpr Color kLack{0xd5 / 255.0f, 0x3c / 255.0f, 0x3c / 255.0f, 1};
  // Having exactly the cost is enough: 20 energy for a level of 20 doesn't count as lacking.
  const bool lacks = Store()->GetRoleEnergyCurrent() < select_level->power();
  SetTxt(control->powerTL, select_level->power());
  control->powerTL->gradientTop = lacks ? kLack : Color::white;
  if (auto button = control->startBtn->Get<Sprite>()) button->color = Color::white * (lacks ? 0.5f : 1);
}

// ---- The boss

void LevelSelectPanel::ShowBoss() {
  // Title, name and attribute icons come from the introduction row, so without one nothing is
  // repainted. The profile and the feature lines come from the floor's monster if the tables have
  // one, otherwise from the same row.
  auto tables = DataManager::Instance();
  const int32 id = select_level->id(), difficulty = select_level->diffcult();
  auto row = tables->GetChapterIntroducById(id, difficulty);
  if (!row) return;
  control->lbBossTitle->SetText(GetUIText(row->bosstitle()));
  control->lbBossName->SetText(GetUIText(row->bossname()));
  // An empty text hides its line. The call to at checks the index, which keeps the plain [i] after
  // it in range.
  auto show = [this](size_t i, const std::string& text) {
    Show(control->lbFeatures.at(i), !text.empty());
    if (!text.empty()) control->lbFeatures[i]->SetText(text);
  };
  auto boss = tables->GetInstRankMonsterInfo(id, difficulty, rankLevel, 0);
  Show(control->btnTips, static_cast<bool>(boss));
  if (boss) {
    // The values go in the order of ShowProfile's axes, which is 1, 4, 5, 3, 2 in the table's
    // numbering.
    if (auto tag = tables->GetFoeTag(boss->bossTag))
      ShowProfile({tag->attribute1(), tag->attribute4(), tag->attribute5(), tag->attribute3(), tag->attribute2()});
    std::vector<std::string> features;
    auto add = [&](const std::vector<int32>& affixes, const std::string& before) {
      for (int32 id : affixes)
        if (auto affix = tables->GetEntryById(id)) features.push_back(before + GetUIText(affix->entry_name()));
    };
    const size_t lines = control->lbFeatures.size();
    add(boss->boss_entrys, "");
    // With three lines, four boss affixes and one level affix, the boss keeps two and the level's
    // affix gets the third. Without level affixes the boss may use all three.
    if (!boss->level_entrys.empty()) features.resize(std::min(features.size(), lines - 1));  // one is for all foes
    add(boss->level_entrys, GetUIText("uiInstanceRankLevelEntry") + GetUIText("uiColon"));
    // Cuts what is too much and fills up with empty strings, which hide the lines left over.
    features.resize(lines);
    for (size_t i = 0; i < lines; i++) show(i, features[i]);
  } else {
    ShowProfile({row->attribute1(), row->attribute4(), row->attribute5(), row->attribute3(), row->attribute2()});
    // Three texts go to indexes 0 to 2, so lbFeatures needs at least three entries here.
    size_t i = 0;
    for (auto* key : {&row->introduction1(), &row->introduction2(), &row->introduction3()})
      show(i++, key->empty() ? "" : GetUIText(*key));
  }
  ShowAttributes(control->attackGrid, row->attack_attribute());
  ShowAttributes(control->weaknessGrid, row->weakness_attribute());
}

// Five axes, from the top clockwise; a full one is as long as the radius.
void LevelSelectPanel::ShowProfile(const std::vector<float>& values) {
  // Needs five values, one for each axis. A value of 5 lies 50 from the centre; a 3 on the first
  // axis gives the corner (0, 30).
  constexpr float kRadius = 50, kFull = 5;
  constexpr Vector2 kAxes[] = {{0, 1},
                               {0.95105654f, 0.30901697f},
                               {0.52991927f, -0.8480481f},
                               {-0.52991927f, -0.8480481f},
                               {-0.95105654f, 0.30901697f}};
  std::vector<Vector3> corners;
  for (size_t i = 0; i < std::size(kAxes); i++) {
    corners.push_back(kAxes[i] * (kRadius * values[i] / kFull));
    // Points, outline and filled shape all take the same corners, so they can't drift apart.
    control->spBossInfoPoints.at(i)->localPosition = corners[i];
  }
  control->spBossInfoLine->positions = corners;
  control->spBossInfoPolygon->ChangeMesh(corners);
}

void LevelSelectPanel::ShowAttributes(Handle<Grid> grid, const std::string& types) {
  constexpr int32 kPhysical = 5;
  constexpr float kGrey = 189 / 255.0f;
  // Old icons go before the check for empty types, so a level without attributes ends up with an
  // empty grid.
  TransformExtension::DestroyAllChild(grid->object);
  Show(control->spAttributeIcon, false);
  if (types.empty()) return;
  for (auto& part : Split(types, ',')) {
    const auto type = ParseNumber<int32>(part);
    const std::string icon = type ? DataManager::Instance()->GetAttributeIcon(*type) : "";
    // Parts that aren't numbers and types without an icon are passed over; the rest of the list
    // still shows.
    if (icon.empty()) continue;
    auto sprite = AddChild(grid->object, control->spAttributeIcon);
    sprite->spriteName = icon;
    sprite->color = *type == kPhysical ? Color{kGrey, kGrey, kGrey, 1} : Color::white;
  }
  grid->Reposition();
}

// Must come after SetLevelDesc when chaos is on, because ShowBoss would write the real name over
// the question marks. Turning it off only brings the widgets back; the texts have to be filled
// again by ShowBoss.
void LevelSelectPanel::SetChaosPanel(bool chaos) {
  for (auto& part :
       {control->leftChaosPanelFrame, control->rightChaosPanelFrame, control->attackChaos, control->weaknessChaos})
    Show(part, chaos);
  for (auto& point : control->spBossInfoPoints) Show(point, !chaos);
  Show(control->spBossInfoLine, !chaos);
  Show(control->spBossInfoPolygon, !chaos);
  Show(control->attackGrid, !chaos);
  Show(control->weaknessGrid, !chaos);
  // Needs a chosen level. For one that offers no floors, the two buttons are left as they are.
  if (OffersFloors(*select_level)) {
    Show(control->btnSelect, !chaos);
    Show(control->btnRankList, !chaos);
  }
  if (!chaos) return;
  control->lbBossTitle->SetText("");
  control->lbBossName->SetText("??????");
  for (auto& feature : control->lbFeatures) feature->SetText("??????");
}

// ---- What it brings

void LevelSelectPanel::SetReward() {
  // Icons are kept and reused. After five items, a level with three refills icons 0 to 2 and hides
  // 3 and 4; a new icon is made only when all existing ones are in use.
  size_t used = 0;
  auto add = [&](const ItemShowVo& item, bool isFirst) {
    if (used == dropItemInfos.size()) {
      auto icon = AddChild(control->dropGrids->object, control->dropItemPrefab);
      icon->object->localScale = Vector3::one * 0.62f;
      dropItemInfos.push_back(icon);
    }
    auto icon = dropItemInfos[used++];
    Show(icon, true);
    icon->InitItem(item.itemId, control->itemInfoParent);
    Show(icon->firstRewardSp, isFirst);
    // A reused icon already has its DragScroll, so a plain add would give it a second one.
    icon->object->GetOrAdd<DragScroll>();
  };
  // An empty item_list holds back the first-time drops too. Those stand before the usual ones and
  // vanish once the level is passed.
  if (!select_level->item_list().empty()) {
    if (!Store()->IsInstancePass(select_level->id(), select_level->diffcult()))
      for (auto& item : CommonUtil::GetDorpItem(select_level->first_drop())) add(item, true);
    for (auto& item : UsualDrops(*select_level)) add(item, false);
  }
  for (size_t i = used; i < dropItemInfos.size(); i++) Show(dropItemInfos[i], false);
  control->dropGrids->Reposition();
  if (auto view = control->dropGrids->object->GetAbove<ScrollView>()) view->ResetPosition();
}

// ---- The rules of a floor's boss

void LevelSelectPanel::ShowTips() {
  if (!select_level) return;
  // The same lookup decides in ShowBoss whether btnTips is shown. The rules are captured by value,
  // so the page can be added after boss is gone.
  if (auto boss =
          DataManager::Instance()->GetInstRankMonsterInfo(select_level->id(), select_level->diffcult(), rankLevel, 0))
    GameUIRoots::ShowHelperDialog(instanceRankRuleId, nullptr,
                                  [rules = boss->Rules()] { GameUIRoots::AddPage(rules, ""); });
}
