/*
 * Fills one list with the hero's skills and one with the soul cores, and lets clicks join the two.
 * A click on a skill makes it selectSkill, which the soul core handler and the lock then work on.
 * The results leave in two ways: a locked skill goes to the fight panel as testLockSkill, and the
 * chosen soul cores go to the entry manager as test entries. The main player and his roleInfo must
 * exist before Start.
 */
#include "tools/SkillLinkTestPanel.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryMgr.h"
#include "battle/skill/SkillLinkSystem.h"
#include "battle/unit/UnitRoleInfo.h"
#include "content/ResourceManager.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_skill_link.pb.h"
#include "data/data_skill_upgrade.pb.h"
#include "data/data_soulcore.pb.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Widgets.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

using Item = Handle<SkillLinkTestItem>;

void SkillLinkTestItem::Fields(FieldList& f) {
  f("skillIcon", skillIcon, Optional)("selectBG", selectBG, Optional)("id", id)("skillname", skillname, Optional);
}

void SkillLinkTestPanel::Fields(FieldList& f) {
  f("skillPrefab", skillPrefab)("luncherPrefab", luncherPrefab)("skillTable", skillTable);
  f("luncherTable", luncherTable)("selectBG", selectBG)("downistBtn", downistBtn)("luncherName", luncherName);
}

void SkillLinkTestPanel::Start() {
  // State 1 lists the skills of the normal form, state 2 those after the transformation, as the
  // labels say.
  InitSkills(1);
  InitSkills(2);
  InitSoulCores();
}

// Copies a template into a list. The copy is switched on here, so the template itself can stay
// hidden.
static Item AddItem(Item like, Handle<SceneObject> list) {
  auto item = like->object->Copy(list)->Get<SkillLinkTestItem>();
  item->object->localScale = Vector3::one;
  item->object->SetActive(true);
  return item;
}

void SkillLinkTestPanel::InitSkills(int32 state) {
  auto data = DataManager::Instance();
  UnitRoleInfo& role = *AppGlobal::m_MainPlayer->roleInfo;
  auto link = data->GetSkillLink(role.property_id, role.JobSign, state);
  if (!link) return;
  int32 place = 0;
  for (auto& [position, skill] : role.SkillLinkLogic()->GetLinkSkillLst(link->linkgroup())) {
    // Counted before the row is looked up, so that a skill without one still uses up its place: if
    // the second of three is skipped, the others keep 0 and 2.
    const int32 posID = place++;
    auto row = data->GetSkillUpgrade(skill, -1);
    if (!row) continue;
    auto item = AddItem(skillPrefab, skillTable->object);
    item->skill = skill;
    item->linkID = state;
    item->posID = posID;
    item->id->SetText(std::to_string(skill));
    item->skillname->SetText("第" + std::to_string(posID + 1) + "个技能" + (state == 2 ? "(变身)" : "(非变身)"));
    // The field reads "atlas,icon": "Skill,fire" loads icon "fire" from Skill.prefab. With any
    // other number of parts the picture of the template stays.
    if (const auto icon = Split(row->skill_icon(), ','); icon.size() == 2)
      ResourceManager::Instance()->LoadIcon("Prefab/UI/$FightUICommon/" + icon[0] + ".prefab", icon[1],
                                            item->skillIcon);
    auto events = EventListener::Of(item->object);
    events->onClick.Add(On<&SkillLinkTestPanel::ChangeSelect>(this));
    events->onDoubleClick.Add(On<&SkillLinkTestPanel::LockState>(this));
  }
  skillTable->Reposition();
}

void SkillLinkTestPanel::InitSoulCores() {
  for (auto& row : DataManager::Instance()->GetSoulcoreData()) {
    auto item = AddItem(luncherPrefab, luncherTable->object);
    item->soulInfo = row;
    // DownBtnDown searches these object names, so the filter works on the translated name that is
    // shown.
    item->object->name = GetUIText(row->name());
    item->id->SetText(item->object->name);
    EventListener::Of(item->object)->onClick.Add(On<&SkillLinkTestPanel::SetSoulCoreSkill>(this));
  }
  luncherTable->Reposition();
  EventListener::Of(downistBtn->object)->onClick.Add(On<&SkillLinkTestPanel::DownBtnDown>(this));
}

// Accepts an empty handle, since a skill may have no soul core yet.
static void Mark(Item soulCore, bool on) {
  if (soulCore && soulCore->selectBG) soulCore->selectBG->object->SetActive(on);
}

void SkillLinkTestPanel::ChangeSelect(Handle<SceneObject> go) {
  if (isLock) return;
  // One highlight serves the whole list and moves to the item that was clicked.
  selectBG->object->SetParent(go);
  selectBG->object->localPosition = {63, 0, 0};
  selectBG->object->SetActive(true);
  // The old mark goes off before the new one goes on. In the other order, two skills with the same
  // soul core would leave it unmarked.
  if (selectSkill) Mark(selectSkill->selectItem, false);
  selectSkill = go->Get<SkillLinkTestItem>();
  Mark(selectSkill->selectItem, true);
}

void SkillLinkTestPanel::LockState(Handle<SceneObject> go) {
  // The first double click selects the skill and locks it. While locked, a double click on any
  // skill only unlocks, and selectSkill stays as it was.
  if (!isLock) ChangeSelect(go);
  isLock = !isLock;
  selectBG->color = isLock ? Color::red : Color::white;
  auto panel = GameUIRoots::Get<FightUICommonPanel>();
  if (!panel) return;
  // Cleared on both ways, so that unlocking leaves no forced skill behind.
  panel->testLockSkill = nullptr;
  if (!isLock) return;
  const int32 skill = selectSkill->skill, place = selectSkill->posID;
  // linkID is the state 1 or 2 from InitSkills and is passed on as 0 or 1.
  panel->testLockSkill =
      MakeShared<TriggeredSkill>(TriggeredSkill{true, selectSkill->linkID - 1, skill, place, skill, place});
}

void SkillLinkTestPanel::SetSoulCoreSkill(Handle<SceneObject> go) {
  if (!selectSkill) return;
  auto chosen = go->Get<SkillLinkTestItem>();
  Mark(selectSkill->selectItem, false);
  // Removed in any case, so a skill is listed once at most, and one that gets another soul core
  // moves to the end.
  std::erase(testSkillLisk, selectSkill);
  // A second click on the same soul core takes it away again.
  if (selectSkill->selectItem == chosen) {
    selectSkill->selectItem = nullptr;
  } else {
    selectSkill->selectItem = chosen;
    Mark(chosen, true);
    testSkillLisk.push_back(selectSkill);
  }
  RebuildEntries();
}

// Starts from nothing each time, so entries of a soul core that was taken away don't linger.
// SetSoulCoreSkill keeps only skills with a selectItem in testSkillLisk, which is why it is used
// here without a check.
void SkillLinkTestPanel::RebuildEntries() const {
  auto affixes = Store()->EntryMgr();
  affixes->ResetTestSkill();
  for (auto& item : testSkillLisk) {
    const Data::Soulcore& core = *item->selectItem->soulInfo;
    const int32 entries[] = {core.skill1_id(), core.skill2_id(), core.skill3_id(),
                             core.skill4_id(), core.skill5_id(), core.skill6_id()};
    // Only the entry from skill1_id is added with the last argument true.
    for (size_t i = 0; i < std::size(entries); i++)
      affixes->AddOneEntryItem(entries[i], item->linkID, item->posID, i == 0);
  }
}

void SkillLinkTestPanel::DownBtnDown() {
  const auto words = Split(luncherName->Text(), '|');
  // An empty filter shows everything. Otherwise one matching word is enough: "fire|ice" keeps each
  // name that contains either, with upper and lower case told apart.
  for (SceneObject* item : luncherTable->object->Children())
    item->SetActive(luncherName->Text().empty() ||
                    std::ranges::any_of(words, [&](auto& word) { return item->name.find(word) != std::string::npos; }));
  if (auto view = luncherTable->object->GetAbove<ScrollView>()) view->ResetPosition();
  luncherTable->Reposition();
}
