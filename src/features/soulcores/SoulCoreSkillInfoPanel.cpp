/*
 * Explains one skill in a panel with a name, a level, a description, a picture or film, and the
 * stars still needed. The two UpdateInfo overloads take a skill of the core itself or one that it
 * changes; both switch the panel on, fill the labels and share ShowPicture and ShowState. Init
 * stores the close action and binds the button, so it comes before the first use. The small
 * component at the end switches the mask of the stage's bloom while it is enabled.
 */
#include "features/soulcores/SoulCoreSkillInfoPanel.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entries/EntryMgr.h"
#include "com/com_item.pb.h"
#include "core/ExUIEvent.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_job_change.pb.h"
#include "data/data_skill_hun.pb.h"
#include "data/data_skill_tree.pb.h"
#include "data/data_skill_tree_change.pb.h"
#include "data/data_soulcore_skill.pb.h"
#include "data/rows/Icons.h"
#include "engine/video/VideoPlayer.h"
#include "features/items/ItemShowCompent.h"
#include "features/soulcores/growth/SoulCoreStage.h"
#include "features/soulcores/growth/SoulCoreStars.h"
#include "fx/post/LocalBloom.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"

void SoulCoreSkillInfoPanel::Fields(FieldList& f) {
  f("lbSkillName", lbSkillName)("lbSkillTypeTitle", lbSkillTypeTitle, Optional)("lbSkillType", lbSkillType);
  f("lbSkillLvTitle", lbSkillLvTitle, Optional)("lbSkillLv", lbSkillLv)("lbSkillState", lbSkillState);
  f("spSkillIcon", spSkillIcon, Optional)("skillHunname", skillHunname, Optional);
  f("skillHunTipsBg", skillHunTipsBg, Optional)("tableSkillInfo", tableSkillInfo, Optional);
  f("moviePlayer", moviePlayer, Optional)("goMovie", goMovie, Optional)("spSkillPic", spSkillPic, Optional);
  f("panelSkillDes", panelSkillDes, Optional)("lbSkillDes", lbSkillDes)("btnClose", btnClose);
  f("gridStars", gridStars, Optional)("star_yellow", star_yellow, Optional)("star_purple", star_purple, Optional);
  f("star_Sun", star_Sun, Optional);
}

void SoulCoreSkillInfoPanel::Init(Action<Handle<SceneObject>> onClose) {
  onPanelClose_ = std::move(onClose);
  SetTxt(lbSkillTypeTitle, GetUIText("UISkillDetail_Type"));
  SetTxt(lbSkillLvTitle, GetUIText("UISkillDetail_Level"));
  // The description has a panel of its own, which is put one step above the panel of the name so
  // that it is drawn over it.
  if (auto panel = lbSkillName->GetPanel(); panel && panelSkillDes) {
    panelSkillDes->sortingOrder = panel->sortingOrder;
    panelSkillDes->depth = panel->depth + 1;
  }
  BindClick(btnClose, On<&SoulCoreSkillInfoPanel::Close>(this));
}

// The owner's action runs first, while the panel is still active. Without a button there is no
// sound.
void SoulCoreSkillInfoPanel::Close(Handle<SceneObject> btn) {
  onPanelClose_(btn);
  if (btn) SoundManager::PlayUISound(UISoundID::BtnBack);
  object->SetActive(false);
}

void SoulCoreSkillInfoPanel::UpdateInfo(Ptr<Data::SoulcoreSkill> skill, int32 lv, int32 maxLv, int32 curStar,
                                        int32 unlockStarLv) {
  if (!skill) return;
  object->SetActive(true);
  // The background and icon belong to the other overload, which may have filled this same panel
  // before.
  Show(skillHunTipsBg, false);
  Show(spSkillIcon, false);
  SetTxt(skillHunname, "");
  SetTxt(lbSkillName, GetUIText(skill->name()));
  SetTxt(lbSkillType, GetUIText("SoulcoreSkillType" + std::to_string(skill->type())));
  // A locked skill reads as level 0: level 2 of 5 that opens at star 4 gives "0/5" at star 3 and
  // "2/5" at star 4. The description below still uses the level passed in.
  SetTxt(lbSkillLv, std::to_string(curStar < unlockStarLv ? 0 : lv) + "/" + std::to_string(maxLv));
  ShowPicture(skill->movie());
  SetTxt(lbSkillDes, GetUIText(skill->soulcore_desc(), ValuesOf(*skill, lv)));
  ShowState(curStar, unlockStarLv);
}

void SoulCoreSkillInfoPanel::UpdateInfo(Ptr<Data::SkillHun> fusion, int32 curStar) {
  if (!fusion) return;
  object->SetActive(true);
  Show(skillHunTipsBg, true);
  SetTxt(skillHunname, "");
  Show(spSkillIcon, true);
  ItemShowCompent::SetItemIcon(spSkillIcon, IconRes(*fusion));
  SetTxt(lbSkillType, GetUIText(fusion->fusion_name()));
  // A changed skill has a single level, so this is "0/1" or "1/1".
  SetTxt(lbSkillLv, std::string(curStar >= fusion->unlock() ? "1" : "0") + "/1");
  auto tables = DataManager::Instance();
  // Without a job row there is no leaf, and the empty text then hides both picture and film.
  auto job = tables->GetJobChangeById(fusion->job());
  auto leaf = job ? tables->GetSkillTreeChangeByOnlyId(fusion->switch_only_id(), job->id(), job->job()) : nullptr;
  ShowPicture(leaf ? leaf->picture() : "");
  // Each style has its own name for the skill that the core changes.
  auto changed = tables->GetSkillLeafById(fusion->leaf_id(), Store()->RoleJobId(), job ? job->job() : -1);
  // The name goes into both the title and the description; it stays empty if the role's job has no
  // such leaf.
  const std::string skill = changed ? GetUIText(changed->name()) : "";
  SetTxt(lbSkillName, GetUIText(fusion->fusion_full_name(), {skill}));
  SetTxt(lbSkillDes, GetUIText(fusion->fusion_desc(), {skill}));
  ShowState(curStar, fusion->unlock());
}

void SoulCoreSkillInfoPanel::ShowState(int32 curStar, int32 unlockStarLv) {
  // Reaching the needed star exactly is enough to open the skill.
  const bool isLocked = curStar < unlockStarLv;
  SetTxt(lbSkillState, GetUIText(isLocked ? "SoulcoreSkillUnlockLimit" : "SoulcoreSkillUnlocked"));
  Show(gridStars, isLocked);
  if (isLocked && gridStars) {
    SoulCoreStars::ShowNeeded(gridStars, star_yellow, star_purple, star_Sun, unlockStarLv);
    if (star_yellow) Show(star_yellow->Parent(), true);
  }
  // Comes last, because the stars shown or hidden above change what the table has to arrange.
  if (tableSkillInfo) tableSkillInfo->Reposition();
}

// "atlas,sprite" is a picture, a single name a film; films are silent.
void SoulCoreSkillInfoPanel::ShowPicture(const std::string& text) {
  // "a,b" loads sprite b from atlas a, "clip" plays Movie/clip.mp4, and three parts or an empty
  // text show neither.
  const auto parts = Split(text, ',');
  const bool isPicture = parts.size() == 2, isFilm = !text.empty() && parts.size() == 1;
  Show(spSkillPic, isPicture);
  Show(goMovie, isFilm);
  // A sprite that already has this name is not loaded again.
  if (isPicture && spSkillPic && spSkillPic->spriteName != parts[1]) {
    CommonUtil::LoadSprite("Prefab/Atlas/$Icon/" + parts[0] + ".prefab", parts[1], spSkillPic);
    spSkillPic->color = Color::white;
  }
  if (!moviePlayer) return;
  moviePlayer->volume = 0;
  if (!isFilm) return;
  const std::string file = "Movie/" + text + ".mp4";
  moviePlayer->Stop();
  // The same film is reused if the player still has it ready; another file, or a player that is
  // not ready or has failed, needs a new load. Stop comes before either way, and Play after.
  if (moviePlayer->fileName != file || moviePlayer->State() == VideoState::NotReady ||
      moviePlayer->State() == VideoState::Error)
    moviePlayer->Load(file);
  moviePlayer->Play();
}

// ---- Values

// What the hero gains by its affixes, which grow with its level.
std::vector<std::string> SoulCoreSkillInfoPanel::ValuesOf(const Data::SoulcoreSkill& skill, int32 level) {
  // The two lists belong together by position: each affix takes the upgrade at the same index, or
  // 0 if that list is shorter.
  const auto affixes = Split(skill.entry_id(), ';'), upgrades = Split(skill.skill_upgrade(), ';');
  std::vector<std::string> values;
  for (size_t i = 0; i < affixes.size(); i++) {
    const int32 upgrade = i < upgrades.size() ? Ex::ParseInt(upgrades[i]) : 0;
    // Level 1 adds nothing. An upgrade of 5 at level 3 asks for the affix raised by 5 * 2 = 10.
    auto gain = EntryMgr::GetSoulCoreEntryAttr(Ex::ParseInt(affixes[i]), upgrade * (level - 1));
    // An affix without a result still leaves an empty text, so that the values after it keep their
    // places in the description.
    values.push_back(gain ? DataManager::GetEntryValueText(static_cast<float>(gain->val()),
                                                           DataManager::Instance()->GetEntryById(gain->entry_id()),
                                                           false)
                          : "");
  }
  return values;
}

// ---- The glow

void SoulCoreMovieBloomCtrl::OnEnable() {
  // There may be no bloom to change, here as in OnDisable, which sets the mask back.
  if (auto bloom = SoulCoreStage::Bloom()) bloom->ChangeMask(false);
}
void SoulCoreMovieBloomCtrl::OnDisable() {
  if (auto bloom = SoulCoreStage::Bloom()) bloom->ChangeMask(true);
}
